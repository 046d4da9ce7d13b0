/*
 * Passes the current step of an audit to a colleague, or adds a colleague to sign before it, and
 * lists who can be chosen. Both moves share the handler that `mover` builds; they differ in the
 * kind of move, the field that names the colleague and the file type of the proofs.
 */
import { Hono, type Context } from 'hono'
import type { Member, TaskMove } from '@/api/audit/flows'
import { ok, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { same } from '../kit/rows'
import { staff } from '../world/parties'
import { currentStep, handOver, taskOf, type Move } from '../world/tasks'

// The history finds the proofs of a move under a file type of its own.
const mover = (type: Move['type'], to: 'assigneeUserId' | 'addSignUserId', fileType: string) => async (c: Context) => {
  const sent = await c.req.json<TaskMove>()
  const task = taskOf(c, sent)
  // The step must still be the current one, or a late or repeated request would move the step that
  // came after it.
  if (currentStep(task)?.flowTaskId !== sent.flowTaskId) refuse('当前任务已被处理')
  const qeltFileDtoList = shownGroups(c, sent.qeltFileDtoList).map((group) => ({ ...group, fileType }))
  handOver(c, task, sent[to] ?? '', { type, reason: sent.reason, qeltFileDtoList })
  return ok(c)
}

export default new Hono()
  .post('/order/offlineTask/mngApp/taskTransfer', mover('taskTransHandle', 'assigneeUserId', '1581'))
  .post('/order/offlineTask/mngApp/taskAddSign', mover('frontAddSignHandle', 'addSignUserId', '1582'))
  .post('/order/offlineTask/setAssignee/userListQry', (c) =>
    ok(
      c,
      staff
        .filter(({ userId }) => !same(userId, sessionOf(c).account.user.userId))
        .map(({ userId, nickName: name, phonenumber: phone }): Member => ({ userId, name, phone, text: name })),
    ),
  )
