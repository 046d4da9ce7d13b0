import type { PaySubOrder } from '@/api/payments/orders'
import type { FeeInvoiceInfo } from '@/api/recognition'
import type { Amount } from '@/utils/money'
import { get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { DuplicateFeeWarning, ExpFeeItem, FeeApply, FeeApplyInfo } from './records'

// Claims and their payments. Reading an invoice's file, `feeOcrInvoice`, stands with the other readings.

export interface FeeApplyQuery extends PageQuery {
  ordTaskType: '90'
  category?: string
  vinNoOrdNoOrCarBrand?: string
  /** Asks for one row. */
  taskBatchNo?: string
}

export interface FeeApplyRow {
  taskBatchNo?: string
  ordTaskId?: string
  procInsId?: string
  /** The names of its fees in one line. */
  feeNmStr?: string
  feeTyp?: string
  carOrderNo?: string
  carBrand?: string
  carNum?: number
  carPicUrlList?: string[] | null
  taskBatchAmt?: Amount
  feeItemNum?: number
  currNodeAuditUsers?: string
  createTime?: string
  feeStatus?: string
}

export interface FeeApplySums {
  feeApplySumAmt?: Amount
  feeApplySumAmtWan?: Amount
}

/** Any of these names a claim. */
export interface FeeApplyKey {
  ordTaskId?: string
  feeBatchNo?: string
  flowInstanceId?: string
  flowTaskId?: string
}

export interface PaidFeeItem extends ExpFeeItem {
  feeNickName?: string
}

export interface SellOtherFee {
  feeId?: Id
  feeNm?: string
  feeAmt?: Amount
}

export const ordFeeApplyPageList = (query: FeeApplyQuery) =>
  get<PageResult<FeeApplyRow>>('/mngApp/ordFeeApply/pageList', query)
export const qryFeeApplySumInfo = (data: FeeApplyQuery) =>
  post<FeeApplySums | null>('/mngApp/ordFeeApply/qryFeeApplySumInfo', data)
export const ordFeeApplyDetail = (data: FeeApplyKey) => post<FeeApply | null>('/mngApp/ordFeeApply/detail', data)
export const detailByBatchNo = (data: { feeBatchNo: string }) =>
  post<FeeApply | null>('/pc/ordFeeApply/detail/byBatchNo', data)

export const feeApproveAudit = (data: object) => post('/order/mngApp/feeApprove/audit', data)
export const feeApproveDetail = (data: object) => post<unknown>('/order/mngApp/feeApprove/detailNew', data)

export const feeItemApplyWarn = (data: { feeApplyInfoList: FeeApplyInfo[] }) =>
  post<DuplicateFeeWarning | null>('/qelt/mng/feeItemApplyWarn', data)
export const feeItemWarnAuditWarn = (data: { taskBatchNo: string }) =>
  post<DuplicateFeeWarning | null>('/mngApp/feeItemWarn/auditWarn', data)
export const feeItemWarnPayWarn = (data: { paySubOrdNoList: string[] }) =>
  post<DuplicateFeeWarning | null>('/mngApp/feeItemWarn/payWarn', data)

export const qryInvoiceDetail = (data: { applyNo?: string }) =>
  post<FeeInvoiceInfo | null>('/mngApp/ordFeeApply/qryInvoice/detail', data)
export const invoiceCheck = (data: { applyNo?: string }) => post('/mngApp/ordFeeApply/invoice/check', data)

export const purchaseDetail = (subOrdNo?: string) => get<PaySubOrder | null>(path`/qelt/mng/purchase/${subOrdNo}`)
export const feeItemListQuery = (data: { subOrdNo?: string }) =>
  post<PaidFeeItem[] | null>('/order/mngApp/feeItem/listQuery', data)
export const selectSellOtherFeeList = (query: { carOrderNo?: string }) =>
  get<SellOtherFee[] | null>('/order/OrdFee/selectSellOtherFeeList', query)
