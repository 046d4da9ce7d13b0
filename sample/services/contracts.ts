/*
 * Serves the custom contract orders of a company's dealers: quoting, ordering, listing, cancelling
 * and the transfer details for paying. Dealers and orders are kept per company and changed in
 * place, so a dealer's free copies shrink with each order added and grow back when one is
 * cancelled. The quote is worked out in one place for both the charge query and the order itself.
 * The checks rely on refuse not returning, since the code after them uses the values they have
 * tested.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { ContractCustomOrder, DealerOption, NewContractOrder, TransferDetails } from '@/api/services/contracts'
import { compareAmounts } from '@/utils/money'
import { formatTime } from '@/utils/time'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { inTurn, is, mentions, same } from '../kit/rows'

/**
 * Charged for each copy that no free copy covers.
 */
const PRICE_OF_A_COPY = 200

type Dealer = DealerOption & { freeContractNum: number; permFreeContracts: number }
type Order = ContractCustomOrder & { expiredAt: string }

const dealers = perCompany('contract dealers', () =>
  (
    [
      ['苏州骏驰汽车销售有限公司', 'PRO', 5, 2],
      ['杭州砺远名车汇二手车经纪服务有限责任公司', 'STD', 0, 0],
      ['东莞顺捷汽车贸易有限公司', 'PRO', 50, 0],
      ['临澜市望舟二手车经营部', 'STD', 0, 3],
    ] as const
  ).map(([compName, productCode, freeContractNum, permFreeContracts], at): Dealer => {
    // The periods start 40, 105, 170 and 235 days ago, so each one-year period is still running
    // today. The end is the day before the anniversary, which makes both dates inclusive.
    const start = dayjs().subtract(40 + at * 65, 'day')
    return {
      compId: String(801 + at),
      compName,
      productCode,
      freeContractNum,
      permFreeContracts,
      servStartDt: start.format('YYYYMMDD'),
      servEndDt: start.add(1, 'year').subtract(1, 'day').format('YYYYMMDD'),
    }
  }),
)

/**
 * The id is turned into text first, because compId is text such as '801' while a request body may
 * carry a number.
 */
const dealerOf = (c: Context, id: unknown) =>
  dealers(c).find(({ compId }) => same(String(id), compId)) ?? refuse('经销商不存在')

/** The period's free copies go first, since they lapse. */
function quoteFor(dealer: Dealer, count: number) {
  // Checked before any arithmetic: Number() turns unreadable input into NaN, which fails isInteger
  // and is refused here, as are fractions, zero and anything above 100.
  if (!Number.isInteger(count) || count < 1 || count > 100) refuse('定制份数不正确')
  const tempFreeDeductContracts = Math.min(count, dealer.freeContractNum)
  // Permanent copies cover only what the period's copies left open. With 5 and 2 free, an order of
  // 12 takes 5, then 2, and pays for the other 5: 5 × 200 = 1000. An order of 4 takes 4 and 0 and
  // costs nothing.
  const permFreeDeductContracts = Math.min(count - tempFreeDeductContracts, dealer.permFreeContracts)
  const deductionNum = tempFreeDeductContracts + permFreeDeductContracts
  const receAmount = (count - deductionNum) * PRICE_OF_A_COPY
  return { receAmount, deductionNum, tempFreeDeductContracts, permFreeDeductContracts }
}

/**
 * Builds the order without touching the dealer's free copies; the caller moves those. The number
 * goes into both the work order id and the payment number, so 13 gives HT26000113 and HP26000113.
 * Payment is due within 48 hours unless minutesLeft says otherwise.
 */
function orderFor(c: Context, dealer: Dealer, customNum: number, number: number, minutesLeft = 48 * 60): Order {
  const quote = quoteFor(dealer, customNum)
  // An order that free copies cover in full has nothing to pay and goes straight to IN_MAKE. The
  // logo number comes from the dealer id: 801 shows car-1.webp.
  return {
    ...quote,
    workOrdId: `HT${26000100 + number}`,
    workOrdSts: quote.receAmount ? 'TO_PAY' : 'IN_MAKE',
    compId: dealer.compId,
    compName: dealer.compName,
    compLogo: dealer.productCode === 'PRO' ? publicUrl(c, `/pictures/car-${Number(dealer.compId) - 800}.webp`) : '',
    productCode: dealer.productCode,
    servDt: `${formatTime(dealer.servStartDt)}至${formatTime(dealer.servEndDt)}`,
    customNum,
    contractPayNo: `HP${26000100 + number}`,
    expiredAt: dayjs().add(minutesLeft, 'minute').format('YYYY-MM-DD HH:mm:ss'),
  }
}

