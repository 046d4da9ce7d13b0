/*
 * Checks that money is not booked, refunded or split behind the user's back. The `overtaken` cases
 * let a colleague change a record while the user's form is open, and expect a dialog before
 * anything is sent on. The next loop answers payments with a refusal that must not look like
 * success. The remaining tests repeat an action after a lost answer or against an outdated record,
 * and count the requests that really went out.
 */
import type { AddIncomeRecord } from '../../../src/api/books/income'
import type { BookJrnEntry } from '../../../src/api/books/journal'
import type { PayMainOrder } from '../../../src/api/payments/orders'
import type { SellReceItem } from '../../../src/api/receipts'
import { REFUND } from '../../../sample/collections/refundSeeds'
import { COLLECTION } from '../../../sample/collections/seeds'
import { dueNumber } from '../../../sample/world/dues'
import { ENTRY } from '../../../sample/world/journal'
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { chooseRefund, fillArrival, pickToPay } from '../../support/errands'
import { photo } from '../../support/files'
import { colleagueOf, type Ask } from '../../support/outcomes'
import { backTo, face, input, keyIn, lastOf, OFFLINE, pick, tapTo, told, turn } from '../../support/steps'

const { carOrderNo } = CAR.depositReceived
/**
 * Replaces the first two characters of the car order number with SKSA and appends 1-5: an order
 * AB123 would give SKSA1231-5.
 */
const ordNo = `SKSA${carOrderNo.slice(2)}1-5`
const OTHER_BODY = { feeAttribute: 12, qeltFileDtoList: [] }
const entryOf = (ask: Ask) => ask<BookJrnEntry>('/order/feeManage/noteDetail', { id: ENTRY.retiredItem })
const incomeOf = (ask: Ask) => ask<AddIncomeRecord>('/order/feeManage/addIncome/detail', { id: 1 })
const receiptOf = (ask: Ask) => ask<SellReceItem>(`/manage/vorn/rece/qryReceSubInfo/${ordNo}`)

/**
 * One case of the loop below, run in the order open, fill, colleague, send. `send` is called a
 * second time only where `stored` exists, so it has to work again from the same screen once the
 * dialog is closed.
 */
interface Overtaken {
  open: string
  fill(app: App): Promise<unknown>
  colleague(ask: Ask): Promise<unknown>
  send(app: App): Promise<unknown>
  says: RegExp
  /** What the back end holds after the next tap. */
  stored?(ask: Ask): Promise<unknown>
}

const overtaken: Record<string, Overtaken> = {
  'an entry that has gone to another company': {
    open: `pages/accountMent/remeBrushstroke?id=${ENTRY.retiredItem}&back=update`,
    fill: (app) => input(app, '备注').fill('已核对'),
    // Reads the whole entry and sends it back with the fields of `OTHER_BODY` replaced. The spread
    // of `OTHER_BODY` has to come last, or the `feeAttribute` just read would overwrite the 12.
    colleague: async (ask) => ask('/order/feeManage/accountNoteUpdate', { ...(await entryOf(ask)), ...OTHER_BODY }),
    send: (app) => app.button('确定').click(),
    says: /费用归属：\D+ → \D+/,
    stored: async (ask) => (await entryOf(ask)).feeAttribute,
  },
  'an income that has got another payee': {
    open: 'pages/appreciationIcome/icomeAdd?id=1',
    fill: (app) => pick(app, '收款方式', '现金'),
    colleague: async (ask) => ask('/order/feeManage/addIncome/commint', { ...(await incomeOf(ask)), ...OTHER_BODY }),
    send: (app) => app.button('确认收入').click(),
    says: /收款方：\D+ → \D+/,
    stored: async (ask) => (await incomeOf(ask)).feeAttribute,
  },
  'a receipt that is to be deleted, and was confirmed': {
    open: `pages/sellCollMent/addSelfColl?carOrderNo=${carOrderNo}&ordNo=${ordNo}`,
    // A deletion has nothing to type. Waiting for the button makes sure that the receipt is on the
    // screen before the colleague confirms it.
    fill: (app) => expect(app.button('删除')).toBeVisible(),
    colleague: (ask) =>
      ask('/manage/vorn/rece/offlineConfirm', { carOrderNo, ordNo, paymentTime: '2026-01-02 09:00:00' }),
    send: (app) => app.button('删除').click(),
    says: /状态：待确认 → 已到账/,
  },
  'a receipt of money that a colleague has entered': {
    open: `pages/sellCollMent/addSelfColl?type=add&carOrderNo=${carOrderNo}`,
    async fill(app) {
      await input(app, '收款金额').fill('300')
      for (const label of ['人工收款方式', '款项类型', '账户名称', '到账时间'])
        await turn(app, app.row(label).locator('.face'))
    },
    // Enters the same 300 that stands on the user's form, so the amount still to be received
    // changes between filling and sending.
    colleague: (ask) =>
      ask('/manage/vorn/rece', { carOrderNo, receMode: '01', receAmount: '300', paymentTime: '2026-01-02 09:00:00' }),
    send: (app) => app.button('确定').click(),
    says: /待收金额：.* → /,
  },
}

