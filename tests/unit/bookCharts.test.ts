/*
 * Checks the charts of the books: lengths of bars, labels and questions of each kind, order of
 * shares, links from rows and the criteria of a statement. Charts are drawn over a width of 400,
 * where losses extend left of an axis and other values right of it, so the tests give the position
 * of the axis first and then the bars of each row. The question built by chartQuery is also the
 * input of shareLink, which ties a link to the chart it came from.
 */
import { expect, test } from 'vitest'
import { journalTrend, salesTrend, type Trend } from '@/areas/books/charts/bars'
import { chartKinds, chartQuery, type ChartChoice } from '@/areas/books/charts/kinds'
import { dayLink, monthLink, salesLink, shareLink } from '@/areas/books/charts/links'
import { statementOf, statementRows } from '@/areas/books/statement'
import { emptyCriteria } from '@/areas/books/journalCriteria'

/**
 * Writes a bar as "start+length", so that a whole chart can be compared as a short list of
 * strings.
 */
const drawn = <Row extends object>(trendOf: (rows: Row[], maxWidth: number) => Trend, rows: Row[]) => {
  const { maxLeftWidth, barsOf } = trendOf(rows, 400)
  return [
    maxLeftWidth,
    ...rows.map((row) =>
      barsOf(row)
        .map(({ start, length }) => `${start}+${length}`)
        .join(' '),
    ),
  ]
}

test.each([
  ['no loss', [[900, 300, 600]], [0, '0+400 0+133.333333 0+267']],
  [
    'a loss',
    [
      [1500, 0, 1500],
      [0, 500, -500],
    ],
    [100, '100+300 100+0 100+300', '100+0 100+100 1+100'],
  ],
  [
    'a length that binary fractions would round up',
    [
      [0.07, 0, 0.07],
      [0.28, 0, 0.28],
    ],
    [0, '0+100 0+0 0+100', '0+400 0+0 0+400'],
  ],
  ['zeros', [[0, 0, 0]], [0, '0+0 0+0 0+0']],
  ['no amounts', [[]], [0, '0+0 0+0 0+0']],
])('axis and bars of the journal: %s', (_, amounts: number[][], expected) => {
  const rows = amounts.map(([totalIncome, totalPay, totalAmt]) => ({ totalIncome, totalPay, totalAmt }))
  expect(drawn(journalTrend, rows)).toEqual(expected)
})

// Sales have a scale of their own within the space right of the axis: 4 sales fill 300, so 1 gets
// 75. If there are only losses the axis moves to 400 and no space is left for sales. Loss bars end
// at the axis, so 215 of 860 starts at 300.
test.each([
  [
    'a loss',
    [
      [4, 1500],
      [1, -500],
    ],
    [100, '100+300 100+300', '100+75 0+100'],
  ],
  [
    'sales without a profit',
    [
      [3, 0],
      [0, -200],
    ],
    [400, '400+0 400+0', '400+0 0+400'],
  ],
  [
    'losses without a sale',
    [
      [0, -860],
      [0, -215],
    ],
    [400, '400+0 0+400', '400+0 300+100'],
  ],
  ['zeros', [[0, 0]], [0, '0+0 0+0']],
])('axis and bars of the sales: %s', (_, figures, expected) => {
  const rows = figures.map(([salesNum, balance]) => ({ salesNum, balance }))
  expect(drawn(salesTrend, rows)).toEqual(expected)
})

const today: ChartChoice = { year: 2025, month: 3, picked: false, catalogTyp: '', body: 'ALL' }

