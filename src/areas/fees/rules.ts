/*
 * Holds the form checks for payees and fee claims in two strengths, one for each kind of payee
 * information. Both share the same VIN pattern, and the complete set adds the required fields with
 * their messages.
 */
import type { PayeeFacts } from '@/api/fees/records'
import type { Rules } from '@/composables/useChecks'

/**
 * Payee fields and claim fields are joined so that one table can serve both. Ids and amounts may
 * be text or numbers.
 */
type Checked = PayeeFacts &
  Partial<Record<'feeTyp' | 'settleType' | 'expectedPayMode' | 'vinNo' | 'carBrand' | 'feeItem', string>> &
  Partial<Record<'traderId' | 'payAmount' | 'feeAmount', string | number>>

/**
 * Tests the length alone: any 17 characters pass, 16 or 18 don't.
 */
const vinNo = { pattern: [/^.{17}$/, '请输入正确的VIN码'] } as const

/** Of a payee with simple information: nothing is required. */
export const simplePayeeRules: Rules<Checked> = { vinNo }

/** Of a payee with complete information. */
export const completePayeeRules: Rules<Checked> = {
  feeTyp: { required: '请选择费用项类型' },
  settleType: { required: '请选择结算类型' },
  expectedPayMode: { required: '请选择预计付款方式' },
  vinNo: { required: '请输入VIN码', ...vinNo },
  traderId: { required: '请选择费用归属方' },
  payAmount: { required: '请输入付款金额' },
  recName: { required: '请输入收款人姓名' },
  recIdCardNo: { required: '请输入收款人身份证号' },
  recIdCardStDate: { required: '请选择身份证有效期起始日' },
  recIdCardEdDate: { required: '请选择身份证有效期到期日' },
  recCardNo: { required: '请输入收款银行卡号' },
  recBnkNm: { required: '请输入银行卡开户行' },
  recPhone: { required: '请输入银行卡绑定手机号' },
  carBrand: { required: '请选择关联车辆' },
  feeItem: { required: '请选择费用项' },
  feeAmount: { required: '请输入费用项金额' },
}
