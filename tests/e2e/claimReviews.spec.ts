/*
 * Drives approvers' work on expense claims (task type 90) and maintenance claims (280), checking
 * both the screen and the request bodies sent. A maintenance test usually goes from HOST to EDITOR
 * for a fee, back to HOST, then to DECISION, whose confirm button saves changed fees first and
 * then sends the decision. Arrays from app.sent fill up while requests go out, so they are taken
 * before the step they watch. Faults such as lose, loseAnswer and reply are armed just before the
 * tap they should hit. A second approver is played over plain HTTP, so the stored claim can move
 * on while the page still shows an older one.
 */
import type { MaintenanceClaim, MaintenanceFeeGroup } from '@/api/reviews/maintenanceClaims'
import { CLAIM } from '../../sample/fees/seeds'
import { MAINTENANCE } from '../../sample/reviews/claims'
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { addFiles, photo } from '../support/files'
import { colleagueOf } from '../support/outcomes'
import {
  backTo,
  bar,
  bodies,
  chooseGroup,
  input,
  keyIn,
  OFFLINE,
  region,
  rows,
  success,
  tapTo,
  total,
  turn,
} from '../support/steps'

const LIST = 'pages/procurementPayment/list'
const HOST = 'pages/procurementPayment/index'
const EDITOR = 'pages/procurementPayment/components/carFeeHost/addChargeItem'
const DECISION = 'pages/purcSellAudit/purcCheck'
const AUDIT = 'pages/feeApplyMent/detail'
const OPINION = 'pages/feeApplyMent/feeCheck'
const FEE_TASKS = 'pages/feeApplyMent/list'
/**
 * These are path endings, because the same strings serve app.sent, the route globs and the
 * endsWith test on failed requests.
 */
const [LOAD, SAVE, DECIDE] = ['/carMaintenceApply/detailNew', '/audit/editInfo', '/activity/purcAudit']
const [WORKSHOP, TYRES] = ['临澜市顺途汽车养护有限公司', '禾丰路轮胎服务站']

type Groups = MaintenanceFeeGroup[]

/**
 * A decision without uploads still carries one entry with an empty path list, so an empty array
 * would not match the expected bodies.
 */
const noProofs = [{ fileType: '158', filePathList: [] }]
/**
 * Opens the claim directly by its flow task. Tests that need the list's row count start from LIST
 * instead.
 */
const maintenance = (name: keyof typeof MAINTENANCE) =>
  `${HOST}?flowTaskId=${taskKeys('280', MAINTENANCE[name]).flowTaskId}`
/**
 * The header of a company's block shows the sum of that company's fees, which is how the tests see
 * that an amount has been taken over.
 */
const head = (app: App, name: string) => region(app, name).locator('header')

/**
 * Must be called on HOST and ends there. The new item lives in the page until the confirm button
 * on DECISION saves it, so no request for the save is to be expected here.
 */
async function addItem(app: App, company: string, fee: string, amount: string, ...pictures: string[]) {
  // Small buttons share one window against double taps.
  await expect(async () => {
    await region(app, company).getByRole('button', { name: '添加费用项' }).click()
    // A swallowed tap leaves the route as it was. The short timeout lets the block give up after
    // half a second and tap again.
    await expect(app.screen).toHaveAttribute('data-route', EDITOR, { timeout: 500 })
  }).toPass()
  await app.isOn(EDITOR)
  await expect(app.row('整备单位')).toContainText(company)
  // This choice turns up in the saved item as groupSubType REPAIR.
  await turn(app, app.row('整备类型').getByRole('button'), '维修')
  await tapTo(app, app.row('费用项'), 'pages/procurementPayment/payCheck/selectFeeItem')
  await tapTo(app, fee, EDITOR)
  await keyIn(app, app.row('费用项金额'), amount)
  if (pictures.length) await addFiles(app, app.button(/添加图片/), ...pictures)
  await tapTo(app, '确定', HOST)
}

