import { describe, expect, it, vi } from 'vitest'
import { effectScope, h, ref } from 'vue'
import CarBottomView from '@/components/car-bottom-view/car-bottom-view.vue'
import CarLoadState from '@/components/car-load-state/car-load-state.vue'
import { useAction } from '@/composables/useAction'
import { useEditForm, type EditFormOptions } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { dialogs, refuse, Reported, shownToast } from '@/platform/messages'
import { onNotify } from '@/platform/page'
import { $tab, goBack } from '@/platform/stack'
import { byHand, onPage, settled } from '../support/screen'

const lost = new Reported('lost')

describe('the way back', () => {
  it.each([
    ['waits while an action sends', false, true],
    ['is free while one only reads', true, false],
  ])('%s', async (_, onlyReads, held) => {
    const { asked, ask } = byHand<void, void>()
    void onPage(() => useAction(ask, { onlyReads })).run()
    // On the lowest page a way back that nothing holds leaves the app.
    expect(goBack()).toBe(held)
    await asked[0]!.fail(lost)
    expect(goBack()).toBe(false)
  })

  it('is free during a check, and then nothing is sent', async () => {
    const { asked, ask } = byHand<void, void>()
    const send = vi.fn()
    void onPage(() => useAction(send, { check: () => ask() })).run()
    expect(goBack()).toBe(false)
    $tab.reLaunch('/pages/other')
    await asked[0]!.answer()
    expect(send).not.toHaveBeenCalled()
  })
})

it.each([
  ['waits for the record beside it', {}, {}, false],
  ['needs none when standalone', {}, { standalone: true }, true],
  ['does not wait for a section', { section: true }, {}, true],
])('a bottom bar %s', async (_, state, bar, early) => {
  const { asked, ask } = byHand<void, string>()
  const record = onPage(
    () => useLoad(ask),
    (of) => h('div', [h(CarBottomView, { actionName: '撤销审核', ...bar }), h(CarLoadState, { of, ...state })]),
  )
  const offered = () => document.body.textContent.includes('撤销审核')
  await asked[0]!.fail(lost)
  expect(offered()).toBe(early)
  void record.reload()
  await asked[1]!.answer('record')
  expect(offered()).toBe(true)
})

describe('recheck', () => {
  type Order = { children: number }

  /** A payment that was sent once, for an order without children, and whose answer was lost. */
  async function afterLostAnswer(confirm?: () => string | undefined) {
    const loads = byHand<void, Order>()
    const [check, moved, news] = [vi.fn(), vi.fn(), vi.fn()]
    const send = vi.fn(() => Promise.reject(lost))
    const orderNo = ref('A')
    const { order, pay } = onPage(() => {
      onNotify('queryParams', news)
      const record = useLoad(loads.ask, { subject: () => orderNo.value })
      const recheck = { record, mark: ({ children }: Order) => children, moved }
      return { order: record, pay: useAction(send, { check, confirm, recheck }) }
    })
    await loads.asked[0]!.answer({ children: 0 })
    await pay.run()
    expect([loads.asked.length, send.mock.calls.length]).toEqual([1, 1])
    const calls = () => [check, send, moved, news].map(({ mock }) => mock.calls.length)
    return { order, orderNo, pay, calls, load: () => loads.asked.at(-1)! }
  }

  it('sends nothing after a request that was booked, however often it is tapped', async () => {
    const { pay, calls, load } = await afterLostAnswer()
    for (const tap of [1, 2]) {
      void pay.run()
      await load().answer({ children: 1 })
      expect(calls()).toEqual([1, 1, tap, tap])
    }
    expect([shownToast.value?.text, pay.busy]).toEqual(['上次提交已生效，本次未重复提交', false])
  })

  it('sends nothing when the look fails, and once when it shows that nothing was booked', async () => {
    const { order, pay, calls, load } = await afterLostAnswer()
    void pay.run()
    await load().fail(lost)
    expect([calls(), pay.busy, order.outdated]).toEqual([[1, 1, 0, 0], false, false])
    void pay.run()
    void pay.run()
    await load().answer({ children: 0 })
    expect(calls()).toEqual([2, 2, 0, 0])
  })

  it('sends nothing when the booking shows while its question is open', async () => {
    const asks = ref(false)
    const { order, pay, calls, load } = await afterLostAnswer(() => (asks.value ? '确认付款?' : undefined))
    asks.value = true
    void pay.run()
    await load().answer({ children: 0 })
    void order.reload()
    await load().answer({ children: 1 })
    dialogs.value[0]!.close('confirm')
    await settled()
    expect(calls()).toEqual([2, 1, 1, 1])
  })

  it.each([
    ['got no answer', () => Promise.reject(lost), 1],
    ['succeeded', () => {}, 0],
  ])('when its screen closes after a request that %s, sends news only in doubt', async (_, send, times) => {
    const [screen, news] = [effectScope(), vi.fn()]
    const pay = onPage(() => {
      onNotify('queryParams', news)
      return screen.run(() => useAction(send, { recheck: { record: useLoad(async () => 'OU'), mark: String } }))!
    })
    await pay.run()
    expect(news).not.toHaveBeenCalled()
    screen.stop()
    expect(news).toHaveBeenCalledTimes(times)
  })

  it('sends nothing after a success, though the record has not followed yet', async () => {
    const send = vi.fn()
    const pay = onPage(() => useAction(send, { recheck: { record: useLoad(async () => 'OU'), mark: String } }))
    await pay.run()
    await pay.run()
    expect([send.mock.calls.length, shownToast.value?.text]).toEqual([1, '上次提交已生效，本次未重复提交'])
  })

  it('keeps a mark for each subject', async () => {
    const { orderNo, pay, calls, load } = await afterLostAnswer()
    for (const other of ['B', 'A']) {
      orderNo.value = other
      await load().answer({ children: 5 })
      void pay.run()
      await load().answer({ children: 5 })
    }
    expect(calls()).toEqual([2, 2, 1, 1])
  })
})

