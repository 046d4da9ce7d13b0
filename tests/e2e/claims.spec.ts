/*
 * Follows an applicant's claims from the list with its tabs and sums through items, invoices and
 * payments, and on to revoking or submitting again. Besides the screen it checks the requests,
 * since coming back from a claim should refresh that one row, while leaving by a page where claims
 * are made reloads the list. Arrays from app.sent are taken after the loads they should not count
 * and before the step they watch. Answers are held, lost or replaced just before the action
 * concerned, and each such order serves one request.
 */
import { CLAIM } from '../../sample/fees/seeds'
import { dueNumber } from '../../sample/world/dues'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { pickFiles } from '../support/files'
import { bodies, exactTab, OFFLINE, rows, told } from '../support/steps'

const LIST = 'pages/procurementPayment/payCheck/list'
const DETAIL = 'pages/procurementPayment/payCheck/detail'
const FORM = 'pages/procurementPayment/payCheck/addFeeApply'
const INVOICE = 'pages/procurementPayment/payCheck/addInvoice'
const PAYEE = 'pages/procurementPayment/components/carFeeHost/collPersonDetail'
const ITEM = 'pages/feeApplyMent/feeItemDetail'
const PAYMENT = 'pages/feeApplyMent/payDetail'
const PAID_ITEMS = 'pages/feeApplyMent/feeDetail'

const rowOf = (app: App, batchNo: string) => rows(app).filter({ hasText: batchNo })
const text = (app: App, words: string) => app.screen.getByText(words, { exact: true })
const subOrderOf = (batchNo: string) => `${dueNumber('fee', 'out', batchNo)}-1`

/**
 * Waiting for the batch number means the claim's own answer is in, so a fault armed afterwards
 * cannot hit this load.
 */
async function openClaim(app: App, batchNo: string) {
  await rowOf(app, batchNo).click()
  await app.isOn(DETAIL)
  await expect(app.row('申请编号')).toContainText(batchNo)
}

/**
 * Uses the page's own back button and waits for the route alone; a refresh that starts on return
 * may still be running.
 */
async function backTo(app: App, route: string) {
  await app.button('返回').click()
  await app.isOn(route)
}

test('from the workbench: four pages over a lost connection, five tabs with their sums, a search', async ({ app }) => {
  await app.start()
  const [pages, sums] = [app.sent('/ordFeeApply/pageList'), app.sent('/qryFeeApplySumInfo')]
  await app.button('费用管理').click()
  await app.isOn(LIST)
  await expect(rows(app)).toHaveCount(10)
  await expect(app.row('合计')).toContainText('总金额:5.45万元')
  // A row's text joins its cells without blanks, hence the digits directly before the next label.
  await expect(rows(app).first()).toContainText(/车辆数量: 2费用数量: 3¥2,236.50.*当前节点审核人: 周启航/)
  await expect(rowOf(app, CLAIM.paidByHand)).not.toContainText(/数量|审核人/)

  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(20)
  await expect(app.button('联系客服')).toHaveClass(/tucked/)
  // The third page is lost and asked for again by the retry button, which explains the two entries
  // for page 3 in the list below.
  await app.lose('/ordFeeApply/pageList')
  await app.scrollToBottom()
  await app.button('加载失败，点击重试').click()
  await expect(rows(app)).toHaveCount(30)
  await app.scrollToBottom()
  // Three full pages and three more rows.
  await expect(rows(app)).toHaveCount(33)
  await expect(text(app, '没有更多了')).toBeVisible()

  await exactTab(app, '元').click()
  // The same sum as before, since 54476.85 divided by 10000 rounds to 5.45. Changing the unit is
  // done in the page and sends no further request.
  await expect(app.row('合计')).toContainText('总金额:54476.85元')
  const query = { category: '', ordTaskType: '90', vinNoOrdNoOrCarBrand: '' }
  expect(bodies(pages)).toEqual(['1', '2', '3', '3', '4'].map((pageNum) => ({ ...query, pageNum, pageSize: '10' })))
  // The sum is asked once for all pages. It takes its page values as numbers, the list takes them
  // as strings.
  expect(bodies(sums)).toEqual([{ ...query, pageNum: 1, pageSize: 10 }])

  // The four tabs divide up the first one: 8 + 7 + 10 + 8 = 33 claims, and their sums add up to
  // 54476.85.
  for (const [name, category, count, total] of [
    ['审核中', 'P', 8, '审核中总额:28884.70元'],
    ['待打款', 'TO_PAY', 7, '待打款总额:8399.00元'],
    ['打款成功', 'S', 10, '已打款总额:9953.25元'],
    ['拒绝/取消', 'REFUSE', 8, '拒绝/取消总额:7239.90元'],
  ] as const) {
    await exactTab(app, name).click()
    await expect(app.row('合计')).toContainText(total)
    await expect(text(app, `共找到${count}个`)).toBeVisible()
    await expect(rows(app)).toHaveCount(count)
    // A new tab starts at page 1 again, however far the last one was scrolled.
    expect(bodies(pages).at(-1)).toMatchObject({ category, pageNum: '1' })
  }

  await app.screen.getByPlaceholder('品牌车型/车架号后六位/车牌号码/备注项').fill('046718')
  await app.page.keyboard.press('Enter')
  // The search runs within the open tab, which is still 拒绝/取消. The first tab then finds a second
  // claim with the same words, so the search text outlives a change of tab.
  await expect(rows(app)).toHaveText([/精洗美容费已取消/])
  await exactTab(app, '全部').click()
  await expect(rows(app)).toHaveCount(2)
  expect(bodies(sums).at(-1)).toEqual({ ...query, vinNoOrdNoOrCarBrand: '046718', pageNum: 1, pageSize: 10 })
})

