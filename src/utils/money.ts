export type Amount = string | number
type MaybeAmount = Amount | null | undefined

/** Sign, whole digits and two decimals, cut and not rounded; nothing for what is no plain decimal. */
function digitsOf(value: MaybeAmount) {
  // At 15 digits the noise of binary fractions is gone: 0.1 + 0.7 is 0.8.
  const text = typeof value === 'number' ? String(Number(value.toPrecision(15))) : (value ?? '')
  const match = /^(\d*)(?:\.(\d*))?$/.exec(text.replaceAll('-', ''))
  if (!match) return { sign: '', whole: '0', decimals: '00' }
  return { sign: text.includes('-') ? '-' : '', whole: match[1] || '0', decimals: `${match[2] ?? ''}00`.slice(0, 2) }
}

/** For showing only: 1234.567 is "1,234.56". */
export function money(value: MaybeAmount) {
  const { sign, whole, decimals } = digitsOf(value)
  return `${sign}${whole.replace(/\B(?=(\d{3})+$)/g, ',')}.${decimals}`
}

/** Whole cents; what is absent or no amount counts as 0. */
export function toCents(value: MaybeAmount) {
  const { sign, whole, decimals } = digitsOf(value)
  return Number(sign + whole + decimals) || 0
}

/** The plain text of an amount, as the back end takes it: "1234.50". */
export function fromCents(cents: number) {
  const digits = String(Math.abs(cents)).padStart(3, '0')
  return `${cents < 0 ? '-' : ''}${digits.slice(0, -2)}.${digits.slice(-2)}`
}

export const sumAmounts = (amounts: MaybeAmount[]) =>
  fromCents(amounts.reduce<number>((sum, amount) => sum + toCents(amount), 0))

export const subtractAmounts = (from: MaybeAmount, amount: MaybeAmount) => fromCents(toCents(from) - toCents(amount))

/** -1, 0 or 1 as `a` is below, equal to or above `b`. */
export const compareAmounts = (a: MaybeAmount, b: MaybeAmount) => Math.sign(toCents(a) - toCents(b))
