/*
 * Follows the stock list from the workbench's counts to a car and back, then works its quick
 * filters, sort, search box and full filter screen against one set of criteria. Checks look at the
 * rows shown and, through lastQuery, at the body of the latest /inventoryListQuery. The remaining
 * tests cover the older list, a button that depends on the account, and recovery from lost
 * pictures and failed pages. Answers to be lost or replaced are set up before the step that asks
 * for them.
 */
import { expect, test, type App } from '../support/app'
import { chip, rows, sheet, tapInSheet } from '../support/steps'

const LIST = 'pages/carMent/carMentList/index'
const FILTER = 'pages/carMent/queryPages'

/**
 * Found by the popup they open and not by their text, because the text changes with the choice
 * made.
 */
const quickFilters = (app: App) => app.screen.locator('[aria-haspopup=listbox]')
const searchBox = (app: App) => app.screen.getByPlaceholder('品牌车型/车架号后6位/姓名/编码')

/**
 * Call this before the request of interest. The function it returns looks at the end of the
 * growing array each time, so it gives the newest body, or undefined while nothing has been sent.
 */
function lastQuery(app: App) {
  const requests = app.sent('/inventoryListQuery')
  return () => requests.at(-1)?.postDataJSON()
}

/**
 * The title is what the button shows at that moment. After '15-30天' is chosen from '库龄', the next
 * call has to name '15-30天'. Waiting for the options to go keeps the open list from covering the
 * next tap.
 */
async function quickly(app: App, title: string, name: string) {
  await app.button(title).click()
  await app.screen.getByRole('option', { name, exact: true }).click()
  await expect(app.screen.getByRole('option')).toHaveCount(0)
}

async function openFilter(app: App) {
  await app.button('筛选').click()
  await app.isOn(FILTER)
}

async function leave(app: App, button: string, to = LIST) {
  await app.button(button).click()
  await app.isOn(to)
}

test('from the workbench through the counts and four pages to a car, and back to the same place', async ({ app }) => {
  await app.start()
  await app.button('库存管理').click()
  await leave(app, '17 车辆入库')
  await expect(quickFilters(app)).toHaveText(['车辆入库', '库龄', '车辆状态'])
  await expect(app.screen.getByText('共找到17个')).toBeVisible()

  await quickly(app, '车辆入库', '全部')
  await expect(app.screen.getByText('共找到36个')).toBeVisible()
  // The count is checked before each scroll, so a scroll starts from a page that has arrived.
  // Pages hold ten rows: 10, 20 and 30, then the last six make 36, and one more scroll shows the
  // end.
  for (const count of [10, 20, 30, 36]) {
    await expect(rows(app)).toHaveCount(count)
    await app.scrollToBottom()
  }
  await expect(app.screen.getByText('没有更多了')).toBeVisible()

  const car = rows(app).filter({ hasText: '183294' })
  await car.scrollIntoViewIfNeeded()
  // Measured after the scroll, as the position on the screen is compared exactly when the list is
  // back.
  const place = await car.boundingBox()
  const queries = app.sent('/inventoryListQuery')
  await app.doubleTap(car)
  await app.isOn('pages/carMent/detail')
  await expect(app.screen.getByText('LMC3A8B26N0183294').first()).toBeVisible()

  await leave(app, '返回')
  await expect(rows(app)).toHaveCount(36)
  expect(await car.boundingBox()).toEqual(place)
  // The list must return with its 36 rows as they were, without asking for them again.
  expect(queries).toEqual([])

  // Going back to the counts has to ask for them anew: the button that said 17 now says 0.
  const carInventoryList = [{ countNameKey: 'STORAGE', countName: '车辆入库', countValue: 0 }]
  const carInventoryCarStatusList = [{ countNameKey: 'SOLD', countName: '已销售', countValue: 0 }]
  await app.reply('/homepageQuery', { code: '000000', data: { carInventoryList, carInventoryCarStatusList } })
  await leave(app, '返回', 'pages/carMent/list')
  await expect(app.button('0 车辆入库')).toBeVisible()
  await leave(app, '已销售')
  // Coming in by another count starts from that criterion alone, so the stock state chosen earlier
  // is gone from the first button.
  await expect(quickFilters(app)).toHaveText(['库存状态', '库龄', '已销售'])
})

