/*
 * Follows an order for customised contracts through its pages: the list with its filters, the form
 * with its price quote, and the detail page with payment and cancellation. As the count or the
 * dealer changes, the form asks for a quote, and the tests hold, delay or drop these answers to
 * check that the amount shown and sent belongs to the current input. Lost submissions and
 * cancellations are played through to show that an order isn't placed or cancelled twice. Requests
 * are recorded before the action that sends them and compared as whole lists.
 */
import { expect, test, type App } from '../support/app'
import { bodies, bodyOf, input, rows, tapTo } from '../support/steps'

const LIST = 'pages/contractCustom/contractList'
const FORM = 'pages/contractCustom/contractAdd'
const DETAIL = 'pages/contractCustom/contractDetail'
const WITH_FREE_COPIES = '苏州骏驰汽车销售有限公司'
const WITHOUT = '杭州砺远名车汇二手车经纪服务有限责任公司'

async function pickDealer(app: App, name: string) {
  await tapTo(app, app.row('经销商').getByRole('button'), 'pages/common/selectPages')
  await tapTo(app, app.screen.getByText(name), FORM)
}

/**
 * Leaving the field is what settles the count and asks for the quote. Tests that need a count
 * still unsettled when the button is tapped fill the field directly instead.
 */
async function enterCount(app: App, count: string) {
  await input(app, '定制份数').fill(count)
  await input(app, '定制份数').blur()
}

const amount = (app: App) => app.row('应收款金额').locator('.value')

test('the list pages, and is narrowed by status and by name', async ({ app }) => {
  const asked = app.sent('/contractApply/list')
  await app.start()
  await tapTo(app, '合同定制', LIST)
  await expect(app.screen).toContainText('共找到12个')
  await expect(rows(app).first()).toContainText(/HT26000112\s*待支付.*12份｜权益抵扣7份\s*应付款金额:\s*1,000\.00/)
  await app.scrollToBottom()
  // Twelve orders at ten a page, so the last two rows come with the second request. Each change of
  // a filter below starts again at page 1 and keeps the filters set before.
  await expect(rows(app)).toHaveCount(12)

  await app.button('工单状态').click()
  await app.screen.getByRole('dialog').getByText('待支付').click()
  await expect(rows(app)).toHaveCount(2)
  await app.screen.getByPlaceholder('请输入经销商名称关键字').fill('砺远')
  await app.page.keyboard.press('Enter')
  await expect(rows(app)).toHaveCount(1)
  expect(bodies(asked)).toEqual([
    { pageNum: '1', pageSize: '10', workOrdSts: '', compName: '' },
    { pageNum: '2', pageSize: '10', workOrdSts: '', compName: '' },
    { pageNum: '1', pageSize: '10', workOrdSts: 'TO_PAY', compName: '' },
    { pageNum: '1', pageSize: '10', workOrdSts: 'TO_PAY', compName: '砺远' },
  ])
})

test('an order is sent once, with the quote for the dealer and the count on the screen', async ({ app }) => {
  const [quotes, added] = [app.sent('/contractCharge'), app.sent('/contractApply/add')]
  await app.start(LIST)
  await tapTo(app, '新增', FORM)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择经销商')
  await enterCount(app, '10')
  await expect(app.toast).toHaveText('请先选择经销商')
  await expect(input(app, '定制份数')).toHaveValue('')

  await pickDealer(app, WITHOUT)
  await enterCount(app, '10')
  await expect(amount(app)).toHaveText('2000')
  // A new dealer alone triggers a new quote for the same count. Copies cost 200 each: ten make
  // 2000, but this dealer has 7 deducted, and 3 × 200 is 600.
  await pickDealer(app, WITH_FREE_COPIES)
  await expect(amount(app)).toHaveText('600')
  await input(app, '合同定制备注').fill('加一条过户时限')

  const answerQuote = await app.hold('/contractCharge')
  await input(app, '定制份数').fill('50')
  await expect(amount(app)).toHaveText('')
  // Tapped while the quote for 50 is on hold. The order has to wait for it and then go out once,
  // with (50 − 7) × 200 = 8600.
  await app.doubleTap(app.button('确定'))
  await expect(amount(app)).toHaveText('计算中...')
  expect(added).toHaveLength(0)
  await answerQuote()

  await app.isOn(LIST)
  await expect(app.toast).toHaveText('提交成功')
  await expect(rows(app).first()).toContainText(/50份.*8,600\.00/)
  expect(bodies(quotes)).toEqual([
    { compId: '802', customNum: 10 },
    { compId: '801', customNum: 10 },
    { compId: '801', customNum: 50 },
  ])
  expect(bodies(added)).toEqual([
    {
      compId: '801',
      compName: WITH_FREE_COPIES,
      productCode: 'PRO',
      servicePeriod: expect.stringMatching(/^\d{4}-\d\d-\d\d至\d{4}-\d\d-\d\d$/),
      freeContractNum: 5,
      customNum: 50,
      receAmount: 8600,
      deductionNum: 7,
      tempFreeDeductContracts: 5,
      permFreeDeductContracts: 2,
      permFreeContracts: 2,
      remark: '加一条过户时限',
    },
  ])
})

