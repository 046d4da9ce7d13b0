/*
 * Follows the ways from the dashboard to the lists, salesman pages and settings behind it, and
 * checks that each way carries the right department, period and type. Changes made there must show
 * on the dashboard after the return. Requests are recorded before the step that sends them and
 * compared in order, which also catches reloads that are missing or doubled. Ids taken from a
 * route appear as strings such as '100', those from the department picker as numbers, and the
 * strict comparison keeps the two apart. The date helpers use the current day, so expected periods
 * move with the calendar.
 */
import type { Locator } from '@playwright/test'
import dayjs from 'dayjs'
import { expect, test, type App } from '../support/app'
import { dashboardFigure } from '../support/errands'
import { backTo, bodies, exactTab, input, lastOf, OFFLINE, rows, tapTo, told } from '../support/steps'

const DASHBOARD = 'pages/dataDoard/index'
const ORDERS = 'pages/dataDoard/orderList'
const FILTER = 'pages/selfOrderList/queryPages'
const WARNED = 'pages/dataDoard/warningCarList'
const IGNORE = 'pages/dataDoard/ignoreWarn'
const SALESMAN = 'pages/dataDoard/userDetail'
const THRESHOLDS = 'pages/dataDoard/warnSet'
const DEPT_SET = 'pages/dataDoard/setting/deptSet'

const legend = (app: App, name: string) => app.screen.getByRole('figure', { name, exact: true }).locator('.name')
const threshold = (app: App, name: string) => app.screen.getByRole('article', { name })
const view = (app: App, name: string) => app.screen.getByRole('radio', { name })
const day = (time = dayjs()) => time.format('YYYY-MM-DD')
/**
 * The settings are sent twice in one body, as plain fields and as this list of pairs: { PURC_VIEW:
 * 'Y' } gives [{ dataKey: 'PURC_VIEW', dataValue: 'Y' }]. A key whose value is undefined still
 * gets its pair, and toEqual accepts a body in which dataValue is absent.
 */
const asPairs = (values: object) => Object.entries(values).map(([dataKey, dataValue]) => ({ dataKey, dataValue }))

/**
 * Enters by way of the home page and the 看板 button and not directly by route, then opens the named
 * tab.
 */
async function startOn(app: App, name: string) {
  await app.start('', 'manager')
  await tapTo(app, '看板', DASHBOARD)
  await exactTab(app, name).click()
}

async function openSetting(app: App, name: string, route: string) {
  await app.button('设置').click()
  await tapTo(app, app.screen.getByRole('menuitem', { name }), route)
}

/** The buttons of all cards drop a tap within a second of the last one. */
async function tapOnCard(app: App, card: Locator, name: string) {
  // Moves the page's clock past that second without waiting for it. The tests that use this helper
  // install the clock before they start.
  await app.page.clock.fastForward(1000)
  await card.getByRole('button', { name }).click()
}

/**
 * Builds blank conditions from a list of names split at blanks and line breaks. A name ending in
 * List gets an empty array, another one an empty string: ordStsList becomes [], vinNo becomes ''.
 */
const emptyFields = (names: string) =>
  Object.fromEntries(names.split(/\s+/).map((name) => [name, name.endsWith('List') ? [] : '']))
const noConditions = emptyFields(`ordStage carBrandVinNo createTimeEnd createTimeStart vinNo ordStsList
  ownerAccPropertyList carHandoverFlgList tradeBodyId tradePersonId carModel sellCommitBeginTime sellCommitEndTime
  brokerId traderId sellDeptId abandonCarIsExistedFlg checkoutStatus copartnerStsList compName compId carSellerName
  carBuyerName purcCarSourceId sellCustomerSourceId purcPayStsList recheckStsList maintainStsList`)

