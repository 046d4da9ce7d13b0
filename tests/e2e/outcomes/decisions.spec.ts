import type { FlowNode } from '../../../src/api/audit/flows'
import type { DealerRegistrationAuth } from '../../../src/api/dealers/registrations'
import type { CarOrderDetail } from '../../../src/api/orders/detail'
import { orderNumber } from '../../../sample/dealers/seeds'
import { MAINTENANCE } from '../../../sample/reviews/claims'
import { CAR } from '../../../sample/world/lot'
import { STAFF } from '../../../sample/world/parties'
import { taskKeys } from '../../../sample/world/tasks'
import { money } from '../../../src/utils/money'
import { expect, test } from '../../support/app'
import { colleagueOf, holdOutcomes, type Ask } from '../../support/outcomes'
import { bar, input, OFFLINE, tapTo, told } from '../../support/steps'

const MOVE = 'pages/purcSellAudit/purcNextCheck'
const [payment, ...batch] = [3, 2, 1].map((number) => taskKeys('580', `JC2025030900${number}`))
const registration = { regAuthId: 'RZ26000203' }
const authId = orderNumber(0)
const [applyJrn, carMercNo] = ['SQ26000301', 'CS80021']
const { carOrderNo } = CAR.depositReceived

const historyOf = (ask: Ask, { procInsId }: { procInsId: string }) =>
  ask<FlowNode[]>('/order/mngApp/purcAuditHis/detail', { flowInstanceId: procInsId })
const decided = (task: { procInsId: string }) => async (ask: Ask) =>
  (await historyOf(ask, task)).filter(({ auditFlag }) => auditFlag === 'S').length
const revoke = (task: { procInsId: string }) => (ask: Ask) =>
  ask('/order/mngApp/revokeFlow', { flowInstanceId: task.procInsId })
/** 1 once it has left this status. */
const leftStatus = (path: string, body: object | undefined, waiting: string) => async (ask: Ask) =>
  Number((await ask<{ status: string }>(path, body)).status !== waiting)

holdOutcomes({
  'the pass of a payment': {
    async fill(app) {
      await app.start(`pages/procurementPayment/index?flowTaskId=${payment!.flowTaskId}`)
      await tapTo(app, '通过', 'pages/feeApplyMent/feeCheck')
    },
    button: '确定',
    endpoint: '/activity/purcAudit',
    look: '/flowTask/query',
    booked: decided(payment!),
    change: { by: revoke(payment!), says: '审核状态：待审核 → 申请撤销' },
  },
  'the pass of a batch': {
    async fill(app) {
      await app.start('pages/procurementPayment/mergeList')
      const ordAuditListReqVos = batch.map(({ flowTaskId }) => ({ flowTaskId, ordTaskType: '580' }))
      await app.enter('pages/purcSellAudit/purcCheck?type=S&isMerge=Y', { ordAuditListReqVos })
      await expect(app.screen.locator('.about')).toContainText(/共2项.*\d,\d{3}\.\d\d.*集采打款审核/s)
    },
    button: '确定',
    endpoint: '/batchAudit',
    booked: decided(batch[0]!),
    change: { by: revoke(batch[1]!), says: '待审核任务：2项 → 1项' },
  },
  'a hand-over': {
    async fill(app) {
      await app.start('pages/procurementPayment/list')
      await app.open(`${MOVE}?type=ENTER&flowTaskId=${payment!.flowTaskId}`)
      await tapTo(app, '请选择人员', 'pages/purcSellAudit/selectMember')
      await tapTo(app, /林书瑶/, MOVE)
    },
    button: '确定',
    endpoint: '/taskTransfer',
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
    booked: async (ask) =>
      Number(
        (await ask<CarOrderDetail>('/order/mngApp/ord/ordDetailQry', { carOrderNo })).ordBaseInfoVo!.ordSts === '09',
      ),
  },
})

test('a merchant whose pass has lost its answer can not be returned', async ({ app }) => {
  await app.start(`pages/authDetail/index?applyJrn=${applyJrn}`)
  await app.loseAnswer('/certCarInfAudit')
  await app.button('通过').click()
  await app.answer('确定')
  await expect(bar(app)).toHaveText(['认证审核通过'])
})

const CLAIM = taskKeys('280', MAINTENANCE.withTemplate)
for (const [name, { flowTaskId }, detail, [held, other]] of [
  ['a payment', payment!, '/ctrlPurcPay/auditDetail', ['30000', '90000']],
  ['a maintenance claim', CLAIM, '/carMaintenceApply/detailNew', ['2680', '9680']],
] as const)
  test(`${name} whose amount changes under the opinion is not passed before it is told`, async ({ app }) => {
    await app.start(`pages/procurementPayment/index?flowTaskId=${flowTaskId}`)
    await app.button('通过').click()
    await expect(app.screen.locator('.about .amount')).toHaveText(money(held))
    await app.page.route(`**${detail}`, async (route) => {
      const answer = await (await route.fetch()).text()
      await route.fulfill({ contentType: 'application/json', body: answer.replaceAll(held, other) })
    })
    const sent = app.sent('/purcAudit')
    await app.button('确定').click()
    await expect(app.dialog).toContainText(`金额：${money(held)} → ${money(other)}`)
    await app.answer('知道了')
    await expect(app.screen.locator('.about .amount')).toHaveText(money(other))
    expect(sent).toHaveLength(0)
    await tapTo(app, '确定', 'pages/procurementPayment/index')
    expect(sent).toHaveLength(1)
  })

test('a task that was handed over and has come back is decided in a batch', async ({ app }) => {
  const { flowTaskId } = batch[0]!
  await app.start('pages/procurementPayment/list')
  await app.open(`${MOVE}?type=ENTER&flowTaskId=${flowTaskId}`)
  await tapTo(app, '请选择人员', 'pages/purcSellAudit/selectMember')
  await tapTo(app, /许知远/, MOVE)
  await app.loseAnswer('/taskTransfer')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await app.button('确定').click()
  await expect(app.dialog).toContainText('审核状态：待审核 → 不再由您处理')
  await app.answer('知道了')
  const ask = await colleagueOf(app)
  await ask('/order/offlineTask/mngApp/taskTransfer', { flowTaskId, assigneeUserId: STAFF.admin.userId })
  await app.enter('pages/purcSellAudit/purcCheck?type=S&isMerge=Y', {
    ordAuditListReqVos: [{ flowTaskId, ordTaskType: '580' }],
  })
  await app.isOn('pages/purcSellAudit/purcCheck')
  await tapTo(app, '确定', MOVE)
  expect(await decided(batch[0]!)(ask)).toBe(1)
})
