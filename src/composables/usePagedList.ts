import { reactive, ref, shallowRef, type Ref } from 'vue'
import { ignoreReported, refuse } from '@/platform/messages'
import { onNotify, onPullDownRefresh, onReachBottom, onShow, usePage } from '@/platform/page'
import { copyOf } from '@/utils/copy'
import type { PageQuery, PageResult } from '@/utils/request'

/** `more`: a further page can be asked. */
export type ListState = 'loading' | 'more' | 'done' | 'failed'

export interface PagedListOptions<T, Criteria, Answer> {
  load(query: Criteria & PageQuery): Promise<(PageResult<T> & Answer) | null | undefined>
  key: keyof T | ((row: T) => unknown)
  size?: number
  /** Everything that decides which rows come, the tab too. Read at each `reload`, never in between. */
  criteria?: () => Criteria
  reloadOnShow?: boolean
  /** The news that makes the list reload. */
  news?: string
}

export interface PagedList<T, Answer = unknown> {
  rows: T[]
  /** Unknown until the first answer. */
  total: number | undefined
  /** The newest answer, for sums that come with a page. */
  answer: Answer | undefined
  state: ListState
  keyOf(row: T): string | undefined
  reload(): Promise<void>
  /** The next page; after a failure, the one that failed. */
  more(): Promise<void>
}

/** A list that loads page by page, and reloads on a pull and on news. Draw it with `car-paged-list`. */
export function usePagedList<T, Criteria extends object = object, Answer = unknown>(
  options: PagedListOptions<T, Criteria, Answer>,
) {
  const { size = 10, key } = options
  const page = usePage()
  const rows = ref([]) as Ref<T[]>
  const total = ref<number>()
  const answer = shallowRef<Answer>()
  const state = ref<ListState>('loading')

  /** The query under way: its criteria, and the number of pages that it has received. */
  let query: { criteria: Criteria; pages: number } | undefined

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

  async function ask() {
    const mine = query!
    state.value = 'loading'
    try {
      const result = await options.load({ ...mine.criteria, pageNum: mine.pages + 1, pageSize: size })
      if (mine !== query) return
      const content = result?.content ?? (result?.totalElements === 0 ? [] : refuse(result?.msg || '加载失败'))
      rows.value = withoutRepeats(mine.pages ? [...rows.value, ...content] : content)
      total.value = result?.totalElements ?? undefined
      answer.value = result ?? undefined
      mine.pages++
      state.value = content.length < size || mine.pages * size >= (total.value ?? Infinity) ? 'done' : 'more'
    } catch (error) {
      if (mine === query) state.value = 'failed'
      ignoreReported(error)
    }
  }

  let stale = false

  function reload() {
    const criteria = copyOf(options.criteria?.() ?? ({} as Criteria))
    // Rows of the same criteria stay until their successors are there; those of others go at once.
    if (query && JSON.stringify(criteria) !== JSON.stringify(query.criteria)) {
      rows.value = []
      total.value = answer.value = undefined
      page.scrollToTop()
    }
    stale = false
    query = { criteria, pages: 0 }
    return ask()
  }

  async function more() {
    if (state.value === 'more' || state.value === 'failed') await ask()
  }

  onNotify(options.news ?? 'queryParams', () => (page.shown ? reload() : (stale = true)))
  onShow(({ first }) => (stale || (options.reloadOnShow && !first)) && reload())
  onPullDownRefresh(reload)
  onReachBottom(more)
  void reload()

  return reactive({ rows, total, answer, state, keyOf, reload, more }) as PagedList<T, Answer>
}
