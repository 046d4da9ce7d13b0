/*
 * Serves the receipts of a pre-sale: detail, adding, updating, deleting, editing the status and
 * closing a part-paid one. The list is kept per company, and a receipt may be tied to a
 * collection, whose due then holds what has been paid. infoOf merges the two for answers, and
 * receiptOf checks statuses against that merged view, so handlers see the same status as the
 * client. Handlers change the stored receipt or the due, and the next answer is derived afresh.
 */
import { Hono, type Context } from 'hono'
import type { CarBookRecInfo } from '@/api/presale/preSales'
import { toCents, type Amount } from '@/utils/money'
import { letCustomerPay } from '../collections/channels'
import { addCollection, collectionOf, oweCollection, recordOf, type Collection } from '../collections/ledger'
import { ok, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { minutesAfter, now, today } from '../kit/time'
import { paidOf, statusOf } from '../world/dues'
import { receiptNumber } from './numbers'
import { feeIdOf, receiptSeeds } from './receiptSeeds'
import { preSaleOf, type PreSale } from './seeds'

/**
 * A receipt as it is stored. Its status is only part of the truth once a collection is set; read
 * it through infoOf.
 */
interface Receipt extends CarBookRecInfo {
  recAmount: Amount
  collection?: Collection
  /** Its number stays taken. */
  deleted?: boolean
}

function collectionFor(c: Context, receipt: Receipt) {
  // An unknown pre-sale is refused here, before a collection is opened for it.
  const { carOrderNo, carBookOrdNo } = preSaleOf(c, receipt)
  const debt = { carOrderNo, amount: receipt.recAmount, feeId: feeIdOf(receipt.recTyp) }
  return addCollection(c, (bizNo) => oweCollection(c, { ...debt, bizNo }), `预售单${carBookOrdNo}`)
}

const receipts = perCompany('pre-sale receipts', (c) =>
  receiptSeeds.map(({ receipt, collection: seed }): Receipt => {
    const collection = seed && collectionOf(c, seed)
    // A receipt with a collection dates from the creation of its due, any other from ten minutes
    // after its pre-sale.
    const recTime = collection?.due.createTime ?? minutesAfter(preSaleOf(c, receipt).createTime!, 10)
    return { ...receipt, recTime, collection }
  }),
)

const ofCollection = { U: 'TO_REC', P: 'PART_REC_SUCC', S: 'REC_DONE', N: 'CANCEL' }

/**
 * A stored TO_REC lets the due decide: a due at P shows PART_REC_SUCC. Any other stored status
 * wins over the due, which is how an edited status such as CANCEL holds although money was paid.
 */
function infoOf(c: Context, { collection, ...receipt }: Receipt): CarBookRecInfo {
  if (!collection) return receipt
  return {
    ...receipt,
    cnlOrdNo: recordOf(c, collection).bizNo,
    recvSuccAmt: paidOf(collection.due),
    status: receipt.status === 'TO_REC' ? ofCollection[statusOf(collection.due)] : receipt.status,
  }
}

export const receiptsOf = (c: Context, order: PreSale) =>
  receipts(c).flatMap((one) => (one.carBookOrdNo === order.carBookOrdNo && !one.deleted ? infoOf(c, one) : []))

/** With statuses, it must stand at one of them. */
function receiptOf(c: Context, { ordNo }: CarBookRecInfo, ...statuses: string[]) {
  const receipt = receipts(c).find((one) => one.ordNo === ordNo && !one.deleted) ?? refuse('收款信息不存在')
  // Compares the shown status: a receipt stored as TO_REC whose due is at S passes for REC_DONE,
  // not for TO_REC.
  if (statuses.length && !statuses.includes(infoOf(c, receipt).status!)) refuse('该收款信息当前不能执行此操作')
  return receipt
}

/**
 * Returns the collection, so that a caller can change its due only after this check. It needs a
 * receipt that has one.
 */
function withNothingWaiting({ collection }: Receipt) {
  return toCents(collection!.due.pending) ? refuse('请先处理待确认的子收款单') : collection!
}

const amountOf = ({ recAmount }: CarBookRecInfo) => (toCents(recAmount) > 0 ? recAmount! : refuse('金额必须大于0'))

export default new Hono()
  .post('/mngApp/carBook/qryBookRecInfoDetail', async (c) => {
    const receipt = receiptOf(c, await c.req.json())
    // Comes before infoOf, so the answer includes whatever this changes in the due.
    if (receipt.collection) letCustomerPay(c, receipt.collection)
    return ok(c, infoOf(c, receipt))
  })
  .post('/mngApp/carBook/carBookRecInfoAdd', async (c) => {
    const sent = await c.req.json<CarBookRecInfo>()
    const { carBookOrdNo, recTyp, remark } = sent
    if (preSaleOf(c, sent).status !== 'BOOKED') refuse('该预售单当前不能收款')
    // Deleted receipts stay in the list, so its length never falls and no number is given twice:
    // after three receipts, one of them deleted, the next is still the fourth.
    const ordNo = receiptNumber(receipts(c).length + 1, today())
    // amountOf refuses zero or less here, before the next line opens a collection.
    const receipt = { ordNo, carBookOrdNo, recTyp, remark, recAmount: amountOf(sent), status: 'TO_REC', recTime: now() }
    receipts(c).push({ ...receipt, collection: collectionFor(c, receipt) })
    return ok(c, { ordNo })
  })
  .post('/mngApp/carBook/carBookRecInfoUpt', async (c) => {
    const sent = await c.req.json<CarBookRecInfo>()
    const receipt = receiptOf(c, sent, 'TO_REC', 'REC_DONE')
    // The debt of a collection was opened with this type and amount, so both are fixed from then
    // on and only the remark can change.
    if (!receipt.collection) Object.assign(receipt, { recTyp: sent.recTyp, recAmount: amountOf(sent) })
    receipt.remark = sent.remark
    return ok(c)
  })
  .post('/mngApp/carBook/deteleBookRecDetail', async (c) => {
    const receipt = receiptOf(c, await c.req.json(), 'TO_REC')
    const collection = withNothingWaiting(receipt)
    collection.cancelTime = now()
    // The receipt is only marked, as its place in the list counts for later numbers; its due is
    // cancelled along with it.
    collection.due.cancelled = receipt.deleted = true
    return ok(c)
  })
  .post('/mng/carBookRecDetail/editStatus', async (c) => {
    const sent = await c.req.json<CarBookRecInfo>()
    // REC_DONE can go to CANCEL, and only a cancelled receipt can take another status.
    receiptOf(c, sent, sent.status === 'CANCEL' ? 'REC_DONE' : 'CANCEL').status = sent.status
    return ok(c)
  })
  .post('/mngApp/carBook/markBookRecReceived', async (c) => {
    const receipt = receiptOf(c, await c.req.json(), 'PART_REC_SUCC')
    const { due } = withNothingWaiting(receipt)
    // Lowers the debt to what has come in: with 3000 paid of 5000, both amounts become 3000 and
    // nothing stays open. The stored status needs no change, as it follows from the due.
    receipt.recAmount = due.amount = paidOf(due)
    return ok(c)
  })
