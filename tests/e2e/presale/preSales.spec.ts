/*
 * Takes pre-sales through their life: made, edited, assigned, completed or cancelled, with their
 * receipts, the list's filter and the car's profit. Many tests break the connection at a chosen
 * request and try again. `app.lose` leaves the server without the change, so the second attempt
 * must send it; after `app.loseAnswer` the change is made, so the second attempt must find it and
 * send nothing. Requests are gathered from the call of `app.sent` on, and its arrays keep growing,
 * which is why they are created before the step and compared after it.
 */
import { PRESALE, RECEIPT } from '../../../sample/presale/numbers'
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { fillArrival } from '../../support/errands'
import { photo, pickFiles } from '../../support/files'
import { colleagueOf } from '../../support/outcomes'
import { backTo, bar, bodies, bodyOf, face, input, keyIn, rows, success, tapTo, turn } from '../../support/steps'

const LIST = 'pages/preSellManager/preSellManager'
const FILTER = 'pages/preSellManager/queryPages'
const ORDER = 'pages/preSellAdd/preSellAdd'
const STAFF = 'pages/preSellAdd/operList'
const PROFIT = 'pages/preSellAdd/singleProfitDetail'
const FORM = 'pages/preSellManager/preSellPayee/preSellPayee'
const DETAIL = 'pages/preSellManager/preSellPayee/preSellPayDetail'
const STOCK = 'pages/carMent/carMentList/index'
const NO_CONNECTION = '请检查您的手机网络连接是否正常'

const FOUR = ['BOOKED', 'SELLING', 'COMPLETED', 'REPLACED']
/**
 * The list's first query. It holds one status more than FOUR, which is what remains after the
 * filter is reset.
 */
const QUERY = {
  carBookOrdStsList: [...FOUR, 'CANCEL_AUDIT'],
  carUsrId: '',
  carUsrName: '',
  sellerUsrId: '',
  sellerUsrName: '',
  phoneAndVin: '',
  pageNum: 1,
  pageSize: 10,
}

const orderLink = (number: string) => `${ORDER}?carBookOrdNo=${number}`
const receipts = (app: App) => app.screen.getByRole('region', { name: '预售收款信息' }).getByRole('button')

async function enterDeposit(app: App, amount: string) {
  await turn(app, face(app, '类型'), '定金')
  await keyIn(app, face(app, '金额'), amount)
}

/**
 * Plays the app going to the background and coming back, which is when a page may load its data
 * again.
 */
