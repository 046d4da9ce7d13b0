// Every figure is counted from the world's cars, so the orders behind a figure are these very lists.
import type { Context } from 'hono'
import type { CountItem } from '@/api/dashboard/figures'
import { sumAmounts, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { grossProfitOf } from '../books/profit'
import { refuse } from '../kit/answers'
import { inTurn, same, within } from '../kit/rows'
import { daysSince } from '../kit/time'
import { cars, type Car } from '../world/cars'
import { findDepartment, staff, STAFF } from '../world/parties'

/** The twelve people of the sales centre: the first two lead it, the others work in one of its two teams. */
export const salesmen = staff
  .filter(({ deptId }) => deptId === 101)
  .map((person, at) => ({ ...person, deptId: at < 2 ? person.deptId : inTurn([105, 106], at) }))

export const salesmanWith = (id?: Id) => salesmen.find(({ userId }) => same(id, userId)) ?? refuse('业务员不存在')

/**
 * The guest stays among the salesmen but is left out here, so no car can be assigned to that
 * account.
 */
const withCars = salesmen.filter(({ userId }) => userId !== STAFF.guest.userId)
/**
 * The car's id alone picks the person, so the assignment holds only while withCars keeps its
 * length and order.
 */
const salesmanOf = (car: Car) => inTurn(withCars, Number(car.carId))

/**
 * Climbs from deptId through the parents until it meets top or runs out of parents, so the
 * department tree must have no cycle.
 */
const isUnder = (deptId: Id | undefined, top: Id | undefined): boolean =>
  deptId !== undefined && (same(deptId, top) || isUnder(findDepartment(deptId)?.parentId, top))
export const salesmenOf = (deptId?: Id) => salesmen.filter((person) => isUnder(person.deptId, deptId))

/** The cars of a salesman, else those of a department and all below it. */
export const carsOf = (c: Context, { deptId, carUsrId }: { deptId?: Id; carUsrId?: Id }) =>
  cars(c).filter((car) => (carUsrId ? same(carUsrId, salesmanOf(car).userId) : isUnder(salesmanOf(car).deptId, deptId)))
export const ordersOf = (...of: Parameters<typeof carsOf>) =>
  carsOf(...of).filter((car) => car.purchase && car.carStatus !== 'ABANDON')

type Days = { startDate?: string; endDate?: string }
/**
 * Only the first ten characters of the time, the date, are compared, so the hour plays no part.
 * Called without days, as for the totals, it passes both bounds as undefined.
 */
const dealt =
  (side: 'purchase' | 'sale') =>
  (orders: Car[], { startDate, endDate }: Days = {}) =>
    orders.filter((car) => car[side] && within(car[side].time.slice(0, 10), startDate, endDate))
export const purchasedIn = dealt('purchase')
export const soldIn = dealt('sale')

/**
 * A car without a status becomes '' here and so counts as stock.
 */
export const inStock = (orders: Car[]) => orders.filter((car) => !['PURCHASING', 'SOLD'].includes(car.carStatus ?? ''))

/**
 * Times are compared as text. A car whose sellCompleteTime is the bare day itself is already gone
 * on that day, one without it is still there, and one without purcCompleteTime never counts.
 */
export const stockOn = (orders: Car[], day: string) =>
  orders.filter(
    ({ purcCompleteTime: from, sellCompleteTime: until }) => from && from <= day && !(until && until <= day),
  )

export const costOf = (orders: Car[]) => sumAmounts(orders.map(({ prices }) => prices.purcPrice))
export const proceedsOf = (orders: Car[]) => sumAmounts(orders.map(({ prices }) => prices.sellPrice))
export const profitOf = (c: Context, sold: Car[]) => sumAmounts(sold.map((car) => grossProfitOf(c, car)?.saleGroProfit))

/**
 * 47 days give band 3, named 45-60天, while day 60 already falls into band 4, so the upper end of a
 * name is exclusive. Math.min gathers everything from 90 days on in band 6.
 */
export const byAge = (stock: Car[]) =>
  [0, 15, 30, 45, 60, 75, 90].map((from, band) => ({
    name: from < 90 ? `${from}-${from + 15}天` : '90天以上',
    cars: stock.filter((car) => Math.min(6, Math.floor(daysSince(car.enterTime) / 15)) === band),
  }))

export const countItem = (countName: string, count: number, unit = '辆'): CountItem => ({
  countName,
  countValue: String(count),
  unit,
})
/**
 * An amount of 123456 becomes 12.35万. The rounding makes these items unfit for sums or sorting,
 * which have to use the amounts themselves.
 */
export const amountItem = (countName: string, amount: Amount): CountItem => ({
  countName,
  countValue: `${(Number(amount) / 10_000).toFixed(2)}万`,
})
