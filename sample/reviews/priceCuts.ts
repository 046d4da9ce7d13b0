/*
 * Builds the seed of a price-lowering task and, once that task is decided, carries the new price
 * over to the purchase.
 */
import type { Context } from 'hono'
import { money, subtractAmounts, type Amount } from '@/utils/money'
import { reprice } from '../orders/deals'
import { carOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import type { Task, TaskSeed } from '../world/tasks'
import { taskOn } from './headers'

export interface PriceCut {
  before: Amount
  after: Amount
}

/** The seed of a task that lowers the price of a purchase. */
export function priceCut(c: Context, car: CarName, days: number, subject: string, by: Amount): TaskSeed<PriceCut> {
  // Both prices are fixed when the task is seeded, so a later change to the car's price does not
  // alter what the task shows or applies.
  const before = carOf(c, CAR[car]).prices.purcPrice!
  return {
    ...taskOn(car, days, `${subject}下调${money(by)}元`),
    change: { before, after: subtractAmounts(before, by) },
  }
}

export function applyPrice(c: Context, task: Task<PriceCut>) {
  // A result other than 'S' leaves the purchase price as it was.
  if (task.result === 'S') reprice(c, carOf(c, task), task.change!.after)
}
