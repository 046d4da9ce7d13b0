/*
 * Drives the department dashboard through its tabs and checks both what is drawn and which queries
 * went out. A typical test records an endpoint with app.sent, arranges an answer with reply, lose
 * or hold, acts on the screen and then compares the recorded bodies, so that a surplus request
 * fails as surely as a missing one. Recorders and arranged answers have to be in place before the
 * step that triggers the request. The locators at the top are shared by the tests, while pick and
 * visit leave the dashboard and wait until it is back.
 */
import type { Locator } from '@playwright/test'
import { expect, test, type App } from '../support/app'
import { bodies, exactTab, lastOf, success } from '../support/steps'

const DASHBOARD = 'pages/dataDoard/index'
const PICKER = 'pages/dataDoard/selectDepartment'

const chart = (app: App, name: string) => app.screen.getByRole('figure', { name, exact: true })
const legend = (app: App, name: string) => chart(app, name).locator('.name')
/**
 * The date labels under a chart are its texts anchored in the middle. They also tell which days
 * are scrolled into view, which the drag and flick tests rely on.
 */
const axis = (app: App, name: string) => chart(app, name).locator('.plot text[text-anchor=middle]')
/**
 * hasText matches parts of a text, so more than one card can contain the name; the first one is
 * taken.
 */
const figure = (app: App, name: string) => app.screen.locator('.data-card', { hasText: name }).first()
/**
 * The button has no fixed name. Its text begins with year and month in each mode, as in
 * 2025-03-05, 2025-03-03 至 2025-03-09 or 2025-02.
 */
const period = (app: App) => app.button(/^\d{4}-\d\d/)

const pointsAnswer = (list: object[]) => success({ result: { dataList: { homepage_report: { list } } } })

/** A Wednesday, on the phone only. */
const atMarch5 = (app: App) => app.page.clock.setSystemTime('2025-03-05T10:00:00+08:00')

/**
 * Opens the picker from the button that bears the current department's name, goes down the tree by
 * the names in way, and selects name in the list reached there. With way ['岫禾澜舟', '城东二手车中心'] the
 * third level is listed and 城东销售二组 can be chosen. An empty way selects from the list the picker
 * opens with.
 */
async function pick(app: App, from: string, way: string[], name: string) {
  await app.button(from).click()
  await app.isOn(PICKER)
  for (const step of way) await app.screen.getByRole('list').getByRole('button', { name: step }).click()
  await app.screen.getByRole('listitem').filter({ hasText: name }).getByRole('button', { name: '选择' }).click()
  await app.isOn(DASHBOARD)
}

async function visit(app: App, route: string) {
  await app.isOn(route)
  await app.button('返回').click()
  await app.isOn(DASHBOARD)
}

test('figures, dates and mode agree after a tab, a confirmed popup and a cancelled one', async ({ app }) => {
  const asked = app.sent('/tradeDetailQuery')
  // The value differs from step to step so that the card shows which answer it was drawn from. An
  // answer set here serves one request: after 48 has been used, the next query gets 0 again.
  const answerWith = (countValue: string) =>
    app.reply('/tradeDetailQuery', success({ homePuerDataList: [{ countName: '总采购数', countValue }] }))
  // Compares the four places that must tell the same story: the figure, the date button, the
  // selected tab and the latest query. The department is 100 throughout this test.
  async function agree(mode: string, text: string, value: string, query: object) {
    await expect(figure(app, '总采购数')).toContainText(value)
    await expect(period(app)).toHaveText(text)
    await expect(exactTab(app, mode)).toHaveAttribute('aria-selected', 'true')
    await lastOf(asked).toEqual({ deptId: 100, ...query })
  }
  // The clock is set before the start so that the page works out its first dates from it. From
  // Wednesday 2025-03-05 the week runs from Monday the 3rd to Sunday the 9th.
  await atMarch5(app)
  await app.start('', 'manager')
  await app.button('看板').click()
  await agree('日', '2025-03-05', '0', { countTyp: 'DAY', startDate: '2025-03-05', endDate: '2025-03-05' })

  await answerWith('17')
  await exactTab(app, '周').click()
  await agree('周', '2025-03-03 至 2025-03-09', '17', {
    countTyp: 'WEEK',
    startDate: '2025-03-03',
    endDate: '2025-03-09',
  })

  await answerWith('23')
  await exactTab(app, '月').click()
  // The 23 must be on the screen before 48 is arranged, or the request for March could take the
  // answer meant for February.
  await expect(figure(app, '总采购数')).toContainText('23')
  await answerWith('48')
  await period(app).click()
  await app.button('2月').click()
  await app.button('确认').click()
  const february = { countTyp: 'MONTH', startDate: '2025-02-01', endDate: '2025-02-28' }
  await agree('月', '2025-02', '48', february)

  // July of the year before is chosen and then cancelled. Neither the button text nor the query
  // may keep a trace of it, also after a visit to the order list.
  await period(app).click()
  await app.button('上一年').click()
  await app.button('7月').click()
  await app.button('取消').click()
  await figure(app, '总采购数').click()
  await visit(app, 'pages/dataDoard/orderList')
  await agree('月', '2025-02', '48', february)
  // Day, week, March and February make four; the cancelled popup and the return from the list
  // added none.
  expect(asked).toHaveLength(4)

  // Tapping the tab that is already selected leads from February back to the current month.
  await exactTab(app, '月').click()
  await agree('月', '2025-03', '0', { countTyp: 'MONTH', startDate: '2025-03-01', endDate: '2025-03-31' })
  // A further tap changes nothing on the screen, so the sixth request is the one sign that it
  // reloads.
  await exactTab(app, '月').click()
  await expect.poll(() => asked.length).toBe(6)
})

