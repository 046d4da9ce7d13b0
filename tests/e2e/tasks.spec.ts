/*
 * Plays the approval of tasks, from the list through the task's screen to the opinion form, and on
 * to the flow's history. Ids come from the sample world through taskKeys, so a test can build a
 * link to a task and state the exact body its decision must send. Request arrays are taken before
 * the step that fills them and read afterwards with bodies. Many tests note the list's total
 * first, because a decision made on a screen above has to lower it once the list is back. Lost,
 * held and replaced answers show what the screens do when the back end fails.
 */
import { CAR, type CarName } from '../../sample/world/lot'
import { STAFF } from '../../sample/world/parties'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { addPhoto } from '../support/files'
import { bar, bodies, chooseGroup, region, rows, tab, tapTo, total } from '../support/steps'

const LIST = 'pages/procurementPayment/list'
const HOST = 'pages/procurementPayment/index'
const OPINION = 'pages/feeApplyMent/feeCheck'
const DECISION = 'pages/purcSellAudit/purcCheck'
const FLOW = 'pages/purcSellAudit/checkflow'
const SEARCH = '/ordAuditTaskList/new'
const DECIDE = '/activity/purcAudit'

/**
 * The kind is the suffix after the car's order number, so one car can have several payments, such
 * as '01' and '07' for the unpaid one.
 */
const payment = (car: CarName, kind: string) => taskKeys('100', `${CAR[car].carOrderNo}-${kind}`)
/**
 * The number completes the order number as its last digit, so it has to be a single digit.
 */
const groupPayment = (number: number) => taskKeys('580', `JC2025030900${number}`)
const linkTo = ({ flowTaskId }: { flowTaskId: string }) => `${HOST}?flowTaskId=${flowTaskId}`

const opinion = (app: App) => app.row('处理意见').getByRole('textbox')
/**
 * A decision without photos still sends its file entry, with an empty list.
 */
const noProofs = [{ fileType: '158', filePathList: [] }]
/**
 * Matches a path that contains the photo's name, whatever surrounds it. The number is the one
 * given to addPhoto, which lets a test tell whose photo was sent.
 */
const proof = (number: number) => [{ fileType: '158', filePathList: [expect.stringContaining(`car-${number}`)] }]

