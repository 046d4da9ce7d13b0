/*
 * Walks a refund through the app's screens in a browser: the application, the audit decision, the
 * refund to its source, and the pay-out order with its ways to pay. Most tests create a recorder
 * with `app.sent`, act on the screen, then compare the recorded request bodies with an exact list,
 * so a duplicate request fails as surely as a missing one. Answers are held back, lost or replaced
 * to show what a screen does when it can't know whether its request took effect. Each test opens
 * its own starting page; they share only the constants and small helpers at the top.
 */
import { REFUND } from '../../sample/collections/refundSeeds'
import { childId, COLLECTION, numberOf } from '../../sample/collections/seeds'
import { CAR } from '../../sample/world/lot'
import { dueNumber } from '../../sample/world/dues'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { chooseRefund, fillPayOut, fillRefund } from '../support/errands'
import { addFiles, photo } from '../support/files'
import {
  backTo,
  bodies,
  input,
  lastOf,
  qrCode,
  radio,
  region,
  rows,
  tab,
  tapTo,
  told,
  turn,
  value,
} from '../support/steps'

const LIST = 'pages/collectionMent/collList/index'
const COLLECTED = 'pages/collectionMent/collDetail/index'
const FORM = 'pages/collectionMent/collRefund/index'
const DETAIL = 'pages/collectionMent/collRefund/refundDetail'
const METHOD = 'pages/collectionMent/collDetail/refundMode'
const PAY_OUT = 'pages/collectionMent/collRefund/dealPayment'
const PAYEE = 'pages/procurementPayment/payCheck/addCollPerson'
const PAY_PAGE = 'pages/paymentManagement/previewFile'
const DECISION = 'pages/purcSellAudit/purcCheck'
const SCANNED = childId(COLLECTION.partlyPaid, 1)
/**
 * Shown when the user confirms that an earlier submission is the same one; `LOST` is what the
 * screen says at the moment an answer goes missing.
 */
const NOT_AGAIN = '上次提交已生效，本次未重复提交'
const LOST = '请检查您的手机网络连接是否正常'

/**
 * The pay-out order's number is derived from the refund's, so a test can open the payment page
 * directly without passing through the refund detail.
 */
const orderOf = (refundNo: string) => dueNumber('refund', 'out', refundNo)
const detail = (refundNo: string) => `${DETAIL}?refundNo=${refundNo}`
const payOut = (refundNo: string) => `${PAY_OUT}?ordNo=${orderOf(refundNo)}`
/**
 * Comparing this locator with an array of texts checks number and order too, so the tests also
 * prove that no further action is offered.
 */
const bar = (app: App) => app.screen.locator('.bottom-view').getByRole('button')
const proof = (fileType: string) => [{ fileType, filePathList: [expect.any(String)] }]

/**
 * Leaves a complete application on the form, not yet submitted. The first tap on the empty form
 * shows that an amount is demanded; the photo added last is what `proof('1016')` finds in the
 * request.
 */
async function fillApplication(app: App) {
  await app.start(`${COLLECTED}?type=child&id=${SCANNED}`)
  await tapTo(app, '发起退款', FORM)
  await app.button('确定').click()
  await told(app, '本次退款金额不能为空')
  await fillRefund(app, '88.5', '魏书宁')
  await input(app, '退款申请备注').fill('多收')
  await addFiles(app, app.button(/添加图片/), photo(1))
}

