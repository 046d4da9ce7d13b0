/*
 * Opens the app's viewers for web pages, PDF, XML and bank branches by route and query, and checks
 * what they show, what they refuse and how they recover from failures. Outside sites are played by
 * routes that answer in the browser, so a test decides what a framed page contains and when its
 * connection fails. Where a test replaces an answer midway, the order of the routes matters, since
 * Playwright asks the newest matching one first.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test, type App } from '../support/app'

const WORKBENCH = 'pages/work/index'
const PAY_PAGE = 'pages/paymentManagement/previewFile'
/**
 * URLSearchParams writes a space as "+", which a plain URI decoder would leave standing, so it
 * becomes "%20". A real plus is already "%2B" by then and stays untouched.
 */
const link = (route: string, query: Record<string, string>) =>
  `${route}?${new URLSearchParams(query).toString().replaceAll('+', '%20')}`

const serve = (page: Page, url: string, body: string) =>
  page.route(url, (route) => route.fulfill({ contentType: 'text/html; charset=utf-8', body }))
const frameOf = (app: App) => app.screen.frameLocator('iframe')

test.describe('an outside page', () => {
  // Tries everything, and writes down what worked.
  const intruder = `<body><script>
    const tries = {
      token: () => localStorage.getItem('App-Token'),
      app: () => top.localStorage,
      storage: () => (localStorage.mine = 'kept'),
      navigation: () => (top.location = 'https://pay.example/away'),
    }
    const works = (name) => { try { return tries[name]() } catch {} }
    onclick = () => (document.body.textContent = 'got: ' + Object.keys(tries).filter(works))
  </script><button>go</button>`

  // Each try counts only if it gives a truthy value without throwing. On the app's own origin even
  // storage must fail, although the address alone would give the frame the app's storage; on a
  // foreign origin the frame may keep its own.
  for (const { host, got } of [
    { host: 'own', got: 'got:' },
    { host: 'foreign', got: 'got: storage' },
  ]) {
    test(`on the ${host} origin reaches nothing of the app`, async ({ app, page, baseURL }) => {
      // Another port, not another site: a private window gives no site in a frame any storage.
      const origin = host === 'own' ? baseURL : 'http://localhost:8099'
      await serve(page, 'http://localhost:8099/', '')
      await serve(page, `${origin}/intruder`, intruder)
      await app.start(link('pages/common/webview/index', { url: `${origin}/intruder` }))
      await frameOf(app).getByRole('button').click()
      await expect(frameOf(app).locator('body')).toHaveText(got)
      // The title is still there only if the frame did not lead the whole window away.
      await expect(app.title).toHaveText('浏览网页')
    })
  }

  test('finds no app in a frame of its own, where it could take taps for it', async ({ app, page }) => {
    await app.start()
    await page.evaluate(() => {
      const frame = document.createElement('iframe')
      frame.src = '/?framed'
      document.body.append(frame)
      return new Promise<void>((loaded) => (frame.onload = () => loaded()))
    })
    // Long enough for a start.
    await page.waitForTimeout(1000)
    // An empty element passes at once, so without the wait before it this would also pass for an
    // app that had merely not started yet.
    await expect(page.frameLocator('iframe').locator('#app')).toBeEmpty()
  })

  test('closes the pay screen by its own first message, and by nobody else’s', async ({ app, page }) => {
    // The button sends two messages in one go: if both counted as a step back, the second would
    // also close the text screen beneath. The inner frame stands for an advert that speaks to the
    // top window without being the pay page itself.
    await serve(
      page,
      'https://pay.example/**',
      `<button onclick="parent.postMessage(1, '*'); parent.postMessage(2, '*')">完成</button>
       <iframe srcdoc="<script>top.postMessage('advert', '*'); document.write('sent')</script>"></iframe>`,
    )
    // The text would break under a second decoding, as "% &" is no valid escape.
    await app.start(link('pages/common/textview/index', { title: '如何退出？', content: '见 100% & 设置' }))
    await app.open(link(PAY_PAGE, { src: 'https://pay.example/pay?a=1&b=2' }))
    await expect(app.screen.locator('iframe')).toHaveAttribute('src', 'https://pay.example/pay?a=1&b=2')
    await expect(frameOf(app).frameLocator('iframe').locator('body')).toContainText('sent')
    // The window's own message is a further wrong sender. This listener runs after those already
    // on the window, so once it has heard the message, they have had their chance to close the
    // screen.
    await page.evaluate(() => new Promise((heard) => (addEventListener('message', () => heard(0)), postMessage(0))))
    await app.isOn(PAY_PAGE)

    await frameOf(app).getByRole('button').click()
    await app.isOn('pages/common/textview/index')
    await expect(app.title).toHaveText('如何退出？')
    await expect(app.screen.locator('article')).toContainText('见 100% & 设置')
  })

  test('leaves the way back in order after steps of its own', async ({ app, page }) => {
    await serve(page, 'https://pay.example/**', `<a id="a">next</a><script>a.href = location + 'x'</script>`)
    // Each page links to its own address plus one "x", so the link tells which page is loaded: on
    // /xxxx it ends in "/xxxxx". The slash in the pattern keeps a longer address from matching.
    const step = (name: string) =>
      expect(frameOf(app).getByRole('link')).toHaveAttribute('href', new RegExp(`/${name}x$`))
    await app.start(link('pages/common/textview/index', { content: '正文' }))
    await app.screen.locator('article').click()
    await app.open(link(PAY_PAGE, { src: 'https://pay.example/x' }))
    for (const name of ['xx', 'xxx', 'xxxx', 'xxxxx']) {
      await frameOf(app).getByRole('link').click()
      await step(name)
    }
    // One press undoes one step inside the frame, from /xxxxx to /xxxx, and stays on the pay
    // screen.
    await app.pressBack()
    await step('xxxx')

    // The button leaves the viewer at once, though three steps of the frame still lie behind it.
    // The press after it must then reach the workbench and not one of those steps.
    await app.button('返回').click()
    await app.isOn('pages/common/textview/index')
    await app.pressBack()
    await app.isOn(WORKBENCH)
  })

  test('can be asked again after a lost connection', async ({ app, page }) => {
    await page.route('https://pay.example/**', (route) => route.abort())
    await app.start(link('pages/common/webview/index', { url: 'https://pay.example/', title: '帮助' }))
    await expect(app.screen).toContainText('网页由 pay.example 提供')
    await expect(app.screen).toContainText('网页加载失败')
    // Takes precedence over the aborting route, which stays in place beneath it.
    await serve(page, 'https://pay.example/**', '<p>到了</p>')
    await app.button('重试').click()
    await expect(frameOf(app).getByText('到了')).toBeVisible()
    await expect(app.screen.getByRole('progressbar')).toHaveCount(0)
    await expect(app.title).toHaveText('帮助')
  })
})

