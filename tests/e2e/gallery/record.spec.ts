import { expect, test } from '../../support/app'

test('folds outlast a new record, and a link hands over what it names', async ({ app }) => {
  await app.start('pages/gallery?shelf=Record')
  await expect(app.row('采购价(元)')).toContainText('1,234,567.89')
  await expect(app.row('经纪方')).toHaveCount(0)
  await expect(app.row('苏念安')).toHaveCount(0)
  await app.button('展开').click()
  await app.button('切换交易模式').click()
  await expect(app.row('经纪方')).toBeVisible()
  await expect(app.row('苏念安')).toContainText('6,000.50')

  await app.row('车辆照片').click()
  await app.isOn('pages/common/imageList')
  await expect(app.button('图片(2)')).toBeVisible()
})
