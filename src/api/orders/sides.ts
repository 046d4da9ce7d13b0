import type { PayeeFacts } from '@/api/fees/records'
import type { FormValues } from '@/api/forms'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Id } from '@/utils/request'

// The purchase and the sale of an order. Amounts are in 元; a field that doesn't apply to the order holds -1.

/** Of a company that buys or sells. */
export interface LegalPerson {
  legalSignFlg?: string
  legalNm?: string
  legalIdCard?: string
  legalPhone?: string
}

/** The registered owner who isn't the seller, or the transferee who isn't the buyer. */
export interface ThirdParty {
  /** "N": there is one. */
  ownerFlg?: string
  ownerCerType?: string
  ownerNm?: string
  ownerIdCard?: string
  ownerAddr?: string
}

export interface SignSaleVo extends LegalPerson, ThirdParty {
  /** "01" a person, "02" a company. */
  sellerTyp?: string
  sellerCerType?: string
  sellerName?: string
  sellerTel?: string
  sellerIdCrad?: string
  sellerCompCode?: string
  sellerAddress?: string
}

export interface Buyer extends LegalPerson, ThirdParty {
  /** "P" a person, "C" a company. */
  sellType?: string
  perCerType?: string
  perName?: string
  perIdCard?: string
  perPhone?: string
  address?: string
  compName?: string
  buyerCompCode?: string
  accountNo?: string
  acctBnk?: string
  accountCity?: string
  acctBrBnk?: string
  compPhone?: string
  sellSignMethod?: string
}

export interface Partner {
  copStatus?: string
  copartnerPayType?: string
  name?: string
  phone?: string
  amt?: Amount
  /** In percent. */
  stockPropotion?: Amount
  recInfoQryVoList?: PayeeFacts[] | null
  recInfoList?: PayeeFacts[] | null
}

export interface PurchasePayee {
  id?: Id
  recAcctInfoType?: string
  /** "05": a company is paid. */
  recAcctType?: string
  recName?: string
  acctBnk?: string
  acctNo?: string
}

/** The car that was sold to the seller in exchange. */
export interface PurchaseTradeIn {
  carReplaceFlg?: string
  replaceVinNo?: string
  replaceCarBrand?: string
  replaceCarSellAmt?: Amount
  replaceCarPurcDdtAmt?: Amount
}

export interface CarSource {
  purcCarSourceId?: Id
  purcCarSourceRemark?: string
}

export interface OrdPurcInfoVo extends LegalPerson, PurchaseTradeIn, CarSource {
  ordPurcInfoFlg?: boolean
  purcPrice?: Amount
  delegateSettleAmt?: Amount
  purcRemark?: string
  ossPurcRemarkFormParms?: FormValues | null
  otherPurcFee?: Amount
  purcSignMethod?: string
  partnershipCarFlg?: string
  copartnerInfoVoList?: Partner[] | null
  purcPayPrice?: Amount
  purcPriceRisk?: string | number
  selfPayAmt?: Amount
  totalSelfAmt?: Amount
  feeRatio?: Amount
  feePerDay?: Amount
  buybackPeriod?: Amount
  totalFeeAmt?: Amount
  loanDays?: Amount
  purcCarSourceName?: string
  sellerTyp?: string
  sellerCerType?: string
  sellerName?: string
  sellerIdCrad?: string
  sellerCompCode?: string
  sellerAddr?: string
  sellerTel?: string
  /** "N": the seller is not the registered owner. */
  orginOwnerFlg?: string
  orginOwnerCerType?: string
  orginOwnerNm?: string
  orginOwnerIdCard?: string
  orginOwnerAddr?: string
  recInfoList?: PurchasePayee[] | null
  ordPurcContractInfoVo?: { purcContractPath?: string | null; buyerContractPath?: string | null } | null
  recheckSts?: string
  recheckPerson?: string
  recheckContent?: string
  recheckFileRespVos?: FileSlot[] | null
  carEndorseSts?: string
  endorseOperName?: string
  endorseSubTime?: string
  endorseTime?: string
  endorseCdtDesc?: string
  traderPersonFiles?: FileSlot[] | null
  ordFiles?: FileSlot[] | null
  ordEndorseFiles?: FileSlot[] | null
}

export interface InstallmentInfo {
  installmentFlg?: string | number
  downPayment?: Amount
  bankLoanAmount?: Amount
  installmentCompName?: string
  /** In percent. */
  installmentRateMonth?: Amount
  financierNm?: string
}

export interface InstallmentTerms extends InstallmentInfo {
  installmentPeriods?: Amount
  /** In percent. */
  saleRebateRatio?: Amount
}

/** The car that was bought from the buyer in exchange. */
export interface SaleTradeIn {
  purcReplaceCarFlg?: string
  purcReplaceCarInfo?: { vinNo?: string; carBrand?: string; purcPrice?: Amount } | null
  replaceCarSellDdtAmt?: Amount
}

export interface CustomerSource {
  sellCustomerSourceId?: Id
  sellCustomerSourceRemark?: string
}

export interface OrdSellInfoVo extends LegalPerson, SaleTradeIn, InstallmentTerms, CustomerSource {
  buyerPrice?: Amount
  sellCarDeposit?: Amount
  sellCarOtherFee?: Amount
  ossSellRemarkFormParms?: FormValues | null
  sellPriceRisk?: string | number
  totalCarAmt?: Amount
  deductionAmt?: Amount
  totalFeeAmt?: Amount
  shareBenefitAmt?: Amount
  /** Eight digits. */
  sellDt?: string | number
  sellSignMethod?: string
  sellCustomerSourceName?: string
  buyerTyp?: string
  buyerCerType?: string
  buyerNm?: string
  buyerIdCard?: string
  buyerAddr?: string
  buyerTel?: string
  buyerCompCode?: string
  accountNo?: string
  buyerAcctBnk?: string
  buyerAccountProvince?: string
  buyerAccountCity?: string
  buyerRecBrBank?: string
  /** "N": the car is registered to somebody other than the buyer. */
  transOwnerFlg?: string
  transOwnerCerType?: string
  transOwnerNm?: string
  transOwnerIdCard?: string
  /** The back end fills either of the two. */
  transOwnerAddress?: string
  transOwnerAddr?: string
  ordSellContractInfoVo?: { sellerContractPath?: string | null } | null
  ordSellCarDepositContractInfoVo?: { sellerContractPath?: string | null } | null
  carTransSts?: string
  transferOperName?: string
  transferSubTime?: string
  transferOwnerDesc?: string
  traderPersonFiles?: FileSlot[] | null
  ordFiles?: FileSlot[] | null
  ordTransFiles?: FileSlot[] | null
}
