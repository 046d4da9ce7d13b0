/*
 * Follows outgoing payments from the list through the order and the payment to the review, by
 * hand, by bank and by electronic account. Two things are compared throughout: what the screens
 * say after each step, and which requests went out, with what content and how often. Failures are
 * set just before the step they should hit, because the helpers for lost, held and replaced
 * answers act on later requests. Many tests open a payment directly with paymentOf, and the ones
 * about returning begin at the order or the list, so that there is a screen beneath to go back to.
 */
import { CLAIM } from '../../sample/fees/seeds'
import { COMMISSION } from '../../sample/payments/commissions'
import { dueNumber } from '../../sample/world/dues'
import { CAR } from '../../sample/world/lot'
import { expect, test } from '../support/app'
import { decide, payRow, pickToPay } from '../support/errands'
import { photo, pickFiles } from '../support/files'
import { backTo, bodies, bodyOf, input, OFFLINE, rows, tab, tapAndRead, tapTo } from '../support/steps'

const [LIST, ORDER, PAYMENT, OPINION, BANK_LINK, PAY_PAGE] = [
  'pages/paymentManagement/list',
  'pages/paymentManagement/basicInfo',
  'pages/paymentManagement/payDispose',
  'pages/paymentManagement/payCheck',
  'pages/paymentManagement/bankPay',
  'pages/paymentManagement/previewFile',
]
/**
 * The time is made while the test runs, so its form is checked and not its value.
 */
const MOMENT = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
const claimOrder = (batchNo: string) => dueNumber('fee', 'out', batchNo)
/**
 * Appends -1, the first payment under a main order. A payment with another number has to be
 * written out, as with the -2 of the purchase.
 */
const paymentOf = (mainOrder: string) => `${PAYMENT}?ordNo=${mainOrder}-1`

test('a purchase is found, paid by hand once and reviewed; order and list show how it stands', async ({ app }) => {
  // Starts recording four endpoints before the app opens. Destructuring a mapped array gives
  // values that may be undefined to the type checker, hence the assertions further down.
  const [pages, paid, reviews, links] = ['/mobilePayInfo', '/updSingle', '/paySingle', '/yunDetail'].map((path) =>
    app.sent(path),
  )
  await app.start()
  await tapTo(app, /付款管理/, LIST)
  await expect(app.row('合计').locator('p')).toHaveText([/^应付款总计:\d/, /^未付款总计:\d/])
  await tab(app, '已付款').click()
  // Checks the count before each scroll: 10 rows, then 20. The two scrolls ask for pages 2 and 3,
  // which is why the last request has pageNum 3.
  for (const count of [10, 20]) {
    await expect(rows(app)).toHaveCount(count)
    await app.scrollToBottom()
  }
  await expect(app.screen.getByText('没有更多了')).toBeAttached()
  expect(bodyOf(pages!.at(-1))).toMatchObject({ paySts: 'S', jrnBigType: '01', pageNum: '3', payRefundStsList: '' })

  await tab(app, '付款处理中').click()
  // A locator is looked up anew on every use, so the same card can be read again at the end with
  // the new amount.
  const card = rows(app).filter({ hasText: CAR.partlyPaid.carOrderNo })
  await expect(card).toContainText('已付 5000.00')
  await tapTo(app, card, ORDER)
  await expect(app.title).toHaveText('部分付款')
  // With a payment still waiting, the order offers no new one. The button appears below once
  // nothing is waiting.
  await expect(app.button('发起付款')).toHaveCount(0)
  await tapTo(app, /待处理/, PAYMENT)

  // The submission names one gap at a time, in the order of the form, and picking the value leads
  // to the next message. None of these taps reaches the service, as the single body below shows.
  await tapAndRead(app, '付款提交', '请选择付款方式')
  await pickToPay(app, '付款方式', '人工付款')
  await tapAndRead(app, '付款提交', '请选择款项类型')
  await pickToPay(app, '款项类型', '进度款')
  await pickToPay(app, '人工付款方式', '微信')
  await tapAndRead(app, '付款提交', '请选择账户名称')
  await pickToPay(app, '账户名称', '门店微信')
  await input(app, '处理备注').fill('第二笔车款')
  await tapTo(app, '添加图片', 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(1), photo(2))
  // Both pictures must be on the page before it is left, since the payment takes over what has
  // been uploaded by then.
  await expect(app.screen.locator('img')).toHaveCount(2)
  await backTo(app, PAYMENT)
  await app.doubleTap(app.button('付款提交'))
  await expect(app.title).toHaveText('付款待审核')
  await expect(app.row('账户名称')).toContainText('门店微信')
  await expect(app.row('付款凭证')).toContainText('文件(2)')
  const ordNo = `${purchase}-2`
  // A single body in the array proves that the double tap paid once.
  expect(bodies(paid!)).toMatchObject([
    {
      ordNo,
      payAmount: '15000.00',
      payMode: '05',
      paymentType: '08',
      accId: '56',
      offlinePayforType: '282',
      handleRemark: '第二笔车款',
      paymentTime: MOMENT,
      proof: expect.stringMatching(/^uploads\/[^,]+,uploads\/[^,]+$/),
    },
  ])
  // The pictures travel as paths joined by a comma in proof; the form's own list of files stays
  // out of the request.
  expect(bodyOf(paid![0])).not.toHaveProperty('qeltFileDtoList')

  await decide(app, '复核通过', OPINION, '同意')
  await expect(app.title).toHaveText('付款成功')
  const { carOrderNo } = CAR.partlyPaid
  // The review repeats the way of payment that was chosen, and passFlag 01 stands for the approval
  // given above.
  expect(bodies(reviews!)).toEqual([{ ordNo, carOrderNo, remarks: '同意', passFlag: '01', payMode: '05' }])
  // Money paid by hand needs no link to a pay page, so none is asked for.
  expect(links).toEqual([])
  await app.isOn(PAYMENT)
  await backTo(app, ORDER)
  // 5000 had been paid and this payment adds 15000, which makes 20000. The order and the list
  // beneath must both show it after going back.
  await expect(app.row('已付款金额(元)')).toContainText('20000.00')
  await expect(app.button('发起付款')).toBeVisible()
  await backTo(app, LIST)
  await expect(card).toContainText('已付 20000.00')
})

