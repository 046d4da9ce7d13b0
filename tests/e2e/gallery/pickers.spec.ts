/*
 * Tests the Pickers shelf, where choices are made in sheets, chips and drop-down lists. The shelf
 * is started before each test and keeps a log of reported values, which the tests compare as a
 * whole, so a report too many fails as surely as a missing one. face opens a sheet, tapInSheet
 * moves within it, and leave presses a closing button and waits until the sheet is gone.
 */
import { expect, test, type App } from '../../support/app'
import { face, sheet, standsOn, tapInSheet } from '../../support/steps'

const reports = (app: App) => app.screen.getByRole('log')
/**
 * The exact match keeps a name from also finding options that merely contain it.
 */
const option = (app: App, name: string) => app.screen.getByRole('option', { name, exact: true })

async function leave(app: App, button: string) {
  await tapInSheet(app, button)
  // Waiting for the sheet to go keeps the next step from acting on one that is still closing.
  await expect(sheet(app)).toHaveCount(0)
}

test.beforeEach(({ app }) => app.start('pages/gallery?shelf=Pickers'))

test('a wheel starts on the bound value and reports only what is confirmed, once', async ({ app }) => {
  await face(app, '人员性别').click()
  await tapInSheet(app, '男')
  await leave(app, '取消')
  await face(app, '人员性别').click()
  // Standing on 女 again shows that the cancelled 男 was dropped.
  await expect(standsOn(app)).toHaveText('女')
  await tapInSheet(app, '男')
  await app.doubleTap(app.button('确定'))
  await expect(app.row('人员性别')).toContainText('男')

  await face(app, '只读').click()
  await expect(sheet(app)).toHaveCount(0)
  await face(app, '没有选项').click()
  await expect(sheet(app)).toContainText('暂无可选项')
  await leave(app, '确定')
  // One entry stands for all so far: the double tap reported once, and the cancelled, read-only
  // and empty pickers reported nothing.
  await expect(reports(app)).toHaveText(['"0"'])

  // Options that arrive under an open sheet.
  await face(app, '采购员').click()
  await expect(standsOn(app)).toHaveText('许知远')
  await tapInSheet(app, '沈若溪')
  await leave(app, '确定')
  await expect(app.row('采购员')).toContainText('沈若溪')

  await app.button('全部清空').click()
  for (const label of ['人员性别', '采购员', '车辆标签', '车辆颜色', '开户行城市', '起止日期'])
    await expect(app.row(label)).toContainText('请选择')
})

test('确定 on a wheel that is still spinning takes the entry it is heading for', async ({ app }) => {
  await face(app, '人员性别').click()
  await expect(standsOn(app)).toHaveText('女')
  // All in one turn of the browser, so that the wheel can't have come to rest.
  await sheet(app).evaluate((element) => {
    const target = element.querySelector('.van-picker-column')!
    // The finger moves 30 pixels down, which turns the wheel back towards 男. The entries run in
    // the order written, so the touch starts, moves and ends properly.
    for (const [type, clientY] of Object.entries({ touchstart: 700, touchmove: 730, touchend: 730 }))
      target.dispatchEvent(new TouchEvent(type, { touches: [new Touch({ identifier: 1, target, clientY })] }))
    element.querySelector<HTMLElement>('.confirm')!.click()
  })
  await expect(reports(app)).toHaveText(['"0"'])
})

test('a search ignores case, stands on its first match, and changes nothing without one', async ({ app }) => {
  // A locator is looked up when it is used, so it can be made before the sheet exists.
  const search = sheet(app).getByPlaceholder('请输入搜索的关键词')
  await face(app, '经销商').click()
  await search.fill('砺远')
  await expect(standsOn(app)).toHaveText('砺远MINI二手车')
  await search.fill('mini')
  await expect(sheet(app).locator('li')).toHaveText(['澄野Mini专营店', '砺远MINI二手车'])
  // 砺远MINI二手车 still matches, but a new search goes to the first match and not to the entry that it
  // stood on.
  await expect(standsOn(app)).toHaveText('澄野Mini专营店')
  await leave(app, '确定')

  await face(app, '经销商').click()
  await expect(search).toHaveValue('')
  await search.fill('沐川')
  await search.fill('沐川x')
  await expect(sheet(app)).toContainText('没有匹配的选项')
  // With no match, 确定 reports the value already held, which is why "1" comes twice; 清除 then adds
  // the empty one.
  await leave(app, '确定')
  await app.row('经销商').getByLabel('清除').click()
  await expect(reports(app)).toHaveText(['"1"', '"1"', '""'])
  await expect(sheet(app)).toHaveCount(0)
})

