/*
 * Answers the sample back end's requests on the user's own account: profile, password, picture,
 * social sign-in bindings and the ring switch. Handlers take the account from `sessionOf(c)` and
 * change it in place, so the next profile request shows the change. Pictures and bindings live in
 * maps shared between requests. The handlers of `open` ask for no session, unlike those of the
 * default router.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { BindInfo, BindResult, ProfileAnswer, RingSwitch, UserProfile } from '@/api/account'
import { ok, refused } from './kit/answers'
import { perCompany, sessionOf, socialBindings } from './kit/company'
import { remembered } from './kit/memory'
import { webPage } from './kit/webPage'

const PROFILE = '/system/user/profile'

/** By stored path, which nobody can guess. */
const avatars = remembered('avatars', () => new Map<string, ArrayBuffer>())
const ringSwitch = perCompany('ring switch', (): RingSwitch => ({ id: 1, configValue: 'Y' }))

/**
 * Compares accounts by reference, so a code bound in another session of the same account counts as
 * well.
 */
const ownIdentities = (c: Context) =>
  [...socialBindings].filter(([, { account }]) => account === sessionOf(c).account).map(([code]) => code)

export const open = new Hono()
  .get('/avatars/:name', (c) => {
    // The key is the whole path, just as the upload stored it and returned it in `imgUrl`.
    const bytes = avatars.get(`/avatars/${c.req.param('name')}`)
    return bytes ? c.body(bytes, 200, { 'Content-Type': 'image/jpeg' }) : c.notFound()
  })
  // Where an invitation leads.
  .get('/share/apps/', (c) =>
    webPage(
      c,
      '注册岫禾澜舟',
      html`
        <p>演示环境不受理注册。</p>
      `,
    ),
  )

export default new Hono()
  .get(PROFILE, (c) => {
    const { user } = sessionOf(c).account
    // The made-up address gives way as soon as `user` has an `email` of its own, because the
    // spread comes later.
    const data = { email: `${user.userName}@example.com`, ...user }
    return c.json({ code: 200, ...({ data, postGroup: '业务经理', roleGroup: '普通角色' } satisfies ProfileAnswer) })
  })
  .put(PROFILE, async (c) => {
    // Takes these two fields alone; whatever else the form sends leaves the user as it was.
    const { email, sex } = await c.req.json<UserProfile>()
    Object.assign(sessionOf(c).account.user, { email, sex })
    return ok(c)
  })
  .put(`${PROFILE}/updatePwd`, (c) => {
    const { account } = sessionOf(c)
    const { oldPassword, newPassword } = c.req.query()
    // The old password is checked first, so a wrong one is what gets reported even when the new
    // one is empty too.
    if (oldPassword !== account.password) return refused(c, '旧密码不正确')
    if (!newPassword) return refused(c, '新密码不能为空')
    account.password = newPassword
    return ok(c)
  })
  .post(`${PROFILE}/avatar`, async (c) => {
    const { avatarfile } = await c.req.parseBody()
    if (!(avatarfile instanceof File) || !avatarfile.size) return refused(c, '上传文件不能为空')
    const imgUrl = `/avatars/${randomUUID()}.jpg`
    avatars.set(imgUrl, await avatarfile.arrayBuffer())
    sessionOf(c).account.user.avatar = imgUrl
    return c.json({ code: 200, imgUrl })
  })
  .post(`${PROFILE}/cancelApply`, async (c) => ((await c.req.json()).reason ? ok(c) : refused(c, '注销原因不能为空')))
  .post('/auth/login/qryBindInfo', (c) =>
    ok<BindInfo>(c, ownIdentities(c).length ? { bindType: 'bind', nickName: '一路顺风' } : { bindType: 'unbind' }),
  )
  .post('/auth/login/zykBindInside', async (c) => {
    const { code } = await c.req.json()
    if (socialBindings.has(code)) return refused(c, '该微信已绑定其他账号')
    socialBindings.set(code, sessionOf(c))
    return ok<BindResult>(c, { status: '00' })
  })
  .post('/auth/login/unbindInside', (c) => {
    // `ownIdentities` has copied the codes into an array, so deleting from the map doesn't disturb
    // the loop.
    for (const code of ownIdentities(c)) socialBindings.delete(code)
    return ok<BindResult>(c, { status: '00' })
  })
  .get('/customer/config/ringSwitchDetail', (c) => ok(c, ringSwitch(c)))
  .get('/customer/config/ringSwitchSet', (c) => {
    // Anything but 'Y', a missing value included, turns the switch off.
    ringSwitch(c).configValue = c.req.query('configValue') === 'Y' ? 'Y' : 'N'
    return ok(c)
  })