/** In the claim whose node sends its own template. */
async function lowerAmount(app: App, amount: string) {
  await tapTo(app, app.row('维修保养费'), EDITOR)
  // The array form demands exactly these three rows in this order. That proves the node's template
  // is in force, where the amount is called 核定金额 and not 费用项金额 as in the usual form.
  await expect(app.screen.locator('.form-row')).toHaveText([/费用项/, /核定金额/, /核定说明/])
  await keyIn(app, app.row('核定金额'), amount)
  await tapTo(app, '确定', HOST)
}

test('a suspicious claim is passed only after its warning', async ({ app }) => {
  const { ordTaskId, flowTaskId } = taskKeys('90', CLAIM.twoCars)
  await app.start()
  const [details, checks, decisions] = [app.sent('/ordFeeApply/detail'), app.sent('/auditWarn'), app.sent(DECIDE)]
  await tapTo(app, /审核中心/, LIST)
  await chooseGroup(app, '费用审核')
  await tapTo(app, rows(app).filter({ hasText: '2,236.50' }), AUDIT)
  await expect(bar(app)).toHaveText(['审核详情', '拒绝', '通过', '加签', '转办'])
  expect(bodies(details)).toEqual([{ ordTaskId, flowTaskId }])

  // The two taps may cause one check between them; a second request would show as a second entry
  // in checks.
  await app.doubleTap(app.button('通过'))
  // The s flag lets the dots run across line breaks, and the pattern fixes the order of the two
  // numbered warnings.
  await expect(app.dialog).toContainText(/可能重复报销.*1\. .*钣金喷漆费.*2\. .*精洗美容费/s)
  expect(bodies(checks)).toEqual([{ taskBatchNo: CLAIM.twoCars }])
  await app.answer('我再看看')
  // Without an answer from the check the claim must not move on: there is a toast, but neither a
  // dialog nor the opinion page.
  await app.lose('/auditWarn')
  await app.button('通过').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await expect(app.dialog).toHaveCount(0)
  await app.isOn(AUDIT)

  await app.button('通过').click()
  // Accepting the warning just opens the opinion page; the decision goes out with 确定 there.
  await app.answer('确认通过')
  await app.isOn(OPINION)
  await tapTo(app, '确定', AUDIT)
  await expect(app.row('审核状态')).toContainText('审核通过')
  await expect(bar(app)).toHaveText(['审核详情'])
  // One body for all the taps on 通过: the declined warning and the lost check have sent no
  // decision. A pass needs no opinion, which is then sent as an empty string.
  expect(bodies(decisions)).toEqual([
    { flowTaskId, ordTaskType: '90', auditFlag: 'S', auditOpinion: '', qeltFileDtoList: noProofs },
  ])
})

test('the list of fee tasks hears of a decision, and opens a claim without a step for reading', async ({ app }) => {
  const [searches, checks] = [app.sent('/ordAuditTaskList'), app.sent('/auditWarn')]
  await app.start(FEE_TASKS)
  // Kept for the comparison after the decision, so the test does not depend on how many tasks the
  // samples hold.
  const waiting = await total(app)
  // The VIN is masked to its first and last four characters, as in 1234***6789.
  await expect(rows(app).first().locator('.vin')).toHaveText(/^\w{4}\*{3}\w{4}$/)
  await tapTo(app, rows(app).filter({ hasText: /日常费用差旅费、办公用品 \| 申请时间/ }), AUDIT)
  await tapTo(app, '拒绝', OPINION)
  await backTo(app, AUDIT)
  // A refusal opens the opinion page without asking for duplicates first; that check belongs to
  // passing.
  expect(checks).toHaveLength(0)
  await tapTo(app, '通过', OPINION)
  await tapTo(app, '确定', AUDIT)
  await backTo(app, FEE_TASKS)
  // The list shows its old total until the reload has come in, hence the poll. The decided task is
  // the one that is missing.
  await expect.poll(() => total(app)).toBe(waiting - 1)

  await app.screen.getByRole('tab', { name: '打款拒绝' }).click()
  await tapTo(app, rows(app).filter({ hasText: '申请撤销' }).first(), AUDIT)
  await expect(app.row('申请编号')).toContainText(CLAIM.revoked)
  await expect(bar(app)).toHaveCount(0)
  // This link has an ordTaskId but no flowTaskId, so there is no task to decide: the bar offers
  // just the details of the approval, while the revoked claim above has no bar at all.
  const { ordTaskId } = taskKeys('90', CLAIM.paidByHand)
  await app.open(`${AUDIT}?ordTaskId=${ordTaskId}&type=F`)
  await expect(bar(app)).toHaveText(['审核详情'])
  const query = { pageNum: '1', pageSize: '10', ordTaskType: '90' }
  // The first load, the reload after the decision, and the switch to the refused tab. Another
  // entry would mean a needless reload.
  expect(bodies(searches)).toEqual(['P', 'P', 'REFUSE'].map((ordTaskStatus) => ({ ...query, ordTaskStatus })))
})

