/*
 * Tests the account journal: how a link becomes criteria and group titles, how group totals are
 * fetched and kept, which rows of an entry can be changed, how one choice in the form empties
 * others, and how a lost booking is asked about. The API modules are mocked, with answers that
 * follow from the arguments or are handed out by the test. Composables run through onPage, and the
 * tests await settled between steps before they look at the result.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { reactive, shallowRef } from 'vue'
import { accountMakeNote, bookJrnList, bookSumDetail, type BookJrnEntry, type BookSum } from '@/api/books/journal'
import { bookOnce } from '@/areas/books/booking'
import { entryRows, type Situation } from '@/areas/books/entryRows'
import { groupTitle, lackingTotals, monthOf, repeatsDay } from '@/areas/books/grouping'
import { emptyCriteria, openingView, withDefaultRange } from '@/areas/books/journalCriteria'
import { offeredCars, replyFor } from '@/areas/books/relatedCar'
import { feeDownList, type AccountQuery } from '@/api/lookups'
import { useEntryChoices } from '@/areas/books/useEntryChoices'
import { useGroupTotals } from '@/areas/books/useGroupTotals'
import { useAction } from '@/composables/useAction'
import { dialogs, Reported } from '@/platform/messages'
import { NO_CONNECTION, RequestFailure } from '@/utils/request'
import { useUserStore } from '@/store/modules/user'
import { byHand, onPage, settled } from '../support/screen'

/**
 * Counts the requests for the car 'once' only, since the && in the mock stops earlier for other
 * cars. The first gets a list, later ones are refused.
 */
let asked = 0
vi.mock('@/api/books/journal', () => ({
  accountMakeNote: vi.fn(),
  bookJrnList: vi.fn(),
  bookSumDetail: vi.fn(),
  tradDownList: async () => [{ bodyId: 11 }, { bodyId: 12 }],
  // The order number picks the outcome: a refusal with code 403, a server failure without a code,
  // a lost connection, the one body 21 for OD1, or an empty list.
  async costAttributionList(carOrderNo: string) {
    if (carOrderNo === 'once' && !asked++) return [{ bodyId: 21 }, { bodyId: 22 }]
    if (['refused', 'once'].includes(carOrderNo)) throw new RequestFailure('当前操作没有权限', { code: 403 })
    if (carOrderNo === 'broken') throw new RequestFailure('系统接口502异常')
    if (carOrderNo === 'lost') throw new RequestFailure(NO_CONNECTION)
    return carOrderNo === 'OD1' ? [{ bodyId: 21 }] : []
  },
}))
// The id repeats the query, so a choice fits only the list asked for in the same way: CAR_FEE with
// INCOME gives CAR_FEEINCOME, which a change to PAY no longer offers.
vi.mock('@/api/lookups', () => ({
  feeDownList: vi.fn(async ({ catalogTyp, feeTyp = '' }: Record<string, string>) => [{ id: catalogTyp + feeTyp }]),
  // The body 11 has cash only.
  accountAllList: async ({ accTypList, acctBizIdList }: AccountQuery) =>
    accTypList.filter((kind) => acctBizIdList[0] !== 11 || kind === '04').map((id) => ({ id })),
}))
afterEach(() => vi.useRealTimers())

test.each([
  [{}, {}, '时间', '2024-03'],
  [{ typ: 'Y' }, { typ: 'Y' }, '本年', '2024-03'],
  [{ typ: 'D' }, { typ: 'D' }, '今日', '今日'],
  [{ typ: 'X' }, { typ: 'X' }, '时间', '时间'],
  [{ typ: '', startDate: '', year: '2024', month: '', type: '', feeType: '' }, {}, '时间', '2024-03'],
  [
    { startDate: '2024-03-01', endDate: '2024-03-31', type: '01', feeType: 'CAR_FEE' },
    { startDealTime: '2024-03-01', endDealTime: '2024-03-31', feeTypList: ['PAY'], catalogTypList: ['CAR_FEE'] },
    '时间',
    '2024-03-01~2024-03-31',
  ],
  [
    { startDate: '2024-03-09', endDate: '2024-03-09', type: '07' },
    { startDealTime: '2024-03-09', endDealTime: '2024-03-09', feeTypList: ['INCOME'] },
    '时间',
    '2024-03-09',
  ],
  [
    { typ: 'Y', startDate: '2024-01-01', year: '2024', month: '3', endDate: '2024-03-20' },
    { yearInfo: '2024', dateInfo: '3', endDealTime: '2024-03-20' },
    '2024-3',
    '2024-3',
  ],
])('the journal opened with %j', (query, criteria, tranDate, title) => {
  const view = openingView(query)
  // Laying the expected fields over emptyCriteria makes a stray field fail. In the last case the
  // month wins: typ and startDate do not reach the criteria, though endDate does.
  expect(view.criteria).toEqual({ ...emptyCriteria(), ...criteria })
  expect([view.tranDate, groupTitle({ dealTime: '2024-03-09 10:00:00' }, view)]).toEqual([tranDate, title])
})

