import { codeTable } from './codeTable'

export const OFFLINE = '01'
export const POS = '02'
export const E_ACCOUNT = '06'
export const SCAN = '07'
export const BANK_DIRECT = '10'

/** The file type of an offline arrival's proof. */
export const PROOF = '01'
/** Those of a refund's application, and of its manual pay-out. */
export const REFUND_PROOF = '1016'
export const PAY_OUT_PROOF = '1010'

type Rows = [code: string, text: string, style?: string][]

const cardStates: Rows = [
  ['U', '收款中', 'status-primary'],
  ['P', '部分收款', 'status-warning'],
  ['S', '收款成功', 'status-success'],
  ['N', '收款取消', 'status-error'],
  ['RP', '部分退款', 'status-warning'],
  ['RS', '退款成功', 'status-error'],
  ['CS', '收款关闭', 'status-canceled'],
  ['OU', '待收款', 'status-primary'],
  ['OS', '收款成功', 'status-success'],
  ['PR', '收款取消', 'status-canceled'],
]
export const collectionStatus = codeTable([...cardStates, ['OW', '待确认'], ['ON', '已取消']])
/** Those that have a badge in the list. */
export const cardStatus = codeTable(cardStates)
export const childStatusText = (sts?: string | null) => collectionStatus.text(sts) || '未知状态'

const channels = (scan: string): Rows => [
  [OFFLINE, '线下收款'],
  [POS, 'POS收款'],
  [E_ACCOUNT, '电子账户收款'],
  [SCAN, scan],
  [BANK_DIRECT, '银企直联收款'],
  ['11', '银企直联人工绑定收款'],
]
export const payType = codeTable([...channels('客户扫码收款'), ['08', '客户被扫收款'], ['09', '随行付产品收款']])
/** In the record view. */
export const shortPayType = codeTable(channels('扫码收款'))

export const auditStatus = codeTable([
  ['01', '待审核'],
  ['02', '审核中'],
  ['03', '审核拒绝'],
  ['04', '审核通过'],
])

const refundStates = (waiting: string): Rows => [
  ['RU', waiting],
  ['RP', '退款中', 'status-warning'],
  ['RS', '退款成功', 'status-error'],
  ['RF', '退款失败'],
  ['RJ', '退款拒绝', 'status-error'],
  ['RC', '退款取消', 'status-canceled'],
]
export const refundStatus = codeTable(refundStates('未退款'))
/** In the refund rows of a collection. */
export const refundRowStatus = codeTable(refundStates('待退款'))

export const TO_SOURCE = '01'
export const BY_PAY_OUT = '02'

const refundMethods = (toSource: string): Rows => [
  [TO_SOURCE, toSource],
  [BY_PAY_OUT, '付款退回'],
]
export const refundMtd = codeTable(refundMethods('原路退回'))
/** On the refund's detail. */
export const shownRefundMtd = codeTable(refundMethods('原路返回'))

/** Of a refund's pay-out order, on its own screen. */
export const payOutStatus = codeTable([
  ['U', '未收款'],
  ['P', '收款中'],
  ['S', '已收款'],
  ['W', '待确认'],
  ['PR', '打款拒绝'],
  ['RU', '已取消'],
  ['RP', '部分退款'],
  ['RF', '退款失败'],
  ['RS', '退款成功'],
  ['E', '已失效'],
  ['RE', '收款拒绝'],
])

/** The same codes in the rows of the refund's detail. */
export const payOutRowStatus = codeTable([
  ['U', '未打款'],
  ['P', '打款中'],
  ['S', '已打款'],
  ['W', '待确认'],
  ['F', '打款失败'],
  ['PR', '打款拒绝'],
])

export const payOutMode = codeTable([
  ['07', '银企直连付款'],
  ['06', '电子账户支付'],
  ['05', '人工付款'],
])
