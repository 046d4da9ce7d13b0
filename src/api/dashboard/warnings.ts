/*
 * Shows warnings, lets them be ignored and keeps their thresholds. Three paged lists take the same
 * `WarningQuery` and answer with cars, dealers or salesmen, each built on `WarningRecord`; the
 * `warningNo` of a row is what `ignoreWarning` needs. Thresholds are read and saved for a
 * `WarningScope`, which has to be the same in both calls to change what was read.
 */
import type { DealerRow } from '@/api/dealers/company'
import type { Amount } from '@/utils/money'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { CountItems } from './figures'

export interface WarningOverview {
  carInfoWarningList?: CountItems
  custUserWarningList?: CountItems
  custCompWarningList?: CountItems
}

/**
 * `ignoreWarning` takes this status too, so the caller decides which way a warning goes.
 */
type WarningStatus = 'ACTIVE' | 'IGNORED'

export interface WarningQuery extends PageQuery {
  deptId?: Id
  warnType?: string
  warningStatus: WarningStatus
}

interface WarningFigure {
  warningDataKey?: string
  warningDataValue?: string
  /** With "money", `value` is shown in place of the text. */
  type?: string
  value?: Amount | null
}

export interface WarningRecord {
  warningNo?: string
  warningStatus?: WarningStatus
  warningInfoList?: WarningFigure[] | null
  /** Why it was ignored. */
  warningRemarks?: string | null
  warningDesc?: string | null
}

export interface WarnedSalesman extends WarningRecord {
  carUsrId?: Id
  userName?: string | null
  deptName?: string | null
  userAvatar?: string | null
}

export interface WarnedCar extends WarningRecord {
  carId?: Id
  carBrand?: string
  carOrderNo?: string
  carPicUrl?: string
  carCustomCode?: string
  vinNo?: string
  firstLicDt?: string
  mileage?: string | number
  carColor?: string
  inventoryDays?: string | number
  purcUserName?: string
  purcCompleteTime?: string
  sellUserName?: string
  sellCommitTime?: string
  tradeBodyName?: string
  tradePersonName?: string
  /** Days left; with a leading "-", days past. So are the next three. */
  toOverdueDays?: string
  /**
   * These are texts, so convert them before comparing: "-3" is three days past and "12" twelve
   * days left, yet as text "12" sorts before "5".
   */
  businessInsToOverdueDays?: string
  compulsoryInsToOverdueDays?: string
  yearInsToOverdueDays?: string
}

/**
 * Two states meet here: `warningStatus` belongs to the warning, `status` to the dealer's work
 * order, registration or account.
 */
export type WarnedDealer = WarningRecord & DealerRow

/** A threshold. Whatever else it holds goes back as it came. */
export interface WarningSetItem {
  /**
   * To edit an item, copy it whole and change the copy; one rebuilt from these fields would lose
   * the rest.
   */
  warningName?: string
  warningDesc?: string
  warningSwitch?: string
  warningValue?: string | number | null
  warningUnit?: string
  useCompConfigFlg?: string
  compWarnValue?: string | null
}

export interface WarningScope {
  /** "06" the company, "07" the salesman `userId`. */
  configCategory: string
  /**
   * The type does not demand it with "07", so the caller has to see to it.
   */
  userId?: Id
}

export type Thresholds = Partial<
  Record<'saleManWarningList' | 'carWarningList' | 'compWarningList', WarningSetItem[] | null>
>

export const homeWarningDetailQuery = (data: { deptId: Id }) =>
  post<WarningOverview | null>('/pubbase/homepage/homeWarning/detailQuery', data)
export const carWarningListQuery = (data: WarningQuery) =>
  post<PageResult<WarnedCar> | null>('/pubbase/homepage/carWarning/pageList', data)
export const compWarningQry = (data: WarningQuery) =>
  post<PageResult<WarnedDealer> | null>('/pubbase/homepage/compWarning/pageList', data)
export const fundOverdueUserListQry = (data: WarningQuery) =>
  post<PageResult<WarnedSalesman> | null>('/pubbase/homepage/fundOverdue/userListQry', data)
export const ignoreWarning = (data: {
  warningNo?: string
  warningStatus: WarningStatus
  ignoreReason?: string | null
}) => post('/pubbase/homepage/ignoreWarning/handle', data)

export const homeWarningInfoQry = (data: WarningScope) =>
  post<Thresholds | null>('/pubbase/homepage/homeWarning/infoQry', data)
/**
 * Takes one flat list, while the query answers with three; an item goes out without the name of
 * the list that it came from.
 */
export const homeWarningInfoSet = (data: WarningScope & { warningSetList: WarningSetItem[] }) =>
  post('/pubbase/homepage/homeWarning/infoSet', data)
