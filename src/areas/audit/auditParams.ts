import { ordAuditTaskList, queryflowTaskStatus, type AuditTaskRef } from '@/api/audit/tasks'
import { Reported } from '@/platform/messages'

/** The link names no task that is still there. Unlike a `RequestFailure`, asking again won't help. */
export class NoAuditTask extends Reported {}

/** The task of an approval screen, whose link may carry only the `flowTaskId`. */
export async function getAuditParams(query?: AuditTaskRef): Promise<AuditTaskRef> {
  if (query?.type) return query
  const flowTaskId = query?.flowTaskId
  if (!flowTaskId) throw new NoAuditTask()

  const ordTaskStatus = (await queryflowTaskStatus({ flowTaskId }))?.ordTaskStatus
  if (!ordTaskStatus) throw new NoAuditTask()

  const task = (await ordAuditTaskList({ flowTaskId, pageNum: 1, pageSize: 10, ordTaskStatus }))?.content?.[0]
  if (!task) throw new NoAuditTask()
  return { ...task, type: ordTaskStatus, msgKey: query.msgKey || task.msgKey }
}
