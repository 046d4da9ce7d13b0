// Lengths are in rpx.
import type { ChartRow } from '@/api/books/charts'
import { chartColors, colorOfProfit, type ChartColor } from '@/codes/books'
import type { Amount } from '@/utils/money'

interface Bar {
  name: string
  value?: Amount
  /** Makes the value a count. */
  unit?: string
  color: ChartColor
  start: number
  length: number
}

export interface Trend {
  /** Where the zero axis stands. */
  maxLeftWidth: number
  barsOf(row: ChartRow): Bar[]
}

const numberOf = (value?: Amount) => Number(value) || 0

/** Shares `maxWidth` between the largest value, right of the axis, and the largest loss, left of it. */
function scaleOf(values: (Amount | undefined)[], maxWidth: number) {
  const numbers = values.map(numberOf)
  const loss = Math.min(0, ...numbers)
  const plottingScale = (Math.max(0, ...numbers) - loss) / maxWidth
  const usable = Number.isFinite(plottingScale) && plottingScale > 0
  // Without the noise of binary fractions, which rounding up would turn into a whole unit.
  const lengthOf = (value?: Amount) => (usable ? Number((Math.abs(numberOf(value)) / plottingScale).toFixed(6)) : 0)
  const maxLeftWidth = lengthOf(loss)

  /** A loss runs up to the axis, or by `overlap` beyond it. */
  const place = (value?: Amount, length = lengthOf(value), overlap = 0) => ({
    value,
    start: numberOf(value) < 0 ? maxLeftWidth - length + overlap : maxLeftWidth,
    length,
  })
  return { maxLeftWidth, lengthOf, place }
}

export function journalTrend(rows: ChartRow[], maxWidth: number): Trend {
  const amounts = rows.flatMap(({ totalIncome, totalPay, totalAmt }) => [totalIncome, totalPay, totalAmt])
  const { maxLeftWidth, lengthOf, place } = scaleOf(amounts, maxWidth)
  return {
    maxLeftWidth,
    barsOf: ({ totalIncome, totalPay, totalAmt }) => [
      { name: '收入', color: chartColors.income, ...place(totalIncome) },
      { name: '支出', color: chartColors.expense, ...place(totalPay) },
      { name: '结余', color: chartColors.balance, ...place(totalAmt, Math.ceil(lengthOf(totalAmt)), 1) },
    ],
  }
}

export function salesTrend(rows: ChartRow[], maxWidth: number): Trend {
  const [balances, counts] = [rows.map((row) => row.balance), rows.map((row) => row.salesNum)]
  const { maxLeftWidth, place } = scaleOf(balances, maxWidth)
  const maxRightWidth = maxWidth - maxLeftWidth
  const cars = scaleOf(counts, maxRightWidth)
  return {
    maxLeftWidth,
    barsOf: ({ salesNum, balance }) => [
      { name: '销量', unit: '台', color: chartColors.balance, ...place(salesNum, cars.lengthOf(salesNum)) },
      { name: '利润', color: colorOfProfit(balance), ...place(balance) },
    ],
  }
}
