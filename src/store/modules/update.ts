/*
 * Holds the version on offer and whether its prompt is open; one call sets both, the version
 * first.
 */
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import type { VersionCheck } from '@/api/session'

/** The newer version that the update prompt offers. */
export const useUpdateStore = defineStore('update', () => {
  // Shallow, so only replacing the whole version is noticed, not a change inside it.
  const offered = shallowRef<VersionCheck>()
  const open = ref(false)

  function offer(version: VersionCheck) {
    offered.value = version
    open.value = true
  }

  return { offered, open, offer }
})
