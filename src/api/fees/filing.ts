import type { CompFee } from '@/api/lookups'
import type { Amount } from '@/utils/money'
import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { FeeApply, FeeRecInfo } from './records'

// Filing a claim: its cars, the company's fee items, and payees.

export interface ClaimCarFilter {
  purcCompleteBeginTime?: string
  purcCompleteEndTime?: string
  sellCompleteBeginTime?: string
  sellCompleteEndTime?: string
  purcerNickNm?: string
  sellerNickNm?: string
  carStatus?: string
}

export interface ClaimCarRow {
  carOrderNo?: string
  vinNo?: string
  carBrand?: string
  carPic?: string
  /** In 万元. */
  networkPrice?: Amount
  carStatus?: string
  ownerAccProperty?: string
  firstLicDt?: string
  /** In 万公里. */
  mileage?: string | number
  carColor?: string
  inventoryDays?: string | number
  purcerNickNm?: string
  sellerNickNm?: string
  tradeBodyName?: string
  tradePersonName?: string
  hasOrdFlag?: string
  ordSts?: string
  traderId?: Id
  traderName?: string
  traderTyp?: string
}

export interface FeeGroup {
  id: Id
  groupName: string
  expenseGroup?: string
}

interface FeeListQuery {
  /** PAY or INCOME. */
  feeTyp?: string
  catalogTyp?: string
  expenseGroupId?: Id
  expenseGroup?: string
  groupSubType?: string
  isCompFeeConfig?: 'Y'
}

export const expenseItemsPay = (data: FeeApply) => post('/qelt/mng/feeApply', data)
export const feeApplyOrdList = (data: PageQuery & ClaimCarFilter & { carBrand?: string }) =>
  post<PageResult<ClaimCarRow> | null>('/qelt/mng/feeApply/ordList', data)

export const qryCompFeeGroupList = (data: { catalogTyp: string }) =>
  post<{ feeGroupRspVoList?: FeeGroup[] | null } | null>('/mng/feeGroup/qryCompFeeGroupList', data)
export const feeList = (query: FeeListQuery) => get<CompFee[] | null>('/customer/compFee/query/feeList', query)
export const getMaintainCompList = () => get<{ text: string }[] | null>('/customer/maintainComp/getMaintainComp/list')

export const recListQuery = (query: { pageNum: string | number; pageSize: string | number; recName: string }) =>
  get<PageResult<FeeRecInfo>>('/mng/feeRecInfo/recList/query', query)
export const feeRecDetailQuery = (data: { id: Id }) => post<FeeRecInfo | null>('/mng/feeRecInfo/detailQuery', data)
export const queryDefaultRec = () => post<FeeRecInfo | null>('/mng/feeRecInfo/defaultRec/query')
export const addRecInfo = (data: FeeRecInfo) => post('/mng/feeRecInfo/add', data)
export const modifyRecInfo = (data: FeeRecInfo) => post('/mng/feeRecInfo/update', data)
export const modifyDefaultFlg = (data: { id: Id; defaultFlg: 'Y' }) => post('/mng/feeRecInfo/defaultFlg/update', data)
export const deleteRecInfo = (data: { id: Id }) => post('/mng/feeRecInfo/delete', data)

export const feeApproveDetail = (data: { ordTaskId: string; flowInstanceId: string }) =>
  post<unknown>('/qelt/mng/feeApprove/detail', data)
export const historyDetail = (data: { flowInstanceId: string }) =>
  post<unknown>('/qelt/mng/queryFlow/historyDetail', data)
export const ordAuditTaskList = (query?: object) => get<unknown>('/qelt/mng/ordAuditTaskList', query)
