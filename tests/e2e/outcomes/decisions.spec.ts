/*
 * Checks what becomes of a decision when the task changes, the answer is lost or a figure can't be
 * read in the meantime. The first part lists cases for `holdOutcomes`, which read the flow history
 * or a status to see whether a decision was booked. The tests after it play the awkward sequences
 * step by step: they intercept an answer or let a colleague act through the API, then press the
 * button again. Many of them also compare the line above the opinion, which says what is being
 * decided.
 */
import type { FlowNode } from '../../../src/api/audit/flows'
import type { DealerRegistrationAuth } from '../../../src/api/dealers/registrations'
import type { CarOrderDetail } from '../../../src/api/orders/detail'
import { orderNumber } from '../../../sample/dealers/seeds'
import { CLAIM } from '../../../sample/fees/seeds'
import { GROUP } from '../../../sample/groupPurchase/seeds'
import { MAINTENANCE } from '../../../sample/reviews/claims'
import { CAR } from '../../../sample/world/lot'
import { STAFF } from '../../../sample/world/parties'
import { taskKeys } from '../../../sample/world/tasks'
import { money } from '../../../src/utils/money'
import { expect, test, type App } from '../../support/app'
import { colleagueOf, holdOutcomes, type Ask } from '../../support/outcomes'
import { bar, input, OFFLINE, pick, tapTo, told } from '../../support/steps'

const MOVE = 'pages/purcSellAudit/purcNextCheck'
/**
 * The numbers run downwards, so `payment` gets the order ending in 3 and `batch` those ending in 2
 * and 1. Tests on the single payment therefore leave the batch alone.
 */
const [payment, ...batch] = [3, 2, 1].map((number) => taskKeys('580', `JC2025030900${number}`))
const SALE = taskKeys('80', CAR.saleInReview.carOrderNo)
const FEES = taskKeys('90', CLAIM.twoCars)
const registration = { regAuthId: 'RZ26000203' }
const authId = orderNumber(0)
const [applyJrn, carMercNo] = ['SQ26000301', 'CS80021']
const { carOrderNo } = CAR.depositReceived

const historyOf = (ask: Ask, { procInsId }: { procInsId: string }) =>
  ask<FlowNode[]>('/order/mngApp/purcAuditHis/detail', { flowInstanceId: procInsId })
/**
 * Counts the passed steps in the history of the task's flow. It takes the task first and returns
 * the function that asks, which is the form `booked` needs.
 */
const decided = (task: { procInsId: string }) => async (ask: Ask) =>
  (await historyOf(ask, task)).filter(({ auditFlag }) => auditFlag === 'S').length
const revoke = (task: { procInsId: string }) => (ask: Ask) =>
  ask('/order/mngApp/revokeFlow', { flowInstanceId: task.procInsId })
/** 1 once it has left this status. */
const leftStatus = (path: string, body: object | undefined, waiting: string) => async (ask: Ask) =>
  Number((await ask<{ status: string }>(path, body)).status !== waiting)

/**
 * Works only on a page with a single text box; with several, filling it would fail as ambiguous.
 */
const opinion = (app: App) => app.screen.getByRole('textbox')