test('quick filters, sort, search and the full filter work on one set of criteria', async ({ app }) => {
  const query = lastQuery(app)
  await app.start(`${LIST}?carDeal=TO_SALE`)
  await quickly(app, '库龄', '15-30天')
  await quickly(app, '15-30天', '90天以上')
  // An array demands exactly this many rows in this order, so one expected row also proves that
  // the others were filtered out.
  await expect(rows(app)).toHaveText([/046718.*库存超期/])
  // The earlier choice ended at 30 days. The open range has to drop the key, or the old upper end
  // would still limit it.
  expect(query()).not.toHaveProperty('inventoryDaysEnd')
  await quickly(app, '库存状态', '车辆入库')
  await expect(rows(app)).toHaveCount(0)
  await expect(app.screen.getByText('共找到')).toBeHidden()

  await openFilter(app)
  // The full filter opens with what the quick filters and the link have set already pressed.
  await expect(app.screen.getByRole('button', { pressed: true })).toHaveText(['车辆入库', '待销售'])
  await chip(app, '库存状态', '车辆借出').click()
  await app.row('库存天数').getByRole('textbox').first().fill('10')
  await chip(app, '网络标价(元)', '8-10万').click()
  await leave(app, '确定')
  // Two stock states fold into the first name and a count, and a lower end of 10 without an upper
  // one reads as 10 days and more.
  await expect(quickFilters(app)).toHaveText(['车辆入库等2项', '10天以上', '待销售'])
  await expect(rows(app)).toHaveText([/8\.88/, /9\.80/, /9\.60/])

  await app.button('排序').click()
  await app.screen.getByRole('menuitemradio', { name: '销售标价' }).click()
  // Sorting by price runs downwards: 9.80, 9.60, 8.88. The search below drops 9.80 and must keep
  // the order of the other two.
  await expect(rows(app)).toHaveText([/9\.80/, /9\.60/, /8\.88/])
  await searchBox(app).fill('沐川')
  await searchBox(app).press('Enter')
  await expect(rows(app)).toHaveText([/9\.60/, /8\.88/])
  // A new sort or search begins again at page 1 and carries the criteria set before it.
  expect(query()).toMatchObject({
    pageNum: 1,
    carStatus: '',
    carBrandVinNo: '沐川',
    sortBy: 'CAR_PRICE',
    sortOrder: 'DESC',
    inventoryStsList: ['STORAGE', 'LENDOUT'],
    carBizStatusList: ['TO_SALE'],
  })
})

test('edits left with the back key, and typed text, wait for the next new query; till then no head names them', async ({
  app,
}) => {
  const query = lastQuery(app)
  await app.start(LIST)
  // The text is typed but not confirmed with Enter, so it stays pending.
  await searchBox(app).fill('砺远')
  await openFilter(app)
  await chip(app, '库存状态', '车辆出库').click()
  await leave(app, '返回')
  await expect(quickFilters(app)).toHaveText(['库存状态', '库龄', '车辆状态'])

  // The next page belongs to the query already running. Mixing the pending text or chip into it
  // would join rows of two different queries, so both criteria must still be empty here.
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(20)
  expect(query()).toMatchObject({ pageNum: 2, carBrandVinNo: '', inventoryStsList: [] })

  // A quick choice starts a new query, and now the typed text goes along: both rows match the
  // brand as well as the state.
  await quickly(app, '库存状态', '车辆出库')
  await expect(rows(app)).toHaveText([/砺远X7.*车辆出库/, /砺远X5.*车辆出库/])
})

test('a box of the filter opens, and the search takes the typing, wherever a thumb touches them', async ({ app }) => {
  await app.start(LIST)
  const icon = (await app.screen.locator('.search svg').first().boundingBox())!
  await app.page.touchscreen.tap(icon.x + icon.width / 2, icon.y + icon.height / 2)
  await expect(searchBox(app)).toBeFocused()

  await openFilter(app)
  for (const section of ['首次上牌日期', '经纪方', '车辆标签']) {
    const box = app.row(section).locator('.box').first()
    // Taps close to both edges. For a box at x 20 with a width of 300 they fall at 23 and 317.
    for (const end of [0.01, 0.99]) {
      // Scrolled and measured on each pass, as the box may have moved since the last tap.
      await box.scrollIntoViewIfNeeded()
      const { x, y, width, height } = (await box.boundingBox())!
      await app.page.touchscreen.tap(x + end * width, y + height / 2)
      await tapInSheet(app, '取消')
      await expect(sheet(app)).toHaveCount(0)
    }
  }
})

