import { randomBytes } from 'node:crypto'
import { test as base, expect, type Locator, type Page, type Request, type Route } from '@playwright/test'
import { registry } from '../../src/app/registry'

export { expect }

/** The app in a browser, signed in to a company that no other test knows. */
export class App {
  readonly company = randomBytes(4).toString('hex')
  /** The top page, with its popups. */
  readonly screen: Locator
  readonly title: Locator
  readonly toast: Locator
  /** The question or message that lies over every page. */
  readonly dialog: Locator

  constructor(readonly page: Page) {
    this.screen = page.locator('.page.top')
    this.title = this.screen.locator('h1')
    this.toast = page.locator('.toast')
    this.dialog = page.locator('.shade:not(.fade-leave-active) > .dialog')
  }

  /** Starts the app with a session of a sample account, and opens `link` on top of the workbench. */
  async start(link = '', account = 'admin') {
    const token = await (await this.page.request.post(`/api/sample/session/${account}@${this.company}`)).text()
    await this.page.addInitScript((value) => {
      if (window !== top || location.protocol === 'about:' || sessionStorage.seeded) return
      sessionStorage.seeded = true
      localStorage.setItem('App-Token', JSON.stringify(value))
    }, token)
    await this.load(link)
    await expect(this.screen).not.toHaveAttribute('data-route', 'pages/index')
    if (link) await this.isOn(routeOf(link))
  }

  /** Loads the app anew, and opens `link` on top of its first screen. */
  async load(link: string, address = '/') {
    const byAddress = link && !isClosed(link)
    await this.page.goto(byAddress ? `${address}#/${link}` : address)
    if (!link || byAddress) return
    await this.isOn('pages/work/index')
    await this.enter(link)
  }

  /** Types a link into the address. A screen that the registry closes to links is opened as the app does. */
  async open(link: string) {
    if (isClosed(link)) await this.enter(link)
    else await this.follow(link)
    await this.isOn(routeOf(link))
  }

  /** Types a link into the address, wherever that leads. */
  async follow(link: string) {
    await this.page.evaluate((hash) => (location.hash = hash), `/${link}`)
  }

  /** Lets the top page open a screen, and hand it a record. */
  async enter(link: string, given?: unknown) {
    await this.page.evaluate(openFromTop, [`/${link}`, given] as const)
  }

  /** Waits until this route is on top and has stopped sliding. */
  async isOn(route: string) {
    await expect(this.screen).toHaveAttribute('data-route', route)
    await expect(this.page.locator('.pages.sliding')).toHaveCount(0)
  }

  button(name: string | RegExp) {
    return this.screen.getByRole('button', { name, exact: true })
  }

  /** A form row or a read-only row, by its label. */
  row(label: string) {
    return this.screen.getByRole('group', { name: label, exact: true })
  }

  async answer(button: string) {
    await this.dialog.getByRole('button', { name: button, exact: true }).click()
  }

  /** Two taps on one spot, as quick as a finger. */
  async doubleTap(target: Locator) {
    await target.dblclick({ delay: 30 })
  }

  /** The browser's back button as a user presses it: `page.goBack()` would not skip entries made without a gesture. */
  async pressBack() {
    const mouse = await this.page.context().newCDPSession(this.page)
    for (const type of ['mousePressed', 'mouseReleased'] as const) {
      await mouse.send('Input.dispatchMouseEvent', { type, x: 1, y: 1, button: 'back', clickCount: 1 })
    }
    await mouse.detach()
  }

  async scrollToBottom() {
    await this.screen.locator('.scroller').evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight))
  }

  /** A finger that moves through these points. */
  async drag(points: [x: number, y: number][], holdMs = 0) {
    // A raw touch waits for nothing, and what is still arriving takes none.
    await expect(this.page.locator('.pages.sliding, [class*=-enter-active], [class*=-leave-active]')).toHaveCount(0)
    const touch = await this.page.context().newCDPSession(this.page)
    for (const [index, [x, y]] of points.entries()) {
      await touch.send('Input.dispatchTouchEvent', {
        type: index ? 'touchMove' : 'touchStart',
        touchPoints: [{ x, y }],
      })
      await this.page.waitForTimeout(index ? 20 : holdMs)
    }
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await touch.detach()
  }

  async pullDown() {
    const { y } = (await this.screen.locator('.scroller').boundingBox())!
    await this.drag([20, 50, 120, 220].map((down) => [195, y + down]))
  }

  /** Collects the requests to an endpoint, named by the end of its path, from now on. */
  sent(endpoint: string) {
    const requests: Request[] = []
    this.page.on('request', (request) => matches(endpoint)(new URL(request.url())) && requests.push(request))
    return requests
  }

  /** A route with `times` would end all interception once it is used up, and so let a held request go. This one stays. */
  private async next(endpoint: string, handle: (route: Route) => Promise<void>) {
    let used = false
    await this.page.route(matches(endpoint), (route) => {
      if (used) return route.fallback()
      used = true
      return handle(route)
    })
  }

  /** The connection is lost for the next request to an endpoint. */
  async lose(endpoint: string) {
    await this.next(endpoint, (route) => route.abort())
  }

  /** The next request to an endpoint is carried out, and its answer is lost. */
  async loseAnswer(endpoint: string) {
    await this.next(endpoint, (route) => route.fetch().then(() => route.abort()))
  }

  /** The next request to an endpoint gets this answer. */
  async reply(endpoint: string, json: object) {
    await this.next(endpoint, (route) => route.fulfill({ json }))
  }

  /** Holds the next request to an endpoint; the returned function lets it go and waits for its answer. */
  async hold(endpoint: string) {
    let release!: () => void
    let answered!: () => void
    const released = new Promise<void>((done) => (release = done))
    const over = new Promise<void>((done) => (answered = done))
    await this.next(endpoint, async (route) => {
      await released
      await route.continue()
      await (await route.request().response())?.finished()
      answered()
    })
    return async () => {
      release()
      await over
      await this.page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 50))))
    }
  }
}

const routeOf = (link: string) => link.split('?')[0]!
const isClosed = (link: string) => registry[routeOf(link)]?.link !== undefined

interface Drawn {
  component?: {
    props: { page?: { shown: boolean; open(url: string, given: unknown): unknown } }
    subTree: Drawn
  } | null
  children?: unknown
}

/** Runs in the browser, and finds the top page among what Vue has drawn: the app itself offers no such way in. */
function openFromTop([url, given]: readonly [string, unknown]) {
  const waiting = [Reflect.get(document.querySelector('#app')!, '_vnode') as Drawn]
  for (const { component, children } of waiting) {
    const page = component?.props.page
    if (page?.shown) return void page.open(url, given)
    if (component) waiting.push(component.subTree)
    if (Array.isArray(children)) waiting.push(...children)
  }
  throw new Error('no page is shown')
}

const matches = (endpoint: string) => (url: URL) => url.pathname.startsWith('/api/') && url.pathname.endsWith(endpoint)

export const test = base.extend<{ app: App }>({
  async app({ page }, use) {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(error.stack ?? error.message))
    page.on('console', (message) => message.text().startsWith('[Vue warn]') && faults.push(message.text()))
    await use(new App(page))
    expect(faults).toEqual([])
  },
})
