/*
 * Opens reviews in the shared host page and checks what their panels show and what a decision
 * sends. Tests reach a review from the list of tasks or by a link whose flow task id is derived
 * from the sample data, then go on with tapTo and backTo, naming the route they expect after each
 * step. Requests are recorded by endpoint before the action that causes them, and their bodies are
 * compared afterwards. A table of review types, grouped in families, yields one test per family;
 * the other tests cover contracts, late or failed sums, the pages of a batch sale, and the records
 * that panels link to.
 */
import type { Locator } from '@playwright/test'
import { BATCH, PRESALE } from '../../sample/presale/numbers'
import { CAR, type CarName } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { backTo, bar, bodies, bodyOf, exactRegion, rows, showGroup, tapTo } from '../support/steps'

const LIST = 'pages/procurementPayment/list'
const HOST = 'pages/procurementPayment/index'
const OPINION = 'pages/feeApplyMent/feeCheck'
const CONTRACT = 'pages/agreement/index'
const FORM = 'pages/fromH5/index'
const PAYEES = 'pages/procurementPayment/components/carFeeHost/collPersonDetail'
const FEES = '/mng/ordFee/list'

/**
 * The flow task id is computed from the kind and the business number, so no id is copied into a
 * test. linkOn does the same for a car of the sample lot and uses its order number as the business
 * number.
 */
const linkTo = (kind: string, bizNo: string) => `${HOST}?flowTaskId=${taskKeys(kind, bizNo).flowTaskId}`
const linkOn = (kind: string, car: CarName) => linkTo(kind, CAR[car].carOrderNo)

/** Its text, with what its inputs hold. */
const valuesIn = (part: Locator) =>
  part.evaluate((element) => {
    // textContent doesn't hold what is currently in an input or a textarea, so those values are
    // read as properties and appended, in document order. The result is a single string, and it is
    // read once, without waiting: callers whose page may still be loading have to poll.
    const inputs = [...element.querySelectorAll<HTMLInputElement>('input, textarea')]
    return [element.textContent, ...inputs.map(({ value }) => value)].join(' ')
  })

/**
 * Needs the review open in the host. The first tap leads to the opinion page, the second confirms
 * there and returns to the host. The array with one pattern demands that the bar holds exactly one
 * element, ending in 详情, so the buttons for deciding must be gone.
 */
async function pass(app: App) {
  await tapTo(app, '通过', OPINION)
  await tapTo(app, '确定', HOST)
  await expect(bar(app)).toHaveText([/详情$/])
}

const [APPLICANT, PURCHASER, SALESPERSON] = ['联系发起人', '联系采购员', '联系销售员']

// The first type of each family is decided.
const families: [title: string, contact: string | undefined, label: string, value: string | RegExp][][] = [
  [
    ['寄售合同变更审核', PURCHASER, '原采购合同价（元）', '29300.00'],
    ['采购合同审核', PURCHASER, '交强险', '否'],
  ],
  [['集采补充协议审核', APPLICANT, '签约方式', /电子签约|线下签约/]],
  [['库存状态变更审核', APPLICANT, '交易方', '岫禾澜舟']],
  [
    ['车辆复检审核', undefined, '车辆标签', /一手车\s*准新车/],
    ['采购备注变更审核', APPLICANT, '发起人', '沈若溪'],
    ['销售备注变更审核', APPLICANT, '发起人', '沈若溪'],
    ['整备单审核', APPLICANT, '整备状态', '整备中'],
    ['快捷收款退款审核', APPLICANT, '本次退款金额', /\d/],
  ],
  [
    ['临时合伙审核', APPLICANT, '打款方式', '我方统一打款'],
    ['合伙结算审核', APPLICANT, '支出', '110,000.00'],
    ['合伙结算付款审核', APPLICANT, '付款类型', '其他费用付款'],
    ['预售签约审核', APPLICANT, '预估售价', '235,000.00'],
    ['合伙签约审核', APPLICANT, '签约方式', '电子签约'],
  ],
  [
    ['取消销售审核', SALESPERSON, '购车人类型', '个人'],
    ['取消采购审核', PURCHASER, '车辆类别', '二手车'],
    ['取消预售审核', APPLICANT, '预估售价', '96500.00'],
  ],
  [['批量销售审核', SALESPERSON, '售价', '552,539.67']],
]