test('the corrections of a maintenance claim are saved once, then it is decided', async ({ app }) => {
  const { ordTaskId, flowTaskId } = taskKeys('280', MAINTENANCE.twoCompanies)
  await app.start(LIST)
  await chooseGroup(app, '整备费用审核')
  await expect(rows(app)).toHaveCount(3)
  const [loads, saves, decisions] = [app.sent(LOAD), app.sent(SAVE), app.sent(DECIDE)]
  await tapTo(app, rows(app).filter({ hasText: CAR.inWorkshop.carOrderNo }), HOST)
  // 1280.10 and 360.20 make 1,640.30.
  await expect(head(app, WORKSHOP)).toContainText('1,640.30')
  await tapTo(app, app.screen.locator('.payee'), 'pages/procurementPayment/components/carFeeHost/collPersonDetail')
  await expect(app.row('收款人姓名')).toContainText(WORKSHOP)
  await backTo(app, HOST)

  await addItem(app, WORKSHOP, '维修保养费', '99.9')
  await tapTo(app, app.row('精洗美容费'), EDITOR)
  await keyIn(app, app.row('费用项金额'), '300')
  await tapTo(app, '确定', HOST)
  await addItem(app, TYRES, '钣金喷漆费', '40')
  // The fee of 1960.00 and the new 40 make 2,000.00.
  await expect(head(app, TYRES)).toContainText('2,000.00')
  // Only the two added items can be deleted; the three fees that came with the claim have no such
  // button.
  await expect(app.button(/^删除/)).toHaveCount(2)
  await app.button('删除钣金喷漆费').click()
  await expect(head(app, TYRES)).toContainText('1,960.00')
  // 1280.10 + 300 + 99.9 = 1,680.00, with the cleaning fee lowered from 360.20 to 300.
  await expect(head(app, WORKSHOP)).toContainText('1,680.00')
  // The ways to the editor and back have not loaded the claim again, which would have put the
  // unsaved items at risk.
  expect(bodies(loads)).toEqual([{ ordTaskId, flowTaskId }])

  await tapTo(app, '通过', DECISION)
  // Both the save and the decision hang on this button, so a double tap could send either of them
  // twice.
  await app.doubleTap(app.button('确定'))
  await app.isOn(HOST)
  await expect(bar(app)).toHaveText(['整备费用审核详情'])
  await expect(head(app, WORKSHOP)).toContainText('1,680.00')
  await expect(app.button(/^删除|添加费用项/)).toHaveCount(0)

  expect(bodies(saves)).toEqual([{ ordTaskId, jsonStr: expect.any(String) }])
  // The claim travels as a JSON string inside the body and has to be parsed before it can be
  // compared.
  const saved: MaintenanceClaim = JSON.parse(bodies(saves)[0].jsonStr)
  const place = { carOrderNo: CAR.inWorkshop.carOrderNo, mtCompNm: WORKSHOP, expenseGroup: 'CAR_MAINTENCE' }
  const voucher = [{ fileType: '1041', filePathList: ['pictures/paper-voucher.webp'] }]
  expect(saved).toMatchObject({ ordTaskId, settleType: 'MONTH_SETTLE' })
  // Objects may hold more keys than listed, but the arrays must have the same length, so the
  // deleted fee of 40 would be noticed in the second group. Fees that were not touched keep their
  // text, such as 1960.00, while edited ones go out as typed. The changed fee keeps its voucher
  // and its place, feeIndex 1 counted from zero; the new one is marked with type add.
  expect(saved.feeApplyRecInfoRspVoList!.map((one) => one.expFeeItemVos)).toMatchObject([
    [
      { feeName: '钣金喷漆费', feeAmount: '1280.10' },
      { ...place, feeName: '精洗美容费', feeAmount: '300', carIndex: 0, feeIndex: 1, qeltFileDtoList: voucher },
      { ...place, feeName: '维修保养费', feeItem: '202', feeAmount: '99.9', groupSubType: 'REPAIR', type: 'add' },
    ],
    [{ feeName: '维修保养费', feeAmount: '1960.00' }],
  ])
  expect(bodies(decisions)).toEqual([
    { ordTaskId, flowTaskId, ordTaskType: '280', auditFlag: 'S', auditOpinion: '', qeltFileDtoList: noProofs },
  ])
  await backTo(app, LIST)
  // The decided claim has left the list, which held three.
  await expect(rows(app)).toHaveCount(2)
})

