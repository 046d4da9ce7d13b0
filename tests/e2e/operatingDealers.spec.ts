/*
 * Checks the dealer list with its filter page, the pages below a dealer, and the queries for
 * monthly figures and consumption records. The recurring concern is that what is shown belongs to
 * the latest choice: an earlier answer is held, a later choice is made, and the held answer is
 * released last. Recorded bodies then show which criteria were sent at each step. A tap on a row
 * leads down through the dealer's pages, and going back must find the list as it was left.
 */
import dayjs from 'dayjs'
import { expect, test, type App } from '../support/app'
import { backTo, bodies, bodyOf, rows, tapTo, turn } from '../support/steps'

const at = (screen: string) => `pages/dealerMentInterior/${screen}`
const [LIST, FILTER, OVERVIEW, OBJECTS] = [at('list'), at('queryPages'), at('dealMent'), at('dealBodyPersonList')]
/**
 * Splitting at whitespace lets the names run over several lines; each becomes a criterion with an
 * empty string.
 */
const texts = `status productCode compName shortName socialCreditCode salesman salesmanName tokerSalesman
  tokerSalesmanName deptId cooperationTermBegin cooperationTermEnd cooperationTermStBegin cooperationTermStEnd
  firstUsedTimeBegin firstUsedTimeEnd`
/**
 * The body of a query without any filter. Unset criteria are sent as empty strings or lists, not
 * left out, so tests spread this object and override only what was chosen.
 */
const NO_CRITERIA = {
  ...Object.fromEntries(texts.split(/\s+/).map((name) => [name, ''])),
  statusList: [],
  productCodeList: [],
  salesmanList: [],
  deptIdList: [],
  pageNum: 1,
  pageSize: 10,
}

/**
 * A dropdown is found by the text it shows at present, so after choosing 系统服务 the next call has to
 * name 系统服务 as the dropdown.
 */
async function choose(app: App, dropdown: string, option: string) {
  await app.button(dropdown).click()
  await app.screen.getByRole('dialog').getByText(option, { exact: true }).click()
}
/**
 * The wheel entries are written like 2024年 and 03月, with the month in two digits.
 */
const pickMonth = (app: App, label: string, month: dayjs.Dayjs) =>
  turn(app, app.button(label), month.format('YYYY年'), month.format('MM月'))

test('rows, count and totals belong to the last choice of filter and dropdown', async ({ app }) => {
  await app.start()
  const [asked, summed] = [app.sent('/tradeListQuery'), app.sent('/calculateMerchantData')]
  const departments = app.sent('/searchDept')
  await tapTo(app, '经销商管理', LIST)
  await expect(app.row('合计')).toContainText('共找到经销商25个')
  await choose(app, '开通产品', '定制版')

  await tapTo(app, '筛选', FILTER)
  await tapTo(app, app.row('维护业务员').getByRole('button'), 'pages/common/selectPages')
  await tapTo(app, '林晚晴', FILTER)
  await app.button('已启用').click()
  await app.button('欠费').click()
  // Both requests caused by the confirmation below are held, while those of the next dropdown
  // choice pass. Releasing them afterwards makes the older answers arrive last, and neither rows
  // nor totals may fall back to them.
  const late = [await app.hold('/tradeListQuery'), await app.hold('/calculateMerchantData')]
  await tapTo(app, '确定', LIST)
  await choose(app, '经销商状态', '欠费')
  await expect(rows(app)).toHaveCount(1)
  for (const release of late) await release()
  await expect(rows(app)).toContainText(['澄野Mini专营店'])
  await expect(app.row('合计')).toHaveText('共找到经销商1个当月新增订单33;计费订单数28;使用电子账户订单数10')

  const chosen = { ...NO_CRITERIA, salesman: '2', salesmanName: '林晚晴', salesmanList: ['2'], statusList: ['1', '-1'] }
  // The four steps are start, product, filter page and status. Confirming the filter page drops
  // the product chosen before, while the status chosen later is added to the filter. List and
  // totals must be asked with the same criteria.
  const all = [NO_CRITERIA, { ...NO_CRITERIA, productCode: 'PRO' }, chosen, { ...chosen, status: '-1' }]
  expect([bodies(asked), bodies(summed)]).toEqual([all, all])
  expect(bodies(departments)).toEqual([{ deptTyp: 'INTERNAL' }])

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  // Leaving without confirming discards the reset, so the salesman is still there when the page is
  // opened again.
  await backTo(app, LIST)
  await tapTo(app, '筛选', FILTER)
  await expect(app.row('维护业务员')).toContainText('林晚晴')
  await app.button('重置').click()
  await turn(app, app.row('归属部门').getByRole('button'), '滨江收车部')
  // No entry is named, so the wheel stays on its own date. The expected value is therefore taken
  // from the request, after its format has been checked.
  await turn(app, app.row('服务开始时间').getByRole('button').last())
  await tapTo(app, '确定', LIST)
  // Index 4 is the first request after the four compared above.
  const { cooperationTermEnd } = bodyOf(asked[4])
  expect(cooperationTermEnd).toMatch(/^\d{4}-\d\d-\d\d$/)
  // One date goes out in two spellings, such as 2024-03-31 and 20240331. The single body left
  // after the slice also shows that the discarded reset asked for nothing.
  const days = { cooperationTermEnd, cooperationTermStEnd: cooperationTermEnd.replaceAll('-', '') }
  expect(bodies(asked).slice(4)).toEqual([{ ...NO_CRITERIA, deptId: '102', deptIdList: ['102'], ...days }])
})

