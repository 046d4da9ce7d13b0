/*
 * Checks how forms behave when the lists and records beside them fail or come in unusual shapes.
 * Three tables drive most tests: errands whose side list never comes but which must go out
 * regardless, demands whose list is indispensable and has to be asked for again, and stored
 * records with odd values that must stay workable. Each entry gives the page, the input, the
 * button and the part of the request body expected; a loop below each table installs the routes,
 * fills the form, presses the button and compares the last request. Four single tests follow for
 * filter chips, designed forms and prices.
 */
import type { Route } from '@playwright/test'
import { COMMISSION } from '../../sample/payments/commissions'
import { BATCH } from '../../sample/payments/batchSeeds'
import { REFUND } from '../../sample/collections/refundSeeds'
import { COLLECTION } from '../../sample/collections/seeds'
import { CLAIM } from '../../sample/fees/seeds'
import { GROUP } from '../../sample/groupPurchase/seeds'
import { PRESALE, RECEIPT } from '../../sample/presale/numbers'
import { dueNumber } from '../../sample/world/dues'
import { ENTRY as BOOKED } from '../../sample/world/journal'
import { CAR } from '../../sample/world/lot'
import { PAYEE, STAFF } from '../../sample/world/parties'
import { expect, test, type App } from '../support/app'
import { fillArrival, fillPayOut, pickCar, pickToPay } from '../support/errands'
import { photo } from '../support/files'
import { face, fill, input, keyIn, lastOf, pick, sheet, success, tapTo, turn } from '../support/steps'

const [ENTRY, INCOME, RECEIPT_FORM] = [
  'pages/accountMent/remeBrushstroke',
  'pages/appreciationIcome/icomeAdd',
  'pages/sellCollMent/addSelfColl',
]
const OUTBOUND = `pages/carMent/footer/inventSts?carId=${CAR.showpiece.carId}`
const payment = (name: string, ordNo: string) => `pages/paymentManagement/${name}?ordNo=${ordNo}`
const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
const fee = dueNumber('fee', 'out', CLAIM.monthlyPolish)
const { carOrderNo } = CAR.depositReceived
/**
 * Builds the number of a receipt from the car's order number without its first two characters:
 * receiptNo(4) is SKSA, the rest of that number, then 1-4.
 */
const receiptNo = (number: number) => `SKSA${carOrderNo.slice(2)}1-${number}`

/** Whoever asks there, and however often, gets this answer. */
const always = (app: App, endpoint: string, answer: Parameters<Route['fulfill']>[0]) =>
  app.page.route(
    ({ pathname }) => pathname.startsWith('/api/') && pathname.includes(endpoint),
    (route) => (answer ? route.fulfill(answer) : route.abort()),
  )
/**
 * Stands for no answer at all: given undefined, always aborts the request, as a broken connection
 * would. REFUSED arrives with HTTP status 200 and tells of the refusal in its body, while BROKEN
 * is a 500 whose body isn't JSON. A form has to cope with all three.
 */
const LOST = undefined
const REFUSED = { json: { code: 403 } }
const BROKEN = { status: 500, body: 'Bad Gateway' }

/** Gives the first answer of a record another form. */
const alter = (app: App, endpoint: string, change: object) =>
  app.page.route(
    ({ pathname }) => pathname.startsWith('/api/') && pathname.includes(endpoint),
    async (route) => {
      // Fetches the real answer and lays the change over its data. Only the top level is merged: a
      // nested object in the change, such as bookRspVo below, replaces the whole nested object of
      // the answer.
      const answer = await (await route.fetch()).json()
      await route.fulfill({ json: { ...answer, data: { ...answer.data, ...change } } })
    },
  )

/**
 * Fills an income up to its amount. The fee item is chosen on a page of its own, which has to
 * return to the income form before the car can be picked. The way of payment is left to the
 * caller, because not every item asks for one here.
 */
async function pickIncome(app: App, item = '过户服务费收入') {
  await tapTo(app, face(app, '费用项'), 'pages/procurementPayment/payCheck/selectFeeItem')
  await tapTo(app, item, INCOME)
  await pickCar(app, '310152', INCOME)
  await input(app, '收款金额(元)').fill('432.10')
}
/**
 * Fills an expense for a car except for its account, which the caller picks.
 */
