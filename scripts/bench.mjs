// Measures the production build on a slow phone: five runs, their medians as one line of JSON; memory once.
// It fails above a limit. Times depend on the machine, so only the sizes are also held by a test.
import { chromium } from '@playwright/test'
import { preview } from 'vite'
import { wholeBrowser } from './chromium.mjs'
import { startLimits, weigh } from './weight.mjs'

const RUNS = 5
const PAGES = 100
const ROWS = 200
const FRAME_MS = 100
const CONTENT_MS = 300
const LIMITS = {
  scriptAndStyleKB: startLimits.KB,
  startRequests: startLimits.requests,
  pageFrameMs: FRAME_MS,
  pageContentMs: CONTENT_MS,
  formFrameMs: FRAME_MS,
  formContentMs: CONTENT_MS,
  lastRowsMs: CONTENT_MS,
  frameOverLongListMs: FRAME_MS,
  backToLongListMs: FRAME_MS,
  // Fewer than one a page: whatever a page left behind would be there a hundred times.
  objectsKeptAfter100Pages: PAGES - 1,
  nodesKeptAfter100Pages: 0,
}

const OPENED = '.page.top.entering'
const ROW = '.page.top [role=listitem]'
const WORKBENCH = '.page.top .banner'
const FORM = '.page.top section input'
const STOCK_ROWS = '**/inventoryListQuery'

/** Taps with what each brings: two lists and the longest form, then the dashboard's tab with its two sets of charts. */
const ROUND = [
  ['用户管理', ROW],
  ['返回', WORKBENCH],
  ['客户开通', ROW],
  ['新增', FORM],
  ['返回', '.dialog'],
  ['离开', ROW],
  ['返回', WORKBENCH],
  ['看板', '.page.top [role=figure] svg text'],
  ['库存', '.page.top [aria-label=库存总成本] svg text'],
  ['交易', '.page.top [aria-label=库存周转天数] svg text'],
  ['首页', WORKBENCH],
]
/** Those that are opened and closed. A tab stays alive, so the charts come on top. */
const PAGES_A_ROUND = 3

const server = await preview({ preview: { port: 4390 }, logLevel: 'silent' })
const baseURL = server.resolvedUrls.local[0]
const browser = await chromium.launch(wholeBrowser)

/** Runs in the page: `seen(selector)` gives the time of the first frame painted with that element. */
function installProbes() {
  const frame = () => new Promise((done) => requestAnimationFrame(done))
  window.seen = async (selector) => {
    const limit = performance.now() + 60_000
    while (!document.querySelector(selector)) {
      if (performance.now() > limit) throw new Error(`never seen: ${selector}`)
      await frame()
    }
    // A task queued from a frame's callback runs after that frame's paint.
    await new Promise((done) => setTimeout(done))
    return performance.now()
  }
  window.atRest = async () => {
    while (document.querySelector('.pages.sliding, [class*=-leave-active]')) await frame()
  }
  window.tapAndSee = async (name, ...selectors) => {
    await window.atRest()
    const buttons = document.querySelectorAll('.page.top :is(button, [role=tab]), .dialog button')
    const button = [...buttons].find((one) => (one.ariaLabel ?? one.textContent).trim().match(`^${name}$`))
    if (!button) throw new Error(`nothing to tap: ${name}`)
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

/** The sample's first cars, over and over: it has no stock of this size. */
async function answerWithLongStock(route) {
  const query = route.request().postDataJSON()
  const answer = await (await route.fetch({ postData: { ...query, pageNum: 1 } })).json()
  answer.data.totalElements = ROWS
  if (query.pageNum > 1) for (const car of answer.data.content) car.carId += `-${query.pageNum}`
  await route.fulfill({ json: answer })
}

/** Runs in the page: scrolls the list full, and gives the time from the last answer to its rows. */
async function scrollToLastRows([row, rows]) {
  const scroller = document.querySelector('.page.top .scroller')
  const scrolling = setInterval(() => scroller.scrollTo(0, scroller.scrollHeight), 100)
  performance.setResourceTimingBufferSize(1000)
  const drawn = await window.seen(`${row}:nth-child(${rows})`)
  clearInterval(scrolling)
  const answers = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('inventoryListQuery'))
  return drawn - answers.at(-1).responseEnd
}

async function measure(withMemory) {
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  const tapAndSee = (...step) => page.evaluate((all) => window.tapAndSee(...all), step)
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
  await page.getByPlaceholder('请输入账号').fill('manager')
  await page.getByPlaceholder('请输入密码').fill('sample123')
  await page.getByPlaceholder('请输入验证码').fill(await code.text())
  await page.getByRole('checkbox').check()
  const [workbenchMs] = await tapAndSee('登录', WORKBENCH)

  // A user looks for the tile first.
  await page.waitForTimeout(2000)
  // The content is what the screen draws by itself; the rows have been to the back end as well.
  const [pageFrameMs, pageContentMs, listRowsMs] = await tapAndSee('用户管理', OPENED, `${OPENED} input`, ROW)
  await tapAndSee('返回', WORKBENCH)

  await tapAndSee('客户开通', ROW)
  await page.waitForTimeout(2000)
  // Its content is the first screenful; the photos stand at its end.
  const [formFrameMs, formContentMs, wholeFormMs] = await tapAndSee('新增', OPENED, FORM, '.page.top .photos')
  await tapAndSee('返回', '.dialog')
  await tapAndSee('离开', ROW)
  await tapAndSee('返回', WORKBENCH)

  await page.route(STOCK_ROWS, answerWithLongStock)
  await tapAndSee('库存管理', '.page.top .tiles')
  await tapAndSee('.*车辆入库', ROW)
  const lastRowsMs = await page.evaluate(scrollToLastRows, [ROW, ROWS])
  await page.unroute(STOCK_ROWS)
  await page.waitForTimeout(1000)
  const [frameOverLongListMs] = await tapAndSee('.*¥.*', OPENED, '.page.top [role=tab]')
  await page.waitForTimeout(1000)
  const [backToLongListMs] = await tapAndSee('返回', ROW)
  await tapAndSee('返回', '.page.top .tiles')
  await tapAndSee('返回', WORKBENCH)

  await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  async function keptAfter(pages) {
    for (let done = 0; done < pages; done += PAGES_A_ROUND) for (const step of ROUND) await tapAndSee(...step)
    await page.waitForTimeout(1000)
    await tools.send('HeapProfiler.collectGarbage')
    const [heap, dom] = [await tools.send('Runtime.getHeapUsage'), await tools.send('Memory.getDOMCounters')]
    return { KB: heap.usedSize / 1024, nodes: dom.nodes, objects: await countObjects(tools) }
  }
  async function memory() {
    // The first rounds fill caches, the engine's own among them.
    const before = await keptAfter(PAGES)
    const after = await keptAfter(PAGES)
    return {
      heapKB: after.KB,
      heapKeptAfter100PagesKB: after.KB - before.KB,
      objectsKeptAfter100Pages: after.objects - before.objects,
      nodesKeptAfter100Pages: after.nodes - before.nodes,
    }
  }
  const kept = withMemory ? await memory() : {}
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
    formFrameMs,
    formContentMs,
    wholeFormMs,
    lastRowsMs,
    frameOverLongListMs,
    backToLongListMs,
    ...kept,
  }
}

try {
  const runs = []
  while (runs.length < RUNS) runs.push(await measure(!runs.length))
  function median(name) {
    const values = runs.flatMap((run) => run[name] ?? []).sort((a, b) => a - b)
    return values[(values.length - 1) / 2]
  }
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