test('a figure leads to the orders of its period and side, which sort, search and filter', async ({ app }) => {
  const asked = app.sent('/hpDataOrdList/page')
  await startOn(app, '月')
  await tapTo(app, dashboardFigure(app, '总采购额'), ORDERS)
  // The whole body is compared, so blank conditions have to be sent too. The period is the full
  // month, up to its last day and not up to today.
  const purchases = {
    ...noConditions,
    pageNum: 1,
    pageSize: 10,
    countBeginTime: day(dayjs().startOf('month')),
    countEndTime: day(dayjs().endOf('month')),
    qryTyp: 'PURC_LIST',
    deptId: '100',
    sortBy: 'ORD_CREATE',
    sortOrder: 'DESC',
  }
  await lastOf(asked).toEqual(purchases)
  await expect(exactTab(app, '月')).toHaveAttribute('aria-selected', 'true')
  await expect(rows(app).first()).toContainText(/采购价.*应付.*实付.*车辆费用成本.*总成本.*采购员/)
  await backTo(app, DASHBOARD)

  await tapTo(app, dashboardFigure(app, '总销售数'), ORDERS)
  // The side decides the default order as well: purchases are sorted by ORD_CREATE, sales by
  // SELL_BEGIN.
  const sales = { ...purchases, qryTyp: 'SELL_LIST', sortBy: 'SELL_BEGIN' }
  await lastOf(asked).toEqual(sales)
  await expect(rows(app).first()).toContainText(/销售价.*应收.*实收.*销售毛利.*销售员/)
  // A tap on 应收 must not lead away, since the next step still finds the row on this list.
  await rows(app).first().getByText('应收').click()
  await tapTo(app, rows(app).first().getByText('销售毛利'), 'pages/accountMent/profitMode/detail')
  await backTo(app, ORDERS)

  await app.button('排序').click()
  await app.screen.getByRole('menuitemradio', { name: '销售完成时间' }).click()
  await exactTab(app, '日').click()
  await app.screen.getByRole('searchbox').fill('砺远')
  await app.screen.getByRole('searchbox').press('Enter')
  // Sort field, day and search text are added to the sales query one by one, and none of them may
  // undo another.
  const chosen = { ...sales, sortBy: 'SELL_FINSH', countBeginTime: day(), countEndTime: day(), carBrandVinNo: '砺远' }
  await lastOf(asked).toEqual(chosen)

  await tapTo(app, '筛选', FILTER)
  await app.row('采购部门').getByRole('button').click()
  await app.screen.getByRole('dialog').getByText('滨江收车部').click()
  await app.screen
    .getByRole('dialog')
    .getByRole('button', { name: /确[定认]/ })
    .click()
  // The reset comes after the department was picked, yet the query below carries deptId 102. So 重置
  // leaves the department alone, as well as the period, the sort order and the search text.
  await app.button('重置').click()
  await tapTo(app, '确定', ORDERS)
  await lastOf(asked).toMatchObject({ ...chosen, deptId: '102' })
})

test('an order that was completed twice stands twice', async ({ app }) => {
  // Both rows carry the same order number, so the list must not merge or drop rows by it.
  const order = { carOrderNo: 'OD1', carBrand: '沐川E3' }
  await app.reply('/hpDataOrdList/page', { code: '000000', data: { content: [order, order], totalElements: 2 } })
  await app.start(`${ORDERS}?qryTyp=SELL_LIST`)
  await expect(rows(app)).toHaveText([/OD1/, /OD1/])
})

test('25 orders keep their query and their place over a lost page, a filter left and an order', async ({ app }) => {
  const asked = app.sent('/hpDataOrdList/page')
  const opened = app.sent('/ordDetailQry')
  // No single month of the sample has that many.
  const period = `countBeginTime=${day(dayjs().subtract(52, 'day'))}&countEndTime=${day()}`
  await app.start(`${ORDERS}?qryTyp=PURC_LIST&deptId=100&${period}`, 'manager')
  await expect(app.screen.getByText('共找到25个')).toBeVisible()
  // Loses the request for page 2. The retry must ask for page 2 again and not skip to 3 or start
  // over.
  await app.lose('/hpDataOrdList/page')
  await app.scrollToBottom()
  await app.button('加载失败，点击重试').click()
  await expect(rows(app)).toHaveCount(20)

  await tapTo(app, '筛选', FILTER)
  // The condition is tapped but not confirmed: the filter page is left with back.
  await app.button('订单完成').click()
  await backTo(app, ORDERS)
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(25)

  // Index 22 lies on the third page, so coming back to the same place requires that the loaded
  // pages are kept.
  const order = rows(app).nth(22)
  await order.scrollIntoViewIfNeeded()
  const place = await order.boundingBox()
  const number = await order.getByText(/^OD\d+$/).innerText()
  await tapTo(app, order.getByRole('button').first(), 'pages/viewDetails/index')
  await lastOf(opened).toMatchObject({ carOrderNo: number })
  await backTo(app, ORDERS)
  // Equal boxes mean that both the rows and the scroll position survived the visit to the order.
  expect(await order.boundingBox()).toEqual(place)
  // Puts the page number in front of the chosen states. The lone numbers show that page 3 still
  // went out without the unconfirmed condition, and the second 2 is the retry.
  expect(bodies(asked).map(({ pageNum, ordStsList }) => [pageNum, ...ordStsList])).toEqual([[1], [2], [2], [3]])

  await app.screen.getByRole('searchbox').press('Enter')
  // A new search starts at page 1 and does take along the condition that was left on the filter
  // page.
  await lastOf(asked).toMatchObject({ pageNum: 1, ordStsList: ['14'] })
  await expect(rows(app)).toHaveCount(2)
})

