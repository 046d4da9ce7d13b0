/*
 * Takes a payment from entry through review to its completion. Entry moves a sub-order from OU to
 * D; review turns it down with R, books it at once if paid by hand, or sets OC, from where
 * yunDetail hands out a pay page whose confirmation books it. Sending it back from OU gives PR.
 * Each step checks the status through inStatus first, and numbers of batches branch off to the
 * batch functions.
 */
import { Hono, type Context } from 'hono'
import type { Payable, PayLink } from '@/api/payments/paying'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, PAY_PROOF } from '@/codes/payments'
import { compareAmounts, subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { shownGroup } from '../fees/claims'
import { duplicatesOf } from '../fees/filing'
import { ok, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { same, withId } from '../kit/rows'
import { now } from '../kit/time'
import { isOpen, unpaidOf, type Due } from '../world/dues'
import { accounts, findPayee, PAYEE } from '../world/parties'
import { payingAccounts } from './bankAccounts'
import { batchPayLink, enterBatch, findBatch } from './batches'
import { addPayment, book, claimBehind, findOrder, isUnderWay, paymentOf, paymentsOf, type Payment } from './ledger'
import { payPageUrl } from './payPage'

// A payment is entered, then reviewed. One by hand is done with that; the others are finished on a pay page.

const userName = (c: Context) => sessionOf(c).account.user.nickName

/**
 * Guards each step on a single sub-order: one that belongs to a batch is refused whatever its
 * status, and one that has moved on since the client read it is refused as changed. On success the
 * caller gets the due along with the payment.
 */
function inStatus(c: Context, ordNo: string | undefined, paySts: string) {
  const found = paymentOf(c, ordNo)
  if (found.payment.batchPayFlg === 'Y') refuse('当前订单在批量付款，不允许进行操作')
  return found.payment.paySts === paySts ? found : refuse('付款单状态已变化，请刷新后重试')
}

/**
 * Payments under way are not yet in the paid amount, so they are subtracted from the unpaid one:
 * with 1000 unpaid and 300 under way, at most 700 can be launched. A missing payAmount counts as 0
 * and is refused.
 */
function launch(c: Context, due: Due, { payAmount = 0 }: Payable) {
  const underWay = paymentsOf(c, due).filter(isUnderWay)
  const room = subtractAmounts(unpaidOf(due), sumAmounts(underWay.map((one) => one.payAmount)))
  if (!isOpen(due) || toCents(payAmount) <= 0 || compareAmounts(payAmount, room) > 0) refuse('付款金额不正确')
  return addPayment(c, due, payAmount)
}

/** Takes a waiting sub-order, a batch, or a main order, which gets a new one. */
const enterBy = (payMode: string) => async (c: Context) => {
  const sent = await c.req.json<Payable>()
  // The number decides the path: batch first, then main order, and what is left must be a
  // sub-order waiting at OU.
  const batch = findBatch(c, sent.ordNo)
  if (batch) return ok(c, enterBatch(c, batch, payMode, sent))
  const main = findOrder(c, sent.ordNo)
  const payment = main ? launch(c, main, sent) : inStatus(c, sent.ordNo, 'OU').payment
  const { handleRemark, paymentType, accId, recId, receBankAcctNm, receBankBranchNm, receBankBranchCode } = sent
  // All three variants are built, but only the one for payMode is copied to the payment. In the
  // bank variant the branch fields appear only if a branch code was sent, so that missing ones do
  // not overwrite stored values with undefined.
  const entries: Record<string, Payable> = {
    [BY_HAND]: {
      offlinePayforType: sent.offlinePayforType,
      paymentTime: sent.paymentTime,
      qeltFileDtoList: shownGroups(c, [{ fileType: PAY_PROOF, filePathList: sent.proof ? sent.proof.split(',') : [] }]),
    },
    [BY_E_ACCOUNT]: { payNm: withId(accounts, accId)?.accName },
    [BY_BANK]: {
      wpqPayId: sent.wpqPayId,
      wpqBankCode: sent.bankDeposit,
      payNm: withId(payingAccounts, sent.wpqPayId)?.accNm,
      ...(receBankBranchCode && { receBankAcctNm, receBankBranchNm, receBankBranchCode }),
    },
  }
  const handling = { paySts: 'D', payMode, handlerNm: userName(c), handleDate: now() }
  // handling comes last, so the status, mode and handler set here win over the entered fields.
  Object.assign(payment, { handleRemark, paymentType, accId, recId }, entries[payMode], handling)
  return ok(c)
}

/** A claim has one payment only, so it ends with its refusal. */
function turnDown(due: Due, payment: Payment, paySts: string) {
  payment.paySts = paySts
  // Lines mark the due of a claim. A due without them is not cancelled, so a new payment can be
  // launched for it.
  if (due.lines) due.cancelled = true
}

export default new Hono()
  .post('/pubbase/configData/payConfigQuery', (c) => ok(c, { compPayConfigs: ['OFFLINE_PAY', 'ELEC_PAY', 'WPQ_PAY'] }))
  .post('/customer/compBase/qryCompConfigInfo', (c) => ok(c, { customModeFlag: 'N' }))
  .post('/customer/wpqAcc/wpqAccBalSyncQur', async (c) =>
    ok(c, { accAvailBal: withId(payingAccounts, (await c.req.json()).id)?.present }),
  )
  .post('/order/OrdRecipientInfo/isBlackAccQur', async (c) => {
    const { recId } = await c.req.json()
    return ok(c, { blackFlag: same(recId, PAYEE.blacklisted) ? 'Y' : 'N', recName: findPayee(c, recId)?.recName })
  })
  .post('/manage/payVerify/verifyElec', (c) => ok(c))
  .post('/mngApp/feeItemWarn/payWarn', async (c) => {
    // The warnings of all sub-orders go into one flat list, and one entry is enough to set
    // warnFlag. A payment without a claim is checked with no groups.
    const { paySubOrdNoList = [] } = await c.req.json<{ paySubOrdNoList?: string[] }>()
    const warnMsgList = paySubOrdNoList.flatMap((ordNo) => {
      const claim = claimBehind(c, paymentOf(c, ordNo).due)
      const groups = claim?.feeApplyInfoList.map((group) => shownGroup(c, group)) ?? []
      return duplicatesOf(c, groups, claim?.taskBatchNo).warnMsgList ?? []
    })
    return ok(c, { warnFlag: warnMsgList.length > 0, warnMsgList })
  })
  .post('/manage/vorn/purchase/updSingle', enterBy(BY_HAND))
  .post('/manage/vorn/purchase/payUpdateInfo', enterBy(BY_E_ACCOUNT))
  .post('/manage/vorn/purchase/payWpq', enterBy(BY_BANK))
  .post('/manage/vorn/purchase/singlePayRefund', async (c) => {
    const { ordNo, remarks } = await c.req.json()
    const { due, payment } = inStatus(c, ordNo, 'OU')
    turnDown(due, Object.assign(payment, { remarks }), 'PR')
    return ok(c)
  })
  .post('/manage/vorn/purchase/paySingle', async (c) => {
    const { ordNo, remarks, passFlag } = await c.req.json()
    const { due, payment } = inStatus(c, ordNo, 'D')
    // Anything other than 01 counts as a refusal.
    const passes = passFlag === '01'
    if (!passes) turnDown(due, payment, 'R')
    else if (payment.payMode === BY_HAND) book(c, due, payment)
    else payment.paySts = 'OC'
    Object.assign(payment, { remarks, reviewResults: passes ? 'Y' : 'N', updateBy: userName(c), updateDate: now() })
    return ok(c)
  })
  .post('/trade/plat/yunDetail', async (c) => {
    const { ordNo } = await c.req.json()
    const batch = findBatch(c, ordNo)
    if (batch) return ok(c, batchPayLink(c, batch))
    const { due, payment } = inStatus(c, ordNo, 'OC')
    const payTradeTyp = withId(payingAccounts, payment.wpqPayId)?.payTradeTyp
    // Accounts of type C get the type alone, without a pay page address.
    if (payTradeTyp === 'C') return ok<PayLink>(c, { payTradeTyp })
    // A recipient chosen at entry takes precedence over the payee of the due.
    const payee = findPayee(c, payment.recId ?? due.payeeId)?.recName
    // The payment itself is passed, not a copy: the page checks its status on confirmation, and
    // booking happens only then.
    const url = payPageUrl(c, { order: payment, payee, payAmount: payment.payAmount, pay: () => book(c, due, payment) })
    return ok<PayLink>(c, { payTradeTyp, url })
  })