async function leaveAndReturn(app: App) {
  for (const hidden of [true, false])
    await app.page.evaluate((value) => {
      // `hidden` is a getter without a setter, so it is covered by a property on the document
      // itself. Without `configurable` the second round could not change true to false.
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      // Covering the property tells nobody, so the event has to be sent by hand.
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
}

test('a new pre-sale is saved once, and an edit outlives a return of the app but not 退出编辑', async ({ app }) => {
  await app.start()
  await tapTo(app, '预售管理', LIST)
  await app.open(ORDER)
  const added = app.sent('/carBook/add')
  await input(app, 'VIN').fill('a1b2c3')
  // Submitted without a phone number, the form only complains; the single body compared below
  // shows that nothing was sent here.
  await app.button('提交').click()
  await expect(app.toast).toHaveText('请输入正确的购车人手机号')
  await input(app, '购车人手机号').fill('13912345678')
  await turn(app, face(app, '客户来源'), '微店')
  // Two quick taps must make one pre-sale, as both the one body and the one row confirm.
  await app.doubleTap(app.button('提交'))
  await app.isOn(LIST)
  expect(bodies(added)).toEqual([
    {
      crtType: 'NEW_CRT',
      vinNo: 'A1B2C3',
      phone: '13912345678',
      perCerType: 'IDCARD',
      sellCustomerSourceId: 42,
      editMode: 'Y',
    },
  ])
  const made = rows(app).filter({ hasText: 'A1B2C3' })
  await expect(made).toHaveCount(1)

  await tapTo(app, made, ORDER)
  await expect(app.button('编辑预售')).toBeVisible()
  // Gathered after the page has loaded, so the first return accounts for the one question. The
  // second return happens during editing and must not ask again, or the typed remark would be
  // overwritten.
  const [asked, updated] = [app.sent('/detailQry'), app.sent('/carBook/update')]
  await leaveAndReturn(app)
  await expect.poll(() => asked.length).toBe(1)
  await app.button('编辑预售').click()
  await expect(input(app, 'VIN')).toHaveCount(0)
  await input(app, '备注').fill('周六看车')
  await leaveAndReturn(app)
  await expect(input(app, '备注')).toHaveValue('周六看车')
  expect(asked).toHaveLength(1)

  // While the fresh answer is held back, the remark can only vanish because the app itself drops
  // the edit.
  const release = await app.hold('/detailQry')
  await app.button('退出编辑').click()
  await expect(app.row('备注')).not.toContainText('周六看车')
  await release()
  await app.button('编辑预售').click()
  await input(app, '购车人姓名').fill('陈望')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('编辑成功')
  await expect(app.row('购车人姓名')).toContainText('陈望')
  expect(bodies(updated)).toMatchObject([{ ...bodyOf(asked[0]), vinNo: 'A1B2C3', name: '陈望', editMode: 'Y' }])
  // toMatchObject tolerates extra fields, so the abandoned remark needs a check of its own.
  expect(bodyOf(updated[0]).remark).toBeUndefined()
})

test('a pre-sale that a link opens keeps the car of its order, and a colleague’s of another car doesn’t pass for it', async ({
  app,
}) => {
  const car = { vinNo: 'LMC3A8B26N0183294', carBrandModel: 'E5', carOrderNo: CAR.showpiece.carOrderNo }
  await app.start(LIST)
  await app.follow(`${ORDER}?${new URLSearchParams(car)}`)
  await input(app, '购车人手机号').fill('13912345678')
  // The car comes from the link, so the VIN is shown but cannot be typed.
  await expect(input(app, 'VIN')).toHaveCount(0)
  const added = app.sent('/carBook/add')
  await app.lose('/carBook/add')
  await app.button('提交').click()
  await expect(app.toast).toHaveText(NO_CONNECTION)
  const colleague = await colleagueOf(app)
  // Same buyer's phone, different VIN: a retry that compared the phone alone would take this
  // pre-sale for its own and leave the user's unsaved.
  await colleague('/mngApp/carBook/add', { phone: '13912345678', vinNo: 'LLY5D1A07P0310152' })
  await tapTo(app, '提交', LIST)
  await expect(app.toast).toHaveText('新增成功')
  const body = { ...car, crtType: 'TO_SELL_ORD_CRT', phone: '13912345678', perCerType: 'IDCARD', editMode: 'Y' }
  // Both attempts carry the same body, so the failed one lost none of the link's values.
  expect(bodies(added)).toEqual([body, body])
})

test('a deposit is made once, leads to its collection, and stands under its pre-sale', async ({ app }) => {
  await app.start(orderLink(PRESALE.withoutVin))
  await tapTo(app, '新增收款', FORM)
  await enterDeposit(app, '3000')
  const [added, opened] = [app.sent('/carBookRecInfoAdd'), app.sent('/stdreceDetails')]
  // The deposit is booked although the app sees a failure. The next submit must discover it and
  // ask, instead of booking 3,000 twice.
  await app.loseAnswer('/carBookRecInfoAdd')
  await app.button('提交').click()
  await expect(app.toast).toHaveText(NO_CONNECTION)
  await app.button('提交').click()
  await expect(app.dialog).toContainText('定金　3,000.00')
  await app.answer('是')
  await app.isOn(DETAIL)
  // One body after two submits: the answer 是 went on to the existing deposit.
  expect(bodies(added)).toEqual([
    { carBookOrdNo: PRESALE.withoutVin, recTyp: 'DEPOSIT', recAmount: '3000', editMode: 'Y' },
  ])
  await expect(app.title).toHaveText('待收款')
  await expect(app.screen.getByRole('tabpanel')).toContainText('3,000.00')
  await expect(app.row('收款单号')).toContainText(bodyOf(opened[0]).bizNo)

  await tapTo(app, '编辑收款信息', FORM)
  // The amount is locked once the receipt exists, yet the update below still sends it along with
  // the type.
  await expect(face(app, '金额')).toBeDisabled()
  await expect(bar(app)).toHaveText(['提交'])
  await input(app, '备注').fill('客户刷卡')
  const updated = app.sent('/carBookRecInfoUpt')
  await tapTo(app, '提交', DETAIL)
  expect(bodies(updated)).toMatchObject([{ recTyp: 'DEPOSIT', recAmount: '3000', remark: '客户刷卡', editMode: 'Y' }])
  await backTo(app, ORDER)
  await expect(receipts(app)).toHaveText([/意向金/, /定金\s*待收款.*3,000\.00/])

  await tapTo(app, '新增收款', FORM)
  await enterDeposit(app, '8')
  await tapTo(app, '提交', DETAIL)
  // The second deposit, of 8, is removed again, so the two earlier receipts are what the pre-sale
  // shows at the end.
  await app.button('删除收款信息').click()
  await app.answer('确定')
  await app.isOn(ORDER)
  await expect(app.toast).toHaveText('删除成功')
  await expect(receipts(app)).toHaveCount(2)
})

test('a colleague’s receipt of another amount doesn’t pass for one’s own', async ({ app }) => {
  // An answer without the number of its pre-sale.
  await app.reply('/carBook/detailQry', success({ status: 'BOOKED' }))
  await app.start(orderLink(PRESALE.withoutVin))
  await tapTo(app, '新增收款', FORM)
  await enterDeposit(app, '3000')
  const added = app.sent('/carBookRecInfoAdd')
  await app.lose('/carBookRecInfoAdd')
  await app.button('提交').click()
  await expect(app.toast).toHaveText(NO_CONNECTION)

  // Same type as the lost receipt but 500.00 instead of 3000, so it must not count as the user's
  // own.
  const other = { ordNo: 'SK1', recTyp: 'DEPOSIT', recAmount: '500.00' }
  await app.reply('/carBook/detailQry', success({ recInfoRspVoList: [other] }))
  await tapTo(app, '提交', DETAIL)
  // The pre-sale's answer had no number, so both attempts must take it from the link that opened
  // the page.
  expect(bodies(added).map((body) => body.carBookOrdNo)).toEqual([PRESALE.withoutVin, PRESALE.withoutVin])
  await expect(app.screen.getByRole('tabpanel')).toContainText('3,000.00')
})

test('a partly collected receipt is closed at the second try, and then leads to its collection', async ({ app }) => {
  await app.start(orderLink(PRESALE.booked))
  await tapTo(app, /部分收款成功/, DETAIL)
  const marked = app.sent('/markBookRecReceived')
  // The first try fails before anything changes: the title keeps its status, and the second try
  // has to ask and send again.
  await app.lose('/markBookRecReceived')
  await app.button('标记为已收款').click()
  await expect(app.dialog).toContainText('确定要将【收款总金额】改成12,500.50元，并将状态改为【已收款】吗？')
  await app.answer('确定')
  await expect(app.toast).toHaveText(NO_CONNECTION)
  await expect(app.title).toHaveText('部分收款成功')
  await app.button('标记为已收款').click()
  await app.answer('确定')
  await app.isOn(ORDER)
  expect(bodies(marked)).toEqual([{ ordNo: RECEIPT.partlyCollected }, { ordNo: RECEIPT.partlyCollected }])
  // The same receipt opened its payment page while partly collected; once closed it leads to the
  // finished collection.
  await tapTo(app, /定金\s*已收款.*12,500/, 'pages/collectionMent/collDetail/index')
  await expect(app.row('本次收款金额')).toContainText('12,500.50')
})

test('an arrival that is entered on the card is booked once, and leads back to the pre-sale', async ({ app }) => {
  await app.start(orderLink(PRESALE.booked))
  await tapTo(app, /待收款/, DETAIL)
  await app.screen.getByRole('tab', { name: '线下收款' }).click()
  await app.button(/添加图片/).click()
  await pickFiles(app.button('相册选择'), photo(1))
  await expect(app.screen.getByRole('heading', { name: '文件列表(1)' })).toBeVisible()
  await app.button('关闭').click()
  await turn(app, face(app, '人工收款类型'), '现金')
  await keyIn(app, app.button('修改金额'), '700')
  const sent = app.sent('/stdreceDetails')
  // The arrival is booked but its answer is lost. The second submit finds it, asks, and returns to
  // the pre-sale without sending again.
  await app.loseAnswer('/stdreceDetails')
  await app.button('提交收款信息').click()
  await expect(app.toast).toHaveText(NO_CONNECTION)
  await app.button('提交收款信息').click()
  await app.answer('是')
  await app.isOn(ORDER)
  // The arrival's amount goes out as the number 700, unlike a receipt's `recAmount`, which is sent
  // as text.
  expect(bodies(sent)).toMatchObject([{ payType: '01', incomeAmt: 700, bizNo: expect.stringMatching(/^SK/) }])
})

test('an amount that changes after a lost answer is told before the next attempt', async ({ app }) => {
  await app.start(`${DETAIL}?ordNo=${RECEIPT.toCollect}`)
  await fillArrival(app, photo(1))
  const sent = app.sent('/stdreceDetails')
  const taken = { status: 'PART_REC_SUCC', incomeAmt: '900.00' }
  // Lets real answers through until an arrival has been sent, then lays the new status and amount
  // over them. `sent` is read at each answer, so the change appears right after the first attempt.
  await app.page.route(/qryBookRecInfo|qkReceDetails/, async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: sent.length ? { ...data, ...taken } : data } })
  })
  // Nothing is booked, so the drop from 1,500.00 to 900.00 comes from elsewhere and the user has
  // to hear of it.
  await app.lose('/stdreceDetails')
  await app.button('提交收款信息').click()
  await expect(app.screen.getByRole('tabpanel')).toContainText('900.00')
  await app.button('提交收款信息').click()
  await expect(app.dialog).toContainText('待收款金额：1,500.00 → 900.00')
  // Still one request: the second submit stops at the question until the user has seen the new
  // amount.
  expect(sent).toHaveLength(1)
  // Waits for handlers that are still fetching, which could otherwise fail when the page closes at
  // the end of the test.
  await app.page.unrouteAll({ behavior: 'wait' })
})

