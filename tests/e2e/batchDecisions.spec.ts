/*
 * Drives the audit task lists from search to decision: filtering, choosing tasks for a batch,
 * approving or rejecting, handing over and adding a signer. `choose` opens the batch list and
 * notes the tasks from the answers, so that tests can compare what was tapped with what is sent.
 * Totals of waiting tasks are read before and after, because a decision must show in the list that
 * lies below. Several steps lose, hold or replace an answer first, and the recorded bodies then
 * prove what went out and how often.
 */
import dayjs from 'dayjs'
import type { AuditTaskRow } from '@/api/audit/tasks'
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { addPhoto } from '../support/files'
import { backTo, bodies, input, OFFLINE, rows, tapTo, told, total, turn } from '../support/steps'

const LIST = 'pages/procurementPayment/list'
const BATCH = 'pages/procurementPayment/mergeList'
const FILTER = 'pages/procurementPayment/queryPages'
const HOST = 'pages/procurementPayment/index'
const DECISION = 'pages/purcSellAudit/purcCheck'
const MOVE = 'pages/purcSellAudit/purcNextCheck'
const MEMBERS = 'pages/purcSellAudit/selectMember'
const DEALS = 'pages/purcSellAudit/list'
const SEARCH = '/ordAuditTaskList/new'

/**
 * The whole body of a search without criteria. Tests spread it and compare with `toEqual`, so an
 * empty field that is left out, or a new one, fails them.
 */
const unfiltered = {
  pageNum: 1,
  pageSize: 10,
  bizType: '',
  ordTaskStatus: 'P',
  ordTaskTypeList: [],
  ordTaskId: '',
  carBrand: '',
  vinNo: '',
  carOrderNo: '',
  personId: '',
  tradePersonIdList: [],
  traderId: '',
  tradeIdList: [],
  initiatorNickname: '',
  feeTypList: [],
  createTimeBegin: '',
  createTimeEnd: '',
}
/**
 * Without a picture the entry is still sent, with an empty list.
 */
const noProofs = [{ fileType: '158', filePathList: [] }]
/**
 * Just the name of the chosen photo is compared, as the rest of the path isn't known to the test.
 */
const proof = [{ fileType: '158', filePathList: [expect.stringContaining('car-1')] }]
const deposit = taskKeys('100', `${CAR.unpaid.carOrderNo}-01`)

const marked = (app: App) => rows(app).getByRole('checkbox', { checked: true })
const all = (app: App) => app.screen.getByRole('checkbox', { name: '全选' })
const itemOf = ({ flowTaskId, ordTaskType }: AuditTaskRow) => ({ flowTaskId, ordTaskType })

/** Opens the batch list from the task list, loads two pages, and taps these rows. Gives their tasks. */
async function choose(app: App, ...places: number[]) {
  // Filled from the answers in the order of loading, so that a row's place on the screen is also
  // its index here.
  const tasks: AuditTaskRow[] = []
  for (const load of [() => tapTo(app, '批量审核', BATCH), () => app.scrollToBottom()]) {
    // The wait is set up before `load()` runs, or a quick answer could slip by.
    const [answer] = await Promise.all([app.page.waitForResponse(`**${SEARCH}`), load()])
    tasks.push(...(await answer.json()).data.content)
    await expect(rows(app)).toHaveCount(tasks.length)
  }
  for (const place of places) await rows(app).nth(place).click()
  return places.map((place) => tasks[place]!)
}

