/*
 * Checks that the gallery can be worked with a laptop's keyboard, wheel and mouse. The laptop
 * settings apply to the whole file, and each test starts the shelf it needs. Keys go to whatever
 * has the focus, so the tests first bring it to a control with tabTo and wait for it to enter a
 * layer before typing. Where a picker closes, the focus is expected back on the control that
 * opened it.
 */
import { expect, test } from '../../support/app'
import { dragBy, laptop, pressKeys, tabTo } from '../../support/laptop'

test.use(laptop)

test('a date three years back is picked by arrow key, mouse wheel and drag', async ({ app, page }) => {
  await app.start('pages/gallery?shelf=Pickers')
  const face = app.row('首次上牌日期').getByRole('button').first()
  await expect(face).toHaveText('2024-01-31')
  await tabTo(face)
  await page.keyboard.press('Enter')

  const wheels = app.screen.locator('.van-picker-column')
  const year = wheels.first().locator('.van-picker-column__item--selected')
  // The focus must have reached the year column before the arrow key is sent, or the key would go
  // elsewhere.
  await expect(wheels.first()).toBeFocused()
  await page.keyboard.press('ArrowUp')
  await expect(year).toContainText('2023')
  await wheels.first().hover()
  // Each kind of input moves the wheel by one year, from 2024 to 2023, 2022 and 2021. Waiting for
  // the year in between keeps one movement from running into the next.
  await page.mouse.wheel(0, -100)
  await expect(year).toContainText('2022')
  await dragBy(wheels.first(), 0, 44, { restMs: 350 })
  await expect(year).toContainText('2021')

  // Tab goes on to the month and ArrowDown turns January into February. The day 31 does not exist
  // there, so it becomes 28.
  await pressKeys(page, 'Tab', 'ArrowDown', 'Enter')
  await expect(face).toHaveText('2021-02-28')
  await expect(face).toBeFocused()
})

test('an amount is typed; Enter confirms it and Escape drops it', async ({ app, page }) => {
  await app.start('pages/gallery?shelf=Money')
  const field = app.row('定金').getByRole('button')
  await field.click()
  await app.button('4').click()
  await app.button('5').click()
  await page.keyboard.press('Enter')
  await expect(field).toHaveText('¥45.00')

  // An Enter that is held opens the keypad, and does not go on to confirm it.
  await page.keyboard.down('Enter')
  await expect(app.row('输入金额键盘')).toBeFocused()
  // A second down without an up is sent by Playwright as a repeat, as from a key that is held.
  await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  // A click beside the keypad must neither close it nor take its focus, since typing goes on right
  // after.
  await page.mouse.click(720, 120)
  await expect(app.row('输入金额键盘')).toBeFocused()
  // The amount grows from 45 to 450 and the comma makes it invalid. Backspace removes the comma,
  // .59 follows, and one more Backspace leaves 450.5.
  await page.keyboard.type('0,')
  await expect(app.row('输入金额键盘').getByRole('alert')).toHaveText('金额格式有误，请核对')
  await pressKeys(page, 'Backspace')
  await page.keyboard.type('.59')
  await pressKeys(page, 'Backspace', 'Enter')
  await expect(field).toHaveText('百¥450.50')

  // The 7 would give 450.57, so an unchanged field proves that Escape dropped it.
  await pressKeys(page, 'Enter', '7', 'Escape')
  await expect(app.row('输入金额键盘')).toBeHidden()
  await expect(field).toHaveText('百¥450.50')
})

test('pictures are paged through by drag and by arrow key', async ({ app, page }) => {
  await app.start('pages/gallery?shelf=Layers')
  await tabTo(app.row('car-image-preview'))
  await page.keyboard.press('Enter')
  const viewer = app.screen.locator('.picture-viewer')
  await expect(viewer).toContainText('2 / 3')
  await dragBy(viewer, -260, 0)
  await expect(viewer).toContainText('3 / 3')
  await page.keyboard.press('ArrowLeft')
  await expect(viewer).toContainText('2 / 3')
  await page.keyboard.press('Escape')
  await expect(viewer).toBeHidden()
})

test('a strip of tabs follows the mouse, and the drag chooses none', async ({ app }) => {
  await app.start('pages/gallery?shelf=Choices')
  const strip = app.screen.locator('.nav-tab').last()
  const chosen = await strip.getByRole('tab', { selected: true }).innerText()
  await dragBy(strip, -40, 0)
  // The strip has to start unscrolled: 40 pixels of drag are expected as exactly 40 pixels of
  // scrolling.
  expect(await strip.evaluate((it) => it.scrollLeft)).toBe(40)
  expect(await strip.getByRole('tab', { selected: true }).innerText()).toBe(chosen)
})

test('the keyboard reaches 长期, a region, the scan, and only those record rows that do something', async ({
  app,
  page,
}) => {
  await app.start('pages/gallery?shelf=Papers')
  // Listening takes a moment to begin, and a key is quicker than that.
  const chooser = page.waitForEvent('filechooser')
  await tabTo(app.row('主体名称').getByLabel('扫描识别'))
  await page.keyboard.press('Enter')
  // This settles once Enter has opened the file chooser; no file is given to it.
  await chooser
  const endless = app.screen.getByRole('checkbox', { name: '长期' })
  await tabTo(endless)
  await page.keyboard.press('Space')
  await expect(endless).toBeChecked()
  await expect(endless).toBeFocused()

  const home = app.row('归属地').getByRole('button').first()
  await tabTo(home)
  await page.keyboard.press('Enter')
  await expect(app.screen.locator('.van-picker-column:visible').first()).toBeFocused()
  await pressKeys(page, 'ArrowDown', 'Enter')
  await expect(home).toHaveText(/^.+-.+$/)
  await expect(home).toBeFocused()

  await app.open('pages/gallery?shelf=Record')
  await tabTo(app.row('订单编号').getByRole('button'))
  // A single Tab must lead straight to the button of the VIN row, so a row between them that took
  // the focus would fail here.
  await page.keyboard.press('Tab')
  await expect(app.row('VIN码').getByRole('button')).toBeFocused()
  await tabTo(app.row('车辆照片'))
  await page.keyboard.press('Enter')
  await app.isOn('pages/common/imageList')
})