test('a receipt without a collection asks for none, and is cancelled and refunded by hand', async ({ app }) => {
  const asked = ['/qkReceDetails', '/quickReceList', '/stdreceDetails'].map((path) => app.sent(path))
  // Without a `cnlOrdNo` there is no collection to load, so the page must say so rather than ask
  // for one.
  await app.reply('/qryBookRecInfoDetail', { code: '000000', data: { status: 'TO_REC', cnlOrdNo: null } })
  await app.start(`${DETAIL}?ordNo=${RECEIPT.byHand}`)
  await expect(app.screen).toContainText('暂无收款单')
  await expect(app.screen.getByRole('tab')).toHaveCount(0)

  await app.open(orderLink(PRESALE.withoutVin))
  await tapTo(app, /意向金/, FORM)
  const moved = app.sent('/editStatus')
  await expect(bar(app)).toHaveText(['编辑收款信息', '取消收款信息'])
  await app.button('取消收款信息').click()
  await app.answer('取消收款信息')
  await app.button('标为已退款').click()
  await app.answer('我已退款')
  await expect(app.row('状态')).toContainText('已退款')
  // The order counts: the receipt is cancelled first, and only then is it marked as refunded.
  expect(bodies(moved)).toEqual(['CANCEL', 'REFUNDED'].map((status) => ({ ordNo: RECEIPT.byHand, status })))
  // Flattening the three lists lets one comparison prove that none of the collection requests was
  // made in the whole test.
  expect(asked.flat()).toEqual([])
})

