/*
 * Lists, shows, creates and cancels collections, and lets a clerk confirm or turn down the parts
 * that wait. Reading goes from the ledger's collections to flat records, which are then filtered,
 * sorted and paged. Changes act on the due and its parts themselves, and a change of a part is
 * followed by a recount of the pending sum. Asking for the details of a collection may also bring
 * in the customer's payment.
 */
import { Hono, type Context } from 'hono'
import type { CollectionQuery, CollectionRecord, Confirmation, NewCollection } from '@/api/collections/records'
import { toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { among, compare, is, mentions, within } from '../kit/rows'
import { now } from '../kit/time'
import { findCar } from '../world/cars'
import { settle, statusOf } from '../world/dues'
import { letCustomerPay } from './channels'
import { addCollection, childRecordOf, collectionOf, collections, findChild, oweCollection } from './ledger'
import { recordOf, recount, waitingChildren, type Collection } from './ledger'

/**
 * All filters must hold. The mileage is looked up through the car because the record doesn't carry
 * it, and times are cut to their day so that the last day of a range is included. Every row counts
 * as '02' for the contract flag.
 */
export const matches = (c: Context, row: CollectionRecord, query: Partial<CollectionQuery>) =>
  [
    among(query.stsList, row.sts),
    among(query.modTypList, row.modTyp),
    among(query.supplyStatusList, row.supplyStatus),
    among(query.relatedContractFlgList, '02'),
    mentions(query.carInfo, row.carBrand, row.vinNo),
    mentions(query.carBrand, row.carBrand),
    mentions(query.vinNo, row.vinNo),
    within(row.totalAmount, query.startTotalAmount, query.endTotalAmount),
    within(row.createTime?.slice(0, 10), query.startCrateTime, query.endCreateTime),
    within(row.finTime?.slice(0, 10), query.startFinTime, query.endFinTime),
    within(findCar(c, row)?.mileage, query.startMileage, query.endMileage),
  ].every(Boolean)

/**
 * `toSorted` makes a new array, so the array passed in keeps its order.
 */
const newestFirst = (rows: CollectionRecord[]) => rows.toSorted((a, b) => compare(b.createTime, a.createTime))

/**
 * Only a due with status 'U' and nothing pending can be cancelled, as a part still waiting could
 * otherwise be confirmed on a cancelled collection. Both checks come before the first change.
 */
function cancel(collection: Collection) {
  if (statusOf(collection.due) !== 'U') refuse('该收款单当前不能取消')
  if (toCents(collection.due.pending)) refuse('请先处理待确认的子收款单')
  collection.due.cancelled = true
  collection.cancelTime = now()
}

/**
 * Letting through only 'OW' keeps a part from being confirmed or turned down twice. The collection
 * comes along because its due has to change with the part.
 */
function waitingChild(c: Context, id?: Id) {
  const found = findChild(c, id) ?? refuse('子收款单不存在')
  return found.child.sts === 'OW' ? found : refuse('该笔收款已处理')
}

export default new Hono()
  .basePath('/manage/vorn/standard')
  .post('/quickReceList', async (c) => {
    const query = await c.req.json<Partial<CollectionQuery> & { bizNo?: string }>()
    // Records are built before filtering, since the filters read fields that only the record has,
    // such as the car's name.
    const rows = collections(c).map((one) => recordOf(c, one))
    return ok(c, pageOf(newestFirst(rows.filter((row) => is(query.bizNo, row.bizNo) && matches(c, row, query))), query))
  })
  .post('/queryWaitOrdList', async (c) => ok(c, pageOf(newestFirst(waitingChildren(c)), await c.req.json())))
  .get('/quickReceDetails/:id', (c) => {
    const id = c.req.param('id')
    // The id may be that of a part or of a whole collection; parts are tried first.
    const part = findChild(c, id)
    if (part) return ok(c, childRecordOf(c, part.collection, part.child))
    const collection = collectionOf(c, { id })
    // Must run before the record is built, so that the answer already shows a payment that comes
    // in with this question.
    letCustomerPay(c, collection)
    return ok(c, recordOf(c, collection))
  })
  .post('/qkReceDetails', async (c) => ok(c, recordOf(c, collectionOf(c, await c.req.json()))))
  .post('/createOtherOrder', async (c) => {
    const { payAmount: amount = '', payeeId, feeId, carOrderNo, payRemarks } = await c.req.json<NewCollection>()
    if (toCents(amount) <= 0) refuse('收款金额必须大于0')
    // The missing fee item is refused here, before a collection or a due has been made.
    const debt = {
      amount,
      feeId: feeId ?? refuse('请选择费用项'),
      traderId: payeeId,
      carOrderNo: carOrderNo ?? undefined,
    }
    const collection = addCollection(c, (bizNo) => oweCollection(c, { ...debt, bizNo }), payRemarks)
    // The customer is there without a channel yet. Nothing is paid until one has been opened.
    collection.customer = { asked: 0 }
    return ok(c, { id: collection.id })
  })
  .post('/receCancel', async (c) => ok(c, cancel(collectionOf(c, await c.req.json()))))
  .post('/payRefundCancel', async (c) => ok(c, cancel(collectionOf(c, await c.req.json()))))
  .post('/standardReceDetailCancel', async (c) => {
    const { id, cancelReason } = await c.req.json<{ id?: Id; cancelReason: string }>()
    const { collection, child } = waitingChild(c, id)
    // A part that is turned down stays in the list as 'ON'. The recount then takes its amount out
    // of the pending sum.
    Object.assign(child, { sts: 'ON', cancelReason, updateTime: now(), handleNm: sessionOf(c).account.user.nickName })
    recount(collection)
    return ok(c)
  })
  .post('/standardReceDetailConfirm', async (c) => {
    const { id, paymentTime = now(), offlinePayType } = await c.req.json<Confirmation>()
    const { collection, child } = waitingChild(c, id)
    // Account and payment method are spread in only when they are known, so no undefined keys are
    // handed to `settle`.
    settle(c, collection.due, child.receAmount, {
      dealTime: paymentTime,
      ...(offlinePayType && { payModId: Number(offlinePayType) }),
      ...(child.accId && { accId: child.accId }),
    })
    Object.assign(child, { sts: 'OS', paymentTime, offlinePayType, finTime: now() })
    // Without this the amount would count both as paid and as still pending.
    recount(collection)
    return ok(c)
  })
