import { $modal, refuse, Reported } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { NO_CONNECTION } from '@/utils/request'

export const SIGNING_IN = '登录中，请耐心等待...'

export const pushClientId = () => storage.get('clientid') ?? ''

export function demand(value: string, message: string) {
  if (value) return
  $modal.msgError(message)
  throw new Reported(message)
}

export function demandAccount(form: { username: string; password: string }) {
  demand(form.username, '请输入您的账号')
  demand(form.password, '请输入您的密码')
}

/** The cipher is a sixth of all the code that sign-in needs, so it is fetched only when a password is sent. */
export async function encrypt(password: string) {
  const { resPassWd } = await import('@/utils/password').catch(() => refuse(NO_CONNECTION))
  return resPassWd(password)
}
