/*
 * Lists the tags a car can have and replaces a car's tag ids with those sent.
 */
import { Hono } from 'hono'
import { ok } from '../kit/answers'
import { carOf, carTags } from '../world/cars'

export default new Hono()
  .get('/mng/comp/tag/qryList', (c) => ok(c, carTags))
  .post('/order/mngApp/tag/modify', async (c) => {
    const body = await c.req.json()
    carOf(c, body).tagIdList = body.tagIdList
    return ok(c)
  })