// One test per family, titled with the names of its members. A family needs at least one entry,
// since its first title is taken as the type to decide.
for (const family of families) {
  const [decided] = family[0]!
  test(`${family.map(([title]) => title).join(', ')}: read from the list, and the first is passed`, async ({ app }) => {
    await app.start(LIST)
    // Holds the title of the group shown last, which showGroup gets as its third argument. It is
    // undefined on the first round, when this test hasn't chosen a group yet.
    let group: string | undefined
    // Goes from the last entry to the first, so that the type to decide comes at the end. In the
    // first family 采购合同审核 is opened and left, then 寄售合同变更审核 is passed. In any other order the list
    // would stay on its finished tab while further types still had to be found.
    for (const [title, contact, label, value] of family.toReversed()) {
      await showGroup(app, title, group)
      group = title
      // Read before the tap, while the row is on the screen: after the decision this number is the
      // way to find the same record again. A first row without RW and digits makes exec return
      // null, and the test fails here.
      const number = /RW\d+/.exec(await rows(app).first().innerText())![0]
      await tapTo(app, rows(app).first(), HOST)
      await expect(app.title).toHaveText(title)
      await expect(app.row(label)).toContainText(value)
      // An empty array demands that no element of the bar mentions 联系, as with 车辆复检审核. Otherwise
      // there must be exactly one, with the text of the expected contact.
      await expect(bar(app).filter({ hasText: '联系' })).toHaveText(contact ? [contact] : [])
      if (title === decided) await pass(app)
      await backTo(app, LIST)
      if (title !== decided) continue
      await app.screen.getByRole('tab', { name: '已完成' }).click()
      await expect(rows(app).filter({ hasText: number })).toContainText('审核通过')
    }
  })
}

test('a hand-over opens by a link; a contract opens once, and one without an address says so', async ({ app }) => {
  const { ordTaskId, flowTaskId } = taskKeys('120', CAR.sellOutInReview.carOrderNo)
  // Recorded from before the start, because the detail is asked for as the page opens. The
  // comparison below also fails on a second request.
  const details = app.sent('/carHandConfAudit/detail')
  await app.start(linkOn('120', 'sellOutInReview'))
  await expect(app.title).toHaveText('车辆交接确认单审核')
  await expect(app.button(APPLICANT)).toBeVisible()
  expect(bodies(details)).toEqual([{ ordTaskId, flowTaskId }])

  const contracts = app.row('合同信息').getByRole('button')
  // The last contract has no address: the tap must give a message and leave the host open. The
  // first one has an address and is tapped twice in quick succession; that a single step back
  // reaches the host shows that its page was opened once.
  await contracts.last().click()
  await expect(app.toast).toHaveText('暂无合同')
  await app.doubleTap(contracts.first())
  await app.isOn(CONTRACT)
  await expect(app.screen.locator('canvas').first()).toBeVisible()
  await backTo(app, HOST)
})

test('an agreement on a purchase opens in the host from both lists, and is passed there', async ({ app }) => {
  await app.start(LIST)
  // A locator is looked up when it is used, so it can be defined before its group is shown.
  const agreement = rows(app).filter({ hasText: '过户期限延长十五日' })
  await showGroup(app, '车辆采购审核')
  // Takes letters as well as digits after RW, so that a number with a letter in it isn't cut
  // short. The whole number identifies the row in the purchase list, and again under 已完成.
  const number = /RW\w+/.exec(await agreement.innerText())![0]
  await tapTo(app, agreement, HOST)
  await expect(app.screen.getByRole('heading', { level: 2 })).toHaveText(['基本信息', '合同信息'])

  await app.open('pages/purcSellAudit/list?type=purc')
  await tapTo(app, rows(app).filter({ hasText: number }), HOST)
  await expect(app.button(APPLICANT)).toBeVisible()
  await app.doubleTap(app.row('合同名称'))
  await app.isOn(CONTRACT)
  await backTo(app, HOST)
  await pass(app)
  await backTo(app, 'pages/purcSellAudit/list')
  await app.screen.getByText('已完成', { exact: true }).click()
  await expect(rows(app).filter({ hasText: number })).toContainText('审核通过')

  await app.open(linkOn('430Y', 'affiliated'))
  await expect(app.row('修改后采购价(元)')).toContainText('21,700.50')
})

