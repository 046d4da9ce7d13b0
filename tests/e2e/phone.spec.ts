import { expect, test, type App } from '../support/app'

const WORKBENCH = 'pages/work/index'
const VERSIONS = 'pages/appVersions/index'
/**
 * Entries are JSON, so text is stored with its quotes. A missing key is read as the text "null"
 * and gives null, the same as an entry that holds null.
 */
const stored = (app: App, key: string) => app.page.evaluate((name) => JSON.parse(localStorage[name] ?? 'null'), key)

test.describe('push', () => {
  const message = { title: '待办', content: '请处理', payload: { url: `/${VERSIONS}`, jno: 'from=push' } }

  test.beforeEach(async ({ app, page }) => {
    await app.start()
    await page.waitForFunction(() => window.pushStandIn)
  })

  test('tapped while the app is closed, it ends on its screen on top of the workbench', async ({ app, page }) => {
    // With the session's answer held back the start stops at pages/index, which shows that the
    // tapped message waits for the session before it opens its screen.
    const answerSession = await app.hold('/getInfo')
    // The load is awaited from before the tap that causes it, or it could be over before anyone
    // listens.
    await Promise.all([
      page.waitForEvent('load'),
      page.evaluate((push) => window.pushStandIn!.tappedWhileClosed(push), message),
    ])
    await page.waitForFunction(() => window.pushStandIn)
    await app.isOn('pages/index')
    await answerSession()
    await app.isOn(VERSIONS)
    await app.button('返回').click()
    await app.isOn(WORKBENCH)
  })

  test('received, it plays only a known sound, and its notification opens the screen', async ({ app, page }) => {
    const sounds: string[] = []
    page.on('request', (request) => request.resourceType() === 'media' && sounds.push(request.url()))
    // `void` drops the result, so evaluate neither waits for it nor has to carry it out of the
    // page.
    const receive = (sound: string) =>
      page.evaluate((push) => void window.pushStandIn!.received(push), {
        ...message,
        payload: { ...message.payload, sound },
      })

    // A sound that is really a path must not become a request; the next one is known and only
    // padded with spaces, so it must play.
    await receive('../../api/logout?')
    await app.answer('取消')
    await receive(' pay_to_deal_35 ')
    await app.answer('查看')
    await app.isOn(VERSIONS)
    // Playing may fetch the same file repeatedly, so the Set reduces the addresses to distinct
    // ones. A single match also proves that the first message fetched no media.
    await expect.poll(() => [...new Set(sounds)]).toEqual([expect.stringContaining('pay_to_deal_35')])
    expect(await app.toast.count()).toBe(0)
  })

  test('only a valid client id is kept', async ({ app, page }) => {
    // The valid id comes first, so that the two invalid ones would overwrite it if they were
    // accepted.
    await page.evaluate(() => ['phone-1', 'null', ''].forEach((id) => window.pushStandIn!.clientId(id)))
    expect(await stored(app, 'clientid')).toBe('phone-1')
  })
})

