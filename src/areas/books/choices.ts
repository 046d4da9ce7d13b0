import { applyList, costAttributionList, tradDownList } from '@/api/books/journal'
import { pickOption } from '@/composables/pickers'
import { useOptions } from '@/composables/useOptions'
import type { Page } from '@/platform/page'

/** The bodies that a car's fees may be attributed to. A car without any of its own has the trading partners. */
export async function bodiesOfCar(carOrderNo: string) {
  const own = await costAttributionList(carOrderNo)
  return own?.length ? own : tradDownList()
}

/** The staff, and the screen on which one of them is picked as a fee's initiator. */
export function useInitiators() {
  const staff = useOptions(applyList, { value: 'id', text: 'name' })

  async function pick(page: Page) {
    if (!staff.options.length) await staff.reload()
    const list = staff.options.map(({ id, label }) => ({ value: id, text: label }))
    return pickOption(page, { title: '选择费用发起人', list })
  }

  return { nameOf: staff.text, reload: staff.reload, pick }
}
