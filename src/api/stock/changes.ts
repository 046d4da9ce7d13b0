/*
 * Follows changes to a car's stock status and prices: the log of past ones, the request for a new
 * one, and the detail of one under way with old and new values. `paramTrack` lists the log and its
 * row ids open entries through `trackDetail`; `priceMarkDetail` fills the form that `priceMarkUpt`
 * sends. The types build on the costs and list prices in `./cars`, so their units of 元 and 万元
 * apply here too.
 */
import type { FormValues } from '@/api/forms'
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { ListPrices, OfCar, StockCosts } from './cars'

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

/**
 * Adds the readable files, since the inherited `qeltFileDtoList` is meant for submitting.
 */
export interface PastStsChange extends InventoryStsVo {
  inventoryStsFiles?: FileSlot[] | null
}

/**
 * Compare by pairs, such as `inventorySts` with `oldInventorySts`. Files pair up as
 * `qeltFileRespList` and `oldQeltFileRespList`.
 */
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

/** The marks that are asked for, and those that they would replace. */
export interface RunningPriceChange extends PriceMarkVo {
  /**
   * An old value has the unit of its partner: `oldInventPurcPrice` is in 万元, the three old fees
   * are in 元.
   */
  oldNetworkPrice?: Amount
  oldExhibitionPrice?: Amount
  oldSalesBasePrice?: Amount
  oldWholesalePrice?: Amount
  oldPriceChangeReason?: string
  oldInventPurcPrice?: Amount
  oldInventMtFee?: Amount
  oldInventTaxFee?: Amount
  oldInventServFee?: Amount
}

export const paramTrack = (query: PageQuery & { bizNo: string }) =>
  get<PageResult<TrackRow>>('/mng/inventory/paramTrack/list', query)
export const trackDetail = (data: { paramTrackId: Id }) =>
  post<PastStsChange>('/mng/inventory/inventorySts/trackDetail', data)
export const inventoryStsUpt = (data: InventoryStsVo) => post('/vorn/inventory/carInfo/inventoryStsFlow', data)
/**
 * The task id is required, and `flowTaskId` may be added when the caller has it.
 */
export const inventoryStsAudit = (data: { ordTaskId: Id; flowTaskId?: string }) =>
  post<RunningStsChange>('/order/mngApp/inventoryStsAudit/detail', data)
export const priceMarkDetail = (data: OfCar) => post<PriceMarkVo>('/vorn/inventory/carInfo/priceMarkDetail', data)
export const priceMarkUpt = (data: PriceMarkVo) => post('/vorn/inventory/priceMarkUpt/audit', data)
/** Despite its name, `flowTaskId` takes the id of the flow instance. */
export const priceMarkUptDetail = (data: { flowTaskId?: string; carId?: Id }) =>
  post<RunningPriceChange>('/order/mngApp/priceMarkUpt/detail', data)
/** An order's values under the keys that designed forms use. */
export const orderDetailInfo = (carOrderNo: string) => get<FormValues | null>(path`/dws/order/${carOrderNo}`)
