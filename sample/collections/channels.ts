/*
 * Opens the ways in which a collection can be paid and plays the customer who then pays. A request
 * is first checked against what is still asked. An offline arrival becomes a part that waits for
 * confirmation, while the other channels only answer with codes or account details. For those, the
 * channel is remembered on the collection, and the payment comes later, when its state is asked
 * for again.
 */
import { Hono, type Context } from 'hono'
import type { BankDirectAccount, ChannelAnswer, ChannelRequest, OfflineArrival } from '@/api/collections/channels'
import { BANK_DIRECT, E_ACCOUNT, OFFLINE, POS, SCAN } from '@/codes/collections'
import { compareAmounts, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, refuse } from '../kit/answers'
import { feature } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { same, withId } from '../kit/rows'
import { dateIn, now } from '../kit/time'
import { payingAccountsAt } from '../payments/bankAccounts'
import { askedOf, isOpen, settle } from '../world/dues'
import { accounts, traders, tradingBodies } from '../world/parties'
import { collectionOf, merchants, recount, type Collection } from './ledger'
import { childId } from './seeds'

const hasMerchants = feature('pos')

/**
 * The label joins the bank and the last four digits, so the first account ends in "（0152）".
 */
const bankAccounts: (BankDirectAccount & { traderId: Id; bank: string })[] = [
  { id: 71, traderId: 11, bank: '澜江银行苏州城东支行', finCoreAccNo: '6299010188007730152', recvProduct: '01' },
  { id: 72, traderId: 11, bank: '岫山商业银行园区支行', finCoreAccNo: '6299020266004417309', recvProduct: '02' },
  { id: 73, traderId: 12, bank: '岫山商业银行滨江支行', finCoreAccNo: '6299020266001839204', recvProduct: '02' },
].map((account) => ({ ...account, accAndBankNm: `${account.bank}（${account.finCoreAccNo.slice(-4)}）` }))

const isByCode = (payType: string) => payType === POS || payType === SCAN

/** Each code is made for its merchant and amount. */
const codeOf = ({ id, posMercNo = '', incomeAmt }: ChannelRequest) => `${id}${posMercNo.slice(-4)}${toCents(incomeAmt)}`

/**
 * The offline way isn't in this table, as it records a part instead of answering with details. A
 * type that is missing here is answered without data.
 */
const answers: Record<string, (sent: ChannelRequest) => ChannelAnswer> = {
  [POS]: (sent) => ({ outTradeNo: `POS${codeOf(sent)}` }),
  [SCAN]: (sent) => ({ url: `https://pay.example.com/cashier/${codeOf(sent)}` }),
  // Here `payeeId` is a trader, and that trader's account of type '01' takes the money. Without
  // one, `largeDetail` stays undefined.
  [E_ACCOUNT]({ id, payeeId }) {
    const account = accounts.find(({ traderId, accTyp }) => accTyp === '01' && same(payeeId, traderId))
    return {
      largeDetail: account && {
        largePaymentNo: `${account.accNo}00${id}`,
        recvBankAcctName: withId(traders, payeeId)?.name,
        bankName: '江苏苏商银行',
        brandNo: '399990100017',
        expiredAt: `${dateIn(1)} 23:59:59`,
      },
    }
  },
  // Here `payeeId` is the id of a bank account, not of a trader: 73 leads to trader 12, whose name
  // is then shown.
  [BANK_DIRECT]({ id, payeeId, incomeAmt }) {
    const account = withId(bankAccounts, payeeId)
    return {
      wpqDetail: account && {
        orderAmount: incomeAmt,
        acctToNm: withId(traders, account.traderId)?.name,
        acctToNo: account.finCoreAccNo,
        acctToBank: account.bank,
        transkl: `${id}${account.id}`,
      },
    }
  },
}

/**
 * The money is only reported, so the part starts as 'OW' and the due isn't settled yet. That
 * happens when the part is confirmed.
 */
