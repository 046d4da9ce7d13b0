import type { ChartQuery, ChartRow, ChartStats } from '@/api/books/charts'
import { chartColors, colorOfProfit, type ChartColor } from '@/codes/books'
import { compareAmounts, type Amount } from '@/utils/money'

/** What the head of a chart stands on. Year and month are today's numbers until a pick, and texts after it. */
export interface ChartChoice {
  year: string | number
  month: string | number
  picked: boolean
  catalogTyp: string
  body: NonNullable<ChartQuery['body']>
}

export interface ChartTotal {
  caption: string
  value?: Amount
  color: ChartColor
  /** Of cars, not of money. */
  count?: boolean
  maxLength?: number
}

interface ChartKind {
  title: string
  screen: string
  period: 'year' | 'month'
  select?: 'catalogTyp' | 'body'
  /** Of the period picker. */
  label(choice: ChartChoice): string
  /** Beside `iconType` and `year`. The back end is sent the empty ones too. */
  fields(choice: ChartChoice): Partial<ChartQuery>
  totals(stats: ChartStats): ChartTotal[]
  rows?(rows: ChartRow[], choice: ChartChoice): ChartRow[]
}

const { income, expense, balance } = chartColors
const dashed = ({ year, month }: ChartChoice) => `${year}-${month}`

const shares = (caption: string, color: ChartColor) =>
  ({
    period: 'month',
    label: dashed,
    totals: ({ totalAmt }) => [{ caption, value: totalAmt, color }],
    rows: (rows) => [...rows].sort((a, b) => compareAmounts(b.totalAmt, a.totalAmt)),
  }) satisfies Partial<ChartKind>
const spent = shares('总支出', expense)
const earned = shares('总收入', income)

const byItem = {
  screen: 'chartDetail',
  select: 'catalogTyp',
  fields: ({ month, catalogTyp }) => ({ month, catalogTyp }),
} satisfies Partial<ChartKind>
const byMode = {
  screen: 'chartDetailpay',
  fields: ({ month }) => ({ month, feeType: '' }),
} satisfies Partial<ChartKind>

const journalTotals = (stats: ChartStats, maxLength?: number): ChartTotal[] => [
  { caption: '结余', value: stats.totalAmt, color: balance, maxLength },
  { caption: '总支出', value: stats.totalPayAmt, color: expense, maxLength },
  { caption: '总收入', value: stats.totalIncomeAmt, color: income, maxLength },
]

export type IconType = '01' | '02' | '03' | '04' | '05' | '06' | '07'

/** In the order of the menu. */
export const chartKinds: Record<IconType, ChartKind> = {
  '01': { title: '分类支出', ...byItem, ...spent },
  '02': { title: '分类收入', ...byItem, ...earned },
  '03': {
    title: '车辆销量及利润',
    screen: 'chartDetailCar',
    period: 'year',
    label: ({ year }) => String(year),
    fields: () => ({ feeType: '', month: '' }),
    totals: ({ saleNum, totalAmt }) => [
      { caption: '总销量', value: saleNum, color: balance, count: true },
      { caption: '总利润', value: totalAmt, color: colorOfProfit(totalAmt) },
    ],
  },
  '04': {
    title: '月流水统计',
    screen: 'chartDetailYear',
    period: 'year',
    select: 'body',
    label: ({ year, picked }) => (picked ? String(year) : `${year}年`),
    fields: ({ body, picked }) => ({ feeType: '', body, ...(!picked && { month: '' }) }),
    totals: (stats) => journalTotals(stats, 11),
    rows: (rows, { year }) => rows.map((row) => ({ ...row, year })),
  },
  '05': {
    title: '日流水统计',
    screen: 'chartDetailMonth',
    period: 'month',
    select: 'body',
    label: (choice) => (choice.picked ? dashed(choice) : `${choice.year}年${choice.month}月`),
    fields: ({ month, body }) => ({ feeType: '', month, body }),
    totals: journalTotals,
  },
  '06': { title: '付款方式对比', ...byMode, ...spent },
  '07': { title: '收款方式对比', ...byMode, ...earned },
}

export const chartQuery = (iconType: IconType, choice: ChartChoice): ChartQuery => ({
  iconType,
  year: choice.year,
  ...chartKinds[iconType].fields(choice),
})
