/*
 * Sets up the filing of a fee claim through `makeOnce`. It supplies a query for the first 100
 * listed claims, a test of whether a listed row matches the claim at hand, and `expenseItemsPay`
 * as the request.
 */
import dayjs from 'dayjs'
import { ordFeeApplyPageList } from '@/api/fees/claims'
import { expenseItemsPay } from '@/api/fees/filing'
import type { FeeApply } from '@/api/fees/records'
import { makeOnce } from '@/composables/once'
import { sameText } from '@/utils/blanks'
import { money } from '@/utils/money'
import { groupsIn, totalOf } from './claimForm'

export const fileOnce = (done: () => unknown) =>
  makeOnce({
    of: (_claim: FeeApply) =>
      ordFeeApplyPageList({ pageNum: 1, pageSize: 100, category: '', vinNoOrdNoOrCarBrand: '', ordTaskType: '90' }),
    // The same claim may be begun anew, or from a draft.
    name: () => 'claim',
    id: (row) => row.taskBatchNo,
    // A missing or unreadable `createTime` passes the age test, since `diff` then gives 0 or NaN
    // and neither exceeds 7. One shared car order is enough for a match.
    like(row, claim) {
      const groups = groupsIn(claim)
      return (
        (!claim.lastBatchNo || row.taskBatchNo !== claim.lastBatchNo) &&
        // Rent and the like come back with the same sum.
        !(dayjs().diff(row.createTime, 'day') > 7) &&
        sameText(row.feeTyp, claim.feeTyp) &&
        sameText(row.taskBatchAmt && money(row.taskBatchAmt), money(totalOf(groups))) &&
        groups.some(({ carOrderNo }) => sameText(row.carOrderNo, carOrderNo))
      )
    },
    tell: (row) => [row.taskBatchAmt && money(row.taskBatchAmt), row.feeNmStr, row.carBrand, row.createTime],
    send: expenseItemsPay,
    done,
  })