test('no viewer opens anything but a web address', async ({ app }) => {
  await app.start()
  // A leading space and capitals don't stop a browser from running a javascript: address, so a
  // plain comparison with the start of the text would miss the first one.
  for (const [route, query, text] of [
    ['pages/common/webview/index', { url: ' JavaScript:alert(1)' }, '链接无效'],
    [PAY_PAGE, { src: 'data:text/html,hello' }, '链接无效'],
    ['pages/agreement/index', { url: 'file:///contract.pdf' }, '链接无效'],
    ['pages/carFilesPreviewXml/carFilesPreviewXml', {}, '缺少链接'],
  ] as const) {
    await app.open(link(route, query))
    await expect(app.screen).toContainText(text)
    // Checked after the text has appeared, since a count of zero also holds on a screen that has
    // drawn nothing yet.
    await expect(app.screen.locator('iframe').or(app.button(/重试|分享/))).toHaveCount(0)
  }
})

test.describe('a PDF', () => {
  const picture = (app: App, number: number) => app.screen.getByRole('img', { name: `第${number}页` }).locator('canvas')
  // The width of the bitmap, not of the element on the screen: it grows only if the page is drawn
  // anew, not if the old picture is stretched.
  const pixelsAcross = (canvas: Locator) => canvas.evaluate((element: HTMLCanvasElement) => element.width)

  test('is drawn with its Chinese text, page by page, anew when zoomed, and shared', async ({ app, baseURL }) => {
    const url = `${baseURL}/api/share/contract.pdf?expires=1&signature=a%2Bb`
    const asked = app.sent('/contract.pdf')
    await app.start(link('pages/agreement/index', { url }))

    // The heading is nothing but Chinese in a font that the document does not carry.
    const inkInHeading = await picture(app, 1).evaluate((canvas: HTMLCanvasElement) => {
      // Looks at the top eighth of the page, four values to a pixel. An opaque black pixel counts
      // three times, as its alpha of 255 is not below 100, so 334 of them are enough to pass 1000.
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height / 8)
      return data.filter((value) => value < 100).length
    })
    expect(inkInHeading).toBeGreaterThan(1000)
    // Exactly one request, with the address unchanged: "%2B" decoded on the way would spoil the
    // signature. The sign-in token must not go along to a link that carries its own permission.
    expect(asked.map((request) => [request.url(), request.headers().authorization])).toEqual([[url, undefined]])
    await expect(picture(app, 3)).toHaveCount(0)

    expect(await pixelsAcross(picture(app, 1))).toBe(780)
    await app.doubleTap(picture(app, 1))
    await expect.poll(() => pixelsAcross(picture(app, 1))).toBe(1560)

    await app.screen.locator('.pdf').evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight))
    await expect(picture(app, 3)).toBeVisible()
    // Canvases far from the view are given up again, so a long document doesn't hold all its pages
    // in memory.
    await expect(picture(app, 1)).toHaveCount(0)
    await expect(app.screen.getByText('3/3')).toBeVisible()

    await app.button('分享').click()
    await expect(app.dialog).toContainText(url)
  })

  test('says why it can’t be shown, and can be asked again', async ({ app, page, baseURL }) => {
    await app.lose('/contract.pdf')
    await app.start(link('pages/agreement/index', { url: `${baseURL}/api/share/contract.pdf` }))
    await expect(app.screen).toContainText('请检查您的手机网络连接是否正常')

    for (const [answer, text] of [
      [{ status: 403 }, '文件不存在或链接已失效'],
      [{ body: '<html>' }, '文件已损坏或不是PDF文件'],
    ] as const) {
      // Each answer serves a single request, so the next retry meets the next one. The second has
      // status 200, which leaves only the content to tell that it is no PDF.
      await page.route('**/contract.pdf', (route) => route.fulfill(answer), { times: 1 })
      await app.button('重试').click()
      await expect(app.screen).toContainText(text)
    }

    await page.route(/pdf\.worker/, (route) => route.abort(), { times: 1 })
    await app.button('重试').click()
    await expect(app.screen).toContainText('文件加载失败')
    // Without its character map the contract would be three white pages.
    await page.route('**/*.bcmap', (route) => route.abort(), { times: 1 })
    await app.button('重试').click()
    await expect(app.screen).toContainText('请检查您的手机网络连接是否正常')
    // The failing routes are used up by now, so this also shows that a lost worker or character
    // map is not remembered as lost.
    await app.button('重试').click()
    await expect(picture(app, 1)).toBeVisible()

    // The header admits only files.example itself, so the browser withholds the answer from the
    // app's origin.
    await page.route('https://files.example/**', (route) =>
      route.fulfill({ headers: { 'Access-Control-Allow-Origin': 'https://files.example' } }),
    )
    await app.open(link('pages/agreement/index', { url: 'https://files.example/contract.pdf' }))
    await expect(app.screen).toContainText('不允许在浏览器内预览')
  })
})

