import type { FileSlot } from '@/utils/files/attachments'
import { post, type PageQuery, type PageResult } from '@/utils/request'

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
}

export interface AuditTaskQuery extends PageQuery {
  ordTaskStatus: string
  flowTaskId?: string
}

export interface FlowAuditRecord {
  auditUserName?: string
  auditTime?: string
  auditFlag?: string | null
  auditOpinion?: string
  qeltFileDtoList?: FileSlot[] | null
}

export const queryflowTaskStatus = (data: { flowTaskId: string }) =>
  post<{ ordTaskStatus?: string } | null>('/order/mngApp/flowTask/query', data)
export const ordAuditTaskList = (data: AuditTaskQuery) =>
  post<PageResult<AuditTaskRow>>('/order/mngApp/ordAuditTaskList/new', data)
export const auditNodeListDetail = (data: { activityId: string; flowInstanceId: string }) =>
  post<{ auditDetailVos?: FlowAuditRecord[] | null }>('/order/mngApp/auditNodeList/detail', data)

export const taskAuditUrge = (data: { procInsId: string }) => post('/order/offlineTask/taskAudit/urge', data)
// `instanceId` is what other records call `procInsId`. A deposit fee has no task id to send with it.
export const feeApproveRevokeFlow = (data: { instanceId: string; ordTaskId?: string }) =>
  post('/order/mngApp/revokeFlow', data)
