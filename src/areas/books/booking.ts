import { accountMakeNote, bookJrnList, type BookJrnEntry } from '@/api/books/journal'
import { makeOnce } from '@/composables/once'
import { compareAmounts, money } from '@/utils/money'
import type { PageQuery, PageResult } from '@/utils/request'
import { dayOf } from './grouping'
import { emptyCriteria, PAGE_SIZE } from './journalCriteria'

/** All rows of a list; nothing if it doesn't tell. */
export async function wholeList<Row>(
  list: (paging: PageQuery) => Promise<PageResult<Row> | null | undefined>,
  pageSize: number,
) {
  for (let pageNum = 1, rows: Row[] = []; ; pageNum++) {
    const page = await list({ pageNum, pageSize })
    if (!page?.content) return page?.totalElements === 0 ? rows : undefined
    rows = [...rows, ...page.content]
    if (page.content.length < pageSize || rows.length >= (page.totalElements ?? Infinity)) return rows
  }
}

/** A field that the row doesn't carry can't tell the two apart. */
const isSame = (row: BookJrnEntry, sent: BookJrnEntry) =>
  row.dealTime === sent.dealTime &&
  !compareAmounts(row.feeAmt, sent.feeAmt) &&
  (['feeId', 'carOrderNo', 'applyId'] as const).every(
    (field) => !row[field] || !sent[field] || String(row[field]) === String(sent[field]),
  )

/** The form keeps a car over a switch to daily fees, in case the user switches back. */
export const entryToBook = (entry: BookJrnEntry) =>
  entry.catalogId === 'DAILY_FEE' ? { ...entry, carBrand: '', carOrderNo: '' } : entry

export const bookOnce = (done: () => unknown) =>
  makeOnce({
    of(sent: BookJrnEntry) {
      const { feeTyp = '', catalogId: catalogTyp = '' } = sent
      const day = { startDealTime: dayOf(sent), endDealTime: dayOf(sent) }
      return wholeList(
        (paging) => bookJrnList({ ...emptyCriteria(), feeTyp, catalogTyp, ...day, ...paging }),
        PAGE_SIZE,
      )
    },
    rows: (found) => found,
    id: (row) => row.id,
    like: isSame,
    tell: (row) => [money(row.feeAmt), row.feeNm, row.carBrand, row.dealTime, row.applyName],
    send: accountMakeNote,
    done,
  })
