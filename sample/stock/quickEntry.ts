/*
 * Enters a car in stock from a short form, reads it back for editing and deletes it as long as it
 * has no order. Submitting covers both a new car and a stored one, told apart by `carId`, and
 * leaves most fields to `writeData`. A deleted car moves from the company's cars to `deletedCars`.
 */
import { Hono } from 'hono'
import type { QuickEntry } from '@/api/stock/quickEntry'
import { ok, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { addCar, carOf, cars, infoOf, type Car } from '../world/cars'
import { writeData, type CarData } from './edits'

/** Out of every list; a detail that is still open shows them as abandoned. */
export const deletedCars = perCompany('deleted cars', (): Car[] => [])

/**
 * The 'N' is what the detail and delete routes below ask for.
 */
const ENTERED = { hasOrdFlag: 'N', productCode: 'STD', carStatus: 'ENTER', ordSts: '00', inventorySts: 'NOT_MARK' }

export default new Hono()
  .post('/mng/quickEnter/detail', async (c) => {
    const { vinNo } = await c.req.json()
    // A car that has an order is answered as not found.
    const car = cars(c).find((other) => other.vinNo === vinNo && other.hasOrdFlag === 'N') ?? refuse('车辆不存在')
    const { ordCarFiles, ...facts } = infoOf(car)
    return ok<QuickEntry>(c, { ...facts, purcPrice: car.prices.purcPrice, qeltFileDtoList: ordCarFiles })
  })
  .post('/mng/quickEnter/submit', async (c) => {
    const data = await c.req.json<CarData & Pick<QuickEntry, 'purcPrice'>>()
    const stored = data.carId ? carOf(c, data) : undefined
    // The stored car is left out, so it can keep its own number. This has to come before `addCar`,
    // or a refusal would leave an empty car behind.
    if (cars(c).some((other) => other.vinNo === data.vinNo && other !== stored)) refuse('该VIN码的车辆已在库')
    const car = stored ?? addCar(c, ENTERED)
    writeData(c, car, data)
    // These three are not among the fields that `writeData` takes over.
    Object.assign(car, { ownerAccProperty: data.ownerAccProperty, brokerId: data.brokerId, traderId: data.traderId })
    car.prices.purcPrice = data.purcPrice
    return ok(c, { carId: car.carId })
  })
  .post('/mng/quickEnter/delete', async (c) => {
    const car = carOf(c, await c.req.json())
    if (car.hasOrdFlag !== 'N') refuse('已有订单的车辆不能删除')
    cars(c).splice(cars(c).indexOf(car), 1)
    // The new codes go on a copy; the removed object keeps its former status.
    deletedCars(c).push({ ...car, carStatus: 'ABANDON', inventorySts: 'ABOLISH' })
    return ok(c)
  })