async function enterExpense(app: App) {
  // Entries come in the order they are written, so the direction is picked before the type, and
  // the type before the item.
  for (const [label, name] of Object.entries({ '收/支': '支出', 费用类型: '车辆费用', 费用项目: '检测费' }))
    await pick(app, label, name)
  await pick(app, '付款/收款方式', '现金')
  await pickCar(app, '310152', ENTRY)
  await input(app, '金额').fill('268.50')
}

/**
 * The same without a car. The account is left out because callers differ: one expects that none is
 * needed, another that it is demanded.
 */
async function enterDaily(app: App) {
  for (const [label, name] of Object.entries({ '收/支': '支出', 费用类型: '日常费用', 费用项目: '差旅费' }))
    await pick(app, label, name)
  await pick(app, '付款/收款方式', '现金')
  await input(app, '金额').fill('268.50')
}
const storedIncome = {
  id: 1,
  status: 'S',
  expenseGroupName: '销售相关',
  feeId: 223,
  feeNm: '过户服务费收入',
  carOrderNo: CAR.sold.carOrderNo,
  carBrand: '砺远X7',
  feeAmt: '432.1000',
  feeAttribute: '',
  incomeModId: 293,
  dealTime: '2025-03-01 10:00:00',
}

/**
 * One form to be sent while its side lists fail. The key in the table becomes the start of the
 * test's title.
 */
interface Errand {
  open: string
  /** The answers to these are always the same. */
  lists: Record<string, Parameters<Route['fulfill']>[0]>
  /**
   * Left out where the form can be sent as it opens, as with a stored income.
   */
  fill?(app: App): Promise<unknown>
  button: string
  endpoint: string
  /**
   * Just the fields that matter to the case: the body may hold more, but these must match in type
   * too, so '11' and 11 are different.
   */
  sent: Record<string, unknown>
}

