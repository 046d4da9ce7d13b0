/*
 * Drives the order list and its filter page, and compares the requests the list sends with
 * complete expected bodies. The tests share one baseline query, so a filter value that leaks,
 * survives or gets lost shows up as a differing field. A recorder from `app.sent` has to exist
 * before the taps whose requests it should hold. Row counts are awaited between steps, so that a
 * page has arrived before the next scroll or tap.
 */
import { expect, test, type App } from '../support/app'
import { backTo, bodies, chip, rows, tab, tapTo } from '../support/steps'

const LIST = 'pages/selfOrderList/list'
const FILTER = 'pages/selfOrderList/queryPages'

const menu = (app: App) => app.screen.getByRole('navigation').getByRole('button')

/**
 * Splits on any run of whitespace, so the names may wrap over several lines of a template string.
 * The names of one call share the same value object, which is fine while the result is only spread
 * and compared.
 */
const unset = (value: unknown, names: string) => Object.fromEntries(names.split(/\s+/).map((name) => [name, value]))
const FIRST_QUERY = {
  pageNum: 1,
  pageSize: 10,
  ...unset(
    '',
    `ordStage carBrandVinNo createTimeStart createTimeEnd vinNo deptId carModel sellCommitBeginTime sellCommitEndTime
    brokerId traderId sellDeptId abandonCarIsExistedFlg checkoutStatus compName compId carSellerName carBuyerName
    purcCarSourceId sellCustomerSourceId`,
  ),
  ...unset(
    [],
    'ordStsList ownerAccPropertyList carHandoverFlgList copartnerStsList purcPayStsList recheckStsList maintainStsList',
  ),
}

test('a filter that is left by the back key mixes nothing into the next pages', async ({ app }) => {
  const asked = app.sent('/ord/queryList')
  await app.start()
  await tapTo(app, '自营订单', LIST)
  await expect(app.screen.getByText('共找到33个')).toBeVisible()
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(20)

  await tapTo(app, tab(app, '筛选'), FILTER)
  await chip(app, '订单状态', '订单完成').click()
  await backTo(app, LIST)
  await expect(tab(app, '筛选')).toHaveAttribute('aria-selected', 'true')
  // With 33 orders at ten a page, the third scroll step ends at 30 rows and the last page adds
  // only three.
  for (const count of [30, 33]) {
    await app.scrollToBottom()
    await expect(rows(app)).toHaveCount(count)
  }
  const vins = (await rows(app).allTextContents()).map((text) => /L\w{16}/.exec(text)![0])
  // A page that was loaded twice would still give 33 rows but fewer than 33 different VINs.
  expect(new Set(vins).size).toBe(33)

  await rows(app).last().getByText('销售审核回退').click()
  await app.isOn(LIST)
  await tapTo(app, rows(app).last().getByRole('button'), 'pages/viewDetails/index')
  await expect(app.row('VIN码')).toContainText(vins.at(-1)!)
  await backTo(app, LIST)
  await expect(rows(app).last()).toBeInViewport()
  // The chosen status was never confirmed, so pages 3 and 4 must still carry an empty
  // `ordStsList`, just like pages 1 and 2.
  expect(bodies(asked)).toEqual([1, 2, 3, 4].map((pageNum) => ({ ...FIRST_QUERY, pageNum })))
})

test('a stage tab keeps the status of a filter and drops its trade mode', async ({ app }) => {
  await app.start(LIST)
  await tab(app, '采购').click()
  await tapTo(app, tab(app, '筛选'), FILTER)
  await expect(menu(app)).toHaveCount(23)
  await chip(app, '订单状态', '售车人签约中').click()
  await chip(app, '订单状态', '车辆销售中').click()
  await chip(app, '交易模式', '经纪模式').click()
  await chip(app, '车辆交接确认单', '未签署').click()
  await chip(app, '废弃车辆展示', '不展示').click()
  await tapTo(app, chip(app, '所属经销商', '请选择'), 'pages/common/selectPages')
  await tapTo(app, app.screen.getByText('岫禾澜舟城东店'), FILTER)

  const asked = app.sent('/ord/queryList')
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveCount(1)
  await tab(app, '销售').click()
  await expect(rows(app)).toHaveText([/车辆销售中.*经纪/, /车辆销售中.*经销/])
  // The number is wrapped in invisible direction marks, as pasted text can be; the last expected
  // body holds the bare digits.
  await app.screen.getByRole('searchbox').fill('\u202d458601\u202c')
  await app.screen.getByRole('searchbox').press('Enter')
  await expect(rows(app)).toHaveCount(1)

  const dealer = { compId: 'C01', compName: '岫禾澜舟城东店' }
  // The fields that outlive the stage tab. The trade mode and the hand-over flag stand only in the
  // first body, and `ordStage` replaces them from the second on.
  const kept = { ...FIRST_QUERY, ...dealer, ordStsList: ['061', '10'], abandonCarIsExistedFlg: 'N' }
  expect(bodies(asked)).toEqual([
    { ...kept, ownerAccPropertyList: ['PRIVATE'], carHandoverFlgList: ['N'] },
    { ...kept, ordStage: '20' },
    { ...kept, ordStage: '20', carBrandVinNo: '458601' },
  ])

  await app.open('pages/work/index')
  await app.open(LIST)
  await expect(app.screen.getByText('共找到32个')).toBeVisible()
})

test('重置 keeps the purchasing department only for an opener that names a type', async ({ app }) => {
  await app.start('', 'manager')
  for (const [query, left] of [
    ['?type=data', '城东二手车中心'],
    ['', '请选择'],
  ] as const) {
    await app.open(FILTER + query)
    await expect(menu(app)).toHaveCount(22)
    for (const section of ['采购部门', '销售部门']) {
      await app.row(section).getByRole('button').click()
      const sheet = app.screen.getByRole('dialog')
      await expect(sheet).toContainText('滨江收车部')
      await sheet.getByRole('button', { name: '确定' }).click()
      // Both sections use the same dialog locator, so the first sheet must be gone before the next
      // one is opened.
      await expect(sheet).toHaveCount(0)
      await expect(app.row(section)).toContainText('城东二手车中心')
    }
    await app.button('重置').click()
    await expect(app.row('销售部门')).toContainText('请选择')
    await expect(app.row('采购部门')).toContainText(left)
    await backTo(app, 'pages/work/index')
  }
})
