/*
 * Drives the app through the assessment and stock-taking tasks: claiming one, submitting a result,
 * reading a finished one and giving one back. Where traffic matters, a recorder or a held or lost
 * answer is set up before the tap that causes the request, and the posted bodies are compared
 * afterwards with what was typed. A colleague's work is played by posting to the sample backend
 * past the page, so that the page still holds the earlier state of the task. The list tab, the
 * shared detail page and the result form are passed in that order.
 */
import { OFFLINE_TASK } from '../../sample/offlineTasks/seeds'
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { addPhoto } from '../support/files'
import { backTo, bodies, exactTab, face, input, rows, tapTo, told } from '../support/steps'

const [ASSESSMENTS, STOCK_TAKINGS] = ['pages/carAssess/index', 'pages/carTake/index']
/**
 * Both kinds of task open the same DETAIL page; an assessment goes on from there to PASS, a
 * stock-taking to NORMAL.
 */
const [DETAIL, PASS, NORMAL] = ['pages/carAssess/carDetail', 'pages/assessPass/index', 'pages/panNormal/index']

/**
 * Builds the expected entry for one kind of photo. Paths are matched by substring, so group('118',
 * 3) accepts exactly one path as long as it contains "car-3", whatever the upload put around it.
 */
const group = (fileType: string, ...numbers: number[]) => ({
  fileType,
  filePathList: numbers.map((number) => expect.stringContaining(`car-${number}`)),
})

async function openFirstOf(app: App, name: string) {
  // The wait is created before the click, since an answer that came first would be missed.
  await Promise.all([app.page.waitForResponse(/mngApp\/list/), exactTab(app, name).click()])
  // An answer that has arrived need not be drawn yet. Rows carry their status as text, so this
  // retries until the first row belongs to the chosen tab and the tap cannot hit a row of the
  // previous one.
  await expect(rows(app).first()).toContainText(name)
  await tapTo(app, rows(app).first(), DETAIL)
}

/**
 * Logs in to the same company with a token of its own and posts a result for the seeded task. The
 * page takes no part in this, so it learns of the change only from its next request.
 */
async function colleagueAssesses({ page, company }: App, result: object) {
  const token = await (await page.request.post(`/api/sample/session/sms@${company}`)).text()
  await page.request.post('/api/order/offlineTask/mngApp/uploadCarAssess', {
    headers: { Authorization: `Bearer ${token}` },
    data: { ordTaskId: OFFLINE_TASK.assessing, ...result },
  })
}

