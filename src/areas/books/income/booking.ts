import { addIncomeCommint, addIncomeList, addIncomeVerify, type AddIncomeRecord } from '@/api/books/income'
import { wholeList } from '@/areas/books/booking'
import { incomeStatuses } from '@/codes/books'
import { changeOnce, makeOnce } from '@/composables/once'
import { compareAmounts, money } from '@/utils/money'
import { emptyIncomeQuery } from './records'

/** An income, and whether it is to be confirmed or only submitted. */
export interface SentIncome {
  income: AddIncomeRecord
  confirms: boolean
}

const send = ({ income, confirms }: SentIncome) => (confirms ? addIncomeVerify : addIncomeCommint)(income)

const facts = ['feeAttribute', 'incomeModId', 'dealTime'] as const
const isSame = (a: AddIncomeRecord, b: AddIncomeRecord) =>
  !compareAmounts(a.feeAmt, b.feeAmt) && facts.every((fact) => String(a[fact] ?? '') === String(b[fact] ?? ''))

/** Sends a stored income. */
export const changeIncome = (done: (made: unknown, sent: SentIncome) => unknown) =>
  changeOnce({
    seen: (now: AddIncomeRecord | undefined) => ({
      状态: incomeStatuses.text(now?.status),
      收款金额: money(now?.feeAmt),
    }),
    mine: (now, { income, confirms }, before) =>
      now.status !== before?.status && now.status === (confirms ? 'Y' : 'S') && isSame(now, income),
    send,
    done,
  })

/** Books a new one. */
export const makeIncome = (done: (made: unknown, sent: SentIncome) => unknown) =>
  makeOnce({
    of({ income: { feeId = '', dealTime, feeAmt } }: SentIncome) {
      const [day, amount] = [dealTime?.slice(0, 10) ?? '', String(feeAmt ?? '')]
      const like = { carIncomeList: [feeId], startTime: day, endTime: day, feeAmtBegin: amount, feeAmtEnd: amount }
      return wholeList((paging) => addIncomeList({ ...emptyIncomeQuery(), ...like, ...paging }), 10)
    },
    rows: (found) => found,
    id: (row) => row.id,
    // The list can't be asked for an order. A row that names none may be this one.
    like: (row, { income }) => !row.carOrderNo || row.carOrderNo === income.carOrderNo,
    tell: (row) => [money(row.feeAmt), row.feeNm, row.carBrand, row.dealTime, incomeStatuses.text(row.status)],
    send,
    done,
  })