const errands: Record<string, Errand> = {
  'a payment by hand, without its ways and the switch': {
    open: payment('payDispose', `${purchase}-2`),
    lists: { '/feeDownList': REFUSED, '/switchQry': REFUSED },
    async fill(app) {
      await pickToPay(app, '付款方式', '人工付款')
      await pickToPay(app, '款项类型', '进度款')
    },
    button: '付款提交',
    endpoint: '/updSingle',
    sent: { payMode: '05', paymentType: '08' },
  },
  'a car’s fee by e-account, without the payers': {
    open: payment('payDispose', `${fee}-1`),
    lists: { '/trader/listQuery': REFUSED, '/payWarn': { json: success({}) } },
    // Picks nothing but the mode. The list of payers is refused, and the payment must still go out
    // with 06 as its mode.
    fill: (app) => pickToPay(app, '付款方式', '电子账户支付'),
    button: '付款提交',
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06' },
  },
  'a batch by e-account, without the payers': {
    open: payment('mergepay', BATCH.open),
    lists: { '/trader/listQuery': REFUSED, '/payWarn': { json: success({}) } },
    fill: (app) => pick(app, '付款方式', '电子账户支付'),
    button: '付款提交',
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06' },
  },
  'a launched payment by hand, without its ways': {
    open: payment('launchPay', dueNumber('purchase', 'out', CAR.unpaid.carOrderNo)),
    lists: { '/feeDownList': { json: success(null) }, '/switchQry': BROKEN },
    // Here the list of ways comes as a success with null data, and the switch as a 500. Both have
    // to be treated like lists that hold nothing, not as a reason to stop.
    async fill(app) {
      await pick(app, '收款人', '贺松年 澜江银行(8903)')
      await pick(app, '付款方式', '人工付款')
      await pick(app, '款项类型', '定金')
    },
    button: '确定',
    endpoint: '/updSingle',
    sent: { payMode: '05', paymentType: '01' },
  },
  'an arrival, without the accounts': {
    open: `pages/collectionMent/collDetail/index?id=${COLLECTION.open}`,
    lists: { '/account/allList': LOST },
    // The request for the accounts is aborted, so none can be picked. The rest of the arrival is
    // filled in and must be accepted.
    fill: (app) => fillArrival(app, photo(1)),
    button: '提交收款信息',
    endpoint: '/stdreceDetails',
    sent: { payType: '01', accNo: '' },
  },
  'a manual pay-out, without the accounts': {
    open: `pages/collectionMent/collRefund/dealPayment?ordNo=${dueNumber('refund', 'out', REFUND.toPay)}`,
    lists: { '/account/allList': LOST },
    fill: fillPayOut,
    button: '提交付款信息',
    endpoint: '/payCnlDetail',
    sent: { payMode: '05', accNo: '' },
  },
  'the income of a car whose bodies are refused': {
    open: INCOME,
    lists: { '/costAttributionList': REFUSED },
    // With its bodies refused, the form falls back to the body of the car: the field reads 随关联车辆,
    // and 11 is sent.
    async fill(app) {
      await pickIncome(app)
      await pick(app, '收款方式', '现金')
      await expect(face(app, '收款方')).toHaveText('随关联车辆')
    },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAttribute: '11' },
  },
  'the income of a car that has no bodies': {
    open: INCOME,
    lists: { '/costAttributionList': { json: success(null) } },
    // A success with null data must end like the refusal above, with the same 11 in the request.
    async fill(app) {
      await pickIncome(app)
      await pick(app, '收款方式', '现金')
    },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAttribute: '11' },
  },
  'a stored income without a body, whose car’s bodies are refused': {
    open: `${INCOME}?id=1`,
    lists: { '/costAttributionList': REFUSED, '/addIncome/detail': { json: success(storedIncome) } },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAttribute: '' },
  },
  'the expense of a car whose bodies are refused': {
    open: ENTRY,
    lists: { '/costAttributionList': REFUSED },
    // The same fallback in the entry form, which sends 11 as a number where the income form sends
    // it as text.
    async fill(app) {
      await enterExpense(app)
      await pick(app, '账户名称', '门店现金')
    },
    button: '确定',
    endpoint: '/accountMakeNote',
    sent: { feeAttribute: 11, feeAmt: '268.50' },
  },
  'a daily expense of a company without bodies': {
    open: ENTRY,
    lists: { '/tradingPartners/downList': { json: success(null) } },
    // No bodies exist for this company, so the row for choosing one must not be there, and the
    // account must say that none is needed instead of blocking the entry.
    async fill(app) {
      await enterDaily(app)
      await expect(app.row('费用归属')).toHaveCount(0)
      await expect(app.row('账户名称')).toContainText('无需选择')
    },
    button: '确定',
    endpoint: '/accountMakeNote',
    sent: { feeAttribute: '', accId: '' },
  },
  'the income of an item whose form is refused without a code': {
    open: INCOME,
    lists: { '/formInfo': BROKEN },
    // The answer about the item's form is a 500 without JSON, so it has no code to judge by. A tap
    // on 明细 must end in 无需确认. This item goes out by 提交 and an endpoint of its own, unlike the
    // incomes above.
    async fill(app) {
      await pickIncome(app, '保险返点')
      await face(app, '明细').click()
      await expect(face(app, '明细')).toHaveText('无需确认')
    },
    button: '提交',
    endpoint: '/addIncome/commint',
    sent: { feeNm: '保险返点', feeDetailForm: '' },
  },
  'a car that leaves, where its form can’t be read': {
    open: OUTBOUND,
    lists: { '/getFormId': { json: success({ formContent: '{' }) } },
    // The content of the form is a lone brace, which JSON.parse rejects. The car's new state must
    // be sent even so.
    fill: (app) => pick(app, '库存状态', '车辆出库'),
    button: '确定',
    endpoint: '/inventoryStsFlow',
    sent: { inventorySts: 'OUTBOUND' },
  },
}

