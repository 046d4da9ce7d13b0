/*
 * Checks the shared behaviour of lists, loads, actions, edit forms and options when answers come
 * late, out of order or not at all. byHand keeps each question open until the test answers or
 * fails it, and the index into asked is the order of asking, so a test can let an older answer
 * arrive after a newer one. onPage runs the composables inside a simulated page, which $tab then
 * covers, uncovers or replaces. Work after an answer is asynchronous, hence the awaits before the
 * checks.
 */
import { describe, expect, it, vi } from 'vitest'
import { h, reactive, ref } from 'vue'
import CarLoadState from '@/components/car-load-state/car-load-state.vue'
import CarPickerForm from '@/components/car-picker-form/car-picker-form.vue'
import CarPicker from '@/components/car-picker/car-picker.vue'
import CarUpload from '@/components/car-upload/car-upload.vue'
import { useAction } from '@/composables/useAction'
import { useEditForm } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { useOptions } from '@/composables/useOptions'
import { usePagedList } from '@/composables/usePagedList'
import { dialogs, masks, refuse, shownToast } from '@/platform/messages'
import { notify, onNotify, usePage } from '@/platform/page'
import { $tab } from '@/platform/stack'
import { NO_CONNECTION, RequestFailure, type PageQuery, type PageResult } from '@/utils/request'
import { byHand, onPage, settled } from '../support/screen'

const lost = new RequestFailure(NO_CONNECTION)

describe('a paged list', () => {
  type Row = { id?: number }
  // The total is 99 by default, far more than any test loads, so a list that ends must have
  // another reason to.
  const pageOf = (ids: (number | undefined)[], totalElements = 99) => ({
    content: ids.map((id) => ({ id })),
    totalElements,
  })

  function start() {
    const { asked, ask } = byHand<PageQuery & { tab: string }, PageResult<Row>>()
    const criteria = reactive({ tab: 'a' })
    const list = onPage(() => usePagedList({ load: ask, key: 'id', size: 2, criteria: () => criteria }))
    const questions = () => asked.map(({ question }) => `${question.tab}${question.pageNum}`)
    return { asked, list, criteria, questions, ids: () => list.rows.map((row) => row.id) }
  }

  it('pages with the criteria of page 1, asks a failed page again, and drops repeated rows', async () => {
    const { asked, list, criteria, questions, ids } = start()
    await asked[0]!.answer(pageOf([1, undefined]))
    // Changed without a reload, so the following pages must still ask with tab "a"; mixing
    // criteria would join pages of two different lists.
    criteria.tab = 'b'
    void list.more()
    // The second call finds page 2 on its way and asks nothing.
    void list.more()
    await asked[1]!.fail(lost)
    expect(list.state).toBe('failed')
    void list.more()
    // Row 1 is known by its key and dropped. A row without an id cannot be recognised as a repeat,
    // so the second one is kept.
    await asked[2]!.answer(pageOf([1, undefined]))
    void list.more()
    // One row on a page of two marks the end, whatever the total says, and the next call to more
    // asks nothing.
    await asked[3]!.answer(pageOf([5]))
    void list.more()
    expect(questions()).toEqual(['a1', 'a2', 'a2', 'a3'])
    expect([ids(), list.state]).toEqual([[1, undefined, undefined, 5], 'done'])
  })

  it('shows no row, total or failure of an overtaken question', async () => {
    const { asked, list, criteria, ids } = start()
    await asked[0]!.answer(pageOf([1, 2]))
    void list.more()
    criteria.tab = 'b'
    void list.reload()
    // The criteria have changed, so the old rows and total go at once, before any answer; they
    // would not match the new tab.
    expect([ids(), list.total]).toEqual([[], undefined])
    criteria.tab = 'c'
    void list.reload()
    await asked[3]!.answer(pageOf([7, 8], 2))
    await asked[1]!.answer(pageOf([3, 4]))
    await asked[2]!.fail(lost)
    // The total of 2 is already reached, yet the state is "more": only a page that is not full
    // ends the list.
    expect([ids(), list.total, list.state]).toEqual([[7, 8], 2, 'more'])
  })

  it('keeps its rows when a reload fails or brings no content, and then asks page 1', async () => {
    const { asked, list, questions, ids } = start()
    await asked[0]!.answer(pageOf([1, 2]))
    // Nothing in the criteria has changed, so the rows may stay on show while page 1 is asked
    // again.
    void list.reload()
    await asked[1]!.answer({ msg: '查询繁忙' })
    expect([ids(), list.state, shownToast.value?.text]).toEqual([[1, 2], 'failed', '查询繁忙'])
    void list.more()
    // The retry is a reload and not a second page, so its answer replaces rows 1 and 2 instead of
    // following them.
    await asked[2]!.answer(pageOf([3]))
    expect([questions(), ids()]).toEqual([['a1', 'a1', 'a1'], [3]])
  })

  it('reloads on news at once when shown, and on its return when covered', async () => {
    const { asked } = start()
    notify('queryParams')
    expect(asked).toHaveLength(2)
    for (const news of ['queryParams', 'other']) {
      $tab.navigateTo('/pages/other')
      await settled()
      const before = asked.length
      notify(news)
      // Two pieces of news while covered must lead to one reload on the return, and "other" to
      // none: first load, news when shown and one return make 3.
      notify(news)
      expect(asked).toHaveLength(before)
      $tab.navigateBack()
      await settled()
    }
    expect(asked).toHaveLength(3)
  })
})