test('the list keeps rows and totals to the same criteria, and tells why it has no rows', async ({ app }) => {
  const [pages, sums] = [app.sent('/mobilePayInfo'), app.sent('/payAmountSummary')]
  await app.start(LIST)
  await tab(app, '费用付款').click()
  // Fee payments have no such tab, so the absence is checked before the settlement type is chosen.
  await expect(tab(app, '未付款')).toHaveCount(0)
  await tab(app, '月结').click()
  await expect(rows(app)).toHaveText([/车辆整备付款 \| 月结/, /车辆整备付款 \| 月结/])
  await app.row('合计').getByText('元', { exact: true }).click()
  await expect(app.row('合计').locator('p').first()).toHaveText('应付款总计:560.00')
  const criteria = { jrnBigType: '02', settleType: 'MONTH_SETTLE' }
  // The totals are asked for with the same type and settlement as the rows; a difference here
  // would put a sum under rows it doesn't belong to.
  expect(bodyOf(sums.at(-1))).toMatchObject({ ...criteria, type: 'PAY', status: 'P', payRefundStsList: [] })

  // Remembers the number of requests, because coming back from an order that was only looked at
  // must not load the list again.
  const asked = pages.length
  await tapTo(app, rows(app).first(), ORDER)
  await backTo(app, LIST)
  expect(pages).toHaveLength(asked)

  // An answer with a message and no data: the text has to be shown, as an empty list alone would
  // not say why.
  await app.reply('/mobilePayInfo', { code: '000000', msg: '系统正在对账' })
  await tab(app, '购车付款').click()
  await expect(app.toast).toHaveText('系统正在对账')
  expect(bodyOf(pages.at(-1))).toMatchObject({ jrnBigType: '01', paySts: 'P', settleType: '' })
})

test('an accepted payment reads so, though its order can’t be loaded anew', async ({ app }) => {
  await app.start(paymentOf(COMMISSION.simplePayee))
  await pickToPay(app, '款项类型', '其他')
  await pickToPay(app, '账户名称', '门店现金')
  const paid = app.sent('/updSingle')
  // The order of the next steps matters. The payment is sent and held, then the reload of the
  // order is set to fail, and only then is the answer let through, so the failure hits the load
  // that follows the booking.
  const answer = await app.hold('/updSingle')
  await app.button('付款提交').click()
  await expect.poll(() => paid.length).toBe(1)
  await app.lose(`/purchase/${COMMISSION.simplePayee}-1`)
  await answer()
  // Two messages stand side by side: the alert says that the view could not be refreshed, the
  // toast that the payment was accepted.
  await expect(app.screen.getByRole('alert')).toContainText('刷新失败')
  await expect(app.toast).toHaveText('操作成功')
})

