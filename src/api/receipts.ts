import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { del, get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** Every key is always sent; "" is no condition. */
export interface SellReceQuery {
  /** "Y": a receipt waits for confirmation. */
  confirmFlag: string
  sellRecvCompleteTimeStart: string
  sellRecvCompleteTimeEnd: string
  traderId: Id
  sellNm: string
  buyerPriceStart: string
  buyerPriceEnd: string
}

interface SellReceListQuery extends SellReceQuery, PageQuery {
  receSts: string
  carInfo: string
  jrnType: string
}

interface SoldCar {
  carOrderNo?: string
  ordSts?: string
  vinNo?: string
  carBrand?: string
  leftFrontPic?: string
  traderName?: string
  /** What the buyer owes in all, deposit included. */
  buyerPrice?: Amount
  /** What has been received. */
  totalAmt?: Amount
}

export interface SellReceRow extends SoldCar {
  /** What it is the time of depends on the tab. */
  changeTime?: string
  todoFlag?: unknown
}

export interface SellReceOrder extends SoldCar {
  paySts?: string
  ownerAccProperty?: string
  brokerName?: string
  /** "Y": the buyer trades a car in. */
  sellCarReplaceFlg?: string
  sellPrice?: Amount
  sellReplaceCarVinNo?: string
  replaceCarSellDdtAmt?: Amount
  /** What waits for confirmation. */
  confirmAmt?: Amount
  /** Despite its name, what is still outstanding. */
  receivedAmt?: Amount
  children?: SellReceItem[] | null
}

/** One receipt. */
export interface SellReceItem {
  ordNo?: string
  carOrderNo?: string
  paySts?: string
  receAmount?: Amount
  receMode?: string
  createBy?: string
  payBankAcctNo?: string
  payNm?: string
  /** The id of one of the company's ways to collect. */
  offlinePayType?: string
  /** A value of the dictionary "sell_pay_type". */
  payType?: string
  accId?: Id
  paymentTime?: string
  payNo?: string
  remarks?: string
  refundAmount?: Amount
  qeltFileDtoList?: FileSlot[] | null
  /** Only sent: the stored paths of the vouchers, joined by commas. */
  proof?: string
}

export type ReceiptKey = Pick<SellReceItem, 'carOrderNo' | 'ordNo'>

export const mobileReceList = (query: SellReceListQuery) =>
  get<PageResult<SellReceRow>>('/manage/vorn/rece/mobileReceList', query)
export const qryReceInfo = (carOrderNo?: string) =>
  get<SellReceOrder | null>(path`/manage/vorn/rece/qryReceInfo/${carOrderNo}`)
/** Declares that the whole price has arrived. */
export const triggerRec = (data: { carOrderNo?: string }) => post('/manage/vorn/rece/triggerRec', data)

export const qryReceSubInfo = (ordNo?: string) =>
  get<SellReceItem | null>(path`/manage/vorn/rece/qryReceSubInfo/${ordNo}`)
export const addRece = (data: SellReceItem) => post('/manage/vorn/rece', data)
export const offlineConfirm = (data: SellReceItem) => post('/manage/vorn/rece/offlineConfirm', data)
export const refuseConfirm = (data: ReceiptKey & { handleRemark: string }) =>
  post('/manage/vorn/rece/refuseConfirm', data)
export const delRece = (ordNos: string[]) => del('/manage/vorn/rece', ordNos)
