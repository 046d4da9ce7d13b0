/*
 * Follows the transfer papers of bought and sold cars from the staff's forms through the audit to
 * the decision, and back to the forms after a rejection. Cars are picked from the sample lot by
 * the state they are in, and their order and task numbers tie together the cards, the links and
 * the request bodies. Recorders are set up before the step whose requests they are to catch. Lost,
 * held and replaced answers then show what a form keeps, what it sends again and what it must not
 * send twice.
 */
import { CAR, type CarName } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { addPhoto, photo, pickFiles } from '../support/files'
import { colleagueOf } from '../support/outcomes'
import { backTo, bar, bodies, bodyOf, face, input, OFFLINE, rows, tab, tapTo, told } from '../support/steps'

const LIST = 'pages/subtranendose/index'
const ORDER = 'pages/subtranendose/detail'
const BUY_FORM = 'pages/subtranendose/endoseCar'
const SELL_FORM = 'pages/subtranendose/transCar'
const BUY_AUDIT = 'pages/authDetail/endorseDetali'
const SELL_AUDIT = 'pages/authDetail/transferDetali'
const DECISION = 'pages/purcSellAudit/purcCheck'
/**
 * The part /mng/ matters: the order screen asks /ordTask/endorse/detailQuery, which ends in the
 * same words.
 */
const SAVED = '/mng/endorse/detailQuery'
const APPLY = '/endorse/apply'
const DECIDE = '/activity/purcAudit'

const no = (car: CarName) => CAR[car].carOrderNo
const card = (app: App, car: CarName) => rows(app).filter({ hasText: no(car) })
/**
 * Describes one group of files in a request. Paths are matched by a piece of the file name, since
 * the rest is given at upload. Without names the list has to be empty, so group('140') demands a
 * group that is sent but holds no photo.
 */
const group = (fileType: string, ...names: string[]) => ({
  fileType,
  filePathList: names.map((name) => expect.stringContaining(name)),
})

test('from the workbench the papers of a buy-in are read, checked, and sent once over a bad connection', async ({
  app,
}) => {
  const carOrderNo = no('buyInToSubmit')
  const { ordTaskId } = taskKeys('50', carOrderNo)
  await app.start()
  const orders = app.sent('/ordTask/endorse/detailQuery')
  const saved = app.sent(SAVED)
  const readings = app.sent('/vehicleLicense')
  const sent = app.sent(APPLY)
  await tapTo(app, '买入提交', LIST)
  await expect(app.title).toHaveText('买入过户提交')
  await expect(card(app, 'buyInToSubmit')).toContainText('待提交')
  await tapTo(app, card(app, 'buyInToSubmit'), ORDER)
  await expect(bar(app)).toHaveText(['联系采购员', '联系购车人', '提交买入过户信息'])
  expect(bodies(orders)).toEqual([{ ordTaskId, carOrderNo, ordTaskType: '50' }])

  // The back end has no papers for this order yet. Set before the form opens, because the form
  // asks as it opens.
  await app.reply(SAVED, { code: 'CAR10021', msg: '暂无过户信息' })
  await tapTo(app, '提交买入过户信息', BUY_FORM)
  await pickFiles(face(app, '行驶证(买入过户)'), photo(1))
  // The date comes from the photo of the licence. Waiting for it makes sure that the reading has
  // finished before the form is pressed.
  await expect(app.row('买入过户日期')).toContainText('2021-06-18')
  expect(bodies(saved)).toEqual([{ carOrderNo, ordTaskId: '' }])
  expect(bodies(readings)).toEqual([{ type: 'VEH', filePath: expect.stringContaining('car-1') }])
  await app.button('确定').click()
  // The form checks the photos first and the details second, so each press below meets the next
  // message.
  await told(app, '请完善图片信息')
  await addPhoto(app, face(app, '机动车登记证(买入过户)'), 2, BUY_FORM)
  await app.button('确定').click()
  await told(app, '请输入买入过户后的相关信息')
  await input(app, '情况说明').fill('已过户')
  // None of the refused presses has sent anything.
  expect(sent).toEqual([])

  await app.lose(APPLY)
  await app.button('确定').click()
  await told(app, '请检查您的手机网络连接是否正常')
  // The first attempt was lost on the way, so it has to be repeated, but two quick taps may send
  // it only once.
  await app.doubleTap(app.button('确定'))
  await app.isOn(ORDER)
  // Only endorseCdtDesc was typed. The groups without a photo are sent as well, with empty lists.
  const body = {
    carOrderNo,
    endorseCdtDesc: '已过户',
    carNo: '浙A6K218',
    carVehicleType: '小型轿车',
    vehicleLicenseOwner: '陆星野',
    endorseTime: '2021-06-18',
    qeltFileDtoList: [
      group('122', 'car-2'),
      group('140'),
      group('114', 'car-1'),
      group('121'),
      group('176'),
      group('177'),
    ],
  }
  // Two bodies in all: the lost one and one for the double tap. Both are equal, so the failure
  // changed nothing in the form.
  expect(bodies(sent)).toEqual([body, body])

  await expect(bar(app)).toHaveText(['查看买入过户信息'])
  await tapTo(app, '查看买入过户信息', BUY_FORM)
  await expect(input(app, '情况说明')).toHaveValue('已过户')
  await expect(input(app, '车牌号码')).toBeDisabled()
  // Papers in review can be looked at but not sent: the plate is locked and the form has no
  // buttons.
  await expect(bar(app)).toHaveCount(0)
  // Now the task number goes along, while the first reading of the form sent an empty one.
  expect(bodyOf(saved.at(-1))).toEqual({ carOrderNo, ordTaskId })
  await backTo(app, ORDER)
  await backTo(app, LIST)
  // Another card has to be there first; a list that is still loading would also show no card of
  // this order.
  await expect(card(app, 'buyInReturned')).toBeVisible()
  await expect(card(app, 'buyInToSubmit')).toHaveCount(0)
})

