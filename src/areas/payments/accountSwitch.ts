import { computed, nextTick, reactive } from 'vue'
import { switchQry } from '@/api/lookups'
import { lookAt, told } from '@/composables/pageRecords'
import { useLoad } from '@/composables/useLoad'

/** Whether the company wants the account named that it pays from or into. Who may not ask that names none. */
export function useAccountSwitch() {
  const answer = useLoad(switchQry)
  return reactive({
    on: computed(() => answer.data?.switchFlag === 'Y'),
    /** For a submit, which gives an answer on its way the time of a look. */
    async learn() {
      if (answer.asking || answer.offline) await told(() => lookAt(answer))
      await nextTick()
    },
  })
}
