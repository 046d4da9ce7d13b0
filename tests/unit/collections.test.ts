import { describe, expect, test } from 'vitest'
import { ref } from 'vue'
import type { CollectionRecord } from '@/api/collections/records'
import { collectionInfo, type InfoOptions } from '@/areas/collections/collectionInfo'
import { capped, isRefundable, opensUnfolded, refundBadge, takesMoney, timeLeft } from '@/areas/collections/rules'
import { statusesText } from '@/areas/collections/rules'
import { useChannel } from '@/areas/collections/useChannel'
import { sheetsOf } from '@/components/car-record-sheet/rows'
import { Reported } from '@/platform/messages'
import { byHand, onPage, settled } from '../support/screen'

describe('useChannel', () => {
  async function card(visible = true) {
    const [orders, accounts] = [byHand<string, string>(), byHand<string, void>()]
    const [shown, due] = [ref(visible), ref(100)]
    const channel = onPage(() =>
      useChannel<string>({
        shown: () => shown.value,
        subject: () => due.value,
        channels: [
          { name: 'A', value: 'a', send: () => orders.ask(`a${due.value}`) },
          { name: 'B', value: 'b', prepare: () => accounts.ask('b'), send: () => orders.ask('b') },
        ],
      }),
    )
    await settled()
    const questions = () => orders.asked.map(({ question }) => question)
    return { channel, orders: orders.asked, accounts: accounts.asked, shown, due, questions }
  }

  test('only the newest answer counts, and a former one goes with the next request', async () => {
    const { channel, orders } = await card()
    void channel.request()
    await orders[1]!.answer('new')
    await orders[0]!.answer('old')
    expect([channel.state, channel.answer]).toEqual(['ready', 'new'])
    void channel.request()
    expect([channel.state, channel.answer]).toEqual(['loading', undefined])
    await orders[2]!.fail(new Reported())
    expect([channel.state, channel.answer]).toEqual(['failed', undefined])
  })

  test('a late answer fills no other channel, and a tab that was left opens nothing', async () => {
    const { channel, orders, accounts, questions } = await card()
    void channel.choose(1)
    await orders[0]!.answer('of a')
    expect([channel.value, channel.state, channel.answer]).toEqual(['b', 'loading', undefined])
    void channel.choose(0)
    await accounts[0]!.answer()
    expect(questions()).toEqual(['a100', 'a100'])
  })

  test('a failed preparation is repeated by the next request, one that succeeded only by a tap on the tab', async () => {
    const { channel, accounts, questions } = await card()
    void channel.choose(1)
    await accounts[0]!.fail(new Reported())
    expect(channel.state).toBe('failed')
    void channel.request()
    await accounts[1]!.answer()
    void channel.request()
    expect([accounts.length, questions()]).toEqual([2, ['a100', 'b', 'b']])
    void channel.choose(1)
    expect(accounts).toHaveLength(3)
  })

  test('a hidden card asks nothing, and catches up once', async () => {
    const { channel, shown, due, questions } = await card(false)
    const steps: [() => unknown, asked: string[]][] = [
      [() => (due.value = 70), []],
      [() => (shown.value = true), ['a70']],
      [() => (shown.value = false), ['a70']],
      [() => (shown.value = true), ['a70']],
      [() => ((shown.value = false), channel.request()), ['a70']],
      [() => (shown.value = true), ['a70', 'a70']],
      [() => ((due.value = 0), (shown.value = false)), ['a70', 'a70']],
      [() => ((due.value = 70), (shown.value = true)), ['a70', 'a70', 'a70']],
    ]
    for (const [step, asked] of steps) {
      step()
      await settled()
      expect(questions()).toEqual(asked)
    }
  })
})

test.each([
  [8000, '5000', 5000],
  ['5000.01', '5000', 5000],
  [900, '5000', 900],
  [8000, '', 8000],
  [8000, undefined, 8000],
])('%s under a scan limit of %j is %s', (amount, limit, expected) => expect(capped(amount, limit)).toBe(expected))