test('from the workbench through three pages to a price mark, which is passed with a photo', async ({ app }) => {
  const task = taskKeys('140', CAR.affiliated.carOrderNo)
  await app.start()
  const searches = app.sent(SEARCH)
  await tapTo(app, /审核中心/, LIST)
  // Taken before anything is decided, and compared with the workbench's own count at the end.
  const waiting = await total(app)
  const mark = rows(app).filter({ hasText: '由2.68万元改为2.48万元' })
  // The row may lie several pages down. Each try scrolls once and waits just 300 ms, so the loop
  // goes on quickly to the next page.
  await expect(async () => {
    await app.scrollToBottom()
    await expect(mark).toBeVisible({ timeout: 300 })
  }).toPass()
  // Compares whole bodies: empty criteria must be present, and an extra key would fail. The slice
  // is there because the loop may have loaded more than three pages.
  expect(bodies(searches).slice(0, 3)).toEqual(
    [1, 2, 3].map((pageNum) => ({
      pageNum,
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
    })),
  )

  await chooseGroup(app, '价格标记审核')
  // Waits until the rows of other groups are gone, or the total below could still be that of the
  // unfiltered list.
  await expect(rows(app).filter({ hasNotText: '价格标记审核' })).toHaveCount(0)
  const marks = await total(app)
  const [details, nodes, decisions] = [app.sent('/priceMarkAudit/detail'), app.sent('NodeData'), app.sent(DECIDE)]
  await mark.click()
  await app.isOn(HOST)
  await expect(app.title).toHaveText('价格标记审核')
  await expect(region(app, '变更前标价信息').getByRole('group').first()).toHaveText(/销售标价\(万元\)\s*2.68/)
  await expect(region(app, '变更后标价信息').getByRole('group').first()).toHaveText(/销售标价\(万元\)\s*2.48/)
  await expect(bar(app)).toHaveText(['审核详情', '联系发起人', '拒绝', '通过', '更多'])
  await expect.poll(() => bodies(nodes)).toEqual([{ procInsId: task.procInsId }])
  expect(bodies(details)).toEqual([{ ordTaskId: task.ordTaskId, flowTaskId: task.flowTaskId }])
  // Replaces window.open inside the page, so the number is noted in sessionStorage and nothing is
  // dialled. The comma expression stores the address and then returns null.
  await app.page.evaluate(() => (window.open = (url) => ((sessionStorage.dialled = url), null)))
  await app.button('联系发起人').click()
  expect(await app.page.evaluate(() => sessionStorage.dialled)).toBe(`tel:${STAFF.sales.phonenumber}`)

  await tapTo(app, '通过', OPINION)
  await opinion(app).fill('同意降价')
  await addPhoto(app, '添加图片', 1, OPINION)
  // Loses one decision on its way out. The form has to keep its text and photo, so that the next
  // tap can send the same again.
  await app.lose(DECIDE)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await expect(opinion(app)).toHaveValue('同意降价')
  await app.doubleTap(app.button('确定'))
  await app.isOn(HOST)
  await expect(bar(app)).toHaveText(['价格标记审核详情'])
  // The decision carries the type 90, while the list filters this group by 140. The two codes are
  // not interchangeable.
  const sent = { auditOpinion: '同意降价', flowTaskId: task.flowTaskId, ordTaskType: '90', auditFlag: 'S' }
  // Two bodies in all: the lost one and a single one from the double tap.
  expect(bodies(decisions)).toEqual([1, 2].map(() => ({ ...sent, qeltFileDtoList: proof(1) })))

  await tapTo(app, '价格标记审核详情', FLOW)
  await expect(app.row('处理意见')).toContainText('同意降价')
  // The picture may come from the stored file or be held as local data, so all three kinds of
  // address pass.
  await expect(app.row('处理凭证').locator('img')).toHaveAttribute('src', /car-1|^data:|^blob:/)
  await expect(bar(app)).toHaveCount(0)

  await tapTo(app, '返回', HOST)
  await tapTo(app, '返回', LIST)
  // Polled, because the list fetches its total again after it comes back. It must stay on the
  // chosen group and start at page 1.
  await expect.poll(() => total(app)).toBe(marks - 1)
  await expect(mark).toHaveCount(0)
  expect(bodies(searches).at(-1)).toMatchObject({ pageNum: 1, ordTaskStatus: 'P', ordTaskTypeList: ['140'] })
  await tapTo(app, '返回', 'pages/work/index')
  await expect(app.button(/审核中心/)).toContainText(String(waiting - 1))
  // The effect of passing the mark: the car itself now shows the new price, 2.48.
  await app.open(`pages/carMent/detail?carId=${CAR.affiliated.carId}`)
  await expect(app.screen.getByText('2.48').first()).toBeVisible()
})

test('a rejection needs an opinion and ends under 已完成; a copy is only read', async ({ app }) => {
  await app.start(LIST)
  const [searches, decisions] = [app.sent(SEARCH), app.sent(DECIDE)]
  await chooseGroup(app, '集采打款审核')
  const task = rows(app).filter({ hasText: '286,500.00' })
  await expect(task).toContainText('车辆数量: 3')
  await task.click()
  await expect(app.row('集采总价(元)')).toContainText('412,800.00')
  await tapTo(app, '拒绝', OPINION)
  // With no opinion typed, the rejection must stop before a request is made.
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请输入处理意见')
  expect(decisions).toEqual([])
  await opinion(app).fill('金额与合同不符')
  await tapTo(app, '确定', HOST)
  // F stands for the rejection where a pass sends S.
  expect(bodies(decisions)).toMatchObject([{ auditFlag: 'F', qeltFileDtoList: noProofs }])

  await tapTo(app, '返回', LIST)
  await expect(task).toHaveCount(0)
  await tab(app, '已完成').click()
  await expect(task).toContainText('审核拒绝')

  // Opens the copies, which are searched with the business type CC. Their task offers the history
  // but no decision.
  await app.open(`${LIST}?type=C`)
  await rows(app).filter({ hasText: '绿本款' }).click()
  await app.isOn(HOST)
  await expect(bar(app)).toHaveText(['审核详情'])
  expect(bodies(searches).at(-1)).toMatchObject({ bizType: 'CC', ordTaskStatus: 'C' })
})

