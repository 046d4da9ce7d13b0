/*
 * Answers the stock detail query by gathering one car's costs, profit, customers, memos and
 * outbound data from their own modules.
 */
import { Hono } from 'hono'
import type { CarDetail } from '@/api/stock/cars'
import { costsOf, grossProfitOf } from '../books/profit'
import { ok } from '../kit/answers'
import { same } from '../kit/rows'
import { carOf, infoOf } from '../world/cars'
import { outboundOf } from './changes'
import { customers } from './customers'
import { memosOf } from './memos'
import { deletedCars } from './quickEntry'

export default new Hono().post('/mng/inventory/carInfo/inventoryDetailQuery', async (c) => {
  const asked = await c.req.json()
  // Deleted cars are searched first, so their details can still be opened; carOf is asked only
  // when none matches.
  const car = deletedCars(c).find(({ carId }) => same(carId, asked.carId)) ?? carOf(c, asked)
  // For a car flagged 'N' the spread receives false and adds nothing; otherwise the computed costs
  // replace prices of the same name.
  return ok<CarDetail>(c, {
    carInfoVo: infoOf(car),
    innerPriceVo: { ...car.prices, ...(car.hasOrdFlag !== 'N' && costsOf(c, car)) },
    estGroProfitInfo: grossProfitOf(c, car),
    intensionCustomerVos: customers(c).filter(({ carId }) => same(carId, car.carId)),
    carMemoVos: memosOf(c, car),
    firstPageCarPicVos: car.ordCarFiles?.filter((group) => group.fileType === 'OUT'),
    inventoryRemarkFormParms: outboundOf(c, car),
  })
})
