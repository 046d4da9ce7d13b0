import { onScopeDispose, ref } from 'vue'

/** The present in milliseconds, anew every second, for a countdown. */
export function useNow() {
  const now = ref(Date.now())
  const timer = setInterval(() => (now.value = Date.now()), 1000)
  onScopeDispose(() => clearInterval(timer))
  return now
}