test('an approver rejects a buy-in from the audit centre, and staff hand it in again', async ({ app }) => {
  const carOrderNo = no('buyInInReview')
  const { ordTaskId, flowTaskId } = taskKeys('50', carOrderNo)
  await app.start('pages/procurementPayment/list')
  const details = app.sent('/endorseAudit/detail')
  const payees = app.sent('/payeeDropList')
  const decisions = app.sent(DECIDE)
  const sent = app.sent(APPLY)
  await app.button('流程分类').click()
  await app.screen.getByRole('option', { name: '买入过户审核', exact: true }).click()
  // One row must remain after the filter, as the next step taps rows without naming an order.
  await expect(rows(app)).toHaveCount(1)
  await tapTo(app, rows(app), BUY_AUDIT)
  await expect(bar(app)).toHaveText(['审核详情', '联系发起人', '拒绝', '通过'])
  await tapTo(app, '查看', 'pages/viewDetails/index')
  await expect(app.screen.getByText(carOrderNo).first()).toBeVisible()
  await backTo(app, BUY_AUDIT)
  await tapTo(app, face(app, '机动车登记证(买入过户)'), 'pages/common/carImg')
  await backTo(app, BUY_AUDIT)
  await tapTo(app, app.screen.getByRole('group', { name: /澜江银行/ }), 'pages/payeeDetail/index')
  await expect(app.row('银行卡开户行')).toContainText('澜江银行')
  await backTo(app, BUY_AUDIT)

  await tapTo(app, '拒绝', DECISION)
  await input(app, '处理意见').fill('发票不清楚')
  await tapTo(app, '确定', BUY_AUDIT)
  await expect(bar(app)).toHaveText(['买入过户审核拒绝详情'])
  expect(bodyOf(details[0])).toEqual({ ordTaskId, flowTaskId, ordTaskType: '50' })
  // The audit screen was left and reached again several times, yet the payees were asked for once
  // only.
  expect(bodies(payees)).toEqual([{ carOrderNo, jrnType: '00' }])
  // The rejection is sent as auditFlag F. No photo was added to the opinion, and its group is sent
  // empty all the same.
  expect(bodies(decisions)).toEqual([
    {
      flowTaskId,
      ordTaskId,
      ordTaskType: '50',
      auditFlag: 'F',
      auditOpinion: '发票不清楚',
      qeltFileDtoList: [group('158')],
    },
  ])

  await app.open(`${LIST}?type=endose`)
  await expect(card(app, 'buyInInReview')).toContainText('审核拒绝')
  await tapTo(app, card(app, 'buyInInReview'), ORDER)
  await tapTo(app, '提交买入过户信息', BUY_FORM)
  // The stored papers are in the form again, so one change is enough to hand them in.
  await app.row('购车发票').getByRole('button', { name: '删除' }).click()
  await tapTo(app, '确定', ORDER)
  await expect(bar(app)).toHaveText(['查看买入过户信息'])
  // The approver's opinion travels with the new attempt, although nobody typed it into this form.
  expect(bodyOf(sent[0]).taskResultDesc).toBe('发票不清楚')
  expect(bodyOf(sent[0]).qeltFileDtoList.slice(0, 3)).toEqual([
    group('122', 'paper-registration', 'paper-back'),
    group('140'),
    group('114', 'paper-licence'),
  ])
})