test('a late quote is dropped, and one that fails after the tap stops the order', async ({ app }) => {
  const added = app.sent('/contractApply/add')
  await app.start(FORM)
  await pickDealer(app, WITHOUT)
  const answerFormer = await app.hold('/contractCharge')
  const asked = app.sent('/contractCharge')
  await enterCount(app, '10')
  // Makes sure that the held quote is the one for 10 copies before 20 is entered. Its late answer
  // would otherwise be 2000 over the 4000 now shown.
  await expect.poll(() => asked.length).toBe(1)
  await enterCount(app, '20')
  await expect(amount(app)).toHaveText('4000')
  await answerFormer()
  await expect(amount(app)).toHaveText('4000')

  const lost = app.page.waitForRequest(/contractCharge/)
  let cut!: () => void
  const wasCut = new Promise<void>((done) => (cut = done))
  // Lets the quote hang until `cut` is called, then fails it. That places the failure after the
  // tap on the button, and `times` limits it to this one quote.
  await app.page.route(/contractCharge/, (route) => wasCut.then(() => route.abort()), { times: 1 })
  await input(app, '定制份数').fill('30')
  await app.button('确定').click()
  await lost
  cut()
  await expect(amount(app)).toHaveText('计算失败，点击重试')
  await expect(app.button('确定')).not.toHaveAttribute('aria-busy', 'true')
  expect(added).toHaveLength(0)

  await app.button('确定').click()
  await expect(app.toast).toHaveText('提交成功')
  // With the failure in plain view, a second tap sends the order without amounts, as empty strings
  // and not as figures left over from 20 copies.
  expect(bodyOf(added[0])).toMatchObject({ customNum: 30, receAmount: '', deductionNum: '' })
})

test('an order is sent again when it was lost, but not when only its answer was', async ({ app }) => {
  const added = app.sent('/contractApply/add')
  await app.start(LIST)
  await tapTo(app, '新增', FORM)
  // The list already holds an order of this dealer for as many copies.
  await pickDealer(app, WITHOUT)
  await enterCount(app, '3')
  // First the request itself is lost, then only its answer. The methods are taken off `app`, so
  // `call` has to give it back to them. In the second round the page asks about the order already
  // listed, which is not this one, and the answer is to send again.
  for (const [at, fail] of [app.lose, app.loseAnswer].entries()) {
    await fail.call(app, '/contractApply/add')
    await app.button('确定').click()
    if (at) await app.answer('不是，重新提交')
    await expect.poll(() => added.length).toBe(at + 1)
    await expect(app.button('确定')).not.toHaveAttribute('aria-busy', 'true')
  }
  await app.button('确定').click()
  // Two orders alike are now listed, the older one and the one whose answer was lost. Saying yes
  // sends nothing more: the list grows from 12 to 13, and two requests remain recorded.
  await expect(app.dialog).toContainText(/3份　600\.00　待支付.*3份　600\.00/s)
  await app.answer('是')
  await app.isOn(LIST)
  await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
  await expect(app.screen).toContainText('共找到13个')
  expect(added).toHaveLength(2)
})

test('an unpaid order shows what to transfer, and is cancelled once', async ({ app, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const [transfers, cancelled] = [app.sent('/payOrder'), app.sent('/cannel/contractTempl')]
  await app.start(LIST)
  // Held so that the page is seen before its order is known; until then it must not offer the menu
  // that leads to cancelling.
  const answerDetail = await app.hold('/contractApply/HT26000112')
  await app.lose('/payOrder')
  await tapTo(app, rows(app).first(), DETAIL)
  await expect(app.button('更多')).toHaveCount(0)
  await answerDetail()
  await expect(app.title).toHaveText('待支付')
  await expect(app.button('重试')).toBeVisible()
  await expect(app.row('转账金额').locator('.value')).toHaveText('--')
  await app.button('重试').click()
  await expect(app.row('转账金额')).toContainText('1,000.00')
  expect(bodyOf(transfers[1])).toEqual({ carQryOrdNo: 'HP26000112', payType: 'large' })

  for (const [label, copied] of Object.entries({ 户名: '岫禾澜舟信息科技有限公司', 账号: '9902001886026000112' })) {
    await app.row(label).getByText('复制').click()
    await expect.poll(() => app.page.evaluate(() => navigator.clipboard.readText())).toBe(copied)
  }
  const left = app.row('剩余有效期').locator('.value')
  await expect(left).toHaveText(/^26:\d+:\d+$/)
  // The present text is read first and must then change, which shows that the countdown is
  // running.
  await expect(left).not.toHaveText(await left.innerText())

  await app.button('更多').click()
  await app.doubleTap(app.button('取消'))
  await expect(app.toast).toHaveText('取消成功')
  await expect(app.title).toHaveText('已取消')
  await expect(app.screen).toContainText('合同定制已取消')
  await expect(app.screen).not.toContainText('支付信息')
  await expect(app.button(/更多|取消/)).toHaveCount(0)
  // The order number travels in the query string and the body is empty. A single entry is left
  // from the double tap.
  expect(cancelled.map((request) => [request.method(), new URL(request.url()).search, bodyOf(request)])).toEqual([
    ['POST', '?workOrdId=HT26000112', {}],
  ])
})

test('after a cancellation whose answer was lost the order is shown as cancelled', async ({ app }) => {
  const cancelled = app.sent('/cannel/contractTempl')
  await app.start(`${DETAIL}?workOrdId=HT26000112`)
  await app.loseAnswer('/cannel/contractTempl')
  await app.button('更多').click()
  await app.button('取消').click()
  // The cancellation took effect though the page got no answer, so the page has to find out the
  // state for itself, without a second cancel request.
  await expect(app.title).toHaveText('已取消')
  await expect(app.button(/更多|取消/)).toHaveCount(0)
  expect(cancelled).toHaveLength(1)
})
