/*
 * Follows receipts of money for sold cars from the list and its totals through an order to a
 * single receipt that is added, confirmed, refused or deleted. Much of it concerns lost answers:
 * the form looks up what has become of a receipt or order before it sends anything again, and the
 * recorded requests prove that nothing was booked twice. Two sample orders carry the tests, one
 * still unpaid and one with receipts in several states. Amounts are checked on the order page
 * after each change, so the figures of one step are the start of the next.
 */
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { colleagueOf } from '../support/outcomes'
import { backTo, bodies, bodyOf, input, lastOf, OFFLINE, rows, tab, tapAndRead, tapTo } from '../support/steps'

const LIST = 'pages/sellCollMent/list'
const FILTER = 'pages/sellCollMent/queryPages'
const ORDER = 'pages/sellCollMent/basicInfo'
const FORM = 'pages/sellCollMent/addSelfColl'
const REFUSAL = 'pages/sellCollMent/rejectInfo'
const NOT_AGAIN = '上次提交已生效，本次未重复提交'
const CONFIRM_ALL = '确认售车全款已到账'
/**
 * Demands a time down to the second: "2026-01-02 08:05:00" passes and the bare date "2026-01-02"
 * doesn't.
 */
const MOMENT = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

const { carOrderNo } = CAR.depositReceived
const unpaid = CAR.soldWithTradeIn.carOrderNo
/** The receipts of that order, in its order. */
const [DEPOSIT, , UNPAID_POS, WAITING_POS, WAITING_MANUAL] = [1, 2, 3, 4, 5].map(
  (number) => `SKSA${carOrderNo.slice(2)}1-${number}`,
) as [string, string, string, string, string]

/**
 * The list and the totals send the same filter fields, empty when unset. They differ in the name
 * of the status, receSts for the list and status for the totals.
 */
const UNFILTERED = {
  carInfo: '',
  jrnType: '',
  confirmFlag: '',
  sellRecvCompleteTimeStart: '',
  sellRecvCompleteTimeEnd: '',
  traderId: '',
  sellNm: '',
  buyerPriceStart: '',
  buyerPriceEnd: '',
}

/**
 * The accessible name starts with the receipt's number and goes on with its state and amount, so
 * just the start is matched.
 */
const receipt = (app: App, ordNo: string) => app.button(new RegExp(`^${ordNo}`))

/**
 * Also checks that the order page is on top. The amounts are whole texts in a fixed order, so
 * "500" would not pass for "500.00".
 */
async function showsAmounts(app: App, ...amounts: [received: string, waiting: string, outstanding: string]) {
  await app.isOn(ORDER)
  for (const [at, name] of ['已收款', '待确认', '待收款'].entries())
    await expect(app.row(`${name}金额(元)`).locator('.value')).toHaveText(amounts[at]!)
}

/** Takes what each row's wheels start on. */
async function accept(app: App, ...labels: string[]) {
  const sheet = app.screen.locator('.option-sheet:visible')
  for (const label of labels) {
    await app.row(label).locator('.face').click()
    // Confirming before the wheel has a selected entry would take nothing, as its options may
    // still be loading.
    await expect(sheet.locator('[class*=selected]').first()).toBeVisible()
    await sheet.getByRole('button', { name: '确定', exact: true }).click()
    await expect(sheet).toHaveCount(0)
  }
}

async function addVouchers(app: App, ...photos: string[]) {
  await tapTo(app, '添加图片', 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), ...photos)
  // Counts all pictures on the page, so it has to be used on a form without earlier vouchers.
  await expect(app.screen.locator('img')).toHaveCount(photos.length)
  await backTo(app, FORM)
}

