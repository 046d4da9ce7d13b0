import { ordFeeApplyDetail, ordFeeApplyPageList, type FeeApplyRow } from '@/api/fees/claims'
import { expenseItemsPay } from '@/api/fees/filing'
import type { FeeApply, FeeRecInfo } from '@/api/fees/records'
import { isDaily } from '@/codes/fees'
import { useLoad } from '@/composables/useLoad'
import { refuse } from '@/platform/messages'
import { compareAmounts } from '@/utils/money'
import { refusalOf } from '@/utils/request'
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

/** Files a claim. `filed` is the record for a `recheck`: whether any attempt so far stands in the list of claims. */
export function useFiling() {
  const attempts: Attempt[] = []
  /** The claims that stood first before any attempt. Their like further down must not pass for this one. */
  let earlier: Set<string | undefined> | undefined
  const stoodBefore = (row: FeeApplyRow) => earlier?.has(row.taskBatchNo)

  const filed = useLoad(async () => {
    for (let pageNum = 1; earlier; pageNum++) {
      // A company without claims may get no rows at all.
      const rows = (await claimsOn(pageNum)) ?? (earlier.size ? refuse('无法确认上次提交的结果，请稍后重试') : [])
      const end = rows.findLastIndex(stoodBefore)
      const since = end < 0 ? rows : rows.slice(0, end).filter((row) => !stoodBefore(row))
      for (const row of since) for (const attempt of attempts) if (await cameOf(row, attempt)) return true
      if (since.length < PAGE_SIZE || !earlier.size) break
    }
    return false
  })

  async function file(claim: FeeApply, payee: FeeRecInfo) {
    try {
      earlier ??= new Set((await claimsOn(1))?.map((row) => row.taskBatchNo))
      attempts.push({ claim, payee })
    } catch (error) {
      // A list that is refused must not make filing impossible.
      if (!refusalOf(error)) throw error
    }
    await expenseItemsPay(claimToSend(claim, payee))
  }

  return { filed, file }
}
