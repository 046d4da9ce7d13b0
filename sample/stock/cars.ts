import dayjs from 'dayjs'
import type { Context } from 'hono'
import type { TradingBody, Source } from '@/api/lookups'
import type { CarInfoVo, CarMemoVo, CarTag, Customer, InnerPriceVo, InterestedCustomer } from '@/api/stock'
import type { InventoryCarVo, TrackRow, Trader } from '@/api/stock'
import { filesOf, thumbnailOf, type FileSlot } from '@/utils/files/attachments'
import { fromCents, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { publicUrl } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { storedPicture } from '../kit/pictures'

export const carTags: CarTag[] = ['一手车', '准新车', '全程4S店保养', '特价'].map((tagName, at) => ({
  id: at + 1,
  tagName,
}))
export const tradingBodies: TradingBody[] = [
  { tradeBodyId: 11, compName: '岫禾澜舟（苏州）汽车销售服务有限公司城东分公司' },
  { tradeBodyId: 12, compName: '澜舟二手车经纪有限公司' },
]
export const traders: Trader[] = [
  { id: 11, name: '岫禾澜舟（苏州）汽车销售服务有限公司城东分公司' },
  { id: 21, name: '陆景行' },
]
export const carSources: Source[] = ['老客户介绍', '同行批发', '置换'].map((sourceName, at) => ({
  id: 31 + at,
  sourceName,
}))
export const customerSources: Source[] = ['到店', '微店'].map((sourceName, at) => ({ id: 41 + at, sourceName }))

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

/** All that is known of a car. `rowOf` and `infoOf` make its list row and its record, and add what follows from it. */
export interface StockCar extends Omit<CarInfoVo, 'tagList'>, ListFacts {
  tagIdList: Id[]
  purcCarSourceId?: Id
  sellCustomerSourceId?: Id
  prices: InnerPriceVo
  customers: (InterestedCustomer & Customer)[]
  memos: CarMemoVo[]
  track: TrackRow[]
}

const models = [
  ['沐川E5', '2021款 1.5T 自动旗舰型', 'LMC3A8B26N0', '2', '04', '15', 'car-1.webp'],
  ['砺远X7', '2020款 2.0T 四驱尊享版 7座 国六', 'LLY7K2D51L2', '7', '04', '02', 'car-2.webp'],
  ['澄野Mini', '2023款 舒适版', 'LCY1E6F09P5', '1', '03', '08', 'car-3.webp'],
  ['沐川E3', '2022款 1.5L 混动豪华型', 'LMC2H4C17N3', '2', '02', '05', 'car-5.webp'],
  ['砺远X5', '2019款 2.0T 柴油两驱精英版', 'LLY5D1A38K7', '7', '05', '06', 'car-6.webp'],
] as const

// Model, business status, order status, stock status, trade mode, days in stock, list price, mileage.
const lot: [number, string, string, string, string, number, string, string][] = [
  [0, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 26, '13.80', '3.82'],
  [1, 'TO_SALE', '092', 'LENDOUT', 'DELETGATE_SELL', 93, '21.60', '6.40'],
  [2, 'TO_SALE', '00', 'ON_ROAD', 'PRIVATE', 2, '', '0.91'],
  [3, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 5, '11.98', '0.01'],
  [4, 'ENTER', '00', 'NOT_MARK', 'PERSONAL', 8, '0.00', '9.75'],
  [1, 'SOLD', '14', 'OUTBOUND', 'PUBLIC', 41, '19.90', '7.12'],
  [4, 'ABANDON', '16', 'ABOLISH', 'PUBLIC', 77, '8.60', '12.30'],
  [0, 'PURCHASING', '041', 'ON_ROAD', 'PUBLIC', 1, '', '5.06'],
  [3, 'IN_SALE', '10', 'STORAGE', 'PRIVATE', 33, '9.28', '2.44'],
  [2, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 12, '2.98', '1.65'],
  [4, 'MT_PROCESSING', '09', 'CAR_HOSTLING', 'PUBLIC', 17, '10.50', '8.03'],
  [1, 'RESERVED', '09', 'STORAGE', 'CUSTOM_PRIV', 22, '23.80', '3.30'],
  [0, 'TO_SALE', '09', 'STORAGE', 'PRIVATE', 48, '12.60', '5.91'],
  [3, 'PURCHASING', '061', 'NOT_MARK', 'PUBLIC', 3, '', '4.18'],
  [2, 'SOLD', '13', 'OUTBOUND', 'PERSONAL', 19, '3.45', '0.72'],
  [4, 'TO_SALE', '09', 'STORAGE', 'DELETGATE_SELL', 64, '9.80', '10.26'],
  [1, 'IN_SALE', '091', 'STORAGE', 'PUBLIC', 37, '20.80', '5.55'],
  [0, 'ENTER', '00', 'STORAGE', 'PUBLIC', 10, '14.20', '2.07'],
  [3, 'TO_SALE', '09', 'LENDOUT', 'PUBLIC', 52, '8.88', '3.96'],
  [2, 'PURCHASING', '07', 'ON_ROAD', 'PRIVATE', 4, '3.18', '1.20'],
  [4, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 81, '7.90', '13.48'],
  [1, 'TO_SALE', '09', 'CAR_HOSTLING', 'PUBLIC', 14, '22.30', '4.70'],
  [0, 'SOLD', '14', 'OUTBOUND', 'PRIVATE', 29, '11.90', '7.34'],
  [3, 'TO_SALE', '09', 'STORAGE', 'PERSONAL', 68, '9.60', '2.81'],
  [2, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 44, '2.68', '2.39'],
]

const daysAgo = (days: number, time = '09:30:00') => `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`
const inTurn = <T>(choices: T[], at: number) => choices[at % choices.length]!

const photos = (c: Context, byType: Record<string, string[]>): FileSlot[] =>
  Object.entries(byType).map(([fileType, names]) => ({
    fileType,
    filePathVoList: names.map((name) => storedPicture(c, name)),
  }))

function pricesFor(listPrice: string, sold: boolean): InnerPriceVo {
  // Cents of 万元 are hundreds of 元.
  const hundreds = toCents(listPrice)
  if (!hundreds) return {}
  const share = (part: number) => Math.round(hundreds * part)
  return {
    exhibitionPrice: fromCents(share(1.036)),
    wholesalePrice: fromCents(share(0.935)),
    salesBasePrice: fromCents(share(0.9565)),
    purcPrice: fromCents(share(0.866) * 10_000),
    sellPrice: sold ? fromCents(share(0.98) * 10_000) : undefined,
    totalCost: share(0.866) * 100,
  }
}

function ordinaryCar(c: Context, at: number): StockCar {
  const [model, carStatus, ordSts, inventorySts, ownerAccProperty, days, networkPrice, mileage] = lot[at]!
  const [carSerial, carModel, vinStart, carBodyType, fuelTyp, appeColor, picture] = models[model]!
  const serial = String(204_117 + at * 31_207)
  const hasOrder = ordSts !== '00'
  const selling = ['IN_SALE', 'SOLD'].includes(carStatus)
  const onLot = !['ON_ROAD', 'NOT_MARK', 'OUTBOUND', 'ABOLISH'].includes(inventorySts)
  const buyer = inTurn(['周启航', '许知远'], at)
  return {
    carId: at + 1,
    carOrderNo: `OD20250301${String(1601 + at).padStart(6, '0')}`,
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
      carPositionOperator: buyer,
      firstMarkEnterTime: daysAgo(days, '14:05:00'),
    }),
    firstMarkOutTime: inventorySts === 'OUTBOUND' ? daysAgo(at % 5, '16:40:00') : undefined,
    createTime: daysAgo(days),
    enterTime: daysAgo(days),
    inventoryReminderCycle: 90,
    microStoreSts: carStatus === 'TO_SALE' ? 'PUTAWAY' : 'SOLDOUT',
    brokerId: ownerAccProperty === 'PRIVATE' ? 12 : undefined,
    traderId: ownerAccProperty === 'PUBLIC' ? 11 : 21,
    ...(hasOrder && { purcerNickNm: buyer, deptName: '城东二手车中心', purcCarSourceId: inTurn(carSources, at).id }),
    purcCompleteTime: hasOrder && carStatus !== 'PURCHASING' ? daysAgo(days).slice(0, 10) : undefined,
    ...(selling && { sellerNickNm: '沈若溪', sellCustomerSourceId: inTurn(customerSources, at).id }),
    sellCompleteTime: carStatus === 'SOLD' ? daysAgo(at % 5).slice(0, 10) : undefined,
    detectionFlg: at % 4 ? 'N' : 'Y',
    tagIdList: at % 6 === 3 ? [4] : [],
    ordCarFiles: photos(c, { OUT: [picture] }),
    prices: pricesFor(networkPrice, selling),
    customers: [],
    memos: [],
    track: [
      { id: (at + 1) * 100, funcNm: '车辆录入', content: '新增库存车辆', createBy: buyer, createTime: daysAgo(days) },
    ],
  }
}

