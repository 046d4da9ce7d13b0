/*
 * Builds the refunds that the ledger starts with, from short rows turned into RefundSeed records.
 * A row names its key in REFUND for the number, takes part, fee, payee and age from scanned or
 * offline, and adds its amount, two states, a remark and, where there is a pay-out order, that
 * order's state. refundLedger derives the records, tasks and dues from the result.
 */
import type { Id } from '@/utils/request'
import { FEE } from '../world/feeItems'
import { PAYEE } from '../world/parties'
import { childId, COLLECTION } from './seeds'

/**
 * Number 705 gives TK20250328000705; in the seeds the last two digits also set the times.
 */
export const refundNumber = (number: number, day = '20250328') => `TK${day}${String(number).padStart(6, '0')}`

/** The refunds that tests and links name. Those up to `toPay` are of a scanned collection, the rest of an offline one. */
export const REFUND = {
  withdrawn: refundNumber(701),
  approved: refundNumber(702),
  inApproval: refundNumber(703),
  rejected: refundNumber(704),
  toPay: refundNumber(705),
  offlineApproved: refundNumber(706),
  offlineInApproval: refundNumber(707),
  offlineRejected: refundNumber(708),
  withoutPayee: refundNumber(709),
  toSimplePayee: refundNumber(710),
  toPayByCompany: refundNumber(711),
  paid: refundNumber(712),
  paidWithoutTime: refundNumber(713),
  payOutRefused: refundNumber(714),
}

export interface RefundSeed {
  refundNo: string
  childId: number
  feeId: Id
  payeeId?: Id
  days: number
  refundAmt: number
  auditStatus: string
  refundStatus: string
  refundRemark: string
  /** Of its pay-out order. */
  paySts?: string
}

/**
 * Points to part 900201. The refund's days must stay below its collection's, here 1 against 2, or
 * it would be older than the money it returns.
 */
const scanned = { childId: childId(COLLECTION.partlyPaid, 1), feeId: FEE.refund.id, payeeId: 72, days: 1 }
/**
 * Part 902601 exists only because the generated collection 9026 in seeds.ts has a part.
 */
const offline = { childId: childId(9026, 1), feeId: FEE.rent.id, payeeId: 74, days: 21 }

/**
 * The states in a row have to agree in the way the handlers leave them: order 'U' with refund
 * 'RP', 'S' with 'RS' and 'PR' with 'RJ'. Without an order the refund is in 'RU' or 'RC'.
 */
const rows: [
  keyof typeof REFUND,
  Pick<RefundSeed, 'childId' | 'feeId' | 'payeeId' | 'days'>,
  number,
  string,
  string,
  string,
  string?,
][] = [
  ['approved', scanned, 300, '04', 'RU', '延保改为基础套餐，退还差价'],
  ['withdrawn', scanned, 500, '04', 'RC', '金额填错，重新申请'],
  ['inApproval', scanned, 200, '01', 'RU', '老客户转介绍优惠未扣除'],
  ['rejected', scanned, 800, '03', 'RU', '客户要求缩短延保期限'],
  ['toPay', scanned, 260, '04', 'RP', '道路救援服务客户已自购', 'U'],
  ['offlineApproved', offline, 400, '04', 'RU', '车位提前半个月退租'],
  ['offlineInApproval', offline, 150, '01', 'RU', '场地施工，停用五天'],
  ['offlineRejected', offline, 600, '03', 'RU', '租户要求按年付价格结算'],
  ['withoutPayee', { ...offline, payeeId: undefined }, 120, '04', 'RU', '门禁卡押金，收款账户待租户提供'],
  ['toSimplePayee', { ...offline, payeeId: PAYEE.simple }, 350, '04', 'RP', '拖车位未使用', 'U'],
  ['toPayByCompany', offline, 280, '04', 'RP', '充电桩使用费多收', 'U'],
  ['paid', offline, 500, '04', 'RS', '退掉一个车位', 'S'],
  ['paidWithoutTime', offline, 180, '04', 'RS', '物业费重复收取', 'S'],
  ['payOutRefused', offline, 240, '04', 'RJ', '洗车位使用费退还', 'PR'],
]

export const refundSeeds = rows.map(
  ([name, of, refundAmt, auditStatus, refundStatus, refundRemark, paySts]): RefundSeed => ({
    ...of,
    refundNo: REFUND[name],
    refundAmt,
    auditStatus,
    refundStatus,
    refundRemark,
    paySts,
  }),
)