test('a link that names an agreement to the purchase screen ends in the host', async ({ app }) => {
  const { flowTaskId } = taskKeys('70Y', CAR.buyInToSubmit.carOrderNo)
  await app.start()
  // Changes the hash of the running page, which doesn't reload it, so the app itself has to handle
  // the new route. The link names the purchase screen, yet the host must open.
  await app.page.evaluate((hash) => (location.hash = hash), `/pages/purcSellAudit/purcDetail?flowTaskId=${flowTaskId}`)
  await app.isOn(HOST)
  await expect(app.row('合同名称')).toContainText('采购合同补充协议')
  // Back leads from the host to the work page, not to the purchase screen that the link named.
  await backTo(app, 'pages/work/index')
})

test('a settlement that comes late gets its sums; after a failure a pull-down brings them', async ({ app }) => {
  const asked = app.sent(FEES)
  // Keeps back the answer with the detail until release is called, so that the page is already
  // open and waiting when the settlement comes.
  const release = await app.hold('/copartnerSettleApplyAudit/detail')
  // Has to precede the start, so that timers set by the app run on this clock. The later jump of
  // 3000 ms then passes without real waiting.
  await app.page.clock.install()
  await app.start(linkOn('320', 'soldWithTradeIn'))
  await expect(app.title).toHaveText('合伙结算审核')
  await app.page.clock.fastForward(3000)
  await release()
  await expect(app.row('收入')).toContainText('134,604.90')
  // One request in all: waiting for the late detail must not lead to an earlier one without the
  // car's order number, nor to a repeated one.
  expect(bodies(asked)).toEqual([{ carOrderNo: CAR.soldWithTradeIn.carOrderNo, pageNum: '1', pageSize: '1000' }])
  await app.row('收入').click()
  await expect(exactRegion(app, '收支明细').getByRole('group')).toHaveCount(2 + 12)

  await tapTo(app, app.row('收款人信息').first(), PAYEES)
  await expect(app.screen.getByText('丁雨薇')).toBeVisible()
  await app.enter(PAYEES, [])
  await expect(app.screen.getByText('暂无收款人')).toBeVisible()
  await backTo(app, PAYEES)
  // Set while the payees are still open, because the return to the host asks for the fees again.
  // It spoils one request, so the pull-down below succeeds without anything being reset.
  await app.lose(FEES)
  await backTo(app, HOST)
  await expect(exactRegion(app, '收支明细')).toContainText('加载失败')
  // No digit may be left: an old sum beside the failure message could be taken for a current one.
  await expect(exactRegion(app, '收支明细')).not.toContainText(/\d/)
  // The page may have been scrolled by now, and a pull-down has to begin at the top.
  await app.screen.locator('.scroller').evaluate((scroller) => scroller.scrollTo(0, 0))
  await app.pullDown()
  await expect(app.row('支出')).toContainText('110,000.00')
})

