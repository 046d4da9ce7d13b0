/*
 * Creates a quick collection and tells useMaking how to recognise it among the newest rows.
 */
import { createOtherOrder, quickReceList, type NewCollection } from '@/api/collections/records'
import { useMaking } from '@/composables/useMaking'
import { toCents } from '@/utils/money'
import { categoryList, startFilter } from './rules'

/** Makes a quick collection. */
export const useCreating = () =>
  useMaking({
    send: (form: NewCollection) => createOtherOrder({ ...form, payMode: '07' }),
    // Looks at the first 20 rows of the unfiltered start list; no reply counts as no rows.
    newest: async () =>
      (await quickReceList({ pageNum: 1, pageSize: 20, carInfo: '', categoryList, ...startFilter() }))?.content ?? [],
    idOf: (row) => row.id,
    // The car is compared only if the form has one.
    cameOf: (row, form) =>
      toCents(row.totalAmount) === toCents(form.payAmount) &&
      row.feeName === form.feeNm &&
      (!form.carOrderNo || row.carOrderNo === form.carOrderNo),
  })
