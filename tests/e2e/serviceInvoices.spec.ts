/*
 * Follows service invoices from choosing orders through the application form to the records, where
 * an invoice can be revoked. The tests put much weight on lost requests and lost answers: they
 * count what was sent, so that one intent never ends in two applications or two revocations.
 * Recording by app.sent starts before the first step, and the order numbers expected in the bodies
 * follow from the positions ticked in the list.
 */
import { expect, test, type App } from '../support/app'
import { backTo, bodies, bodyOf, input, lastOf, rows, tapTo, told, turn } from '../support/steps'

const [ORDERS, FORM, SUCCESS, RECORDS, DETAIL, COVERED] = [
  'pages/invoiceApply/ordList/index',
  'pages/invoiceApply/invoiceAdd/index',
  'pages/invoiceApply/invoiceSuccess/index',
  'pages/invoiceApply/invoiceList/index',
  'pages/invoiceApply/invoiceDetail/index',
  'pages/invoiceApply/ordDetail/index',
] as const
/**
 * Opens the form directly for one order. The list travels as JSON inside the query, so its
 * brackets and quotes have to be encoded.
 */
const formFor = (orderNo: string) => `${FORM}?ordList=${encodeURIComponent(JSON.stringify([orderNo]))}&ordCount=1`

const order = (app: App, at: number) => app.screen.getByRole('checkbox').nth(at)
const ticked = (app: App) => app.screen.getByRole('checkbox', { checked: true })
const setCategory = (app: App, name: string) => turn(app, app.row('发票类型').getByRole('button'), name)

async function submitInVain(app: App, button = '确定') {
  // The wait has to be set up before the tap, or a request that fails at once would be missed. At
  // the end the button must no longer be busy, since callers tap it again right away.
  const failed = app.page.waitForEvent('requestfailed')
  await app.button(button).click()
  await failed
  await expect(app.button(button)).not.toHaveAttribute('aria-busy', 'true')
}

test('a refused choice stays, and another kind empties it', async ({ app }) => {
  const [pages, asked] = [app.sent('/chargeQueryPage'), app.sent('/chargeDetail')]
  await app.start(ORDERS)
  await expect(order(app, 2)).toContainText(/基础服务\s*5次\s*150元\s*临澜市岫禾澜舟汽车销售服务有限公司/)
  await order(app, 0).click()
  await order(app, 1).click()
  // Both orders are sent for a check, and the refusal comes as a message. The ticks stay, so the
  // user can correct the choice instead of starting over.
  await app.button('去开票').click()
  await expect(app.toast).toHaveText('不同类型的订单不能合并开票')
  await expect(ticked(app)).toHaveCount(2)

  await app.button('订单类型').click()
  await app.screen.getByRole('dialog').getByText('系统服务').click()
  await expect(rows(app)).toHaveCount(5)
  await app.button('去开票').click()
  await expect(app.toast).toHaveText('请选择需要开票的订单')
  // One check in all: the second tap on 去开票, with nothing ticked, is stopped before a request goes
  // out.
  expect(bodies(asked)).toEqual([{ ordList: ['FW26000900', 'FW26000899'] }])
  expect(bodies(pages)).toEqual(['', 'sys_ser_fee'].map((ordTyp) => ({ pageNum: '1', pageSize: '10', ordTyp })))
})