function arrive(c: Context, collection: Collection, sent: ChannelRequest & OfflineArrival) {
  collection.children.push({
    id: childId(collection.id, collection.children.length + 1),
    sts: 'OW',
    payType: OFFLINE,
    receAmount: sent.incomeAmt!,
    createTime: now(),
    paymentTime: sent.paymentTime,
    offlinePayType: String(sent.offlinePayType),
    accId: accounts.find(({ accNo }) => accNo === sent.accNo)?.id,
    qeltFileDtoList: shownGroups(c, sent.qeltFileDtoList),
  })
  // Brings the new part into the due's pending sum.
  recount(collection)
}

/** Nobody pays in an instant: the money is there when its state is asked for the second time. */
export function letCustomerPay(c: Context, collection: Collection) {
  const { customer, due, children } = collection
  // The order matters: `asked` goes up only while a channel is open and the due can still be paid.
  // The first question makes it 1 and returns, the second makes it 2 and goes on.
  if (!customer?.channel || !isOpen(due) || ++customer.asked < 2) return
  const { payType, posMercNo, incomeAmt } = customer.channel
  // Cleared before the payment is recorded, so that a third question doesn't pay again.
  customer.channel = undefined
  // An e-account takes whatever is still asked at this moment, not the amount sent when it was
  // opened. It is read before `settle` records the payment.
  const receAmount = payType === E_ACCOUNT ? askedOf(due) : incomeAmt!
  settle(c, due, receAmount)
  // The part is 'OS' from the start and never waits, so the pending sum stays the same and needs
  // no recount.
  children.push({
    id: childId(collection.id, children.length + 1),
    sts: 'OS',
    payType,
    receAmount,
    createTime: now(),
    finTime: now(),
    ...(isByCode(payType) && { posMercNo, posName: merchants.find((one) => one.posMercNo === posMercNo)?.mercRemarks }),
  })
}

export default new Hono()
  .post('/manage/vorn/standard/stdreceDetails', async (c) => {
    const sent = await c.req.json<ChannelRequest & OfflineArrival>()
    const collection = collectionOf(c, sent)
    if (!isOpen(collection.due)) refuse('该收款单已结清或已取消')
    if (toCents(sent.incomeAmt) <= 0) refuse('收款金额必须大于0')
    // With nothing left to ask, every channel is refused, the e-account too. Otherwise an amount
    // equal to the rest still passes; only more than that is refused.
    const room = askedOf(collection.due)
    // An e-account is opened for the whole, whatever has been paid.
    if (!toCents(room) || (sent.payType !== E_ACCOUNT && compareAmounts(sent.incomeAmt, room) > 0))
      refuse('收款金额不能超过待收款金额')
    // Whoever is shown a code is there to pay it.
    if (collection.customer || isByCode(sent.payType))
      collection.customer = { channel: sent.payType === OFFLINE ? undefined : sent, asked: 0 }
    // By now a waiting customer has the new channel with the count back at 0, so opening another
    // one starts the waiting afresh. An offline arrival leaves the customer without a channel, and
    // nothing is paid by itself.
    return ok(c, sent.payType === OFFLINE ? arrive(c, collection, sent) : answers[sent.payType]?.(sent))
  })
  .get('/manage/vorn/standard/qryReceList', (c) =>
    ok(
      c,
      tradingBodies.map(({ id, name }) => ({ bodyId: id, bodyName: name })),
    ),
  )
  .post('/customer/posInfo/posList', (c) => ok(c, hasMerchants(c) ? merchants : []))
  .post('/customer/wpqAcc/allList', async (c) => {
    // Without a bank code, `attributeId` is taken as the trader whose receiving accounts are
    // listed.
    const { attributeId, wpqBankCode } = await c.req.json<{ attributeId?: Id; wpqBankCode?: string }>()
    // Asked by bank, it lists the accounts that pay.
    if (wpqBankCode) return ok(c, payingAccountsAt(wpqBankCode))
    return ok<BankDirectAccount[]>(
      c,
      bankAccounts.filter(({ traderId }) => same(attributeId, traderId)),
    )
  })
