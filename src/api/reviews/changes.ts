import type { FormValues, RemarkChange } from '@/api/forms'
import type { CarInfoVo } from '@/api/stock/cars'
import type { RunningStsChange } from '@/api/stock/changes'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { OrderReview } from './headers'
import type { BuyerInfoVo } from './orders'

// What happens to a car and its order between purchase and sale.

export interface StatusReview extends OrderReview, RunningStsChange {}

export interface RemarkReview extends OrderReview, RemarkChange {}

export interface RecheckReview extends OrderReview, Partial<Pick<CarInfoVo, 'tagList'>> {
  recheckSts?: string
  recheckContent?: string
  qeltFileRespVos?: FileSlot[] | null
}

interface MaintenanceItem {
  itemNm?: string
  itemAmt?: Amount
  itemRemark?: string
  qeltFileRespVoList?: FileSlot[] | null
}

export interface MaintenanceReview extends OrderReview {
  mtNo?: string
  mtPersonNm?: string
  mtCompNm?: string
  status?: string
  mtStartTime?: string
  /** When it is expected to end. */
  exceptEndTime?: string
  actualEndTime?: string
  remark?: string
  qeltFileRespVoList?: FileSlot[] | null
  extMaintainDetailVos?: MaintenanceItem[] | null
}

export interface PurchaseCancelReview extends OrderReview {
  purcPerson?: string
  carReplaceFlg?: string
  replaceCarBrand?: string
  purcPrice?: Amount
  otherPurcFee?: Amount
  purcRemarkFormParms?: FormValues | null
  carCatetory?: string
}

export interface CancelledBuyer extends BuyerInfoVo {
  accountProvince?: string
  /** The papers of a private buyer's transferee. */
  traderPersonFiles?: FileSlot[] | null
}

export interface SaleCancelReview extends OrderReview {
  salePerson?: string
  sellRemarkFormParms?: FormValues | null
  buyerInfoVo?: CancelledBuyer | null
  sellAmt?: Amount
  sellCarDeposit?: Amount
  sellCarOtherFee?: Amount
  installmentFlg?: string | number
}
