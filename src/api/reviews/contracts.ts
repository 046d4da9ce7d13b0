import type { AuditTaskDetail } from '@/api/audit/details'
import type { PayeeChoice } from '@/api/audit/payees'
import type { FormValues } from '@/api/forms'
import type { SignSaleVo } from '@/api/orders/sides'
import type { CarInfoVo } from '@/api/stock/cars'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { OrderReview } from './headers'
import type { ContractUrls } from './orders'

export interface ContractChangeReview extends AuditTaskDetail, Partial<CarInfoVo> {
  applyTime?: string
  /** "REPL_PURC": the plate and insurance data are under review too. */
  requestSource?: string
  purcSignMethod?: string
  previewContractOssUrlMap?: ContractUrls
  purcOfflineContractFileRspVo?: FileSlot[] | null
  signSaleVo?: SignSaleVo | null
  /** The papers of seller and owner. */
  qeltFileRespVoList?: FileSlot[] | null
  payeeDropDownListRspVoList?: PayeeChoice[] | null
  purcPerson?: string
  oldPurcPrice?: Amount
  purcPrice?: Amount
  otherPurcFee?: Amount
  salePerson?: string
  buyerPrice?: Amount
  sellCarDeposit?: Amount
  sellCarOtherFee?: Amount
}

export interface AuditContract {
  contractName?: string
  contractPath?: string | null
}

export interface HandOverReview extends OrderReview {
  auditContractVoList?: AuditContract[] | null
}

export interface AgreementReview extends HandOverReview {
  terminateContractRspVo?: (AuditContract & { terminateReason?: string }) | null
  /** Before the agreement. */
  purcPrice?: Amount
  uptPurcPrice?: Amount
  /** "Y": what is to be paid changes with the price. */
  uptPurcPayPriceFlg?: string
  carSellerName?: string
  carSellerPhone?: string
  carSellerIdCardNo?: string
  carSellerAddress?: string
}

/** Online a contract has an address and extra fields; on paper it has files. */
export interface Signing {
  signMethod?: string
  contractPath?: string
  templateCode?: string
  contractFormParms?: FormValues | null
  qeltFileRespVos?: FileSlot[] | null
}

export interface GroupAgreementReview extends OrderReview, Signing {
  carCtrlOrdNo?: string
  carCtrlPurcVo?: Pick<OrderReview, 'ownerAccProperty' | 'traderName' | 'brokerName'> | null
}
