import { ordFeeApplyDetail, ordFeeApplyPageList, type FeeApplyRow } from '@/api/fees/claims'
import { expenseItemsPay } from '@/api/fees/filing'
import type { FeeApply, FeeRecInfo } from '@/api/fees/records'
import { isDaily } from '@/codes/fees'
import { unknownOutcome, unlessRefused, useAttempts } from '@/composables/useMaking'
import { compareAmounts } from '@/utils/money'
import { claimToSend, groupsIn, itemsIn, totalOf } from './claimForm'

const PAGE_SIZE = 10

interface Attempt {
  claim: FeeApply
  payee: FeeRecInfo
}

/** Newest first; nothing where the answer doesn't say. */
async function claimsOn(pageNum: number) {
  const query = { pageNum, pageSize: PAGE_SIZE, category: '', vinNoOrdNoOrCarBrand: '' }
  const page = await ordFeeApplyPageList({ ...query, ordTaskType: '90' })
  return page?.content ?? (page?.totalElements === 0 ? [] : undefined)
}

/** A field that an answer doesn't carry can't tell the two apart. */
async function cameOf(row: FeeApplyRow, { claim, payee }: Attempt) {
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

/** Whether the attempt stands above the `earlier` claims. Their like further down must not pass for it. */
async function standsAbove(earlier: (string | undefined)[], attempt: Attempt) {
  const stoodBefore = (row: FeeApplyRow) => earlier.includes(row.taskBatchNo)
  for (let pageNum = 1; ; pageNum++) {
    // A company without claims may get no rows at all.
    const rows = (await claimsOn(pageNum)) ?? (earlier.length ? unknownOutcome() : [])
    const end = rows.findLastIndex(stoodBefore)
    const since = end < 0 ? rows : rows.slice(0, end).filter((row) => !stoodBefore(row))
    for (const row of since) if (await cameOf(row, attempt)) return true
    if (since.length < PAGE_SIZE || !earlier.length) return false
  }
}

const firstClaims = async () => ((await claimsOn(1)) ?? []).map((row) => row.taskBatchNo)

export function useFiling() {
  /** Those that stood first before any attempt. */
  let first: (string | undefined)[] | undefined
  return useAttempts(
    ({ claim, payee }: Attempt) => expenseItemsPay(claimToSend(claim, payee)),
    async (attempt) => {
      const earlier = (first ??= await unlessRefused(firstClaims()))
      return earlier && (() => standsAbove(earlier, attempt))
    },
  )
}
