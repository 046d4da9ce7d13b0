import { accountMakeNote, bookJrnList, type BookJrnEntry } from '@/api/books/journal'
import { makeOnce } from '@/composables/once'
import { sameText } from '@/utils/blanks'
import { compareAmounts, money } from '@/utils/money'
import { dayOf } from './grouping'
import { emptyCriteria } from './journalCriteria'

/** The form keeps a car over a switch to daily fees, in case the user switches back. */
export const entryToBook = (entry: BookJrnEntry) =>
  entry.catalogId === 'DAILY_FEE' ? { ...entry, carBrand: '', carOrderNo: '' } : entry

export const bookOnce = (done: () => unknown) =>
  makeOnce({
    of({ feeTyp = '', catalogId: catalogTyp = '', ...sent }: BookJrnEntry) {
      const day = { startDealTime: dayOf(sent), endDealTime: dayOf(sent) }
      return bookJrnList({ ...emptyCriteria(), feeTyp, catalogTyp, ...day, pageNum: 1, pageSize: 100 })
    },
    id: (row) => row.id,
    like: (row, sent) => !compareAmounts(row.feeAmt, sent.feeAmt) && sameText(row.carOrderNo, sent.carOrderNo),
    tell: (row) => [money(row.feeAmt), row.feeNm, row.carBrand, row.dealTime, row.applyName],
    send: accountMakeNote,
    done,
  })