test('after a failed decision the next tries only decide, also from the claim', async ({ app }) => {
  await app.start(maintenance('withTemplate'))
  const [saves, decisions] = [app.sent(SAVE), app.sent(DECIDE)]
  await lowerAmount(app, '2500')
  await tapTo(app, '通过', DECISION)
  // The number in the message tells the second toast from the first, which may still be on the
  // screen. A reply is used up by one request, so it is armed again for each try.
  for (const tries of [1, 2]) {
    await app.reply(DECIDE, { code: 500, msg: `流程繁忙${tries}` })
    await app.button('确定').click()
    await expect(app.toast.last()).toHaveText(`流程繁忙${tries}`)
  }
  // The save of 2500 went through before the first decision failed. Going back to the claim must
  // not make it count as unsaved again.
  await backTo(app, HOST)
  await tapTo(app, '通过', DECISION)
  await tapTo(app, '确定', HOST)
  await expect(bar(app)).toHaveText(['整备费用审核详情'])
  await expect(head(app, WORKSHOP)).toContainText('2,500.00')
  // Two refused decisions and the one that succeeds, all resting on a single save.
  expect([saves.length, decisions.length]).toEqual([1, 3])
})

test('a change that is taken back after a save without an answer is taken back at the back end too', async ({
  app,
}) => {
  await app.start(maintenance('withTemplate'))
  await lowerAmount(app, '2500')
  await tapTo(app, '通过', DECISION)
  // The save reaches the back end and only its answer is lost, so 2500 is stored while the page
  // cannot know it.
  await app.loseAnswer(SAVE)
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await backTo(app, HOST)
  // 2680 is the amount the claim was first loaded with. Measured against that first state nothing
  // has changed, and if the save were skipped for this reason the claim would be passed with 2500.
  await lowerAmount(app, '2680')
  await tapTo(app, '通过', DECISION)
  await tapTo(app, '确定', HOST)
  await expect(bar(app)).toHaveText(['整备费用审核详情'])
  await expect(head(app, WORKSHOP)).toContainText('2,680.00')
})

