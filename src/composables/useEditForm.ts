import { computed, reactive, ref, watch, type Ref } from 'vue'
import { copyOf } from '@/utils/copy'
import { useAction, type ActionOptions } from './useAction'
import { useLoad } from './useLoad'

export interface EditFormOptions<T> extends ActionOptions<[form: T]> {
  /** The form without a record; a loaded record is laid over it. */
  empty: () => T
  load?: () => Promise<Partial<T> | null | undefined>
  /** Gets a copy of the form, and holds everything that follows: the request, the message, the way back. */
  save: (body: T) => unknown
}

/** A form over a record. Draw it in `car-load-state`, so that nothing is typed before the record is there. */
export function useEditForm<T extends object>(options: EditFormOptions<T>) {
  const form = ref(options.empty()) as Ref<T>
  const saved = ref(JSON.stringify(form.value))

  const record = useLoad(async () => ({ ...options.empty(), ...copyOf(await options.load?.()) }))
  watch(
    () => record.data,
    (data) => {
      form.value = data as T
      saved.value = JSON.stringify(data)
    },
    { flush: 'sync' },
  )

  const saving = useAction(options.save, options)

  return reactive({
    form,
    state: computed(() => (saving.busy ? 'saving' : record.state)),
    busy: computed(() => saving.busy),
    /** Something was typed since the load. */
    changed: computed(() => JSON.stringify(form.value) !== saved.value),
    reload: record.reload,
    async submit() {
      if (record.state === 'ready') await saving.run(copyOf(form.value))
    },
  })
}
