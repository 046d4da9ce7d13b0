/*
 * Answers a chart request with a flat list of points, each made of a date, a series name and a
 * value. The query picks the cars through ordersOf and the time windows through spansOf, and its
 * reportCode picks the entry of reports that combines the two. trade and ages build such entries
 * from measures: trade sets purchases beside sales for each window, while ages splits the present
 * stock into bands and needs no windows.
 */
import dayjs from 'dayjs'
import { Hono } from 'hono'
import type { ChartAnswer, ChartPoint, ChartQuery, DataScope, ReportCode } from '@/api/dashboard/figures'
import type { Amount } from '@/utils/money'
import { ok } from '../kit/answers'
import { inTurn } from '../kit/rows'
import { dateIn } from '../kit/time'
import type { Car } from '../world/cars'
import { byAge, costOf, inStock, ordersOf, proceedsOf, purchasedIn, soldIn, stockOn } from './counting'
import { costParts } from './figures'

type Span = { startDate: string; endDate: string }

/** Oldest first. A month has 32 days, so one day number occurs twice. */
function spansOf(scope: DataScope): Span[] {
  // For a week the spans run from six days ago to today. For a year they are twelve calendar
  // months, the last being the current one up to its final day, even if that still lies ahead.
  const [length, unit] = ({ RECENT_WEEK: [7, 'day'], RECENT_MONTH: [32, 'day'], RECENT_YEAR: [12, 'month'] } as const)[
    scope
  ]
  return Array.from({ length }, (_, at) => dayjs().subtract(length - 1 - at, unit)).map((day) => ({
    startDate: day.startOf(unit).format('YYYY-MM-DD'),
    endDate: day.endOf(unit).format('YYYY-MM-DD'),
  }))
}

/**
 * Values leave as text with two decimals, counts included, so 3 cars become 3.00.
 */
const point = (statisdata: string, typ: string, value: Amount) => ({ statisdata, typ, value: Number(value).toFixed(2) })

type Report = (orders: Car[], spans: Span[]) => ChartPoint[]
type Measure = (orders: Car[]) => Amount
const count: Measure = (orders) => orders.length

/** The series of sales begins with the window's first sale. */
const trade =
  (unit: string, bought: Measure, sold: Measure): Report =>
  (orders, spans) =>
    spans.flatMap((span) => [
      point(span.startDate, `总采购${unit}`, bought(purchasedIn(orders, span))),
      ...(soldIn(orders, { ...span, startDate: spans[0]!.startDate }).length
        ? [point(span.startDate, `总销售${unit}`, sold(soldIn(orders, span)))]
        : []),
    ])

const ages =
  (measure: Measure): Report =>
  (orders) =>
    byAge(inStock(orders)).map(({ name, cars }) => point(dateIn(0), name, measure(cars)))

/**
 * In a week whose first sale falls on the third day, trade by number gives seven purchase points
 * but five sale points, and later days without a sale show 0.00.
 */
const reports: Record<ReportCode, Report> = {
  TRADE_NUM: trade('数', count, count),
  TRADE_AMT: trade('额', costOf, proceedsOf),
  // The world's cars are too young for a year of these.
  TRADE_TURNOVER_DAYS: (orders, spans) =>
    spans.map(({ startDate }, at) =>
      point(startDate, '周转天数', inTurn([41, 38, 44, 39, 36, 47, 33], at + orders.length)),
    ),
  // Stock is taken on the first day of each span, so a month's point shows what was there on the
  // 1st.
  INVENTORY_TOTAL_COST: (orders, spans) =>
    spans.flatMap(({ startDate: day }) =>
      costParts(stockOn(orders, day)).map(([name, cost]) => point(day, name, cost)),
    ),
  INVENTORY_AGE_COST_DISTRIBUTION_AMT: ages(costOf),
  INVENTORY_AGE_COST_DISTRIBUTION_NUM: ages(count),
  USER_PURC_SELL_NUM: trade('数', count, count),
  USER_PURC_SELL_AMT: trade('额', costOf, proceedsOf),
  USER_DAY_AMT_OCCUPY: (orders, spans) =>
    spans.map(({ startDate: day }) => point(day, '资金占用', costOf(stockOn(orders, day)))),
}

export default new Hono().post('/pubbase/homepage/hp/getHpChartInfo', async (c) => {
  const query = await c.req.json<ChartQuery>()
  const orders = ordersOf(c, query)
  // Without cars no report is run and the list is empty. A code that has no entry in reports
  // leaves list undefined instead.
  const list = orders.length ? reports[query.reportCode]?.(orders, spansOf(query.dataScope)) : []
  return ok<ChartAnswer>(c, { result: { dataList: { homepage_report: { list } } } })
})
