// Where a row of a chart leads. One that doesn't tell its period leads nowhere: it would open the whole list.
import type { ChartQuery, ChartRow } from '@/api/books/charts'
import { route } from '@/platform/route'

const JOURNAL = 'pages/accountMent/runningWater'

const daysOf = ({ startDate, endDate }: ChartRow) =>
  startDate && endDate ? { startDate: startDate.split(' ')[0], endDate: endDate.split(' ')[0] } : undefined

/** `asked` is the question that brought the row. */
export function shareLink(row: ChartRow, { iconType, catalogTyp }: ChartQuery) {
  const days = daysOf(row)
  const item = catalogTyp !== undefined && { custFeeId: row.custFeeId, cateType: row.cateType, feeType: catalogTyp }
  return days && route(JOURNAL, { ...days, type: iconType, ...item })
}

export const monthLink = ({ year, month }: ChartRow) => (year && month ? route(JOURNAL, { year, month }) : undefined)

export function dayLink({ year, month, day }: ChartRow) {
  const date = [year, month, day].map((part) => String(part).padStart(2, '0')).join('-')
  return year && month && day ? route(JOURNAL, { startDate: date, endDate: date }) : undefined
}

export function salesLink(row: ChartRow) {
  const days = daysOf(row)
  return days && route('pages/accountMent/profitMode/list', days)
}
