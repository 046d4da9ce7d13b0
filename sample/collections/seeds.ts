/*
 * Supplies the collections that the data starts with: eight written by hand and named in
 * COLLECTION, and 38 older ones generated by rule. onCar and daily fill in what the two sorts have
 * in common, a fee on a car's order or one without a car, and parts lists the children of a
 * collection. The refund seeds find their collection here through childId.
 */
import type { Id } from '@/utils/request'
import { inTurn } from '../kit/rows'
import { FEE } from '../world/feeItems'
import { CAR } from '../world/lot'

/** The collections that tests and links name. A child's id is `childId` of these. */
export const COLLECTION = {
  open: 9001,
  partlyPaid: 9002,
  dailyFee: 9003,
  cancelled: 9004,
  withoutAccounts: 9005,
  aboveScanLimit: 9006,
  paid: 9007,
  payBack: 9008,
}
/**
 * Collection 9002 and part 1 give 900201. Part numbers must stay below 100, or the id would run
 * into the next collection's.
 */
export const childId = (id: number, number: number) => id * 100 + number
export const numberOf = (id: Id, day = '20250328') => `SK${day}${String(id).padStart(6, '0')}`

export interface Seed {
  id: number
  amount: string
  feeId: Id
  days: number
  carOrderNo?: string
  traderId?: Id
  remark?: string
  cancelled?: boolean
  /**
   * The parts may add up to less than the whole: partlyPaid has 2000 + 1800 + 1500 = 5300 of 6800.
   */
  parts?: [sts: 'OS' | 'OW' | 'ON', payType: string, amount: string][]
}

const onCar = (car: keyof typeof CAR, fee: keyof typeof FEE, amount: string, days: number) => ({
  carOrderNo: CAR[car].carOrderNo,
  feeId: FEE[fee].id,
  amount,
  days,
})
const daily = (fee: keyof typeof FEE, amount: string, days: number) => ({ feeId: FEE[fee].id, amount, days })

const named: Seed[] = [
  { id: COLLECTION.open, ...onCar('showpiece', 'deposit', '5000.00', 1), traderId: 11, remark: '客户周六到店提车' },
  {
    id: COLLECTION.partlyPaid,
    ...onCar('sellOutReturned', 'warranty', '6800.00', 2),
    traderId: 11,
    remark: '两年整车延保，分次付清',
    parts: [
      ['OS', '07', '2000.00'],
      ['ON', '01', '1800.00'],
      ['OW', '01', '1500.00'],
    ],
  },
  { id: COLLECTION.dailyFee, ...daily('parking', '2400.00', 3), traderId: 12, remark: 'B区两个车位，一个季度' },
  { id: COLLECTION.cancelled, ...onCar('consigned', 'deposit', '3000.00', 4), traderId: 11, cancelled: true },
  { id: COLLECTION.withoutAccounts, ...onCar('quick', 'transferIncome', '1200.00', 5), traderId: 13 },
  { id: COLLECTION.aboveScanLimit, ...onCar('reserved', 'deposit', '80000.00', 6), traderId: 11 },
  { id: COLLECTION.paid, ...daily('agency', '860.00', 7), parts: [['OS', '02', '860.00']] },
  { id: COLLECTION.payBack, ...onCar('sold', 'insuranceRebate', '450.00', 8), remark: '多付款项退回' },
]

const soldCars = ['sold', 'settling', 'soldByBroker', 'sellOutToSubmit', 'sellOutInReview', 'soldWithTradeIn'] as const
const carFees = ['transferIncome', 'loanRebate', 'insuranceRebate', 'warranty', 'transferIncome'] as const

const older = Array.from({ length: 38 }, (_, at): Seed => {
  // Ids run from 9011 to 9048 and ages from 9 to 46 days, so neither meets those of the named
  // collections.
  const [id, days] = [9011 + at, 9 + at]
  const amount = `${inTurn([800, 2600, 1350, 3980, 600, 1500, 4200], at)}.00`
  // Three of four are fees on a car and have no parts. Every fourth is a daily fee with one part
  // for the whole amount. At 15 this yields 9026, whose part the offline refunds need, so a change
  // to this rule can break them.
  if (at % 4 !== 3) return { id, ...onCar(inTurn([...soldCars], at), inTurn([...carFees], at), amount, days) }
  // At 3, collection 9014 is the only generated one whose part is 'OW'.
  const parts: Seed['parts'] = [[at === 3 ? 'OW' : 'OS', inTurn(['01', '06', '10'], at), amount]]
  return { id, ...daily(at % 8 === 3 ? 'agency' : 'parking', amount, days), parts }
})

export const seeds = [...named, ...older]
