/*
 * Goes from tiles, to-dos, drafts and links to the screens behind them, and checks that these show
 * records and that badges agree with their lists. The loops return to the screen they started from
 * before the next round. Listeners such as refusals and app.sent must be set before the taps,
 * since they gather traffic from then on into a list that the test judges later.
 */
import type { Locator } from '@playwright/test'
import { CLAIM } from '../../sample/fees/seeds'
import { GROUP } from '../../sample/groupPurchase/seeds'
import { OFFLINE_TASK } from '../../sample/offlineTasks/seeds'
import { dueNumber } from '../../sample/world/dues'
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { leadTo } from '../support/errands'
import { backTo, bodies, bodyOf, rows, tapTo } from '../support/steps'

const HOME = 'pages/work/index'
const CENTRE = 'pages/repayment/message'
const tiles = (app: App) => app.screen.getByRole('region').getByRole('button')
const tab = (app: App, name: string) => app.screen.getByRole('tab', { name })

/** Collects the back end's refusals from now on. */
function refusals(app: App) {
  const found: string[] = []
  app.page.on('response', async (response) => {
    if (response.request().resourceType() !== 'fetch') return
    // A body that isn't JSON counts as {} and so as 200. Refusals are told by the code in the
    // body, where the number 200 and the string 000000 both mean success; the HTTP status isn't
    // looked at.
    const { code = 200 } = await response.json().catch(() => ({}))
    if (![200, '000000'].includes(code)) found.push(`${code} ${response.url()}`)
  })
  return found
}

/** Taps what leads away from `from`, finds `shown` there, or else a row, and comes back. */
async function visit(app: App, target: Locator, from: string, shown?: string | RegExp) {
  await target.click()
  // The route must have changed before it is read, or the next line would take `from` for the new
  // screen.
  await expect(app.screen).not.toHaveAttribute('data-route', from)
  await app.isOn((await app.screen.getAttribute('data-route'))!)
  await (shown ? expect(app.screen).toContainText(shown) : expect(rows(app).first()).toBeVisible())
  await backTo(app, from)
}

test('every tile opens on records', async ({ app }) => {
  // Screens that are checked by a text instead of a row, keyed by the tile's label. Counts and
  // sums must not be zero: 1,250.00 matches the last pattern, 0.00 doesn't.
  const noLists: Record<string, string | RegExp> = {
    订单代录: 'VIN',
    库存管理: /[1-9]\d*\s*车辆在途|车辆在途\s*[1-9]/,
    版本管理: /\d+\.\d+\.\d+/,
    记账管理: /[1-9][\d,]*\.\d\d/,
  }
  const refused = refusals(app)
  await app.start()
  // all() doesn't wait, so without this line the loop could run over no tiles and pass.
  await expect(tiles(app).first()).toBeVisible()
  for (const tile of await tiles(app).all()) {
    const name = (await tile.getAttribute('aria-label'))!
    await test.step(name, () => visit(app, tile, HOME, noLists[name]))
  }
  expect(refused).toEqual([])
})

// The notices are followed in messages.spec.ts.
test('every to-do opens on records', async ({ app }) => {
  const refused = refusals(app)
  await app.start(CENTRE)
  const cards = app.screen.getByRole('article')
  for (let at = 0; at < 12; at++) {
    await expect(async () => {
      // Cards from the eleventh on need a scroll to the bottom. It is part of the retried block,
      // so a scroll made too early is simply made again.
      if (at >= 10) await app.scrollToBottom()
      await expect(cards.nth(at)).toBeVisible({ timeout: 1000 })
    }).toPass()
    // A group purchase is checked by its total instead of a row; the first digit after the label
    // must not be 0.
    const ofGroup = (await cards.nth(at).innerText()).includes('集采')
    await visit(app, cards.nth(at), CENTRE, ofGroup ? /集采总价\D*[1-9]/ : undefined)
  }
  expect(refused).toEqual([])
})

const badgeOn = async (target: Locator) => Number(await target.locator('.van-badge').innerText())

/** The number of rows that the open list holds under these tabs together. */
async function heldUnder(app: App, ...tabs: string[]) {
  // Ends with the last named tab open. The wait is set before the tap and takes the first answer
  // whose text holds totalElements, so a tap that causes no query would time out.
  let held = 0
  for (const name of tabs) {
    const answer = app.page.waitForResponse(async (got) => (await got.text().catch(() => '')).includes('totalElements'))
    await tab(app, name).click()
    held += (await (await answer).json()).data.totalElements
  }
  return held
}

/** The badge of a tab, which must be what it holds together with the tabs beneath it. */
async function checkedBadge(app: App, name: string, ...beneath: string[]) {
  // With 3 under the tab and 2 beneath it, the badge must say 5, and 5 is returned for the caller
  // to add up.
  const held = await heldUnder(app, name, ...beneath)
  expect(await badgeOn(tab(app, name)), name).toBe(held)
  return held
}