test('the filter narrows the list that opened it, and only with 确定', async ({ app }) => {
  await app.start()
  await tapTo(app, /审核中心/, LIST)
  const waiting = await total(app)
  const searches = app.sent(SEARCH)
  await tapTo(app, '筛选', FILTER)
  await input(app, '品牌车型').fill('沐川')
  await app.row('费用类型').getByText('车辆费用').click()
  // The wheels open on today, so a clock that is set back turns them.
  const [begin, end] = [dayjs().subtract(6, 'day'), dayjs()]
  for (const day of [begin, end]) {
    // The rounds go from six days ago to today, so the page's clock ends up right again.
    await app.page.clock.setSystemTime(day.toDate())
    // The first placeholder is the begin; once it holds a date, the next round's first one is the
    // end.
    await turn(app, app.row('申请时间').getByText('请选择时间').first())
  }
  await tapTo(app, '确定', LIST)
  const week = { createTimeBegin: begin.format('YYYY-MM-DD'), createTimeEnd: end.format('YYYY-MM-DD') }
  const narrowed = { ...unfiltered, carBrand: '沐川', feeTypList: ['CAR_EXPENSES'], ...week }
  await expect(rows(app).first()).toContainText(/费用审核.*沐川/)
  const few = await total(app)
  expect(few).toBeLessThan(waiting)

  await tapTo(app, '筛选', FILTER)
  await expect(input(app, '品牌车型')).toHaveValue('沐川')
  await input(app, '品牌车型').fill('砺远')
  await app.row('费用类型').getByText('日常费用').click()
  // Back without 确定 must drop both changes: the next search of this list, in the trace below,
  // still carries 沐川 and CAR_EXPENSES.
  await backTo(app, LIST)

  await tapTo(app, '批量审核', BATCH)
  await tapTo(app, '筛选', FILTER)
  await turn(app, app.row('交易方-交易人').getByRole('button'), '顾怀瑾')
  await turn(app, app.row('交易方-交易主体').getByRole('button'), '澜舟二手车经纪有限公司')
  await tapTo(app, '确定', BATCH)
  await expect(rows(app)).toHaveCount(0)
  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', BATCH)
  await backTo(app, LIST)
  // The batch list had a filter of its own, so this one still shows the narrowed total without
  // having searched.
  expect(await total(app)).toBe(few)
  await app.screen.getByRole('tab', { name: '进行中' }).click()

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  await expect.poll(() => total(app)).toBe(waiting)
  const byTraders = { ...unfiltered, personId: '22', tradePersonIdList: ['22'], traderId: '12', tradeIdList: ['12'] }
  // In order: 确定 here, the batch list as it opens, its traders, its reset, the tab 进行中, and the
  // reset here. Coming back adds no search.
  expect(bodies(searches)).toEqual([narrowed, unfiltered, byTraders, unfiltered, narrowed, unfiltered])
})

test('four tasks of two pages are rejected as one batch, in the order of tapping', async ({ app }) => {
  await app.start(LIST)
  const waiting = await total(app)
  const batches = app.sent('/batchAudit')
  // With ten rows to a page, place 12 lies on the second, and place 0 is tapped after 4.
  const tasks = await choose(app, 4, 0, 12, 2)
  await expect(app.screen.getByText('已选择4个')).toBeVisible()

  const payment = rows(app).filter({ hasText: '采购打款审核' }).first()
  await expect(async () => {
    await app.scrollToBottom()
    await expect(payment).toBeVisible({ timeout: 300 })
  }).toPass()
  await tapTo(app, payment.getByText('查看详情'), HOST)
  await expect(app.row('付款金额(元)')).toBeVisible()
  await expect(app.button('通过')).toHaveCount(0)
  await backTo(app, BATCH)

  await tapTo(app, '拒绝', DECISION)
  // A rejection needs an opinion; an approval goes out without one, as the next test shows.
  await app.button('确定').click()
  await expect(app.toast).toHaveText('处理意见不能为空')
  await input(app, '处理意见').fill('本周暂缓')
  const letListCome = await app.hold(SEARCH)
  await app.doubleTap(app.button('确定'))
  await app.isOn(BATCH)
  // As long as the new list is held back, none of the old rows may stay, since some of them have
  // just been decided.
  await expect(rows(app)).toHaveCount(0)
  await letListCome()
  await expect(rows(app)).toHaveCount(10)
  const ordAuditListReqVos = tasks.map(itemOf)
  const opinion = { auditFlag: 'F', auditOpinion: '本周暂缓', qeltFileDtoList: noProofs }
  // The lock id is that of the task tapped first, place 4, not of the topmost row, and the double
  // tap gave one batch.
  expect(bodies(batches)).toEqual([{ ...opinion, redisLockFlowTaskId: tasks[0]!.flowTaskId, ordAuditListReqVos }])

  const decided = rows(app).filter({ hasText: new RegExp(tasks.map((task) => task.ordTaskNo).join('|')) })
  await expect(decided).toHaveCount(0)
  await expect(marked(app)).toHaveCount(0)
  await expect(app.screen.getByText(/已选择/)).toHaveCount(0)
  await expect(app.button('通过')).toBeDisabled()
  await backTo(app, LIST)
  await expect.poll(() => total(app)).toBe(waiting - 4)
  await expect(decided).toHaveCount(0)
})

