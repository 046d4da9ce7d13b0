import { addIncomeDetail, addIncomeList, type AddIncomeRecord } from '@/api/books/income'
import { useLoad } from '@/composables/useLoad'
import { refuse } from '@/platform/messages'
import { emptyIncomeQuery } from './records'

const pageSize = 10

/** How many incomes of this item, day, amount and car there are; nothing if the list doesn't say. */
async function countOf({ feeId = '', dealTime, feeAmt, carOrderNo }: AddIncomeRecord) {
  const [day, amount] = [dealTime?.slice(0, 10) ?? '', String(feeAmt ?? '')]
  const like = { carIncomeList: [feeId], startTime: day, endTime: day, feeAmtBegin: amount, feeAmtEnd: amount }
  for (let pageNum = 1, count = 0; ; pageNum++) {
    const page = await addIncomeList({ ...emptyIncomeQuery(), ...like, pageNum, pageSize })
    if (!page?.content) return page?.totalElements === 0 ? 0 : undefined
    // The list can't be asked for an order. A row that names none may be this one.
    count += page.content.filter((row) => !row.carOrderNo || row.carOrderNo === carOrderNo).length
    if (page.content.length < pageSize || pageNum * pageSize >= (page.totalElements ?? Infinity)) return count
  }
}

const unknown = () => refuse('无法确认上次提交的结果，请稍后重试')

/** Gives the question whether this income has been booked since. A new one has no id to be asked by. */
async function watchFor(income: AddIncomeRecord) {
  const { id, status } = income
  if (id) return async () => ((await addIncomeDetail({ id })) ?? unknown()).status !== status
  const before = (await countOf(income)) ?? 0
  return async () => ((await countOf(income)) ?? unknown()) > before
}

/** `booked` is the record for a `recheck`: whether any attempt that was announced with `attempt` took effect. */
export function useIncomeBooking() {
  const attempts = new Map<string, () => Promise<boolean>>()
  const booked = useLoad(async () => {
    for (const tookEffect of attempts.values()) if (await tookEffect()) return true
    return false
  })

  async function attempt(income: AddIncomeRecord) {
    const key = JSON.stringify(income)
    if (!attempts.has(key)) attempts.set(key, await watchFor(income))
  }

  return { booked, attempt }
}
