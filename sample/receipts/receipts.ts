/*
 * Serves the collection of sale money: the list of sales, one sale with its receipts, and
 * entering, confirming, refusing and deleting receipts. Reading goes from a due through rowOf and
 * orderOf to the answer. Writing goes through the ledger, where book and bookNew change receipt
 * and due together, while refusing and deleting alter the receipts here and then call recount.
 * Only receipts at W can be confirmed or refused.
 */
import { Hono, type Context } from 'hono'
import type { DictEntry } from '@/api/lookups'
import type { ReceiptKey, SellReceItem, SellReceOrder, SellReceRow } from '@/api/receipts'
import { OFFLINE } from '@/codes/collections'
import { VOUCHERS } from '@/codes/receipts'
import { compareAmounts } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { withId } from '../kit/rows'
import { now } from '../kit/time'
import { carOf, infoOf, pictureOf } from '../world/cars'
import { askedOf, isOpen, listedDues, paidOf, statusOf, unpaidOf, type Due } from '../world/dues'
import { traders } from '../world/parties'
import { book, bookNew, findReceipt, receiptsOf, recount, saleOf } from './ledger'
import { waitingOf } from './seeds'

const payTypes: DictEntry[] = [
  { dictValue: '01', dictLabel: '定金' },
  { dictValue: '02', dictLabel: '车款' },
  { dictValue: '03', dictLabel: '按揭放款' },
]

/**
 * A row's changeTime is the creation of the last receipt in the ledger, or that of the due while
 * there is none. It needs attention only if the due is open and has money pending.
 */
function rowOf(c: Context, due: Due): SellReceRow {
  const car = carOf(c, due)
  const { carOrderNo, ordSts, vinNo, carBrand } = infoOf(car)
  return {
    carOrderNo,
    ordSts,
    vinNo,
    carBrand,
    leftFrontPic: pictureOf(car),
    traderName: withId(traders, due.traderId)?.name,
    buyerPrice: Number(due.amount),
    totalAmt: Number(paidOf(due)),
    changeTime: receiptsOf(c, due).at(-1)?.createTime ?? due.createTime,
    todoFlag: isOpen(due) && Number(due.pending) > 0,
  }
}

/**
 * Extends the row, so list and detail agree. The trade-in fields appear only if the sale has a
 * trade-in, and a sale without receipts has no children at all instead of an empty list.
 */
function orderOf(c: Context, due: Due): SellReceOrder {
  const car = carOf(c, due)
  const tradeIn = car.sale?.tradeIn
  const receipts = receiptsOf(c, due)
  return {
    ...rowOf(c, due),
    paySts: statusOf(due),
    ownerAccProperty: car.ownerAccProperty,
    brokerName: infoOf(car).brokerName,
    sellCarReplaceFlg: tradeIn ? 'Y' : 'N',
    ...(tradeIn && {
      sellPrice: Number(car.prices.sellPrice),
      sellReplaceCarVinNo: tradeIn.vinNo,
      replaceCarSellDdtAmt: Number(tradeIn.amount),
    }),
    confirmAmt: Number(due.pending),
    receivedAmt: isOpen(due) ? Number(askedOf(due)) : 0,
    children: receipts.length ? receipts : undefined,
  }
}

/** What a request tells of a receipt, as the next answer shows it. */
function toldOf(c: Context, sent: SellReceItem): SellReceItem {
  const { offlinePayType, payType, accId, paymentTime, remarks, proof } = sent
  // Paths arrive as one string, so "a.webp,b.webp" gives two. The check for an empty proof is
  // needed because splitting an empty string would give one empty path.
  const vouchers = { fileType: VOUCHERS, filePathList: proof ? proof.split(',') : [] }
  return { offlinePayType, payType, accId, paymentTime, remarks, qeltFileDtoList: shownGroups(c, [vouchers]) }
}

/**
 * A function, so that user and time are those of the request at hand.
 */
const byUser = (c: Context) => ({ receMode: OFFLINE, createBy: sessionOf(c).account.user.nickName, createTime: now() })

/**
 * Guards against handling a receipt twice: confirming sets S and refusing sets RE, and either one
 * fails this check the next time.
 */
