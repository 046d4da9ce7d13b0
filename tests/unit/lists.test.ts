import { describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { tellOfDoubt } from '@/composables/pageRecords'
import { usePagedList, type PagedListOptions } from '@/composables/usePagedList'
import { useSelection } from '@/composables/useSelection'
import { Reported, shownToast } from '@/platform/messages'
import { notify } from '@/platform/page'
import { $tab } from '@/platform/stack'
import { readList, readRecord } from '@/utils/json'
import { groupsOfFour, maskVin, toCopy } from '@/utils/numbers'
import { post, type PageQuery, type PageResult } from '@/utils/request'
import { byHand, onPage, settled } from '../support/screen'

const lastToast = () => shownToast.value?.text

type Row = { id?: number; state?: string }
type Criteria = { tab: string }

const lost = new Reported('lost')
const pageOf = (...ids: (number | undefined)[]) => ({ content: ids.map((id) => ({ id })), totalElements: 99 })

function start(options: Pick<PagedListOptions<Row, Criteria, unknown, string>, 'withoutRows' | 'news'> = {}) {
  const pages = byHand<Criteria & PageQuery, PageResult<Row>>()
  const sums = byHand<Criteria & PageQuery, string>()
  const criteria = reactive({ tab: 'a' })
  const { list, selection } = onPage(() => {
    const list = usePagedList({
      load: pages.ask,
      totals: sums.ask,
      key: 'id',
      size: 2,
      criteria: () => criteria,
      ...options,
    })
    return { list, selection: useSelection(list) }
  })
  return { pages: pages.asked, sums: sums.asked, criteria, list, selection }
}

describe('totals', () => {
  it('belong to page 1: those of other criteria never show, whether late or followed by a failure', async () => {
    const { pages, sums, criteria, list } = start()
    await sums[0]!.answer('of a')
    await pages[0]!.answer(pageOf(1, 2))
    void list.more()
    expect(list.totals).toBe('of a')

    for (const tab of ['b', 'c']) {
      criteria.tab = tab
      void list.reload()
    }
    await sums[1]!.answer('of b')
    await sums[2]!.fail(lost)
    expect(list.totals).toBeUndefined()
    expect(sums.map(({ question }) => question.tab + question.pageNum)).toEqual(['a1', 'b1', 'c1'])
  })

  it('come with the retry of page 1 when both were lost', async () => {
    const { pages, sums, criteria, list } = start()
    await sums[0]!.fail(lost)
    await pages[0]!.fail(lost)
    criteria.tab = 'typed since'
    void list.more()
    await sums[1]!.answer('of a')
    expect([sums[1]!.question.tab, list.totals]).toEqual(['a', 'of a'])
  })
})

it('one row is replaced in its place, by no other row, no older answer and not over a newer list', async () => {
  const { pages, list, selection } = start()
  const single = byHand<void, PageResult<Row>>()
  await pages[0]!.answer(pageOf(1, 2))
  selection.toggle(list.rows[0]!)
  for (const at of [0, 0, 1]) void list.reloadRow(list.rows[at]!, single.ask)

  await single.asked[1]!.answer({ content: [{ id: 1, state: 'revoked' }], totalElements: 1 })
  await single.asked[0]!.answer({ content: [{ id: 1, state: 'old' }] })
  await single.asked[2]!.answer(pageOf(7))
  expect([list.rows, list.total]).toEqual([[{ id: 1, state: 'revoked' }, { id: 2 }], 99])
  expect(selection.rows).toEqual([{ id: 1, state: 'revoked' }])

  void list.reloadRow(list.rows[0]!, single.ask)
  void list.reload()
  await pages[1]!.answer(pageOf(1))
  await single.asked[3]!.answer({ content: [{ id: 1, state: 'old' }] })
  expect(list.rows).toEqual([{ id: 1 }])
})

const refused = { data: null, msg: '暂无权限' }
const silent = { data: null, msg: '操作成功' }
it.each([
  ['failure', 1, refused, 'failed', '暂无权限'],
  ['failure', 1, { data: { msg: '查询繁忙' }, msg: '暂无权限' }, 'failed', '查询繁忙'],
  ['failure', 1, { data: { msg: '获取成功' }, msg: '操作成功' }, 'failed', '加载失败'],
  ['quiet', 1, refused, 'failed', '暂无权限'],
  ['quiet', 1, silent, 'done', ''],
  ['quiet', 2, silent, 'failed', '加载失败'],
  ['empty', 1, refused, 'failed', '暂无权限'],
  ['empty', 1, silent, 'done', ''],
  ['empty', 2, refused, 'done', ''],
] as const)(
  'without rows, where that is a %s, page %i with %j leaves the list %s and tells "%s"',
  async (withoutRows, pageNum, answer, state, reason) => {
    shownToast.value = undefined
    const answers = [...(pageNum === 2 ? [{ data: pageOf(1, 2) }] : []), answer]
    vi.stubGlobal('fetch', async () => Response.json(answers.shift()))
    const load = (query: PageQuery) => post<PageResult<Row> | null>('/rows', { ...query, more: 1 })
    const list = onPage(() => usePagedList({ load, key: 'id', size: 2, withoutRows }))
    await vi.waitFor(() => expect(list.state).not.toBe('loading'))
    if (pageNum === 2) await list.more()
    expect([list.state, list.reason]).toEqual([state, reason])
    expect([list.rows.length, list.total]).toEqual(pageNum === 2 ? [2, 99] : [0, undefined])
    expect(lastToast()).toBe(withoutRows === 'failure' ? reason : undefined)
  },
)

it.each([0, '0'])('is empty where the back end counts %j rows and sends none', async (totalElements) => {
  const load = async () => ({ content: null, totalElements: totalElements as number })
  const list = onPage(() => usePagedList({ load, key: 'id' }))
  await vi.waitFor(() => expect(list.state).toBe('done'))
  expect(list.total).toBe(0)
})

it('ends with a short page, whatever the total says, and with a page that brings nothing new', async () => {
  const { pages, list } = start()
  const states = []
  for (const ids of [
    [1, 2],
    [3, 4],
    [3, 4],
  ]) {
    await pages.at(-1)!.answer({ ...pageOf(...ids), totalElements: 0 })
    states.push(list.state)
    void list.more()
  }
  expect([states, pages.length]).toEqual([['more', 'more', 'done'], 3])
})

it('after a failed request the loaded pages are read again, under the user, until that succeeds', async () => {
  const { pages, sums, criteria, list, selection } = start()
  await pages[0]!.answer(pageOf(1, 2))
  void list.more()
  await pages[1]!.answer(pageOf(3, 4))
  for (const at of [2, 1]) selection.toggle(list.rows[at]!)
  criteria.tab = 'left in the filter'

  $tab.navigateTo('/pages/other')
  tellOfDoubt()
  await settled()
  expect(pages).toHaveLength(2)
  $tab.navigateBack()
  await settled()
  expect(pages, 'one page after the other').toHaveLength(3)
  await pages[2]!.answer(pageOf(1, 3))
  await pages[3]!.fail(lost)
  $tab.navigateTo('/pages/other')
  await settled()
  $tab.navigateBack()
  await settled()
  await pages[4]!.answer(pageOf(1, 3))
  await pages[5]!.answer(pageOf(4, 5))
  const asked = pages.slice(2).map(({ question }) => question.tab + question.pageNum)
  expect(asked).toEqual(['a1', 'a2', 'a1', 'a2'])
  await sums.at(-1)!.answer('newer')
  expect(list.rows.map(({ id }) => id)).toEqual([1, 3, 4, 5])
  expect([selection.rows, list.state, list.totals]).toEqual([[{ id: 3 }], 'more', 'newer'])
})

it('says nothing when what it reads again by itself fails', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ data: pageOf(1, 2) }))
  const load = (query: PageQuery) => post<PageResult<Row>>('/rows', query)
  const list = onPage(() => usePagedList({ load, totals: load, key: 'id', size: 2 }))
  await vi.waitFor(() => expect(list.state).toBe('more'))

  shownToast.value = undefined
  const fetch = vi.fn(() => Promise.reject(new TypeError()))
  vi.stubGlobal('fetch', fetch)
  tellOfDoubt()
  await settled()
  expect([fetch.mock.calls.length, lastToast(), list.rows.length]).toEqual([2, undefined, 2])
})

