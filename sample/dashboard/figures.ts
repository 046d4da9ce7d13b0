import { Hono } from 'hono'
import type { DeptNode, InventoryDetail, Period, SalesmanCost, TradeDetail } from '@/api/dashboard/figures'
import type { WarningOverview } from '@/api/dashboard/warnings'
import { money } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, pageOf } from '../kit/answers'
import { compare } from '../kit/rows'
import { daysSince } from '../kit/time'
import type { Car } from '../world/cars'
import { departments } from '../world/parties'
import { amountItem, byAge, costOf, countItem, inStock, ordersOf, proceedsOf, profitOf } from './counting'
import { purchasedIn, salesmenOf, soldIn } from './counting'
import { viewOf } from './settings'

const treeUnder = (top?: Id): DeptNode[] =>
  departments
    .filter(({ parentId }) => parentId === top)
    .map(({ deptId, deptName }) => ({ id: deptId, label: deptName, children: treeUnder(deptId) }))

const own = (orders: Car[]) => orders.filter(({ purcTyp }) => purcTyp === '03')

/** The parts of what a stock has cost. Nobody in the sample borrows. */
export const costParts = (stock: Car[]) =>
  Object.entries({
    总额: costOf(stock),
    自营采购总额: costOf(own(stock)),
    车商自付: costOf(stock.filter(({ purcTyp }) => purcTyp !== '03')),
    配资金额: '0.00',
  })

const warning = (countNameKey: string, name: string, warned: unknown[], unit?: string) => ({
  ...countItem(name, warned.length, unit),
  countNameKey,
})

export default new Hono()
  .basePath('/pubbase/homepage')
  .get('/deptTreeQuery', (c) => ok(c, treeUnder()))
  .post('/tradeDetailQuery', async (c) => {
    const query = await c.req.json<Period & { deptId: Id }>()
    const [bought, sold] = [purchasedIn(ordersOf(c, query), query), soldIn(ordersOf(c, query), query)]
    const purchases = [
      countItem('总采购数', bought.length),
      amountItem('总采购额', costOf(bought)),
      countItem('自营采购数', own(bought).length),
    ]
    const sales = [
      countItem('总销售数', sold.length),
      amountItem('总销售额', proceedsOf(sold)),
      amountItem('销售毛利', profitOf(sold)),
    ]
    const { purcViewFlg, sellViewFlg } = viewOf(c, query)
    return ok<TradeDetail>(c, {
      homePuerDataList: purcViewFlg === 'Y' ? purchases : [],
      homeSellDataList: sellViewFlg === 'Y' ? sales : [],
    })
  })
  .post('/homeInventory/detailQuery', async (c) => {
    const orders = ordersOf(c, await c.req.json())
    const stock = inStock(orders)
    const inState = (state: string) => orders.filter(({ carStatus }) => carStatus === state).length
    return ok<InventoryDetail>(c, {
      carInventoryList: [
        countItem('采购中', inState('PURCHASING')),
        countItem('待销售', stock.length - inState('IN_SALE')),
        countItem('销售中', inState('IN_SALE')),
        countItem('已销售', inState('SOLD')),
      ],
      inventoryCostAmtList: costParts(stock).map(([name, amount]) => amountItem(name, amount)),
      inventoryDetailVoList: byAge(stock).map(({ name, cars }) => ({
        inventoryDayType: name,
        carNum: cars.length,
        inventoryCostAmt: money(costOf(cars)),
      })),
    })
  })
  .post('/inventoryCoatUser/pageList', async (c) => {
    const query = await c.req.json()
    const rows = salesmenOf(query.deptId).map(({ userId: carUsrId, nickName }): SalesmanCost => {
      const orders = ordersOf(c, { carUsrId })
      return { carUsrId, userName: nickName, inventoryCostAmt: orders.length ? costOf(inStock(orders)) : null }
    })
    const largestFirst = rows.toSorted((a, b) => compare(b.inventoryCostAmt, a.inventoryCostAmt))
    return ok(c, pageOf(largestFirst, query))
  })
  .post('/homeWarning/detailQuery', async (c) => {
    const { deptId } = await c.req.json()
    const stock = inStock(ordersOf(c, { deptId }))
    const old = stock.filter((car) => daysSince(car.enterTime) >= 60)
    const due = stock.filter((car) => car.carAnnualInspectDueDt && daysSince(car.carAnnualInspectDueDt) > -30)
    const overLimit = salesmenOf(deptId).filter(
      ({ userId }) => Number(costOf(inStock(ordersOf(c, { carUsrId: userId })))) > 250_000,
    )
    const dealers = [...new Set(stock.flatMap(({ carMercNm }) => carMercNm ?? []))]
    return ok<WarningOverview>(c, {
      carInfoWarningList: [warning('STOCK_AGE', '库龄超期', old), warning('INSPECTION', '年检到期', due)],
      custUserWarningList: [warning('FUND_OCCUPY', '资金占用超限', overLimit, '人')],
      custCompWarningList: dealers.length ? [warning('QUOTA_LOW', '服务余量不足', dealers, '家')] : [],
    })
  })