test('each tab has its own totals, and a page that failed can be asked again', async ({ app }) => {
  const [pages, sums] = [app.sent('/mobileReceList'), app.sent('/payAmountSummary')]
  const totals = app.row('合计').locator('p')
  await app.start()
  await tapTo(app, /收款管理/, LIST)
  await expect(totals).toHaveText(['应收款金额总计(万元):7.80', '待收款金额总计(万元):7.80'])
  // The exact match keeps this from hitting 万元. The totals go from 7.80 to 78000.00 without a new
  // request, as the two comparisons below show.
  await app.row('合计').getByText('元', { exact: true }).click()
  await expect(totals).toHaveText(['应收款金额总计(元):78000.00', '待收款金额总计(元):78000.00'])
  expect(bodies(pages)).toEqual([{ ...UNFILTERED, receSts: 'U', pageNum: '1', pageSize: '10' }])
  expect(bodies(sums)).toEqual([{ ...UNFILTERED, type: 'INCOME', status: 'U' }])

  // The totals of 未收款 are held back so that they arrive when another tab is open.
  const late = await app.hold('/payAmountSummary')
  await tab(app, '未收款').click()
  // The held request must have left before the next loss is arranged, or the loss could fall on it
  // instead of on the totals of 收款中.
  await expect.poll(() => sums.length).toBe(2)
  await app.lose('/payAmountSummary')
  await tab(app, '收款中').click()
  await expect(rows(app)).toContainText([/售车款金额 \|\s+10000 \/ 90900\s*最新申请时间 : /])
  await expect(rows(app).getByRole('img', { name: '待处理' })).toBeVisible()
  await late()
  // Dashes stand for totals not known. Neither the failed request nor the late answer for the
  // other tab may put a number here.
  await expect(totals).toHaveText(['应收款', '已收款', '待确认', '待收款'].map((name) => `${name}金额总计(万元):--`))
  // Tapping the open tab again asks once more. The parts add up: 1.00, 3.50 and 4.59 make 9.09.
  await tab(app, '收款中').click()
  await expect(totals.locator('b')).toHaveText(['9.09', '1.00', '3.50', '4.59'])

  await tab(app, '收款完成').click()
  await expect(totals).toHaveText([/^已收款金额总计\(元\):\d+\.00$/])
  // This tab gives its total in 元 and has no switch of units.
  await expect(app.row('合计').getByText('万元')).toHaveCount(0)

  await tab(app, '收款取消').click()
  await expect(rows(app)).toHaveCount(10)
  await expect(totals).toHaveCount(0)
  // The second page fails once. The retry must ask for page 2 again; moving on to page 3 would
  // leave a gap in the list.
  await app.lose('/mobileReceList')
  await app.scrollToBottom()
  await app.button('加载失败，点击重试').click()
  await expect(rows(app)).toHaveCount(11)
  expect(bodies(pages).slice(-2)).toMatchObject([{ pageNum: '2' }, { receSts: 'N', pageNum: '2' }])
})

test('the filter narrows rows and totals, also when it is left with the back key', async ({ app }) => {
  const [pages, sums] = [app.sent('/mobileReceList'), app.sent('/payAmountSummary')]
  await app.start(LIST)
  await tab(app, '收款完成').click()
  await tapTo(app, '筛选', FILTER)
  await app.row('是否待确认').getByText('否', { exact: true }).click()
  await accept(app, '交易方')
  await input(app, '销售员').fill('沈')
  await input(app, '车辆售价(元，包含定金和全款)').first().fill('150000')
  // Leaving with the back key applies the entries just as 确定 would.
  await backTo(app, LIST)
  await expect(app.row('合计').locator('b')).toHaveText('195000.00')
  await expect(rows(app)).toContainText([CAR.sold.carOrderNo])
  const narrowed = { ...UNFILTERED, confirmFlag: 'N', traderId: '11', sellNm: '沈', buyerPriceStart: '150000' }
  // The same narrowing has to reach both requests, or the totals would not belong to the rows
  // shown.
  expect(bodyOf(pages.at(-1))).toEqual({ ...narrowed, receSts: 'S', pageNum: '1', pageSize: '10' })
  expect(bodyOf(sums.at(-1))).toEqual({ ...narrowed, type: 'INCOME', status: 'S' })

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveCount(7)

  await app.reply('/mobileReceList', { data: { content: [{ todoFlag: true, totalAmt: 5 }], totalElements: 1 } })
  await app.screen.getByRole('searchbox').fill('砺远')
  await app.page.keyboard.press('Enter')
  await expect(rows(app)).toHaveText([/^售车款金额 \|\s+5 \/ 0$/])
  await expect(app.screen.getByRole('img', { name: '待处理' })).toHaveCount(0)
  expect(bodyOf(pages.at(-1))).toMatchObject({ ...UNFILTERED, carInfo: '砺远' })
})