it('is outdated from a failed reload of its rows until a page 1 has come, and not for a failed next page', async () => {
  const { pages, criteria, list } = start()
  const after = async (ask: () => unknown, answer?: PageResult<Row>) => {
    void ask()
    await (answer ? pages.at(-1)!.answer(answer) : pages.at(-1)!.fail(lost))
    return list.outdated
  }
  expect(await after(() => {})).toBe(false)
  expect(await after(list.more, pageOf(1, 2))).toBe(false)
  expect(await after(list.more)).toBe(false)
  expect(await after(list.look)).toBe(false)
  expect(await after(list.reload)).toBe(true)
  void list.more()
  expect(list.outdated, 'while it is asked again').toBe(true)
  expect(await after(() => {}, pageOf(3, 4))).toBe(false)
  expect(await after(list.reload)).toBe(true)
  criteria.tab = 'b'
  expect(await after(list.reload)).toBe(false)
})

it('a list can be deaf to news', () => {
  const { pages } = start({ news: false })
  notify('queryParams')
  expect(pages).toHaveLength(1)
})

describe('a selection', () => {
  it('keeps the order of tapping over pages, a failed one too; all means the loaded rows', async () => {
    const { pages, list, selection } = start()
    const ids = () => selection.rows.map(({ id }) => id)
    expect(selection.all).toBe(false)
    await pages[0]!.answer(pageOf(1, 2))
    for (const at of [0, 1, 0, 0]) selection.toggle(list.rows[at]!)
    expect([ids(), selection.all]).toEqual([[2, 1], true])

    void list.more()
    await pages[1]!.fail(lost)
    void list.more()
    await pages[2]!.answer(pageOf(undefined, undefined))
    selection.toggle(list.rows[3]!)
    expect([list.rows.map(selection.has), selection.all]).toEqual([[true, true, false, true], false])

    selection.toggleAll()
    expect(ids()).toEqual([1, 2, undefined, undefined])
    selection.toggleAll()
    expect(ids()).toEqual([])
  })

  it('is emptied by a reload of the same criteria, and holds no row that has left the list', async () => {
    const { pages, list, selection } = start()
    await pages[0]!.answer(pageOf(1, 2))
    selection.toggleAll()
    void list.reload()
    expect(selection.rows).toEqual([])

    selection.toggle(list.rows[0]!)
    await pages[1]!.answer(pageOf(2, 3))
    void list.more()
    await pages[2]!.answer(pageOf(1))
    expect(selection.rows).toEqual([])
  })
})