test('a pre-sale is assigned and completed; another is cancelled, and shows the one it replaced', async ({ app }) => {
  const sent = ['/carBookAssignSeller', '/carBookMarkFinish', '/status/update'].map((path) => app.sent(path))
  await app.start(LIST)
  await tapTo(app, new RegExp(PRESALE.withoutVin), ORDER)
  await expect(bar(app)).toHaveText(['新增收款', '编辑预售', '分配销售员', '标为已完成', '取消预售'])
  await tapTo(app, '分配销售员', STAFF)
  const searched = app.sent('/getCustUserList')
  await app.screen.getByRole('searchbox').fill('林书')
  await app.page.keyboard.press('Enter')
  await expect(rows(app)).toHaveCount(1)
  // Typing may already have searched, so the last request is the one compared. It asks for up to
  // 1000 people on one page.
  expect(bodyOf(searched.at(-1))).toEqual({ nameAndPhone: '林书', pageNum: 1, pageSize: 1000 })
  await rows(app).click()
  await expect(app.dialog).toContainText('确定将预售单分配给【林书瑶】138****2102进行销售吗？')
  await app.answer('确定')
  await app.isOn(ORDER)
  await expect(app.row('销售员')).toContainText('林书瑶')
  await app.button('标为已完成').click()
  await app.answer('确定')
  await expect(app.row('状态')).toContainText('已完成')
  // A completed pre-sale offers no action at all, so the whole bar is gone.
  await expect(bar(app)).toHaveCount(0)

  await backTo(app, LIST)
  await tapTo(app, new RegExp(PRESALE.booked), ORDER)
  await expect(bar(app)).toHaveText(['新增收款', '编辑预售', '分配销售员', '取消预售', '更多'])
  await app.button('取消预售').click()
  await app.answer('确定')
  // The request asks for CANCELED, but the pre-sale is shown as still being cancelled and keeps
  // its cancel button.
  await expect(app.row('状态')).toContainText('预售取消中')
  await expect(bar(app)).toHaveText(['取消预售', '查看原预售', '单车利润'])
  // One inner list per path, in the order in which the paths were given above, not in the order of
  // sending.
  expect(sent.map(bodies)).toEqual([
    [{ carBookOrdNo: PRESALE.withoutVin, carUsrId: 102 }],
    [{ carBookOrdNo: PRESALE.withoutVin }],
    [{ carBookOrdNo: PRESALE.booked, status: 'CANCELED' }],
  ])

  await app.button('查看原预售').click()
  await expect(app.row('状态')).toContainText('已换车')
  await expect(bar(app)).toHaveText(['查看新预售'])
  await expect(receipts(app)).toHaveCount(0)
  await backTo(app, LIST)
})

