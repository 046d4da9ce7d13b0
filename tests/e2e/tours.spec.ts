// Whole errands across the areas, by tapping alone: no typed link, no made-up answer.
import dayjs from 'dayjs'
import { CAR, lot } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import {
  addInvoice,
  cents,
  chooseRefund,
  claimScreen,
  dashboardFigure,
  decide,
  fillArrival,
  fillItem,
  fillPayOut,
  fillRefund,
  leadTo,
  pickToPay,
  scan,
  startClaim,
  typePrice,
} from '../support/errands'
import { photo } from '../support/files'
import {
  backTo,
  exactTab,
  face,
  fill,
  input,
  keyIn,
  pick,
  region,
  rows,
  tab,
  tapTo,
  total,
  value,
} from '../support/steps'

const WORKBENCH = 'pages/work/index'
const [TASKS, TASK, OPINION] = [
  'pages/procurementPayment/list',
  'pages/procurementPayment/index',
  'pages/feeApplyMent/feeCheck',
]
const [BOOKS, JOURNAL, ENTRY] = [
  'pages/accountMent/index',
  'pages/accountMent/runningWater',
  'pages/accountMent/remeBrushstroke',
]
const [PROFITS, PROFIT] = ['pages/accountMent/profitMode/list', 'pages/accountMent/profitMode/detail']
const SOLD_VIN = 'LLY7K2D51L2310152'

/**
 * The result is a locator, which is looked up again at each use. One constant can therefore stand
 * for the same record on several lists, and a check that it is gone works as well.
 */
const rowWith = (app: App, text: string | RegExp) => rows(app).filter({ hasText: text })

/** Presses the back key once for each of these screens. */
async function backOver(app: App, ...routes: string[]) {
  // Each route is the screen expected after that press, so callers list the nearest screen first
  // and leave out the one they stand on.
  for (const route of routes) await backTo(app, route)
}

/**
 * Starts from the workbench. The text has to match a single row of the audit centre, which is why
 * callers pass an amount or a price change that belongs to their own errand.
 */
async function openTask(app: App, text: string | RegExp, route = TASK) {
  await tapTo(app, /审核中心/, TASKS)
  await tapTo(app, rowWith(app, text), route)
}

/** Decides the open task, which then offers no second decision. */
async function decideTask(app: App, action: string, opinion: string, route = TASK) {
  await decide(app, action, OPINION, opinion)
  // The action button is missing on the opinion screen too. Without waiting for the task to
  // return, the count of 0 could pass before the task is shown again.
  await app.isOn(route)
  await expect(app.button(action)).toHaveCount(0)
}

test.beforeEach(async ({ app }) => {
  // Triples the time limit, as one errand passes through many screens.
  test.slow()
  await app.start()
})

