/*
 * Exercises the bookkeeping pages together: the home with its totals, the journal with paging,
 * search and filter, and the form that books, corrects and deletes an entry. Small helpers work
 * the same pickers a user would, while `bookRent` writes straight to the server to add entries the
 * open page knows nothing of. Recorders are set up before the action they observe, and the bodies
 * they collect are compared with what the screen shows. Several tests lose a request or only its
 * answer, because the form has to treat the two differently.
 */
import type { Locator } from '@playwright/test'
import { money, toCents } from '../../src/utils/money'
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { bodyOf, input, OFFLINE, rows, search, turn } from '../support/steps'
import { pickCar } from '../support/errands'

const HOME = 'pages/accountMent/index'
const JOURNAL = 'pages/accountMent/runningWater'
const FORM = 'pages/accountMent/remeBrushstroke'
/**
 * The first two are the two sides of one transfer, income and expense, and each links to the
 * other. The third uses an item that is no longer offered for new entries.
 */
const ENTRY = { related: 1003, itsRelation: 1004, retiredItem: 1005 }

/**
 * The body of a journal request without any criterion. Page and total requests share this shape,
 * so tests spread it for both and name only the fields that differ.
 */
const UNFILTERED = {
  feeTyp: '',
  catalogTyp: '',
  carInfo: '',
  typ: '',
  yearInfo: '',
  dateInfo: '',
  startDealTime: '',
  endDealTime: '',
  catalogTypList: [],
  feeTypList: [],
  costAttributeList: [],
  remarks: '',
  carIncomeList: [],
  carPayList: [],
  dailyIncomeList: [],
  dailyPayList: [],
  applyId: '',
  applyName: '',
  pageNum: 1,
  pageSize: 20,
}

const figure = (within: Locator, label: string) => within.getByRole('group', { name: label }).locator('.figure')

/**
 * Picks one after another in the order written, and that order matters: the items depend on the
 * type, and the accounts on what was chosen before them.
 */
async function choose(app: App, choices: Record<string, string>) {
  for (const [label, entry] of Object.entries(choices)) await turn(app, app.row(label).locator('.face'), entry)
}

/**
 * Ends with the tap on the name and doesn't wait for the way back, so a caller that goes on with
 * the page beneath checks that it has returned.
 */
async function pickInitiator(app: App, name: string) {
  await app.row('费用发起人').getByRole('button').click()
  await app.isOn('pages/common/selectPages')
  await app.button(name).click()
}

/** As a colleague would, on another phone. */
async function bookRent(app: App, dealTime: string, feeAmt: string) {
  // The token is stored as JSON; without parsing, its quotes would end up in the header.
  const token = await app.page.evaluate(() => JSON.parse(localStorage.getItem('App-Token')!))
  // Sent by Playwright and not by the page, so the app learns of the entry only when it next asks
  // the server.
  await app.page.request.post('/api/order/feeManage/accountMakeNote', {
    headers: { Authorization: `Bearer ${token}` },
    data: { feeTyp: 'PAY', catalogId: 'DAILY_FEE', feeId: 241, applyId: 102, dealTime, feeAmt },
  })
}

