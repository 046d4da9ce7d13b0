import { shallowReactive, watch } from 'vue'
import { carMaintenceEditInfo, mergeAudit, purcAudit } from '@/api/audit/decisions'
import type { AuditFlag, BatchItem, Opinion, TaskDecision } from '@/api/audit/decisions'
import type { AuditTaskRef } from '@/api/audit/tasks'
import { refuse } from '@/platform/messages'
import { notify, route } from '@/platform/page'
import { getToken } from '@/utils/request'

export const PROOFS = '158'
/** News of a batch that went through. */
export const BATCH_DECIDED = 'mergeAudit'

/** What `purcCheck` is given: the tasks of a batch, or the maintenance claim whose items the approver changed. */
export interface DecisionGiven {
  ordAuditListReqVos?: BatchItem[]
  claim?: object
  /** The claim is about to be sent: without `saved`, nobody knows what the back end holds. */
  saving?(): unknown
  /** The claim has been saved, whatever becomes of the decision. */
  saved?(): unknown
}

export const feeCheckLink = (auditFlag: AuditFlag, { flowTaskId }: AuditTaskRef) =>
  route('pages/feeApplyMent/feeCheck', { auditFlag, flowTaskId })

export const purcCheckLink = (type: AuditFlag, { flowTaskId, ordTaskId, ordTaskType, msgKey }: AuditTaskRef) =>
  route('pages/purcSellAudit/purcCheck', { type, flowTaskId, ordTaskId, ordTaskType, msgKey })

// While a flow goes on to the next approver its record says TO_AUDIT as before, so only we know that our step is over.
const decidedSteps = shallowReactive(new Set<string | undefined>())
// The next user of the phone has decided none of them.
watch(getToken, () => decidedSteps.clear())

export const isDecided = ({ flowTaskId }: AuditTaskRef) => !!flowTaskId && decidedSteps.has(flowTaskId)

/** Of a request that takes a task off the user's list. */
export async function tellIfFailed(request: Promise<unknown>) {
  try {
    await request
  } catch (error) {
    // Only the answer may be lost, or a colleague was faster: the lists beneath must look again all the same.
    notify('queryParams')
    throw error
  }
}

async function decideSteps(steps: BatchItem[], request: Promise<unknown>) {
  await tellIfFailed(request)
  for (const { flowTaskId } of steps) decidedSteps.add(flowTaskId)
}

export const decideTask = (decision: TaskDecision) => decideSteps([decision], purcAudit(decision))

export async function decideBatch(ordAuditListReqVos: BatchItem[], decision: Opinion & { auditFlag?: string }) {
  const first = ordAuditListReqVos[0] ?? refuse('请选择要审核的任务')
  const batch = { redisLockFlowTaskId: first.flowTaskId, ...decision, ordAuditListReqVos }
  await decideSteps(ordAuditListReqVos, mergeAudit(batch))
  notify(BATCH_DECIDED)
}

export const saveClaim = (ordTaskId: string | undefined, claim: object) =>
  carMaintenceEditInfo({ ordTaskId, jsonStr: JSON.stringify(claim) })