test('a dealer and its body are opened and left, and the list stands where it was', async ({ app }) => {
  await app.start(LIST)
  await expect(rows(app)).toHaveCount(10)
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(20)
  // Row 14 belongs to the second page of ten, so a list that came back with its first page only
  // would not have it.
  const dealer = rows(app).nth(13).getByRole('heading')
  await dealer.scrollIntoViewIfNeeded()
  const place = await dealer.boundingBox()
  // Recording starts once both pages are loaded; any entry in asked would then be a reload on the
  // way back.
  const [asked, overviews] = [app.sent('/tradeListQuery'), app.sent('/mercManageDetail')]

  await tapTo(app, dealer, OVERVIEW)
  await expect(app.row('交易人')).toContainText('共0个')
  await tapTo(app, app.row('经销商信息'), at('dealDetail'))
  await expect(app.row('被授权人姓名')).toContainText('蒋文茵')
  await expect(app.row('电子邮箱')).toContainText('caiwu@example.com')
  await backTo(app, OVERVIEW)
  await tapTo(app, app.row('交易主体'), OBJECTS)
  await expect(rows(app)).toHaveText([/车域.*——默认启用｜电子账户状态：开通成功/])
  await tapTo(app, rows(app), 'pages/accountOpen/dealBody')
  await expect(app.row('主体名称')).toContainText('车域')
  await expect(app.screen.locator('input:enabled, footer button')).toHaveCount(0)
  for (const below of [OBJECTS, OVERVIEW, LIST]) await backTo(app, below)

  // Equal coordinates mean that the scroll position survived, not just the rows.
  expect(await dealer.boundingBox()).toEqual(place)
  expect(asked).toEqual([])
  // The id may arrive as a number or as text, so it is compared as text.
  expect(bodies(overviews).map(({ compId }) => String(compId))).toEqual(['314', '314', '314', '314'])
})

test('an overview that has not loaded leads on, to objects that have no account yet', async ({ app }) => {
  // The overview's answer is held until the next page is open, so the tap has to work without the
  // dealer's data.
  const late = await app.hold('/mercManageDetail')
  await app.start(`${OVERVIEW}?compId=302`)
  await tapTo(app, app.row('交易人'), OBJECTS)
  await late()
  await expect(rows(app)).toHaveText([/——默认.*未开户/, /澄野汽车服务/, /罗晓岚/, /蒋文茵/])
  await tapTo(app, rows(app).last(), 'pages/accountOpen/person')
  await expect(app.row('交易人姓名').getByRole('textbox')).toHaveValue('蒋文茵')
})

test('two months picked quickly give the figures of both, whichever answer comes last', async ({ app }) => {
  const asked = app.sent('/calculateMerchantData')
  await app.start(`${at('transactionData')}?compId=301`)
  await expect(app.row('经销商名称')).toContainText('沐川车行')
  const [start, end] = [dayjs().subtract(2, 'month'), dayjs().subtract(1, 'month')]
  // This catches the request of the first month; the one with both months passes and is answered
  // earlier.
  const late = await app.hold('/calculateMerchantData')
  await pickMonth(app, '开始时间', start)
  await pickMonth(app, '结束时间', end)
  // The non-digit before 99 rules out a longer figure such as 199.
  await expect(app.row('新增订单数')).toHaveText(/\D99$/)
  await late()
  await expect(app.row('新增订单数')).toHaveText(/\D99$/)
  // The second pick keeps the first month although its answer is still outstanding.
  expect(bodies(asked)).toEqual([
    { compId: '301', startYearMonth: '', endYearMonth: '' },
    { compId: '301', startYearMonth: start.format('YYYYMM'), endYearMonth: '' },
    { compId: '301', startYearMonth: start.format('YYYYMM'), endYearMonth: end.format('YYYYMM') },
  ])
})

test('consumption records are asked by kind and month', async ({ app }) => {
  const asked = app.sent('/mercRecords')
  await app.start(`${at('consumptionRecord')}?compId=301`)
  await expect(app.screen).toContainText('共找到12个')
  await choose(app, '消费类型', '系统服务')
  await expect(rows(app)).toContainText(Array(2).fill('系统服务｜系统服务费 ｜ ¥5800.00'))
  await choose(app, '系统服务', '全部')
  const end = dayjs().subtract(1, 'year')
  await pickMonth(app, '结束时间', end)
  await expect(app.screen).toContainText('暂无消费记录')
  // Going back to 全部 is sent as ALL, together with the chosen month.
  const query = { compId: '301', pageNum: '1', pageSize: '10', ordTyp: 'ALL', endFinTime: end.format('YYYYMM') }
  expect(bodyOf(asked.at(-1))).toMatchObject(query)
})
