import { computed, ref } from 'vue'
import { Reported } from '@/platform/messages'

/** The messages under a form's fields. They show from the first `check` on, and go as the fields are mended. */
export function useFaults<Faults extends Record<string, string | undefined>>(find: () => Faults) {
  const checked = ref(false)
  const faults = computed((): Partial<Faults> => (checked.value ? find() : {}))

  function check() {
    checked.value = true
    const first = Object.values(faults.value).find(Boolean)
    if (first) throw new Reported(first)
  }

  return { faults, check }
}
