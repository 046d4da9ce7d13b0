/*
 * Pays fees and purchases from end to end: several fees joined into a batch, a batch paid,
 * cancelled or refused, one order paid through a launch, and money paid back. Control runs from a
 * list to the batch or order and on to the payment page, then back through the same pages, which
 * must show the new state. The main concern is money sent twice: tests tap double, drop the answer
 * or let the status lag, then count the bodies recorded by `app.sent`.
 */
import { CLAIM } from '../../sample/fees/seeds'
import { BATCH } from '../../sample/payments/batchSeeds'
import { dueNumber } from '../../sample/world/dues'
import { FEE } from '../../sample/world/feeItems'
import { CAR } from '../../sample/world/lot'
import { PAYEE } from '../../sample/world/parties'
import { expect, test } from '../support/app'
import { photo, pickFiles } from '../support/files'
import {
  backTo,
  bar,
  bodies,
  bodyOf,
  input,
  OFFLINE,
  pick,
  region,
  rows,
  tab,
  tapAndRead,
  tapTo,
} from '../support/steps'

/**
 * Paths are matched to names by position, so a new one must go into the same place in both lists.
 */
const [LIST, ORDER, BATCHES, A_BATCH, LAUNCH, PAY_BACK, PAY_PAGE, COLLECTION] = [
  'pages/paymentManagement/list',
  'pages/paymentManagement/basicInfo',
  'pages/paymentManagement/mergeList',
  'pages/paymentManagement/mergepay',
  'pages/paymentManagement/launchPay',
  'pages/paymentManagement/payBack',
  'pages/paymentManagement/previewFile',
  'pages/collectionMent/collDetail/index',
]

/**
 * Turns a key of `CAR` into the number under which the payment for buying that car is opened.
 */
const purchaseOf = (car: keyof typeof CAR) => dueNumber('purchase', 'out', CAR[car].carOrderNo)

