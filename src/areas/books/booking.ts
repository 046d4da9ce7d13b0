import { accountMakeNote, bookJrnList, type BookJrnEntry } from '@/api/books/journal'
import { useLoad } from '@/composables/useLoad'
import { refuse } from '@/platform/messages'
import { compareAmounts } from '@/utils/money'
import { dayOf } from './grouping'
import { emptyCriteria, PAGE_SIZE } from './journalCriteria'

/** The news of a change whose answer was lost. Unlike "queryParams" it leaves the journal's criteria alone. */
export const ENTRY_IN_DOUBT = 'entryInDoubt'

/** A field that the row doesn't carry can't tell the two apart. */
const isSame = (row: BookJrnEntry, sent: BookJrnEntry) =>
  row.dealTime === sent.dealTime &&
  !compareAmounts(row.feeAmt, sent.feeAmt) &&
  (['feeId', 'carOrderNo'] as const).every(
    (field) => !row[field] || !sent[field] || String(row[field]) === String(sent[field]),
  )

/** How many such entries stand in the journal; nothing if it doesn't say. Totals would also move for a colleague. */
async function countOf(sent: BookJrnEntry) {
  const { feeTyp = '', catalogId: catalogTyp = '' } = sent
  const criteria = { ...emptyCriteria(), feeTyp, catalogTyp, startDealTime: dayOf(sent), endDealTime: dayOf(sent) }
  for (let pageNum = 1, count = 0; ; pageNum++) {
    const page = await bookJrnList({ ...criteria, pageNum, pageSize: PAGE_SIZE })
    if (!page?.content) return page?.totalElements === 0 ? 0 : undefined
    count += page.content.filter((row) => isSame(row, sent)).length
    if (page.content.length < PAGE_SIZE || pageNum * PAGE_SIZE >= (page.totalElements ?? Infinity)) return count
  }
}

/**
 * Books a new entry, whose form was opened at `openedAt`.
 * `booked` is the record for a `recheck`: whether any attempt so far stands in the journal.
 */
export function useBooking(openedAt?: string) {
  const attempts = new Map<string, { body: BookJrnEntry; before: number }>()
  const booked = useLoad(async () => {
    for (const { body, before } of attempts.values()) {
      if (((await countOf(body)) ?? refuse('无法确认上次提交的结果，请稍后重试')) > before) return true
    }
    return false
  })

  async function book(entry: BookJrnEntry) {
    // The form keeps a car over a switch to daily fees, in case the user switches back.
    const body = entry.catalogId === 'DAILY_FEE' ? { ...entry, carBrand: '', carOrderNo: '' } : entry
    const key = JSON.stringify(body)
    if (!attempts.has(key)) {
      // At a picked time its like may stand already, and must not pass for this one.
      const before = body.dealTime === openedAt ? 0 : await countOf(body)
      attempts.set(key, { body, before: before ?? 0 })
    }
    await accountMakeNote(body)
  }

  return { booked, book }
}
