import { loanApply, ordlistQuery, type AgentApply } from '@/api/purchase/intake'
import { useLoad } from '@/composables/useLoad'
import { refuse } from '@/platform/messages'
import { $auth } from '@/store/auth'
import { refusalOf } from '@/utils/request'

/** The list can't be searched. An order of the last minutes is among this many of its first rows. */
const NEWEST = 50

async function ordersOf(vinNo: string) {
  const rows = (await ordlistQuery({ pageNum: 1, pageSize: NEWEST }))?.queryRespVoPage?.content ?? []
  return rows.filter((row) => row.vinNo === vinNo).map((row) => row.carOrderNo)
}

/** Submits a purchase. `ordered` is the record for a `recheck`: whether any attempt so far has become an order. */
export function useOrdering() {
  /** By VIN, its orders before the first attempt: a car may have been bought before. */
  const attempts = new Map<string, string[]>()
  const ordered = useLoad(async () => {
    for (const [vinNo, before] of attempts) {
      if ((await ordersOf(vinNo)).some((number) => !before.includes(number))) return true
    }
    return false
  })

  async function noteAttempt(vinNo: string) {
    if (attempts.has(vinNo) || !$auth.hasPermi('purcSubmit:ordlistQuery')) return
    try {
      attempts.set(vinNo, await ordersOf(vinNo))
    } catch (error) {
      // A list that is refused must not make buying impossible.
      if (!refusalOf(error)) throw error
    }
  }

  async function order(purchase: AgentApply) {
    await noteAttempt(purchase.vinNo)
    const { code, msg } = await loanApply(purchase)
    if (code !== '000000') refuse(msg || '提交失败')
  }

  return { ordered, order }
}
