import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** Travels as a screen's query, so every field is text and a link may lack any of them. */
export interface AuditTaskRef {
  ordTaskId?: string
  flowTaskId?: string
  procInsId?: string
  ordTaskType?: string
  carOrderNo?: string
  taskSnapshotId?: string
  msgKey?: string
  /** The list the task stands in: 'P' in progress, 'F' finished, 'C' copied to me. */
  type?: string
  replContFlag?: string
  isMerge?: string
}

export interface AuditTaskRow extends AuditTaskRef {
  ordTaskId: string
  ordTaskNo?: string
  carAssessResult?: string
  carPicUrl?: string
  carPicUrlList?: string[] | null
  vinNo?: string
  carModel?: string
  feeName?: string
  feeTyp?: string
  createTime?: string
  startUserName?: string
  flowTaskName?: string
  taskSummarize?: string
  carNum?: number
  feeItemNum?: number
  // Only in the lists of one type.
  carMercNm?: string
  sellerNm?: string
  compLogoUrl?: string
}

export interface AuditTaskFilter {
  ordTaskId: string
  carBrand: string
  vinNo: string
  carOrderNo: string
  personId: Id
  /** `personId` once more, as a list of one. */
  tradePersonIdList: Id[]
  traderId: Id
  /** `traderId` once more, as a list of one. */
  tradeIdList: Id[]
  initiatorNickname: string
  feeTypList: string[]
  createTimeBegin: string
  createTimeEnd: string
}

export interface AuditTaskQuery extends PageQuery, Partial<AuditTaskFilter> {
  ordTaskStatus: string
  flowTaskId?: string
  /** "CC" for the tasks that are copied to the user. */
  bizType?: string
  ordTaskTypeList?: string[]
}

/** What a company calls a type of task. */
export interface ProcessGroup {
  groupTyp: string
  groupName?: string
}

export const queryflowTaskStatus = (data: { flowTaskId: string }) =>
  post<{ ordTaskStatus?: string } | null>('/order/mngApp/flowTask/query', data)
/** Of all types. The list of one type is a function of the same name in `decisions.ts`. */
export const ordAuditTaskList = (data: AuditTaskQuery) =>
  post<PageResult<AuditTaskRow>>('/order/mngApp/ordAuditTaskList/new', data)
export const queryMineCC = (data: PageQuery & { ordTaskTypeList: string[] }) =>
  post<PageResult<AuditTaskRow>>('/order/mngApp/mng/queryMineCC', data)
export const processGroupList = () => get<ProcessGroup[] | null>('/flyflow/processGroup/list')
