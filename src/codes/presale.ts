/*
 * Words the states of a presale, of its receipts, of a batch sale and of a contract. The batch
 * sale's tables come from one builder, so their shared states can't drift apart.
 */
import { codeTable } from './codeTable'

export const preSellStatus = codeTable([
  ['BOOKED', '已预售', 'status-primary'],
  ['SELLING', '销售中', 'status-processing'],
  ['COMPLETED', '已完成', 'status-success'],
  ['CANCELED', '已取消', 'status-canceled'],
  ['REPLACED', '已换车', 'status-warning'],
  ['REFUNDED', '已退款', 'status-canceled'],
  ['CANCEL_AUDIT', '预售取消中', 'status-error'],
])

export const recTyp = codeTable([
  ['INTENSION_MONEY', '意向金'],
  ['DEPOSIT', '定金'],
  ['BALANCE', '尾款'],
  ['SERVICE', '服务费'],
])

/**
 * DEDUCTEDING and REFUNDING are still under way, DEDUCTED and REFUNDED are their ends.
 */
export const recStatus = codeTable([
  ['TO_REC', '待收款', 'status-processing-border'],
  ['REC_DONE', '已收款', 'status-success-border'],
  ['CANCEL', '已取消', 'status-canceled'],
  ['REFUNDED', '已退款', 'status-canceled'],
  ['DEDUCTED', '已抵扣', 'status-primary-border'],
  ['REFUNDING', '退款中', 'status-primary-border'],
  ['DEDUCTEDING', '抵扣中', 'status-primary-border'],
  ['PART_REC_SUCC', '部分收款成功', 'status-processing-border'],
  ['PART_FUND_SUCC', '部分退款成功', 'status-canceled'],
])

/**
 * Only the word for SELL_CANCEL varies: `batchStatuses('取消回退')` gives the card that text and
 * leaves the other four as they are.
 */
const batchStatuses = (cancelled: string) =>
  codeTable([
    ['SELL_AUDITING', '销售审核中'],
    ['SELL_AUDIT_BACK', '销售审核回退'],
    ['SELLING', '车辆销售中'],
    ['ORD_FIN', '订单完成'],
    ['SELL_CANCEL', cancelled],
  ])

/** Each place has its own word for a cancelled batch sale. */
export const batchSts = {
  filter: batchStatuses('订单取消'),
  card: batchStatuses('取消回退'),
  detail: batchStatuses('取消出售'),
}

export const contractStatus = codeTable([
  ['S', '签约成功', 'status-primary-border'],
  ['P', '未签约', 'status-warning-border'],
])
