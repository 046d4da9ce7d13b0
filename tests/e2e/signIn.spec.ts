/*
 * Drives the app's sign-in through a browser and checks which screen opens, which requests leave
 * and which token stays in localStorage. The password form comes first, followed by the SMS check,
 * the bound social identity, sessions that expire or are refused, and pulls during a slow start.
 * Failures and delays are set up with app.lose, app.reply and app.hold before the step that should
 * meet them. In the same way app.sent is called before the tap whose requests are counted, because
 * its array fills as they go out.
 */
import { SAMPLE_PASSWORD, SAMPLE_SMS_CODE } from '../../sample/kit/company'
import { expect, test, type App } from '../support/app'
import { fillSignIn, nextCaptcha, typeAccount } from '../support/signIn'

const WORKBENCH = 'pages/work/index'
/**
 * Gives the raw stored text, or null when the key is absent. The text is JSON, so it needs
 * JSON.parse before it can serve as a bearer token.
 */
const storedToken = (app: App) => app.page.evaluate(() => localStorage.getItem('App-Token'))

test('signs in once for a double tap, with an encrypted password, and opens the link that waited', async ({
  app,
  page,
}) => {
  // Without a session this link cannot open yet. The sign-in shows instead, and the link's page
  // must follow once the sign-in succeeds.
  await page.goto('/#/pages/carAssess/index')
  await app.button('登录').click()
  await expect(app.toast).toHaveText('请输入您的账号')
  // The box's x and y are its top left corner, so the tap lands on the very edge of the icon, and
  // the password box must still take the focus.
  const icon = (await app.screen.locator('.sign-in-field svg').nth(1).boundingBox())!
  await page.touchscreen.tap(icon.x, icon.y)
  await expect(app.screen.getByRole('textbox', { name: '密码', exact: true })).toBeFocused()
  await fillSignIn(app, 'admin')
  await app.screen.getByRole('checkbox').uncheck()
  await app.button('登录').click()
  await expect(app.toast).toHaveText('请阅读并勾选协议')

  // Reading the agreement must not empty the form: nothing is typed again before the sign-in below
  // goes through.
  await app.button('《隐私协议》').click()
  await expect(app.title).toHaveText('隐私协议')
  await app.button('返回').click()
  await app.isOn('pages/login')

  const logins = app.sent('/login')
  await app.screen.getByRole('checkbox').check()
  await app.doubleTap(app.button('登录'))
  await app.isOn('pages/carAssess/index')
  expect(logins).toHaveLength(1)
  // postData is the raw body, so the plain password would be found here in whatever field it was
  // sent.
  expect(logins[0]!.postData()).not.toContain(SAMPLE_PASSWORD)
  expect(new URL(page.url()).hash).toBe('')
  // The linked page lies above the workbench, so going back must not show the sign-in again.
  await app.button('返回').click()
  await app.isOn(WORKBENCH)
})

test('every failure ends in a message, a new captcha and a usable screen', async ({ app, page }) => {
  await page.goto('/')
  await fillSignIn(app, 'admin', 'wrong')
  // Taps sign-in inside nextCaptcha and types the code it returns, so the form is complete again
  // for the next attempt. If a failure left the old captcha in place, the following attempt could
  // not get as far as its own message.
  async function failsWith(message: string) {
    const code = await nextCaptcha(app, () => app.button('登录').click())
    await expect(app.toast).toHaveText(message)
    await app.screen.getByPlaceholder('请输入验证码').fill(code)
  }

  await failsWith('用户不存在/密码错误')
  // From here the account and password are right, so the next failures come from the connection
  // and the server alone.
  await app.screen.getByPlaceholder('请输入密码').fill(SAMPLE_PASSWORD)
  await app.lose('/login')
  await failsWith('请检查您的手机网络连接是否正常')
  // The body is HTML, so the message has to be built from the status. With times set to 1, the
  // sign-in after this failure reaches the back end again.
  await page.route('**/api/login', (route) => route.fulfill({ status: 502, body: '<h1>Bad Gateway</h1>' }), {
    times: 1,
  })
  await failsWith('系统接口502异常')
  await app.button('登录').click()
  await app.isOn(WORKBENCH)
})