test('a car is ignored, stands with its reason, and comes back', async ({ app }) => {
  const asked = app.sent('/carWarning/pageList')
  const handled = app.sent('/ignoreWarning/handle')
  await app.page.clock.install()
  await startOn(app, '预警')
  await tapTo(app, dashboardFigure(app, '库龄超期'), WARNED)
  await expect(app.title).toHaveText('库龄超期')
  const car = rows(app).filter({ hasText: 'LLY7***046718' })
  await expect(car).toContainText('库龄已过33天')
  await car.getByRole('button', { name: '预警说明' }).click()
  await expect(app.toast).toHaveText('车辆在库达到该天数时预警')

  await tapOnCard(app, car, '忽略该预警')
  await app.isOn(IGNORE)
  await app.screen.getByRole('textbox').fill('已联系批发商')
  // The request gets through but its answer is lost, so the page reports a failure although the
  // car is already ignored.
  await app.loseAnswer('/ignoreWarning/handle')
  await app.button('确认忽略').click()
  await told(app, OFFLINE)
  // A double tap must send the request once; with the one before it, that makes the two equal
  // entries checked below.
  await app.doubleTap(app.button('确认忽略'))
  await app.isOn(WARNED)
  await expect(rows(app)).toHaveCount(2)
  await expect(car).toHaveCount(0)

  await exactTab(app, '已忽略').click()
  await expect(car).toContainText('忽略原因:已联系批发商')
  // Taking the warning back removes the car from this tab without a manual reload.
  await tapOnCard(app, car, '开启该预警')
  await expect(car).toHaveCount(0)
  await exactTab(app, '预警中').click()
  await tapOnCard(app, car, '查看详情')
  await expect(app.screen.getByText('046718').first()).toBeVisible()
  await app.isOn('pages/carMent/detail')

  const ignored = { warningNo: 'STOCK_AGE-2', warningStatus: 'IGNORED', ignoreReason: '已联系批发商' }
  expect(bodies(handled)).toEqual([
    ignored,
    // After the lost answer once more, which changes nothing.
    ignored,
    { warningNo: 'STOCK_AGE-2', warningStatus: 'ACTIVE' },
  ])
  const query = { pageNum: 1, pageSize: 10, deptId: '100', warnType: 'STOCK_AGE' }
  // The endpoint is also asked with other page sizes, which are left out here. What remains is the
  // opening, the reload after ignoring, the ignored tab, the reload after taking the warning back
  // and the return to the active tab.
  expect(bodies(asked).filter(({ pageSize }) => pageSize === 10)).toEqual(
    ['ACTIVE', 'ACTIVE', 'IGNORED', 'IGNORED', 'ACTIVE'].map((warningStatus) => ({ ...query, warningStatus })),
  )
})

