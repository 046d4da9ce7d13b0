/*
 * Opens messages from the message centre and checks where they lead, when they count as read and
 * how the counters follow. The sample starts with 12 unread, which are 7 to-dos and 5 notices.
 * Where a test needs broken links or chosen tasks, it replaces the answer to the message query,
 * and must do so before the centre opens.
 */
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { backTo, bar, tab } from '../support/steps'

const CENTRE = 'pages/repayment/message'
const cards = (app: App) => app.screen.getByRole('article')
const card = (app: App, text: string) => cards(app).filter({ hasText: text }).first()

async function choose(app: App, action: string) {
  await app.button('更多').click()
  // The menu drops a tap that follows another too closely.
  await expect(async () => {
    await app.screen.getByRole('menuitem', { name: action }).click()
    // The closed menu is the sign that the choice was taken; the short wait lets a dropped tap be
    // repeated soon.
    await expect(app.screen.getByRole('menu')).toHaveCount(0, { timeout: 500 })
  }).toPass()
}

test('a notice of each link form opens its screen and counts as read on all four tab bars', async ({ app }) => {
  await app.start()
  // These bars are drawn before anything is read.
  for (const name of ['看板', '我的', '消息']) {
    // Read before the tap, so the three rounds cover the bars of the home screen, 看板 and 我的.
    await expect(app.button('消息')).toHaveText(/12/)
    await app.button(name).click()
  }
  await tab(app, '通知消息').click()

  for (const [text, title] of Object.entries({
    操作指引: '车辆如何入库？',
    库存盘点: '库存列表',
    隐私协议: '关于我们',
    语音播报: '通知设置',
  })) {
    await card(app, text).click()
    await expect(app.title).toHaveText(title)
    await app.button('返回').click()
    await expect(card(app, text).getByRole('button')).toHaveText('已查看')
  }
  await expect(tab(app, '通知消息')).toHaveText(/通知消息\s*1$/)
  for (const name of ['首页', '看板', '我的', '消息']) {
    await app.button(name).click()
    // 12 less the four notices just read. The ^ keeps 18 from passing for 8.
    await expect(app.button('消息')).toHaveText(/^8\s*消息/)
  }
})

test('a to-do opens and stays unread; another tab starts at its first page', async ({ app }) => {
  const marks = app.sent('/modifyRead')
  await app.start(CENTRE)
  await cards(app).first().getByRole('button', { name: '去处理' }).click()
  await app.isOn('pages/carAssess/index')
  // Waiting for the new query makes the next checks see the refreshed list, not the cards from
  // before the visit.
  await Promise.all([app.page.waitForResponse(/queryMsg/), app.button('返回').click()])
  await app.isOn(CENTRE)
  await expect(cards(app).first().getByRole('button')).toHaveText('去处理')
  await expect(tab(app, '我的待办')).toHaveText(/7/)
  expect(marks).toEqual([])

  await app.scrollToBottom()
  await expect(cards(app)).toHaveCount(12)
  await choose(app, '只看未处理待办')
  await expect(cards(app)).toHaveCount(7)
  await tab(app, '通知消息').click()
  // The filter outlives the change of tab: 5 unread notices show here, against 6 once all messages
  // are chosen below. Marking them as read leaves them in view.
  await expect(cards(app)).toHaveCount(5)
  await choose(app, '全部标为已查看')
  await expect(app.button('已查看')).toHaveCount(5)
  await expect(app.button('消息')).toHaveText(/^7\s*消息/)
  await choose(app, '查看全部消息')
  await expect(cards(app)).toHaveCount(6)
  await tab(app, '系统消息').click()
  await expect(cards(app).getByRole('button')).toHaveText(['系统消息', '系统消息'])
})

test('a notice without a link shows its text once it is marked; a broken or closed link opens nothing', async ({
  app,
  page,
}) => {
  const broken = ['{"url":', 'null', '{"url":"/pages/nowhere"}', '{"url":"/pages/audit/auditDetail?result=S"}']
  const content = broken.map((praLst) => ({ messageNo: praLst, tmplTyp: '01', content: '坏链接', praLst }))
  await app.reply('/queryMsg', { code: '000000', data: { content } })
  await app.start(CENTRE)
  // A link that opened a screen would take the cards out of reach, and the next click in the loop
  // would fail.
  for (const index of broken.keys()) await cards(app).filter({ hasText: '坏链接' }).nth(index).click()
  await expect(app.toast).toHaveText('该页面不能通过链接打开')

  await tab(app, '通知消息').click()
  const notice = card(app, '完成过户')
  await app.lose('/modifyRead')
  await notice.click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  // With the mark lost, the text must stay closed and the notice unread.
  await expect(app.dialog).toHaveCount(0)
  await expect(notice.getByRole('button')).toHaveText('查看')

  // Two quick taps must open one dialog and count once, so 12 becomes 11 below. A click on its
  // text leaves the dialog open, and one beside it closes it.
  await app.doubleTap(notice)
  await app.dialog.getByText('登记证请到前台领取').click()
  await expect(app.dialog.getByRole('heading')).toHaveText('过户完成')
  await page.locator('.shade > .beside').click({ position: { x: 20, y: 20 } })
  await expect(app.dialog).toHaveCount(0)
  await expect(notice.getByRole('button')).toHaveText('已查看')
  await expect(app.button('消息')).toHaveText(/11/)
})

test('a message about a task lets its applicant read it, while it waits and once it is decided', async ({ app }) => {
  const purchase = CAR.purchaseInReview.carOrderNo
  const tasks = [
    ['procurementPayment/index', { ordTaskType: '580', ...taskKeys('580', 'JC20250309001') }, '286,500.00'],
    ['procurementPayment/index', { ordTaskType: '580', ...taskKeys('580', 'JC20250309005') }, '225,000.00'],
    ['purcSellAudit/purcDetail', taskKeys('70', purchase), purchase],
    ['purcSellAudit/purcCheck', { ordTaskType: '70', ...taskKeys('70', purchase) }, purchase],
  ] as const
  // Packs the task keys into jno as a query string. The type is spread in last, so it would win
  // over one among the keys. The cards read 任务0 to 任务3.
  const content = tasks.map(([screen, keys], at) => ({
    messageNo: at,
    tmplTyp: '01',
    content: `任务${at}`,
    praLst: JSON.stringify({ url: `/pages/${screen}`, jno: new URLSearchParams({ ...keys, type: 'P' }).toString() }),
  }))
  await app.page.route('**/queryMsg?*', (route) => route.fulfill({ json: { code: '000000', data: { content } } }))
  await app.start(CENTRE, 'sales')
  // Round 0 runs with the step query untouched. After it the query answers 403, and the other
  // three records must open all the same, again without buttons that decide.
  for (const [at, [, , shown]] of tasks.entries()) {
    await card(app, `任务${at}`).click()
    await expect(app.screen).toContainText(shown)
    await expect(bar(app).getByText(/通过|拒绝|回退|加签|转办/)).toHaveCount(0)
    await backTo(app, CENTRE)
    // Whose role may not ask for steps has none.
    if (!at) await app.page.route('**/flowTask/query', (route) => route.fulfill({ json: { code: 403 } }))
  }
})
