import { storage } from '@/platform/storage'
import logo from '@/static/logo.svg'
// oxlint-disable-next-line no-restricted-imports -- the version has one home, which the shells and update packages read too
import { version } from '../../package.json'

// What differs between installations comes from the build's environment; `.env.example` lists it.
// Where nothing is set, the app talks to the sample back end on its own origin.
const env = import.meta.env

const environments: Record<string, { api: string; share: string }> = {
  sc: {
    api: env.VITE_API_URL || `${location.origin}/api`,
    share: env.VITE_SHARE_URL || `${location.origin}/api/share`,
  },
}

const environment = () => environments[storage.get('APP_API_URL') ?? ''] ?? environments.sc!

export const APP_API_URL = () => environment().api
export const APP_API_SHARE_URL = () => environment().share

export const config = {
  /** Stands before the path of an avatar. */
  baseUrl: env.VITE_AVATAR_URL || APP_API_URL(),
  appInfo: {
    name: '岫禾澜舟助手',
    version,
    logo,
    agreements: [
      { title: '隐私协议', url: env.VITE_PRIVACY_URL || `${APP_API_SHARE_URL()}/privacy.html` },
      { title: '用户协议', url: env.VITE_TERMS_URL || `${APP_API_SHARE_URL()}/terms.html` },
    ],
  },
  brandId: 'tovu',
  publicKey: env.VITE_RSA_PUBLIC_KEY as string,
  miniProgramId: env.VITE_MINI_PROGRAM_ID ?? '',
  hotline: env.VITE_HOTLINE || '400-000-0000',
  rightsNotice: env.VITE_RIGHTS_NOTICE || 'Copyright © {year} 岫禾澜舟 版权所有',
  icpFiling: env.VITE_ICP_FILING || 'ICP备00000000号',
  /** The company whose vouchers of fee payments leave out the car. */
  carlessVoucherCompId: env.VITE_CARLESS_VOUCHER_COMP_ID ?? '',
  hasAndroidPush: !!env.VITE_ANDROID_PUSH_FILE,
} as const

/** The online customer service. What it shows of every caller alike is left out where nothing is set. */
export const deskSettings = () => ({
  appKey: env.VITE_DESK_APP_KEY ?? '',
  groupId: Number(env.VITE_DESK_GROUP_ID) || undefined,
  caller: {
    email: env.VITE_DESK_EMAIL,
    account: env.VITE_DESK_ACCOUNT,
    accountUrl: env.VITE_DESK_ACCOUNT_URL,
    salutation: env.VITE_DESK_SALUTATION,
    registered: env.VITE_DESK_REGISTERED,
    lastSignIn: env.VITE_DESK_LAST_SIGN_IN,
  },
})
