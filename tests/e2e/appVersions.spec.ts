/*
 * Raises the version of all seven listed rows at once and checks what happens when one change
 * fails or hangs, or when the list doesn't load or fit. Both tests begin from the state that
 * `beforeEach` waits for: seven rows at 3.1.8.
 */
import { expect, test, type App } from '../support/app'

const versions = (app: App) => app.row('版本号').locator('.value')

async function changeTo(app: App, version: string) {
  await app.button('升级版本').click()
  await app.screen.getByPlaceholder('请输入内容').fill(version)
  await app.button('确定').click()
}

test.beforeEach(async ({ app }) => {
  await app.start('pages/appVersions/index')
  await expect(versions(app)).toHaveText(Array(7).fill('3.1.8'))
})

test('all changes are awaited, a failed one is counted, and a second try completes it', async ({ app }) => {
  const changes = app.sent('/pubbase/appVersion')
  await changeTo(app, '3.2')
  await expect(app.screen.getByRole('alert')).toContainText('三或四段数字')
  expect(changes).toHaveLength(0)

  await app.lose('/pubbase/appVersion')
  await app.screen.getByPlaceholder('请输入内容').fill('3.2.0')
  // Seven requests for two taps; the armed loss takes one of them, hence 1 of 7 failed and 6 rows
  // raised.
  await app.doubleTap(app.button('确定'))
  await expect(app.toast).toHaveText('7条中有1条修改失败，请重试')
  await expect(versions(app).filter({ hasText: '3.2.0' })).toHaveCount(6)
  expect(changes).toHaveLength(7)

  const release = await app.hold('/pubbase/appVersion')
  const reloads = app.sent('/appVersion/list')
  await changeTo(app, '3.2.0')
  await expect.poll(() => changes.length).toBe(14)
  // All seven rows are sent again, as entries 7 to 13. Entry 7 is held, so waiting for 8 to 13
  // leaves one open, and the list must not be reloaded yet.
  await Promise.all(changes.slice(8).map((change) => change.response()))
  expect(reloads).toHaveLength(0)
  await release()
  await expect(app.toast).toHaveText('升级成功')
  await expect(versions(app)).toHaveText(Array(7).fill('3.2.0'))
  await expect(app.row('地址').first()).toContainText('/car/huawei/update-3.2.0.wgt')
})

test('after a tab change the former rows are gone, and an incomplete list is not changed', async ({ app }) => {
  const changes = app.sent('/pubbase/appVersion')
  await app.lose('/appVersion/list')
  await app.screen.getByRole('tab', { name: '岫禾澜舟助手' }).click()
  await expect(app.button('重试')).toBeVisible()
  await expect(versions(app)).toHaveCount(0)
  await expect(app.button('升级版本')).toBeHidden()

  // Seven rows again, but one belongs to another `appType`, so nothing may be sent.
  const content = [...Array(6).fill('mng'), 'car'].map((appType) => ({ appType, version: '2.5.3' }))
  await app.reply('/appVersion/list', { data: { content } })
  await app.button('重试').click()
  await changeTo(app, '2.6.0')
  await expect(app.toast).toContainText('未作修改')
  expect(changes).toHaveLength(0)
})
