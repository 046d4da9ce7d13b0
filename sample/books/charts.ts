// Every figure is summed from the journal's own list, so a bar and the entries behind it agree.
import dayjs, { type Dayjs } from 'dayjs'
import { Hono, type Context } from 'hono'
import type { ChartQuery, ChartRow, ChartStats } from '@/api/books/charts'
import { subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { costOf, proceedsOf } from '../dashboard/counting'
import { ok, refuse } from '../kit/answers'
import { same, withId } from '../kit/rows'
import { cars } from '../world/cars'
import { FEE, feeItems } from '../world/feeItems'
import type { Entry } from '../world/journal'
import { listedEntries, sumOf } from './journal'

/**
 * Without a month it falls back to January: year 2024 alone gives 1 January, with month 5 it gives
 * 1 May.
 */
const firstOf = ({ year, month }: ChartQuery) => dayjs(new Date(Number(year), Number(month || 1) - 1))
/**
 * Runs from January to December of the year, whichever month the query names.
 */
const monthsOf = (query: ChartQuery) => Array.from({ length: 12 }, (_, at) => firstOf(query).month(at))
/**
 * `month` must be the first day of its month, as the start is written from it unchanged. February
 * 2023 gives 2023-02-01 00:00:00 to 2023-02-28 23:59:59.
 */
const periodOf = (month: Dayjs) => ({
  startDate: month.format('YYYY-MM-DD 00:00:00'),
  endDate: month.endOf('month').format('YYYY-MM-DD 23:59:59'),
})

/**
 * Puts the chart's query in the terms of the journal's list. A missing month becomes empty text,
 * and a missing body means 'ALL'.
 */
const entriesOf = (c: Context, { year, month, catalogTyp, body = 'ALL' }: ChartQuery, feeTyp?: string) =>
  listedEntries(c, { yearInfo: `${year}`, dateInfo: `${month ?? ''}`, catalogTyp, costAttributeList: [body], feeTyp })
/**
 * Deal times are text beginning with the date, so '2024-05' picks a month and '2024-05-03' a day.
 */
const during = (entries: Entry[], start: string) => entries.filter(({ dealTime }) => dealTime.startsWith(start))
const totalOf = (entries: Entry[]) => Number(sumAmounts(entries.map(({ feeAmt }) => feeAmt)))

/**
 * Builds a chart that splits one direction of money by fee item or by way of payment. Both are
 * looked up in `feeItems`, which holds the payment modes as well.
 */
const shares =
  (feeTyp: string, by: 'feeId' | 'payModId') =>
  (c: Context, query: ChartQuery): ChartStats => {
    const entries = entriesOf(c, query, feeTyp)
    // Entries whose id matches no item all give undefined, and so fall together into one row,
    // '其他'.
    const itemOf = (entry: Entry) => withId(feeItems, entry[by])
    const totalAmt = totalOf(entries)
    // The set tells items apart by reference, which works as long as `withId` hands back the same
    // object for the same id. The proportion is a percentage with two decimals: 1.00 of 3.00 is
    // 100 / 300, rounded as 3333 and shown as 33.33.
    const feeList = [...new Set(entries.map(itemOf))].map((item): ChartRow => {
      const amount = totalOf(entries.filter((entry) => itemOf(entry) === item))
      return {
        feeNm: item?.feeNm ?? '其他',
        totalAmt: amount,
        proportion: Math.round((toCents(amount) / toCents(totalAmt)) * 10_000) / 100,
        ...periodOf(firstOf(query)),
        ...(by === 'feeId' && { custFeeId: item?.id, cateType: item?.catalogTyp }),
      }
    })
    return { totalAmt, feeList }
  }

/**
 * The journal's sums are turned into numbers under the names that the charts use.
 */
function flowOf(entries: Entry[]) {
  const { incomeAmt, expendAmt, balAmt } = sumOf(entries)
  return { totalIncome: Number(incomeAmt), totalPay: Number(expendAmt), totalAmt: Number(balAmt) }
}

/**
 * The totals come from the entries themselves, not from adding up the rows.
 */
function trend(entries: Entry[], feeList: ChartRow[]): ChartStats {
  const { totalIncome, totalPay, totalAmt } = flowOf(entries)
  return { totalAmt, totalIncomeAmt: totalIncome, totalPayAmt: totalPay, feeList }
}

function byMonth(c: Context, query: ChartQuery) {
  const entries = entriesOf(c, query)
  // Every month gets a row, so one without entries appears with zeros.
  const rowOf = (month: Dayjs) => ({ month: month.format('MM'), ...flowOf(during(entries, month.format('YYYY-MM'))) })
  return trend(entries, monthsOf(query).map(rowOf))
}

function byDay(c: Context, query: ChartQuery) {
  const entries = entriesOf(c, query)
  // Only days with entries get a row. Dates written year first sort correctly as text;
  // '2024-05-03' is then split into the numbers 2024, 5 and 3.
  const rows = [...new Set(entries.map(({ dealTime }) => dealTime.slice(0, 10)))].toSorted().map((date) => {
    const [year, month, day] = date.split('-').map(Number)
    return { year, month, day, ...flowOf(during(entries, date)) }
  })
  return trend(entries, rows)
}

/** A car's two prices count in the month of its sale, everything else when it was booked. */
function sales(c: Context, query: ChartQuery): ChartStats {
  // The purchase and sale items are left out because `costOf` and `proceedsOf` already bring both
  // prices in; kept, they would count twice.
  const fees = entriesOf(c, query).filter(
    ({ feeId, notInProfit }) => notInProfit !== 'Y' && !same(feeId, FEE.purchase.id) && !same(feeId, FEE.sale.id),
  )
  const feeList = monthsOf(query).map((month) => {
    const start = month.format('YYYY-MM')
    const sold = cars(c).filter(({ sellCompleteTime }) => sellCompleteTime?.startsWith(start))
    // Sold for 100000, bought for 90000 and with fees that balance to -2000, a month comes to
    // 8000.
    const balance = Number(
      sumAmounts([subtractAmounts(proceedsOf(sold), costOf(sold)), sumOf(during(fees, start)).balAmt]),
    )
    return { month: month.format('MM'), salesNum: sold.length, balance, ...periodOf(month) }
  })
  return {
    saleNum: feeList.reduce((sum, { salesNum }) => sum + salesNum, 0),
    totalAmt: Number(sumAmounts(feeList.map(({ balance }) => balance))),
    feeList,
  }
}

/**
 * A type missing here is refused before any chart is computed.
 */
const charts: Partial<Record<string, (c: Context, query: ChartQuery) => ChartStats>> = {
  '01': shares('PAY', 'feeId'),
  '02': shares('INCOME', 'feeId'),
  '03': sales,
  '04': byMonth,
  '05': byDay,
  '06': shares('PAY', 'payModId'),
  '07': shares('INCOME', 'payModId'),
}

export default new Hono().post('/order/feeManage/iconDetails', async (c) => {
  const query = await c.req.json<ChartQuery>()
  return ok(c, (charts[query.iconType] ?? refuse('图表类型不存在'))(c, query))
})
