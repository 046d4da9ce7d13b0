/*
 * Checks what users see while requests fail, are refused or take long: the department picker and
 * the save of a new partner, the list of app versions, and a remark review. Failures are set up
 * with app.lose, app.reply or app.hold before the step that sends the request. Each test then goes
 * on through 重试 or a release until the real answer has come.
 */
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test } from '../support/app'

const LIST = 'pages/personnelManagement/index'
const FORM = 'pages/personnelManagement/personMentDetail'

test('a picker tells how its options stand, and the way back waits for a save', async ({ app }) => {
  await app.start(LIST)
  await app.lose('/userDept')
  await app.button('新增').click()
  await expect(app.toast).toContainText('网络')
  for (const [label, text] of Object.entries({ 人员姓名: '陆星野', 手机号码: '13900001111', 登录账号: 'lu_xy' })) {
    await app.row(label).getByRole('textbox').fill(text)
  }

  const sheet = app.screen.locator('.option-sheet:visible')
  // The first loss was used up when the form opened, so the request made by opening the picker
  // needs one of its own.
  await app.lose('/userDept')
  await app.row('归属部门').getByRole('button').click()
  await expect(sheet).toContainText('加载失败')
  const departments = await app.hold('/userDept')
  await sheet.getByRole('button', { name: '重试' }).click()
  await expect(sheet).toContainText('加载中...')
  // Lets the held answer through. Until then the sheet must say that it is loading.
  await departments()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)

  const added = app.sent('/userPartner/insert')
  const release = await app.hold('/userPartner/insert')
  await app.button('确定').click()
  // Back is pressed only once the save is known to be under way; earlier, the form would have
  // nothing to wait for.
  await expect.poll(() => added.length).toBe(1)
  await app.pressBack()
  await expect(app.toast).toHaveText('正在处理，请稍候')
  await app.isOn(FORM)
  // Recorded between the save and its answer, so that it counts the reload caused by the return
  // and not the list's first load.
  const reloads = app.sent('/userPartner/list')
  await release()
  await app.isOn(LIST)
  await expect(app.toast).toHaveText('提交成功')
  await expect(app.screen.getByRole('listitem').filter({ hasText: '陆星野' })).toBeVisible()
  expect(reloads).toHaveLength(1)
})

test('a refused record shows its reason, and an outdated one takes no action before 重试', async ({ app }) => {
  const upgrade = app.button('升级版本')
  await app.reply('/appVersion/list', { code: 500, msg: '版本服务维护中' })
  await app.start('pages/appVersions/index')
  await expect(app.screen.locator('.van-empty')).toContainText('版本服务维护中')
  await app.button('重试').click()
  await expect(upgrade).toBeEnabled()

  await app.lose('/appVersion/list')
  await app.screen.getByRole('tab').first().click()
  await expect(app.screen.getByRole('alert')).toContainText('刷新失败')
  await expect(app.row('版本号').first()).toBeVisible()
  await expect(upgrade).toBeDisabled()
  // Playwright would wait for a disabled button to become enabled. force taps it regardless, as a
  // user may, and the tap must be answered with a hint.
  await upgrade.click({ force: true })
  await expect(app.toast).toContainText('请先点击重试')
  await app.button('重试').click()
  await expect(upgrade).toBeEnabled()
  await expect(app.screen.getByRole('alert')).toHaveCount(0)
})

test('a review that failed to load can not be revoked', async ({ app }) => {
  await app.lose('/ordRemarkParamUpd/detailQuery')
  const { procInsId, ordTaskId } = taskKeys('350', CAR.overdue.carOrderNo)
  await app.start(`pages/fromH5/auditRemark?val=PURC_REMARK_PARM&procInsId=${procInsId}&ordTaskId=${ordTaskId}`)
  await expect(app.screen).toContainText('加载失败')
  await expect(app.button('撤销审核')).toHaveCount(0)
  await app.button('重试').click()
  await expect(app.button('撤销审核')).toBeVisible()
})
