/*
 * Turns a company's paid service orders into invoice applications and back. An order is either in
 * the open list or in the detail list of an invoice: applying moves the chosen orders out of the
 * open list, and cancelling puts them back. The same selection check and prefill serve the preview
 * and the application, so both arrive at the same amount. Both lists live per company and are
 * changed in place.
 */
import { Hono, type Context } from 'hono'
import type { ChargeOrder, InvoiceApplyRecord, InvoicePrefill, InvoiceRecord } from '@/api/services/invoices'
import { compareAmounts, sumAmounts } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { compare, inTurn, is, same } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { colleagues } from '../world/parties'

/**
 * The invoice title data that prefills an application; its compName also stands as the payer of
 * each order.
 */
const buyer = {
  compName: '临澜市岫禾澜舟汽车销售服务有限公司',
  socialCreditCode: '91990101MA5T8N072C',
  openAccName: '澜江银行苏州市城东支行',
  accountNo: '9902001800451266',
  detailAddress: '临澜市城东汽车城A区6号',
  compPhone: '0990-6620188',
  emailAddress: '',
}

/**
 * Keyed by ordTyp. An order type added below needs an entry here, or its prefill has no invoice
 * content.
 */
const contents: Record<string, string> = {
  recharge: '*信息技术服务*基础服务费',
  value_add_cost: '*信息技术服务*增值服务费',
  sys_ser_fee: '*信息技术服务*系统服务费',
}

/**
 * Priced at 30 a use, so a pack of 50 costs 1500.
 */
const uses = (resourcePack: number) => ({ ordTyp: 'recharge', resourcePack, ordAmt: resourcePack * 30 })
const extra = (subType: string, ordAmt: number) => ({ ordTyp: 'value_add_cost', subType, ordAmt })
const system = { ordTyp: 'sys_ser_fee', ordAmt: 1650 }

/** Of every five orders two buy uses and two a value-added service. */
function bought(at: number): ChargeOrder {
  const extras = [
    extra('03', 28.5),
    extra('contract_work_ord', 1200),
    extra('04', 19.9),
    extra('01', 5),
    extra('06', 168),
    extra('02', 12.8),
    extra('05', 68),
  ]
  const pack = uses(inTurn([50, 100, 5, 200], at))
  return inTurn<ChargeOrder>([pack, inTurn(extras, at), pack, inTurn(extras, at), system], at)
}

/**
 * The position sets number and time together: a higher one means a lower number and an earlier
 * payment. Position 3 gives FW26000897, paid 7 days ago at 13:31:26. The remainders keep the hour
 * within 10 to 17 and the minute within 10 to 59, so both have two digits.
 */
const paidOrder = (at: number, what: ChargeOrder): ChargeOrder => ({
  ...what,
  orderNo: `FW${26000900 - at}`,
  finTime: daysAgo(1 + at * 2, `${10 + (at % 8)}:${10 + ((at * 7) % 50)}:26`),
  userName: at === 2 ? '' : inTurn(colleagues, at).nickName,
  payName: buyer.compName,
})

/** Those that no invoice covers. */
const openOrders = perCompany('orders to invoice', () =>
  Array.from({ length: 25 }, (_, at) => paidOrder(at, bought(at))),
)

/**
 * Needs at least one order, and orders of one type, because the content is read from the first
 * alone. chosenOrders makes sure of both for requests.
 */
const prefillOf = (orders: ChargeOrder[]): InvoicePrefill => ({
  ...buyer,
  invoiceContent: contents[orders[0]!.ordTyp!]!,
  invoiceAmount: Number(sumAmounts(orders.map(({ ordAmt }) => ordAmt))),
})

/**
 * The record's id and application number come from one running number: 22 gives 5022 and
 * FP26000322.
 */
const filed = (number: number, detailList: ChargeOrder[]) => ({
  id: String(5000 + number),
  applyNo: `FP${26000300 + number}`,
  ordNum: detailList.length,
  detailList,
})

