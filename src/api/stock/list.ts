/*
 * Reads the stock of cars through two requests: one takes no conditions and brings counts by
 * status, the other takes a filter and brings one page of cars. The filter's fields form a type of
 * their own, so a form can hold them alone; the query adds paging, status, search text and sorting
 * to them.
 */
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { CarFacts, StockCosts } from './cars'
import type { CarTag } from './tags'

export interface InventoryCarVo extends CarFacts, StockCosts {
  carSerial?: string
  carModel?: string
  carPic?: string
  carColor?: string
  inventoryOverdueFlag?: string
  /** "Y" where the maintenance, the accident and the test report exist. */
  mntFlg?: string
  insFlg?: string
  detectionFlg?: string
  purcCompleteTime?: string
  sellCompleteTime?: string
  tradeBodyName?: string
  tradePersonName?: string
  createTime?: string
  tagList?: CarTag[] | null
}

/** An empty text or list sets no condition. */
export interface InventoryFilterForm {
  onlyLookMyCarFlag?: string
  inventoryStsList?: string[]
  carBrandInputBox?: string
  vinNo?: string
  appeColorList?: string[]
  mileageStart?: string
  mileageEnd?: string
  fuelTypeList?: string[]
  carBodyTypeList?: string[]
  /**
   * The ends of a range are two separate optional texts, so a range may be open on one side. The
   * same holds for mileage, price and days in stock.
   */
  firstLicDtStart?: string
  firstLicDtEnd?: string
  networkPriceStart?: string
  networkPriceEnd?: string
  inventoryDaysStart?: string
  inventoryDaysEnd?: string
  inventoryOverdueFlag?: string
  brokerId?: Id
  traderId?: Id
  purcName?: string
  ownerAccPropertyList?: string[]
  carBizStatusList?: string[]
  abandonCarIsExistedFlg?: string
  carDetectionSts?: string
  purcCarSourceId?: Id
  sellCustomerSourceId?: Id
  tagIdList?: Id[]
}

export interface InventoryQuery extends PageQuery, InventoryFilterForm {
  carStatus?: string
  carStatusList?: string[]
  /** The list's search text; the car pickers send theirs as `carBrand`. */
  carBrandVinNo?: string
  carBrand?: string
  productCode?: string
  sortBy?: string
  sortOrder?: string
}

export interface CountRow {
  countName: string
  countValue?: number | null
  /** The status code that was counted. */
  countNameKey: string
}

/**
 * Either list may be null or missing, and so may the value in a row, so a reader needs a fallback
 * at both levels before adding or showing numbers.
 */
export interface StockCounts {
  carInventoryList?: CountRow[] | null
  carInventoryCarStatusList?: CountRow[] | null
}

export const homepageQuery = () => post<StockCounts>('/mng/inventory/carInfo/homepageQuery')
export const inventoryListQuery = (data: InventoryQuery) =>
  post<PageResult<InventoryCarVo>>('/mng/inventory/carInfo/inventoryListQuery', data)
