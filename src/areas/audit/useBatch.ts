import { watch } from 'vue'
import { ordAuditTaskList } from '@/api/audit/tasks'
import { useSelection } from '@/composables/useSelection'
import { ignoreReported } from '@/platform/messages'
import { onNotify, onShow, usePage } from '@/platform/page'
import { BATCH_DECIDED } from './decisions'
import { TASKS_A_PAGE, useTaskSearch } from './useTaskSearch'

/**
 * The tasks in progress, and those chosen of them. A batch that went through starts both afresh. Other news, such as
 * that of a failed decision, must not cost the user the selection: the loaded pages are read again under it.
 */
export function useBatch() {
  const page = usePage()
  const search = useTaskSearch(() => 'P', BATCH_DECIDED)
  const { list } = search
  const selection = useSelection(list)

  let inDoubt = false
  function startAfresh() {
    inDoubt = false
    page.scrollToTop()
  }
  watch(() => list.criteria, startAfresh, { flush: 'sync' })
  // Or the decided tasks could be chosen again while the reload is slow, or has failed.
  onNotify(BATCH_DECIDED, () => (list.rows = []))

  async function readAgain(): Promise<void> {
    if (!inDoubt || !page.shown) return
    if (!selection.rows.length) return list.reload()
    const { rows, criteria } = list
    const pages = await Promise.all(
      Array.from({ length: Math.ceil(rows.length / TASKS_A_PAGE) }, (_, at) =>
        ordAuditTaskList({ ...criteria, pageNum: at + 1, pageSize: TASKS_A_PAGE }),
      ),
    )
    // A further page or a reload came in between.
    if (rows !== list.rows || criteria !== list.criteria) return readAgain()
    if (!pages[0]?.content) return list.reload()
    inDoubt = false
    const fresh = pages.flatMap((answer) => answer?.content ?? [])
    list.rows = [...new Map(fresh.map((row) => [list.keyOf(row) ?? row, row])).values()]
  }

  const lookAgain = () => readAgain().catch(ignoreReported)
  onShow(lookAgain)
  onNotify('queryParams', () => {
    inDoubt = true
    void lookAgain()
  })

  return { search, selection }
}
