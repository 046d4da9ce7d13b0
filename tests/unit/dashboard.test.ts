/*
 * Checks the dashboard's rules for series, figures and periods with tables of input and result,
 * and its loading and tapping with mounted code. For loading, twoCharts mounts useCharts over a
 * request that the test answers by hand, so answers can arrive late or out of order. For tapping,
 * draw mounts a component and tap clicks one of its buttons, found by its place in the document.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref, type Component } from 'vue'
import { getHpChartInfo, type ChartAnswer, type ChartPoint, type ChartQuery } from '@/api/dashboard/figures'
import CarSelectView from '@/areas/dashboard/CarSelectView.vue'
import SelectGroup from '@/areas/dashboard/SelectGroup.vue'
import { inView, pieChart, trendChart, withoutZeroSeries } from '@/areas/dashboard/chartRules'
import { figureValue, largestCost, percentOf } from '@/areas/dashboard/figures'
import { useCharts, type ChartPlan } from '@/areas/dashboard/useCharts'
import { dayText, periodOf, periodText, weeksOf } from '@/components/car-date-format/periods'
import { Reported, shownToast } from '@/platform/messages'
import { byHand, onPage } from '../support/screen'

// The module is mocked as a whole, so getHpChartInfo has no answers until twoCharts gives it an
// implementation.
vi.mock('@/api/dashboard/figures')

/** Each as "date name value". */
const points = (...rows: string[]) =>
  rows.map((row): ChartPoint => {
    // A row of two words leaves value undefined, which is how the tests write a point without a
    // figure.
    const [statisdata, typ, value] = row.split(' ')
    return { statisdata, typ, value }
  })
const names = (list: ChartPoint[]) => [...new Set(list.map(({ typ }) => typ))]

test('a series is zero before its first point, has gaps after it, and may end early', () => {
  const list = points(
    '2025-03-01 A 1',
    '2025-03-02 A 2.50',
    '2025-03-03 A 3',
    '2025-03-03 B 7',
    '2025-03-04 A',
    '2025-03-05 B 8',
    '2025-03-06 B 9',
  )
  // B starts on the 3rd, so the 1st and 2nd read 0, while the 4th, where it has no point, reads
  // null. A has no point after the 4th, and its data stops there instead of being padded to six
  // places.
  expect(trendChart(list, 'day')!.series).toEqual([
    { name: 'A', data: [1, 2.5, 3, null] },
    { name: 'B', data: [0, 0, 7, null, 8, 9] },
  ])
  expect(trendChart(list, 'day', true)!.series.map(({ name }) => name)).toEqual(['A'])
  expect([trendChart([], 'day'), trendChart([{}], 'day'), pieChart([])]).toEqual([undefined, undefined, undefined])
})

// Places follow the full date, not the label: March 2024 and March 2025 are both labelled '03' and
// stay apart. Within one month, the 1st and the 31st of March 2025 share a single place, so A
// reads [1, 2] over two categories.
test.each([
  ['day', ['2025-03-05 A 1', '2025-04-05 A 2'], ['03-05', '04-05'], [1, 2]],
  ['month', ['2024-03-01 A 1', '2025-03-01 A 2'], ['03', '03'], [1, 2]],
  ['month', ['2025-03-01 A 1', '2025-03-31 B 5', '2025-04 A 2'], ['03', '04'], [1, 2]],
] as const)('by %s, %j keep their own places', (by, rows, categories, data) => {
  const chart = trendChart(points(...rows), by)!
  expect([chart.categories, chart.series[0]!.data]).toEqual([categories, data])
})

// Without a view nothing is hidden. In the amount chart a sellViewFlg of 'N' takes away 总销售额 but
// leaves 总销售数, whereas in the count chart with both flags at 'N' nothing remains.
test.each([
  [undefined, 'count', ['总采购数', '总销售数', '总销售额']],
  [{ purcViewFlg: 'N' }, 'count', ['总销售数', '总销售额']],
  [{ purcViewFlg: 'Y', sellViewFlg: 'N' }, 'amount', ['总采购数', '总销售数']],
  [{ purcViewFlg: 'N', sellViewFlg: 'N' }, 'count', []],
] as const)('the view %j leaves of a %s chart %j', (view, kind, left) => {
  expect(names(inView(points('d 总采购数 1', 'd 总销售数 1', 'd 总销售额 1'), kind, view))).toEqual(left)
})

