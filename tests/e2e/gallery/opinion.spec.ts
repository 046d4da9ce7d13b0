/*
 * Tests the Opinion shelf, where a form is checked row by row, confirmed in a dialog and then
 * sent. Each test starts the shelf itself, because the second needs it with trimmed set. send
 * works only on a valid form, as a refused one never asks the question that it answers.
 */
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { input } from '../../support/steps'

async function send(app: App) {
  await app.button('确定').click()
  await app.answer('确定')
  return JSON.parse(await app.screen.locator('output.note').innerText())
}

test('rows are checked top down before the question, and the proofs go with the opinion', async ({ app }) => {
  await app.start('pages/gallery?shelf=Opinion')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请输入加签人员')
  await input(app, '加签人员').fill('陆星野')
  await app.button('确定').click()
  await expect(app.row('处理意见').getByRole('alert')).toHaveText('处理意见不能为空')

  // Without trimming, a single blank counts as an opinion and is sent unchanged.
  await input(app, '处理意见').fill(' ')
  expect(await send(app)).toMatchObject({ auditOpinion: ' ', qeltFileDtoList: [{ fileType: '158', filePathList: [] }] })

  // One character over the limit: the last of the 201 is cut off.
  await input(app, '处理意见').fill('同'.repeat(201))
  await app.button('添加图片').click()
  await app.isOn('pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(1))
  // Leaving the page before the picture shows could lose it, so the test waits here.
  await expect(app.button('查看图片')).toBeVisible()
  await app.button('返回').click()
  await app.isOn('pages/gallery')
  expect(await send(app)).toMatchObject({
    auditOpinion: '同'.repeat(200),
    qeltFileDtoList: [{ fileType: '158', filePathList: [expect.stringContaining('car-1')] }],
  })
})

test('blanks are no opinion where it is trimmed, and a read-only form can not be sent', async ({ app }) => {
  await app.start('pages/gallery?shelf=Opinion&trimmed=1')
  await input(app, '加签人员').fill('陆星野')
  await input(app, '处理意见').fill('  ')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('处理意见不能为空')

  await app.button('切换只读').click()
  await expect(app.button('确定')).toHaveCount(0)
  await expect(app.screen.locator('textarea:enabled, .required')).toHaveCount(0)
})
