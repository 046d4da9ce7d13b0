/*
 * Checks the warning settings screen when a save is lost or part of its data cannot be read.
 * Prepared answers stand in for the thresholds or the targets before the screen asks for them, and
 * the recorded request bodies show what a save really carried. The messages are awaited before the
 * bodies are compared, so the comparison meets finished saves.
 */
import { expect, test } from '../support/app'
import { bodies, input, lastOf, OFFLINE, told } from '../support/steps'

test('a threshold that the back end has numbered at a lost save keeps its number at the next', async ({ app }) => {
  const item = { warningName: '资金占用', warningValue: '5', warningSwitch: 'Y', id: null }
  await app.reply('/homeWarning/infoQry', { data: { saleManWarningList: [item] } })
  await app.start('pages/dataDoard/warnSet')
  const saves = app.sent('/homeWarning/infoSet')
  await app.row('预警值').getByRole('textbox').fill('7')
  // The screen has already opened with id null, so this answer serves a later reading. It gives
  // the row id 12, as if the lost save had been stored.
  await app.reply('/homeWarning/infoQry', { data: { saleManWarningList: [{ ...item, warningValue: '7', id: 12 }] } })
  await app.reply('/homeWarning/infoSet', { code: '000000' })
  // The first press has to end offline and the second in success, so this loss is used up before
  // the 000000 answer above it.
  await app.lose('/homeWarning/infoSet')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await app.row('预警值').getByRole('textbox').fill('8')
  await app.button('确定').click()
  await told(app, '设置成功')
  // The first body still has id null, and the second must carry 12 without the screen being opened
  // again.
  expect(bodies(saves).map(({ warningSetList }) => warningSetList)).toMatchObject([
    [{ ...item, warningValue: '7' }],
    [{ ...item, warningValue: '8', id: 12 }],
  ])
})

test('refused targets leave a salesman’s thresholds open, and are not sent', async ({ app }) => {
  // The refusal comes as code 403 in the body of an HTTP 200 answer, unlike the 502 in the next
  // test.
  await app.page.route('**/reportDataConfig/detail/query', (route) => route.fulfill({ json: { code: 403 } }))
  await app.start('pages/dataDoard/warnSet?configCategory=07&userId=4')
  const [limits, targets] = [app.sent('/homeWarning/infoSet'), app.sent('/reportDataConfig/set')]
  await app.screen.getByRole('checkbox').click()
  await input(app, '预警值').fill('600000')
  await expect(app.button('重试')).toBeVisible()
  await app.button('确定').click()
  await lastOf(limits).toMatchObject({ userId: '4', warningSetList: [{ warningValue: '600000' }] })
  await told(app, '设置成功')
  // Read only after the success message, when the save has run its course.
  expect(targets).toHaveLength(0)
})

test('without thresholds and targets there is nothing to save', async ({ app }) => {
  await app.page.route('**/reportDataConfig/detail/query', (route) => route.fulfill({ status: 502, body: '' }))
  await app.reply('/homeWarning/infoQry', { data: null })
  await app.start('pages/dataDoard/warnSet?configCategory=07&userId=4')
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('确定')).toBeDisabled()
})

test('the number 0 is no threshold: its row asks for one, and the save stops', async ({ app }) => {
  await app.reply('/homeWarning/infoQry', {
    data: { carWarningList: [{ warningName: '库龄', warningValue: 0, warningSwitch: 'Y' }] },
  })
  await app.start('pages/dataDoard/warnSet')
  // A stored 0 shows as an empty field, so the save below stops and names the row by its
  // warningName.
  await expect(input(app, '预警值')).toHaveValue('')
  await app.button('确定').click()
  await told(app, '请设置【库龄】预警值')
})
