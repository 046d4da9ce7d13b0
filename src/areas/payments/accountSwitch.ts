import { computed, nextTick, reactive } from 'vue'
import { switchQry } from '@/api/lookups'
import { lookAt, told } from '@/composables/pageRecords'
import { useLoad } from '@/composables/useLoad'

/** Whether the company wants the account named that it pays from or into. Off where it isn't told. */
export function useAccountSwitch() {
  const answer = useLoad(switchQry)
  return reactive({
    on: computed(() => answer.data?.switchFlag === 'Y'),
    /** For a submit: asks again if it isn't told. */
    async learn() {
      if (!answer.fresh) await told(() => lookAt(answer))
      await nextTick()
    },
  })
}
