/*
 * Serves pre-purchases: the paged list, detail, cancelling, adding one for an entered car, and the
 * deposits paid for a car. The stored record is small, and shown joins it with the car and its
 * seller on every request, so changes to the car appear at once. Numbers aren't stored either:
 * numberOf derives them from the position in the list, and asked finds an order by deriving them
 * again. The list may therefore only grow at its end.
 */
import { Hono, type Context } from 'hono'
import type { CarPrePurcOrder, PrePurcDeposit } from '@/api/purchase/prePurchases'
import type { PrePurcDepositDetail, PrePurcQuery } from '@/api/purchase/prePurchases'
import { ownerAccPropertyClass } from '@/codes/cars'
import { canCancel } from '@/codes/purchase'
import type { Id } from '@/utils/request'
import { claimOf, feeStatusOf, itemsOf, startClaimAudit } from '../fees/claims'
import { CLAIM } from '../fees/seeds'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { compare, inTurn, is, mentions, within } from '../kit/rows'
import { now } from '../kit/time'
import { carOf, findCar, infoOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { findPayee, STAFF, type Payee } from '../world/parties'

/**
 * Holds just what the car itself can't tell; carId links to the rest.
 */
type PrePurchase = Pick<CarPrePurcOrder, 'status' | 'prePurcTime' | 'prePurcUsrName'> & { carId: Id }

/**
 * The order of these names sets the numbers of the first pre-purchases, and their count tells
 * numberOf which orders are from the start.
 */
const seeds: Partial<Record<CarName, string>> = {
  quick: 'ALRE_PRE_PURC',
  quickWithoutFiles: 'ALRE_PRE_PURC',
  purchaseInReview: 'PURCING',
  purchaseFromFirm: 'PURCING',
  unpaid: 'PURCING',
  partlyPaid: 'PURCING',
  withPartners: 'COMPLETE',
  showpiece: 'COMPLETE',
  reserved: 'COMPLETE',
  abandoned: 'CANCEL',
}

/** Deposits are fee claims, and are approved and paid as such. These are one in each state. */
const deposits = {
  [CAR.withPartners.carOrderNo]: (
    ['onSecondPage', 'noVoucher', 'referral', 'paymentRefused', 'paidByEAccount', 'wrongCar'] as const
  ).map((name) => CLAIM[name]),
}

const prePurchases = perCompany('pre-purchases', (c) =>
  Object.entries(seeds).map(([name, status], at): PrePurchase => {
    // The pre-purchase is dated to the creation of its car.
    const { carId, createTime } = carOf(c, CAR[name as CarName])
    return { carId, status, prePurcTime: createTime, prePurcUsrName: inTurn([STAFF.sales, STAFF.admin], at).nickName }
  }),
)

/**
 * The first order is YC202503011001. With ten seeds, the first one added later has index 10, so on
 * 2025-06-04 it becomes YC202506041011. Removing or moving an order would change the numbers of
 * those after it.
 */
function numberOf(c: Context, order: PrePurchase) {
  // Looks for the very object, so a copy of an order would give -1. The filter in standing keeps
  // the objects as they are.
  const at = prePurchases(c).indexOf(order)
  // Seeded orders have a fixed day although their time moves with the car; later ones use the day
  // they were entered.
  const day = at < Object.keys(seeds).length ? '20250301' : order.prePurcTime?.slice(0, 10).replaceAll('-', '')
  return `YC${day}${1001 + at}`
}
/** A quickly entered car can be deleted, and its pre-purchase goes with it. */
const standing = (c: Context) => prePurchases(c).filter((order) => findCar(c, order))

/**
 * Searches standing orders only, so an order whose car is gone is refused like an unknown number.
 * The returned object is the stored one, and cancel changes it directly.
 */
async function asked(c: Context) {
  const { prePurcNo } = await c.req.json()
  return standing(c).find((order) => numberOf(c, order) === prePurcNo) ?? refuse('预采单不存在')
}

/**
 * A firm and a person differ in three ways: the field that carries the number of the papers,
 * sellerTyp, and the set of pictures, which is three for a firm and two for a person.
 */
function sellerOf(c: Context, { recAcctInfoType, recName, recPhone, recIdCardNo }: Payee): Partial<CarPrePurcOrder> {
  const firm = recAcctInfoType === 'COMP'
  // The misspelt key is the field's name in the answer and has to stay as it is.
  const number = { [firm ? 'sellerCompCode' : 'sellerIdCrad']: recIdCardNo }
  const papers = firm ? { 152: 'paper-business', 222: 'id-front', 223: 'id-back' } : { 143: 'id-front', 144: 'id-back' }
  return {
    sellerPhone: recPhone,
    signSaleVo: { sellerTyp: firm ? '02' : '01', sellerName: recName, sellerTel: recPhone, ...number },
    saleFileRespVoList: Object.entries(papers).map(([fileType, name]) => ({
      fileType,
      filePathVoList: [storedPicture(c, `${name}.webp`)],
    })),
  }
}

/**
 * The order is spread first and the derived fields follow. A car gives its carOrderNo only once
 * hasOrdFlag is Y, and without a known seller the seller's fields are left out altogether.
 */
function shown(c: Context, order: PrePurchase): CarPrePurcOrder {
  const car = carOf(c, order)
  const { vinNo, carBrand, ownerAccProperty, traderName } = infoOf(car)
  const seller = findPayee(c, car.purchase?.clientId)
  return {
    ...order,
    prePurcNo: numberOf(c, order),
    vinNo,
    carBrand,
    ownerAccProperty,
    traderName,
    purcPrice: car.prices.purcPrice,
    purcUsrName: car.purcerNickNm ?? order.prePurcUsrName,
    carOrderNo: car.hasOrdFlag === 'Y' ? car.carOrderNo : undefined,
    ...(seller && sellerOf(c, seller)),
  }
}

/**
 * All the tests must hold. Cancelled orders are hidden only when cancelCarShow is N and the query
 * doesn't ask for CANCEL itself: N without a status hides them, N with status CANCEL lists them.
 */
const matches = (query: PrePurcQuery, order: CarPrePurcOrder) =>
  [
    mentions(query.qryStr, order.sellerPhone, order.carBrand, order.vinNo),
    mentions(query.carBrand, order.carBrand),
    mentions(query.prePurcUsrName, order.prePurcUsrName),
    is(query.status, order.status),
    within(order.prePurcTime?.slice(0, 10), query.prePurcTimeStart, query.prePurcTimeEnd),
    query.cancelCarShow !== 'N' || query.status === 'CANCEL' || order.status !== 'CANCEL',
  ].every(Boolean)

function depositOf(c: Context, feeBatchNo: string): PrePurcDeposit & PrePurcDepositDetail {
  const claim = claimOf(c, feeBatchNo)
  // Only the claim's first item is shown; a claim without items leaves the name and amount
  // undefined.
  const [item] = itemsOf(claim)
  // The status TO_AUDIT of a claim goes out as AUDIT_PROCESS, while procInsId comes from the
  // latest audit started for the claim, if there is one.
  return {
    feeBatchNo,
    feeNm: item?.feeName ?? undefined,
    payAmount: item?.feeAmount,
    feeStatus: feeStatusOf(c, claim).replace('TO_AUDIT', 'AUDIT_PROCESS'),
    expFeeItemVo: item,
    recInfoRspVo: findPayee(c, claim.recInfoId ?? undefined),
    procInsId: startClaimAudit.latest(c, feeBatchNo)?.procInsId,
  }
}

export default new Hono()
  .post('/order/mng/carPrePurcOrder/queryForPage', async (c) => {
    // Rows are built before they are filtered, because phone, brand and VIN come from the car and
    // its seller, not from the stored order.
    const query = await c.req.json<PrePurcQuery>()
    const rows = standing(c)
      .map((order) => shown(c, order))
      .filter((order) => matches(query, order))
      .toSorted((a, b) => compare(b.prePurcTime, a.prePurcTime))
    return ok(c, pageOf(rows, query))
  })
  .post('/order/mng/carPrePurcOrder/detailQuery', async (c) => ok(c, shown(c, await asked(c))))
  .post('/order/mng/carPrePurcOrder/cancel', async (c) => {
    const order = await asked(c)
    if (!canCancel(order)) refuse('当前状态不能取消')
    // The order stays in the list, which keeps the numbers of later orders and frees the car for a
    // new pre-purchase.
    order.status = 'CANCEL'
    return ok(c)
  })
  .post('/order/mng/carPrePurcOrder/addEnteredCar', async (c) => {
    const { carId } = carOf(c, await c.req.json())
    // A car has at most one pre-purchase that isn't cancelled.
    if (prePurchases(c).some((order) => order.carId === carId && order.status !== 'CANCEL')) refuse('该车辆已有预采单')
    const prePurcUsrName = sessionOf(c).account.user.nickName
    prePurchases(c).push({ carId, status: 'ALRE_PRE_PURC', prePurcTime: now(), prePurcUsrName })
    return ok(c)
  })
  .post('/order/mng/carPrePurcOrder/qryCarPrePurcDepositList', async (c) => {
    // A car without an entry in deposits gets an empty list, not a refusal.
    const fees = (deposits[(await c.req.json()).carOrderNo] ?? []).map((feeBatchNo) => depositOf(c, feeBatchNo))
    return ok(c, fees)
  })
  .post('/order/mng/carPrePurcOrder/qryCarPrePurcDepositDetail', async (c) =>
    ok(c, depositOf(c, (await c.req.json()).feeBatchNo)),
  )
  .get('/standard/StandardOrder/selectOwnerAccPropertyList', (c) => {
    const modes = ownerAccPropertyClass.options.map(({ value, label }) => ({ code: value, desc: label }))
    return ok(c, modes)
  })
