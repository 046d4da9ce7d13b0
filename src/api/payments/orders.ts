import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post } from '@/utils/request'

/** One payment towards a payment order. */
export interface PaySubOrder {
  ordNo?: string
  carOrderNo?: string
  vinNo?: string
  paySts?: string
  /** "05" by hand, "06" e-account, "07" bank-direct. */
  payMode?: string
  /** Of a claim: "04" other fees, "05" maintenance. */
  jrnType?: string
  /** The fee item of a "04" payment. */
  dictLabel?: string
  tradeBodyName?: string
  /** The trading body that a daily fee is booked to. */
  feeAttributeName?: string
  tradePersonName?: string
  payAmount?: Amount
  createBy?: string
  createDate?: string
  payApplyRemarks?: string
  receNm?: string
  receBankAcctNo?: string
  /** The payee's bank. */
  receBankAcctNm?: string
  paymentTime?: string
  /** The reason of a refusal, or the opinion of a review. */
  remarks?: string
  handleRemark?: string
  /** "1003" holds the proof of a payment by hand. */
  qeltFileDtoList?: FileSlot[] | null
}

/** `payType`: "02" a sale's receipt, "07" a bank-direct payment, "03" any other. Several files are joined by commas. */
export const downloadProof = (data: { ordNo?: string; payType: '02' | '03' | '07' }) =>
  post<{ fileUrl?: string; filePath?: string } | null>('/manage/payProof/download', data)
