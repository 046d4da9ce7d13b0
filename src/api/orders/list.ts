/*
 * Pages through car orders. CarOrderQuery holds the optional conditions of the filter;
 * OrderListQuery adds the paging, the stage and the search text that each request must carry.
 */
import type { InventoryCarVo } from '@/api/stock/list'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** What the order filter edits. An empty text or list sets no condition. */
export interface CarOrderQuery {
  carModel?: string
  vinNo?: string
  ordStsList?: string[]
  /** The purchasing department. */
  deptId?: Id
  purcPayStsList?: string[]
  sellDeptId?: Id
  brokerId?: Id
  traderId?: Id
  carBuyerName?: string
  carSellerName?: string
  ownerAccPropertyList?: string[]
  createTimeStart?: string
  createTimeEnd?: string
  sellCommitBeginTime?: string
  sellCommitEndTime?: string
  carHandoverFlgList?: string[]
  abandonCarIsExistedFlg?: string
  checkoutStatus?: string
  copartnerStsList?: string[]
  purcCarSourceId?: Id
  sellCustomerSourceId?: Id
  compId?: Id
  compName?: string
  tagIdList?: Id[]
  recheckStsList?: string[]
  maintainStsList?: string[]
}

export interface OrderListQuery extends CarOrderQuery, PageQuery {
  /** "10" purchase, "20" sale, "30" past. */
  ordStage: string
  /**
   * Required, unlike carModel and vinNo in the filter, so it has to be sent even when nothing was
   * typed.
   */
  carBrandVinNo: string
}

/**
 * Reuses the stock list's row without carId and tagList, so code written for stock rows that reads
 * either won't compile against an order row.
 */
export interface CarOrderRow extends Omit<InventoryCarVo, 'carId' | 'tagList'> {
  sellCommitTime?: string
  deptName?: string
  carBookSts?: string
  maintainSts?: string
}

export const queryList = (data: OrderListQuery) => post<PageResult<CarOrderRow>>('/order/mngApp/ord/queryList', data)
