/*
 * Checks which taps tabs, segments, radios and the sort menu report, and what they show as chosen.
 * Every test begins on a fresh Choices shelf, whose event row collects the reports in order.
 */
import { expect, test } from '../../support/app'

test.beforeEach(({ app }) => app.start('pages/gallery?shelf=Choices'))

test('tabs report every tap, segments only a change, and a screen can set the tab', async ({ app }) => {
  const tab = (name: string) => app.screen.getByRole('tab', { name })
  const chosen = app.screen.getByRole('tab', { selected: true })
  await expect(app.screen.getByRole('tablist')).toHaveCount(5)
  await expect(chosen).toHaveText(['交易', '意向客户 128', '不限', '周', '全部'])

  for (const name of ['库存', '库存', '周', '日', '日']) await tab(name).click()
  await app.button('回到首项').click()
  await app.screen.getByRole('radio', { name: '线下退款' }).click()
  await expect(chosen).toHaveText(['库存', '车辆信息', '不限', '日', '全部'])
  await expect(app.screen.getByRole('radio', { checked: true, disabled: false })).toHaveText('线下退款')
  await expect(app.screen.getByRole('radio', { name: '全额结算' })).toBeDisabled()
  // Both taps on 库存 are reported. 周 is chosen already and 日 changes once, so three segment taps
  // give one 日0. 回到首项 moves its tab without a report.
  await expect(app.row('事件').locator('.value')).toHaveText('1库存 1库存 日0 线下退款')
})

test('a long sort menu fits a small phone, stays open on a choice, and closes on the shade', async ({ app, page }) => {
  await page.setViewportSize({ width: 375, height: 600 })
  const entry = (name: string) => app.screen.getByRole('menuitemradio', { name, exact: true })
  const ticked = app.screen.getByRole('menuitemradio', { checked: true })
  await app.button('排序').click()
  await expect(ticked).toHaveText(['库龄', '降序'])
  await expect(entry('降序')).toBeInViewport({ ratio: 0.99 })

  await entry('平均总成本').click()
  // The menu is not reopened between the two choices, so this tap fails if the first one closed
  // it.
  await entry('升序').click()
  await page.mouse.click(30, 400)
  await expect(app.screen.getByRole('menu')).toBeHidden()
  await app.button('排序').click()
  await expect(ticked).toHaveText(['平均总成本', '升序'])
})