test.each([
  ['2025-03-01 11:05:09', '1:5:9'],
  ['2025-03-01 10:30:00', '00:30:00'],
  ['2025-03-03 12:00:05', '50:00:5'],
  ['2025-03-01 09:59:00', '00:00:00'],
  [undefined, '00:00:00'],
])('at ten o’clock, an account that ends %s has %s left', (end, left) =>
  expect(timeLeft(end, new Date(2025, 2, 1, 10).getTime())).toBe(left),
)

test.each<[CollectionRecord, card: boolean, unfolded: boolean, refund: boolean]>([
  [{ sts: 'U', incomeAmt: '0.01' }, true, false, false],
  [{ sts: 'U', incomeAmt: '0.00' }, false, true, false],
  [{ sts: 'OU', incomeAmt: 5 }, true, false, false],
  [{ sts: 'N', incomeAmt: 5 }, false, false, false],
  [{ sts: 'RP' }, false, true, true],
  [{ sts: 'OS', refundSts: 'N' }, false, true, false],
  [{ sts: 'OS', payType: '10' }, false, true, false],
])('what %j shows and allows', (record, ...expected) =>
  expect([takesMoney(record), opensUnfolded(record), isRefundable(record)]).toEqual(expected),
)

test.each([
  [['P', 'U', 'S', 'RS', 'RP', 'CS'], ''],
  [[], ''],
  [['P'], '部分收款'],
  [['U', 'N'], '收款中、收款取消'],
])('the statuses %j read "%s" in the drop-down', (stsList, text) => expect(statusesText(stsList)).toBe(text))

test('a refund shows its approval until that has passed', () => {
  expect(refundBadge({ auditStatus: '03', refundStatus: 'RJ' })).toEqual({ text: '审核拒绝' })
  expect(refundBadge({ auditStatus: '04', refundStatus: 'RU' })).toEqual({ text: '待退款', style: '' })
  expect(refundBadge({ refundStatus: 'RP' })).toEqual({ text: '退款中', style: 'status-warning' })
})

describe('the rows of a collection', () => {
  const rowsOf = (record: CollectionRecord, options: InfoOptions) =>
    Object.fromEntries(
      collectionInfo(options)
        .flatMap((section) => sheetsOf(section, record).flatMap((sheet) => sheet.lines()))
        .map((line) => ['label' in line && line.label, 'text' in line && line.text]),
    )

  test('its own screen and the record view word them differently', () => {
    const record = { payType: '07', modTyp: '02', feeTyp: 'DAILY_FEE' }
    const shared = { 收款单号: '', 费用项: '', 本次收款金额: '0.00', 收款状态: '' }
    expect(rowsOf(record, { own: true })).toEqual({ ...shared, 收款方式: '客户扫码收款' })
    expect(rowsOf(record, {})).toEqual({ ...shared, 收款方式: '扫码收款', 费用类型: '日常费用', 收款方: '' })
  })

  test.each<[CollectionRecord, gained: string[], lost: string[]]>([
    [{ sts: 'N' }, ['取消时间'], []],
    [{ sts: 'ON', payType: '01' }, ['取消时间', '收款凭证', '处理人', '取消原因'], []],
    [{ payType: '02', supplyStatus: '01' }, ['收款商户号'], ['收款备注']],
    [{ feeTyp: 'CAR_FEE', receChildren: [{}] }, ['待收款金额', '待确认金额', '关联车辆', 'VIN码'], []],
  ])('%j, unfolded', (record, gained, lost) => {
    const [plain = [], labels = []] = [{}, record].map((one) => Object.keys(rowsOf(one, { unfolded: true })))
    expect(labels.filter((label) => !plain.includes(label))).toEqual(gained)
    expect(plain.filter((label) => !labels.includes(label))).toEqual(lost)
  })
})