test.describe('update', () => {
  const prompt = (app: App) => app.page.getByRole('alertdialog', { name: '版本升级' })
  const offer = (app: App, forceUpdate: boolean, verUrl = 'https://example.com/2.6.0.wgt') =>
    app.reply('/uptQuery', {
      data: { isUpdate: true, forceUpdate, version: '2.6.0', verDesc: '更快', verUrl },
    })

  test('an optional one is put off by the way back, which leaves the page open', async ({ app }) => {
    await offer(app, false)
    await app.start(VERSIONS)
    // The click waits for the prompt, so the way back is pressed while it is open.
    await prompt(app).getByText('更快').click()
    await app.pressBack()
    await expect(prompt(app)).toBeHidden()
    await app.isOn(VERSIONS)
    expect(await stored(app, 'IS_UPDATE')).toBe('Y')
  })

  test('a forced one stays after a refused install, and the way back leaves the app', async ({ app, page }) => {
    await offer(app, true)
    await app.start()
    const button = prompt(app).getByRole('button')
    // The list form demands exactly one button, so a forced update offers no way to put it off.
    await expect(button).toHaveText(['立即升级'])
    await button.click()
    await app.answer('取消')
    await expect(button).toHaveText(['立即安装'])
    expect(await stored(app, 'DOWN_FILE_URL')).toBeNull()
    await expect(page.locator('.pages')).toHaveAttribute('inert')

    await app.pressBack()
    // A new Playwright page begins at about:blank, so arriving there means that the history of the
    // app is used up.
    await expect(page).toHaveURL('about:blank')
  })

  test('a forced one that cannot be installed says why, and the user goes on working', async ({ app }) => {
    await offer(app, true, 'http://example.com/2.6.0.wgt')
    await app.start(VERSIONS)
    await expect(prompt(app)).toContainText('更新地址不安全')
    await prompt(app).getByRole('button', { name: '继续使用' }).click()
    await app.button('返回').click()
    await app.isOn(WORKBENCH)
  })

  test('a prompt whose code does not arrive leaves the app usable', async ({ app, page }) => {
    await page.route(/UpdatePrompt/, (route) => route.abort())
    await offer(app, true)
    await app.start(VERSIONS)
    await expect(app.toast).toContainText('升级提示加载失败')
    await app.button('返回').click()
    await app.isOn(WORKBENCH)
  })

  for (const [end, fails] of [
    ['is installed, and the app restarts', false],
    ['that fails is dropped, and the start goes on', true],
  ] as const) {
    test(`a waiting package ${end}`, async ({ app, page }) => {
      await app.start()
      // The inner quotes make the value valid JSON. It is set after the first start, so the reload
      // is the first to find it.
      await page.evaluate(() => (localStorage.DOWN_FILE_URL = '"browser/update.wgt"'))
      const sessionLoads = app.sent('/getInfo')
      if (fails) await page.route(/standIns\/installer|assets\/installer-/, (route) => route.abort())
      await page.reload()
      if (fails) await expect(app.toast).toContainText('更新包安装失败')
      else await Promise.all([page.waitForEvent('load'), app.answer('安装')])
      await app.isOn(WORKBENCH)
      // Counting began after the first start. Installing loads the page twice, by the reload and
      // by the restart, yet the session is asked for once, so the package is dealt with before the
      // session.
      expect(sessionLoads).toHaveLength(1)
      expect(await stored(app, 'DOWN_FILE_URL')).toBeNull()
    })
  }
})

test('the service button is dragged, keeps its height, tucks away, and opens for a slow tap', async ({ app, page }) => {
  await page.setViewportSize({ width: 390, height: 600 })
  await app.start()
  const pill = app.button('联系客服')
  const bottom = async () => Math.round(await pill.evaluate((button) => button.getBoundingClientRect().bottom))
  expect(await bottom()).toBe(480)

  // The finger ends at height 5, but the kept y is 80 and the lower edge after the reload is 120:
  // the button stops short of the top. It also goes back to x 0 although the finger moved 100
  // pixels left.
  await app.drag(
    [
      [350, 460],
      [300, 300],
      [250, 5],
    ],
    150,
  )
  expect(await stored(app, 'service-button-position')).toEqual({ x: 0, y: 80 })
  await expect(app.button('在线客服')).toBeHidden()
  await page.reload()
  await expect.poll(bottom).toBe(120)

  await app.scrollToBottom()
  // At 364 of 390 pixels a strip of 26 stays visible. The tap at 380 hits that strip and must only
  // bring the button out, not open the service.
  await expect.poll(async () => Math.round((await pill.boundingBox())!.x)).toBe(364)
  await page.touchscreen.tap(380, 100)
  await expect.poll(async () => (await pill.boundingBox())!.x).toBeLessThan(320)
  await expect(app.button('在线客服')).toBeHidden()

  // One pixel of movement within a long press still counts as a tap, so the sheet with 取消 opens.
  await app.drag(
    [
      [350, 100],
      [351, 101],
    ],
    700,
  )
  await app.button('取消').tap()
  await pill.tap()
  await app.button('在线客服').tap()
  await expect(app.dialog).toContainText('周启航您好')
})

