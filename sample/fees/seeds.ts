/*
 * Builds the claims that each company starts with from a compact table. A row gives the status,
 * the payee and the items; its key names the claim, and its position settles the batch number,
 * applicant and time of filing. Items are gathered into one group per car, and a few claims then
 * get extra facts from a second table under the same names. The status isn't part of the claim:
 * it's offered separately, by batch number.
 */
import type { Context } from 'hono'
import type { ExpFeeItem, FeeApply, FeeApplyInfo } from '@/api/fees/records'
import { catalogTypOf, VOUCHER } from '@/codes/fees'
import type { Id } from '@/utils/request'
import { publicUrl } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { inTurn } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { FEE } from '../world/feeItems'
import { CAR, type CarName } from '../world/lot'
import { PAYEE, STAFF } from '../world/parties'
import { seededInvoice } from './invoices'

/** A claim as it was filed. Its state follows from its task and its due. */
export interface Claim extends FeeApply {
  /**
   * Identifies the claim everywhere: later claims point to it through lastBatchNo, and the seeded
   * status is found by it.
   */
  taskBatchNo: string
  feeApplyInfoList: FeeApplyInfo[]
  applicantId: Id
  createTime: string
}

/**
 * An item without a car is a daily expense. Amounts are texts with two decimals, as the claims
 * carry them.
 */
type Item = [fee: keyof typeof FEE, amount: string, car?: CarName]
/**
 * The payee is given by name here and becomes an id only when the claim is built.
 */
type Row = [feeStatus: string, payee: keyof typeof PAYEE, ...items: Item[]]

/** Every claim under the name of what it is there for, newest first. */
// prettier-ignore
const rows = {
  twoCars: ['TO_AUDIT', 'workshop', ['paint', '1356.00', 'showpiece'], ['valet', '280.50', 'showpiece'], ['haulage', '600.00', 'overdue']],
  daily: ['TO_AUDIT', 'usual', ['travel', '468.20'], ['office', '135.00']],
  unverifiedInvoice: ['TO_AUDIT', 'workshop', ['repair', '1356.00', 'inWorkshop']],
  secondStep: ['AUDIT_PROCESS', 'longCard', ['advertising', '12800.00']],
  awaitingPayment: ['PAYING', 'valet', ['valet', '360.00', 'brandNew']],
  refusedAgain: ['AUDIOT_REFUSE', 'workshop', ['repair', '2150.00', 'consigned']],
  paidByEAccount: ['PAY_SUCC', 'workshop', ['repair', '1356.00', 'reserved']],
  paidByHand: ['PAY_SUCC', 'simple', ['haulage', '450.00', 'depositReceived']],
  paymentRefused: ['PAY_REFUSE', 'noBranch', ['inspection', '320.00', 'priceInReview']],
  revoked: ['AUDIOT_CANCEL', 'usual', ['office', '89.90']],
  previousBatch: ['AUDIOT_REFUSE', 'workshop', ['repair', '2480.00', 'consigned']],
  withAgreement: ['PAYING', 'workshop', ['warrantyRepair', '1880.00', 'sold']],
  onSecondPage: ['TO_AUDIT', 'simple', ['haulage', '520.00', 'withPartners']],
  paidByBankDirect: ['PAY_SUCC', 'longCard', ['utilities', '2316.45']],
  polish: ['TO_AUDIT', 'valet', ['valet', '420.00', 'affiliated']],
  gearbox: ['AUDIT_PROCESS', 'workshop', ['repair', '10650.00', 'statusInReview']],
  monthlyValet: ['PAYING', 'valet', ['valet', '260.00', 'withoutFiles']],
  monthlyPolish: ['PAYING', 'valet', ['valet', '300.00', 'saleToFirm']],
  auctionTrip: ['PAY_SUCC', 'usual', ['travel', '1274.00']],
  lateTrip: ['AUDIOT_REFUSE', 'usual', ['travel', '960.00']],
  transfer: ['PAY_SUCC', 'usual', ['transferCost', '380.00', 'soldByBroker']],
  inspection: ['TO_AUDIT', 'noBranch', ['inspection', '299.00', 'soldWithTradeIn']],
  referral: ['PAYING', 'longCard', ['commission', '1500.00', 'sellOutInReview']],
  bumper: ['PAY_SUCC', 'workshop', ['paint', '780.00', 'saleInReview']],
  wrongCard: ['PAY_REFUSE', 'blacklisted', ['commission', '800.00', 'sellOutReturned']],
  printer: ['PAYING', 'usual', ['office', '1099.00']],
  towing: ['PAY_SUCC', 'simple', ['haulage', '380.00', 'consignmentSettling']],
  wrongCar: ['AUDIOT_CANCEL', 'valet', ['valet', '180.00', 'overdue']],
  tyres: ['PAY_SUCC', 'workshop', ['repair', '2240.00', 'sellOutReturned']],
  listing: ['PAYING', 'longCard', ['advertising', '3000.00']],
  noVoucher: ['AUDIOT_REFUSE', 'noBranch', ['inspection', '260.00', 'abandoned']],
  interior: ['PAY_SUCC', 'valet', ['valet', '560.00', 'saleToFirm']],
  stationery: ['PAY_SUCC', 'usual', ['office', '216.80']],
} satisfies Record<string, Row>

