/*
 * Seeds the receipts of the sample pre-sales and the collections behind them. Each row becomes a
 * receipt, and those with a paid amount also a collection that takes its day and car from the
 * pre-sale seed.
 */
import { POS } from '@/codes/collections'
import type { Seed } from '../collections/seeds'
import { FEE } from '../world/feeItems'
import { CAR } from '../world/lot'
import { PRESALE, RECEIPT } from './numbers'
import { preSaleSeeds } from './seeds'

/**
 * Types not named here, INTENSION_MONEY among them, fall back to the deposit fee in feeIdOf.
 */
const fees: Record<string, typeof FEE.sale> = { BALANCE: FEE.sale, SERVICE: FEE.transferIncome }
export const feeIdOf = (recTyp = '') => (fees[recTyp] ?? FEE.deposit).id

/** Without `paid` it has no collection. One at TO_REC follows its collection from there. */
const rows: [ordNo: string, of: string, recTyp: string, amount: string, status: string, paid?: string][] = [
  [RECEIPT.collected, PRESALE.booked, 'INTENSION_MONEY', '2000.00', 'TO_REC', '2000.00'],
  [RECEIPT.partlyCollected, PRESALE.booked, 'DEPOSIT', '20000.00', 'TO_REC', '12500.50'],
  [RECEIPT.toCollect, PRESALE.booked, 'SERVICE', '1500.00', 'TO_REC', '0'],
  [RECEIPT.byHand, PRESALE.withoutVin, 'INTENSION_MONEY', '1000.00', 'REC_DONE'],
  [RECEIPT.refunding, PRESALE.cancelAudit, 'DEPOSIT', '5000.00', 'REFUNDING', '5000.00'],
  [RECEIPT.deducting, PRESALE.selling, 'DEPOSIT', '3000.00', 'DEDUCTEDING', '3000.00'],
  [RECEIPT.deducted, PRESALE.completed, 'DEPOSIT', '8000.00', 'DEDUCTED', '8000.00'],
  [RECEIPT.canceled, PRESALE.canceled, 'INTENSION_MONEY', '500.00', 'CANCEL'],
  [RECEIPT.refunded, PRESALE.refunded, 'DEPOSIT', '3000.00', 'REFUNDED', '3000.00'],
  [RECEIPT.partlyRefunded, PRESALE.refunded, 'SERVICE', '800.00', 'PART_FUND_SUCC', '800.00'],
]

export const receiptSeeds = rows.map(([ordNo, carBookOrdNo, recTyp, recAmount, status, paid], at) => {
  // Each row must name a seeded pre-sale, otherwise this destructuring throws while the module
  // loads.
  const [, , days, , car] = preSaleSeeds.find(([number]) => number === carBookOrdNo)!
  // Ids follow the row's position, the third row getting 8903, so a row inserted in between
  // renumbers those after it.
  const collection: Seed = {
    id: 8901 + at,
    amount: recAmount,
    feeId: feeIdOf(recTyp),
    days: days - 1,
    carOrderNo: car && CAR[car].carOrderNo,
    remark: `预售单${carBookOrdNo}`,
    parts: Number(paid) ? [['OS', POS, paid!]] : [],
  }
  // The string '0' is truthy, so such a receipt keeps its collection but has no parts: it is owed
  // and unpaid. A row without paid gets none, and flatMap below drops it.
  return { receipt: { ordNo, carBookOrdNo, recTyp, recAmount, status }, collection: paid ? collection : undefined }
})

/** They are seeded with all other collections, so that list and journal hold them before any pre-sale is read. */
export const preSaleCollections = receiptSeeds.flatMap(({ collection }) => collection ?? [])
