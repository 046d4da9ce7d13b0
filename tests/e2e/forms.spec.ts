import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test } from '../support/app'

const SCENE = 'pages/fromH5/index'
const REVIEW = 'pages/fromH5/auditRemark'

test('the remark of an order is changed after a question, reviewed and revoked', async ({ app }) => {
  const { carOrderNo } = CAR.showpiece
  const { procInsId, ordTaskId } = taskKeys('350', carOrderNo)
  const stored = { keyCount: '1', channel: '1', mortgage: '[1]', papers: '[1, 3]', note: '[急]' }
  const formData = encodeURIComponent(JSON.stringify(stored))
  await app.start(`${SCENE}?val=PURC_REMARK_PARM&update=true&carOrderNo=${carOrderNo}&formData=${formData}`)
  const changes = app.sent('/ordParam/update')
  await app.row('钥匙数量').getByRole('textbox').fill('3')
  await app.button('提交').click()
  await app.answer('取消')
  expect(changes).toHaveLength(0)

  await app.lose('/ordParam/update')
  for (const outcome of ['网络', '修改成功']) {
    await app.button('提交').click()
    await app.answer('确定')
    await expect(app.toast).toContainText(outcome)
  }
  await app.isOn('pages/work/index')
  expect(changes[1]!.postDataJSON()).toMatchObject({
    bizSceneCode: 'PURC_REMARK_PARM',
    ordRemarkFormParms: { keyCount: '3', mortgage: ['1'], papers: ['1', '3'], note: '[急]' },
  })

  await app.open(`${REVIEW}?val=PURC_REMARK_PARM&procInsId=${procInsId}&ordTaskId=${ordTaskId}&dis=true`)
  for (const [name, keys] of Object.entries({ 修改前采购备注: '1', 修改后采购备注: '3' })) {
    const row = app.screen.getByRole('region', { name }).getByRole('group', { name: '钥匙数量' })
    await expect(row.getByRole('textbox', { disabled: true })).toHaveValue(keys)
  }
  const revocations = app.sent('/revokeFlow')
  await app.doubleTap(app.button('撤销审核'))
  await expect(app.toast).toHaveText('撤销成功')
  await app.isOn('pages/work/index')
  expect(revocations.map((request) => request.postDataJSON())).toMatchObject([{ instanceId: procInsId, ordTaskId }])
})

test('a long text of a read-only form can be read whole', async ({ app }) => {
  const referrerPhone = '杭州岫禾澜舟二手车经纪服务有限责任公司城东分公司前台'
  const formData = encodeURIComponent(JSON.stringify({ referrerPhone }))
  await app.start(`${SCENE}?val=PURC_REMARK_PARM&dis=true&formData=${formData}`)
  await expect(app.row('介绍人电话').getByText(referrerPhone)).toBeInViewport({ ratio: 1 })
  await expect(app.row('介绍人电话').getByRole('textbox')).toHaveCount(0)
})

test('a scene whose form fails to load, or that has none, offers no 提交', async ({ app }) => {
  await app.lose('/getFormId')
  await app.start(`${SCENE}?val=earnest`)
  await expect(app.title).toHaveText('电子合同补充字段')
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('提交')).toHaveCount(0)
  await app.button('重试').click()
  await expect(app.screen).toContainText('公司暂未配置该表单')
  await expect(app.button('提交')).toHaveCount(0)
})
