import type { PartnerUser, PartnerUserDraft } from '@/api/staff'
import type { Rules } from '@/composables/useChecks'
import { EMAIL, ID_CARD, MOBILE } from '@/utils/patterns'

export const newPartnerRules: Rules<PartnerUserDraft> = {
  nickName: { required: '请输入姓名' },
  phonenumber: { required: '手机号码不能为空', pattern: [MOBILE, '请输入正确的手机号码'] },
  userName: { required: '请输入登录账号', pattern: [/^\w+$/, '用户名只能包含字母、数字和下划线'] },
  deptId: { required: '请选择归属部门' },
}

/** The login account is left out: the gate has no field in which a partner could mend it. */
export const personalDataRules: Rules<PartnerUser> = {
  nickName: { required: '请输入姓名' },
  idCard: { required: '请输入身份证号', pattern: [ID_CARD, '请输入正确的身份证号'] },
  bankNo: { required: '请输入银行卡号' },
  bankPhone: { required: '请输入手机号码', pattern: [MOBILE, '请输入正确的手机号码'] },
  email: { required: '请输入邮箱', pattern: [EMAIL, '请输入正确的邮箱地址'] },
  idCardAddress: { required: '请输入住址' },
}
