/*
 * Takes group purchases through audit, payment, the generation of car orders and VIN edits, and
 * serves their list and details. The records come from `groupPurchases`, one list per company, and
 * are changed in place, so later requests see the new state. The audit task and the debt are
 * declared at load; their `decided` and `settled` hooks write the outcome back to the order.
 */
import { Hono, type Context } from 'hono'
import type { CarCtrlCarInfo, CarCtrlPurcPayment, CarCtrlPurcQuery, CarCtrlPurcRow } from '@/api/groupPurchase'
import { isApproved } from '@/codes/groupPurchase'
import { money } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { among, mentions, within } from '../kit/rows'
import { dateIn } from '../kit/time'
import { dueKind, settle } from '../world/dues'
import { FEE } from '../world/feeItems'
import { colleagues } from '../world/parties'
import { detailOf, taskKind, taskOf, type Decision } from '../world/tasks'
import { generateCarOrders, GROUP, groupPurchases, type GroupPurchase } from './seeds'

/**
 * `refuse` throws, so callers get an order and need no check of their own for a missing one.
 */
export const groupPurchaseOf = (c: Context, number?: string) =>
  groupPurchases(c).find(({ carCtrlOrdNo }) => carCtrlOrdNo === number) ?? refuse('集采订单不存在')

/**
 * A car entry without `carNum` counts as one; a batch counts in full, so entries of 7 and 5 make
 * 12.
 */
const carCount = ({ carInfoList }: GroupPurchase) => carInfoList.reduce((sum, car) => sum + Number(car.carNum ?? 1), 0)

const outcomes: Record<Decision, string> = { S: 'PURC_SIGN', BACK: 'PURC_BACK', F: 'PURC_CANCEL', C: 'PURC_CANCEL' }
/**
 * Reads `outcomes` backwards. `C` is left out because it shares PURC_CANCEL with `F`, so a
 * cancelled order comes back as `F`.
 */
const resultOf = ({ carCtrlSts }: GroupPurchase) =>
  (['S', 'BACK', 'F'] as const).find((flag) => outcomes[flag] === carCtrlSts)

taskKind('220', {
  // Orders in PURC_PAY or PURC_COMPLETE get no task, as neither status appears in `outcomes`. One
  // in PURC_AUDIT gets a task with an undefined result.
  seed: (c) =>
    groupPurchases(c)
      .filter((order) => order.carCtrlSts === 'PURC_AUDIT' || resultOf(order))
      .map((order) => ({
        bizNo: order.carCtrlOrdNo,
        applicantId: order.purchaser.userId,
        createTime: order.createTime,
        result: resultOf(order),
        flow:
          order.carCtrlOrdNo === GROUP.taskGone
            ? [{ activityName: '店长审核', assigneeId: colleagues[0]!.userId }]
            : undefined,
        row: {
          carNum: carCount(order),
          taskSummarize: `集采总价${money(order.sumPurcPrice)}元`,
          carPicUrlList: order.carInfoList.flatMap((car) => car.carPic ?? []),
        },
      })),
  detail: (c, task) => groupPurchaseOf(c, task.bizNo),
  decided: (c, task) => (groupPurchaseOf(c, task.bizNo).carCtrlSts = outcomes[task.result as Decision]),
})

export const oweGroup = dueKind('group', 'out', {
  // Only orders already in PURC_PAY start with a debt, for their full total.
  seed: (c) =>
    groupPurchases(c)
      .filter((order) => order.carCtrlSts === 'PURC_PAY')
      .map((order) => ({
        bizNo: order.carCtrlOrdNo,
        amount: order.sumPurcPrice,
        feeId: FEE.purchase.id,
        payeeId: order.sellerId,
        traderId: order.traderId,
        applicantId: order.purchaser.userId,
        createTime: order.createTime,
      })),
  settled: (c, due) =>
    Object.assign(groupPurchaseOf(c, due.bizNo), { carCtrlSts: 'PURC_COMPLETE', finTime: dateIn(0) }),
})

const carStates: Record<string, string> = { PURC_COMPLETE: 'TO_SALE', PURC_CANCEL: 'ABANDON' }

