import { computed, reactive, ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import { refuse } from '@/platform/messages'
import { copyOf } from '@/utils/copy'
import { followFiles } from '@/utils/files/attachments'
import type { Once, Tap } from './once'
import { useAction, type ActionOptions } from './useAction'
import { useLoad, type Load, type LoadOptions } from './useLoad'

export interface EditFormOptions<T, Sent = T>
  extends LoadOptions, Pick<ActionOptions<[body: T]>, 'check' | 'confirm' | 'mask'> {
  /** The form without a record; a loaded record is laid over it. */
  empty: () => T
  load?: () => Promise<Partial<T> | null | undefined>
  /** While it holds, the form shows its record. */
  locked?: (record: T) => unknown
  /**
   * What the form takes over from a newer record, as the user can't fill it here: its state, locked rows, ids that it
   * may lack at first. All else is his from the moment that the form is filled.
   */
  follows?: (record: T, form: T) => Partial<T>
  /**
   * Gets a copy of the form, and holds everything that follows: the request, the message, the way back. What must not
   * happen twice is a `changeOnce` or `makeOnce`.
   */
  save: ((body: Sent) => unknown) | Once<Sent>
  /** What goes out, where that is more than the form: a payee picked beside it, a price that was worked out. */
  as?: (body: T) => Sent
  /** What the user has entered beside the form. */
  beside?: () => unknown
  /** As `save`, for `saveDraft`: without checks and question. */
  draft?: (body: T) => unknown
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

/**
 * A form over a record, filled once: what goes out is what stood on the screen. Draw it in `car-load-state`, so that
 * nothing is typed before the record is there.
 */
export function useEditForm<T extends object, Sent = T>(options: EditFormOptions<T, Sent>) {
  const form = ref(options.empty()) as Ref<T>
  const record = useLoad(async (): Promise<T> => ({ ...options.empty(), ...copyOf(await options.load?.()) }), options)

  /** The form as it was filled, and the record that the user has read in it. */
  let filled = options.empty()
  const shown = shallowRef<T>()

  function fill(loaded: T | undefined) {
    filled = copyOf(loaded ?? options.empty())
    form.value = copyOf(filled)
    shown.value = loaded
  }

  const lay = (values: object) =>
    [filled, form.value].forEach((record) => Object.assign(record, values, copyOf(values)))

  /** All that has stood in the form at a tap. */
  let sentBefore = ''
  const isLocked = () => !!record.data && !!options.locked?.(record.data)
  watch(
    [() => record.data, isLocked],
    ([loaded, locked], [former, wasLocked]) => {
      const isUnchanged = record.shown === loaded && same(form.value, filled)
      if (!loaded || !former || locked || wasLocked || isUnchanged) return fill(loaded)
      lay(options.follows?.(loaded, form.value) ?? {})
      // What the user has taken out himself doesn't come back.
      followFiles(form.value, former, loaded, ({ filePath }) => sentBefore.includes(JSON.stringify(filePath)))
    },
    { flush: 'sync' },
  )

  const parts = new Set<FormPart<T>>()
  /** One that is hidden while the record is asked anew, as by another tab, still has its say. */
  let partsAtTap: FormPart<T>[] = []
  const involved = () => [...new Set([...partsAtTap, ...parts])]
  const prepared = () => involved().reduce((made, part) => part.prepare?.(made) ?? made, copyOf(form.value))
  const asSent = (made: T) => (options.as ? options.as(made) : (made as unknown as Sent))

  /** All that the user has entered, as text. The addresses of a picture differ in each answer. */
  let enteredAtTap: string
  function takeEntered() {
    const own = prepared()
    for (const key of Object.keys((record.data && options.follows?.(record.data, form.value)) ?? {}))
      delete own[key as keyof T]
    const withoutAddresses = (key: string, value: unknown) => (key === 'ossFilePathList' ? undefined : value)
    sentBefore += enteredAtTap = JSON.stringify([own, options.beside?.()], withoutAddresses)
  }

  // A form without a record has nothing to ask for, and its defaults, such as the time, stay as they were.
  const nothing = async () => true
  const own = reactive({ ...toRefs(record), shown, ...(!options.load && { look: nothing, read: nothing }) }) as Load<T>

  /** Taken once: what is sent is what was checked and asked about. */
  let body: T
  let sent: Sent
  let subject: string
  const { save } = options
  const lookBack = (isDraft: boolean, { left }: Tap) =>
    (save as Once<Sent>).begin({ left, entered: () => enteredAtTap, own, isDraft })
  let isSending = false
  async function run() {
    isSending = true
    try {
      await (typeof save === 'function' ? record.subject === subject && save(sent) : save.run(sent))
    } finally {
      isSending = false
    }
  }
  async function begin(tap: Tap) {
    for (const part of involved()) await part.check?.()
    await lookBack(false, tap)
  }
  const saving = useAction(typeof save === 'function' ? run : { begin, run }, {
    mask: options.mask,
    async check() {
      if (isLocked()) refuse('状态已变化，本次未提交')
      for (const part of involved()) {
        await part.check?.()
        await part.ask?.()
      }
      body = prepared()
      sent = asSent(body)
      takeEntered()
      await options.check?.(body)
    },
    confirm: () => (typeof options.confirm === 'function' ? options.confirm(body) : options.confirm),
  })
  const draft = () => options.draft?.(prepared())
  // What was sent after all must not go on as a draft.
  const drafting = useAction(
    typeof save === 'function' ? draft : { begin: (tap) => lookBack(true, tap), run: async () => void (await draft()) },
    { mask: options.mask },
  )
  const busy = computed(() => saving.busy || drafting.busy)

  async function start(action: typeof saving) {
    if (record.state !== 'ready' || busy.value) return
    subject = record.subject
    partsAtTap = [...parts]
    takeEntered()
    await action.run()
  }

  return reactive({
    ...toRefs(own),
    form,
    /** The record by itself: what a look has brought counts as read only once it was asked for, or told. */
    record,
    state: computed(() => (busy.value && record.state === 'ready' ? 'saving' : record.state)),
    busy,
    /** The user has changed something. */
    get changed() {
      return !!record.data && !same(form.value, filled)
    },
    /** Drops what was typed, and loads anew. */
    reload() {
      fill(record.data)
      return record.reload()
    },
    /** Loads anew, and keeps what was typed; but for the end of a save, which has made it the record. */
    async refresh() {
      const saved = isSending && (filled = copyOf(form.value))
      const isFresh = await record.reload()
      if (saved && !isFresh) record.data = record.shown = saved
      return isFresh
    },
    /** Writes default values where the user has written nothing. */
    preset(defaults: object) {
      const isUntouched = (name: string) => same(form.value[name as keyof T], filled[name as keyof T])
      lay(Object.fromEntries(Object.entries(defaults).filter(([name]) => isUntouched(name))))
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
