import { computed, isRef, unref, type MaybeRef } from 'vue'
import { usePage } from '@/platform/page'
import { filesOf, withFiles, type FileSlot, type StoredFile } from '@/utils/files/attachments'

/** The opener's groups: as a ref, through which it sees each change, or as a list that is only looked at. */
export function useGivenGroups(fileType: () => string) {
  const { given } = usePage<never, MaybeRef<FileSlot[] | null | undefined>>()
  const groups = computed<FileSlot[]>({
    get: () => unref(given) ?? [],
    set: (changed) => isRef(given) && (given.value = changed),
  })

  /** Those of `fileType`. */
  const files = computed<StoredFile[]>({
    get: () => filesOf(groups.value, fileType()),
    set: (changed) => (groups.value = withFiles(groups.value, fileType(), changed)),
  })

  return { groups, files }
}
