import { compareAmounts, fromCents, money, toCents, type Amount } from './money'

const MAGNITUDES = ['百', '千', '万', '十万', '百万', '千万', '亿', '十亿', '百亿', '千亿']
const MAX_KEYED_LENGTH = 11

export const NO_AMOUNT = '金额格式有误，请核对'

/** The `pattern` of every amount that is typed; a price may be 0. */
export const AMOUNT = [/^\d+(\.\d{0,2})?$/, NO_AMOUNT] as const

/** As the back end may send it: "12.3800" is "12.38". */
export const withoutZeros = (text: string) => text.replace(/(\.\d\d)0+$/, '$1')

export const KEYPAD_KEYS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0', 'backspace'] as const
export type KeypadKey = (typeof KEYPAD_KEYS)[number]

/** The word that shows a zero too many at a glance: 119500 is 十万. Nothing under 3 digits or over 12. */
export function magnitudeOf(amount: Amount | null | undefined) {
  const [whole = ''] = String(amount ?? '').split('.')
  return MAGNITUDES[whole.replace(/\D/g, '').length - 3] ?? ''
}

/** Without the sign, thousands commas and wide characters that a copied amount brings: "¥1,234。5" is "1234.5". */
export function plainAmount(written: string) {
  const text = written
    .normalize('NFKC')
    .replaceAll('。', '.')
    .replace(/^[\s¥]+|[\s元]+$/g, '')
  // While it is typed, 1,234,567 has lost its first comma when the second one comes.
  return text.replace(/^[1-9]\d*(,\d{3})+(?![\d,])/, (whole) => whole.replaceAll(',', ''))
}

/** What a field keeps of a typed text: all but further decimals. Without its comma "300,50" would be 30050. */
export const typedAmount = (written: string) => plainAmount(written).replace(/^(\d*\.\d\d)\d+$/, '$1')

/** A text that the keys of the keypad could have made. */
export const isKeyed = (text: string) => AMOUNT[0].test(text)

/** What a field holds, in thousands. Anything that a form would refuse, such as "12.385", stands as it is. */
export const heldAmount = (held: Amount) =>
  isKeyed(withoutZeros(String(held)).replace(/^-/, '')) ? money(held) : String(held)

/** The text that the keypad starts from. It is never another number: what is no amount is there to be corrected. */
export function keypadStart(amount: Amount | null | undefined) {
  // At 15 digits the noise of binary fractions is gone.
  const text = plainAmount(String(typeof amount === 'number' ? Number(amount.toPrecision(15)) : (amount ?? '')))
  if (!/^\d*(\.\d{0,2}0*)?$/.test(text)) return text
  if (!toCents(text)) return '0'
  return isKeyed(text) ? text : fromCents(toCents(text))
}

/** A comma comes from a laptop's keyboard. It stays until it proves to part thousands. */
export function pressKey(text: string, key: KeypadKey | ',') {
  if (key === 'backspace') return text.slice(0, -1) || '0'
  if (text.length >= MAX_KEYED_LENGTH) return text
  if (text === '0' && key !== '.' && key !== ',') return key
  const next = plainAmount(text + key)
  return isKeyed(next) || next.includes(',') ? next : text
}

/** Why a figure falls away, where the keypad would else seem dead. */
export function fullness(text: string) {
  if (text.length >= MAX_KEYED_LENGTH) return `最多输入${MAX_KEYED_LENGTH}位`
  return /\.\d\d/.test(text) ? '最多两位小数，可先删除' : ''
}

/** An empty limit, or 0, is no limit. */
export const isLimit = (limit: Amount | null | undefined) => toCents(limit) !== 0

export const exceeds = (amount: Amount, limit: Amount | null | undefined) =>
  isLimit(limit) && compareAmounts(amount, limit) > 0