test('a sell-out is the same from a push and from its audit list, before and after its decision', async ({ app }) => {
  const { ordTaskId, flowTaskId } = taskKeys('60', no('sellOutInReview'))
  const buttons = ['审核详情', '联系发起人', '拒绝', '通过']
  const details = app.sent('/transferAudit/detail')
  const lists = app.sent('/carTrans/list')
  const searches = app.sent('/ordAuditTaskList/new')
  // The push link knows only the flow task. The detail request must still carry ordTaskId, as
  // checked below for both ways in.
  await app.start(`${SELL_AUDIT}?flowTaskId=${flowTaskId}`)
  await expect(bar(app)).toHaveText(buttons)
  await expect(app.row('过户费用(元)')).toContainText('680.00')
  // The whole text is kept, so that any difference between the two ways in shows up. The fee is
  // awaited first, as a half-loaded screen would be no measure.
  const pushed = await app.screen.locator('.scroller').innerText()

  await app.open('pages/audit/transfer')
  await tapTo(app, card(app, 'sellOutInReview'), SELL_AUDIT)
  await expect(bar(app)).toHaveText(buttons)
  expect(await app.screen.locator('.scroller').innerText()).toBe(pushed)
  expect(bodies(details)).toEqual([
    { ordTaskId, flowTaskId },
    { ordTaskId, flowTaskId },
  ])
  // This list sends its page numbers as text; the search for tasks below sends numbers.
  expect(bodies(lists)).toEqual([{ pageNum: '1', pageSize: '10', ordTaskType: '60', stateType: 'P' }])

  await tapTo(app, '通过', DECISION)
  await tapTo(app, '确定', SELL_AUDIT)
  await backTo(app, 'pages/audit/transfer')
  await tab(app, '已通过').click()
  await expect(card(app, 'sellOutInReview')).toContainText('审核通过')
  await tapTo(app, card(app, 'sellOutInReview'), SELL_AUDIT)
  await expect(bar(app)).toHaveText(['卖出过户审核通过详情'])
  // Opening the decided order looks for its task under both results, passed and rejected. Earlier
  // searches are cut off by the slice.
  expect(bodies(searches).slice(-2)).toEqual(
    ['P', 'F'].map((ordTaskStatus) => ({
      ordTaskId,
      ordTaskTypeList: ['60'],
      ordTaskStatus,
      pageNum: 1,
      pageSize: 10,
    })),
  )

  // Both kinds of link show the order without any button. The row is awaited first, since an
  // unfinished screen has no buttons either.
  for (const query of ['type=C', 'type=F&isMerge=Y']) {
    await app.open(`${SELL_AUDIT}?ordTaskId=${ordTaskId}&ordTaskType=60&${query}`)
    await expect(app.row('过户地')).toBeVisible()
    await expect(bar(app)).toHaveCount(0)
    await app.open('pages/audit/transfer')
  }
})

