import { codeTable } from './codeTable'
import { BANK_DIRECT, E_ACCOUNT, OFFLINE, POS, SCAN } from './collections'

/** The file type of a receipt's vouchers. */
export const VOUCHERS = '1002'
/** The state of an order's receipts, as the tabs of the list name it. */
export const receSts = codeTable([
  ['U', '未收款'],
  ['P', '收款中'],
  ['S', '收款完成'],
  ['N', '收款取消'],
])

/** The same state, as the title of the order. */
export const orderPaySts = codeTable([
  ['U', '未付款'],
  ['P', '部分付款'],
  ['S', '已付款'],
  ['N', '已取消'],
])

const refundsAndEnds = [
  ['RP', '部分退款', 'status-processing-2'],
  ['RF', '退款失败', 'status-error-2'],
  ['RS', '退款成功', 'status-canceled-2'],
  ['E', '已失效', 'status-canceled-2'],
  ['RE', '收款拒绝', 'status-error-2'],
] as const

/** The state of one receipt among those of its order. */
export const receiptSts = codeTable([
  ['W', '待确认', 'status-warning-2'],
  ['U', '未收款', 'status-primary-2'],
  ['P', '收款中', 'status-processing-2'],
  ['S', '已收款', 'status-success-2'],
  ['RU', '已取消', 'status-canceled-2'],
  ...refundsAndEnds,
])

/** The same state on the receipt's own screen. */
export const receiptFormSts = codeTable([
  ['W', '待确认'],
  ['U', '未打款'],
  ['P', '打款中'],
  ['S', '已到账'],
  ['RU', '待退款'],
  ...refundsAndEnds,
])

export const receMode = codeTable([
  [OFFLINE, '人工收款'],
  [POS, 'POS刷卡'],
  ['03', '现金支付'],
  [E_ACCOUNT, '电子账户支付'],
  [SCAN, '扫码支付'],
  [BANK_DIRECT, '银企直联收款'],
  ['11', '银企直联人工绑定收款'],
])
