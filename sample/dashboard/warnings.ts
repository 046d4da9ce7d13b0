// Warnings are found anew at each question, from the cars and the thresholds. Only their ignoring is stored.
import { Hono, type Context } from 'hono'
import type { WarnedCar, WarnedDealer, WarnedSalesman } from '@/api/dashboard/warnings'
import type { WarningOverview, WarningQuery, WarningRecord } from '@/api/dashboard/warnings'
import { compareAmounts, subtractAmounts, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { inTurn } from '../kit/rows'
import { daysSince } from '../kit/time'
import { infoOf, pictureOf, type Car } from '../world/cars'
import { CAR } from '../world/lot'
import { findDepartment, STAFF } from '../world/parties'
import { costOf, countItem, inStock, ordersOf, salesmen, salesmenOf } from './counting'
import { thresholdOf, warningTypes, type WarningType } from './thresholds'

/** By the number of an ignored warning, its reason. */
const ignored = perCompany(
  'ignored warnings',
  () =>
    new Map<string, string | null>([
      [`STOCK_AGE-${CAR.consigned.carId}`, '寄售车辆，车主同意继续展售'],
      [`FUND_OCCUPY-${STAFF.sales.userId}`, '月底前回款，经理已同意'],
      ['QUOTA_LOW-304', null],
    ]),
)

const figure = (warningDataKey: string, warningDataValue: string) => ({ warningDataKey, warningDataValue })
/**
 * The type 'money' sets an amount apart from the plain text that figure gives.
 */
const amount = (warningDataKey: string, value?: Amount | null) => ({ warningDataKey, type: 'money', value })

/**
 * The id is what the warning's number is made of; warningsOf takes it off again before the row
 * goes out.
 */
type Found = (WarnedCar | WarnedSalesman | WarnedDealer) & { id: Id }
/**
 * The limit is a function because it can differ by salesman. Called without an id, it gives the
 * company's common value.
 */
type Finder = (c: Context, deptId: Id | undefined, limit: (userId?: Id) => number) => Found[]

/**
 * Shared by the finders that warn about cars. The carId appears twice because warningsOf removes
 * id, while the row still needs carId.
 */
function carRow(car: Car): WarnedCar & { id: Id } {
  const { carBrand, inventoryDays, traderName, brokerName } = infoOf(car)
  const { carId, carOrderNo, carCustomCode, vinNo, firstLicDt, mileage, purcCompleteTime } = car
  return {
    id: carId,
    carId,
    carOrderNo,
    carBrand,
    carCustomCode,
    vinNo,
    firstLicDt,
    mileage,
    inventoryDays,
    carPicUrl: pictureOf(car),
    carColor: car.appeColor,
    purcUserName: car.purcerNickNm,
    purcCompleteTime,
    sellUserName: car.sellerNickNm,
    sellCommitTime: car.sale?.time.slice(0, 10),
    tradeBodyName: brokerName,
    tradePersonName: traderName,
  }
}

/**
 * Reaching the limit is enough. With a limit of 60, a car in stock for 60 days gets toOverdueDays
 * '0' and one for 75 days gets '-15', so negative numbers mean overdue.
 */
const oldCars: Finder = (c, deptId, limit) =>
  inStock(ordersOf(c, { deptId }))
    .filter((car) => daysSince(car.enterTime) >= limit())
    .map((car) => ({
      ...carRow(car),
      toOverdueDays: String(limit() - daysSince(car.enterTime)),
      warningInfoList: [figure('预警库龄', `${limit()}天`), amount('占用资金(元)', car.prices.purcPrice)],
    }))

/** Few of the world's cars have these dates, so the others get a made-up number of days. */
const expiring =
  (date: `car${'AnnualInspect' | 'BusinessInsure'}DueDt`, counter: `${'year' | 'business'}InsToOverdueDays`): Finder =>
  (c, deptId, limit) =>
    inStock(ordersOf(c, { deptId })).flatMap((car) => {
      // A date 12 days ahead gives daysSince -12 and so 12 days left; a date gone by comes out
      // negative. The made-up number is picked by the car's id, so a car keeps it from one request
      // to the next.
      const left = car[date] ? -daysSince(car[date]) : inTurn([240, 95, -2, 310, 18, 150, 61], Number(car.carId))
      // Here the limit itself is still fine: with 30, a car with 30 days left is passed over and
      // one with 29 is reported. The counter's name is a parameter, so the same code fills either
      // field.
      return left < limit() ? { ...carRow(car), [counter]: String(left) } : []
    })

const overLimit: Finder = (c, deptId, limit) =>
  salesmenOf(deptId).flatMap(({ userId, nickName, deptId: team }) => {
    // Counts what the salesman has in stock by his id alone, then measures it against his own
    // limit if he has one.
    const cost = costOf(inStock(ordersOf(c, { carUsrId: userId })))
    // A cost equal to the limit raises nothing. At 262000 against 250000 the row is built and
    // shows 12000 as the excess.
    if (compareAmounts(cost, limit(userId)) <= 0) return []
    return {
      id: userId,
      carUsrId: userId,
      userName: nickName,
      deptName: findDepartment(team)?.deptName,
      warningInfoList: [
        amount('资金占用(元)', cost),
        amount('预警值(元)', limit(userId)),
        amount('超出(元)', subtractAmounts(cost, limit(userId))),
      ],
    }
  })

/**
 * The position in this list gives a dealer its id and its salesman, so new entries belong at the
 * end. Inserting one earlier would shift the numbers under which warnings are ignored.
 */
export const dealers: WarnedDealer[] = [
  { compName: '沐川车行', status: 1, bal: 3, levelName: 'BASE', productCode: 'STD', openTyp: 'ZK' },
  { compName: '澄野Mini专营店', status: -1, bal: 0, levelName: '黄金会员', productCode: 'PRO', packageType: 'P1' },
  {
    compName: '临澜市砺远名车汇汽车销售服务有限公司',
    status: 'TO_SIGN',
    bal: 8,
    openTyp: 'TY',
    workOrderType: 'CREATE',
  },
  { compName: '望舟二手车经营部', status: 0, bal: 2, levelName: 'BASE', productCode: 'STD', openTyp: 'FZ' },
]

const lowDealers: Finder = (_, deptId, limit) =>
  dealers.flatMap((dealer, at) => {
    // Dealers are handed to the salesmen by position, as the list names none. The includes below
    // compares objects, so salesmenOf has to return the very entries of salesmen.
    const manager = inTurn(salesmen, at)
    // The balance must be below the limit. With 10, balances of 3, 0, 8 and 2 are all low; with 3,
    // only 0 and 2 remain.
    if (!salesmenOf(deptId).includes(manager) || Number(dealer.bal) >= limit()) return []
    return {
      ...dealer,
      id: 301 + at,
      compId: 301 + at,
      socialCreditCode: `91990101MA7D2K${30 + at}5R`,
      salesName: manager.nickName,
      salesManPhone: manager.phonenumber,
      parentDeptName: findDepartment(manager.deptId)?.deptName,
      orderNum: 42 - at * 9,
      chargeOrderNum: 37 - at * 9,
      elecOrderNum: 15 - at * 5,
      warningInfoList: [figure('服务余量', `${dealer.bal}次`), figure('预警值', `${limit()}次`)],
    }
  })

/**
 * The Record type demands a finder for each warning type, so a type added to the table won't
 * compile until it has one here.
 */
const finders: Record<WarningType, Finder> = {
  FUND_OCCUPY: overLimit,
  STOCK_AGE: oldCars,
  INSPECTION: expiring('carAnnualInspectDueDt', 'yearInsToOverdueDays'),
  BUSINESS_INSURANCE: expiring('carBusinessInsureDueDt', 'businessInsToOverdueDays'),
  QUOTA_LOW: lowDealers,
}

/**
 * The type can come straight from a request body, where nothing checks it. It is tested against
 * the finders first because thresholdOf would fail on a type it cannot find. The switch read is
 * the company's, also for limits that salesmen set themselves.
 */
const isOn = (c: Context, type: WarningType) => type in finders && thresholdOf(c, type).warningSwitch === 'Y'

/**
 * Runs the finder for one type, numbers what it finds and keeps the warnings in the wanted status.
 * The limit passed on looks up the threshold at each call, which turns its text value into a
 * number.
 */
function warningsOf(c: Context, type: WarningType, deptId: Id | undefined, status: string) {
  if (!isOn(c, type)) return []
  return finders[type](c, deptId, (userId) => Number(thresholdOf(c, type, userId).warningValue))
    .map(({ id, ...row }): WarningRecord => {
      // Type and id make a number that comes out the same whenever the warning is found again.
      // That is what lets a stored ignoring still match, even if the warning went away for a while
      // in between.
      const warningNo = `${type}-${id}`
      return {
        ...row,
        warningNo,
        warningStatus: ignored(c).has(warningNo) ? 'IGNORED' : 'ACTIVE',
        warningRemarks: ignored(c).get(warningNo),
        warningDesc: warningTypes[type][1],
      }
    })
    .filter(({ warningStatus }) => warningStatus === status)
}

/**
 * Serves the car, dealer and salesman lists alike, because warnType in the body chooses the
 * finder.
 */
async function listed(c: Context) {
  const query = await c.req.json<WarningQuery & { warnType: WarningType }>()
  return ok(c, pageOf(warningsOf(c, query.warnType, query.deptId, query.warningStatus), query))
}

export default new Hono()
  .basePath('/pubbase/homepage')
  .post('/homeWarning/detailQuery', async (c) => {
    const { deptId } = await c.req.json()
    // A type that is switched off is left out, not shown with a count of 0. Ignored warnings don't
    // count.
    const counts = (unit: string, ...types: WarningType[]) =>
      types
        .filter((type) => isOn(c, type))
        .map((type) => ({
          ...countItem(warningTypes[type][0], warningsOf(c, type, deptId, 'ACTIVE').length, unit),
          countNameKey: type,
        }))
    // A department without salesmen gets an empty dealer list instead of an entry with 0.
    return ok<WarningOverview>(c, {
      carInfoWarningList: counts('辆', 'STOCK_AGE', 'INSPECTION', 'BUSINESS_INSURANCE'),
      custUserWarningList: counts('人', 'FUND_OCCUPY'),
      custCompWarningList: salesmenOf(deptId).length ? counts('家', 'QUOTA_LOW') : [],
    })
  })
  .post('/carWarning/pageList', listed)
  .post('/compWarning/pageList', listed)
  .post('/fundOverdue/userListQry', listed)
  .post('/ignoreWarning/handle', async (c) => {
    const { warningNo, warningStatus, ignoreReason } = await c.req.json()
    if (!warningNo) refuse('预警不存在')
    // Being in the map is what makes a warning ignored, so a missing reason does no harm. Another
    // status removes the entry and the warning is active again.
    if (warningStatus === 'IGNORED') ignored(c).set(warningNo, ignoreReason)
    else ignored(c).delete(warningNo)
    return ok(c)
  })