test('a manual receipt is booked once for three taps, and its order follows', async ({ app }) => {
  // Taken before the start, so the first look at the order is counted and the test can demand that
  // there was just one.
  const [orders, added, accounts] = [app.sent(`/qryReceInfo/${unpaid}`), app.sent('/vorn/rece'), app.sent('/allList')]
  await app.start(LIST)
  await tapTo(app, rows(app).getByRole('button'), ORDER)
  await expect(app.title).toHaveText('未付款')
  await expect(app.row('销售抵扣金额(元)')).toContainText('45500')
  // An order without receipts has no details to list and can't be declared fully paid.
  await expect(app.screen.getByText('收款明细').or(app.button(CONFIRM_ALL))).toHaveCount(0)
  expect(orders).toHaveLength(1)

  await tapTo(app, '新增人工收款', FORM)
  // The first missing entry is named, the amount here and the account further down. A receipt not
  // yet booked has nothing to delete.
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请输入收款金额')
  await expect(app.button('删除')).toHaveCount(0)
  await input(app, '收款金额').fill('30000.50')
  await accept(app, '人工收款方式', '款项类型', '到账时间')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择账户名称')
  await accept(app, '账户名称')
  await input(app, '交易流水号').fill('LJ0042')
  await addVouchers(app, photo(1), photo(2))
  // Or a late tap would hit the order's own button, beneath.
  const booked = await app.hold('/vorn/rece')
  await app.button('确定').click({ clickCount: 3, delay: 30 })
  await booked()

  await expect(app.toast).toHaveText('操作成功')
  // Of 78000, 30000.5 has arrived and 47999.5 is left. The amount is sent as typed, 30000.50, and
  // shown without the last zero.
  await showsAmounts(app, '30000.5', '0', '47999.5')
  await expect(app.title).toHaveText('部分付款')
  await expect(rows(app)).toContainText([/已收款 \| 收款金额：30000.5 \| 人工收款\s*创建人:周启航/])
  expect(bodies(added)).toEqual([
    {
      carOrderNo: unpaid,
      receMode: '01',
      receAmount: '30000.50',
      offlinePayType: '291',
      payType: '01',
      accId: '51',
      paymentTime: MOMENT,
      payNo: 'LJ0042',
      proof: expect.stringMatching(/^uploads\/[^,]+,uploads\/[^,]+$/),
    },
  ])
  const accTypList = ['02', '03', '04', '05', '06']
  // One request for the accounts served the whole visit to the form, the refused attempts
  // included.
  expect(bodies(accounts)).toEqual([{ acctBizIdList: [], accTypList, carOrderNo: unpaid, filterSystemAccFlag: 'Y' }])
  await tapTo(app, /VIN/, 'pages/viewDetails/index')
})

test('a new receipt whose answer is lost stays in the form, and is not booked again', async ({ app }) => {
  const added = app.sent('/vorn/rece')
  await app.start(`${ORDER}?carOrderNo=${unpaid}`, 'admin~account-switch')
  await tapTo(app, '新增人工收款', FORM)
  await input(app, '收款金额').fill('500')
  // For this user the account isn't asked for, and the body checked at the end must then have no
  // accId at all.
  await expect(app.row('账户名称')).toHaveCount(0)
  await accept(app, '人工收款方式', '款项类型', '到账时间')
  await input(app, '备注信息').fill('现场转账')
  await addVouchers(app, photo(3))
  // The receipt is booked but its reply is dropped, so the form can't know and keeps what was
  // entered.
  await app.loseAnswer('/vorn/rece')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await expect(input(app, '收款金额')).toHaveValue('500')
  await expect(input(app, '备注信息')).toHaveValue('现场转账')
  await expect(app.button('图片(1)')).toBeVisible()

  await app.button('确定').click()
  // The second press looks at the order first and finds a receipt of the same amount. The user's 是
  // then ends the matter without a second booking.
  await expect(app.dialog).toContainText('500.00')
  await app.answer('是')
  await expect(app.toast).toHaveText(NOT_AGAIN)
  await showsAmounts(app, '500', '0', '77500')
  expect(added).toHaveLength(1)
  expect(bodyOf(added[0])).not.toHaveProperty('accId')
})