test('a task is claimed once, and its assessment outlives a lost connection', async ({ app }) => {
  await app.start()
  const [asked, claims, sent] = [app.sent('/mngApp/list'), app.sent('/draw'), app.sent('/uploadCarAssess')]
  await tapTo(app, '车辆评估', ASSESSMENTS)
  await expect(app.screen.getByText('共找到12个')).toBeVisible()
  // Tapping the number must not open the task: the scroll and the count below need the list still
  // in view.
  await rows(app).first().getByText('PG26003012').click()
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(12)

  // Holding the answer keeps the first claim pending while the second tap lands; the single body
  // in claims shows that this tap sent nothing.
  const release = await app.hold('/draw')
  await app.doubleTap(app.button('领取').last())
  await release()
  await told(app, '领取成功')
  await expect(rows(app)).toHaveText([/PG26003023.*进行中/, /PG26003004/])
  const task = { ordTaskId: '3023', carOrderNo: CAR.affiliated.carOrderNo }
  expect(bodies(claims)).toEqual([task])
  // The last list request starts again at page 1 with status P, so claiming also moved the list to
  // the tasks in progress.
  expect(bodies(asked).at(-1)).toEqual({ pageNum: '1', pageSize: '10', ordTaskStatus: 'P', ordTaskType: '10' })

  await tapTo(app, rows(app).first(), DETAIL)
  await expect(app.row('车辆性质')).toContainText('非营运')
  await tapTo(app, '通 过', PASS)
  // The comma is deliberate: the text must reach the dialog and the request exactly as typed.
  await input(app, '评估价').fill('23500,5')
  await input(app, '车况描述').fill('原版原漆')
  await addPhoto(app, app.button('添加图片'), 1, PASS)

  await app.lose('/uploadCarAssess')
  await app.button('确定').click()
  await expect(app.dialog).toContainText('您输入的评估价为23500,5元，为避免资产损失，请确认无误后提交')
  await app.answer('同意')
  await told(app, '请检查您的手机网络连接是否正常')
  await expect(input(app, '评估价')).toHaveValue('23500,5')
  await expect(app.button('图片(1)')).toBeVisible()

  await app.button('确定').click()
  // The retry is confirmed with a double tap, which must still send only one request.
  await app.doubleTap(app.dialog.getByRole('button', { name: '同意' }))
  await told(app, '通过成功')
  await app.isOn(ASSESSMENTS)
  await expect(rows(app)).toHaveText([/PG26003004/])
  const result = { carAssessResult: 'S', assessPrice: '23500,5', taskResultDesc: '原版原漆' }
  // Two equal bodies are the lost attempt and its retry. A third would mean that the double tap
  // got through, a difference that the form was not kept.
  expect(bodies(sent)).toEqual(Array(2).fill({ ...task, ...result, qeltFileDtoList: [group('111', 1)] }))
})

test('a result whose answer was lost stands there to read', async ({ app }) => {
  await app.start(ASSESSMENTS)
  const sent = app.sent('/uploadCarAssess')
  await openFirstOf(app, '进行中')
  await tapTo(app, '通 过', PASS)
  await input(app, '评估价').fill('120000')
  // Unlike a lost request, this one reaches the backend and only its answer is missing. The page
  // reports a network failure although the result is already stored, so it has to show that result
  // and offer no second submission.
  await app.loseAnswer('/uploadCarAssess')
  await app.button('确定').click()
  await app.answer('同意')
  await told(app, '请检查您的手机网络连接是否正常')
  await expect(input(app, '评估价')).toBeDisabled()
  await expect(input(app, '评估价')).toHaveValue('120000')
  await expect(app.button('确定')).toHaveCount(0)
  expect(sent).toHaveLength(1)
  await backTo(app, DETAIL)
  await expect(app.button('评 估 通 过 详 情')).toBeVisible()
  await backTo(app, ASSESSMENTS)
  await expect(app.screen.getByText('暂无任务')).toBeVisible()
})

test('a task that a colleague has just finished can only be read', async ({ app }) => {
  const ordTaskId = OFFLINE_TASK.assessing
  await app.start(`${DETAIL}?ordTaskId=${ordTaskId}`)
  await expect(app.button('通 过')).toBeVisible()
  const qeltFileDtoList = [{ fileType: '111', filePathList: ['pictures/car-1.webp'] }]
  // The result is posted after the detail page has loaded, so its pass button is still offered for
  // a task that is already finished.
  await colleagueAssesses(app, {
    carAssessResult: 'S',
    assessPrice: 118000,
    taskResultDesc: '车况良好',
    qeltFileDtoList,
  })

  // Holding the record makes the loading state observable: neither a field nor the submit button
  // may appear before it is known whether the task is still open.
  const release = await app.hold(`/getInfo/${ordTaskId}`)
  await tapTo(app, '通 过', PASS)
  await expect(app.screen.getByText('加载中...')).toBeVisible()
  await expect(app.screen.getByRole('textbox').or(app.button('确定'))).toHaveCount(0)
  await release()
  for (const [label, value] of Object.entries({ 评估价: '118000', 车况描述: '车况良好' })) {
    await expect(input(app, label)).toHaveValue(value)
    await expect(input(app, label)).toBeDisabled()
  }
  await expect(app.button('确定')).toHaveCount(0)
  await tapTo(app, '图片(1)', 'pages/common/carImg')
})

