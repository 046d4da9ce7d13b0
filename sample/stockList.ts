/*
 * Answers the stock list with its counts and the option lists for its filters. A list query runs
 * in a fixed order: `matches` picks the company's cars, `sorted` orders them, `rowFor` turns them
 * into rows the user may see, and `pageOf` cuts the page last, from the full result. The small
 * comparison functions share one convention: a filter that was not filled in lets the car through.
 */
import { Hono, type Context } from 'hono'
import type { CountRow, InventoryCarVo, InventoryQuery, StockCounts } from '@/api/stock'
import { inventoryStsClass } from '@/codes/cars'
import type { Option } from '@/codes/codeTable'
import { carStatusClass } from '@/codes/stock'
import type { Id } from '@/utils/request'
import { ok, pageOf } from './kit/answers'
import { sessionOf } from './kit/company'
import { carSources, carTags, cars, customerSources, rowOf, tradingBodies, type StockCar } from './stock/cars'

type Value = string | number | undefined

/**
 * Both sides are compared as text, so a broker id of 12 matches "12". A falsy wanted value means
 * no filter, which includes the number 0 but not the text "0".
 */
const is = (wanted: Value, value: Value) => !wanted || String(wanted) === String(value)
/**
 * An empty list passes because `every` holds on it. "ALL" lifts the filter just when it stands
 * alone: for `['ALL', 'SOLD']` a car must still be SOLD. With several values, as for tags, one
 * match is enough.
 */
const among = (wanted: Id[] = [], ...values: Value[]) =>
  wanted.every((code) => code === 'ALL') || wanted.some((code) => values.some((value) => is(code, value)))
/**
 * Spaces and case are dropped on both sides, so "a 12" finds "A12". An absent search word becomes
 * empty text, which is contained in each text, so it filters nothing.
 */
const plain = (text: Value = '') => String(text).replaceAll(' ', '').toLowerCase()
const mentions = (words: Value, ...texts: Value[]) => texts.some((text) => plain(text).includes(plain(words)))

/** Numbers and dates alike; a car without the value is outside every range. */
function within(value: Value, start?: string, end?: string) {
  // Without bounds even a car that lacks the value passes. As soon as one bound is set, an
  // undefined value fails; both ends belong to the range.
  if (!start && !end) return true
  return value !== undefined && (!start || compare(value, start) >= 0) && (!end || compare(value, end) <= 0)
}

function compare(a: Value = '', b: Value = '') {
  // Numeric texts compare as numbers, so "9" comes before "10". Dates such as "2021-06-18" give
  // NaN and fall back to text order, which is also date order when the year comes first.
  const difference = Number(a) - Number(b)
  return Number.isNaN(difference) ? String(a).localeCompare(String(b)) : difference
}

function matches(c: Context, query: InventoryQuery, car: StockCar) {
  // Overdue flag and days in stock are taken from the row, the other filters read the car itself.
  // All conditions must hold.
  const row = rowOf(car)
  const name = `${car.carSerial}${car.carModel}`
  const people = [car.purcerNickNm, car.sellerNickNm]
  return [
    mentions(query.carBrandVinNo ?? query.carBrand, name, car.vinNo, car.carCustomCode, ...people),
    mentions(query.carBrandInputBox, name),
    mentions(query.vinNo, car.vinNo),
    mentions(query.purcName, car.purcerNickNm),
    query.onlyLookMyCarFlag !== 'Y' || people.includes(sessionOf(c).account.user.nickName),
    query.abandonCarIsExistedFlg !== 'N' || car.carStatus !== 'ABANDON',
    is(query.carStatus, car.carStatus),
    is(query.productCode, car.productCode),
    is(query.inventoryOverdueFlag, row.inventoryOverdueFlag),
    is(query.brokerId, car.brokerId),
    is(query.traderId, car.traderId),
    is(query.carDetectionSts, car.detectionFlg),
    is(query.purcCarSourceId, car.purcCarSourceId),
    is(query.sellCustomerSourceId, car.sellCustomerSourceId),
    among(query.inventoryStsList, car.inventorySts),
    among(query.carBizStatusList, car.carStatus),
    among(query.appeColorList, car.appeColor),
    among(query.fuelTypeList, car.fuelTyp),
    among(query.carBodyTypeList, car.carBodyType),
    among(query.ownerAccPropertyList, car.ownerAccProperty),
    among(query.tagIdList, ...car.tagIdList),
    within(car.mileage, query.mileageStart, query.mileageEnd),
    within(car.firstLicDt, query.firstLicDtStart, query.firstLicDtEnd),
    within(car.networkPrice, query.networkPriceStart, query.networkPriceEnd),
    within(row.inventoryDays, query.inventoryDaysStart, query.inventoryDaysEnd),
  ].every(Boolean)
}

const sortFields = {
  ENTER_TIME: 'enterTime',
  OUT_TIME: 'firstMarkOutTime',
  CAR_PRICE: 'networkPrice',
  FIRST_LIC_DT: 'firstLicDt',
  CAR_MILEAGE: 'mileage',
} as const

function sorted(found: StockCar[], { sortBy, sortOrder }: InventoryQuery) {
  // An unknown or absent `sortBy` falls back to the entry time, and any order other than "ASC"
  // sorts descending.
  const field = sortFields[sortBy as keyof typeof sortFields] ?? 'enterTime'
  return found.toSorted((a, b) => compare(a[field], b[field]) * (sortOrder === 'ASC' ? 1 : -1))
}

function rowFor(c: Context, car: StockCar): InventoryCarVo {
  const seesCosts = sessionOf(c).account.permissions.includes('interior:price')
  // The prices are emptied on a copy, before `rowOf` sees the car. Emptying them on `car` itself
  // would wipe the stored prices for the users who may see them.
  return rowOf(seesCosts ? car : { ...car, prices: {} })
}

/**
 * Counts run over all the company's cars, whatever the list is filtered by. A state that no car is
 * in still gets its row, with 0.
 */
const countsOf = (c: Context, field: 'inventorySts' | 'carStatus', states: Option[]): CountRow[] =>
  states.map(({ value, label }) => ({
    countNameKey: value,
    countName: label,
    countValue: cars(c).filter((car) => car[field] === value).length,
  }))

export default new Hono()
  .post('/mng/inventory/carInfo/homepageQuery', (c) =>
    ok<StockCounts>(c, {
      carInventoryList: countsOf(c, 'inventorySts', inventoryStsClass.options),
      carInventoryCarStatusList: countsOf(c, 'carStatus', carStatusClass.options),
    }),
  )
  .post('/mng/inventory/carInfo/inventoryListQuery', async (c) => {
    const query = await c.req.json<InventoryQuery>()
    const found = cars(c).filter((car) => matches(c, query, car))
    const rows = sorted(found, query).map((car) => rowFor(c, car))
    return ok(c, pageOf(rows, query))
  })
  .post('/customer/compTradingBody/pc/listQuery', (c) => ok(c, tradingBodies))
  .get('/customer/sourceConfig/qryList', (c) =>
    ok(c, c.req.query('sourceType') === 'CAR_SOURCE' ? carSources : customerSources),
  )
  .get('/mng/comp/tag/qryList', (c) => ok(c, carTags))