test('a payment whose answer was lost shows that it was booked', async ({ app }) => {
  const paid = app.sent('/updSingle')
  await app.start(paymentOf(COMMISSION.simplePayee))
  await expect(payRow(app, '付款方式')).toContainText('人工付款')
  await pickToPay(app, '人工付款方式', '现金')
  await pickToPay(app, '款项类型', '其他')
  await pickToPay(app, '账户名称', '门店现金')
  // The service books the payment and the answer is lost, so the screen reports the network
  // although the money is entered.
  await app.loseAnswer('/updSingle')
  await tapAndRead(app, '付款提交', OFFLINE)
  // The state is read again after the failure. The submit button is gone, so the same payment
  // can't be sent a second time.
  await expect(app.title).toHaveText('付款待审核')
  await expect(app.button('付款提交')).toHaveCount(0)
  // Without pictures proof is an empty text and is not left out.
  expect(bodies(paid)).toMatchObject([{ payMode: '05', proof: '' }])
})

test("by bank: the payee's branch is picked, the balance counts for its own account, and a person gets a code", async ({
  app,
}) => {
  const paid = app.sent('/payWpq')
  // Used twice, because a change of bank throws away the city and the branch that were picked for
  // the bank before.
  async function pickBranch() {
    await pickToPay(app, '开户行城市', '江苏省')
    await tapTo(app, payRow(app, '开户行支行').locator('.face'), 'pages/openingBank/index')
    await tapTo(app, app.button(/支行$/).first(), PAYMENT)
    await expect(payRow(app, '开户行支行')).not.toContainText('请选择')
  }
  await app.start(paymentOf(COMMISSION.noBranch))
  await pickToPay(app, '付款方式', '银企直联付款')
  await pickToPay(app, '款项类型', '其他')
  await pickToPay(app, '银行卡开户行', '禾丰农村商业银行')
  await pickBranch()
  await pickToPay(app, '银行卡开户行', '岫山商业银行')
  await expect(payRow(app, '开户行城市')).toContainText('请选择城市')
  await expect(payRow(app, '开户行支行')).toContainText('请选择支行')
  await pickBranch()
  // Two rows under this label must name the new bank, so nothing of the first choice is left in
  // either.
  await expect(app.row('银行卡开户行')).toContainText(['岫山商业银行', '岫山商业银行'])

  await tapAndRead(app, '付款提交', '请选择开户银行')
  await pickToPay(app, '开户银行', '交通银行')
  const balance = app.page.waitForResponse(/wpqAccBalSyncQur/)
  await pickToPay(app, '付款账户', '澜舟经纪备用金户')
  // The balance must have arrived before the submission, as the check against it has nothing to
  // compare with until then.
  await balance
  await tapAndRead(app, '付款提交', '当前账户可用余额不足')
  await pickToPay(app, '开户银行', '招商银行')
  // A balance belongs to one account. After the change of bank it is empty, and the account has to
  // be chosen again.
  await expect(input(app, '账户可用余额')).toHaveValue('')
  await tapAndRead(app, '付款提交', '请选择付款账户')
  await pickToPay(app, '付款账户', '陆景行一卡通')
  await app.button('付款提交').click()
  await expect(app.title).toHaveText('付款待审核')
  // The balance and the number of the account are those of the last choice, not of the one refused
  // for lack of funds.
  expect(bodies(paid)).toMatchObject([
    {
      payMode: '07',
      bankDeposit: '03',
      wpqPayId: '83',
      accAvailBal: '318500.00',
      receBankAcctNm: '岫山商业银行',
      accountProvince: '江苏省',
      selectBankProCity: expect.stringMatching(/^江苏省--./),
      receBankBranchNm: expect.stringContaining('岫山商业银行'),
      receBankBranchCode: expect.stringMatching(/^\d+$/),
    },
  ])

  await decide(app, '复核通过', OPINION, '同意')
  await app.isOn(BANK_LINK)
  const code = app.screen.getByAltText('二维码')
  const first = await code.getAttribute('src')
  await app.button('继续付款').click()
  // Paying on must fetch a new code; the picture before it may not simply stay.
  await expect(code).not.toHaveAttribute('src', first!)
  await backTo(app, PAYMENT)
  await expect(app.title).toHaveText('继续付款')
})

test("a company's bank payment says where to pay, and an answer without a link opens nothing", async ({ app }) => {
  const links = app.sent('/yunDetail')
  await app.start(paymentOf(COMMISSION.companyToFinish))
  await app.button('继续付款').click()
  await expect(app.toast).toHaveText('付款申请已提交，请到企业网银进行付款')
  expect(bodies(links)).toEqual([{ ordNo: `${COMMISSION.companyToFinish}-1`, payMode: '07' }])
  // The answer is a success in form but has no link, so the screen has to say so and stay where it
  // is.
  await app.reply('/yunDetail', { code: '000000', data: {} })
  await app.button('继续付款').click()
  await expect(app.toast).toHaveText('暂未获取到付款链接，请稍后重试')
  await app.isOn(PAYMENT)
})

