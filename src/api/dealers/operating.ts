import type { Amount } from '@/utils/money'
import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { TradeBodyInfo, TradePersonInfo } from '@/api/eAccounts'
import type { Company, DealerRow } from './company'

export interface OperatingDealerFilter {
  compName: string
  shortName: string
  socialCreditCode: string
  statusList: string[]
  productCodeList: string[]
  /** Who looks after the dealer. */
  salesman: string
  salesmanName: string
  salesmanList: string[]
  /** Who won it. */
  tokerSalesman: string
  tokerSalesmanName: string
  deptId: string
  deptIdList: string[]
  cooperationTermBegin: string
  cooperationTermEnd: string
  /** The same two days without dashes. */
  cooperationTermStBegin: string
  cooperationTermStEnd: string
  firstUsedTimeBegin: string
  firstUsedTimeEnd: string
}

/** `status` and `productCode` are the list's dropdowns, which act beside the filter. */
export type OperatingDealerQuery = OperatingDealerFilter & PageQuery & { status: string; productCode: string }

/** Months are yyyyMM, or empty. */
export interface StatisticsQuery {
  compId?: Id
  startYearMonth: string
  endYearMonth: string
}

type Count = string | number

export interface MerchantStatistics {
  compName?: string
  orderNum?: Count
  chargeOrderNum?: Count
  contractNum?: Count
  elecOrderNum?: Count
  feeNum?: Count
  channelNum?: Count
}

export interface DealerOverview {
  compId?: Id
  compName?: string
  contactName?: string
  contactPhone?: string
  status?: string | number
  ownerAccPropertyList?: string[] | null
  tradingNum?: Count
  traderNum?: Count
  tradingList?: (TradeBodyInfo & { defaultFlg?: string })[] | null
  traderList?: TradePersonInfo[] | null
}

/** Its administrator, unless that is the legal person, stands under `contact*`. */
export interface DealerMaster extends Company {
  contactName?: string
  contactPhone?: string
  contactCardType?: string
  contactCardId?: string
  contactEmail?: string
}

/** A service order that the dealer has paid for. */
export interface Consumption {
  orderNo?: string
  ordTyp?: string
  subType?: string
  ordAmt?: Amount
  finTime?: string
}

interface ConsumptionQuery extends PageQuery {
  compId?: Id
  ordTyp: string
  /** yyyyMM, or empty. */
  startFinTime: string
  endFinTime: string
  status: ''
  phone: ''
}

export const tradeListQuery = (data: OperatingDealerQuery) =>
  post<PageResult<DealerRow>>('/comp/merc/tradeListQuery', data)
export const calculateMerchantData = (data: OperatingDealerQuery | StatisticsQuery) =>
  post<MerchantStatistics | null>('/comp/merc/calculateMerchantData', data)
export const mercManageDetail = (data: { compId?: Id }) =>
  post<DealerOverview | null>('/comp/merc/mercManageDetail', data)
export const tradeDetailQuery = (data: { compId?: Id }) =>
  post<DealerMaster | null>('/comp/merc/tradeDetailQuery', data)
export const mercRecords = (query: ConsumptionQuery) => get<PageResult<Consumption>>('/comp/merc/mercRecords', query)
