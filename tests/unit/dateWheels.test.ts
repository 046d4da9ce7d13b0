/*
 * Checks the date picker's arithmetic, from a text read by readMoment through dateWheels, which
 * fits it to the limits and builds the columns, to the text written by writeMoment.
 */
import { expect, test } from 'vitest'
import { dateWheels, readMoment, writeMoment, type DateType } from '@/components/car-date/moments'

// A day beyond its month moves to the last one, so 02-31 becomes 02-29 in 2024. A coarse limit
// covers its whole span: a maximum of 2023-02 ends on the 28th, and one of 2024-01-31 still admits
// 22:10.
test.each<[string, DateType, { min?: string; max?: string }, string]>([
  ['2024-02-31', 'date', {}, '2024-02-29'],
  ['2023-02-31', 'date', {}, '2023-02-28'],
  ['20460131', 'date', {}, '2046-01-31'],
  ['1966-3-5 08:05:00', 'date', {}, '1966-03-05'],
  ['2024-01-31', 'datetime', {}, '2024-01-31 00:00:00'],
  ['2022-03', 'month', { min: '2022-11' }, '2022-11'],
  ['2051-01', 'month', { max: '2050-11' }, '2050-11'],
  ['2024-06-01', 'date', { max: '2023-02' }, '2023-02-28'],
  ['2024-01-31 22:10:00', 'datetime', { max: '2024-01-31' }, '2024-01-31 22:10:00'],
  ['2024-01-31 09:00:00', 'datetime', { max: '2024-01-31 08:05:07' }, '2024-01-31 08:05:07'],
  ['2019-05-05', 'year', { min: '2022', max: '2050' }, '2022'],
])('%s as %s within %j stands on %s', (wanted, type, limits, shown) => {
  expect(writeMoment(dateWheels(readMoment(wanted), type, limits).moment)).toBe(shown)
})

test.each([
  ['2022-11-20', ['2022年 2024年', '11月 12月', '15日 30日']],
  ['2023-11-20', ['2022年 2024年', '01月 12月', '01日 30日']],
  ['2024-02-01', ['2022年 2024年', '01月 03月', '01日 29日']],
  ['2024-03-01', ['2022年 2024年', '01月 03月', '01日 10日']],
])('at %s a limit shortens only the wheels that touch it', (wanted, spans) => {
  // The 15th bounds the days in 2022-11 alone, and the 10th in 2024-03 alone; February 2024 keeps
  // all 29.
  const { columns } = dateWheels(readMoment(wanted), 'date', { min: '2022-11-15', max: '2024-03-10' })
  expect(columns.map((column) => `${column[0]!.label} ${column.at(-1)!.label}`)).toEqual(spans)
})
