/*
 * Opens the screens of the table in a browser, with one test per group, and gathers what looks
 * wrong instead of stopping at the first fault. For a route, `reach` follows the row's address and
 * taps, and the screen is then measured at 390 and at 320 pixels. If it asked for more than one
 * thing beyond the app's own start, `denials` opens it again with requests held, then failed, and
 * looks for claims of emptiness that the full answer does not make. The screens of a group share
 * one tab and one `Inspector`, whose lists are emptied by reading, so the order of calls matters.
 */
import { readdirSync } from 'node:fs'
import { registry } from '../../../src/app/registry'
import { expect, test, type App } from '../../support/app'
import { Inspector } from './inspector'
import { SideRequests } from './sideRequests'
import { groups } from './table'
import type { Query, Step, Way } from './ways'

// SCREENSHOTS=<folder> also saves every screen, as <folder>/<width>/<group>/<route>.png. `-g` chooses a group.
const folder = process.env.SCREENSHOTS
const PHONE = { width: 390, height: 844 }
const SMALL_PHONE = { width: 320, height: 568 }

const rows = Object.values(groups).flatMap(({ screens }) => Object.entries(screens))
/**
 * Of two rows for one route the map keeps the later, so the test below compares `rows`, where a
 * duplicate still shows.
 */
const ways = new Map(rows)

test.use({ deviceScaleFactor: 1, reducedMotion: 'reduce' })

test('every route has one file and one row, and nothing else has', () => {
  const routes = Object.keys(registry).toSorted()
  // The listing holds folders too, and the dot tells files from them. A file that isn't `.vue`
  // keeps its ending and so fails the comparison.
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
  // Hidden copies are dropped before `first`, which would otherwise settle on one that can't be
  // tapped.
  return app.button(step).or(byText).filter({ visible: true }).first()
}

/** `beforeLast` comes before the tap or the link that opens the screen itself. */
async function reach(app: App, inspector: Inspector, route: string, way: Way, beforeLast?: () => Promise<unknown>) {
  const { query, opener, steps = [], waits, becomes } = way
  const goal = `pages/${becomes ?? route}`
  // The opener gets no `beforeLast`, so its own requests run freely.
  // `dealerOpenCheck/auditOpinion` goes through `detail`, which goes through `list`, so every
  // opener named without a query needs a row.
  if (opener && !query) await reach(app, inspector, opener, ways.get(opener)!)
  else if (beforeLast && !steps.length) {
    await app.load('', `/?${Date.now()}`)
    await inspector.rest()
    await beforeLast()
    await app.enter(`pages/${route}?${queryText(query)}`)
  } else {
    // Another address starts the app anew, so that no screen lives on what an earlier one has loaded.
    await app.load(`pages/${opener ?? route}?${queryText(query)}`, `/?${Date.now()}`)
    await app.isOn(opener ? `pages/${opener}` : goal)
  }
  for (const step of steps) {
    await inspector.rest()
    // Must come before `targetOf`, as a step that is a function may act as soon as it is called.
    if (step === steps.at(-1)) await beforeLast?.()
    const target = targetOf(app, step)
    await (target instanceof Promise ? target : target.click())
  }
  if (beforeLast) return
  await expect(app.screen).toHaveAttribute('data-route', goal)
  if (!waits) await inspector.rest()
  // Read once more after the rest, since a screen may move on when its answers arrive.
  expect(await app.screen.getAttribute('data-route'), 'stays on the screen').toBe(goal)
}

/**
 * Matches `未付款`, `0台` and `0.00`, but not `10`, `0.5` or `1,000`.
 */
const DENIES = /暂无|尚未|没有|未\S{1,3}$|(^|[^\d.,])0(\.0+)?(?![\d.,])/

/** What the screen denies while it doesn't know, or calls zero. The whole answer may say the same. */
async function denials(app: App, inspector: Inspector, route: string, way: Way, known: string[]) {
  const side = new SideRequests(app, inspector)
  const unfounded = async (when: string) => {
    const left = [...known]
    // Each known line excuses one equal line: with `0` known once and read twice, the second
    // stays. `left` is copied per call because `splice` uses it up.
    const added = (await inspector.texts()).filter(
      (line) => !left.includes(line) || !left.splice(left.indexOf(line), 1),
    )
    return added.filter((line) => DENIES.test(line)).map((line) => `reads, ${when}: ${line}`)
  }
  try {
    await reach(app, inspector, route, way, side.hold)
    const goal = `pages/${way.becomes ?? route}`
    await side.letRecordThrough(goal)
    await app.isOn(goal)
    const late = await unfounded('before all has come')
    await side.fail()
    return [...late, ...(await unfounded('where the rest has failed'))]
  } finally {
    await side.end()
    inspector.takeHeard()
  }
}

for (const [name, { account = 'admin', screens }] of Object.entries(groups)) {
  test(`every screen opens: ${name}`, async ({ app }) => {
    // Twenty seconds a screen and twenty for the start: four screens get 100 seconds.
    test.setTimeout((Object.keys(screens).length + 1) * 20_000)
    const inspector = new Inspector(app)
    // Comes before the start, as the listeners and the script in the page miss whatever happened
    // earlier.
    await inspector.watch()
    if (account) await app.start('', account)
    await inspector.rest()
    // Every fresh load asks these again, so they don't count as the screen's own.
    const byTheStart = inspector.takeAsked()

    async function save(route: string) {
      const path = `${folder}/${app.page.viewportSize()!.width}/${name}/${route.replaceAll('/', '.')}.png`
      if (folder) await app.page.screenshot({ path, animations: 'disabled' })
    }

    async function faultsOf(route: string, way: Way) {
      await app.page.setViewportSize(PHONE)
      inspector.takeAsked()
      await reach(app, inspector, route, way)
      const asked = inspector.takeAsked().filter((path) => !byTheStart.includes(path))
      const known = await inspector.texts()
      const faults = (await inspector.shown()).filter((fault) => fault !== `empty: ${way.onlySays}`)
      faults.push(...(await inspector.tooWide()))
      await save(route)

      await app.page.setViewportSize(SMALL_PHONE)
      // The new width alone doesn't make such a screen measure again, so it is opened anew.
      if (way.measuresOnce) await reach(app, inspector, route, way)
      else if (!way.waits) await inspector.rest()
      await save(route)
      faults.push(...(await inspector.tooWide()))
      // A single request is the record itself, which leaves nothing on the side to hold.
      return asked.length > 1 ? [...faults, ...(await denials(app, inspector, route, way, known))] : faults
    }

    const found: string[] = []
    for (const [route, way] of Object.entries(screens)) {
      // A screen that can't be reached becomes one fault, and the rest of the group is still
      // tried.
      const faults = await faultsOf(route, way).catch((error: Error) => [error.message])
      found.push(...[...inspector.takeHeard(), ...faults].map((fault) => `${route}: ${fault}`))
    }
    expect(found).toEqual([])
  })
}
