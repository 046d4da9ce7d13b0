/*
 * Ties the approval tasks and debts of a purchase or sale to the order's ordSts. Seeds work
 * backwards, deriving tasks and dues from the status each car already has. Later events work
 * forwards: a passed audit moves the car and opens a debt, and settling that debt moves it again,
 * for a purchase from 07 to 071 and for a sale from 10 to 11. Both directions take amount, payee
 * and applicant from debtOf, so seeded and new debts are built alike.
 */
import type { Context } from 'hono'
import { compareAmounts, money, subtractAmounts, type Amount } from '@/utils/money'
import { minutesAfter } from '../kit/time'
import { cancelledSales, pendingOf, unbookedOf } from '../receipts/seeds'
import { carOf, cars, type Car } from '../world/cars'
import { dueKind, statusOf, type Debt, type DueSeed } from '../world/dues'
import { FEE } from '../world/feeItems'
import { CAR } from '../world/lot'
import { STAFF, staff } from '../world/parties'
import { taskKind, type Move, type TaskSeed } from '../world/tasks'

// An order's purchase and sale: each is approved, then owed, and moves the order on when it is paid.

type Side = 'purchase' | 'sale'

const withDeal = (c: Context, side: Side) => cars(c).filter((car) => car[side])
const priceOf = ({ prices }: Car, side: Side) => (side === 'sale' ? prices.sellPrice : prices.purcPrice)
/**
 * Staff are matched by nickname: the first match counts, and an unknown name gives undefined.
 */
const handlerOf = (car: Car, side: Side) =>
  staff.find(({ nickName }) => nickName === (side === 'sale' ? car.sellerNickNm : car.purcerNickNm))?.userId

/**
 * The amount is the price less that side's trade-in, so 100000 with a trade-in of 30000 leaves
 * 70000 owed.
 */
const debtOf = (car: Car, side: Side): Debt => ({
  bizNo: car.carOrderNo,
  carOrderNo: car.carOrderNo,
  amount: subtractAmounts(priceOf(car, side), car[side]?.tradeIn?.amount),
  feeId: FEE[side].id,
  payeeId: car[side]?.clientId,
  applicantId: handlerOf(car, side),
})

/** `parts` are the amounts paid so far, a day apart; without them it was paid in one. */
function dueOf(car: Car, side: Side, parts?: string[]): DueSeed {
  const debt = debtOf(car, side)
  // The car must have this side; withDeal filters for that before the seeds get here.
  const createTime = minutesAfter(car[side]!.time, 90)
  // An empty list means nothing is paid yet, while a missing one means paid in full. The first
  // part falls 45 minutes after the due was created, the second 45 + 1440 = 1485 minutes after it.
  const paid = (parts ?? [debt.amount]).map((feeAmt, at) => ({
    feeAmt,
    dealTime: minutesAfter(createTime, 45 + at * 24 * 60),
  }))
  return { ...debt, createTime, paid }
}

function purchaseDues(car: Car): DueSeed[] {
  const { ordSts, carOrderNo, ownerAccProperty } = car
  // The owner of a consigned car is paid once it is sold.
  if (ownerAccProperty === 'DELETGATE_SELL') return ordSts === '101' ? [dueOf(car, 'purchase', [])] : []
  // Still in approval, so nothing is owed yet.
  if (ordSts === '041') return []
  if (ordSts === '16') return [{ ...dueOf(car, 'purchase', []), cancelled: true }]
  // Of the statuses that get this far, only 07 still waits for money; the others are seeded as
  // paid in full.
  if (ordSts !== '07') return [dueOf(car, 'purchase')]
  return [dueOf(car, 'purchase', carOrderNo === CAR.partlyPaid.carOrderNo ? ['5000.00'] : [])]
}

function saleDues(car: Car): DueSeed[] {
  if (car.ordSts === '091') return []
  const pending = pendingOf(unbookedOf(car))
  // With a trade-in nothing has been paid so far; without one 10000.00 has.
  if (car.ordSts === '10') return [{ ...dueOf(car, 'sale', car.sale?.tradeIn ? [] : ['10000.00']), pending }]
  // A debt of 98000 is paid as 5000.00 and, a day later, the remaining 93000.
  const rest = subtractAmounts(debtOf(car, 'sale').amount, 5000)
  return [dueOf(car, 'sale', ['5000.00', rest])]
}

/**
 * Without a carStatus the car keeps the one it has.
 */
