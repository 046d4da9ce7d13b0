/*
 * Answers what was paid out for one car, taken from the journal, beside its list price.
 */
import { Hono } from 'hono'
import type { CarProfitDetail } from '@/api/books/profit'
import { fromCents, sumAmounts, toCents } from '@/utils/money'
import { ok } from '../kit/answers'
import { withId } from '../kit/rows'
import { carOf } from '../world/cars'
import { feeItems } from '../world/feeItems'
import { journal } from '../world/journal'

export default new Hono().post('/order/feeManage/carDetail', async (c) => {
  const car = carOf(c, await c.req.json())
  // A split entry is replaced by its parts, each with its own car: 300 split into 100 and 200 for
  // two cars counts 100 here.
  const payCarDetail = journal(c)
    .flatMap((entry) => (entry.subJrnList?.length ? entry.subJrnList : entry))
    .filter(({ carOrderNo, feeTyp }) => carOrderNo === car.carOrderNo && feeTyp === 'PAY')
    .map(({ id, feeId, feeAmt, remarks }) => ({ id, feeNm: withId(feeItems, feeId)?.feeNm, feeAmt, remarks }))
  // 万元 become yuan: 13.80 is 1,380 cents, times 10,000 is 138,000.00. The total is summed from the
  // very rows shown.
  return ok<CarProfitDetail>(c, {
    estGroProfitInfo: { estGroProfitTypName: '销售标价', markPrice: fromCents(toCents(car.networkPrice) * 10_000) },
    expendAmt: sumAmounts(payCarDetail.map(({ feeAmt }) => feeAmt)),
    payCarDetail,
  })
})
