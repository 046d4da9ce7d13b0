import dayjs from 'dayjs'
import type { BookJrnCriteria } from '@/api/books/journal'
import { periods } from '@/codes/books'

export const PAGE_SIZE = 20
export const ANY_TIME = '时间'
export const MONTHS = { min: '2023-01', max: '2050-11' }

export const emptyCriteria = (): BookJrnCriteria => ({
  feeTyp: '',
  catalogTyp: '',
  carInfo: '',
  typ: '',
  yearInfo: '',
  dateInfo: '',
  startDealTime: '',
  endDealTime: '',
  catalogTypList: [],
  feeTypList: [],
  costAttributeList: [],
  remarks: '',
  carIncomeList: [],
  carPayList: [],
  dailyIncomeList: [],
  dailyPayList: [],
  applyId: '',
  applyName: '',
})

/** A month takes the place of every other period. */
export const monthCriteria = (yearInfo: string, dateInfo: string) => ({
  yearInfo,
  dateInfo,
  typ: '',
  startDealTime: '',
  endDealTime: '',
})

export type JournalLink = 'typ' | 'startDate' | 'endDate' | 'year' | 'month' | 'type' | 'feeType'

/** What the journal opens with. `tranDate` is the text of its month picker; `type` names a kind of chart. */
export function openingView(query: Partial<Record<JournalLink, string>>) {
  const { typ, startDate, endDate, year, month, type, feeType } = query
  const criteria = emptyCriteria()
  let look = { tranDate: ANY_TIME, byMonth: true }

  if (typ) {
    criteria.typ = typ
    look = { tranDate: periods.text(typ) || ANY_TIME, byMonth: typ === 'Y' }
  }
  if (startDate) {
    criteria.startDealTime = startDate
    look = { tranDate: ANY_TIME, byMonth: false }
  }
  if (year && month) {
    Object.assign(criteria, monthCriteria(year, month))
    look = { tranDate: `${year}-${month}`, byMonth: false }
  }
  if (endDate) criteria.endDealTime = endDate
  if (type === '01' || type === '06') criteria.feeTypList = ['PAY']
  if (type === '02' || type === '07') criteria.feeTypList = ['INCOME']
  if (feeType) criteria.catalogTypList = [feeType]
  return { criteria, ...look }
}

/** The filter's dates: those that were picked, and for the rest the year that ends today or on the picked end. */
export function withDefaultRange(picked: Pick<BookJrnCriteria, 'startDealTime' | 'endDealTime'>) {
  const end = dayjs(picked.endDealTime || undefined)
  // A `Date` runs over: a year before 29 February is 1 March.
  const start = dayjs(new Date(end.year() - 1, end.month(), end.date() + 1))
  return {
    startDealTime: picked.startDealTime || start.format('YYYY-MM-DD'),
    endDealTime: picked.endDealTime || end.format('YYYY-MM-DD'),
  }
}
