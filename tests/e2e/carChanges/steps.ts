import { expect, type App } from '../../support/app'

export const DETAIL = 'pages/carMent/detail'

export async function more(app: App, action: string) {
  await app.button('更多').click()
  await app.screen.getByRole('menuitem', { name: action }).click()
}

/** Turns the wheel of a row to an entry. */
export async function choose(app: App, label: string, entry: string) {
  const sheet = app.screen.locator('.option-sheet:visible')
  await app.row(label).getByRole('button').click()
  for (const name of [entry, '确定']) await sheet.getByRole('button', { name, exact: true }).click()
  await expect(sheet).toHaveCount(0)
}
