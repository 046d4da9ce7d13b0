import type { FormValues } from '@/api/forms'
import type { BatchSellOrder } from '@/api/presale/batchSales'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Signing } from './contracts'
import type { OrderReview } from './headers'
import type { ContractUrls } from './orders'

/** A pre-sale and its buyer. */
export interface PreSaleReview extends OrderReview {
  carBookOrdNo?: string
  carBrandModel?: string
  carEstSellAmt?: Amount
  predictSellTime?: string
  bookSellerNm?: string
  sellerUsrName?: string
  status?: string
  remark?: string
  name?: string
  phone?: string
  perCerType?: string
  idCardNo?: string
  cusSource?: string
}

export interface PreSaleSigningReview extends PreSaleReview, Signing {}

export interface BatchSaleReview
  extends OrderReview, Partial<Pick<BatchSellOrder, 'carBatchSellNo' | 'batchSellBuyerVo' | 'batchSellCarVoList'>> {
  sellSignMethod?: string
  sellOfflineContractFileRspVo?: FileSlot[] | null
  batchSellerName?: string
  sellRemarkFormParms?: FormValues | null
  sellCustomerSourceName?: string
  sellCustomerSourceRemark?: string
  sellTotalAmt?: Amount
  /** "33" is the contract for payment in full. */
  previewContractOssUrlMap?: ContractUrls
}
