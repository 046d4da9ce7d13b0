// Measures the production build on a slow phone: five runs, their medians as one line of JSON.
// It fails above a limit. Times depend on the machine, so only the sizes are also held by a test.
import { chromium } from '@playwright/test'
import { preview } from 'vite'
import { launchOptions } from './chromium.mjs'
import { startLimits, weigh } from './weight.mjs'

const RUNS = 5
const PAGES = 100
const ENTRY = '用户管理'
const LIMITS = {
  scriptAndStyleKB: startLimits.KB,
  startRequests: startLimits.requests,
  pageFrameMs: 100,
  pageContentMs: 300,
}

const server = await preview({ preview: { port: 4390 }, logLevel: 'silent' })
const baseURL = server.resolvedUrls.local[0]
const browser = await chromium.launch(launchOptions)

/** Runs in the page: `seen(selector)` gives the time of the first frame painted with that element. */
function installProbes() {
  const frame = () => new Promise((done) => requestAnimationFrame(done))
  window.seen = async (selector) => {
    while (!document.querySelector(selector)) await frame()
    // A task queued from a frame's callback runs after that frame's paint.
    await new Promise((done) => setTimeout(done))
    return performance.now()
  }
  window.tapAndSee = async (button, ...selectors) => {
    const tapped = performance.now()
    button.click()
    await frame()
    return (await Promise.all(selectors.map(window.seen))).map((time) => time - tapped)
  }
  window.signInSeen = window.seen('.page.top .sign-in')
}

/** The app's own objects. The heap as a whole also grows by the code that the engine compiles as it warms up. */
async function countObjects(tools) {
  let text = ''
  const take = ({ chunk }) => (text += chunk)
  tools.on('HeapProfiler.addHeapSnapshotChunk', take)
  await tools.send('HeapProfiler.takeHeapSnapshot')
  tools.off('HeapProfiler.addHeapSnapshotChunk', take)
  const { snapshot, nodes } = JSON.parse(text)
  const {
    node_fields: fields,
    node_types: [types],
  } = snapshot.meta
  return nodes.filter((type, at) => at % fields.length === 0 && ['object', 'closure'].includes(types[type])).length
}

async function measure() {
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  const button = (name) => page.locator('.page.top').getByRole('button', { name, exact: true })
  const tapAndSee = (name, ...selectors) =>
    button(name).evaluate((element, all) => window.tapAndSee(element, ...all), selectors)
  await page.addInitScript(installProbes)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })

  const responses = []
  page.on('response', (response) => responses.push(response))
  const [captcha] = await Promise.all([page.waitForResponse(/captchaImage/), page.goto('/')])
  const signInMs = await page.evaluate(() => window.signInSeen)
  // Whatever is fetched until the screen has come to rest counts, also what was not waited for.
  await page.waitForFunction(() => 'pushStandIn' in window)
  await page.waitForLoadState('networkidle')
  const start = await weigh(responses, ['script', 'stylesheet'])
  const fontsAndPictures = await weigh(responses, ['font', 'image'])

  const code = await page.request.get(`/api/sample/captcha/${(await captcha.json()).uuid}`)
  await page.getByPlaceholder('请输入账号').fill('admin')
  await page.getByPlaceholder('请输入密码').fill('sample123')
  await page.getByPlaceholder('请输入验证码').fill(await code.text())
  await page.getByRole('checkbox').check()
  const [workbenchMs] = await tapAndSee('登录', '.page.top .banner')

  // A user looks for the tile first.
  await page.waitForTimeout(2000)
  const opened = '.page.top.entering'
  // The content is what the screen draws by itself; the rows have been to the back end as well.
  const [pageFrameMs, pageContentMs, listRowsMs] = await tapAndSee(
    ENTRY,
    opened,
    `${opened} input`,
    `${opened} [role=listitem]`,
  )
  await button('返回').click()
  await page.locator('.page.top .banner').waitFor()

  await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  async function keptAfter(times) {
    await page.evaluate(
      async ([rounds, entry]) => {
        const named = (name) => document.querySelector(`.page.top [aria-label=${name}]`)
        for (let done = 0; done < rounds; done++) {
          await window.tapAndSee(named(entry), '.page.top [role=listitem]')
          await window.tapAndSee(named('返回'), '.page.top .banner')
        }
      },
      [times, ENTRY],
    )
    await page.waitForTimeout(1000)
    await tools.send('HeapProfiler.collectGarbage')
    const [heap, dom] = [await tools.send('Runtime.getHeapUsage'), await tools.send('Memory.getDOMCounters')]
    return { KB: heap.usedSize / 1024, nodes: dom.nodes, objects: await countObjects(tools) }
  }
  // The first rounds fill the engine's own caches.
  const before = await keptAfter(20)
  const after = await keptAfter(PAGES)
  await context.close()

  return {
    scriptAndStyleKB: start.KB,
    startRequests: start.files.length,
    fontsAndPicturesKB: fontsAndPictures.KB,
    signInMs,
    workbenchMs,
    pageFrameMs,
    pageContentMs,
    listRowsMs,
    heapKB: after.KB,
    heapKeptAfter100PagesKB: after.KB - before.KB,
    objectsKeptAfter100Pages: after.objects - before.objects,
    nodesKeptAfter100Pages: after.nodes - before.nodes,
  }
}

try {
  const runs = []
  while (runs.length < RUNS) runs.push(await measure())
  const median = (name) => runs.map((run) => run[name]).sort((a, b) => a - b)[(RUNS - 1) / 2]
  console.log(JSON.stringify(Object.fromEntries(Object.keys(runs[0]).map((name) => [name, Math.round(median(name))]))))
  for (const [name, limit] of Object.entries(LIMITS)) {
    if (median(name) <= limit) continue
    console.error(`${name} is above its limit of ${limit}`)
    process.exitCode = 1
  }
} finally {
  await browser.close()
  await server.close()
}