for (const [name, { open, lists, fill, button, endpoint, sent }] of Object.entries(errands)) {
  test(`${name}, goes out all the same`, async ({ app }) => {
    // The routes have to stand before the page opens, since lists may be asked for right then.
    // They stay for the whole test, so asking again doesn't help the form.
    for (const [list, answer] of Object.entries(lists)) await always(app, list, answer)
    await app.start(open)
    await fill?.(app)
    // Recorded from after the filling, so that what is compared comes from pressing the button.
    const requests = app.sent(endpoint)
    await app.button(button).click()
    await lastOf(requests).toMatchObject(sent)
  })
}

/**
 * The counterpart of an errand: exactly one list fails, and what it offers must be chosen before
 * anything is sent. fill therefore enters all the rest, so that the message in question is the one
 * that appears.
 */
interface Demand extends Omit<Errand, 'lists'> {
  /**
   * Passed on to app.start, and undefined for the entries that don't need a particular user.
   */
  user?: string
  /** The list that doesn't come at first, and its answer until then. */
  list: [endpoint: string, answer: Parameters<Route['fulfill']>[0]]
  /**
   * The label of the row where the message appears, whose sheet offers 重试 and where the choice is
   * made in the end.
   */
  row: string
  message: string
  /** What is picked once the list is there. */
  choice: string[]
}

