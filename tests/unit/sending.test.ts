/*
 * Covers what happens around a request on its way: whether the user can go back, which toast
 * stays, when a bottom bar appears, and what an edit form holds when loads and saves succeed, fail
 * or overlap. Loads and saves are mostly held open by hand, so that a test can act in between and
 * then answer or fail them. The edit form cases share one set-up that loads a record first. Their
 * common concern is that typing survives a fresh copy of the record, while nothing stale is sent.
 */
import { describe, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import CarBottomView from '@/components/car-bottom-view/car-bottom-view.vue'
import CarLoadState from '@/components/car-load-state/car-load-state.vue'
import { useAction } from '@/composables/useAction'
import { useEditForm, type EditFormOptions } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { dialogs, refuse, Reported, shownToast, toast } from '@/platform/messages'
import { $tab, goBack } from '@/platform/stack'
import type { FileSlot } from '@/utils/files/attachments'
import { byHand, onPage, settled } from '../support/screen'

const lost = new Reported('lost')

describe('the way back', () => {
  it.each([
    ['waits while an action sends', false, true],
    ['is free while one only reads', true, false],
  ])('%s', async (_, onlyReads, held) => {
    const { asked, ask } = byHand<void, void>()
    // Not awaited, since goBack has to be tried while the action is still pending. Failing it
    // afterwards shows that the hold ends with a failure too.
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
    // Leaving the page while the check is out calls the action off: the check then passes, yet
    // send is not reached.
    $tab.reLaunch('/pages/other')
    await asked[0]!.answer()
    expect(send).not.toHaveBeenCalled()
  })
})

it('an action takes the former toast away when it sends, not for a check and not to read', async () => {
  const texts: (string | undefined)[] = []
  // The void keeps the new length that push returns from becoming the result of the check or the
  // action.
  const read = () => void texts.push(shownToast.value?.text)
  for (const options of [{ check: read }, { onlyReads: true }]) {
    const { run } = onPage(() => useAction(read, options))
    toast('当前审批节点正在处理中')
    await run()
  }
  // The first run gives two entries: the check still sees the toast, the sending that follows does
  // not. The third comes from the action that only reads.
  expect(texts).toEqual(['当前审批节点正在处理中', undefined, '当前审批节点正在处理中'])
})

// The last column tells whether the button is there although the first load has failed. After the
// reload succeeds, it is there in each case.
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

describe('an edit form', () => {
  type Payment = { sts?: string; memo?: string; bank?: string; files?: FileSlot[] | null }

  async function loaded(record: Payment, options: Partial<EditFormOptions<Payment>> = {}) {
    const loads = byHand<void, Payment>()
    const saves = byHand<Payment, void>()
    // The options come last, so a case can put its own save in place of the one held by hand.
    const edit = onPage(() => useEditForm<Payment>({ empty: () => ({}), load: loads.ask, save: saves.ask, ...options }))
    await loads.asked[0]!.answer(record)
    // load is a function because later looks and refreshes add requests, and the newest is wanted
    // at the time of the call.
    return { edit, saves: saves.asked, load: () => loads.asked.at(-1)! }
  }

  const files = (...paths: string[]): FileSlot[] => [
    { fileType: '1', filePathVoList: paths.map((filePath) => ({ filePath, ossFilePathList: [] })) },
  ]
  const stored = { sts: 'OW', memo: '旧', bank: '甲', files: files('a') }
  const paths = (form: Payment) => form.files?.flatMap((group) => group.filePathVoList!.map(({ filePath }) => filePath))

  // With something typed, a look or a pull-down keeps both the typed memo and the old bank.
  // Without typing, a pull-down takes the new record, but a look leaves memo and bank alone unless
  // the new status locks the form.
  it.each([
    ['a look', 'look', 'OW', '尾款', '甲'],
    ['a pull-down', 'refresh', 'OW', '尾款', '甲'],
    ['a pull-down before anything was typed', 'refresh', 'OW', '', '乙'],
    ['a look before anything was typed', 'look', 'OW', '', '甲'],
    ['a look that locks it', 'look', 'S', '新', '乙'],
    ['giving up what was typed', 'reload', 'OW', '新', '乙'],
  ] as const)('after %s holds what it should', async (_, how, sts, memo, bank) => {
    const { edit, load } = await loaded(stored, { locked: (now) => now.sts === 'S', follows: ({ sts }) => ({ sts }) })
    if (memo === '尾款') edit.form.memo = memo
    void edit[how]()
    await load().answer({ ...stored, sts, memo: '新', bank: '乙' })
    // An empty memo in the table means that nothing was typed; the bank then tells which record is
    // expected, 甲 going with 旧 and 乙 with 新.
    expect(edit.form).toMatchObject({ sts, bank, memo: memo || (bank === '甲' ? '旧' : '新') })
  })

  it.each([
    ['gets a file that a colleague adds, but none that the user has taken out', 'slip', ['a', 'slip', 'new'], 'a,new'],
    ['gets the file by which a colleague replaces one', '', ['new'], 'new'],
    ['loses a file that a colleague removes', '', [], ''],
    ['loses one whose list then comes as null', '', null, ''],
  ])('%s', async (_, slip, has, holds) => {
    const { edit, load, saves } = await loaded(stored)
    if (slip) edit.form.files = files('a', slip)
    edit.form.memo = '尾款'
    void edit.submit()
    await settled()
    // The save fails after the slip was sent, so the back end may hold a file that the user then
    // takes out. When the look brings it back, it must not return to the form, while the
    // colleague's new file does.
    await saves[0]!.fail(lost)
    if (slip) edit.form.files = files('a')
    void edit.look()
    await load().answer({ ...stored, files: has && files(...has) })
    // An empty list turns into '', but undefined would turn into 'undefined', so the null case
    // passes just if the form holds a list again.
    expect(String(paths(edit.form))).toBe(holds)
  })

  it('holds what was saved, though its record can’t be read again', async () => {
    let renew: () => unknown = () => {}
    const { edit, load } = await loaded(stored, { save: () => renew() })
    // save needs edit, which does not exist until loaded returns, so the refresh is put in
    // afterwards. The save then includes a reload that fails, and the form must still count what
    // was sent as stored.
    renew = edit.refresh
    edit.form.memo = '尾款'
    void edit.submit()
    await settled()
    await load().fail(lost)
    expect([edit.form.memo, edit.shown?.memo, edit.changed]).toEqual(['尾款', '尾款', false])
  })

  it('takes no typing while it is sent, which would go out with nothing', async () => {
    const saves = byHand<object, void>()
    const edit = onPage(
      () => useEditForm({ empty: () => ({ memo: '' }), save: saves.ask }),
      (of) => h(CarLoadState, { of }, () => h('textarea')),
    )
    const isOpen = () => !document.querySelector('textarea')!.parentElement!.inert
    await settled()
    void edit.submit()
    await settled()
    expect(isOpen()).toBe(false)
    await saves.asked[0]!.fail(lost)
    expect(isOpen()).toBe(true)
  })

  it('starts empty for another subject, and saves nothing of the former under it', async () => {
    const deptId = ref(1)
    const { edit, saves, load } = await loaded({ bank: '甲' }, { subject: () => deptId.value, confirm: '确认?' })
    edit.form.memo = '尾款'
    void edit.submit()
    await settled()
    // The subject changes while the confirmation is open. Confirming it then must not save the
    // former typing, and the later submit sends nothing either, because the new subject's record
    // failed to load.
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
    // The draft carries the bank that prepare added, while the form itself stays empty. The submit
    // made meanwhile does not even reach the check.
    expect([drafts.asked[0]!.question, edit.form, edit.busy, check.mock.calls]).toEqual([{ bank: '甲' }, {}, true, []])
    await drafts.asked[0]!.answer()
    await edit.submit()
    expect([check.mock.calls.length, saves]).toEqual([1, []])
  })
})
