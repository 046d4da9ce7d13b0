/*
 * Reads and changes the remark on either side of an order, where a change takes effect only after
 * approval. The update route starts a task that holds the old and new form values, and the new
 * ones reach the deal when the task is decided with S. bizSceneCode picks both the side and the
 * kind of task through scenes.
 */
import { Hono, type Context } from 'hono'
import type { FormValues, OrderScene, RemarkChange } from '@/api/forms'
import { ok, refuse } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { daysAgo } from '../kit/time'
import { applied } from '../reviews/headers'
import { carOf, findCar, type Car } from '../world/cars'
import { CAR } from '../world/lot'
import { detailOf, taskKind, taskOf, type TaskSeed } from '../world/tasks'
import { particularsOf } from './particulars'

type Side = 'purchase' | 'sale'

/**
 * While there is no sale, its remark lives in particulars.unsold, which is created on first use so
 * that a later write lands on a stored object. A purchase has no such substitute.
 */
const holderOf = (c: Context, car: Car, side: Side) =>
  side === 'purchase' ? car.purchase : (car.sale ?? (particularsOf(c, car).unsold ??= {}))

function remarkKind(type: string, side: Side, seed?: (c: Context) => TaskSeed<RemarkChange>[]) {
  const start = taskKind<RemarkChange>(type, {
    seed,
    // Where names coincide, the values of the change win over those of applied.
    detail: (c, task) => ({ ...applied(c, task), ...task.change }),
    decided(c, task) {
      // The holder is looked up at decision time, so a sale that came or went since the request
      // decides where the remark lands.
      const deal = holderOf(c, carOf(c, task), side)
      if (task.result === 'S' && deal) deal.remark = task.change?.ordRemarkFormParms ?? undefined
    },
  })
  return { side, start }
}

const application = (carOrderNo: string, before: FormValues | undefined, after: FormValues) => ({
  bizNo: carOrderNo,
  carOrderNo,
  change: { oldOrdRemarkFormParms: before, ordRemarkFormParms: after },
  row: { taskSummarize: '修改订单备注' },
})

function foundKey(c: Context) {
  const { carOrderNo, purchase } = carOf(c, CAR.overdue)
  return application(carOrderNo, purchase?.remark, {
    ...purchase?.remark,
    keyCount: '2',
    mortgage: '[2]',
    note: '[补] 车主找到了备用钥匙',
    formFileRespVoList: [{ fileType: 'releaseProof', filePathVoList: [storedPicture(c, 'car-2.webp')] }],
  })
}

function moreGifts(c: Context) {
  const { carOrderNo, sale } = carOf(c, CAR.sellOutReturned)
  // These values replace the old remark whole, unlike the key example, which spreads the old one
  // first.
  const after = { gifts: '脚垫、行车记录仪', note: '过户材料补齐后送车上门' }
  return { ...application(carOrderNo, sale?.remark, after), createTime: daysAgo(11, '10:25:00') }
}

const scenes = new Map([
  ['PURC_REMARK_PARM', remarkKind('350', 'purchase', (c) => [foundKey(c)])],
  ['SELL_REMARK_PARM', remarkKind('360', 'sale', (c) => [moreGifts(c)])],
])

function dealOf(c: Context, asked: OrderScene) {
  const scene = scenes.get(asked.bizSceneCode)
  const car = findCar(c, asked)
  // An unknown scene or car, or a missing purchase, gives a falsy result.
  return scene && car && holderOf(c, car, scene.side)
}

export default new Hono()
  .post('/order/mngApp/ordParam/detail', async (c) => ok(c, { ordRemarkParams: dealOf(c, await c.req.json())?.remark }))
  .post('/order/mngApp/ordParam/update', async (c) => {
    const body = await c.req.json<OrderScene & { ordRemarkFormParms: FormValues }>()
    const { remark } = dealOf(c, body) ?? refuse('订单不存在')
    // The assertion holds because an unknown scene was refused just above.
    scenes.get(body.bizSceneCode)!.start(c, application(body.carOrderNo, remark, body.ordRemarkFormParms))
    return ok(c)
  })
  .post('/order/mngApp/ordRemarkParamUpd/detailQuery', async (c) => ok(c, detailOf(c, taskOf(c, await c.req.json()))))
