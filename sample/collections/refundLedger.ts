/*
 * Keeps the refunds of each company and ties them to their audit tasks and dues. All three are
 * seeded from refundSeeds and share the refund number, as bizNo in tasks and dues, which is how
 * the handlers find the refund again. A verdict on the task writes auditStatus, while the settled
 * handler of the due writes refundStatus 'RS' and then works out the state of the refunded part.
 * Records are changed in place, so whoever looks one up through refundOf or refundsOf sees the
 * changes.
 */
import type { Context } from 'hono'
import type { RefundPayOrder, RefundRecord } from '@/api/collections/refunds'
import { BY_PAY_OUT, PAY_OUT_PROOF, REFUND_PROOF } from '@/codes/collections'
import { BY_HAND } from '@/codes/payments'
import { compareAmounts, fromCents, money, sumAmounts, toCents, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { same, withId } from '../kit/rows'
import { daysAgo, minutesAfter, now } from '../kit/time'
import { dueKind, dueNumber } from '../world/dues'
import { FEE, feeItems } from '../world/feeItems'
import { findPayee, STAFF } from '../world/parties'
import { taskKind } from '../world/tasks'
import { childNumber, findChild } from './ledger'
import { REFUND, refundSeeds, type RefundSeed } from './refundSeeds'
import { childId, seeds } from './seeds'

// An application is a task of type 520. Once it is carried out it is a due, whose number its pay-out order has.

export type Refund = RefundRecord & {
  refundNo: string
  refundAmt: Amount
  childId: Id
  feeId: Id
  payOut?: RefundPayOrder
}

/**
 * The last two digits of the number spread the times: TK20250328000712 gives 11 * 12 = 132 minutes
 * after 13:10, so it is applied for at 15:22, ordered at 16:02 and paid at 16:27.
 */
const appliedAt = (seed: RefundSeed) =>
  minutesAfter(daysAgo(seed.days, '13:10:00'), 11 * Number(seed.refundNo.slice(-2)))
const orderedAt = (seed: RefundSeed) => minutesAfter(appliedAt(seed), 40)
const paidAt = (seed: RefundSeed) => minutesAfter(appliedAt(seed), 65)
/**
 * Looks only at the first part of each collection, so a refund seed must carry a childId ending in
 * 01, or the lookup gives undefined.
 */
const collectionSeedOf = (refund: RefundSeed) => seeds.find(({ id }) => childId(id, 1) === refund.childId)!
const voucher = (c: Context, fileType: string) => [
  { fileType, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] },
]

/**
 * Kind and side must be those given to dueKind for oweRefund, or the seeded order would not have
 * its due's number.
 */
const payOutNumber = (refundNo: string) => dueNumber('refund', 'out', refundNo)

const payOutOf = (c: Context, seed: RefundSeed): RefundPayOrder => ({
  ordNo: payOutNumber(seed.refundNo),
  paySts: seed.paySts,
  paymentType: '04',
  createBy: STAFF.admin.nickName,
  createTime: orderedAt(seed),
  ...(seed.paySts === 'S' && {
    payMode: BY_HAND,
    offlinePayforType: String(FEE.payByBank.id),
    paymentTime: seed.refundNo === REFUND.paidWithoutTime ? undefined : paidAt(seed),
    handleRemark: '已转账并电话告知客户',
    qeltFileDtoList: voucher(c, PAY_OUT_PROOF),
  }),
})

export const refunds = perCompany('refunds', (c) =>
  refundSeeds.map((seed): Refund => {
    // payeeId, days and paySts are taken out so that they don't end up in the record; they return
    // as recInfoJson, the times and payOut.
    const { payeeId, days: _, paySts, ...own } = seed
    const { id: _id, ...payee } = findPayee(c, payeeId) ?? {}
    return {
      ...own,
      refundAmt: fromCents(toCents(seed.refundAmt)),
      createBy: STAFF.sales.nickName,
      createTime: appliedAt(seed),
      refundSuccTime: paySts === 'S' ? paidAt(seed) : undefined,
      recInfoJson: payeeId ? JSON.stringify(payee) : '',
      qeltFileRespVo: voucher(c, REFUND_PROOF),
      ...(paySts && { refundMtd: BY_PAY_OUT, payOut: payOutOf(c, seed) }),
    }
  }),
)