test('an expense is filed, passed and paid; it stands in the journal and lowers the profit of its car', async ({
  app,
}) => {
  const [CLAIMS, FORM, ITEM] = [claimScreen('list'), claimScreen('addFeeApply'), claimScreen('addChargeItem')]
  const AUDIT = 'pages/feeApplyMent/detail'
  const [PAYMENTS, ORDER, PAYMENT] = [
    'pages/paymentManagement/list',
    'pages/paymentManagement/basicInfo',
    'pages/paymentManagement/payDispose',
  ]
  const { carOrderNo } = CAR.sold
  // The amount is typed as 437.6 but shown with two decimals. This one locator finds the claim in
  // the claim list, the payment list, the journal and the profit details.
  const expense = rowWith(app, '437.60')
  // Has to be called on the bookkeeping screen and ends on the profit of the car, two screens
  // deeper. The first caller walks back from there; the last one stays to check the expense row.
  async function readProfit() {
    await tapTo(app, '单车利润', PROFITS)
    await tapTo(app, rows(app).getByText(carOrderNo), PROFIT)
    return cents(app, '销售毛利')
  }

  await tapTo(app, '记账管理', BOOKS)
  // Taken before the claim exists, so that the end of the test can compare a difference and need
  // not know the profit itself.
  const before = await readProfit()
  await backOver(app, PROFITS, BOOKS, WORKBENCH)

  await tapTo(app, '费用管理', CLAIMS)
  await startClaim(app)
  await leadTo(app, app.button('添加车辆'), ITEM)
  await fillItem(app, '检测费', '437.6', CAR.sold)
  await tapTo(app, '确定', FORM)
  await addInvoice(app, 'invoice', FORM)
  const invoiceNo = await app.screen.getByText(/^FP\d+$/).innerText()
  await tapTo(app, '提交', CLAIMS)
  await expect(expense).toContainText('审核中')
  // The number is given out when the claim is filed, so it is read from the row. If the row had
  // none, match would return null and the destructuring would fail here.
  const [claimNo] = (await expense.innerText()).match(/FY\d+/)!
  await backTo(app, WORKBENCH)

  await openTask(app, '费用金额437.60元', AUDIT)
  await expect(app.row('申请编号')).toContainText(claimNo)
  // The invoice has to arrive with the claim; its number was read from the form before the claim
  // was handed in.
  await expect(app.screen).toContainText(invoiceNo)
  await decideTask(app, '通过', '属实', AUDIT)
  await backOver(app, TASKS, WORKBENCH)

  await tapTo(app, /付款管理/, PAYMENTS)
  await tab(app, '费用付款').click()
  await tapTo(app, expense, ORDER)
  await expect(app.row('申请编号')).toContainText(claimNo)
  await tapTo(app, '付款处理', PAYMENT)
  await pickToPay(app, '付款方式', '人工付款')
  await pickToPay(app, '人工付款方式', '微信')
  await pickToPay(app, '账户名称', '门店微信')
  await app.button('付款提交').click()
  await decide(app, '复核通过', 'pages/paymentManagement/payCheck', '同意')
  await app.isOn(PAYMENT)
  await expect(app.title).toHaveText('付款成功')
  await backTo(app, ORDER)
  await expect(value(app, '未付款金额(元)')).toHaveText('0.00')
  await backTo(app, PAYMENTS)
  // A fully paid claim leaves the list of payments, after its order has shown 0.00 still to pay.
  await expect(expense).toHaveCount(0)
  await backTo(app, WORKBENCH)

  await tapTo(app, '费用管理', CLAIMS)
  await expect(rowWith(app, claimNo)).toContainText('打款成功')
  await backTo(app, WORKBENCH)

  await tapTo(app, '记账管理', BOOKS)
  await tapTo(app, '流水', JOURNAL)
  // The journal row ties together the kind of expense, the account type chosen at payment and the
  // car, in that order.
  await expect(expense).toContainText(new RegExp(`检测费.*微信.*${SOLD_VIN}`))
  await backTo(app, BOOKS)
  // Amounts are compared in whole cents, which avoids rounding errors: 437.60 yuan are 43,760
  // cents.
  expect(await readProfit()).toBe(before - 43_760)
  await expect(expense).toHaveText(/检测费\s*-437\.60/)
})

test('a price is refused with an opinion, marked again and passed; car and stock list show it', async ({ app }) => {
  const [STOCK, CARS, DETAIL] = ['pages/carMent/list', 'pages/carMent/carMentList/index', 'pages/carMent/detail']
  const car = rowWith(app, 'LMC3A8B26N0183294')
  // Checks the price twice on its way from the workbench, in the stock list and on the car, and
  // leaves the car open.
  async function openCar(price: string) {
    await tapTo(app, '库存管理', STOCK)
    await tapTo(app, app.screen.getByText('待销售'), CARS)
    await expect(car).toContainText(`${price} 万元`)
    await tapTo(app, car, DETAIL)
    await expect(app.screen).toContainText(`销售标价:${price}万元`)
  }
  async function askFor(price: string) {
    // Both requests start from 13.80. For the second one this also proves that the refused 12.66
    // never reached the car.
    await openCar('13.80')
    await typePrice(app, price)
    await tapTo(app, '确定', 'pages/common/auditDetail/index')
    await backOver(app, DETAIL, CARS, STOCK, WORKBENCH)
    // The old and the new price together pick out the task, so the second request cannot be
    // mistaken for the refused first one.
    await openTask(app, `由13.80万元改为${price}万元`)
    await expect(app.row('订单编号')).toContainText(CAR.showpiece.carOrderNo)
    await expect(region(app, '变更后标价信息')).toContainText(`销售标价(万元) ${price}`)
  }

  await askFor('12.66')
  await decideTask(app, '拒绝', '低于销售底价')
  await tapTo(app, '价格标记审核详情', 'pages/purcSellAudit/checkflow')
  // The opinion typed by the approver has to come back in the flow of the audit, next to the
  // result.
  await expect(app.screen).toContainText(/审核结果\s*拒绝.*处理意见\s*低于销售底价/)
  await backOver(app, TASK, TASKS, WORKBENCH)

  await askFor('13.58')
  await decideTask(app, '通过', '同意')
  await backOver(app, TASKS, WORKBENCH)
  // Only the passed price changes the car: the list and the detail now both show 13.58.
  await openCar('13.58')
})

