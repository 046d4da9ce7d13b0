import type { FileSlot } from '@/utils/files/attachments'
import { get, path, post, type Id } from '@/utils/request'

/** Who is paid for the car of an order. */
export interface OrdRecipientInfo {
  id?: Id
  sellerRecAcctType?: string
  recAcctInfoType?: string
  sellerRecName?: string
  sellerRecIdCardNo?: string
  sellerRecIdCardStDate?: string
  /** A day, or 长期. */
  sellerRecIdCardEdDate?: string
  sellerRecAcct?: string
  sellerRecBank?: string
  sellerRecPhone?: string
  settleAccountProvince?: string
  settleAccountCity?: string
  sellerRecBrBank?: string
  sellerRecBrBankNo?: string
  /** The identity card, as "pos" and "opp". */
  qeltFileDtoList?: FileSlot[] | null
}

export interface PayeeChoice extends OrdRecipientInfo {
  bankInfo?: string
  acctNo?: string
  acctBnk?: string
  /** "00" a firm's account. */
  recAcctType?: string
}

export interface PayeeQuery {
  carOrderNo?: string
  jrnType?: string
  bizScene?: string
}

export const payeeDropList = (data: PayeeQuery) =>
  post<PayeeChoice[] | null>('/order/OrdRecipientInfo/payeeDropList', data)
export const ordRecipientInfo = (id: Id) => get<OrdRecipientInfo | null>(path`/order/OrdRecipientInfo/${id}`)
