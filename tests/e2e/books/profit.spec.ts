/*
 * Drives the profit list, its filter page, a car's detail page and the form of one entry, and
 * checks both the text on screen and the bodies of the requests behind it. The lists that
 * `app.sent` returns go on growing, so a test takes one before the steps it wants to observe and
 * reads it afterwards. The tests start the app themselves and share constants only.
 */
import { CAR } from '../../../sample/world/lot'
import { expect, test } from '../../support/app'
import { cents } from '../../support/errands'
import { backTo, bodies, bodyOf, dropDown, input, rows, search, tab, tapTo } from '../../support/steps'

const LIST = 'pages/accountMent/profitMode/list'
const FILTER = 'pages/accountMent/profitMode/queryPages'
const DETAIL = 'pages/accountMent/profitMode/detail'
const FORM = 'pages/accountMent/remeBrushstroke'

/**
 * Body of a list request with nothing chosen. The other expectations spread it and override just
 * what a step changes, so a field that leaks from one filter into another fails the comparison.
 */
const UNFILTERED = {
  productCode: 'PRO',
  pageNum: 1,
  pageSize: 10,
  carInfo: '',
  createSearch: 'ALL',
  sellSearch: 'ALL',
  beginCreateTime: '',
  endCreateTime: '',
  beginSellTimeDay: '',
  endSellTimeDay: '',
  colorList: [],
  ownerAccPropertyList: [],
  carBrand: '',
  mileageBegin: '',
  mileageEnd: '',
  firstLicStartDt: '',
  firstLicEndDt: '',
  vinNo: '',
}

test('the list is narrowed by drop-down, search and colour, and page 2 keeps all three', async ({ app }) => {
  await app.start()
  const pages = app.sent('/feeManage/carList')
  await tapTo(app, '记账管理', 'pages/accountMent/index')
  await tapTo(app, '单车利润', LIST)
  const row = (car: { carOrderNo: string }) => rows(app).filter({ hasText: car.carOrderNo })
  await expect(row(CAR.showpiece)).toContainText(/LMC3\*\*\*3294.*预估毛利.*结余.*总收入.*总支出/)
  await expect(row(CAR.sold)).toContainText('销售毛利')
  await expect(row(CAR.quickUnpriced)).not.toContainText('毛利')
  // One body in the list also means that opening the page asks once, not twice.
  expect(bodies(pages)).toEqual([UNFILTERED])

  await dropDown(app, '创建时间', '近一年')
  await search(app, '沐川')
  await tapTo(app, '筛选', FILTER)
  for (const colour of ['冰川白', '红色']) await app.row('车辆颜色').getByText(colour, { exact: true }).click()
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveCount(10)
  // The first page is full at ten rows (`pageSize`), so scrolling fetches page 2, whose five rows
  // make fifteen.
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(15)
  const typList = [{ text: '近一年', value: 'PAST_YEAR' }]
  const kept = { ...UNFILTERED, carInfo: '沐川', createSearch: 'PAST_YEAR', typList }
  expect(bodyOf(pages.at(-1))).toEqual({ ...kept, colorList: ['15', '05'], pageNum: 2 })

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  // Resetting the filter page clears its colours but leaves the search text and the drop-down,
  // which belong to the list, and paging starts again at 1.
  await expect.poll(() => bodyOf(pages.at(-1))).toEqual(kept)
})

test('a range of sale dates from the chart is asked for at once, and a filter that is left keeps it', async ({
  app,
}) => {
  const pages = app.sent('/feeManage/carList')
  await app.start(`${LIST}?startDate=2024-01-01&endDate=2024-01-31`)
  await tapTo(app, '筛选', FILTER)
  await expect(app.row('销售日期')).toContainText(/2024-01-01.*2024-01-31/)
  await app.button('重置').click()
  // The reset is left without confirming, so it must not count: the search below still carries
  // both dates.
  await backTo(app, LIST)
  await search(app, 'X7')
  const range = { ...UNFILTERED, beginSellTimeDay: '2024-01-01', endSellTimeDay: '2024-01-31' }
  // The dates are in the very first body, so no unfiltered request went out ahead of them.
  await expect.poll(() => bodies(pages)).toEqual([range, { ...range, carInfo: 'X7' }])
})

test('a line is corrected: the figures are new and the tab is the same', async ({ app }) => {
  await app.start(LIST)
  await tapTo(app, rows(app).getByText(CAR.sold.carOrderNo), DETAIL)
  const before = await cents(app, '销售毛利')

  async function correct(remark: string, amount: string) {
    await tapTo(app, rows(app).getByText(remark), FORM)
    await input(app, '金额').fill(amount)
    await tapTo(app, '确定', DETAIL)
  }
  await expect(rows(app).filter({ hasText: '更换四条轮胎' })).toContainText('-4,380.00')
  await correct('更换四条轮胎', '4500')
  await expect(rows(app).filter({ hasText: '更换四条轮胎' })).toContainText('-4,500.00')
  // The profit is compared in cents: the cost grows from 4,380.00 to 4,500.00, which is 120.00 or
  // 12,000 cents less profit.
  expect(await cents(app, '销售毛利')).toBe(before - 12_000)

  await tab(app, /^收入/).click()
  await correct('两年发动机变速箱延保', '3000')
  await expect(rows(app).filter({ hasText: '延保收入' })).toContainText('3,000.00')
  await expect(tab(app, /^收入/)).toHaveAttribute('aria-selected', 'true')
})

test('what is unpaid leads nowhere, and the order opens by the number in the profit block', async ({ app }) => {
  await app.start(`${DETAIL}?carOrderNo=${CAR.unpaid.carOrderNo}`)
  await expect(app.screen).toContainText('未标价')
  await tab(app, /^未打款/).click()
  await expect(rows(app).filter({ hasText: '购车款' }).getByRole('button')).toBeDisabled()

  // The two order numbers differ on purpose. Only the nested one may turn up in the requests after
  // the tap, which shows where the link gets its number.
  const data = { carOrderNo: 'OD0', carBrand: '沐川E5', estGroProfitInfo: { carOrderNo: CAR.sold.carOrderNo } }
  await app.reply('/feeManage/carDetail', { code: '000000', data })
  await app.open(`${DETAIL}?carOrderNo=OD0`)
  const asked = app.sent('')
  await tapTo(app, /沐川E5/, 'pages/viewDetails/index')
  await expect.poll(() => bodies(asked)).toContainEqual(expect.objectContaining({ carOrderNo: CAR.sold.carOrderNo }))
})