test('orders of two pages are invoiced once, over a lost connection', async ({ app }) => {
  const applied = app.sent('/insertInvoiceApply')
  await app.start()
  await tapTo(app, '发票管理', ORDERS)
  await order(app, 1).click()
  await app.scrollToBottom()
  // The first page brings ten orders, so position 11 exists only after scrolling. The numbers fall
  // by one per position from FW26000900, which makes position 1 FW26000899 and position 11
  // FW26000889, as expected in the application below.
  await order(app, 11).click()
  await tapTo(app, '去开票', FORM)
  await expect(app.row('发票金额')).toContainText('共计1368元')
  await expect(app.screen).toContainText('共选择2个订单进行发票开具')

  await input(app, '开户银行').fill('')
  await input(app, '备注说明(内容将会打印在发票上)').fill('十月查询费')
  await app.button('确定').click()
  await expect(app.screen.getByRole('alert')).toHaveText(['请填写开户银行', '请填写电子邮箱'])
  // Switching to the other category and back must clear the messages, which belong to an attempt
  // that is over. The typed values stay, as the remark in the application shows.
  await setCategory(app, '普通发票')
  await setCategory(app, '专用发票')
  await expect(app.screen.getByRole('alert')).toHaveCount(0)
  await input(app, '开户银行').fill('岫山商业银行')
  await input(app, '电子邮箱').fill('caiwu@example.com')

  await app.lose('/insertInvoiceApply')
  await submitInVain(app)
  // The button works again after the lost request, and two quick taps must lead to one more
  // application, not two.
  await app.doubleTap(app.button('确定'))
  await app.isOn(SUCCESS)
  const application = {
    invoiceCategory: '01',
    headType: 'C',
    compName: '临澜市岫禾澜舟汽车销售服务有限公司',
    socialCreditCode: '91990101MA5T8N072C',
    openAccName: '岫山商业银行',
    accountNo: '9902001800451266',
    detailAddress: '临澜市城东汽车城A区6号',
    compPhone: '0990-6620188',
    remarks: '十月查询费',
    invoiceAmount: 1368,
    emailAddress: 'caiwu@example.com',
    invoiceContent: '*信息技术服务*增值服务费',
    ordList: ['FW26000899', 'FW26000889'],
  }
  // Two equal bodies: the one that was lost and the one that got through.
  expect(bodies(applied)).toEqual([application, application])

  await backTo(app, ORDERS)
  await expect(order(app, 1)).toContainText('5次')
  await expect.poll(() => app.scrollToBottom().then(() => rows(app).count())).toBe(23)
  await expect(ticked(app)).toHaveCount(0)
})

test('after a lost answer the user tells his application from a colleague’s of the same amount', async ({ app }) => {
  const applied = app.sent('/insertInvoiceApply')
  await app.start(formFor('FW26000896'))
  await setCategory(app, '普通发票')
  await input(app, '银行账户').fill('')
  await input(app, '电子邮箱').fill('caiwu@example.com')
  await app.lose('/insertInvoiceApply')
  await submitInVain(app)
  expect(bodyOf(applied[0])).toMatchObject({ invoiceCategory: '00', accountNo: '', invoiceAmount: 1650 })

  // Posts an application with the same buyer and amount but another order, as a colleague would.
  // It reuses the page's headers and goes through Playwright's request context, so it doesn't
  // appear among the requests recorded in applied.
  const data = { ...bodyOf(applied[0]), ordList: ['FW26000891'] }
  const colleague = await app.page.request.post(applied[0]!.url(), { data, headers: applied[0]!.headers() })
  expect(await colleague.json()).toMatchObject({ data: { id: '5023' } })
  await app.loseAnswer('/insertInvoiceApply')
  // Set up before the tap, because the second application leaves as soon as the question is
  // answered. This time the back end gets it and only the answer is lost.
  const lost = app.page.waitForEvent('requestfailed')
  await app.button('确定').click()
  await app.answer('不是，重新提交')
  await lost

  await app.button('确定').click()
  // The application found now is the user's own, so saying yes leads to the success page without a
  // third request: the two counted below are the lost one and the one whose answer was lost.
  await app.answer('是')
  await app.isOn(SUCCESS)
  expect(applied).toHaveLength(2)
  await tapTo(app, '查看发票详情', RECORDS)
  await expect(rows(app).nth(1)).toContainText('1650')
})

test('an answer without a record leaves the form open for another try', async ({ app }) => {
  const applied = app.sent('/insertInvoiceApply')
  await app.start(formFor('FW26000900'))
  await input(app, '电子邮箱').fill('caiwu@example.com')
  // The code reports success but there is no record with it. The form must not take this for a
  // finished application.
  await app.reply('/insertInvoiceApply', { code: '000000', data: null })
  await app.button('确定').click()
  await expect(app.toast).toHaveText('未收到提交结果，请重试')
  await tapTo(app, '确定', SUCCESS)
  expect(applied).toHaveLength(2)
})

