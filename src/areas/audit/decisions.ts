import { shallowReactive, watch } from 'vue'
import { carMaintenceEditInfo, mergeAudit, purcAudit } from '@/api/audit/decisions'
import type { AuditFlag, BatchItem, Opinion, TaskDecision } from '@/api/audit/decisions'
import type { AuditTaskRef } from '@/api/audit/tasks'
import { route } from '@/platform/page'
import { getToken } from '@/utils/request'

export const PROOFS = '158'
/** News of a batch that went through. */
export const BATCH_DECIDED = 'mergeAudit'

/** What the approver changed in a claim. */
export interface Correction {
  amount: string
  /** Ends the decision if the claim is no longer the one that was corrected. */
  check(): Promise<unknown>
  /** It comes before each try of the decision, and sends only what the back end doesn't hold yet. */
  save(): Promise<unknown>
}

/** What `purcCheck` is given: the tasks of a batch, or the correction of a maintenance claim. */
export interface DecisionGiven {
  ordAuditListReqVos?: BatchItem[]
  correction?: Correction
}

export const feeCheckLink = (auditFlag: AuditFlag, { flowTaskId }: AuditTaskRef) =>
  route('pages/feeApplyMent/feeCheck', { auditFlag, flowTaskId })

export const purcCheckLink = (type: AuditFlag, { flowTaskId, ordTaskId, ordTaskType, msgKey }: AuditTaskRef) =>
  route('pages/purcSellAudit/purcCheck', { type, flowTaskId, ordTaskId, ordTaskType, msgKey })

// While a flow goes on to the next approver its record says TO_AUDIT as before, so only we know that our step is over.
// True: it may come back, as one that was handed over does.
const endedSteps = shallowReactive(new Map<string | undefined, boolean>())
// The next user of the phone has decided none of them.
watch(getToken, () => endedSteps.clear())

export const isDecided = ({ flowTaskId }: AuditTaskRef) => !!flowTaskId && endedSteps.has(flowTaskId)

export function endSteps(steps: BatchItem[], mayReturn = false) {
  for (const { flowTaskId } of steps) endedSteps.set(flowTaskId, mayReturn)
}

/** At each opening of a task, and once the back end says that it waits for the user. */
export function beginStep({ flowTaskId }: AuditTaskRef) {
  if (endedSteps.get(flowTaskId)) endedSteps.delete(flowTaskId)
}

export async function decideTask(decision: TaskDecision, send = purcAudit) {
  await send(decision)
  endSteps([decision])
}

export async function decideBatch(tasks: BatchItem[], decision: Opinion & { auditFlag?: string }) {
  await mergeAudit({ redisLockFlowTaskId: tasks[0]?.flowTaskId, ...decision, ordAuditListReqVos: tasks })
  endSteps(tasks)
}

export const saveClaim = (ordTaskId: string | undefined, claim: object) =>
  carMaintenceEditInfo({ ordTaskId, jsonStr: JSON.stringify(claim) })
