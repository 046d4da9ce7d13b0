/*
 * Serves the edits to an existing order: cancelling either side, and changing the purchase price,
 * checkout status, instalment terms or client sources. Handlers find the car through orderOf,
 * which refuses what is not an order, then write straight into the car, its latest due or its
 * particulars. The status checks for cancelling sit in the routes, so other callers of the two
 * cancel functions have to make them first.
 */
import { Hono, type Context } from 'hono'
import type { PurcPriceEdit } from '@/api/orders/changes'
import type { CarSource, CustomerSource, InstallmentTerms } from '@/api/orders/sides'
import type { OfOrder } from '@/api/stock/cars'
import { canCancelPurchase, canCancelSale } from '@/codes/orders'
import { compareAmounts, fromCents, subtractAmounts, toCents } from '@/utils/money'
import { ok, refuse } from '../kit/answers'
import { bodyOf } from '../stock/edits'
import { nameOf, type Car } from '../world/cars'
import { isOpen, paidOf } from '../world/dues'
import { owePurchase, oweSale } from './deals'
import { orderOf, particularsOf, partnersOf } from './particulars'

// Each reads the due before it changes the car: dues are seeded from the cars as they then stand.

export function cancelPurchase(c: Context, car: Car) {
  const due = owePurchase.latest(c, car.carOrderNo)
  // A due that is no longer open stays as it is.
  if (due && isOpen(due)) due.cancelled = true
  Object.assign(car, { ordSts: '16', carStatus: 'ABANDON', inventorySts: 'ABOLISH' })
}

export function cancelSale(c: Context, car: Car) {
  const due = oweSale.latest(c, car.carOrderNo)
  // Unlike a purchase's due, this one is cancelled whether it is open or not.
  if (due) due.cancelled = true
  Object.assign(car, { ordSts: '09', carStatus: 'TO_SALE', ordStage: '10' })
  car.sale = car.prices.sellPrice = car.sellCompleteTime = undefined
  // Particulars outlive the sale, so the old buyer's terms must go here or the next sale would
  // show them.
  const particulars = particularsOf(c, car)
  particulars.installments = particulars.otherIncome = particulars.transferee = undefined
}

export default new Hono()
  .post('/order/manage/ord/purcCancel', async (c) => {
    const car = orderOf(c, await c.req.json())
    if (!canCancelPurchase(car.ordSts)) refuse('当前订单状态不允许取消采购')
    cancelPurchase(c, car)
    return ok(c)
  })
  .post('/order/manage/ord/sellCancel', async (c) => {
    const car = orderOf(c, await c.req.json())
    if (!canCancelSale(car.ordSts)) refuse('当前订单状态不允许取消出售')
    cancelSale(c, car)
    return ok(c)
  })
  .post('/order/mngApp/checkoutStatus/update', async (c) => {
    const body = await c.req.json()
    orderOf(c, body).checkoutStatus = body.checkoutStatus
    return ok(c)
  })
  .post('/order/manage/prucPrice/qryDetail', async (c) => {
    const car = orderOf(c, await c.req.json())
    return ok<PurcPriceEdit & OfOrder>(c, {
      carOrderNo: car.carOrderNo,
      vinNo: car.vinNo,
      carBrand: nameOf(car),
      purcPrice: car.prices.purcPrice,
      partnershipCarFlg: partnersOf(c, car).length ? 'Y' : 'N',
    })
  })
  .post('/order/mngApp/prucPrice/update', async (c) => {
    const body = await c.req.json<PurcPriceEdit & OfOrder>()
    const car = orderOf(c, body)
    if (toCents(body.purcPrice) <= 0) refuse('采购价必须大于0')
    const due = owePurchase.latest(c, car.carOrderNo)
    // The due follows the price only while it is open and the request asks for it; otherwise just
    // the price changes.
    if (due && isOpen(due) && body.updatePurcPayPriceFlg === 'Y') {
      const payable = subtractAmounts(body.purcPrice, car.purchase?.tradeIn?.amount)
      // With 5000.00 already paid, a payable of 5000.00 is refused too. The check precedes both
      // writes, so a refusal leaves price and due alone.
      if (compareAmounts(payable, paidOf(due)) <= 0) refuse('采购付款金额必须大于已付金额')
      due.amount = payable
    }
    car.prices.purcPrice = fromCents(toCents(body.purcPrice))
    return ok(c)
  })
  .post('/mng/inventory/qryOrdInstallmentInfo', async (c) =>
    ok(c, particularsOf(c, orderOf(c, await c.req.json())).installments ?? { installmentFlg: 'N' }),
  )
  .post('/mng/inventory/update/installmentInfo', async (c) => {
    // The order number is split off so that it is not stored among the terms, which replace the
    // earlier ones whole.
    const { carOrderNo, ...terms } = await bodyOf<InstallmentTerms & OfOrder>(c)
    particularsOf(c, orderOf(c, { carOrderNo })).installments = terms
    return ok(c)
  })
  .post('/order/carMemo/editCarCustomerSource', async (c) => {
    const body = await bodyOf<CarSource & CustomerSource & OfOrder>(c)
    const car = orderOf(c, body)
    // A source field the body leaves out keeps the car's value, and naming the four keeps other
    // body fields off the car.
    const { purcCarSourceId, purcCarSourceRemark, sellCustomerSourceId, sellCustomerSourceRemark } = { ...car, ...body }
    Object.assign(car, { purcCarSourceId, purcCarSourceRemark, sellCustomerSourceId, sellCustomerSourceRemark })
    return ok(c)
  })