test('a refund is applied for once, however often it is tapped, and can be withdrawn', async ({ app }) => {
  const [applied, withdrawn] = [app.sent('/sellQuickRefundFlow'), app.sent('/cancelRefund')]
  await fillApplication(app)
  await tapTo(app, '魏书宁', PAYEE)
  await expect(input(app, '收款人姓名')).toHaveValue('魏书宁')
  await backTo(app, FORM)

  // The answer is withheld until `answer()` is called, so both taps of the double tap fall while
  // the first request is under way. The single body expected below proves that the second tap sent
  // nothing.
  const answer = await app.hold('/sellQuickRefundFlow')
  await app.doubleTap(app.button('确定'))
  await answer()
  await app.isOn(COLLECTED)
  expect(bodies(applied)).toEqual([
    {
      id: String(SCANNED),
      bizNo: numberOf(SCANNED),
      feeTyp: 'CAR_FEE',
      carOrderNo: CAR.sellOutReturned.carOrderNo,
      refundAmt: '88.5',
      feeNm: '售后维修费',
      feeName: '售后维修费',
      feeItem: '209',
      expenseGroup: 'AFTER_SALE_RELATE',
      expenseGroupId: expect.anything(),
      expenseGroupName: expect.any(String),
      refundRemark: '多收',
      refundNm: '魏书宁',
      recInfoJson: expect.stringContaining('"sellerRecName":"魏书宁"'),
      qeltFileDtoList: proof('1016'),
      qeltFileDtoListVos: [expect.objectContaining({ fileType: '1016' })],
    },
  ])

  // The amount goes out as typed, '88.5', but the list shows it with two decimals, 88.50.
  await tapTo(app, /^88\.50.*待审核/, DETAIL)
  await expect(app.row('退款申请凭据').locator('img')).toHaveCount(1)
  await tapTo(app, app.row('退款收款人信息'), PAYEE)
  await expect(input(app, '收款人姓名')).toHaveValue('魏书宁')
  await backTo(app, DETAIL)
  await expect(bar(app)).toHaveText(['取消申请'])
  await app.button('取消申请').click()
  await app.answer('确定')
  await expect(value(app, '退款状态')).toHaveText('退款取消')
  // The refund's number is made during the run, so only its prefix can be checked.
  expect(bodies(withdrawn)).toEqual([{ refundNo: expect.stringMatching(/^TK/) }])
  await backTo(app, COLLECTED)
  await expect(app.button(/^88\.50.*退款取消/)).toBeVisible()
})

test('an application whose answer was lost is not made again, nor taken for a colleague’s', async ({ app }) => {
  await fillApplication(app)
  // A refusal is a known result: the message is shown and the next tap may send again. That next
  // answer is then lost, which leaves the outcome unknown, and from there on the form has to ask
  // before it sends.
  await app.reply('/sellQuickRefundFlow', { code: '500', msg: '系统繁忙' })
  await app.button('确定').click()
  await told(app, '系统繁忙')
  await app.loseAnswer('/sellQuickRefundFlow')
  await app.button('确定').click()
  await told(app, LOST)
  // The tap after a lost answer looks for the earlier application in the refund list. With that
  // lookup failing, the form can only say that no result came, and the user backs out. The
  // following tap finds the 88.50 entry and asks about it; answering 是 ends the matter without a
  // new application, so one entry remains.
  await app.reply('/refundList', { code: '500', msg: '查询失败' })
  await app.button('确定').click()
  await expect(app.dialog).toContainText('上次提交未收到结果')
  await app.answer('取消')
  await app.button('确定').click()
  await expect(app.dialog).toContainText('88.50')
  await app.answer('是')
  await app.isOn(COLLECTED)
  await told(app, NOT_AGAIN)
  await expect(app.button(/^88\.50/)).toHaveCount(1)
})

