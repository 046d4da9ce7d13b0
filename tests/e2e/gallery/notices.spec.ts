/*
 * Tests the Notices shelf: modal dialogs, whose answers are collected as text in one row, and the
 * order card, which is filled by a request. The shelf is started before each test. For the card,
 * requests are held back or lost to bring about moments in which a former car could still be on
 * show.
 */
import { expect, test } from '../../support/app'

test.beforeEach(({ app }) => app.start('pages/gallery?shelf=Notices'))

test('modals answer once, only by button, and an answer may ask again', async ({ app }) => {
  const answers = app.row('回答').locator('.value')
  await app.row('car-modal').click()
  await app.answer('确定')
  await expect(app.dialog).toHaveText(/^车辆已删除\s*确定$/)
  // The way back removes the second dialog and adds no answer, so one confirm remains.
  await app.pressBack()
  await expect(app.dialog).toHaveCount(0)
  await expect(answers).toHaveText('confirm')

  await app.row('car-modals').click()
  await expect(app.dialog.getByRole('button')).toHaveText(['取消', '保存草稿', '离开'])
  await app.dialog.getByRole('checkbox').click()
  await app.answer('离开')
  await expect(answers).toHaveText('confirm leave')
  await expect(app.row('car-modals')).toContainText('不再提醒')
  await app.row('car-modals').click()
  // The tick set the first time must still be there when the question is asked again.
  await expect(app.dialog.getByRole('checkbox')).toBeChecked()
})

test('the order card never shows the car of another number', async ({ app }) => {
  const card = app.screen.locator('.base-info')
  const choose = (name: string) => app.screen.getByRole('tab', { name }).click()
  await expect(card).toContainText('VIN LLY7K2D51L2046718')
  const asked = app.sent('/qryAuditInfo')

  const release = await app.hold('/qryAuditInfo')
  await choose('未审核')
  // The former car must disappear while the next is still being fetched.
  await expect(card).toBeHidden()
  await choose('非订单')
  // The late answer belongs to a choice already left, so it must not bring the card back.
  await release()
  await expect(card).toBeHidden()
  // The list fills as requests go out; one entry shows that 非订单 sent none.
  expect(asked.map((request) => request.postDataJSON().carOrderNo)).toEqual(['OD20250326001702'])

  await choose('未审核')
  await expect(card).toContainText('澄野Mini')
  await expect(app.button('查看采购审核')).toBeHidden()

  await app.lose('/qryAuditInfo')
  await choose('已审核')
  await expect(app.toast).toBeVisible()
  // After a failed request the card stays hidden instead of keeping the last car.
  await expect(card).toBeHidden()
})

test('the order card leads to the order and to its approval; a broken picture gives way', async ({ app }) => {
  await expect(app.screen.locator('.pictures img')).toHaveCount(1)
  await app.button('查看采购审核').click()
  await app.isOn('pages/purcSellAudit/checkflow')
  await app.pressBack()
  await app.isOn('pages/gallery')
  await app.button(/砺远X7/).click()
  await app.isOn('pages/viewDetails/index')
})
