/*
 * Pins the helpers for amounts, times, routes, codes, rpx lengths and passwords to worked values,
 * calling them directly and comparing the results. Two cases go there and back: a query through
 * route and parseRoute, a password through resPassWd and the sample kit's decryptPassword. The tap
 * guard runs on fake timers, so its waits take no real time.
 */
import { expect, it, vi } from 'vitest'
import { ordSts } from '@/codes/orders'
import { parseRoute, route } from '@/platform/route'
import { rpx } from '@/styles/rpx'
import { compareAmounts, money, subtractAmounts, sumAmounts } from '@/utils/money'
import { maskVin } from '@/utils/numbers'
import { resPassWd } from '@/utils/password'
import { createNotMoreTap } from '@/utils/tapGuards'
import { formatTime, parseTime } from '@/utils/time'
import { decryptPassword } from '../../sample/kit/keys'

// Digits past the cent are cut, not rounded: 999.999 gives 999.99. Floating-point noise must not
// be cut with them: 1.15 * 100 is held as 114.99999999999999 and still gives 115.00. The 18-digit
// text is longer than a number holds exactly.
it.each([
  [1234567.891, '1,234,567.89'],
  [-1234.567, '-1,234.56'],
  [999.999, '999.99'],
  [0.1 + 0.7, '0.80'],
  [1.15 * 100, '115.00'],
  ['123456789012345678.9', '123,456,789,012,345,678.90'],
  ['.5', '0.50'],
  ['', '0.00'],
  [undefined, '0.00'],
  [Number.NaN, '0.00'],
  ['1,000', '0.00'],
  ['-12a', '0.00'],
])('money(%j) is %s', (value, text) => expect(money(value)).toBe(text))

it('reckons in whole cents', () => {
  expect(sumAmounts([0.1, '0.2', null, '', '1234567.89'])).toBe('1234568.19')
  expect(subtractAmounts('0.3', 0.35)).toBe('-0.05')
  // As text '9' would come after '10', and 0.1 + 0.2 is slightly above 0.3, so neither text nor
  // raw numbers would give this order.
  expect([compareAmounts('9', '10'), compareAmounts(0.1 + 0.2, '0.30'), compareAmounts('0', '-0.01')]).toEqual([
    -1, 0, 1,
  ])
})

it('reads the forms in which the server sends times', () => {
  // Built in local time, so the expected text does not depend on the machine's time zone.
  const time = new Date(2025, 2, 8, 7, 5, 9).getTime()
  for (const value of [time, time / 1000, `${time}`, `/Date(${time})/`, '2025-03-08 07:05:09', '2025-03-08T07:05:09']) {
    expect(parseTime(value)).toBe('2025-03-08 07:05:09')
  }
  expect([parseTime('soon'), parseTime(null), parseTime(time, '{m}/{d} {h}:{mi}')]).toEqual(['', '', '03/08 07:05'])
  expect([formatTime('20250308'), formatTime('无'), formatTime(null)]).toEqual(['2025-03-08', '', null])
})

it('takes a JSON number for its text', () => {
  expect([formatTime(20250308), maskVin(18329415372)]).toEqual(['2025-03-08', '1832***415372'])
})

it('carries any value through a route unchanged', () => {
  const query = { url: 'https://a.example/x?y=1&z=%20#top', name: '张 三+%', empty: '' }
  expect(parseRoute(route('pages/a?first=1', { ...query, none: undefined }))).toEqual({
    path: 'pages/a',
    query: { first: '1', ...query },
  })
  // A lone % is no valid escape, so a strict decoder would throw; the second = belongs to the
  // value.
  expect(parseRoute('/pages/a?rate=5%&key=a=b').query).toEqual({ rate: '5%', key: 'a=b' })
})

it('keeps the written order of a code table, and tells codes apart as text', () => {
  expect(ordSts.options.slice(3, 6).map(({ value }) => value)).toEqual(['04', '041', '042'])
  expect([ordSts.text('041'), ordSts.style('041'), ordSts.text(1), ordSts.text('08')]).toEqual([
    '采购审核中',
    'status-warning',
    '',
    '',
  ])
})

it('turns rpx into lengths and leaves names alone', () => {
  expect(rpx('-2rpx .5rpx url(a2rpx.png)')).toBe('calc(-2 * var(--rpx)) calc(.5 * var(--rpx)) url(a2rpx.png)')
})

it.each(['short', 'p@ss &=+%密码'.repeat(30)])('encrypts a password of any length (%#)', (password) => {
  expect(decryptPassword(resPassWd(password))).toBe(password)
})

// The action is free again at 2000 ms or when its promise settles, whichever is later.
it.each([
  [100, 2000],
  [5000, 5000],
])('$notMoreTap frees an action of %i ms after %i ms', async (lasts, freeAt) => {
  vi.useFakeTimers()
  const $notMoreTap = createNotMoreTap()
  const action = vi.fn(() => new Promise((done) => setTimeout(done, lasts)))
  void $notMoreTap(action)
  await vi.advanceTimersByTimeAsync(freeAt - 1)
  void $notMoreTap(action)
  expect(action).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  void $notMoreTap(action)
  expect(action).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
