import dayjs from 'dayjs'
import { readMoment, writeMoment } from '@/components/car-date/moments'
import { controlOf, type DesignerField } from './fields'

const TOKENS = /yyyy|MM|dd|DD|HH|mm|ss/g
/** The place of each token in a moment. */
const places: Record<string, number> = { yyyy: 0, MM: 1, dd: 2, DD: 2, HH: 3, mm: 4, ss: 5 }
const FIRST_TIME_PLACE = 3
const YEAR_START = [0, 1, 1, 0, 0, 0]

export const formatOf = (field: DesignerField) =>
  field.format || (controlOf(field) === 'time' ? 'yyyy年MM月DD日 HH时mm分ss秒' : 'yyyy年MM月DD日')

/**
 * A stored date as the pickers take it, or null. Its numbers are taken in the order of the format, whatever stands
 * between them, and its time may be missing.
 */
export function readDate(stored: unknown, format: string) {
  const moment = [dayjs().year(), ...YEAR_START.slice(1)]
  let rest = String(stored)
  for (const [at, { 0: token, index }] of [...format.matchAll(TOKENS)].entries()) {
    // In a format like yyyyMMdd only its width tells where a number ends.
    const abuts = format.slice(index + token.length).search(TOKENS) === 0
    const [taken, digits] = new RegExp(`^\\D*(\\d${abuts ? `{${token.length}}` : '+'})`).exec(rest) ?? []
    if (!taken && (at === 0 || places[token]! < FIRST_TIME_PLACE)) return null
    moment[places[token]!] = Number(digits ?? 0)
    rest = rest.slice(taken?.length)
  }
  const text = writeMoment(moment)
  // The 30th of February would come back as a day in March.
  return dayjs(text).format('YYYY-MM-DD HH:mm:ss') === text ? text : null
}

/** What a picker gave, in the form in which it is stored. */
export function writeDate(picked: unknown, format: string) {
  const moment = readMoment(String(picked))
  return format.replace(TOKENS, (token) =>
    String(moment[places[token]!] ?? YEAR_START[places[token]!]).padStart(2, '0'),
  )
}
