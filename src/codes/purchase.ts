import { codeTable } from './codeTable'

/** `ownerAccProperty` as the purchase form words it. Everywhere else it reads as a trade mode. */
export const ownershipClass = codeTable([
  ['PUBLIC', '公户'],
  ['PRIVATE', '私户'],
])

export const sellerTypClass = codeTable([
  ['01', '个人'],
  ['02', '公司'],
])

export const isPerson = (seller?: { sellerTyp?: string } | null) => seller?.sellerTyp === '01'

export const PAID_TO = { seller: '01', other: '02', dealer: '03', offline: '04', company: '05' }

export const payeeTypes = codeTable([
  [PAID_TO.seller, '售车人本人收款'],
  [PAID_TO.other, '委托他人收款'],
  [PAID_TO.dealer, '委托车商收款'],
  [PAID_TO.offline, '线下收款'],
  [PAID_TO.company, '企业收款'],
  ['06', '个人收款'],
])

/** The first four are a private seller's. Behind the company's own purchase stands no dealer who could collect. */
export const payeeTypesFor = (purcTyp: string) =>
  payeeTypes.options.slice(0, 4).filter(({ value }) => purcTyp !== '03' || value !== PAID_TO.dealer)

export const prePurcStatus = codeTable([
  ['ALRE_PRE_PURC', '已预采', 'status-primary'],
  ['PURCING', '采购中', 'status-processing'],
  ['COMPLETE', '已完成', 'status-success'],
  ['CANCEL', '已取消', 'status-canceled'],
])

export const canCancel = (order?: { status?: string } | null) => order?.status === 'ALRE_PRE_PURC'

// AUDIOT is the back end's spelling.
export const depositStatus = codeTable([
  ['AUDIT_PROCESS', '审核中', 'status-warning-border'],
  ['AUDIOT_REFUSE', '审核拒绝', 'status-error-border'],
  ['PAYING', '付款中', 'status-warning-border'],
  ['PAY_REFUSE', '付款拒绝', 'status-error-border'],
  ['PAY_SUCC', '付款成功', 'status-success-border'],
  ['AUDIOT_CANCEL', '撤消审核', 'status-error-border'],
])

export const isInReview = (fee?: { feeStatus?: string } | null) => fee?.feeStatus === 'AUDIT_PROCESS'
