/**
 * Builds the fixed numbers of the sample pre-sales, receipts and batches, as a prefix, a day and a
 * six-digit serial on a base of its own for each kind.
 */
export const preSaleNumber = (serial: number, day = '20250328') => `YS${day}${String(1700 + serial).padStart(6, '0')}`
export const receiptNumber = (serial: number, day = '20250328') => `YK${day}${String(3100 + serial).padStart(6, '0')}`
const batchNumber = (serial: number) => `PS20250328${String(40 + serial).padStart(6, '0')}`

/**
 * Position sets the number, counting from 1: refunded comes first in PRESALE and becomes
 * YS20250328001701. New names belong at the end, or the later ones shift.
 */
const numbered = <Name extends string>(numberOf: (serial: number) => string, ...names: Name[]) =>
  Object.fromEntries(names.map((name, at) => [name, numberOf(at + 1)])) as Record<Name, string>

// The records that tests and links name. `booked` has replaced `replaced`.

export const PRESALE = numbered(
  preSaleNumber,
  'refunded',
  'canceled',
  'completed',
  'replaced',
  'selling',
  'cancelAudit',
  'booked',
  'withoutVin',
)

export const RECEIPT = numbered(
  receiptNumber,
  'toCollect',
  'partlyCollected',
  'collected',
  'byHand',
  'canceled',
  'refunded',
  'deducted',
  'refunding',
  'deducting',
  'partlyRefunded',
)

export const BATCH = numbered(batchNumber, 'canceled', 'finished', 'selling', 'returned', 'inReview')
