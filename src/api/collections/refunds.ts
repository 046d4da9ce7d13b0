/*
 * Takes a refund from its application to the money going out. `sellQuickRefundFlow` sends the
 * application, and the lists give records whose `refundNo` the detail, refuse and cancel calls
 * take. A refund is carried out through `sellQuickRefund`, or through `quickRefundByPay`, which
 * answers with the `ordNo` of a pay-out order; `payOrdDetail` and `refusePay` work on that number.
 */
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { CollectionFilter } from './records'

export interface RefundRecord {
  refundNo?: string
  refundAmt?: Amount
  feeNm?: string
  refundMtd?: string
  refundRemark?: string
  auditStatus?: string
  refundStatus?: string
  createBy?: string
  createTime?: string
  refundSuccTime?: string
  /** Number and channel of the collection that is refunded. */
  receBizNo?: string
  recePayType?: string
  /** The payee, as JSON text. */
  recInfoJson?: string
  recInfoRespVos?: FileSlot[] | null
  qeltFileRespVo?: FileSlot[] | null
  stdFinPayRspVoList?: { ordNo?: string; payAmount?: Amount; paySts?: string; feeType?: string }[] | null
}

/** The form's values, with what its pickers hand back. */
export interface RefundApplication {
  id?: Id
  bizNo?: string
  feeTyp?: string
  carOrderNo?: string
  /**
   * Text as the form holds it, whereas `RefundRecord` has an `Amount`.
   */
  refundAmt?: string
  feeNm?: string
  /** The fee item's id. */
  feeItem?: Id
  refundRemark?: string
  refundNm?: string
  recInfoJson?: string
  /**
   * The attachments in submit form; the next field holds them in shown form, so a change to the
   * files concerns both.
   */
  qeltFileDtoList?: FileSlotSubmit[]
  qeltFileDtoListVos?: FileSlot[]
}

/** The pay-out order of a refund by payment. */
export interface RefundPayOrder {
  ordNo?: string
  traderId?: Id
  traderNm?: string
  feeNm?: string
  payAmount?: Amount
  paymentType?: string
  createBy?: string
  createTime?: string
  /**
   * The object may be null and each of its keys missing, so every text read from it needs a
   * fallback.
   */
  recipientInfo?: Partial<Record<'recName' | 'acctNo' | 'acctBnk' | 'recAcctInfoType' | 'recAcctType', string>> | null
  paySts?: string
  payMode?: string
  offlinePayforType?: Id
  paymentTime?: string
  handleRemark?: string
  qeltFileDtoList?: FileSlot[] | null
  accNo?: string
  recAcctType?: string
}

/**
 * The number is optional so that a record's own `refundNo` fits without a cast; a missing one
 * therefore compiles too.
 */
type OfRefund = { refundNo?: string }

export const queryWaitRefundOrdList = (data: PageQuery & CollectionFilter) =>
  post<PageResult<RefundRecord>>('/manage/vorn/standard/queryWaitRefundOrdList', data)
/** Those of one child collection. */
export const refundList = (data: { id?: Id }) => post<RefundRecord[] | null>('/manage/vorn/standard/refundList', data)
export const queryWaitRefundOrdDetail = (data: OfRefund) =>
  post<RefundRecord | null>('/manage/vorn/standard/queryWaitRefundOrdDetail', data)
export const refuseQuickRefund = (data: OfRefund) => post('/manage/vorn/standard/refuseQuickRefund', data)
export const cancelRefund = (data: OfRefund) => post('/manage/vorn/standard/cancelRefund', data)

// These two give the whole answer: only the code "000000" means that it was done.
export const sellQuickRefundFlow = (data: RefundApplication) =>
  submit('/manage/vorn/standard/sellQuickRefundFlow', data)
/**
 * This route is bound to the method '01'; the route by payment names a `paymentType` instead.
 */
export const sellQuickRefund = (data: OfRefund & { refundMtd: '01'; bizNo?: string }) =>
  submit('/manage/vorn/standard/sellQuickRefund', data)

/**
 * The answer may be null or lack its `ordNo`, so check for it before opening the pay-out order.
 */
export const quickRefundByPay = (data: OfRefund & { bizNo?: string; paymentType: string }) =>
  post<{ ordNo?: string } | null>('/manage/vorn/standard/quickRefundByPay', data)
export const payOrdDetail = (data: { ordNo?: string }) =>
  post<RefundPayOrder | null>('/manage/vorn/standard/payOrdDetail', data)
/**
 * Keyed by the pay-out order's number, not by `refundNo`.
 */
export const refusePay = (data: { ordNo?: string }) => post('/manage/vorn/standard/refusePay', data)