it('news reaches a covered screen', () => {
  const heard = vi.fn()
  onPage(() => onNotify('changed', heard))
  $tab.navigateTo('/pages/other')
  notify('changed')
  expect(heard).toHaveBeenCalledOnce()
})

it('a screen whose code arrives under another one loads anew when it is uncovered', async () => {
  const load = vi.fn(async () => 'record')
  onPage(() => {
    // Covers the page before useLoad is called, as happens when the code of a screen arrives late.
    // The return must still count as a show for a load that never saw its page uncovered.
    $tab.navigateTo('/pages/other')
    useLoad(load, { reloadOnShow: true })
  })
  await settled()
  expect(load).toHaveBeenCalledOnce()
  $tab.navigateBack()
  await settled()
  expect(load).toHaveBeenCalledTimes(2)
})

describe('an action', () => {
  it('is busy from the question to its end, and free again after a failure', async () => {
    const { asked, ask } = byHand<string, void>()
    const pay = useAction(ask, { confirm: '确认付款?', mask: '' })
    void pay.run('first')
    // Busy starts with the dialog, not with the work, so a second tap cannot put up a second
    // question.
    void pay.run('second')
    expect(dialogs.value).toHaveLength(1)
    dialogs.value[0]!.close('confirm')
    await settled()
    void pay.run('third')
    expect([asked.map(({ question }) => question), pay.busy, masks.size]).toEqual([['first'], true, 1])
    await asked[0]!.fail(lost)
    expect([pay.busy, masks.size]).toEqual([false, 0])
  })

  it('asks nothing over another page when its own was left during the check', async () => {
    const { asked, ask } = byHand<void, void>()
    const work = vi.fn()
    const pay = onPage(() => useAction(work, { check: () => ask(), confirm: '确认付款?' }))
    void pay.run()
    // The page goes while the check is still open. The positive answer that follows must not put a
    // dialog over the new page or start the work.
    $tab.reLaunch('/pages/other')
    await asked[0]!.answer()
    expect([dialogs.value, work.mock.calls, pay.busy]).toEqual([[], [], false])
  })

  it('does nothing after a failed check or a no, and hides no fault of the program', async () => {
    const work = vi.fn()
    await useAction(work, { check: () => refuse('请输入金额'), confirm: '?' }).run()
    const asking = useAction(work, { confirm: '?' }).run()
    // Closing the dialog by any way other than "confirm" counts as a no.
    dialogs.value[0]!.close('left')
    await asking
    expect(work).not.toHaveBeenCalled()
    // A refusal or a failed request ends run quietly, but an error in the code itself must reach
    // the caller.
    await expect(useAction(() => JSON.parse('')).run()).rejects.toThrow(SyntaxError)
  })
})

it('an edit form saves nothing before its record is there, and then a copy', async () => {
  const { asked, ask } = byHand<void, { tags: string[] } | null>()
  // Changes the body it receives. If save were given the form itself, the extra tag would appear
  // in the form below.
  const save = vi.fn((body: { tags: string[] }) => body.tags.push('for the back end'))
  const edit = onPage(() => useEditForm({ empty: () => ({ tags: [] as string[] }), load: ask, save }))
  await edit.submit()
  await asked[0]!.fail(lost)
  await edit.submit()
  expect([edit.state, save.mock.calls]).toEqual(['failed', []])

  void edit.reload()
  // A null record leaves the form at its empty value, which counts as loaded and allows saving.
  await asked[1]!.answer(null)
  expect(edit.changed).toBe(false)
  edit.form.tags.push('typed')
  // The second submit starts while the first is running and is ignored.
  await Promise.all([edit.submit(), edit.submit()])
  expect([edit.form, edit.changed, save.mock.calls.length]).toEqual([{ tags: ['typed'] }, true, 1])
})