test('a tab that is left before its answers shows neither its rows nor its sum', async ({ app }) => {
  await app.start(LIST)
  await expect(app.row('合计')).toContainText('5.45')
  // Both answers for the tab about to be left are held back; the next tab's requests pass freely.
  const late = [await app.hold('/ordFeeApply/pageList'), await app.hold('/qryFeeApplySumInfo')]
  await exactTab(app, '打款成功').click()
  // The rows and the sum of the former tab go at once, so nobody reads them under the new name.
  await expect(rows(app)).toHaveCount(0)
  await expect(app.row('合计')).toContainText('已打款总额:--')

  await exactTab(app, '待打款').click()
  await expect(rows(app)).toHaveCount(7)
  // The late answers arrive while another tab is open. Ten rows or the other sum would show that
  // they were taken over; 8399.00 is shown as 0.84.
  await Promise.all(late.map((release) => release()))
  await expect(rows(app)).toHaveCount(7)
  await expect(app.row('合计')).toContainText('待打款总额:0.84万元')
})

test('a claim is read down to an invoice and revoked once; only its row changes', async ({ app }) => {
  const { ordTaskId, procInsId } = taskKeys('90', CLAIM.twoCars)
  await app.start(LIST)
  await expect(rows(app)).toHaveCount(10)
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(20)
  // Texts of both loaded pages, to prove later that the other rows were left alone.
  const before = await rows(app).allTextContents()
  const [details, invoices] = [app.sent('/ordFeeApply/detail'), app.sent('/qryInvoice/detail')]
  const [pages, sums] = [app.sent('/ordFeeApply/pageList'), app.sent('/qryFeeApplySumInfo')]

  await openClaim(app, CLAIM.twoCars)
  await expect(app.row('费用金额')).toContainText('2,236.50')
  await expect(app.row('费用项2：精洗美容费')).toContainText('280.50')
  await expect(app.row('费用项：拖车物流费')).toContainText('600.00')
  await app.row('付款状态').click()
  // Without a payment the row answers with a message and the page stays.
  await told(app, '暂无付款信息')
  await app.row('收款人信息').click()
  await app.isOn(PAYEE)
  await expect(app.row('收款银行卡号')).toContainText('6299990062460628')
  await backTo(app, DETAIL)

  // The tile opens its files, the rest of the row the item.
  await app.row('费用项凭据').getByRole('button').click()
  await expect(text(app, '文件列表(2)')).toBeVisible()
  await app.button('关闭').click()
  await app.row('费用项1：钣金喷漆费').click()
  await app.isOn(ITEM)
  await expect(app.row('付款类型')).toContainText('车辆整备付款')
  await expect(app.row('费用项凭据')).toContainText('文件(2)')
  await app.button(/FP00000001/).click()
  await app.isOn(INVOICE)
  await app.button('展开明细').click()
  await expect(app.row('开票日期')).toContainText('2025-05-12')
  await expect(app.row('项目明细')).toContainText('漆面修复')
  expect(bodies(invoices)).toEqual([{ applyNo: 'FP00000001' }])
  await backTo(app, ITEM)
  await backTo(app, DETAIL)

  const revokes = app.sent('/revokeFlow')
  await app.button('撤销申请').click()
  await expect(app.dialog).toContainText('确定要撤销该笔费用申请吗？')
  await app.answer('取消')
  // The first confirmed revocation gets lost and the claim must stay revocable.
  await app.lose('/revokeFlow')
  await app.button('撤销申请').click()
  await app.answer('确定')
  await told(app, OFFLINE)
  await app.button('撤销申请').click()
  // Two quick taps on the confirmation may send one request.
  await app.doubleTap(app.dialog.getByRole('button', { name: '确定' }))
  await expect(app.row('审核状态')).toContainText('审核撤销')
  await expect(app.button('重新提交')).toBeVisible()
  await expect(app.button('撤销申请')).toHaveCount(0)
  const revoke = { instanceId: procInsId, ordTaskId }
  // The lost request and the one that went through. The cancelled question has sent none.
  expect(bodies(revokes)).toEqual([revoke, revoke])
  // How often the claim is loaded is left open, but each load must ask by ordTaskId alone.
  expect(bodies(details)).toEqual(details.map(() => ({ ordTaskId })))

  await backTo(app, LIST)
  await expect(rows(app).first()).toContainText(new RegExp(`已取消.*${CLAIM.twoCars}`))
  // The first row is the revoked claim. The comparison also covers the number of rows, so the
  // second page must still be there.
  expect((await rows(app).allTextContents()).slice(1)).toEqual(before.slice(1))
  // The refresh of a single row is a search of the list for its batch number.
  expect(bodies(pages)).toContainEqual({
    pageNum: '1',
    pageSize: '10',
    ordTaskType: '90',
    taskBatchNo: CLAIM.twoCars,
  })
  // Once, for the revocation that was lost.
  expect([pages.length, sums.length]).toEqual([3, 1])
})

