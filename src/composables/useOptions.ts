import { computed, reactive } from 'vue'
import type { Option } from '@/codes/codeTable'
import type { Id } from '@/utils/request'
import { useLoad } from './useLoad'

type Field<T> = keyof T | ((row: T) => unknown)

/** `idle`: the parent is empty. `failed`: there is no connection. `refused`: the back end didn't give them. */
export type OptionsState = 'idle' | 'loading' | 'failed' | 'refused' | 'ready'

/** What a picker's sheet needs to know of options that aren't there. */
export interface OptionsSource {
  readonly state: OptionsState
  /** Why they didn't come, where the back end has said it. */
  readonly reason?: string
  reload(): unknown
}

let tapped: OptionsSource | undefined

/** Called during the tap on a picker, it makes that picker's sheet show how these options stand. */
export const feedsTappedPicker = (source: OptionsSource) => void (tapped = source)

/** The options that `tap` asked for. So a picker needs no wiring but the `ensure` on its click. */
export function optionsAskedBy(tap: () => void): OptionsSource | undefined {
  tapped = undefined
  tap()
  return tapped
}

/**
 * Choices that come from the back end, in its order and with their ids as text.
 * With a `parent` they are emptied and asked anew whenever it changes, and not asked while it is empty.
 */
export function useOptions<T, Parent = undefined>(
  load: (parent: NonNullable<Parent>) => Promise<T[] | null | undefined>,
  fields: { value: Field<T>; text: Field<T>; parent?: () => Parent },
) {
  const idle = () => !!fields.parent && (fields.parent() ?? '') === ''
  const rows = useLoad(async () => (idle() ? [] : load(fields.parent?.() as NonNullable<Parent>)), {
    subject: fields.parent,
  })

  const read = (row: T, field: Field<T>) => (typeof field === 'function' ? field(row) : row[field]) ?? ''
  const options = computed<(Option & { /** As the back end wrote it. */ id: Id; row: T })[]>(() =>
    (rows.data ?? []).map((row) => ({
      value: String(read(row, fields.value)),
      label: String(read(row, fields.text)),
      id: read(row, fields.value) as Id,
      row,
    })),
  )

  const answered = () => (rows.fresh ? 'ready' : rows.offline ? 'failed' : 'refused')
  const state = computed((): OptionsState => (idle() ? 'idle' : rows.asking ? 'loading' : answered()))

  const source = reactive({
    options,
    state,
    reason: computed(() => rows.reason),
    text: (id: string | number | null | undefined) =>
      options.value.find((option) => option.value === String(id))?.label ?? '',
    /** Tells whether the newest question was answered. */
    reload: rows.reload,
    /** For the tap on the field: asks again when the last question brought nothing. */
    async ensure(): Promise<void> {
      feedsTappedPicker(source)
      if (!options.value.length && !rows.asking) await rows.reload()
    },
  })
  return source
}
