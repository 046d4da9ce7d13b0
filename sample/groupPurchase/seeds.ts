/*
 * Builds the group purchases of a company from a compact table of rows. `purchaseOf` turns one row
 * into an order, with cars from `carOf` and the seller from `fromFirm` or `fromPerson`. Numbers,
 * times, people and the signing method follow from the row's place, so moving a row changes them.
 * `generateCarOrders` serves both the seed and the route that generates car orders later.
 */
import type { Context } from 'hono'
import type { CarCtrlCarInfo, CarCtrlPurcOrder, CarCtrlRecInfo, CarCtrlSellerInfo } from '@/api/groupPurchase'
import type { FileSlot } from '@/utils/files/attachments'
import { fromCents, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { publicUrl } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { inTurn } from '../kit/rows'
import { dateIn, daysAgo } from '../kit/time'
import { models } from '../world/lot'
import { firmClients, privateClients, STAFF, tradingBodies, tradingPersons, type Payee } from '../world/parties'

export interface GroupPurchase extends CarCtrlPurcOrder {
  carCtrlOrdNo: string
  carInfoList: CarCtrlCarInfo[]
  sumPurcPrice: string
  sellerId: Id
  purchaser: typeof STAFF.admin
  createTime: string
  finTime?: string
}

/**
 * The serial is the row's place plus one: the seventh row becomes JC20250309007, which is
 * `GROUP.toDecide`. Inserting a row above it would make that name point at a different order.
 */
const numberOf = (serial: number) => `JC20250309${String(serial).padStart(3, '0')}`

/** The numbers of those that are there for something: for seeds, tests and links. */
export const GROUP = {
  withAgreements: numberOf(1),
  ofTwelveCars: numberOf(2),
  /** Signing, from a person, without car orders, and with a VIN of 16 characters. */
  shortVin: numberOf(6),
  toDecide: numberOf(7),
  /** Its task is a colleague's. */
  taskGone: numberOf(8),
}

/** A model of the lot and the price of one car. With a count it is a batch. */
type Cars = [model: number, price: number, count?: number]
/**
 * The status stands without its `PURC_` prefix, which `purchaseOf` adds.
 */
type Row = [status: string, tradeMode: string, ...cars: Cars[]]

// The first five are those whose payments stand in the audit centre, with the same counts and totals.
const rows: Row[] = [
  ['PAY', 'PUBLIC', [0, 118_800], [1, 205_000], [4, 89_000]],
  ['PAY', 'PUBLIC', [1, 186_000, 7], [0, 111_800, 5]],
  ['PAY', 'PUBLIC', [3, 82_000], [4, 76_000]],
  ['PAY', 'PUBLIC', [2, 28_000, 2], [3, 88_000, 3]],
  ['COMPLETE', 'PUBLIC', [2, 27_000, 3], [1, 144_000]],
  ['SIGN', 'PRIVATE', [0, 100_000], [4, 78_500], [2, 26_500, 3]],
  ['AUDIT', 'CUSTOM_PRIV', [3, 84_600], [2, 25_800, 4]],
  ['AUDIT', 'PERSONAL', [4, 72_300], [3, 80_900]],
  ['BACK', 'PUBLIC', [1, 178_000, 2]],
  ['CANCEL', 'DELETGATE_SELL', [0, 109_500], [1, 171_200]],
  ['SIGN', 'PUBLIC', [3, 86_200, 6]],
  ['CANCEL', 'PRIVATE', [2, 24_900, 8]],
  ...Array.from({ length: 11 }, (_, at): Row => {
    // The remainder lets callers pass a place beyond the fifth model: `price(12)` reads model 2,
    // the same model that `(10 + 2) % 5` picks for the car.
    const price = (model: number) => toCents(models[model % 5]![7]) * 85 + at * 300
    return [
      'COMPLETE',
      inTurn(['PUBLIC', 'PRIVATE', 'PERSONAL'], at),
      [at % 5, price(at)],
      [(at + 2) % 5, price(at + 2), 2 + (at % 3)],
    ]
  }),
]

/**
 * Keys that are whole numbers come out first, in ascending order, whatever the order of writing:
 * `OUT`, 108, 142 gives slots 108, 142, `OUT`.
 */
export const papers = (c: Context, byType: Record<string, string>): FileSlot[] =>
  Object.entries(byType).map(([fileType, name]) => ({ fileType, filePathVoList: [storedPicture(c, name)] }))
const [FRONT, BACK] = ['id-front.webp', 'id-back.webp']

/**
 * Callers append their own query, so this address must stay without one.
 */
export const contractUrl = (c: Context) => publicUrl(c, '/share/contract.pdf')
export const contractTerms = {
  templateCode: 'PURC_WITH_TERMS',
  contractFormParms: { handOverPlace: '城东二手车中心A区', otherTerms: '车辆分两批交付，运费由售车人承担' },
}

/**
 * The price in a row is in whole yuan, hence the factor 100 before `fromCents`. A count makes the
 * entry a batch, which returns early without VIN, plate or engine number.
 */
function carOf(c: Context, [model, price, carNum]: Cars, serial: number): CarCtrlCarInfo {
  const [series, name, vinStart, carBodyType, fuelTyp, appeColor, picture] = models[model]!
  const car = {
    carBrand: `${series} ${name}`,
    carPic: publicUrl(c, `/pictures/${picture}`),
    purcPrice: fromCents(price * 100),
    carBodyType,
    fuelTyp,
    appeColor,
  }
  if (carNum)
    return {
      ...car,
      carInputMethod: 'BT',
      carNum,
      carCatetory: 'NEW_CAR',
      mileage: '0.01',
      qeltFileRespVos: papers(c, { OUT: picture }),
    }
  // These six digits feed the VIN, plate, registration and engine numbers, so they must differ
  // between cars. Serial 1 gives 312215, hence the plate 苏E12215 and a mileage of 4.15.
  const digits = String(310_482 + serial * 1_733)
  return {
    ...car,
    carInputMethod: 'SG',
    carCatetory: 'SECOND_HAND_CAR',
    vinNo: vinStart + digits,
    carNo: `苏E${digits.slice(1)}`,
    carBrandModel: `${series.slice(0, 2)}牌${vinStart.slice(1, 7)}`,
    carVehicleType: carBodyType === '7' ? '小型普通客车' : '小型轿车',
    registrationNo: `320018${digits}`,
    firstLicDt: `${name.slice(0, 4)}-06-18`,
    carProp: '非营运',
    engineNo: vinStart.slice(3, 6) + digits,
    mileage: `${3 + (serial % 5)}.${digits.slice(-2)}`,
    carDescription: '原版原漆，保养记录齐全',
    purcRemarkFormParms: { keyCount: '2', channel: '2', mortgage: '[1]' },
    qeltFileRespVos: papers(c, { OUT: picture, 108: 'paper-registration.webp', 142: 'paper-licence.webp' }),
  }
}

const account = (payee: Payee, sellerRecAcctType: string): CarCtrlRecInfo => ({
  sellerRecAcctType,
  sellerRecName: payee.recName,
  sellerRecAcct: payee.recCardNo,
  sellerRecBank: payee.recBnkNm,
})

const card = (c: Context, person: Payee, type: string): CarCtrlRecInfo => ({
  ...account(person, type),
  sellerRecIdCardNo: person.recIdCardNo,
  sellerRecIdCardStDate: person.recIdCardStDate,
  sellerRecIdCardEdDate: person.recIdCardEdDate,
  sellerRecPhone: person.recPhone,
  qeltFileRespVos: papers(c, { pos: FRONT, opp: BACK }),
})

/**
 * Returns the same three keys as `fromPerson`, which lets `purchaseOf` spread either result into
 * the order.
 */
function fromFirm(c: Context, firm: Payee) {
  const legal = privateClients[9]!
  const sellerInfo: CarCtrlSellerInfo = {
    sellerTyp: '02',
    sellerName: firm.recName,
    sellerCompCode: firm.recIdCardNo,
    sellerAddress: firm.address,
    legalNm: legal.recName,
    legalIdCard: legal.recIdCardNo,
    legalPhone: legal.recPhone,
    ownerFlg: 'Y',
    qeltFileRespVos: papers(c, { 152: 'paper-business.webp', 222: FRONT, 223: BACK }),
  }
  return { sellerId: firm.id, sellerInfo, recInfoList: [account(firm, '05')] }
}

function fromPerson(c: Context, person: Payee) {
  // Sellers are taken with `at % 9`, so from places 0 to 8; the owner at place 10 is outside that
  // range.
  const owner = privateClients[10]!
  const sellerInfo: CarCtrlSellerInfo = {
    sellerTyp: '01',
    sellerName: person.recName,
    sellerIdCrad: person.recIdCardNo,
    sellerAddress: person.address,
    sellerTel: person.recPhone,
    ownerFlg: 'N',
    ownerNm: owner.recName,
    ownerIdCard: owner.recIdCardNo,
    ownerAddr: owner.address,
    qeltFileRespVos: papers(c, { 143: FRONT, 144: BACK, 145: FRONT, 146: BACK }),
  }
  // A personal seller brings three receiving accounts: the seller's, the owner's and a firm's. The
  // firm's has no identity fields, so it uses `account` directly.
  const recInfoList = [card(c, person, '01'), card(c, owner, '02'), account(firmClients[1]!, '05')]
  return { sellerId: person.id, sellerInfo, recInfoList }
}

/**
 * Changes the order in place. Numbers come from the order number and the car's place, counted from
 * 101: the first car of JC20250309001 gets OD20250309001101. A batch gets one number, not one for
 * each car in it.
 */
export function generateCarOrders(order: GroupPurchase) {
  order.ctrlCarInputFlg = true
  for (const [at, car] of order.carInfoList.entries()) car.carOrderNo = `OD${order.carCtrlOrdNo.slice(2)}${101 + at}`
}

function purchaseOf(c: Context, [status, ownerAccProperty, ...cars]: Row, at: number) {
  const byFirm = ownerAccProperty === 'PUBLIC'
  const trader = byFirm ? tradingBodies[0]! : inTurn(tradingPersons, at)
  // An order in `SIGN` does not count as signed yet, so it has neither a signed contract file nor
  // car orders.
  const signed = status === 'PAY' || status === 'COMPLETE'
  // Each row is three days older than the one before, which keeps the list newest first. A
  // completed order finishes five days after its creation: the fifth row is created 20 days ago
  // and finished 15 days ago.
  const days = 8 + at * 3
  // The total is summed in cents and multiplies batches: 186,000 × 7 plus 111,800 × 5 makes
  // 1,861,000. Every fourth row carries a paper voucher instead of a contract made from the
  // template.
  const order: GroupPurchase = {
    carCtrlOrdNo: numberOf(at + 1),
    carCtrlSts: `PURC_${status}`,
    ownerAccProperty,
    traderId: trader.id,
    traderName: trader.name,
    ...(ownerAccProperty === 'PRIVATE' && { brokerId: tradingBodies[1]!.id, brokerName: tradingBodies[1]!.name }),
    ...(byFirm ? fromFirm(c, firmClients[0]!) : fromPerson(c, privateClients[at % 9]!)),
    carInfoList: cars.map((entry, place) => carOf(c, entry, at * 4 + place)),
    sumPurcPrice: fromCents(cars.reduce((sum, [, price, count = 1]) => sum + price * 100 * count, 0)),
    carCtrlPurcRemarkFormParms: { keyCount: '2', channel: '2', mortgage: '[1]', note: '整批收购，已到场验车' },
    ...(at % 4 === 3
      ? { signMod: '01', qeltFileRespVos: papers(c, { 400: 'paper-voucher.webp' }) }
      : {
          signMod: '02',
          contractName: '二手车批量收购合同',
          ...contractTerms,
          previewContractOssUrlMap: { 19: `${contractUrl(c)}?draft` },
          eqbFileDownloadUrl: signed ? contractUrl(c) : undefined,
        }),
    purchaser: inTurn([STAFF.sms, STAFF.sales], at),
    createTime: daysAgo(days, `1${at % 8}:${10 + at * 2}:00`),
    finTime: status === 'COMPLETE' ? dateIn(5 - days) : undefined,
  }
  // Leaves `GROUP.ofTwelveCars` as the one order in PURC_PAY without car orders at the start.
  if (signed && order.carCtrlOrdNo !== GROUP.ofTwelveCars) generateCarOrders(order)
  if (order.carCtrlOrdNo === GROUP.toDecide) order.reSignContractFlg = 'N'
  // One character short of a standard VIN. The row's first car must stay a single one, since a
  // batch has no VIN to replace.
  if (order.carCtrlOrdNo === GROUP.shortVin) order.carInfoList[0]!.vinNo = 'LMC3A8B26N034514'
  return order
}

/** Newest first. */
export const groupPurchases = perCompany('group purchases', (c) => rows.map((row, at) => purchaseOf(c, row, at)))
