/*
 * Turns the profit data of a car into what the screens show: labelled figures for a row or a
 * detail, a list price text and three tabs of fee lines. A row reuses the figures of the detail
 * and appends its totals.
 */
import type { CarProfitDetail, CarProfitFeeLine, CarProfitRow } from '@/api/books/profit'
import { isSet, profitOf } from '@/areas/stock/priceFigures'
import { bookColors } from '@/codes/books'
import { fromCents, money, toCents, type Amount } from '@/utils/money'

export interface ProfitFigure {
  label: string
  amount?: Amount
  color?: string
}

/**
 * `profitOf` may answer nothing, and `flatMap` then drops that entry, which leaves the balance
 * alone.
 */
export const headFigures = ({ ordSts, estGroProfitInfo, balAmt }: CarProfitDetail): ProfitFigure[] =>
  [profitOf(ordSts, estGroProfitInfo), { label: '结余', amount: balAmt }].flatMap((figure) => figure ?? [])

/** Unlike the detail, a row without the profit block shows no profit. */
export const rowFigures = (row: CarProfitRow): ProfitFigure[] => [
  ...(row.estGroProfitInfo ? headFigures(row) : [{ label: '结余', amount: row.balAmt }]),
  { label: '总收入', amount: row.incomeAmt, color: bookColors.income },
  { label: '总支出', amount: row.expendAmt, color: bookColors.expense },
]

/**
 * The price is put in as it comes, already in units of 万元: 12.5 reads 销售标价:12.5万元.
 */
export const listPriceText = (networkPrice?: Amount) =>
  isSet(networkPrice) ? `销售标价:${networkPrice}万元` : '未标价'

export interface ProfitTab {
  name: string
  lines: CarProfitFeeLine[]
  color: string
  /** Its lines are entries of the journal. */
  booked: boolean
}

/**
 * The sign that came does not matter: 80 and -80 both become minus 80. The line is copied, so the
 * loaded detail keeps its own amount.
 */
const negative = (line: CarProfitFeeLine) => ({ ...line, feeAmt: fromCents(-Math.abs(toCents(line.feeAmt))) })

/**
 * The order of the tuple is fixed, as its labels tell. The sums in the names come from the car
 * itself and are not added up from the lines.
 */
export const profitTabs = (car: CarProfitDetail): [expenses: ProfitTab, income: ProfitTab, unpaid: ProfitTab] => [
  {
    name: `支出${money(car.expendAmt)}`,
    lines: (car.payCarDetail ?? []).map(negative),
    color: bookColors.expense,
    booked: true,
  },
  { name: `收入${money(car.incomeAmt)}`, lines: car.incomeCarDetail ?? [], color: bookColors.income, booked: true },
  { name: `未打款${money(car.unpaidAmt)}`, lines: car.unpaidFeeDetail ?? [], color: bookColors.income, booked: false },
]
