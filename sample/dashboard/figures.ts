/*
 * Answers the dashboard's questions about trade, stock and costs as a Hono router. A handler reads
 * the query, lets the counting helpers narrow the cars to it, and turns the result into labelled
 * counts and amounts. Nothing is kept here, so the figures follow the cars and settings as they
 * stand at the request. The view flags from the settings decide whether purchase and sales items
 * are filled in or left out.
 */
import { Hono } from 'hono'
import type { DeptNode, InventoryDetail, Period, SalesmanCost, TradeDetail } from '@/api/dashboard/figures'
import type { DepartmentCost, SalesmanDashboard } from '@/api/dashboard/figures'
import { money } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, pageOf } from '../kit/answers'
import { compare } from '../kit/rows'
import { dateIn } from '../kit/time'
import type { Car } from '../world/cars'
import { departments, findDepartment } from '../world/parties'
import { amountItem, byAge, carsOf, costOf, countItem, inStock, ordersOf, proceedsOf, profitOf } from './counting'
import { purchasedIn, salesmanWith, salesmenOf, soldIn, stockOn } from './counting'
import { reportSettings, viewOf } from './settings'

/**
 * Calls itself with the id of each department found, so the tree ends where no department names
 * that id as parent. The first call passes undefined, and the comparison is strict: a top
 * department must have parentId undefined, since null would drop it with its whole branch.
 */
const treeUnder = (top?: Id): DeptNode[] =>
  departments
    .filter(({ parentId }) => parentId === top)
    .map(({ deptId, deptName }) => ({ id: deptId, label: deptName, children: treeUnder(deptId) }))

/**
 * The code '03' draws the line that costParts relies on: whatever has another purcTyp, or none,
 * falls into the second part, so the two parts together cover the whole stock.
 */
const own = (orders: Car[]) => orders.filter(({ purcTyp }) => purcTyp === '03')

/** The parts of what a stock has cost. Nobody in the sample borrows. */
export const costParts = (stock: Car[]) =>
  Object.entries({
    总额: costOf(stock),
    自营采购总额: costOf(own(stock)),
    车商自付: costOf(stock.filter(({ purcTyp }) => purcTyp !== '03')),
    配资金额: '0.00',
  })

export default new Hono()
  .basePath('/pubbase/homepage')
  .get('/deptTreeQuery', (c) => ok(c, treeUnder()))
  .post('/tradeDetailQuery', async (c) => {
    const query = await c.req.json<Period & { deptId: Id }>()
    // Both lists start from the same orders and are narrowed separately, so a car bought and sold
    // within one period counts in purchases and in sales.
    const [bought, sold] = [purchasedIn(ordersOf(c, query), query), soldIn(ordersOf(c, query), query)]
    const purchases = [
      countItem('总采购数', bought.length),
      amountItem('总采购额', costOf(bought)),
      countItem('自营采购数', own(bought).length),
    ]
    const sales = [
      countItem('总销售数', sold.length),
      amountItem('总销售额', proceedsOf(sold)),
      amountItem('销售毛利', profitOf(c, sold)),
    ]
    // A flag other than 'Y' empties its list but keeps the key in the answer.
    const { purcViewFlg, sellViewFlg } = viewOf(c, query)
    return ok<TradeDetail>(c, {
      homePuerDataList: purcViewFlg === 'Y' ? purchases : [],
      homeSellDataList: sellViewFlg === 'Y' ? sales : [],
    })
  })
  .post('/homeInventory/detailQuery', async (c) => {
    const query = await c.req.json()
    const stock = inStock(ordersOf(c, query))
    // As the stock counts them, with the cars that have no order.
    const inState = (state: string) => carsOf(c, query).filter(({ carStatus }) => carStatus === state).length
    return ok<InventoryDetail>(c, {
      carInventoryList: [
        countItem('采购中', inState('PURCHASING')),
        countItem('待销售', inState('TO_SALE')),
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
    // Null marks a salesman without orders. One who has orders but nothing in stock gets the cost
    // of an empty list instead, so the two cases stay apart.
    const rows = salesmenOf(query.deptId).map(({ userId: carUsrId, nickName }): SalesmanCost => {
      const orders = ordersOf(c, { carUsrId })
      return { carUsrId, userName: nickName, inventoryCostAmt: orders.length ? costOf(inStock(orders)) : null }
    })
    // Swapping a and b turns the order round. Sorting has to come before pageOf, or the largest
    // costs would lead only within their own page.
    const largestFirst = rows.toSorted((a, b) => compare(b.inventoryCostAmt, a.inventoryCostAmt))
    return ok(c, pageOf(largestFirst, query))
  })
  .post('/inventoryCoatDept/pageList', async (c) => {
    const query = await c.req.json()
    const orders = ordersOf(c, query)
    // The offsets run 0, -1, ... -29, so the rows start with the current day and go back. Without
    // orders there are no rows at all, rather than thirty without cost.
    const days = orders.length ? Array.from({ length: 30 }, (_, back) => dateIn(-back)) : []
    const rows = days.map((countDate): DepartmentCost => ({
      countDate,
      inventoryCostAmt: costOf(stockOn(orders, countDate)),
    }))
    return ok(c, pageOf(rows, query))
  })
  .post('/userDashboard/detailQry', async (c) => {
    const query = await c.req.json<Period & { carUsrId?: Id }>()
    const person = salesmanWith(query.carUsrId)
    const orders = ordersOf(c, query)
    const [bought, sold] = [purchasedIn(orders, query), soldIn(orders, query)]
    const { purcViewFlg, sellViewFlg } = viewOf(c, query)
    // Targets are looked up under the salesman's own scope, with no fallback to his department; a
    // missing scope or key shows as 0.
    const targets = reportSettings(c)[`USER ${person.userId}`]
    // The first list follows the period of the query. The second ignores it: soldIn gets no period
    // there, so the profit adds up over the whole time.
    return ok<SalesmanDashboard>(c, {
      carUsrId: person.userId,
      userName: person.nickName,
      deptName: findDepartment(person.deptId)?.deptName,
      userCurrDataInfo: [
        ...(purcViewFlg === 'Y' ? [countItem('采购数', bought.length), amountItem('采购额', costOf(bought))] : []),
        ...(sellViewFlg === 'Y' ? [countItem('销售数', sold.length), amountItem('销售额', proceedsOf(sold))] : []),
      ],
      userDataInfo: [
        countItem('库存台数', inStock(orders).length),
        amountItem('资金占用', costOf(inStock(orders))),
        amountItem('累计销售毛利', profitOf(c, soldIn(orders))),
        countItem('月采购目标', Number(targets?.USER_MONTH_PURC_OBJ ?? 0)),
        countItem('月销售目标', Number(targets?.USER_MONTH_SALE_OBJ ?? 0)),
      ],
    })
  })