test('each group asks for its totals once, a month with its own fields; a repeated day is told', () => {
  const times = ['2024-03-09 12:00:00', '2024-03-09 08:00:00', '2024-02-09 08:00:00', '2023-12-31 08:00:00', undefined]
  const rows = times.map((dealTime) => ({ dealTime }))
  const criteria = { ...emptyCriteria(), typ: 'Y', feeTyp: 'PAY' }
  const whole = { ...criteria, pageNum: 1, pageSize: 20 }

  // Five rows give two queries: the two of March share one, February is already in the set, and
  // the row without a time has no month to ask for. A month's query clears typ, which would
  // otherwise still say the whole year, and keeps feeTyp.
  expect(lackingTotals(rows, { criteria, byMonth: true }, new Set(['2024-02']))).toEqual([
    { title: '2024-03', query: { ...whole, typ: '', yearInfo: '2024', dateInfo: '03' } },
    { title: '2023-12', query: { ...whole, typ: '', yearInfo: '2023', dateInfo: '12' } },
  ])
  expect(lackingTotals(rows, { criteria, byMonth: false }, new Set())).toEqual([{ title: '本年', query: whole }])
  // A day is compared with the row before, month included: the 9th of February does not repeat the
  // 9th of March.
  expect(rows.map((_, at) => repeatsDay(rows, at))).toEqual([false, true, false, false, false])
  expect(['2024-3', '2024-03-09', '本月'].map(monthOf)).toEqual([{ year: '2024', month: '3' }, undefined, undefined])
})

test('totals outlive a further page, but not a reload, however late they come', async () => {
  const { asked, ask } = byHand<unknown, BookSum>()
  vi.mocked(bookSumDetail).mockImplementation(ask)
  const [rows, grouping] = [shallowRef<BookJrnEntry[]>([]), shallowRef(openingView({}))]
  const totalsOf = onPage(() =>
    useGroupTotals(
      () => rows.value,
      () => grouping.value,
    ),
  )

  // Rows arrive one at a time, like further pages. The second is of March again and asks nothing,
  // so asked[0] is for March and asked[1] for February.
  for (const dealTime of ['2024-03-09', '2024-03-01', '2024-02-09']) {
    rows.value = [...rows.value, { dealTime }]
    await settled()
  }
  await asked[0]!.answer({ balAmt: 3 })
  expect([asked.length, totalsOf('2024-03')]).toEqual([2, { balAmt: 3 }])

  // New criteria make the old totals void, so both months are asked for again as asked[2] and
  // asked[3].
  grouping.value = openingView({ type: '01' })
  await settled()
  await asked[3]!.answer({ balAmt: -2 })
  // This answer to the old criteria comes after the new one and must not replace -2 with 2.
  await asked[1]!.answer({ balAmt: 2 })
  expect(['2024-03', '2024-02'].map(totalsOf)).toEqual([undefined, { balAmt: -2 }])
  // A failed request must leave its month open: a new array with the same rows is enough to ask
  // again, as asked[4].
  await asked[2]!.fail(new Reported())
  rows.value = [...rows.value]
  await settled()
  await asked[4]!.answer({ balAmt: 5 })
  expect([asked.length, totalsOf('2024-03')]).toEqual([5, { balAmt: 5 }])
})

// The end defaults to today, and the start to one year before the end plus a day. From 2024-02-29
// a year back is no real date and rolls to 2023-03-01, so the range opens on 03-02. A given pair
// is kept, even in reverse order.
test.each([
  ['2024-01-31', '', '', '2023-02-01', '2024-01-31'],
  ['2024-02-29', '', '', '2023-03-02', '2024-02-29'],
  ['2024-03-01', '', '', '2023-03-02', '2024-03-01'],
  ['2024-12-31', '', '', '2024-01-01', '2024-12-31'],
  ['2024-10-10', '2024-09-01', '', '2024-09-01', '2024-10-10'],
  ['2024-10-10', '', '2022-06-30', '2021-07-01', '2022-06-30'],
  ['2024-10-10', '2020-05-05', '2020-01-01', '2020-05-05', '2020-01-01'],
])('on %s the filter given "%s" to "%s" opens with %s to %s', (today, startDealTime, endDealTime, ...range) => {
  // Half past midnight local time: in zones ahead of UTC the UTC date is still the day before, so
  // a day taken from UTC would be wrong there.
  vi.setSystemTime(`${today}T00:30:00`)
  expect(Object.values(withDefaultRange({ startDealTime, endDealTime }))).toEqual(range)
})