for (const [name, { open, fill, colleague, send, says, stored }] of Object.entries(overtaken)) {
  test(`${name}: told first, and then what stands on the screen is booked`, async ({ app }) => {
    await app.start(open)
    await fill(app)
    const ask = await colleagueOf(app)
    // Has to be read before the colleague acts, since this is the value the open form was loaded
    // with. The colleague's call then puts 12 in its place, and the second `send` must bring this
    // value back.
    const before = await stored?.(ask)
    await colleague(ask)
    await send(app)
    await expect(app.dialog).toContainText(says)
    await app.answer('知道了')
    // Without `stored` there is no second tap. The receipt must still be found under its number,
    // which in the deletion case shows that the first tap has not removed it.
    if (!stored) return expect((await receiptOf(ask)).ordNo).toBe(ordNo)
    await send(app)
    // Polls because the tap may return before the back end has taken the request.
    await expect.poll(() => stored(ask)).toBe(before)
  })
}

const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
const payment = (screen: string) => `pages/paymentManagement/${screen}?ordNo=${purchase}-2`
const AUDITING = { code: 200, msg: '该付款单正在对账' }

// Each `fill` returns the label of the button that sends its form, so the loop learns from it what
// to tap.
for (const [name, { open, fill, endpoint }] of Object.entries({
  'a payment': {
    open: payment('payDispose'),
    async fill(app: App) {
      await pickToPay(app, '付款方式', '人工付款')
      await pickToPay(app, '人工付款方式', '微信')
      await pickToPay(app, '款项类型', '进度款')
      await pickToPay(app, '账户名称', '门店微信')
      return '付款提交'
    },
    endpoint: '/updSingle',
  },
  'a refused payment': {
    open: `${payment('payCheck')}&type=reject`,
    async fill(app: App) {
      await app.screen.getByRole('textbox').fill('卡号有误')
      return '确定'
    },
    endpoint: '/singlePayRefund',
  },
  'a split': {
    open: payment('splitPay'),
    async fill(app: App) {
      await keyIn(app, face(app, '拆分金额'), '1000')
      return '确定'
    },
    endpoint: '/purcPaySubOrdSplit',
  },
})) {
  test(`${name} that the back end has not accepted is no success`, async ({ app }) => {
    await app.start(open)
    const button = await fill(app)
    await app.reply(endpoint, AUDITING)
    // Remembered before the tap, as the screen must still be the same one after the refused
    // request.
    const route = await app.screen.getAttribute('data-route')
    await app.button(button).click()
    // Only the split asks for confirmation, and its endpoint is the only one here that ends in
    // 'Split'.
    if (endpoint.endsWith('Split')) await app.answer('确认拆分')
    await told(app, AUDITING.msg)
    // Comes after the message has been seen. A count of 0 passes at once when no toast is there
    // yet, so an earlier check would prove nothing.
    await expect(app.toast.filter({ hasText: '成功' })).toHaveCount(0)
    await app.isOn(route!)
    await expect(app.button(button)).toBeEnabled()
  })
}

