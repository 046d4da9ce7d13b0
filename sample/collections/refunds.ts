/*
 * Takes a refund from application to being carried out. apply checks the amount, stores the refund
 * with '01' and 'RU' and starts its audit. Once approved it waits, and can then be refused,
 * returned to its source or turned into a pay-out order. Both ways of carrying it out go through
 * carryOut, which sets 'RP' and opens the due; a return to source settles that due at once, while
 * a pay-out order stays in 'U' for payOuts.ts to finish.
 */
import { Hono, type Context } from 'hono'
import type { CollectionQuery } from '@/api/collections/records'
import type { RefundApplication, RefundRecord } from '@/api/collections/refunds'
import { BY_PAY_OUT, OFFLINE, TO_SOURCE } from '@/codes/collections'
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { readRecord } from '@/utils/json'
import { compareAmounts, fromCents, sumAmounts, toCents } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { compare } from '../kit/rows'
import { now, today } from '../kit/time'
import { settle } from '../world/dues'
import { decide, detailOf, taskOf } from '../world/tasks'
import { matches } from './collections'
import { childNumber, findChild, recordOf } from './ledger'
import {
  feeNameOf,
  oweRefund,
  refundOf,
  refunds,
  refundsOf,
  startRefundAudit,
  taskRowOf,
  type Refund,
} from './refundLedger'
import { refundNumber } from './refundSeeds'

const STANDARD = '/manage/vorn/standard'
const MOVED_ON = '退款申请状态已变化，请刷新后重试'

/**
 * Both tests are needed, since an application under audit and a rejected one are in 'RU' as well.
 */
const waits = ({ auditStatus, refundStatus }: Refund) => auditStatus === '04' && refundStatus === 'RU'
export const waitingRefunds = (c: Context) => refunds(c).filter(waits)

const askedRefund = async (c: Context) => refundOf(c, (await c.req.json()).refundNo)

async function waitingRefund(c: Context) {
  const refund = await askedRefund(c)
  return waits(refund) ? refund : refuse(MOVED_ON)
}

/**
 * childId, feeId and payOut are kept out of the answer and replaced by the part's number, the
 * fee's name and a list holding the one order.
 */
function shown(c: Context, { childId, feeId, payOut, ...refund }: Refund): RefundRecord {
  const { collection, child } = findChild(c, childId)!
  const feeType = collection.due.carOrderNo ? 'CAR_EXPENSES' : 'DAILY_EXPENSES'
  return {
    ...refund,
    feeNm: feeNameOf({ feeId }),
    receBizNo: childNumber(collection, childId),
    recePayType: child.payType,
    stdFinPayRspVoList: payOut && [
      { ordNo: payOut.ordNo, paySts: payOut.paySts, payAmount: refund.refundAmt, feeType },
    ],
  }
}

function apply(c: Context, { id, refundAmt = '', feeItem, refundRemark, recInfoJson, ...sent }: RefundApplication) {
  const { collection, child } = findChild(c, id) ?? refuse('子收款单不存在')
  // This and the checks below rely on refuse not returning, since the code after them goes on as
  // if they had passed.
  if (child.sts !== 'OS' && child.sts !== 'RP') refuse('该笔收款当前不能退款')
  if (toCents(refundAmt) <= 0) refuse('退款金额必须大于0')
  // A rejected refund keeps 'RU', so auditStatus has to be tested too. On the seeded part 900201
  // the standing refunds are 300, 200 and 260, so of its 2000.00 another 1240 can be asked for.
  const standing = refundsOf(c, id).filter(
    ({ auditStatus, refundStatus = '' }) => auditStatus !== '03' && ['RU', 'RP', 'RS'].includes(refundStatus),
  )
  if (compareAmounts(sumAmounts([refundAmt, ...standing.map((one) => one.refundAmt)]), child.receAmount) > 0)
    refuse('退款金额不能超过可退金额')

  // The number counts on from the list, 701 + 14 = 715 right after the seeds, and stays unique
  // only while no refund is removed from it.
  const refund: Refund = {
    refundNo: refundNumber(701 + refunds(c).length, today()),
    childId: child.id,
    feeId: feeItem ?? refuse('请选择费用项'),
    refundAmt: fromCents(toCents(refundAmt)),
    refundRemark,
    auditStatus: '01',
    refundStatus: 'RU',
    createBy: sessionOf(c).account.user.nickName,
    createTime: now(),
    recInfoJson,
    recInfoRespVos: shownGroups(c, readRecord<{ qeltFileDtoList?: FileSlotSubmit[] }>(recInfoJson)?.qeltFileDtoList),
    qeltFileRespVo: shownGroups(c, sent.qeltFileDtoList),
  }
  // Stored before the task starts, because the task's handlers look the refund up by its number.
  refunds(c).unshift(refund)
  startRefundAudit(c, { bizNo: refund.refundNo, carOrderNo: collection.due.carOrderNo, row: taskRowOf(refund) })
}

