import type { Locator, Page } from '@playwright/test'
import { expect } from './app'

/** For `test.use`: a window with a mouse and a keyboard, and no touch. */
export const laptop = { viewport: { width: 1440, height: 900 }, deviceScaleFactor: 1, isMobile: false, hasTouch: false }

/** Presses Tab until the focus is on `target`. */
export async function tabTo(target: Locator) {
  await expect(target).toBeVisible()
  for (let presses = 0; presses < 40 && !(await target.evaluate((it) => it === document.activeElement)); presses++)
    await target.page().keyboard.press('Tab')
  await expect(target).toBeFocused()
}

/** Drags with the left button from the middle of `target`. A hand that rests before it lets go flings nothing. */
export async function dragBy(target: Locator, right: number, down: number, { restMs = 0 } = {}) {
  const { mouse } = target.page()
  await target.hover()
  const { x, y, width, height } = (await target.boundingBox())!
  await mouse.down()
  await mouse.move(x + width / 2 + right, y + height / 2 + down, { steps: 6 })
  await target.page().waitForTimeout(restMs)
  await mouse.up()
}

export async function pressKeys(page: Page, ...keys: string[]) {
  for (const key of keys) await page.keyboard.press(key)
}