test('dealers show either kind of status; salesmen are ignored without a reason and reload on return', async ({
  app,
}) => {
  const dealers = app.sent('/compWarning/pageList')
  const salesmen = app.sent('/fundOverdue/userListQry')
  const handled = app.sent('/ignoreWarning/handle')
  await app.page.clock.install()
  await startOn(app, '预警')
  await tapTo(app, dashboardFigure(app, '服务余量不足'), WARNED)
  // The patterns are matched to the rows in order. The s flag lets the dot run across line breaks
  // inside a card.
  await expect(rows(app)).toContainText([/已启用.*基础会员 基础服务余量:3/s, /欠费.*套餐一/s, /合作协议待签约/])
  const query = { deptId: '100', warningStatus: 'ACTIVE', pageNum: 1 }
  expect(bodies(dealers)).toEqual([{ ...query, pageSize: 10, warnType: 'QUOTA_LOW' }])
  await tapOnCard(app, rows(app).first(), '查看详情')
  await app.isOn('pages/dealerMentInterior/dealMent')
  await backTo(app, WARNED)
  await backTo(app, DASHBOARD)

  await tapTo(app, dashboardFigure(app, '资金占用超限'), 'pages/dataDoard/capitalOccupy')
  // The name is read from the screen because the test does not fix who comes first; it is compared
  // on the detail page and again after ignoring.
  const name = await rows(app).first().getByRole('heading').innerText()
  await tapOnCard(app, rows(app).first(), '查看详情')
  await app.isOn(SALESMAN)
  await expect(app.screen.getByRole('heading', { name })).toBeVisible()
  await backTo(app, 'pages/dataDoard/capitalOccupy')
  await tapOnCard(app, rows(app).first(), '忽略该预警')
  await tapTo(app, '确认忽略', 'pages/dataDoard/capitalOccupy')
  await expect(rows(app).first()).not.toContainText(name)
  // A reason may be left out here, and it is then sent as null and not as an empty string.
  expect(bodies(handled)).toMatchObject([{ ignoreReason: null }])
  // Three equal queries: the opening, the return from the salesman and the return after ignoring.
  // With 1000 rows asked at once, the page number stays at 1.
  expect(bodies(salesmen).filter(({ pageSize }) => pageSize === 1000)).toEqual(
    Array(3).fill({ ...query, pageSize: 1000, warnType: 'FUND_OCCUPY' }),
  )
})

test("a department never shows its neighbour's targets, and the dashboard keeps its own", async ({ app }) => {
  const [loads, saves] = [app.sent('/reportDataConfig/detail/query'), app.sent('/reportDataConfig/set')]
  const [views, business] = [app.sent('/deptPurcSaleView'), app.sent('/qryBizDataList/page')]
  const target = input(app, '部门月采购目标(台)')
  // Unlike on the dashboard, the picker is opened from the settings page and must lead back to it.
  // The button to tap bears the name of the department shown so far.
  async function pick(from: string, name: string, way: string[] = []) {
    await tapTo(app, from, 'pages/dataDoard/selectDepartment')
    for (const step of way) await app.screen.getByRole('list').getByRole('button', { name: step }).click()
    await tapTo(app, rows(app).filter({ hasText: name }).getByRole('button', { name: '选择' }), DEPT_SET)
  }
  await startOn(app, '业务情况')
  await openSetting(app, '部门业务设置', DEPT_SET)
  await expect(target).toHaveValue('30')
  await expect(view(app, '采购视图')).toBeChecked()

  await pick('岫禾澜舟', '城东销售一组', ['岫禾澜舟', '城东二手车中心'])
  await expect(target).toHaveValue('12')
  // The targets of 106 fail to load while the 12 of department 105 was just on the screen. Fields
  // and submit button have to go, or the old number could be saved for the wrong department.
  await app.lose('/reportDataConfig/detail/query')
  await pick('城东销售一组', '城东销售二组')
  await expect(app.button('重试')).toBeVisible()
  await expect(app.screen.getByRole('textbox').or(app.button('提交'))).toHaveCount(0)
  await app.button('重试').click()
  // Department 106 has no target, so an empty field is its proper state.
  await expect(target).toHaveValue('')

  // The answer for 105 is held back until 106 has been picked again. Once released, its 12 must
  // not fill the field.
  const release = await app.hold('/reportDataConfig/detail/query')
  await pick('城东销售二组', '城东销售一组')
  await pick('城东销售一组', '城东销售二组')
  await release()
  await expect(target).toHaveValue('')
  await expect(view(app, '采购视图')).not.toBeChecked()
  // In order: the opening with the id from the route, 105, the lost load of 106, its retry, the
  // held 105 and 106 once more.
  expect(bodies(loads)).toEqual(['100', 105, 106, 106, 105, 106].map((deptId) => ({ dataTyp: 'DEPT', deptId })))

  await target.fill('8')
  await view(app, '销售视图').click()
  await app.doubleTap(app.button('提交'))
  await app.isOn(DASHBOARD)
  await expect(app.toast).toHaveText('设置成功')
  // Fields that were not touched have no value. Their entries of one element become keys with
  // undefined, which toEqual treats like missing keys in the body, while reportDataList must still
  // name them.
  const unset = ['DEPT_MONTH_SALE_OBJ', 'USER_MONTH_PURC_OBJ', 'USER_MONTH_SALE_OBJ', 'PURC_VIEW']
  const values = { DEPT_MONTH_PURC_OBJ: '8', ...Object.fromEntries(unset.map((key) => [key])), SELL_VIEW: 'Y' }
  expect(bodies(saves)).toEqual([{ ...values, reportDataList: asPairs(values), dataTyp: 'DEPT', deptId: 106 }])
  await expect(app.button('岫禾澜舟')).toBeVisible()
  // Queries without a deptId are left out. The others must still name 100 after the return, so
  // picking 106 in the settings does not move the dashboard.
  await expect
    .poll(() =>
      bodies([...views, ...business])
        .map(({ deptId }) => deptId)
        .filter(Boolean),
    )
    .toEqual([100, 100, 100, 100])
})

