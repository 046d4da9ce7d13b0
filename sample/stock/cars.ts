import { Hono } from 'hono'
import type { CarDetail, EstGroProfitInfo } from '@/api/stock/cars'
import { fromCents, subtractAmounts, toCents } from '@/utils/money'
import { ok } from '../kit/answers'
import { same } from '../kit/rows'
import { carOf, infoOf, type Car } from '../world/cars'
import { customers } from './customers'
import { memos } from './memos'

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
  const car = carOf(c, await c.req.json())
  return ok<CarDetail>(c, {
    carInfoVo: infoOf(car),
    innerPriceVo: car.prices,
    estGroProfitInfo: profitOf(car),
    intensionCustomerVos: customers(c).filter(({ carId }) => same(carId, car.carId)),
    carMemoVos: memos(c).filter(({ carId }) => same(carId, car.carId)),
    firstPageCarPicVos: car.ordCarFiles?.filter((group) => group.fileType === 'OUT'),
    inventoryRemarkFormParms: {},
  })
})
