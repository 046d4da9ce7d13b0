/*
 * Signs users in by password or by a social identity and answers who is signed in. A password
 * sign-in first uses up a captcha, then either begins a session or, for accounts that need it,
 * hands out a provisional token for the SMS check. A social sign-in with an unknown code gets a
 * key under which the code waits until a password sign-in binds it. Captchas, pending checks and
 * waiting codes sit in remembered maps, and each entry is dropped once it has served.
 */
import { randomInt, randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { Captcha, Credentials, SessionInfo, SignInAnswer, SocialSignIn } from '@/api/session'
import { ok, refused } from './kit/answers'
import { drawCaptcha } from './kit/captcha'
import {
  beginSession,
  findAccount,
  SAMPLE_SMS_CODE,
  sessionOf,
  sessions,
  socialBindings,
  tokenOf,
  type Session,
} from './kit/company'
import { decryptPassword } from './kit/keys'
import { remembered } from './kit/memory'

const WRONG_PASSWORD = '用户不存在/密码错误'

/**
 * The expected sum, as text, by the uuid of its picture.
 */
const captchas = remembered('captchas', () => new Map<string, string>())
/**
 * Pending checks by provisional token; sent turns true when the code is requested.
 */
const smsChecks = remembered('SMS checks', () => new Map<string, Session & { sent?: boolean }>())
/** The authorisation code behind each key of an identity that waits for its binding. */
const unbound = remembered('unbound identities', () => new Map<string, string>())

/**
 * An unknown name and a wrong password both give undefined, so callers answer both with one
 * message and don't reveal which accounts exist.
 */
function withPassword(signInName: string, encrypted: string) {
  const session = findAccount(signInName)
  return session && session.account.password === decryptPassword(encrypted) ? session : undefined
}

/** The token of an account that needs the SMS check is good for that check only. */
function admit(session: Session) {
  // Without the SMS check the token is a full session at once, and phone and risk stay undefined.
  if (!session.account.needsSmsCheck) return { token: beginSession(session) }
  const token = randomUUID()
  // A copy, so that marking this check as sent does not write to the session object that
  // findAccount or a binding returned.
  smsChecks.set(token, { ...session })
  return { token, phone: session.account.user.phonenumber, risk: true }
}

export const open = new Hono()
  .get('/captchaImage', (c) => {
    // The upper bound of randomInt is exclusive: the digits run from 1 to 9 and the sum from 2 to
    // 18.
    const [a, b, uuid] = [randomInt(1, 10), randomInt(1, 10), randomUUID()]
    captchas.set(uuid, String(a + b))
    return c.json({ code: 200, ...({ captchaEnabled: true, img: drawCaptcha(`${a}+${b}=`), uuid } satisfies Captcha) })
  })
  .post('/login', async (c) => {
    const { username, password, code, uuid } = await c.req.json<Credentials>()
    const expected = captchas.get(uuid)
    // Removed before the comparison, so a wrong answer uses the captcha up as well.
    captchas.delete(uuid)
    if (code !== expected) return refused(c, expected ? '验证码错误' : '验证码已失效')
    const session = withPassword(username, password)
    if (!session) return refused(c, WRONG_PASSWORD)
    const { token, phone, risk } = admit(session)
    return c.json({ code: 200, ...({ token, phone, vornRiskFlg: risk } satisfies SignInAnswer) })
  })
  .post('/vorn/sendCheckCode', (c) => {
    const check = smsChecks.get(tokenOf(c))
    if (!check) return refused(c, '认证失败', 401)
    check.sent = true
    return ok(c)
  })
  .post('/riskLogin', async (c) => {
    const check = smsChecks.get(tokenOf(c))
    if (!check) return refused(c, '认证失败', 401)
    // The code counts only after sendCheckCode has run for this token. A wrong code leaves the
    // check in place, so the user can try again with the same token.
    if (!check.sent || (await c.req.json()).smsCode !== SAMPLE_SMS_CODE) return refused(c, '短信验证码错误')
    // The provisional token ends here; the client goes on with the new one from beginSession.
    smsChecks.delete(tokenOf(c))
    return c.json({ code: 200, token: beginSession(check) })
  })
  .post('/third/auth/zykLogin', async (c) => {
    const { code } = await c.req.json()
    // A code bound earlier signs in without a password but still passes through admit, so the SMS
    // check applies here too.
    const session = socialBindings.get(code)
    if (session) {
      const { token, phone, risk } = admit(session)
      return ok<SocialSignIn>(c, { bindType: 'bind', token, phone, riskFlg: risk })
    }
    // The suffix holds characters that URL encoding changes, and the binding call finds the key
    // only by an exact match.
    const sessionKey = `${randomUUID()}+/==`
    unbound.set(sessionKey, code)
    return ok<SocialSignIn>(c, { bindType: 'unbind', sessionKey })
  })
  .post('/third/auth/zykBindLogin', async (c) => {
    const { userName, password, sessionKey } = await c.req.json()
    const code = unbound.get(sessionKey)
    if (!code) return refused(c, '授权已失效，请重新登录')
    const session = withPassword(userName, password)
    if (!session) return refused(c, WRONG_PASSWORD)
    // Dropped only after the password was right, so a typing error does not force the user to
    // authorise again. From then on the code itself leads to the session through socialBindings.
    unbound.delete(sessionKey)
    socialBindings.set(code, session)
    return ok(c, { token: beginSession(session) })
  })
  // For tests, which can't read a picture and mostly have no business with the sign-in screen.
  .get('/sample/captcha/:uuid', (c) => c.text(captchas.get(c.req.param('uuid')) ?? ''))
  .post('/sample/session/:name', (c) => c.text(beginSession(findAccount(c.req.param('name'))!)))

export default new Hono()
  .get('/getInfo', (c) => {
    const { user, permissions } = sessionOf(c).account
    return c.json({ code: 200, ...({ user, permissions, roles: ['common'] } satisfies SessionInfo) })
  })
  .post('/logout', (c) => {
    sessions.delete(tokenOf(c))
    return c.json({ code: 200 })
  })
  .get('/pubbase/configData/queryConfigList', (c) =>
    ok(c, [
      { typNm: 'POS_RECEIVE_LIMIT', configVal: '50000' },
      { typNm: 'PAYEE_TYPE', configVal: 'SIM_AND_COM' },
    ]),
  )
