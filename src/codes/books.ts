import { toCents, type Amount } from '@/utils/money'
import { codeTable } from './codeTable'

export const directions = codeTable([
  ['INCOME', '收入'],
  ['PAY', '支出'],
])

export const catalogues = codeTable([
  ['CAR_FEE', '车辆费用'],
  ['DAILY_FEE', '日常费用'],
])

/** As a journal row names them. */
export const catalogueNames = codeTable([
  ['CAR_FEE', '车辆费用项'],
  ['DAILY_FEE', '日常费用项'],
  ['PAY_FEE', '付款方式'],
])

export const periods = codeTable([
  ['D', '今日'],
  ['M', '本月'],
  ['Y', '本年'],
])

/** An amount in the books has no sign: its colour tells the direction. Profits go with income, losses with expense. */
export const bookColors = { income: 'var(--red)', expense: 'var(--green)', balance: 'var(--text)' }

export const colorOfDirection = (feeTyp?: string) => (feeTyp === 'INCOME' ? bookColors.income : bookColors.expense)

/** The fee codes of transfer and broker settlements, whose income and expense name each other. */
export const hasRelatedEntry = (feeCode = '') =>
  ['TRANSFER_SE_IN', 'BROKER_SE_IN', 'TRANSFER_SE_PAY', 'BROKER_SE_PAY'].includes(feeCode)

/** By direction: the catalogue of its modes, and the kinds of account that it may name. Only income comes by POS. */
export const waysOfMoney: Partial<Record<string, { modes: string; accountKinds: string[] }>> = {
  INCOME: { modes: 'COLLECTION_FEE', accountKinds: ['02', '03', '04', '05', '06'] },
  PAY: { modes: 'PAY_FEE', accountKinds: ['03', '04', '05', '06'] },
}

/** Of a chart's figures, and of their bars. */
export const chartColors = {
  income: { text: bookColors.income, bar: bookColors.income },
  expense: { text: bookColors.expense, bar: 'var(--green-fill)' },
  balance: { text: '#2979ff', bar: '#2979ff' },
}
export type ChartColor = (typeof chartColors)['income']

export const colorOfProfit = (profit?: Amount) => (toCents(profit) < 0 ? chartColors.expense : chartColors.income)

/** The settings catalogue that holds the period of the monthly settlement. */
export const MONTH_SETTLE_TIME = 'MONTH_SETTLE_TIME'

/** Where that period ends. */
export const settleSpans = codeTable([
  ['CURR_MONTH', '到 当月'],
  ['ACROSS_MONTH', '到 次月'],
])

/** The back end turns these into dates. */
export const createTimeList = [
  { text: '全部', value: 'ALL' },
  { text: '本年', value: 'YEAR' },
  { text: '本月', value: 'MONTH' },
  { text: '近一年', value: 'PAST_YEAR' },
  { text: '近一月', value: 'PAST_MONTH' },
]

export const incomeStatuses = codeTable([
  ['Y', '已确认', 'status-success-border'],
  ['S', '待确认', 'status-warning-border'],
  ['N', '未完成', 'status-primary-border'],
])

/** Those that the list of incomes can be narrowed to. */
export const statusClass = { options: incomeStatuses.options.filter(({ value }) => value !== 'N') }