test('a view that is taken off leaves the figures and charts of the trade tab', async ({ app }) => {
  await startOn(app, '交易')
  await expect(dashboardFigure(app, '总销售额')).toBeVisible()
  await openSetting(app, '部门业务设置', DEPT_SET)
  // The view is already set, and a tap on a set radio takes it off. A plain radio button would
  // stay checked.
  await view(app, '销售视图').click()
  await tapTo(app, '提交', DASHBOARD)
  await expect(legend(app, '采销台数')).toHaveText(['总采购数'])
  await expect(dashboardFigure(app, '总销售额')).toHaveCount(0)
})

test('the value-taking times start from their defaults, and one code has two labels', async ({ app }) => {
  const saves = app.sent('/reportDataConfig/set')
  const OPER_SET = 'pages/dataDoard/setting/operSet'
  await startOn(app, '交易')
  await openSetting(app, '业务取值设置', OPER_SET)
  // Two of the six fields are changed and the other four go out with their defaults.
  const marks = { 销售完成时间: '首次标记【车辆出库】时间', 库存开始时间: '首次标记【车辆入库】时间' }
  for (const [field, label] of Object.entries(marks)) {
    await app.row(field).getByRole('button').click()
    await app.screen.getByRole('dialog').getByText(label).click()
    await app.screen
      .getByRole('dialog')
      .getByRole('button', { name: /确[定认]/ })
      .click()
  }
  await tapTo(app, '提交', DASHBOARD)
  // 车辆出库 for the end of a sale and 车辆入库 for the start of stock are stored under the same code,
  // FIRST_MARK_ENTER_TIME.
  const values = {
    PURC_START_TIME: 'PURC_ORD_CREATE_TIME',
    PURC_FIN_TIME: 'ORD_TO_SELL_TIME',
    SALE_START_TIME: 'ORD_TO_ONSALE_TIME',
    SALE_FIN_TIME: 'FIRST_MARK_ENTER_TIME',
    INVENTORY_START_TIME: 'FIRST_MARK_ENTER_TIME',
    INVENTORY_END_TIME: 'ORD_FIN_TIME',
  }
  expect(bodies(saves)).toEqual([{ ...values, reportDataList: asPairs(values), dataTyp: 'BIZ' }])

  await openSetting(app, '业务取值设置', OPER_SET)
  // Because of the shared code the label has to be found per field; a lookup by code alone would
  // show the same text in both rows.
  for (const [field, label] of Object.entries(marks)) await expect(app.row(field)).toContainText(label)
})