test('from the workbench an expense is booked for a car, once, and the three totals follow', async ({ app }) => {
  await app.start()
  await app.button('记账管理').click()
  await app.isOn(HOME)
  await expect(app.screen.locator('h2')).toHaveText([/^今日 · /, /^本月 · /, /^本年 · /])
  const spent = figure(app.screen, '支出')
  // Taken after the headings have appeared, since this call doesn't wait, and used at the end as
  // the base of the expected totals.
  const before = await spent.allTextContents()

  const [fees, accounts, cars] = [app.sent('/feeDownList'), app.sent('/allList'), app.sent('/inventoryListQuery')]
  const booked = app.sent('/accountMakeNote')
  await app.button('记一笔').click()
  await app.isOn(FORM)
  // An empty form complains about the direction first. The account row names what it still lacks,
  // here the type, and after the choices below the car.
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择收入或支出')
  await expect(app.row('金额')).toContainText('请输入金额')
  await expect(app.row('账户名称')).toContainText('请先选择费用类型')
  await expect(app.button('删除')).toHaveCount(0)

  await choose(app, { '收/支': '支出', 费用类型: '车辆费用', 费用项目: '检测费', '付款/收款方式': '微信' })
  await expect(app.row('账户名称')).toContainText('请先选择关联车辆')
  await pickCar(app, '183294', FORM)
  await choose(app, { 账户名称: '门店微信' })
  await input(app, '金额').fill('268.50')
  await input(app, '对方账户名称').fill('顺途检测站')
  await pickInitiator(app, '沈若溪')
  await app.row('凭证').getByRole('button').click()
  await pickFiles(app.button('拍照上传'), photo(1))
  await expect(app.row('凭证').locator('img')).toBeVisible()
  await app.pressBack()
  await app.doubleTap(app.button('确定'))
  await app.isOn(HOME)

  // The expense of 268.50 is 26,850 cents and must raise the totals of day, month and year alike.
  // A total of 1,000.00 becomes 126,850 cents and so 1,268.50; counting in cents keeps binary
  // fractions out of the sum.
  await expect(spent).toHaveText(before.map((text) => money((toCents(text.replaceAll(',', '')) + 26_850) / 100)))
  // One body in spite of the double tap. Choices made by name travel as ids, 205 for the item and
  // 56 for the account, while the initiator goes with both id and name.
  expect(booked.map(bodyOf)).toEqual([
    {
      feeTyp: 'PAY',
      catalogId: 'CAR_FEE',
      feeId: 205,
      feeAmt: '268.50',
      notInProfit: 'N',
      carBrand: '2021款 1.5T 自动旗舰型',
      carOrderNo: 'OD20250301001601',
      correlateName: '顺途检测站',
      applyId: 3,
      applyName: '沈若溪',
      formId: '',
      dealTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      payModId: 282,
      feeAttribute: 11,
      accId: 56,
      remarks: '',
      qeltFileDtoList: [{ fileType: 'fee01', filePathList: [expect.any(String)] }],
    },
  ])
  // Two requests only: the types once the direction is known, then the items of the chosen type. A
  // new entry asks with `qryFeeStsFlg` Y.
  expect(fees.map(bodyOf)).toEqual([
    { catalogTyp: 'PAY_FEE' },
    { feeTyp: 'PAY', catalogTyp: 'CAR_FEE', qryFeeStsFlg: 'Y' },
  ])
  expect(accounts.map(bodyOf)).toEqual([
    { acctBizIdList: [11], accTypList: ['03', '04', '05', '06'], filterSystemAccFlag: 'Y' },
  ])
  expect(bodyOf(cars.at(-1))).toMatchObject({ productCode: 'STD', carBrand: '183294', pageNum: 1, pageSize: 10 })
})

test('the home titles its cards by position, and keeps them over an answer that is no success', async ({ app }) => {
  // The `typ` values are deliberately out of step with the positions, and -12.349 shows that an
  // amount is cut to two digits and not rounded to -12.35.
  const flowList = ['M', 'D'].map((typ) => ({ typ, monthDate: '某期', balAmt: -12.349 }))
  await app.reply('/feeDetail', { isSuccess: true, data: { flowList } })
  await app.start(HOME)
  await expect(app.screen.locator('h2')).toHaveText(['今日 · 某期', '本月 · 某期'])
  // The second card is titled 本月 by its position, yet its `typ` is D, so the journal it opens has
  // to be titled 今日.
  await app.button('查看流水').last().click()
  await app.isOn(JOURNAL)
  await expect(app.screen.locator('.month-item .title')).toHaveText(['今日'])

  // Going back makes the home ask again. This answer is no success, so its empty list must not
  // wipe out the cards already shown.
  await app.reply('/feeDetail', { isSuccess: false, data: { flowList: [] } })
  await app.button('返回').click()
  await expect(app.button('重试')).toBeVisible()
  await expect(figure(app.screen, '结余')).toHaveText(['-12.34', '-12.34'])
})

