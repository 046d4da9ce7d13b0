/*
 * Reads one car order in three independent requests: its detail, the payments made for it and a
 * short summary. Each is keyed by carOrderNo alone.
 */
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type Id } from '@/utils/request'
import type { FormValues } from './forms'

export interface PaidOutRecord {
  receNm?: string
  payAmount?: Amount
  payMode?: string
  paymentType?: string
  createBy?: string
  payApplyRemarks?: string
  qeltFileDtoList?: FileSlot[] | null
  updateDate?: string
}

export interface OrderSummary {
  carOrderNo: string
  carId?: Id
  compName?: string
  carPic?: string
  carPicUrl?: string
  carBrand?: string
  vinNo?: string
  purcProcInsId?: string
}

export interface CarOrderDetail {
  /**
   * Only the remark form's values are typed, and both levels may be null. src/api/orders/detail.ts
   * types the same endpoint's answer more fully.
   */
  ordPurcInfoVo?: { ossPurcRemarkFormParms?: FormValues | null } | null
  ordSellInfoVo?: { ossSellRemarkFormParms?: FormValues | null } | null
}

export const ordDetailQry = (data: { carOrderNo: string }) =>
  post<CarOrderDetail>('/order/mngApp/ord/ordDetailQry', data)
export const getPayInfoList = (data: { carOrderNo: string }) =>
  post<PaidOutRecord[]>('/order/mngApp/mngPayInfoList', data)
export const qryAuditInfo = (data: { carOrderNo: string }) => post<OrderSummary>('/order/mngApp/ord/qryAuditInfo', data)
