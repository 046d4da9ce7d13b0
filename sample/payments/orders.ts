/*
 * Answers for main payment orders: detail, list, cancelling, and taking paid money back. A due is
 * found by its number and mainOrderOf turns it into the answer, drawing on the ledger for
 * sub-orders and on payBackIds for the collections that return money. Paying back adds a
 * collection and files its id under the main order, from where paidBackOf works out amount and
 * status anew at each reading. Loading the module also sets payFilter.holds, which tests one due
 * against the criteria of a query.
 */
import { Hono, type Context } from 'hono'
import type { FeeApplyPayView, PayBackRequest, PayBackRow, PayMainOrder } from '@/api/payments/orders'
import { compareAmounts, subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { addCollection, collectionOf, oweCollection } from '../collections/ledger'
import { COLLECTION } from '../collections/seeds'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { among, is, mentions, within, withId } from '../kit/rows'
import { findCar, pictureOf } from '../world/cars'
import { dueNumber, isOpen, listedDues, paidOf, payFilter, statusOf, unpaidOf, type Due } from '../world/dues'
import { feeItems } from '../world/feeItems'
import { CAR } from '../world/lot'
import { findEmployee, findPayee } from '../world/parties'
import { COMMISSION } from './commissions'
import { claimBehind, factsOf, findOrder, paymentOf, paymentsOf, payStatusOf, subOrderOf } from './ledger'

/** By main order, the ids of the collections that take money back. */
const payBackIds = perCompany(
  'pay-backs',
  () => new Map([[dueNumber('purchase', 'out', CAR.sold.carOrderNo), [COLLECTION.payBack]]]),
)
/**
 * An order that has no pay-backs gives an empty list. Ids are kept instead of collections, so each
 * reading looks the collections up again.
 */
const payBacksOf = (c: Context, ordNo: string) => (payBackIds(c).get(ordNo) ?? []).map((id) => collectionOf(c, { id }))

/**
 * Counts the money received on the collections, not the amounts asked for. An open collection
 * gives 02 whatever has come in; with none open, 01 means nothing came back, 03 a part and 04 all
 * of it. With 1000 paid, 400 returned gives 03 and 1000 returned gives 04.
 */
function paidBackOf(c: Context, due: Due) {
  const backs = payBacksOf(c, due.ordNo).map((collection) => collection.due)
  const payRefundAmt = sumAmounts(backs.map(paidOf))
  // For a due with nothing paid this yields 04, as 0 is not below 0; the toCents test in the next
  // line then discards it in favour of 01.
  const finished = compareAmounts(payRefundAmt, paidOf(due)) < 0 ? '03' : '04'
  return { payRefundAmt, payRefundSts: backs.some(isOpen) ? '02' : toCents(payRefundAmt) ? finished : '01' }
}

function mainOrderOf(c: Context, due: Due): PayMainOrder {
  const car = findCar(c, { carOrderNo: due.carOrderNo })
  const claim = claimBehind(c, due)
  // A car can have dues of other kinds, so the trade-in shows on its purchase due alone.
  const tradeIn = due.kind === 'purchase' ? car?.purchase?.tradeIn : undefined
  const fee = withId(feeItems, due.feeId)
  // Kept in ledger order because payNm below reads the first element; toReversed makes a copy for
  // the answer and leaves this array as it is.
  const children = paymentsOf(c, due).map((payment) => subOrderOf(c, due, payment))
  return {
    ...factsOf(c, due),
    ...paidBackOf(c, due),
    paySts: payStatusOf(c, due),
    leftFrontPic: car && pictureOf(car),
    totalPayAmount: due.amount,
    paidAmount: paidOf(due),
    unpaidAmount: unpaidOf(due),
    orderTime: due.entries.at(-1)?.dealTime ?? due.createTime,
    recInfo: findPayee(c, due.payeeId)?.recName,
    feeCode: fee?.feeCode,
    feeCollectStr: (due.lines ?? [due]).map(({ feeId }) => withId(feeItems, feeId)?.feeNm).join('、'),
    payOpenElecFlag: true,
    ...(due.ordNo === COMMISSION.reviewRefused && { purcTyp: '01', payMode: '06', payNm: children[0]?.payNm }),
    replContractId: claim?.replContractId,
    replContractName: claim?.replContractName,
    replContractPath: claim?.replContractPath,
    ...(tradeIn && {
      purcCarReplaceFlg: 'Y',
      purcPrice: car?.prices.purcPrice,
      purcReplaceCarVinNo: tradeIn.vinNo,
      replaceCarPurcDdtAmt: tradeIn.amount,
    }),
    children: children.toReversed(),
  }
}

// A due must pass each test in the array. The entries starting with a negation let a criterion
// that was not sent pass, without looking up payments or pay-backs for it.
payFilter.holds = (c, due, query) => {
  const { jrnType, settleType, feeType } = factsOf(c, due)
  // Only a due at S has a completion date: the first ten characters of its last entry's dealTime.
  const completed = statusOf(due) === 'S' ? due.entries.at(-1)?.dealTime.slice(0, 10) : undefined
  const paySts = payStatusOf(c, due)
  // A due at PU is found under P, so a search for P brings both.
  return [
    is(query.status, paySts === 'PU' ? 'P' : paySts),
    is(query.jrnType, jrnType),
    is(query.settleType, settleType),
    is(query.feeType, feeType),
    is(query.feeId, due.feeId),
    !query.batchPay || is(query.batchPay, paymentsOf(c, due).some((one) => one.batchPayFlg === 'Y') ? 'Y' : 'N'),
    !query.payRefundStsList?.length || among(query.payRefundStsList, paidBackOf(c, due).payRefundSts),
    !query.refundFeeId || payBacksOf(c, due.ordNo).some((back) => is(query.refundFeeId, back.due.feeId)),
    mentions(query.createBy, findEmployee(due.applicantId)?.nickName),
    mentions(query.receNm, findPayee(c, due.payeeId)?.recName),
    within(due.createTime.slice(0, 10), query.latestUpdateDateStart, query.latestUpdateDateEnd),
    within(completed, query.startPaymentTime, query.endPaymentTime),
  ].every(Boolean)
}

/**
 * The handlers use the result without a check, so refuse has to end the request here.
 */
const orderOf = (c: Context, ordNo?: string) => findOrder(c, ordNo) ?? refuse('付款单不存在')

export default new Hono()
  .get('/manage/vorn/purchase/newFeeApply/:ordNo', (c) => {
    const due = orderOf(c, c.req.param('ordNo'))
    const { jrnType, totalPayAmount, unpaidAmount, children } = mainOrderOf(c, due)
    const view = { jrnType, totalPayAmount, unpaidAmount, children, ...paidBackOf(c, due) }
    return ok<FeeApplyPayView>(c, { ...view, feeBatchNo: due.bizNo })
  })
  .get('/manage/vorn/purchase/mobilePayInfo', (c) => {
    // paySts goes by the name status in the filter. Splitting an empty string gives one empty
    // element, which filter(Boolean) drops so that no refund status counts as no criterion.
    const { paySts, payRefundStsList = '', ...query } = c.req.query()
    const criteria = { ...query, status: paySts, payRefundStsList: payRefundStsList.split(',').filter(Boolean) }
    // type comes last in the spread, so a type in the query string cannot replace PAY. Paging
    // comes before mainOrderOf, which therefore runs for the rows of one page only.
    const { content, totalElements } = pageOf(listedDues(c, { ...criteria, type: 'PAY' }), query)
    return ok(c, { content: content.map((due) => mainOrderOf(c, due)), totalElements })
  })
  .get('/manage/vorn/purchase/:ordNo{[A-Z][\\w-]+}', (c) => {
    // One address serves both levels: the number is tried as a main order first, then as a
    // sub-order. The pattern asks for a leading capital, which keeps names such as mobilePayInfo
    // out.
    const main = findOrder(c, c.req.param('ordNo'))
    if (main) {
      const order = mainOrderOf(c, main)
      // The list has ordered payments under 部分付款; the order itself says that nothing has been paid.
      return ok(c, order.paySts === 'P' ? { ...order, paySts: statusOf(main) } : order)
    }
    const { due, payment } = paymentOf(c, c.req.param('ordNo'))
    return ok(c, subOrderOf(c, due, payment))
  })
  .post('/manage/vorn/purchase/cancelPay', async (c) => {
    const due = orderOf(c, (await c.req.json()).ordNo)
    // Only a commission still at U can be cancelled, and none with a payment in a batch.
    if (due.kind !== 'commission' || statusOf(due) !== 'U') refuse('该付款单不能取消')
    if (paymentsOf(c, due).some((one) => one.batchPayFlg === 'Y')) refuse('当前订单在批量付款，不允许进行操作')
    due.cancelled = true
    return ok(c)
  })
  .post('/manage/vorn/standard/createPayRefundOrd', async (c) => {
    const { ordNo, payAmount: amount = '', payeeId, feeId, payRemarks } = await c.req.json<PayBackRequest>()
    const paid = orderOf(c, ordNo)
    const { payRefundAmt, payRefundSts } = paidBackOf(c, paid)
    // An open pay-back has to end first: the limit below subtracts only what has come in, so a
    // second request could otherwise claim the same money again.
    if (payRefundSts === '02') refuse('当前订单正在退回处理中')
    if (toCents(amount) <= 0) refuse('退回金额必须大于0')
    // The limit is what was paid less what has already returned: with 1000 paid and 400 back, 600
    // passes and 600.01 is refused.
    if (compareAmounts(amount, subtractAmounts(paidOf(paid), payRefundAmt)) > 0) refuse('退回金额不能超过已付款金额')
    const debt = { amount, feeId: feeId ?? refuse('请选择费用项'), traderId: payeeId, carOrderNo: paid.carOrderNo }
    const { id, due } = addCollection(c, (bizNo) => oweCollection(c, { ...debt, bizNo }), payRemarks)
    // Without this entry the new collection would not count in paidBackOf. The newest id goes
    // first, and payRefundList keeps that order.
    payBackIds(c).set(paid.ordNo, [id, ...(payBackIds(c).get(paid.ordNo) ?? [])])
    return ok(c, { id, prBizNo: due.bizNo })
  })
  .post('/manage/vorn/standard/payRefundList', async (c) => {
    const query = await c.req.json()
    // jrnNo carries the main order's number here.
    const rows = payBacksOf(c, query.jrnNo).map(({ id, due }): PayBackRow => {
      const feeName = withId(feeItems, due.feeId)?.feeNm
      return {
        pidOrdId: id,
        bizNo: due.bizNo,
        outTradeNo: due.bizNo,
        sts: statusOf(due),
        totalAmount: due.amount,
        feeName,
      }
    })
    return ok(c, pageOf(rows, query))
  })