test('fees from two pages become one batch, which warns of a duplicate and is paid by e-account once', async ({
  app,
}) => {
  const [joined, warnings, verified, paid] = ['/initBatchPay', '/payWarn', '/verifyElec', '/payUpdateInfo'].map(
    (path) => app.sent(path),
  )
  const ticked = app.screen.getByRole('checkbox', { checked: true })
  const valets = app.screen.getByRole('checkbox', { name: /苏州净驰/ })
  await app.start()
  await tapTo(app, /付款管理/, LIST)
  await expect(app.button('多选')).toHaveCount(0)
  await tab(app, '费用付款').click()
  await app.button('多选').click()
  await app.button('全部选中').click()
  await expect(ticked).toHaveCount(10)
  await tab(app, '现结').click()
  // The ticks must not survive a change of the list, or hidden fees could be paid along.
  await expect(ticked).toHaveCount(0)
  await tab(app, '全部').click()
  await tab(app, '集采付款').click()
  await tab(app, '费用付款').click()
  // Leaving the fees has ended 多选, so it is begun anew.
  await app.button('多选').click()

  await expect(valets).toHaveCount(1)
  await valets.click()
  // Only one of the three is on the first page; the others come with the second.
  await app.scrollToBottom()
  await expect(valets).toHaveCount(3)
  for (const at of [2, 1]) await valets.nth(at).click()
  await app.doubleTap(app.button('去付款'))
  await app.isOn(A_BATCH)
  const ordList = [CLAIM.awaitingPayment, CLAIM.monthlyPolish, CLAIM.monthlyValet].map((no) =>
    dueNumber('fee', 'out', no),
  )
  // One entry for the double tap, with the three numbers in exactly this order.
  expect(bodies(joined!)).toEqual([{ ordList }])
  await expect(region(app, /^费用信息\d$/)).toHaveCount(3)
  await expect(app.row('合计金额')).toContainText('920.00')

  await backTo(app, LIST)
  await expect(app.button('多选')).toBeVisible()
  await expect(ticked).toHaveCount(0)
  await tapTo(app, '批量付款', BATCHES)
  const card = rows(app).filter({ hasText: '920.00' })
  await tapTo(app, card, A_BATCH)
  await pick(app, '付款方式', '电子账户支付')
  await pick(app, '付款方', '陆景行')
  await pick(app, '款项类型', '其他')
  await app.button('付款提交').click()
  await expect(app.dialog).toContainText(CLAIM.interior)
  // The dialog names a claim that isn't in this batch, and nothing is paid until 继续付款.
  expect(paid).toEqual([])
  await app.answer('继续付款')
  await app.isOn(PAY_PAGE)
  // Each order is checked by its number with `-1` added, not by the number of the batch.
  expect(bodies(warnings!)).toEqual([{ paySubOrdNoList: ordList.map((ordNo) => `${ordNo}-1`) }])
  expect(bodies(verified!)).toEqual([{ carOrderNo: CAR.brandNew.carOrderNo, type: '01' }])
  expect(bodies(paid!)).toMatchObject([{ payMode: '06', payId: 21, payAmount: '920.00', jrnType: '06' }])

  // The status lags behind the payment: it can be finished, and is paid again only after a question.
  const lagging = { code: '000000', data: { ...bodyOf(paid![0]), paySts: 'U' } }
  await app.reply('/batchPayDetails', lagging)
  await backTo(app, A_BATCH)
  await expect(app.title).toHaveText('待处理')
  await expect(bar(app)).toHaveText(['更多', '付款提交', '继续付款'])
  // The reply holds for one load, so it is armed again before 付款提交, which loads the details anew.
  await app.reply('/batchPayDetails', lagging)
  await app.button('付款提交').click()
  await expect(app.dialog).toContainText('状态尚未更新')
  await app.answer('取消')
  await tapTo(app, '继续付款', PAY_PAGE)
  await backTo(app, A_BATCH)
  // Neither the question answered with 取消 nor 继续付款, which leads back to the payment page, made a
  // second payment.
  expect(paid).toHaveLength(1)
  await backTo(app, BATCHES)
  await expect(card).toContainText('继续付款')

  await tapTo(app, card, A_BATCH)
  await tapTo(app, '继续付款', PAY_PAGE)
  await tapTo(app, app.screen.frameLocator('iframe').getByRole('button', { name: '确认付款' }), A_BATCH)
  await expect(app.row('付款状态')).toContainText(['付款成功', '付款成功', '付款成功'])
  await tapTo(app, '查看凭证', 'pages/agreement/index')
  await backTo(app, A_BATCH)
  await backTo(app, BATCHES)
  await expect(card).toHaveCount(0)
})

test('a batch whose answer was lost is shown when it is to be made again', async ({ app }) => {
  const joined = app.sent('/initBatchPay')
  await app.start(LIST)
  await tab(app, '费用付款').click()
  await app.button('多选').click()
  const valets = app.screen.getByRole('checkbox', { name: /苏州净驰/ })
  await valets.first().click()
  await app.loseAnswer('/initBatchPay')
  await tapAndRead(app, '去付款', OFFLINE)
  // The second try asks before sending, and 是 leads to the batch that exists already, so `joined`
  // stays at one.
  await app.button('去付款').click()
  await expect(app.dialog).toContainText('这是您上次提交的吗？')
  await app.answer('是')
  await app.isOn(A_BATCH)
  expect(joined).toHaveLength(1)
})

