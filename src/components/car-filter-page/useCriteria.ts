import { ref, type Ref } from 'vue'
import { usePage } from '@/platform/page'
import { copyOf } from '@/utils/copy'

/**
 * What a filter screen edits: its opener's criteria. The way back without 确定 drops the edits, unless they `wait`:
 * those stand in the opener's own record at once, and count from its next load.
 */
export function useCriteria<Criteria extends object>(empty: () => Criteria, { wait = false } = {}) {
  const { given } = usePage<never, Criteria>()
  return ref(wait && given ? given : { ...empty(), ...copyOf(given) }) as Ref<Criteria>
}