test('an added fee is added once, though the answers to its save and to the decision are lost', async ({ app }) => {
  await app.start(maintenance('twoCompanies'))
  const saves = app.sent(SAVE)
  await addItem(app, WORKSHOP, '维修保养费', '99.9', photo(1))
  await tapTo(app, '通过', DECISION)
  // The whole claim of 3,600.30 plus the new 99.9.
  await expect(app.screen.locator('.about')).toContainText(/通过\s*整备费用审核\s*3,700.20/)
  // In the first round the fee is stored but the page hears nothing of it. In the second the
  // decision itself is lost. The second tap must find the fee already stored and go straight to
  // the decision.
  for (const [request, loses] of [
    [SAVE, () => app.loseAnswer(SAVE)],
    [DECIDE, () => app.lose(DECIDE)],
  ] as const) {
    await loses()
    // The wait starts before the tap, since a request that fails at once would otherwise be
    // missed.
    await Promise.all([
      app.page.waitForEvent('requestfailed', (failed) => failed.url().endsWith(request)),
      app.button('确定').click(),
    ])
    // The button comes back when the attempt is over; an earlier tap might be ignored and the next
    // round would test nothing.
    await expect(app.button('确定')).toBeEnabled()
  }
  await backTo(app, HOST)
  // The added fee is now an ordinary fee of the stored claim and can no longer be deleted.
  await expect(app.button(/^删除/)).toHaveCount(0)
  await addItem(app, TYRES, '钣金喷漆费', '40')
  await tapTo(app, '通过', DECISION)
  await tapTo(app, '确定', HOST)
  // 1280.10 + 360.20 + 99.9, so the first added fee is there once.
  await expect(head(app, WORKSHOP)).toContainText('1,740.20')
  // Lists for each save the names of the items marked as added. Two saves with one name each show
  // that the first fee was not sent as new again.
  const added = bodies(saves).map(({ jsonStr }) =>
    (JSON.parse(jsonStr) as MaintenanceClaim)
      .feeApplyRecInfoRspVoList!.flatMap((group) => group.expFeeItemVos!)
      .flatMap(({ type, feeName }) => (type === 'add' ? feeName : [])),
  )
  expect(added).toEqual([['维修保养费'], ['钣金喷漆费']])
})

test('a corrected claim that was revoked meanwhile is told so, and no longer offered', async ({ app }) => {
  await app.start(LIST)
  await chooseGroup(app, '整备费用审核')
  await expect(rows(app)).toHaveCount(3)
  await tapTo(app, rows(app).filter({ hasText: CAR.consigned.carOrderNo }), HOST)
  await lowerAmount(app, '2500')
  await tapTo(app, '拒绝', DECISION)
  await input(app, '处理意见').fill('价格偏高')
  await expect(app.screen.locator('.about')).toContainText('整备费用审核')
  const ask = await colleagueOf(app)
  // The revocation comes after the claim was corrected and before the decision is confirmed, so
  // the page still believes the task is waiting.
  await ask('/order/mngApp/revokeFlow', { flowInstanceId: taskKeys('280', MAINTENANCE.withTemplate).procInsId })
  await app.button('确定').click()
  await expect(app.dialog).toContainText('审核状态：待审核 → 申请撤销')
  await app.answer('知道了')
  await backTo(app, HOST)
  // The claim is shown with its stored sum again; the correction to 2500 is gone and there is
  // nothing left to decide.
  await expect(head(app, WORKSHOP)).toContainText('2,680.00')
  await expect(app.button(/^(拒绝|通过)$/)).toHaveCount(0)
  await backTo(app, LIST)
  await expect(rows(app)).toHaveCount(2)
})

