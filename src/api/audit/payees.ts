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
}

export const payeeDropList = (data: { carOrderNo: string; jrnType: string; bizScene?: string }) =>
  post<PayeeChoice[] | null>('/order/OrdRecipientInfo/payeeDropList', data)
export const ordRecipientInfo = (id: Id) => get<OrdRecipientInfo | null>(path`/order/OrdRecipientInfo/${id}`)
