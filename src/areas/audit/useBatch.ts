import { watch } from 'vue'
import { useSelection } from '@/composables/useSelection'
import { onNotify, usePage } from '@/platform/page'
import { BATCH_DECIDED } from './decisions'
import { useTaskSearch } from './useTaskSearch'

/** The tasks in progress, and those chosen of them. Only a batch that went through starts both afresh. */
export function useBatch() {
  const page = usePage()
  const search = useTaskSearch(() => 'P', BATCH_DECIDED)
  const { list } = search
  const selection = useSelection(list)

  watch(() => list.criteria, page.scrollToTop, { flush: 'sync' })
  // Or the decided tasks could be chosen again while the reload is slow, or has failed.
  onNotify(BATCH_DECIDED, () => (list.rows = []))
  onNotify('queryParams', list.look)

  return { search, selection }
}
