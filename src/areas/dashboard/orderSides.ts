/*
 * Holds what differs between the lists of purchases and of sales, so that one list can serve both:
 * sort keys, first sort, prices and the person named. sideOf chooses the side from the query type,
 * and emptyFilter gives the blank query, which is the same for both.
 */
import type { OrderAmount } from '@/api/dashboard/figures'
import type { CarOrderQuery } from '@/api/orders/list'
import { purchaseSortKeys, saleSortKeys } from '@/codes/dashboard'

/** What tells the list of purchases from that of sales. */
export interface OrderSide {
  sortKeys: readonly { name: string; value: string }[]
  sortBy: string
  /** One that `leads` opens the car's profit. */
  prices: { label: string; of: OrderAmount; leads?: boolean }[]
  person: { label: string; of: 'purcerNickNm' | 'sellerNickNm' }
}

/**
 * Every price but the purchase price itself leads to the car's profit.
 */
const purchases: OrderSide = {
  sortKeys: purchaseSortKeys,
  sortBy: 'ORD_CREATE',
  prices: [
    { label: '采购价', of: 'purcPrice' },
    { label: '应付', of: 'purcPayPrice', leads: true },
    { label: '实付', of: 'purcActualPayAmt', leads: true },
    { label: '车辆费用成本', of: 'carCostAmt', leads: true },
    { label: '总成本', of: 'carTotalCostAmt', leads: true },
  ],
  person: { label: '采购员', of: 'purcerNickNm' },
}

/**
 * Here only the gross profit leads on; the amounts sold, due and received are plain figures.
 */
const sales: OrderSide = {
  sortKeys: saleSortKeys,
  sortBy: 'SELL_BEGIN',
  prices: [
    { label: '销售价', of: 'sellAmt' },
    { label: '应收', of: 'sellReceAmt' },
    { label: '实收', of: 'sellActualReceAmt' },
    { label: '销售毛利', of: 'sellGroProfitAmt', leads: true },
  ],
  person: { label: '销售员', of: 'sellerNickNm' },
}

/**
 * Only SELL_LIST gives sales; any other type, or none, gives purchases. The side returned is the
 * shared object, not a copy, so a change made to it would show wherever that side is used.
 */
export const sideOf = (qryTyp?: string) => (qryTyp === 'SELL_LIST' ? sales : purchases)

/** It names no department: the dashboard's holds until the filter chooses one. */
export const emptyFilter = (): CarOrderQuery & { tradeBodyId: string; tradePersonId: string } => ({
  createTimeEnd: '',
  createTimeStart: '',
  vinNo: '',
  ordStsList: [],
  ownerAccPropertyList: [],
  carHandoverFlgList: [],
  tradeBodyId: '',
  tradePersonId: '',
  carModel: '',
  sellCommitBeginTime: '',
  sellCommitEndTime: '',
  brokerId: '',
  traderId: '',
  sellDeptId: '',
  abandonCarIsExistedFlg: '',
  checkoutStatus: '',
  copartnerStsList: [],
  compName: '',
  compId: '',
  carSellerName: '',
  carBuyerName: '',
  purcCarSourceId: '',
  sellCustomerSourceId: '',
  purcPayStsList: [],
  recheckStsList: [],
  maintainStsList: [],
})