test('without its prefill, a title or a tax number no application is sent; its amount is not judged', async ({
  app,
}) => {
  const applied = app.sent('/insertInvoiceApply')
  await app.lose('/chargeDetail')
  await app.start(formFor('FW26000900'))
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('确定')).toHaveCount(0)

  // Each round fills in what the one before lacked, so the message moves on from the title to the
  // tax number and then to the e-mail address. In the last round the amount is null and draws no
  // message.
  for (const [buyer, message] of [
    [{ compName: null }, '请填写发票抬头'],
    [{ compName: '望舟' }, '请填写单位税号'],
    [{ compName: '望舟', socialCreditCode: '9199', invoiceAmount: null }, '请填写电子邮箱'],
  ] as const) {
    // Has to be set before the form opens, since the prefill is asked for on opening.
    await app.reply('/chargeDetail', { code: '000000', data: buyer })
    await app.open(formFor('FW26000900'))
    await setCategory(app, '普通发票')
    await app.button('确定').click()
    await told(app, message)
  }
  expect(applied).toHaveLength(0)
  await input(app, '电子邮箱').fill('caiwu@example.com')
  await app.button('确定').click()
  // The amount that came as null goes out as 0.
  await lastOf(applied).toMatchObject({ compName: '望舟', invoiceAmount: 0 })
})

test('an invoice that is being issued is revoked, and no other offers it', async ({ app }) => {
  const [pages, revoked] = [app.sent('/invoiceRecordList'), app.sent('/invoiceCancellation')]
  await app.start(ORDERS)
  await tapTo(app, '发票记录', RECORDS)
  await expect(rows(app)).toHaveCount(20)
  expect(bodies(pages)).toEqual([{ pageNum: '1', pageSize: '20' }])

  // The same state may be worded differently in the list and in the detail, as 失败 and 开票失败 are. In
  // neither of these two states may the invoice be revoked.
  for (const [at, onCard, inDetail] of [
    [1, '已开票', '已开票'],
    [3, '失败', '开票失败'],
  ] as const) {
    await tapTo(app, rows(app).nth(at).getByText(onCard, { exact: true }), DETAIL)
    await expect(app.row('发票状态')).toContainText(inDetail)
    await expect(app.button('撤销')).toHaveCount(0)
    await backTo(app, RECORDS)
  }

  await tapTo(app, rows(app).first(), DETAIL)
  await tapTo(app, app.row('1张发票，含3个订单').getByText('查看'), COVERED)
  await expect(rows(app)).toHaveCount(3)
  await expect(app.screen.getByRole('checkbox')).toHaveCount(0)
  await backTo(app, DETAIL)
  // Two quick taps, but a single revocation is expected in the comparison at the end.
  await app.doubleTap(app.button('撤销'))
  await app.isOn(RECORDS)
  await expect(app.toast).toHaveText('撤销成功')
  await expect(rows(app).first()).toContainText('已撤销')
  expect(bodies(revoked)).toEqual([{ applyNo: 'FP26000322' }])
})

test('after a lost answer, an invoice that is issued or revoked by now is not revoked again', async ({ app }) => {
  const [revoked, looks] = [app.sent('/invoiceCancellation'), app.sent('/invoiceRecordDetail')]
  await app.start(RECORDS)
  await tapTo(app, rows(app).first(), DETAIL)
  await app.lose('/invoiceCancellation')
  await submitInVain(app, '撤销')
  // At the start, at the tap, and for the lost answer.
  await expect.poll(() => looks.length).toBe(3)
  // The third look has to be answered before the replies below are set, or it could use up one of
  // them.
  await looks[2]!.response()
  // Two replies, because a look at the record is made when 撤销 is tapped and another one
  // afterwards. Both say that the invoice was issued in the meantime, so the tap must end in a
  // message and not in a revocation.
  for (const _ of ['at the tap', 'afterwards'])
    await app.reply('/invoiceRecordDetail', { code: '000000', data: { applyNo: 'FP26000322', invoiceStatus: '04' } })
  await app.button('撤销').click()
  await expect(app.dialog).toContainText('发票状态：开票中 → 已开票')
  await app.answer('知道了')
  await expect(app.button('撤销')).toHaveCount(0)
  await backTo(app, RECORDS)

  // Only the two replies spoke of an issued invoice; at the back end it can still be revoked. Now
  // the revocation arrives and its answer is lost, so the page has to learn the new state by
  // looking again.
  await tapTo(app, rows(app).first(), DETAIL)
  await app.loseAnswer('/invoiceCancellation')
  await app.button('撤销').click()
  await expect(app.row('发票状态')).toContainText('已撤销')
  await expect(app.button('撤销')).toHaveCount(0)
  await backTo(app, RECORDS)
  await expect(rows(app).first()).toContainText('已撤销')
  // The first attempt, which was lost, and the last one. The tap in between sent nothing.
  expect(revoked).toHaveLength(2)
})