it.each([
  ['LLY7K2D51L2046718', 6, 'LLY7***046718'],
  ['LLY7K2D51L2046718', 4, 'LLY7***6718'],
  ['LLY7046718', 6, 'LLY7***046718'],
  ['LLY046718', 6, 'LLY046718'],
  ['旧-LLY7K2D51L2046718/2', 6, '旧-LLY7***046718/2'],
  [null, 6, ''],
] as const)('the VIN %s with %i at its end shows as %j', (vin, tail, text) => expect(maskVin(vin, tail)).toBe(text))

it.each([
  ['6222021234567890123', '6222 0212 3456 7890 123'],
  [' 62220 212 ', '6222 0212'],
  ['6222********7890', '6222 **** **** 7890'],
  [undefined, ''],
])('the number %j reads %j', (number, text) => expect(groupsOfFour(number)).toBe(text))

it.each([
  ['6222 0212 3456 789', '622202123456789'],
  ['Autohaus Nord GmbH', 'Autohaus Nord GmbH'],
  ['2026-12-06 10:00:00', '2026-12-06 10:00:00'],
])('%j is copied as %j', (shown, copied) => expect(toCopy(shown)).toBe(copied))

it.each([
  ['{"a":1}', { a: 1 }, []],
  ['[1]', undefined, [1]],
  [{ a: 1 }, { a: 1 }, []],
  ['{"a":', undefined, []],
  ['null', undefined, []],
  ['"text"', undefined, []],
  [undefined, undefined, []],
])('%j is the record %j and the list %j', (given, record, list) => {
  expect([readRecord(given), readList(given)]).toEqual([record, list])
})
