/*
 * Writes edits of a car straight to the stored car, without a review. One route takes the full
 * form and passes it to `writeData`, which the quick entry of cars uses too; three others each set
 * a single field through `setting`. `bodyOf` serves handlers that store a request's body.
 */
import { Hono, type Context } from 'hono'
import type { CarInfoVo } from '@/api/stock/cars'
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { ok, refuse } from '../kit/answers'
import { shownGroups } from '../kit/pictures'
import { carOf, type Car } from '../world/cars'

/** A request's body without the fields that every request carries, for what is stored whole. */
export async function bodyOf<T>(c: Context) {
  const { pm: _pm, plat: _plat, ver: _ver, timestamp: _timestamp, ...body } = await c.req.json()
  return body as T
}

export type CarData = Partial<CarInfoVo> & { qeltFileDtoList?: FileSlotSubmit[] }

/**
 * Splitting at the white space gives the keys; a name added here becomes editable in both forms.
 */
const EDITABLE = `
  carCustomCode vinNo carBrandModel carNo carVehicleType registrationNo carModelId appeColor mileage firstLicDt carProp
  fuelTyp engineNo carTransNum carKeyNum carCompulsoryInsureFlg carCompulsoryInsureDueDt carBusinessInsureFlg
  carBusinessInsureDueDt carBusinessInsureAmt carAnnualInspectDueDt carCatetory carBodyType carDescription
`.match(/\w+/g) as (keyof CarData)[]

/** Takes over what the two forms of a car's data can change. */
export function writeData(c: Context, car: Car, data: CarData) {
  // A key missing from the data is written as undefined, so a form has to send all of these fields
  // and not just the changed ones.
  Object.assign(car, Object.fromEntries(EDITABLE.map((key) => [key, data[key]])))
  // The first word is the series, the rest the model: 'X1 2021款 1.5T' gives 'X1' and '2021款 1.5T'.
  // Without a brand both become empty strings.
  const [carSerial, ...model] = (data.carBrand ?? '').split(' ')
  Object.assign(car, { carSerial, carModel: model.join(' ') })
  car.ordCarFiles = shownGroups(c, data.qeltFileDtoList).filter((group) => group.filePathVoList?.length)
}

/**
 * Makes a handler for one field; the same body names the car and carries the new value.
 */
const setting = (key: 'microStoreSts' | 'enterTime' | 'inventoryReminderCycle') => async (c: Context) => {
  const body = await c.req.json()
  carOf(c, body)[key] = body[key]
  return ok(c)
}

export default new Hono()
  .post('/mng/inventory/update/storeSts', setting('microStoreSts'))
  .post('/mng/inventory/enterTimeUpdate', setting('enterTime'))
  .post('/mng/inventory/inventoryReminderCycleUpdate', setting('inventoryReminderCycle'))
  .post('/mng/inventory/carInfoUpdate', async (c) => {
    const data = await c.req.json<CarData>()
    // Checked before anything is written; a missing number is refused as well.
    if (data.vinNo?.length !== 17) refuse('请输入17位VIN码')
    writeData(c, carOf(c, data), data)
    return ok(c)
  })