test('a decision whose answer is lost takes its task off the list, and only its own step', async ({ app }) => {
  await app.start(LIST)
  // Noted before the link is opened, for comparison once the list is back.
  const waiting = await total(app)
  const task = payment('unpaid', '01')
  await app.open(linkTo(task))
  await tapTo(app, '通过', OPINION)
  // The decision reaches the back end and takes effect, but the app hears nothing of it and
  // reports a connection failure.
  await app.loseAnswer(DECIDE)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  // Counts from here, after the first attempt. The second tap must find that the step is already
  // decided and send no decision.
  const again = app.sent(DECIDE)
  await tapTo(app, '确定', HOST)
  await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
  expect(again).toHaveLength(0)
  // The flow has gone on to the next approver.
  await expect(bar(app)).toHaveText(['审核详情'])

  await tapTo(app, '返回', LIST)
  await expect.poll(() => total(app)).toBe(waiting - 1)
})

test('a link finds its task, after a lost connection too, or tells that a colleague was faster', async ({ app }) => {
  // Two requests in a row fail: first the one that finds the task, then the one that loads its
  // details. Each needs its own retry, and the title is known after the first.
  await app.lose('/flowTask/query')
  await app.lose('/ctrlPurcPay/auditDetail')
  await app.start(linkTo(groupPayment(3)))
  await app.button('重试').click()
  await expect(app.title).toHaveText('集采打款审核')
  await expect(app.button('重试')).toBeVisible()
  // While the details are missing, the screen must not show an amount of zero, claim that somebody
  // else decided, or offer a pass.
  await expect(app.screen.getByText(/0\.00|他人处理|通过/)).toHaveCount(0)
  await app.button('重试').click()
  await expect(app.row('付款金额(元)')).toContainText('30,000.00')
  await expect(bar(app)).toHaveText(['审核详情', '拒绝', '通过'])
  await tapTo(app, '返回', 'pages/work/index')

  // This payment has already been decided in the sample data, so its link leads to the notice and
  // to no buttons.
  await app.open(linkTo(payment('brandNew', '02')))
  await expect(app.screen.getByText('当前任务已被他人处理.')).toBeVisible()
  await expect(bar(app)).toHaveCount(0)
  await tapTo(app, '返回', 'pages/work/index')

  // An answer that succeeds without data has to end in the empty notice, just as the link below
  // that names no task does.
  await app.reply('/ctrlPurcPay/auditDetail', { code: '000000', data: null })
  await app.open(linkTo(groupPayment(1)))
  await expect(app.screen.getByText('暂无审核内容')).toBeVisible()
  await expect(bar(app)).toHaveCount(0)

  await app.open(`${HOST}?type=P&ordTaskType=150`)
  await expect(app.screen.getByText('暂无审核内容')).toBeVisible()
})