test('a decision in the audit centre moves an application on, and its state says what is offered', async ({ app }) => {
  const refused = app.sent('/refuseQuickRefund')
  await app.start(detail(REFUND.rejected))
  await expect(value(app, '审核状态')).toHaveText('审核拒绝')
  await expect(bar(app)).toHaveCount(0)

  await app.open(detail(REFUND.withoutPayee))
  // Without a payee the row explains itself and stays on the detail instead of opening the payee
  // page.
  await app.row('退款收款人信息').click()
  await told(app, '暂无收款人信息')
  await app.isOn(DETAIL)

  await app.open(detail(REFUND.inApproval))
  await expect(bar(app)).toHaveText(['取消申请'])
  await app.open(`${DECISION}?type=S&flowTaskId=${taskKeys('520', REFUND.inApproval).flowTaskId}`)
  await app.button('确定').click()
  // Leaving the decision page is the sign that the decision was taken. Opening the detail sooner
  // could show the state from before it.
  await expect(app.screen).not.toHaveAttribute('data-route', DECISION)
  await app.open(detail(REFUND.inApproval))
  await expect(bar(app)).toHaveText(['取消申请', '拒绝退款', '发起退款'])
  await app.button('拒绝退款').click()
  await app.answer('确定')
  await expect(value(app, '退款状态')).toHaveText('退款拒绝')
  await expect(bar(app)).toHaveCount(0)
  expect(bodies(refused)).toEqual([{ refundNo: REFUND.inApproval }])
})

test('a slow refund to its source is sent once, is never offered again, and leaves the list', async ({ app }) => {
  const sent = app.sent('/sellQuickRefund')
  // A locator is evaluated anew at each use, so the same constant finds the row to tap now and
  // proves at the end that the row has gone.
  const waiting = rows(app).filter({ hasText: '300.00' })
  await app.start(LIST)
  await tab(app, '待退款').click()
  await tapTo(app, waiting, DETAIL)
  await tapTo(app, '发起退款', METHOD)
  await app.button('下一步').click()
  await told(app, '请选择退款方式')
  await radio(app, '原路退回').click()
  await app.button('下一步').click()
  await told(app, '请选择款项类型')
  await radio(app, '定金').click()

  // With the answer held, the detail has to appear before the outcome is known, and it must offer
  // no action meanwhile, or the same refund could be sent twice.
  const answer = await app.hold('/sellQuickRefund')
  await app.button('下一步').click()
  await app.answer('确认退款')
  await app.isOn(DETAIL)
  await expect.poll(() => sent.length).toBe(1)
  await expect(bar(app)).toHaveCount(0)
  // The record lags behind.
  await app.reply('/queryWaitRefundOrdDetail', { code: '000000', data: { auditStatus: '04', refundStatus: 'RU' } })
  // The stale reply is in place before the held answer is released, so the reading that follows
  // still gets a record that looks approved and waiting.
  await answer()
  // The stale record has no amount, so the empty field proves that it is the one on screen. Only
  // then does the empty bar mean that the refund already sent outweighs what the record says.
  await expect(value(app, '本次退款金额')).toHaveText('')
  await expect(bar(app)).toHaveCount(0)
  expect(bodies(sent)).toEqual([{ refundNo: REFUND.approved, refundMtd: '01', bizNo: numberOf(SCANNED) }])

  await backTo(app, LIST)
  await expect(waiting).toHaveCount(0)
  await expect(rows(app)).toHaveCount(2)
})

test('a pay-out order names its fee type in the codes of claims and of collections', async ({ app }) => {
  // One order per code: DAILY_EXPENSES must read 日常费用 and CAR_FEE must read 车辆费用, in that order.
  const stdFinPayRspVoList = ['DAILY_EXPENSES', 'CAR_FEE'].map((feeType) => ({ ordNo: feeType, paySts: 'U', feeType }))
  await app.reply('/queryWaitRefundOrdDetail', { code: '000000', data: { stdFinPayRspVoList } })
  await app.start(detail(REFUND.toPay))
  await expect(region(app, '付款退回子订单').getByRole('button')).toHaveText([/日常费用/, /车辆费用/])
})

test('a refund to its source whose answer was lost shows how it stands', async ({ app }) => {
  await app.start(detail(REFUND.approved))
  await chooseRefund(app, '原路退回')
  // Only the answer is lost; the refund itself takes effect, which is why the detail can show it
  // as succeeded.
  await app.loseAnswer('/sellQuickRefund')
  await app.button('下一步').click()
  await app.answer('确认退款')
  await expect(value(app, '退款状态')).toHaveText('退款成功')
  await expect(value(app, '退款方式')).toHaveText('原路返回')
  await expect(bar(app)).toHaveCount(0)
})

