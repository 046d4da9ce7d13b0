/*
 * Keeps the company's list of storage places and puts cars in them. The list starts from two fixed
 * places and those the cars already stand in, and grows by the add route.
 */
import { Hono } from 'hono'
import type { StorageLocation } from '@/api/stock/places'
import { ok, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { mentions, withId } from '../kit/rows'
import { carOf, cars } from '../world/cars'

const locations = perCompany('storage locations', (c): StorageLocation[] => [
  { id: 1, positionNm: '展厅' },
  { id: 2, positionNm: '整备车间' },
  ...cars(c).flatMap(({ carPositionId: id, inventoryLocation }) => (id ? { id, positionNm: inventoryLocation! } : [])),
])

export default new Hono()
  .get('/mngApp/customer/position/qryList', (c) =>
    ok(
      c,
      locations(c).filter(({ positionNm }) => mentions(c.req.query('positionNm'), positionNm)),
    ),
  )
  .post('/mngApp/customer/position/add', async (c) => {
    const positionNm = (await c.req.json()).positionNm?.trim() || refuse('库位名称不能为空')
    // Compared after trimming, so spaces around a name don't make it a new one.
    if (locations(c).some((other) => other.positionNm === positionNm)) refuse('库位已存在')
    // With six places the next gets 106. Since places are not removed here, the number rises with
    // each one added.
    const id = 100 + locations(c).length
    locations(c).push({ id, positionNm })
    return ok(c, { positionId: id })
  })
  .post('/mngApp/customer/ordCarPosition/update', async (c) => {
    const body = await c.req.json()
    const { id, positionNm } = withId(locations(c), body.positionId) ?? refuse('请选择库位')
    const carPositionOperator = sessionOf(c).account.user.nickName
    // The car keeps the name beside the id, along with who moved it. An unknown place has been
    // refused by then.
    Object.assign(carOf(c, body), { carPositionId: id, inventoryLocation: positionNm, carPositionOperator })
    return ok(c)
  })
