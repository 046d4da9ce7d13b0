/*
 * Opens the bookkeeping charts and checks the text on screen, the length of the drawn bars and the
 * bodies of the requests against each other. The request logs come from app.sent, taken before the
 * step that fills them. Several tests go from a chart into the journal behind a figure and back,
 * so the chosen period has to survive the trip and reach the next request.
 */
import dayjs from 'dayjs'
import { expect, test, type App } from '../support/app'
import { backTo, bodies, bodyOf, rows, tapTo, turn } from '../support/steps'

const CHARTS = 'pages/accountMent/chartStatistics'
const JOURNAL = 'pages/accountMent/runningWater'

const period = (app: App) => app.screen.locator('.period')
const amountOf = (app: App, caption: string) => app.row(caption).locator('.money-count')

async function select(app: App, option: string) {
  await app.screen.locator('.choices [aria-haspopup=listbox]').click()
  await app.screen.getByRole('option', { name: option }).click()
}

/** Of a row: where its axis stands, and then the length of each bar, on a screen 750 wide. */
const measure = (app: App, at: number) =>
  rows(app)
    .nth(at)
    .evaluate((row) => {
      // querySelectorAll returns document order, so the axis has to precede the bars in the markup
      // for this split to hold.
      const [axis, ...bars] = row.querySelectorAll('.axis, .bar')
      const pixels = [getComputedStyle(axis!).left, ...bars.map((bar) => getComputedStyle(bar).width)]
      // Scaled from the real viewport to 750: on a screen 375 wide, 50px becomes 100.
      return pixels.map((px) => Math.round((parseFloat(px) * 750) / innerWidth))
    })

test('the menu leads to all seven charts, each with its own question', async ({ app }) => {
  const [year, month] = [dayjs().year(), dayjs().month() + 1]
  const asked = app.sent('/iconDetails')
  await app.start()
  await tapTo(app, /记账管理/, 'pages/accountMent/index')
  await tapTo(app, '图表统计', `${CHARTS}/index`)

  // Title, suffix of the page path, caption of the main figure, and the request fields that
  // differ. The order counts: the position gives iconType, so the third row is sent as 03.
  const kinds = [
    ['分类支出', '', '总支出', { month, catalogTyp: '' }],
    ['分类收入', '', '总收入', { month, catalogTyp: '' }],
    ['车辆销量及利润', 'Car', '总利润', { month: '', feeType: '' }],
    ['月流水统计', 'Year', '结余', { month: '', feeType: '', body: 'ALL' }],
    ['日流水统计', 'Month', '结余', { month, feeType: '', body: 'ALL' }],
    ['付款方式对比', 'pay', '总支出', { month, feeType: '' }],
    ['收款方式对比', 'pay', '总收入', { month, feeType: '' }],
  ] as const
  await expect(app.screen.locator('.menu-row')).toHaveText(kinds.map(([title]) => title))
  for (const [title, screen, caption] of kinds) {
    await tapTo(app, title, `${CHARTS}/chartDetail${screen}`)
    await expect(app.title).toHaveText(title)
    await expect(amountOf(app, caption)).toHaveText(/[1-9]/)
    await expect(rows(app).first()).toBeVisible()
    await tapTo(app, '返回', `${CHARTS}/index`)
  }
  expect(bodies(asked)).toEqual(kinds.map(([, , , fields], at) => ({ iconType: `0${at + 1}`, year, ...fields })))
})

test('a car expense opens the entries that its chart has summed, and the chart keeps its month', async ({ app }) => {
  // No month has 38 days, so this day lies in an earlier month and the picker has to be moved. On
  // 5 March of a common year it is 26 January.
  const month = dayjs().subtract(38, 'day')
  const [asked, listed] = [app.sent('/iconDetails'), app.sent('/bookJrnList')]
  await app.start(`${CHARTS}/chartDetail?val=01`)
  await turn(app, period(app), month.format('YYYY年'), month.format('MM月'))
  await select(app, '车辆费用')
  // textContent below reads once without waiting for a certain value, so the loading indicator
  // must be gone first.
  await expect(app.screen.getByRole('progressbar', { name: '加载中...' })).toHaveCount(0)
  // A picked period goes out as text with a leading zero, such as '05', while the default one in
  // the menu test goes out as numbers.
  expect(bodyOf(asked.at(-1))).toEqual({
    iconType: '01',
    year: month.format('YYYY'),
    month: month.format('MM'),
    catalogTyp: 'CAR_FEE',
  })
  const total = await amountOf(app, '总支出').textContent()

  await tapTo(app, /维修保养费/, JOURNAL)
  await expect(amountOf(app, '支出')).toHaveText(total!)
  expect(bodyOf(listed[0])).toMatchObject({
    startDealTime: month.format('YYYY-MM-01'),
    endDealTime: month.endOf('month').format('YYYY-MM-DD'),
    feeTypList: ['PAY'],
    catalogTypList: ['CAR_FEE'],
  })

  await backTo(app, `${CHARTS}/chartDetail`)
  await expect(period(app)).toHaveText(month.format('YYYY-MM'))
  await expect(amountOf(app, '总支出')).toHaveText(total!)
})

