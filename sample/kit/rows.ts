import type { Id } from '@/utils/request'

type Value = string | number | null | undefined

/** Ids come as numbers and as text; an absent one equals nothing. */
export const same = (a: Value, b: Value) => (a ?? '') !== '' && String(a) === String(b)
export const withId = <T extends { id: Id }>(rows: T[], id: Value) => rows.find((row) => same(id, row.id))
export const inTurn = <T>(choices: T[], at: number) => choices[at % choices.length]!

// The conditions of a list's query. One that is empty holds for every row.

export const is = (wanted: Value, value: Value) => !wanted || same(wanted, value)

export const among = (wanted: Id[] | null | undefined, ...values: Value[]) =>
  (wanted ?? []).every((code) => code === 'ALL') || wanted!.some((code) => values.some((value) => is(code, value)))

const plain = (text: Value) => `${text ?? ''}`.replaceAll(' ', '').toLowerCase()
export const mentions = (words: Value, ...texts: Value[]) => texts.some((text) => plain(text).includes(plain(words)))

/** Numbers and dates alike; a row without the value is outside every range. */
export function within(value: Value, start?: Value, end?: Value) {
  if (!start && !end) return true
  return (value ?? '') !== '' && (!start || compare(value, start) >= 0) && (!end || compare(value, end) <= 0)
}

export function compare(a: Value, b: Value) {
  const difference = Number(a ?? '') - Number(b ?? '')
  return Number.isNaN(difference) ? `${a ?? ''}`.localeCompare(`${b ?? ''}`) : difference
}
