// Series, model, start of the VIN, body, fuel, colour, photo, and the 万元 that it is worth until it is priced.
export const models = [
  ['沐川E5', '2021款 1.5T 自动旗舰型', 'LMC3A8B26N0', '2', '04', '15', 'car-1.webp', '13.20'],
  ['砺远X7', '2020款 2.0T 四驱尊享版 7座 国六', 'LLY7K2D51L2', '7', '04', '02', 'car-2.webp', '20.50'],
  ['澄野Mini', '2023款 舒适版', 'LCY1E6F09P5', '1', '03', '08', 'car-3.webp', '3.05'],
  ['沐川E3', '2022款 1.5L 混动豪华型', 'LMC2H4C17N3', '2', '02', '05', 'car-5.webp', '9.40'],
  ['砺远X5', '2019款 2.0T 柴油两驱精英版', 'LLY5D1A38K7', '7', '05', '06', 'car-6.webp', '9.10'],
] as const

/**
 * `model` is a position in `models`, 0 to 4; the type is a plain number, so the compiler doesn't
 * catch one out of range. `listPrice` can be empty, as for `unpaid`, or "0.00", as for
 * `quickUnpriced`, so a reader has to cope with both. `satisfies` checks each row of `lot` against
 * this type and still keeps the names of the cars as literal keys.
 */
type Row = [
  model: number,
  carStatus: string,
  ordSts: string,
  inventorySts: string,
  tradeMode: string,
  daysInStock: number,
  listPrice: string,
  mileage: string,
]

/** Every car under the name of what it is there for. Order status "00" is a car without an order. */
export const lot = {
  showpiece: [0, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 26, '13.80', '3.82'],
  overdue: [1, 'TO_SALE', '092', 'LENDOUT', 'DELETGATE_SELL', 93, '21.60', '6.40'],
  quickWithoutFiles: [2, 'TO_SALE', '00', 'ON_ROAD', 'PRIVATE', 2, '', '0.91'],
  brandNew: [3, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 5, '11.98', '0.01'],
  quickUnpriced: [4, 'ENTER', '00', 'NOT_MARK', 'PERSONAL', 8, '0.00', '9.75'],
  sold: [1, 'SOLD', '14', 'OUTBOUND', 'PUBLIC', 41, '19.90', '7.12'],
  abandoned: [4, 'ABANDON', '16', 'ABOLISH', 'PUBLIC', 77, '8.60', '12.30'],
  purchaseInReview: [0, 'PURCHASING', '041', 'ON_ROAD', 'PUBLIC', 1, '', '5.06'],
  depositReceived: [3, 'IN_SALE', '10', 'STORAGE', 'PRIVATE', 33, '9.28', '2.44'],
  priceInReview: [2, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 12, '2.98', '1.65'],
  inWorkshop: [4, 'MT_PROCESSING', '09', 'CAR_HOSTLING', 'PUBLIC', 17, '10.50', '8.03'],
  reserved: [1, 'RESERVED', '09', 'STORAGE', 'CUSTOM_PRIV', 22, '23.80', '3.30'],
  soldWithTradeIn: [0, 'IN_SALE', '10', 'STORAGE', 'PUBLIC', 48, '12.60', '5.91'],
  unpaid: [3, 'PURCHASING', '07', 'NOT_MARK', 'PUBLIC', 3, '', '4.18'],
  settling: [2, 'SOLD', '13', 'OUTBOUND', 'PERSONAL', 19, '3.45', '0.72'],
  consigned: [4, 'TO_SALE', '09', 'STORAGE', 'DELETGATE_SELL', 64, '9.80', '10.26'],
  saleInReview: [1, 'IN_SALE', '091', 'STORAGE', 'PUBLIC', 37, '20.80', '5.55'],
  quick: [0, 'ENTER', '00', 'STORAGE', 'PUBLIC', 10, '14.20', '2.07'],
  statusInReview: [3, 'TO_SALE', '09', 'LENDOUT', 'PUBLIC', 52, '8.88', '3.96'],
  partlyPaid: [2, 'PURCHASING', '07', 'ON_ROAD', 'PRIVATE', 4, '3.18', '1.20'],
  saleToFirm: [4, 'IN_SALE', '091', 'STORAGE', 'PUBLIC', 81, '7.90', '13.48'],
  withPartners: [1, 'TO_SALE', '09', 'CAR_HOSTLING', 'PUBLIC', 14, '22.30', '4.70'],
  soldByBroker: [0, 'SOLD', '14', 'OUTBOUND', 'PRIVATE', 29, '11.90', '7.34'],
  withoutFiles: [3, 'TO_SALE', '09', 'STORAGE', 'PERSONAL', 68, '9.60', '2.81'],
  affiliated: [2, 'TO_SALE', '09', 'STORAGE', 'PUBLIC', 44, '2.68', '2.39'],
  purchaseFromFirm: [1, 'PURCHASING', '041', 'ON_ROAD', 'PUBLIC', 1, '', '8.66'],
  purchaseWithTradeIn: [4, 'PURCHASING', '041', 'NOT_MARK', 'PUBLIC', 2, '', '7.45'],
  purchaseByBroker: [3, 'PURCHASING', '041', 'ON_ROAD', 'PRIVATE', 1, '', '3.07'],
  saleWithTradeIn: [0, 'IN_SALE', '091', 'STORAGE', 'PUBLIC', 31, '14.50', '2.96'],
  buyInToSubmit: [0, 'PURCHASING', '071', 'STORAGE', 'PUBLIC', 6, '12.90', '4.63'],
  buyInInReview: [4, 'PURCHASING', '072', 'STORAGE', 'PUBLIC', 7, '10.80', '6.18'],
  buyInReturned: [2, 'PURCHASING', '073', 'STORAGE', 'PRIVATE', 9, '3.28', '1.44'],
  sellOutToSubmit: [3, 'SOLD', '11', 'STORAGE', 'PUBLIC', 35, '10.28', '1.87'],
  sellOutInReview: [0, 'SOLD', '12', 'OUTBOUND', 'PUBLIC', 58, '13.50', '4.02'],
  sellOutReturned: [4, 'SOLD', '15', 'OUTBOUND', 'PUBLIC', 72, '9.20', '9.31'],
  consignmentSettling: [2, 'SOLD', '101', 'OUTBOUND', 'DELETGATE_SELL', 55, '3.38', '0.98'],
} satisfies Record<string, Row>

