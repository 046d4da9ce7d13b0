/*
 * Lists the cars in stock with filters, sorting and pages, and counts them by status for the home
 * page. A query runs over the company's cars: `matches` filters, `sorted` orders, `rowFor` builds
 * the rows and the page is cut last. `rowOf` shapes a car for the list and also supplies the
 * derived values that the filters compare. Costs are left out for accounts without the permission
 * to see them.
 */
import { Hono, type Context } from 'hono'
import type { CountRow, InventoryCarVo, InventoryQuery, StockCounts } from '@/api/stock/list'
import { inventoryStsClass } from '@/codes/cars'
import type { Option } from '@/codes/codeTable'
import { carStatusClass } from '@/codes/stock'
import { ok, pageOf } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { among, compare, is, mentions, within } from '../kit/rows'
import { cars, infoOf, nameOf, pictureOf, tagsOf, type Car } from '../world/cars'

function rowOf(car: Car): InventoryCarVo {
  const { ordCarFiles: _files, ...facts } = infoOf(car)
  const { inventPurcPrice, inventMtFee, inventTaxFee, inventServFee } = car.prices
  // A car is overdue only when its days exceed its reminder cycle: with a cycle of 40, day 40
  // gives 'N' and day 41 'Y'. Without a cycle the limit is infinite, so it is never overdue.
  return {
    ...facts,
    inventPurcPrice,
    inventMtFee,
    inventTaxFee,
    inventServFee,
    carPic: pictureOf(car),
    carColor: car.appeColor,
    inventoryOverdueFlag: Number(facts.inventoryDays) > Number(car.inventoryReminderCycle ?? Infinity) ? 'Y' : 'N',
    tradeBodyName: facts.brokerName,
    tradePersonName: car.ownerAccProperty === 'PUBLIC' ? undefined : facts.traderName,
    tagList: tagsOf(car),
  }
}

function matches(c: Context, query: InventoryQuery, car: Car) {
  // Needed for the overdue flag and the days in stock, which are worked out and not read from the
  // car.
  const row = rowOf(car)
  const name = nameOf(car)
  const people = [car.purcerNickNm, car.sellerNickNm]
  // All conditions have to hold. The two flags narrow the list only at one value: 'Y' keeps the
  // cars the user bought or sells, and 'N' hides the abandoned ones; anything else leaves them in.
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
    among(query.carStatusList, car.carStatus),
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

/**
 * The sort codes a query may use, with the car's field behind each.
 */
const sortFields = {
  ENTER_TIME: 'enterTime',
  OUT_TIME: 'firstMarkOutTime',
  CAR_PRICE: 'networkPrice',
  FIRST_LIC_DT: 'firstLicDt',
  CAR_MILEAGE: 'mileage',
} as const

function sorted(found: Car[], { sortBy, sortOrder }: InventoryQuery) {
  // An unknown or missing code sorts by the time of entry.
  const field = sortFields[sortBy as keyof typeof sortFields] ?? 'enterTime'
  // Anything but 'ASC' puts the highest value first, so a query without an order starts with the
  // latest entry. The result is a new array.
  return found.toSorted((a, b) => compare(a[field], b[field]) * (sortOrder === 'ASC' ? 1 : -1))
}

function rowFor(c: Context, car: Car): InventoryCarVo {
  const seesCosts = sessionOf(c).account.permissions.includes('interior:price')
  // Emptying `prices` leaves the four cost fields of the row undefined. It is done on a copy, as
  // the car is shared with other requests.
  return rowOf(seesCosts ? car : { ...car, prices: {} })
}

/**
 * A status without cars still gets its row, with 0; a car whose code is not among the options is
 * counted nowhere.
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
    // Sorting comes before paging, so that page two continues page one.
    const rows = sorted(found, query).map((car) => rowFor(c, car))
    return ok(c, pageOf(rows, query))
  })
