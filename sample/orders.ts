/*
 * Answers the audit-info query from a fixed list of two order summaries held per company, matching
 * carOrderNo exactly and refusing a number that is not in the list.
 */
import { Hono } from 'hono'
import type { OrderSummary } from '@/api/orders'
import { ok, publicUrl, refused } from './kit/answers'
import { perCompany } from './kit/company'

/**
 * The second order leaves out carPic and purcProcInsId, so its answer has neither field.
 */
const orders = perCompany('orders', (c): OrderSummary[] => [
  {
    carOrderNo: 'OD20250328001746',
    carId: 2,
    compName: '岫禾澜舟城东店',
    carPic: publicUrl(c, '/pictures/car-2.webp'),
    carBrand: '砺远X7 2020款 2.0T 四驱尊享版 7座 国六',
    vinNo: 'LLY7K2D51L2046718',
    purcProcInsId: 'PI20250328000031',
  },
  {
    carOrderNo: 'OD20250326001702',
    carId: 3,
    compName: '岫禾澜舟城东店',
    carBrand: '澄野Mini 2023款 舒适版',
    vinNo: 'LCY1E6F09P5527031',
  },
])

export default new Hono().post('/order/mngApp/ord/qryAuditInfo', async (c) => {
  const { carOrderNo } = await c.req.json()
  const order = orders(c).find((other) => other.carOrderNo === carOrderNo)
  return order ? ok(c, order) : refused(c, '订单不存在')
})
