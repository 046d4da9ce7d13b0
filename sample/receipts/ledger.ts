/*
 * Keeps the receipts of each sale beside its due and books money into both. A ledger is built from
 * the due's entries and the unbooked seeds when it is first asked for, and from then on it is a
 * list of its own that must be kept in step. Booking settles the amount on the due, gives the new
 * entry the receipt's number and recounts what is pending. Code that changes a receipt elsewhere
 * has to call recount itself.
 */
import type { Context } from 'hono'
import type { SellReceItem } from '@/api/receipts'
import { E_ACCOUNT, OFFLINE } from '@/codes/collections'
import { VOUCHERS } from '@/codes/receipts'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { minutesAfter } from '../kit/time'
import { oweSale } from '../orders/deals'
import { settle, type Due } from '../world/dues'
import { findEmployee, findPayee } from '../world/parties'
import { pendingOf, unbookedOf } from './seeds'

/** A receipt that has arrived has the number of its entry in the journal. */
type Receipt = SellReceItem & { ordNo: string; createTime: string }

/**
 * The key is the due object itself, so a copy of a due would start a second ledger. issued counts
 * the numbers given out and doesn't fall when a receipt is deleted, unlike the length of the list.
 */
const ledgers = perCompany('receipts', () => new Map<Due, { receipts: Receipt[]; issued: number }>())

function basicsOf(c: Context, due: Due, createTime: string) {
  const buyer = findPayee(c, due.payeeId)
  return {
    carOrderNo: due.carOrderNo,
    createTime,
    paymentTime: createTime,
    createBy: findEmployee(due.applicantId)?.nickName,
    payNm: buyer?.recName,
    payBankAcctNo: buyer?.recCardNo,
    refundAmount: 0,
  }
}

/**
 * Arrived receipts come first, and unbooked ones are numbered on from them: after two entries the
 * first ends in -3. Their times start 90 minutes after the due's creation and go up in steps of
 * 40, so the second is at 130.
 */
function seedOf(c: Context, due: Due): Receipt[] {
  const vouchers = () => [{ fileType: VOUCHERS, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }]
  // The deposit came by e-account, the rest by transfer.
  const arrived = due.entries.map((entry, at) => ({
    ...basicsOf(c, due, entry.dealTime),
    ordNo: String(entry.id),
    paySts: 'S',
    receAmount: Number(entry.feeAmt),
    accId: entry.accId,
    ...(at ? { receMode: OFFLINE, offlinePayType: String(entry.payModId), payType: '02' } : { receMode: E_ACCOUNT }),
  }))
  // A car that is sold again starts without them.
  const unbooked = (Number(due.pending) ? unbookedOf(due) : []).map((told, at) => ({
    ...basicsOf(c, due, minutesAfter(due.createTime, 90 + at * 40)),
    ordNo: `${due.ordNo}-${arrived.length + at + 1}`,
    ...told,
  }))
  // Vouchers are added once the mode of each receipt is settled, and each offline receipt gets a
  // list of its own.
  return [...arrived, ...unbooked].map((one) => ({
    ...one,
    qeltFileDtoList: one.receMode === OFFLINE ? vouchers() : undefined,
  }))
}

function ledgerOf(c: Context, due: Due) {
  if (!ledgers(c).has(due)) {
    const receipts = seedOf(c, due)
    // Numbering goes on from the seeds: one entry and four unbooked receipts make 5, so the next
    // number ends in -6.
    ledgers(c).set(due, { receipts, issued: receipts.length })
  }
  return ledgers(c).get(due)!
}

export const receiptsOf = (c: Context, due: Due) => ledgerOf(c, due).receipts
/**
 * An order number can have several sales over time; the latest one counts.
 */
export const saleOf = (c: Context, carOrderNo = '') => oweSale.latest(c, carOrderNo) ?? refuse('收款订单不存在')

export function findReceipt(c: Context, ordNo?: string) {
  // Going through the sales also builds the ledgers that don't exist yet, so seeded receipts are
  // found too.
  for (const due of oweSale.all(c)) {
    const receipt = receiptsOf(c, due).find((one) => one.ordNo === ordNo)
    if (receipt) return { due, receipt }
  }
  return refuse('收款记录不存在')
}

/** Call it after every change of a sale's receipts. */
export const recount = (c: Context, due: Due) => void (due.pending = pendingOf(receiptsOf(c, due)))

/**
 * Works for a waiting receipt in the ledger as well as for a new one. Without a payment time the
 * creation time is used.
 */
export function book(c: Context, due: Due, receipt: Receipt) {
  const { receAmount = 0, paymentTime = receipt.createTime, offlinePayType, accId, remarks } = receipt
  const entry = settle(c, due, receAmount, {
    dealTime: paymentTime,
    remarks,
    ...(offlinePayType && { payModId: Number(offlinePayType) }),
    ...(accId && { accId: Number(accId) }),
  })
  // This shared number is what lets a deletion find the entry that belongs to the receipt.
  entry.id = receipt.ordNo
  // Has to come before recount, or a receipt that was waiting would still be counted as pending.
  receipt.paySts = 'S'
  recount(c, due)
}

/** Money that finance enters itself needs no confirmation. */
export function bookNew(c: Context, due: Due, told: SellReceItem & { createTime: string }) {
  // The ledger must exist before book adds its entry to the due. Built afterwards, it would
  // already contain that entry as an arrived receipt, and the push below would list the money
  // twice.
  const ledger = ledgerOf(c, due)
  const receipt = { ...basicsOf(c, due, told.createTime), ...told, ordNo: `${due.ordNo}-${++ledger.issued}` }
  book(c, due, receipt)
  ledger.receipts.push(receipt)
}
