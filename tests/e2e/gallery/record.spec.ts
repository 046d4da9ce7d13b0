/*
 * Opens the gallery's Record shelf afresh for each test and checks how the rows of a record
 * behave: which of them are folded away, what a row hands to the page it opens, what 复制 puts on
 * the clipboard, and how rows, buttons and tags measure on the screen.
 */
import { expect, test } from '../../support/app'

test('folds outlast a new record, and a link hands over what it names', async ({ app }) => {
  await app.start('pages/gallery?shelf=Record')
  await expect(app.row('采购价(元)')).toContainText('1,234,567.89')
  await expect(app.row('经纪方')).toHaveCount(0)
  await expect(app.row('苏念安')).toHaveCount(0)
  await app.button('展开').click()
  // The record changes after the unfolding, on purpose: rows that were not on the page at all
  // before 展开 must now show without a second tap on it.
  await app.button('切换交易模式').click()
  await expect(app.row('经纪方')).toBeVisible()
  await expect(app.row('苏念安')).toContainText('6,000.50')

  await app.row('车辆照片').click()
  await app.isOn('pages/common/imageList')
  await expect(app.button('图片(2)')).toBeVisible()
})

test('复制 keeps the blanks of a text', async ({ app, context, page }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.start('pages/gallery?shelf=Record')
  await app.row('备注').getByRole('button', { name: '复制' }).click()
  await expect(app.toast).toHaveText('复制成功')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('过户完成后 3 个工作日')
})

test('a link and 复制 are as high as their row, a long tag stays inside, and a row opens its files', async ({
  app,
}) => {
  await app.start('pages/gallery?shelf=Record')
  for (const label of ['订单编号', 'VIN码', '备注']) {
    const row = (await app.row(label).boundingBox())!
    expect(row.height).toBeGreaterThan(37)
    for (const button of await app.row(label).getByRole('button').all()) {
      // With a precision of 0 the two heights may differ by less than half a pixel, which leaves
      // room for fractional layout.
      expect((await button.boundingBox())!.height).toBeCloseTo(row.height, 0)
    }
  }
  const tags = app.row('车辆标签').locator('.value, .tag')
  expect(await tags.evaluateAll((all) => all.filter((one) => one.scrollWidth > one.clientWidth).length)).toBe(0)

  await expect(app.row('申请凭证')).toContainText('暂无图片')
  await app.row('购车合同照片').getByRole('button').click()
  await expect(app.screen.getByText('文件列表(2)')).toBeVisible()
})
