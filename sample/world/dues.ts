import type { Context } from 'hono'
import type { PayAmountQuery } from '@/api/lookups'
import type { PayListQuery } from '@/api/payments/orders'
import type { SellReceQuery } from '@/api/receipts'
import { compareAmounts, fromCents, subtractAmounts, sumAmounts, toCents, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { compare, is, mentions, within, withId } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { findCar, nameOf } from './cars'
import { FEE, feeItems } from './feeItems'
import type { Entry } from './journal'
import { accounts, findPayee, STAFF, tradingBodies } from './parties'

/** One fee of a debt, for one car. */
type Line = Pick<Entry, 'feeId' | 'feeAmt' | 'carOrderNo' | 'remarks'>

/** What an area tells of a debt. */
export interface Debt {
  /** The area's own number of what it is owed for. */
  bizNo: string
  carOrderNo?: string
  amount: Amount
  /** The fee item that its payments are booked under. */
  feeId: Id
  /** Of a debt that is paid in one, its fees. Several are booked as a split entry, so each car bears its own. */
  lines?: Line[]
  /** Who is paid, or pays: `findPayee`. */
  payeeId?: Id
  /** The company's side: the car's trader unless said otherwise. */
  traderId?: Id
  applicantId?: Id
}

/** What a payment may tell of itself. */
type Payment = Partial<Omit<Entry, 'id' | 'feeAmt' | 'feeTyp'>>

export interface DueSeed extends Debt {
  createTime?: string
  /** What has been paid already. `settled` is not called: the area's seed shows the outcome. */
  paid?: (Payment & { feeAmt: Amount })[]
  pending?: Amount
  cancelled?: boolean
}

export interface Due extends Debt {
  kind: string
  direction: 'in' | 'out'
  /** The number of its payment or receipt order. */
  ordNo: string
  traderId: Id
  applicantId: Id
  createTime: string
  cancelled?: boolean
  /** Sent or announced, but not confirmed. The area that moves the money keeps it. */
  pending: Amount
  /** Its payments, as they stand in the journal. */
  entries: Entry[]
}

interface Kind {
  seed?(c: Context): DueSeed[]
  /** The last of it has been paid. */
  settled?(c: Context, due: Due): unknown
}

const kinds = new Map<string, Kind & { all(c: Context): Due[] }>()
/** With repeats, so that a test can tell when two areas claim one kind. */
export const declaredDueKinds: string[] = []

export const paidOf = (due: Due) => sumAmounts(due.entries.map((entry) => entry.feeAmt))
export const unpaidOf = (due: Due) => subtractAmounts(due.amount, paidOf(due))
/** What waits for confirmation is not asked for again. */
export const askedOf = (due: Due) => subtractAmounts(unpaidOf(due), due.pending)

/** Unpaid, partly paid, settled or cancelled. */
export function statusOf(due: Due) {
  if (due.cancelled) return 'N'
  if (toCents(unpaidOf(due)) <= 0) return 'S'
  return due.entries.length ? 'P' : 'U'
}
export const isOpen = (due: Due) => ['U', 'P'].includes(statusOf(due))

function enter(c: Context, due: Due, payment: Payment & { feeAmt: Amount }) {
  const out = due.direction === 'out'
  const payee = findPayee(c, due.payeeId)
  const entry: Entry = {
    id: `${due.ordNo}-${due.entries.length + 1}`,
    feeTyp: out ? 'PAY' : 'INCOME',
    catalogId: due.carOrderNo ? 'CAR_FEE' : 'DAILY_FEE',
    feeId: due.feeId,
    dealTime: due.createTime,
    payModId: (out ? FEE.payByBank : FEE.collectByBank).id,
    feeAttribute: due.traderId,
    accId: accounts.find(({ traderId }) => traderId === due.traderId)?.id,
    applyId: due.applicantId,
    notInProfit: withId(feeItems, due.feeId)?.notInProfit,
    correlateName: payee?.recName,
    correlateAcctNo: payee?.recCardNo,
    carOrderNo: due.carOrderNo,
    systemFlag: 'Y',
    ...payment,
  }
  if (due.lines && due.lines.length > 1)
    entry.subJrnList = due.lines.map((line, at) => ({ ...entry, ...line, id: `${entry.id}-${at + 1}` }))
  due.entries.push(entry)
  return entry
}

/** Declares a kind of debt, and gives the function that makes one. */
export function dueKind(name: string, direction: Due['direction'], kind: Kind = {}) {
  function add(c: Context, list: Due[], { paid = [], createTime = daysAgo(1), ...told }: DueSeed) {
    const round = list.filter(({ bizNo }) => bizNo === told.bizNo).length + 1
    const due: Due = {
      ...told,
      kind: name,
      direction,
      ordNo: dueNumber(name, direction, told.bizNo, round),
      traderId: told.traderId ?? findCar(c, told)?.traderId ?? tradingBodies[0]!.id,
      applicantId: told.applicantId ?? STAFF.sales.userId,
      createTime,
      pending: told.pending ?? '0.00',
      entries: [],
    }
    for (const payment of paid) enter(c, due, payment)
    list.push(due)
    return due
  }

  const all = perCompany(`dues ${name}`, (c) => {
    const list: Due[] = []
    for (const seed of kind.seed?.(c) ?? []) add(c, list, seed)
    return list
  })
  const latest = (c: Context, bizNo: string) => all(c).findLast((due) => due.bizNo === bizNo)
  const owe = (c: Context, debt: Debt) =>
    add(c, all(c), { applicantId: sessionOf(c).account.user.userId, ...debt, createTime: now() })

  kinds.set(name, { ...kind, all })
  declaredDueKinds.push(name)
  return Object.assign(owe, { all, latest })
}

/** A due's `ordNo`, known without reading it: for seeds, tests and links. */
export const dueNumber = (kind: string, direction: Due['direction'], bizNo: string, round = 1) =>
  `${direction === 'out' ? 'FK' : 'SK'}${kind.slice(0, 2).toUpperCase()}${bizNo.replace(/^\D+/, '')}${round}`

/** Newest first. */
export const dues = (c: Context) =>
  [...kinds.values()].flatMap((kind) => kind.all(c)).toSorted((a, b) => compare(b.createTime, a.createTime))

/** Pays or receives all or a part, and gives its entry in the journal. */
export function settle(c: Context, due: Due, amount: Amount, payment?: Payment) {
  if (!isOpen(due)) refuse('该款项已结清或已取消')
  if (toCents(amount) <= 0) refuse('金额必须大于0')
  if (compareAmounts(amount, unpaidOf(due)) > 0) refuse('金额不能超过未结金额')
  const entry = enter(c, due, { dealTime: now(), ...payment, feeAmt: fromCents(toCents(amount)) })
  if (!isOpen(due)) kinds.get(due.kind)?.settled?.(c, due)
  return entry
}

/** The tab of the payment list that a kind stands under. */
const payTabs: Record<string, string> = { purchase: '01', fee: '02', maintenance: '02', commission: '02', group: '03' }

/** The criteria of the payment list, which the payments set here: they need that area's records. */
export const payFilter: { holds?(c: Context, due: Due, query: PayAmountQuery & PayListQuery): boolean } = {}

/** A car that was sold anew is listed with its latest sale only. */
function isListedSale(c: Context, due: Due, query: PayAmountQuery & Partial<SellReceQuery>) {
  const sales = kinds.get('sale')?.all(c)
  const completed = statusOf(due) === 'S' ? due.entries.at(-1)?.dealTime.slice(0, 10) : undefined
  return [
    due === sales?.findLast(({ bizNo }) => bizNo === due.bizNo),
    is(query.status, statusOf(due)),
    is(query.confirmFlag, toCents(due.pending) ? 'Y' : 'N'),
    within(completed, query.sellRecvCompleteTimeStart, query.sellRecvCompleteTimeEnd),
    mentions(query.sellNm, findCar(c, due)?.sellerNickNm),
    within(due.amount, query.buyerPriceStart, query.buyerPriceEnd),
  ].every(Boolean)
}

/** What the payment list or the list of sale receipts holds: its rows, its totals and its badge all ask here. */
export const listedDues = (c: Context, query: PayAmountQuery) =>
  dues(c).filter((due) => {
    const car = findCar(c, due)
    const tab = payTabs[due.kind]
    return [
      query.type === 'INCOME'
        ? isListedSale(c, due, query)
        : tab && is(query.jrnBigType, tab) && (payFilter.holds?.(c, due, query) ?? true),
      is(query.traderId, due.traderId),
      mentions(query.carInfo, due.ordNo, due.carOrderNo, car?.vinNo, car && nameOf(car)),
    ].every(Boolean)
  })
