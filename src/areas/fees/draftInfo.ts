/*
 * Sums up a stored draft for its card: a claim's text is read back into fee names, cars and a
 * total, while other drafts show their title.
 */
import type { Draft } from '@/api/fees/drafts'
import type { FeeApply } from '@/api/fees/records'
import { isDaily } from '@/codes/fees'
import { readRecord } from '@/utils/json'
import { CLAIM_DRAFT, groupsIn, itemsIn, totalOf } from './claimForm'

interface DraftSummary {
  /** The first is the head of the card. */
  lines: string[]
  amount?: string
  usable: boolean
}

function subjectOf(claim: FeeApply) {
  if (isDaily(claim.feeTyp)) return ['日常费用']
  const cars = groupsIn(claim)
  // One car is named by its `vinNo` and brand; two give 车辆数量：2辆, and none gives 0辆.
  return cars.length === 1 ? [cars[0]!.vinNo, cars[0]!.carBrand] : [`车辆数量：${cars.length}辆`]
}

export function summaryOf({ jsonStr, draftTitle }: Draft, draftTyp?: string): DraftSummary {
  const content = readRecord<FeeApply>(jsonStr)
  // A row that comes without its content may still have one.
  if (!content || draftTyp !== CLAIM_DRAFT)
    return { lines: draftTitle?.split(',').filter(Boolean) ?? [], usable: !!content || typeof jsonStr !== 'string' }
  const groups = groupsIn(content)
  const names = itemsIn(groups).flatMap((item) => item.feeName || [])
  // Drops empty parts, so without any fee name the subject moves up to be the head.
  const lines = [names.join('、'), ...subjectOf(content)].flatMap((line) => line || [])
  return { lines, amount: totalOf(groups), usable: true }
}