test("a colleague's result passes neither for one's own nor for another kind", async ({ app }) => {
  await app.start(`${DETAIL}?ordTaskId=${OFFLINE_TASK.assessing}`)
  await tapTo(app, '通 过', PASS)
  await input(app, '评估价').fill('120000')
  await colleagueAssesses(app, { carAssessResult: 'S', assessPrice: 98000 })
  await app.button('确定').click()
  await app.answer('同意')
  await told(app, '任务状态已变更')
  // The typed 120000 gives way to the colleague's 98000, so the reader does not take the own
  // figure for the stored one.
  await expect(input(app, '评估价')).toHaveValue('98000')
  await expect(app.button('确定')).toHaveCount(0)

  await backTo(app, DETAIL)
  // The route of the other result is entered for a task that was passed; it has to end on PASS
  // with the stored price.
  await app.enter(`pages/assessRoll/index?ordTaskId=${OFFLINE_TASK.assessing}`)
  await app.isOn(PASS)
  await expect(input(app, '评估价')).toHaveValue('98000')
  await backTo(app, DETAIL)
})

test('a stock-taking needs its two photos, and shows them again', async ({ app }) => {
  await app.start(STOCK_TAKINGS)
  const [loads, sent] = [app.sent(`/getInfo/${OFFLINE_TASK.counting}`), app.sent('/inventory')]
  await tapTo(app, app.screen.getByText(CAR.withoutFiles.carOrderNo), DETAIL)
  await expect(app.button(/ /)).toHaveText(['联 系 经 销 商'])
  await backTo(app, STOCK_TAKINGS)

  await openFirstOf(app, '进行中')
  await tapTo(app, '正 常', NORMAL)
  await addPhoto(app, face(app, '其他'), 1, NORMAL)
  await app.button('确定').click()
  // One photo of the kind 其他 is not enough; the refusal leaves the form open for the two required
  // ones.
  await told(app, '请完善图片信息')
  await addPhoto(app, face(app, ':盘库码+车'), 2, NORMAL)
  await addPhoto(app, face(app, '盘库码+车+人'), 3, NORMAL)
  // Adding three photos has not made the page ask for the task again.
  expect(loads).toHaveLength(1)
  await tapTo(app, '确定', STOCK_TAKINGS)
  // The groups are expected in this order, not in the order of taking: photo 2 was added before
  // photo 3 but stands last.
  const qeltFileDtoList = [group('112', 1), group('118', 3), group('119', 2)]
  expect(bodies(sent)).toEqual([
    { ordTaskId: OFFLINE_TASK.counting, inventoryResult: '00', taskResultDesc: '', qeltFileDtoList },
  ])

  await openFirstOf(app, '已完成')
  await tapTo(app, '盘库正常详情', NORMAL)
  await expect(app.button('图片(1)').locator('img')).toHaveCount(3)
  await expect(app.button('确定')).toHaveCount(0)
})

test('a task is given back, and from then on the list reloads at every return', async ({ app }) => {
  await app.start(ASSESSMENTS)
  const sent = app.sent('/abandon')
  await openFirstOf(app, '进行中')
  await tapTo(app, '放 弃 任 务', ASSESSMENTS)
  await expect(app.screen.getByText('暂无任务')).toBeVisible()
  expect(bodies(sent)).toEqual([{ ordTaskId: OFFLINE_TASK.assessing }])

  await openFirstOf(app, '已完成')
  // Going back must itself cause a list request, so the wait for it is created before the step
  // back.
  await Promise.all([app.page.waitForRequest(/mngApp\/list/), backTo(app, ASSESSMENTS)])
})

test('a link opens the assessments also for those who have no tile', async ({ app }) => {
  await app.start(ASSESSMENTS, 'guest')
  await expect(rows(app).first()).toContainText('待领取')
})