// iOS zooms into a field with small text on focus, which maximum-scale=1 prevents; on Android the
// same setting would take away pinching.
for (const [phone, fixed] of [
  ['iPhone', true],
  ['Android', false],
] as const) {
  test.describe(`on ${phone}`, () => {
    test.use({ userAgent: `Mozilla/5.0 (${phone}; 18.0) AppleWebKit/605.1.15` })

    test(`the page ${fixed ? 'keeps its scale at a tap into a field' : 'can be pinched'}`, async ({ page }) => {
      await page.goto('/')
      const viewport = await page.locator('meta[name=viewport]').getAttribute('content')
      expect(viewport!.includes('maximum-scale=1')).toBe(fixed)
    })
  })
}

test('the title bar is a whole number of pixels high', async ({ app, page }) => {
  await app.start(VERSIONS)
  for (const width of [390, 430]) {
    await page.setViewportSize({ width, height: 844 })
    expect((await app.title.locator('..').boundingBox())!.height % 1).toBe(0)
  }
})

test('a title stays in the middle of its bar when the phone has large text', async ({ app, page }) => {
  await app.start(VERSIONS)
  await page.addStyleTag({ content: 'html, body { text-size-adjust: 150% !important }' })
  const [title, bar] = [(await app.title.boundingBox())!, (await app.title.locator('..').boundingBox())!]
  // Proves that the text really grew; otherwise the check of the middle could pass without large
  // text.
  expect(title.height).toBeGreaterThan(25)
  expect(Math.abs(title.y + title.height / 2 - bar.y - bar.height / 2)).toBeLessThan(1)
})

test.describe('where the bar would end within a pixel', () => {
  // At this density whole CSS pixels can end inside a device pixel: 45 × 2.625 = 118.125.
  test.use({ viewport: { width: 412, height: 800 }, deviceScaleFactor: 2.625 })

  test('nothing that is scrolled shows between it and stuck tabs', async ({ app, page }) => {
    await app.start('pages/carMent/detail?carId=1')
    await expect(app.row('VIN码')).toBeVisible()
    const edge = await app.screen.locator('.scroller').evaluate((scroller) => scroller.getBoundingClientRect().top)
    const clip = { x: 20, y: Math.floor(edge) - 1, width: 300, height: 3 }
    // Equal pictures collapse into one entry. The 20 depths from 460 to 593 therefore leave a
    // single entry only if the three-pixel strip around the edge never changes.
    const pictures = new Set<string>()
    for (let depth = 460; depth < 600; depth += 7) {
      await app.screen.locator('.scroller').evaluate((scroller, top) => scroller.scrollTo({ top }), depth)
      pictures.add((await page.screenshot({ clip })).toString('base64'))
    }
    expect(pictures.size).toBe(1)
  })
})

test('an engine that is too old for the app says so', async ({ page }) => {
  // Init scripts run before those of the page, so the app's code already meets an engine without
  // `at`.
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'at'))
  await Promise.all([page.waitForEvent('pageerror'), page.goto('/')])
  await expect(page.getByText('版本过低')).toBeVisible()
})

test('a pick can be cancelled on an engine that does not tell of it', async ({ app, page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Headers.prototype, 'getSetCookie'))
  await app.start('pages/carMent/shareSet/index', 'admin~storePage')
  // No chooser is ever answered. The second round shows that the button opens one again 3100 ms
  // later; nothing follows that round, so it needs no wait.
  for (const wait of [3100, 0]) {
    await Promise.all([page.waitForEvent('filechooser'), app.row('店铺缩略图').getByRole('button').first().click()])
    await page.waitForTimeout(wait)
  }
})
