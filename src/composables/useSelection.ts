import { computed, reactive, shallowRef, watch } from 'vue'
import type { PagedList } from './usePagedList'

interface Selection<T> {
  /** In the order of tapping, each as the list shows it now. */
  readonly rows: T[]
  /** Every loaded row is chosen, and there is one. */
  readonly all: boolean
  has(row: T): boolean
  toggle(row: T): void
  /** All loaded rows in the list's order; none, when all are chosen. */
  toggleAll(): void
  clear(): void
}

/** Rows chosen from a list. They stay chosen over further pages, and every reload starts with none. */
export function useSelection<T>(list: Pick<PagedList<T>, 'rows' | 'criteria' | 'keyOf'>) {
  const idOf = (row: T) => list.keyOf(row) ?? row
  const ids = shallowRef<unknown[]>([])
  const loaded = computed(() => new Map<unknown, T>(list.rows.map((row) => [idOf(row), row])))

  const rows = computed(() => ids.value.map((id) => loaded.value.get(id)!))
  const all = computed(() => ids.value.length > 0 && ids.value.length === loaded.value.size)
  const has = (row: T) => ids.value.includes(idOf(row))
  const keep = (next: unknown[]) => void (ids.value = next.filter((id) => loaded.value.has(id)))
  const clear = () => keep([])
  const toggle = (row: T) => keep(has(row) ? ids.value.filter((id) => id !== idOf(row)) : [...ids.value, idOf(row)])
  const toggleAll = () => keep(all.value ? [] : [...loaded.value.keys()])

  watch(() => list.criteria, clear, { flush: 'sync' })
  // Old rows stand until a reload is answered: one that is tapped meanwhile may not come again.
  watch(loaded, () => keep(ids.value), { flush: 'sync' })

  return reactive({ rows, all, has, toggle, toggleAll, clear }) as Selection<T>
}
