import { Hono } from 'hono'
import type { CarDetail, EstGroProfitInfo } from '@/api/stock/cars'
import { fromCents, subtractAmounts, toCents } from '@/utils/money'
import { ok } from '../kit/answers'
import { same } from '../kit/rows'
import { carOf, infoOf, type Car } from '../world/cars'
import { outboundOf } from './changes'
import { customers } from './customers'
import { memosOf } from './memos'
import { deletedCars } from './quickEntry'

function profitOf({ networkPrice, prices, hasOrdFlag }: Car): EstGroProfitInfo {
  if (hasOrdFlag === 'N') return { estGroProfitTyp: '05' }
  const markPrice = fromCents(toCents(networkPrice) * 10_000)
  return {
    estGroProfitTyp: '01',
    markPrice: Number(markPrice),
    estGroProfit: subtractAmounts(markPrice, prices.totalCost),
    saleGroProfit: prices.sellPrice && subtractAmounts(prices.sellPrice, prices.totalCost),
  }
}

export default new Hono().post('/mng/inventory/carInfo/inventoryDetailQuery', async (c) => {
  const asked = await c.req.json()
  const car = deletedCars(c).find(({ carId }) => same(carId, asked.carId)) ?? carOf(c, asked)
  return ok<CarDetail>(c, {
    carInfoVo: infoOf(car),
    innerPriceVo: car.prices,
    estGroProfitInfo: profitOf(car),
    intensionCustomerVos: customers(c).filter(({ carId }) => same(carId, car.carId)),
    carMemoVos: memosOf(c, car),
    firstPageCarPicVos: car.ordCarFiles?.filter((group) => group.fileType === 'OUT'),
    inventoryRemarkFormParms: outboundOf(c, car),
  })
})
