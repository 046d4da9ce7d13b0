/*
 * Walks through the review of purchases and sales: from the task list or a link to the detail
 * page, on to its subpages and the decision page, and back. The detail page is reloaded on return,
 * so several tests prepare an answer or a failure first and then go back to trigger it. Decisions
 * are checked by their recorded bodies, and the buttons in the bar show what the reader may still
 * do. Locators such as `task` are looked up again at each use, which lets one of them serve
 * several lists.
 */
import { CAR, type CarName } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { backTo, bar, bodies, exactRegion, input, rows, showGroup, tapTo } from '../support/steps'

const LIST = 'pages/procurementPayment/list'
const BATCH = 'pages/procurementPayment/mergeList'
const PURCHASE = 'pages/purcSellAudit/purcDetail'
const SALE = 'pages/purcSellAudit/sellDetail'
const DECISION = 'pages/purcSellAudit/purcCheck'
const FLOW = 'pages/purcSellAudit/checkflow'
const PHOTOS = 'pages/common/imageList'
const CONTRACT = 'pages/agreement/index'
const DECIDE = '/activity/purcAudit'

/**
 * The type given here, 70 for a purchase and 80 for a sale, comes back as `ordTaskType` in the
 * decision that is sent.
 */
const purchase = (car: CarName) => taskKeys('70', CAR[car].carOrderNo)
const sale = (car: CarName) => taskKeys('80', CAR[car].carOrderNo)
const purchaseLink = (car: CarName) => `${PURCHASE}?flowTaskId=${purchase(car).flowTaskId}`
const saleLink = (car: CarName) => `${SALE}?flowTaskId=${sale(car).flowTaskId}`

const scrolled = (app: App) => app.screen.locator('.scroller').evaluate((scroller) => scroller.scrollTop)
/**
 * A decision without photos still sends the entry for its file type, with an empty list of paths.
 */
const noProofs = [{ fileType: '158', filePathList: [] }]

/** Taps a contract's button, and gives the address that the viewer asks for. */
async function contractAt(app: App, label: string) {
  // The wait starts before the tap, because the viewer may ask for the file while the page is
  // still changing. Awaiting it only afterwards keeps the tap from being blocked.
  const asked = app.page.waitForRequest(/contract\.pdf/)
  await tapTo(app, app.row(label).getByRole('button'), CONTRACT)
  return (await asked).url()
}

test('a purchase is read to its end, link by link, and passed', async ({ app }) => {
  const { ordTaskId, flowTaskId } = purchase('purchaseWithTradeIn')
  await app.start()
  // Both recorders start before the task is opened, so the later check also proves that opening it
  // asked for the details just once.
  const [details, decisions] = [app.sent('/purcAudit/detail'), app.sent(DECIDE)]
  await tapTo(app, /审核中心/, LIST)
  await showGroup(app, '车辆采购审核')
  const task = rows(app).filter({ hasText: '采购价78,800.00元' })
  await tapTo(app, task, PURCHASE)
  await expect(app.screen.getByText('该笔采购选择了不重新签订合同')).toBeVisible()
  await expect(app.row('采购付款金额(元)')).toContainText('57800.00')
  expect(bodies(details)).toEqual([{ ordTaskId, flowTaskId }])

  expect(await contractAt(app, '电子合同预览')).toContain('?signed')
  await backTo(app, PURCHASE)
  // Each entry holds the link to tap, the route it leads to, and something that is visible there
  // only if the right content was loaded.
  for (const [link, route, shown] of [
    [app.row('合伙信息'), 'pages/purcSellAudit/partList', app.row('合伙人').first()],
    [app.row('采购备注'), 'pages/fromH5/index', app.screen.getByText('钥匙').first()],
    [app.button('对内照片共1张'), PHOTOS, app.screen.locator('img[src*=car-4]')],
    [app.button('证件照片'), PHOTOS, app.screen.locator('img[src*=paper-licence]')],
    [
      exactRegion(app, '收款信息').getByRole('group'),
      'pages/payeeDetail/index',
      app.row('收款人身份证号').getByText(/^\d{18}$/),
    ],
  ] as const) {
    // A click scrolls its target into view when needed, which would move the page after its place
    // was noted. Centring the link first keeps the noted position valid.
    await link.evaluate((element) => element.scrollIntoView({ block: 'center' }))
    const place = await scrolled(app)
    await tapTo(app, link, route)
    await expect(shown).toBeVisible()
    // Listening begins before the return, and the position is compared only after the answer,
    // because the reload is what could throw the reader back to the top.
    const reloaded = app.page.waitForResponse(/qryCurrentNodeData/)
    await backTo(app, PURCHASE)
    await reloaded
    expect(await scrolled(app)).toBe(place)
  }

  await tapTo(app, '通过', DECISION)
  await input(app, '处理意见').fill('车况与价格相符')
  await tapTo(app, '确定', PURCHASE)
  await expect(bar(app)).toHaveText(['车辆采购审核详情'])
  const decision = { auditFlag: 'S', auditOpinion: '车况与价格相符', qeltFileDtoList: noProofs }
  expect(bodies(decisions)).toEqual([{ ...decision, flowTaskId, ordTaskId, ordTaskType: '70', msgKey: '' }])
  await backTo(app, LIST)
  // An empty list would satisfy this count too, so the next line asks for a remaining row.
  await expect(task).toHaveCount(0)
  await expect(rows(app).first()).toBeVisible()
})

