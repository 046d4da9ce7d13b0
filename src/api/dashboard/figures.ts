/*
 * Supplies the dashboard with trade and inventory counts, charts, cost lists, orders and the
 * figures of one salesman. `deptTreeQuery` gives the departments, whose ids serve as `deptId` in
 * the other queries, and a row's `carUsrId` leads on to `userDashboardDetailQry`. Counts of
 * different origin share `CountItem`, which the warnings use as well, so a change to it reaches
 * them all. Paged calls merge `PageQuery` flat into their own fields, so a new field must not take
 * the name of a paging field.
 */
import type { OrderSummary } from '@/api/orders/detail'
import type { Amount } from '@/utils/money'
import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

export type CountTyp = 'DAY' | 'WEEK' | 'MONTH'

/**
 * Nothing ties `countTyp` to the two dates: a caller that switches from 'DAY' to 'MONTH' has to
 * set the dates as well.
 */
export interface Period {
  countTyp: CountTyp
  startDate: string
  endDate: string
}

/**
 * Do not calculate with `countValue` unconverted: "3.5万" means 35000, but `Number` makes NaN of
 * it.
 */
export interface CountItem {
  countName?: string | null
  /** A text may hold "万". */
  countValue?: string | number | null
  unit?: string | null
  /** Of a warning, its type. */
  countNameKey?: string | null
  /** Never sent: a screen marks the figures that lead somewhere. */
  rightArrow?: boolean
}
/**
 * Null is part of the alias, so an optional field of this type can be missing, null or an empty
 * list.
 */
export type CountItems = CountItem[] | null

/**
 * The tree nests to any depth. A leaf may have no `children`, null or an empty list, and a walk
 * has to stop at all three.
 */
export interface DeptNode {
  id: Id
  label: string
  children?: DeptNode[] | null
}

export interface PurcSaleView {
  purcViewFlg?: string | null
  sellViewFlg?: string | null
}

/**
 * Charts have their own ranges; a `CountTyp` such as 'WEEK' does not fit here.
 */
export type DataScope = 'RECENT_WEEK' | 'RECENT_MONTH' | 'RECENT_YEAR'
export type ReportCode =
  | 'TRADE_NUM'
  | 'TRADE_AMT'
  | 'TRADE_TURNOVER_DAYS'
  | 'INVENTORY_TOTAL_COST'
  | 'INVENTORY_AGE_COST_DISTRIBUTION_AMT'
  | 'INVENTORY_AGE_COST_DISTRIBUTION_NUM'
  | 'USER_PURC_SELL_NUM'
  | 'USER_PURC_SELL_AMT'
  | 'USER_DAY_AMT_OCCUPY'

export interface ChartQuery {
  reportCode: ReportCode
  dataScope: DataScope
  deptId?: Id
  carUsrId?: Id
}

/**
 * The points of all series come in one flat list, so group them by `typ` first: two series with a
 * value on each of seven days make 14 points. `value` is text, and adding "2" and "3" unconverted
 * gives "23".
 */
export interface ChartPoint {
  /** "2025-03-28". */
  statisdata?: string | null
  /** The name of the series or slice. */
  typ?: string | null
  value?: string | null
}

/**
 * Each level can be missing or null, so reach the points with optional chaining down to `list` and
 * fall back to an empty list.
 */
export interface ChartAnswer {
  result?: { dataList?: { homepage_report?: { list?: ChartPoint[] | null } | null } | null } | null
}

export interface TradeDetail {
  homePuerDataList?: CountItems
  homeSellDataList?: CountItems
}

export interface InventoryAge {
  inventoryDayType?: string | null
  carNum?: string | number | null
  inventoryCostAmt?: Amount | null
}

export interface InventoryDetail {
  carInventoryList?: CountItems
  inventoryCostAmtList?: CountItems
  inventoryDetailVoList?: InventoryAge[] | null
}

export interface SalesmanCost {
  userName?: string | null
  carUsrId?: Id
  inventoryCostAmt?: Amount | null
}

export interface DepartmentCost {
  countDate?: string | null
  inventoryCostAmt?: Amount | null
}

export type Grouping = 'DEPT' | 'USER'

