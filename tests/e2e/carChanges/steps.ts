/*
 * Holds the detail page's path and taps actions in its 更多 menu.
 */
import type { App } from '../../support/app'

export const DETAIL = 'pages/carMent/detail'

export async function more(app: App, action: string) {
  await app.button('更多').click()
  await app.screen.getByRole('menuitem', { name: action }).click()
}
