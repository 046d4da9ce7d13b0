import { hasInjectionContext, inject, reactive, ref } from 'vue'
import { confirm, ignoreReported, shownToast, withMask, type DialogOptions } from '@/platform/messages'
import { pageKey } from '@/platform/page'
import { RequestFailure } from '@/utils/request'
import type { Once } from './once'
import { readFresh, staleOn, tellOfDoubt } from './pageRecords'

type Question = string | DialogOptions

export interface ActionOptions<Args extends unknown[]> {
  /** Runs before the question; it stops the action with `refuse(message)`. */
  check?: (...args: Args) => unknown
  confirm?: Question | ((...args: Args) => Question | undefined)
  /** The text of a mask that lies over the app while the action runs. */
  mask?: string
  /** It changes nothing at the back end, so the user's way back need not wait for it. */
  onlyReads?: boolean
}

/**
 * Something a tap sets off. From the first tap until everything in it is over, further taps do nothing.
 * From the answer to its question on, the user's way back from its page waits.
 * What must not happen twice is a `changeOnce` or `makeOnce`.
 */
export function useAction<Args extends unknown[]>(
  action: ((...args: Args) => unknown) | Once<Args[0]>,
  options: ActionOptions<NoInfer<Args>> = {},
) {
  const busy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const once = typeof action === 'function' ? undefined : action
  const work = typeof action === 'function' ? action : (...args: Args) => action.run(args[0])

  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    const wasShown = page?.shown
    const left = () => wasShown && !page?.shown
    try {
      const stale = page && !once && !options.onlyReads ? staleOn(page) : []
      if (stale.length) await readFresh(stale)
      if (once) await once.begin({ left, entered: () => JSON.stringify(args[0]) ?? '' })
      if (options.check && !left()) await options.check(...args)
      if (left()) return
      const question = typeof options.confirm === 'function' ? options.confirm(...args) : options.confirm
      if (question && (page?.shown === false || !(await confirm(question)))) return
      await (options.onlyReads ? inMask(args) : send(args))
    } catch (error) {
      ignoreReported(error)
    } finally {
      busy.value = false
    }
  }

  const inMask = async (args: Args) =>
    options.mask === undefined ? work(...args) : withMask(options.mask, async () => work(...args))

  async function send(args: Args) {
    // The refusal of the last attempt would pass for this one's.
    shownToast.value = undefined
    if (page) page.sending++
    try {
      await inMask(args)
    } catch (error) {
      if (error instanceof RequestFailure) tellOfDoubt()
      throw error
    } finally {
      if (page) page.sending--
    }
  }

  return reactive({ busy, run })
}