test('a batch sale is returned, never rejected; it hands on its cars and its buyer', async ({ app, context }) => {
  // Without these permissions the page couldn't read the clipboard back for the comparison below.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.start(linkTo('450', BATCH.inReview))
  await expect(app.row('车辆信息')).toContainText('共3辆 - 552,539.67')
  // The array fixes the number and the order of the buttons, so an additional one for rejecting
  // would fail here.
  await expect(bar(app)).toHaveText(['审核详情', SALESPERSON, '回退', '通过', '更多'])
  await app.row('批量出售编号').getByRole('button', { name: '复制' }).click()
  await expect(app.toast).toHaveText('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(BATCH.inReview)
  // The copy button sits in the same row as the number that opens the batch. Copying must not open
  // it as well.
  await app.isOn(HOST)

  await tapTo(app, app.row('批量出售编号').getByText(BATCH.inReview), 'pages/carBatchSale/orderOfBatchDetail')
  await expect(app.screen).toContainText('共3辆 - 552,539.67')
  await backTo(app, HOST)
  await tapTo(app, app.row('车辆信息'), 'pages/carBatchSale/carInfoList')
  await expect(app.row('品牌车型')).toHaveCount(3)
  await backTo(app, HOST)
  await tapTo(app, app.row('买方信息'), 'pages/carBatchSale/detailInfo')
  await expect.poll(() => valuesIn(app.screen)).toContain('临澜市望舟汽车贸易有限公司')
  await backTo(app, HOST)
  await tapTo(app, app.row('全款电子合同预览'), CONTRACT)
  await backTo(app, HOST)

  const decisions = app.sent('/activity/purcAudit')
  await tapTo(app, '回退', OPINION)
  await tapTo(app, '确定', HOST)
  expect(bodyOf(decisions[0])).toMatchObject({
    auditFlag: 'BACK',
    flowTaskId: taskKeys('450', BATCH.inReview).flowTaskId,
  })
})

test('a sale remark shows its old values above its new ones, and nothing can be edited', async ({ app }) => {
  // Refuses one request for the form's design. The 重试 in the section of new values then gets the
  // real answer, while the rest of the panel is usable all along.
  await app.reply('/getFormId', { code: 403 })
  await app.start(linkOn('360', 'sellOutReturned'))
  await expect(app.screen.getByRole('heading', { level: 2 })).toHaveText(['基本信息', '修改前信息', '修改后信息'])
  await expect(app.button('通过')).toBeVisible()
  await exactRegion(app, '修改后信息').getByRole('button', { name: /重试/ }).click()
  // [^]* matches across line breaks too, so the pattern demands the new accessories first and the
  // new delivery remark somewhere after them.
  await expect.poll(() => valuesIn(exactRegion(app, '修改后信息'))).toMatch(/脚垫、行车记录仪[^]*送车上门/)
  expect(await valuesIn(exactRegion(app, '修改前信息'))).toContain('脚垫')
  expect(await valuesIn(exactRegion(app, '修改前信息'))).not.toMatch(/行车记录仪|送车上门/)
  // :read-write matches fields that a user could change. None may be left in either section.
  await expect(app.screen.locator(':is(input, textarea):read-write')).toHaveCount(0)
})

test('the links of the panels land on their records', async ({ app }) => {
  await app.start()
  // Each entry holds the link to a review, the element to tap there, the route that must follow
  // and a text that its page must show. The elements are locators and need not exist until they
  // are tapped.
  for (const [link, target, route, shown] of [
    [linkOn('130', 'sellOutToSubmit'), app.row('出库信息'), FORM, '魏书宁'],
    [linkTo('460', PRESALE.booked), app.row('电子合同补充字段'), FORM, '城东二手车中心A区'],
    [linkOn('230', 'soldWithTradeIn'), app.row('订单编号').getByText('查看'), 'pages/viewDetails/index', '沐川E5'],
    [
      linkOn('110', 'consignmentSettling'),
      exactRegion(app, '收款信息').getByRole('group'),
      'pages/payeeDetail/index',
      '澜江银行',
    ],
    [
      linkTo('420', 'BC20250312004'),
      app.row('集采编号').getByRole('button').first(),
      'pages/carGroupBuying/index',
      '岫禾',
    ],
  ] as const) {
    await app.open(link)
    await tapTo(app, target, route)
    await expect.poll(() => valuesIn(app.screen)).toContain(shown)
    await backTo(app, HOST)
    // The second step back leaves the host too, so that the next link starts from the work page
    // again.
    await backTo(app, 'pages/work/index')
  }

  await app.open(LIST)
  await showGroup(app, '快捷收款退款审核')
  await tapTo(app, rows(app).first(), HOST)
  const number = await app.row('原收款单号').locator('.value').innerText()
  await tapTo(app, '查看', 'pages/collectionMent/collDetail/index')
  await expect(app.screen).toContainText(number)
})
