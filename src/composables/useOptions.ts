import { reactive, shallowRef, watch } from 'vue'
import type { Option } from '@/codes/codeTable'
import { ignoreReported } from '@/platform/messages'
import type { Id } from '@/utils/request'

type Field<T> = keyof T | ((row: T) => unknown)

/**
 * Choices that come from the back end, in its order and with their ids as text.
 * With a `parent` they are emptied and asked anew whenever it changes, and not asked while it is empty.
 */
export function useOptions<T, Parent = undefined>(
  load: (parent: NonNullable<Parent>) => Promise<T[] | null | undefined>,
  fields: { value: Field<T>; text: Field<T>; parent?: () => Parent },
) {
  const options = shallowRef<(Option & { /** As the back end wrote it. */ id: Id; row: T })[]>([])
  const read = (row: T, field: Field<T>) => (typeof field === 'function' ? field(row) : row[field]) ?? ''
  let newest = 0

  async function reload() {
    const mine = ++newest
    const parent = fields.parent?.()
    if (fields.parent && (parent ?? '') === '') return
    try {
      const rows = await load(parent as NonNullable<Parent>)
      if (mine !== newest) return
      options.value = (rows ?? []).map((row) => ({
        value: String(read(row, fields.value)),
        label: String(read(row, fields.text)),
        id: read(row, fields.value) as Id,
        row,
      }))
    } catch (error) {
      ignoreReported(error)
    }
  }

  watch(
    () => fields.parent?.(),
    () => {
      options.value = []
      void reload()
    },
    { immediate: true, flush: 'sync' },
  )

  return reactive({
    options,
    text: (id: string | number | null | undefined) =>
      options.value.find((option) => option.value === String(id))?.label ?? '',
    reload,
    /** For the tap on the field: asks again when the last question brought nothing. */
    ensure: async () => void (options.value.length || (await reload())),
  })
}