it('a record shows its newest load, and stays as outdated when a reload fails', async () => {
  const { asked, ask } = byHand<void, string>()
  const record = onPage(() => useLoad(ask))
  // The load on opening is question 0, so this reload is question 1. Its answer arrives first and
  // must not be replaced by the late one.
  const first = record.reload()
  await asked[1]!.answer('new')
  await asked[0]!.answer('old')
  expect([await first, record.fresh]).toEqual([true, true])

  const [superseded, newest] = [record.reload(), record.reload()]
  // Overtaken by question 3, so it is not shown even though the newer one then fails; each reload
  // resolves to false when it brought nothing fresh.
  await asked[2]!.answer('overtaken')
  await asked[3]!.fail(lost)
  expect([await superseded, await newest]).toEqual([false, false])
  expect(record).toMatchObject({ data: 'new', state: 'ready', fresh: false, outdated: true })
})

it('an answer without a record reaches the screen as an empty record', async () => {
  onPage(
    () => useLoad(async (): Promise<{ name?: string } | null> => null),
    (of) =>
      h(
        CarLoadState<{ name?: string } | null>,
        { of },
        { default: ({ record }: { record: object }) => JSON.stringify(record) },
      ),
  )
  await settled()
  expect(document.body.textContent).toBe('{}')
})

it('options follow their parent and drop the answer for a former one', async () => {
  const { asked, ask } = byHand<string, { id: number; name: string }[]>()
  const bank = ref('')
  const cities = onPage(() => useOptions(ask, { value: 'id', text: 'name', parent: () => bank.value }))
  bank.value = 'A'
  bank.value = 'B'
  // Both questions are there without waiting, so options react to each change of the parent at
  // once and not to the last one only.
  expect(asked.map(({ question }) => question)).toEqual(['A', 'B'])
  await asked[1]!.answer([
    { id: 20, name: '苏州' },
    { id: 1, name: '南京' },
  ])
  await asked[0]!.answer([{ id: 9, name: '杭州' }])
  // Keys become strings and keep the order of the answer, 20 before 1; text also finds a key given
  // as a number.
  expect([cities.options.map(({ value }) => value), cities.text(1)]).toEqual([['20', '1'], '南京'])
  bank.value = ''
  expect([cities.options, cities.state]).toEqual([[], 'idle'])

  bank.value = 'C'
  // The question for C is still open, so ensure does not ask a second time.
  void cities.ensure()
  expect([cities.state, asked.length]).toEqual(['loading', 3])
  // Functions, because questions 3 and 4 do not exist yet: each is asked by ensure after the
  // failure or refusal before it.
  const fates = [() => asked[2]!.fail(lost), () => asked[3]!.fail(new RequestFailure('')), () => asked[4]!.answer([])]
  for (const [at, state] of (['failed', 'refused', 'ready'] as const).entries()) {
    await fates[at]!()
    expect(cities.state).toBe(state)
    void cities.ensure()
  }
})

it('an empty tile that is only read opens nothing', () => {
  const open = onPage(
    () => vi.spyOn(usePage(), 'open'),
    () => h(CarUpload, { flag: '108', type: 'list', disabled: true }),
  )
  document.querySelector<HTMLElement>('.tile button')!.click()
  expect(open).not.toHaveBeenCalled()
})

// With no options yet, a chosen key shows "--" and not the invitation to choose; once options are
// there, an unknown key is treated as no choice. Both pickers must agree.
it.each([
  [[], 'pos', '--'],
  [[], '', '请选择'],
  [[{ value: 'pos', label: '展厅POS' }], 'pos', '展厅POS'],
  [[{ value: 'pos', label: '展厅POS' }], 'gone', '请选择'],
])('over the options %j the chosen key "%s" reads %s', (options, key, text) => {
  onPage(
    () => {},
    () =>
      h('div', [h(CarPicker, { _range: options, index: key }), h(CarPickerForm, { range: options, defaultVal: key })]),
  )
  expect([...document.querySelectorAll('.face')].map((face) => face.textContent.trim())).toEqual([text, text])
})