test('a returned buy-in opens from its audit list, and 重试 brings the payees that were lost with it', async ({
  app,
}) => {
  const lists = app.sent('/endorse/list')
  await app.start('pages/audit/endorsement')
  await expect(card(app, 'buyInInReview')).toContainText('审核中')
  const noneOfTheUsers = { code: '000000', data: { content: [] } }
  // One empty answer for each of the two searches by status. With no task of the user's own to be
  // found, the audit opens for reading only.
  for (const _ of ['P', 'F']) await app.reply('/ordAuditTaskList/new', noneOfTheUsers)
  await tapTo(app, card(app, 'buyInInReview'), BUY_AUDIT)
  await expect(app.row('订单编号')).toContainText(no('buyInInReview'))
  await expect(bar(app)).toHaveCount(0)
  await backTo(app, 'pages/audit/endorsement')
  await tab(app, '已回退').click()
  await expect(card(app, 'affiliated')).toContainText('审核回退')
  // The tab of returned orders asks for BACK, while pending ones in the list above were asked for
  // with P.
  expect(bodyOf(lists.at(-1))).toEqual({ pageNum: '1', pageSize: '10', ordTaskType: '50', stateType: 'BACK' })

  await app.lose('/endorseAudit/detail')
  await app.lose('/payeeDropList')
  // The listener must exist before the tap that causes the request, or the failure could pass
  // unnoticed. Waiting for it makes sure that the payees are really lost before 重试 is pressed.
  const lost = app.page.waitForEvent('requestfailed', (request) => request.url().includes('/payeeDropList'))
  await tapTo(app, card(app, 'affiliated'), BUY_AUDIT)
  await lost
  await app.button('重试').click()
  await expect(app.row('订单编号')).toContainText(no('affiliated'))
  // One press has to bring both lost answers: the order in the row above and the payee here.
  await expect(app.screen.getByRole('group', { name: /银行/ })).toContainText('点击查看')
  await expect(bar(app)).toHaveCount(0)
})

test('late answers of other tabs show no card, and an order without a task opens', async ({ app }) => {
  const orders = app.sent('/listCommitBackPage')
  const tasks = app.sent('/mngApp/listQuery')
  const details = app.sent('/ordTask/endorse/detailQuery')
  await app.start()
  // hold keeps the answer back and returns the function that lets it go. The tab that asked can
  // thus be left before its answer arrives.
  const first = await app.hold('/listCommitBackPage')
  await tapTo(app, '买入提交', LIST)
  const second = await app.hold('/mngApp/listQuery')
  await tab(app, '待审核').click()
  // The second tab must have sent its request before it is left, or there would be no late answer
  // from it.
  await expect.poll(() => tasks.length).toBe(1)
  await tab(app, '审核通过').click()
  await expect(rows(app)).toHaveCount(3)
  // Both old answers arrive when the third tab already shows its three cards, and must not replace
  // or add to them.
  await first()
  await second()
  await expect(rows(app)).toHaveText(Array(3).fill(/^RW\d+\s*通过.+款.+OD\d+$/))
  const query = { pageNum: 1, pageSize: 10, ordTaskType: '50', carBrandVinNo: '' }
  // The first tab asks one address and the others a second one, so the two records are joined in
  // the order of the tabs. Apart from the states asked for, the queries are equal.
  expect(bodies([...orders, ...tasks])).toEqual(
    [['TO_COMMIT', 'F'], ['TO_AUDIT'], ['S']].map((carAssessResultList) => ({ ...query, carAssessResultList })),
  )

  const again = await app.hold('/listCommitBackPage')
  await tab(app, '待提交&拒绝').click()
  // While its answer is held back, the tab is empty and does not keep the cards of the tab before
  // it.
  await expect(rows(app)).toHaveCount(0)
  await again()
  await app.screen.getByRole('searchbox').fill('沐川E3')
  await app.page.keyboard.press('Enter')
  await expect(rows(app)).toHaveCount(1)
  await tapTo(app, card(app, 'withoutFiles'), ORDER)
  await expect(app.row('卖方类型')).toContainText('请选择')
  // Without a task the order is asked for by its own number, and ordTaskId is null.
  expect(bodies(details)).toEqual([{ ordTaskId: null, carOrderNo: no('withoutFiles'), ordTaskType: '50' }])
})

