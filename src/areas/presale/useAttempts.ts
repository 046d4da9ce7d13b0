import { preSellDetail, preSellList, type CarBookOrder, type CarBookRecInfo } from '@/api/presale/preSales'
import { useLoad } from '@/composables/useLoad'
import { toCents } from '@/utils/money'
import { refusalOf } from '@/utils/request'
import { startCriteria } from './filter'

type Numbers = (string | undefined)[]

export async function preSalesLike({ phone = '' }: CarBookOrder): Promise<Numbers> {
  const found = await preSellList({ ...startCriteria(), phoneAndVin: phone, pageNum: 1, pageSize: 50 })
  return (found?.content ?? []).map((row) => row.carBookOrdNo)
}

export async function receiptsLike({ carBookOrdNo, recTyp, recAmount }: CarBookRecInfo): Promise<Numbers> {
  return ((await preSellDetail({ carBookOrdNo }))?.recInfoRspVoList ?? [])
    .filter((row) => row.recTyp === recTyp && toCents(row.recAmount) === toCents(recAmount))
    .map((row) => row.ordNo)
}

/** For a form that creates a record. `made` is the record for a `recheck`: the number that an attempt has brought. */
export function useAttempts<Form>(numbersLike: (form: Form) => Promise<Numbers>) {
  const attempts: { form: Form; before: Numbers }[] = []

  const made = useLoad(async () => {
    for (const { form, before } of attempts) {
      const number = (await numbersLike(form)).find((one) => !before.includes(one))
      if (number) return number
    }
  })

  /** Before each sending. */
  async function note(form: Form) {
    try {
      attempts.push({ form, before: await numbersLike(form) })
    } catch (error) {
      // A list that is refused must not make saving impossible.
      if (!refusalOf(error)) throw error
    }
  }

  return { made, note }
}