/**
 * Taken from the keys of `lot`, so a seed that uses a car which has been renamed or removed there
 * no longer compiles.
 */
export type CarName = keyof typeof lot
/**
 * In the order in which `lot` is written, which `CAR` turns into ids: `showpiece` is 1, `sold` is
 * 6. A car inserted in the middle shifts the id and the usual order number of those after it, so a
 * new one belongs at the end. The cast is needed because `Object.keys` gives plain strings.
 */
export const carNames = Object.keys(lot) as CarName[]

/**
 * Cars whose number doesn't follow the usual pattern. `CAR` looks here first; by its position
 * `overdue` would otherwise have OD20250301001602. These numbers stay put when a car moves in
 * `lot`, though its `carId` changes.
 */
const orderNumbers: Partial<Record<CarName, string>> = {
  overdue: 'OD20250328001746',
  quickWithoutFiles: 'OD20250326001702',
}
/**
 * Car 1 gets OD20250301001601: the day, then 1600 plus the id, padded to six digits. On one day,
 * different ids give different numbers. It doesn't look at `orderNumbers`, so for a car of the lot
 * take the number from `CAR`.
 */
export const orderNumberOf = (carId: number, day = '20250301') => `OD${day}${String(1600 + carId).padStart(6, '0')}`

/** The keys of each car, the same in every company: for seeds, tests and links. */
export const CAR = Object.fromEntries(
  carNames.map((name, at) => [name, { carId: at + 1, carOrderNo: orderNumbers[name] ?? orderNumberOf(at + 1) }]),
) as Record<CarName, { carId: number; carOrderNo: string }>
