/*
 * Revokes the task that the request names by deciding it as 'C'.
 */
import { Hono } from 'hono'
import { ok } from '../kit/answers'
import { decide, taskOf } from '../world/tasks'

export default new Hono().post('/order/mngApp/revokeFlow', async (c) => {
  decide(c, taskOf(c, await c.req.json()), 'C')
  return ok(c)
})
