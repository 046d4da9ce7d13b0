/*
 * Drives the workbench in a browser and checks its headings, entries and badges, then how taps,
 * back presses and a lost connection move between it and the pages opened from it. Each test calls
 * `app.start()` before it touches a page, and prepares a canned answer before the step that makes
 * the app ask for it. `entries` and `headings` look only inside the top page, so they never match
 * a covered one.
 */
import { expect, test, type App } from '../support/app'

const entries = (app: App) => app.screen.getByRole('region').getByRole('button')
const headings = (app: App) => app.screen.getByRole('heading', { level: 2 })

test('shows all entries with their badges, counted anew on return', async ({ app }) => {
  await app.start()
  // `nth` counts from zero, so this needs at least thirty entries.
  await expect(entries(app).nth(29)).toBeVisible()
  await expect(app.button('车辆评估')).toHaveText(/^12\s*车辆评估/)
  await expect(app.button('认证审核').first()).toHaveText(/^3\s*认证审核/)

  await app.button('卖出提交').click()
  await app.isOn('pages/subtranendose/index')
  await expect(app.title).toHaveText('卖出过户提交')
  const todoListQueryVos = [
    { type: 'platToPay', num: 9 },
    { type: 'authNum', num: '0' },
  ]
  // Answers only the next query, the one made on return. 付款管理 then shows 9, while 认证审核 and 车辆评估
  // must lose the badges they had.
  await app.reply('/todoListNum/query', { code: '000000', data: { todoListQueryVos } })
  await app.button('返回').click()
  await expect(app.button('付款管理')).toHaveText(/9\s*付款管理/)
  await expect(app.button('车辆评估')).toHaveText('车辆评估')
  await expect(app.button('认证审核').first()).toHaveText('认证审核')
})

for (const [permissions, sections, texts] of [
  [[], ['业务管理', '资金管理'], ['审核中心']],
  [['system:user:list', 'ordtask:endorse:list'], ['业务管理', '资金管理', '过户管理'], ['审核中心']],
  [
    ['system:user:list', 'pubbase:appVersions'],
    ['业务管理', '内部业务管理', '资金管理'],
    ['审核中心', '版本管理', '用户管理'],
  ],
]) {
  test(`shows what [${permissions}] allows and no more`, async ({ app }) => {
    await app.reply('/getInfo', { code: 200, user: { userId: 1 }, permissions })
    await app.start()
    // A list must match in number and order, so one heading or entry too many fails. The entries
    // are patterns because a plain string would have to equal the whole text, badge included.
    await expect(headings(app)).toHaveText(sections!)
    await expect(entries(app)).toHaveText(texts!.map((text) => new RegExp(text)))
  })
}

test('the back button leaves the app from each of the four tabs', async ({ app, page }) => {
  for (const [tab, route] of Object.entries({
    消息: 'pages/repayment/message',
    看板: 'pages/dataDoard/index',
    我的: 'pages/mine/index',
    首页: 'pages/work/index',
  })) {
    await app.start()
    await app.button(tab).click()
    await app.isOn(route)
    await app.pressBack()
    await expect(page).toHaveURL('about:blank')
  }
})

test('a double tap opens one page and closes one, and the covered page keeps its place', async ({ app, page }) => {
  await app.start()
  const scroller = page.locator('[data-route="pages/work/index"] .scroller')
  await expect(app.button('买入提交')).toBeVisible()
  await app.scrollToBottom()
  const place = await scroller.evaluate((element) => element.scrollTop)
  // At 0 the last comparison would also pass for a page that had jumped back to the top.
  expect(place).toBeGreaterThan(100)

  await app.doubleTap(app.button('买入提交'))
  await app.isOn('pages/subtranendose/index')
  await expect(page.locator('.page')).toHaveCount(2)
  await app.open('pages/carAssess/index')
  // If the second tap counted too, it would close the page below and land on the workbench.
  await app.doubleTap(app.button('返回'))
  await app.isOn('pages/subtranendose/index')
  await app.button('返回').click()
  await app.isOn('pages/work/index')
  expect(await scroller.evaluate((element) => element.scrollTop)).toBe(place)
})

test('the back button pressed twice quickly goes back two pages and stays in the app', async ({ app, page }) => {
  await app.start()
  await app.button('车辆评估').click()
  await app.open('pages/carTake/index')
  await app.open('pages/enterWare/index')
  await page.evaluate(() => (location.hash = '/pages/nowhere'))
  // The unknown address adds no page: once the hash is cleared, two presses from enterWare pass
  // carTake and end on carAssess.
  await expect.poll(() => page.evaluate(() => [location.hash, history.state?.depth])).toEqual(['', 4])
  await app.pressBack()
  await app.pressBack()
  await app.isOn('pages/carAssess/index')
  await app.pressBack()
  await app.isOn('pages/work/index')
})

test('a screen whose code did not arrive can be tried again', async ({ app, context }) => {
  await app.start()
  // The badge shows that its count has arrived before the connection goes.
  await expect(app.button('车辆评估')).toHaveText(/12/)
  await context.setOffline(true)
  await app.button('用户管理').click()
  await expect(app.button('重试')).toBeVisible()
  await context.setOffline(false)
  await app.button('重试').click()
  await expect(app.screen.getByText(/共找到/)).toBeVisible()
  // The styles must arrive with the retry as well, not only the script.
  await expect(app.screen.locator('.searches')).toHaveCSS('display', 'grid')
})