/** The newest first. */
const invoices = perCompany('service invoices', () =>
  Array.from({ length: 22 }, (_, at): InvoiceRecord => {
    // Positions 0 to 24 belong to the open orders, so invoiced ones start at 25. Steps of 3 leave
    // room for the largest invoice: the first takes 25 to 27, the second 28 and 29, the third 31,
    // and no order number occurs twice.
    const first = 25 + at * 3
    // What was bought depends on the invoice's position, not the order's, so the orders of one
    // invoice share a type.
    const orders = Array.from({ length: 3 - (at % 3) }, (_, next) => paidOrder(first + next, bought(at)))
    return {
      ...prefillOf(orders),
      ...filed(22 - at, orders),
      invoiceStatus: ['02', '04', '01', '03', '05', '06', '07'][at] ?? '04',
      invoiceCategory: inTurn(['01', '01', '00'], at),
      headType: 'C',
      remarks: at % 2 ? '' : '城东店服务费',
      emailAddress: 'finance@example.com',
      applyTime: daysAgo(at < 3 ? at + 1 : first * 2, '16:20:45'),
    }
  }),
)

function chosenOrders(c: Context, ordList: string[] = []) {
  const orders = openOrders(c).filter(({ orderNo }) => ordList.includes(orderNo!))
  // Comparing the lengths catches unknown numbers, orders already invoiced and repeats: the same
  // number sent twice finds one order for two entries. The test for an empty result also protects
  // the orders[0] reads that follow.
  if (!orders.length || orders.length !== ordList.length) refuse('所选订单已开票或不存在')
  if (orders.some(({ ordTyp }) => ordTyp !== orders[0]!.ordTyp)) refuse('不同类型的订单不能合并开票')
  return orders
}

export default new Hono()
  .basePath('/order/invoiceApply')
  .get('/chargeQueryPage', (c) => {
    const query = c.req.query()
    // The filter makes a new array, so the sort below leaves the stored list alone. Sorting is
    // needed because a cancelled invoice appends its orders at the end, whatever their date.
    const found = openOrders(c).filter(({ ordTyp }) => is(query.ordTyp, ordTyp))
    return ok(
      c,
      pageOf(
        found.sort((a, b) => compare(b.finTime, a.finTime)),
        query,
      ),
    )
  })
  .post('/chargeDetail', async (c) => ok(c, prefillOf(chosenOrders(c, (await c.req.json()).ordList))))
  .post('/insertInvoiceApply', async (c) => {
    const application = await c.req.json<InvoiceApplyRecord>()
    const orders = chosenOrders(c, application.ordList)
    // Both refusals come before the first change, so a failed application leaves the open list
    // whole.
    if (compareAmounts(application.invoiceAmount, prefillOf(orders).invoiceAmount)) refuse('发票金额与订单金额不符')
    // indexOf finds the orders by identity, which works because chosenOrders hands back the stored
    // objects and not copies.
    for (const order of orders) openOrders(c).splice(openOrders(c).indexOf(order), 1)
    // The filed fields, status and time come after the spread, so they replace any that the
    // request sent. Records are not removed on cancelling, so length + 1 stays unique: after the
    // 22 seeded ones comes 5023.
    const invoice = { ...application, ...filed(invoices(c).length + 1, orders), invoiceStatus: '02', applyTime: now() }
    invoices(c).unshift(invoice)
    return ok(c, { id: invoice.id })
  })
  .get('/invoiceRecordList', (c) => ok(c, pageOf(invoices(c), c.req.query())))
  .post('/invoiceRecordDetail', async (c) => {
    const { id } = await c.req.json()
    return ok(c, invoices(c).find((invoice) => same(id, invoice.id)) ?? refuse('发票记录不存在'))
  })
  .post('/invoiceCancellation', async (c) => {
    const { applyNo } = await c.req.json()
    const invoice = invoices(c).find((one) => same(applyNo, one.applyNo))
    // Once cancelled, the status is no longer '02', so the same orders can't return to the open
    // list twice.
    if (invoice?.invoiceStatus !== '02') refuse('只有开票中的申请可以撤销')
    invoice.invoiceStatus = '06'
    openOrders(c).push(...invoice.detailList!)
    return ok(c)
  })