holdOutcomes({
  'the pass of a payment': {
    async fill(app) {
      await app.start(`pages/procurementPayment/index?flowTaskId=${payment!.flowTaskId}`)
      await tapTo(app, '通过', 'pages/feeApplyMent/feeCheck')
    },
    button: '确定',
    endpoint: '/activity/purcAudit',
    bare: { fill: (app) => app.open(`pages/feeApplyMent/feeCheck?auditFlag=S&flowTaskId=${payment!.flowTaskId}`) },
    booked: decided(payment!),
    change: { by: revoke(payment!), says: '审核状态：待审核 → 申请撤销' },
  },
  'the pass of a batch': {
    async fill(app) {
      await app.start('pages/procurementPayment/mergeList')
      const ordAuditListReqVos = batch.map(({ flowTaskId }) => ({ flowTaskId, ordTaskType: '580' }))
      // The tasks of a batch are handed over as data beside the address, which itself carries only
      // the type and the batch flag.
      await app.enter('pages/purcSellAudit/purcCheck?type=S&isMerge=Y', { ordAuditListReqVos })
      await expect(app.screen.locator('.about')).toContainText(/共2项.*集采打款审核/s)
    },
    button: '确定',
    endpoint: '/batchAudit',
    booked: decided(batch[0]!),
  },
  'a hand-over': {
    async fill(app) {
      // The list is opened first so that the hand-over page has something to return to.
      await app.start('pages/procurementPayment/list')
      await app.open(`${MOVE}?type=ENTER&flowTaskId=${payment!.flowTaskId}`)
      await tapTo(app, '请选择人员', 'pages/purcSellAudit/selectMember')
      await tapTo(app, /林书瑶/, MOVE)
    },
    button: '确定',
    endpoint: '/taskTransfer',
    // Gathers the hand-overs from the steps of the flow. A step without such a list adds nothing.
    booked: async (ask) => (await historyOf(ask, payment!)).flatMap((node) => node.taskHandleDtoList ?? []).length,
  },
  'the rejection of a registration': {
    async fill(app) {
      await app.start(`pages/dealerAuthCheck/detail?regAuthId=${registration.regAuthId}`)
      await tapTo(app, '拒绝', 'pages/dealerAuthCheck/auditOpinion')
      await input(app, '经销商认证审核处理意见').fill('执照已过期')
    },
    button: '确定',
    endpoint: '/registAuth/authAudit',
    bare: {
      async fill(app) {
        await app.open(`pages/dealerAuthCheck/auditOpinion?status=F&regAuthId=${registration.regAuthId}`)
        await input(app, '经销商认证审核处理意见').fill('执照已过期')
      },
    },
    booked: leftStatus('/mng/compRegistAuth/registAuth/detailQuery', registration, 'P'),
    change: {
      by: (ask) =>
        ask<DealerRegistrationAuth>('/mng/compRegistAuth/registAuth/authAudit', {
          ...registration,
          status: 'S',
          tokerSalesman: '3',
        }),
      says: '认证状态：认证中 → 认证通过',
    },
  },
  'the return of an opening': {
    async fill(app) {
      await app.start(`pages/dealerOpenCheck/detail?authId=${authId}`)
      await tapTo(app, '回退', 'pages/dealerOpenCheck/auditOpinion')
      await app.screen.getByRole('textbox').fill('简称有误')
    },
    button: '确定',
    endpoint: '/compAuthAudit',
    bare: {
      async fill(app) {
        await app.open(`pages/dealerOpenCheck/auditOpinion?status=BACK&authId=${authId}`)
        await opinion(app).fill('简称有误')
      },
    },
    booked: leftStatus('/mng/compAuth/queryCompAuthInfo', { authId }, 'P'),
  },
  'the return of a merchant': {
    async fill(app) {
      await app.start(`pages/authDetail/index?applyJrn=${applyJrn}`)
      await tapTo(app, '回退', 'pages/authDetail/authBack')
      await input(app, '回退原因').fill('照片不清晰')
    },
    button: '提交',
    endpoint: '/certCarInfAudit',
    bare: {
      async fill(app) {
        await app.open(`pages/authDetail/authBack?applyJrn=${applyJrn}&carMercNo=${carMercNo}`)
        await input(app, '回退原因').fill('照片不清晰')
      },
    },
    booked: leftStatus(`/customer/mercIden/${applyJrn}`, undefined, '1'),
    change: {
      by: (ask) => ask('/vorn/pc/dealer/certCarInfAudit', { applyJrn, carMercNo, status: 'S' }),
      says: '认证状态：待审核 → 已通过',
    },
  },
  'the cancellation of a sale': {
    async fill(app) {
      await app.start(`pages/viewDetails/index?carOrderNo=${carOrderNo}`)
      await tapTo(app, '取消出售', 'pages/viewDetails/cancelSale')
    },
    button: '确定',
    endpoint: '/sellCancel',
    // The sale is cancelled once the order's status is 09, which gives 1; any other status gives
    // 0.
    booked: async (ask) =>
      Number(
        (await ask<CarOrderDetail>('/order/mngApp/ord/ordDetailQry', { carOrderNo })).ordBaseInfoVo!.ordSts === '09',
      ),
  },
})

test('a merchant whose pass has lost its answer can not be returned', async ({ app }) => {
  await app.start(`pages/authDetail/index?applyJrn=${applyJrn}`)
  // The pass is booked although its answer never arrives. The page has to find that out and leave
  // only the passed state in its bar, with no way to return the merchant.
  await app.loseAnswer('/certCarInfAudit')
  await app.button('通过').click()
  await app.answer('确定')
  await expect(bar(app)).toHaveText(['认证审核通过'])
})