test('a refund that its record doesn’t show yet is not paid a second time unasked, whichever way', async ({ app }) => {
  const refund = `pages/collectionMent/collRefund/refundDetail?refundNo=${REFUND.approved}`
  await app.start(refund)
  const record = '/manage/vorn/standard/queryWaitRefundOrdDetail'
  const before = await (await colleagueOf(app))(record, { refundNo: REFUND.approved })
  // From here on the page reads the record as it was before the refund. `before` has to be fetched
  // first, because it is the data this route answers with.
  await app.page.route(`**${record}`, (route) => route.fulfill({ json: { code: '000000', data: before } }))
  // Both lists are requested before the first refund and grow as requests go out. The final [1, 0]
  // means one refund by the first way and none by the second.
  const sent = [app.sent('/sellQuickRefund'), app.sent('/quickRefundByPay')]
  await chooseRefund(app, '原路退回')
  await app.button('下一步').click()
  await app.answer('确认退款')
  await told(app, '申请成功')

  await app.isOn(refund.split('?')[0]!)
  await backTo(app, 'pages/work/index')
  await app.open(refund)
  // Picks the other way of refunding on purpose: the warning has to depend on the refund already
  // asked for, not on the endpoint it used.
  await chooseRefund(app, '付款退回')
  await app.button('下一步').click()
  await expect(app.dialog).toContainText('尚未更新')
  await app.answer('取消')
  expect(sent.map((requests) => requests.length)).toEqual([1, 0])
})

test('a customer who pays the same sum twice has paid twice, though the first answer was lost', async ({ app }) => {
  const link = `pages/collectionMent/collDetail/index?id=${COLLECTION.open}`
  const sent = app.sent('/stdreceDetails')
  // A function, because `sent` keeps growing. It counts only requests with payType '01', so others
  // to the same endpoint do not disturb the result.
  const offline = () => sent.filter((request) => request.postDataJSON().payType === '01').length
  await app.start(link)
  const enter = async () => {
    await fillArrival(app, photo(1))
    await keyIn(app, app.button('修改金额'), '1500')
  }
  await enter()
  await app.loseAnswer('/stdreceDetails')
  await app.button('提交收款信息').click()
  await told(app, OFFLINE)
  await backTo(app, 'pages/work/index')
  await app.open(link)
  await enter()
  await app.button('提交收款信息').click()
  // The typed 1500 appears formatted as 1,500.00, followed by its state 待确认. This lets the user
  // tell that the first payment did arrive before choosing 另行提交.
  await expect(app.dialog).toContainText(/1,500\.00.*待确认/)
  await app.answer('另行提交')
  await expect.poll(offline).toBe(2)
})

test('a launched payment that its order lists late is not launched again unasked', async ({ app }) => {
  const order = dueNumber('purchase', 'out', CAR.unpaid.carOrderNo)
  const link = `pages/paymentManagement/launchPay?ordNo=${order}`
  const sent = app.sent('/updSingle')
  await app.start(link)
  const ask = await colleagueOf(app)
  const before = await ask<PayMainOrder>(`/manage/vorn/purchase/${order}`)
  // Holds the order at its state before the launch, so the form opened later cannot find the first
  // payment in it.
  await app.page.route(`**/purchase/${order}?*`, (route) => route.fulfill({ json: { code: '000000', data: before } }))
  const enter = async () => {
    await pick(app, '收款人', '贺松年 澜江银行(8903)')
    await app.row('付款金额').getByRole('textbox').fill('1300.5')
    await pick(app, '付款方式', '人工付款')
    await pick(app, '款项类型', '定金')
    await pick(app, '账户名称', '门店现金')
    await app.button('确定').click()
  }
  await enter()
  await told(app, '操作成功')
  // The amount goes out as typed, '1300.5', without being padded to two decimals.
  await lastOf(sent).toMatchObject({ payAmount: '1300.5' })
  await app.open(link)
  await enter()
  await expect(app.dialog).toContainText('尚未更新')
  await app.answer('取消')
  expect(sent).toHaveLength(1)
})

test('a payment that was split without an answer is not split again unasked, on a form opened anew', async ({
  app,
}) => {
  const sent = app.sent('/purcPaySubOrdSplit')
  await app.start(payment('payDispose'))
  const split = async () => {
    await tapTo(app, '拆分付款', 'pages/paymentManagement/splitPay')
    await keyIn(app, face(app, '拆分金额'), '1000')
    await app.button('确定').click()
  }
  await app.loseAnswer('/purcPaySubOrdSplit')
  await split()
  await app.answer('确认拆分')
  await told(app, OFFLINE)
  await backTo(app, 'pages/paymentManagement/payDispose')
  await split()
  // The payment stood at 15,000.00. The first split took 1,000 although its answer was lost, so
  // the second attempt must speak of 14,000.00 and send nothing by itself.
  await expect(app.dialog).toContainText('金额14,000.00元')
  expect(sent).toHaveLength(1)
})