export interface BizDataQuery extends Period {
  deptId: Id
  qryTyp: Grouping
  searchValue: string
  sortBy: string
  sortOrder: string
  subDeptUserFlg: string
}

/**
 * Rows are grouped by 'DEPT' or by 'USER', so do not count on both names being there.
 */
export interface BizDataRow {
  deptNm?: string | null
  userName?: string | null
  carUsrId?: Id
  accumBizData?: CountItems
  currBizData?: CountItems
  actualBizData?: CountItems
}

/** The fields of the order filter travel beside these. */
export interface DashboardOrderQuery {
  /**
   * Plain text here, so the compiler does not hold it to `Grouping` as in `BizDataQuery`.
   */
  qryTyp?: string
  deptId?: Id
  countBeginTime?: string
  countEndTime?: string
  ordStage: string
  carBrandVinNo: string
  sortBy: string
  sortOrder: string
}

/**
 * Each name becomes an optional, nullable amount of `DashboardOrderRow`, so adding one here is
 * enough to type it there.
 */
export type OrderAmount =
  | 'purcPrice'
  | 'purcPayPrice'
  | 'purcActualPayAmt'
  | 'carCostAmt'
  | 'carTotalCostAmt'
  | 'sellAmt'
  | 'sellReceAmt'
  | 'sellActualReceAmt'
  | 'sellGroProfitAmt'

/**
 * A field declared here must fit the one of the same name in `OrderSummary`, or the interface does
 * not compile.
 */
export interface DashboardOrderRow extends Partial<OrderSummary>, Partial<Record<OrderAmount, Amount | null>> {
  ownerAccProperty?: string
  ordSts?: string
  createTime?: string
  purcerNickNm?: string
  sellerNickNm?: string
}

export interface SalesmanDashboard {
  carUsrId?: Id
  avatar?: string | null
  userName?: string | null
  deptName?: string | null
  userDataInfo?: CountItems
  userCurrDataInfo?: CountItems
}

interface HomepageData {
  homepagePuerDataList?: Record<string, unknown>[] | null
  homepageSellDataList?: Record<string, unknown>[] | null
}

export const deptTreeQuery = () => get<DeptNode[] | null>('/pubbase/homepage/deptTreeQuery')
export const deptPurcSaleView = (data: { deptId?: Id; carUsrId?: Id }) =>
  post<PurcSaleView | null>('/mngApp/homepage/query/deptPurcSaleView', data)

export const tradeDetailQuery = (data: Period & { deptId: Id }) =>
  post<TradeDetail | null>('/pubbase/homepage/tradeDetailQuery', data)
export const getHpChartInfo = (data: ChartQuery) =>
  post<ChartAnswer | null>('/pubbase/homepage/hp/getHpChartInfo', data)

export const homeInventoryDetailQuery = (data: { deptId: Id }) =>
  post<InventoryDetail | null>('/pubbase/homepage/homeInventory/detailQuery', data)
export const inventoryCoatUserPageList = (data: { deptId?: Id } & PageQuery) =>
  post<PageResult<SalesmanCost> | null>('/pubbase/homepage/inventoryCoatUser/pageList', data)
export const inventoryCoatDeptPageList = (data: { deptId?: Id } & PageQuery) =>
  post<PageResult<DepartmentCost> | null>('/pubbase/homepage/inventoryCoatDept/pageList', data)

export const qryBizDataList = (data: BizDataQuery & PageQuery) =>
  post<PageResult<BizDataRow> | null>('/mngApp/homepage/qryBizDataList/page', data)
/**
 * The fields of the order filter are not in the type: spread them in, since the compiler rejects
 * them when they are written out in an object literal.
 */
export const hpDataOrdList = (data: DashboardOrderQuery & PageQuery) =>
  post<PageResult<DashboardOrderRow> | null>('/mngApp/homepage/hpDataOrdList/page', data)
export const userDashboardDetailQry = (data: Period & { carUsrId?: Id }) =>
  post<SalesmanDashboard | null>('/pubbase/homepage/userDashboard/detailQry', data)

export const homepageData = (data: { countTyp: CountTyp }) =>
  post<HomepageData>('/pubbase/homepageData/dataDetail/query', data)
export const inventoryDetail = () => post<Record<string, unknown>>('/pubbase/homepageData/inventoryDetail/query')
