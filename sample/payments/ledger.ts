/*
 * Keeps the sub-orders of each outgoing due and brings them in line with the journal. Nothing is
 * stored up front: paymentsOf seeds a due's list on first reading, then on each reading adds what
 * the journal has paid and closes what a settled or cancelled due leaves over. The other functions
 * read through it, so they see the same live objects. Paying goes the other way: book settles the
 * due and gives the new entry the number of the sub-order, which is how both are matched
 * afterwards.
 */
import type { Context } from 'hono'
import type { PayFacts, PaySubOrder } from '@/api/payments/orders'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, PAY_PROOF } from '@/codes/payments'
import type { Amount } from '@/utils/money'
import { claimOf, itemsOf, PAY_REFUSAL } from '../fees/claims'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { withId } from '../kit/rows'
import { daysAgo, minutesAfter } from '../kit/time'
import { findCar, nameOf } from '../world/cars'
import { dues, settle, statusOf, type Due } from '../world/dues'
import { FEE } from '../world/feeItems'
import type { Entry } from '../world/journal'
import { CAR } from '../world/lot'
import { accounts, findEmployee, findPayee, STAFF, traders } from '../world/parties'
import { startsInBatch } from './batchSeeds'
import { seededPayments } from './commissions'

// A main order is a due. A sub-order that is paid has the number of its entry in the journal.

/** What a sub-order doesn't share with its main order. */
export type Payment = PaySubOrder & { ordNo: string; paySts: string; payAmount: Amount }

/**
 * Keyed by the due object itself, not by its number, so a due that was replaced by a copy would
 * start again from its seed.
 */
const ledgers = perCompany('payments', () => new Map<Due, Payment[]>())

/**
 * Refused, failed, cancelled and finished sub-orders are not under way, so they keep their status
 * when the due is closed.
 */
export const isUnderWay = ({ paySts }: Payment) => ['OU', 'D', 'OC', 'OP'].includes(paySts)
/** Fees and commissions have one sub-order, over their whole amount. */
export const isPaidInOne = (due: Due) => ['fee', 'maintenance', 'commission'].includes(due.kind)
export const claimBehind = (c: Context, due: Due) => (due.kind === 'fee' ? claimOf(c, due.bizNo) : undefined)

/** By the kind of account that is paid from. */
const payModes: Record<string, string> = { '01': BY_E_ACCOUNT, '07': BY_BANK }

/**
 * Builds the finished sub-order for an entry in the journal. The pay mode follows from the type of
 * the account; an unknown type or no account counts as paid by hand.
 */
function outcomeOf(c: Context, due: Due, entry: Entry): Payment {
  const account = withId(accounts, entry.accId)
  const payMode = payModes[account?.accTyp ?? ''] ?? BY_HAND
  // One entry that settles the due gives paymentType 02. With two entries both get 01, even if the
  // due is settled by then.
  const whole = due.entries.length === 1 && statusOf(due) === 'S'
  const more = due.bizNo === CAR.partlyPaid.carOrderNo ? ['invoice.webp', 'paper-registration.webp'] : []
  const proofs = ['paper-voucher.webp', ...more].map((name) => storedPicture(c, name))
  return {
    ordNo: String(entry.id),
    paySts: 'OS',
    payAmount: entry.feeAmt,
    payMode,
    accId: entry.accId,
    payNm: account?.accName,
    paymentTime: entry.dealTime,
    handleDate: entry.dealTime,
    ...(due.kind === 'fee' ? { handleRemark: '费用报销' } : { paymentType: whole ? '02' : '01' }),
    ...(payMode === BY_BANK && { wpqBankCode: '01' }),
    ...(payMode === BY_HAND && {
      offlinePayforType: entry.payModId,
      qeltFileDtoList: [{ fileType: PAY_PROOF, filePathVoList: proofs }],
    }),
  }
}

const mistyped = [
  { payAmount: '0.05', remarks: '定金500元误按万元填写，请重新发起', updateDate: daysAgo(75, '10:12:40') },
  { payAmount: '100001234.00', remarks: '金额栏误填了合同编号，请核对', updateDate: daysAgo(75, '14:36:05') },
]

