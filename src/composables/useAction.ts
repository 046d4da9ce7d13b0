import { hasInjectionContext, inject, reactive, ref } from 'vue'
import { confirm, ignoreReported, withMask, type DialogOptions } from '@/platform/messages'
import { pageKey } from '@/platform/page'

type Question = string | DialogOptions

export interface ActionOptions<Args extends unknown[]> {
  /** Runs before the question; it stops the action with `refuse(message)`. */
  check?: (...args: Args) => unknown
  confirm?: Question | ((...args: Args) => Question | undefined)
  /** The text of a mask that lies over the app while the action runs. */
  mask?: string
}

/** Something a tap sets off. From the first tap until everything in it is over, further taps do nothing. */
export function useAction<Args extends unknown[]>(
  action: (...args: Args) => unknown,
  options: ActionOptions<NoInfer<Args>> = {},
) {
  const busy = ref(false)
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined

  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    try {
      if (options.check) await options.check(...args)
      const question = typeof options.confirm === 'function' ? options.confirm(...args) : options.confirm
      // After a slow check the user may have left, and would be asked over another page.
      if (question && (page?.shown === false || !(await confirm(question)))) return
      await (options.mask === undefined ? action(...args) : withMask(options.mask, async () => action(...args)))
    } catch (error) {
      ignoreReported(error)
    } finally {
      busy.value = false
    }
  }

  return reactive({ busy, run })
}
