/*
 * Holds what other review modules share: seeds for tasks on a car's order, the header fields of an
 * answer, the signing part of a contract, and a route handler. The handler finds the task from the
 * JSON body with taskOf and answers with its detailOf. Both header builders start from the same
 * order fields, so a change to orderOf reaches the reviews that use either.
 */
import type { Context } from 'hono'
import type { Signing } from '@/api/reviews/contracts'
import type { OrderReview } from '@/api/reviews/headers'
import { contractTerms, contractUrl, papers } from '../groupPurchase/seeds'
import { ok } from '../kit/answers'
import { daysAgo } from '../kit/time'
import { findCar, infoOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { findEmployee } from '../world/parties'
import { detailOf, taskOf, type Task } from '../world/tasks'

/** The seed of a task on the order of a car. */
export const taskOn = (car: CarName, days: number, taskSummarize: string) => ({
  bizNo: CAR[car].carOrderNo,
  carOrderNo: CAR[car].carOrderNo,
  createTime: daysAgo(days, '15:40:00'),
  row: { taskSummarize },
})

function orderOf(c: Context, task: Task): OrderReview {
  const car = findCar(c, task)
  // A task whose car isn't found still gets a header, with these five fields undefined.
  const { vinNo, carBrand, ownerAccProperty, traderName, brokerName } = car ? infoOf(car) : {}
  return { vinNo, carBrand, ownerAccProperty, traderName, brokerName }
}

const applicantOf = (task: Task) => findEmployee(task.applicantId)?.nickName

// The back end has two pairs of names for who applied and when.
export const applied = (c: Context, task: Task) => ({
  ...orderOf(c, task),
  applyNm: applicantOf(task),
  applyTime: task.createTime,
})
export const created = (c: Context, task: Task) => ({
  ...orderOf(c, task),
  applyName: applicantOf(task),
  createTime: task.createTime,
})

/**
 * Anything but 'ONLINE', an undefined method included, counts as signed on paper and is answered
 * with pictures filed under fileType.
 */
export const signingOf = (c: Context, signMethod: string | undefined, fileType: string): Signing =>
  signMethod === 'ONLINE'
    ? { signMethod, contractPath: contractUrl(c), ...contractTerms }
    : { signMethod, qeltFileRespVos: papers(c, { [fileType]: 'paper-back.webp' }) }

export const answerDetail = async (c: Context) => ok(c, detailOf(c, taskOf(c, await c.req.json())))
