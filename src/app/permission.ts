import { getToken } from '@/utils/request'

const openWithoutSession = new Set([
  'pages/login',
  'pages/common/webview/index',
  'pages/weixinLogin/index',
  'pages/weixinLogin/verifyLogin',
])

/** The navigation guard: without a session, every other route leads to sign-in. */
export const guard = (path: string) => (getToken() || openWithoutSession.has(path) ? undefined : '/pages/login')
