import { computed, nextTick, reactive } from 'vue'
import { switchQry } from '@/api/lookups'
import { useLoad } from '@/composables/useLoad'
import { Reported } from '@/platform/messages'

/** Whether the company wants the account named that it pays from or into. Who may not ask that names none. */
export function useAccountSwitch() {
  const answer = useLoad(switchQry)
  return reactive({
    on: computed(() => answer.data?.switchFlag === 'Y'),
    /** For a submit: a slow or lost answer must not let through what it would have forbidden. */
    async learn() {
      if ((answer.asking || answer.offline) && !(await answer.reload()) && answer.offline) throw new Reported()
      await nextTick()
    },
  })
}