export const refundOf = (c: Context, refundNo?: string) =>
  refunds(c).find((refund) => refund.refundNo === refundNo) ?? refuse('退款申请不存在')
export const refundsOf = (c: Context, id?: Id) => refunds(c).filter((refund) => same(id, refund.childId))
export const feeNameOf = ({ feeId }: { feeId: Id }) => withId(feeItems, feeId)?.feeNm
export const taskRowOf = (refund: { feeId: Id; refundAmt?: Amount }) => ({
  feeName: feeNameOf(refund),
  taskSummarize: `退款金额${money(refund.refundAmt)}元`,
})

export const startRefundAudit = taskKind('520', {
  // The seeded results mirror auditStatus: '01' is still open, '04' has passed as 'S' and '03' has
  // failed as 'F', the reverse of what decided writes.
  seed: () =>
    refundSeeds.map((seed) => ({
      bizNo: seed.refundNo,
      carOrderNo: collectionSeedOf(seed).carOrderNo,
      row: taskRowOf(seed),
      createTime: appliedAt(seed),
      result: seed.auditStatus === '01' ? undefined : seed.auditStatus === '04' ? 'S' : 'F',
      opinion: seed.auditStatus === '03' ? '合同约定不予退还' : undefined,
    })),
  detail(c, task) {
    const refund = refundOf(c, task.bizNo)
    const { refundNo, refundAmt, refundRemark, recInfoJson, recInfoRespVos } = refund
    return {
      id: refund.childId,
      bizNo: childNumber(findChild(c, refund.childId)!.collection, refund.childId),
      refundNo,
      refundAmt,
      refundRemark,
      recInfoJson,
      recInfoRespVos,
      feeNm: feeNameOf(refund),
      refundBy: refund.createBy,
      applyTime: refund.createTime,
      qeltFileRespVos: refund.qeltFileRespVo,
    }
  },
  decided(c, task) {
    // A pass leaves refundStatus at 'RU', and '04' together with 'RU' is what refunds.ts takes as
    // waiting to be carried out.
    const refund = refundOf(c, task.bizNo)
    // A withdrawn one has no verdict.
    if (task.result === 'C') Object.assign(refund, { auditStatus: undefined, refundStatus: 'RC' })
    else refund.auditStatus = task.result === 'S' ? '04' : '03'
  },
})

export const oweRefund = dueKind('refund', 'out', {
  // Only a seed with paySts has a due: 'U' stays unpaid, 'S' is paid in full and 'PR' is
  // cancelled.
  seed: () =>
    refundSeeds
      .filter(({ paySts }) => paySts)
      .map((seed) => ({
        bizNo: seed.refundNo,
        amount: seed.refundAmt,
        feeId: seed.feeId,
        payeeId: seed.payeeId,
        carOrderNo: collectionSeedOf(seed).carOrderNo,
        traderId: collectionSeedOf(seed).traderId,
        createTime: orderedAt(seed),
        paid: seed.paySts === 'S' ? [{ feeAmt: seed.refundAmt, dealTime: paidAt(seed) }] : [],
        cancelled: seed.paySts === 'PR',
      })),
  settled(c, due) {
    // The refund must be 'RS' before the sum below, because refundsOf rereads the same records and
    // would otherwise miss this one.
    const refund = Object.assign(refundOf(c, due.bizNo), { refundStatus: 'RS', refundSuccTime: now() })
    const { child } = findChild(c, refund.childId)!
    // All finished refunds of the part count: 300 returned on a receAmount of 2000 gives 'RP', and
    // only when the sum reaches 2000 does the part become 'RS'.
    const done = refundsOf(c, child.id).filter(({ refundStatus }) => refundStatus === 'RS')
    child.sts = compareAmounts(sumAmounts(done.map((one) => one.refundAmt)), child.receAmount) < 0 ? 'RP' : 'RS'
  },
})