test('a late answer is dropped, and a lost one leaves the former figures under their own month', async ({ app }) => {
  const listed = app.sent('/bookJrnList')
  await app.start(`${CHARTS}/chartDetail?val=01`)
  await expect(rows(app).first()).toBeVisible()
  // October's answer is held back while November is chosen and drawn. Once released it would bring
  // 860.00, so an unchanged 2,400.00 proves that it was ignored.
  const release = await app.hold('/iconDetails')
  await turn(app, period(app), '2023年', '10月')
  await turn(app, period(app), '11月')
  await expect(rows(app)).toHaveText(['网络推广费2,400.00'])
  await release()
  await expect(period(app)).toHaveText('2023-11')
  await expect(amountOf(app, '总支出')).toHaveText('2,400.00')

  await app.lose('/iconDetails')
  await turn(app, period(app), '10月')
  await expect(app.screen).toContainText('以下为 2023-11 · 全部 的数据')
  // The picker asked for October, but the figures are November's, and the way into the journal
  // follows the figures: it sends 2023-11-01.
  await tapTo(app, /网络推广费/, JOURNAL)
  await expect(rows(app)).toHaveText([/开业推广/])
  expect(bodyOf(listed[0])).toMatchObject({ startDealTime: '2023-11-01', catalogTypList: [] })
  await backTo(app, `${CHARTS}/chartDetail`)

  await turn(app, period(app), '10月')
  await expect(rows(app)).toHaveText(['差旅费860.00'])
  await expect(app.screen).not.toContainText('以下为')
})

test('a year is drawn to scale, and leads by month and day to one entry', async ({ app }) => {
  const [asked, listed] = [app.sent('/iconDetails'), app.sent('/bookJrnList')]
  await app.start(`${CHARTS}/chartDetailYear?val=04`)
  await turn(app, period(app), '2022年')
  // Three amounts of 0.00 run together after the month. With nothing to scale against, the bars
  // still have to come out as 0.
  await expect(rows(app)).toHaveText(Array.from({ length: 12 }, (_, at) => `${at + 1}月0.000.000.00`))
  expect(await measure(app, 0)).toEqual([0, 0, 0, 0])

  await turn(app, period(app), '2024年')
  await expect(app.screen.locator('.total')).toHaveText(['1,000.00结余', '500.00总支出', '1,500.00总收入'])
  // May and June share one scale and one axis: 500.00 is drawn as 100 and 1,500.00 as 300. The
  // axis stands at 100 because May's negative balance needs that room.
  expect([await measure(app, 4), await measure(app, 5)]).toEqual([
    [100, 0, 100, 100],
    [100, 300, 0, 300],
  ])

  await tapTo(app, rows(app).nth(4), JOURNAL)
  await tapTo(app, '收支分析', `${CHARTS}/chartDetailMonth`)
  await expect(period(app)).toHaveText('2024年05月')
  // Anchored at the start, since a bare 8日 would match 18日 and 28日 as well.
  await tapTo(app, /^8\s*日/, JOURNAL)
  await expect(rows(app)).toHaveText([/展厅价签/])
  expect(bodies(listed)).toMatchObject([
    { yearInfo: '2024', dateInfo: '05' },
    { startDealTime: '2024-05-08', endDealTime: '2024-05-08' },
  ])

  await backTo(app, `${CHARTS}/chartDetailMonth`)
  await app.screen.locator('.choices [aria-haspopup=listbox]').click()
  await app.screen.getByRole('option').last().click()
  await expect(amountOf(app, '结余')).toHaveText('0.00')
  // The first two requests, for the opening year and 2022, are skipped. Exactly three remain, so
  // coming back from the day's journal sent none.
  expect(bodies(asked).slice(2)).toEqual([
    { iconType: '04', feeType: '', year: '2024', body: 'ALL' },
    { iconType: '05', feeType: '', year: '2024', month: '05', body: 'ALL' },
    { iconType: '05', feeType: '', year: '2024', month: '05', body: expect.any(Number) },
  ])
})

test('a year of losses without a sale keeps its counts, and leads to the profit of the cars', async ({ app }) => {
  await app.start(`${CHARTS}/chartDetailCar?val=03`)
  await turn(app, period(app), '2023年')
  await expect(app.screen.locator('.total')).toHaveText(['0总销量', '-3,260.00总利润'])
  await expect(rows(app).nth(10)).toHaveText('11月0台-2,400.00')
  // November's loss of 2,400.00 takes the full 400, the width that 100 and 300 add up to in the
  // year test, and the axis moves to the far end.
  expect(await measure(app, 10)).toEqual([400, 0, 400])
  await tapTo(app, rows(app).nth(10), 'pages/accountMent/profitMode/list')
})