const demands: Record<string, Demand> = {
  'the payee of a collection': {
    open: 'pages/collectionMent/collAdd/index',
    list: ['/qryReceList', BROKEN],
    // Enters the amount, the type and the fee item, which is picked on another page. The payee is
    // the one thing left open.
    async fill(app) {
      await keyIn(app, face(app, '本次收款金额'), '9')
      await pick(app, '费用类型', '日常费用')
      await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
      await tapTo(app, '车位转租', 'pages/collectionMent/collAdd/index')
    },
    button: '去收款',
    row: '收款方',
    message: '收款方不能为空',
    choice: ['澜舟二手车经纪有限公司'],
    endpoint: '/createOtherOrder',
    sent: { payeeId: 12 },
  },
  'the payee of a launched payment': {
    open: payment('launchPay', dueNumber('purchase', 'out', CAR.unpaid.carOrderNo)),
    list: ['/payeeDropList', REFUSED],
    // Picks the mode, the type and the account. The payee stays open, as its list is refused.
    async fill(app) {
      await pick(app, '付款方式', '人工付款')
      await pick(app, '款项类型', '定金')
      await pick(app, '账户名称', '门店现金')
    },
    button: '确定',
    row: '收款人',
    message: '请选择收款人',
    choice: ['贺松年 澜江银行(8903)'],
    endpoint: '/updSingle',
    sent: { recId: PAYEE.longCard, accId: '54' },
  },
  'the mode of a payment': {
    open: payment('payDispose', `${COMMISSION.noBranch}-1`),
    list: ['/payConfigQuery', BROKEN],
    // Picks the type alone, since the modes can't be listed yet. No account is picked later
    // either, but 52 is expected in the request: the form has to find the e-account by itself once
    // the mode is chosen. The next entry arrives at the same 52 by picking the account.
    fill: (app) => pick(app, '款项类型', '其他'),
    button: '付款提交',
    row: '付款方式',
    message: '请选择付款方式',
    choice: ['电子账户支付'],
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06', accId: '52' },
  },
  'the e-account that pays': {
    open: payment('payDispose', `${COMMISSION.noBranch}-1`),
    list: ['/account/allList', REFUSED],
    // The modes do come in this case, so the mode can be picked. What fails is the list of
    // accounts that it calls for.
    async fill(app) {
      await pick(app, '付款方式', '电子账户支付')
      await pick(app, '款项类型', '其他')
    },
    button: '付款提交',
    row: '账户名称',
    message: '请选择账户名称',
    choice: ['城东分公司电子账户'],
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06', accId: '52' },
  },
  'the bank account that pays a batch': {
    open: payment('mergepay', BATCH.open),
    list: ['/wpqAcc/allList', BROKEN],
    // The bank is picked beforehand, so that the account at this bank is all that the form can
    // still ask for.
    async fill(app) {
      await pick(app, '付款方式', '银企直连付款')
      await pick(app, '开户银行', '招商银行')
    },
    button: '付款提交',
    row: '付款账户',
    message: '请选择付款账户',
    choice: ['陆景行一卡通'],
    endpoint: '/payWpq',
    sent: { payMode: '07', wpqPayId: '83' },
  },
  'the body of a daily expense': {
    open: ENTRY,
    user: 'admin~account-switch',
    list: ['/tradingPartners/downList', BROKEN],
    fill: enterDaily,
    button: '确定',
    row: '费用归属',
    message: '请选择费用归属',
    choice: ['澜舟二手车经纪有限公司'],
    endpoint: '/accountMakeNote',
    sent: { feeAttribute: 12 },
  },
  'the account of an expense': {
    open: ENTRY,
    list: ['/account/allList', BROKEN],
    // The body has to be picked first, which gives the 14 in the request. Then only the account is
    // open, and its choice gives the 64.
    async fill(app) {
      await enterDaily(app)
      await pick(app, '费用归属', '滨江岫禾汽车服务有限公司')
    },
    button: '确定',
    row: '账户名称',
    message: '请选择账户名称',
    choice: ['滨江汽服基本户'],
    endpoint: '/accountMakeNote',
    sent: { feeAttribute: 14, accId: 64 },
  },
  'the way of a group purchase’s payment': {
    open: `pages/carGroupBuying/purcPayDetail?carCtrlOrdNo=${GROUP.withAgreements}&payAmount=412800.00`,
    list: ['/feeDownList', BROKEN],
    button: '提交',
    row: '人工付款方式',
    message: '请输入人工付款方式',
    choice: ['现金'],
    endpoint: '/purcPaySubmit',
    sent: { payAmount: '412800.00', offlinePayforType: 284 },
  },
  'the way of a receipt': {
    open: `${RECEIPT_FORM}?type=add&carOrderNo=${CAR.soldWithTradeIn.carOrderNo}`,
    list: ['/feeDownList', BROKEN],
    // Fills all rows but the way of receipt. No particular arrival time is named, because the
    // comparison below looks at the amount alone.
    async fill(app) {
      await input(app, '收款金额').fill('500')
      await turn(app, app.row('到账时间').locator('.face'))
      await pick(app, '款项类型', '定金')
      await pick(app, '账户名称', '门店现金')
    },
    button: '确定',
    row: '人工收款方式',
    message: '请选择人工收款方式',
    choice: ['现金'],
    endpoint: '/vorn/rece',
    sent: { receAmount: '500' },
  },
  'the salesman of a dealer’s registration': {
    open: 'pages/dealerAuthCheck/auditOpinion?status=S&regAuthId=RZ26000202',
    list: ['/salesList', REFUSED],
    button: '确定',
    row: '分配业务员',
    message: '请选择分配业务员',
    choice: [STAFF.guest.nickName],
    endpoint: '/authAudit',
    sent: { status: 'S', tokerSalesman: '2' },
  },
  'the department of a new partner': {
    open: 'pages/personnelManagement/personMentDetail',
    list: ['/userDept', BROKEN],
    // The three texts are complete, so that the department is the only thing the form can complain
    // about.
    fill: (app) => fill(app, { 人员姓名: '陆星野', 手机号码: '13900001111', 登录账号: 'lu_xy' }),
    button: '确定',
    row: '归属部门',
    message: '请选择归属部门',
    choice: ['渠道拓展部'],
    endpoint: '/userPartner/insert',
    sent: { deptId: '104' },
  },
  'the region of a customer': {
    open: 'pages/interiorClient/updateClient?carUsrId=7002&name=毛子昂',
    list: ['/cityName/listQuery', REFUSED],
    button: '确定',
    row: '归属地',
    message: '请选择归属地',
    choice: ['浙江省', '宁波市'],
    endpoint: '/cust/data/edit',
    sent: { proCity: '浙江省-宁波市' },
  },
}

