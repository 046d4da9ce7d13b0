/*
 * Answers the journal's list, its totals and the sums of today, this month and this year. A query
 * passes through one filter, and the entries left are either turned into rows and paged or added
 * up. Since list and totals share that filter, the same query gives figures that agree. The
 * summing is exported and also serves the books of a single car.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { BookJrnQuery, BookSum, PeriodSum } from '@/api/books/journal'
import { compareAmounts, subtractAmounts, sumAmounts } from '@/utils/money'
import { ok, pageOf } from '../kit/answers'
import { among, is, mentions, within } from '../kit/rows'
import { findCar } from '../world/cars'
import { journal, type Entry } from '../world/journal'
import { rowOf } from './entries'

/** How the time of an entry of today, this month and this year begins. */
const periodStarts: Record<string, string> = { D: 'YYYY-MM-DD', M: 'YYYY-MM', Y: 'YYYY' }

/**
 * Free text is tried as an amount, in the remarks and in the VIN. "2024" has five characters or
 * fewer, so only amount and remarks count, while "300152" is looked for in the VIN too.
 */
function isFound(c: Context, words: string, entry: Entry) {
  // Text such as "abc" becomes NaN, which isn't above 0, so the comparison of amounts is never
  // reached with it.
  const isAmount = Number(words) > 0 && !compareAmounts(words, entry.feeAmt)
  // A short number would be found in every VIN.
  const vin = /^[\d.]{1,5}$/.test(words) ? '' : findCar(c, entry)?.vinNo
  return isAmount || mentions(words, entry.remarks, vin)
}

function matches(c: Context, query: Partial<BookJrnQuery>, entry: Entry) {
  const { typ = '', carIncomeList, carPayList, dailyIncomeList, dailyPayList } = query
  // The four lists become one, so an entry passes when its item is in any of them. Tested one by
  // one, an entry would have to be in each.
  const items = [carIncomeList, carPayList, dailyIncomeList, dailyPayList].flatMap((ids) => ids ?? [])
  const time = dayjs(entry.dealTime)
  // All conditions must hold. A `typ` without a period start passes the first one, and `month()`
  // counts from 0, so May is 4 + 1 = 5.
  return [
    !periodStarts[typ] || entry.dealTime.startsWith(dayjs().format(periodStarts[typ])),
    is(query.yearInfo, time.year()),
    is(Number(query.dateInfo), time.month() + 1),
    within(time.format('YYYY-MM-DD'), query.startDealTime, query.endDealTime),
    is(query.feeTyp, entry.feeTyp),
    is(query.catalogTyp, entry.catalogId),
    is(query.applyId, entry.applyId),
    among(query.feeTypList, entry.feeTyp),
    among(query.catalogTypList, entry.catalogId),
    among(query.costAttributeList, entry.feeAttribute),
    among(items, entry.feeId),
    mentions(query.remarks, entry.remarks),
    isFound(c, query.carInfo?.trim() ?? '', entry),
  ].every(Boolean)
}

/** The list, its totals and whatever is drawn from them all ask here. */
export const listedEntries = (c: Context, query: Partial<BookJrnQuery>) =>
  journal(c).filter((entry) => matches(c, query, entry))

/**
 * Income of 500 and payments of 800 give a balance of -300. Amounts are stored without a sign, and
 * `feeTyp` alone tells the direction.
 */
export function sumOf(entries: Entry[]): BookSum {
  const total = (direction: string) =>
    sumAmounts(entries.filter(({ feeTyp }) => feeTyp === direction).map(({ feeAmt }) => feeAmt))
  const [incomeAmt, expendAmt] = [total('INCOME'), total('PAY')]
  return { incomeAmt, expendAmt, balAmt: subtractAmounts(incomeAmt, expendAmt) }
}

export default new Hono()
  .post('/order/feeManage/feeDetail', (c) => {
    // Only `typ` goes into the query, so these sums cover the whole journal of the period,
    // whatever the list is filtered by. The keys must be those of `periodStarts`, as an unknown
    // one would sum everything.
    const flowList = Object.entries({ D: 'M月D日', M: 'YYYY年M月', Y: 'YYYY年' }).map(([typ, wording]): PeriodSum => ({
      typ,
      monthDate: dayjs().format(wording),
      ...sumOf(listedEntries(c, { typ })),
    }))
    return c.json({ code: '000000', msg: '操作成功', isSuccess: true, data: { flowList } })
  })
  .post('/order/feeManage/bookJrnList', async (c) => {
    const query = await c.req.json<BookJrnQuery>()
    const rows = listedEntries(c, query).map((entry) => rowOf(c, entry))
    return ok(c, pageOf(rows, query))
  })
  .post('/order/feeManage/bookSumDetail', async (c) => ok(c, sumOf(listedEntries(c, await c.req.json()))))
