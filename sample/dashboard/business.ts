/*
 * Answers the paged list that compares departments or salesmen by their trade figures. whoIsListed
 * picks the rows, and the ids it returns go straight into ordersOf, which accepts deptId or
 * carUsrId. measure works out all figures of a row as raw values, the rows are sorted by one of
 * them, and only then does figuresOf turn the values into display items.
 */
import { Hono, type Context } from 'hono'
import type { BizDataQuery, BizDataRow } from '@/api/dashboard/figures'
import { bizSortKeys } from '@/codes/dashboard'
import type { Amount } from '@/utils/money'
import type { PageQuery } from '@/utils/request'
import { ok, pageOf } from '../kit/answers'
import { compare, mentions, same } from '../kit/rows'
import type { Car } from '../world/cars'
import { departments } from '../world/parties'
import { amountItem, costOf, countItem, inStock, ordersOf, proceedsOf, profitOf } from './counting'
import { purchasedIn, salesmenOf, soldIn } from './counting'

type SortKey = (typeof bizSortKeys)[number]['value']

function measure(c: Context, orders: Car[], query: BizDataQuery): Record<SortKey, Amount> {
  // The state is that of the moment, so the figures built on it ignore the query's dates.
  const inState = (state: string) => orders.filter(({ carStatus }) => carStatus === state)
  return {
    TOTAL_PURC_NUM: orders.length,
    TOTAL_SELL_NUM: soldIn(orders).length,
    TOTAL_PURC_AMT: costOf(orders),
    TOTAL_SELL_AMT: proceedsOf(soldIn(orders)),
    TOTAL_SELL_GROSS_PROFIT: profitOf(c, soldIn(orders)),
    CURR_PURC_NUM: purchasedIn(orders, query).length,
    CURR_SELL_NUM: soldIn(orders, query).length,
    CURR_PURC_AMT: costOf(purchasedIn(orders, query)),
    CURR_SELL_AMT: proceedsOf(soldIn(orders, query)),
    CURR_WAIT_PAY_AMT: costOf(inState('PURCHASING')),
    CURR_WAIT_RECE_AMT: proceedsOf(inState('IN_SALE')),
    CURR_INVENTORY_NUM: inStock(orders).length,
    CURR_ON_SALE_NUM: inState('TO_SALE').length,
    CURR_FUND_OCCUPY_AMT: costOf(inStock(orders)),
  }
}

function figuresOf(values: Record<SortKey, Amount>): BizDataRow {
  // The ending of the key decides between a count and an amount, so a new key for a count must end
  // in _NUM.
  const items = bizSortKeys.map(({ name, value: key }) =>
    key.endsWith('_NUM') ? countItem(name, Number(values[key])) : amountItem(name, values[key]),
  )
  // The cuts go by the order of bizSortKeys, not by that of measure: the totals must be its first
  // five keys, the figures of the asked period the next four, and the present state the rest.
  return { accumBizData: items.slice(0, 5), currBizData: items.slice(5, 9), actualBizData: items.slice(9) }
}

function whoIsListed({ qryTyp, deptId, searchValue, subDeptUserFlg }: BizDataQuery) {
  // Only departments directly under deptId are listed, though the figures of each take in the
  // salesmen of those further below.
  if (qryTyp === 'DEPT') {
    return departments
      .filter((below) => same(deptId, below.parentId) && mentions(searchValue, below.deptName))
      .map((below) => ({ deptId: below.deptId, deptNm: below.deptName }))
  }
  // salesmenOf also brings the people of lower departments, so without 'Y' they are dropped again.
  return salesmenOf(deptId)
    .filter((person) => subDeptUserFlg === 'Y' || same(deptId, person.deptId))
    .filter((person) => mentions(searchValue, person.nickName, person.phonenumber))
    .map((person) => ({ carUsrId: person.userId, userName: person.nickName }))
}

export default new Hono().post('/mngApp/homepage/qryBizDataList/page', async (c) => {
  const query = await c.req.json<BizDataQuery & PageQuery & { sortBy: SortKey }>()
  const direction = query.sortOrder === 'DESC' ? -1 : 1
  // Sorting needs the raw values, as the finished items hold rounded text, and it comes before
  // pageOf so that the order holds across pages.
  const rows = whoIsListed(query)
    .map((who) => ({ who, values: measure(c, ordersOf(c, who), query) }))
    .sort((a, b) => direction * compare(a.values[query.sortBy], b.values[query.sortBy]))
    .map(({ who, values }): BizDataRow => ({ ...who, ...figuresOf(values) }))
  return ok(c, pageOf(rows, query))
})