test('a customer’s money is collected and confirmed; a refund of it is applied for, passed and paid out', async ({
  app,
}) => {
  const at = (name: string) => `pages/collectionMent/${name}`
  const [LIST, FORM, DETAIL] = [at('collList/index'), at('collAdd/index'), at('collDetail/index')]
  const REFUND = at('collRefund/refundDetail')
  // Two amounts tell the collection and its refund apart on all the lists below; 736.50 is what
  // the form makes of the typed 736.5.
  const [collected, refunded] = [rowWith(app, '736.50'), rowWith(app, '88.25')]

  await tapTo(app, /快捷收款/, LIST)
  await tapTo(app, '新增收款', FORM)
  await keyIn(app, face(app, '本次收款金额'), '736.5')
  await pick(app, '费用类型', '车辆费用')
  await tapTo(app, face(app, '关联车辆'), claimScreen('selectCar'))
  await tapTo(app, rowWith(app, CAR.showpiece.carOrderNo), FORM)
  await tapTo(app, face(app, '费用项'), at('collAdd/feeList'))
  await tapTo(app, '购车定金', FORM)
  await tapTo(app, '去收款', DETAIL)
  await fillArrival(app, photo(1))
  await tapTo(app, '提交收款信息', LIST)

  await tab(app, '待确认').click()
  // Rows of the same amount that are still being collected are left out, as tapTo needs one row to
  // tap.
  await tapTo(app, collected.filter({ hasNotText: '收款中' }), DETAIL)
  // Kept for later: the part opened from the collection and the refund task must both name this
  // number.
  const collectionNo = await value(app, '收款单号').innerText()
  await app.button('确认收款已到账').click()
  await app.answer('收款已到账')
  await expect(app.title).toHaveText('收款成功')
  await backTo(app, LIST)
  // Once confirmed, the money is no longer among those waiting, so the test goes on in another
  // tab.
  await expect(collected).toHaveCount(0)

  // Only a part that is opened from its collection offers a refund.
  await tab(app, '收款管理').click()
  await tapTo(app, collected.filter({ hasText: '收款成功' }), DETAIL)
  // The part opens on the same route as its collection. From here on two detail screens lie on top
  // of each other.
  await tapTo(app, app.row('736.50'), DETAIL)
  await expect(value(app, '收款单号')).toHaveText(collectionNo)
  await tapTo(app, '发起退款', at('collRefund/index'))
  await fillRefund(app, '88.25', '魏书宁')
  await tapTo(app, '确定', DETAIL)
  await expect(app.button(/^88\.25.*待审核/)).toBeVisible()
  // The first step back goes from the part to its collection, both on the detail route; that is
  // why DETAIL is named although the test already stands on it.
  await backOver(app, DETAIL, LIST, WORKBENCH)

  await openTask(app, '退款金额88.25元')
  await expect(app.row('原收款单号')).toContainText(collectionNo)
  const refundNo = await value(app, '退款申请编号').innerText()
  await decideTask(app, '通过', '同意')
  await backOver(app, TASKS, WORKBENCH)

  await tapTo(app, /快捷收款/, LIST)
  await tab(app, '待退款').click()
  await tapTo(app, refunded, REFUND)
  // Ties the refund waiting for payment to the very application that was passed, not just to an
  // equal amount.
  await expect(value(app, '退款申请编号')).toHaveText(refundNo)
  await chooseRefund(app, '付款退回')
  await tapTo(app, '下一步', at('collRefund/dealPayment'))
  await expect(value(app, '本次退款金额')).toHaveText('88.25')
  await expect(value(app, '收款人姓名')).toHaveText('魏书宁')
  await fillPayOut(app)
  await app.button('提交付款信息').click()
  await expect(app.title).toHaveText('已收款')
  await backTo(app, REFUND)
  await expect(value(app, '退款状态')).toHaveText('退款成功')
  await backTo(app, LIST)
  await expect(refunded).toHaveCount(0)
  await tab(app, '收款管理').click()
  // 88.25 of 736.50 went back, so the collection counts as refunded in part.
  await expect(collected).toContainText('部分退款')
  await backTo(app, WORKBENCH)

  await tapTo(app, '记账管理', BOOKS)
  await tapTo(app, '流水', JOURNAL)
  await expect(collected).toContainText('购车定金')
  await expect(refunded).toContainText('售后维修费')
})