test('nothing of a department appears once another is picked, and the pick is offered again', async ({ app }) => {
  const charts = app.sent('/getHpChartInfo')
  const figures = app.sent('/tradeDetailQuery')
  const views = app.sent('/deptPurcSaleView')
  await app.reply('/getHpChartInfo', pointsAnswer([{ statisdata: '2025-03-05', typ: '旧部门', value: '1.00' }]))
  await app.start(DASHBOARD, 'manager')
  await expect(legend(app, '采销台数')).toHaveText(['旧部门'])
  // The turnover chart is the last of the three to load. Waiting for it makes sure that the hold
  // below catches the next request and that slice(3) skips exactly the first round.
  await expect(legend(app, '库存周转天数')).toBeVisible()
  // Keeps the answer for department 100 back until 106 has been picked, so that it arrives too
  // late.
  const release = await app.hold('/getHpChartInfo')
  await app.button('最近一月').click()

  // A failure must not leave the former department's figures either.
  await app.page.route(/tradeDetailQuery|getHpChartInfo/, (route) => {
    // The figures query carries no reportCode. The default lets one condition stop both that query
    // and the first chart for 106, while fallback hands other requests on to the handlers
    // registered before.
    const { deptId, reportCode = 'TRADE_NUM' } = route.request().postDataJSON()
    return deptId === 106 && reportCode === 'TRADE_NUM' ? route.abort() : route.fallback()
  })
  await pick(app, '岫禾澜舟', ['岫禾澜舟', '城东二手车中心'], '城东销售二组')
  await expect(legend(app, '库存周转天数')).toBeVisible()
  // The late answer for department 100 arrives now and must not be drawn over the failure of 106.
  await release()
  await expect(chart(app, '采销台数')).toContainText('加载失败')
  await expect(app.screen.locator('.data-card')).toHaveCount(0)
  expect(bodies(figures).at(-1).deptId).toBe(106)
  expect(bodies(views)).toEqual([{ deptId: 100 }, { deptId: 106 }])
  // TRADE_AMT is missing for department 100: the charts are asked one after another, and the pick
  // came while the first was still held. The chosen month applies to both trade charts for 106,
  // while the turnover keeps its year.
  expect(bodies(charts).slice(3)).toEqual([
    { reportCode: 'TRADE_NUM', dataScope: 'RECENT_MONTH', deptId: 100 },
    { reportCode: 'TRADE_NUM', dataScope: 'RECENT_MONTH', deptId: 106 },
    { reportCode: 'TRADE_AMT', dataScope: 'RECENT_MONTH', deptId: 106 },
    { reportCode: 'TRADE_TURNOVER_DAYS', dataScope: 'RECENT_YEAR', deptId: 106 },
  ])

  for (const [name, endpoint] of [
    ['库存', '/homeInventory/detailQuery'],
    ['预警', '/homeWarning/detailQuery'],
  ] as const) {
    const asked = app.sent(endpoint)
    await exactTab(app, name).click()
    // One request per tab, and already for the new department, although neither tab was open when
    // it was picked.
    await expect.poll(() => bodies(asked)).toEqual([{ deptId: 106 }])
  }

  await app.button('城东销售二组').click()
  const path = app.screen.getByRole('navigation').getByRole('button')
  const rows = app.screen.getByRole('listitem').locator('.name')
  // The picker opens at the current department: the path ends with its parent, and the list shows
  // its siblings.
  await expect(path).toHaveText(['全部', '岫禾澜舟', '城东二手车中心'])
  // A tap on a department without children adds it to the path but leaves the siblings listed. The
  // second tap replaces the first, so the path ends with 城东销售一组 alone.
  for (const name of ['城东销售二组', '城东销售一组']) await rows.getByText(name).click()
  await expect(path).toHaveText(['全部', '岫禾澜舟', '城东二手车中心', '城东销售一组'])
  await expect(rows).toHaveText(['城东销售一组', '城东销售二组'])
  await path.first().click()
  await app.button('选择').click()
  await app.isOn(DASHBOARD)

  // Without the tree the recent choices are still offered and can be picked.
  await app.lose('/deptTreeQuery')
  await app.button('岫禾澜舟').click()
  const recent = app.row('最近选择').getByRole('button')
  await expect(recent).toHaveText(['岫禾澜舟', '城东销售二组'])
  await recent.last().click()
  await app.isOn(DASHBOARD)
  await app.button('城东销售二组').click()
  // The latest pick moves to the front and is not listed twice.
  await expect(recent).toHaveText(['城东销售二组', '岫禾澜舟'])
})

