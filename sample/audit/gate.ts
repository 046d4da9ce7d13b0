/*
 * Tells whether the latest audit of one type on an order is over, which it is once its result is
 * no longer TO_AUDIT; with no such task, `isEnd` is the text 'null'.
 */
import { Hono } from 'hono'
import type { FlowGateResult } from '@/api/audit/gate'
import { ok } from '../kit/answers'
import { lastTaskOn } from '../world/tasks'

export default new Hono().post('/order/mngApp/queryFlow/proDefId', async (c) => {
  const { carOrderNo, ordTaskType } = await c.req.json()
  const task = lastTaskOn(c, carOrderNo, ordTaskType)
  if (!task) return ok<FlowGateResult>(c, { isEnd: 'null' })
  return ok<FlowGateResult>(c, {
    isEnd: task.result !== 'TO_AUDIT',
    procInsId: task.procInsId,
    ordTaskId: task.ordTaskId,
  })
})