test('choices come from the back end, after a failure too; only 确定 remembers 废弃车辆展示', async ({ app }) => {
  const query = lastQuery(app)
  // Within this test the name is a locator and hides the imported function.
  const sheet = app.screen.locator('.option-sheet:visible')
  async function choose(section: string, text: string) {
    await app.row(section).getByRole('button').click()
    await sheet.getByText(text).click()
    await sheet.getByRole('button', { name: '确定' }).click()
    await expect(sheet).toHaveCount(0)
    await expect(app.row(section)).toContainText(text)
  }

  await app.start(LIST)
  // Loses the tags as the filter opens. Choosing a tag further down must work all the same.
  await app.lose('/tag/qryList')
  await openFilter(app)
  await expect(app.toast).toBeVisible()
  await chip(app, '废弃车辆展示', '不展示').click()
  await choose('车辆标签', '一手车')
  await choose('车辆来源', '老客户介绍')
  await leave(app, '确定')
  await expect(rows(app)).toHaveText([/183294/])
  // The query carries the ids that belong to the chosen texts: numbers in a list for the tags, one
  // string for the source.
  expect(query()).toMatchObject({ tagIdList: [1], purcCarSourceId: '31' })

  // This reset is left with the back key, so a newly opened list still hides the scrapped car and
  // finds 35 of 36. The same reset confirmed below brings back all 36.
  await openFilter(app)
  await app.button('重置').click()
  await leave(app, '返回')
  await app.open(LIST)
  await expect(app.screen.getByText('共找到35个')).toBeVisible()

  await openFilter(app)
  await app.button('重置').click()
  await leave(app, '确定')
  await app.open(LIST)
  await expect(app.screen.getByText('共找到36个')).toBeVisible()
})

test('the older list keeps its tab under the filter', async ({ app }) => {
  await app.start('pages/takeMang/index')
  await expect(rows(app)).toHaveCount(9)
  await app.screen.getByRole('tab', { name: '销售中' }).click()
  await expect(rows(app)).toHaveCount(5)

  // The filter sits among the tabs, yet opening it must not take the selection from the tab in
  // use.
  await app.screen.getByRole('tab', { name: '筛选' }).click()
  await chip(app, '燃料类型', '油电混动').click()
  await leave(app, '确定', 'pages/takeMang/index')
  await expect(app.screen.getByRole('tab', { selected: true })).toHaveText('销售中')
  await expect(rows(app)).toHaveText([/沐川E3.*销售中.*销售标价:9\.28万元/])
})

for (const [account, buttons] of Object.entries({ admin: 1, sales: 0 })) {
  // The number is the expected count of the button. The rows are awaited first, since a count of 0
  // would also hold on a page that is still empty.
  test(`${account} sees ${buttons} 分享设置`, async ({ app }) => {
    await app.start(`${LIST}?carDeal=ENTER`, account)
    await expect(rows(app)).toHaveText([/¥ 未标价.*录入时间/, /¥ 14\.20/])
    await expect(app.button('分享设置')).toHaveCount(buttons)
  })
}

test('pictures that a lost connection has taken are back after a pull', async ({ app }) => {
  const pictures = '**/api/pictures/*'
  await app.page.route(pictures, (route) => route.abort())
  await app.start(LIST)
  await expect(rows(app).first().locator('.car-image > .icon')).toBeVisible()
  // The block is lifted before the pull, so the pull itself has to make the pictures load again.
  await app.page.unroute(pictures)
  await app.pullDown()
  await expect(rows(app).first().locator('img')).toBeVisible()
})

test('a refused first page shows its reason, and a lost one does not keep it', async ({ app }) => {
  await app.reply('/inventoryListQuery', { code: 500, msg: '暂无库存查询权限' })
  await app.start(LIST)
  await expect(app.screen.getByText('暂无库存查询权限')).toBeVisible()
  // The second failure has no reason of its own. The refusal shown before must give way to the
  // general text.
  await app.lose('/inventoryListQuery')
  await app.button('重试').click()
  await expect(app.screen.getByText('加载失败')).toBeVisible()
  await app.button('重试').click()
  await expect(rows(app)).toHaveCount(10)
})

test('a page without rows shows no message, and can be asked again', async ({ app }) => {
  await app.start(LIST)
  await expect(rows(app)).toHaveCount(10)
  // The code says success but the data holds no rows, which has to count as a failed page. The
  // text inside the data must not come up as a toast.
  await app.reply('/inventoryListQuery', { code: '000000', data: { msg: '查询繁忙' } })
  await app.scrollToBottom()
  await expect(app.button('加载失败，点击重试')).toBeVisible()
  expect(await app.toast.count()).toBe(0)
  await app.button('加载失败，点击重试').click()
  // The retry adds the second ten and keeps the first.
  await expect(rows(app)).toHaveCount(20)
})
