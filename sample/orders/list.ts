/*
 * Answers the order list query. Cars flagged as orders are filtered by stage, search text and the
 * criteria in meets, sorted newest first, turned into rows and then paged. Payment, partner and
 * recheck states are worked out from dues and particulars during the filtering, so they follow
 * earlier edits without being stored on the car.
 */
import { Hono, type Context } from 'hono'
import type { CarOrderQuery, CarOrderRow, OrderListQuery } from '@/api/orders/list'
import { ok, pageOf } from '../kit/answers'
import { among, compare, is, mentions, within } from '../kit/rows'
import { cars, infoOf, nameOf, pictureOf, type Car } from '../world/cars'
import { statusOf } from '../world/dues'
import { findDepartment } from '../world/parties'
import { owePurchase } from './deals'
import { buyerOf, particularsOf, partnersOf, sellerOf } from './particulars'

/**
 * Statuses 14 and 16 count as stage 30 whatever the car's ordStage says. Cancelling a purchase
 * sets 16 but leaves ordStage alone, so this is what moves the order to that stage.
 */
const stageOf = (car: Car) => (['14', '16'].includes(car.ordSts ?? '') ? '30' : car.ordStage)
const workshopState = (car: Car) => (car.inventorySts === 'CAR_HOSTLING' ? 'MT_PROCESSING' : 'NOT_INIT')

function rowOf(car: Car): CarOrderRow {
  // The files are taken out here so that the spread below does not carry them into the row.
  const { ordCarFiles: _files, ...facts } = infoOf(car)
  return {
    ...facts,
    // The card names five states; these two are told by its tags.
    carStatus: ['RESERVED', 'MT_PROCESSING'].includes(car.carStatus ?? '') ? 'TO_SALE' : car.carStatus,
    carPic: pictureOf(car),
    carColor: car.appeColor,
    sellCommitTime: car.sale?.time.slice(0, 10),
    carBookSts: car.carStatus === 'RESERVED' ? 'RESERVED' : 'NOT_BOOKED',
    maintainSts: workshopState(car),
  }
}

/** Whether an order meets the criteria of the order filter. */
export function meets(c: Context, query: CarOrderQuery, car: Car) {
  const due = owePurchase.latest(c, car.carOrderNo)
  // Without an id the criterion passes. Otherwise the id is resolved to a department name, because
  // that is what the car holds.
  const inDepartment = (id: CarOrderQuery['deptId'], name?: string) => !id || findDepartment(id)?.deptName === name
  // The criteria are joined by AND, so one false entry drops the car. Abandoned cars are dropped
  // only when the flag is 'N', and an order without a purchase due counts as 'U'.
  return [
    mentions(query.carModel, nameOf(car)),
    mentions(query.vinNo, car.vinNo),
    mentions(query.carBuyerName, buyerOf(c, car)?.recName),
    mentions(query.carSellerName, sellerOf(c, car)?.recName),
    inDepartment(query.deptId, car.deptName),
    inDepartment(query.sellDeptId, car.sellDeptName),
    query.abandonCarIsExistedFlg !== 'N' || car.carStatus !== 'ABANDON',
    is(query.compId, 'C01'),
    is(query.brokerId, car.brokerId),
    is(query.traderId, car.traderId),
    is(query.checkoutStatus, car.checkoutStatus),
    is(query.purcCarSourceId, car.purcCarSourceId),
    is(query.sellCustomerSourceId, car.sellCustomerSourceId),
    among(query.ordStsList, car.ordSts),
    among(query.ownerAccPropertyList, car.ownerAccProperty),
    among(query.purcPayStsList, due ? statusOf(due) : 'U'),
    among(query.carHandoverFlgList, car.carStatus === 'SOLD' ? 'Y' : 'N'),
    among(query.copartnerStsList, partnersOf(c, car).length ? 'IN_COPARTNER' : 'NO_COPARTNER'),
    among(query.recheckStsList, particularsOf(c, car).recheckSts ?? 'NOT_INIT'),
    among(query.maintainStsList, workshopState(car)),
    among(query.tagIdList, ...car.tagIdList),
    within(car.createTime?.slice(0, 10), query.createTimeStart, query.createTimeEnd),
    within(car.sale?.time.slice(0, 10), query.sellCommitBeginTime, query.sellCommitEndTime),
  ].every(Boolean)
}

export default new Hono().post('/order/mngApp/ord/queryList', async (c) => {
  const query = await c.req.json<OrderListQuery>()
  const found = cars(c).filter((car) => {
    const words = [nameOf(car), car.vinNo, car.purcerNickNm, car.sellerNickNm, car.carCustomCode, car.carNo]
    const asked = is(query.ordStage, stageOf(car)) && mentions(query.carBrandVinNo, ...words)
    // meets comes last so that its lookups of dues and particulars are skipped for cars already
    // ruled out.
    return car.hasOrdFlag === 'Y' && asked && meets(c, query, car)
  })
  // Comparing b with a puts the latest createTime first. The sort works in place, but on the new
  // array that filter made, so the order of the stored cars is untouched.
  return ok(c, pageOf(found.sort((a, b) => compare(b.createTime, a.createTime)).map(rowOf), query))
})
