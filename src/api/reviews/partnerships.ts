import type { Partner } from '@/api/orders/sides'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Signing } from './contracts'
import type { OrderReview } from './headers'

export interface ReviewedPartner extends Partner {
  settleAmt?: Amount
}

export interface PartnershipReview extends OrderReview {
  partnershipCarFlg?: string
  copartnerPayType?: string
  carPartnerVoList?: ReviewedPartner[] | null
}

export interface PartnerPaymentReview extends PartnershipReview {
  payAmt?: Amount
  payApplyRemarks?: string
  jrnType?: string
  feeNm?: string
  qeltFileRespVos?: FileSlot[] | null
}

export interface PartnerSigningReview extends OrderReview, Signing {
  signerList?: { name?: string; idCard?: string; phone?: string; legalPhone?: string }[] | null
}
