import type { BatchPayDetailRow, BatchPayOrder } from '@/api/payments/batches'
import { isDaily } from '@/codes/fees'
import { BATCH_PROOF, BY_BANK, BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import { subOrderRules, type PayRules } from './payRules'

const isIn = ({ paySts = '' }: BatchPayOrder, ...statuses: string[]) => statuses.includes(paySts)

/** It shows how it was paid, in place of the form. */
export const isHandled = (batch: BatchPayOrder) => isIn(batch, 'OC', 'S')
/** It may still be cancelled or refused. */
export const mayEnd = (batch: BatchPayOrder) => !isIn(batch, 'OC', 'S', 'N')
/** A batch of fees, which any mode may pay. */
export const ofFees = (batch: BatchPayOrder) => batch.jrnType === '06'

export const batchRules = (members: () => BatchPayDetailRow[], carOrderNo?: string): PayRules => ({
  // In review, on its way or arrived, the money must not be sent again.
  isOpen: (batch) => mayEnd(batch) && !isIn(batch, 'D', 'OP', 'OS'),
  start: (batch) => (isIn(batch, 'OU') ? subOrderRules.start!(batch) : {}),
  forcesManual: ({ recAcctType }) => recAcctType === '04' || recAcctType === '00',
  locksManual: true,
  fixedModes: ofFees,
  carOrderNo,
  rows: ({ payMode, jrnType }) => ({
    paymentType: true,
    accId: payMode === BY_HAND,
    payId: payMode === BY_E_ACCOUNT,
    payeeBank: payMode === BY_BANK,
    grounds: payMode === BY_E_ACCOUNT && jrnType === '04',
  }),
  listedId: 'accId',
  proofType: BATCH_PROOF,
  duplicatesAmong: () => members().map((row) => row.ordNo),
  verifies: (batch) => !isDaily(batch.feeType),
})
