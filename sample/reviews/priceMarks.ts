/*
 * Answers the detail query of a price mark review by joining the task with its car and its
 * applicant.
 */
import { Hono } from 'hono'
import type { PriceMarkReview } from '@/api/reviews/priceMarks'
import { ok } from '../kit/answers'
import { findCar, infoOf } from '../world/cars'
import { findEmployee } from '../world/parties'
import { detailOf, taskOf } from '../world/tasks'

export default new Hono().post('/order/mngApp/priceMarkAudit/detail', async (c) => {
  const task = taskOf(c, await c.req.json())
  const car = findCar(c, task)
  // A task without a car still gets an answer: the four car fields are undefined, so JSON leaves
  // them out.
  const { vinNo, carBrand, traderName, brokerName } = car ? infoOf(car) : {}
  const application = { createByName: findEmployee(task.applicantId)?.nickName, applyTime: task.createTime }
  return ok<PriceMarkReview>(c, { vinNo, carBrand, traderName, brokerName, ...application, ...detailOf(c, task) })
})
