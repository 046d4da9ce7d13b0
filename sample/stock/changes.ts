/*
 * Keeps the history of what happened to each car in stock, and lets its price marks and its stock
 * status change through a review. A request handler pairs the values before and after a change,
 * words a summary and starts a task; the car itself stays as it is until the task is decided. A
 * task that passed goes through `apply`, which writes the new values to the car and appends a row
 * to the company's track. The list and detail routes read that track, and so does `outboundOf`.
 */
import { Hono, type Context } from 'hono'
import type { CarInfoVo } from '@/api/stock/cars'
import type { InventoryStsVo, PriceMarkVo, TrackRow } from '@/api/stock/changes'
import { inventoryStsClass } from '@/codes/cars'
import { compareAmounts, fromCents, toCents } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { shownGroups, storedPicture } from '../kit/pictures'
import { withId } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { applied } from '../reviews/headers'
import { carOf, cars, findCar, type Car, type CarKey } from '../world/cars'
import { CAR } from '../world/lot'
import { findEmployee, STAFF } from '../world/parties'
import { detailOf, taskKind, taskOf, type Task } from '../world/tasks'
import { bodyOf } from './edits'

/**
 * What a change of status replaces on the car, plus the form filled in on leaving, which is kept
 * on the track and not on the car.
 */
type Whereabouts = Pick<
  CarInfoVo,
  'inventorySts' | 'inventoryStsRemark' | 'inventoryLocation' | 'carPositionId' | 'inventoryStsFileDtoList'
> &
  Pick<InventoryStsVo, 'inventoryRemarkFormParms'>

/** `after`: of a change of the status, what it made of the car. */
type Tracked = TrackRow & { carOrderNo: string; after?: Whereabouts }

/** Oldest first. */
const track = perCompany('car track', (c) => {
  // A car without a named purchaser is shown as entered by the administrator.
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
  // Ids come from the position in the joined list: with ten cars the status row gets 11 and the
  // price row 12. `apply` counts on from there.
  return [
    ...entered,
    {
      ...changed(26, '车辆库存状态', '车辆在途改为车辆入库，库位A区12'),
      after: {
        inventorySts: 'STORAGE',
        carPositionId: 12,
        inventoryLocation: 'A区12',
        inventoryStsRemark: '已验车入库',
      },
    },
    changed(24, '价格标记', '销售标价由未标价改为13.80万元'),
  ].map((row, at): Tracked => ({ id: at + 1, ...row }))
})

/** What was filled in when the car left, as long as it is out. */
export function outboundOf(c: Context, { carOrderNo }: Car) {
  // Rows without `after`, such as price changes, are skipped, so a price change made after the car
  // left does not hide the form. If the latest status is not OUTBOUND, the answer is an empty
  // object.
  const last = track(c).findLast((row) => row.carOrderNo === carOrderNo && row.after)?.after
  return (last?.inventorySts === 'OUTBOUND' && last.inventoryRemarkFormParms) || {}
}

interface Change<Values> {
  before: Values
  after: Values
}

/** As an answer tells a change: the new values, and the former ones under `old…`. */
const sideBySide = ({ before, after }: Change<object>) => ({
  ...after,
  ...Object.fromEntries(
    Object.entries(before).map(([key, value]) => [`old${key[0]!.toUpperCase()}${key.slice(1)}`, value]),
  ),
})

/** Makes a change that has passed, unless its car was deleted meanwhile, and notes it on the car's track. */
function apply<Values>(
  c: Context,
  task: Task<Change<Values>>,
  funcNm: string,
  to: (car: Car, after: Values) => Whereabouts | void,
) {
  // Looked up again at the time of the decision, because the task keeps the car's number and not
  // the car.
  const car = findCar(c, task)
  if (task.result !== 'S' || !car) return
  // A price change returns nothing here, so its row has no `after`; that is how the readers of the
  // track tell it from a change of status.
  const after = to(car, task.change!.after) ?? undefined
  // The text was worded when the task was started, and the name is that of the applicant, not of
  // whoever decided.
  const [content, createBy] = [task.row?.taskSummarize, findEmployee(task.applicantId)?.nickName]
  // The length serves as the last id because rows are only ever appended; removing one would make
  // an id occur twice.
  track(c).push({
    id: track(c).length + 1,
    carOrderNo: car.carOrderNo,
    funcNm,
    content,
    createBy,
    createTime: now(),
    after,
  })
}

