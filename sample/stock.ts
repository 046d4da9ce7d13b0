/*
 * Answers the queries about cars in stock: the detail page, configuration, change track, memos,
 * order detail and interested customers, plus a public page for one car. Everything starts from
 * the list that cars gives for the request, and customers and memos are reached through the car
 * that holds them. Deleting a memo and marking a customer write to those same objects, so a later
 * detail query shows the change.
 */
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { CarOrderDetail } from '@/api/orders'
import type { CarConfig, CarDetail, Customer, EstGroProfitInfo } from '@/api/stock'
import { carBodyTypeListClass } from '@/codes/cars'
import { fuelTypClass } from '@/codes/stock'
import { fromCents, subtractAmounts, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, pageOf, refused } from './kit/answers'
import { webPage } from './kit/webPage'
import { cars, findCar, infoOf, type StockCar } from './stock/cars'

/**
 * Without an order there is no cost to compare with, so a car flagged 'N' gets the type '05' and
 * no figures.
 */
function profitOf({ networkPrice, prices, hasOrdFlag }: StockCar): EstGroProfitInfo {
  if (hasOrdFlag === 'N') return { estGroProfitTyp: '05' }
  // The network price is in units of ten thousand, the other prices are not. Multiplying in cents
  // keeps the decimals exact: 13.8 becomes 1380 cents, then 13,800,000 cents, which is 138000.
  const markPrice = fromCents(toCents(networkPrice) * 10_000)
  // The estimate sets the marked price against the total cost, the sale profit the agreed price.
  // As long as there is no sell price, that empty value is passed on and no profit is computed.
  return {
    estGroProfitTyp: '01',
    markPrice: Number(markPrice),
    estGroProfit: subtractAmounts(markPrice, prices.totalCost),
    saleGroProfit: prices.sellPrice && subtractAmounts(prices.sellPrice, prices.totalCost),
  }
}

/**
 * Only the name, the body type and the fuel text come from the car. The other figures are fixed,
 * in one set for fuel type '03' and one for the rest, so that engine, gearbox and speed fit
 * together.
 */
function configOf(car: StockCar): CarConfig {
  const electric = car.fuelTyp === '03'
  const struct = carBodyTypeListClass.text(car.carBodyType)
  return {
    baseInfo: {
      fullName: infoOf(car).carBrand,
      factoryType: '自主',
      classType: electric ? '微型车' : '中型车',
      engine: electric ? '电动机 41马力' : '涡轮增压 188马力 L4',
      gearboxType: electric ? '单速变速箱' : '7挡湿式双离合',
      highSpeed: electric ? 100 : 205,
      driveType: '前置前驱',
      isLcv: '否',
    },
    carBody: { carSize: '4820/1850/1470', zj: 2800, ljQ: 1585, ljH: 1590, quality: 1520, struct, doors: 4, seats: 5 },
    engine: electric
      ? { electricMiles: 215, electricType: '永磁同步', electricBattery: '磷酸铁锂电池', electricCapacity: 17.3 }
      : { engineIntake: '涡轮增压', engineFuel: fuelTypClass.text(car.fuelTyp), engineMaxPower: 138, oilWear: 6.8 },
    gearBox: { gearboType: electric ? '固定齿比' : '双离合', gearNum: electric ? 1 : 7 },
    modelInfo: {
      车轮制动: '{modelid=2107, 前制动器类型=通风盘式, 轮胎规格=215/55 R17, 225/45 R18, 备胎=非全尺寸}',
      安全装备: '{modelid=2107, 主/副驾驶座安全气囊=主●/副●, 胎压监测=胎压显示}',
    },
  }
}

/**
 * Goes through the customers of all cars and returns the first match. It is the stored object and
 * not a copy, which updateContacted relies on.
 */
const findCustomer = (c: Context, userId: Id) =>
  cars(c)
    .flatMap((car) => car.customers)
    .find((customer) => String(customer.userId) === String(userId))

/**
 * Exported apart from the other routes, with a fixed page that looks up no car.
 */
export const open = new Hono().get('/shop/cars/1', (c) =>
  webPage(
    c,
    '沐川E5 2021款 1.5T 自动旗舰型',
    html`
      <img src="/api/pictures/car-detail.webp" width="100%" alt="" />
      <p>一手车，原版原漆，欢迎到岫禾澜舟城东店看车。</p>
    `,
  ),
)

export default new Hono()
  .post('/mng/inventory/carInfo/inventoryDetailQuery', async (c) => {
    const car = findCar(c, (await c.req.json()).carId)
    if (!car) return refused(c, '车辆不存在')
    return ok<CarDetail>(c, {
      carInfoVo: infoOf(car),
      innerPriceVo: car.prices,
      estGroProfitInfo: profitOf(car),
      intensionCustomerVos: car.customers,
      carMemoVos: car.memos,
      firstPageCarPicVos: car.ordCarFiles?.filter((group) => group.fileType === 'OUT'),
      inventoryRemarkFormParms: {},
    })
  })
  .post('/mng/share/carInfo/configDetail', async (c) => {
    const car = findCar(c, (await c.req.json()).carId)
    return car ? ok(c, configOf(car)) : refused(c, '车辆不存在')
  })
  .get('/mng/inventory/paramTrack/list', (c) => {
    // An unknown order number gives an empty page and not a refusal.
    const car = cars(c).find((other) => other.carOrderNo === c.req.query('bizNo'))
    return ok(c, pageOf(car?.track ?? [], c.req.query()))
  })
  .delete('/order/carMemo/:id', (c) => {
    // The path parameter is text while a memo id may be a number, hence the conversion.
    const isMeant = (memo: { id: Id }) => String(memo.id) === c.req.param('id')
    // The request names only the memo, so the car is found through it.
    const car = cars(c).find((other) => other.memos.some(isMeant))
    if (!car) return refused(c, '备注不存在')
    // Assigns a new array, so a list read from car.memos earlier keeps the deleted memo.
    car.memos = car.memos.filter((memo) => !isMeant(memo))
    return ok(c)
  })
  .post('/order/mngApp/ord/ordDetailQry', async (c) => {
    const { carOrderNo } = await c.req.json()
    // A car that exists but has no order is answered in the same way as an unknown number.
    const car = cars(c).find((other) => other.carOrderNo === carOrderNo && other.hasOrdFlag === 'Y')
    if (!car) return refused(c, '订单不存在')
    return ok<CarOrderDetail>(c, {
      ordPurcInfoVo: { ossPurcRemarkFormParms: { keyCount: '2', channel: '3', mortgage: '[1]' } },
      ordSellInfoVo: car.sellerNickNm ? { ossSellRemarkFormParms: {} } : null,
    })
  })
  .post('/mng/share/user/userDetail', async (c) => {
    const customer = findCustomer(c, (await c.req.json()).userId)
    return customer ? ok<Customer>(c, customer) : refused(c, '客户不存在')
  })
  .post('/mng/share/user/updateContacted', async (c) => {
    const customer = findCustomer(c, (await c.req.json()).userId)
    if (!customer) return refused(c, '客户不存在')
    // Repeating the call sets the same value again and does no harm.
    customer.flowerSts = '02'
    return ok(c)
  })
