import type { ExpFeeItem, PayeeFacts } from '@/api/fees/records'
import type { InventoryCarVo } from '@/api/stock/list'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { AgentSeller } from './intake'

export interface CarPrePurcOrder {
  prePurcNo: string
  status?: string
  carId?: Id
  vinNo?: string
  carBrand?: string
  sellerPhone?: string
  /** An estimate. */
  purcPrice?: Amount
  prePurcTime?: string
  prePurcUsrName?: string
  purcUsrName?: string
  ownerAccProperty?: string
  traderName?: string
  carOrderNo?: string
  signSaleVo?: Partial<AgentSeller> | null
  saleFileRespVoList?: FileSlot[] | null
}

export interface PrePurcDeposit {
  feeBatchNo: string
  feeNm?: string
  payAmount?: Amount
  feeStatus?: string
}

export interface PrePurcDepositDetail {
  expFeeItemVo?: ExpFeeItem | null
  recInfoRspVo?: PayeeFacts | null
  feeStatus?: string
  procInsId?: string
}

export interface PrePurcFilter {
  carBrand: string
  prePurcTimeStart: string
  prePurcTimeEnd: string
  prePurcUsrName: string
  /** "Y" shows cancelled cars, "N" hides them. */
  cancelCarShow: string
}

export interface PrePurcQuery extends PageQuery, PrePurcFilter {
  /** A phone, a model, a VIN or its last six characters. */
  qryStr: string
  status: string
}

export type EnteredCar = InventoryCarVo & { purcPrice?: Amount }

export const queryForPage = (data: PrePurcQuery) =>
  post<PageResult<CarPrePurcOrder> | null>('/order/mng/carPrePurcOrder/queryForPage', data)
export const carPrePurcOrderDetail = (data: { prePurcNo?: string }) =>
  post<CarPrePurcOrder | null>('/order/mng/carPrePurcOrder/detailQuery', data)
export const carPrePurcOrdeCancelr = (data: { prePurcNo?: string }) => post('/order/mng/carPrePurcOrder/cancel', data)
export const addEnteredCar = (data: EnteredCar) => post('/order/mng/carPrePurcOrder/addEnteredCar', data)

export const qryCarPrePurcDepositList = (data: { carOrderNo: string }) =>
  post<PrePurcDeposit[] | null>('/order/mng/carPrePurcOrder/qryCarPrePurcDepositList', data)
export const qryCarPrePurcDepositDetail = (data: { feeBatchNo?: string }) =>
  post<PrePurcDepositDetail | null>('/order/mng/carPrePurcOrder/qryCarPrePurcDepositDetail', data)