test('a request that never arrived is sent again; one whose answer was lost is not', async ({ app }) => {
  await app.start(HOME, 'admin~account-switch')
  await app.button('记一笔').click()
  await choose(app, { '收/支': '支出', 费用类型: '车辆费用', 费用项目: '检测费', '付款/收款方式': '现金' })
  // For this sign-in the form has no account row and never asks for one, which is why the body
  // expected below has an empty `accId`.
  await expect(app.row('账户名称')).toHaveCount(0)
  await input(app, '金额').fill('0')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择关联车辆')
  await input(app, '金额').fill('777')
  await pickCar(app, '527031', FORM)
  await expect(app.row('费用归属')).toContainText('澜舟二手车经纪有限公司')
  // The change from a car expense to a daily one must drop the car picked before: `carOrderNo` and
  // `carBrand` are expected to be empty.
  await choose(app, { 费用类型: '日常费用', 费用项目: '市场保证金' })

  const booked = app.sent('/accountMakeNote')
  // The first request never arrives, so the next tap may send it again without a question. The
  // answer to that second one is lost, and from then on the entry may already be booked.
  await app.lose('/accountMakeNote')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await app.loseAnswer('/accountMakeNote')
  await Promise.all([app.page.waitForEvent('requestfailed'), app.button('确定').click()])

  // A different amount is not the entry in doubt, so the form asks whether to book it separately.
  // With 777 restored it asks instead whether the doubtful entry is the same one, and 是 ends the
  // matter without a third request.
  await input(app, '金额').fill('778')
  await app.button('确定').click()
  await expect(app.dialog).toContainText(/777\.00　市场保证金.*是否将现在的内容另行提交？/s)
  await app.answer('取消')
  await input(app, '金额').fill('777')
  await app.button('确定').click()
  await expect(app.dialog).toContainText(/777\.00　市场保证金.*这是您上次提交的吗？/s)
  await app.answer('是')
  await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
  await app.isOn(HOME)
  const sent = { feeAmt: '777', catalogId: 'DAILY_FEE', carOrderNo: '', carBrand: '', notInProfit: 'Y', accId: '' }
  expect(booked.map(bodyOf)).toMatchObject([sent, sent])
})

test('after a change of direction no income is saved with an expense’s item', async ({ app }) => {
  // Even with this query lost, the form must work and must still insist on an account.
  await app.lose('/switchQry')
  await app.start(FORM)
  await choose(app, { '收/支': '支出', 费用类型: '日常费用', 费用项目: '差旅费', '付款/收款方式': '现金' })
  await choose(app, { 费用归属: '澜舟二手车经纪有限公司' })
  await input(app, '金额').fill('300')
  const booked = app.sent('/accountMakeNote')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择账户名称')
  await choose(app, { 账户名称: '岫山商业银行一般户' })

  // Holds back the new items, so the direction is already 收入 while the list belonging to it is
  // still missing. Saving at that moment must not send the expense's item.
  const release = await app.hold('/feeDownList')
  await choose(app, { '收/支': '收入' })
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择费用项目')
  await release()
  await expect(app.row('费用项目').locator('.face')).toHaveText('请选择')
  await choose(app, { 费用项目: '代办服务费' })
  await app.button('确定').click()
  // The change of direction has cleared the way of payment too, while the account, checked next,
  // stays.
  await expect(app.toast).toHaveText('请选择收付款方式')
  await expect(app.row('账户名称')).toContainText('岫山商业银行一般户')

  await choose(app, { '付款/收款方式': '现金', 费用类型: '车辆费用', 费用项目: '金融返点' })
  await pickCar(app, '183294', FORM)
  await app.button('确定').click()
  // Turning to a car expense and picking a car has emptied the account chosen for the daily one,
  // so it has to be chosen again.
  await expect(app.toast).toHaveText('请选择账户名称')
  await choose(app, { 账户名称: '展厅POS' })
  await app.button('确定').click()
  await expect(app.toast).toHaveText('提交成功')
  expect(booked.map(bodyOf)).toMatchObject([{ feeTyp: 'INCOME', feeId: 224, payModId: 294, accId: 53 }])
})

