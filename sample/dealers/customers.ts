/*
 * Keeps the customers who registered themselves or were invited, along with their memos and a
 * track of what they did. The customers are made once per company from short seed lists and then
 * changed in place, so edits last between requests. Handlers first find the customer or memo,
 * refusing an unknown id, and then alter the object found.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { CustomerEdit, CustomerMemo, CustomerTrack, InternalCustomer } from '@/api/dealers/customers'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { accountsOf, perCompany, sessionOf } from '../kit/company'
import { inTurn, is, mentions, same, withId } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { STAFF } from '../world/parties'

interface Customer extends InternalCustomer {
  /** Who invited the customer. */
  salesmanId?: Id
  /**
   * Newest first: the seeds are dated that way and new memos are put in front.
   */
  userMemoRspVoList: CustomerMemo[]
  /**
   * Newest first as well; an edit of the customer adds its entry in front.
   */
  paramTrackRspVoList: CustomerTrack[]
}

const names = '乔安宁 毛子昂 段雨晴 侯立言 龚书涵 万嘉铭 雷思源 钱沐阳 汤婉清 尹浩然 黎知夏 易承安'.split(' ')
const homes = [
  { province: '江苏省', city: '苏州市' },
  { province: '浙江省', city: '杭州市' },
  { province: '浙江省', city: '宁波市' },
]
/** Of the first customers; the second has no home either. */
const memos = [['想看十五万以内的SUV，周六下午到店', '有一台旧车想置换'], [], ['关注分期方案，首付三成']]

const customers = perCompany('internal customers', (c) => {
  // Each company's accounts must include one named 'partner', or building the customers fails
  // here.
  const partner = accountsOf(sessionOf(c).company).find(({ user }) => user.userName === 'partner')!.user
  return names.map((name, at): Customer => {
    // Customers take turns: the first is invited by the partner, the second by nobody, the third
    // by the sales employee, and so on. Registration type, inviter and track text all follow from
    // this.
    const inviter = inTurn([partner, undefined, STAFF.sales], at)
    // The fifth customer (at 4) registered 14 days ago and viewed cars a day later, 13 days ago.
    // Growing ages keep the newest customer first.
    const createTime = daysAgo(at * 3 + 2, '10:18:00')
    const content = inviter ? `通过${inviter.nickName}的邀请注册` : '在微店自行注册'
    // Ids come from the position: the third customer is 7003 with memo 9021. The step of ten keeps
    // memo ids apart while a customer starts with at most ten.
    return {
      carUsrId: 7001 + at,
      name,
      phone: `139000081${10 + at}`,
      ...(at !== 1 && inTurn(homes, at)),
      regTyp: inviter ? 'YQ' : 'ZX',
      salesmanId: inviter?.userId,
      createTime,
      userMemoRspVoList: (memos[at] ?? []).map((remark, number) => ({
        id: 9001 + at * 10 + number,
        remark,
        memoName: '跟进记录',
        updaterNickNm: STAFF.sales.nickName,
        createTime: daysAgo(number + 1, '16:05:00'),
      })),
      paramTrackRspVoList: [
        { funcNm: '浏览车辆', content: '在微店查看了在售车辆', createNickNm: name, createTime: daysAgo(at * 3 + 1) },
        { funcNm: '注册', content, createNickNm: name, createTime },
      ],
    }
  })
})

const customerOf = (c: Context, { carUsrId }: { carUsrId?: Id }) =>
  customers(c).find((one) => same(carUsrId, one.carUsrId)) ?? refuse('客户不存在')
/**
 * The request names only the memo, so all customers are searched. The result is the customer's own
 * list, not a copy, so that deleting from it takes effect.
 */
const memosWith = (c: Context, id?: Id) =>
  customers(c).find((one) => withId(one.userMemoRspVoList, id))?.userMemoRspVoList ?? refuse('备注不存在')
const userName = (c: Context) => sessionOf(c).account.user.nickName

export default new Hono()
  .get('/mng/cust/regis/list', (c) => {
    const query = c.req.query()
    const found = customers(c).filter((one) => is(query.salesmanId, one.salesmanId) && mentions(query.phone, one.phone))
    return ok(c, pageOf(found, query))
  })
  .post('/mng/cust/detail/query', async (c) => ok(c, customerOf(c, await c.req.json())))
  .post('/mng/cust/data/edit', async (c) => {
    const { carUsrId, name, province, city, proCity } = await c.req.json<CustomerEdit>()
    // The lookup comes first, so an unknown customer is refused before anything changes. A
    // province or city missing from the request overwrites the old one with undefined.
    const customer = Object.assign(customerOf(c, { carUsrId }), { name, province, city })
    // The joined proCity goes only into the track; the customer keeps province and city.
    const content = `${name}，${proCity}`
    customer.paramTrackRspVoList.unshift({ funcNm: '修改资料', content, createNickNm: userName(c), createTime: now() })
    return ok(c)
  })
  .post('/mng/cust/memo/add', async (c) => {
    const { carUsrId, remark } = await c.req.json()
    const memo = { id: randomUUID(), remark, memoName: '跟进记录', updaterNickNm: userName(c), createTime: now() }
    customerOf(c, { carUsrId }).userMemoRspVoList.unshift(memo)
    return ok(c)
  })
  .post('/mng/cust/memo/edit', async (c) => {
    const { id, remark } = await c.req.json()
    // The memo keeps its createTime and place in the list, but its updater becomes whoever is
    // signed in.
    Object.assign(withId(memosWith(c, id), id)!, { remark, updaterNickNm: userName(c) })
    return ok(c)
  })
  .delete('/mng/cust/memo/delete/:id', (c) => {
    const id = c.req.param('id')
    const all = memosWith(c, id)
    // Removes in place, because a filtered copy would leave the customer's list unchanged.
    all.splice(all.indexOf(withId(all, id)!), 1)
    return ok(c)
  })
