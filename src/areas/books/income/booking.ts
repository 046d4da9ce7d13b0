import { addIncomeCommint, addIncomeList, addIncomeVerify, type AddIncomeRecord } from '@/api/books/income'
import { incomeStatuses } from '@/codes/books'
import { changeOnce, makeOnce } from '@/composables/once'
import { sameText } from '@/utils/blanks'
import { compareAmounts, money } from '@/utils/money'
import type { Id } from '@/utils/request'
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
export const changeIncome = (done: (sent: SentIncome) => unknown, payeeName: (id?: Id) => string | undefined) =>
  changeOnce({
    seen: (now: AddIncomeRecord | undefined) => ({
      状态: incomeStatuses.text(now?.status),
      收款金额: money(now?.feeAmt),
      收款方: payeeName(now?.feeAttribute) || now?.feeAttribute,
    }),
    mine: (now, { income, confirms }, before) =>
      now.status !== before?.status && now.status === (confirms ? 'Y' : 'S') && isSame(now, income),
    send,
    done: (_, sent) => done(sent),
  })

/** Books a new one. */
export const makeIncome = (done: (sent: SentIncome) => unknown) =>
  makeOnce({
    of({ income: { feeId = '', dealTime, feeAmt } }: SentIncome) {
      const [day, amount] = [dealTime?.slice(0, 10) ?? '', String(feeAmt ?? '')]
      const like = { carIncomeList: [feeId], startTime: day, endTime: day, feeAmtBegin: amount, feeAmtEnd: amount }
      return addIncomeList({ ...emptyIncomeQuery(), ...like, pageNum: 1, pageSize: 100 })
    },
    id: (row) => row.id,
    like: (row, { income }) => sameText(row.carOrderNo, income.carOrderNo),
    tell: (row) => [money(row.feeAmt), row.feeNm, row.carBrand, row.dealTime, incomeStatuses.text(row.status)],
    send,
    done: (_, sent) => done(sent),
  })
