import type { PartnerUser, PartnerUserDraft } from '@/api/staff'
import { refuse } from '@/platform/messages'
import { EMAIL, ID_CARD, MOBILE } from '@/utils/patterns'

const ACCOUNT_NAME = /^\w+$/

function need(value: string | number | null | undefined, whenMissing: string, rule?: [RegExp, whenWrong: string]) {
  const text = String(value ?? '')
  if (!text.trim()) refuse(whenMissing)
  if (rule && !rule[0].test(text)) refuse(rule[1])
}

export function checkNewPartner(partner: PartnerUserDraft) {
  need(partner.nickName, '请输入姓名')
  need(partner.phonenumber, '手机号码不能为空', [MOBILE, '请输入正确的手机号码'])
  need(partner.userName, '请输入登录账号', [ACCOUNT_NAME, '用户名只能包含字母、数字和下划线'])
  need(partner.deptId, '请选择归属部门')
}

/** The login account is left out: the gate has no field in which a partner could mend it. */
export function checkPersonalData(partner: PartnerUser) {
  need(partner.nickName, '请输入姓名')
  need(partner.idCard, '请输入身份证号', [ID_CARD, '请输入正确的身份证号'])
  need(partner.bankNo, '请输入银行卡号')
  need(partner.bankPhone, '请输入手机号码', [MOBILE, '请输入正确的手机号码'])
  need(partner.email, '请输入邮箱', [EMAIL, '请输入正确的邮箱地址'])
  need(partner.idCardAddress, '请输入住址')
}