test('only a way of funding that is "0.00" throughout is dropped', () => {
  // 总额 stays although it is zero, since it is not a way of funding. 车商自付 stays because of its
  // single 0.01, and with it its zero point for a.
  const list = points('a 总额 0.00', 'a 配资金额 0.00', 'b 配资金额 0.00', 'a 车商自付 0.00', 'b 车商自付 0.01')
  expect(names(withoutZeroSeries(list))).toEqual(['总额', '车商自付'])
})

/**
 * Mounts two charts that share one department and one window. Requests collect in asked in the
 * order they were made, so a test names a request by its index and must know which chart asked for
 * it.
 */
function twoCharts() {
  const { asked, ask } = byHand<ChartQuery, ChartAnswer>()
  vi.mocked(getHpChartInfo).mockImplementation(ask)
  const deptId = ref(1)
  const dataScope = ref<ChartQuery['dataScope']>('RECENT_WEEK')
  const plan = (reportCode: ChartQuery['reportCode']): ChartPlan => ({
    ask: () => ({ reportCode, dataScope: dataScope.value }),
    build: pieChart,
  })
  const charts = onPage(() =>
    useCharts(() => ({ deptId: deptId.value }), { count: plan('TRADE_NUM'), amount: plan('TRADE_AMT') }),
  )
  const answer = (at: number, typ: string) =>
    asked[at]!.answer({ result: { dataList: { homepage_report: { list: [{ typ }] } } } })
  // Gives "name state" for each chart, with '-' where no name is found. The pattern takes ASCII
  // word characters, so the names passed to answer must be plain Latin ones.
  const shown = () =>
    Object.values(charts.of).map(
      ({ data, state }) => `${JSON.stringify(data)?.match(/"name":"(\w+)/)?.[1] ?? '-'} ${state}`,
    )
  return { asked, answer, shown, charts, deptId, dataScope }
}

test('charts are asked in turn; a failure or an answer without a list keeps what was there', async () => {
  const { asked, answer, shown, charts } = twoCharts()
  // The second chart's request goes out after the first is answered, which is why answer(1) would
  // fail if it came before answer(0).
  expect(asked).toHaveLength(1)
  await answer(0, 'first')
  await answer(1, 'second')

  void charts.load('count', 'amount')
  // Index 2 is the reload of count and index 3 that of amount. Both keep their old names, but the
  // failure shows as a state, while the missing list leaves the chart ready and brings up a toast.
  await asked[2]!.fail(new Reported())
  await asked[3]!.answer({ result: { dataList: null } })
  expect(shown()).toEqual(['first failed', 'second ready'])
  expect(shownToast.value?.text).toBe('暂无数据')
})

test('answers for a former window or department are dropped, and its other charts are not asked', async () => {
  const { asked, answer, shown, charts, deptId, dataScope } = twoCharts()
  dataScope.value = 'RECENT_YEAR'
  void charts.load('count')
  // Request 1 carries the year and is answered before request 0, which still carries the week. The
  // late answer must not overwrite 'year'.
  await answer(1, 'year')
  await answer(0, 'week')
  expect(shown()).toEqual(['year ready', '- loading'])

  deptId.value = 2
  // Both changes are made without a pause, and both departments are asked for. The states are read
  // right after them, so the reaction has to be immediate; one put off to the next tick would see
  // department 3 alone.
  deptId.value = 3
  expect(shown()).toEqual(['- loading', '- loading'])
  // Request 2 belongs to department 1 and request 3 to department 2. Neither answer is shown, and
  // department 2's amount is never requested, because its first answer came after it was left.
  for (const at of [2, 3]) await answer(at, 'former')
  await answer(4, 'latest')
  expect(shown()).toEqual(['latest ready', '- loading'])
  expect(asked.slice(3).map(({ question }) => `${question.deptId} ${question.reportCode}`)).toEqual([
    '2 TRADE_NUM',
    '3 TRADE_NUM',
    '3 TRADE_AMT',
  ])
})

