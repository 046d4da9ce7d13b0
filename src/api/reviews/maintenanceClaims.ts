import type { ExpFeeItem, FeeApplyInfo, PayeeFacts } from '@/api/fees/records'
import type { Id } from '@/utils/request'
import type { OrderReview } from './headers'

export interface MaintenanceFeeItem extends ExpFeeItem {
  /** "add": the approver put it in. */
  type?: string
  payMode?: string
  payMode1?: string
}

/** The work of one maintenance company, with its payee. */
export interface MaintenanceFeeGroup extends FeeApplyInfo, PayeeFacts {
  recInfoId?: Id | null
  /** "add": it was made of an added item. */
  type?: string
  expFeeItemVos?: MaintenanceFeeItem[] | null
}

export interface MaintenanceClaim extends OrderReview {
  settleType?: string
  feeApplyRecInfoRspVoList?: MaintenanceFeeGroup[] | null
}
