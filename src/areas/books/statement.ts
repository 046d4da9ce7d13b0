/*
 * Reduces the journal's filter to the criteria of a statement, and words such criteria as labelled
 * rows for reading. Codes in the lists become names by way of the filter's choices.
 */
import type { FilterChoices, StatementCriteria } from '@/api/books/journal'
import { catalogues } from '@/codes/books'
import type { Id } from '@/utils/request'

/**
 * The order here is the order of the rows. The `Record` type demands a label for a criterion added
 * to `StatementCriteria`.
 */
const labels: Record<keyof StatementCriteria, string> = {
  startDealTime: '费用发生起始日',
  endDealTime: '费用发生终止日',
  catalogTypList: '费用项类型',
  remarks: '费用备注',
  carIncomeList: '车辆收入费用项',
  carPayList: '车辆支出费用项',
  dailyIncomeList: '日常收入费用项',
  dailyPayList: '日常支出费用项',
}

/**
 * An empty list becomes null, because an empty array is truthy and would give `statementRows` a
 * label without lines. A filled one is copied, so later changes to the filter do not reach the
 * statement.
 */
const orNull = (list?: Id[] | null) => (list?.length ? [...list] : null)

/** What a statement takes of the journal's criteria. */
export const statementOf = (criteria: Partial<StatementCriteria> = {}): StatementCriteria => ({
  startDealTime: criteria.startDealTime ?? '',
  endDealTime: criteria.endDealTime ?? '',
  catalogTypList: orNull(criteria.catalogTypList),
  remarks: criteria.remarks ?? '',
  carIncomeList: orNull(criteria.carIncomeList),
  carPayList: orNull(criteria.carPayList),
  dailyIncomeList: orNull(criteria.dailyIncomeList),
  dailyPayList: orNull(criteria.dailyPayList),
})

/** A row for each criterion that is set; a list has a line for each of its codes. */
export function statementRows(criteria: StatementCriteria, choices?: FilterChoices | null) {
  const { carFeeIncome, carFeePay, dailyFeeIncome, dailyFeePay } = choices ?? {}
  const items = [carFeeIncome, carFeePay, dailyFeeIncome, dailyFeePay].flatMap((list) => list ?? [])
  // Ids are compared as texts, so 12 finds "12". A code that is no fee item, or has no name there,
  // is worded by the catalogue table.
  const nameOf = (code: Id) => items.find(({ id }) => String(id) === String(code))?.feeNm ?? catalogues.text(code)

  return Object.entries(labels).flatMap(([name, label]) => {
    const value = criteria[name as keyof StatementCriteria]
    return value ? { label, lines: Array.isArray(value) ? value.map(nameOf) : [value] } : []
  })
}
