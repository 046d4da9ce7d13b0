/*
 * Works the app by keys, mouse drags and the wheel, under the options that `laptop` sets for the
 * tests here. The tests share no state: they open their own screen and judge by focus, route, text
 * and geometry. Where an input must not get through, the test performs it and then checks that
 * nothing has changed.
 */
import { SAMPLE_PASSWORD } from '../../sample/kit/company'
import { expect, test } from '../support/app'
import { dragBy, laptop, pressKeys, tabTo } from '../support/laptop'
import { nextCaptcha } from '../support/signIn'

test.use(laptop)

test('the keyboard alone signs in, and reaches nothing under the mask', async ({ app, page }) => {
  const code = await nextCaptcha(app, () => page.goto('/'))
  for (const [field, text] of [
    ['请输入账号', `admin@${app.company}`],
    ['请输入密码', SAMPLE_PASSWORD],
    ['请输入验证码', code],
  ] as const) {
    await tabTo(app.screen.getByPlaceholder(field))
    await page.keyboard.type(text)
  }
  const agreement = app.screen.getByRole('checkbox')
  await tabTo(agreement)
  await expect(agreement).toHaveCSS('outline-style', 'solid')
  await page.keyboard.press('Space')
  await expect(agreement).toBeChecked()

  // The answer to the login is held until answer() is called, so the mask stays up meanwhile.
  // Space would untick the box if it got through.
  const answer = await app.hold('login')
  await tabTo(app.button('登录'))
  await page.keyboard.press('Enter')
  await expect(page.locator('.mask')).toBeVisible()
  await agreement.press('Space')
  await expect(agreement).toBeChecked()
  await answer()
  await app.isOn('pages/work/index')
})

test('in a low window the sign-in picture is gone and the button in view', async ({ app, page }) => {
  await page.goto('/')
  await expect(app.screen.locator('.picture')).toBeVisible()
  await page.setViewportSize({ width: 1366, height: 650 })
  await expect(app.screen.locator('.picture')).toBeHidden()
  await expect(app.button('登录')).toBeInViewport({ ratio: 1 })
})

test('a dialog keeps the focus until Escape, which answers nothing and leaves no page', async ({ app, page }) => {
  await app.start('pages/mine/setting/index')
  await tabTo(app.button('退出登录'))
  // The second Enter must not answer the dialog that the first one opened; the focus lies on the
  // dialog itself, not on a button.
  await pressKeys(page, 'Enter', 'Enter')
  await expect(app.dialog).toBeFocused()
  for (const name of ['取消', '确定', '取消']) {
    await page.keyboard.press('Tab')
    await expect(app.dialog.getByRole('button', { name })).toBeFocused()
  }
  // Shift+Tab goes from 取消 back to 确定, so Escape is pressed on the confirming button and must
  // still confirm nothing. The second Escape finds no dialog and must not leave the page.
  await pressKeys(page, 'Shift+Tab', 'Escape', 'Escape')
  await expect(app.dialog).toBeHidden()
  await app.isOn('pages/mine/setting/index')
  await expect(app.button('退出登录')).toBeFocused()
})

test('the mouse pulls a list down without opening the row, and turns the carousel', async ({ app, page }) => {
  await app.start('pages/carMent/carMentList/index')
  const row = app.screen.locator('.stock-row').first()
  await expect(row).toBeVisible()
  // The wait starts before the drag, or a quick reload of page 1 could be missed.
  await Promise.all([
    page.waitForRequest((request) => request.postData()?.includes('"pageNum":1') ?? false),
    dragBy(row, 0, 150),
  ])
  // Upwards nothing follows the mouse, and it is no tap either.
  await dragBy(row, 0, -40)
  await app.isOn('pages/carMent/carMentList/index')

  await app.open('pages/carMent/detail?carId=1')
  const carousel = app.screen.locator('.carousel')
  await expect(carousel).toContainText('1/')
  // Backwards, where it would not go by itself.
  const count = (await carousel.innerText()).split('/')[1]!.trim()
  // A pull to the right from 1 lands on the last picture, and ArrowRight then wraps round to 1.
  await dragBy(carousel, 250, 0)
  await expect(carousel).toHaveText(`${count}/${count}`, { timeout: 2000 })
  await tabTo(carousel)
  await page.keyboard.press('ArrowRight')
  await expect(carousel).toHaveText(`1/${count}`, { timeout: 2000 })
})

test('the focus does not hide under a sticky head', async ({ app, page }) => {
  await app.start('pages/carMent/detail?carId=1')
  const row = app.row('车辆配置')
  await row.focus()
  await page.keyboard.press('Tab')
  // Puts the row at the very top, where the sticky head can cover it; focusing it again has to
  // bring it clear.
  await row.evaluate((it) => it.scrollIntoView())
  await page.keyboard.press('Shift+Tab')
  await expect(row).toBeFocused()
  const head = (await app.screen.getByRole('tablist').boundingBox())!
  expect((await row.boundingBox())!.y).toBeGreaterThanOrEqual(head.y + head.height)
})

test('the mouse wheel zooms the picture of an avatar', async ({ app, page }) => {
  await app.start('pages/mine/avatar/index')
  const frame = app.screen.getByRole('img', { name: '头像裁剪' })
  const width = async () => (await frame.locator('img').boundingBox())!.width
  const before = await width()
  await frame.hover()
  await page.mouse.wheel(0, -500)
  // Zero digits allow a difference below 0.5 pixels, and polling gives the zoom time to settle.
  await expect.poll(width).toBeCloseTo(2 * before, 0)
})