test('a new receipt asks again whether its account is to be named', async ({ app }) => {
  const added = app.sent('/vorn/rece')
  // The form asks about the switch when it opens, so the loss has to be arranged before the start.
  await app.lose('/switchQry')
  await app.start(`${FORM}?type=add&carOrderNo=${unpaid}`)
  await input(app, '收款金额').fill('500')
  await accept(app, '人工收款方式', '款项类型', '到账时间')
  await expect(app.row('账户名称')).toHaveCount(0)
  // With no answer about the switch the row stays hidden, but 确定 asks again, and now the account
  // is demanded before anything is sent.
  await tapAndRead(app, '确定', '请选择账户名称')
  expect(added).toHaveLength(0)
})

test('a card payment that arrives meanwhile is not taken for the new receipt that was lost', async ({ app }) => {
  await app.start(`${ORDER}?carOrderNo=${unpaid}`, 'admin~account-switch')
  await tapTo(app, '新增人工收款', FORM)
  await input(app, '收款金额').fill('500')
  await accept(app, '人工收款方式', '款项类型', '到账时间')
  await app.lose('/vorn/rece')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  // The order as it really stands is fetched apart from the page, so that just its receipts need
  // replacing in the prepared answer.
  const order = await (await colleagueOf(app))<object>(`/manage/vorn/rece/qryReceInfo/${unpaid}`)
  // Same amount as the lost receipt, but receMode 02 where a manual one is booked with 01. The
  // amount alone must not count as a match.
  const children = [{ ordNo: 'SK9', receMode: '02', paySts: 'W', receAmount: '500' }]
  await app.reply(`/qryReceInfo/${unpaid}`, { data: { ...order, children } })
  // No question comes up: nothing on the order resembles the lost receipt, so it is sent again and
  // booked.
  await tapAndRead(app, '确定', '操作成功')
  await showsAmounts(app, '500', '0', '77500')
})

test('a receipt is decided once, whichever answer was lost', async ({ app }) => {
  const [confirmed, refused] = [app.sent('/offlineConfirm'), app.sent('/refuseConfirm')]
  const looks = app.sent(`/qryReceSubInfo/${WAITING_MANUAL}`)
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`)
  await tapTo(app, receipt(app, WAITING_MANUAL), FORM)
  // The confirmation never arrives, so the receipt is still waiting when the form looks at it
  // again.
  await app.lose('/offlineConfirm')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  // At the opening, before it was sent, and after it was lost.
  await expect.poll(() => looks.length).toBe(3)
  // Somebody else's refusal is not this confirmation.
  await app.reply(`/qryReceSubInfo/${WAITING_MANUAL}`, { data: { ordNo: WAITING_MANUAL, paySts: 'RE' } })
  await app.button('确定').click()
  // The dialog tells how the state has changed since the form was opened. It can only be
  // acknowledged, and nothing is sent.
  await expect(app.dialog).toContainText('状态：待确认 → 收款拒绝')
  await app.answer('知道了')

  await app.loseAnswer('/offlineConfirm')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  // The look that follows the lost answer finds the receipt confirmed, so the form shows 已到账 and
  // drops its buttons without another press.
  await expect(app.row('状态')).toContainText('已到账')
  await expect(app.button(/^(拒绝|确定)$/)).toHaveCount(0)
  expect(refused).toHaveLength(0)
  const kept = { proof: 'pictures/paper-voucher.webp', offlinePayType: '291', payType: '02' }
  // Two confirmations in all: the lost one and the one whose answer was lost. Both carry the
  // stored voucher and payment types unchanged.
  expect(bodies(confirmed)).toMatchObject([kept, kept])
})

test('a look at the accounts doesn’t move a receipt from one that the list doesn’t hold', async ({ app }) => {
  // Account 99 isn't among those the list offers, so the form has no name for it and shows dashes.
  const stored = { ordNo: WAITING_MANUAL, paySts: 'W', receMode: '01', receAmount: 15_000.5, paymentTime: '2026-01-02' }
  const data = { ...stored, offlinePayType: '291', payType: '02', accId: 99 }
  await app.reply(`/qryReceSubInfo/${WAITING_MANUAL}`, { code: '000000', data })
  await app.start(`${FORM}?carOrderNo=${carOrderNo}&ordNo=${WAITING_MANUAL}`)
  await expect(app.row('账户名称')).toContainText('--')
  await accept(app, '账户名称')
  const confirmed = app.sent('/offlineConfirm')
  await app.button('确定').click()
  // Opening the wheel and confirming must keep 99 rather than take the first account offered. It
  // is sent as text once the wheel has been used.
  await lastOf(confirmed).toMatchObject({ accId: '99' })
})

test('a receipt takes neither focus nor tap from the moment that its refusal covers it', async ({ app }) => {
  const confirmed = app.sent('/offlineConfirm')
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`)
  await tapTo(app, receipt(app, WAITING_MANUAL), FORM)
  // Handles are taken while the form is still on top, because locators may no longer find the
  // buttons once it is covered.
  const buttons = [await app.button('拒绝').elementHandle(), await app.button('确定').elementHandle()]
  // Runs inside the page in order to act in the first frame in which the form is no longer on top.
  // Steps sent from the test would arrive too late to meet that moment.
  const focused = await app.screen.evaluate(async (form, [refuse, confirm]) => {
    if (!(refuse instanceof HTMLElement && confirm instanceof HTMLElement)) throw new Error('no buttons')
    refuse.click()
    while (form.matches('.top')) await new Promise(requestAnimationFrame)
    confirm.click()
    confirm.focus()
    return document.activeElement === confirm
  }, buttons)
  expect(focused).toBe(false)
  await app.isOn(REFUSAL)
  await backTo(app, FORM)
  expect(confirmed).toHaveLength(0)
})