test('the journal of the year: months with their totals, paging, a month picked, search and filter', async ({
  app,
}) => {
  await app.start(HOME)
  // The sample's own entries may all lie in the year before, and these stand above them on any day.
  const year = String(new Date().getFullYear())
  // With 21 entries the first page of 20 can't hold them all. Their seconds run from 59 down to
  // 39, so each has two digits and its own place in the order.
  await Promise.all(Array.from({ length: 21 }, (_, at) => bookRent(app, `${year}-12-31 23:59:${59 - at}`, '100')))
  await bookRent(app, `${year}-03-15 12:00:00`, '4321.09')

  const [pages, sums] = [app.sent('/bookJrnList'), app.sent('/bookSumDetail')]
  await app.button('查看流水').last().click()
  await app.isOn(JOURNAL)
  await expect(rows(app)).toHaveCount(20)
  // The day 31 and 12月 stand side by side without a space. Only the first row of a day shows its
  // date, so the second one hides it.
  await expect(rows(app).nth(0).locator('.day')).toContainText('3112月·周')
  await expect(rows(app).nth(1).locator('.day')).toBeHidden()
  // The journal was opened from the card of the year, and the body says so with `typ` Y.
  expect(pages.map(bodyOf)).toEqual([{ ...UNFILTERED, typ: 'Y' }])

  const december = app.row(`${year}-12`)
  // Measured before scrolling, to prove that the heading of the month stays in place while its
  // rows pass beneath it.
  const top = (await december.boundingBox())!.y
  await app.lose('/bookJrnList')
  await app.scrollToBottom()
  await expect(app.button('加载失败，点击重试')).toBeVisible()
  await expect(rows(app).first()).not.toBeInViewport()
  expect((await december.boundingBox())!.y).toBe(top)
  await app.button('加载失败，点击重试').click()
  // Each page that arrives makes the list longer, so one scroll is not enough; the block is
  // repeated until the end is reached.
  await expect(async () => {
    await app.scrollToBottom()
    await expect(app.screen.getByText('没有更多了')).toBeVisible({ timeout: 300 })
  }).toPass()
  // Dashes stand for a total that has not come, so none may be left.
  await expect(app.screen.getByText('--')).toHaveCount(0)
  await app.screen.getByRole('searchbox').fill('只输入')
  await app.screen.locator('.van-field__clear').tap()
  await expect(app.screen.getByRole('searchbox')).toHaveValue('')
  const months = await app.screen.locator('.month-item .title').allInnerTexts()
  // One request for the totals of each month shown, in the order of the screen. `slice(5)` takes
  // the month from the title, so one ending in -12 gives 12. The text typed and cleared above must
  // not appear in any of them.
  expect(sums.map(bodyOf)).toEqual(
    months.map((title) => ({ ...UNFILTERED, yearInfo: year, dateInfo: title.trim().slice(5) })),
  )
  const march = app.screen.getByRole('list', { name: `${year}-03` })
  // The amounts of expenses are the green ones. Their sum in cents must equal the total the month
  // shows, which was fetched by a request of its own.
  const expenses = await march.locator('.amount[style*=green]').allTextContents()
  const cents = expenses.reduce((sum, text) => sum + toCents(text.replaceAll(',', '')), 0)
  await expect(figure(app.row(`${year}-03`), '支出')).toHaveText(money(cents / 100))

  // Without its totals the month must show dashes and still list its entries.
  await app.lose('/bookSumDetail')
  await turn(app, december.getByRole('button', { name: `${year}-12` }), '03月')
  await expect(app.screen.locator('.month-item')).toHaveText([/-03.*收支分析.*--收入--支出--结余/])
  expect(bodyOf(pages.at(-1))).toEqual({ ...UNFILTERED, yearInfo: year, dateInfo: '03' })

  // The search leaves the picked month: the last body below has the text in `carInfo`, and both
  // year and month are empty again.
  await search(app, '4321.09')
  await expect(rows(app)).toHaveCount(1)
  await expect(figure(app.screen, '结余')).toHaveText('-4,321.09')
  await app.button('全部').click()
  await app.screen.getByRole('dialog').getByText('支出').click()
  await expect(app.screen.locator('.amt-view')).toHaveText('4,321.09支出')

  // Leaving the filter page without 确定 must neither ask the server nor keep the initiator that was
  // picked.
  const asked = pages.length
  await app.button('筛选').click()
  await pickInitiator(app, '周启航')
  await app.isOn('pages/accountMent/queryPages')
  await app.pressBack()
  await app.isOn(JOURNAL)
  await app.button('筛选').click()
  await expect(app.row('费用发起人')).toContainText('请选择')
  await expect(app.row('费用发生时间')).toContainText(year)
  expect(pages).toHaveLength(asked)

  await pickInitiator(app, '周启航')
  await app.isOn('pages/accountMent/queryPages')
  await app.button('重置').click()
  await expect(app.row('费用发起人')).toContainText('请选择')
  await app.button('场地租金').click()
  await pickInitiator(app, '林书瑶')
  await app.isOn('pages/accountMent/queryPages')
  await app.button('确定').click()
  await app.isOn(JOURNAL)
  await expect(figure(app.row('时间'), '收入')).toHaveText('0.00')
  const initiator = { applyId: 102, applyName: '林书瑶', formId: '' }
  // The search text outlives the filter, while 支出 from the dropdown is gone and `feeTyp` is empty.
  // 场地租金 appears as 241, the same id `bookRent` uses.
  const filtered = { ...UNFILTERED, carInfo: '4321.09', dailyPayList: [241], ...initiator }
  expect([pages.at(-1), sums.at(-1)].map(bodyOf)).toEqual([filtered, filtered])
})

