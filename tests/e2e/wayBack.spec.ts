/*
 * Checks the ways back through the app: the back button while a request holds the page under a
 * mask, and the edge swipe in an imitated iOS shell. Answers of the server are held and released
 * by the tests, so that a press or a finger's movement falls into the time of waiting.
 */
import { expect, test, type App } from '../support/app'
import { fillSignIn } from '../support/signIn'

const WORKBENCH = 'pages/work/index'
const VERSIONS = 'pages/appVersions/index'

test('under a mask the back button leaves neither the page nor the app', async ({ app, page }) => {
  await app.start()
  await app.button('版本管理').click()
  await app.button('升级版本').click()
  await app.screen.getByPlaceholder('请输入内容').fill('3.2.0')
  const release = await app.hold('/pubbase/appVersion')
  await app.button('确定').click()
  await expect(page.getByRole('progressbar', { name: '加载中...' })).toBeVisible()
  // Three presses are more than the two steps back that this depth allows, so unhindered they
  // would lead out of the app.
  await expect.poll(() => page.evaluate(() => history.state.depth)).toBe(2)

  // The test looks at nothing between the presses: the browser would take a look for a tap.
  for (let press = 0; press < 3; press++) {
    await app.pressBack()
    await new Promise((done) => setTimeout(done, 400))
  }
  await release()
  await expect(app.toast).toHaveText('升级成功')
  await app.isOn(VERSIONS)
  // A single press suffices, so the presses under the mask have left no extra steps behind.
  await app.pressBack()
  await app.isOn(WORKBENCH)
})

test.describe('the edge swipe of the iOS shell', () => {
  // Zero at rest; during a swipe, how far the screen has followed the finger.
  const left = async (app: App) => (await app.screen.boundingBox())!.x

  test.beforeEach(async ({ app, page }) => {
    // The plugins then answer with their browser parts.
    await page.addInitScript(() => Object.assign(window, { CapacitorCustomPlatform: { name: 'ios' } }))
    await page.goto('/')
    // A shell has no swipe of the browser's own.
    await page.addStyleTag({ content: '* { touch-action: pan-y !important }' })
    await fillSignIn(app, 'admin')
    await app.button('登录').click()
    await app.isOn(WORKBENCH)
  })

  test('goes back when it is long and level, and only then', async ({ app }) => {
    await app.button('版本管理').click()
    await expect(app.button('升级版本')).toBeVisible()
    const swipe = (...points: [number, number][]) => app.drag(points)
    // One fault each: the first covers only 85 pixels, the second starts 60 from the edge, the
    // third climbs steeply before it goes sideways.
    await swipe([5, 400], [40, 400], [90, 400])
    await swipe([60, 400], [150, 400], [300, 400])
    await swipe([5, 700], [10, 640], [60, 400], [160, 200])
    await app.isOn(VERSIONS)
    expect(await left(app)).toBe(0)

    await swipe([5, 400], [40, 405], [250, 440])
    await app.isOn(WORKBENCH)
  })

  test('goes on when what the finger came down on is drawn anew', async ({ app, page }) => {
    const release = await app.hold('/appVersion/list')
    await app.button('版本管理').click()
    await app.isOn(VERSIONS)
    const waiting = app.screen.locator('.first-load')
    const y = (await waiting.boundingBox())!.y + 20
    // Raw touch events allow the finger to stay down while the list arrives.
    const finger = await page.context().newCDPSession(page)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 5, y }] })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 60, y }] })
    // From 5 to 60 makes 55.
    await expect.poll(() => left(app)).toBe(55)
    await release()
    // The touched element must be gone before the finger moves on. Later touch events still go to
    // it and no longer bubble up through the page, so a listener further up would miss the rest of
    // the swipe.
    await expect(waiting).toHaveCount(0)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 250, y }] })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await app.isOn(WORKBENCH)
  })
})
