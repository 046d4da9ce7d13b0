import { reactive, ref, shallowRef, type Ref } from 'vue'
import { ignoreReported, Reported, shownToast, toast } from '@/platform/messages'
import { onNotify, onPullDownRefresh, onReachBottom, onShow, usePage } from '@/platform/page'
import { isFilled } from '@/utils/blanks'
import { copyOf } from '@/utils/copy'
import { HEARS_MSG, quietly, refusalOf, underToast, type PageQuery, type PageResult } from '@/utils/request'
import { IN_DOUBT } from './pageRecords'

/** `more`: a further page can be asked. */
type ListState = 'loading' | 'more' | 'done' | 'failed'

export interface PagedListOptions<T, Criteria, Answer, Totals> {
  load(query: Criteria & PageQuery): Promise<(PageResult<T> & Answer) | null | undefined>
  key: keyof T | ((row: T) => unknown)
  size?: number
  /** Everything that decides which rows come, the tab too. Read at each `reload`, never in between. */
  criteria?: () => Criteria
  /** Sums over all pages, asked beside page 1 and with its query. */
  totals?(query: Criteria & PageQuery): Promise<Totals | null | undefined>
  /**
   * What an answer without `content` is. `failure`, the default, also tells its reason in a toast; `empty` is a page of
   * no rows; `quiet` is empty as page 1, and as a later page can be asked again. Whichever it is, a page 1 with a reason
   * shows that in place of the rows.
   */
  withoutRows?: 'failure' | 'quiet' | 'empty'
  reloadOnShow?: boolean
  /** The news that makes the list reload; `false` for none. */
  news?: string | false
}

export interface PagedList<T, Answer = unknown, Totals = unknown, Criteria = unknown> {
  rows: T[]
  /** Unknown until the first answer. */
  total: number | undefined
  /** The newest answer, for sums that come with a page. */
  answer: Answer | undefined
  /** Unknown until they are answered for these criteria. */
  totals: Totals | undefined
  /**
   * Those of page 1. Whatever the head shows as chosen is read from here: what was typed or left in a filter since then
   * waits for the next reload. Each reload makes it another object, so watching it tells of each.
   */
  criteria: Criteria
  state: ListState
  /** Why the failed page was refused; empty for a lost connection. */
  reason: string
  /** The rows are those of a former page 1, as the last reload has failed. */
  outdated: boolean
  keyOf(row: T): string | undefined
  reload(): Promise<void>
  /** Asks the loaded pages anew, under the user: place, criteria and selection stay. A covered list waits for its return. */
  look(): unknown
  /** Puts the answer's row of the same key in this row's place; all else stays. Rejects when `load` does. */
  reloadRow(row: T, load: () => Promise<PageResult<T> | null | undefined>): Promise<void>
  /** The next page; after a failure, the one that failed. */
  more(): Promise<void>
}

/** The text of a success tells nobody why there are no rows. */
const isReason = (text?: string | null) => !!text && !/^([^不未没]{0,4}成功|success|ok)[!！。.]?$/i.test(text)

