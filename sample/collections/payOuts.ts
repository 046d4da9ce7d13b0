/*
 * Answers the requests around a refund's pay-out order: showing it, refusing it and paying it.
 * Each handler starts from payOutOf, which finds the refund by the order number and gathers its
 * payee and due. Refusing and paying go through unpaid first, so they only start on an order in
 * 'U'. Payment by hand is booked at once by pay, while the other channels answer with bank data, a
 * page link or both and leave the order in 'U' until the page's callback runs pay.
 */
import { Hono, type Context } from 'hono'
import type { RefundPayOrder } from '@/api/collections/refunds'
import type { PayChannelAnswer, PayChannelRequest } from '@/api/payments/paying'
import { BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import { readRecord } from '@/utils/json'
import { ok, refuse } from '../kit/answers'
import { shownGroups } from '../kit/pictures'
import { withId } from '../kit/rows'
import { now } from '../kit/time'
import { payPageUrl } from '../payments/payPage'
import { settle } from '../world/dues'
import { accounts, traders, type Payee } from '../world/parties'
import { feeNameOf, oweRefund, refunds } from './refundLedger'
import { REFUND } from './refundSeeds'

function payOutOf(c: Context, ordNo?: string) {
  // The check on payOut keeps a missing ordNo from matching a refund that has no pay-out order,
  // and it is what allows refund.payOut! below.
  const refund = refunds(c).find(({ payOut }) => payOut && payOut.ordNo === ordNo) ?? refuse('付款单不存在')
  const payee = readRecord<Payee>(refund.recInfoJson)
  return { refund, payee, order: refund.payOut!, due: oweRefund.latest(c, refund.refundNo)! }
}
type PayOut = ReturnType<typeof payOutOf>

function unpaid(c: Context, ordNo?: string) {
  const found = payOutOf(c, ordNo)
  return found.order.paySts === 'U' ? found : refuse('付款单状态已变化，请刷新后重试')
}

const accountOf = ({ accNo }: PayChannelRequest) => accounts.find((account) => account.accNo === accNo)

function pay(c: Context, { order, due, payee }: PayOut, sent: PayChannelRequest) {
  const { payMode, accNo, offlinePayforType, handleRemark } = sent
  // The due is paid in full. Without a known account or an offline type those keys are left out
  // rather than passed as undefined. The refund's own step to 'RS' is not written here but in the
  // settled handler of oweRefund.
  settle(c, due, due.amount, {
    correlateName: payee?.recName,
    correlateAcctNo: payee?.recCardNo,
    ...(accountOf(sent) && { accId: accountOf(sent)!.id }),
    ...(offlinePayforType && { payModId: Number(offlinePayforType) }),
  })
  const proof = { paymentTime: now(), qeltFileDtoList: shownGroups(c, sent.qeltFileDtoList) }
  Object.assign(order, { paySts: 'S', payMode, accNo, offlinePayforType, handleRemark }, proof)
}

function payPage(c: Context, payOut: PayOut, sent: PayChannelRequest) {
  const order = {
    // The page knows an order that waits for it as "OC".
    get paySts() {
      // A getter, so the page reads the order's present state: 'OC' before pay has run and 'S'
      // after it.
      return payOut.order.paySts === 'U' ? 'OC' : payOut.order.paySts
    },
  }
  const { payee, due } = payOut
  return payPageUrl(c, { order, payee: payee?.recName, payAmount: due.amount, pay: () => pay(c, payOut, sent) })
}

function openChannel(c: Context, payOut: PayOut, sent: PayChannelRequest): PayChannelAnswer {
  const { refund, due, payee } = payOut
  const account = accountOf(sent)
  // Neither bank nor e-account can pay without both accounts.
  if (!account || !payee?.recCardNo) return { wpqOrderRspVo: {} }
  if (sent.payMode === BY_E_ACCOUNT) return { elecOrderRspVo: { url: payPage(c, payOut, sent) } }
  // This one refund gets type 'C' and no page link; the others get 'P' with one.
  const byCompany = refund.refundNo === REFUND.toPayByCompany
  return {
    wpqOrderRspVo: {
      orderAmount: due.amount,
      accNm: account.accName,
      acctToNm: payee.recName,
      acctToNo: payee.recCardNo,
      acctToBank: payee.branchName ?? payee.recBnkNm,
      acctToBankCode: payee.branchNo,
      ...(byCompany ? { payTradeTyp: 'C' } : { payTradeTyp: 'P', url: payPage(c, payOut, sent) }),
    },
  }
}

export default new Hono()
  .basePath('/manage/vorn/standard')
  .post('/payOrdDetail', async (c) => {
    const { refund, order, due, payee } = payOutOf(c, (await c.req.json()).ordNo)
    return ok<RefundPayOrder>(c, {
      ...order,
      traderId: due.traderId,
      traderNm: withId(traders, due.traderId)?.name,
      feeNm: feeNameOf(refund),
      payAmount: refund.refundAmt,
      recipientInfo: payee && {
        recName: payee.recName,
        acctNo: payee.recCardNo,
        acctBnk: payee.recBnkNm,
        recAcctInfoType: payee.recAcctInfoType,
        recAcctType: '06',
      },
    })
  })
  .post('/refusePay', async (c) => {
    const { refund, order, due } = unpaid(c, (await c.req.json()).ordNo)
    // Order, refund and due have to change together, giving the same 'PR', 'RJ' and cancelled that
    // the seeds give payOutRefused.
    order.paySts = 'PR'
    refund.refundStatus = 'RJ'
    due.cancelled = true
    return ok(c)
  })
  .post('/payCnlDetail', async (c) => {
    const sent = await c.req.json<PayChannelRequest>()
    const payOut = unpaid(c, sent.ordNo)
    // pay returns nothing, so payment by hand answers without data.
    return ok(c, sent.payMode === BY_HAND ? pay(c, payOut, sent) : openChannel(c, payOut, sent))
  })