test('after a failed action on an entry the journal keeps its place, and asks its totals anew', async ({ app }) => {
  await app.start(JOURNAL)
  await expect(rows(app)).toHaveCount(20)
  await app.scrollToBottom()
  // Row 30 lies on the second page of 20, so the place can be kept only if the journal restores
  // more than its first page.
  const entry = rows(app).nth(30)
  await entry.scrollIntoViewIfNeeded()
  const place = await entry.boundingBox()
  await entry.click()
  await app.isOn(FORM)
  // Every attempt to delete is cut off, so the entry is unchanged when the journal comes back.
  await app.page.route('**/OrdFee/*', (route) => route.abort())
  await app.button('删除').click()
  await app.answer('确定')
  await expect(app.toast).toHaveText(OFFLINE)

  const [pages, sums] = [app.sent('/bookJrnList'), app.sent('/bookSumDetail')]
  await app.pressBack()
  await app.isOn(JOURNAL)
  // Both pages are asked for again, and yet the row must stand exactly where it stood.
  await expect.poll(() => pages.length).toBe(2)
  expect(await entry.boundingBox()).toEqual(place)
  await expect.poll(() => sums.length).toBeGreaterThan(0)
})

test('an entry is corrected from the journal, and deleted only with a connection', async ({ app }) => {
  await app.start(JOURNAL)
  await search(app, '三台车精洗')
  await expect(rows(app)).toHaveCount(1)
  await app.button('查看子流水').click()
  await app.isOn('pages/accountMent/substreamList')
  await app.button('返回').click()
  await app.isOn(JOURNAL)

  await search(app, '更换四条轮胎')
  await expect(rows(app)).toHaveText([/4,380.00/])
  await app.button('费用类型').click()
  await app.screen.getByRole('dialog').getByText('车辆费用').click()
  await expect(app.button('车辆费用')).toBeVisible()
  const [loaded] = await Promise.all([app.page.waitForResponse('**/noteDetail'), rows(app).click()])
  const { data: entry } = await loaded.json()
  // Eight digits become a date with dashes: 20250301 turns into 2025-03-01.
  const sellDt = entry.sellDt.replace(/(....)(..)/, '$1-$2-')
  await expect(app.row('出售日期')).toContainText(sellDt)
  await input(app, '金额').fill('4280')
  const updates = app.sent('/accountNoteUpdate')
  await app.doubleTap(app.button('确定'))
  await app.isOn(JOURNAL)
  await expect(rows(app)).toContainText('4,280.00')
  // Saving has reset the dropdown that stood at 车辆费用, so both read 全部 again, while the single row
  // shows that the search still holds.
  await expect(app.button('全部')).toHaveCount(2)
  await expect(figure(app.screen, '支出')).toHaveText('4,280.00')
  // The loaded entry goes back whole. Only the amount, as typed, and the form of the selling date
  // differ.
  expect(updates.map(bodyOf)).toEqual([{ ...entry, sellDt, feeAmt: '4280' }])

  await rows(app).click()
  // A lost deletion must leave the entry in the journal, from where it is opened again and deleted
  // for good.
  await app.lose(`/OrdFee/${entry.id}`)
  await app.button('删除').click()
  await expect(app.dialog).toContainText('点击确认后该流水将被删除')
  await app.answer('确定')
  await expect(app.toast).toHaveText(OFFLINE)
  await app.button('返回').click()
  await app.isOn(JOURNAL)
  await rows(app).click()
  await app.button('删除').click()
  await app.answer('确定')
  await expect(app.toast).toHaveText('删除成功')
  await app.isOn(JOURNAL)
  await expect(rows(app)).toHaveCount(0)
})