test('a broken connection costs neither opinion, proofs nor selection', async ({ app }) => {
  await app.start(LIST)
  const waiting = await total(app)
  const batches = app.sent('/batchAudit')
  const tasks = await choose(app, 11, 1)
  await tapTo(app, '通过', DECISION)
  await app.lose('/batchAudit')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await app.lose(SEARCH)
  // Waits for the failed reload, otherwise the marks would be counted before it could have done
  // them harm.
  await Promise.all([app.page.waitForEvent('requestfailed'), backTo(app, BATCH)])
  await expect(marked(app)).toHaveCount(2)

  await tapTo(app, '通过', DECISION)
  await input(app, '处理意见').fill('同意')
  await addPhoto(app, '添加图片', 1, DECISION)
  await app.lose('/batchAudit')
  await Promise.all([app.page.waitForEvent('requestfailed'), app.button('确定').click()])
  await expect(input(app, '处理意见')).toHaveValue('同意')
  await tapTo(app, '确定', BATCH)
  const sent = { auditFlag: 'S', auditOpinion: '同意', qeltFileDtoList: proof, ordAuditListReqVos: tasks.map(itemOf) }
  // The first try had neither opinion nor proof and is left out; the next two must be equal, so
  // the failure cost nothing.
  expect(bodies(batches).slice(1)).toMatchObject([sent, sent])
  await backTo(app, LIST)
  await expect.poll(() => total(app)).toBe(waiting - 2)
})

test('tasks that no longer wait leave the batch list, chosen or not, and the others keep their marks', async ({
  app,
}) => {
  await app.start(LIST)
  const waiting = await total(app)
  // The second tap on row 1 unmarks it.
  const [first, unchosen, last] = await choose(app, 0, 1, 13, 1)
  // Decides the unmarked task by itself, over the batch list, which must then notice that it's
  // gone.
  await app.open(`${DECISION}?type=S&flowTaskId=${unchosen!.flowTaskId}`)
  await tapTo(app, '确定', BATCH)
  await expect(rows(app).filter({ hasText: unchosen!.ordTaskNo })).toHaveCount(0)
  await expect(marked(app)).toContainText([first!.ordTaskNo!, last!.ordTaskNo!])

  await tapTo(app, '通过', DECISION)
  await app.loseAnswer('/batchAudit')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await backTo(app, BATCH)
  // Though the answer was lost, the back end had decided both, so they lose their marks together
  // with their rows.
  await expect(marked(app)).toHaveCount(0)
  // Those that moved up into the loaded pages are not skipped.
  await expect(async () => {
    await app.scrollToBottom()
    // One task decided alone and two in the batch.
    await expect(rows(app)).toHaveCount(waiting - 3, { timeout: 300 })
  }).toPass()
})

test('the marks outlive a failed page, and 全选 takes the loaded rows', async ({ app }) => {
  await app.start(LIST)
  await total(app)
  await choose(app, 3, 14)
  await app.lose(SEARCH)
  await app.scrollToBottom()
  await app.button('加载失败，点击重试').click()
  await expect(rows(app)).toHaveCount(30)
  await expect(marked(app)).toHaveCount(2)
  // The count alone would also pass if the marks had moved to other rows.
  for (const place of [3, 14]) await expect(rows(app).nth(place).getByRole('checkbox')).toBeChecked()

  await all(app).click()
  await expect(marked(app)).toHaveCount(30)
  await expect(all(app)).toBeChecked()
  await app.scrollToBottom()
  // The next page came unmarked, so not everything loaded is chosen any more, while the count
  // stays at 30.
  await expect(all(app)).not.toBeChecked()
  await expect(app.screen.getByText('已选择30个')).toBeVisible()
})