/** Those that nobody has paid yet. A purchase has none until a payment is launched. */
function unpaidSeedOf(due: Due): Payment[] {
  // Counts on from the entries: with one already in the journal, the waiting sub-order ends in -2.
  const ordNo = `${due.ordNo}-${due.entries.length + 1}`
  const waiting = { ordNo, paySts: 'OU', payAmount: due.amount }
  // The seeded facts come last, so a commission can start in a later status than OU.
  if (isPaidInOne(due)) return due.entries.length ? [] : [{ ...waiting, ...seededPayments.get(due.ordNo) }]
  if (due.bizNo === CAR.abandoned.carOrderNo)
    return mistyped.map((payment, at) => ({ ...payment, ordNo: `${due.ordNo}-${at + 1}`, paySts: 'PR' }))
  if (due.bizNo !== CAR.partlyPaid.carOrderNo || due.entries.length > 1) return []
  return [{ ...waiting, payAmount: '15000.00', payApplyRemarks: '车辆已提回，登记证书到手后付清尾款' }]
}

/** Who has handled and reviewed a payment that starts beyond those steps. */
function withHistory(due: Due, payment: Payment): Payment {
  // Without a pay mode nobody has handled it yet, so there is no history to add.
  if (!payment.payMode) return payment
  // For a due created at 17:20:00 without a handling date, handling falls at 17:50 and the review
  // at 18:02.
  const { paySts, handleDate = minutesAfter(due.createTime, 30) } = payment
  const review = {
    updateBy: STAFF.admin.nickName,
    updateDate: minutesAfter(handleDate, 12),
    ...(paySts === 'R'
      ? { reviewResults: 'N', remarks: '金额与约定不符' }
      : { reviewResults: 'Y', remarks: '同意付款' }),
  }
  // In status D the review is still to come, so none is added. The payment is spread last: its own
  // remarks and dates win over these defaults.
  return { handlerNm: STAFF.sms.nickName, handleDate, ...(paySts !== 'D' && review), ...payment }
}

/** Oldest first. It catches up with what other areas have paid or cancelled. */
export function paymentsOf(c: Context, due: Due) {
  // Must be asked before the list is stored, as has is true from then on. So the batch flag is set
  // on the first reading only, and a batch cancelled later doesn't get its members flagged again.
  const joined = !ledgers(c).has(due) && startsInBatch(due.ordNo)
  const payments = ledgers(c).get(due) ?? unpaidSeedOf(due).map((payment) => withHistory(due, payment))
  ledgers(c).set(due, payments)
  for (const entry of due.entries) {
    const known = payments.find(({ ordNo }) => ordNo === entry.id)
    if (!known) payments.push(withHistory(due, outcomeOf(c, due, entry)))
    else if (known.paySts !== 'OS') Object.assign(known, withHistory(due, outcomeOf(c, due, entry)))
  }
  if (joined) for (const payment of payments) payment.batchPayFlg = 'Y'
  const ending = due.kind === 'fee' && due.cancelled ? { paySts: 'PR', remarks: PAY_REFUSAL } : { paySts: 'N' }
  // A settled or cancelled due can't have anything waiting, so what is still under way ends here:
  // as refused for a cancelled fee, as cancelled otherwise.
  if (['S', 'N'].includes(statusOf(due))) for (const left of payments.filter(isUnderWay)) Object.assign(left, ending)
  // Numeric order puts -10 after -2. This sorts and returns the stored list itself, which is why
  // addPayment can simply push to it.
  return payments.sort((a, b) => a.ordNo.localeCompare(b.ordNo, 'en', { numeric: true }))
}

/** As the payment list tells it: unpaid is only a purchase of which nobody has ordered a payment. */
export function payStatusOf(c: Context, due: Due) {
  const underWay = paymentsOf(c, due).filter(isUnderWay)
  // One sub-order past OU is enough for PU. Otherwise a due in U becomes P, except a purchase with
  // nothing under way, which stays U.
  if (underWay.some(({ paySts }) => paySts !== 'OU')) return 'PU'
  return statusOf(due) === 'U' && (underWay.length || due.kind !== 'purchase') ? 'P' : statusOf(due)
}

export function addPayment(c: Context, due: Due, payAmount: Amount) {
  const payments = paymentsOf(c, due)
  // Numbered by count: with two sub-orders the next ends in -3.
  const payment: Payment = { ordNo: `${due.ordNo}-${payments.length + 1}`, paySts: 'OU', payAmount }
  payments.push(payment)
  return payment
}

export const findOrder = (c: Context, ordNo?: string) =>
  dues(c).find((due) => due.direction === 'out' && due.ordNo === ordNo)

export function paymentOf(c: Context, ordNo = '') {
  // Cuts the last part off to reach the main order, so A-12 looks for A. The sub-order must then
  // match the full number.
  const due = findOrder(c, ordNo.replace(/-\d+$/, ''))
  const payment = due && paymentsOf(c, due).find((one) => one.ordNo === ordNo)
  return due && payment ? { due, payment } : refuse('付款单不存在')
}