test('each open purchase has its own photos, and only those of its last load', async ({ app }) => {
  const showsPhoto = async (name: string) => {
    await tapTo(app, '对外照片共1张', PHOTOS)
    await expect(app.screen.locator('img')).toHaveAttribute('src', new RegExp(name))
  }
  await app.start(purchaseLink('purchaseInReview'))
  await expect(app.row('车主名称')).toContainText('丁雨薇')
  await app.open(purchaseLink('purchaseFromFirm'))
  await expect(app.row('法人名称')).toContainText('傅望舟')
  await showsPhoto('car-2')
  // The first return closes the photos and the second closes the later purchase. Both end on the
  // same route, so the owner's name is what tells that the earlier purchase is showing.
  await backTo(app, PURCHASE)
  await backTo(app, PURCHASE)
  await expect(app.row('车主名称')).toBeVisible()
  await expect(exactRegion(app, '车辆证件信息').locator('img')).toHaveCount(3)
  await showsPhoto('car-1')

  // Set before the return, because returning from the photos is what loads the details again. With
  // `carFiles` null the count must fall from one to zero, and no image of the previous load may
  // stay.
  await app.reply('/purcAudit/detail', { code: 200, data: { carCatetory: 'SECOND_HAND_CAR', carFiles: null } })
  await backTo(app, PURCHASE)
  await expect(app.button('对外照片共0张')).toBeVisible()
  await expect(app.screen.locator('.scroller img')).toHaveCount(0)
})

test('a sale is refused once, with an opinion, and stays readable without a connection', async ({ app }) => {
  const { ordTaskId, flowTaskId } = sale('saleWithTradeIn')
  // The message key of the link has to reappear in the decision: M1 here, against an empty string
  // for the purchase that was opened from the list.
  await app.start(`${saleLink('saleWithTradeIn')}&ordTaskId=${ordTaskId}&type=P&msgKey=M1`)
  const decisions = app.sent(DECIDE)
  const price = app.row('售价(元)')
  await expect(price).toContainText('142,100.00包含定金和全款')
  await tapTo(app, app.row('其他销售收入项'), 'pages/orderDetail/feeItemList')
  await expect(app.screen.getByText('800.00').first()).toBeVisible()
  await backTo(app, SALE)
  await expect(bar(app)).toHaveText(['审核详情', '联系销售员', '拒绝', '通过', '更多'])

  await tapTo(app, '拒绝', DECISION)
  // The attempt without an opinion ends in a toast. The single body expected further down shows
  // that it sent nothing.
  await app.button('确定').click()
  await expect(app.toast).toHaveText('处理意见不能为空')
  await input(app, '处理意见').fill('置换车估价过高')
  // The second tap must not send a second decision, which the comparison with a list of one body
  // would reveal.
  await app.doubleTap(app.button('确定'))
  await app.isOn(SALE)
  await expect(bar(app)).toHaveText(['车辆销售审核详情'])
  const decision = { auditFlag: 'BACK', auditOpinion: '置换车估价过高', qeltFileDtoList: noProofs }
  expect(bodies(decisions)).toEqual([{ ...decision, flowTaskId, ordTaskId, ordTaskType: '80', msgKey: 'M1' }])

  await tapTo(app, '车辆销售审核详情', FLOW)
  // The request is cut off while the flow page is open, so the refresh on return fails. The page
  // then has to warn and still show the price it loaded before.
  await app.lose('/sellAudit/detail')
  await backTo(app, SALE)
  await expect(app.screen.getByRole('alert')).toContainText('刷新失败')
  await expect(price).toContainText('142,100.00')

  // The same task opened as part of a batch shows its price but offers no buttons.
  await app.open(`${saleLink('saleWithTradeIn')}&isMerge=Y`)
  await expect(price).toBeVisible()
  await expect(bar(app)).toHaveCount(0)
})

