/*
 * Bundles moves that recur on the bookkeeping screens: searching, choosing from a drop-down, and
 * picking a car, which searches its own page and then returns to the calling form.
 */
import { expect, type App } from '../../support/app'
import { rows, tapTo } from '../../support/steps'

export const OFFLINE = '请检查您的手机网络连接是否正常'

export async function search(app: App, text: string) {
  await app.screen.getByRole('searchbox').fill(text)
  await app.page.keyboard.press('Enter')
}

export async function pickCar(app: App, vin: string, form: string) {
  await tapTo(app, app.row('关联车辆').getByRole('button'), 'pages/accountMent/carSelect')
  await search(app, vin)
  // Without this wait the tap could meet the list before the search has narrowed it.
  await expect(rows(app)).toHaveCount(1)
  await tapTo(app, rows(app).getByRole('button'), form)
}

export async function dropDown(app: App, menu: string, option: string) {
  await app.button(menu).click()
  await app.screen.getByRole('dialog', { name: menu }).getByText(option, { exact: true }).click()
}
