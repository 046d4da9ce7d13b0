import type { PaySubOrder } from '@/api/payments/orders'
import { paymentType } from '@/codes/audit'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, isFeePayment, jrnTypeClass, wpqBankClass } from '@/codes/payments'
import { voucherPayMode, voucherPaySts } from '@/codes/vouchers'
import { parseTime } from '@/utils/time'

type Line = [label: string, text: string | undefined]

export const isRefused = (order: PaySubOrder) => order.paySts === 'PR'

function payerBank({ payMode, payBankName, wpqBankCode }: PaySubOrder) {
  if (payMode === BY_HAND) return payBankName
  if (payMode === BY_E_ACCOUNT) return '江苏苏商银行'
  return payMode === BY_BANK ? wpqBankClass.text(wpqBankCode) : ''
}

const account = (name?: string, number?: string, bank?: string): Line[] => [
  ['户名', name],
  ['账号', number],
  ['银行', bank],
]

/** What stands above the amount. */
export const partiesOf = (order: PaySubOrder) => ({
  付款人: account(order.payNm, order.payBankAcctNo, payerBank(order)),
  收款人: account(order.receNm, order.receBankAcctNo, order.receBankAcctNm),
})

interface Extras {
  feeNames?: string
  /** The way of a payment by hand. */
  method?: string
  /** The company keeps the car off the vouchers of its ordinary fees. */
  withoutCar?: boolean
}

/** What stands below the amount. */
export function particularsOf(order: PaySubOrder, { feeNames, method, withoutCar }: Extras) {
  const hidesCar = withoutCar && order.bizScene === '01' && isFeePayment(order)
  const lines: [shown: unknown, ...Line][] = [
    [true, '交易时间', parseTime(order.paymentTime || order.updateDate)],
    [true, '流水号', order.payMode === BY_HAND ? order.payNo : order.outTradeNo],
    [true, '费用类型', jrnTypeClass.text(order.jrnType)],
    [order.jrnType === '04', '费用明细', feeNames],
    [true, '付款状态', voucherPaySts.text(order.paySts)],
    [isRefused(order), '拒绝原因', order.remarks],
    [true, '付款方式', voucherPayMode.text(order.payMode)],
    [order.offlinePayforType, '人工付款方式', method],
    [order.paymentType, '款项类型', paymentType.text(order.paymentType)],
    [order.handleRemark, '处理备注', order.handleRemark],
    [!hidesCar, '付款说明', `${order.carBrand ?? ''} / ${order.vinNo ?? ''}`],
  ]
  return lines.filter(([shown]) => shown).map(([, ...line]) => line)
}