test('an entry that fails to load offers only 重试; an old one keeps its item; a part is only read', async ({
  app,
}) => {
  const fees = app.sent('/feeDownList')
  await app.lose('/noteDetail')
  await app.start(`${FORM}?id=${ENTRY.retiredItem}&back=update`)
  // The button without text is the one in the title bar. An entry that did not load must not offer
  // 确定 or 删除, since nothing could be saved or deleted.
  await expect(app.screen.getByRole('button')).toHaveText(['', '重试'])
  await app.reply('/noteDetail', { code: '000000', data: null })
  await app.button('重试').click()
  await expect(app.screen).toContainText('流水不存在')
  await app.button('重试').click()
  await expect(app.row('费用项目')).toContainText('报纸广告费')
  await expect(app.row('账户名称')).toContainText('澜江银行基本户')
  // An existing entry asks with N where a new one asks with Y, so an item no longer offered still
  // shows its name.
  expect(fees.map(bodyOf)).toContainEqual({ feeTyp: 'PAY', catalogTyp: 'DAILY_FEE', qryFeeStsFlg: 'N' })

  await app.open(`${FORM}?id=1002-1&back=child`)
  await expect(app.row('费用项目')).toContainText('精洗美容费')
  // An entry that is a part of another may be looked at only: no field is enabled and no action is
  // offered.
  await expect(app.screen.locator('input:enabled, textarea:enabled')).toHaveCount(0)
  await expect(app.button(/^(确定|删除|流水拆分)$/)).toHaveCount(0)
})

test('a related entry opens above its own, and each keeps what was typed', async ({ app }) => {
  await app.start(`${FORM}?id=${ENTRY.related}&back=update`)
  await input(app, '备注').fill('收入一方')
  await app.button('点击查看').click()
  await expect(app.row('费用项目')).toContainText('过户服务费支出')
  // The second form has no link back to the first, so the two can't be opened above each other
  // without end.
  await expect(app.row('关联流水')).toHaveCount(0)

  const updates = app.sent('/accountNoteUpdate')
  await input(app, '备注').fill('支出一方')
  await app.button('确定').click()
  await expect(app.row('费用项目')).toContainText('过户服务费收入')
  // The second form has closed and uncovered the first, which must hold its own unsaved text and
  // not the one just saved.
  await expect(input(app, '备注')).toHaveValue('收入一方')
  await app.button('确定').click()
  await app.isOn('pages/work/index')
  // The entry opened last is saved first, and each body has to carry the id and the remark of its
  // own form.
  expect(updates.map(bodyOf)).toMatchObject([
    { id: ENTRY.itsRelation, remarks: '支出一方' },
    { id: ENTRY.related, remarks: '收入一方' },
  ])
})
