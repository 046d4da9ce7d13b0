import { computed, reactive, ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import { copyOf } from '@/utils/copy'
import type { Once } from './once'
import { useAction, type ActionOptions } from './useAction'
import { useLoad, type LoadOptions } from './useLoad'

export interface EditFormOptions<T, Sent = T>
  extends LoadOptions, Pick<ActionOptions<[body: T]>, 'check' | 'confirm' | 'mask'> {
  /** The form without a record; a loaded record is laid over it. */
  empty: () => T
  load?: () => Promise<Partial<T> | null | undefined>
  /**
   * Gets a copy of the form, and holds everything that follows: the request, the message, the way back. What must not
   * happen twice is a `changeOnce` or `makeOnce`.
   */
  save: ((body: Sent) => unknown) | Once<Sent>
  /** What goes out, where that is more than the form: a payee picked beside it, a price that was worked out. */
  as?: (body: T) => Sent
  /** As `save`, for `saveDraft`: without checks and question. */
  draft?: (body: T) => unknown
  /** What was typed outlives a new answer only while this holds. */
  keepWhile?: (loaded: T, former: T) => boolean
}

/** What draws a piece of the form and has a say in sending it. */
export interface FormPart<T> {
  /** Stops a submit with a `Reported` error. It may run twice: before the record is asked anew, and after. */
  check?(): unknown
  /** As `check`, for what asks the back end or the user: once, with the fresh record. */
  ask?(): unknown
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
export function useEditForm<T extends object, Sent = T>(options: EditFormOptions<T, Sent>) {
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
  /** One that is hidden while the record is asked anew, as by another tab, still has its say. */
  let partsAtTap: FormPart<T>[] = []
  const involved = () => [...new Set([...partsAtTap, ...parts])]
  const prepared = () => involved().reduce((made, part) => part.prepare?.(made) ?? made, copyOf(form.value))

  const asSent = (made: T) => (options.as ? options.as(made) : (made as unknown as Sent))
  const toSend = () => asSent(prepared())

  /** Taken once: what is sent is what was checked and asked about. */
  let body: T
  let subject: string
  const { save } = options
  let sent: Sent
  const sending =
    typeof save === 'function'
      ? () => record.subject === subject && save(sent)
      : {
          async begin(left: () => unknown) {
            for (const part of involved()) await part.check?.()
            await save.begin(left, toSend, record)
          },
          run: () => save.run(sent),
        }
  const saving = useAction(sending, {
    mask: options.mask,
    async check() {
      for (const part of involved()) {
        await part.check?.()
        await part.ask?.()
      }
      body = prepared()
      await options.check?.(body)
      sent = asSent(body)
    },
    confirm: () => (typeof options.confirm === 'function' ? options.confirm(body) : options.confirm),
  })
  const draft = () => options.draft?.(prepared())
  // What was sent after all must not go on as a draft.
  const drafting = useAction(
    typeof save === 'function'
      ? draft
      : { begin: (left) => save.begin(left, toSend, record), run: async () => void (await draft()) },
    { mask: options.mask },
  )
  const busy = computed(() => saving.busy || drafting.busy)

  async function start(action: typeof saving) {
    if (record.state !== 'ready' || busy.value) return
    subject = record.subject
    partsAtTap = [...parts]
    await action.run()
  }

  // A form without a record has nothing to ask for, and its defaults, such as the time, stay as they were.
  const nothing = async () => true

  return reactive({
    ...toRefs(record),
    ...(!options.load && { look: nothing, read: nothing }),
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
    /** Loads anew, and keeps what was typed. So does every other question for the record. */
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