test('every badge counts what waits in its list', async ({ app }) => {
  const collections = app.sent('/quickReceList')
  const waiting: Record<string, () => Promise<number>> = {
    'pages/audit/authentication': () => heldUnder(app, '待审核'),
    'pages/carAssess/index': () => heldUnder(app, '待领取'),
    'pages/procurementPayment/list': () => heldUnder(app, '进行中'),
    'pages/dealerAuthCheck/list': () => heldUnder(app, '认证中'),
    'pages/dealerOpenCheck/list': () => heldUnder(app, '审核中'),
    'pages/paymentManagement/list': async () =>
      (await checkedBadge(app, '购车付款', '付款处理中')) +
      (await checkedBadge(app, '费用付款')) +
      (await checkedBadge(app, '集采付款')),
    'pages/sellCollMent/list': () => heldUnder(app, '未收款', '收款中'),
    async 'pages/collectionMent/collList/index'() {
      // The list shows the finished ones too, and can't be narrowed to just the open ones.
      const data = { ...bodyOf(collections[0]), stsList: ['U', 'P'] }
      // Sends the list's own first request again with another stsList, past the screen, so that
      // the open list stays as it is.
      const open = (await (await app.page.request.fetch(collections[0]!, { data })).json()).data.totalElements
      expect(await badgeOn(tab(app, '收款管理'))).toBe(open)
      await checkedBadge(app, '待确认')
      await checkedBadge(app, '待退款')
      return open
    },
  }

  await app.start()
  const badged = tiles(app).filter({ has: app.page.locator('.van-badge') })
  // The number of badged tiles must match the entries above, and so must their order, because
  // nth(at) is paired with the entry at the same position. A new badge needs its entry in the
  // right place.
  await expect(badged).toHaveCount(Object.keys(waiting).length)
  for (const [at, [route, count]] of Object.entries(waiting).entries()) {
    const badge = await badgeOn(badged.nth(at))
    await tapTo(app, badged.nth(at), route)
    // A row shows that the opening query is answered, so heldUnder won't take that answer for the
    // one to its own tap.
    await expect(rows(app).first()).toBeVisible()
    expect(badge, route).toBe(await count())
    await backTo(app, HOME)
  }
})

/**
 * Encodes values as it joins them, so JSON fits into a link: `[1]` under the key a becomes
 * a=%5B1%5D.
 */
const keysOf = (query: object) => new URLSearchParams(query as Record<string, string>).toString()

