import type { Locator, Request } from '@playwright/test'
import { expect, type App } from './app'

export const OFFLINE = '请检查您的手机网络连接是否正常'

/** A request's body or query, without the fields that every request carries. */
export function bodyOf(request: Request | undefined) {
  const all = request && (request.postDataJSON() ?? Object.fromEntries(new URL(request.url()).searchParams))
  const { pm: _pm, plat: _plat, ver: _ver, timestamp: _timestamp, ...own } = all ?? {}
  return own
}
export const bodies = (requests: Request[]) => requests.map(bodyOf)
export const lastOf = (requests: Request[]) => expect.poll(() => bodies(requests).at(-1))
export const success = (data: unknown) => ({ code: '000000', data })

export const rows = (app: App) => app.screen.getByRole('listitem')
export const input = (app: App, label: string) => app.row(label).getByRole('textbox')
export const value = (app: App, label: string) => app.row(label).locator('.value')
/** What takes the tap of a row: its picker, link or tile. */
export const face = (app: App, label: string) => app.row(label).getByRole('button').first()
export const chip = (app: App, section: string, name: string) =>
  app.row(section).getByRole('button', { name, exact: true })
export const tab = (app: App, name: string | RegExp) => app.screen.getByRole('tab', { name })
export const exactTab = (app: App, name: string) => app.screen.getByRole('tab', { name, exact: true })
export const region = (app: App, name: string | RegExp) => app.screen.getByRole('region', { name })
export const exactRegion = (app: App, name: string) => app.screen.getByRole('region', { name, exact: true })
export const radio = (app: App, start: string) => app.screen.getByRole('radio', { name: new RegExp(`^${start}`) })
export const bar = (app: App) => app.screen.locator('.bottom-view button')
export const qrCode = (app: App) => app.screen.getByRole('img', { name: '二维码' })
/** The open picker, and the entries that its wheels stand on. */
export const sheet = (app: App) => app.screen.locator('.option-sheet:visible')
export const standsOn = (app: App) => sheet(app).locator('.van-picker-column__item--selected')

/** The count above a list. */
export const total = async (app: App) => Number((await app.screen.getByText(/^共找到/).innerText()).replace(/\D/g, ''))

/** Waits for this toast, whatever others still stand. */
export const told = (app: App, text: string | RegExp) =>
  expect(app.toast.filter({ hasText: text }).first()).toBeVisible()

/** Taps a button, and waits until this is the only toast. */
export async function tapAndRead(app: App, button: string, message: string) {
  await app.button(button).click()
  await expect(app.toast).toHaveText(message)
}

export async function fill(app: App, texts: Record<string, string>) {
  for (const [label, text] of Object.entries(texts)) await input(app, label).fill(text)
}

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
  await opener.click()
  for (const name of entries) {
    const entry = sheet(app).getByRole('button', { name, exact: true })
    // An entry far from the middle lies outside its wheel.
    await entry.dispatchEvent('click')
    await expect(entry).toHaveClass(/selected/)
  }
  await sheet(app).getByRole('button', { name: '确定', exact: true }).click()
  await expect(sheet(app)).toHaveCount(0)
}

export const pick = (app: App, label: string, ...entries: string[]) => turn(app, face(app, label), ...entries)

export async function tapInSheet(app: App, ...names: string[]) {
  for (const name of names) await sheet(app).getByRole('button', { name, exact: true }).click()
}

/** As `pick`, with real taps: the entries must be in sight. */
export async function pickByTaps(app: App, label: string, ...entries: string[]) {
  await face(app, label).click()
  await tapInSheet(app, ...entries, '确定')
  await expect(sheet(app)).toHaveCount(0)
}

/** Opens a keypad, puts this amount in place of what it holds, and confirms. */
export async function keyIn(app: App, opener: Locator, amount: string) {
  await opener.click()
  const keypad = app.screen.locator('.keypad:visible')
  const { length } = await keypad.locator('output').innerText()
  for (const key of [...Array<string>(length).fill('删除'), ...amount, '确认'])
    await keypad.getByRole('button', { name: key, exact: true }).click()
  await expect(keypad).toHaveCount(0)
}

/** Narrows a list of tasks to a process group. `shown` is the one that it has now. */
export async function chooseGroup(app: App, name: string, shown = '流程分类') {
  await app.button(shown).click()
  await app.screen.getByRole('option', { name, exact: true }).click()
}

/** The same, and waits until only rows of that name are left. */
export async function showGroup(app: App, name: string, shown?: string) {
  await chooseGroup(app, name, shown)
  await expect(rows(app).filter({ hasNotText: name })).toHaveCount(0)
}

export async function search(app: App, text: string) {
  await app.screen.getByRole('searchbox').fill(text)
  await app.page.keyboard.press('Enter')
}

export async function dropDown(app: App, menu: string, option: string) {
  await app.button(menu).click()
  await app.screen.getByRole('dialog', { name: menu }).getByText(option, { exact: true }).click()
}
