/*
 * Exercises the Lists shelf: the unit of the totals, the sticky group heads and the delayed
 * search, the last under a clock that the test moves by hand.
 */
import { expect, test } from '../../support/app'

test('totals switch their unit, and the head of the group in view stays on top', async ({ app, page }) => {
  await page.setViewportSize({ width: 390, height: 600 })
  await app.start('pages/gallery?shelf=Lists')
  // 1,234,567.89 divided by 10,000 is 123.456789, shown as 123.45: cut, not rounded.
  await expect(app.row('合计')).toContainText('应收款金额总计(万元):123.45')
  await app.screen.getByRole('tab', { name: '元', exact: true }).click()
  await expect(app.row('合计')).toContainText('应收款金额总计(元):1,234,567.89')

  await app.screen.getByRole('tab', { name: '分组' }).click()
  const february = app.screen.getByRole('list', { name: '2025-02' }).getByRole('listitem')
  await expect(february).toHaveCount(5)
  await app.scrollToBottom()
  await expect(february).toHaveCount(15)
  await february.nth(3).evaluate((row) => row.scrollIntoView())
  const head = await app.screen.locator('.group-head', { hasText: '2025-02' }).boundingBox()
  // With zero digits the two tops may differ by less than half a pixel.
  expect(head!.y).toBeCloseTo((await app.screen.locator('.scroller').boundingBox())!.y, 0)
})

test('quick typing is one search, and the search key adds no second one', async ({ app, page }) => {
  await page.clock.install()
  await app.start('pages/gallery?shelf=Lists')
  const box = app.screen.getByRole('searchbox')
  await box.click()
  await page.clock.pauseAt(Date.now() + 60_000)
  for (const key of '123') {
    await box.press(key)
    // Pauses of 400 ms must not start a search, but the 500 ms after the last key must.
    await page.clock.runFor(400)
  }
  await page.clock.runFor(100)
  await expect(app.screen.getByRole('log')).toHaveText('123')

  await box.press('4')
  await box.press('Enter')
  await page.clock.runFor(1000)
  await expect(app.screen.getByRole('log')).toHaveText('123,1234')
})
