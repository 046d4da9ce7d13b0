/*
 * Keeps the memos on cars and the items they are filed under, both per company. A memo stores the
 * id of its item, and the name is looked up on reading. Writes pass through `written` or
 * `freeName`, which refuse bad input before anything is stored. New memos and new items draw their
 * ids from one shared counter.
 */
import { Hono, type Context } from 'hono'
import type { CarMemo, CarMemoVo, MemoItem } from '@/api/stock/memos'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { same, withId } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { carOf, type Car } from '../world/cars'
import { CAR } from '../world/lot'

type Memo = CarMemoVo & CarMemo

/**
 * Wrapped in an object so that the increment lasts between requests. The first id given out is
 * 711, above those of the memos below.
 */
const lastId = perCompany('last memo id', () => ({ id: 710 }))

const items = perCompany('memo items', () =>
  ['客户反馈', '整备', '手续'].map((name, at): MemoItem & { id: Id } => ({ id: at + 1, name, sceneTyp: 'MEMO_TYP' })),
)

const memo = (id: Id, days: number, updaterNickNm: string, propertyId: Id, carMemoContent: string): Memo => ({
  id,
  carId: CAR.showpiece.carId,
  updaterNickNm,
  propertyId,
  carMemoContent,
  createTime: daysAgo(days, '10:18:00'),
})

/**
 * Newest first; a new memo is put in front to keep it so.
 */
const memos = perCompany('car memos', () => [
  memo(701, 2, '沈若溪', 1, '两位客户都问到右前门的划痕，建议补漆后再拍照。'),
  memo(702, 20, '周启航', 2, '已换机油机滤，备用钥匙在前台。'),
])

/**
 * Taking the name at this point means that a renamed item shows on older memos too.
 */
export const memosOf = (c: Context, car: Car): CarMemoVo[] =>
  memos(c)
    .filter(({ carId }) => same(carId, car.carId))
    .map((row) => ({ ...row, memoName: withId(items(c), row.propertyId)?.name }))

const memoOf = (c: Context, id?: Id) => withId(memos(c), id) ?? refuse('备注不存在')
const itemOf = (c: Context, id?: Id) => withId(items(c), id) ?? refuse('备注项不存在')

/**
 * Checks the item and the text: content of nothing but spaces is refused. The id stored is the
 * item's own and not the one sent, so that the strict comparison on deleting an item finds it.
 */
const written = (c: Context, { propertyId, carMemoContent }: CarMemo) => ({
  propertyId: itemOf(c, propertyId || refuse('请选择备注项')).id,
  carMemoContent: carMemoContent?.trim() || refuse('备注内容不能为空'),
  updaterNickNm: sessionOf(c).account.user.nickName,
})

/**
 * An item may keep its own name when saved again; the name is refused only if another item has it.
 */
const freeName = (c: Context, { id, name }: MemoItem) =>
  items(c).some((item) => item.name === name && !same(id, item.id)) ? refuse('备注项已存在') : name

export default new Hono()
  .post('/order/carMemo', async (c) => {
    const body = await c.req.json<CarMemo>()
    // The checks run before the counter is raised, so a refused memo uses up no id.
    memos(c).unshift({ ...written(c, body), carId: carOf(c, body).carId, id: ++lastId(c).id, createTime: now() })
    return ok(c)
  })
  .put('/order/carMemo', async (c) => {
    const body = await c.req.json<CarMemo>()
    // The car and the time of creation stay, but the author becomes whoever edited last.
    Object.assign(memoOf(c, body.id), written(c, body))
    return ok(c)
  })
  .get('/order/carMemo/:id', (c) => ok(c, memoOf(c, c.req.param('id'))))
  .delete('/order/carMemo/:id', (c) => {
    // `memoOf` refuses an unknown id, so the index is never -1, which would remove the last memo.
    memos(c).splice(memos(c).indexOf(memoOf(c, c.req.param('id'))), 1)
    return ok(c)
  })
  .get('/customer/property/list', (c) => ok(c, pageOf(items(c), c.req.query())))
  .get('/customer/property/query/list', (c) => ok(c, items(c)))
  .get('/customer/property/:id{\\d+}', (c) => ok(c, itemOf(c, c.req.param('id'))))
  .post('/customer/property', async (c) => {
    const { name, sceneTyp } = await c.req.json<MemoItem>()
    items(c).push({ name: freeName(c, { name }), sceneTyp, id: ++lastId(c).id })
    return ok(c)
  })
  .put('/customer/property', async (c) => {
    const body = await c.req.json<MemoItem>()
    itemOf(c, body.id).name = freeName(c, body)
    return ok(c)
  })
  .delete('/customer/property/:id', (c) => {
    const item = itemOf(c, c.req.param('id'))
    // A memo would lose its name if its item went away.
    if (memos(c).some(({ propertyId }) => propertyId === item.id)) refuse('该备注项已被使用，不能删除')
    items(c).splice(items(c).indexOf(item), 1)
    return ok(c)
  })