// Only kind 02 sends the chosen catalogTyp. Kind 03 sends an empty month, while 04 has no month
// field at all; the strict comparison keeps the two apart. Before a pick the month is the number
// 3, after it the padded string "05".
test.each([
  ['02', '2025-3', { month: 3, catalogTyp: '' }, '2024-05', { month: '05', catalogTyp: 'CAR_FEE' }],
  ['03', '2025', { month: '', feeType: '' }, '2024', { month: '', feeType: '' }],
  ['04', '2025年', { month: '', feeType: '', body: 'ALL' }, '2024', { feeType: '', body: 11 }],
  ['05', '2025年3月', { month: 3, feeType: '', body: 'ALL' }, '2024-05', { month: '05', feeType: '', body: 11 }],
  ['06', '2025-3', { month: 3, feeType: '' }, '2024-05', { month: '05', feeType: '' }],
] as const)(
  'label and question of kind %s, before and after a pick',
  (iconType, label, sent, laterLabel, sentLater) => {
    const later: ChartChoice = { year: '2024', month: '05', picked: true, catalogTyp: 'CAR_FEE', body: 11 }
    expect([today, later].map(chartKinds[iconType].label)).toEqual([label, laterLabel])
    expect(chartQuery(iconType, today)).toStrictEqual({ iconType, year: 2025, ...sent })
    expect(chartQuery(iconType, later)).toStrictEqual({ iconType, year: '2024', ...sentLater })
  },
)

test('shares stand largest first, equal ones as they came', () => {
  // Amounts come as strings, numbers or not at all. They must be compared as numbers, or "90"
  // would stand above "1000.5"; a missing amount goes last.
  const rows = Object.entries({ a: '90', b: 200, c: undefined, d: '1000.5', e: '200.00' })
  const sorted = chartKinds['07'].rows!(
    rows.map(([feeNm, totalAmt]) => ({ feeNm, totalAmt })),
    today,
  )
  expect(sorted.map(({ feeNm }) => feeNm).join('')).toBe('dbeac')
})

test('a row leads to its own period, and nowhere without one', () => {
  const row = { startDate: '2025-03-01 00:00:00', endDate: '2025-03-31 23:59:59', custFeeId: 7, cateType: 'CAR_FEE' }
  const march = { startDate: '2025-03-01', endDate: '2025-03-31' }
  // A missing link gives an empty object here, so the filled expectations below also prove that a
  // link was made.
  const queryOf = (url?: string) => Object.fromEntries(new URLSearchParams(url?.split('?')[1]))

  expect(queryOf(shareLink(row, chartQuery('06', today)))).toEqual({ ...march, type: '06' })
  // cateType comes from the row, but feeType from the catalogTyp of the question, which is why the
  // two differ here.
  expect(queryOf(shareLink(row, chartQuery('02', { ...today, catalogTyp: 'DAILY_FEE' })))).toEqual({
    ...march,
    type: '02',
    custFeeId: '7',
    cateType: 'CAR_FEE',
    feeType: 'DAILY_FEE',
  })
  expect(queryOf(salesLink(row))).toEqual(march)
  expect(queryOf(dayLink({ year: 2025, month: '03', day: 5 }))).toEqual({
    startDate: '2025-03-05',
    endDate: '2025-03-05',
  })
  // Half a period is not enough either: a year without a month, or a day without its month, gives
  // no link.
  expect(
    [shareLink({}, chartQuery('01', today)), salesLink({}), monthLink({ year: 2025 }), dayLink({ day: 5 })].filter(
      Boolean,
    ),
  ).toEqual([])
})

test('a statement takes eight of the criteria, and shows those that are set', () => {
  const journal = {
    ...emptyCriteria(),
    feeTyp: 'PAY',
    remarks: '精洗',
    catalogTypList: ['CAR_FEE'],
    carPayList: ['204', 999],
  }
  // feeTyp is set but is not among the eight and disappears. Lists without a choice become null.
  const criteria = statementOf(journal)
  expect(criteria).toStrictEqual({
    startDealTime: '',
    endDealTime: '',
    catalogTypList: ['CAR_FEE'],
    remarks: '精洗',
    carIncomeList: null,
    carPayList: ['204', 999],
    dailyIncomeList: null,
    dailyPayList: null,
  })
  // The string "204" finds the item with the number 204. The unknown 999 keeps its place as an
  // empty line, and a missing list of income items does no harm.
  expect(statementRows(criteria, { carFeeIncome: null, carFeePay: [{ id: 204, feeNm: '精洗美容费' }] })).toEqual([
    { label: '费用项类型', lines: ['车辆费用'] },
    { label: '费用备注', lines: ['精洗'] },
    { label: '车辆支出费用项', lines: ['精洗美容费', ''] },
  ])
})
