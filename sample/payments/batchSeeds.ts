import type { BatchPayOrder } from '@/api/payments/batches'
import { CLAIM } from '../fees/seeds'
import { dueNumber } from '../world/dues'
import { FEE } from '../world/feeItems'
import { COMMISSION } from './commissions'

export const batchNumber = (count: number, month = '202503') => `PL${month}${String(3000 + count).padStart(6, '0')}`
const claims = (...batchNos: string[]) => batchNos.map((batchNo) => dueNumber('fee', 'out', batchNo))

const byHand = {
  payMode: '05',
  offlinePayforType: FEE.payByBank.id,
  paymentType: '04',
  handleRemark: '钣喷与轮胎合并结算',
}
const byBank = { payMode: '07', wpqPayId: 83, payNm: '陆景行一卡通', paymentType: '04', finCoreBizNo: 'CW202503003003' }

/** Every batch under the name of what it is there for, oldest first, with the main orders of its members. */
export const seededBatches = {
  paid: { days: 9, orders: claims(CLAIM.bumper, CLAIM.tyres), paySts: 'S', ...byHand },
  cancelled: { days: 6, orders: claims(CLAIM.monthlyValet, CLAIM.monthlyPolish), paySts: 'N' },
  toFinish: { days: 3, orders: [COMMISSION.bankBatchFirst, COMMISSION.bankBatchSecond], paySts: 'OC', ...byBank },
  toFirm: { days: 2, orders: [COMMISSION.firmBatchFirst, COMMISSION.firmBatchSecond], paySts: 'U', recAcctType: '00' },
  open: { days: 1, orders: [...claims(CLAIM.referral, CLAIM.listing), COMMISSION.inBatch], paySts: 'U' },
} satisfies Record<string, BatchPayOrder & { days: number; orders: string[] }>

/** The number of each, the same in every company: for tests and links. */
export const BATCH = Object.fromEntries(
  Object.keys(seededBatches).map((name, at) => [name, batchNumber(at + 1)]),
) as Record<keyof typeof seededBatches, string>

export const startsInBatch = (ordNo: string) =>
  Object.values(seededBatches).some(({ paySts, orders }) => paySts !== 'N' && orders.includes(ordNo))
