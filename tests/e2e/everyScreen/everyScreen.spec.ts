import { readdirSync } from 'node:fs'
import { registry } from '../../../src/app/registry'
import { expect, test, type App } from '../../support/app'
import { Inspector } from './inspector'
import { groups } from './table'
import type { Query, Step, Way } from './ways'

// SCREENSHOTS=<folder> also saves every screen, as <folder>/<width>/<group>/<route>.png. `-g` chooses a group.
const folder = process.env.SCREENSHOTS
const PHONE = { width: 390, height: 844 }
const SMALL_PHONE = { width: 320, height: 568 }

const rows = Object.values(groups).flatMap(({ screens }) => Object.entries(screens))
const ways = new Map(rows)

test.use({ deviceScaleFactor: 1, reducedMotion: 'reduce' })

test('every route has one file and one row, and nothing else has', () => {
  const routes = Object.keys(registry).toSorted()
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' }).filter((name) => name.includes('.'))
  expect(files.map((name) => `pages/${name.replace(/\.vue$/, '')}`).toSorted()).toEqual(routes)
  expect(rows.map(([route]) => `pages/${route}`).toSorted()).toEqual(routes)
})

/** A viewer takes only a full address, so one into the sample gets its origin here. */
function queryText(query: Query = {}) {
  const full = (value: string) => value.replace(/^(?=\/api\/)/, test.info().project.use.baseURL!)
  return Object.entries(query)
    .map(([key, value]) => `${key}=${encodeURIComponent(full(String(value)))}`)
    .join('&')
}

function targetOf(app: App, step: Step) {
  if (typeof step === 'function') return step(app)
  const byText = app.screen.getByText(step, { exact: true })
  return app.button(step).or(byText).filter({ visible: true }).first()
}

async function reach(app: App, inspector: Inspector, route: string, way: Way) {
  const { query, opener, steps = [], waits, becomes } = way
  const goal = `pages/${becomes ?? route}`
  if (opener && !query) await reach(app, inspector, opener, ways.get(opener)!)
  else {
    // Another address starts the app anew, so that no screen lives on what an earlier one has loaded.
    await app.page.goto(`/?${Date.now()}#/pages/${opener ?? route}?${queryText(query)}`)
    await app.isOn(opener ? `pages/${opener}` : goal)
  }
  for (const step of steps) {
    await inspector.rest()
    const target = targetOf(app, step)
    await (target instanceof Promise ? target : target.click())
  }
  await expect(app.screen).toHaveAttribute('data-route', goal)
  if (!waits) await inspector.rest()
  expect(await app.screen.getAttribute('data-route'), 'stays on the screen').toBe(goal)
}

for (const [name, { account = 'admin', screens }] of Object.entries(groups)) {
  test(`every screen opens: ${name}`, async ({ app }) => {
    test.setTimeout(Object.keys(screens).length * 20_000)
    const inspector = new Inspector(app)
    await inspector.watch()
    if (account) await app.start('', account)

    async function save(route: string) {
      const path = `${folder}/${app.page.viewportSize()!.width}/${name}/${route.replaceAll('/', '.')}.png`
      if (folder) await app.page.screenshot({ path, animations: 'disabled' })
    }

    async function faultsOf(route: string, way: Way) {
      await app.page.setViewportSize(PHONE)
      await reach(app, inspector, route, way)
      const faults = (await inspector.shown()).filter((fault) => fault !== `empty: ${way.onlySays}`)
      faults.push(...(await inspector.tooWide()))
      await save(route)

      await app.page.setViewportSize(SMALL_PHONE)
      if (way.measuresOnce) await reach(app, inspector, route, way)
      else if (!way.waits) await inspector.rest()
      await save(route)
      return [...faults, ...(await inspector.tooWide())]
    }

    const found: string[] = []
    for (const [route, way] of Object.entries(screens)) {
      const faults = await faultsOf(route, way).catch((error: Error) => [error.message])
      found.push(...[...inspector.takeHeard(), ...faults].map((fault) => `${route}: ${fault}`))
    }
    expect(found).toEqual([])
  })
}