/**
 * What a task of either kind starts from. `apply` later reads the values from `change` and the
 * text for the track from `row`.
 */
const about = <Values>({ carOrderNo }: Car, before: Values, after: Values, taskSummarize: string) => ({
  bizNo: carOrderNo,
  carOrderNo,
  change: { before, after },
  row: { taskSummarize },
})

function marksOf({ networkPrice, prices }: Car): PriceMarkVo {
  // Works by exclusion: a field added to `prices` counts as a mark unless it is named here.
  const { purcPrice: _bought, sellPrice: _sold, carFeeCost: _fees, totalCost: _total, ...marks } = prices
  return { networkPrice, ...marks }
}

/**
 * The order here is the order of the parts in a summary. Marks that are not listed are stored
 * without being mentioned.
 */
const listPrices = [
  ['销售标价', 'networkPrice'],
  ['展厅标价', 'exhibitionPrice'],
  ['销售底价', 'salesBasePrice'],
  ['批发价', 'wholesalePrice'],
] as const

export function priceChange(car: Car, after: PriceMarkVo) {
  const before = marksOf(car)
  // Equal amounts add nothing, so a change of the reason alone gives an empty summary. A list
  // price going from zero to 13.80 reads 销售标价由未标价改为13.80万元.
  const changes = listPrices.flatMap(([name, mark]) => {
    const [from, to] = [before, after].map((marks) => (toCents(marks[mark]) ? `${marks[mark]}万元` : '未标价'))
    return compareAmounts(before[mark], after[mark]) ? `${name}由${from}改为${to}` : []
  })
  return about(car, before, after, changes.join('，'))
}

function reduction(c: Context, key: CarKey, cents: number, priceChangeReason: string) {
  const car = carOf(c, key)
  // Prices are in units of 万元, so a cent here is a hundredth of that: 13.80 less 10 cents is
  // 13.70, a cut of 1,000 yuan.
  const networkPrice = fromCents(toCents(car.networkPrice) - cents)
  return priceChange(car, { ...marksOf(car), networkPrice, priceChangeReason })
}

export const startPriceChange = taskKind<Change<PriceMarkVo>>('140', {
  seed: (c) => [
    { ...reduction(c, CAR.priceInReview, 10, '同款新车官降，跟随调价'), createTime: daysAgo(0, '08:50:00') },
    { ...reduction(c, CAR.consigned, 80, '车主急于出手'), createTime: daysAgo(6), result: 'F' },
    { ...reduction(c, CAR.affiliated, 20, '库龄已过四十天，降价促销'), createTime: daysAgo(9) },
  ],
  // The former `networkPrice` goes out as `oldNetworkPrice`. If the car has been deleted, the
  // lookup gives no `carId`, but the change is still shown from the task.
  detail: (c, task) => ({ carId: findCar(c, task)?.carId, ...sideBySide(task.change!) }),
  decided: (c, task) =>
    apply(c, task, '价格标记', (car, { networkPrice, carId: _car, priceChangeReason: _reason, ...marks }) => {
      // This one price sits on the car itself, the other marks in `prices`. The car's id and the
      // reason were taken out above so that they don't end up among the prices.
      car.networkPrice = networkPrice
      Object.assign(car.prices, marks)
    }),
})

function statusChange(car: Car, after: Whereabouts) {
  // Copied field by field now, so that the task still shows the former status after the car has
  // moved on.
  const { inventorySts, inventoryStsRemark, inventoryLocation, carPositionId, inventoryStsFileDtoList } = car
  const before = { inventorySts, inventoryStsRemark, inventoryLocation, carPositionId, inventoryStsFileDtoList }
  const [from, to] = [before, after].map((values) => inventoryStsClass.text(values.inventorySts))
  return about<Whereabouts>(car, before, after, `${from}改为${to}`)
}

/**
 * Renames the files before `sideBySide` runs, which yields `qeltFileRespList` and
 * `oldQeltFileRespList`.
 */
const inReview = ({ inventoryStsFileDtoList, ...values }: Whereabouts) => ({
  ...values,
  qeltFileRespList: inventoryStsFileDtoList,
})

