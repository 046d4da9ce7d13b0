import type { FileSlotSubmit } from '@/utils/files/attachments'
import { get, post, submit, type PageQuery, type PageResult } from '@/utils/request'
import type { AuditTaskRow } from './tasks'

/** Pass, reject, return. */
export type AuditFlag = 'S' | 'F' | 'BACK'

export interface Opinion {
  auditOpinion: string
  qeltFileDtoList?: FileSlotSubmit[]
}

export interface BatchItem {
  flowTaskId?: string
  ordTaskType?: string
}

export interface TaskDecision extends Opinion, BatchItem {
  auditFlag?: string
  ordTaskId?: string
  msgKey?: string
}

/** As the older opinion screen of a transfer sends it. */
interface TransferDecision {
  auditFlag?: string
  auditOpinion: string
  carOrderNo?: string
  flowTaskId?: string
  ordTaskType?: string
  /** The text that a link carried. */
  qeltFileDtoList?: string
}

export interface BatchDecision extends Opinion {
  auditFlag?: string
  /** That of the first task. */
  redisLockFlowTaskId?: string
  ordAuditListReqVos: BatchItem[]
}

const PURC_AUDIT = '/order/mngApp/activity/purcAudit'
export const purcAudit = (data: TaskDecision | TransferDecision) => submit(PURC_AUDIT, data)
/** The decision screen takes any success for one. */
export const purcCheck: typeof purcAudit = (data) => post(PURC_AUDIT, data)
export const sellAudit = (data: TaskDecision) => post('/order/mngApp/activity/sellAudit', data)
export const mergeAudit = (data: BatchDecision) => submit('/order/mngApp/activity/batchAudit', data)
export const carMaintenceEditInfo = (data: { ordTaskId?: string; jsonStr: string }) =>
  post('/order/mngApp/audit/editInfo', data)

/** Of one type. The list of all types is a function of the same name in `tasks.ts`. */
export const ordAuditTaskList = (query: PageQuery & { ordTaskStatus: string; ordTaskType: string }) =>
  get<PageResult<AuditTaskRow>>('/order/mngApp/ordAuditTaskList', query)
