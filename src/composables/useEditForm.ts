import { computed, reactive, ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import { copyOf } from '@/utils/copy'
import { useAction, type ActionOptions, type Recheck } from './useAction'
import { useLoad, type LoadOptions } from './useLoad'

export interface EditFormOptions<T, R = T>
  extends LoadOptions, Pick<ActionOptions<[body: T]>, 'check' | 'confirm' | 'mask'> {
  /** The form without a record; a loaded record is laid over it. */
  empty: () => T
  load?: () => Promise<Partial<T> | null | undefined>
  /** Gets a copy of the form, and holds everything that follows: the request, the message, the way back. */
  save: (body: T) => unknown
  /** As `save`, for `saveDraft`: without checks and question. */
  draft?: (body: T) => unknown
  /** Without a `record` it looks at the form's own, as it was loaded. */
  recheck?: Omit<Recheck<R>, 'record'> & Partial<Pick<Recheck<R>, 'record'>>
  /** What was typed outlives a new answer only while this holds. */
  keepWhile?: (loaded: T, former: T) => boolean
}

/** What draws a piece of the form and has a say in sending it. */
export interface FormPart<T> {
  /** Stops a submit with a `Reported` error. */
  check?(): unknown
  /** Turns the copy of the form into what is sent. */
  prepare?(body: T): T
}

const same = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)
const pick = <T extends object>(record: T, wanted: (key: string) => boolean) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => wanted(key))) as Partial<T>

/** The loaded record, with the keys in which `form` differs from `untyped`. */
function withTyped<T extends object>(loaded: T, form: T, untyped: T) {
  const merged = copyOf(loaded)
  for (const key of Object.keys({ ...untyped, ...form }) as (keyof T)[]) {
    // An equal list stays the same object: a photo screen may be working on it.
    if (!same(form[key], untyped[key]) || same(form[key], loaded[key])) merged[key] = form[key]
    if (merged[key] === undefined) delete merged[key]
  }
  return merged
}

/** A form over a record. Draw it in `car-load-state`, so that nothing is typed before the record is there. */
export function useEditForm<T extends object, R = T>(options: EditFormOptions<T, R>) {
  const form = ref(options.empty()) as Ref<T>
  const record = useLoad(async (): Promise<T> => ({ ...options.empty(), ...copyOf(await options.load?.()) }), options)

  /** What differs from this counts as typed, and outlives the next answer. */
  let untyped = options.empty()
  const presets = shallowRef<Partial<T>>({})
  const isTyped = (key: string) => !same(form.value[key as keyof T], untyped[key as keyof T])
  watch(
    () => record.data,
    (loaded, former) => {
      const keeps = loaded && former && (options.keepWhile?.(loaded, former) ?? true)
      // A default that the user has taken out is remembered, or it would be written again.
      presets.value = keeps ? pick(presets.value, isTyped) : {}
      form.value = keeps ? withTyped(loaded, form.value, untyped) : copyOf(loaded ?? options.empty())
      if (loaded) untyped = { ...loaded, ...presets.value }
    },
    { flush: 'sync' },
  )

  const parts = new Set<FormPart<T>>()
  /** One that is hidden during the look of `recheck`, as by another tab, still has its say. */
  let partsAtTap: FormPart<T>[] = []
  const involved = () => [...new Set([...partsAtTap, ...parts])]
  const prepared = () => involved().reduce((made, part) => part.prepare?.(made) ?? made, copyOf(form.value))

  /** Taken once: what is sent is what was checked and asked about. */
  let body: T
  let subject: string
  const saving = useAction(() => record.subject === subject && options.save(body), {
    mask: options.mask,
    recheck: options.recheck && ({ record, ...options.recheck } as Recheck<R>),
    async check() {
      for (const part of involved()) await part.check?.()
      body = prepared()
      await options.check?.(body)
    },
    confirm: () => (typeof options.confirm === 'function' ? options.confirm(body) : options.confirm),
  })
  const drafting = useAction(() => options.draft?.(prepared()), { mask: options.mask })
  const busy = computed(() => saving.busy || drafting.busy)

  async function start(action: typeof saving) {
    if (record.state !== 'ready' || busy.value) return
    subject = record.subject
    partsAtTap = [...parts]
    await action.run()
  }

  return reactive({
    ...toRefs(record),
    form,
    state: computed(() => (busy.value && record.state === 'ready' ? 'saving' : record.state)),
    busy,
    /** The form differs from its record. */
    changed: computed(() => !!record.data && !same(form.value, { ...record.data, ...presets.value })),
    /** Loads anew, and drops what was typed up to now. */
    reload() {
      untyped = copyOf(form.value)
      return record.reload()
    },
    /** Loads anew, and keeps what was typed. So do `reloadOnShow`, 重试 and the look of `recheck`. */
    refresh: record.reload,
    /** Writes default values, which don't count as typed. One that the user has overruled is not written again. */
    preset(defaults: object) {
      const values = pick(defaults, (key) => !(key in presets.value && isTyped(key)))
      Object.assign(form.value, copyOf(values))
      presets.value = { ...presets.value, ...values }
      untyped = { ...untyped, ...values }
    },
    /** Gives the function that takes the part away again. */
    attach(part: FormPart<T>) {
      parts.add(part)
      return () => void parts.delete(part)
    },
    submit: () => start(saving),
    saveDraft: () => start(drafting),
  })
}

export type EditForm<T extends object> = ReturnType<typeof useEditForm<T>>