/** What another approver of the claim does meanwhile, on his own phone. */
async function correct({ page, company }: App, name: keyof typeof MAINTENANCE, change: (groups: Groups) => unknown) {
  // Loads the claim afresh, lets change alter the parsed object in place and sends the whole claim
  // back, as a save from the app would.
  const { ordTaskId, flowTaskId } = taskKeys('280', MAINTENANCE[name])
  // The token is fetched for the same company as the page's, and the answer's plain text is the
  // token itself.
  const headers = {
    Authorization: `Bearer ${await (await page.request.post(`/api/sample/session/admin@${company}`)).text()}`,
  }
  const ask = async (path: string, data: object) =>
    (await (await page.request.post(`/api/order/mngApp${path}`, { headers, data })).json()).data
  const claim: MaintenanceClaim = await ask('/carMaintenceApply/detailNew', { ordTaskId, flowTaskId })
  const groups = claim.feeApplyRecInfoRspVoList!
  // Only an explicit false skips the save. An assignment or a push returns some other value and
  // therefore counts as a change.
  if (change(groups) !== false) await ask('/audit/editInfo', { ordTaskId, jsonStr: JSON.stringify(claim) })
  // One flat list over the companies in stored order, with amounts as plain text, so 300 and
  // 300.00 would differ.
  return groups.flatMap((group) => group.expFeeItemVos!.map((item) => `${item.feeName} ${item.feeAmount}`))
}
/**
 * Reads what the back end holds, by way of a change that declines to save.
 */
const held = (app: App, name: keyof typeof MAINTENANCE) => correct(app, name, () => false)

for (const [name, change, says, left] of [
  [
    'lowered another fee',
    ([first]: Groups) => (first!.expFeeItemVos![0]!.feeAmount = '980.10'),
    '金额：3,600.30 → 3,300.30',
    ['钣金喷漆费 980.10', '精洗美容费 360.20', '维修保养费 1960.00'],
  ],
  [
    'added a fee',
    ([, second]: Groups) => second!.expFeeItemVos!.push({ feeItem: '202', feeName: '拖车费', feeAmount: '150.00' }),
    '金额：3,600.30 → 3,750.30',
    ['钣金喷漆费 1280.10', '精洗美容费 360.20', '维修保养费 1960.00', '拖车费 150.00'],
  ],
  [
    'given another account',
    ([first]: Groups) => (first!.recCardNo = '6222020200099887766'),
    '整备费用已变化',
    ['钣金喷漆费 1280.10', '精洗美容费 360.20', '维修保养费 1960.00'],
  ],
] as const)
  test(`a correction of a claim in which a colleague has ${name} is made anew`, async ({ app }) => {
    await app.start(maintenance('twoCompanies'))
    await tapTo(app, app.row('精洗美容费'), EDITOR)
    // Only a remark is changed, so the amounts in the dialog come from the colleague alone.
    await input(app, '收款备注').fill('按会员价')
    await tapTo(app, '确定', HOST)
    await correct(app, 'twoCompanies', change)
    await tapTo(app, '通过', DECISION)
    await app.button('确定').click()
    await expect(app.dialog).toContainText(says)
    await expect(app.dialog).toContainText('请重新修改')
    await app.answer('知道了')
    await backTo(app, HOST)
    await tapTo(app, app.row('精洗美容费'), EDITOR)
    // The stored remark is back: the old correction was dropped and not laid over the colleague's
    // version.
    await expect(input(app, '收款备注')).toHaveValue('内饰清洗')
    await keyIn(app, app.row('费用项金额'), '300')
    await tapTo(app, '确定', HOST)
    await tapTo(app, '通过', DECISION)
    await tapTo(app, '确定', HOST)
    // The colleague's change and the new 300 must both have survived, so the later save was built
    // on the newer claim.
    expect(await held(app, 'twoCompanies')).toEqual(left.map((fee) => fee.replace('360.20', '300')))
  })

test('a fee that a lost save has added is not called unsaved beside a colleague’s change', async ({ app }) => {
  await app.start(maintenance('twoCompanies'))
  await addItem(app, WORKSHOP, '维修保养费', '99.9')
  await tapTo(app, '通过', DECISION)
  await app.loseAnswer(SAVE)
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  // The colleague loads the claim after the lost save, so his copy already contains the added fee
  // and his save keeps it.
  await correct(app, 'twoCompanies', ([, second]) => (second!.expFeeItemVos![0]!.feeAmount = '1900'))
  await app.button('确定').click()
  // 3,600.30 + 99.9 - 60 = 3,640.20. The old total is the one before the user's own fee, because
  // no answer ever confirmed that save.
  await expect(app.dialog).toContainText('金额：3,600.30 → 3,640.20')
  await expect(app.dialog).not.toContainText('未保存')
  await app.answer('知道了')
  // The warning has been read, so the next tap may decide without a way back to the claim.
  await tapTo(app, '确定', HOST)
  const left = ['钣金喷漆费 1280.10', '精洗美容费 360.20', '维修保养费 99.9', '维修保养费 1900']
  expect(await held(app, 'twoCompanies')).toEqual(left)
})