function delivery(c: Context) {
  const car = carOf(c, CAR.sellOutToSubmit)
  const photos = (...names: string[]) => [
    { fileType: '159', filePathVoList: names.map((name) => storedPicture(c, name)) },
  ]
  const after = {
    inventorySts: 'OUTBOUND',
    inventoryStsRemark: '客户到店提车，钥匙两把已交付',
    inventoryStsFileDtoList: photos('car-7.webp', 'car-4.webp'),
    inventoryRemarkFormParms: { vinNo: car.vinNo, takenBy: '魏书宁' },
  }
  // The former photo is put on a copy, so the stored car does not get it.
  return { ...statusChange({ ...car, inventoryStsFileDtoList: photos('car-5.webp') }, after), createTime: daysAgo(10) }
}

const startStatusChange = taskKind<Change<Whereabouts>>('130', {
  seed: (c) => [
    statusChange(carOf(c, CAR.statusInReview), {
      inventorySts: 'STORAGE',
      carPositionId: 30,
      inventoryLocation: 'A区30',
      inventoryStsRemark: '同行借展结束，已验车无新增损伤',
    }),
    delivery(c),
  ],
  detail: (c, task) => ({
    ...applied(c, task),
    ...sideBySide({ before: inReview(task.change!.before), after: inReview(task.change!.after) }),
  }),
  decided: (c, task) =>
    apply(c, task, '车辆库存状态', (car, after) => {
      // The form stays off the car, but the whole of `after` is returned so that the track keeps
      // it for `outboundOf`.
      const { inventoryRemarkFormParms: _outbound, ...whereabouts } = after
      // Only the keys present are written; a change that names no position leaves the car's
      // position as it was.
      Object.assign(car, whereabouts)
      return after
    }),
})

export default new Hono()
  .get('/mng/inventory/paramTrack/list', (c) => {
    const rows = track(c).filter(({ carOrderNo }) => carOrderNo === c.req.query('bizNo'))
    // Newest first. Reversing in place is harmless to the track, since `filter` has made a new
    // array; `outboundOf` needs the stored order.
    return ok(c, pageOf(rows.reverse(), c.req.query()))
  })
  .post('/mng/inventory/inventorySts/trackDetail', async (c) => {
    const row = withId(track(c), (await c.req.json()).paramTrackId)
    // Only a change of status has details; the entry of a car and a price change are refused like
    // an unknown id.
    const { inventoryStsFileDtoList, ...values } = row?.after ?? refuse('轨迹不存在')
    return ok(c, { ...values, inventoryStsFiles: inventoryStsFileDtoList })
  })
  .post('/vorn/inventory/carInfo/priceMarkDetail', async (c) => ok(c, marksOf(carOf(c, await c.req.json()))))
  .post('/vorn/inventory/priceMarkUpt/audit', async (c) => {
    // The body becomes the `after` of the task as it is, so the fields common to requests have to
    // go first.
    const body = await bodyOf<PriceMarkVo>(c)
    startPriceChange(c, priceChange(carOf(c, body), body))
    return ok(c)
  })
  .post('/order/mngApp/priceMarkUpt/detail', async (c) =>
    ok(c, detailOf(c, taskOf(c, { procInsId: (await c.req.json()).flowTaskId }))),
  )
  .post('/vorn/inventory/carInfo/inventoryStsFlow', async (c) => {
    // The keys that find the car and the raw uploads are split off, because what remains in
    // `values` is written to the car on approval.
    const { carId, carOrderNo, qeltFileDtoList, ...values } = await bodyOf<InventoryStsVo>(c)
    const after = { ...values, inventoryStsFileDtoList: shownGroups(c, qeltFileDtoList) }
    startStatusChange(c, statusChange(carOf(c, { carId, carOrderNo }), after))
    return ok(c)
  })
  .post('/order/mngApp/inventoryStsAudit/detail', async (c) => ok(c, detailOf(c, taskOf(c, await c.req.json()))))
  .get('/dws/order/:carOrderNo', (c) => {
    const { carOrderNo, vinNo, carNo, mileage, sellerNickNm } = carOf(c, c.req.param())
    return ok(c, { carOrderNo, vinNo, carNo, mileage, sellerNickNm })
  })
