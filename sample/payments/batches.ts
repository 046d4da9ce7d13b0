/*
 * Groups waiting sub-orders of one payee into batches and takes each batch through payment,
 * cancellation or refusal. A batch keeps only the numbers of its members; payee, amount and car
 * are read from the ledger whenever answerOf runs. Its status goes from U to S, directly or by way
 * of OC, or from U to N, and inStatus is asked before a batch is entered, linked or ended. moveOn
 * carries the payment details and the status over to the members.
 */
import { Hono, type Context } from 'hono'
import type { BatchPayDetailRow, BatchPayOrder } from '@/api/payments/batches'
import type { Payable, PayLink } from '@/api/payments/paying'
import { BATCH_PROOF, BY_BANK, BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import { sumAmounts } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { shownGroups, storedPicture } from '../kit/pictures'
import { is, mentions, same, within, withId } from '../kit/rows'
import { daysAgo, now, today } from '../kit/time'
import { accounts, traders } from '../world/parties'
import { payingAccounts } from './bankAccounts'
import { batchNumber, seededBatches } from './batchSeeds'
import { book, findOrder, paymentOf, paymentsOf, subOrderOf } from './ledger'
import { payPageUrl } from './payPage'

// A batch needs no review. One by hand is paid at once; the others are finished on a pay page.

/** `members` are the numbers of its sub-orders. */
type Batch = BatchPayOrder & { members: string[] }

/**
 * Numbers follow the position in seededBatches, just as BATCH counts them, so the first is
 * PL202503003001. Members are sub-orders, hence the -1 after each main order.
 */
const batches = perCompany('batches', (c) =>
  Object.values(seededBatches).map(({ days, orders, ...own }, at): Batch => {
    const createDate = daysAgo(days, '17:45:00')
    const proof = { fileType: BATCH_PROOF, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }
    return {
      ordNo: batchNumber(at + 1),
      members: orders.map((ordNo) => `${ordNo}-1`),
      createDate,
      ...own,
      ...(own.paySts === 'S' && { paymentTime: createDate, qeltFileDtoList: [proof] }),
    }
  }),
)

export const findBatch = (c: Context, ordNo?: string) => batches(c).find((batch) => batch.ordNo === ordNo)
const batchOf = (c: Context, ordNo?: string) => findBatch(c, ordNo) ?? refuse('批量付款单不存在')
/**
 * Hands the batch back so that the check can stand inside an expression. It stops a page that
 * still shows an earlier status.
 */
const inStatus = (batch: Batch, paySts: string) =>
  batch.paySts === paySts ? batch : refuse('批量付款单状态已变化，请刷新后重试')
const membersOf = (c: Context, batch: Batch) => batch.members.map((ordNo) => paymentOf(c, ordNo))

/**
 * The first member speaks for the payee: initBatchPay lets in only orders of one payee, and at
 * least one. Car and settle type come from a member that has them. The batch's own fields are
 * spread last and win. For the seeded batch toFinish, 1100.00 and 350.00 add up to 1450.00.
 */
function answerOf(c: Context, batch: Batch): BatchPayOrder {
  const { members: _, ...own } = batch
  const orders = membersOf(c, batch).map(({ due, payment }) => subOrderOf(c, due, payment))
  const ofCar = orders.find((order) => order.carOrderNo)
  const { recId, receNm, receBankAcctNo, receBankAcctNm, receBankBranchNm, receBankBranchCode } = orders[0]!
  const payee = { recId, receNm, receBankAcctNo, receBankAcctNm, receBankBranchNm, receBankBranchCode }
  return {
    ...payee,
    jrnType: '06',
    carOrderNo: ofCar?.carOrderNo,
    feeType: ofCar ? 'CAR_EXPENSES' : 'DAILY_EXPENSES',
    settleType: orders.findLast((order) => order.settleType)?.settleType,
    recName: receNm,
    payAmount: sumAmounts(orders.map((order) => order.payAmount)),
    ...own,
  }
}

/** Its members follow it. */
function moveOn(c: Context, batch: Batch, paySts: 'OC' | 'S') {
  const { payMode, payNm, accId, offlinePayforType, paymentType, paymentTime, handleRemark, handleDate } = batch
  // membersOf looks up all members before the loop starts, so a missing one refuses before the
  // first is moved.
  for (const { due, payment } of membersOf(c, batch)) {
    Object.assign(payment, { payMode, payNm, accId, offlinePayforType, paymentType, handleRemark, handleDate })
    payment.handlerNm ??= sessionOf(c).account.user.nickName
    // book sets the member's status itself: the batch ends as S while its members read OS.
    if (paySts === 'S') book(c, due, Object.assign(payment, { paymentTime }))
    else payment.paySts = paySts
  }
  batch.paySts = paySts
}

/**
 * Only a batch in OC gets this far. Account 81 has type C and gets no address; account 83 has type
 * P and gets a page whose pay callback moves the batch to S. A type that is undefined gets the
 * page too.
 */
export function batchPayLink(c: Context, batch: Batch): PayLink {
  const payTradeTyp = withId(payingAccounts, inStatus(batch, 'OC').wpqPayId)?.payTradeTyp
  if (payTradeTyp === 'C') return { payTradeTyp }
  const { recName: payee, payAmount } = answerOf(c, batch)
  return { payTradeTyp, url: payPageUrl(c, { order: batch, payee, payAmount, pay: () => moveOn(c, batch, 'S') }) }
}

export function enterBatch(c: Context, batch: Batch, payMode: string, sent: Payable) {
  const { handleRemark, paymentType, accId, offlinePayforType, paymentTime, payId, wpqPayId, proof } = sent
  const eAccount = accounts.find(({ accTyp, traderId }) => accTyp === '01' && same(payId || traders[0]!.id, traderId))
  // All three sets are built, but only the one under payMode is merged; an unknown mode adds
  // nothing. finCoreBizNo turns PL202503003003 into CW202503003003, by which stdPayDetails finds
  // the batch again.
  const entries: Record<string, Payable> = {
    [BY_HAND]: {
      accId,
      offlinePayforType,
      paymentTime,
      qeltFileDtoList: shownGroups(c, [{ fileType: BATCH_PROOF, filePathList: proof ? proof.split(',') : [] }]),
    },
    [BY_E_ACCOUNT]: { payId, accId: eAccount?.id, payNm: eAccount?.accName },
    [BY_BANK]: {
      wpqPayId,
      payNm: withId(payingAccounts, wpqPayId)?.accNm,
      finCoreBizNo: batch.ordNo!.replace('PL', 'CW'),
    },
  }
  // inStatus runs before anything is written. The fields must be on the batch before moveOn, which
  // copies them from there to the members.
  Object.assign(inStatus(batch, 'U'), { payMode, handleRemark, paymentType, handleDate: now() }, entries[payMode])
  moveOn(c, batch, payMode === BY_HAND ? 'S' : 'OC')
  return payMode === BY_E_ACCOUNT ? batchPayLink(c, batch) : undefined
}

/**
 * Takes the number of a main order and picks its first sub-order in OU, refusing one that already
 * sits in a batch.
 */
function waitingIn(c: Context, ordNo: string) {
  const due = findOrder(c, ordNo) ?? refuse('付款单不存在')
  const payment = paymentsOf(c, due).find(({ paySts }) => paySts === 'OU') ?? refuse('所选付款单中有不是待处理的')
  return payment.batchPayFlg === 'Y' ? refuse('所选付款单已在批量付款中') : { due, payment }
}

/** Cancelled, its members wait alone again. Refused, they are refused with it. */
const endBy = (refused: boolean) => async (c: Context) => {
  const batch = inStatus(batchOf(c, (await c.req.json()).ordNo), 'U')
  batch.paySts = 'N'
  for (const { due, payment } of membersOf(c, batch)) {
    // When cancelling, refused is false and Object.assign skips it, so the members stay in OU and
    // waitingIn accepts them again. PR doesn't count as under way, so the ledger leaves this
    // remark alone later.
    Object.assign(payment, { batchPayFlg: 'N' }, refused && { paySts: 'PR', remarks: '批量付款被拒绝' })
    if (refused && due.lines) due.cancelled = true
  }
  return ok(c)
}

export default new Hono()
  .post('/manage/vorn/batchPay/initBatchPay', async (c) => {
    // Every order is looked up and checked before the first flag is set, so a refusal leaves no
    // sub-order marked without a batch.
    const chosen = (await c.req.json<{ ordList: string[] }>()).ordList.map((ordNo) => waitingIn(c, ordNo))
    if (!chosen.length) refuse('请选择需要付款的订单')
    if (chosen.some(({ due }) => !same(due.payeeId, chosen[0]!.due.payeeId))) refuse('请选择同一收款人的付款单')
    for (const { payment } of chosen) payment.batchPayFlg = 'Y'
    const members = chosen.map(({ payment }) => payment.ordNo)
    // Ended batches stay in the list, so its length gives the next number: after the five seeds
    // comes one ending in 003006.
    const batch = {
      ordNo: batchNumber(batches(c).length + 1, today().slice(0, 6)),
      paySts: 'U',
      createDate: now(),
      members,
    }
    batches(c).push(batch)
    return ok(c, { ordNo: batch.ordNo, carOrderNo: answerOf(c, batch).carOrderNo })
  })
  .get('/manage/vorn/batchPay/batchPayList', (c) => {
    const query = c.req.query()
    const all = batches(c).map((batch) => answerOf(c, batch))
    // The status is compared in three values: OC counts as U, so a batch waiting for its pay page
    // is found under U.
    const rows = all.filter((row) =>
      [
        is(query.paySts, ['S', 'N'].includes(row.paySts!) ? 'S' : 'U'),
        is(query.settleType, row.settleType),
        mentions(query.searchInfo, row.recName),
        mentions(query.ordNo, row.ordNo),
        mentions(query.payNm, row.payNm),
        within(row.createDate, query.startHandlerTime, query.endHandlerTime),
      ].every(Boolean),
    )
    return ok(c, pageOf(rows.toReversed(), query))
  })
  .post('/manage/vorn/batchPay/batchPayDetails', async (c) =>
    ok(c, answerOf(c, batchOf(c, (await c.req.json()).ordNo))),
  )
  .get('/manage/vorn/batchPay/batchDetailList', (c) => {
    const batch = batchOf(c, c.req.query('ordNo'))
    const rows = membersOf(c, batch).map(({ due, payment }): BatchPayDetailRow => {
      // Spread last, so the row shows the batch's status and the due's creation time next to the
      // member's facts.
      const own = { payOrdNo: payment.ordNo, subStatus: batch.paySts, createTime: due.createTime }
      return { ...subOrderOf(c, due, payment), ...own }
    })
    return ok(c, pageOf(rows, c.req.query()))
  })
  .post('/manage/vorn/batchPay/cancelBatchPay', endBy(false))
  .post('/manage/vorn/batchPay/refuseBatchPay', endBy(true))
  .post('/finCore/stdPay/stdPayDetails', async (c) => {
    const { ordNo } = await c.req.json()
    const batch = batches(c).find(({ finCoreBizNo }) => same(ordNo, finCoreBizNo)) ?? refuse('付款单不存在')
    return ok(c, { wpqOrderRspVo: batchPayLink(c, batch) })
  })
