/*
 * Checks what screens show when a change succeeds but the query that refreshes them fails. In most
 * tests refuseAfter is armed before the tap that saves, lies idle until the saving request goes
 * out, then answers the refresh with an error. The function it gives back is awaited before the
 * assertions, so that they look at the screen after the failure. The list test scripts its
 * failures request by request instead.
 */
import { BATCH } from '../../sample/payments/batchSeeds'
import { expect, test, type App } from '../support/app'
import { backTo, exactTab, input, pick, rows, success, tapTo, turn } from '../support/steps'
import { DETAIL as CAR_DETAIL, more } from './carChanges/steps'

// A change is saved, and the reload that follows is refused once.

const BUSY = '查询繁忙'

/** Refuses the first requests to an endpoint that follow one to `cause`. Gives the wait for the last refusal. */
async function refuseAfter(app: App, cause: string, endpoint: string, times = 1) {
  // Latches on the first request whose URL contains the cause, so queries made earlier, such as a
  // screen's first load, go through untouched.
  let isSaved = false
  app.page.on('request', (request) => (isSaved ||= request.url().includes(cause)))
  // While isSaved is false, the && stops before times--, so no refusal is used up. With times = 2,
  // the next two queries count 2 to 1 and 1 to 0 and are refused; a third counts 0 to -1 and falls
  // back to the handlers registered before this one.
  await app.page.route(`**${endpoint}`, (route) =>
    isSaved && times-- > 0 ? route.fulfill({ json: { code: 500, msg: BUSY } }) : route.fallback(),
  )
  return async () => {
    // Further queries push times below zero, hence a test for less than 1 and not for 0.
    await expect.poll(() => times).toBeLessThan(1)
    // Until its answer has been read.
    await app.page.waitForTimeout(200)
  }
}

test('操作成功 of a batch stays over it', async ({ app }) => {
  await app.start(`pages/paymentManagement/mergepay?ordNo=${BATCH.open}`)
  await pick(app, '付款方式', '人工付款')
  await pick(app, '人工付款方式', '现金')
  await pick(app, '款项类型', '其他')
  await pick(app, '账户名称', '门店现金')
  const batch = await refuseAfter(app, '/updSingle', '/batchPayDetails')
  await app.button('付款提交').click()
  await batch()
  await expect(app.toast).toHaveText('操作成功')
})

test('设置成功 of thresholds stays over it', async ({ app }) => {
  const item = { warningName: '库龄', warningValue: '60', warningSwitch: 'Y' }
  await app.page.route('**/homeWarning/infoQry', (route) =>
    route.fulfill({ json: success({ carWarningList: [item] }) }),
  )
  await app.start('pages/dataDoard/index')
  await exactTab(app, '预警').click()
  await expect(app.button('预警信息设置')).toBeVisible()
  await tapTo(app, '预警信息设置', 'pages/dataDoard/warnSet')
  const overview = await refuseAfter(app, '/homeWarning/infoSet', '/homeWarning/detailQuery')
  await app.reply('/homeWarning/infoSet', success(null))
  await tapTo(app, '确定', 'pages/dataDoard/index')
  await overview()
  await expect(app.toast).toHaveText('设置成功')
})

test('a list says that its rows are old until a page 1 has come, and not for a failed next page', async ({ app }) => {
  await app.start('pages/procurementPayment/payCheck/list')
  await expect(rows(app)).toHaveCount(10)
  await app.lose('/ordFeeApply/pageList')
  await app.scrollToBottom()
  await expect(app.button('加载失败，点击重试')).toBeVisible()
  await expect(app.button('重试')).toHaveCount(0)

  await app.screen.locator('.scroller').evaluate((scroller) => scroller.scrollTo(0, 0))
  await app.reply('/ordFeeApply/pageList', { code: 500, msg: BUSY })
  await app.screen.getByRole('searchbox').press('Enter')
  await expect(app.screen.getByRole('alert')).toContainText(BUSY)
  await expect(rows(app)).toHaveCount(10)
  // The first retry is lost and turns the alert into the warning about old content; the second
  // gets through and removes it.
  await app.lose('/ordFeeApply/pageList')
  await app.button('重试').click()
  await expect(app.screen.getByRole('alert')).toContainText('刷新失败，以下内容可能已过期')
  await app.button('重试').click()
  await expect(app.screen.getByRole('alert')).toHaveCount(0)
})

test("a customer's region and memo, and a car's tags, are changed from what was saved", async ({ app }) => {
  const DETAIL = 'pages/interiorClient/clientDetail'
  await app.start(`${DETAIL}?carUsrId=7002`)
  await tapTo(app, '修改资料', 'pages/interiorClient/updateClient')
  await turn(app, app.row('归属地').getByRole('button'), '浙江省', '宁波市')
  // This handler stays on the page when the variable is assigned again below. Its count is spent
  // by then, so it lets later detail queries pass.
  let refused = await refuseAfter(app, '/data/edit', '/detail/query')
  await tapTo(app, '确定', DETAIL)
  await refused()
  await tapTo(app, '修改资料', 'pages/interiorClient/updateClient')
  await expect(app.row('归属地')).toContainText('浙江省-宁波市')
  await backTo(app, DETAIL)

  const MEMO = 'pages/interiorClient/enterRemark'
  await tapTo(app, '录入备注', MEMO)
  await input(app, '备注内容').fill('首付30%')
  await tapTo(app, '确定', DETAIL)
  await tapTo(app, '编辑', MEMO)
  // This memo's reload is refused, so the text that the form shows when opened again cannot have
  // come from that answer.
  await input(app, '备注内容').fill('首付30%，周日看车')
  refused = await refuseAfter(app, '/memo/edit', '/detail/query')
  await tapTo(app, '确定', DETAIL)
  await refused()
  await tapTo(app, '编辑', MEMO)
  await expect(input(app, '备注内容')).toHaveValue('首付30%，周日看车')

  const TAGS = 'pages/carMent/carTagSelect'
  await app.open(`${CAR_DETAIL}?carId=1`)
  await more(app, '修改车辆标签')
  await app.isOn(TAGS)
  await app.row('车辆标签').getByRole('button').first().click()
  const sheet = app.screen.getByRole('dialog')
  await sheet.getByText('质保一年').click()
  await sheet.getByRole('button', { name: /确定/ }).click()
  await expect(sheet).toHaveCount(0)
  // The return from the picker reloads as well.
  refused = await refuseAfter(app, '/tag/modify', '/inventoryDetailQuery', 2)
  await tapTo(app, '确定', CAR_DETAIL)
  await refused()
  await expect(app.toast).toHaveText('修改成功')
  await more(app, '修改车辆标签')
  await app.isOn(TAGS)
  await expect(app.row('车辆标签')).toContainText('等3项')
})
