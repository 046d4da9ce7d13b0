import type { FormValues } from '@/api/forms'
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { ListPrices, OfCar, OfOrder, StockCosts } from './cars'

export interface TrackRow {
  id: Id
  /** The kind of change. */
  funcNm?: string
  content?: string
  createBy?: string
  createTime?: string
}

export interface InventoryStsVo {
  carId?: Id
  carOrderNo?: string
  inventorySts?: string
  inventoryStsRemark?: string
  carPositionId?: Id
  inventoryLocation?: string
  inventoryRemarkFormParms?: FormValues | null
  qeltFileDtoList?: FileSlotSubmit[]
}

export interface PastStsChange extends InventoryStsVo {
  inventoryStsFiles?: FileSlot[] | null
}

export interface RunningStsChange extends InventoryStsVo {
  qeltFileRespList?: FileSlot[] | null
  oldInventorySts?: string
  oldInventoryLocation?: string
  oldInventoryStsRemark?: string
  oldQeltFileRespList?: FileSlot[] | null
}

export interface PriceMarkVo extends ListPrices, StockCosts {
  carId?: Id
  networkPrice?: Amount
  priceChangeReason?: string
}

export interface FlowGateResult {
  /** The back end also sends the text "null". */
  isEnd?: boolean | 'null' | null
  procInsId?: string
  ordTaskId?: Id
}

export const paramTrack = (query: PageQuery & { bizNo: string }) =>
  get<PageResult<TrackRow>>('/mng/inventory/paramTrack/list', query)
export const trackDetail = (data: { paramTrackId: Id }) =>
  post<PastStsChange>('/mng/inventory/inventorySts/trackDetail', data)
export const inventoryStsUpt = (data: InventoryStsVo) => post('/vorn/inventory/carInfo/inventoryStsFlow', data)
export const inventoryStsAudit = (data: { ordTaskId: Id }) =>
  post<RunningStsChange>('/order/mngApp/inventoryStsAudit/detail', data)
export const priceMarkDetail = (data: OfCar) => post<PriceMarkVo>('/vorn/inventory/carInfo/priceMarkDetail', data)
export const priceMarkUpt = (data: PriceMarkVo) => post('/vorn/inventory/priceMarkUpt/audit', data)
export const queryFlowProDefId = (data: OfOrder & { ordTaskType: string }) =>
  post<FlowGateResult>('/order/mngApp/queryFlow/proDefId', data)
