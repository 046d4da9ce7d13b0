/*
 * Manages the operators of a company: listing, reading, adding and changing them, next to the
 * fixed dealers, roles and posts they refer to. The operators are seeded from the colleagues and
 * kept per company; adding and changing work on that stored list, so later reads show the result.
 * A lookup that fails is answered with a refusal and changes nothing.
 */
import { Hono, type Context } from 'hono'
import type { Dealer, OperatorDetails, OperatorDraft, OperatorUser } from '@/api/staff'
import type { Id } from '@/utils/request'
import { ok, pageOf, refused } from './kit/answers'
import { perCompany } from './kit/company'
import { colleagues, COMPANY_NAME, findDepartment } from './world/parties'

type Operator = OperatorUser & OperatorDraft & { compId?: Id }

const dealers: Dealer[] = [
  { compId: 'C01', compName: COMPANY_NAME },
  { compId: 'C02', compName: '临澜市望舟汽车贸易有限公司' },
]
/**
 * The ids count from 1, and the roleIds and postIds of the operators refer to them.
 */
const roles = ['管理员', '采购员', '销售员', '财务'].map((roleName, at) => ({ roleId: at + 1, roleName }))
const posts = ['店长', '评估师', '销售顾问'].map((postName, at) => ({ postId: at + 1, postName }))

/**
 * The position spreads the variants. The first operator alone has roles 1 and 4 and data scope
 * '1'; position 1 gets role 3, position 2 role 4, position 3 role 2. Status '1' falls on positions
 * 2, 7, 12 and so on, so the status filter has something to find.
 */
const operators = perCompany('operators', () =>
  colleagues.map((employee, at): Operator => ({
    ...employee,
    status: at % 5 === 2 ? '1' : '0',
    userType: at % 4 ? '01' : '00',
    compId: dealers[at % dealers.length]!.compId,
    email: `${employee.userName}@example.com`,
    belongDeptName: findDepartment(employee.deptId)?.deptName,
    dataScope: at ? '3' : '1',
    roleIds: at ? [2 + (at % 3)] : [1, 4],
    postIds: [1 + (at % 3)],
  })),
)

/**
 * Both sides are compared as text, because the id is text in a path but may be a number in a body
 * or in the stored record.
 */
const find = (c: Context, userId: unknown) => operators(c).find((other) => String(other.userId) === String(userId))
const NO_SUCH_USER = '用户不存在'

export default new Hono()
  .get('/customer/compBase/jsxInfoList', (c) => ok(c, dealers))
  .get('/system/user/list', (c) => {
    const query = c.req.query()
    // The names match on a part and the other three keys exactly. A missing name filter becomes an
    // empty string, which any text includes; a missing exact filter is skipped.
    const found = operators(c).filter(
      (operator) =>
        (['userName', 'nickName'] as const).every((key) => operator[key]?.includes(query[key] ?? '')) &&
        (['status', 'userType', 'compId'] as const).every((key) => !query[key] || operator[key] === query[key]),
    )
    // The total counts all matches, not just those on the page.
    return c.json({ code: 200, rows: pageOf(found, query).content, total: found.length })
  })
  .get('/system/user/:userId{\\d+}', (c) => {
    const operator = find(c, c.req.param('userId'))
    if (!operator) return refused(c, NO_SUCH_USER)
    // The assigned ids travel beside the user data, next to the full lists to choose from.
    const { roleIds, postIds, ...data } = operator
    return c.json({ code: 200, ...({ data, roles, posts, roleIds, postIds } satisfies OperatorDetails) })
  })
  .get('/system/role/list', (c) => c.json({ code: 200, rows: roles, total: roles.length }))
  .post('/system/user', async (c) => {
    const draft = await c.req.json<OperatorDraft>()
    if (operators(c).some(({ userName }) => userName === draft.userName)) return refused(c, '登录账号已存在')
    // The id follows the spread, so one sent by the client is overridden. Operators are not
    // removed here, so the growing length gives each added one a different number.
    operators(c).push({ ...draft, userId: 101 + operators(c).length })
    return ok(c)
  })
  .put('/system/user', async (c) => {
    // The id is split off to find the operator and so can't be overwritten by the merge below.
    const { userId, ...draft } = await c.req.json<Operator>()
    const operator = find(c, userId)
    if (!operator) return refused(c, NO_SUCH_USER)
    // Merged in place: fields the request leaves out keep their values.
    Object.assign(operator, draft)
    return ok(c)
  })
  .put('/system/user/resetPwd', async (c) => (find(c, (await c.req.json()).userId) ? ok(c) : refused(c, NO_SUCH_USER)))
