import { expect, test } from '../support/app'
import { bodies, OFFLINE, told } from '../support/steps'

test('a threshold that the back end has numbered at a lost save keeps its number at the next', async ({ app }) => {
  const item = { warningName: '资金占用', warningValue: '5', warningSwitch: 'Y', id: null }
  await app.reply('/homeWarning/infoQry', { data: { saleManWarningList: [item] } })
  await app.start('pages/dataDoard/warnSet')
  const saves = app.sent('/homeWarning/infoSet')
  await app.row('预警值').getByRole('textbox').fill('7')
  await app.reply('/homeWarning/infoQry', { data: { saleManWarningList: [{ ...item, warningValue: '7', id: 12 }] } })
  await app.reply('/homeWarning/infoSet', { code: '000000' })
  await app.lose('/homeWarning/infoSet')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await app.row('预警值').getByRole('textbox').fill('8')
  await app.button('确定').click()
  await told(app, '设置成功')
  expect(bodies(saves).map(({ warningSetList }) => warningSetList)).toMatchObject([
    [{ ...item, warningValue: '7' }],
    [{ ...item, warningValue: '8', id: 12 }],
  ])
})
