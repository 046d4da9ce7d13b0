/*
 * Holds each company's cars, with car and order in one object, and the ways to find, add and show
 * them. `cars` builds the list from `carNames`: `ordinaryCar` derives a full car from its lot row,
 * its model and its index, then `peculiarities` overrides what is special about it. `findCar` and
 * `carOf` hand out the stored object itself, so other code changes a car by writing to it. Answers
 * should take the copy from `infoOf`, which adds names and leaves out prices, deals and partners.
 */
import dayjs from 'dayjs'
import type { Context } from 'hono'
import type { FormValues } from '@/api/forms'
import type { CarInfoVo, InnerPriceVo } from '@/api/stock/cars'
import type { InventoryCarVo } from '@/api/stock/list'
import type { CarTag } from '@/api/stock/tags'
import { filesOf, thumbnailOf, type FileSlot } from '@/utils/files/attachments'
import { fromCents, toCents, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { inTurn, same, withId } from '../kit/rows'
import { dateIn, daysAgo, daysSince, now, today } from '../kit/time'
import { CAR, carNames, lot, models, orderNumberOf, type CarName } from './lot'
import { carSources, customerSources, firmClients, privateClients, STAFF, traders } from './parties'

/**
 * An id is the position plus one, so 特价 has id 4. Sample cars store these ids, so a tag put in the
 * middle would change what they show.
 */
export const carTags = ['一手车', '准新车', '全程4S店保养', '特价', '可分期', '质保一年'].map(
  (tagName, at): CarTag => ({ id: at + 1, tagName }),
)

type ListFacts = Pick<
  InventoryCarVo,
  | 'carSerial'
  | 'carModel'
  | 'mntFlg'
  | 'insFlg'
  | 'detectionFlg'
  | 'purcCompleteTime'
  | 'sellCompleteTime'
  | 'createTime'
>

/** One side of an order. Its price stands in the car's `prices`. */
interface Deal {
  /** The seller or the buyer: `findPayee`. */
  clientId: Id
  /**
   * When the deal was made, which is apart from the completion times on the car.
   */
  time: string
  /**
   * A car given in part payment, known just by its VIN and the amount allowed for it.
   */
  tradeIn?: { vinNo: string; amount: Amount }
  /** The values of the company's remark form. */
  remark?: FormValues
}

/** A car, which is its order too unless `hasOrdFlag` is "N". `infoOf` adds what follows from it. */
export interface Car extends Omit<CarInfoVo, 'tagList'>, ListFacts {
  /**
   * Ids from `carTags`; `tagsOf` turns them into tags.
   */
  tagIdList: Id[]
  purcCarSourceId?: Id
  sellCustomerSourceId?: Id
  /**
   * Required, though it may be empty, so code can spread it or read from it without a check.
   */
  prices: InnerPriceVo
  /** "01" joint, "02" affiliated, "03" the company's own. */
  purcTyp?: string
  /** The dealer behind an order that is not the company's own. */
  carMercNm?: string
  checkoutStatus?: string
  /**
   * Sample cars have this just when they have an order, and `sale` just when they are IN_SALE or
   * SOLD.
   */
  purchase?: Deal
  sale?: Deal
  /** Clients who put money into the car. */
  partners?: { clientId: Id; percent: number }[]
}

/**
 * Here the names include their extension.
 */
const photos = (c: Context, byType: Record<string, string[]>): FileSlot[] =>
  Object.entries(byType).map(([fileType, names]) => ({
    fileType,
    filePathVoList: names.map((name) => storedPicture(c, name)),
  }))

/**
 * All prices are shares of the list price, or of the model's worth if there is no list price. For
 * a list price of 10.00 万元 the base is 1000: the exhibition price is 1036, shown as 10.36, and the
 * purchase price is 866 times 10,000 cents, which is 86600.00 元.
 */
function pricesFor(listPrice: string, worth: string | undefined, selling: boolean): InnerPriceVo {
  // Cents of 万元 are hundreds of 元.
  const share = (part: number) => Math.round((toCents(listPrice) || toCents(worth)) * part)
  // Without a list price or a worth there is no base, so the car gets no prices at all. With a
  // worth alone, the three prices that depend on a list price are left out below.
  if (!share(1)) return {}
  return {
    ...(toCents(listPrice) > 0 && {
      exhibitionPrice: fromCents(share(1.036)),
      wholesalePrice: fromCents(share(0.935)),
      salesBasePrice: fromCents(share(0.9565)),
    }),
    purcPrice: fromCents(share(0.866) * 10_000),
    sellPrice: selling ? fromCents(share(0.98) * 10_000) : undefined,
  }
}

/**
 * Everything is derived from the table rows and the index, nothing at random, so a car looks the
 * same on each start except for its dates, which are counted back from today.
 */
function ordinaryCar(c: Context, name: CarName, at: number): Car {
  const [model, carStatus, ordSts, inventorySts, ownerAccProperty, days, networkPrice, mileage] = lot[name]
  const [carSerial, carModel, vinStart, carBodyType, fuelTyp, appeColor, picture, worth] = models[model]!
  // Unique per index: 0 gives 204117 and 1 gives 225324. It ends the VIN and the engine number,
  // and without its first digit it makes the plate, 苏E04117 for index 0. It stays at six digits up
  // to index 37.
  const serial = String(204_117 + at * 21_207)
  const hasOrder = ordSts !== '00'
  const sold = carStatus === 'SOLD'
  const selling = sold || carStatus === 'IN_SALE'
  // A sold car was sold halfway through its days, rounded down: 17 days in stock means sold 8 days
  // ago. For other cars the index gives 1 to 3 days, used for a sale that is still running.
  const daysSold = sold ? Math.floor(days / 2) : 1 + (at % 3)
  // Cars in these four states get no parking place and no time of entering the lot.
  const onLot = !['ON_ROAD', 'NOT_MARK', 'OUTBOUND', 'ABOLISH'].includes(inventorySts)
  const insuredUntil = dayjs(dateIn(40 + at * 9)).format('YYYY年MM月DD日')
  const purchaser = inTurn([STAFF.admin, STAFF.sms], at).nickName
  // Blocks that depend on a condition are spread in, so their keys are absent when it fails. The
  // licence month is `(at % 9) + 1`, which stays a single digit and fits behind the fixed zero:
  // index 10 gives 02.
  return {
    ...CAR[name],
    compId: sessionOf(c).company,
    productCode: 'STD',
    hasOrdFlag: hasOrder ? 'Y' : 'N',
    ordStage: selling ? '20' : '10',
    carStatus,
    ordSts,
    inventorySts,
    ownerAccProperty,
    mileage,
    carSerial,
    carModel,
    carBodyType,
    fuelTyp,
    appeColor,
    networkPrice: networkPrice || undefined,
    vinNo: vinStart + serial,
    carNo: `苏E${serial.slice(1)}`,
    carCatetory: 'SECOND_HAND_CAR',
    carBrandModel: `${carSerial.slice(0, 2)}牌${vinStart.slice(1, 7)}`,
    carVehicleType: carBodyType === '7' ? '小型普通客车' : '小型轿车',
    carProp: '非营运',
    engineNo: `${vinStart.slice(3, 6)}${serial}`,
    firstLicDt: `${carModel.slice(0, 4)}-0${(at % 9) + 1}-18`,
    carTransNum: at % 3,
    carKeyNum: 2,
    carCompulsoryInsureFlg: 'N',
    carBusinessInsureFlg: 'N',
    ...(onLot && {
      inventoryLocation: `${inTurn(['A', 'B'], at)}区${at + 12}`,
      carPositionId: at + 12,
      carPositionOperator: purchaser,
      firstMarkEnterTime: daysAgo(days, '14:05:00'),
    }),
    firstMarkOutTime: inventorySts === 'OUTBOUND' ? daysAgo(daysSold - 1, '16:40:00') : undefined,
    createTime: daysAgo(days),
    enterTime: daysAgo(days),
    inventoryReminderCycle: 90,
    microStoreSts: carStatus === 'TO_SALE' ? 'PUTAWAY' : 'SOLDOUT',
    brokerId: ownerAccProperty === 'PRIVATE' ? 12 : undefined,
    traderId: ownerAccProperty === 'PUBLIC' ? 11 : 21,
    ...(hasOrder && {
      purcTyp: '03',
      checkoutStatus: ordSts === '14' ? 'Y' : 'N',
      purcerNickNm: purchaser,
      deptName: '城东二手车中心',
      purcCarSourceId: inTurn(carSources, at).id,
      purcCompleteTime: carStatus === 'PURCHASING' ? undefined : dateIn(-days),
      purchase: {
        clientId: inTurn(privateClients, at).id,
        time: daysAgo(days),
        // Lists come back as text, as they do from the real back end.
        remark: {
          keyCount: '1',
          channel: inTurn(['3', '2', '1'], at),
          mortgage: '[1]',
          papers: '[1, 3]',
          insuredUntil,
        },
      },
    }),
    ...(selling && {
      sellerNickNm: STAFF.sales.nickName,
      sellDeptName: '城东二手车中心',
      sellCustomerSourceId: inTurn(customerSources, at).id,
      sellCompleteTime: sold ? dateIn(-daysSold) : undefined,
      sale: {
        clientId: inTurn(privateClients, at + 5).id,
        time: daysAgo(daysSold, '11:15:00'),
        remark: { gifts: '脚垫' },
      },
    }),
    detectionFlg: at % 4 ? 'N' : 'Y',
    tagIdList: at % 6 === 3 ? [4] : [],
    ordCarFiles: photos(c, { OUT: [picture] }),
    prices: pricesFor(networkPrice, hasOrder ? worth : undefined, selling),
  }
}

const partners = [
  { clientId: 77, percent: 30 },
  { clientId: 80, percent: 20 },
]
/**
 * The partners are cloned for each car, as several cars use this and a change to one must not
 * reach the others.
 */
const joint = () => ({ purcTyp: '01', carMercNm: '沐川车行', partners: structuredClone(partners) })

/**
 * Each function returns just the fields that differ. The result is spread over the ordinary car
 * one level deep, so a nested object such as `purchase` or `prices` has to be spread again inside,
 * or its other fields would be lost.
 */
const peculiarities: Partial<Record<CarName, (car: Car, c: Context) => Partial<Car>>> = {
  showpiece: (car, c) => ({
    vinNo: 'LMC3A8B26N0183294',
    firstLicDt: '2021-06-18',
    carCustomCode: 'CD-0126',
    vehicleLicenseOwner: '陆景行',
    vehicleLicAddr: '江苏省苏州市澜江区禾丰路128号岫山花园12幢1603室',
    registrationNo: '320018846207',
    carDescription: '原版原漆，右前门有一处轻微划痕。\n四条轮胎去年更换，内饰九成新。',
    carOpention: '全景天窗、座椅加热、360度全景影像',
    carCompulsoryInsureFlg: 'Y',
    carCompulsoryInsureDueDt: dateIn(173),
    carBusinessInsureFlg: 'Y',
    carBusinessInsureDueDt: dateIn(173),
    carBusinessInsureAmt: '4280.50',
    carAnnualInspectDueDt: dateIn(186),
    purcCarSourceRemark: '车主的同事去年在本店买车',
    mntFlg: 'Y',
    insFlg: 'Y',
    tagIdList: [1, 2],
    ordCarFiles: photos(c, {
      OUT: ['car-detail.webp', 'car-7.webp', 'car-4.webp'],
      INT: ['car-4.webp', 'car-1.webp'],
      108: ['paper-registration.webp', 'paper-back.webp'],
      142: ['paper-licence.webp'],
      178: ['paper-back.webp'],
    }),
    prices: { ...car.prices, inventPurcPrice: '11.95', inventMtFee: 3200 },
  }),
  overdue: () => ({ vinNo: 'LLY7K2D51L2046718', productCode: 'PRO', sellerNickNm: STAFF.sales.nickName }),
  // The key must be there with the value undefined: leaving it out would keep the ordinary car's
  // photo.
  quickWithoutFiles: () => ({ vinNo: 'LCY1E6F09P5527031', ordCarFiles: undefined }),
  // A new car has no plate and no first licence date, so both are cleared explicitly.
  brandNew: (_, c) => ({
    carCatetory: 'NEW_CAR',
    carNo: undefined,
    firstLicDt: undefined,
    ordCarFiles: photos(c, { OUT: ['car-5.webp'], 170: ['paper-new-car.webp'] }),
  }),
  withoutFiles: () => ({ ordCarFiles: undefined }),
  affiliated: () => ({ purcTyp: '02', carMercNm: '澄野Mini专营店' }),
  withPartners: joint,
  // The two deals with firms are today's, so the day has figures.
  purchaseFromFirm: ({ purchase }) => ({
    purchase: { ...purchase!, clientId: firmClients[0]!.id, time: daysAgo(0, '08:15:00') },
  }),
  // `joint()` makes the car shared with partners, and the trade-in is added to the purchase it
  // already has.
  purchaseWithTradeIn: ({ purchase }) => ({
    ...joint(),
    purchase: { ...purchase!, tradeIn: { vinNo: 'LCY1E6F09M4180265', amount: '21000.00' } },
  }),
  // The `!` relies on the lot row: the car must be IN_SALE or SOLD, otherwise there is no sale to
  // spread and the deal would lack its other fields. The same goes for the two entries below.
  saleToFirm: ({ sale }) => ({ sale: { ...sale!, clientId: firmClients[1]!.id, time: daysAgo(0, '08:35:00') } }),
  saleWithTradeIn: ({ sale }) => ({ sale: { ...sale!, tradeIn: { vinNo: 'LMC2H4C17J1093358', amount: '38000.00' } } }),
  soldWithTradeIn: ({ sale }) => ({ sale: { ...sale!, tradeIn: { vinNo: 'LLY5D1A38H2751904', amount: '45500.00' } } }),
}

export const cars = perCompany('cars', (c) =>
  carNames.map((name, at): Car => {
    const car = ordinaryCar(c, name, at)
    // The function gets the finished ordinary car, so it can build on its values. For a car
    // without an entry the spread adds nothing.
    return { ...car, ...peculiarities[name]?.(car, c) }
  }),
)

/** A request's body, a task, a due, an entry or `CAR.sold`: whatever names a car by either key. */
export interface CarKey {
  carId?: Id
  carOrderNo?: string
}

/**
 * If both keys are sent, the order number decides and the car id is not looked at.
 */
export const findCar = (c: Context, { carId, carOrderNo }: CarKey) =>
  cars(c).find((car) => (carOrderNo ? car.carOrderNo === carOrderNo : same(carId, car.carId)))
export const carOf = (c: Context, key: CarKey) => findCar(c, key) ?? refuse('车辆不存在')

/**
 * Counting starts at the number of sample cars: with 30 of them the first car added would get id
 * 31.
 */
const lastCar = perCompany('last car', () => ({ carId: carNames.length }))

/** A car that arrives now. It never gets the keys of a deleted one. */
export function addCar(c: Context, facts: Partial<Car>) {
  // The kept counter is raised instead of taking the length of the list, which would shrink after
  // a deletion and give an id twice.
  const carId = ++lastCar(c).carId
  const keys = { carId, carOrderNo: orderNumberOf(carId, today()), compId: sessionOf(c).company }
  // The order of the spreads is the rule: `facts` may replace the defaults, such as the creation
  // time, but never the id, the order number or the company.
  const car: Car = { createTime: now(), enterTime: now(), tagIdList: [], prices: {}, ...facts, ...keys }
  cars(c).push(car)
  return car
}

/**
 * Falls back to `carBrand` when the car has neither serial nor model, as may happen with one added
 * from few facts.
 */
export const nameOf = (car: Car) => [car.carSerial, car.carModel].filter(Boolean).join(' ') || car.carBrand
/**
 * An id that no tag has is dropped, because `flatMap` flattens the empty array away.
 */
export const tagsOf = (car: Car) => car.tagIdList.flatMap((id) => withId(carTags, id) ?? [])

export function pictureOf(car: Car) {
  // Just the OUT group counts. A car without such a photo has no picture, even if it has others.
  const [photo] = filesOf(car.ordCarFiles, 'OUT')
  return photo && thumbnailOf(photo)
}

/** The car as answers show it: with the names behind its ids, without its prices and its deals. */
export function infoOf(car: Car): CarInfoVo {
  // What is named here stays out of the answer and the rest goes in, so a new confidential field
  // of `Car` has to be added to this list.
  const { prices: _prices, purchase: _purchase, sale: _sale, partners: _partners, ...facts } = car
  // Names and days in stock are worked out on each call and not stored, so they follow a changed
  // id at once. An id that is not found gives an undefined name.
  return {
    ...facts,
    carBrand: nameOf(car),
    inventoryDays: daysSince(car.enterTime),
    brokerName: withId(traders, car.brokerId)?.name,
    traderName: withId(traders, car.traderId)?.name,
    purcCarSourceName: withId(carSources, car.purcCarSourceId)?.sourceName,
    sellCustomerSourceName: withId(customerSources, car.sellCustomerSourceId)?.sourceName,
    tagList: tagsOf(car).map(({ id, tagName }) => ({ tagId: id, tagName })),
  }
}