test('a company threshold needs a value, on or off, and shows on the warning tab once saved', async ({ app }) => {
  const [loads, saves] = [app.sent('/homeWarning/infoQry'), app.sent('/homeWarning/infoSet')]
  await startOn(app, '预警')
  await expect(dashboardFigure(app, '库龄超期')).toHaveText(/库龄超期\s*3\s*辆/)
  // An answer without data must not let the page save: 确定 stays disabled until thresholds have
  // been loaded.
  await app.reply('/homeWarning/infoQry', { code: '000000', data: {} })
  await tapTo(app, '预警信息设置', THRESHOLDS)
  await expect(app.button('确定')).toBeDisabled()
  await backTo(app, DASHBOARD)

  await openSetting(app, '预警信息设置', THRESHOLDS)
  const [age, insurance] = [threshold(app, '库龄超期').getByRole('textbox'), threshold(app, '商业险到期')]
  await age.clear()
  // Letter, dot and leading zero are dropped while typing, so 09a0. leaves 90. Keys are pressed
  // singly because the field cleans its content as it goes.
  await age.pressSequentially('09a0.')
  await expect(age).toHaveValue('90')
  await app.button('确定').click()
  // The insurance warning is still switched off here, and its missing value is refused all the
  // same. The one tap on the switch below turns it on, as the saved Y shows.
  await expect(app.toast).toHaveText('请设置【商业险到期】预警值')
  await insurance.getByRole('switch').click()
  await insurance.getByRole('textbox').fill('20')
  await tapTo(app, '确定', DASHBOARD)
  // With the limit at 90 days the count falls from 3 to 1, so the tab has fetched its figures
  // anew.
  await expect(dashboardFigure(app, '库龄超期')).toHaveText(/库龄超期\s*1\s*辆/)
  await expect(dashboardFigure(app, '商业险到期')).toBeVisible()

  const item = (warningType: string, warningValue: string) => ({ warningType, warningValue, warningSwitch: 'Y' })
  // The order of the list counts, but an entry may have further fields besides these three.
  const warningSetList = [
    item('FUND_OCCUPY', '250000'),
    item('STOCK_AGE', '90'),
    item('INSPECTION', '30'),
    item('BUSINESS_INSURANCE', '20'),
    item('QUOTA_LOW', '10'),
  ].map((fields) => expect.objectContaining(fields))
  expect(bodies(loads).at(-1)).toEqual({ configCategory: '06' })
  expect(bodies(saves)).toEqual([{ configCategory: '06', warningSetList }])

  await openSetting(app, '预警信息设置', THRESHOLDS)
  await insurance.getByRole('switch').click()
  await age.fill('1')
  // The new limit of 1 day is stored although the page reports a failure. The dashboard must
  // reload after a plain back too, where the low limit gives a count of two digits.
  await app.loseAnswer('/homeWarning/infoSet')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await backTo(app, DASHBOARD)
  await expect(dashboardFigure(app, '库龄超期')).toHaveText(/库龄超期\s*\d\d\s*辆/)
})