test('a task decided above a half-filled form leaves it its photos, and is not offered again', async ({ app }) => {
  // Two tasks are open at once: the upper one is decided while the form of the lower one waits
  // beneath it with its photo.
  const [lower, upper] = [groupPayment(1), payment('unpaid', '01')]
  await app.start(linkTo(lower))
  const decisions = app.sent(DECIDE)
  await tapTo(app, '通过', OPINION)
  await addPhoto(app, '添加图片', 2, OPINION)

  await app.open(linkTo(upper))
  await expect(bar(app)).toHaveText(['审核详情', '拒绝', '通过', '加签', '转办'])
  await tapTo(app, '通过', OPINION)
  await addPhoto(app, '添加图片', 3, OPINION)
  await tapTo(app, '确定', HOST)
  // The flow goes on to finance, so the record still says TO_AUDIT.
  await expect(bar(app)).toHaveText(['审核详情'])

  // Going back from the decided task lands on the lower form, which is sent as it was left.
  await tapTo(app, '返回', OPINION)
  await tapTo(app, '确定', HOST)
  // The upper decision comes first with photo 3, then the lower with photo 2. Photos shared
  // between the forms would show up here.
  expect(bodies(decisions)).toMatchObject([
    { flowTaskId: upper.flowTaskId, qeltFileDtoList: proof(3) },
    { flowTaskId: lower.flowTaskId, qeltFileDtoList: proof(2) },
  ])
})

test('a purchase payment says that its contract is late or lost, and leads to it and the remark', async ({
  app,
  context,
}) => {
  // Reading the clipboard back further down needs this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { carOrderNo } = CAR.unpaid
  const [contracts, remarks] = [app.sent('/contractSuccessListQry'), app.sent('/ordParam/detail')]
  // The contract alone is lost. The payment still has to load and can still be passed.
  await app.lose('/contractSuccessListQry')
  await app.start(linkTo(payment('unpaid', '07')))
  await expect(bar(app).getByText('通过')).toBeVisible()
  // Held before the retry is tapped, as the loading text would otherwise pass too quickly to be
  // checked.
  const letContractCome = await app.hold('/contractSuccessListQry')
  await app.row('采购合同').getByRole('button', { name: '加载失败，点击重试' }).click()
  await expect(app.row('采购合同')).toContainText('加载中')
  await letContractCome()
  await expect(app.row('采购合同')).toContainText('点击查看')
  // Index 1 is the retry; index 0 is the request that was lost.
  expect(bodies(contracts)[1]).toEqual({ carOrderNo, fileTyp: '113', contractBizTyp: '03' })

  await expect(app.row('收款银行卡号')).toContainText('6299 9900')
  await app.row('收款银行卡号').getByRole('button', { name: '复制' }).click()
  await expect(app.toast).toHaveText('复制成功')
  // The number is shown in groups of four but copied as sixteen digits without spaces.
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/^62999900\d{8}$/)

  await app.row('采购合同').click()
  await app.isOn('pages/agreement/index')
  // Returning from the contract asks for it again. The empty answer must change the contract's row
  // and leave the amount alone, although its own payAmt is null.
  const contract = { fileRespVoList: [], contractPath: null, payAmt: null }
  await app.reply('/contractSuccessListQry', { code: '000000', data: contract })
  await tapTo(app, '返回', HOST)
  await expect(app.row('采购合同')).toContainText('暂无图片')
  await expect(app.row('付款金额(元)')).toContainText('50,000.00')

  await app.row('采购备注').click()
  await app.isOn('pages/fromH5/index')
  await expect(app.title).toHaveText('采购备注')
  await expect(app.screen.getByText(/\d{4}年\d\d月/)).toBeVisible()
  // The remark is opened for reading, so its form has no submit button.
  await expect(app.button('提交')).toHaveCount(0)
  expect(bodies(remarks)).toEqual([{ carOrderNo, bizSceneCode: 'PURC_REMARK_PARM' }])
})