test('a batch asks nothing for each task, and after half of it only the rest goes out', async ({ app }) => {
  await app.start(BATCH)
  await expect(async () => {
    await app.scrollToBottom()
    expect(await rows(app).count()).toBeGreaterThanOrEqual(30)
  }).toPass()
  // Late list requests must be over before counting begins, as `sent('')` takes in every path.
  await app.page.waitForLoadState('networkidle')
  await all(app).click()
  const count = await marked(app).count()
  const requests = app.sent('')
  await tapTo(app, '通过', DECISION)
  // The `s` flag lets `.` cross line breaks between the count and the kind of task.
  await expect(app.screen.locator('.about')).toContainText(new RegExp(`共${count}项.*费用审核`, 's'))
  await app.page.waitForLoadState('networkidle')
  expect(requests).toHaveLength(1)

  const batches = app.sent('/batchAudit')
  // A gateway gives up, and the back end has come half way.
  await app.page.route(
    '**/batchAudit',
    async (route) => {
      const { ordAuditListReqVos: tasks, ...batch } = route.request().postDataJSON()
      // The back end gets just the first 17, while the app hears of a 504; with `times: 1` the
      // second batch passes untouched.
      await route.fetch({ postData: { ...batch, ordAuditListReqVos: tasks.slice(0, 17) } })
      await route.fulfill({ status: 504, body: 'Gateway Time-out' })
    },
    { times: 1 },
  )
  await app.button('确定').click()
  await told(app, '系统接口504异常')
  await app.button('确定').click()
  await expect(app.dialog).toContainText(`待审核任务：${count}项 → ${count - 17}项`)
  // One when the decision page opened, one for the batch, and one more to find out what still
  // waits; asking for each task would exceed this.
  expect(requests).toHaveLength(3)
  await app.answer('知道了')
  await tapTo(app, '确定', BATCH)
  const [whole, rest] = bodies(batches).map(({ ordAuditListReqVos }) => ordAuditListReqVos)
  // For 30 tasks, the 13 from place 17 on, in their old order.
  expect(rest).toEqual(whole.slice(17))
})

test('a task is handed to a colleague who is found by name', async ({ app }) => {
  await app.start(LIST)
  const waiting = await total(app)
  const [moves, members] = [app.sent('/taskTransfer'), app.sent('/userListQry')]
  await app.button('流程分类').click()
  await app.screen.getByRole('option', { name: '集采打款审核' }).click()
  const task = rows(app).filter({ hasText: '286,500.00' })
  await tapTo(app, task, HOST)
  await tapTo(app, '转办', MOVE)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择转办人员')

  await tapTo(app, '请选择人员', MEMBERS)
  await app.screen.getByPlaceholder('请输入人员姓名').fill('林')
  await expect(rows(app)).toHaveText(['林晚晴 - 13800001231', '林书瑶 - 13800002102'])
  await tapTo(app, /林书瑶/, MOVE)
  await input(app, '备注').fill('她熟悉这批车')
  await addPhoto(app, '添加图片', 1, MOVE)
  await app.doubleTap(app.button('确定'))
  await app.isOn(LIST)
  await expect(app.toast).toHaveText('提交成功')
  await expect(task).toHaveCount(0)
  const { flowTaskId, procInsId } = taskKeys('580', 'JC20250309001')
  const to = { assigneeUserId: 102, assigneeUserName: '林书瑶', signTyp: 'FRONT_ADD_SIGN' }
  expect(bodies(moves)).toEqual([{ ...to, flowTaskId, reason: '她熟悉这批车', qeltFileDtoList: proof }])
  // The typed 林 never reached the back end: the members are asked for once, without a name, and
  // narrowed in the app.
  expect(bodies(members)).toEqual([{ userNickName: '' }])

  await backTo(app, 'pages/work/index')
  await expect(app.button(/审核中心/)).toContainText(String(waiting - 1))
  await app.open(`pages/purcSellAudit/checkflow?procInsId=${procInsId}`)
  await tapTo(app, /转办$/, 'pages/procurementPayment/taskDetail')
  await expect(app.row('处理凭证').locator('img')).toBeVisible()
})