// When a sent change leaves no trace in the pre-sale, the next attempt must not be mistaken for a
// retry of the last one. Both cancelling and saving are therefore done twice.
test('what the pre-sale doesn’t show is sent again without a question', async ({ app }) => {
  await app.start(orderLink(PRESALE.withoutVin))
  const [cancelled, saved] = [app.sent('/status/update'), app.sent('/carBookRecInfoUpt')]
  for (const times of [1, 2]) {
    // The approver has refused it at once.
    await app.reply('/status/update', success(null))
    await app.button('取消预售').click()
    await app.answer('确定')
    await expect.poll(() => cancelled).toHaveLength(times)
    // A Vant button ignores clicks while it is loading, so the next round has to wait for the
    // spinner to go.
    await expect(app.button('取消预售').locator('.van-loading')).toHaveCount(0)
  }

  await tapTo(app, /意向金/, FORM)
  for (const times of [1, 2]) {
    await app.button('编辑收款信息').click()
    await app.button('提交').click()
    // The return of the edit button marks the end of the save, so the requests can be counted at
    // once afterwards.
    await expect(app.button('编辑收款信息')).toBeVisible()
    expect(saved).toHaveLength(times)
  }
})

test('a failed load says why, offers the way back, and is tried again at the next show', async ({ app }) => {
  await app.reply('/detailQry', { code: 500, msg: '无权查看该预售单' })
  await app.start(orderLink(PRESALE.selling))
  await expect(app.screen).toContainText('无权查看该预售单')
  await expect(bar(app)).toHaveText(['返回'])
  // The refusal was given to the first load. Coming back loads again, and the real answer brings
  // the actions of the order in place of the lone 返回.
  await leaveAndReturn(app)
  await expect(bar(app)).toHaveText(['单车利润'])
})

