/*
 * Supplies the choices for the journal's forms and filters: staff, trading bodies and fee items.
 * They are drawn from the sample's fixed lists of parties and items, and only the bodies of a
 * single car depend on the company's data.
 */
import { Hono } from 'hono'
import type { Body, FilterChoices, StaffUser } from '@/api/books/journal'
import { ok } from '../kit/answers'
import { carOf } from '../world/cars'
import { feeItems } from '../world/feeItems'
import { staff, traders } from '../world/parties'

const bodies = traders.map(({ id, name }): Body => ({ bodyId: id, bodyName: name }))

/**
 * An item must fit both catalogue and direction, so the filter's four lists don't overlap.
 */
const itemsOf = (catalogue: string, direction: string) =>
  feeItems
    .filter(({ catalogTyp, feeTyp }) => catalogTyp === catalogue && feeTyp === direction)
    .map(({ id, feeNm }) => ({ id, feeNm }))

export default new Hono()
  .get('/mng/cust/allUsr', (c) =>
    ok<StaffUser[]>(
      c,
      staff.map(({ userId, nickName }) => ({ id: userId, name: nickName })),
    ),
  )
  .post('/customer/compTradingBody/tradingPartners/downList', (c) => ok(c, bodies))
  .get('/order/consignPay/costAttributionList/:carOrderNo', (c) => {
    // The route's parameter is named `carOrderNo`, so the params object itself serves as the key
    // for `carOf`.
    const { hasOrdFlag, brokerId, traderId } = carOf(c, c.req.param())
    // Bodies come with an order, which a quickly entered car lacks.
    const own = hasOrdFlag === 'N' ? [] : bodies.filter(({ bodyId }) => bodyId === brokerId || bodyId === traderId)
    return ok(c, own)
  })
  .post('/order/feeManage/flowFilterFee', (c) =>
    ok<FilterChoices>(c, {
      costAttribute: bodies,
      carFeeIncome: itemsOf('CAR_FEE', 'INCOME'),
      carFeePay: itemsOf('CAR_FEE', 'PAY'),
      dailyFeeIncome: itemsOf('DAILY_FEE', 'INCOME'),
      dailyFeePay: itemsOf('DAILY_FEE', 'PAY'),
    }),
  )
