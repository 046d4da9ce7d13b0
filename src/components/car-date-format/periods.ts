import dayjs, { type Dayjs } from 'dayjs'

export type PeriodMode = 'DAY' | 'WEEK' | 'MONTH'

export const dayText = (day: Dayjs) => day.format('YYYY-MM-DD')
const mondayOf = (day: Dayjs) => day.subtract((day.day() + 6) % 7, 'day')

/** The first and the last day of the period that holds `date`. Weeks begin on Monday. */
export function periodOf(mode: PeriodMode, date: string | Dayjs = dayjs()): [first: string, last: string] {
  const day = dayjs(date)
  if (mode === 'WEEK') return [dayText(mondayOf(day)), dayText(mondayOf(day).add(6, 'day'))]
  if (mode === 'MONTH') return [dayText(day.startOf('month')), dayText(day.endOf('month'))]
  return [dayText(day), dayText(day)]
}

/** The six weeks that a month's calendar shows, with days of its neighbours at both ends. */
export function weeksOf(month: Dayjs) {
  const first = mondayOf(month.startOf('month'))
  return Array.from({ length: 6 }, (_, week) => Array.from({ length: 7 }, (_, day) => first.add(week * 7 + day, 'day')))
}

export const inFormat = (date: string, format?: string) =>
  dayjs(date).format(format === 'YYYY/MM/DD' ? format : 'YYYY-MM-DD')

/** "2024-05-06", "2024-05-06 至 2024-05-12" or "2024-05"; nothing for what is no such period. */
export function periodText(mode: PeriodMode, [first, last]: readonly string[], format?: string) {
  if (!first) return ''
  if (mode === 'MONTH') return dayjs(first).format(format === 'YYYY/MM' ? format : 'YYYY-MM')
  if (mode === 'DAY') return inFormat(first, format)
  return last ? `${inFormat(first, format)} 至 ${inFormat(last, format)}` : ''
}
