import { createPayRefundOrd, payRefundList, type PayBackRequest, type PayBackRow } from '@/api/payments/orders'
import { useLoad } from '@/composables/useLoad'
import { toCents } from '@/utils/money'
import { refusalOf } from '@/utils/request'

/** Makes a pay-back of a main order. `made` is the record for a `recheck`: one that an earlier attempt has made. */
export function usePayingBack(ordNo = '') {
  const listed = async () => (await payRefundList({ jrnNo: ordNo, pageSize: 1000, pageNum: 1 }))?.content ?? []
  /** Each with the rows that were there before it: the same amount may have been asked back already. */
  const attempts: { cents: number; before: PayBackRow[] }[] = []

  const made = useLoad(async () =>
    (attempts.length ? await listed() : []).find((row) =>
      attempts.some(
        ({ cents, before }) => toCents(row.totalAmount) === cents && !before.some(({ bizNo }) => bizNo === row.bizNo),
      ),
    ),
  )

  async function create(request: PayBackRequest) {
    try {
      attempts.push({ cents: toCents(request.payAmount), before: await listed() })
    } catch (error) {
      // A list that is refused must not make the pay-back impossible.
      if (!refusalOf(error)) throw error
    }
    return createPayRefundOrd(request)
  }

  return { made, create }
}