test('an open batch keeps remark, photo and branch over their screens, and is paid by hand', async ({ app }) => {
  const paid = app.sent('/updSingle')
  // Its payee's branch is unknown.
  await app.page.route('**/batchPayDetails', async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    // Taking the two branch fields out by name leaves the others in `batch`. The route has no
    // limit, so each load of the details lacks them.
    const { receBankBranchNm: _name, receBankBranchCode: _code, ...batch } = data
    await route.fulfill({ json: { ...answer, data: batch } })
  })
  await app.start(`${A_BATCH}?ordNo=${BATCH.open}`)
  await tapAndRead(app, '付款提交', '请选择付款方式')
  await input(app, '处理备注').fill('十二月介绍费')
  await pick(app, '付款方式', '人工付款')
  await pick(app, '人工付款方式', '现金')
  await pick(app, '款项类型', '其他')
  await tapTo(app, '添加图片', 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(1))
  await expect(app.screen.locator('img')).toHaveCount(1)
  await backTo(app, A_BATCH)

  // Remark and photo must outlive the switch to bank payment, the branch page and the switch back.
  await pick(app, '付款方式', '银企直连付款')
  await pick(app, '银行卡开户行', '岫山商业银行')
  await pick(app, '开户行城市', '江苏省')
  await tapTo(app, app.row('开户行支行').locator('.face'), 'pages/openingBank/index')
  await tapTo(app, app.button(/支行$/).first(), A_BATCH)
  await expect(app.row('开户行支行')).toContainText('岫山商业银行')
  await expect(input(app, '处理备注')).toHaveValue('十二月介绍费')

  await pick(app, '付款方式', '人工付款')
  await expect(region(app, '付款处理').locator('img')).toHaveCount(1)
  await tapAndRead(app, '付款提交', '请选择账户名称')
  await pick(app, '账户名称', '门店现金')
  await app.doubleTap(app.button('付款提交'))
  await expect(app.title).toHaveText('付款成功')
  await expect(region(app, '付款处理信息').locator('img')).toHaveCount(1)
  await expect(app.button(/付款提交|查看凭证|取消批量付款/)).toHaveCount(0)
  // The pattern for `proof` allows no comma, so exactly one uploaded path fits.
  const entered = {
    payMode: '05',
    accId: 54,
    handleRemark: '十二月介绍费',
    proof: expect.stringMatching(/^uploads\/[^,]+$/),
  }
  expect(bodies(paid)).toMatchObject([{ ordNo: BATCH.open, payAmount: '5500.00', ...entered }])
})

test('without the rights a batch is read and may be cancelled, but neither paid nor continued', async ({ app }) => {
  const cancelled = app.sent('/cancelBatchPay')
  // The rights after each `~` are the ones this user goes without.
  await app.start(BATCHES, 'admin~sonOrd:payment~ordDtPurchase:payRefund~plat:yunDetail')
  await tapTo(app, new RegExp(BATCH.toFinish), A_BATCH)
  await expect(app.row('付款账户')).toContainText('陆景行一卡通')
  await expect(app.button('继续付款')).toHaveCount(0)
  await backTo(app, BATCHES)

  await tapTo(app, new RegExp(BATCH.toFirm), A_BATCH)
  await expect(app.row('付款方式')).toContainText('人工付款')
  await expect(app.button(/付款提交|付款拒绝/)).toHaveCount(0)
  await app.doubleTap(app.button('取消批量付款'))
  await expect(app.title).toHaveText('付款取消')
  await expect(input(app, '处理备注')).toBeDisabled()
  expect(bodies(cancelled)).toEqual([{ ordNo: BATCH.toFirm }])
  await backTo(app, BATCHES)
  await expect(rows(app)).toContainText([BATCH.open, BATCH.toFinish])
  // A list given to `toContainText` may leave out rows, so the count is needed to show that the
  // cancelled one is gone.
  await expect(rows(app)).toHaveCount(2)
})

test('a batch offers nothing until its rows and its form are shown, and is refused once', async ({ app }) => {
  const refused = app.sent('/refuseBatchPay')
  await app.lose('/batchDetailList')
  await app.start(`${A_BATCH}?ordNo=${BATCH.open}`)
  await expect(app.button('重试')).toBeVisible()
  // Without the rows it isn't clear what would be paid, so no button is offered.
  await expect(app.button('付款提交')).toHaveCount(0)
  await app.button('重试').click()
  await app.loseAnswer('/refuseBatchPay')
  await tapAndRead(app, '付款拒绝', OFFLINE)
  // The refusal did arrive, and the page finds that out by itself after the loss; with the button
  // gone it can't be sent again.
  await expect(app.title).toHaveText('付款取消')
  await expect(app.button('付款拒绝')).toHaveCount(0)
  expect(bodies(refused)).toEqual([{ ordNo: BATCH.open }])
})

