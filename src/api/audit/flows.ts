import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { post, type Id } from '@/utils/request'

export interface FlowAuditRecord {
  auditUserName?: string
  auditTime?: string
  auditFlag?: string | null
  auditOpinion?: string
  qeltFileDtoList?: FileSlot[] | null
}

/** A hand-over, or a signer added in front. */
export interface FlowHandleRecord {
  commentId?: string
  type?: string
  content?: string
  crtTime?: string
  reason?: string
  finTime?: string
  qeltFileDtoList?: FileSlot[] | null
}

export interface FlowNode {
  activityId?: string
  flowInstanceId?: string
  activityName?: string
  /** Anything but "startEvent" and "endEvent" is an approval. */
  activityType?: string
  startTime?: string
  assigneeNickNms?: string[] | null
  userOssAvatar?: string
  /** Null while it is being approved. */
  auditFlag?: string | null
  /** "1": several approvers sign, so there are decisions to read before it has a result. */
  signMode?: string
  auditDetailVos?: FlowAuditRecord[] | null
  taskHandleDtoList?: FlowHandleRecord[] | null
}

export interface OperPerm {
  name?: string
  /** The id of an action: pass, reject, back, turnD, plusSign, addFee. */
  key: string
  isShow?: boolean
  condition?: boolean
}

export interface CurrentNodeData {
  /** The JSON text of an `OperPerm` list. */
  operPerms?: string | null
  /** The JSON text of the form template for the fee items that the node may edit. */
  fieldPerms?: string | null
}

/** One form serves both an added signer and a hand-over, and is sent whole. */
export interface TaskMove {
  flowTaskId?: string
  signTyp: string
  reason: string
  addSignUserId?: Id
  addSignUserName?: string
  assigneeUserId?: Id
  assigneeUserName?: string
  qeltFileDtoList?: FileSlotSubmit[]
}

export interface Member {
  userId: Id
  name?: string
  phone?: string
  /** What a search matches. */
  text?: string
}

export const qryCurrentNodeData = (data: { procInsId: string }) =>
  post<CurrentNodeData | null>('/flyflow/process/qryCurrentNodeData', data)
export const purcAuditHis = (data: { flowInstanceId: string }) =>
  post<FlowNode[] | null>('/order/mngApp/purcAuditHis/detail', data)
export const taskSnapshot = (data: { taskSnapshotId: string }) =>
  post<FlowNode[] | null>('/order/mngApp/taskSnapshot/detail', data)
export const auditNodeListDetail = (data: { activityId: string; flowInstanceId: string }) =>
  post<{ auditDetailVos?: FlowAuditRecord[] | null } | null>('/order/mngApp/auditNodeList/detail', data)

export const delegateTask = (data: TaskMove) => post('/order/offlineTask/mngApp/taskAddSign', data)
export const taskTransfer = (data: TaskMove) => post('/order/offlineTask/mngApp/taskTransfer', data)
export const userListQry = (data: { userNickName: string }) =>
  post<Member[] | null>('/order/offlineTask/setAssignee/userListQry', data)

export const taskAuditUrge = (data: { procInsId: string }) => post('/order/offlineTask/taskAudit/urge', data)
// `instanceId` is what other records call `procInsId`. A deposit fee has no task id to send with it.
export const feeApproveRevokeFlow = (data: { instanceId: string; ordTaskId?: string }) =>
  post('/order/mngApp/revokeFlow', data)