test('who only passes a claim is told what a colleague has filled in by the node’s template', async ({ app }) => {
  // The fields of a template arrive as a JSON string within the answer. The extra field changes no
  // amount, so a comparison of totals alone would overlook it.
  const fieldPerms = JSON.stringify([{ type: 'text', name: 'priceBasis', label: '核价依据' }])
  await app.page.route('**/qryCurrentNodeData', (route) => route.fulfill({ json: success({ fieldPerms }) }))
  await app.reply('/qryCurrentNodeData', { code: 502 })
  await app.start(maintenance('withTemplate'))
  await tapTo(app, '通过', DECISION)
  await correct(app, 'withTemplate', ([first]) =>
    Object.assign(first!.expFeeItemVos![0]!, { priceBasis: '按原厂报价' }),
  )
  const decisions = app.sent(DECIDE)
  await app.button('确定').click()
  await expect(app.dialog).toContainText('整备费用已变化')
  await app.answer('知道了')
  // The first tap has only brought the warning; the decision follows with the second.
  expect(decisions).toHaveLength(0)
  await tapTo(app, '确定', HOST)
})

test('the fee that was tapped opens, though the back end has put the fees in another order', async ({ app }) => {
  await app.start(maintenance('twoCompanies'))
  await addItem(app, WORKSHOP, '维修保养费', '99.9')
  await tapTo(app, '通过', DECISION)
  await app.reply(DECIDE, { code: 500, msg: '流程繁忙' })
  await app.button('确定').click()
  await expect(app.toast.last()).toHaveText('流程繁忙')

  // A promise runs its function at once, so tapped is set before anything can call it.
  let tapped!: () => void
  const tap = new Promise<void>((done) => (tapped = done))
  // Returning to the claim loads it again. The answer is held until the old rows have been tapped
  // and then comes with each company's fees reversed, so the first row changes from 钣金喷漆费 to
  // 维修保养费. An editor that opened by position would show the wrong fee.
  await app.page.route(`**${LOAD}`, async (route) => {
    const answer = await (await route.fetch()).json()
    for (const group of (answer.data as MaintenanceClaim).feeApplyRecInfoRspVoList!) group.expFeeItemVos!.reverse()
    await tap
    await route.fulfill({ json: answer })
  })
  await backTo(app, HOST)
  await app.row('钣金喷漆费').click()
  tapped()
  await app.isOn(EDITOR)
  // Waits for handlers still at work, so that later loads come in the stored order.
  await app.page.unrouteAll({ behavior: 'wait' })
  await expect(app.row('费用项')).toContainText('钣金喷漆费')
  await keyIn(app, app.row('费用项金额'), '1000')
  await tapTo(app, '确定', HOST)
  await tapTo(app, '通过', DECISION)
  await tapTo(app, '确定', HOST)
  const left = ['钣金喷漆费 1000', '精洗美容费 360.20', '维修保养费 99.9', '维修保养费 1960.00']
  expect(await held(app, 'twoCompanies')).toEqual(left)
})

