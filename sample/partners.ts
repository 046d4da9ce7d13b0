/*
 * Answers the requests for partner accounts: listing, showing and adding them, completing the
 * signed-in user's own data, and signing the agreement. Partners have no store of their own; they
 * are the company's accounts with one user type, so an insert shows up in the next list. Signing
 * runs through a shared map: one route puts the session's user under a fresh key, and the open
 * routes find the user by that key without reading a session.
 */
import { randomUUID } from 'node:crypto'
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { PartnerUser, PartnerUserDraft, PartnerUserUpdate } from '@/api/staff'
import { ok, pageOf, publicUrl, refused } from './kit/answers'
import { accountsOf, SAMPLE_PASSWORD, sessionOf } from './kit/company'
import { remembered } from './kit/memory'
import { shownGroups } from './kit/pictures'
import { signedPage, webPage } from './kit/webPage'
import { departments, findDepartment } from './world/parties'

const PARTNER = '03'

const accounts = (c: Context) => accountsOf(sessionOf(c).company)
const partners = (c: Context) => accounts(c).flatMap(({ user }) => (user.userType === PARTNER ? [user] : []))

/** Who signs, by the key in the address of the signing page. */
const signers = remembered('signers', () => new Map<string, PartnerUser>())

export const open = new Hono()
  .get('/signing/:key', (c) => {
    const signer = signers.get(c.req.param('key'))
    if (!signer) return c.notFound()
    return webPage(
      c,
      '合伙人合作协议',
      html`
        <p>
          甲方：岫禾澜舟二手车有限公司
          <br />
          乙方：${signer.nickName}
        </p>
        <h2>一、合作内容</h2>
        <p>乙方向甲方介绍有购车或售车意向的客户，甲方按成交结果向乙方结算服务费。</p>
        <h2>二、说明</h2>
        <p>本页面仅用于演示，不产生任何法律效力。</p>
        <form method="post"><button>确认签署</button></form>
      `,
    )
  })
  .post('/signing/:key', (c) => {
    const signer = signers.get(c.req.param('key'))
    if (!signer) return c.notFound()
    signer.signFlg = 'Y'
    return signedPage(c)
  })

export default new Hono()
  .get('/system/belongDept/belongDeptList/userDept', (c) =>
    ok(
      c,
      departments.filter(({ parentId }) => parentId),
    ),
  )
  .get('/system/userPartner/list', (c) => {
    // Without a name in the query the search text is empty, which every nickname contains, so only
    // users without a nickname drop out.
    const found = partners(c).filter(({ nickName }) => nickName?.includes(c.req.query('nickName') ?? ''))
    // filter has made a new array, so reversing it leaves the accounts in their own order. The
    // latest insert comes first.
    return ok(c, pageOf<PartnerUser>(found.reverse(), c.req.query()))
  })
  .get('/system/userPartner/:userId{\\d+}', (c) => {
    const partner = partners(c).find(({ userId }) => String(userId) === c.req.param('userId'))
    return partner ? ok<PartnerUser>(c, partner) : refused(c, '用户不存在')
  })
  .post('/system/userPartner/insert', async (c) => {
    const { nickName, sex, email, deptId, userName, phonenumber, remark } =
      await c.req.json<Required<PartnerUserDraft>>()
    // Looks through all accounts of the company, not just the partners.
    if (accounts(c).some(({ user }) => user.userName === userName)) return refused(c, '登录账号已存在')
    accounts(c).push({
      user: {
        userId: accounts(c).length + 1,
        userType: PARTNER,
        compId: sessionOf(c).company,
        nickName,
        sex,
        email,
        deptId,
        dept: findDepartment(deptId),
        userName,
        phonenumber,
        remark,
        status: 0,
        createTime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
        infoComplete: 'N',
        signFlg: 'N',
      },
      password: SAMPLE_PASSWORD,
      permissions: ['mngCust:regis:list'],
    })
    return ok(c)
  })
  .post('/system/userPartner/update', async (c) => {
    const { nickName, idCard, bankNo, bankPhone, email, idCardAddress, qeltFileDtoList } =
      await c.req.json<PartnerUserUpdate>()
    // Each side needs a group with at least one picture: two for USER_POS and none for USER_OPP
    // still give N, as does a request without the list.
    const bothSides = ['USER_POS', 'USER_OPP'].every((side) =>
      qeltFileDtoList?.some(({ fileType, filePathList }) => fileType === side && filePathList.length),
    )
    // infoComplete is worked out anew each time, so it can fall back to N. A field the request
    // leaves out is overwritten with undefined.
    Object.assign(sessionOf(c).account.user, {
      nickName,
      idCard,
      bankNo,
      bankPhone,
      email,
      idCardAddress,
      qeltFileDtoList: shownGroups(c, qeltFileDtoList),
      infoComplete: bothSides ? 'Y' : 'N',
    } satisfies Partial<PartnerUser>)
    return ok(c)
  })
  .get('/system/userPartner/qryPartnerSignUrl', (c) => {
    const key = randomUUID()
    // Holds the user object that the session gave, not a copy, so signing sets the flag on that
    // same object.
    signers.set(key, sessionOf(c).account.user)
    return ok(c, { signUrl: publicUrl(c, `/signing/${key}`) })
  })
