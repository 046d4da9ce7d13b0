/*
 * Takes a user from the captcha through a password or third-party sign-in to the session's user,
 * roles and permissions. A sign-in answer may carry a risk flag; the caller then passes that
 * answer's token to `sendCheckCode` and `riskLogin`. Tokens are only returned or taken as
 * arguments here, so storing the final one before `getInfo` is up to the caller.
 */
import { get, post, request, requestNotoken, type Id } from '@/utils/request'
import { config } from '@/utils/settings'

export interface Captcha {
  captchaEnabled?: boolean
  /** A GIF in Base64. */
  img?: string
  uuid?: string
}

/**
 * `uuid` is the one that came with the `Captcha`, so it must be replaced together with the
 * picture, or `code` would be checked against another one.
 */
export interface Credentials {
  username: string
  /** Encrypted by `resPassWd`. */
  password: string
  code: string
  uuid: string
  cid: string
}

export interface SignInAnswer {
  token?: string
  /** Set when the sign-in needs the SMS check. */
  vornRiskFlg?: boolean | string | number | null
  phone?: string
}

/**
 * The risk flag is called `riskFlg` here but `vornRiskFlg` in `SignInAnswer`, so code that serves
 * both ways of signing in has to read both names.
 */
export interface SocialSignIn {
  avatar?: string
  riskFlg?: boolean | string | number | null
  token?: string
  phone?: string
  /** "bind" when the identity belongs to an account. */
  bindType?: string
  sessionKey?: string
}

export interface SessionUser {
  userId: Id
  userName?: string
  nickName?: string
  avatar?: string | null
  /** "00" an internal operator, "03" a partner. */
  userType?: string
  dept?: { deptId?: Id; deptName?: string } | null
  compId?: Id
  phonenumber?: string
}

export interface SessionInfo {
  user?: SessionUser
  roles?: string[]
  permissions?: string[]
}

/**
 * `num` may be a text, so convert it before summing: "2" + 1 gives "21", not 3.
 */
export interface TodoCount {
  type: string
  num: number | string
}

export interface VersionCheck {
  isUpdate?: boolean
  forceUpdate?: boolean
  verDesc?: string
  verUrl?: string
  version?: string
}

/**
 * Read once when the module loads; a later reassignment of `config.brandId` would not reach the
 * calls below.
 */
const { brandId } = config
/**
 * One object serves both the captcha and the password sign-in, so a change made to it in place
 * would show in both.
 */
const withoutToken = { isToken: false }

export const getCodeImg = () => request<Captcha>({ url: '/captchaImage', headers: withoutToken, timeout: 20_000 })
export const login = (data: Credentials) =>
  request<SignInAnswer>({ url: '/login', method: 'post', headers: withoutToken, data })
export const getInfo = () => request<SessionInfo>({ url: '/getInfo' })
export const logout = () => post('/logout')

// The two steps of the SMS check carry the token of the answer that asked for it.
export const sendCheckCode = (phone: string, token: string) =>
  post('/vorn/sendCheckCode', { phone, smsType: '08', brandId }, { token })
/**
 * The answer has a `token` field of its own, which the caller must pick up rather than go on with
 * the one passed in.
 */
export const riskLogin = (data: { phone: string; smsCode: string }, token: string) =>
  request<{ token?: string }>({ url: '/riskLogin', method: 'post', data, token })

/**
 * `identityType` stands after the spread, so a field of that name in `data` cannot replace it.
 */
export const zykLogin = (data: { code: string; cid: string }) =>
  post<SocialSignIn | undefined>('/third/auth/zykLogin', { ...data, identityType: 'wx' })
export const zykBindLogin = (data: { userName: string; password: string; cid: string; sessionKey: string }) =>
  post<{ token?: string } | undefined>('/third/auth/zykBindLogin', { ...data, identityType: 'wx' })

export const todoListNum = () =>
  post<{ todoListQueryVos?: TodoCount[] } | undefined>('/pubbase/dataCount/todoListNum/query')
export const queryConfigList = () =>
  get<{ typNm: string; configVal: string }[] | undefined>('/pubbase/configData/queryConfigList')
/**
 * The version sits one level down, under `data`, unlike the answers typed for `get` and `post` in
 * this module.
 */
export const uptQuery = () =>
  requestNotoken<{ data?: VersionCheck }>({
    url: '/mngApp/pub/appVer/uptQuery',
    method: 'post',
    data: { appType: 'mng', brandId },
  })