test('a POS receipt is confirmed, and a manual one refused with a reason', async ({ app }) => {
  const [confirmed, refused] = [app.sent('/offlineConfirm'), app.sent('/refuseConfirm')]
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`)
  // The three amounts make up the price of 90900. Each step below moves money between them and
  // leaves the sum alone.
  await showsAmounts(app, '10000', '35000.5', '45899.5')
  await expect(app.row('经纪方')).toContainText('澜舟二手车经纪有限公司')
  await tapTo(app, receipt(app, WAITING_POS), FORM)
  await expect(app.row('账户名称')).toContainText('展厅POS')
  await input(app, '备注信息').fill('小票已核对')
  await app.button('确定').click()
  // The confirmed 20000 goes from waiting to received; what is outstanding stays the same.
  await showsAmounts(app, '30000', '15000.5', '45899.5')
  // The account wasn't touched, so it goes back as the stored number 53. A receipt without a
  // voucher sends an empty proof.
  expect(bodies(confirmed)).toEqual([
    { carOrderNo, ordNo: WAITING_POS, remarks: '小票已核对', proof: '', paymentTime: MOMENT, accId: 53 },
  ])

  // Without an answer about the switch the form still opens.
  await app.lose('/switchQry')
  await tapTo(app, receipt(app, WAITING_MANUAL), FORM)
  await expect(app.row('人工收款方式')).toContainText('银行转账')
  await expect(app.row('账户名称')).toHaveCount(0)
  await tapTo(app, '拒绝', REFUSAL)
  // Blanks alone are no reason, yet a reason with a leading blank is sent just as it was typed.
  await input(app, '拒绝原因').fill('   ')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请输入拒绝原因')
  await input(app, '拒绝原因').fill(' 户名不符')
  await app.button('确定').click()
  await expect(app.dialog).toContainText('此操作将为此订单拒绝收款, 是否继续?')
  await app.answer('确定')
  await expect(app.toast).toHaveText('已拒绝')
  // The refused 15000.5 is owed again: 45899.5 becomes 60900.
  await showsAmounts(app, '30000', '0', '60900')
  await expect(receipt(app, WAITING_MANUAL)).toContainText('收款拒绝')
  await expect(app.button(CONFIRM_ALL)).toHaveCount(0)
  expect(bodies(refused)).toEqual([{ handleRemark: ' 户名不符', carOrderNo, ordNo: WAITING_MANUAL }])
})

test('a refusal opened by a link closes alone, also after a lost answer', async ({ app }) => {
  const refused = app.sent('/refuseConfirm')
  // The list is opened first so that the refusal, which has no form beneath it here, has a page to
  // return to.
  await app.start(LIST)
  await app.open(`${REFUSAL}?carOrderNo=${carOrderNo}&ordNo=${WAITING_POS}`)
  await input(app, '拒绝原因').fill('未到账')
  await app.loseAnswer('/refuseConfirm')
  await app.button('确定').click()
  await app.answer('确定')
  await expect(app.toast).toHaveText(OFFLINE)
  // The refusal had already taken effect, so the second press finds it, asks nothing more and
  // closes the page.
  await app.button('确定').click()
  await expect(app.toast).toHaveText(NOT_AGAIN)
  await app.isOn(LIST)
  expect(refused).toHaveLength(1)
})

test('the whole price is declared arrived after a warning', async ({ app }) => {
  const declared = app.sent('/triggerRec')
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`, 'admin~ordDtRecieve:add')
  // The first attempt is turned down with a message of the server's. The button has to stay
  // usable, and the warning comes again with the second attempt.
  await app.reply('/triggerRec', { code: 500, msg: '本月已结账' })
  await app.button(CONFIRM_ALL).click()
  await expect(app.dialog).toContainText('请谨慎操作，务必确保已线下完成收款。')
  await app.answer('确定')
  await expect(app.toast).toHaveText('本月已结账')
  await app.button(CONFIRM_ALL).click()
  await app.answer('确定')
  await expect(app.toast).toHaveText('确认成功')
  await showsAmounts(app, '90900', '0', '0')
  await expect(app.title).toHaveText('已付款')
  // Both attempts reached the server, and each names nothing but the order.
  expect(bodies(declared)).toEqual([{ carOrderNo }, { carOrderNo }])
})

