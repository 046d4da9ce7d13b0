/*
 * Answers what the screens ask about the course of an audit: its nodes so far, the opinions on one
 * step, and what may be done at the current step. Each request is matched to its task by `taskOf`,
 * and the answer is derived from that task's steps. The only thing changed nowhere here is the
 * task itself: even urging just checks that a step is still open.
 */
import { Hono } from 'hono'
import type { CurrentNodeData, FlowNode, OperPerm } from '@/api/audit/flows'
import { ok, refuse } from '../kit/answers'
import { findEmployee } from '../world/parties'
import { currentStep, taskOf, type Task } from '../world/tasks'

const actions = { pass: '通过', reject: '拒绝', back: '回退', turnD: '转办', plusSign: '加签', addFee: '添加费用项' }

const namesOf = (id: Task['applicantId']) => [findEmployee(id)?.nickName ?? '']

/** As far as the flow has come. */
function nodesOf(task: Task): FlowNode[] {
  const start = { activityName: '发起人', startTime: task.createTime, assigneeNickNms: namesOf(task.applicantId) }
  // A step without a start time has not been reached, so it stays out of the history.
  const reached = task.steps.filter((step) => step.startTime)
  // The start and end are no steps of the task; they are made up from its creation and end times.
  // Assignee id, step id, grants and field permissions are taken off before a step is sent.
  return [
    { ...start, activityId: 'start', activityType: 'startEvent' },
    ...reached.map(({ assigneeId, flowTaskId: _id, grants: _grants, fieldPerms: _template, ...step }) => ({
      ...step,
      activityType: 'userTask',
      assigneeNickNms: namesOf(assigneeId),
    })),
    ...(task.endTime
      ? [{ activityId: 'end', activityType: 'endEvent', activityName: '结束', startTime: task.endTime }]
      : []),
  ].map((node) => ({ ...node, flowInstanceId: task.procInsId }))
}

export default new Hono()
  .post('/order/mngApp/purcAuditHis/detail', async (c) => ok(c, nodesOf(taskOf(c, await c.req.json()))))
  .post('/order/mngApp/taskSnapshot/detail', async (c) =>
    ok(c, nodesOf(taskOf(c, { procInsId: (await c.req.json()).taskSnapshotId }))),
  )
  .post('/order/mngApp/auditNodeList/detail', async (c) => {
    const asked = await c.req.json()
    const step = taskOf(c, asked).steps.find(({ activityId }) => activityId === asked.activityId)
    return ok(c, { auditDetailVos: step?.auditDetailVos })
  })
  .post('/order/offlineTask/taskAudit/urge', async (c) =>
    currentStep(taskOf(c, await c.req.json())) ? ok(c) : refuse('该审核已结束'),
  )
  .post('/flyflow/process/qryCurrentNodeData', async (c) => {
    const step = currentStep(taskOf(c, await c.req.json()))
    // Every known action is listed, and `isShow` marks those that the current step grants.
    const permissions = Object.entries(actions).map(([key, name]): OperPerm => ({
      key,
      name,
      isShow: !!step?.grants.includes(key),
      condition: false,
    }))
    // The permissions travel as JSON text inside the JSON answer. Once the audit is over there is
    // no step, and both fields are left out.
    return ok<CurrentNodeData>(c, { operPerms: step && JSON.stringify(permissions), fieldPerms: step?.fieldPerms })
  })