test('a row that the bank has paid asks for its proof by its own payment number', async ({ app }) => {
  const asked = app.sent('/payProof/download')
  // The row's own number, its payment number and the batch's all differ, so a mix-up would show:
  // `ordNo` in the request must be `CW7`.
  const row = { ordNo: 'FK1-1', payOrdNo: 'CW7', payMode: '07', subStatus: 'S' }
  await app.reply('/batchDetailList', { code: '000000', data: { content: [row] } })
  await app.reply('/payProof/download', { code: '000000', data: { fileUrl: '/receipts/CW7.pdf' } })
  await app.start(`${A_BATCH}?ordNo=${BATCH.paid}`)
  await tapTo(app, region(app, '费用信息1').getByRole('button').last(), 'pages/agreement/index')
  expect(bodies(asked)).toEqual([{ ordNo: 'CW7', payType: '07' }])
})

test('the criteria of the batch list hold on both tabs, and 重置 keeps the head search', async ({ app }) => {
  const asked = app.sent('/batchPayList')
  await app.start(BATCHES)
  await app.screen.getByPlaceholder('请输入收款人姓名').fill('公司')
  await app.button('筛选').click()
  await app.screen.getByPlaceholder('请输入批量付款编号').fill('PL2025')
  await app.button('月结').click()
  await app.button('搜索').click()
  await tab(app, '已完成/已取消').click()
  await expect(rows(app)).toContainText([BATCH.cancelled])
  const query = {
    pageNum: '1',
    pageSize: '10',
    paySts: 'S',
    searchInfo: '公司',
    payNm: '',
    startHandlerTime: '',
    endHandlerTime: '',
  }
  // The last query joins three sources: the head search 公司, the number and 月结 from the filter, and
  // the status of the tab.
  expect(bodyOf(asked.at(-1))).toEqual({ ...query, ordNo: 'PL2025', settleType: 'MONTH_SETTLE' })
  await app.button('筛选').click()
  await app.button('现结').click()
  // Leaving the filter with the back button drops 现结, so 月结 is still pressed.
  await app.pressBack()
  await app.button('筛选').click()
  await expect(app.button('月结')).toHaveAttribute('aria-pressed', 'true')
  await app.button('重置').click()
  await expect(rows(app)).toContainText([BATCH.cancelled, BATCH.paid])
  expect(bodyOf(asked.at(-1))).toEqual({ ...query, ordNo: '', settleType: '' })
})

test('a launch by bank whose answer was lost is not booked again, and its order shows one new sub-order', async ({
  app,
}) => {
  const [payees, paid] = [app.sent('/payeeDropList'), app.sent('/payWpq')]
  const ordNo = purchaseOf('unpaid')
  await app.start(`${ORDER}?ordNo=${ordNo}`)
  // Takes the first number out of the row's text, as the launch must offer the open rest as its
  // amount.
  const rest = /[\d.]+/.exec(await app.row('未付款金额(元)').innerText())![0]
  await tapTo(app, '发起付款', LAUNCH)
  await expect(input(app, '付款金额')).toHaveValue(rest)
  await tapAndRead(app, '确定', '请选择收款人')
  await pick(app, '收款人', '贺松年 澜江银行(8903)')
  await pick(app, '付款方式', '银企直联付款')
  await pick(app, '开户银行', '兴业银行')
  await pick(app, '付款账户', '城东分公司结算户')
  await tapAndRead(app, '确定', '请选择款项类型')
  await pick(app, '款项类型', '尾款')
  await app.loseAnswer('/payWpq')
  await tapAndRead(app, '确定', OFFLINE)
  await app.button('确定').click()
  // The order already holds this payment, so the page asks whether it was the user's own; 是 ends
  // the launch without a second `payWpq`.
  await expect(app.dialog).toContainText('银企直联付款')
  await app.answer('是')
  await app.isOn(ORDER)
  await expect(region(app, '子付款单').getByRole('button')).toHaveText([/付款待审核/])
  expect(bodies(payees)).toEqual([{ carOrderNo: CAR.unpaid.carOrderNo, jrnType: '00', bizScene: '01' }])
  const payee = { recId: PAYEE.longCard, receBankAcctNo: '6299990012345678903', receBankAcctNm: '澜江银行' }
  expect(bodies(paid)).toMatchObject([
    { ordNo, ...payee, payAmount: rest, payMode: '07', paymentType: '05', bankDeposit: '01', wpqPayId: '81' },
  ])
})

