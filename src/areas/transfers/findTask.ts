import { ordAuditTaskList, type AuditTaskRef } from '@/api/audit/tasks'
import { getAuditParams, NoAuditTask } from '@/areas/audit/auditParams'

/** As `getAuditParams`, and also for a row of the transfer lists, which knows only its `ordTaskId`. */
export async function findTask(query: AuditTaskRef, ordTaskType: string): Promise<AuditTaskRef> {
  const { ordTaskId } = query
  if (query.type || query.flowTaskId || !ordTaskId) return getAuditParams(query)

  const wanted = { ordTaskId, ordTaskTypeList: [ordTaskType], pageNum: 1, pageSize: 10 }
  for (const type of ['P', 'F']) {
    const rows = (await ordAuditTaskList({ ...wanted, ordTaskStatus: type }))?.content
    // It is a search: a row of another task must not be decided in this one's name.
    const row = rows?.find((found) => String(found.ordTaskId) === ordTaskId)
    if (row) return { ...row, type }
  }
  throw new NoAuditTask()
}