function memo(id: Id, days: number, updaterNickNm: string, memoName: string, carMemoContent: string): CarMemoVo {
  return { id, updaterNickNm, memoName, carMemoContent, createTime: daysAgo(days, '10:18:00') }
}

function change(id: Id, days: number, funcNm: string, content: string): TrackRow {
  return { id, funcNm, content, createBy: '周启航', createTime: daysAgo(days, '14:05:00') }
}

/** A used car of which everything is known. */
const showpiece = (c: Context, car: StockCar): Partial<StockCar> => ({
  vinNo: 'LMC3A8B26N0183294',
  firstLicDt: '2021-06-18',
  carCustomCode: 'CD-0126',
  vehicleLicenseOwner: '陆景行',
  vehicleLicAddr: '江苏省苏州市澜江区禾丰路128号岫山花园12幢1603室',
  registrationNo: '320018846207',
  carDescription: '原版原漆，右前门有一处轻微划痕。\n四条轮胎去年更换，内饰九成新。',
  carOpention: '全景天窗、座椅加热、360度全景影像',
  carCompulsoryInsureFlg: 'Y',
  carCompulsoryInsureDueDt: '2027-06-17',
  carBusinessInsureFlg: 'Y',
  carBusinessInsureDueDt: '2027-06-17',
  carBusinessInsureAmt: '4280.50',
  carAnnualInspectDueDt: '2027-06-30',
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
  prices: { ...car.prices, inventPurcPrice: '11.95', inventMtFee: 3200, carFeeCost: 3860, totalCost: 123_360 },
  customers: [
    {
      userId: 501,
      carId: 1,
      userName: '苏念安',
      phone: '13800005501',
      nickName: '念安',
      belongUsrNm: '沈若溪',
      userRemark: '周六上午来看车，想分期',
      userOrigin: 'h5',
      flowerSts: '01',
      flowerTime: daysAgo(3, '20:14:00'),
      userUrl: publicUrl(c, '/shop/cars/1'),
      userUrlRemark: '沐川E5 微店分享页',
    },
    {
      userId: 502,
      carId: 1,
      userName: '程牧之',
      phone: '13800005502',
      belongUsrNm: '周启航',
      userOrigin: 'wxxcx',
      flowerSts: '02',
      flowerTime: daysAgo(11, '12:02:00'),
    },
  ],
  memos: [
    memo(701, 2, '沈若溪', '客户反馈', '两位客户都问到右前门的划痕，建议补漆后再拍照。'),
    memo(702, 20, '周启航', '整备', '已换机油机滤，备用钥匙在前台。'),
  ],
  track: [
    change(102, 24, '价格标记', '销售标价由未标价改为13.80万元'),
    change(101, 26, '车辆库存状态', '车辆在途改为车辆入库，库位A区12'),
    ...car.track,
  ],
})

