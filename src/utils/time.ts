import dayjs from 'dayjs'

/** In place of an end date: there is no end. */
export const LONG_TERM = '长期'

/** "20240131", also as a number, as "2024-01-31". */
export function formatTime(value: string | number): string
export function formatTime(value: string | number | null | undefined): string | null | undefined
export function formatTime(value: string | number | null | undefined) {
  const text = typeof value === 'number' ? String(value) : value
  if (text === '无') return ''
  return text && `${text.slice(0, 4)}-${text.slice(4, 6)}-${text.slice(6, 8)}`
}

function readTime(value: string | number | Date) {
  if (value instanceof Date) return dayjs(value)
  const count = /^(?:\/Date\()?(\d{10,13})(?:\)\/)?$/.exec(String(value))?.[1]
  if (!count) return dayjs(String(value))
  return dayjs(Number(count) * (count.length === 10 ? 1000 : 1))
}

const placeholders = { y: 'YYYY', m: 'MM', d: 'DD', h: 'HH', mi: 'mm', s: 'ss' }

/** A time of the server (text, seconds or milliseconds) as text; one that can't be read shows nothing. */
export function parseTime(value: string | number | Date | null | undefined, pattern = '{y}-{m}-{d} {h}:{mi}:{s}') {
  const time = value ? readTime(value) : undefined
  if (!time?.isValid()) return ''
  return pattern.replace(/{(y|mi|m|d|h|s)}/g, (_, name: keyof typeof placeholders) => time.format(placeholders[name]))
}

/** Hours, however many, minutes and seconds until a time of the server; zeros once it is past or can't be read. */
export function timeUntil(end: string | null | undefined, now: number) {
  const seconds = Math.max(0, dayjs(parseTime(end)).diff(now, 'second') || 0)
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor)
}

/** Now, by default in the form that the date and time pickers use. */
export const dateTime = (pattern = 'yyyy-MM-dd HH:mm:ss') =>
  dayjs().format(pattern.replace('yyyy', 'YYYY').replace('dd', 'DD'))
