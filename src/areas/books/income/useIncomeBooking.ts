import { addIncomeDetail, addIncomeList, type AddIncomeRecord } from '@/api/books/income'
import { countIn } from '@/areas/books/booking'
import { unknownOutcome, useAttempts } from '@/composables/useMaking'
import type { PageQuery } from '@/utils/request'
import { emptyIncomeQuery } from './records'

/** How many incomes of this item, day, amount and car there are. */
function countOf({ feeId = '', dealTime, feeAmt, carOrderNo }: AddIncomeRecord) {
  const [day, amount] = [dealTime?.slice(0, 10) ?? '', String(feeAmt ?? '')]
  const like = { carIncomeList: [feeId], startTime: day, endTime: day, feeAmtBegin: amount, feeAmtEnd: amount }
  const incomes = (paging: PageQuery) => addIncomeList({ ...emptyIncomeQuery(), ...like, ...paging })
  // The list can't be asked for an order. A row that names none may be this one.
  return countIn(incomes, 10, (row) => !row.carOrderNo || row.carOrderNo === carOrderNo)
}

/** A stored income is asked for its status; a new one has no id to be asked by. */
export const useIncomeBooking = (send: (income: AddIncomeRecord) => Promise<unknown>) =>
  useAttempts(send, async (income) => {
    const { id, status } = income
    if (id) return async () => ((await addIncomeDetail({ id })) ?? unknownOutcome()).status !== status
    const before = (await countOf(income)) ?? 0
    return async () => ((await countOf(income)) ?? unknownOutcome()) > before
  })