const CORRECTED = taskKeys('280', MAINTENANCE.withTemplate)
// The last pair is the amount as it stands in the server's answer and the text to put in its
// place. `money` formats both for the comparison with the screen.
for (const [name, { flowTaskId }, detail, [held, other]] of [
  ['a payment', payment!, '/ctrlPurcPay/auditDetail', ['30000', '90000']],
  ['a maintenance claim', CORRECTED, '/carMaintenceApply/detailNew', ['2680', '9680']],
] as const)
  test(`${name} whose amount changes under the opinion is not passed before it is told`, async ({ app }) => {
    await app.start(`pages/procurementPayment/index?flowTaskId=${flowTaskId}`)
    await app.button('通过').click()
    await expect(app.screen.locator('.about .amount')).toHaveText(money(held))
    // Set up only after the old amount is on screen, so the page holds one figure while its next
    // read gives another. The real answer is fetched and changed as text: for the payment, 30000
    // becomes 90000 wherever it occurs.
    await app.page.route(`**${detail}`, async (route) => {
      const answer = await (await route.fetch()).text()
      await route.fulfill({ contentType: 'application/json', body: answer.replaceAll(held, other) })
    })
    const sent = app.sent('/purcAudit')
    await app.button('确定').click()
    await expect(app.dialog).toContainText(`金额：${money(held)} → ${money(other)}`)
    await app.answer('知道了')
    await expect(app.screen.locator('.about .amount')).toHaveText(money(other))
    // The first tap may only report the new amount. The decision goes out with the second, when
    // the reader has seen it.
    expect(sent).toHaveLength(0)
    await tapTo(app, '确定', 'pages/procurementPayment/index')
    expect(sent).toHaveLength(1)
  })

// The last two functions fill the form: one for the attempt whose answer is lost, the other with
// different content for the second attempt.
for (const [name, link, button, endpoint, decide, correct] of [
  [
    'a payment',
    `procurementPayment/index?flowTaskId=${payment!.flowTaskId}`,
    '通过',
    '/purcAudit',
    (app: App) => opinion(app).fill('同意'),
    (app: App) => opinion(app).fill('同意，请尽快付款'),
  ],
  [
    'a registration',
    `dealerAuthCheck/detail?regAuthId=${registration.regAuthId}`,
    '通过',
    '/authAudit',
    (app: App) => pick(app, '分配业务员', '沈若溪'),
    (app: App) => pick(app, '分配业务员', '周启航'),
  ],
  [
    'an opening',
    `dealerOpenCheck/detail?authId=${authId}`,
    '拒绝',
    '/compAuthAudit',
    (app: App) => opinion(app).fill('简称有误'),
    (app: App) => opinion(app).fill('执照已过期'),
  ],
] as const)
  test(`the decision on ${name} that was corrected after a lost answer is told to be another`, async ({ app }) => {
    await app.start(`pages/${link}`)
    await app.button(button).click()
    await decide(app)
    await app.loseAnswer(endpoint)
    await app.button('确定').click()
    await told(app, OFFLINE)
    await correct(app)
    // Recording starts after the lost attempt, so the first request isn't counted and the final
    // zero speaks of the second tap alone.
    const sent = app.sent(endpoint)
    await tapTo(app, '确定', `pages/${link.split('?')[0]}`)
    // The second tap leaves the form as a success would, but has to say that the earlier content
    // is what counts.
    await told(app, '上次提交已生效，但与现在填写的内容不同')
    expect(sent).toHaveLength(0)
  })

// The fourth value is merged into the server's answer; an empty object leaves it as it is. The
// patterns ending in `$` also require that nothing follows the number of cars.
for (const [name, link, button, answer, says] of [
  ['a refused sale', `purcSellAudit/sellDetail?flowTaskId=${SALE.flowTaskId}`, '拒绝', {}, /^\s*拒绝\s*车辆销售审核/],
  ['a claim over two cars', `feeApplyMent/detail?flowTaskId=${FEES.flowTaskId}`, '拒绝', {}, /2,236\.50.*等2台车$/s],
  [
    'a group purchase',
    `carGroupBuying/index?flowTaskId=${taskKeys('220', GROUP.toDecide).flowTaskId}`,
    '通过',
    {},
    /许知远　共\d+台车$/,
  ],
  [
    'an amount that comes with commas',
    `procurementPayment/index?flowTaskId=${payment!.flowTaskId}`,
    '通过',
    { payAmt: '177,500.00' },
    /177,500\.00/,
  ],
] as const)
  test(`the line above the opinion: ${name}`, async ({ app }) => {
    // Matches addresses ending in `detail` or `detailQuery` in any case, such as `auditDetail`. It
    // has to be in place before the start, because the first page already reads the details.
    await app.page.route(/detail(Query)?$/i, async (route) => {
      const { data, ...rest } = await (await route.fetch()).json()
      await route.fulfill({ json: { ...rest, data: { ...data, ...answer } } })
    })
    await app.start(`pages/${link}`)
    await app.button(button).click()
    await expect(app.screen.locator('.about')).toHaveText(says)
  })

