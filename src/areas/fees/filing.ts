import { ordFeeApplyDetail, ordFeeApplyPageList, type FeeApplyRow } from '@/api/fees/claims'
import { expenseItemsPay } from '@/api/fees/filing'
import type { FeeApply, FeeRecInfo } from '@/api/fees/records'
import { isDaily } from '@/codes/fees'
import { makeOnce } from '@/composables/once'
import { compareAmounts, money } from '@/utils/money'
import { claimToSend, groupsIn, itemsIn, totalOf } from './claimForm'
import { maskCardNo } from './payeeForm'

export interface SentClaim {
  claim: FeeApply
  payee: FeeRecInfo
}

/** A field that an answer doesn't carry can't tell the two apart. */
async function isSame(row: FeeApplyRow, { claim, payee }: SentClaim) {
  const groups = groupsIn(claim)
  const alike =
    (!row.taskBatchAmt || !compareAmounts(row.taskBatchAmt, totalOf(groups))) &&
    (!row.feeItemNum || Number(row.feeItemNum) === itemsIn(groups).length) &&
    (!row.feeTyp || row.feeTyp === claim.feeTyp) &&
    (!claim.lastBatchNo || row.taskBatchNo !== claim.lastBatchNo)
  if (!alike || !row.ordTaskId) return alike

  // The list is the whole company's, and a colleague may have claimed the same sum meanwhile.
  const found = (await ordFeeApplyDetail({ ordTaskId: row.ordTaskId, flowInstanceId: row.procInsId })) ?? {}
  const cars = isDaily(claim.feeTyp) ? [] : groupsIn(found).flatMap((group) => group.carOrderNo || [])
  return (
    cars.every((car) => groups.some((group) => group.carOrderNo === car)) &&
    (!found.recName || found.recName === payee.recName || (!!found.recCardNo && found.recCardNo === payee.recCardNo))
  )
}

/** `payeeNow` is the payee on the screen: a default may still arrive after the tap. */
export const fileOnce = (payeeNow: () => FeeRecInfo, done: () => unknown) =>
  makeOnce({
    of: (_sent: SentClaim) =>
      ordFeeApplyPageList({ pageNum: 1, pageSize: 50, category: '', vinNoOrdNoOrCarBrand: '', ordTaskType: '90' }),
    name: () => 'claim',
    seen: () => ({ 收款人: payeeNow().recName, 收款账号: maskCardNo(payeeNow().recCardNo) }),
    // A company without claims may get no rows at all.
    rows: (found) => found?.content ?? (found?.totalElements === 0 ? [] : undefined),
    id: (row) => row.taskBatchNo,
    like: isSame,
    tell: (row) => [money(row.taskBatchAmt), row.feeNmStr, row.carBrand, row.createTime],
    send: ({ claim, payee }) => expenseItemsPay(claimToSend(claim, payee)),
    done,
  })
