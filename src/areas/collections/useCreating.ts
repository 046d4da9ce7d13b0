import { createOtherOrder, quickReceList } from '@/api/collections/records'
import type { CollectionRecord, NewCollection } from '@/api/collections/records'
import { useLoad } from '@/composables/useLoad'
import { toCents } from '@/utils/money'
import { refusalOf } from '@/utils/request'
import { categoryList, startFilter } from './rules'

async function newest() {
  return (await quickReceList({ pageNum: 1, pageSize: 20, carInfo: '', categoryList, ...startFilter() }))?.content ?? []
}

const cameOf = (row: CollectionRecord, form: NewCollection) =>
  toCents(row.totalAmount) === toCents(form.payAmount) &&
  row.feeName === form.feeNm &&
  (!form.carOrderNo || row.carOrderNo === form.carOrderNo)

/** Makes a quick collection. `made` is the record for a `recheck`: the id of one that an earlier attempt has made. */
export function useCreating() {
  /** Each with the rows that were there before it: the same fee may have been collected already. */
  const attempts: { form: NewCollection; before: CollectionRecord[] }[] = []

  const made = useLoad(async () => {
    const rows = attempts.length ? await newest() : []
    return rows.find((row) =>
      attempts.some(({ form, before }) => cameOf(row, form) && !before.some(({ id }) => id === row.id)),
    )?.id
  })

  async function create(form: NewCollection) {
    try {
      attempts.push({ form, before: await newest() })
    } catch (error) {
      // A list that is refused must not make collecting impossible.
      if (!refusalOf(error)) throw error
    }
    return createOtherOrder({ ...form, payMode: '07' })
  }

  return { made, create }
}