test('a possible duplicate fee is paid only when the cashier goes on, and a blacklisted payee never', async ({
  app,
}) => {
  const [paid, warnings, verified] = [app.sent('/payUpdateInfo'), app.sent('/payWarn'), app.sent('/verifyElec')]
  // The claim gives a main order. The warning is asked for the payment beneath it, which has the
  // same number with -1.
  const ordNo = claimOrder(CLAIM.monthlyPolish)
  await app.start(`${ORDER}?ordNo=${ordNo}`)
  await expect(app.row('申请编号')).toContainText(CLAIM.monthlyPolish)
  await tapTo(app, '付款处理', PAYMENT)
  await pickToPay(app, '付款方式', '电子账户支付')
  await expect(payRow(app, '账户名称')).toContainText('城东分公司电子账户')
  await pickToPay(app, '付款方', '陆景行')
  await input(app, '处理备注').fill('十二月月结')
  await app.button('付款提交').click()
  // The dialog names the other claim that looks like the same expense, so the cashier can compare
  // the two.
  await expect(app.dialog).toContainText(CLAIM.interior)
  await app.answer('我再看看')
  // Stepping back keeps what was entered and sends no payment; the same form is submitted again
  // below.
  await expect(input(app, '处理备注')).toHaveValue('十二月月结')
  expect(paid).toEqual([])
  await app.button('付款提交').click()
  await app.answer('继续付款')
  await expect(app.title).toHaveText('付款待审核')
  expect(bodyOf(warnings[0])).toEqual({ paySubOrdNoList: [`${ordNo}-1`] })

  await app.open(paymentOf(COMMISSION.blacklisted))
  await expect(app.title).toHaveText('待处理')
  await pickToPay(app, '付款方式', '电子账户支付')
  await pickToPay(app, '款项类型', '其他')
  await app.button('付款提交').click()
  await expect(app.toast).toContainText('崔立冬该电子账户已被加入苏商银行黑名单')
  // One body, that of the fee the cashier chose to pay after the warning. The payee on the
  // blacklist is stopped before a request goes out.
  expect(bodies(paid)).toMatchObject([{ ordNo: `${ordNo}-1`, payMode: '06', accId: '52', handleRemark: '十二月月结' }])
  expect(verified).toEqual([])
})

test('after a passed review only the pay link is asked again; its page pays, and the receipt opens', async ({
  app,
}) => {
  const reviews = app.sent('/paySingle')
  await app.start(paymentOf(COMMISSION.inReview))
  // The review passes and the link after it fails, so the two halves of the step come apart.
  await app.lose('/yunDetail')
  await decide(app, '复核通过', OPINION, '同意')
  await expect(app.toast).toHaveText(OFFLINE)
  // The second tap on 确定 asks for the link alone. The count below stays at 1, because a second
  // review of a decided payment would be wrong.
  await tapTo(app, '确定', PAY_PAGE)
  expect(reviews).toHaveLength(1)
  await tapTo(app, app.screen.frameLocator('iframe').getByRole('button', { name: '确认付款' }), PAYMENT)
  await expect(app.title).toHaveText('付款成功')

  await tapTo(app, '查看付款凭证', 'pages/agreement/index')
  await backTo(app, PAYMENT)
  // Two pictures in one text, separated by a comma. The same button that opened the agreement page
  // now has to open the picture page and show both.
  const fileUrl = '/api/pictures/car-1.webp,/api/pictures/car-2.webp'
  await app.reply('/payProof/download', { code: '000000', data: { fileUrl } })
  await tapTo(app, '查看付款凭证', 'pages/common/carImg')
  await expect(app.screen.locator('img')).toHaveCount(2)
})

test('a payment that has been reviewed meanwhile gets no second review', async ({ app }) => {
  const reviews = app.sent('/paySingle')
  // Opens the opinion page by its address with a payment that is past its review, as if somebody
  // else had decided while the page stood open.
  await app.start(`${OPINION}?ordNo=${COMMISSION.companyToFinish}-1&passFlag=01&payMode=07`)
  await app.screen.getByRole('textbox').fill('同意')
  await tapAndRead(app, '确定', '付款单状态已变化，本次未提交')
  // The state is looked up before sending, so the refused attempt leaves no trace at the service.
  expect(reviews).toEqual([])
})

