/*
 * Lists the orders that a company has paid for, applies for an invoice over chosen ones, and shows
 * or cancels past applications. The chosen orders go as `ordList` first to `queryCompInvoiceInfo`,
 * which answers with what can be filled in beforehand, and then with the finished form to
 * `invoiceApply`. Nothing is kept between the calls, so the caller carries the list from one to
 * the next.
 */
import type { Amount } from '@/utils/money'
import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** A service order that the company has paid for. */
export interface ChargeOrder {
  orderNo?: string
  ordTyp?: string
  subType?: string
  finTime?: string
  /** The uses bought with a basic-service order. */
  resourcePack?: number
  ordAmt?: Amount
  userName?: string
  payName?: string
}

/** What the back end knows of the buyer and of the chosen orders. */
export interface InvoicePrefill {
  compName: string
  socialCreditCode: string
  openAccName: string
  accountNo: string
  detailAddress: string
  compPhone: string
  emailAddress: string
  invoiceContent: string
  invoiceAmount: Amount
}

export interface InvoiceApplyRecord extends InvoicePrefill {
  invoiceCategory: string
  headType: string
  remarks: string
  ordList: string[]
}

/**
 * `Partial` loosens the application's own fields too, and the list and the detail query share this
 * type, so a reader must allow for a missing `ordList` or `detailList`.
 */
export interface InvoiceRecord extends Partial<InvoiceApplyRecord> {
  id?: Id
  applyNo?: string
  applyTime?: string
  invoiceStatus?: string
  ordNum?: number
  detailList?: ChargeOrder[]
}

export const queryPayOrderList = (query: PageQuery & { ordTyp: string }) =>
  get<PageResult<ChargeOrder> | null>('/order/invoiceApply/chargeQueryPage', query)

/**
 * The answer may be null or lack fields, while `InvoiceApplyRecord` requires all of its own, so a
 * form needs defaults for the gaps.
 */
export const queryCompInvoiceInfo = (data: { ordList: string[] }) =>
  post<Partial<InvoicePrefill> | null>('/order/invoiceApply/chargeDetail', data)

export const invoiceApply = (data: InvoiceApplyRecord) =>
  post<{ id?: Id } | null>('/order/invoiceApply/insertInvoiceApply', data)

export const queryInvoiceRecordList = (query: PageQuery) =>
  get<PageResult<InvoiceRecord> | null>('/order/invoiceApply/invoiceRecordList', query)

export const queryInvoiceRecordDetail = (data: { id?: Id }) =>
  post<InvoiceRecord | null>('/order/invoiceApply/invoiceRecordDetail', data)

/**
 * Takes the `applyNo` of a record, not the `id` by which its detail is fetched.
 */
export const invoiceCancellation = (data: { applyNo?: string }) => post('/order/invoiceApply/invoiceCancellation', data)