for (const [name, demand] of Object.entries(demands)) {
  const { open, user, list, fill, button, row, message, choice, endpoint, sent } = demand
  test(`${name} is demanded though its list fails, and goes out once that has come`, async ({ app }) => {
    await always(app, ...list)
    await app.start(open, user)
    await fill?.(app)
    // Recorded before the first press, since the test has to prove that this press sends nothing.
    const requests = app.sent(endpoint)
    await app.button(button).click()
    await expect(app.row(row)).toContainText(message)
    // Opens the sheet of the row, which must show the failure with a button to ask again, not an
    // empty list.
    await face(app, row).click()
    const retry = sheet(app).getByRole('button', { name: '重试' })
    await expect(retry).toBeVisible()
    // A count is checked at once, without waiting. It comes after the message and the sheet, when
    // the form has already reacted to the button.
    expect(requests).toHaveLength(0)

    // Takes the failing route away, so that the retry gets a real answer. Until then each request
    // for the list would fail again.
    await app.page.unrouteAll()
    await retry.click()
    await expect(retry).toHaveCount(0)
    // The sheet is closed first, because pick opens it anew from the row.
    await sheet(app).getByRole('button', { name: '取消' }).click()
    await pick(app, row, ...choice)
    await app.button(button).click()
    await lastOf(requests).toMatchObject(sent)
  })
}

test('chips that didn’t come say so, and can be asked for again', async ({ app }) => {
  await always(app, '/flowFilterFee', REFUSED)
  await app.start('pages/accountMent/queryPages')
  const retries = app.screen.getByRole('button', { name: '加载失败，点击重试' })
  // Five groups of chips depend on one endpoint, so a single refusal has to show in five places.
  await expect(retries).toHaveCount(5)
  await app.page.unrouteAll()
  await retries.first().click()
  // One tap was made, on the first of the five, and it must bring all of them back.
  await expect(retries).toHaveCount(0)
  await expect(app.button('检测费')).toBeVisible()
})

/**
 * A form opened on a stored record, of which a few values are changed on the way to the page. Its
 * side lists are left alone.
 */
interface Stored extends Omit<Errand, 'lists'> {
  /** The record's endpoint, and what its answer holds. */
  record: [endpoint: string, change: object]
}

const records: Record<string, Stored> = {
  'a receipt on an account that no list holds': {
    open: `${RECEIPT_FORM}?carOrderNo=${carOrderNo}&ordNo=${receiptNo(4)}`,
    record: ['/qryReceSubInfo', { accId: 99, receAmount: '20000.0000' }],
    button: '确定',
    endpoint: '/offlineConfirm',
    sent: { accId: 99 },
  },
  'an entry whose amount has four decimals': {
    open: `${ENTRY}?id=${BOOKED.withVoucher}&back=update`,
    record: ['/noteDetail', { feeAmt: '4380.0000' }],
    // Edits the remark only. The amount has more decimals than an amount usually has, and must
    // neither be refused nor changed: it goes back as 4380.0000.
    fill: (app) => input(app, '备注').fill('已核对'),
    button: '确定',
    endpoint: '/accountNoteUpdate',
    sent: { feeAmt: '4380.0000', remarks: '已核对' },
  },
  'an income of 0': {
    open: `${INCOME}?id=1`,
    record: ['/addIncome/detail', { feeAmt: 0 }],
    // An amount of 0 is a value. The form must not demand one as if the field were empty, and must
    // send 0.
    fill: (app) => pick(app, '收款方式', '现金'),
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAmt: 0 },
  },
  'a pre-sale with an unusual VIN': {
    open: `pages/preSellAdd/preSellAdd?carBookOrdNo=${PRESALE.booked}`,
    record: ['/carBook/detailQry', { vinNo: 'LMC3A-8B26' }],
    // The record opens for reading, so 编辑预售 has to be tapped before the remark can be filled. The
    // VIN, with its hyphen and only ten characters, is left as it is and must not stop the save.
    async fill(app) {
      await app.button('编辑预售').click()
      await input(app, '备注').fill('周六看车')
    },
    button: '提交',
    endpoint: '/carBook/update',
    sent: { vinNo: 'LMC3A-8B26', remark: '周六看车' },
  },
  'a receipt of a pre-sale whose amount has four decimals': {
    open: `pages/preSellManager/preSellPayee/preSellPayee?ordNo=${RECEIPT.toCollect}&isNewOrd=Y`,
    record: ['/qryBookRecInfoDetail', { recAmount: '5000.0000' }],
    // Only the remark is touched here too, and the four decimals of the amount must survive the
    // save.
    fill: (app) => input(app, '备注').fill('客户刷卡'),
    button: '提交',
    endpoint: '/carBookRecInfoUpt',
    sent: { recAmount: '5000.0000', remark: '客户刷卡' },
  },
  'a part of an entry without a time': {
    open: 'pages/accountMent/waterSplit/addChildWater?id=1001&feeAmt=30',
    record: ['/noteDetail', { bookRspVo: { id: 1001, feeTyp: 'PAY', catalogTyp: 'DAILY_FEE', feeAmt: 100 } }],
    // The changed record has an amount of 100 but no time. The 30 expected in the request comes
    // from the link, as the part that is split off.
    fill: (app) => pick(app, '费用项', '办公用品'),
    button: '提交',
    endpoint: '/flowSplitReqParamConvert',
    sent: { feeAmt: 30 },
  },
}