test('a pay-out order whose answer was lost is not made again, and is found in the detail', async ({ app }) => {
  const made = app.sent('/quickRefundByPay')
  await app.start(detail(REFUND.offlineApproved))
  await chooseRefund(app, '付款退回')
  await expect(radio(app, '原路退回')).toHaveCount(0)
  await app.loseAnswer('/quickRefundByPay')
  await app.button('下一步').click()
  await told(app, LOST)
  // The second tap finds the order already made and asks about it by its amount. Accepting it
  // leads to that order, and the single body in `made` shows that no other was requested.
  await app.button('下一步').click()
  await expect(app.dialog).toContainText('400.00')
  await app.answer('是')
  await app.isOn(PAY_OUT)
  await told(app, NOT_AGAIN)
  await backTo(app, DETAIL)
  const bizNo = numberOf(childId(9026, 1))
  expect(bodies(made)).toEqual([{ refundNo: REFUND.offlineApproved, bizNo, paymentType: '01' }])

  await tapTo(app, /未打款 \| 日常费用 \| 付款金额：400\.00/, PAY_OUT)
  await expect(value(app, '款项类型')).toHaveText('定金')
  await app.button('付款拒绝').click()
  await expect(app.title).toHaveText('打款拒绝')
  // A refused order is closed: neither the tabs with the ways to pay nor any button may remain.
  await expect(app.screen.getByRole('tab')).toHaveCount(0)
  await expect(bar(app)).toHaveCount(0)
  await backTo(app, DETAIL)
  await expect(app.button(/打款拒绝/)).toBeVisible()
})

test('a manual pay-out keeps its entries over other tabs, and pays the refund', async ({ app }) => {
  const sent = app.sent('/payCnlDetail')
  await app.start(detail(REFUND.approved))
  await chooseRefund(app, '付款退回')
  await tapTo(app, '下一步', PAY_OUT)
  await expect(app.row('付款账户')).toContainText('澜江银行基本户')
  await app.button('提交付款信息').click()
  await told(app, '上传凭证不能为空')
  await fillPayOut(app)
  await input(app, '备注').fill('当面退还')
  await turn(app, app.button('更换付款账户'), '门店现金')
  // Opening the bank tab sends a payment request of its own, which is the first of the two bodies
  // expected below. It carries the bank account although cash was just picked, and on return the
  // manual tab must still have the cash account, remark and voucher.
  await tab(app, '银企直联').click()
  await expect(qrCode(app)).toBeVisible()
  await tab(app, '线下付款').click()
  await expect(app.row('付款账户')).toContainText('门店现金')

  await app.doubleTap(app.button('提交付款信息'))
  await expect(app.title).toHaveText('已收款')
  await expect(value(app, '人工付款方式')).toHaveText('现金')
  await expect(bar(app)).toHaveCount(0)
  const keys = { ordNo: orderOf(REFUND.approved), traderId: 11 }
  // Exactly two bodies: '07' from opening the bank tab and '05' from the manual submission. The
  // double tap must not add a third.
  expect(bodies(sent)).toEqual([
    { ...keys, payMode: '07', accNo: '6299010188007730152' },
    {
      ...keys,
      payMode: '05',
      accNo: 'XJ0011',
      offlinePayforType: 284,
      handleRemark: '当面退还',
      qeltFileDtoList: proof('1010'),
    },
  ])
  await backTo(app, DETAIL)
  await expect(value(app, '退款状态')).toHaveText('退款成功')

  await app.open(payOut(REFUND.paidWithoutTime))
  await expect(value(app, '付款时间')).toHaveText('')
})

