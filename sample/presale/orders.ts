/*
 * Answers for pre-sale orders: search, detail, booking, editing, finishing, assigning a seller and
 * asking for cancellation. Stored orders hold ids and typed values, and rowOf adds names, the
 * car's flag and the deposit total when they are read. Changes go through bookedOf, so they reach
 * an order only while it is BOOKED; a cancellation request moves it to CANCEL_AUDIT and starts a
 * review.
 */
import { Hono, type Context } from 'hono'
import type { CarBookOrder, CarBookQuery, StaffUserRow } from '@/api/presale/preSales'
import { sumAmounts } from '@/utils/money'
import type { Id, PageQuery } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { among, is, mentions } from '../kit/rows'
import { now, today } from '../kit/time'
import { onPreSale, startPreSaleCancel } from '../reviews/presales'
import { findCar } from '../world/cars'
import { findEmployee, staff } from '../world/parties'
import { preSaleNumber } from './numbers'
import { receiptsOf } from './receipts'
import { preSaleOf, preSales, type PreSale } from './seeds'

/**
 * The deposit total covers DEPOSIT and INTENSION_MONEY receipts, whatever their status; a SERVICE
 * receipt does not count. An order whose car is not found shows N.
 */
function rowOf(c: Context, order: PreSale): CarBookOrder {
  const deposits = receiptsOf(c, order).filter(({ recTyp }) => recTyp === 'DEPOSIT' || recTyp === 'INTENSION_MONEY')
  return {
    ...order,
    bookSellerNm: findEmployee(order.bookerId)?.nickName,
    sellerName: findEmployee(order.sellerId)?.nickName,
    hasOrdFlag: findCar(c, order)?.hasOrdFlag ?? 'N',
    depositAmt: sumAmounts(deposits.map(({ recAmount }) => recAmount)),
  }
}

/**
 * The only fields a client may set by typing. Status, number and booker are left out, so sending
 * them in an update changes nothing.
 */
const editable =
  'vinNo carBrandModel carEstSellAmt remark name phone perCerType idCardNo sellCustomerSourceId cusSource'
/**
 * Keys that were not sent are absent from the result, so an update leaves those fields as they
 * were.
 */
const typedIn = (sent: CarBookOrder): CarBookOrder =>
  Object.fromEntries(Object.entries(sent).filter(([key]) => editable.split(' ').includes(key)))

/**
 * Returns the stored order, not a copy; the handlers below change it by assigning to the result.
 */
function bookedOf(c: Context, sent: CarBookOrder) {
  const order = preSaleOf(c, sent)
  return order.status === 'BOOKED' ? order : refuse('该预售单当前不能修改')
}

export default new Hono()
  .post('/mngApp/carBook/qryPageList', async (c) => {
    const query = await c.req.json<CarBookQuery & PageQuery & { phoneAndVin?: string }>()
    const rows = preSales(c).filter(
      (order) =>
        among(query.carBookOrdStsList, order.status) &&
        is(query.carUsrId, order.bookerId) &&
        is(query.sellerUsrId, order.sellerId) &&
        mentions(query.phoneAndVin, order.phone, order.carBrandModel, order.vinNo, order.name),
    )
    return ok(
      c,
      pageOf(
        rows.map((order) => rowOf(c, order)),
        query,
      ),
    )
  })
  .post('/mngApp/carBook/detailQry', async (c) => {
    const order = preSaleOf(c, await c.req.json())
    return ok<CarBookOrder>(c, { ...rowOf(c, order), recInfoRspVoList: receiptsOf(c, order) })
  })
  .post('/mngApp/carBook/add', async (c) => {
    const sent = await c.req.json<CarBookOrder>()
    // The new order goes to the front, so it heads the list. Its serial is taken before the
    // insertion: with eight orders present it is 9, and the number ends in 001709.
    preSales(c).unshift({
      ...typedIn(sent),
      carBookOrdNo: preSaleNumber(preSales(c).length + 1, today()),
      crtType: sent.crtType,
      carOrderNo: sent.carOrderNo,
      status: 'BOOKED',
      bookerId: sessionOf(c).account.user.userId,
      createTime: now(),
    })
    return ok(c)
  })
  .post('/mngApp/carBook/update', async (c) => {
    const sent = await c.req.json<CarBookOrder>()
    Object.assign(bookedOf(c, sent), typedIn(sent))
    return ok(c)
  })
  .post('/mngApp/carBook/status/update', async (c) => {
    const order = preSaleOf(c, await c.req.json())
    // Checked ahead of bookedOf, which would refuse this status too but only with the general
    // message.
    if (order.status === 'CANCEL_AUDIT') refuse('取消申请正在审核中，请勿重复提交')
    bookedOf(c, order).status = 'CANCEL_AUDIT'
    startPreSaleCancel(c, onPreSale(order, '取消预售'))
    return ok(c)
  })
  .post('/mngApp/carBook/carBookMarkFinish', async (c) => {
    bookedOf(c, await c.req.json()).status = 'COMPLETED'
    return ok(c)
  })
  .post('/mngApp/carBook/carBookAssignSeller', async (c) => {
    const sent = await c.req.json<{ carBookOrdNo?: string; carUsrId?: Id }>()
    // The order is checked first, then the employee; an unknown one refuses before anything is
    // assigned, so the previous seller stays.
    bookedOf(c, sent).sellerId = findEmployee(sent.carUsrId)?.userId ?? refuse('用户不存在')
    return ok(c)
  })
  .post('/mng/cust/getCustUserList', async (c) => {
    const { nameAndPhone } = await c.req.json<{ nameAndPhone?: string }>()
    const rows = staff.map((one): StaffUserRow => ({
      carUsrId: one.userId,
      name: one.nickName,
      phone: one.phonenumber,
    }))
    return ok(
      c,
      rows.filter(({ name, phone }) => mentions(nameAndPhone, name, phone)),
    )
  })
