import type { BookJrnCriteria, BookJrnEntry, BookJrnQuery } from '@/api/books/journal'
import { periods } from '@/codes/books'
import { ANY_TIME, PAGE_SIZE } from './journalCriteria'

/** One group for each month, or a single one for the period of the criteria. */
export interface Grouping {
  criteria: BookJrnCriteria
  byMonth: boolean
}

/** Year and month of a title such as "2024-03" or "2024-3"; nothing for any other. */
export function monthOf(title: string) {
  const [, year, month] = /^(20\d\d)-(\d\d?)$/.exec(title) ?? []
  return year && month ? { year, month } : undefined
}

function periodTitle({ typ, startDealTime: start, endDealTime: end, yearInfo, dateInfo }: BookJrnCriteria) {
  if (periods.text(typ)) return periods.text(typ)
  if (start) return start === end ? start : `${start}~${end}`
  return yearInfo ? `${yearInfo}-${dateInfo}` : ANY_TIME
}

export const groupTitle = (entry: BookJrnEntry, { criteria, byMonth }: Grouping) =>
  byMonth ? entry.dealTime?.slice(0, 7) || ANY_TIME : periodTitle(criteria)

export const dayOf = (entry: BookJrnEntry | undefined) => entry?.dealTime?.slice(0, 10) ?? ''

export const repeatsDay = (rows: BookJrnEntry[], at: number) => at > 0 && dayOf(rows[at]) === dayOf(rows[at - 1])

/** The groups of these rows whose totals have not been asked yet, each with its question. */
export function lackingTotals(rows: BookJrnEntry[], grouping: Grouping, asked: { has(title: string): boolean }) {
  const whole: BookJrnQuery = { ...grouping.criteria, pageNum: 1, pageSize: PAGE_SIZE }
  const titles = [...new Set(rows.map((row) => groupTitle(row, grouping)))].filter((title) => !asked.has(title))
  return titles.flatMap((title) => {
    if (!grouping.byMonth) return { title, query: whole }
    const of = monthOf(title)
    // Rows without a time belong to no month: the answer would be that of the whole journal.
    return of ? { title, query: { ...whole, yearInfo: of.year, dateInfo: of.month, typ: '' } } : []
  })
}
