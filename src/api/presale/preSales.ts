import type { CollectionRecord } from '@/api/collections/records'
import type { Amount } from '@/utils/money'
import { post, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** A car that is booked for a buyer before its sale. */
export interface CarBookOrder {
  carBookOrdNo?: string
  /** "TO_SELL_ORD_CRT": made for a car that has an order. "NEW_CRT": made on its own. */
  crtType?: string
  status?: string
  /** Whole, or its last six characters. */
  vinNo?: string | null
  carBrandModel?: string
  carEstSellAmt?: Amount
  carOrderNo?: string
  hasOrdFlag?: string
  /** Who took the booking. */
  bookSellerNm?: string
  /** Who is to sell the car. */
  sellerName?: string
  remark?: string
  name?: string
  phone?: string
  perCerType?: string
  idCardNo?: string
  sellCustomerSourceId?: Id
  /** A remark on the source. */
  cusSource?: string
  depositAmt?: Amount
  createTime?: string
  /** The pre-sale that this one replaced. */
  originCarBookOrdNo?: string
  /** The pre-sale that replaced this one. */
  newCarBookOrdNo?: string
  recInfoRspVoList?: CarBookRecInfo[] | null
}

/** A payment of the buyer. With a collection, it also carries what the channel card needs of that. */
export interface CarBookRecInfo extends Pick<CollectionRecord, 'id' | 'incomeAmt' | 'totalAmount' | 'payeeId'> {
  ordNo?: string
  carBookOrdNo?: string
  recTyp?: string
  recAmount?: Amount
  status?: string
  remark?: string
  recTime?: string
  /** The `bizNo` of its collection. */
  cnlOrdNo?: string | null
  /** Collected so far. */
  recvSuccAmt?: Amount
}

export interface CarBookQuery {
  carBookOrdStsList: string[]
  /** Who took the booking. */
  carUsrId: Id
  carUsrName: string
  sellerUsrId: Id
  sellerUsrName: string
}

export interface StaffUserRow {
  carUsrId: Id
  name?: string
  phone?: string
}

type OfOrder = { carBookOrdNo?: string }
type OfReceipt = { ordNo?: string }
type Edited = { editMode: 'Y' }

export const preSellList = (data: CarBookQuery & PageQuery & { phoneAndVin: string }) =>
  post<PageResult<CarBookOrder> | null>('/mngApp/carBook/qryPageList', data)
export const preSellDetail = (data: OfOrder) => post<CarBookOrder | null>('/mngApp/carBook/detailQry', data)
export const addPreSell = (data: CarBookOrder & Edited) => submit('/mngApp/carBook/add', data)
export const preSellUpdate = (data: CarBookOrder & Edited) => submit('/mngApp/carBook/update', data)
export const preSellStatusUpdate = (data: OfOrder & { status: 'CANCELED' }) =>
  submit('/mngApp/carBook/status/update', data)
export const carBookMarkFinish = (data: OfOrder) => submit('/mngApp/carBook/carBookMarkFinish', data)
export const carBookAssignSeller = (data: OfOrder & { carUsrId: Id }) =>
  post('/mngApp/carBook/carBookAssignSeller', data)
export const getOperList = (data: PageQuery & { nameAndPhone: string }) =>
  post<StaffUserRow[] | null>('/mng/cust/getCustUserList', data)

export const qryBookRecInfoDetail = (data: OfReceipt) =>
  post<CarBookRecInfo | null>('/mngApp/carBook/qryBookRecInfoDetail', data)
export const carBookRecInfoAdd = (data: CarBookRecInfo & Edited) =>
  post<OfReceipt | null>('/mngApp/carBook/carBookRecInfoAdd', data)
export const carBookRecInfoUpt = (data: CarBookRecInfo & Edited) => post('/mngApp/carBook/carBookRecInfoUpt', data)
export const deteleBookRecDetail = (data: OfReceipt) => post('/mngApp/carBook/deteleBookRecDetail', data)
export const editStatus = (data: OfReceipt & { status: 'CANCEL' | 'REFUNDED' }) =>
  post('/mng/carBookRecDetail/editStatus', data)
/** Closes a partly collected receipt: its total becomes what has been collected. */
export const markBookRecReceived = (data: OfReceipt) => post('/mngApp/carBook/markBookRecReceived', data)