test('a dealer is opened, returned, corrected and passed, and found in the work orders', async ({ app }) => {
  const [ORDERS, FORM, DETAIL] = [
    'pages/dealerMent/dealerList',
    'pages/dealerMent/dealerAdd',
    'pages/dealerMent/dealerDetail',
  ]
  const [AUDITS, AUDIT, VERDICT] = [
    'pages/dealerOpenCheck/list',
    'pages/dealerOpenCheck/detail',
    'pages/dealerOpenCheck/auditOpinion',
  ]
  const NAME = '临澜市望舟汽车贸易有限公司'
  const dealer = rowWith(app, NAME)
  // Runs one whole audit from the workbench and back to it, and returns the number of the
  // application so that two rounds can be compared.
  async function audit(shortName: string, action: string, opinion: string) {
    await tapTo(app, /开通审核/, AUDITS)
    const [number] = (await dealer.innerText()).match(/KT\d+/)!
    await tapTo(app, dealer.getByRole('heading'), AUDIT)
    await expect(app.row('简称')).toContainText(shortName)
    await decide(app, action, VERDICT, opinion)
    await app.isOn(AUDIT)
    await backTo(app, AUDITS)
    // The tab is named after the action, so 回退 leads to 审核回退 and 通过 to 审核通过. An application filed
    // under the wrong result is not found there.
    await exactTab(app, `审核${action}`).click()
    await expect(dealer).toHaveCount(1)
    await expect(dealer).not.toContainText('审核中')
    await backTo(app, WORKBENCH)
    return number
  }

  await tapTo(app, '客户开通', ORDERS)
  await tapTo(app, '新增', FORM)
  await pick(app, '开通产品', '标准版')
  await pick(app, '经销商类型', '企业')
  await scan(app, '主体名称', photo(1))
  // Waits for the name read from the photo before going on, so that a late reading cannot mix with
  // the fields filled below.
  await expect(input(app, '主体名称')).toHaveValue(NAME)
  await scan(app, '法人姓名', photo(2))
  await expect(input(app, '法人姓名')).toHaveValue('陆星野')
  await fill(app, { 简称: '忘舟', 通讯详细地址: '望舟路18号', '客户库存规模(台)': '80', 法人手机号: '13900001111' })
  await pick(app, '所在省市区', '浙江省', '宁波市', '江北区')
  await tapTo(app, '确定', ORDERS)
  await expect(dealer).toContainText('审核中')
  await backTo(app, WORKBENCH)

  const number = await audit('忘舟', '回退', '简称有错字')

  await tapTo(app, '客户开通', ORDERS)
  await expect(dealer).toContainText('审核回退')
  await tapTo(app, dealer.getByRole('heading'), DETAIL)
  // The opinion of the audit reaches the applicant as the reason for the return.
  await expect(app.screen).toContainText('回退说明：简称有错字')
  await tapTo(app, '修改提交', FORM)
  await input(app, '简称').fill('望舟名车')
  await tapTo(app, '确定', DETAIL)
  await expect(app.title).toHaveText('审核中')
  await backOver(app, ORDERS, WORKBENCH)

  // The corrected application keeps its number: handing it in again does not open a second one.
  expect(await audit('望舟名车', '通过', '资料齐全')).toBe(number)

  await tapTo(app, '客户开通', ORDERS)
  await app.screen.getByRole('searchbox').fill('望舟')
  await app.page.keyboard.press('Enter')
  // The array has one entry, so the search must leave exactly one row, with the name, the
  // agreement still to be signed and the same number in this order.
  await expect(rows(app)).toHaveText([new RegExp(`${NAME}.*合作协议待签约.*${number}`)])
})