test('two forms keep their own photos, and one whose record is lost sends nothing until it has come', async ({
  app,
}) => {
  await app.start(`${SELL_FORM}?carOrderNo=${no('sellOutToSubmit')}`)
  const sent = app.sent('/commitTransferOwner')
  await expect(input(app, '过户地')).toHaveValue('苏州市车辆管理所')
  await input(app, '行驶证所有人').fill('魏书宁')
  await pickFiles(face(app, '行驶证(卖出过户)'), 'sample/pictures/paper-back.webp')
  await expect(input(app, '车牌号码')).toHaveValue('浙A6K218')
  await addPhoto(app, face(app, '机动车登记证(卖出过户)'), 3, SELL_FORM)

  await app.lose('/queryTransferOwner')
  // Opens a second form on the same route while the first one is still filled in below it.
  await app.open(`${SELL_FORM}?carOrderNo=${no('sellOutReturned')}&transSts=F`)
  await expect(app.button('重试')).toBeVisible()
  // Without the record there is no button to send with, so an empty form cannot overwrite what is
  // stored.
  await expect(bar(app)).toHaveCount(0)
  await app.button('重试').click()
  await expect(input(app, '卖出过户审核回退处理意见')).toHaveValue(/所有人与购车人不一致/)
  await app.button('确定').click()
  // Sending the second form uncovers the first. The route is the same for both, so only the owner
  // typed earlier tells which form is showing.
  await expect(input(app, '行驶证所有人')).toHaveValue('魏书宁')
  await app.isOn(SELL_FORM)
  expect(bodyOf(sent[0])).toMatchObject({
    carOrderNo: no('sellOutReturned'),
    transOwnerAddr: '临澜市车辆管理所',
    qeltFileDtoList: [group('116', 'paper-licence'), group('117', 'paper-registration'), group('120'), group('141')],
  })

  await input(app, '情况说明').fill('已交付')
  await input(app, '过户费用(元)').fill('350.50')
  await tapTo(app, '确定', 'pages/work/index')
  // The first form sends its own photos, and the fee goes out as a number: 350.50 becomes 350.5.
  expect(bodyOf(sent[1])).toEqual({
    carOrderNo: no('sellOutToSubmit'),
    transferOwnerDesc: '已交付',
    carNo: '浙A6K218',
    carVehicleType: '小型轿车',
    vehicleLicenseOwner: '魏书宁',
    transOwnerAddr: '苏州市车辆管理所',
    transOwnerFee: 350.5,
    qeltFileDtoList: [group('116', 'paper-back'), group('117', 'car-3'), group('120'), group('141')],
  })
})

test('the first papers of an order are handed in once, though their answer is lost', async ({ app }) => {
  // Real answers pass through; one without data is turned into the code for missing papers. The
  // form thus starts empty, and once the papers are stored it can find them.
  await app.page.route(`**${SAVED}`, async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: answer.data ? answer : { code: 'CAR10021', msg: '暂无过户信息' } })
  })
  const sent = app.sent(APPLY)
  await app.start(`${BUY_FORM}?carOrderNo=${no('buyInToSubmit')}`)
  await pickFiles(face(app, '行驶证(买入过户)'), photo(1))
  await addPhoto(app, face(app, '机动车登记证(买入过户)'), 2, BUY_FORM)
  await input(app, '情况说明').fill('已过户')
  // Unlike lose, this lets the request take effect and drops only the answer, so the form cannot
  // tell at first whether its papers have arrived.
  await app.loseAnswer(APPLY)
  await app.button('确定').click()
  await told(app, OFFLINE)
  await tapTo(app, '确定', 'pages/work/index')
  await told(app, '上次提交已生效，本次未重复提交')
  // The second press finds the first one stored and sends no new request.
  expect(sent).toHaveLength(1)
})