test('a failed refresh of a row is tried again, but after 发起申请 or 草稿箱 all is reloaded', async ({ app }) => {
  await app.start(LIST)
  await expect(rows(app)).toHaveCount(10)
  const pages = app.sent('/ordFeeApply/pageList')
  // Turns each request into a word: the batch number for the refresh of a row, or the page for a
  // load of the list.
  const asked = () => bodies(pages).map((query) => query.taskBatchNo ?? `page ${query.pageNum}`)
  async function failToRefresh() {
    await openClaim(app, CLAIM.daily)
    // Armed after the claim has loaded, so that it hits the refresh caused by going back.
    await app.lose('/ordFeeApply/pageList')
    await backTo(app, LIST)
    await told(app, OFFLINE)
  }

  await failToRefresh()
  await app.open(ITEM)
  await backTo(app, LIST)
  // The failed refresh is remembered, and the next return to the list asks for the same row again.
  await expect.poll(asked).toEqual([CLAIM.daily, CLAIM.daily])

  for (const [button, route] of [
    ['发起申请', 'pages/procurementPayment/payCheck/index'],
    ['草稿箱', 'pages/draftsPages/draftList'],
  ] as const) {
    // Empties the array in place, because app.sent goes on writing to this very one.
    pages.length = 0
    await failToRefresh()
    await app.button(button).click()
    await app.isOn(route)
    await backTo(app, LIST)
    // A reload from page 1 covers the row that had failed too, so its batch number is not asked a
    // second time.
    await expect.poll(asked).toEqual([CLAIM.daily, 'page 1'])
  }
})

test('a row far down is refreshed where it stands, also when a late answer crosses the next visit', async ({ app }) => {
  await app.start(LIST)
  await expect(rows(app)).toHaveCount(10)
  await app.scrollToBottom()
  await openClaim(app, CLAIM.onSecondPage)
  // The refresh of the first visit is held until the claim is open again. Its answer still shows
  // the claim as it was before the revocation, and it must not stop or overwrite the next refresh.
  const release = await app.hold('/ordFeeApply/pageList')
  await backTo(app, LIST)
  await openClaim(app, CLAIM.onSecondPage)
  await release()

  await app.button('撤销申请').click()
  await app.answer('确定')
  await expect(app.button('重新提交')).toBeVisible()
  await backTo(app, LIST)
  // The thirteenth row is the third of the second page, so the row has kept its place.
  await expect(rows(app).nth(12)).toContainText('已取消')
  // The list must not jump to the top for the refresh of one row.
  await expect(rowOf(app, CLAIM.onSecondPage)).toBeInViewport()
})

