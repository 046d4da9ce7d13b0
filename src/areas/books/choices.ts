import { ref, watchEffect } from 'vue'
import { applyList, costAttributionList, tradDownList } from '@/api/books/journal'
import { pickOption } from '@/composables/pickers'
import { useOptions, type OptionsState } from '@/composables/useOptions'
import type { Page } from '@/platform/page'
import type { Id } from '@/utils/request'

/** The bodies that a car's fees may be attributed to. A car without any of its own has the trading partners. */
export async function bodiesOfCar(carOrderNo: string) {
  const own = await costAttributionList(carOrderNo)
  return own?.length ? own : tradDownList()
}

interface Bodies {
  readonly state: OptionsState
  readonly reason?: string
  readonly options: readonly { value: string; id: Id }[]
}

/** The car has no bodies, or they are refused: its money goes to the body that the car picker brings, if any. */
export const goesWithCar = ({ state, options }: Bodies) => !options.length && (state === 'ready' || state === 'refused')

/** A failure without a reason may pass, so the body is asked for; but the car of what is `stored` is locked. */
export const needsBody = (bodies: Bodies, stored: boolean) =>
  !goesWithCar(bodies) || (!stored && bodies.state === 'refused' && !bodies.reason)

/**
 * Gives a form the body of its car: where bodies can be chosen, only once it proves to be one of them, since nothing may
 * be booked to a body that the form doesn't show.
 */
export function useBodyOfCar(of: { form: { feeAttribute?: Id | null } }, bodies: Bodies, take: (body: Id) => void) {
  const wanted = ref<Id>()
  watchEffect(() => {
    if (!wanted.value || (!goesWithCar(bodies) && bodies.state !== 'ready')) return
    const listed = bodies.options.find(({ value }) => value === String(wanted.value))
    const body = goesWithCar(bodies) ? wanted.value : listed?.id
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
