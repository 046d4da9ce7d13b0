import { Hono, type Context } from 'hono'
import type { CarInfoVo } from '@/api/stock/cars'
import type { PriceMarkVo, TrackRow } from '@/api/stock/changes'
import { inventoryStsClass } from '@/codes/cars'
import { fromCents, toCents } from '@/utils/money'
import { ok, pageOf } from '../kit/answers'
import { perCompany } from '../kit/company'
import { daysAgo, now } from '../kit/time'
import { carOf, cars, findCar, type Car, type CarKey } from '../world/cars'
import { CAR } from '../world/lot'
import { findEmployee, STAFF } from '../world/parties'
import { taskKind, type Task } from '../world/tasks'

/** Oldest first. */
export const track = perCompany('car track', (c) => {
  const entered = cars(c).map(({ carOrderNo, purcerNickNm, createTime }) => ({
    carOrderNo,
    funcNm: '车辆录入',
    content: '新增库存车辆',
    createBy: purcerNickNm ?? STAFF.admin.nickName,
    createTime,
  }))
  const changed = (days: number, funcNm: string, content: string) => ({
    carOrderNo: CAR.showpiece.carOrderNo,
    funcNm,
    content,
    createBy: STAFF.admin.nickName,
    createTime: daysAgo(days, '14:05:00'),
  })
  return [
    ...entered,
    changed(26, '车辆库存状态', '车辆在途改为车辆入库，库位A区12'),
    changed(24, '价格标记', '销售标价由未标价改为13.80万元'),
  ].map((row, at): TrackRow & { carOrderNo: string } => ({ id: at + 1, ...row }))
})

interface Change<Values> {
  before: Values
  after: Values
}

/** Makes a change that has passed, unless its car was deleted meanwhile, and notes it on the car's track. */
function apply<Values>(c: Context, task: Task<Change<Values>>, funcNm: string, to: (car: Car, after: Values) => void) {
  const car = findCar(c, task)
  if (task.result !== 'S' || !car) return
  to(car, task.change!.after)
  const [content, createBy] = [task.row?.taskSummarize, findEmployee(task.applicantId)?.nickName]
  track(c).push({ id: track(c).length + 1, carOrderNo: car.carOrderNo, funcNm, content, createBy, createTime: now() })
}

const about = <Values>({ carOrderNo }: Car, before: Values, after: Values, taskSummarize: string) => ({
  bizNo: carOrderNo,
  carOrderNo,
  change: { before, after },
  row: { taskSummarize },
})

export function marksOf({ networkPrice, prices }: Car): PriceMarkVo {
  const { purcPrice: _bought, sellPrice: _sold, carFeeCost: _fees, totalCost: _total, ...marks } = prices
  return { networkPrice, ...marks }
}

export function priceChange(car: Car, after: PriceMarkVo) {
  const [from, to] = [car, after].map(({ networkPrice }) => (toCents(networkPrice) ? `${networkPrice}万元` : '未标价'))
  return about(car, marksOf(car), after, `销售标价由${from}改为${to}`)
}

function reduction(c: Context, key: CarKey, cents: number, priceChangeReason: string) {
  const car = carOf(c, key)
  const networkPrice = fromCents(toCents(car.networkPrice) - cents)
  return priceChange(car, { ...marksOf(car), networkPrice, priceChangeReason })
}

export const startPriceChange = taskKind<Change<PriceMarkVo>>('140', {
  seed: (c) => [
    { ...reduction(c, CAR.priceInReview, 10, '同款新车官降，跟随调价'), createTime: daysAgo(0, '08:50:00') },
    { ...reduction(c, CAR.consigned, 80, '车主急于出手'), createTime: daysAgo(6), result: 'F' },
  ],
  decided: (c, task) =>
    apply(c, task, '价格标记', (car, { networkPrice, carId: _car, priceChangeReason: _reason, ...marks }) => {
      car.networkPrice = networkPrice
      Object.assign(car.prices, marks)
    }),
})

type Whereabouts = Pick<
  CarInfoVo,
  'inventorySts' | 'inventoryStsRemark' | 'inventoryLocation' | 'carPositionId' | 'inventoryStsFileDtoList'
>

export function statusChange(car: Car, after: Whereabouts) {
  const { inventorySts, inventoryStsRemark, inventoryLocation, carPositionId, inventoryStsFileDtoList } = car
  const before = { inventorySts, inventoryStsRemark, inventoryLocation, carPositionId, inventoryStsFileDtoList }
  const [from, to] = [before, after].map((values) => inventoryStsClass.text(values.inventorySts))
  return about<Whereabouts>(car, before, after, `${from}改为${to}`)
}

export const startStatusChange = taskKind<Change<Whereabouts>>('130', {
  seed: (c) => [
    statusChange(carOf(c, CAR.statusInReview), {
      inventorySts: 'STORAGE',
      inventoryLocation: 'A区30',
      inventoryStsRemark: '同行借展结束，已验车无新增损伤',
    }),
  ],
  decided: (c, task) => apply(c, task, '车辆库存状态', Object.assign),
})

export default new Hono().get('/mng/inventory/paramTrack/list', (c) => {
  const rows = track(c).filter(({ carOrderNo }) => carOrderNo === c.req.query('bizNo'))
  return ok(c, pageOf(rows.reverse(), c.req.query()))
})