test('changed items outlive a slow reload, and a pull-down asks before it drops them', async ({ app }) => {
  await app.start(maintenance('withTemplate'))
  // The first load has to be over, or the hold below would catch that one and not the reload.
  await expect(app.button('添加费用项')).toBeVisible()
  const letClaimCome = await app.hold(LOAD)
  // Waiting for the request makes sure the reload is under way before the item is changed. Its
  // answer then arrives late, with the old 2680.
  await Promise.all([app.page.waitForRequest(`**${LOAD}`), app.pullDown()])
  await lowerAmount(app, '2500')
  await letClaimCome()

  // The gesture works from the top of the page, so the scroller is put there first, and the whole
  // step is repeated until the question appears.
  const pull = () =>
    expect(async () => {
      await app.screen.locator('.scroller').evaluate((scroller) => scroller.scrollTo(0, 0))
      await app.pullDown()
      await expect(app.dialog).toContainText('已修改的费用项', { timeout: 1000 })
    }).toPass()
  await pull()
  await app.answer('取消')
  // 2,500.00 shows that neither the late answer nor the declined pull has replaced the change.
  await expect(head(app, WORKSHOP)).toContainText('2,500.00')
  await pull()
  await app.answer('确定')
  await expect(head(app, WORKSHOP)).toContainText('2,680.00')
})

test('the way back and a hand-over ask before they drop changed items', async ({ app }) => {
  await app.start(maintenance('withTemplate'))
  await lowerAmount(app, '2500')
  await app.pressBack()
  await expect(app.dialog).toContainText('返回后将丢失已修改的费用项')
  await app.answer('取消')

  await app.button('更多').click()
  await app.page.getByText('转办', { exact: true }).click()
  await expect(app.dialog).toContainText('转办后将丢失已修改的费用项')
  await app.answer('确定')
  await app.isOn('pages/purcSellAudit/purcNextCheck')
  // Agreeing just opens the next page. As nothing was handed over there, the change is still
  // present on return.
  await backTo(app, HOST)
  await expect(head(app, WORKSHOP)).toContainText('2,500.00')

  await app.pressBack()
  await app.answer('确定')
  await expect(app.screen).not.toHaveAttribute('data-route', HOST)
})

test('a node without the grant adds nothing, and an item is neither saved unchanged nor edited after the decision', async ({
  app,
}) => {
  await app.start(maintenance('withoutAdding'))
  const saves = app.sent(SAVE)
  await tapTo(app, app.row('钣金喷漆费'), EDITOR)
  // The item is confirmed without a change, which must not count as a correction.
  await tapTo(app, '确定', HOST)
  await expect(app.button('添加费用项')).toHaveCount(0)
  await tapTo(app, '拒绝', DECISION)
  await input(app, '处理意见').fill('已在费用申请中报销')
  await tapTo(app, '确定', HOST)
  await expect(bar(app)).toHaveText(['整备费用审核详情'])
  // Checked after the decision, when a save would have gone out ahead of it.
  expect(saves).toHaveLength(0)
  await tapTo(app, app.row('钣金喷漆费'), EDITOR)
  await expect(bar(app)).toHaveCount(0)
})

test('from the batch list or as a copy a maintenance claim is only read', async ({ app }) => {
  await app.start('pages/procurementPayment/mergeList')
  await chooseGroup(app, '整备费用审核')
  await tapTo(app, rows(app).filter({ hasText: CAR.inWorkshop.carOrderNo }).getByText('查看详情'), HOST)
  await tapTo(app, app.row('精洗美容费'), EDITOR)
  // The remark is found as text of the row; the value of an input would not match here.
  await expect(app.row('收款备注')).toContainText('内饰清洗')
  await expect(bar(app)).toHaveCount(0)
  await backTo(app, HOST)
  await expect(app.button('添加费用项')).toHaveCount(0)

  // The link carries the same task ids as a task to decide, so it must be type C that makes the
  // claim read-only.
  const copy = { ...taskKeys('280', MAINTENANCE.withTemplate), ordTaskType: '280', type: 'C' }
  await app.enter(`${HOST}?${new URLSearchParams(copy)}`)
  await tapTo(app, app.row('维修保养费'), EDITOR)
  await expect(app.row('核定金额')).toContainText('2,680')
  await expect(bar(app)).toHaveCount(0)
})