test('a copy and a task of a batch are only read; a link offers what the node allows', async ({ app }) => {
  const task = rows(app).filter({ hasText: '采购价78,800.00元' })
  await app.start(LIST)
  await app.screen.getByRole('tab', { name: '抄送我' }).click()
  await expect(rows(app).filter({ hasText: '采购价' })).toHaveCount(1)
  await tapTo(app, task, PURCHASE)
  await expect(bar(app)).toHaveText(['审核详情'])
  await backTo(app, LIST)
  // The copied sale shows no bar at all, whereas the copied purchase above still offers its review
  // details.
  await tapTo(app, rows(app).filter({ hasText: '车辆销售审核' }), SALE)
  await expect(app.row('类型')).toContainText('企业')
  await expect(bar(app)).toHaveCount(0)

  await app.open(BATCH)
  await showGroup(app, '车辆采购审核')
  await tapTo(app, task.getByText('查看详情'), PURCHASE)
  await expect(app.row('采购价(元)')).toBeVisible()
  await expect(bar(app)).toHaveCount(0)

  // The permissions travel as a JSON string inside the answer, hence the extra encoding. With
  // `reject` and `turnD` switched off, 拒绝 is absent, and 回退 and 加签 stand directly in the bar with
  // no 更多.
  const operPerms = JSON.stringify(['reject', 'turnD'].map((key) => ({ key, isShow: false })))
  await app.reply('/qryCurrentNodeData', { code: 200, data: { operPerms } })
  await app.open(purchaseLink('purchaseWithTradeIn'))
  await expect(bar(app)).toHaveText(['审核详情', '联系采购员', '通过', '回退', '加签'])
})

test('a decision carries the id in the record, and a node denies either call by one key', async ({ app }) => {
  // One record serves both pages and holds two different ids. The purchase must send `ordTaskId`
  // and the sale `taskId`, and neither may use the id from the link.
  const data = { ordTaskId: 'OF-PURCHASE', taskId: 'OF-SALE', procInsId: 'PI1', carAssessResult: 'TO_AUDIT' }
  const operPerms = JSON.stringify([{ key: 'purcSon', isShow: false }])
  await app.start()
  const decisions = app.sent(DECIDE)
  for (const [at, route] of [PURCHASE, SALE].entries()) {
    // This shorter path matches the detail requests of purchases and sales alike, so the same line
    // works in both rounds.
    await app.reply('Audit/detail', { code: 200, data })
    await app.reply('/qryCurrentNodeData', { code: 200, data: { operPerms } })
    await app.reply(DECIDE, { code: 500, msg: '系统繁忙' })
    await app.enter(`${route}?type=P&ordTaskId=OF-LINK&flowTaskId=F1`)
    await expect(bar(app)).toHaveCount(5)
    // With `purcSon` denied the call button is missing on both pages, so 拒绝 moves up to the second
    // place.
    await expect(bar(app).nth(1)).toHaveText('拒绝')
    await tapTo(app, '通过', DECISION)
    await app.button('确定').click()
    // The refused decision leads to no new page to wait for, so the recorder is polled: one
    // request after the first round, two after the second.
    await expect.poll(() => decisions.length).toBe(at + 1)
  }
  expect(bodies(decisions)).toMatchObject([{ ordTaskId: 'OF-PURCHASE' }, { ordTaskId: 'OF-SALE' }])
})

test('without a signed contract the preview opens, and without either nothing', async ({ app }) => {
  await app.start(purchaseLink('purchaseFromFirm'))
  // The pattern ends at the file name, so an address with `?signed` behind it would fail.
  expect(await contractAt(app, '电子合同预览')).toMatch(/contract\.pdf$/)

  // This answer holds no contract of either kind, so the tap must end in a toast on the same page.
  await app.reply('/purcAudit/detail', { code: 200, data: { purcSignMethod: 'ONLINE', resignPurcContractFlg: 'N' } })
  await app.open(purchaseLink('purchaseWithTradeIn'))
  await app.button('查看合同').click()
  await expect(app.toast).toHaveText('暂无合同')
  await app.isOn(PURCHASE)
})

test('links to the result of an offline task, and to an order by its number', async ({ app }) => {
  const RESULT = 'pages/purcSellAudit/auditDetailSell'
  await app.start(`${RESULT}?ordTaskId=3001`)
  await expect(app.row('审核结果')).toContainText('通过')
  await expect(app.row('审核人')).toContainText('许知远')

  const { carOrderNo } = CAR.showpiece
  // Changing the hash enters the address as an outside link would. The order route then has to end
  // on the details page, with the previous page still behind it.
  await app.page.evaluate((hash) => (location.hash = hash), `/pages/orderDetail/index?carOrderNo=${carOrderNo}`)
  await app.isOn('pages/viewDetails/index')
  await expect(app.screen.getByText(carOrderNo)).toBeVisible()
  await backTo(app, RESULT)
})