test('signs in without a captcha where the back end asks for none', async ({ app, page }) => {
  // Both answers are set before the page loads, since the captcha may be asked for as soon as the
  // sign-in opens.
  await app.reply('/captchaImage', { captchaEnabled: false })
  await app.reply('/login', { code: 500, msg: '账号已停用' })
  const logins = app.sent('/login')
  await page.goto('/')
  await typeAccount(app, ' admin')
  await expect(app.screen.getByPlaceholder('请输入验证码')).toHaveCount(0)
  await app.screen.getByRole('checkbox').check()
  await app.button('登录').click()
  await expect(app.toast).toHaveText('账号已停用')
  // The leading space of ' admin' is gone and the company is appended after an @. The captcha
  // fields are sent as empty strings, not left out.
  expect(logins[0]!.postDataJSON()).toMatchObject({ username: `admin@${app.company}`, code: '', uuid: '' })
})

test('the SMS check is not skipped by a restart, and counts down', async ({ app, page }) => {
  // The clock must be installed before the page loads, so that the countdown's timers run on it
  // and runFor can move them.
  await page.clock.install()
  // Ends on the SMS screen with no token stored. The second call plays the restart: a token kept
  // before the check had passed could let the app start straight into the workbench.
  async function reachCheck() {
    await page.goto('/')
    await fillSignIn(app, 'sms')
    await app.button('登录').click()
    await app.isOn('pages/weixinLogin/verifyLogin')
    expect(await storedToken(app)).toBeNull()
  }
  await reachCheck()
  await reachCheck()

  await app.screen.getByPlaceholder('请输入验证码').fill('000000')
  await app.button('登录').click()
  await expect(app.toast).toHaveText('请先获取验证码')
  // A code that could not be sent must not start the countdown, or the button would be missing for
  // the next tap.
  await app.lose('/sendCheckCode')
  await app.button('获取验证码').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await app.button('获取验证码').click()
  await expect(app.screen.getByText(/重新获取\(\d+s\)/)).toBeVisible()
  // Moves the page's time on by 61 seconds without a real wait, which must be enough to bring the
  // button back.
  await page.clock.runFor(61_000)
  await expect(app.button('获取验证码')).toBeVisible()

  // The box still holds 000000. Now that a code has been sent, the same input is refused as wrong
  // instead of too early.
  await app.button('登录').click()
  await expect(app.toast).toHaveText('短信验证码错误')
  await app.screen.getByPlaceholder('请输入验证码').fill(SAMPLE_SMS_CODE)
  // The code works once, so the second try must not send it again.
  await app.lose('/getInfo')
  await app.button('登录').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await app.button('登录').click()
  await app.isOn(WORKBENCH)
})

test('a social identity is bound once, and signs in by itself after a sign-out', async ({ app, page }) => {
  // Stops at the consent and waits for no screen, because the next one differs: the binding form
  // at first, the workbench once bound, and none while /zykLogin is held.
  async function authorize() {
    await app.isOn('pages/login')
    await app.screen.getByRole('checkbox').check()
    await app.button('微信登录').click()
    await app.answer('允许')
  }
  async function signOut() {
    await app.button('我的').click()
    await app.screen.getByText('应用设置').click()
    await app.button('退出登录').click()
    await app.answer('确定')
    await app.isOn('pages/login')
  }
  await page.goto('/')
  await authorize()
  await app.isOn('pages/weixinLogin/index')
  await typeAccount(app, 'guest', 'wrong')
  await app.button('绑定并登录').click()
  await expect(app.toast).toHaveText('用户不存在/密码错误')
  await typeAccount(app, 'guest')
  await app.button('绑定并登录').click()
  await app.isOn(WORKBENCH)

  await signOut()
  // The anchor belongs to the first alternative alone: a key must begin with sess_ but may contain
  // Token anywhere to count as a leftover.
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => /^sess_|Token/.test(key)))).toEqual([])
  await authorize()
  await app.isOn(WORKBENCH)

  // An answer that comes late takes the session from nobody who has signed in by password.
  await signOut()
  // The hold has to be in place before authorize sends the request. The password sign-in then
  // finishes first, and releasing the older answer must leave its token untouched.
  const release = await app.hold('/zykLogin')
  await authorize()
  await fillSignIn(app, 'manager')
  await app.button('登录').click()
  await app.isOn(WORKBENCH)
  const token = await storedToken(app)
  await release()
  expect(await storedToken(app)).toBe(token)
})