type ClaimName = keyof typeof rows
/**
 * The keys keep the order in which they're written, and the batch numbers count down along it: of
 * 33 rows, twoCars gets FY202503001033 and stationery FY202503001001. A row added at the top
 * leaves the other numbers alone; one added at the end raises all those above it.
 */
const names = Object.keys(rows) as ClaimName[]

/** The batch number of each, the same in every company: for seeds, tests and links. */
export const CLAIM = Object.fromEntries(
  names.map((name, at) => [name, `FY202503${String(1000 + names.length - at).padStart(6, '0')}`]),
) as Record<ClaimName, string>

/** The state that a seeded claim starts in. */
export const seededStatus = new Map(names.map((name) => [CLAIM[name], rows[name][0]]))

const vouchers = (c: Context, ...pictures: string[]) => [
  { fileType: VOUCHER, filePathVoList: pictures.map((name) => storedPicture(c, name)) },
]

/**
 * What sets single claims apart. A function may change the first item in place, as it already
 * belongs to the claim's groups, and returns the claim's own fields, which win over the usual
 * ones.
 */
const peculiarities: Partial<Record<ClaimName, (c: Context, firstItem: ExpFeeItem) => Partial<Claim>>> = {
  twoCars(c, firstItem) {
    // The work ran from 8 to 6 days ago, before the claim was filed 1 day ago. This invoice hangs
    // on the item, while the one returned below belongs to the claim as a whole.
    Object.assign(firstItem, {
      mtCompNm: '临澜市顺途汽车养护有限公司',
      groupSubType: 'REPAIR',
      payApplyBeginTime: daysAgo(8, '10:00:00'),
      payApplyEndTime: daysAgo(6, '08:30:00'),
      payApplyRemarks: '右前门划痕补漆',
      qeltFileRespVos: vouchers(c, 'paper-voucher.webp', 'car-detail.webp'),
      feeApplyInvoiceInfoVoList: [seededInvoice(c, 'ofItem')],
    } satisfies ExpFeeItem)
    return {
      applyRemarks: '两台车上架前的整备和拖车费用，已由本人垫付，请尽快安排报销。',
      applyFileRespVos: vouchers(c, 'paper-voucher.webp'),
      feeInvoiceInfoVos: [seededInvoice(c, 'ofClaim')],
    }
  },
  unverifiedInvoice: (c) => ({ feeInvoiceInfoVos: [seededInvoice(c, 'unverified')] }),
  // Follows previousBatch, FY202503001023, for the same fee and car. That batch is thereby used
  // up: filing refuses another claim that names it. The invoice is seeded as INIT, so it's free to
  // be claimed again.
  refusedAgain: (c) => ({ lastBatchNo: CLAIM.previousBatch, feeInvoiceInfoVos: [seededInvoice(c, 'refused')] }),
  paidByEAccount(c, firstItem) {
    Object.assign(firstItem, { payApplyRemarks: '更换刹车片', qeltFileRespVos: vouchers(c, 'paper-voucher.webp') })
    return { applyRemarks: '交车前保养', feeInvoiceInfoVos: [seededInvoice(c, 'paid')] }
  },
  withAgreement: (c) => ({
    replContractId: '1',
    replContractName: '售后维修补充协议',
    replContractPath: publicUrl(c, '/share/contract.pdf'),
  }),
  monthlyValet: () => ({ settleType: 'MONTH_SETTLE' }),
  monthlyPolish: () => ({ settleType: 'MONTH_SETTLE' }),
}

