import { accountMakeNote, bookJrnList, type BookJrnEntry } from '@/api/books/journal'
import { unknownOutcome, useAttempts } from '@/composables/useMaking'
import { compareAmounts } from '@/utils/money'
import type { PageQuery, PageResult } from '@/utils/request'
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

/** How many rows of a whole list are alike; nothing if it doesn't say. Totals would also move for a colleague. */
export async function countIn<Row>(
  list: (paging: PageQuery) => Promise<PageResult<Row> | null | undefined>,
  pageSize: number,
  isLike: (row: Row) => boolean,
) {
  for (let pageNum = 1, count = 0; ; pageNum++) {
    const page = await list({ pageNum, pageSize })
    if (!page?.content) return page?.totalElements === 0 ? 0 : undefined
    count += page.content.filter(isLike).length
    if (page.content.length < pageSize || pageNum * pageSize >= (page.totalElements ?? Infinity)) return count
  }
}

function countOf(sent: BookJrnEntry) {
  const { feeTyp = '', catalogId: catalogTyp = '' } = sent
  const criteria = { ...emptyCriteria(), feeTyp, catalogTyp, startDealTime: dayOf(sent), endDealTime: dayOf(sent) }
  const journal = (paging: PageQuery) => bookJrnList({ ...criteria, ...paging })
  return countIn(journal, PAGE_SIZE, (row) => isSame(row, sent))
}

/** The form keeps a car over a switch to daily fees, in case the user switches back. */
export const entryToBook = (entry: BookJrnEntry) =>
  entry.catalogId === 'DAILY_FEE' ? { ...entry, carBrand: '', carOrderNo: '' } : entry

/** Books a new entry, whose form was opened at `openedAt`. */
export const useBooking = (openedAt?: string) =>
  useAttempts(accountMakeNote, async (body) => {
    // At a picked time its like may stand already, and must not pass for this one.
    const before = body.dealTime === openedAt ? 0 : ((await countOf(body)) ?? 0)
    return async () => ((await countOf(body)) ?? unknownOutcome()) > before
  })