test('papers that come late replace a default, and nothing that was put right since they were handed in', async ({
  app,
}) => {
  let answer: object = { code: 'CAR10021', msg: '暂无过户信息' }
  // The handler reads the variable at each request, so changing it later changes what the back end
  // seems to hold.
  await app.page.route('**/queryTransferOwner', (route) => route.fulfill({ json: answer }))
  const sent = app.sent('/commitTransferOwner')
  await app.start(`${SELL_FORM}?carOrderNo=${no('sellOutToSubmit')}`, 'admin~approval')
  // This address is only the form's default; nobody types it, which decides its fate below.
  await expect(input(app, '过户地')).toHaveValue('苏州市车辆管理所')
  await input(app, '行驶证所有人').fill('魏书宁')
  await pickFiles(face(app, '行驶证(卖出过户)'), 'sample/pictures/paper-back.webp')
  await expect(input(app, '车牌号码')).toHaveValue('浙A6K218')
  await addPhoto(app, face(app, '机动车登记证(卖出过户)'), 3, SELL_FORM)
  await input(app, '情况说明').fill('已交付')
  await input(app, '过户费用(元)').fill('350.50')
  await app.lose('/commitTransferOwner')
  await app.button('确定').click()
  await told(app, OFFLINE)
  // Changed after the failed attempt, so the form now differs from what was handed in.
  await input(app, '情况说明').fill('已交付客户')

  answer = { data: { transOwnerAddr: '杭州市车辆管理所', transferOwnerDesc: '已交付', registrationNo: '330' } }
  await tapTo(app, '确定', 'pages/work/index')
  // Three cases meet here. The untouched default gives way to the stored address, the remark
  // changed since the last attempt stays, and the registration number, which the form did not
  // have, is taken over. The fee is not in the late answer and keeps its 350.5.
  const late = { transOwnerAddr: '杭州市车辆管理所', transferOwnerDesc: '已交付客户', registrationNo: '330' }
  expect(bodyOf(sent.at(-1))).toMatchObject({ ...late, transOwnerFee: 350.5 })
})

test('a plate that is put right after a lost answer is the one that is stored', async ({ app }) => {
  const carOrderNo = no('buyInReturned')
  // Without approval the papers can be handed in again at once.
  await app.start(`${BUY_FORM}?carOrderNo=${carOrderNo}`, 'admin~approval')
  const right = await input(app, '车牌号码').inputValue()
  await input(app, '车牌号码').fill('苏E00000')
  // The wrong plate is stored, but the form is told nothing of it.
  await app.loseAnswer(APPLY)
  await app.button('确定').click()
  await told(app, OFFLINE)
  await input(app, '车牌号码').fill(right)
  await app.button('确定').click()
  // The stored state has moved on since the form was opened, so this press asks first; the papers
  // go out with another press after the dialog.
  await expect(app.dialog).toContainText('审核结果：审核拒绝 → 通过')
  await app.answer('知道了')
  await tapTo(app, '确定', 'pages/work/index')
  const ask = await colleagueOf(app)
  // Asks the back end itself, since the form would show the right plate even if the wrong one were
  // still stored.
  expect(await ask('/endorse/mng/endorse/detailQuery', { carOrderNo })).toMatchObject({ carNo: right })
})

test('a link to the opinion shows what it decides, and decides nothing but a transfer', async ({ app }) => {
  const carOrderNo = no('buyInInReview')
  const { flowTaskId } = taskKeys('50', carOrderNo)
  const link = (query: string) => `pages/audit/opinion?carOrderNo=${carOrderNo}&flowTaskId=${flowTaskId}&${query}`
  await app.start()
  const sent = app.sent(DECIDE)
  // One link fails by its task type, the other by its flag: 50 is accepted below together with
  // BACK.
  for (const query of ['auditFlag=S&ordTaskType=100', 'auditFlag=C&ordTaskType=50']) {
    await app.open(link(query))
    await expect(app.screen.getByText('链接有误，无法审核')).toBeVisible()
    await expect(bar(app)).toHaveCount(0)
    await backTo(app, 'pages/work/index')
  }

  await app.open(link('auditFlag=BACK&ordTaskType=50'))
  await expect(app.screen.locator('.about')).toContainText(/回退\s*买入过户审核/)
  await tapTo(app, '提交', 'pages/work/index')
  // The only decision sent comes from the valid link. An opinion left blank goes out as an empty
  // text.
  expect(bodies(sent)).toEqual([{ auditFlag: 'BACK', carOrderNo, flowTaskId, ordTaskType: '50', auditOpinion: '' }])

  await app.open('pages/audit/auditDetail?name=周启航&result=BACK&opinion=缺发票')
  await expect(app.screen.getByRole('group')).toHaveText([/周启航/, '审核时间', /回退/, /缺发票/])
  // With no name, time or opinion and a result of F, the row falls back to its placeholder.
  await app.open('pages/audit/auditDetail?result=F')
  await expect(app.row('审核结果')).toContainText('请选择')
})