test('a hand-over whose answer is lost keeps its form, and the task list looks again', async ({ app }) => {
  await app.start(LIST)
  const waiting = await total(app)
  await app.open(`${MOVE}?type=ENTER&flowTaskId=${deposit.flowTaskId}`)
  await tapTo(app, '请选择人员', MEMBERS)
  await tapTo(app, /林书瑶/, MOVE)
  await app.loseAnswer('/taskTransfer')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await expect(app.row('转办人员')).toContainText('林书瑶')
  await backTo(app, LIST)
  // The hand-over had gone through, so the list beneath must look again and lose one.
  await expect.poll(() => total(app)).toBe(waiting - 1)
})

test('a signer added to a task that a link opened ends on the workbench', async ({ app }) => {
  await app.start(`${HOST}?flowTaskId=${deposit.flowTaskId}`)
  const moves = app.sent('/taskAddSign')
  await tapTo(app, '加签', MOVE)
  await expect(app.row('加签类型')).toContainText('前加签')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择加签人员')
  await tapTo(app, '请选择', MEMBERS)
  await tapTo(app, /许知远/, MOVE)
  await tapTo(app, '确定', 'pages/work/index')
  const signer = { signTyp: 'FRONT_ADD_SIGN', addSignUserId: 4, addSignUserName: '许知远' }
  // The fields of the hand-over go along empty, and unlike a rejection no reason is asked for.
  const rest = { assigneeUserId: '', assigneeUserName: '', reason: '', qeltFileDtoList: noProofs }
  expect(bodies(moves)).toEqual([{ ...signer, ...rest, flowTaskId: deposit.flowTaskId }])
})

test('the list of purchase audits shows the tab tapped last, and hears of a decision', async ({ app }) => {
  const searches = app.sent('/ordAuditTaskList')
  // Held before the start, so that the answer for the first tab comes after the one for 已完成, and
  // must not replace it.
  const letRunningCome = await app.hold('/ordAuditTaskList')
  await app.start(`${DEALS}?type=purc`)
  await expect(app.title).toHaveText('车辆采购审核')
  await app.screen.getByRole('tab', { name: '已完成' }).click()
  await expect(rows(app).first()).toContainText('审核通过')
  await letRunningCome()
  await expect(rows(app).filter({ hasText: '待审核' })).toHaveCount(0)

  await app.screen.getByRole('tab', { name: '进行中' }).click()
  const { carOrderNo } = CAR.purchaseByBroker
  const task = rows(app).filter({ hasText: carOrderNo })
  await expect(task).toContainText('待审核')
  await tapTo(app, task, 'pages/purcSellAudit/purcDetail')
  await backTo(app, DEALS)
  const query = { pageNum: '1', pageSize: '10', ordTaskType: '70' }
  // The start, 已完成 and 进行中; coming back from the detail page searched no more.
  expect(bodies(searches)).toEqual(['P', 'F', 'P'].map((ordTaskStatus) => ({ ...query, ordTaskStatus })))

  await app.open(`${DECISION}?type=S&flowTaskId=${taskKeys('70', carOrderNo).flowTaskId}`)
  await tapTo(app, '确定', DEALS)
  await expect(task).toHaveCount(0)
})

test('a list of an unknown kind holds the sale audits, without a title or a way on', async ({ app }) => {
  await app.start(`${DEALS}?type=other`)
  await rows(app).filter({ hasText: CAR.saleInReview.carOrderNo }).click()
  await expect(app.title).toHaveText('')
  // Stays here though a row was tapped, whereas with `type=sell` the same tap opens the detail
  // page.
  await app.isOn(DEALS)

  await app.open(`${DEALS}?type=sell`)
  await expect(app.title).toHaveText('车辆销售审核')
  await tapTo(app, rows(app).first(), 'pages/purcSellAudit/sellDetail')
})
