// Steps of the day's work that an area's own tests and the tours both take.
import type { Locator } from '@playwright/test'
import { toCents } from '../../src/utils/money'
import { expect, type App } from './app'
import { addFiles, photo, pickFiles } from './files'
import { exactRegion, face, input, keyIn, pick, radio, rows, search, tab, tapTo, turn } from './steps'

export const claimScreen = (name: string) => `pages/procurementPayment/payCheck/${name}`

/**
 * Strips all but digits, point and minus, so a row reading ¥1,234.50 gives 1234.50. The label is
 * part of the text, so it must hold none of these itself.
 */
export const cents = async (app: App, label: string) =>
  toCents((await app.row(label).innerText()).replace(/[^\d.-]/g, ''))

export const dashboardFigure = (app: App, name: string) => app.screen.locator('.data-card', { hasText: name })

export const scan = (app: App, label: string, file: string) =>
  pickFiles(app.row(label).getByRole('button', { name: '扫描识别' }), file)

/** The small buttons drop a tap that comes within a second of the last. */
export async function tapUntil(button: Locator, sign: Locator) {
  // Looks for the sign before each tap, so a tap that worked late is not repeated. After a dropped
  // one it waits 300 ms for the sign, then tries again at once.
  await expect(async () => {
    if (!(await sign.isVisible())) await button.click({ timeout: 1000 })
    await expect(sign).toBeVisible({ timeout: 300 })
  }).toPass({ intervals: [0] })
}

export async function leadTo(app: App, button: Locator, route: string) {
  // Only the top page counts as the sign; `isOn` then waits out the slide.
  await tapUntil(button, app.page.locator(`.page.top[data-route="${route}"]`))
  await app.isOn(route)
}

/** Taps a decision, and sends it with this opinion from the screen `on`. */
export async function decide(app: App, action: string, on: string, opinion: string) {
  await tapTo(app, action, on)
  // Needs exactly one text box on the screen `on`, and returns without waiting for the outcome.
  await app.screen.getByRole('textbox').fill(opinion)
  await app.button('确定').click()
}

export async function typePrice(app: App, price: string) {
  await tapTo(app, '价格标记', 'pages/carMent/footer/priceSign')
  await keyIn(app, face(app, '销售标价(万元)'), price)
}

export async function startClaim(app: App, ...choices: string[]) {
  await tapTo(app, '发起申请', claimScreen('index'))
  // Choices are matched by the beginning of their names and tapped in the given order; with none,
  // the screen keeps what it has set.
  for (const name of choices) await radio(app, name).click()
  await tapTo(app, '下一步', claimScreen('addFeeApply'))
}

/**
 * Starts on the item screen, and each selection returns there. Without `car` the link to a car is
 * left as it is.
 */
export async function fillItem(app: App, fee: string, amount: string, car?: { carOrderNo: string }) {
  const item = claimScreen('addChargeItem')
  if (car) {
    await tapTo(app, app.row('关联车辆'), claimScreen('selectCar'))
    await tapTo(app, rows(app).filter({ hasText: car.carOrderNo }), item)
  }
  // `row` matches the exact label, which matters here: 费用项金额 begins with the same characters.
  await tapTo(app, app.row('费用项'), claimScreen('selectFeeItem'))
  await tapTo(app, fee, item)
  await keyIn(app, app.row('费用项金额'), amount)
}

/**
 * `name` is a sample picture without its ending, and `on` is the screen that 确认 returns to.
 */
export async function addInvoice(app: App, name: string, on: string) {
  await tapTo(app, '添加发票', claimScreen('addInvoice'))
  await app.button('添加图片').click()
  await pickFiles(app.button('相册选择'), `sample/pictures/${name}.webp`)
  await tapTo(app, '确认', on)
}

/** A row that the cashier fills; the facts above it may have the same label. */
export const payRow = (app: App, label: string) =>
  exactRegion(app, '付款处理').getByRole('group', { name: label, exact: true })
export const pickToPay = (app: App, label: string, ...entries: string[]) =>
  turn(app, payRow(app, label).locator('.face'), ...entries)

export async function fillArrival(app: App, ...photos: string[]) {
  await tab(app, '线下收款').click()
  // `addFiles` waits for a list of exactly as many files as it was given, so the tile must be
  // empty before.
  await addFiles(app, app.button(/添加图片/), ...photos)
  await pick(app, '人工收款类型', '现金')
}

/** What an application for a refund can't do without. */
export async function fillRefund(app: App, amount: string, payee: string) {
  // The fee and payee screens both lead back to this form, which is filled but not sent.
  const form = 'pages/collectionMent/collRefund/index'
  await keyIn(app, face(app, '本次退款金额'), amount)
  await tapTo(app, face(app, '费用项'), claimScreen('selectFeeItem'))
  await tapTo(app, '售后维修费', form)
  await tapTo(app, face(app, '退款收款人'), claimScreen('addCollPerson'))
  await pick(app, '收款账户类型', '简易信息')
  await input(app, '收款人姓名').fill(payee)
  await tapTo(app, '确定', form)
}

export async function chooseRefund(app: App, method: string) {
  await tapTo(app, '发起退款', 'pages/collectionMent/collDetail/refundMode')
  await radio(app, method).click()
  await radio(app, '定金').click()
}

export async function fillPayOut(app: App) {
  await addFiles(app, app.button(/添加图片/), photo(1))
  await pick(app, '人工付款方式', '现金')
}

/** The car of an entry in the books. */
export async function pickCar(app: App, vin: string, form: string) {
  await tapTo(app, app.row('关联车辆').getByRole('button'), 'pages/accountMent/carSelect')
  await search(app, vin)
  // The search must have narrowed the list to one row first, since a tap on a locator that fits
  // several buttons fails.
  await expect(rows(app)).toHaveCount(1)
  await tapTo(app, rows(app).getByRole('button'), form)
}