test('who may only look gets no buttons, but the document of an e-account receipt', async ({ app }) => {
  const proofs = app.sent('/payProof/download')
  const onlooker = 'admin~ordDtRecieve:add~ordDtRecieve:triggerRec~single:confirmation'
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`, onlooker)
  await expect(app.title).toHaveText('部分付款')
  await expect(app.button(/新增人工收款|确认售车全款/)).toHaveCount(0)
  await tapTo(app, receipt(app, WAITING_MANUAL), FORM)
  // The state has to be shown first, since an unloaded receipt would have no buttons either.
  await expect(app.row('状态')).toContainText('待确认')
  await expect(app.button(/^(拒绝|确定)$/)).toHaveCount(0)
  await backTo(app, ORDER)

  await tapTo(app, receipt(app, DEPOSIT), FORM)
  await tapTo(app, '查看凭证', 'pages/agreement/index')
  await expect(app.screen.locator('canvas')).toBeVisible()
  // The document is asked for by the receipt's number and pay type, once.
  expect(bodies(proofs)).toEqual([{ ordNo: DEPOSIT, payType: '02' }])
})

test('only a loaded receipt that allows it is deleted, once', async ({ app }) => {
  // Adding and deleting share this address, so the method is compared at the end as well.
  const deleted = app.sent('/vorn/rece')
  await app.start(`${ORDER}?carOrderNo=${carOrderNo}`)
  await tapTo(app, receipt(app, UNPAID_POS), FORM)
  await expect(app.row('状态')).toContainText('未打款')
  await expect(app.button('删除')).toHaveCount(0)
  await backTo(app, ORDER)

  const load = await app.hold(`/qryReceSubInfo/${DEPOSIT}`)
  await tapTo(app, receipt(app, DEPOSIT), FORM)
  await expect(app.screen.getByText('加载中...')).toBeVisible()
  // Whether a receipt may be deleted is known once it has loaded; until then the button must not
  // be offered.
  await expect(app.button('删除')).toHaveCount(0)
  await load()
  await app.button('删除').click()
  await expect(app.dialog).toContainText('删除后无法恢复，请确认是否删除')
  // The answer is held so that the second press falls while the deletion is still running.
  const answer = await app.hold('/vorn/rece')
  await app.answer('确定')
  await app.button('删除').click()
  await answer()
  await expect(app.toast).toHaveText('删除成功')
  // The deleted 10000 is owed again, which raises the outstanding amount from 45899.5 to 55899.5.
  await showsAmounts(app, '0', '35000.5', '55899.5')
  expect(deleted.map((request) => [request.method(), request.postDataJSON()])).toEqual([['DELETE', [DEPOSIT]]])
})
