import { ref, watchEffect } from 'vue'
import { applyList, costAttributionList, tradDownList } from '@/api/books/journal'
import { pickOption } from '@/composables/pickers'
import { useOptions, type OptionsState } from '@/composables/useOptions'
import type { Page } from '@/platform/page'
import { refusalOf, type Id } from '@/utils/request'

/** The bodies that a car's fees may be attributed to. A car without any of its own has the trading partners. */
export async function bodiesOfCar(carOrderNo: string) {
  const own = await costAttributionList(carOrderNo)
  return own?.length ? own : tradDownList()
}

/** For a list that the back end may refuse: a form then does without a choice that nobody could make. */
export function noneIfRefused(error: unknown): undefined {
  if (!refusalOf(error)) throw error
}

/**
 * Gives a form the body of its car: only once that proves to be one of the choices, since nothing may be booked to a body
 * that the form doesn't show.
 */
export function useBodyOfCar<T extends { value: string }>(
  of: { form: { feeAttribute?: Id | null } },
  bodies: { readonly state: OptionsState; readonly options: T[] },
  take: (body: T) => void,
) {
  const wanted = ref<Id>()
  watchEffect(() => {
    if (!wanted.value || bodies.state !== 'ready') return
    const body = bodies.options.find(({ value }) => value === String(wanted.value))
    if (body && !of.form.feeAttribute) take(body)
    wanted.value = undefined
  })
  return (id: Id) => (wanted.value = id)
}

/** The staff, and the screen on which one of them is picked as a fee's initiator. */
export function useInitiators() {
  const staff = useOptions(applyList, { value: 'id', text: 'name' })

  async function pick(page: Page) {
    if (!staff.options.length && !(await staff.reload())) return
    const list = staff.options.map(({ id, label }) => ({ value: id, text: label }))
    return pickOption(page, { title: '选择费用发起人', list })
  }

  return { nameOf: staff.text, reload: staff.reload, pick }
}
