/*
 * Checks the arithmetic and wording of the books: splitting a fee into parts, the form in which a
 * parent id is sent, and the profit figures. The splitting cases feed one parent to both the
 * remainder and the list to be sent, because a remainder above zero must become one more row
 * there.
 */
import { expect, test } from 'vitest'
import { headFigures, listPriceText, profitTabs, rowFigures } from '@/areas/books/profit/figures'
import { pidOf, remainderOf, subFlowListOf } from '@/areas/books/splitting'

// Plain floating-point subtraction would give 0.19999999999999998 for 0.3 - 0.1, and a tiny
// negative number for 0.3 - 0.1 - 0.2. The results must be exactly 0.2 and 0. Parts exceeding the
// fee, 100.01 of 100.00, also leave 0 and add no row.
test.each([
  ['100.00', ['30.00', 20], 50, ['30.00', 20, 50]],
  [0.3, [0.1], 0.2, [0.1, 0.2]],
  [0.3, [0.1, '0.20'], 0, [0.1, '0.20']],
  ['100.00', ['100.01'], 0, ['100.01']],
])('%s split into %j leaves %s', (feeAmt, amounts, remainder, sent) => {
  const parent = { feeAmt, subJrnList: amounts.map((amount) => ({ feeAmt: amount })) }
  expect(remainderOf(parent)).toBe(remainder)
  expect(subFlowListOf(parent).map((row) => row.feeAmt)).toEqual(sent)
})

// The remainder row is 3 - 1 = 2. It keeps the parent's id but loses subJrnList, and in both rows
// catalogId takes the value of catalogTyp.
test('each row is sent under its own catalogue, the remainder as the parent without its parts', () => {
  const part = { catalogId: '2', catalogTyp: 'DAILY_FEE', feeAmt: 1 }
  expect(subFlowListOf({ id: 7, catalogId: '1', catalogTyp: 'CAR_FEE', feeAmt: 3, subJrnList: [part] })).toEqual([
    { ...part, catalogId: 'DAILY_FEE' },
    { id: 7, catalogId: 'CAR_FEE', catalogTyp: 'CAR_FEE', feeAmt: 2 },
  ])
})

// An id becomes a number only if it survives the conversion unchanged: 19 digits exceed the safe
// integer range, and 007 would lose its zeros.
test.each([
  ['1002', 1002],
  ['1873452390112345601', '1873452390112345601'],
  ['007', '007'],
  ['FKFE1-1', 'FKFE1-1'],
])('the parent %s is asked for as %j', (id, pid) => expect(pidOf(id)).toBe(pid))

const profit = { estGroProfit: 6000, saleGroProfit: 8000 }
// With no profit info at all, status 14 still has a profit figure on the detail, but the list
// drops it. With estGroProfitTyp 05 both leave it out.
test.each([
  ['101', profit, ['销售毛利 8000', '结余 5'], ['销售毛利', '结余', '总收入', '总支出']],
  ['09', profit, ['预估毛利 6000', '结余 5'], ['预估毛利', '结余', '总收入', '总支出']],
  ['14', { ...profit, estGroProfitTyp: '05' }, ['结余 5'], ['结余', '总收入', '总支出']],
  ['14', null, ['销售毛利 0', '结余 5'], ['结余', '总收入', '总支出']],
])('the figures of status %s with %j, on the detail and in the list', (ordSts, estGroProfitInfo, head, row) => {
  const car = { carOrderNo: 'OD1', ordSts, estGroProfitInfo, balAmt: 5 }
  expect(headFigures(car).map(({ label, amount }) => `${label} ${amount ?? 0}`)).toEqual(head)
  expect(rowFigures(car).map(({ label }) => label)).toEqual(row)
})

// Both tabs get the same line objects, so making expenses negative must not write into them, or
// the income tab would no longer show 300.
test('an expense is negative whatever its sign, and other lines stay as they are', () => {
  const lines = [{ feeAmt: 300 }, { feeAmt: '-300' }]
  const tabs = profitTabs({ expendAmt: 12500, payCarDetail: lines, incomeCarDetail: lines, unpaidFeeDetail: null })
  expect(tabs.map((tab) => [tab.name, ...tab.lines.map((line) => line.feeAmt)])).toEqual([
    ['支出12,500.00', '-300.00', '-300.00'],
    ['收入0.00', 300, '-300'],
    ['未打款0.00'],
  ])
  expect([12.8, '0.00', undefined].map(listPriceText)).toEqual(['销售标价:12.8万元', '未标价', '未标价'])
})
