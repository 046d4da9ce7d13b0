/*
 * Measures what the production build loads: the weight and number of files at the start, the
 * requests of single screens, and the recovery of lost files. Responses are gathered from the page
 * as they come in and then weighed by a shared script, which also supplies the limits for the
 * start.
 */
import type { Page, Response } from '@playwright/test'
import { startLimits, weigh } from '../../scripts/weight.mjs'
import { expect, test } from '../support/app'

test.skip(!!process.env.E2E_DEV, 'The development server sends every module by itself.')

function collect(page: Page) {
  const responses: Response[] = []
  page.on('response', (response) => responses.push(response))
  return responses
}

test('the start is light, and brings all that sign-in draws', async ({ app, page }) => {
  // Must come before the page is opened, as earlier responses are not gathered.
  const responses = collect(page)
  await page.goto('/')
  await app.isOn('pages/login')
  // Push is the last to start, and counts too.
  await page.waitForFunction(() => 'pushStandIn' in window)
  await page.waitForLoadState('networkidle')

  const { KB, files } = await weigh(responses, ['script', 'stylesheet'])
  expect(KB, files.join(' ')).toBeLessThan(startLimits.KB)
  expect(files.length, files.join(' ')).toBeLessThanOrEqual(startLimits.requests)
  expect(files.filter((file) => /workbench|common/.test(file))).toEqual([])
})

test('a screen after the workbench takes a handful of requests', async ({ app, page }) => {
  // The wait is set up along with the start, so a quick answer isn't missed. The common file has
  // then arrived before the gathering begins and is not charged to the first screen.
  await Promise.all([page.waitForResponse(/assets\/common-.*\.js/), app.start()])
  const responses = collect(page)
  for (const [link, shown] of [
    ['pages/systemUser/index', 'input'],
    ['pages/carMent/carMentList/index', '[role=listitem]'],
    ['pages/carMent/detail?carId=1', '[role=group]'],
  ] as const) {
    await app.open(link)
    await expect(app.screen.locator(shown).first()).toBeVisible()
    // Emptying the array in place leaves the listener with the same one, so each screen is counted
    // by itself.
    const { files } = await weigh(responses.splice(0), ['script', 'stylesheet'])
    expect(files.length, files.join(' ')).toBeLessThanOrEqual(8)
  }
})

test('lost files of the workbench and of the common parts come on 重试, each sheet once and in its place', async ({
  app,
  page,
}) => {
  // Reads the name up to the hyphen, so "assets/common-" gives "common". Sheets without an address
  // add nothing.
  const sheets = () =>
    page.evaluate(() => [...document.styleSheets].flatMap(({ href }) => href?.match(/(?<=assets\/)\w+/) ?? []))
  async function retry(files: RegExp) {
    await expect(app.button('重试')).toBeVisible()
    await page.unroute(files)
    await app.button('重试').click()
  }
  const [workbench, common] = [/assets\/workbench-/, /assets\/common-/]
  for (const files of [workbench, common]) await page.route(files, (route) => route.abort())

  await app.start()
  await retry(workbench)
  await expect(app.screen).toContainText('业务管理')
  await app.open('pages/carMent/carMentList/index')
  await retry(common)
  await expect(app.screen).toContainText('共找到')

  // A screen's own rules win over the common ones only by coming later.
  const order = await sheets()
  // A sheet added again by a retry would make the list longer than its set.
  expect(order).toEqual([...new Set(order)])
  expect(order.slice(order.indexOf('common'))).toContain('carMentList')
})