/** A list that loads page by page, and reloads on a pull and on news. Draw it with `car-paged-list`. */
export function usePagedList<T, Criteria extends object = object, Answer = unknown, Totals = unknown>(
  options: PagedListOptions<T, Criteria, Answer, Totals>,
) {
  const { size = 10, key, withoutRows = 'failure', news = 'queryParams' } = options
  const page = usePage()
  const rows = ref([]) as Ref<T[]>
  const total = ref<number>()
  const answer = shallowRef<Answer>()
  const totals = shallowRef<Totals>()
  const criteria = shallowRef<Criteria>()
  const state = ref<ListState>('loading')
  const reason = ref('')
  const outdated = ref(false)

  /** The query under way: the number of pages that it has received, and whether its totals are here or coming. */
  let query = { pages: 0, summed: false }
  const queryOf = (pageNum: number) => ({ ...criteria.value!, pageNum, pageSize: size })

  function keyOf(row: T) {
    return String((typeof key === 'function' ? key(row) : row[key]) ?? '') || undefined
  }

  function withoutRepeats(all: T[]) {
    const seen = new Set<string>()
    return all.filter((row) => {
      const id = keyOf(row)
      return !id || (!seen.has(id) && seen.add(id))
    })
  }

  const totalOf = (result: PageResult<T> | null | undefined) =>
    isFilled(result?.totalElements) ? Number(result?.totalElements) : undefined

  function contentOf(result: PageResult<T> | null | undefined, msg?: string) {
    if (result?.content) return result.content
    if (totalOf(result) === 0) return []
    const why = [result?.msg, msg].find(isReason)
    const fails = withoutRows === 'failure'
    // As any failure of a list, it covers no toast that stands.
    if (fails && !shownToast.value) toast(why || '加载失败')
    if (fails || (query.pages ? withoutRows === 'quiet' : why)) throw new Reported(why || '加载失败')
    return []
  }

  async function askTotals() {
    const mine = query
    mine.summed = true
    try {
      const result = await options.totals?.(queryOf(1))
      if (mine === query && result) totals.value = result
    } catch (error) {
      mine.summed = false
      ignoreReported(error)
    }
  }

  async function ask() {
    const mine = query
    state.value = 'loading'
    // The 重试 of page 1 also brings totals that were lost with it.
    if (!mine.pages && !mine.summed) void underToast(askTotals)
    try {
      let msg: string | undefined
      const asked = { ...queryOf(mine.pages + 1), [HEARS_MSG]: (text?: string) => (msg = text) }
      const result = await underToast(() => options.load(asked))
      if (mine !== query) return
      const content = contentOf(result, msg)
      const former = mine.pages ? rows.value : []
      rows.value = withoutRepeats([...former, ...content])
      total.value = totalOf(result) ?? (mine.pages ? total.value : undefined)
      answer.value = result ?? undefined
      if (!mine.pages++) outdated.value = false
      // A total may be wrong, so only a short page is the last; and one without a new row, or it would come for ever.
      state.value = content.length < size || rows.value.length === former.length ? 'done' : 'more'
    } catch (error) {
      if (mine === query) {
        state.value = 'failed'
        reason.value = refusalOf(error)
        outdated.value ||= !mine.pages && !!rows.value.length
      }
      ignoreReported(error)
    }
  }

  /** What a covered list does on its return. */
  let due: (() => Promise<void>) | undefined
  /** By key, the newest question about a single row. Only its answer counts. */
  const rowQuestions = new Map<string, unknown>()

  function reload() {
    const next = copyOf(options.criteria?.() ?? ({} as Criteria))
    // Rows of the same criteria stay until their successors are there; those of others go at once.
    if (criteria.value && JSON.stringify(next) !== JSON.stringify(criteria.value)) {
      rows.value = []
      outdated.value = false
      total.value = answer.value = totals.value = undefined
      page.scrollToTop()
    }
    due = undefined
    rowQuestions.clear()
    query = { pages: 0, summed: false }
    criteria.value = next
    return ask()
  }

  /** Nobody has asked for it, so it goes page by page, and fails without a word. */
  async function readAgain(): Promise<void> {
    due = undefined
    const mine = query
    if (!mine.pages) return state.value === 'failed' ? quietly(ask) : reload()
    void quietly(askTotals)
    try {
      const answers: (PageResult<T> & Answer)[] = []
      while (answers.length < mine.pages) {
        const next = await quietly(() => options.load(queryOf(answers.length + 1)))
        if (mine !== query) return
        if (!next?.content && withoutRows === 'failure' && totalOf(next) !== 0) throw new Reported()
        if (!next?.content) return await reload()
        answers.push(next)
      }
      const last = answers.at(-1)!
      rowQuestions.clear()
      rows.value = withoutRepeats(answers.flatMap(({ content }) => content!))
      total.value = totalOf(answers[0]) ?? total.value
      answer.value = last
      if (state.value !== 'loading') state.value = last.content!.length < size ? 'done' : 'more'
    } catch (error) {
      if (mine === query) due ??= readAgain
      ignoreReported(error)
    }
  }
  const look = () => (page.shown ? readAgain() : void (due ??= readAgain))

  async function reloadRow(row: T, load: () => Promise<PageResult<T> | null | undefined>) {
    const id = keyOf(row)
    if (!id) return
    const question = load()
    rowQuestions.set(id, question)
    const fresh = (await question)?.content?.find((other) => keyOf(other) === id)
    if (!fresh || rowQuestions.get(id) !== question) return
    rows.value = rows.value.map((old) => (keyOf(old) === id ? fresh : old))
  }

  async function more() {
    if (state.value === 'more' || state.value === 'failed') await ask()
  }

  if (news) onNotify(news, () => (page.shown ? reload() : (due = reload)))
  onNotify(IN_DOUBT, look)
  onShow(({ first }) => (options.reloadOnShow && !first ? reload() : due?.()))
  onPullDownRefresh(reload)
  onReachBottom(more)
  void reload()

  const list = reactive({
    rows,
    total,
    answer,
    totals,
    criteria,
    state,
    reason,
    outdated,
    keyOf,
    reload,
    look,
    reloadRow,
    more,
  })
  return list as PagedList<T, Answer, Totals, Criteria>
}