for (const [name, { open, record, fill, button, endpoint, sent }] of Object.entries(records)) {
  test(`${name} can be worked on`, async ({ app }) => {
    // Has to be in place before the page opens, as the record is read on opening.
    await alter(app, ...record)
    await app.start(open)
    await fill?.(app)
    const requests = app.sent(endpoint)
    await app.button(button).click()
    await lastOf(requests).toMatchObject(sent)
    // The altering route may still be fetching an answer when the test ends. This removes it and
    // silences errors that a running handler would throw once the page is closed.
    await app.page.unrouteAll({ behavior: 'ignoreErrors' })
  })
}

test('a designed form is sent without what it has no control for, and without what is locked', async ({ app }) => {
  // Builds one required field in the shape of the form designer. The label doubles as the model
  // name, which is why the answer is found under 去向 in the request. Whatever is given as more is
  // laid over the field last.
  const field = (tag: string, label: string, more?: object) => ({
    __vModel__: label,
    __config__: { tag: `el-${tag}`, label, showLabel: true, required: true },
    ...more,
  })
  const options = [{ label: '有', value: '1' }]
  // All four are required, but only the first can be filled in: the next two have no control in
  // the app, and the last is disabled.
  const fields = [
    field('input', '去向'),
    field('cascader', '所在地'),
    field('rate', '车况'),
    field('select', '钥匙', { disabled: true, __slot__: { options } }),
  ]
  // The design travels as a JSON text inside the JSON answer, hence the second encoding.
  await always(app, '/getFormId', { json: success({ formContent: JSON.stringify({ fields }) }) })
  await app.start(`pages/fromH5/index?val=PURC_REMARK_PARM&update=true&carOrderNo=${CAR.showpiece.carOrderNo}`)
  const requests = app.sent('/ordParam/update')
  // Sent empty at first, to show that 去向 is still demanded. With that one filled in, the form must
  // go out although the other three required fields have no value.
  await app.button('提交').click()
  await expect(app.row('去向')).toContainText('请输入去向')
  await input(app, '去向').fill('二手车市场')
  await app.button('提交').click()
  await app.answer('确定')
  await lastOf(requests).toMatchObject({ ordRemarkFormParms: { 去向: '二手车市场' } })
})

test('a cost that the price form doesn’t show may change meanwhile', async ({ app }) => {
  const { carId } = CAR.showpiece
  await app.start(
    `pages/carMent/footer/priceSign?carId=${carId}&carOrderNo=${CAR.showpiece.carOrderNo}`,
    'admin~approval~formConfig',
  )
  await keyIn(app, face(app, '销售标价(万元)'), '9.5')
  // Set after the price was typed, so the form was loaded with the real cost and a later reading
  // brings 1234.00. Since the form doesn't show this cost, the difference must not keep the price
  // from being sent.
  await alter(app, '/priceMarkDetail', { inventMtFee: '1234.00' })
  const requests = app.sent('/priceMarkUpt/audit')
  await app.button('确定').click()
  await lastOf(requests).toMatchObject({ networkPrice: '9.5' })
})