test('an order that is still being loaded anew offers no second launch beside one in review', async ({ app }) => {
  const ordNo = purchaseOf('unpaid')
  const paid = app.sent('/updSingle')
  await app.start(`${ORDER}?ordNo=${ordNo}`)
  await tapTo(app, '发起付款', LAUNCH)
  await input(app, '付款金额').fill('')
  // A comma before two digits isn't a thousands mark and is refused, while in `1,300.50` below it
  // is dropped and `1300.50` sent. Keys are pressed singly, as a user types.
  await input(app, '付款金额').pressSequentially('300,50')
  await pick(app, '收款人', '贺松年 澜江银行(8903)')
  await pick(app, '付款方式', '人工付款')
  await pick(app, '款项类型', '定金')
  await pick(app, '账户名称', '门店现金')
  await tapAndRead(app, '确定', '金额格式有误，请核对')
  await input(app, '付款金额').fill('')
  await input(app, '付款金额').pressSequentially('1,300.50')
  await app.loseAnswer('/updSingle')
  await tapAndRead(app, '确定', OFFLINE)
  expect(bodies(paid)).toMatchObject([{ payAmount: '1300.50' }])
  // Holds the reload of the order, to catch the page while it still shows the state before the
  // launch.
  const answer = await app.hold(`/purchase/${ordNo}`)
  await backTo(app, ORDER)
  // Until the fresh order is there, the launch waits or isn't offered.
  await app
    .button('发起付款')
    .click({ timeout: 1000 })
    .catch(() => {})
  // Whether the tap above succeeded or timed out doesn't matter; what counts is that the page
  // stays on the order, with one sub-order in review.
  await answer()
  await expect(region(app, '子付款单').getByRole('button')).toHaveText([/付款待审核/])
  await app.isOn(ORDER)
})

// Makes two tests of one body, so that the plain way and the one with a lost answer end with the
// same single request.
for (const lost of [false, true])
  test(`a pay-back is made once and opens as a collection${lost ? ', also when its answer was lost' : ''}`, async ({
    app,
  }) => {
    const made = app.sent('/createPayRefundOrd')
    const ordNo = purchaseOf('showpiece')
    await app.start(`${ORDER}?ordNo=${ordNo}`)
    await expect(app.title).toHaveText('已付款')
    // The sample's purchases have no fee code, so a link brings one.
    if (lost) await app.open(`${PAY_BACK}?ordNo=${ordNo}&carOrderNo=${CAR.showpiece.carOrderNo}&feeCode=PURC_PAY`)
    else await tapTo(app, '发起付款退回', PAY_BACK)
    await app.row('本次退回金额').getByRole('button').first().click()
    // Types 6, 8, 0 and 确认 on the page's own keypad; `exact` keeps a key from being matched by
    // part of another's name.
    for (const key of [...'680', '确认'])
      await app.screen.locator('.keypad:visible').getByRole('button', { name: key, exact: true }).click()
    await pick(app, '退回收款方', '澜舟二手车经纪有限公司')
    await tapAndRead(app, '去收款', '费用项不能为空')
    await tapTo(app, app.row('费用项').getByRole('button').first(), 'pages/collectionMent/collAdd/feeList')
    await tapTo(app, FEE.insuranceRebate.feeNm, PAY_BACK)
    if (lost) {
      await app.loseAnswer('/createPayRefundOrd')
      await tapAndRead(app, '去收款', OFFLINE)
    }
    await app.doubleTap(app.button('去收款'))
    // After the loss the double tap brings the question instead of a request, and 是 opens the
    // collection made by the first try.
    if (lost) await app.answer('是')
    await app.isOn(COLLECTION)
    await expect(app.screen).toContainText('680.00')
    // Spreading `lost && …` adds the fee code in one case and nothing for `false`; one entry is
    // expected either way.
    expect(bodies(made)).toEqual([
      {
        ordNo,
        carOrderNo: CAR.showpiece.carOrderNo,
        ...(lost && { feeCode: 'PURC_PAY' }),
        feeTyp: 'CAR_FEE',
        payMode: '07',
        payAmount: '680',
        payeeId: 12,
        feeNm: FEE.insuranceRebate.feeNm,
        feeId: FEE.insuranceRebate.id,
      },
    ])
    await backTo(app, ORDER)
    await expect(region(app, '付款退回列表').getByRole('button')).toHaveText([/680\.00/])
  })