test('an XML file is shown as text, in its lines and within the screen', async ({ app, baseURL }) => {
  await app.start(link('pages/carFilesPreviewXml/carFilesPreviewXml', { url: `${baseURL}/api/share/invoice.xml` }))
  const text = app.screen.getByText('<Invoice>')
  // innerText follows the styles: line breaks and indentation appear in it only if the element
  // preserves white space.
  expect(await text.innerText()).toContain('\n  <Buyer>顾南舟</Buyer>\n')
  expect(await text.evaluate((element) => element.scrollWidth)).toBe(390)
})

test('the branches of a bank are listed after a failure, searched and picked', async ({ app }) => {
  const asked = app.sent('/brBank/listQuery')
  await app.lose('/brBank/listQuery')
  await app.start(link('pages/openingBank/index', { params: '江苏省--苏州市--姑苏区', bankName: '澜江银行' }))
  await app.button('重试').click()
  const rows = app.screen.getByRole('listitem')
  await expect(rows).toHaveCount(6)
  // The first request is the lost one, so index 1 is the retry, which must carry the same bank and
  // the places split out of params.
  expect(asked[1]!.postDataJSON()).toMatchObject({ bankName: '澜江银行', provinceName: '江苏省', cityName: '苏州市' })

  // The search minds capitals: "cbd" finds nothing, "CBD" one branch. The empty text between them
  // must bring back all six.
  for (const [typed, count] of [
    ['cbd', 0],
    ['', 6],
    ['CBD', 1],
  ] as const) {
    await app.screen.getByPlaceholder('请输入支行名称').fill(typed)
    await expect(rows).toHaveCount(count)
  }
  await app.button('澜江银行苏州市CBD支行').click()
  await app.isOn(WORKBENCH)
})
