/*
 * Defines the checks of the password and profile forms: a text for an empty field and, for some, a
 * function that returns the fault's text.
 */
import type { UserProfile } from '@/api/account'
import type { Rules } from '@/composables/useChecks'
import { EMAIL } from '@/utils/patterns'

interface PasswordForm {
  oldPassword: string
  newPassword: string
  confirmPassword: string
}

/**
 * `Array.from` splits by code points, so a simple emoji counts as one character where `length`
 * would give two.
 */
function newPasswordFault({ newPassword }: PasswordForm) {
  const { length } = Array.from(newPassword)
  if (length < 8 || length > 32) return '长度在 8 到 32 个字符'
  if (!/[A-Za-z]/.test(newPassword) || !/\d/.test(newPassword)) return '密码必须包含字母和数字'
}

export const passwordRules: Rules<PasswordForm> = {
  oldPassword: { required: '旧密码不能为空' },
  newPassword: { required: '新密码不能为空', fault: newPasswordFault },
  confirmPassword: {
    required: '确认密码不能为空',
    // Gives false instead of a text when both entries match.
    fault: (form) => form.confirmPassword !== form.newPassword && '两次输入的密码不一致',
  },
}

/** Name and number are not checked: the user could not mend them. */
export const profileRules: Rules<UserProfile> = {
  email: { required: '邮箱地址不能为空', fault: ({ email }) => !EMAIL.test(email!.trim()) && '请输入正确的邮箱地址' },
}