test('the car picker offers what its link says, and answers a form field or a plain opener', () => {
  expect(offeredCars({ type: 'income', carSts: 'STORAGE', carAge: '30' })).toMatchObject({
    carStatusList: ['IN_SALE', 'SOLD'],
    inventoryStsList: ['STORAGE'],
    inventoryDaysStart: '30',
    inventoryDaysEnd: '',
  })
  const car = { carId: 1, carOrderNo: 'OD1', vinNo: 'VIN', traderId: 21 }
  // Without a model the VIN stands in for the car's name, and a broker's body goes before the
  // trader's.
  expect(replyFor(car)).toEqual({ carBrand: 'VIN', carOrderNo: 'OD1', feeAttribute: 21 })
  expect(replyFor({ ...car, carModel: '旗舰', brokerId: 12 })).toMatchObject({ carBrand: '旗舰', feeAttribute: 12 })
  expect(replyFor(car, 'carBrand')).toEqual({
    toPageKey: 'carBrand',
    value: { carBrand: 'VIN', carOrderNo: 'OD1', vinNo: 'VIN' },
    showValue: 'VIN',
  })
})

test.each<[Partial<Situation>, string]>([
  [
    { editing: true },
    '金额 不计入利润 对方账户 对方账户名称 费用发起人 费用发生时间 付款/收款方式 费用归属 账户名称 备注',
  ],
  [{ editing: true, readOnly: true }, ''],
  [{ readOnly: true }, '收/支 费用类型 关联车辆'],
])('what can be changed on a stored entry with %j', (mode, open) => {
  const entry = { catalogId: 'CAR_FEE', sellerNm: '沈若溪', sellDt: '20240301' }
  const now = { entry, namesAccount: true, hasBodies: true, ...mode } as Situation
  // A row without a shown or locked function counts as shown and open.
  const rows = entryRows.filter((row) => (row.shown?.(now) ?? true) && !row.locked?.(now))
  expect(rows.map(({ label }) => label).join(' ')).toBe(open)
})

const chosen = {
  feeTyp: 'INCOME',
  catalogId: 'CAR_FEE',
  carOrderNo: 'OD1',
  feeId: 'CAR_FEEINCOME',
  payModId: 'COLLECTION_FEE',
  feeAttribute: 21,
  accId: '03',
}
// The body 21 is not among the trading partners 11 and 12, so leaving CAR_FEE empties it and, with
// it, the account; 11 is one and stays. In the last case the value chosen is the one already held,
// so nothing is judged.
test.each([
  ['a bank account serves both directions', {}, 'feeTyp', 'PAY', ['feeId', 'payModId']],
  ['a POS takes income only', { accId: '02' }, 'feeTyp', 'PAY', ['feeId', 'payModId', 'accId']],
  ['the car’s body is no trading partner', {}, 'catalogId', 'DAILY_FEE', ['feeId', 'feeAttribute', 'accId']],
  ['a trading partner stays', { carOrderNo: 'OD2', feeAttribute: 11 }, 'catalogId', 'DAILY_FEE', ['feeId']],
  ['another body has other accounts', {}, 'feeAttribute', 12, ['accId']],
  ['what no list holds stays until a change', { feeId: 'old', accId: 'closed' }, 'feeTyp', 'INCOME', []],
] as const)('a choice empties what no longer fits: %s', async (_, other, field, value, emptied) => {
  const form = reactive<BookJrnEntry>({ ...chosen, ...other })
  const { choose } = onPage(() => useEntryChoices({ form }, true))
  await settled()
  choose(field, value)
  await settled()
  // The names come out in the key order of chosen, so the expected lists must follow it.
  expect(Object.entries(form).flatMap(([name, held]) => (held === '' ? name : []))).toEqual(emptied)
})

test('a list that fails after a change empties no choice, and the next answer judges it', async () => {
  const form = reactive<BookJrnEntry>({ ...chosen })
  const { choose, sources } = onPage(() => useEntryChoices({ form }, true))
  await settled()
  // Fees and payment methods both come from feeDownList, so two rejections are needed to fail
  // both.
  for (let list = 0; list < 2; list++) vi.mocked(feeDownList).mockRejectedValueOnce(new RequestFailure(''))
  choose('feeTyp', 'PAY')
  await settled()
  expect([form.feeId, form.payModId]).toEqual([chosen.feeId, chosen.payModId])
  // Asks for the payment methods alone. Their answer empties payModId, while feeId stays because
  // its list has still not come.
  sources.payModId.ensure?.()
  await settled()
  expect([form.feeId, form.payModId]).toEqual([chosen.feeId, ''])
})