test('a refusal shows on the payment beneath, and its commission is cancelled after a question', async ({ app }) => {
  const [refusals, cancelled] = [app.sent('/singlePayRefund'), app.sent('/cancelPay')]
  const ordNo = COMMISSION.noBranch
  await app.start(`${ORDER}?ordNo=${ordNo}`)
  await tapTo(app, /待处理/, PAYMENT)
  await decide(app, '付款拒绝', OPINION, '卡号有误')
  await expect(app.title).toHaveText('打款拒绝')
  // The refusal returns to the payment by itself, and the order is still beneath it for the way
  // back.
  await app.isOn(PAYMENT)
  await backTo(app, ORDER)
  await app.button('取消分佣付款').click()
  await app.answer('确定')
  await expect(app.title).toHaveText('已取消')
  expect(bodies(refusals)).toEqual([{ ordNo: `${ordNo}-1`, remarks: '卡号有误' }])
  // The cancellation is for the main order without a suffix, whereas the refusal above is for its
  // payment with -1.
  expect(bodies(cancelled)).toEqual([{ ordNo, carOrderNo: CAR.sold.carOrderNo }])
})

test('a refusal whose answer was lost leaves nothing to pay on the screen beneath', async ({ app }) => {
  await app.start(paymentOf(COMMISSION.noBranch))
  // The refusal is booked though its answer is lost. The opinion page stays open, and going back
  // must show the new state and not the one from before.
  await app.loseAnswer('/singlePayRefund')
  await decide(app, '付款拒绝', OPINION, '卡号有误')
  await expect(app.toast).toHaveText(OFFLINE)
  await backTo(app, PAYMENT)
  await expect(app.title).toHaveText('打款拒绝')
})

test('nothing can be paid or reviewed without the right, nor alone what is in a batch', async ({ app }) => {
  // The names after admin, each set off by ~, are the rights this session goes without.
  await app.start(`${PAYMENT}?ordNo=${purchase}-2`, 'admin~sonOrd:payment~ordDtPurchase:paySingle')
  // Waits for a button that is allowed, so that the absence of the others is judged on a loaded
  // page.
  await expect(app.button('付款拒绝')).toBeVisible()
  await expect(app.button(/付款提交|拆分付款/)).toHaveCount(0)

  await app.open(`${OPINION}?ordNo=${COMMISSION.inReview}-1&passFlag=01`)
  await expect(app.screen.getByRole('textbox')).toBeDisabled()
  await expect(app.button('确定')).toHaveCount(0)

  // A payment in a batch is settled with the batch; here even the refusal is not offered.
  await app.open(paymentOf(COMMISSION.inBatch))
  await expect(app.toast).toHaveText('当前订单在批量付款，不允许进行操作')
  await expect(app.button('付款拒绝')).toHaveCount(0)
})

test('an order that is not known is no blank form, and one without its claim can still be read', async ({ app }) => {
  const batch = 'pages/paymentManagement/mergepay'
  await app.start()
  for (const screen of [ORDER, PAYMENT, 'pages/paymentManagement/launchPay', batch]) {
    // The batch screen asks another endpoint than the other three, so the empty answer has to be
    // put in the right place for each round.
    await app.reply(screen === batch ? '/batchPayDetails' : '/purchase/FK1', { code: '000000', data: null })
    await app.open(`${screen}?ordNo=FK1`)
    await expect(app.screen.getByText('付款单不存在')).toBeVisible()
    // No button with 付款 or 确定 may be left, as there is no order that it could act on.
    await expect(app.button(/付款|确定/)).toHaveCount(0)
  }

  const ordNo = claimOrder(CLAIM.monthlyPolish)
  // The claim is a second request beside the order. When it fails the title still tells the state,
  // and 重试 brings the claim in.
  await app.lose(`/newFeeApply/${ordNo}`)
  await app.open(`${ORDER}?ordNo=${ordNo}`)
  await expect(app.title).toHaveText('未付款')
  await app.button('重试').click()
  await expect(app.row('申请编号')).toContainText(CLAIM.monthlyPolish)
})

test('a pay-back under way stands under its order, leads to its collection, and bars another', async ({ app }) => {
  await app.start(`${ORDER}?ordNo=${dueNumber('purchase', 'out', CAR.sold.carOrderNo)}`)
  await expect(app.row('付款退回状态')).toContainText('退回处理中')
  await app.button('发起付款退回').click()
  // The tap is answered with a message and no form opens, because one pay-back is already running
  // for this order.
  await expect(app.toast).toHaveText('当前订单正在退回处理中')
  // The pattern allows one space or none before the amount.
  await tapTo(app, /退回金额： ?450.00/, 'pages/collectionMent/collDetail/index')
  await expect(app.row('转账金额')).toContainText('450.00')
})
