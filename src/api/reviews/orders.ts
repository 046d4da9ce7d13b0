import type { AuditTaskDetail } from '@/api/audit/details'
import type { PayeeChoice, OrdRecipientInfo } from '@/api/audit/payees'
import type { FormValues } from '@/api/forms'
import type { Buyer, InstallmentTerms, Partner, PurchaseTradeIn, SaleTradeIn, SignSaleVo } from '@/api/orders/sides'
import type { CarInfoVo } from '@/api/stock/cars'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'

/** Addresses by the code of the contract: "03" purchase, "04" sale, "041" deposit. */
export type ContractUrls = Record<string, string | null | undefined> | null

export interface PurcAuditOrder extends AuditTaskDetail, Partial<CarInfoVo>, PurchaseTradeIn {
  ordTaskId?: string
  purcPerson?: string
  /** "N": the earlier contract is kept. */
  resignPurcContractFlg?: string
  signSuccContractOssUrlMap?: ContractUrls
  previewContractUrl?: string
  purcTyp?: string
  purcPrice?: Amount
  otherPurcFee?: Amount
  purcSignMethod?: string
  purcOfflineContractFileRspVo?: FileSlot[] | null
  partnershipCarFlg?: string
  copartnerPayType?: string
  carPartnerVoList?: Partner[] | null
  purcPayPrice?: Amount
  purcRemark?: string
  purcRemarkFormParms?: FormValues | null
  /** The seller's papers too. */
  carFiles?: FileSlot[] | null
  signSaleVo?: SignSaleVo | null
  payeeDropDownListInfoRspVoList?: (PayeeChoice & { recipientDetailRspVo?: OrdRecipientInfo | null })[] | null
}

export interface BuyerInfoVo extends Buyer, InstallmentTerms {
  sellAmt?: Amount
  sellCarDeposit?: Amount
  sellCarOtherFee?: Amount
  /** The car's papers and photos too. */
  qeltFileDtoList?: FileSlot[] | null
}

export interface SellAuditOrder extends AuditTaskDetail, Partial<CarInfoVo>, SaleTradeIn {
  /** What other tasks call `ordTaskId`. */
  taskId?: string
  salePerson?: string
  purcPerson?: string
  /** "N": the earlier contracts are kept. */
  resignSellContractFlg?: string
  signSuccContractOssUrlMap?: ContractUrls
  previewContractOssUrlMap?: ContractUrls
  sellRemark?: string
  sellRemarkFormParms?: FormValues | null
  /** -1 where instalments don't apply. The answer and the terms are the buyer's. */
  installmentFlg?: string | number
  sellOfflineContractFileRspVo?: FileSlot[] | null
  buyerInfoVo?: BuyerInfoVo | null
}