// Each row gives the second attempt as a function, because its locator can be built only once a
// test has its `app`.
for (const [way, again] of [
  ['by hand', (app: App) => app.button('提交付款信息')],
  ['through the bank', (app: App) => tab(app, '银企直联')],
] as const)
  test(`a manual pay-out whose answer was lost is not paid again ${way}`, async ({ app }) => {
    const sent = app.sent('/payCnlDetail')
    await app.start(payOut(REFUND.toPay))
    await fillPayOut(app)
    await app.loseAnswer('/payCnlDetail')
    await app.button('提交付款信息').click()
    await told(app, LOST)
    // The record has been asked anew, so the way to pay may be gone before the next tap.
    await again(app)
      .click({ timeout: 1000 })
      .catch(() => {})
    await expect(app.title).toHaveText('已收款')
    expect(sent).toHaveLength(1)
  })

// Each row names a refund, the state its order reaches at the bank, and the tap that follows. That
// tap must notice the new state before it sends anything.
for (const [refundNo, paySts, again] of [
  [REFUND.toPay, 'S', '继续付款'],
  [REFUND.toPay, 'S', '提交付款信息'],
  [REFUND.toPayByCompany, 'P', '电子账户'],
] as const)
  test(`an order that reached ${paySts} at the bank, unseen, is not paid again by ${again}`, async ({ app }) => {
    const sent = app.sent('/payCnlDetail')
    await app.start(payOut(refundNo))
    await tab(app, '银企直联').click()
    await expect(app.button('继续付款')).toBeVisible()
    // The manual way needs its entries first, otherwise the tap would stop at the missing voucher
    // and prove nothing about the order's state.
    if (again === '提交付款信息') {
      await tab(app, '线下付款').click()
      await fillPayOut(app)
    }
    // Set only after the page has read the order as payable, since a closed order shows no tabs to
    // begin with. The route stays in force, so every later reading gives the same state.
    await app.page.route('**/payOrdDetail*', (route) => route.fulfill({ json: { code: '000000', data: { paySts } } }))
    // `again` may name a button or a tab; `or` takes whichever of them exists.
    await app.button(again).or(tab(app, again)).click()
    await expect(app.screen.getByRole('tab')).toHaveCount(0)
    // The one request is the one made by opening the bank tab.
    expect(sent).toHaveLength(1)
  })

test('a company’s transfer whose answer was lost, and which is under way, is not handed in again', async ({ app }) => {
  const sent = app.sent('/payCnlDetail')
  await app.start(payOut(REFUND.toPayByCompany))
  // Must come before the tab is tapped, because opening the tab is what hands in the transfer.
  await app.loseAnswer('/payCnlDetail')
  await tab(app, '银企直联').click()
  await told(app, LOST)
  const data = { paySts: 'P' }
  await app.page.route('**/payOrdDetail*', (route) => route.fulfill({ json: { code: '000000', data } }))
  // Trying again has to read the order's state first. It finds the transfer under way and closes
  // the page instead of sending a second one.
  await app.button('重试').click()
  await expect(app.screen.getByRole('tab')).toHaveCount(0)
  expect(sent).toHaveLength(1)
})

for (const method of ['原路退回', '付款退回'])
  test(`a refund that has a pay-out order, and still reads as waiting, is not sent by ${method}`, async ({ app }) => {
    const sent = [app.sent('/sellQuickRefund'), app.sent('/quickRefundByPay')]
    // The record itself still reads as waiting, so the actions are offered; only the pay-out order
    // listed in it shows that the refund is already being handled.
    const data = { auditStatus: '04', refundStatus: 'RU', stdFinPayRspVoList: [{ paySts: 'U' }] }
    await app.page.route('**/queryWaitRefundOrdDetail*', (route) => route.fulfill({ json: { code: '000000', data } }))
    await app.start(detail(REFUND.approved))
    await chooseRefund(app, method)
    await app.button('下一步').click()
    // Only the refund to its source asks for confirmation before going on.
    if (method === '原路退回') await app.answer('确认退款')
    await told(app, '已有付款退回子订单')
    await app.isOn(DETAIL)
    expect(sent.flat()).toEqual([])
  })