test('a figure leads to its orders, one order, its car and its payments, and the back key all the way back', async ({
  app,
}) => {
  const [DASHBOARD, ORDERS, ORDER] = ['pages/dataDoard/index', 'pages/dataDoard/orderList', 'pages/viewDetails/index']
  const { carOrderNo } = CAR.sold
  const daysInStock = lot.sold[5]
  // The purchase date is counted back from today, as the figures of the sample lot are numbers of
  // days. The month to pick therefore moves with the day the test runs.
  const bought = dayjs().subtract(daysInStock, 'day')
  const period = (month: dayjs.Dayjs) => app.button(month.format('YYYY-MM'))
  const order = rowWith(app, carOrderNo)

  await tapTo(app, '看板', DASHBOARD)
  await exactTab(app, '月').click()
  await period(dayjs()).click()
  // The picker opens on the current year. If today is 10 January and the car was bought 20 days
  // ago, its month is December of the year before. One press is enough for a purchase in that year
  // only.
  if (bought.year() < dayjs().year()) await app.button('上一年').click()
  await app.button(bought.format('M月')).click()
  await app.button('确认').click()
  await tapTo(app, dashboardFigure(app, '总采购数'), ORDERS)
  await expect(period(bought)).toBeVisible()
  // The total is read once and not retried, so the list has to be filled first.
  await expect(rows(app).first()).toBeVisible()
  const count = await total(app)

  await app.screen.getByRole('searchbox').fill(SOLD_VIN)
  await app.page.keyboard.press('Enter')
  // Paid price and car costs are checked here so that the screens behind them can be held against
  // the same sums.
  await expect(rows(app)).toHaveText([/实付\s*¥ 172,300\.00.*车辆费用成本\s*¥ 5,200\.00/])
  await tapTo(app, order.getByRole('button').first(), ORDER)
  await expect(app.screen).toContainText(carOrderNo)
  await expect(app.row('VIN码')).toContainText(SOLD_VIN)
  await tab(app, '采购信息').click()
  await expect(value(app, '采购价(元)')).toHaveText('172300.00')
  await backTo(app, ORDERS)

  // Tapping the sum leads to the profit of the car, while the button in the same row led to the
  // order.
  await tapTo(app, order.getByText('实付'), PROFIT)
  await expect(app.screen).toContainText(SOLD_VIN)
  // The two smaller expenses make up the car costs of the list: 820.00 + 4,380.00 = 5,200.00. The
  // third is the purchase price.
  await expect(rows(app)).toHaveText([/-820\.00/, /-4,380\.00/, /购车款.*-172,300\.00/])
  await tapTo(app, rowWith(app, '购车款'), ENTRY)
  await expect(app.row('VIN码')).toContainText(SOLD_VIN)
  // The field may show the amount with or without the thousands separator.
  await expect(input(app, '金额')).toHaveValue(/^172,?300/)

  await backOver(app, PROFIT, ORDERS)
  // The search has outlived two deeper screens: still one row, not the whole month.
  await expect(rows(app)).toHaveCount(1)
  await backTo(app, DASHBOARD)
  await expect(period(bought)).toBeVisible()
  // The figure must equal the total of the list it led to, for the month that was picked at the
  // start.
  await expect(dashboardFigure(app, '总采购数')).toHaveText(new RegExp(`总采购数\\s*${count}\\s*辆`))
})