/** What sets the first cars apart, in the order of `lot`. */
const peculiarities: ((c: Context, car: StockCar) => Partial<StockCar>)[] = [
  showpiece,
  // Overdue in stock.
  () => ({ carOrderNo: 'OD20250328001746', vinNo: 'LLY7K2D51L2046718', productCode: 'PRO', sellerNickNm: '沈若溪' }),
  // Quickly entered, and without any file.
  () => ({ carOrderNo: 'OD20250326001702', vinNo: 'LCY1E6F09P5527031', ordCarFiles: undefined }),
  // New.
  (c) => ({
    carCatetory: 'NEW_CAR',
    carNo: undefined,
    firstLicDt: undefined,
    ordCarFiles: photos(c, { OUT: ['car-5.webp'], 170: ['paper-new-car.webp'] }),
  }),
]

export const cars = perCompany('stock cars', (c) =>
  lot.map((_, at): StockCar => {
    const car = ordinaryCar(c, at)
    return { ...car, ...peculiarities[at]?.(c, car) }
  }),
)

export const findCar = (c: Context, carId: Id) => cars(c).find((car) => String(car.carId) === String(carId))

const withId = <T extends { id: Id }>(rows: T[], id?: Id) => rows.find((row) => String(row.id) === String(id))
const tagsOf = (car: StockCar) => car.tagIdList.flatMap((id) => withId(carTags, id) ?? [])

function factsOf({ prices: _prices, customers: _customers, memos: _memos, track: _track, ...car }: StockCar) {
  return {
    ...car,
    inventoryDays: dayjs().startOf('day').diff(dayjs(car.enterTime).startOf('day'), 'day'),
    brokerName: tradingBodies.find((body) => body.tradeBodyId === car.brokerId)?.compName,
    traderName: withId(traders, car.traderId)?.name,
    purcCarSourceName: withId(carSources, car.purcCarSourceId)?.sourceName,
    sellCustomerSourceName: withId(customerSources, car.sellCustomerSourceId)?.sourceName,
  }
}

export const infoOf = (car: StockCar): CarInfoVo => ({
  ...factsOf(car),
  carBrand: `${car.carSerial} ${car.carModel}`,
  tagList: tagsOf(car).map(({ id, tagName }) => ({ tagId: id, tagName })),
})

export function rowOf(car: StockCar): InventoryCarVo {
  const { ordCarFiles, ...facts } = factsOf(car)
  const [photo] = filesOf(ordCarFiles, 'OUT')
  const { inventPurcPrice, inventMtFee, inventTaxFee, inventServFee } = car.prices
  return {
    ...facts,
    inventPurcPrice,
    inventMtFee,
    inventTaxFee,
    inventServFee,
    carPic: photo && thumbnailOf(photo),
    carColor: car.appeColor,
    inventoryOverdueFlag: facts.inventoryDays > Number(car.inventoryReminderCycle ?? Infinity) ? 'Y' : 'N',
    tradeBodyName: facts.brokerName,
    tradePersonName: car.ownerAccProperty === 'PUBLIC' ? undefined : facts.traderName,
    tagList: tagsOf(car),
  }
}