/** The money leaves. */
export function book(c: Context, due: Due, payment: Payment) {
  // Settles the due without looking at the payment's status, so the caller has to make sure that
  // it is still to be paid.
  const { payMode, offlinePayforType, paymentTime, accId, handleRemark } = payment
  const payee = findPayee(c, payment.recId)
  const entry = settle(c, due, payment.payAmount, {
    ...(payee && { correlateName: payee.recName, correlateAcctNo: payee.recCardNo }),
    payModId: Number((payMode === BY_HAND && offlinePayforType) || FEE.payByBank.id),
    remarks: handleRemark,
    ...(payMode === BY_HAND && paymentTime && { dealTime: paymentTime }),
    ...(accId && { accId: Number(accId) }),
  })
  // paymentsOf matches entries by this number. Without it the next reading would take the entry
  // for a separate payment and add a second sub-order.
  entry.id = payment.ordNo
  // Takes the time back from the entry, so that ledger and journal agree.
  Object.assign(payment, { paySts: 'OS', paymentTime: entry.dealTime })
}

export function factsOf(c: Context, due: Due): PayFacts {
  const car = findCar(c, { carOrderNo: due.carOrderNo })
  const claim = claimBehind(c, due)
  const trader = withId(traders, due.traderId)?.name
  // The order of the spreads matters: later ones override earlier ones. A fee starts with jrnType
  // 00 and ends with 04 or 05 once its claim is found.
  return {
    ordNo: due.ordNo,
    jrnType: due.kind === 'commission' ? '01' : '00',
    bizScene: due.kind === 'group' ? '02' : '01',
    feeType: car ? 'CAR_EXPENSES' : 'DAILY_EXPENSES',
    payChannelNo: due.bizNo,
    traderId: due.traderId,
    createDate: due.createTime,
    ...(claim && !car ? { feeAttributeName: trader } : { traderName: trader }),
    ...(due.kind === 'group' && { ownerAccProperty: 'PUBLIC', purcPriceRisk: '01' }),
    ...(car && {
      carOrderNo: car.carOrderNo,
      vinNo: car.vinNo,
      carBrand: nameOf(car),
      purcTyp: car.purcTyp,
      ownerAccProperty: car.ownerAccProperty,
      brokerName: withId(traders, car.brokerId)?.name,
      purcPriceRisk: '01',
      sellPriceRisk: '01',
    }),
    ...(due.kind === 'maintenance' && { jrnType: '05', settleType: 'MONTH_SETTLE' }),
    ...(claim && {
      jrnType: itemsOf(claim)[0]?.expenseGroup === 'CAR_MAINTENCE' ? '05' : '04',
      payChannelSource: car ? '011' : '02',
      settleType: claim.settleType,
    }),
  }
}

/** What the voucher tells of the paying side. */
function transferOf({ ordNo, payMode, accId }: Payment): PaySubOrder {
  const account = withId(accounts, accId)
  // Only the digits are kept: A12-3 gives 123, which becomes RG123 when paid by hand and JY123
  // otherwise.
  const serial = ordNo.replace(/\D/g, '')
  return {
    payNm: account?.accName,
    payBankAcctNo: account?.accNo,
    ...(payMode === BY_HAND
      ? { payNo: `RG${serial}`, payBankName: account?.accName?.match(/.{2}(商业银行|农商行|银行)/)?.[0] }
      : { outTradeNo: `JY${serial}` }),
  }
}

export function subOrderOf(c: Context, due: Due, payment: Payment): PaySubOrder {
  const facts = factsOf(c, due)
  const claim = claimBehind(c, due)
  const payee = findPayee(c, payment.recId ?? due.payeeId)
  // Goes from general to particular: facts of the due, then claim and payee, then the voucher once
  // paid, then the payment itself. Its ordNo thus replaces that of the main order, and its
  // batchPayFlg the default N.
  return {
    ...facts,
    feeItemTyp: facts.feeType,
    feeAttribute: facts.feeAttributeName && due.traderId,
    tradeBodyName: facts.traderName,
    batchPayFlg: 'N',
    createBy: findEmployee(due.applicantId)?.nickName,
    payApplyRemarks: claim?.applyRemarks,
    recId: payee?.id,
    recAcctInfoType: payee?.recAcctInfoType,
    receNm: payee?.recName,
    receBankAcctNo: payee?.recCardNo,
    receBankAcctNm: payee?.recBnkNm,
    receBankBranchNm: payee?.branchName,
    receBankBranchCode: payee?.branchNo,
    ...(payment.paySts === 'OS' && transferOf(payment)),
    ...payment,
  }
}
