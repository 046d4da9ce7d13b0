/*
 * Checks the filter pane: its menu, its controls, and what 重置 and 确定 do to the record of criteria.
 * The shelf prints the record as JSON, so tests compare whole records and notice a field too many
 * as well as one missing. The last test but one opens the filter from a list instead, and the last
 * checks taps on car cards.
 */
import { expect, test, type App } from '../../support/app'

const entry = (app: App, name: string) => app.screen.getByRole('navigation').getByRole('button', { name, exact: true })
const current = (app: App) => app.screen.locator('[aria-current=true]')
const criteria = async (app: App) => JSON.parse(await app.screen.getByRole('log').innerText())

test('menu and pane keep in step, also when a section appears', async ({ app, page }) => {
  // The low window leaves the pane something to scroll.
  await page.setViewportSize({ width: 390, height: 420 })
  await app.start('pages/gallery?shelf=Filter')
  const pane = app.screen.locator('.pane')
  // Pixels between the top of a section and the top of the pane; below 1 the section is at the
  // top, fractions aside.
  const distance = async (title: string) =>
    Math.abs((await app.row(title).boundingBox())!.y - (await pane.boundingBox())!.y)

  await expect(current(app)).toHaveText('收款人')
  await expect(entry(app, '车架号')).toHaveCount(0)
  await app.button('车辆费用').click()
  await expect(app.row('车架号')).toBeAttached()

  for (const title of ['金额', '条件', '车架号']) {
    await entry(app, title).click()
    await expect.poll(() => distance(title)).toBeLessThan(1)
    await expect(current(app)).toHaveText(title)
  }

  // The wheel acts on whatever lies under the pointer, so the pointer has to be over the pane
  // first.
  await pane.hover()
  await page.mouse.wheel(0, 5000)
  await expect(current(app)).toHaveText('条件')
  // The menu must scroll along, or its current entry could lie out of view.
  await expect(current(app)).toBeInViewport({ ratio: 0.9 })
})

test('controls write their fields, a check stops 确定, and 重置 empties the sections only', async ({ app }) => {
  await app.start('pages/gallery?shelf=Filter')
  await app.button('车辆费用').click()
  await app.row('车架号').getByRole('textbox').fill('183294')
  await app.row('金额').getByRole('textbox').last().fill('500')
  // The shortcut sets the lower bound to 10000 and drops the 500 typed as the upper one, so the
  // record below has no upper bound.
  await app.button('1万以上').click()
  await app.screen.getByRole('switch').click()
  await app.row('所属经销商').getByRole('button').click()
  await app.isOn('pages/common/selectPages')
  await app.screen.getByText('澜舟二手车经纪有限公司').click()
  await app.isOn('pages/gallery')
  await expect(app.row('所属经销商')).toContainText('澜舟二手车经纪有限公司')
  await app.row('付款完成日期').getByRole('button').first().click()
  await app.screen.locator('.option-sheet').getByRole('button', { name: '确定' }).click()
  await expect(app.screen.locator('.option-sheet:visible')).toHaveCount(0)
  expect(await criteria(app)).toEqual({
    tab: '待付款',
    feeType: 'CAR',
    vinNo: '183294',
    least: '10000',
    urgent: true,
    dealerId: 8,
    dealerName: '澜舟二手车经纪有限公司',
    paidFrom: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  })

  await app.button('确定').click()
  // The start date was picked without an end, which stops 确定.
  await expect(app.toast).toHaveText('请选择付款完成结束时间')
  await app.button('日常费用').click()
  await app.button('重置').click()
  await expect(app.screen.getByText('已重置1次')).toBeAttached()
  // Emptied text fields remain as '', so they are left out here. The tab belongs to no section and
  // keeps its value.
  const left = Object.entries(await criteria(app)).filter(([, value]) => value !== '')
  expect(Object.fromEntries(left)).toEqual({ tab: '待付款', states: [], urgent: false })
})

test('重置 on a new record leaves the former one as it stood', async ({ app }) => {
  await app.start('pages/gallery?shelf=Filter')
  await app.button('日常费用').click()
  // With this ticked, 重置 puts a new record in place of the old one. Later input must go to the new
  // record, while the note still shows the old one with DAILY.
  await app.screen.getByRole('checkbox', { name: 'fresh' }).click()
  await app.button('重置').click()
  await app.button('车辆费用').click()
  await app.row('车架号').getByRole('textbox').fill('183294')
  expect(await criteria(app)).toEqual({ tab: '全部', states: ['U'], feeType: 'CAR', vinNo: '183294' })
  expect(JSON.parse(await app.screen.getByRole('note').innerText())).toEqual({ tab: '待付款', feeType: 'DAILY' })
})

test('the list gets the new record of 重置 by 确定 only, with its bounds as typed', async ({ app }) => {
  const inForce = app.screen.getByRole('note')
  async function resetAndType() {
    await app.button('筛选').click()
    await app.screen.getByRole('checkbox', { name: 'fresh' }).click()
    await app.button('重置').click()
    await app.row('金额').getByRole('textbox').first().fill('1万')
  }
  await app.start('pages/gallery?shelf=Lists')
  await resetAndType()
  // Leaving by 返回 drops the reset, so even after a change of tab the list keeps its former record.
  await app.button('返回').click()
  await app.screen.getByRole('tab', { name: '分组' }).click()
  await expect(inForce).toHaveText('待付款')

  await resetAndType()
  await app.button('确定').click()
  await expect(app.title).toHaveText('Lists')
  // The bound arrives as the typed 1万, not turned into a number.
  await expect(inForce).toHaveText('全部,U,1万')
})

test('a card takes a tap on its car only, and a row in select mode reports its tick', async ({ app }) => {
  await app.start('pages/gallery?shelf=Cars')
  await app.screen.getByText('销售标价:').click()
  await app.button(/超期 采购员：许知远｜/).click()
  await app.button(/库存超期/).click()
  await app.screen.getByRole('button', { pressed: true }).click()
  // Four taps give three reports: the price label gives none, the car gives OD2, and the row in
  // select mode gives its tick on and off.
  await expect(app.row('事件').locator('.value')).toHaveText('OD2 OD2:true OD2:false')
})
