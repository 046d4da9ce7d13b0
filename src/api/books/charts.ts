import type { Amount } from '@/utils/money'
import { post, type Id } from '@/utils/request'

export interface ChartQuery {
  /** The kind of chart, "01" to "07". It decides which of the other fields are sent. */
  iconType: string
  year: string | number
  month?: string | number
  catalogTyp?: string
  feeType?: string
  /** "ALL", or one trading partner. */
  body?: Id
}

/** A fee item, a mode, a month or a day: each kind of chart fills its own fields. */
export interface ChartRow {
  feeNm?: string
  totalAmt?: Amount
  /** 0 to 100. */
  proportion?: Amount
  startDate?: string
  endDate?: string
  custFeeId?: Id
  cateType?: string
  year?: string | number
  month?: string | number
  day?: string | number
  salesNum?: number
  balance?: Amount
  totalIncome?: Amount
  totalPay?: Amount
}

export interface ChartStats {
  totalAmt?: Amount
  totalIncomeAmt?: Amount
  totalPayAmt?: Amount
  saleNum?: number
  feeList?: ChartRow[] | null
}

export const iconDetails = (data: ChartQuery) => post<ChartStats | null>('/order/feeManage/iconDetails', data)