test('the filter, left by either way, changes the pre-sales and no other list', async ({ app }) => {
  const [stock, queries] = [app.sent('/inventoryListQuery'), app.sent('/carBook/qryPageList')]
  await app.start(STOCK)
  // The stock list has to send its first query here, as the later ones are compared with it at the
  // end.
  await expect(rows(app).first()).toBeVisible()
  await app.open(LIST)
  await expect(rows(app)).toHaveCount(6)

  await tapTo(app, '筛选', FILTER)
  await app.row('预售状态').getByText('已取消').click()
  // A person without a name is shown by id, as #77, with the middle of the phone number masked.
  await app.reply('/getCustUserList', success([{ carUsrId: 77, name: null, phone: '13800001234' }]))
  await tapTo(app, face(app, '预售人'), STAFF)
  await tapTo(app, /#77.*138\*{4}1234/, FILTER)
  await expect(face(app, '预售人')).toHaveText('#77')
  // A second pick replaces the first. No query ever carries 77, so choosing a person does not
  // search by itself.
  await tapTo(app, face(app, '预售人'), STAFF)
  await tapTo(app, /周启航/, FILTER)
  // Leaving by the way back applies the filter just as 确定 does further down.
  await backTo(app, LIST)
  await expect(rows(app)).toHaveText([/已预售/, /预售取消中/, /已换车/, /已取消/])

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  // One row fewer than the six at the start, because a reset leaves out CANCEL_AUDIT, which the
  // first query included.
  await expect(rows(app)).toHaveCount(5)
  await app.screen.getByRole('searchbox').fill('630718')
  await expect(rows(app)).toHaveCount(1)
  expect(bodies(queries)).toEqual([
    QUERY,
    { ...QUERY, carBookOrdStsList: [...QUERY.carBookOrdStsList, 'CANCELED'], carUsrId: 1, carUsrName: '周启航' },
    { ...QUERY, carBookOrdStsList: FOUR },
    { ...QUERY, carBookOrdStsList: FOUR, phoneAndVin: '630718' },
  ])
  await backTo(app, STOCK)
  // Any repeated stock query must equal the first, so neither the person nor the statuses chosen
  // here have leaked into that list.
  expect(bodies(stock)).toEqual(stock.map(() => bodyOf(stock[0])))
})

test('the profit of the car leads to its entries and to a fee claim', async ({ app }) => {
  const asked = app.sent('/feeManage/carDetail')
  await app.start(orderLink(PRESALE.selling))
  await tapTo(app, '单车利润', PROFIT)
  await expect(app.row('预估毛利')).toBeVisible()
  await expect(app.screen.getByRole('tab')).toHaveText([/^\s*支出/, /^\s*收入/])
  await tapTo(app, /购车款.*-/, 'pages/accountMent/remeBrushstroke')
  await backTo(app, PROFIT)
  await tapTo(app, '发起费用申请', 'pages/procurementPayment/payCheck/index')
  await tapTo(app, '下一步', 'pages/procurementPayment/payCheck/addFeeApply')
  await expect(app.screen).toContainText('沐川E3')
  const { carOrderNo } = CAR.depositReceived
  // The link named only the pre-sale, so the car's order number in both requests was passed on
  // from the pre-sale's data.
  expect(bodies(asked)).toEqual([{ carOrderNo }, { carOrderNo }])
})

test('who may see only income starts there, and sees no cost and no profit', async ({ app }) => {
  const account = 'admin~single:car:payment~single:car:EstimatedGrossProfit'
  await app.start(`${PROFIT}?carOrderNo=${CAR.depositReceived.carOrderNo}`, account)
  // A single entry in the list also rules out a tab for expenses.
  await expect(app.screen.getByRole('tab')).toHaveText([/^\s*收入/])
  await expect(app.row('结余')).toBeVisible()
  // Waits for the entries to arrive; on a page that is still empty the next check would pass
  // without proving anything.
  await expect(rows(app).first()).toBeVisible()
  await expect(app.screen).not.toContainText(/预估毛利|购车款/)
})