function move(car: Car, ordSts: string, carStatus = car.carStatus) {
  Object.assign(car, { ordSts, carStatus })
}

export const owePurchase = dueKind('purchase', 'out', {
  seed: (c) => withDeal(c, 'purchase').flatMap(purchaseDues),
  // In any status but 07 and 101, payment leaves the order where it is.
  settled(c, due) {
    const car = carOf(c, due)
    if (car.ordSts === '07') move(car, '071')
    if (car.ordSts === '101') move(car, '14')
  },
})

/** A purchase gets another price. What is owed for it follows, unless money has left already. */
export function reprice(c: Context, car: Car, purcPrice: Amount) {
  car.prices.purcPrice = purcPrice
  const due = owePurchase.latest(c, car.carOrderNo)
  // debtOf reads the price from the car, so the new price has to be set before this.
  if (due && statusOf(due) === 'U') due.amount = debtOf(car, 'purchase').amount
}

export const oweSale = dueKind('sale', 'in', {
  seed: (c) => [...cancelledSales(c), ...withDeal(c, 'sale').flatMap(saleDues)],
  settled(c, due) {
    const car = carOf(c, due)
    move(car, '11', 'SOLD')
    car.sellCompleteTime = due.entries.at(-1)?.dealTime.slice(0, 10)
  },
})

const auditOf = (car: Car, side: Side): TaskSeed<undefined> => ({
  bizNo: car.carOrderNo,
  carOrderNo: car.carOrderNo,
  applicantId: handlerOf(car, side),
  createTime: car[side]?.time,
  row: { taskSummarize: `${side === 'sale' ? '销售价' : '采购价'}${money(priceOf(car, side))}元` },
})

/** A dear car needs the word of finance too. The showpiece's second step was handed over. */
function purchaseFlow(car: Car) {
  const handedOver: Move = {
    commentId: '1',
    type: 'taskTransHandle',
    content: `${STAFF.guest.nickName}转办给${STAFF.sms.nickName}`,
    crtTime: minutesAfter(car.purchase!.time, 35),
    reason: '今天外出办理过户，请代为复核',
  }
  const manager = { activityName: '店长审核' }
  const finance = { activityName: '财务复核', assigneeId: STAFF.sms.userId, grants: ['pass', 'reject'] }
  // The showpiece takes both steps whatever its price.
  if (car.carId === CAR.showpiece.carId) return [manager, { ...finance, taskHandleDtoList: [handedOver] }]
  // The limit is strict: a price of exactly 150000 needs the manager alone.
  return compareAmounts(car.prices.purcPrice, 150_000) > 0 ? [manager, finance] : [manager]
}

export const startPurchaseAudit = taskKind('70', {
  seed: (c) =>
    withDeal(c, 'purchase').map((car) => ({
      ...auditOf(car, 'purchase'),
      flow: purchaseFlow(car),
      copied: car.carId === CAR.purchaseWithTradeIn.carId,
      result: car.ordSts === '041' ? undefined : 'S',
    })),
  decided(c, task) {
    const car = carOf(c, task)
    // Only S opens a debt. F abandons the car, BACK gives 042, and any other result gives 04.
    if (task.result === 'F') return move(car, '16', 'ABANDON')
    if (task.result !== 'S') return move(car, task.result === 'BACK' ? '042' : '04')
    move(car, '07')
    owePurchase(c, debtOf(car, 'purchase'))
  },
})

export const startSaleAudit = taskKind<Car | undefined>('80', {
  seed: (c) =>
    withDeal(c, 'sale')
      .filter((car) => car.ordSts === '091')
      .map((car) => ({ ...auditOf(car, 'sale'), copied: car.carId === CAR.saleToFirm.carId })),
  decided(c, task) {
    // The copy must be taken before the sale is cleared below. prices needs a copy of its own,
    // since a shared object would lose sellPrice along with the car.
    const car = carOf(c, task)
    // A sale that falls through leaves the car, but its task is still read.
    task.change = { ...car, prices: { ...car.prices } }
    if (task.result === 'S') {
      move(car, '10')
      return oweSale(c, debtOf(car, 'sale'))
    }
    // The car goes back on sale either way; 092 marks a returned audit and 09 any other outcome.
    move(car, task.result === 'BACK' ? '092' : '09', 'TO_SALE')
    car.ordStage = '10'
    car.sale = car.prices.sellPrice = undefined
  },
})
