/*
 * Carries a collection from its creation to its confirmation or cancellation. `createOtherOrder`
 * answers with an `id`, which `quickReceDetails` takes in its path, while `qkReceDetails` looks a
 * record up by `bizNo`. Lists and details share `CollectionRecord`, and the confirmation is cut
 * from it, so a change to that type reaches nearly every call here.
 */
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, path, post, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** A collection, one of its parts (a child), or a pay-back. */
export interface CollectionRecord {
  /**
   * One type serves collections, parts and pay-backs, so each field is optional, even `id`; check
   * a field before relying on it.
   */
  id?: Id
  bizNo?: string
  payType?: string
  modTyp?: string
  feeTyp?: string
  feeName?: string
  totalAmount?: Amount
  receAmount?: Amount
  /** Still to collect. */
  incomeAmt?: Amount
  /** Waiting for confirmation. */
  confirmAmt?: Amount
  sts?: string
  /** "N": no refund may be started. */
  refundSts?: string
  carOrderNo?: string
  carBrand?: string
  vinNo?: string
  leftFrontPic?: string
  hasOrdFlag?: string
  /** The company's receiving body. */
  payeeId?: Id
  payeeName?: string
  receAccNm?: string
  posMercNo?: string
  posName?: string
  applyName?: string
  createTime?: string
  finTime?: string
  updateTime?: string
  supplyStatus?: string
  payRemarks?: string
  qeltFileDtoList?: FileSlot[] | null
  paymentTime?: string
  offlinePayType?: Id
  handleNm?: string
  cancelReason?: string
  largeDetail?: LargeDetail | null
  /**
   * A part is typed with these three fields alone. The list may also be missing or null.
   */
  receChildren?: Pick<CollectionRecord, 'id' | 'receAmount' | 'sts'>[] | null
}

/** The e-account that a customer transfers to. It is usable with a `largePaymentNo`. */
export interface LargeDetail {
  largePaymentNo?: string
  recvBankAcctName?: string
  bankName?: string
  /** The bank's number. */
  brandNo?: string
  expiredAt?: string
}

/**
 * Holds neither paging, categories nor search text, because the list of waiting refunds takes this
 * filter without the last two. A field added here becomes required in both queries.
 */
export interface CollectionFilter {
  stsList: string[]
  modTypList: string[]
  supplyStatusList: string[]
  relatedContractFlgList: string[]
  startTotalAmount: string
  endTotalAmount: string
  carBrand: string
  vinNo: string
  startCrateTime: string
  endCreateTime: string
  startFinTime: string
  endFinTime: string
  startMileage: string
  endMileage: string
}

type Categories = { categoryList: string[] }
export type CollectionQuery = PageQuery & Categories & CollectionFilter & { carInfo: string }

export interface NewCollection {
  /**
   * The amount goes out as text, while `CollectionRecord` reads its amounts as `Amount`.
   */
  payAmount?: string
  payeeId?: Id
  feeTyp?: string
  carBrand?: string | null
  carOrderNo?: string | null
  vinNo?: string | null
  traderName?: string | null
  traderTyp?: string | null
  feeNm?: string | null
  feeId?: Id | null
  payRemarks?: string
}

/**
 * Picked from the record, so names and types stay in step with it. All three fields stay optional,
 * and the compiler accepts a confirmation without an `id`.
 */
export type Confirmation = Pick<CollectionRecord, 'id' | 'paymentTime' | 'offlinePayType'>

/** With a `bizNo` alone, the first row is the collection of that number. */
export const quickReceList = (data: CollectionQuery | { bizNo: string }) =>
  post<PageResult<CollectionRecord>>('/manage/vorn/standard/quickReceList', data)
export const queryWaitOrdList = (data: PageQuery & Categories) =>
  post<PageResult<CollectionRecord>>('/manage/vorn/standard/queryWaitOrdList', data)
export const quickReceDetails = (id?: Id) =>
  get<CollectionRecord | null>(path`/manage/vorn/standard/quickReceDetails/${id}`)
export const qkReceDetails = (data: { bizNo: string }) =>
  post<CollectionRecord | null>('/manage/vorn/standard/qkReceDetails', data)

/**
 * The literal type makes each caller send exactly '07'. `submit` gives the whole answer, so check
 * its code before using the `id`.
 */
export const createOtherOrder = (data: NewCollection & { payMode: '07' }) =>
  submit<{ id?: Id } | null>('/manage/vorn/standard/createOtherOrder', data)
export const standardReceCancel = (data: { id?: Id }) => post('/manage/vorn/standard/receCancel', data)
/**
 * Unlike `standardReceCancel`, it demands a reason, though an empty text satisfies the type.
 */
export const standardReceDetailCancel = (data: { id?: Id; cancelReason: string }) =>
  post('/manage/vorn/standard/standardReceDetailCancel', data)
export const standardReceDetailConfirm = (data: Confirmation) =>
  post('/manage/vorn/standard/standardReceDetailConfirm', data)
/** Cancels a pay-back, by its number. */
export const payRefundCancel = (data: { bizNo: string }) => post('/manage/vorn/standard/payRefundCancel', data)