const rowOf = (order: GroupPurchase): CarCtrlPurcRow => ({
  carCtrlOrdNo: order.carCtrlOrdNo,
  carCtrlOrdSts: order.carCtrlSts,
  ownerAccProperty: order.ownerAccProperty,
  carCtrlCarNum: carCount(order),
  carCtrlCarPrice: order.sumPurcPrice,
  carCtrlCreateTime: order.createTime,
  carCtrlPurcUsrName: order.purchaser.nickName,
  carStatus: carStates[order.carCtrlSts!] ?? 'PURCHASING',
  inputCarFlg: order.ctrlCarInputFlg ? 'Y' : 'N',
})

/**
 * Criteria combine with "and", while `carInfo` alone looks through purchaser, brands and VINs at
 * once. Only the first ten characters of `createTime` meet the bounds, which leaves out the time
 * of day.
 */
function isListed(order: GroupPurchase, query: CarCtrlPurcQuery) {
  const brands = order.carInfoList.map((car) => car.carBrand)
  const vins = order.carInfoList.map((car) => car.vinNo)
  return [
    mentions(query.carInfo, order.purchaser.nickName, ...brands, ...vins),
    among(query.ownerAccPropertyList, order.ownerAccProperty),
    among(query.carCtrlStsList, order.carCtrlSts),
    within(carCount(order), query.sumPurcCarBegin, query.sumPurcCarEnd),
    within(order.sumPurcPrice, query.sumPurcPriceBegin, query.sumPurcPriceEnd),
    mentions(query.carBrandStr, ...brands),
    mentions(query.vinNoStr, ...vins),
    mentions(query.vinNo, ...vins),
    within(order.createTime.slice(0, 10), query.createTimeBegin, query.createTimeEnd),
    within(order.finTime, query.finTimeBegin, query.finTimeEnd),
  ].every(Boolean)
}

export default new Hono()
  .post('/mng/carCtrlPurc/pageList', async (c) => {
    const query = await c.req.json<CarCtrlPurcQuery>()
    // Filtering comes before paging, so `totalElements` counts the matches and not the whole list.
    const listed = groupPurchases(c).filter((order) => isListed(order, query))
    return ok(c, pageOf(listed.map(rowOf), query))
  })
  .get('/mng/carCtrlPurc/detailNew/:number', (c) => ok(c, groupPurchaseOf(c, c.req.param('number'))))
  .post('/mng/carCtrlPurc/detail', async (c) => ok(c, detailOf(c, taskOf(c, await c.req.json()))))
  .post('/mngApp/ctrlPurcPay/carInfo/handle', async (c) => {
    const order = groupPurchaseOf(c, (await c.req.json()).carCtrlOrdNo)
    if (!isApproved(order)) refuse('集采订单未审核通过，不能生成车辆订单')
    // `generateCarOrders` sets this flag, so a second request stops here.
    if (order.ctrlCarInputFlg) refuse('车辆订单已生成')
    generateCarOrders(order)
    return ok(c)
  })
  .post('/mngApp/carCtrlPurc/editVin', async (c) => {
    const sent = await c.req.json<{ carCtrlOrdNo: string; carInfoList: CarCtrlCarInfo[] }>()
    const cars = groupPurchaseOf(c, sent.carCtrlOrdNo).carInfoList
    // Cars are matched by place, so the sent list must keep the order's sequence. An empty or
    // absent new VIN keeps the old one.
    const vins = cars.map((car, at) => sent.carInfoList[at]?.newVinNo || car.vinNo)
    // `indexOf` finds the first holder: in A, B, A the last is at place 2 but found at 0. Cars
    // without a VIN are passed over. Checking the finished list before any write lets two cars
    // swap VINs and leaves the order untouched on refusal.
    if (vins.some((vin, at) => vin && vins.indexOf(vin) !== at)) refuse('VIN码重复')
    for (const [at, car] of cars.entries()) car.vinNo = vins[at]
    return ok(c)
  })
  .post('/mng/carCtrlPurc/purcPaySubmit', async (c) => {
    const sent = await c.req.json<CarCtrlPurcPayment>()
    // An unknown order is refused first, so this message is about an existing order without a
    // debt.
    const due =
      oweGroup.latest(c, groupPurchaseOf(c, sent.carCtrlOrdNo).carCtrlOrdNo) ?? refuse('该集采订单当前不能付款')
    settle(c, due, sent.payAmount, { payModId: sent.offlinePayforType, dealTime: sent.paymentTime })
    return ok(c)
  })
