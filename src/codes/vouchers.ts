import { codeTable } from './codeTable'

// A voucher words these otherwise than the payment's own screens do.

export const voucherPaySts = codeTable([
  ['U', '未打款'],
  ['P', '部分付款'],
  ['OC', '继续付款'],
  ['OP', '打款中'],
  ['S', '付款完成'],
  ['OS', '付款成功'],
  ['F', '付款失败'],
  ['N', '打款取消'],
  ['OU', '待处理'],
  ['PR', '打款拒绝'],
  ['D', '付款待审核'],
  ['R', '复核拒绝'],
])

export const voucherPayMode = codeTable([
  ['01', '银行转账'],
  ['02', '互联网账户付款'],
  ['04', '现金支付'],
  ['05', '人工付款'],
  ['06', '电子账户付款'],
  ['07', '银企直联付款'],
])