test('the history opens decided nodes and hand-overs, and reminds once', async ({ app }) => {
  const { procInsId } = payment('partlyPaid', '08')
  const [urges, snapshots, records] = [app.sent('/urge'), app.sent('/taskSnapshot/detail'), app.sent('List/detail')]
  // With both ids in the link the process id decides, which is why no snapshot request may appear
  // at the end.
  await app.start(`${FLOW}?procInsId=${procInsId}&taskSnapshotId=other`)
  await expect(rows(app)).toHaveText([/发起人/, /财务复核/, /总经理审批.*审批中/])
  // The step in progress is shown but cannot be opened here, unlike the countersigned one further
  // down.
  await expect(app.button('审批中')).toHaveCount(0)
  await app.doubleTap(app.button('催办'))
  await expect(app.toast).toHaveText('催办成功')

  await tapTo(app, '通过', 'pages/purcSellAudit/auditDetail')
  await expect(region(app, '审核人1')).toContainText(/许知远.*通过.*同意/)
  await tapTo(app, '返回', FLOW)
  await tapTo(app, /转办$/, 'pages/procurementPayment/taskDetail')
  await expect(app.row('备注')).toContainText('本周休假')
  await expect(app.row('处理凭证').locator('img')).toBeVisible()
  // The double tap on the reminder must have sent one request.
  expect(bodies(urges)).toEqual([{ procInsId }])
  expect(bodies(records)).toEqual([{ activityId: 'node1', flowInstanceId: procInsId }])
  expect(snapshots).toEqual([])

  // A countersigned step that is not finished, reached by its snapshot alone. It can be opened,
  // but there is no reminder to send.
  const countersigned = { activityType: 'userTask', auditFlag: null, signMode: '1' }
  await app.reply('/taskSnapshot/detail', { code: '000000', data: [countersigned] })
  await app.open(`${FLOW}?taskSnapshotId=S1`)
  await expect(app.button('审批中')).toBeVisible()
  await expect(app.button('催办')).toHaveCount(0)
  expect(bodies(snapshots)).toEqual([{ taskSnapshotId: 'S1' }])
})

test('the decision screen sends one task or a batch, and the list beneath hears of both', async ({ app }) => {
  await app.start(LIST)
  const waiting = await total(app)
  const [singles, batches] = [app.sent(DECIDE), app.sent('/batchAudit')]
  const { flowTaskId, ordTaskId } = taskKeys('70', CAR.purchaseByBroker.carOrderNo)
  await app.open(
    `${DECISION}?type=BACK&flowTaskId=${flowTaskId}&ordTaskId=${ordTaskId}&ordTaskType=70&msgKey=M1&trans=t`,
  )
  await opinion(app).fill('请补充登记证')
  // Lets the decision through to the back end and changes just the code of its answer to 200,
  // which the screen must accept as success too. It applies once.
  await app.page.route(
    `**${DECIDE}`,
    async (route) => route.fulfill({ json: { ...(await (await route.fetch()).json()), code: 200 } }),
    { times: 1 },
  )
  await tapTo(app, '确定', LIST)
  await expect(app.toast).toHaveText('提交成功')
  await expect.poll(() => total(app)).toBe(waiting - 1)
  const task = { flowTaskId, ordTaskId, ordTaskType: '70', msgKey: 'M1' }
  // The whole body is compared, so trans from the link must not be passed on while msgKey must.
  expect(bodies(singles)).toEqual([
    { ...task, auditFlag: 'BACK', auditOpinion: '请补充登记证', qeltFileDtoList: noProofs },
  ])

  // Listed as 2, then 1, to show that the batch keeps the order it was given.
  const items = [2, 1].map((number) => ({ flowTaskId: groupPayment(number).flowTaskId, ordTaskType: '580' }))
  // The tasks are handed to the screen as data beside the link, because the link itself holds just
  // the kind of decision.
  await app.enter(`${DECISION}?type=F&isMerge=N`, { ordAuditListReqVos: items })
  await app.button('确定').click()
  await expect(app.row('处理意见').getByRole('alert')).toHaveText('处理意见不能为空')
  await opinion(app).fill('暂缓付款')
  await app.doubleTap(app.button('确定'))
  await app.isOn(LIST)
  // One task went with the single decision and two with the batch, which makes three.
  await expect.poll(() => total(app)).toBe(waiting - 3)
  // The lock takes the id of the first item, here group payment 2.
  const batch = { redisLockFlowTaskId: items[0]!.flowTaskId, ordAuditListReqVos: items }
  expect(bodies(batches)).toEqual([{ ...batch, auditFlag: 'F', auditOpinion: '暂缓付款', qeltFileDtoList: noProofs }])
})
