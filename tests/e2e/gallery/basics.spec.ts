/*
 * Checks page state, the bottom bar and copying on the Basics shelf of the gallery. Each test
 * starts the app there anew and judges by what taps and the back button leave on the screen. The
 * copy test also changes the browser's clipboard, which it must do before the app starts.
 */
import { expect, test } from '../../support/app'

const BASICS = 'pages/gallery?shelf=Basics'

test('the same route open twice keeps two states, and a popup stays with its page', async ({ app }) => {
  await app.start(BASICS)
  await app.row('VIN码').getByRole('textbox').fill('lower')
  await app.row('燃料类型').getByRole('button').click()
  await app.open(BASICS)
  // Looked up in the whole page, as the popup left open on the first copy must not show over the
  // second.
  await expect(app.page.getByRole('button', { name: '汽油' })).toHaveCount(0)
  await app.row('VIN码').getByRole('textbox').fill('upper')

  await app.pressBack()
  await expect(app.row('VIN码').getByRole('textbox')).toHaveValue('lower')
  await expect(app.button('汽油')).toBeVisible()
  // Back closes an open popup or question first; the page itself is left only by a further back.
  await app.pressBack()
  await expect(app.button('汽油')).toBeHidden()
  await app.button('提问').click()
  await app.pressBack()
  await expect(app.dialog).toHaveCount(0)
  await app.isOn('pages/gallery')
  await app.pressBack()
  await app.isOn('pages/work/index')
})

test('the bar hides what the user may not do, and folds the rest behind 更多', async ({ app }) => {
  await app.start(BASICS)
  await expect(app.screen.locator('footer').getByRole('button')).toHaveText([/价格标记/, '录入备注', '更多', '提交'])
  await app.button('更多').click()
  await expect(app.screen.getByRole('menuitem')).toHaveText(['库存状态', '删除车辆'])
  await app.screen.getByRole('menuitem', { name: '删除车辆' }).click()
  await expect(app.toast).toHaveText('点了删除车辆')
  await expect(app.screen.getByRole('menu')).toHaveCount(0)

  await app.button('菜单').click()
  await app.screen.getByRole('menuitem', { name: '录入备注' }).click()
  await expect(app.toast).toHaveText('点了录入备注')
})

test('a number is copied without its blanks, within the tap, and a refused copy is told', async ({
  app,
  context,
  page,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  // As strict as an iPhone, which takes no copy once the tap is over.
  await page.addInitScript(() => {
    let inTap = false
    const tap = () => {
      inTap = true
      setTimeout(() => (inTap = false))
    }
    // Capturing on the window sets the flag before the app's own click handlers run. The timer of
    // zero clears it after them, so a copy that first waits for a timer or an answer is refused.
    addEventListener('click', tap, true)
    const write = navigator.clipboard?.writeText
    Object.assign(navigator.clipboard ?? {}, {
      writeText: async (text: string) => (inTap ? write.call(navigator.clipboard, text) : Promise.reject()),
    })
  })
  await app.start(BASICS)
  await app.button('复制').click()
  await expect(app.toast).toHaveText('复制成功')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('6222021234567890')

  await page.evaluate(() => Object.assign(navigator.clipboard, { writeText: () => Promise.reject() }))
  await app.button('复制').click()
  // The toast of the first copy may still be on screen, so the last one is read.
  await expect(app.toast.last()).toHaveText('复制失败，请重试')
})
