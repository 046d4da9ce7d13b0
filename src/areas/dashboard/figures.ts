import type { CountItem, Period, SalesmanCost } from '@/api/dashboard/figures'
import { toCents, type Amount } from '@/utils/money'
import { dateTime } from '@/utils/time'

export function today(): Period {
  const date = dateTime('yyyy-MM-dd')
  return { countTyp: 'DAY', startDate: date, endDate: date }
}

/** A figure's value in the pieces and the size (rpx) in which it is set. The number 0 is none; the text "0" is one. */
export function figureValue(value: CountItem['countValue']) {
  if (!value) return undefined
  const text = String(value)
  const [before, after] = text.split('万')
  return { before, after, size: Math.min(36, 360 / text.length) }
}

export const largestCost = (rows: SalesmanCost[]) =>
  Math.max(0, ...rows.map(({ inventoryCostAmt }) => toCents(inventoryCostAmt))) / 100

/** From 0 to 100. */
export const percentOf = (amount: Amount | null | undefined, largest: Amount) =>
  toCents(amount) > 0 ? Math.min(100, (toCents(amount) / toCents(largest)) * 100) : 0
