import type { UserProfile } from '@/api/account'
import { EMAIL } from '@/utils/patterns'

export interface PasswordForm {
  oldPassword: string
  newPassword: string
  confirmPassword: string
}

function emailFault(email: string) {
  if (!email) return '邮箱地址不能为空'
  if (!EMAIL.test(email)) return '请输入正确的邮箱地址'
}

function newPasswordFault(password: string) {
  const { length } = Array.from(password)
  if (!length) return '新密码不能为空'
  if (length < 8 || length > 32) return '长度在 8 到 32 个字符'
  if (!/[A-Za-z]/.test(password) || !/\d/.test(password)) return '密码必须包含字母和数字'
}

function confirmationFault({ newPassword, confirmPassword }: PasswordForm) {
  if (!confirmPassword) return '确认密码不能为空'
  if (confirmPassword !== newPassword) return '两次输入的密码不一致'
}

/** Name and number are not checked: the user could not mend them. */
export const profileFaults = (profile: UserProfile) => ({ email: emailFault(profile.email?.trim() ?? '') })

export const passwordFaults = (form: PasswordForm) => ({
  oldPassword: form.oldPassword ? undefined : '旧密码不能为空',
  newPassword: newPasswordFault(form.newPassword),
  confirmPassword: confirmationFault(form),
})