test('a refused claim opens its previous batch above itself, and is submitted again', async ({ app }) => {
  await app.start(LIST)
  const details = app.sent('/ordFeeApply/detail')
  await openClaim(app, CLAIM.refusedAgain)
  await expect(app.row('本次拒绝原因')).toContainText('发票金额与申请金额不一致')
  // Collapsed here to see whether this claim keeps its state while another one lies on top of it.
  await app.button('收起更多费用信息').click()
  await app.row('上次拒绝原因').click()
  // Both claims share one route, so only the batch number tells when the previous one is shown.
  await expect(app.row('申请编号')).toContainText(CLAIM.previousBatch)
  await app.isOn(DETAIL)
  // The refused claim knows its predecessor by batch number and not by task id.
  expect(bodies(details).at(-1)).toEqual({ feeBatchNo: CLAIM.previousBatch })
  await expect(text(app, '发票未上传')).toBeVisible()
  await expect(app.button('重新提交')).toHaveCount(0)
  await app.row('审核状态').click()
  await told(app, '暂无审核信息')

  await backTo(app, DETAIL)
  // The lower page has stayed as it was left, collapsed and with the payee hidden.
  await expect(app.button('展开更多费用信息')).toBeVisible()
  await expect(app.row('收款人信息')).toHaveCount(0)
  await app.row('审核状态').click()
  await app.isOn('pages/purcSellAudit/checkflow')
  await backTo(app, DETAIL)
  await backTo(app, LIST)

  await openClaim(app, CLAIM.refusedAgain)
  const sums = app.sent('/qryFeeApplySumInfo')
  await app.button('重新提交').click()
  await app.isOn(FORM)
  // The button shows that the form has loaded; before that, going back might not ask.
  await expect(app.button('提交')).toBeVisible()
  await app.button('返回').click()
  await app.answer('离开')
  // Leaving the form skips the claim it was opened from and lands on the list.
  await app.isOn(LIST)
  // One request for the sum marks a full reload, which also brings the list back to its top.
  await expect.poll(() => sums.length).toBe(1)
  await expect(rows(app).first()).toBeInViewport()
})

test('a claim opened by its batch number is revoked and reloaded with its own ids', async ({ app }) => {
  const { ordTaskId, procInsId } = taskKeys('90', CLAIM.daily)
  const [details, revokes] = [app.sent('/ordFeeApply/detail'), app.sent('/revokeFlow')]
  await app.start(`${DETAIL}?batchNo=${CLAIM.daily}`)
  await app.button('撤销申请').click()
  await app.answer('确定')
  await expect(app.button('重新提交')).toBeVisible()
  // The link brings just a batch number, so both ids must come from the loaded claim.
  expect(bodies(revokes)).toEqual([{ instanceId: procInsId, ordTaskId }])
  const byBatch = { feeBatchNo: CLAIM.daily }
  // The last load, after the revocation, asks by the claim's own task id and no longer by the
  // batch.
  expect(bodies(details)).toEqual([byBatch, byBatch, { ordTaskId }])
})

test('a paid claim leads to its payment and the receipt, and stays readable without a connection', async ({ app }) => {
  const ordNo = subOrderOf(CLAIM.paidByEAccount)
  await app.start(LIST)
  await openClaim(app, CLAIM.paidByEAccount)
  await app.row('付款状态').click()
  await app.isOn(PAYMENT)
  await expect(app.row('付款状态')).toContainText('付款成功')

  const proofs = app.sent('/payProof/download')
  await app.lose('/payProof/download')
  await app.row('电子回单').click()
  // The lost download leaves the page usable, and the double tap after it counts once, which gives
  // two requests in all.
  await told(app, OFFLINE)
  await app.doubleTap(app.row('电子回单'))
  await app.isOn('pages/agreement/index')
  await expect(app.screen.locator('canvas')).toBeVisible()
  const proof = { ordNo, payType: '03' }
  expect(bodies(proofs)).toEqual([proof, proof])

  // The payment is asked for again on return. When this fails, a retry is offered but the amount
  // already loaded stays visible.
  await app.lose(`/purchase/${ordNo}`)
  await backTo(app, PAYMENT)
  await expect(app.button('重试')).toBeVisible()
  await expect(app.row('付款金额')).toContainText('1,356.00')

  const items = app.sent('/feeItem/listQuery')
  await app.open(`${PAID_ITEMS}?ordNo=${ordNo}&jrnType=05`)
  await expect(app.row('付款类型')).toContainText('车辆整备付款')
  await expect(app.row('付款依据')).toContainText('文件(1)')
  // The jrnType of the link is not passed on; the items are asked for by number alone.
  expect(bodies(items)).toEqual([{ subOrdNo: ordNo }])
})