test('an expired session leads to sign-in, which says why', async ({ app, page }) => {
  await app.start('pages/carAssess/index')
  await expect(app.screen.getByText(/共找到/)).toBeVisible()
  // Ends the session on the server behind the app's back. The app keeps its token and learns of
  // the end at its next request.
  await page.request.post('/api/logout', {
    headers: { Authorization: `Bearer ${JSON.parse((await storedToken(app))!)}` },
  })
  const signOuts = app.sent('/logout')
  await app.pressBack()
  await app.isOn('pages/login')
  await expect(app.screen.getByText('无效的会话，或者会话已过期，请重新登录。')).toBeVisible()
  expect(signOuts).toHaveLength(1)
  expect(await storedToken(app)).toBeNull()
})

test('an account that is turned down at the start leaves for the sign-in, which forgets it', async ({ app, page }) => {
  await app.start()
  // The sign-out is refused as well, so the token has to be dropped even when the server does not
  // confirm it.
  for (const endpoint of ['/getInfo', '/logout']) await app.reply(endpoint, { code: 500, msg: '账号已停用' })
  await page.reload()
  await expect(app.screen).toContainText('账号已停用')
  await app.button('重新登录').click()
  await app.isOn('pages/login')
  expect(await storedToken(app)).toBeNull()
})

test('a start without a connection can be tried again by a pull', async ({ app, page }) => {
  await app.start()
  await app.lose('/getInfo')
  await page.reload()
  await expect(app.button('重试')).toBeVisible()
  await app.pullDown()
  await app.isOn(WORKBENCH)
})

// Each row names the screen the account starts on and the screen that waits while /getInfo is
// unanswered. A reload brings the admin there, and signing the contract brings the partner.
for (const [place, account, first, asking] of [
  ['a slow start', 'admin', WORKBENCH, 'pages/index'],
  ['the partner’s gate', 'partner-unsigned', 'pages/paymentManagement/previewFile', 'pages/contractSigning/index'],
] as const)
  test(`a pull at ${place} asks again, and its late answer closes nothing that was opened since`, async ({ app }) => {
    await app.start('', account)
    await app.isOn(first)
    // Two holds keep both answers back, and pop releases them one at a time. One leads on to the
    // workbench; the other arrives when a form is already open above it.
    const answers = [await app.hold('/getInfo'), await app.hold('/getInfo')]
    const asked = app.sent('/getInfo')
    if (account === 'admin') await app.page.reload()
    else await app.screen.frameLocator('iframe').getByRole('button', { name: '确认签署' }).click()
    await app.isOn(asking)
    await app.pullDown()
    // Once the first answer has led on, the pull would ask no more.
    await expect.poll(() => asked.length).toBe(2)
    await answers.pop()!()
    await app.isOn(WORKBENCH)
    await app.open('pages/mine/pwd/index')
    const field = app.screen.getByRole('textbox').first()
    await field.fill('lanzhou2026')
    await answers.pop()!()
    // Had the late answer closed or reopened the page, the typed text would be gone.
    await expect(field).toHaveValue('lanzhou2026')
  })

for (const [account, route] of Object.entries({
  'partner-new': 'pages/contractSigning/index',
  'partner-unsigned': 'pages/contractSigning/index',
  partner: WORKBENCH,
})) {
  test(`${account} starts on ${route}`, async ({ app }) => {
    await app.start('', account)
    // The gate may open the signing page above itself at once.
    await expect(app.page.locator('.page').first()).toHaveAttribute('data-route', route)
  })
}