function waitingReceipt(c: Context, { ordNo }: ReceiptKey) {
  const found = findReceipt(c, ordNo)
  return found.receipt.paySts === 'W' ? found : refuse('该笔收款已处理')
}

export default new Hono()
  .get('/system/dict/data/type/sell_pay_type', (c) => ok(c, payTypes))
  .get('/manage/vorn/rece/mobileReceList', (c) => {
    const query = c.req.query()
    // The client's receSts is passed on as the status to filter by, and only income is listed.
    const rows = listedDues(c, { ...query, type: 'INCOME', status: query.receSts }).map((due) => rowOf(c, due))
    return ok(c, pageOf(rows, query))
  })
  .get('/manage/vorn/rece/qryReceInfo/:carOrderNo', (c) => ok(c, orderOf(c, saleOf(c, c.req.param('carOrderNo')))))
  .get('/manage/vorn/rece/qryReceSubInfo/:ordNo', (c) => ok(c, findReceipt(c, c.req.param('ordNo')).receipt))
  .post('/manage/vorn/rece', async (c) => {
    const sent = await c.req.json<SellReceItem>()
    const due = saleOf(c, sent.carOrderNo)
    const room = askedOf(due)
    // The room itself may be taken in full: with 5000 left, 5000 passes and 5000.01 is refused.
    if (compareAmounts(sent.receAmount, room) > 0) refuse(`除去待确认金额，最多还可收款${room}元`)
    // toldOf leaves the amount out, so it is added here as a number. Mode, creator and time come
    // from byUser, whatever the request says.
    bookNew(c, due, { ...toldOf(c, sent), ...byUser(c), receAmount: Number(sent.receAmount), payNo: sent.payNo })
    return ok(c)
  })
  .post('/manage/vorn/rece/offlineConfirm', async (c) => {
    const sent = await c.req.json<SellReceItem>()
    const { due, receipt } = waitingReceipt(c, sent)
    // Changes the receipt that is already in the ledger, so nothing is pushed. What finance sends
    // replaces the payment details, and a detail it leaves out becomes undefined; amount, mode and
    // number stay.
    book(c, due, Object.assign(receipt, toldOf(c, sent)))
    return ok(c)
  })
  .post('/manage/vorn/rece/refuseConfirm', async (c) => {
    const { due, receipt } = waitingReceipt(c, await c.req.json())
    receipt.paySts = 'RE'
    // A receipt at RE no longer counts as waiting, so this takes its amount off the pending sum.
    recount(c, due)
    return ok(c)
  })
  .post('/manage/vorn/rece/triggerRec', async (c) => {
    const due = saleOf(c, (await c.req.json<ReceiptKey>()).carOrderNo)
    // A separate array, so booking can change each status while the loop runs.
    const waiting = waitingOf(receiptsOf(c, due))
    if (!waiting.length) refuse('没有待确认的收款')
    for (const receipt of waiting) book(c, due, receipt)
    // Has to follow the loop, as the rest is read after the waiting money is booked: of 100000
    // with 40000 paid and 20000 and 15000 waiting, one new receipt takes the last 25000. If the
    // waiting money already closes the sale, none is added.
    if (isOpen(due)) bookNew(c, due, { ...byUser(c), receAmount: Number(unpaidOf(due)), remarks: '确认售车全款已到账' })
    return ok(c)
  })
  .delete('/manage/vorn/rece', async (c) => {
    for (const ordNo of await c.req.json<string[]>()) {
      const { due, receipt } = findReceipt(c, ordNo)
      // Only booked money of a fully paid sale is protected; a refused receipt of the same sale
      // can still go.
      if (receipt.paySts === 'S' && statusOf(due) === 'S') refuse('售车款已收齐，不能删除')
      const receipts = receiptsOf(c, due)
      // Cuts the ledger's own array in place, and the count of issued numbers stays, so the number
      // isn't used again.
      receipts.splice(receipts.indexOf(receipt), 1)
      // Takes the money off the due through the number that book gave its entry. A receipt that
      // was never booked matches no entry.
      due.entries = due.entries.filter((entry) => entry.id !== ordNo)
      // The deleted receipt may have been a waiting one.
      recount(c, due)
    }
    return ok(c)
  })
