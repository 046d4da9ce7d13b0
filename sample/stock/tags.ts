import { Hono } from 'hono'
import { ok } from '../kit/answers'
import { carTags } from '../world/cars'

export default new Hono().get('/mng/comp/tag/qryList', (c) => ok(c, carTags))