test('several values keep to their limit, and the way back drops what was pending', async ({ app }) => {
  await face(app, '车辆标签').click()
  // Two tags are held at the start, so this one fills the limit of three and the next is refused.
  await option(app, '急售').click()
  await option(app, '准新车').click()
  await expect(app.toast).toHaveText('已达到最大选择数量')
  await expect(sheet(app)).toContainText('最多可选择3项，已选择3项')
  await option(app, '一手车').click()
  await app.pressBack()
  await expect(sheet(app)).toHaveCount(0)

  await face(app, '车辆标签').click()
  // This fits the limit again because the way back dropped 急售 and restored 一手车.
  await option(app, '准新车').click()
  await leave(app, '确定')
  await expect(reports(app)).toHaveText(['["3","1","2"]'])
  await expect(app.row('车辆标签')).toContainText('一手车、准新车等3项')
  await expect(app.row('只读标签')).toContainText('一手车、准新车、无事故')
})

test('a colour is chosen by one tap, and chips are taken back by a second', async ({ app }) => {
  await face(app, '车辆颜色').click()
  // The colour's own button closes the sheet, with no 确定 after it.
  await leave(app, '其他颜色')
  await expect(app.row('车辆颜色').getByRole('button')).toHaveText('其他')
  await expect(app.row('车辆颜色').locator('.color-dot')).toHaveCount(0)

  const pressed = app.screen.getByRole('button', { pressed: true, disabled: false })
  const tapChip = (name: string) => app.screen.locator('main .chips').getByText(name).click()
  for (const name of ['车辆出库', '红色', '黑色', '白色']) await tapChip(name)
  // The chips are listed in page order and not in the order of the taps, so 黑色 comes before 红色.
  await expect(pressed).toHaveText(['车辆出库', '黑色', '红色'])
  await tapChip('车辆出库')
  await expect(pressed).toHaveText(['黑色', '红色'])
})

test('columns follow those to their left, and a range never ends before its start', async ({ app }) => {
  await face(app, '开户行城市').click()
  await expect(standsOn(app)).toHaveText(['江苏省', '其他'])
  await tapInSheet(app, '浙江省')
  // Another province puts the city column on that province's first city.
  await expect(standsOn(app)).toHaveText(['浙江省', '杭州市'])
  await tapInSheet(app, '宁波市')
  await leave(app, '确定')
  await expect(app.row('开户行城市')).toContainText('浙江省--宁波市')

  await face(app, '起止日期').click()
  await tapInSheet(app, '02月')
  // 2024 is a leap year, so day 31 becomes 29 in February. The end still stands on 31 January,
  // before the new start, and 确定 stays disabled until it is moved.
  await expect(standsOn(app)).toHaveText(['2024年', '02月', '29日'])
  await expect(sheet(app)).toContainText('结束时间不能早于开始时间')
  await expect(app.button('确定')).toBeDisabled()
  await sheet(app).getByRole('tab', { name: '结束时间' }).click()
  await expect(standsOn(app)).toHaveText(['2024年', '01月', '31日'])
  await tapInSheet(app, '03月')
  await leave(app, '确定')
  await expect(app.row('起止日期')).toContainText('2024-02-29 至 2024-03-31')
})

test('a drop-down reports a new choice only, and the way back closes it first', async ({ app }) => {
  const [state, age] = [app.screen.locator('[name=state]'), app.screen.locator('[name=age]')]
  const list = app.screen.getByRole('listbox')
  await state.click()
  await age.click()
  // Opening the second list must close the first.
  await expect(list).toHaveCount(1)
  await app.doubleTap(option(app, '30天以内'))
  await expect(age.locator('.in-use')).toHaveText('30天以内')
  await expect(list).toHaveCount(0)

  await age.click()
  // Choosing the value already in use closes the list but adds nothing to the log.
  await option(app, '30天以内').click()
  await expect(list).toHaveCount(0)
  await age.click()
  await app.pressBack()
  await expect(list).toHaveCount(0)
  // The way back was spent on closing the list, so the page itself must still be here.
  await app.isOn('pages/gallery')

  await app.button('全部清空').click()
  await expect(age).toHaveText('库龄')
  // The single entry covers the double tap, the repeated choice and the clearing: the last two
  // report nothing.
  await expect(reports(app)).toHaveText(['{"text":"30天以内","value":"30"}'])
})
