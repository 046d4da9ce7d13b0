import { Hono } from 'hono'
import type { CarOrderDetail, OrderSummary } from '@/api/orders'
import { ok, refuse } from '../kit/answers'
import { findCar, nameOf, pictureOf } from '../world/cars'
import { COMPANY_NAME } from '../world/parties'
import { lastTaskOn } from '../world/tasks'

export default new Hono()
  // A quickly entered car answers too: its tasks show the same card.
  .post('/order/mngApp/ord/qryAuditInfo', async (c) => {
    const car = findCar(c, await c.req.json()) ?? refuse('订单不存在')
    return ok<OrderSummary>(c, {
      carOrderNo: car.carOrderNo,
      carId: car.carId,
      compName: COMPANY_NAME,
      carPic: pictureOf(car),
      carBrand: nameOf(car),
      vinNo: car.vinNo,
      purcProcInsId: lastTaskOn(c, car.carOrderNo, '70')?.procInsId,
    })
  })
  .post('/order/mngApp/ord/ordDetailQry', async (c) => {
    const car = findCar(c, await c.req.json())
    if (car?.hasOrdFlag !== 'Y') refuse('订单不存在')
    return ok<CarOrderDetail>(c, {
      ordPurcInfoVo: { ossPurcRemarkFormParms: car.purchase?.remark },
      ordSellInfoVo: car.sale ? { ossSellRemarkFormParms: car.sale.remark } : null,
    })
  })
