import { get, post, type PageQuery, type PageResult } from '@/utils/request'
import type { PaySubOrder } from './orders'

/** Several sub-orders that are paid as one amount. */
export interface BatchPayOrder extends PaySubOrder {
  /** The number of its bank-direct payment, by which that is continued. */
  finCoreBizNo?: string
  recName?: string
}

export interface BatchPayDetailRow extends PaySubOrder {
  /** The number by which its bank-direct proof is asked. */
  payOrdNo?: string
  subStatus?: string
  createTime?: string
}

export interface BatchPayQuery extends PageQuery {
  paySts: string
  /** The payee's name. */
  searchInfo?: string
  payNm?: string
  ordNo?: string
  startHandlerTime?: string
  endHandlerTime?: string
  settleType?: string
}

export const initBatchPay = (data: { ordList: string[] }) =>
  post<Pick<BatchPayOrder, 'ordNo' | 'carOrderNo'> | null>('/manage/vorn/batchPay/initBatchPay', data)
export const batchPayList = (query: BatchPayQuery) =>
  get<PageResult<BatchPayOrder> | null>('/manage/vorn/batchPay/batchPayList', query)
export const batchPayDetails = (data: { ordNo?: string }) =>
  post<BatchPayOrder | null>('/manage/vorn/batchPay/batchPayDetails', data)
export const batchDetailList = (query: PageQuery & { ordNo?: string }) =>
  get<PageResult<BatchPayDetailRow> | null>('/manage/vorn/batchPay/batchDetailList', query)
export const cancelBatchPay = (data: { ordNo?: string }) => post('/manage/vorn/batchPay/cancelBatchPay', data)
export const refuseBatchPay = (data: { ordNo?: string }) => post('/manage/vorn/batchPay/refuseBatchPay', data)
