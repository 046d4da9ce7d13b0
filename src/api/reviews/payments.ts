import type { AuditTaskDetail, SignedContract } from '@/api/audit/details'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'

export interface PaymentReview extends AuditTaskDetail {
  traderName?: string
  applyTime?: string
  payAmt?: Amount
  payApplyRemarks?: string
  recName?: string
  acctNo?: string
  acctBnk?: string
  acctBrBnk?: string
}

export interface PurchasePaymentReview extends PaymentReview, SignedContract {
  purcPrice?: Amount
  purcPriceRisk?: string
  purcUserName?: string
  paymentType?: string
  qeltFileRespList?: FileSlot[] | null
}

export interface GroupPaymentReview extends PaymentReview {
  carCtrlOrdNo?: string
  brokerName?: string
  ctrlPurcTotalAmt?: Amount
  applyName?: string
  qeltFileRespVos?: FileSlot[] | null
}