test('invoices: a refused file is replaced, and a failed check is asked again unless stored', async ({ app }) => {
  const failure = app.screen.getByRole('alert')
  const remove = app.row('上传发票信息').getByRole('button', { name: '删除' })
  async function upload(name: string) {
    await app.button('添加图片').click()
    await pickFiles(app.button('相册选择'), `sample/pictures/${name}.webp`)
  }
  const readings = app.sent('/feeOcr/invoice')
  await app.start(`${INVOICE}?type=addInvoice`)

  await upload('invoice-blurred')
  await told(app, '未能识别该发票')
  // A picture that cannot be read is reported in passing. The lasting alert is for invoices that
  // were read and then failed the check.
  await expect(failure).toHaveCount(0)
  await remove.click()
  await upload('invoice-used')
  await expect(failure).toHaveText('发票校验失败该发票已录入，请勿重复上传')
  // An invoice already on record cannot be confirmed, only removed and replaced.
  await expect(app.button('确认')).toHaveCount(0)
  await remove.click()
  await upload('invoice')
  await expect(app.row('价税合计')).toContainText('1356.00')
  await expect(failure).toHaveCount(0)
  await expect(app.button('发票校验')).toHaveCount(0)
  // The dot after the name keeps the two earlier uploads, whose names go on with a hyphen, from
  // matching.
  expect(bodies(readings).at(-1)).toEqual({ filePath: expect.stringMatching(/^uploads\/.*\/invoice\./) })
  await app.button('确认').click()
  await app.isOn('pages/work/index')

  const checks = app.sent('/invoice/check')
  await app.open(INVOICE)
  await upload('invoice-today')
  await expect(failure).toContainText('发票可能为假发票')
  // This failure differs from the one above: the invoice may still be confirmed, or checked once
  // more.
  await expect(app.button('确认')).toBeVisible()
  await app.doubleTap(app.button('发票校验'))
  await expect(app.row('发票校验')).toContainText('校验成功')
  await expect(failure).toHaveCount(0)
  await expect(app.button('发票校验')).toHaveCount(0)
  // A single check for the two taps, asked by the number the invoice got when it was read.
  expect(bodies(checks)).toEqual([{ applyNo: 'FP00000007' }])

  await app.open(`${INVOICE}?applyNo=FP00000003`)
  await expect(failure).toContainText('发票可能为假发票')
  // A stored invoice shows the same failure but can be neither checked nor confirmed again.
  await expect(app.button(/^(发票校验|确认)$/)).toHaveCount(0)
})

test('answers of nulls and bare links show blanks', async ({ app }) => {
  // Builds an object in which each of the named keys is present and null, as in nulls('a b')
  // giving a and b.
  const nulls = (keys: string) => Object.fromEntries(keys.split(' ').map((key) => [key, null]))
  const item = nulls('feeName feeAmount qeltFileRespVo qeltFileRespVos vinNo payApplyRemarks')
  const invoice = nulls('applyNo invoiceCheckStatus qeltFileRespVos ocrInvoiceInfoRspVo uploadUserName')
  const claim = {
    ...nulls('taskBatchNo feeTyp feeAmount carAssessResult payStatus applyFileRespVos'),
    feeApplyInfoList: [nulls('carBrand vinNo expFeeItemVos'), { expFeeItemVos: [item] }],
    feeInvoiceInfoVos: [invoice],
  }
  const row = nulls('taskBatchNo feeNmStr carBrand carPicUrlList taskBatchAmt createTime feeStatus')
  await app.start()

  // The first five links get an answer of nulls. The others have no parameters and no prepared
  // answer, so endpoint is undefined for them and the page has to cope by itself.
  for (const [link, shows, endpoint, data] of [
    [LIST, '申请时间:', '/ordFeeApply/pageList', { content: [row], totalElements: null }],
    [DETAIL, '费用项：', '/ordFeeApply/detail', claim],
    [`${INVOICE}?applyNo=1`, '上传人', '/qryInvoice/detail', invoice],
    [`${PAYMENT}?ordNo=1`, '付款信息', '/purchase/1', nulls('paySts payAmount createDate')],
    [`${PAID_ITEMS}?ordNo=1`, '其他费用付款', '/feeItem/listQuery', [item]],
    [DETAIL, '费用申请不存在'],
    [PAYMENT, '缺少必要的参数'],
    [PAID_ITEMS, '付款单不存在'],
    [ITEM, '发票未上传'],
    [PAYEE, '暂无收款人'],
  ] as const) {
    if (endpoint) await app.reply(endpoint, { code: '000000', data })
    await app.open(link)
    // The expected words come first, since an empty page would pass the check for null, undefined
    // and NaN.
    await expect(app.screen).toContainText(shows)
    await expect(app.screen).not.toContainText(/null|undefined|NaN/)
  }
})