// A refusal or server failure keeps the body brought with the car, while a lost connection drops
// it. Only a refusal lifts the demand for a body, since no list can then be offered. Body 11 has
// cash only, so account '03' goes.
test.each([
  ['OD1', 21, 21, '03', true],
  ['OD1', 11, '', '', true],
  ['OD2', 11, 11, '', true],
  ['OD2', '', '', '', true],
  ['refused', 21, 21, '03', false],
  ['refused', '', '', '', false],
  ['broken', 21, 21, '03', true],
  ['broken', '', '', '', true],
  ['lost', 21, '', '', true],
])(
  'the car %s of body %j is booked to %j, account %j; a body is demanded: %s',
  async (carOrderNo, brought, ...told) => {
    const form = reactive<BookJrnEntry>({ ...chosen, carOrderNo: 'OD3', feeAttribute: 12 })
    const { takeCar, needsBody } = onPage(() => useEntryChoices({ form }, true))
    await settled()
    takeCar({ carOrderNo, carBrand: '', feeAttribute: brought })
    // The brought body is held back until the car's list has been answered.
    expect(form.feeAttribute).toBe('')
    await settled()
    expect([form.feeAttribute, form.accId, needsBody()]).toEqual(told)
  },
)

test('a body that the user has chosen for the car is there again, though the list is refused then', async () => {
  const form = reactive<BookJrnEntry>({ ...chosen, carOrderNo: 'OD3' })
  const { takeCar, choose } = onPage(() => useEntryChoices({ form }, true))
  takeCar({ carOrderNo: 'once', carBrand: '', feeAttribute: 21 })
  await settled()
  // Differs from the 21 brought with the car, so the final 22 can only come from the user's own
  // choice.
  choose('feeAttribute', 22)
  for (const catalogId of ['DAILY_FEE', 'CAR_FEE']) {
    await settled()
    choose('catalogId', catalogId)
  }
  await settled()
  expect(form.feeAttribute).toBe(22)
})

test.each([
  ['refused', 21, 21],
  ['refused', '', ''],
  // The user can choose it again.
  ['OD1', 21, ''],
])('after daily fees, the car %s of body %j is booked to %j', async (carOrderNo, feeAttribute, told) => {
  const form = reactive<BookJrnEntry>({ ...chosen, carOrderNo: 'OD3' })
  const { takeCar, choose } = onPage(() => useEntryChoices({ form }, true))
  takeCar({ carOrderNo, carBrand: '', feeAttribute })
  for (const catalogId of ['DAILY_FEE', 'CAR_FEE']) {
    await settled()
    // Each pass checks the step before it: first the car just taken, then the switch to daily
    // fees, which empties the body.
    expect(form.feeAttribute).toBe(catalogId === 'DAILY_FEE' ? feeAttribute : '')
    choose('catalogId', catalogId)
  }
  await settled()
  expect(form.feeAttribute).toBe(told)
})

const sent = { feeTyp: 'PAY', catalogId: 'DAILY_FEE', feeId: 241, feeAmt: '50', dealTime: '2024-03-09 10:00:07' }
/**
 * The server's row has no seconds and a numeric amount, so it matches what was sent only if times
 * are compared to the minute and amounts by value.
 */
const itsRow = { id: 900, dealTime: '2024-03-09 10:00', feeAmt: 50 }
const another = { ...itsRow, feeAmt: '50.01' }

test.each([
  ['found, though its time reads otherwise', { content: [another, itsRow] }, '这是您上次提交的吗'],
  ['sent again where its day has none like it', { content: [another] }, undefined],
  ['sent again where its day has none at all', { content: null }, undefined],
  ['asked about where its day has more than one page', { content: [another], totalElements: 150 }, '未收到结果'],
])('a lost booking is %s', async (user, answer, question) => {
  // The reset also clears the calls of the case before, which would break the check that the list
  // has not been asked for yet.
  const list = vi.mocked(bookJrnList).mockReset().mockResolvedValue(answer)
  vi.mocked(accountMakeNote).mockRejectedValueOnce(new RequestFailure(''))
  const { run } = onPage(() => useAction(bookOnce(() => {})))
  useUserStore().userId = user
  await run(sent)
  expect(list).not.toHaveBeenCalled()
  // Not awaited here: the run may be waiting for the dialog, which is closed only further down.
  const next = run(sent)
  await settled()
  const asked = dialogs.value[0]
  if (question) expect(asked?.options.content).toContain(question)
  else expect(asked).toBeUndefined()
  asked?.close('left')
  await next
})
