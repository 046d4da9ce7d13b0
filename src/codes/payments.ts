import { codeTable } from './codeTable'

// Kinds of money and price risks stand with the audit's codes, fee and settlement types with those of the fees.

export const BY_HAND = '05'
export const BY_E_ACCOUNT = '06'
export const BY_BANK = '07'
/** No longer offered, but a waiting order may still carry it. */
export const BY_INTERNET_ACCOUNT = '02'

export const PAY_PROOF = '1003'
export const BATCH_PROOF = 'batchPay'

export const payModeClass = codeTable([
  [BY_INTERNET_ACCOUNT, '互联网账户付款'],
  [BY_HAND, '人工付款'],
  [BY_E_ACCOUNT, '电子账户付款'],
  [BY_BANK, '银企直联付款'],
])

const subOrderStates = [
  ['OU', '待处理', 'status-primary'],
  ['D', '付款待审核', 'status-warning'],
  ['R', '复核拒绝', 'status-error'],
  ['OP', '打款中', 'status-processing'],
  ['OS', '付款成功', 'status-success'],
  ['F', '付款失败', 'status-error'],
  ['OC', '继续付款', 'status-primary'],
  ['PR', '打款拒绝', 'status-error'],
  ['N', '付款取消', 'status-canceled'],
] as const

export const subPaySts = codeTable(subOrderStates)
/** Of a batch that is being processed, and of its members. */
export const batchProcessSts = codeTable([...subOrderStates, ['U', '待处理'], ['S', '付款成功']])

export const mainPaySts = codeTable([
  ['U', '未付款', 'status-primary'],
  ['P', '部分付款', 'status-warning'],
  ['PU', '打款中', 'status-processing'],
  ['S', '已付款', 'status-success'],
  ['N', '已取消', 'status-canceled'],
])

/** The same states as the list's choices name them. */
export const listedPaySts = codeTable([
  ['U', '未付款'],
  ['P', '付款处理中'],
  ['S', '已付款'],
  ['N', '已取消'],
])

/** On the card of a batch. */
export const batchPaySts = codeTable([
  ['U', '未付款', 'status-error'],
  ['P', '部分付款', 'status-warning'],
  ['S', '已付款', 'status-success'],
  ['N', '已取消', 'status-canceled'],
  ['OC', '继续付款', 'status-warning'],
])

export const jrnTypeClass = codeTable([
  ['00', '购车付款'],
  ['01', '分佣付款'],
  ['04', '其他费用付款'],
  ['05', '车辆整备付款'],
])

/** What is of no known type reads as a commission. */
export const jrnTypeText = (jrnType?: string) => jrnTypeClass.text(jrnType) || jrnTypeClass.text('01')
export const isFeePayment = ({ jrnType }: { jrnType?: string }) => jrnType === '04' || jrnType === '05'
export const comesFromClaim = ({ payChannelSource }: { payChannelSource?: string }) =>
  ['011', '012', '02'].includes(payChannelSource ?? '')

/** The banks that pay directly from the company's accounts. */
export const wpqBankClass = codeTable([
  ['01', '兴业银行'],
  ['02', '交通银行'],
  ['03', '招商银行'],
])

export const receBankAcctTypeClass = codeTable([
  ['00', '对公'],
  ['01', '对私'],
])

export const reviewResultsClass = codeTable([
  ['Y', '通过'],
  ['N', '拒绝'],
])

export const payRefundStsClass = codeTable([
  ['01', '退回未发起'],
  ['02', '退回处理中'],
  ['03', '部分退回'],
  ['04', '全部退回'],
])

/** Of one pay-back, which is a collection. */
export const payBackSts = codeTable([
  ['OS', '收款成功', 'status-success'],
  ['OU', '待收款', 'status-primary'],
  ['PR', '收款取消', 'status-canceled'],
  ['U', '收款中', 'status-primary'],
  ['P', '部分收款', 'status-warning'],
  ['S', '收款成功', 'status-success'],
  ['N', '收款取消', 'status-canceled'],
  ['RP', '部分退款', 'status-processing'],
  ['RS', '退款成功', 'status-canceled'],
])