/**
 * Also used for the parked draft, so it takes plain items and a feeTyp and knows nothing of the
 * rows.
 */
export function groupsOf(items: Item[], feeTyp: string): FeeApplyInfo[] {
  // The set keeps each car once, in order of appearance: twoCars has showpiece, showpiece and
  // overdue, which gives two groups with two items and one. Items without a car share the value
  // undefined and so end up in a single group.
  return [...new Set(items.map(([, , car]) => car))].map((car) => {
    // Repeated on the group and on each of its items. Without a car, carOrderNo stays undefined.
    const place = { carOrderNo: car && CAR[car].carOrderNo, feeTyp, catalogTyp: catalogTypOf(feeTyp) }
    const expFeeItemVos = items
      .filter((item) => item[2] === car)
      .map(([fee, feeAmount]): ExpFeeItem => {
        const { id, feeNm, expenseGroup, expenseGroupId, expenseGroupName } = FEE[fee]
        const group = { expenseGroup, expenseGroupId, expenseGroupName }
        // The id becomes text here, so code that compares feeItem with a fee's numeric id can't
        // use strict equality.
        return { ...place, ...group, feeItem: String(id), feeName: feeNm, feeAmount }
      })
    // The group takes the expenseGroup of its last item, so for mixed items the order in the row
    // matters. There is always a last one, since each car came from an item.
    return { ...place, expenseGroup: expFeeItemVos.at(-1)!.expenseGroup, expFeeItemVos }
  })
}

/**
 * Makes new claim and item objects on each call, so changes to one company's claims don't reach
 * another's. Only the invoices are shared, with the invoice list of the same company.
 */
export const seedClaims = (c: Context) =>
  names.map((name, at): Claim => {
    const [, payee, ...items] = rows[name] as Row
    // The first item decides for the whole claim: a car means CAR_EXPENSES. A row therefore
    // mustn't mix items with and without a car.
    const feeTyp = items[0]![2] ? 'CAR_EXPENSES' : 'DAILY_EXPENSES'
    const feeApplyInfoList = groupsOf(items, feeTyp)
    // Two claims fall on each day, the later time first: positions 0 and 1 are 1 day ago at
    // 16:42:08 and 10:15:36, position 2 is 2 days ago. That keeps the list newest first. The extra
    // facts are spread last so that they can replace defaults such as CASH_SETTLE or the empty
    // invoice list.
    return {
      taskBatchNo: CLAIM[name],
      feeTyp,
      settleType: 'CASH_SETTLE',
      traderId: 11,
      recInfoId: PAYEE[payee],
      applicantId: inTurn([STAFF.admin, STAFF.admin, STAFF.sales], at).userId,
      createTime: daysAgo(1 + Math.floor(at / 2), inTurn(['16:42:08', '10:15:36'], at)),
      feeApplyInfoList,
      feeInvoiceInfoVos: [],
      ...peculiarities[name]?.(c, feeApplyInfoList[0]!.expFeeItemVos![0]!),
    }
  })