test('32 days end at the right edge, each with its column; a failed chart stays while the others load', async ({
  app,
}) => {
  await app.start(DASHBOARD, 'manager')
  // Waits for the last chart of the first round, so that the answer arranged below goes to the
  // chart reloaded by the tap.
  await expect(axis(app, '库存周转天数')).toHaveCount(7)
  // Months count from zero in Date.UTC, so 2 is March, and days past the end roll over: for the
  // last index 31, day 36 of March becomes 2025-04-05.
  const days = Array.from({ length: 32 }, (_, at) => new Date(Date.UTC(2025, 2, 5 + at)).toISOString().slice(0, 10))
  // Values climb from 101, so each day has its own number and a tapped column can be told by it:
  // index 31 gives 132.
  const purchases = days.map((statisdata, at) => ({ statisdata, typ: '总采购数', value: `${101 + at}.00` }))
  await app.reply('/getHpChartInfo', pointsAnswer(purchases))
  await app.button('最近一月').click()
  // Seven of the 32 labels are in view, and the newest day stands at the right edge.
  await expect(axis(app, '采销台数')).toHaveText(['03-30', '03-31', '04-01', '04-02', '04-03', '04-04', '04-05'])

  const plot = chart(app, '采销台数').locator('.plot')
  const y = (await plot.boundingBox())!.y + 70
  await app.page.touchscreen.tap(350, y)
  await expect(plot).toContainText(/2025-04-05.*132/)
  // One drag may not reach the left edge, so it is repeated at once until the first day shows; the
  // short timeout keeps a failed try from costing much.
  await expect(async () => {
    await app.drag([60, 130, 200, 280, 370].map((x) => [x, y]))
    await expect(axis(app, '采销台数').first()).toHaveText('03-05', { timeout: 100 })
  }).toPass({ intervals: [0] })
  await expect(plot).toHaveAttribute('style', /--from: 0%/)
  await app.page.touchscreen.tap(70, y)
  await expect(plot).toContainText(/2025-03-05.*101/)

  // The charts are asked in turn, so the lost request is that of the first, 采销台数.
  await app.lose('/getHpChartInfo')
  // The row refuses a tap that follows another too closely.
  await expect(async () => {
    await app.button('最近一年').click()
    await expect(app.button('最近一年')).toHaveAttribute('aria-pressed', 'true', { timeout: 200 })
  }).toPass()
  // The yearly range is labelled by month and ends with the current one. This test leaves the
  // clock alone, hence the real date.
  const month = String(new Date().getMonth() + 1).padStart(2, '0')
  await expect(app.screen.locator('[aria-busy=true], .van-loading')).toHaveCount(0)
  await expect(axis(app, '采销金额').last()).toHaveText(month)
  // The chart that failed keeps its old days, and also its place at the left edge where the drag
  // had left it.
  await expect(axis(app, '采销台数')).toHaveText(days.slice(0, 7).map((day) => day.slice(5)))
  await app.button('刷新失败，点击重试').click()
  // After the retry it shows the same months as its neighbour, which had loaded without trouble.
  await expect(axis(app, '采销台数')).toHaveText(await axis(app, '采销金额').allTextContents())

  // A drag upwards that begins on the chart has to scroll the page and not be swallowed by the
  // chart. The finger travels 150 pixels; more than 50 is enough to prove it.
  await app.drag([0, 40, 90, 150].map((up) => [200, y - up]))
  expect(await app.screen.locator('.scroller').evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(50)
})

test('after a quick flick, the box names the day that is shaded', async ({ app }) => {
  // Twelve days from 03-11 to 03-22 with seven in view: the leftmost window starts at 03-11, the
  // rightmost at 03-16. Adding 11 keeps the day at two digits without padding.
  const days = Array.from({ length: 12 }, (_, at) => `2025-03-${at + 11}`)
  await app.reply(
    '/getHpChartInfo',
    pointsAnswer(days.map((statisdata) => ({ statisdata, typ: '总采购数', value: '1' }))),
  )
  await app.start(DASHBOARD, 'manager')
  const labels = axis(app, '采销台数')
  await expect(labels.last()).toHaveText('03-22')
  const plot = chart(app, '采销台数').locator('.plot')
  const y = (await plot.boundingBox())!.y + 70
  // Two points without any between them make the movement a flick and not a slow drag.
  const flick = (from: number, to: number) => app.drag([from, to].map((x) => [x, y]))
  await flick(70, 350)
  await expect(labels.first()).toHaveText('03-11')
  await flick(350, 70)
  await expect(labels.first()).toHaveText('03-16')
  await expect(plot).toContainText('2025-03-16')
  // The shading slides to its place.
  const middle = (part: Locator) => part.boundingBox().then((box) => box!.x + box!.width / 2)
  const shading = plot.locator('[fill-opacity="0.08"]')
  // Compares the centre of the shaded band with that of the first label. Polling gives the slide
  // time to end, and 5 pixels allow for rounding.
  await expect.poll(async () => Math.abs((await middle(shading)) - (await middle(labels.first())))).toBeLessThan(5)
})

test('view flags that come after the points still hide the sales', async ({ app }) => {
  // With the flags held back, the charts are drawn with both series first, and the date button is
  // not there yet. The release must then take the sales out of what is already on the screen.
  const release = await app.hold('/deptPurcSaleView')
  await app.start(DASHBOARD, 'manager~saleView')
  await expect(legend(app, '采销金额')).toHaveText(['总采购额', '总销售额'])
  await expect(period(app)).toHaveCount(0)
  await release()
  await expect(legend(app, '采销台数')).toHaveText(['总采购数'])
  await expect(legend(app, '采销金额')).toHaveText(['总采购额'])
  await expect(app.screen.getByRole('region', { name: '交易数据' }).getByRole('heading')).toHaveText(['采购'])
})

test('the stock shows ten salesmen, and keeps the marked pie over a change of department', async ({ app }) => {
  await app.start(DASHBOARD, 'manager')
  await expect(legend(app, '库存周转天数')).toBeVisible()
  // The recorders start after the trade charts are done, so the lists below hold requests of the
  // stock tab alone.
  const charts = app.sent('/getHpChartInfo')
  const costs = app.sent('/inventoryCoatUser/pageList')
  await exactTab(app, '库存').click()
  await expect(legend(app, '库存总成本')).toHaveText(['总额', '自营采购总额', '车商自付'])
  await expect(app.screen.locator('.user-payment')).toHaveCount(10)
  await expect(legend(app, '库龄分布')).toHaveCount(7)
  await app.button('按数量统计').click()
  await pick(app, '岫禾澜舟', ['岫禾澜舟'], '城东二手车中心')

  // For department 100 the pie by amount is loaded first and the one by number after the tap. For
  // 101 just the number is asked, which shows that the marked pie was kept and the other one left
  // alone.
  const ask = (deptId: number, code: string) => ({ reportCode: `INVENTORY_${code}`, dataScope: 'RECENT_MONTH', deptId })
  await expect
    .poll(() => bodies(charts))
    .toEqual([
      ask(100, 'TOTAL_COST'),
      ask(100, 'AGE_COST_DISTRIBUTION_AMT'),
      ask(100, 'AGE_COST_DISTRIBUTION_NUM'),
      ask(101, 'TOTAL_COST'),
      ask(101, 'AGE_COST_DISTRIBUTION_NUM'),
    ])
  expect(bodies(costs).at(-1)).toEqual({ deptId: 101, pageNum: 1, pageSize: 10 })
  await app.screen.locator('.user-payment').first().click()
  await app.isOn('pages/dataDoard/userDetail')
})

test('the business overview sends each choice, and reloads after a pick of the same department', async ({ app }) => {
  const asked = app.sent('/qryBizDataList/page')
  const cards = app.screen.getByRole('article')
  await atMarch5(app)
  await app.start(DASHBOARD, 'manager')
  await exactTab(app, '业务情况').click()
  await expect(cards).toHaveCount(4)
  const first = {
    countTyp: 'DAY',
    startDate: '2025-03-05',
    endDate: '2025-03-05',
    pageNum: 1,
    pageSize: 1000,
    deptId: 100,
    qryTyp: 'DEPT',
    searchValue: '',
    sortBy: 'TOTAL_PURC_NUM',
    sortOrder: 'ASC',
    subDeptUserFlg: 'Y',
  }
  // Opening the tab sends one query with these defaults, for the day on the phone.
  expect(bodies(asked)).toEqual([first])

  await exactTab(app, '业务员').click()
  await expect(app.screen.getByText('业务员(12)')).toBeVisible()
  await period(app).click()
  await app.button('2025-02-27').click()
  await app.button('确认').click()
  await expect(cards.first()).toContainText('当期数据 ( 2025-02-27 )')
  await app.screen.getByPlaceholder('姓名/手机号').fill('周')
  // The menu closes after a choice, so it is opened anew for the field and for the direction.
  for (const name of ['当前资金占用', '降序']) {
    await app.button('排序').click()
    await app.screen.getByRole('menuitemradio', { name }).click()
  }
  await app.screen.getByRole('switch').click()
  const chosen = {
    ...first,
    qryTyp: 'USER',
    startDate: '2025-02-27',
    endDate: '2025-02-27',
    sortBy: 'CURR_FUND_OCCUPY_AMT',
    sortOrder: 'DESC',
    subDeptUserFlg: 'N',
  }
  // The search text is already typed but still empty in the query; it goes out with Enter.
  await lastOf(asked).toEqual(chosen)
  await app.screen.getByPlaceholder('姓名/手机号').press('Enter')
  await lastOf(asked).toEqual({ ...chosen, searchValue: '周' })

  // 999 rows are one short of the page size of 1000 while the total says 1200. The list must show
  // its end and not ask for a second page.
  const content = Array.from({ length: 999 }, (_, carUsrId) => ({ carUsrId }))
  await app.reply('/qryBizDataList/page', success({ content, totalElements: 1200 }))
  await pick(app, '岫禾澜舟', [], '岫禾澜舟')
  await expect(app.screen.getByText('业务员(1200)')).toBeVisible()
  await expect(app.screen.getByText('没有更多了')).toBeAttached()
  // Opening, 业务员, the date, the sort field, the direction, the switch, Enter and the repeated pick
  // make eight.
  expect(asked).toHaveLength(8)
})

test('the operator sees two tabs and no reminder; a warning leads to its list, PUB30000 to the settings', async ({
  app,
}) => {
  const reminders = app.sent('/bizTipDetail/query')
  await app.start(DASHBOARD, 'admin~targets')
  await expect(app.screen.locator('.bar').getByRole('tab')).toHaveText(['交易', '预警'])
  await exactTab(app, '预警').click()
  await figure(app, '库龄超期').click()
  await visit(app, 'pages/dataDoard/warningCarList')
  await app.button('设置').click()
  await expect(app.screen.getByRole('menuitem')).toHaveText(['预警信息设置'])
  // The menu is open at this point, and the back key closes it before the tabs are used again.
  await app.pressBack()

  await exactTab(app, '交易').click()
  // This code is treated apart from other failures: the page changes to the settings, and the
  // message from the answer is shown there.
  await app.reply('/homeWarning/detailQuery', { code: 'PUB30000', msg: '请升级到最新版本' })
  await exactTab(app, '预警').click()
  await app.isOn('pages/mine/setting/index')
  await expect(app.toast).toHaveText('请升级到最新版本')
  expect(reminders).toEqual([])
})

test('without the permission, warnings and business say so and ask nothing', async ({ app }) => {
  // Holds two lists that fill while the test runs, so they are flattened at the very end and not
  // here.
  const asked = [app.sent('/homeWarning/detailQuery'), app.sent('/qryBizDataList/page')]
  await app.start(DASHBOARD, 'manager~homeWarning:detailQuery')
  for (const name of ['预警', '业务情况']) {
    await exactTab(app, name).click()
    await expect(app.screen.getByText('暂无权限,请联系管理员')).toBeVisible()
  }
  expect(asked.flat()).toEqual([])
})

test('the reminder returns on every show until it is silenced, once; a failure leaves it open', async ({ app }) => {
  const silenced = app.sent('/bizTip/set')
  const reminder = app.screen.getByText('目标设置提醒')
  await app.start(DASHBOARD, 'manager~targets')
  await app.screen.getByRole('checkbox').click()
  await app.button('去设置').click()
  await visit(app, 'pages/dataDoard/setting/deptSet')
  // 去设置 does not store the tick: the reminder is back after the visit, with its box empty.
  await expect(app.screen.getByRole('checkbox')).not.toBeChecked()

  await app.screen.getByRole('checkbox').click()
  await app.lose('/bizTip/set')
  await app.button('暂不设置').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await expect(reminder).toBeVisible()
  // The box is still ticked after the failure, so the same choice can be sent again. The double
  // tap counts as one request, which with the lost one makes two.
  await app.doubleTap(app.button('暂不设置'))
  await expect(reminder).toBeHidden()
  expect(bodies(silenced)).toEqual([{ isIgnoreSetFlg: 'Y' }, { isIgnoreSetFlg: 'Y' }])
})

test('a reminder that came late is gone once the targets are there', async ({ app }) => {
  const release = await app.hold('/bizTipDetail/query')
  await app.start(DASHBOARD, 'manager~targets')
  await app.button('设置').click()
  await app.screen.getByRole('menuitem', { name: '部门业务设置' }).click()
  await release()
  // Looked up in the whole page because the settings lie over the dashboard by now; for the same
  // reason it is expected to be attached and not visible.
  const reminder = app.page.getByText('目标设置提醒')
  await expect(reminder).toBeAttached()
  // The dashboard asks again when it is shown, and this answer says that no reminder is due any
  // more.
  await app.reply('/bizTipDetail/query', success({ bizSetFlg: false }))
  await visit(app, 'pages/dataDoard/setting/deptSet')
  await expect(reminder).toBeHidden()
})

test('a start without a connection is made good by 重试', async ({ app }) => {
  // Three things fail once: the script that draws the charts, the department tree and the view
  // flags. Three presses of 重试 follow.
  await app.page.route(/\/drawing\b/, (route) => route.abort(), { times: 1 })
  await app.lose('/deptTreeQuery')
  await app.lose('/deptPurcSaleView')
  await app.start(DASHBOARD, 'manager')
  await app.button('重试').click()
  await chart(app, '库存周转天数').getByRole('button', { name: '重试' }).click()
  // The retry was pressed in the turnover chart, but it must bring back the others too.
  await expect(axis(app, '采销台数')).toHaveCount(7)
  await app.button('重试').click()
  await expect(figure(app, '总销售数')).toHaveText(/[1-9]/)
})

test('the explanation shows the sections of the tab that its link names', async ({ app }) => {
  await app.start('pages/dataDoard/filedExplain?current=1')
  await expect(app.screen.locator('h2')).toHaveText(['车辆库存', '库存数据-库存总成本', '库存数据-库龄及成本分布'])
  await expect(app.screen.getByText(/^7\. 90天以上：/)).toBeVisible()
})
