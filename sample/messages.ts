import { Hono } from 'hono'
import { ok } from './kit/answers'

export default new Hono().post('/pubbase/mng/pubMsgInfo/countRead', async (c) =>
  ok(c, (await c.req.json()).tmplTyp === '01' ? 7 : 5),
)