function carryOut(c: Context, refund: Refund, refundMtd: string) {
  const { carOrderNo, traderId } = findChild(c, refund.childId)!.collection.due
  Object.assign(refund, { refundMtd, refundStatus: 'RP' })
  return oweRefund(c, { bizNo: refund.refundNo, amount: refund.refundAmt, feeId: refund.feeId, carOrderNo, traderId })
}

export default new Hono()
  .post('/order/mngApp/quickCollectRefund/detail', async (c) => ok(c, detailOf(c, taskOf(c, await c.req.json()))))
  .post(`${STANDARD}/refundList`, async (c) => {
    const rows = refundsOf(c, (await c.req.json()).id).map((refund) => shown(c, refund))
    return ok(
      c,
      rows.toSorted((a, b) => compare(b.createTime, a.createTime)),
    )
  })
  .post(`${STANDARD}/queryWaitRefundOrdList`, async (c) => {
    const query = await c.req.json<CollectionQuery>()
    // The query is matched against the collection, not the refund. It needs childId, so it has to
    // run before shown drops that field.
    const isAsked = (refund: Refund) => matches(c, recordOf(c, findChild(c, refund.childId)!.collection), query)
    const rows = waitingRefunds(c)
      .filter(isAsked)
      .map((refund) => shown(c, refund))
    return ok(c, pageOf(rows, query))
  })
  .post(`${STANDARD}/queryWaitRefundOrdDetail`, async (c) => ok(c, shown(c, await askedRefund(c))))
  .post(`${STANDARD}/sellQuickRefundFlow`, async (c) => ok(c, apply(c, await c.req.json())))
  .post(`${STANDARD}/cancelRefund`, async (c) => {
    const refund = await askedRefund(c)
    if (refund.refundStatus !== 'RU' || refund.auditStatus === '03') refuse(MOVED_ON)
    // After approval the refund is withdrawn directly and keeps its '04'. Before that the
    // withdrawal goes through the task as verdict 'C', and the decided handler sets 'RC' and
    // clears auditStatus.
    if (waits(refund)) refund.refundStatus = 'RC'
    else decide(c, startRefundAudit.latest(c, refund.refundNo)!, 'C')
    return ok(c)
  })
  .post(`${STANDARD}/refuseQuickRefund`, async (c) => {
    Object.assign(await waitingRefund(c), { refundStatus: 'RJ' })
    return ok(c)
  })
  .post(`${STANDARD}/sellQuickRefund`, async (c) => {
    const refund = await waitingRefund(c)
    // Tested before carryOut, which would already have moved the refund to 'RP'.
    if (findChild(c, refund.childId)!.child.payType === OFFLINE) refuse('线下收款不支持原路退回')
    settle(c, carryOut(c, refund, TO_SOURCE), refund.refundAmt)
    return ok(c)
  })
  .post(`${STANDARD}/quickRefundByPay`, async (c) => {
    // Hono keeps the body it has read, so waitingRefund can parse it a second time.
    const { paymentType } = await c.req.json()
    const refund = await waitingRefund(c)
    const { ordNo, createTime } = carryOut(c, refund, BY_PAY_OUT)
    refund.payOut = { ordNo, createTime, paymentType, paySts: 'U', createBy: sessionOf(c).account.user.nickName }
    return ok(c, { ordNo })
  })