test('a link opens records, and nothing that decides, pays or states facts on its word', async ({ app }) => {
  // More than two dozen links are followed one after another, so the time limit is tripled.
  test.slow()
  const { carOrderNo } = CAR.depositReceived
  const purchase = taskKeys('70', CAR.purchaseInReview.carOrderNo)
  const payment = taskKeys('100', `${CAR.unpaid.carOrderNo}-01`)
  const handOver = taskKeys('120', CAR.sellOutInReview.carOrderNo)
  const priceMark = taskKeys('140', CAR.priceInReview.carOrderNo)
  const part = `${dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)}-2`
  const batch = JSON.stringify([{ flowTaskId: payment.flowTaskId, ordTaskType: '100' }])
  // A payee name that only the link supplies; the screen must say that it has no payee instead of
  // showing it.
  const payee = JSON.stringify({ sellerRecName: '冒名' })

  const turnedDown = [
    `purcSellAudit/purcCheck?${keysOf({ type: 'S', isMerge: 'Y', ordAuditListReqVos: batch })}`,
    'weixinLogin/index?sessionKey=K1',
    'login',
    'contractSigning/index?userId=102',
    'audit/auditDetail?name=周启航&result=S',
    'agreement/index?url=https://files.example/contract.pdf',
  ]
  // The link, the screen it must end on, and a text that must show there. Where the two paths
  // differ, the app has to open another screen than the link names.
  const leads: [link: string, to: string, shown: string | RegExp][] = [
    // In place of a decision, the record that it is about.
    [`purcSellAudit/purcCheck?type=S&${keysOf(purchase)}`, 'purcSellAudit/purcDetail', '车辆采购审核'],
    [`feeApplyMent/feeCheck?auditFlag=S&${keysOf(payment)}`, 'procurementPayment/index', '付款金额'],
    [`viewDetails/cancelSale?type=sell&carOrderNo=${carOrderNo}`, 'viewDetails/index', carOrderNo],
    ['dealerAuthCheck/auditOpinion?status=S&regAuthId=RZ26000201', 'dealerAuthCheck/detail', '苏州启程名车汇'],
    ['authDetail/authBack?status=F&applyJrn=SQ26000301', 'authDetail/index', '车商认证'],
    [`paymentManagement/payCheck?passFlag=01&ordNo=${part}`, 'paymentManagement/payDispose', '15,000.00'],
    // The step of a payment under the record of a price mark.
    [
      `procurementPayment/index?${keysOf({ ...priceMark, type: 'P', ordTaskType: '140', flowTaskId: payment.flowTaskId })}`,
      'procurementPayment/index',
      '付款金额',
    ],
    // Steps under the screens of purchases and sales.
    [`purcSellAudit/purcDetail?flowTaskId=${payment.flowTaskId}`, 'procurementPayment/index', '付款金额'],
    [`purcSellAudit/sellDetail?flowTaskId=${handOver.flowTaskId}`, 'procurementPayment/index', '交接'],
    // A title that the link makes up.
    ['accountMent/accSet/payMode?feeNm=冒名', 'accountMent/accSet/payMode', '岫禾澜舟助手'],
    ['accountMent/accSet/monthFee?feeNm=冒名', 'accountMent/accSet/monthFee', '月结费用时间设置'],
    ['dataDoard/warningCarList?type=car&title=冒名', 'dataDoard/warningCarList', '车辆列表'],
    [`payeeDetail/index?${keysOf({ collInfo: payee })}`, 'payeeDetail/index', '暂无收款人信息'],
    ['invoiceApply/invoiceSuccess/index?id=5001', 'invoiceApply/invoiceDetail/index', '发票'],
    // The reports of one car, and an upload to another.
    [`carMent/reportList?vinNo=LMC2H4C17N3479808&carOrderNo=${carOrderNo}`, 'viewDetails/index', carOrderNo],
    // What only messages lead to.
    ['purcSellAudit/list?type=purc', 'purcSellAudit/list', /共找到\s*[1-9]/],
    [`purcSellAudit/auditDetailSell?ordTaskId=${OFFLINE_TASK.passed}`, 'purcSellAudit/auditDetailSell', '审核时间'],
    [`carGroupBuying/purcPayDetail?carCtrlOrdNo=${GROUP.withAgreements}`, 'carGroupBuying/purcPayDetail', '集采总价'],
    ['carTake/index', 'carTake/index', '盘库'],
    ['dataDoard/filedExplain?current=1', 'dataDoard/filedExplain', '字段说明'],
  ]

  await app.start()
  // Listens across both loops; the list must still be empty after the last link.
  const sentForGood = app.sent('Audit')
  for (const link of turnedDown) {
    await test.step(link, async () => {
      await app.follow(`pages/${link}`)
      await expect(app.toast).toHaveText('该页面不能通过链接打开')
      // The toast must be gone before the next link, or its text could pass for the next refusal.
      await expect(app.toast).toHaveCount(0)
      await app.isOn(HOME)
    })
  }
  for (const [link, to, shown] of leads) {
    await test.step(link, async () => {
      await app.follow(`pages/${link}`)
      await app.isOn(`pages/${to}`)
      await expect(app.page.locator('.page.top')).toContainText(shown)
      await backTo(app, HOME)
    })
  }
  expect(sentForGood).toEqual([])
})

test('a claim that a link opens leads on to its audit', async ({ app }) => {
  // taskKeys calls it procInsId, but this link carries the same value as flowInstanceId.
  const { ordTaskId, procInsId } = taskKeys('90', CLAIM.twoCars)
  await app.start()
  await app.follow(`pages/procurementPayment/payCheck/detail?${keysOf({ ordTaskId, flowInstanceId: procInsId })}`)
  await tapTo(app, app.row('审核状态'), 'pages/purcSellAudit/checkflow')
  await expect(rows(app).last()).toContainText('审批中')
})

test('a draft box that a link opens leads to the forms, and keeps each draft until one has taken it', async ({
  app,
}) => {
  const [BOX, OPENING] = ['pages/draftsPages/draftList', 'pages/dealerMent/dealerAdd']
  const use = (at: number) => rows(app).nth(at).getByRole('button', { name: '使用' })
  await app.start()
  const deletes = app.sent('/draftDelete')
  await app.follow(BOX)
  await leadTo(app, use(0), OPENING)
  // Reaching the form has deleted nothing yet, so the draft must still be in the box for a second
  // use.
  expect(deletes).toEqual([])
  await tapTo(app, '草稿箱', BOX)
  await leadTo(app, use(0), OPENING)
  await expect(app.row('主体名称').getByRole('textbox')).toHaveValue(/远航/)
  // One delete for two uses of the same draft. It is polled because the request may go out shortly
  // after the text appears.
  await expect.poll(() => bodies(deletes)).toEqual([{ id: 3 }])

  await app.follow(BOX)
  // Draft 3 is deleted, so the first row is now draft 2.
  await leadTo(app, use(0), 'pages/procurementPayment/payCheck/addFeeApply')
  await expect(app.row('总计')).toContainText('450.00')
  await expect.poll(() => bodies(deletes)).toEqual([{ id: 3 }, { id: 2 }])
})
