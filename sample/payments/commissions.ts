/*
 * Seeds the commissions in many payment states and for several kinds of payee, and registers them
 * as outgoing dues when the module is loaded. Each row feeds two places: car, payee and amount go
 * into the due, while the payment part goes into seededPayments, which the ledger lays over the
 * waiting sub-order. The two meet through the main order number, which is derived from the row's
 * position.
 */
import type { PaySubOrder } from '@/api/payments/orders'
import { inTurn } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { dueKind, dueNumber } from '../world/dues'
import { FEE } from '../world/feeItems'
import { CAR, type CarName } from '../world/lot'
import { PAYEE } from '../world/parties'

type Row = [car: CarName, payee: keyof typeof PAYEE, amount: string, payment: PaySubOrder, days?: number]

const byHand = { payMode: '05', paymentType: '04', offlinePayforType: FEE.payByBank.id, accId: 51 }
const byEAccount = { payMode: '06', paymentType: '04', accId: 52, payNm: '城东分公司电子账户' }
/**
 * wpqPayId and payNm repeat an entry of payingAccounts and have to agree with it. Account 81 has
 * type C there and 83 has type P, so this preset and the next are finished in different ways.
 */
const byCompanyBank = { payMode: '07', paymentType: '04', wpqBankCode: '01', wpqPayId: 81, payNm: '城东分公司结算户' }
const byPersonalBank = { payMode: '07', paymentType: '04', wpqBankCode: '03', wpqPayId: 83, payNm: '陆景行一卡通' }

/** Every commission under the name of what it is there for, each with its one sub-order. */
const rows = {
  simplePayee: ['depositReceived', 'simple', '600.00', { paySts: 'OU' }],
  noBranch: ['sold', 'noBranch', '2000.00', { paySts: 'OU' }],
  customMode: ['reserved', 'longCard', '1800.00', { paySts: 'OU' }],
  blacklisted: ['sellOutToSubmit', 'blacklisted', '1200.00', { paySts: 'OU' }],
  inBatch: ['soldWithTradeIn', 'longCard', '1000.00', { paySts: 'OU' }],
  inReview: ['saleWithTradeIn', 'longCard', '1500.00', { paySts: 'D', ...byEAccount }],
  reviewRefused: ['saleToFirm', 'usual', '800.00', { paySts: 'R', ...byEAccount }],
  eAccountToFinish: ['saleInReview', 'longCard', '2200.00', { paySts: 'OC', ...byEAccount }],
  personToFinish: ['sellOutInReview', 'longCard', '1300.00', { paySts: 'OC', ...byPersonalBank }],
  companyToFinish: ['sellOutReturned', 'workshop', '900.00', { paySts: 'OC', ...byCompanyBank }],
  running: ['showpiece', 'usual', '1380.00', { paySts: 'OP', ...byCompanyBank }],
  failed: ['brandNew', 'usual', '500.00', { paySts: 'F', ...byCompanyBank }],
  refused: ['settling', 'noBranch', '300.00', { paySts: 'PR', remarks: '介绍人与订单登记的不一致' }],
  cancelled: ['abandoned', 'usual', '700.00', { paySts: 'N', ...byHand }],
  firmBatchFirst: ['soldByBroker', 'workshop', '1600.00', { paySts: 'OU' }, 18],
  firmBatchSecond: ['consignmentSettling', 'workshop', '400.00', { paySts: 'OU' }, 19],
  bankBatchFirst: ['sold', 'longCard', '1100.00', { paySts: 'OC', ...byPersonalBank }, 20],
  bankBatchSecond: ['settling', 'longCard', '350.00', { paySts: 'OC', ...byPersonalBank }, 21],
} satisfies Record<string, Row>

type Name = keyof typeof rows
const names = Object.keys(rows) as Name[]
/**
 * Position 0 gives YJ202503002001, and inBatch at position 4 gives YJ202503002005. A row put in
 * between shifts the numbers of all rows after it.
 */
const bizNoOf = (name: Name) => `YJ202503${String(2001 + names.indexOf(name)).padStart(6, '0')}`

/** The main order of each, the same in every company: for tests and links. Its sub-order adds "-1". */
export const COMMISSION = Object.fromEntries(
  names.map((name) => [name, dueNumber('commission', 'out', bizNoOf(name))]),
) as Record<Name, string>

/**
 * These payment objects are the same for every company. The ledger spreads them into new objects,
 * so a change in one company doesn't reach the others.
 */
export const seededPayments = new Map(names.map((name): [string, PaySubOrder] => [COMMISSION[name], rows[name][3]]))

dueKind('commission', 'out', {
  seed: () =>
    names.map((name, at) => {
      // Without days of its own a row ages by position: 0 to 3 are 1 day old, 4 to 7 are 2.
      // Members should be older than their batch: inBatch is 2 days old, its batch 1.
      const [car, payee, amount, { paySts }, days = 1 + Math.floor(at / 4)] = rows[name] as Row
      return {
        bizNo: bizNoOf(name),
        carOrderNo: CAR[car].carOrderNo,
        amount,
        feeId: FEE.commission.id,
        payeeId: PAYEE[payee],
        createTime: daysAgo(days, inTurn(['17:20:00', '15:05:00', '11:40:00', '09:15:00'], at)),
        cancelled: paySts === 'N',
      }
    }),
})