test('each tab shows only its own answer, and a person pays through a link that can be renewed', async ({ app }) => {
  const [sent, accounts] = [app.sent('/payCnlDetail'), app.sent('/account/allList')]
  await app.start(payOut(REFUND.toPay))
  await expect(app.button('更换付款账户')).toBeVisible()
  // Two answers are kept back, each belonging to a tab that is then left: the bank's payment
  // answer and the manual tab's accounts. The e-account tab finishes loading while both are still
  // out.
  const lateBank = await app.hold('/payCnlDetail')
  await app.doubleTap(tab(app, '银企直联'))
  await expect.poll(() => sent.length).toBe(1)
  const lateAccounts = await app.hold('/account/allList')
  await tab(app, '线下付款').click()
  await expect.poll(() => accounts.length).toBe(3)
  await tab(app, '电子账户').click()
  await expect(app.button('去付款')).not.toHaveAttribute('aria-busy', 'true')
  // Both late answers arrive while the e-account tab is open. They must neither replace its
  // amount, nor draw the bank's QR code, nor raise a message.
  await lateAccounts()
  await lateBank()
  await expect(value(app, '转账金额')).toHaveText('260.00')
  await expect(qrCode(app)).toHaveCount(0)
  await expect(app.toast).toHaveCount(0)
  // Each opened tab asks for the account types it can use: manual on arrival, bank, manual again,
  // then e-account, which makes four requests in that order.
  const byHand = ['04', '05', '06', '03']
  expect(bodies(accounts)).toEqual(
    [byHand, ['07'], byHand, ['01']].map((accTypList) => ({ accTypList, acctBizIdList: [11] })),
  )
  expect(bodies(sent).map(({ payMode, accNo }) => [payMode, accNo])).toEqual([
    ['07', '6299010188007730152'],
    ['06', '8801202500011'],
  ])

  await tab(app, '银企直联').click()
  // Kept to compare with the renewed code, which must have a different source.
  const first = await qrCode(app).getAttribute('src')
  await app.button('继续付款').click()
  await expect(qrCode(app)).not.toHaveAttribute('src', first!)
  await tapTo(app, '跳转', PAY_PAGE)
  await tapTo(app, app.screen.frameLocator('iframe').getByRole('button', { name: '确认付款' }), PAY_OUT)
  await expect(value(app, '付款方式')).toHaveText('银企直连付款')
  // Two requests had gone out before the return to the bank tab, so the steps since then added two
  // more.
  expect(sent).toHaveLength(4)
})

test('without the accounts a tab makes no order, and asks for them again', async ({ app }) => {
  const sent = app.sent('/payCnlDetail')
  await app.start(payOut(REFUND.toPay))
  await expect(app.button('更换付款账户')).toBeVisible()
  // Set after the first accounts are on screen, so it meets the bank tab's own request. The order
  // needs an account to pay from, so none may be sent until 重试 brings the accounts; one body is
  // then expected.
  await app.reply('/account/allList', { code: 403 })
  await tab(app, '银企直联').click()
  await app.button('重试').click()
  await expect(qrCode(app)).toBeVisible()
  expect(bodies(sent)).toMatchObject([{ payMode: '07', accNo: '6299010188007730152' }])
})

test('the account that was picked pays by hand, though the accounts don’t come a second time', async ({ app }) => {
  const accounts = [
    { accNo: '6299010188007730152', accName: '付款户' },
    { accNo: '6299020266001839204', accName: '备用户' },
  ]
  await app.reply('/account/allList', { code: '000000', data: accounts })
  await app.start(payOut(REFUND.toPay))
  await turn(app, app.button('更换付款账户'), '备用户')
  await tab(app, '银企直联').click()
  await expect(qrCode(app)).toBeVisible()
  // Coming back to the manual tab loads the accounts again, and this time that fails. The account
  // picked earlier must survive, rather than being lost or falling back to the first one.
  await app.reply('/account/allList', { code: 403 })
  await tab(app, '线下付款').click()
  await fillPayOut(app)
  const sent = app.sent('/payCnlDetail')
  await app.button('提交付款信息').click()
  await lastOf(sent).toMatchObject({ payMode: '05', accNo: accounts[1]!.accNo })
})

