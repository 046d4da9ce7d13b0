import { reactive, ref, shallowRef, type Ref } from 'vue'
import { ignoreReported, refuse, Reported } from '@/platform/messages'
import { onNotify, onPullDownRefresh, onReachBottom, onShow, usePage } from '@/platform/page'
import { copyOf } from '@/utils/copy'
import { refusalOf, type PageQuery, type PageResult } from '@/utils/request'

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
   * What an answer without `content` is. `failure`, the default, shows its `msg`; `empty` is a page of no rows;
   * `quiet` is empty as page 1, and as a later page can be asked again, without a message.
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
  /** Those of page 1. Every reload makes it another object, so watching it tells of each. */
  criteria: Criteria
  state: ListState
  /** Why the failed page was refused; empty for a lost connection. */
  reason: string
  keyOf(row: T): string | undefined
  reload(): Promise<void>
  /** Puts the answer's row of the same key in this row's place; all else stays. Rejects when `load` does. */
  reloadRow(row: T, load: () => Promise<PageResult<T> | null | undefined>): Promise<void>
  /** The next page; after a failure, the one that failed. */
  more(): Promise<void>
}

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

  function contentOf(result: PageResult<T> | null | undefined) {
    if (result?.content) return result.content
    if (result?.totalElements === 0 || withoutRows === 'empty') return []
    if (withoutRows === 'failure') refuse(result?.msg || '加载失败')
    if (query.pages) throw new Reported('加载失败')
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
    if (!mine.pages && !mine.summed) void askTotals()
    try {
      const result = await options.load(queryOf(mine.pages + 1))
      if (mine !== query) return
      const content = contentOf(result)
      rows.value = withoutRepeats(mine.pages ? [...rows.value, ...content] : content)
      total.value = result?.totalElements ?? (mine.pages ? total.value : undefined)
      answer.value = result ?? undefined
      mine.pages++
      state.value = content.length < size || mine.pages * size >= (total.value ?? Infinity) ? 'done' : 'more'
    } catch (error) {
      if (mine === query) {
        state.value = 'failed'
        reason.value = refusalOf(error)
      }
      ignoreReported(error)
    }
  }

  let stale = false
  /** By key, the newest question about a single row. Only its answer counts. */
  const rowQuestions = new Map<string, unknown>()

  function reload() {
    const next = copyOf(options.criteria?.() ?? ({} as Criteria))
    // Rows of the same criteria stay until their successors are there; those of others go at once.
    if (criteria.value && JSON.stringify(next) !== JSON.stringify(criteria.value)) {
      rows.value = []
      total.value = answer.value = totals.value = undefined
      page.scrollToTop()
    }
    stale = false
    rowQuestions.clear()
    query = { pages: 0, summed: false }
    criteria.value = next
    return ask()
  }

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

  if (news) onNotify(news, () => (page.shown ? reload() : (stale = true)))
  onShow(({ first }) => (stale || (options.reloadOnShow && !first)) && reload())
  onPullDownRefresh(reload)
  onReachBottom(more)
  void reload()

  const list = reactive({ rows, total, answer, totals, criteria, state, reason, keyOf, reload, reloadRow, more })
  return list as PagedList<T, Answer, Totals, Criteria>
}
