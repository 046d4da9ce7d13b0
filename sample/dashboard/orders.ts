/*
 * Lists the car orders behind the dashboard's figures, one page at a time. The query picks
 * purchases or sales, the cars pass through period, text and order filters, and are then sorted
 * and turned into rows. A row joins the car with what is owed and paid on it and with its costs
 * and profit, all looked up at the request.
 */
import { Hono, type Context } from 'hono'
import type { DashboardOrderQuery, DashboardOrderRow } from '@/api/dashboard/figures'
import type { CarOrderQuery } from '@/api/orders/list'
import type { PageQuery } from '@/utils/request'
import { costsOf, grossProfitOf } from '../books/profit'
import { ok, pageOf } from '../kit/answers'
import { compare, mentions } from '../kit/rows'
import { owePurchase, oweSale } from '../orders/deals'
import { meets } from '../orders/list'
import { nameOf, pictureOf, type Car } from '../world/cars'
import { paidOf } from '../world/dues'
import { COMPANY_NAME } from '../world/parties'
import { ordersOf, purchasedIn, soldIn } from './counting'

/**
 * Reads the time to sort by, keyed by the sortBy of the request. Steps a car hasn't reached give
 * null or undefined, so the comparison has to cope with both.
 */
const sortTimes: Record<string, (car: Car) => string | null | undefined> = {
  ORD_CREATE: (car) => car.createTime,
  PURC_BEGIN: (car) => car.purchase?.time,
  PURC_FINSH: (car) => car.purcCompleteTime,
  SELL_BEGIN: (car) => car.sale?.time,
  SELL_FINSH: (car) => car.sellCompleteTime,
}

function rowOf(c: Context, car: Car): DashboardOrderRow {
  const { carOrderNo, carId, vinNo, ownerAccProperty, ordSts, createTime, purcerNickNm, sellerNickNm, prices } = car
  // The sales debt is looked up only for a car with a sale. Otherwise receivable is undefined, and
  // the amounts read from it below stay undefined instead of showing zero.
  const [payable, receivable] = [owePurchase.latest(c, carOrderNo), car.sale && oweSale.latest(c, carOrderNo)]
  const { carFeeCost, totalCost } = costsOf(c, car)
  return {
    carOrderNo,
    carId,
    vinNo,
    ownerAccProperty,
    ordSts,
    createTime,
    purcerNickNm,
    sellerNickNm,
    compName: COMPANY_NAME,
    carBrand: nameOf(car),
    carPicUrl: pictureOf(car),
    purcPrice: prices.purcPrice,
    purcPayPrice: payable?.amount,
    purcActualPayAmt: payable && paidOf(payable),
    carCostAmt: carFeeCost,
    carTotalCostAmt: totalCost,
    sellAmt: prices.sellPrice,
    sellReceAmt: receivable?.amount,
    sellActualReceAmt: receivable && paidOf(receivable),
    sellGroProfitAmt: grossProfitOf(c, car)?.saleGroProfit,
  }
}

export default new Hono().post('/mngApp/homepage/hpDataOrdList/page', async (c) => {
  const query = await c.req.json<DashboardOrderQuery & CarOrderQuery & PageQuery>()
  // Whatever isn't 'SELL_LIST' is answered as purchases, a missing type included.
  const dealtIn = query.qryTyp === 'SELL_LIST' ? soldIn : purchasedIn
  // An unknown or missing sortBy falls back to the creation time.
  const timeOf = sortTimes[query.sortBy] ?? sortTimes.ORD_CREATE!
  const direction = query.sortOrder === 'ASC' ? 1 : -1
  // The sort reads fields of the car that a row lacks, so rowOf comes last. Sorting in place is
  // harmless to the world's cars because filter has already made a new array. Rows are built for
  // each match, even those outside the page asked for.
  const rows = dealtIn(ordersOf(c, query), { startDate: query.countBeginTime, endDate: query.countEndTime })
    .filter((car) => mentions(query.carBrandVinNo, nameOf(car), car.vinNo, car.sellerNickNm))
    // Here a department is that of the salesman, with all below it.
    .filter((car) => meets(c, { ...query, deptId: undefined }, car))
    .sort((a, b) => direction * compare(timeOf(a), timeOf(b)))
    .map((car) => rowOf(c, car))
  return ok(c, pageOf(rows, query))
})
