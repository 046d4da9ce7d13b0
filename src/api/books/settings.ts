/*
 * Reads and writes two kinds of settings: fee items under `/order/feeManage` and settlement
 * periods under `/mng/feeConfig`. For both, a list gives the ids, a detail call takes one of them
 * in its path, and separate calls add and update.
 */
import type { CompFee } from '@/api/lookups'
import { get, path, post, request, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** One entry of the settings; its code decides which screen shows it. */
export interface FeeCatalog {
  id: Id
  feeNm?: string
  catalogTyp?: string
}

export interface MonthSettleConfig {
  id?: Id
  catalogTyp?: string
  /**
   * With 26 and 25 the period needs "ACROSS_MONTH", from the 26th to the 25th of the next month; 1
   * and 28 fit "CURR_MONTH".
   */
  startDay?: number
  endDay?: number
  /** "CURR_MONTH", or "ACROSS_MONTH" where `endDay` lies in the next month. */
  monthSettleTyp?: string
  currMonthPayFlg?: string
  remark?: string | null
  /** The period as the back end words it. */
  monthSettlePeriod?: string
}

/**
 * Gives the page inside an envelope, so the caller checks `isSuccess` and unwraps `data` itself.
 */
export const feeSetList = () =>
  request<{ isSuccess?: boolean; data?: PageResult<FeeCatalog> | null }>({ url: '/order/feeManage/feeSetList' })
export const compFeeDetail = (id: Id | undefined) => get<CompFee | null>(path`/order/feeManage/compFee/${id}`)
export const accountSetInsert = (data: Omit<CompFee, 'id'>) => post('/order/feeManage/accountSetInsert', data)
export const accountSetUpdate = (data: CompFee) => post('/order/feeManage/accountSetUpdate', data)
export const deleteExpenseItem = (data: { id: Id }) => post('/order/feeManage/deleteExpenseItem', data)
/**
 * `object` lets any shape through, so the compiler does not check what is sent here.
 */
export const feeSortItem = (data: object) => post('/order/feeManage/feeSortItem', data)

export const feeConfigList = (query: PageQuery & { catalogTyp?: string }) =>
  get<PageResult<MonthSettleConfig> | null>('/mng/feeConfig/list', query)
export const feeConfigDetail = (id: Id | undefined) => get<MonthSettleConfig | null>(path`/mng/feeConfig/${id}`)
export const feeConfigAdd = (data: MonthSettleConfig) => submit('/mng/feeConfig/add', data)
export const feeConfigUpdate = (data: MonthSettleConfig) => submit('/mng/feeConfig/update', data)
