/*
 * Checks how the app brings up the vendor's online chat, with the vendor's whole origin answered
 * by routes laid before the app loads. Each test supplies the script the app will receive, or none
 * at all. The working script runs in the browser as text and notes the commands it gets, and it
 * reports them back through the address of the chat, where the test reads them.
 */
import { expect, test, type App } from '../../support/app'

const VENDOR = 'https://qiyukf.com'
const SCRIPT = `${VENDOR}/script/0123.js`

/** The development server hands each module its settings, so this one's can be changed on the way. */
async function start(app: App, script?: string) {
  await app.page.route('**/src/utils/settings.ts*', async (route) => {
    const answer = await route.fetch()
    // `$&` puts the matched text back, so the object now opens with the added key and keeps its
    // other settings.
    const body = (await answer.text()).replace('import.meta.env = {', '$& "VITE_DESK_APP_KEY": "0123", ')
    await route.fulfill({ response: answer, body })
  })
  await app.page.route(`${VENDOR}/**`, (route) => route.fulfill({ contentType: 'text/html', body: '聊天窗口' }))
  // Must follow the wildcard route: Playwright tries the route added last first, and in the other
  // order the script would be answered with the HTML body. Without a script the request is
  // aborted, as in a failed load.
  await app.page.route(SCRIPT, (route) =>
    script === undefined ? route.abort() : route.fulfill({ contentType: 'text/javascript', body: script }),
  )
  await app.start()
}

async function callDesk(app: App) {
  await app.button('联系客服').tap()
  await app.button('在线客服').tap()
}

interface Caller {
  uid: string
  data: string
  success(): void
  error(): void
}

/** The vendor's script as its documents describe it. It refuses the first caller, and tells what it could reach. */
function vendorScript() {
  const told: string[] = []
  let known: Caller

  // Reading `parent.localStorage` throws when the parent has another origin, which gives "no". In
  // the app's own window `parent` is that window itself, and the token would come back instead.
  function tokenInReach() {
    try {
      return String(parent.localStorage.getItem('App-Token'))
    } catch {
      return 'no'
    }
  }

  function introduce(caller: Caller) {
    // `ysf` notes a command before acting on it, so a caller is refused until a logoff has been
    // noted, and the config after it passes.
    if (!told.includes('logoff')) return caller.error()
    // Both writes throw in a frame with an opaque origin, so success is reported only where the
    // script has storage of its own.
    document.cookie = 'seen=1'
    localStorage.setItem('device', 'd1')
    known = caller
    caller.success()
  }

  function ysf(command: string, of: unknown) {
    told.push(command)
    if (command === 'onready') setTimeout(of as () => void)
    if (command === 'config') introduce(of as Caller)
    if (command !== 'url') return
    const device = localStorage.getItem('device')!
    const { uid, data } = known
    return `/client?${new URLSearchParams({ uid, data, told: told.join(), device, token: tokenInReach() })}`
  }
  Object.assign(window, { ysf })
}

test('the desk is called at the tap, once, and its chat opens as an outside page', async ({ app, page }) => {
  const scripts: string[] = []
  page.on('request', (request) => request.url().startsWith(VENDOR) && scripts.push(request.url()))
  // The function goes over as its source text, so its body can't use constants or imports of the
  // test module.
  await start(app, `(${vendorScript})()`)
  await app.button('联系客服').tap()
  expect(scripts).toEqual([])
  await app.doubleTap(app.button('在线客服'))

  await app.isOn('pages/common/webview/index')
  await expect(app.title).toHaveText('在线客服')
  const address = new URL((await app.screen.locator('iframe').getAttribute('src'))!)
  expect(address.origin).toBe(VENDOR)
  const { uid, data, ...rest } = Object.fromEntries(address.searchParams)
  expect(uid).toBe(`${app.company}1`)
  expect(JSON.parse(data!)[0]).toEqual({ key: 'real_name', value: '周启航' })
  // One run in order: the first config is refused, logoff follows, the second config is accepted,
  // and only then is the address asked for. The double tap adds no second run.
  expect(rest).toEqual({ told: 'onready,config,logoff,config,url', device: 'd1', token: 'no' })
  expect(scripts.filter((url) => url === SCRIPT)).toHaveLength(1)

  await app.pressBack()
  await app.isOn('pages/work/index')
  await expect(page.locator('iframe')).toHaveCount(0)
})

for (const [name, script] of [
  ['does not load', undefined],
  ['is another one', 'var other = 1'],
  [
    'keeps refusing the caller',
    'ysf = (command, of) => (command === "config" ? of.error() : command === "onready" && of())',
  ],
  ['never answers', 'ysf = () => {}'],
] as const) {
  test(`a vendor's script that ${name} ends in a message, and the next tap tries again`, async ({ app, page }) => {
    // Installed before the app starts, so that the timers of the page obey the test and the waits
    // cost no real time.
    await page.clock.install()
    await start(app, script)
    for (let call = 0; call < 2; call++) {
      // Waiting for the request before the taps proves in the second round that the script is
      // asked for again after a failure.
      const asked = page.waitForRequest(SCRIPT)
      await callDesk(app)
      await asked
      if (name === 'never answers') await page.clock.fastForward(20_000)
      await expect(app.toast).toContainText('暂时无法连接在线客服，请拨打 400-000-0000')
      // Lets the message run out, so that the next round can't pass on the one left from this
      // round.
      await page.clock.fastForward(5000)
      await expect(app.toast).toHaveCount(0)
    }
    await app.isOn('pages/work/index')
  })
}