test("a salesman's settings survive a failure of either save, and his dashboard follows them", async ({ app }) => {
  const [limits, targets] = [app.sent('/homeWarning/infoSet'), app.sent('/reportDataConfig/set')]
  const [views, figures] = [app.sent('/deptPurcSaleView'), app.sent('/userDashboard/detailQry')]
  const charts = app.sent('/getHpChartInfo')
  // While the view flags are held, the figures are shown already but no chart is asked for.
  const release = await app.hold('/deptPurcSaleView')
  await app.start(`${SALESMAN}?carUsrId=4&deptId=100`, 'manager')
  await expect(dashboardFigure(app, '销售额')).toBeVisible()
  expect(charts).toEqual([])
  await release()
  await expect(legend(app, '最近采销情况(台数)')).toHaveText(['总采购数', '总销售数'])
  const dates = app.screen.getByRole('figure', { name: '库存资金占用', exact: true }).getByText(/^\d\d-\d\d$/)
  await expect(dates.last()).toHaveText(dayjs().format('MM-DD'))
  const places = await dates.evaluateAll((texts) => texts.map((text) => text.getBoundingClientRect()))
  // Each label has to begin to the right of where the one before it ends, so that dates do not
  // overlap. The first has no neighbour and is compared with 0.
  for (const [at, { left }] of places.entries()) expect(left).toBeGreaterThan(places[at - 1]?.right ?? 0)
  await exactTab(app, '月').click()

  await app.lose('/reportDataConfig/detail/query')
  await tapTo(app, '业务员设置', THRESHOLDS)
  await expect(app.button('重试')).toBeVisible()
  const limit = input(app, '预警值')
  await expect(limit).toBeDisabled()
  await app.button('重试').click()
  await expect(app.screen.getByRole('switch')).toHaveCount(0)
  // The first round enters a value of his own, 1, and drops it again with the second tap on the
  // checkbox. The second round must start from 250000 and not from that 1; its 600000 is the value
  // that gets saved.
  for (const value of ['1', '600000']) {
    await app.screen.getByRole('checkbox').click()
    await expect(limit).toHaveValue('250000')
    await limit.fill(value)
    if (value === '1') await app.screen.getByRole('checkbox').click()
  }
  await input(app, '业务员月采购目标(台)').fill('6')
  await view(app, '采购视图').click()

  await app.lose('/homeWarning/infoSet')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  // The limit is saved first, and the targets are not sent when that fails.
  expect(targets).toEqual([])
  await app.lose('/reportDataConfig/set')
  await app.button('确定').click()
  // This time the first save went through and the second did not. The message names both parts,
  // and the entries stay in place for another try.
  await expect(app.screen.getByText('预警值已保存，业务目标和业务视图未保存')).toBeVisible()
  await expect(limit).toHaveValue('600000')
  // Two taps switch the sales view on and off again, which sends an explicit N, whereas an
  // untouched view would have no value.
  for (const _ of ['Y', 'N']) await view(app, '销售视图').click()
  await tapTo(app, '确定', SALESMAN)

  await expect(dashboardFigure(app, '月采购目标')).toContainText('6')
  await expect(legend(app, '最近采销情况(金额)')).toHaveText(['总采购额'])
  const own = expect.objectContaining({ warningValue: '600000', useCompConfigFlg: 'N' })
  expect(bodies(limits).at(-1)).toEqual({ configCategory: '07', userId: '4', warningSetList: [own] })
  const values = { USER_MONTH_PURC_OBJ: '6', USER_MONTH_SALE_OBJ: undefined, PURC_VIEW: 'Y', SELL_VIEW: 'N' }
  expect(bodies(targets).at(-1)).toEqual({ ...values, reportDataList: asPairs(values), dataTyp: 'USER', userId: '4' })
  expect(bodies(views)).toEqual([{ carUsrId: '4', deptId: '100' }, { carUsrId: '4' }])
  const month = { countTyp: 'MONTH', startDate: day(dayjs().startOf('month')), endDate: day(dayjs().endOf('month')) }
  const periods = [{ countTyp: 'DAY', startDate: day(), endDate: day() }, month, month]
  // The day on opening, the month after the tab, and the month again after the settings: the
  // return keeps the chosen period.
  expect(bodies(figures)).toEqual(periods.map((period) => ({ carUsrId: '4', ...period })))
  // Each chart was asked once in the whole test. The sales series left the legend after the save,
  // so the new flags are applied to points that were already loaded.
  expect(bodies(charts)).toEqual(
    ['USER_PURC_SELL_NUM', 'USER_PURC_SELL_AMT', 'USER_DAY_AMT_OCCUPY'].map((reportCode) => ({
      reportCode,
      dataScope: 'RECENT_MONTH',
      deptId: '100',
      carUsrId: '4',
    })),
  )
})

test('the stock leads to both cost lists, and a bar or a card of the overview to its salesman', async ({ app }) => {
  const [days, people] = [app.sent('/inventoryCoatDept/pageList'), app.sent('/inventoryCoatUser/pageList')]
  const views = app.sent('/deptPurcSaleView')
  await startOn(app, '库存')
  await tapTo(app, app.button('查看全部数据').first(), 'pages/dataDoard/inventoryDeptAll')
  // The backslashes are doubled because the pattern is built from a string. The first row must be
  // today's, with a total of two decimals.
  await expect(rows(app).first()).toHaveText(new RegExp(`${day()}总额[\\d,]+\\.\\d\\d`))
  await backTo(app, DASHBOARD)
  await tapTo(app, app.button('查看全部数据').last(), 'pages/dataDoard/inventoryUserAll')
  await expect(app.screen.locator('.user-payment')).toHaveCount(12)
  // The stock tab has asked for salesmen before, so the last request is the one that belongs to
  // the full list. Both lists ask for 1000 rows of the dashboard's department.
  expect(bodies([...days, people.at(-1)!])).toEqual(Array(2).fill({ deptId: '100', pageNum: 1, pageSize: 1000 }))
  await tapTo(app, /许知远/, SALESMAN)
  await lastOf(views).toEqual({ carUsrId: '4', deptId: '100' })

  await backTo(app, 'pages/dataDoard/inventoryUserAll')
  await backTo(app, DASHBOARD)
  await exactTab(app, '业务情况').click()
  await exactTab(app, '业务员').click()
  await tapTo(app, rows(app).filter({ hasText: '林晚晴' }).getByRole('button', { name: '查看详情' }), SALESMAN)
  // The overview card hands on the same two ids as the bar in the cost list, his own and that of
  // the department.
  await lastOf(views).toEqual({ carUsrId: '2', deptId: '100' })
})
