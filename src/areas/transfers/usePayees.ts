import { watch } from 'vue'
import { payeeDropList } from '@/api/audit/payees'
import { useLoad, type Load } from '@/composables/useLoad'
import { BUY_IN, type TransferKind } from './kinds'

/** Who is paid for a car that was bought; asked once, as soon as the order is known, beside the screen's `record`. */
export function usePayees(kind: TransferKind, record: Load<unknown>, order: () => string | undefined) {
  const payees = useLoad(
    async () => {
      const carOrderNo = order()
      return kind === BUY_IN && carOrderNo ? payeeDropList({ carOrderNo, jrnType: '00' }) : undefined
    },
    { subject: order },
  )
  // The record's 重试 also brings payees that were lost with it.
  watch(
    () => record.state,
    (_, former) => former === 'failed' && payees.state === 'failed' && payees.reload(),
  )
  return payees
}
