import { codeTable } from './codeTable'

export const feeTypClass = codeTable([
  ['CAR_EXPENSES', '车辆费用'],
  ['DAILY_EXPENSES', '日常费用'],
])

export const settleTypeClass = codeTable([
  ['CASH_SETTLE', '现结'],
  ['MONTH_SETTLE', '月结'],
])

/** What each fee type and each settlement type means, for whoever chooses one. */
export const claimChoiceNotes = codeTable([
  ['CAR_EXPENSES', '与车辆关联的其他费用报销申请'],
  ['DAILY_EXPENSES', '不与车辆关联的日常费用报销申请'],
  ['CASH_SETTLE', '费用申请审核通过后，可进行实时付款处理'],
  ['MONTH_SETTLE', '费用申请审核通过后，只可在固定时间段内付款处理'],
])

export const isDaily = (feeTyp: string | null | undefined) => feeTyp === 'DAILY_EXPENSES'
/** The catalogue that a claim's fee items and fee groups come from. */
export const catalogTypOf = (feeTyp: string | null | undefined) => (isDaily(feeTyp) ? 'DAILY_FEE' : 'CAR_FEE')

/** The kind of a fee group. The last is one of value-added income; no claim offers it. */
export const expenseGroupClass = codeTable([
  ['NOT_GROUP', '未分组'],
  ['CAR_MAINTENCE', '车辆整备'],
  ['PURC_RELATE', '采购相关'],
  ['SELL_RELATE', '销售相关'],
  ['AFTER_SALE_RELATE', '售后相关'],
  ['REVENUE_POINT', '收入返点'],
])

/** The kind of a maintenance fee. */
export const groupSubTypeClass = codeTable([
  ['TECH', '技术'],
  ['PART', '配件'],
  ['REPAIR', '维修'],
  ['BEAUTY', '美容'],
])

/** The state of a claim in its list. The back end does spell two of them "AUDIOT". */
export const feeStatusClass = codeTable([
  ['TO_AUDIT', '审核中', 'status-warning'],
  ['AUDIT_PROCESS', '审核中', 'status-warning'],
  ['PAYING', '待打款', 'status-processing-border'],
  ['PAY_SUCC', '打款成功', 'status-success'],
  ['AUDIOT_REFUSE', '审核拒绝', 'status-error'],
  ['AUDIOT_CANCEL', '已取消', 'status-canceled'],
  ['PAY_REFUSE', '付款拒绝', 'status-error'],
])

/** Under a tab with a `badge`, every row shows that state in place of its own. */
export const claimTabs = [
  { name: '全部', category: '', total: '总金额:' },
  { name: '审核中', category: 'P', total: '审核中总额:', badge: 'TO_AUDIT' },
  { name: '待打款', category: 'TO_PAY', total: '待打款总额:', badge: 'PAYING' },
  { name: '打款成功', category: 'S', total: '已打款总额:', badge: 'PAY_SUCC' },
  { name: '拒绝/取消', category: 'REFUSE', total: '拒绝/取消总额:' },
]

export const claimAuditClass = codeTable([
  ['TO_AUDIT', '待审核', 'status-warning-border'],
  ['S', '审核通过', 'status-success-border'],
  ['F', '审核拒绝', 'status-error-border'],
  ['C', '审核撤销', 'status-error-border'],
])

export const claimPayClass = codeTable([
  ['TO_PAY', '未付款', 'status-warning-border'],
  ['PAYING', '付款中', 'status-processing-border'],
  ['PAY_SUCC', '付款成功', 'status-success-border'],
  ['PAY_REFUSE', '付款拒绝', 'status-error-border'],
])

interface ClaimState {
  carAssessResult?: string
  payStatus?: string
  validFlg?: string
}

export const canRevoke = ({ carAssessResult }: ClaimState) => carAssessResult === 'TO_AUDIT'
export const canResubmit = ({ carAssessResult, payStatus, validFlg }: ClaimState) =>
  validFlg === '1' && (carAssessResult === 'F' || carAssessResult === 'C' || payStatus === 'PAY_REFUSE')

/** The state of a payment sub-order as the claimant reads it; the cashier's screens word it differently. */
export const feePayStsClass = codeTable([
  ['OU', '待处理'],
  ['PR', '打款拒绝'],
  ['D', '付款待审核'],
  ['R', '复核拒绝'],
  ['OP', '打款中'],
  ['F', '付款失败'],
  ['OS', '付款成功'],
  ['OC', '电子账户继续付款'],
])

export const feePaymentKind = (isMaintenance: boolean) => (isMaintenance ? '车辆整备付款' : '其他费用付款')

/** The kind of a payee. */
export const recAcctInfoTypeClass = codeTable([
  ['COMPLETE', '完整信息', 'status-success'],
  ['SIMPLE', '简易信息', 'status-error'],
  ['COMP', '企业信息', 'status-error'],
])

export const invoiceStatusClass = codeTable([
  ['INIT', '已提交'],
  ['PROCESSING', '报销中'],
  ['USED', '已报销'],
])

export const invoiceCheckClass = codeTable([
  ['CHECK_SUCC', '校验成功', 'status-success-border'],
  ['CHECK_FAIL', '校验失败', 'status-error-border'],
])

/** File types. */
export const VOUCHER = '1041'
export const INVOICE_FILE = '1042'
export const PAYMENT_CODE = '173'
