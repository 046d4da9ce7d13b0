import type { Locator, Request } from '@playwright/test'
import { expect, type App } from './app'

/** A request's body or query, without the fields that every request carries. */
export function bodyOf(request: Request | undefined) {
  const all = request && (request.postDataJSON() ?? Object.fromEntries(new URL(request.url()).searchParams))
  const { pm: _pm, plat: _plat, ver: _ver, timestamp: _timestamp, ...own } = all ?? {}
  return own
}
export const bodies = (requests: Request[]) => requests.map(bodyOf)

export const rows = (app: App) => app.screen.getByRole('listitem')
export const input = (app: App, label: string) => app.row(label).getByRole('textbox')

/** Taps a button, given by its name, or anything else, and waits for the screen that it opens. */
export async function tapTo(app: App, target: string | RegExp | Locator, route: string) {
  await (typeof target === 'string' || target instanceof RegExp ? app.button(target) : target).click()
  await app.isOn(route)
}

export async function backTo(app: App, route: string) {
  await app.pressBack()
  await app.isOn(route)
}

/** Opens a picker, turns its wheels to these entries, and confirms. */
export async function turn(app: App, opener: Locator, ...entries: string[]) {
  const sheet = app.screen.locator('.option-sheet:visible')
  await opener.click()
  for (const name of entries) {
    const entry = sheet.getByRole('button', { name, exact: true })
    // An entry far from the middle lies outside its wheel.
    await entry.dispatchEvent('click')
    await expect(entry).toHaveClass(/selected/)
  }
  await sheet.getByRole('button', { name: '确定', exact: true }).click()
  await expect(sheet).toHaveCount(0)
}
