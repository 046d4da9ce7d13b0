import { computed, isRef, reactive, type MaybeRef } from 'vue'
import { usePage } from '@/platform/page'
import { filesOf, withFiles, type FileSlot, type StoredFile } from '@/utils/files/attachments'

/** The opener's groups, given as its list or as a ref to it. The opener sees each change. */
export function useGivenGroups(fileType: () => string) {
  const { given } = usePage<never, MaybeRef<FileSlot[] | null | undefined>>()
  const list = reactive(Array.isArray(given) ? given : [])

  const groups = computed<FileSlot[]>({
    get: () => (isRef(given) ? (given.value ?? []) : list),
    set(changed) {
      if (isRef(given)) given.value = changed
      else list.splice(0, list.length, ...changed)
    },
  })

  /** Those of `fileType`. */
  const files = computed<StoredFile[]>({
    get: () => filesOf(groups.value, fileType()),
    set: (changed) => (groups.value = withFiles(groups.value, fileType(), changed)),
  })

  return { groups, files }
}
