/*
 * Answers the reviews of a car's partnership: the partners' shares (310), their settlement (320),
 * its payment (330) and the signing (470). The records build on one another: partnership lists the
 * partners, settlement adds what each is to receive, and 330 narrows that to the first partner.
 * The amounts rest on feesOf, which also feeds the fee list route, so profit and list come from
 * the same entries. Nothing here acts on a decision.
 */
import { Hono, type Context } from 'hono'
import type { OrderFees } from '@/api/audit/details'
import type { PartnerPaymentReview, PartnershipReview, PartnerSigningReview } from '@/api/reviews/partnerships'
import { fromCents, sumAmounts, toCents, type Amount } from '@/utils/money'
import { furtherEntriesOf, nameOfItem } from '../books/profit'
import { papers } from '../groupPurchase/seeds'
import { ok, pageOf } from '../kit/answers'
import { partnersOf } from '../orders/particulars'
import { purchaseOf } from '../orders/sides'
import { carOf, type Car } from '../world/cars'
import { FEE, type FeeItem } from '../world/feeItems'
import { findPayee } from '../world/parties'
import { taskKind, type Task } from '../world/tasks'
import { answerDetail, applied, created, signingOf, taskOn } from './headers'

/** The car's two prices, and what the journal holds for it beside them. */
function feesOf(c: Context, car: Car) {
  // The car's price leads the list, but only if it is set; the journal entries after it are those
  // with the same feeTyp as the price item.
  const side = (price: FeeItem, feeAmt?: Amount | null) =>
    [
      ...(feeAmt ? [{ feeId: price.id, feeAmt }] : []),
      ...furtherEntriesOf(c, car).filter(({ feeTyp }) => feeTyp === price.feeTyp),
    ].map((fee) => ({ feeNm: nameOfItem(fee.feeId), feeAmt: fee.feeAmt }))
  return { income: side(FEE.sale, car.prices.sellPrice), expense: side(FEE.purchase, car.prices.purcPrice) }
}

const total = (fees: { feeAmt: Amount }[]) => sumAmounts(fees.map(({ feeAmt }) => feeAmt))

const partnership = (c: Context, task: Task): PartnershipReview => ({
  ...applied(c, task),
  partnershipCarFlg: 'Y',
  copartnerPayType: 'MERC_PAY',
  carPartnerVoList: purchaseOf(c, carOf(c, task)).copartnerInfoVoList,
})

/** Each partner gets the capital back, and a share of the profit. Only the first has named a payee. */
function settlement(c: Context, task: Task): PartnershipReview {
  const record = partnership(c, task)
  const { income, expense } = feesOf(c, carOf(c, task))
  // Profit is worked out in cents, and a loss takes away from the capital returned. With a capital
  // of 20,000.00, a profit of 5,000.00 and a share of 30, the partner gets 2,000,000 + 150,000
  // cents, that is 21,500.00. Each share is rounded by itself.
  const profit = toCents(total(income)) - toCents(total(expense))
  const carPartnerVoList = record.carPartnerVoList?.map((partner, at) => ({
    ...partner,
    settleAmt: fromCents(toCents(partner.amt) + Math.round((profit * Number(partner.stockPropotion)) / 100)),
    recInfoQryVoList: at ? null : partner.recInfoQryVoList,
  }))
  return { ...record, carPartnerVoList }
}

taskKind('310', { seed: () => [taskOn('withPartners', 13, '两位合伙人共出资50%')], detail: partnership })

taskKind('320', { seed: () => [taskOn('soldWithTradeIn', 1, '与两位合伙人结算')], detail: settlement })

taskKind('330', {
  seed: () => [taskOn('soldWithTradeIn', 1, '支付合伙结算款')],
  detail(c, task): PartnerPaymentReview {
    const record = settlement(c, task)
    // Without partners paid is undefined, and so are the list and payAmt, but the review is still
    // answered.
    const [paid] = record.carPartnerVoList ?? []
    return {
      ...record,
      carPartnerVoList: paid && [paid],
      payAmt: paid?.settleAmt,
      payApplyRemarks: '本金及分成一次付清',
      jrnType: '04',
      feeNm: '合伙结算款',
      qeltFileRespVos: papers(c, { 1041: 'paper-voucher.webp' }),
    }
  },
})

taskKind<string>('470', {
  // change holds the signing method, from which signingOf chooses between a contract's address and
  // pictures of the paper.
  seed: () => [
    { ...taskOn('withPartners', 12, '合伙协议电子签约'), change: 'ONLINE' },
    { ...taskOn('soldWithTradeIn', 15, '合伙协议线下签约'), change: 'OFFLINE' },
  ],
  detail: (c, task): PartnerSigningReview => ({
    ...created(c, task),
    ...signingOf(c, task.change, '174'),
    signerList: partnersOf(c, carOf(c, task)).map(({ clientId }) => {
      // Each partner's clientId must belong to a known payee, whose details stand for the signer.
      const { recName, recIdCardNo, recPhone } = findPayee(c, clientId)!
      return { name: recName, idCard: recIdCardNo, phone: recPhone }
    }),
  }),
})

export default new Hono()
  .post('/order/mngApp/tempCopartnerApplyAudit/detail', answerDetail)
  .post('/order/mngApp/copartnerSettleApplyAudit/detail', answerDetail)
  .post('/order/mngApp/copSettlePayApply/detailQuery', answerDetail)
  .post('/order/mngApp/copartnerContract/detail', answerDetail)
  .get('/mng/ordFee/list', (c) => {
    const query = c.req.query()
    const { income, expense } = feesOf(c, carOf(c, query))
    // The totals are taken from the full lists and not from the page asked for.
    return ok<OrderFees>(c, {
      incomeFeeAmt: total(income),
      payFeeAmt: total(expense),
      incomeFeeListRspVoPage: pageOf(income, query),
      payFeeListRspVoPage: pageOf(expense, query),
    })
  })