test('a pay-out by hand doesn’t wait for accounts that hang', async ({ app }) => {
  const accounts = await app.hold('/account/allList')
  await app.start(payOut(REFUND.toPay))
  await fillPayOut(app)
  const sent = app.sent('/payCnlDetail')
  await app.button('提交付款信息').click()
  await lastOf(sent).toMatchObject({ payMode: '05' })
  // Released only after the payment was sent, which proves that the payment didn't depend on it.
  await accounts()
})

test('a company is told where to pay, and an answer without an amount is no payment', async ({ app }) => {
  const sent = app.sent('/payCnlDetail')
  await app.start(payOut(REFUND.toPayByCompany))
  await expect(app.button('更换付款账户')).toBeVisible()
  const accounts = [
    { accNo: '6299010188007730152', accName: '付款户' },
    { accNo: '6299020266001839204', accName: '备用户' },
  ]
  await app.reply('/account/allList', { code: '000000', data: accounts })
  // This answer reports success but has no amount. The tab must not present it as a payment, so
  // 去付款 stays and the next tap asks again.
  await app.reply('/payCnlDetail', { code: '000000', msg: '操作成功', data: { wpqOrderRspVo: { payTradeTyp: 'C' } } })
  await tab(app, '银企直联').click()
  await expect(app.button('去付款')).not.toHaveAttribute('aria-busy', 'true')
  await expect(app.toast).toHaveCount(0)
  await app.button('去付款').click()
  await expect(value(app, '收款账号')).toContainText(/^6299 9900 /)
  await expect(qrCode(app)).toHaveCount(0)
  // The button takes one tap a second.
  await expect(async () => {
    await app.button('继续付款').click()
    expect(await app.toast.allInnerTexts()).toContain('付款申请已提交，请到企业网银进行付款')
  }).toPass()
  await turn(app, app.button('更换付款账户'), '备用户')
  // Three requests: opening the tab and tapping 去付款 with the first account, then changing to the
  // second, hence 0, 0, 1. However often 继续付款 was tapped above, it adds none.
  await expect.poll(() => bodies(sent).map(({ accNo }) => accNo)).toEqual([0, 0, 1].map((at) => accounts[at]!.accNo))
})

test('an e-account pays no simple payee, and asks again for a missing link', async ({ app }) => {
  // Repeats the tap and its check as one unit, as a single tap may be ignored. `done` has to be a
  // function so that each round looks at the screen afresh.
  const tapped = (done: () => Promise<unknown>) =>
    expect(async () => {
      // A slow machine may have opened the pay page only after the last look.
      if ((await app.screen.getAttribute('data-route')) !== PAY_PAGE) await app.button('去付款').click()
      await done()
    }).toPass()
  const says = (text: string) => async () => expect(await app.toast.allInnerTexts()).toContain(text)
  const withoutLink = { code: '000000', data: {} }

  await app.start(payOut(REFUND.toSimplePayee))
  await tab(app, '电子账户').click()
  await tapped(says('收款人必须为完整信息才可使用电子账户付款'))

  await app.open(payOut(REFUND.toPay))
  // A lasting route rather than a single reply, because the tap may be repeated and each round
  // must meet an answer without a link. Removing it afterwards lets the next tap obtain a real
  // one.
  await app.page.route('**/payCnlDetail*', (route) => route.fulfill({ json: withoutLink }))
  await tab(app, '电子账户').click()
  await tapped(says('暂未获取到付款链接，请稍后重试'))
  await app.page.unroute('**/payCnlDetail*')
  // The short timeout lets a round fail quickly and tap again instead of using up the whole wait
  // on one look.
  await tapped(() => expect(app.screen).toHaveAttribute('data-route', PAY_PAGE, { timeout: 1000 }))
})