/** The newest first. */
const orders = perCompany('contract orders', (c): Order[] => [
  { ...orderFor(c, dealers(c)[0]!, 12, 12, 26 * 60 + 30), remark: '收车、售车合同各加一条过户时限条款' },
  orderFor(c, dealers(c)[1]!, 3, 11, 2),
  ...[4, 6, 9, 2, 8, 5, 10, 1, 3, 7].map((count, at) => ({
    ...orderFor(c, inTurn(dealers(c), at + 2), count, 10 - at),
    workOrdSts: inTurn(['IN_MAKE', 'FINISHED', 'CANCEL', 'FINISHED', 'FINISHED'], at),
    remark: inTurn(['寄售协议增加保底价约定', '', '定金合同使用门店抬头'], at),
  })),
])

const orderOf = (c: Context, id?: string) => orders(c).find(({ workOrdId }) => workOrdId === id) ?? refuse('工单不存在')

/**
 * A sign of -1 takes the copies an order uses, 1 gives them back. It goes by the split stored on
 * the order, so each kind returns to its own count even if the dealer's counts have changed since.
 */
function moveFreeCopies(dealer: Dealer, order: Order, sign: 1 | -1) {
  dealer.freeContractNum += sign * Number(order.tempFreeDeductContracts)
  dealer.permFreeContracts += sign * Number(order.permFreeDeductContracts)
}

export default new Hono()
  .get('/comp/mng/salesman/compList', (c) => ok(c, dealers(c)))
  .get('/cust/contractApply/list', (c) => {
    const query = c.req.query()
    const found = orders(c).filter(
      ({ workOrdSts, compName }) => is(query.workOrdSts, workOrdSts) && mentions(query.compName, compName),
    )
    return ok(c, pageOf(found, query))
  })
  .get('/cust/contractApply/:workOrdId', (c) => ok(c, orderOf(c, c.req.param('workOrdId'))))
  .post('/cust/contractApply/query/contractCharge', async (c) => {
    const { compId, customNum } = await c.req.json()
    return ok(c, quoteFor(dealerOf(c, compId), Number(customNum)))
  })
  .post('/cust/contractApply/add', async (c) => {
    const { compId, customNum, receAmount, remark } = await c.req.json<NewContractOrder>()
    const dealer = dealerOf(c, compId)
    // Quoted afresh from the dealer's present counts. The twelve seeded orders hold numbers 12
    // down to 1 and a cancelled order stays in the list, so length + 1 is a number not yet used.
    const order = { ...orderFor(c, dealer, Number(customNum), orders(c).length + 1), remark }
    // The amount the user saw may be out of date: 12 copies quoted at 1000 cost 2400 once another
    // order has used up the 7 free ones. This check comes before the free copies move, so a
    // refused order changes nothing.
    if (receAmount !== '' && compareAmounts(receAmount, order.receAmount)) refuse('应收款金额已变化，请重新填写份数')
    moveFreeCopies(dealer, order, -1)
    orders(c).unshift(order)
    return ok(c)
  })
  .post('/cust/contractApply/cannel/contractTempl', (c) => {
    const order = orderOf(c, c.req.query('workOrdId'))
    // This also stops a second cancellation, which would give the same free copies back twice.
    if (order.workOrdSts !== 'TO_PAY') refuse('只有待支付的工单可以取消')
    order.workOrdSts = 'CANCEL'
    moveFreeCopies(dealerOf(c, order.compId), order, 1)
    return ok(c)
  })
  .post('/channel/carPay/payOrder', async (c) => {
    const { carQryOrdNo } = await c.req.json()
    // Payment goes by the HP number, not by the HT number that the other routes use.
    const order = orders(c).find(({ contractPayNo }) => contractPayNo === carQryOrdNo)
    if (order?.workOrdSts !== 'TO_PAY') refuse('支付订单不存在或已关闭')
    return ok<TransferDetails>(c, {
      orderAmount: order.receAmount,
      recvBankAcctName: '岫禾澜舟信息科技有限公司',
      largePaymentNo: `99020018860${carQryOrdNo.slice(2)}`,
      bankName: '澜江银行苏州市城东支行',
      expiredAt: order.expiredAt,
    })
  })
