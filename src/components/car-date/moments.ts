import dayjs from 'dayjs'
import type { Option } from '@/codes/codeTable'

/** Year, month, day, hour, minute, second; as many of them as the type has. */
export type Moment = number[]

export const lengths = { year: 1, month: 2, date: 3, datetime: 6 }
export type DateType = keyof typeof lengths

// From the first registration of an old car to the end of an identity card or a business term.
const EARLIEST = [1950, 1, 1, 0, 0, 0]
const LATEST = [2099, 12, 31, 23, 59, 59]
const UNITS = ['年', '月', '日', '时', '分', '秒']
const SEPARATORS = ['', '-', '-', ' ', ':', ':']

const twoDigits = (part: number) => String(part).padStart(2, '0')
const daysOf = ([year, month]: Moment) => dayjs(`${year}-${month}-1`).daysInMonth()

/** Reads "2024-01-31 08:05:00", any beginning of it, and "20240131". A word such as 长期 gives no parts. */
export function readMoment(text: string | null | undefined): Moment {
  const [, year, rest] = /^(\d{4})(.*)/.exec(text ?? '') ?? []
  return year ? [year, ...(rest?.match(/\d{1,2}/g) ?? [])].slice(0, 6).map(Number) : []
}

export const writeMoment = (moment: Moment) => moment.map((part, at) => SEPARATORS[at] + twoDigits(part)).join('')

/** Compares as far as `a` goes. */
export const compareMoments = (a: Moment, b: Moment) => a.map((part, at) => part - b[at]!).find(Boolean) ?? 0

const filled = (moment: Moment, rest: Moment, type: DateType) =>
  rest.slice(0, lengths[type]).map((part, at) => moment[at] ?? part)

/** The wheels of a type between two limits, standing as near to `wanted` as these allow. */
export function dateWheels(wanted: Moment, type: DateType, limits: { min?: string; max?: string }) {
  const min = filled(readMoment(limits.min), EARLIEST, type)
  const max = filled(readMoment(limits.max), LATEST, type)
  let near = filled(wanted, EARLIEST, type)
  if (compareMoments(near, max) > 0) near = max
  if (compareMoments(near, min) < 0) near = min

  const moment: Moment = []
  const columns = near.map((part, at): Option[] => {
    const first = compareMoments(moment, min) === 0 ? min[at]! : EARLIEST[at]!
    const limit = compareMoments(moment, max) === 0 ? max[at]! : LATEST[at]!
    const last = Math.max(first, at === 2 ? Math.min(limit, daysOf(moment)) : limit)
    moment.push(Math.max(first, Math.min(part, last)))
    return Array.from({ length: last - first + 1 }, (_, step) => ({
      value: String(first + step),
      label: twoDigits(first + step) + UNITS[at],
    }))
  })
  return { moment, columns }
}
