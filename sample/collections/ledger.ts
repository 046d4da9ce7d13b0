/*
 * Keeps the collections of each company: a due for the money owed, joined with the parts in which
 * it comes in. Dues and collections are made from the same seeds and find each other by number.
 * What has been paid is held by the due, while what waits for confirmation is derived from the
 * parts and copied to the due, so the two must be kept in step. Records for the screens are built
 * anew from both at each request, for a whole or for a single part.
 */
import type { Context } from 'hono'
import type { ChannelRequest } from '@/api/collections/channels'
import type { CollectionRecord } from '@/api/collections/records'
import { OFFLINE, POS, PROOF, SCAN } from '@/codes/collections'
import { sumAmounts, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { same, withId } from '../kit/rows'
import { daysAgo, minutesAfter, today } from '../kit/time'
import { preSaleCollections } from '../presale/receiptSeeds'
import { findCar, nameOf, pictureOf } from '../world/cars'
import { askedOf, dueKind, statusOf, type Due } from '../world/dues'
import { FEE, feeItems } from '../world/feeItems'
import { accounts, findEmployee, STAFF, traders } from '../world/parties'
import { refundSeeds } from './refundSeeds'
import { childId, numberOf, seeds as ownSeeds, type Seed } from './seeds'

/**
 * Dues and collections both go through this one list, which is why each seeded collection finds
 * its due.
 */
const seeds = [...ownSeeds, ...preSaleCollections]

/** One part of a collection: what it doesn't share with the whole. */
type Child = CollectionRecord & { id: number; receAmount: Amount; accId?: Id }

/** A due with the parts in which it is taken. Its number is the due's `bizNo`. */
export interface Collection {
  id: number
  /**
   * Holds the amount, the payments and the cancelled mark; the status is worked out from it and
   * not stored here.
   */
  due: Due
  /**
   * The amounts of those with 'OW' must add up to `due.pending`.
   */
  children: Child[]
  payRemarks?: string
  /**
   * Shown as the record's `updateTime`.
   */
  cancelTime?: string
  /** The customer stands at the counter, and pays through the channel that was opened last. */
  customer?: { channel?: ChannelRequest; asked: number }
}

export const merchants = [
  { posMercNo: '898320555210036', mercRemarks: '岫禾澜舟城东店收银台' },
  { posMercNo: '898320555210072', mercRemarks: '岫禾澜舟滨江店展厅' },
]

const startOf = (seed: Seed) => daysAgo(seed.days, '10:20:00')
/**
 * The start is at 10:20, so the first part falls at 10:45, the second at 11:55 and the third at
 * 13:05.
 */
const timeOf = (seed: Seed, part: number) => minutesAfter(startOf(seed), 25 + part * 70)
/**
 * Used for seeds and for live parts alike, so both count as pending by the same rule.
 */
const waitingOf = (children: Pick<Child, 'sts' | 'receAmount'>[]) =>
  sumAmounts(children.filter(({ sts }) => sts === 'OW').map((child) => child.receAmount))

export const oweCollection = dueKind('collection', 'in', {
  seed: () =>
    seeds.map((seed) => {
      const { id, amount, feeId, carOrderNo, traderId, cancelled, parts = [] } = seed
      // Parts with 'OS' become payments and those with 'OW' the pending sum; the rest count in
      // neither. With 300 as 'OS', 200 as 'OW' and 100 as 'ON', the due starts with 300 paid and
      // 200 pending.
      return {
        bizNo: numberOf(id),
        createTime: startOf(seed),
        amount,
        feeId,
        carOrderNo,
        traderId,
        cancelled,
        paid: parts.flatMap(([sts, , feeAmt], at) => (sts === 'OS' ? { feeAmt, dealTime: timeOf(seed, at) } : [])),
        pending: waitingOf(parts.map(([sts, , receAmount]) => ({ sts, receAmount }))),
      }
    }),
})

/**
 * Builds the parts from the same tuples as the due's payments and with the same times, so a part
 * and its payment show the same moment.
 */
const childrenOf = (c: Context, seed: Seed) =>
  (seed.parts ?? []).map(([sts, payType, receAmount], at): Child => {
    const time = timeOf(seed, at)
    const id = childId(seed.id, at + 1)
    // A part whose refund is under 'RS' in the refund seeds shows 'RP' instead of its own status.
    // That match relies on the part's id being made with `childId` from its place, counted from 1.
    // The remaining fields depend on the status and on the way of paying.
    return {
      id,
      sts: refundSeeds.some((refund) => refund.childId === id && refund.refundStatus === 'RS') ? 'RP' : sts,
      payType,
      receAmount,
      createTime: time,
      ...(sts === 'OS' && { finTime: time }),
      ...(sts === 'ON' && { updateTime: time, handleNm: STAFF.sms.nickName, cancelReason: '凭证金额与银行流水不符' }),
      ...([POS, SCAN].includes(payType) && { posMercNo: merchants[0]!.posMercNo, posName: merchants[0]!.mercRemarks }),
      ...(payType === OFFLINE && {
        paymentTime: time,
        offlinePayType: String(FEE.collectByBank.id),
        accId: accounts[0]!.id,
        qeltFileDtoList: [{ fileType: PROOF, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }],
      }),
    }
  })

/**
 * The due is looked up by the number made from the seed's id. The `!` holds as long as
 * `oweCollection` is seeded from the same list.
 */
export const collections = perCompany('collections', (c) =>
  seeds.map((seed): Collection => ({
    id: seed.id,
    due: oweCollection.latest(c, numberOf(seed.id))!,
    children: childrenOf(c, seed),
    payRemarks: seed.remark,
    cancelTime: seed.cancelled ? timeOf(seed, 1) : undefined,
  })),
)

/** Makes a collection over the due that `owe` makes for its number, of whatever kind. */
export function addCollection(c: Context, owe: (bizNo: string) => Due, payRemarks?: string) {
  // One above the highest id, not the count, as ids needn't be without gaps. The list must not be
  // empty: the highest of nothing is -Infinity.
  const id = Math.max(...collections(c).map((one) => one.id)) + 1
  const collection: Collection = { id, due: owe(numberOf(id, today())), children: [], payRemarks }
  // New collections go to the front.
  collections(c).unshift(collection)
  return collection
}

/** Call it after every change of the children. */
export const recount = ({ due, children }: Collection) => void (due.pending = waitingOf(children))

/**
 * A `bizNo` wins over an `id` when both are given. A request that matches nothing is refused, so
 * callers can use the result without a check.
 */
export const collectionOf = (c: Context, { id, bizNo }: { id?: Id; bizNo?: string }) =>
  collections(c).find((one) => (bizNo ? one.due.bizNo === bizNo : same(id, one.id))) ?? refuse('收款单不存在')

/**
 * Gives undefined when no part has the id, which lets callers go on to try it as a collection.
 */
export function findChild(c: Context, id?: Id) {
  const collection = collections(c).find(({ children }) => withId(children, id))
  return collection && { collection, child: withId(collection.children, id)! }
}

/**
 * What a whole and its parts have in common. The fee type depends on whether the due has a car,
 * and without one the car's fields are absent.
 */
function sharedOf(c: Context, { due, payRemarks }: Collection): CollectionRecord {
  const car = findCar(c, due)
  return {
    modTyp: '02',
    supplyStatus: '03',
    feeTyp: car ? 'CAR_FEE' : 'DAILY_FEE',
    feeName: withId(feeItems, due.feeId)?.feeNm,
    payeeId: due.traderId,
    payeeName: withId(traders, due.traderId)?.name,
    applyName: findEmployee(due.applicantId)?.nickName,
    payRemarks,
    ...(car && {
      carOrderNo: car.carOrderNo,
      carBrand: nameOf(car),
      vinNo: car.vinNo,
      leftFrontPic: pictureOf(car),
      hasOrdFlag: car.hasOrdFlag,
    }),
  }
}

/** Of a collection that was paid in full. */
function refundedStatus(children: Child[]) {
  if (!children.some(({ sts }) => sts === 'RP' || sts === 'RS')) return 'S'
  // Parts that were turned down brought no money, so they don't stand in the way: 'RS' with 'ON'
  // gives 'RS', but 'RS' with 'OS' gives 'RP'.
  return children.every(({ sts }) => sts === 'RS' || sts === 'ON') ? 'RS' : 'RP'
}

export function recordOf(c: Context, collection: Collection): CollectionRecord {
  const { id, due, children, cancelTime } = collection
  const sts = statusOf(due)
  // Refunds are looked at only once the due is 'S'; before that the due's own status is shown.
  // `incomeAmt` is what is still asked and `confirmAmt` what waits for confirmation. The last
  // payment gives the time of completion, and only for a due that is settled.
  return {
    ...sharedOf(c, collection),
    id,
    bizNo: due.bizNo,
    sts: sts === 'S' ? refundedStatus(children) : sts,
    payType: children.at(-1)?.payType,
    totalAmount: Number(due.amount),
    receAmount: Number(due.amount),
    incomeAmt: Number(askedOf(due)),
    confirmAmt: Number(due.pending),
    createTime: due.createTime,
    finTime: sts === 'S' ? due.entries.at(-1)?.dealTime : undefined,
    updateTime: cancelTime,
    receChildren: children.map((child) => ({ id: child.id, receAmount: Number(child.receAmount), sts: child.sts })),
  }
}

/** It carries the day of the whole. */
export const childNumber = ({ due }: Collection, id: Id) => numberOf(id, due.bizNo.slice(2, 10))

/**
 * The part is spread after the shared fields, so its own values win. `accId` is taken out and
 * shown as the account's name, and nothing is left to ask of a single part.
 */
export const childRecordOf = (c: Context, collection: Collection, { accId, ...child }: Child): CollectionRecord => ({
  ...sharedOf(c, collection),
  ...child,
  bizNo: childNumber(collection, child.id),
  totalAmount: Number(child.receAmount),
  receAmount: Number(child.receAmount),
  incomeAmt: 0,
  receAccNm: withId(accounts, accId)?.accName,
})

/**
 * Each part becomes a row of its own, so a collection with two waiting parts appears twice.
 */
export const waitingChildren = (c: Context) =>
  collections(c).flatMap((one) =>
    one.children.filter(({ sts }) => sts === 'OW').map((child) => childRecordOf(c, one, child)),
  )