// The number 0 and an empty text give no pieces, but the text '0' does. Twelve characters, as in
// '1,234,567.89', bring the size down from 36 to 30, while ten keep it. A 万 splits the text into
// before and after, and whatever follows a second 万 is dropped.
test.each([
  [0, undefined],
  ['', undefined],
  ['0', { before: '0', size: 36 }],
  [1234567890, { before: '1234567890', size: 36 }],
  ['1,234,567.89', { before: '1,234,567.89', size: 30 }],
  ['12.5万', { before: '12.5', after: '', size: 36 }],
  ['1万2000万3', { before: '1', after: '2000', size: 36 }],
])('the figure %j is set as %j', (value, pieces) => expect(figureValue(value)).toEqual(pieces))

test('a cost bar is its share of the largest amount, compared as numbers', () => {
  const amounts = ['50.00', 200, null, '-5', '9']
  const largest = largestCost(amounts.map((inventoryCostAmt) => ({ inventoryCostAmt })))
  // As text, '9' would beat '50.00' and 200. As numbers the largest is 200, so 50 gives 25 and 9
  // gives 4.5, while null and the negative amount give 0.
  expect(amounts.map((amount) => percentOf(amount, largest))).toEqual([25, 100, 0, 0, 4.5])
  // A largest amount of 0 must not lead to a division by zero, and a share above the largest is
  // held at 100.
  expect([percentOf(null, 0), percentOf(300, 200)]).toEqual([0, 100])
})

// Weeks run from Monday to Sunday: 2024-05-05 is a Sunday and closes the week begun on 04-29. A
// week may cross the year, and a month ends on its real last day, here the 29th.
test.each([
  ['DAY', '2024-05-06', ['2024-05-06', '2024-05-06'], '2024-05-06'],
  ['WEEK', '2024-05-05', ['2024-04-29', '2024-05-05'], '2024-04-29 至 2024-05-05'],
  ['WEEK', '2024-12-30', ['2024-12-30', '2025-01-05'], '2024-12-30 至 2025-01-05'],
  ['MONTH', '2024-02-10', ['2024-02-01', '2024-02-29'], '2024-02'],
] as const)('the %s of %s', (mode, date, period, text) => {
  expect([periodOf(mode, date), periodText(mode, period)]).toEqual([period, text])
})

test.each([
  ['2021-02-28', '2021-02-01', '2021-03-14'],
  ['2024-09-15', '2024-08-26', '2024-10-06'],
])('the calendar of %s runs from %s to %s', (month, first, last) => {
  // The calendar has six weeks, so index 41 is its last day. February 2021 begins on a Monday and
  // fills four rows, which leaves two rows of March. September 2024 begins on a Sunday, so six
  // days of August precede it.
  const days = weeksOf(dayjs(month)).flat().map(dayText)
  expect([days[0], days[41]]).toEqual([first, last])
})

const draw = (component: unknown, props: object) =>
  onPage(
    () => {},
    () => h(component as Component, props),
  )
/**
 * Waits a tick after the click, because Vue updates the attributes that the tests read
 * asynchronously.
 */
async function tap(at: number) {
  document.querySelectorAll('button')[at]!.click()
  await nextTick()
}

test('a row of choices refuses a tap within 500 ms of the last one that it took', async () => {
  const onChange = vi.fn()
  draw(CarSelectView, { list: ['甲', '乙', '丙'], onChange })
  const marked = []
  // The tap at 300 is refused. The one at 500 is taken, since the wait counts from the tap at 0
  // and not from the refused one, and exactly 500 ms is enough. It repeats the marked choice and
  // is still reported.
  for (const [time, at] of [
    [0, 1],
    [300, 2],
    [500, 1],
    [1000, 2],
  ] as const) {
    vi.spyOn(performance, 'now').mockReturnValue(time)
    await tap(at)
    marked.push(document.querySelector('[aria-pressed=true]')!.textContent.trim())
  }
  expect(marked).toEqual(['乙', '乙', '乙', '丙'])
  expect(onChange.mock.calls.map(([, item]) => item)).toEqual(['乙', '乙', '丙'])
  expect(shownToast.value?.text).toBe('请勿频繁操作')
})

test('a view toggle flips at every tap', async () => {
  const onChange = vi.fn()
  draw(SelectGroup, { items: [{ name: '采购视图', value: 'Y' }], onChange })
  await tap(0)
  expect(document.querySelector('button')!.getAttribute('aria-checked')).toBe('true')
  await tap(0)
  // The item comes in with the value 'Y', yet the first tap reports 'Y' and not 'N'.
  expect(onChange.mock.calls.map(([, item]) => item.value)).toEqual(['Y', 'N'])
})
