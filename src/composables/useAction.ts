import { hasInjectionContext, inject, onScopeDispose, reactive, ref } from 'vue'
import { confirm, ignoreReported, Reported, toast, withMask, type DialogOptions } from '@/platform/messages'
import { notify, pageKey } from '@/platform/page'
import type { Load } from './useLoad'

type Question = string | DialogOptions

/** Keeps a request whose answer was lost from being booked a second time. */
export interface Recheck<R> {
  /** A `useLoad` or `useEditForm`. */
  record: Pick<Load<R>, 'data' | 'fresh' | 'subject' | 'look'>
  /** What the request changes in the record: a state, a number of children, or a list of such values. */
  mark(record: R): unknown
  /** The earlier request was booked. The user has been told, and the news is out. */
  moved?(): unknown
  /** "queryParams" unless named. */
  news?: string
}

export interface ActionOptions<Args extends unknown[], R = unknown> {
  /** Runs before the question; it stops the action with `refuse(message)`. */
  check?: (...args: Args) => unknown
  confirm?: Question | ((...args: Args) => Question | undefined)
  /** The text of a mask that lies over the app while the action runs. */
  mask?: string
  /** It changes nothing at the back end, so the user's way back need not wait for it. */
  onlyReads?: boolean
  /** For whatever moves money. */
  recheck?: Recheck<R>
}

/**
 * Something a tap sets off. From the first tap until everything in it is over, further taps do nothing.
 * From the answer to its question on, the user's way back from its page waits.
 */
export function useAction<Args extends unknown[], R = unknown>(
  action: (...args: Args) => unknown,
  options: ActionOptions<NoInfer<Args>, R> = {},
) {
  const busy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const once = options.recheck && sentOnce(options.recheck)

  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    const wasShown = page?.shown
    const left = () => wasShown && !page?.shown
    try {
      if (once) await once.lookFirst()
      if (options.check && !left()) await options.check(...args)
      if (left()) return
      const question = typeof options.confirm === 'function' ? options.confirm(...args) : options.confirm
      if (question && (page?.shown === false || !(await confirm(question)))) return
      if (once) await once.remember()
      await send(args)
      once?.answered()
    } catch (error) {
      ignoreReported(error)
    } finally {
      busy.value = false
    }
  }

  async function send(args: Args) {
    const held = options.onlyReads ? undefined : page
    if (held) held.sending++
    try {
      await (options.mask === undefined ? action(...args) : withMask(options.mask, async () => action(...args)))
    } finally {
      if (held) held.sending--
    }
  }

  return reactive({ busy, run })
}

/** `lookFirst` and `remember` end the action when nothing may be sent. */
function sentOnce<R>(recheck: Recheck<R>) {
  /** By subject, the mark before its first request. No outcome forgets it. */
  const marks = new Map<string, string>()
  /** Subjects whose request succeeded: the record may follow with a delay. */
  const booked = new Set<string>()
  const present = () => JSON.stringify([recheck.mark(recheck.record.data as R)])
  let subject: string

  const tell = () => notify(recheck.news ?? 'queryParams')
  let inDoubt = false
  // Who leaves after a lost answer must not find the old state beneath, and enter the same again.
  onScopeDispose(() => inDoubt && tell())

  async function stopIfMoved() {
    if (recheck.record.subject !== subject) throw new Reported()
    const moved = marks.has(subject) && marks.get(subject) !== present()
    if (!moved && !booked.has(subject)) return
    toast('上次提交已生效，本次未重复提交')
    inDoubt = false
    tell()
    await recheck.moved?.()
    throw new Reported()
  }

  return {
    async lookFirst() {
      const { record } = recheck
      subject = record.subject
      // A first mark is worth nothing when it is taken from an old record.
      if ((marks.has(subject) || !record.fresh) && !(await record.look())) throw new Reported()
      await stopIfMoved()
    },
    async remember() {
      // A reload during check and question may have brought the booking after all.
      await stopIfMoved()
      marks.set(subject, present())
      inDoubt = true
    },
    answered() {
      inDoubt = false
      booked.add(subject)
    },
  }
}