describe('an edit form', () => {
  type Payment = { sts?: string; memo?: string; bank?: string; files?: string[] }

  async function loaded(record: Payment, options: Partial<EditFormOptions<Payment>> = {}) {
    const loads = byHand<void, Payment>()
    const saves = byHand<Payment, void>()
    const edit = onPage(() => useEditForm<Payment>({ empty: () => ({}), load: loads.ask, save: saves.ask, ...options }))
    await loads.asked[0]!.answer(record)
    return { edit, saves: saves.asked, load: () => loads.asked.at(-1)! }
  }

  it('rechecks its record as it was loaded, and keeps what was typed', async () => {
    const { edit, saves, load } = await loaded({ sts: 'OU' }, { recheck: { mark: ({ sts }) => sts } })
    Object.assign(edit.form, { memo: '尾款', sts: 'typed' })
    void edit.submit()
    await settled()
    await saves[0]!.fail(lost)
    void edit.submit()
    await load().answer({ sts: 'OU' })
    await saves[1]!.fail(lost)
    void edit.submit()
    await load().answer({ sts: 'D' })
    expect([saves.map(({ question }) => question.memo), edit.form.memo]).toEqual([['尾款', '尾款'], '尾款'])
  })

  it('checks and prepares a part that was hidden during the look', async () => {
    const { edit, saves, load } = await loaded({ sts: 'OU' }, { recheck: { mark: ({ sts }) => sts } })
    const check = vi.fn()
    const hide = edit.attach({ check, prepare: (body) => ({ ...body, files: ['proof'] }) })
    void edit.submit()
    await settled()
    await saves[0]!.fail(lost)
    void edit.submit()
    hide()
    await load().answer({ sts: 'OU' })
    expect([check.mock.calls.length, saves[1]!.question]).toEqual([2, { sts: 'OU', files: ['proof'] }])
  })

  it.each([
    ['refresh', 'OW', { sts: 'OW', memo: '尾款', files: [] }],
    ['refresh', 'S', { sts: 'S', memo: '新', files: [] }],
    ['reload', 'OW', { sts: 'OW', memo: '新', files: [] }],
  ] as const)('after %s in state %s holds %o', async (how, sts, form) => {
    const keepWhile = (now: Payment, former: Payment) => now.sts === former.sts
    const { edit, load } = await loaded({ sts: 'OW', memo: '旧', bank: '甲', files: ['a'] }, { keepWhile })
    edit.form.memo = '尾款'
    void edit[how]()
    await load().answer({ sts, memo: '新', files: [] })
    expect(edit.form).toStrictEqual(form)
  })

  it('starts empty for another subject, and saves nothing of the former under it', async () => {
    const deptId = ref(1)
    const { edit, saves, load } = await loaded({ bank: '甲' }, { subject: () => deptId.value, confirm: '确认?' })
    edit.form.memo = '尾款'
    void edit.submit()
    await settled()
    deptId.value = 2
    dialogs.value[0]!.close('confirm')
    await load().fail(lost)
    await edit.submit()
    expect([edit.state, edit.form, saves]).toEqual(['failed', {}, []])
  })

  it('keeps a draft unchecked but prepared, and sends nothing else meanwhile', async () => {
    const drafts = byHand<Payment, void>()
    const { edit, saves } = await loaded({}, { draft: drafts.ask })
    const check = vi.fn(() => refuse('请输入备注'))
    edit.attach({ check, prepare: (body) => ({ ...body, bank: '甲' }) })
    void edit.saveDraft()
    await edit.submit()
    expect([drafts.asked[0]!.question, edit.form, edit.busy, check.mock.calls]).toEqual([{ bank: '甲' }, {}, true, []])
    await drafts.asked[0]!.answer()
    await edit.submit()
    expect([check.mock.calls.length, saves]).toEqual([1, []])
  })
})