for (const fails of ['from the start', 'at the tap'])
  test(`a payment whose amount can not be had ${fails} is passed`, async ({ app }) => {
    // Only the source of the amount fails; the rest of the task still loads.
    const lose = () => app.page.route('**/ctrlPurcPay/auditDetail', (route) => route.fulfill({ status: 500, json: {} }))
    await app.start(`pages/procurementPayment/index?flowTaskId=${payment!.flowTaskId}`)
    await expect(app.button('通过')).toBeVisible()
    // By now the detail page is complete, so the failure first meets the opinion page. In the
    // other case that page loads its amount and the failure comes just before the confirmation.
    if (fails === 'from the start') await lose()
    await tapTo(app, '通过', 'pages/feeApplyMent/feeCheck')
    await expect(app.screen.locator('.about')).toContainText('沈若溪')
    // A missing amount leaves its element out and doesn't show a zero or a blank, while the
    // applicant's name is there in both cases.
    await expect(app.screen.locator('.amount')).toHaveCount(fails === 'from the start' ? 0 : 1)
    await lose()
    await tapTo(app, '确定', 'pages/procurementPayment/index')
    // The history is read through a colleague, so the result doesn't rest on what the page claims.
    expect(await decided(payment!)(await colleagueOf(app))).toBe(1)
  })

test('a task that was handed over and has come back is decided in a batch', async ({ app }) => {
  const { flowTaskId } = batch[0]!
  await app.start('pages/procurementPayment/list')
  await app.open(`${MOVE}?type=ENTER&flowTaskId=${flowTaskId}`)
  await tapTo(app, '请选择人员', 'pages/purcSellAudit/selectMember')
  await tapTo(app, /许知远/, MOVE)
  // The hand-over takes effect but the page doesn't learn of it. The second tap therefore meets a
  // task that has already left this user, and the dialog must say so.
  await app.loseAnswer('/taskTransfer')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await app.button('确定').click()
  await expect(app.dialog).toContainText('审核状态：待审核 → 不再由您处理')
  await expect(app.dialog).not.toContainText('金额')
  await app.answer('知道了')
  const ask = await colleagueOf(app)
  // Gives the task back to the user of the page, so that the earlier hand-over no longer describes
  // its present state.
  await ask('/order/offlineTask/mngApp/taskTransfer', { flowTaskId, assigneeUserId: STAFF.admin.userId })
  await app.enter('pages/purcSellAudit/purcCheck?type=S&isMerge=Y', {
    ordAuditListReqVos: [{ flowTaskId, ordTaskType: '580' }],
  })
  await app.isOn('pages/purcSellAudit/purcCheck')
  // The batch page was entered from the hand-over page, so a successful decision returns there.
  await tapTo(app, '确定', MOVE)
  expect(await decided(batch[0]!)(ask)).toBe(1)
})

for (const [name, withdrawn] of [
  ['one task, whose refusal leaves the other', batch.slice(0, 1)],
  ['all tasks, while the request is lost', batch],
] as const)
  test(`a batch of which its applicants withdraw ${name}, tells no success that is none`, async ({ app }) => {
    await app.start('pages/procurementPayment/list')
    await app.enter('pages/purcSellAudit/purcCheck?type=S&isMerge=Y', {
      ordAuditListReqVos: batch.map(({ flowTaskId }) => ({ flowTaskId, ordTaskType: '580' })),
    })
    await opinion(app).fill('同意')
    const ask = await colleagueOf(app)
    // Compares the array itself, not its content: the first case passes a slice, which is a new
    // array, and the second passes `batch`.
    const isLost = withdrawn === batch
    if (isLost) {
      // The batch request fails before the tasks are withdrawn, so the second tap has to judge an
      // attempt whose outcome the page doesn't know.
      await app.lose('/batchAudit')
      await app.button('确定').click()
      await told(app, OFFLINE)
    }
    for (const task of withdrawn) await revoke(task)(ask)
    await app.button('确定').click()
    await told(app, '当前任务已被处理')
    // After a plain refusal the withdrawn task is dropped and one remains. When both are withdrawn
    // after a lost request, the line keeps naming two.
    await expect(app.screen.locator('.about')).toContainText(isLost ? '共2项' : '共1项')
    if (isLost) return
    await tapTo(app, '确定', 'pages/procurementPayment/list')
    // The remaining task must still pass, which shows that the refusal of its neighbour didn't
    // block it.
    expect(await decided(batch[1]!)(ask)).toBe(1)
  })
