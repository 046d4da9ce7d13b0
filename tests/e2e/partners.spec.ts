/*
 * Plays two stories of partner users: staff add one to the list, and a new partner passes the gate
 * that asks for personal data and a signature before the workbench opens. Both forms are driven
 * through passChecks, which submits, reads the one complaint and corrects it. app.sent returns a
 * list that fills as requests go out, so it is set up before the tap and read afterwards. Lost
 * answers, held answers and double taps are placed between the steps to prove that data is kept
 * and sent no more often than intended.
 */
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { input, lastOf, told } from '../support/steps'

const LIST = 'pages/personnelManagement/index'
const FORM = 'pages/personnelManagement/personMentDetail'
const GATE = 'pages/contractSigning/index'
const VIEWER = 'pages/paymentManagement/previewFile'

const submit = (app: App) => app.screen.locator('.bottom-view').getByRole('button', { name: '确定' })

/** Each step: the message of a tap on 确定, and what is then typed. */
async function passChecks(app: App, steps: [message: string, label: string, text: string][]) {
  // The order of the steps is the order in which the form checks its fields. A typed text may be
  // wrong on purpose, so that the next step meets the next message for the same field.
  for (const [message, label, text] of steps) {
    await submit(app).click()
    await expect(app.toast).toHaveText(message)
    // The array demands exactly one alert, so the complaint of the step before must be gone by
    // now.
    await expect(app.screen.getByRole('group').getByRole('alert')).toHaveText([message])
    await input(app, label).fill(text)
  }
}

test('a partner user is added after every check, once, and can be looked up', async ({ app }) => {
  await app.start(LIST)
  await expect(app.screen).toContainText('共找到3个')
  const added = app.sent('/userPartner/insert')
  // The form must open although its departments fail to load; the choice further down works again
  // without a reload of the page.
  await app.lose('/userDept')
  await app.button('新增').click()
  await app.isOn(FORM)
  await expect(app.toast).toContainText('网络')
  await app.row('注册用户').getByRole('button').click()
  await told(app, '提交后可查看')

  // The first phone number is not empty but has a wrong form, so it moves the form from the second
  // message to the third. The department is no text field: the last step only provokes its message
  // and fills in the remark, and the department is chosen from the sheet below.
  await passChecks(app, [
    ['请输入姓名', '人员姓名', '陆星野'],
    ['手机号码不能为空', '手机号码', '12800001111'],
    ['请输入正确的手机号码', '手机号码', '13900001111'],
    ['请输入登录账号', '登录账号', 'lu-xy'],
    ['用户名只能包含字母、数字和下划线', '登录账号', 'lu_xy'],
    ['请选择归属部门', '备注', '老客户介绍'],
  ])
  await app.row('归属部门').getByRole('button').click()
  const sheet = app.screen.locator('.option-sheet:visible')
  await sheet.getByRole('button', { name: '渠道拓展部' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)

  // While the answer is held, a double tap and a further click fall into the running request. The
  // list of bodies below has one element, so none of them may send a second one.
  const release = await app.hold('/userPartner/insert')
  await app.doubleTap(submit(app))
  await submit(app).click()
  await release()
  await app.isOn(LIST)
  await expect(app.screen).toContainText('共找到4个')
  expect(added.map((request) => request.postDataJSON())).toMatchObject([
    { nickName: '陆星野', sex: '', email: '', deptId: '104', userName: 'lu_xy', phonenumber: '13900001111' },
  ])

  await app.screen.getByPlaceholder('请输入人员名称').fill('星野')
  await app.page.keyboard.press('Enter')
  await expect(app.screen.getByRole('listitem')).toHaveText([/陆星野.*登录账号:lu_xy.*开启/])
  await app.screen.getByRole('listitem').click()
  await expect(app.row('归属部门')).toContainText('渠道拓展部')
  // A user who exists is shown for reading: the fields are disabled and the submit button is
  // absent, not just inactive.
  await expect(input(app, '备注')).toBeDisabled()
  await expect(submit(app)).toHaveCount(0)
  await app.row('注册用户').getByRole('button').click()
  await app.isOn('pages/interiorClient/clientList')
})

test('a new partner completes the data on a poor connection, signs and reaches the workbench', async ({ app }) => {
  await app.start('', 'partner-new')
  await app.isOn(GATE)
  // The form arrives with the stored name, so it is cleared to bring up the first message.
  await input(app, '姓名').fill('')
  // Several fields are answered twice, first with a text that is there but malformed. han@example
  // gets past the check for an empty address and fails the one for its form. The identity number
  // is typed with spaces and is expected without them in the saved body.
  await passChecks(app, [
    ['请输入姓名', '姓名', '韩一鸣'],
    ['请输入身份证号', '身份证号码', '9901011990'],
    ['请输入正确的身份证号', '身份证号码', '990101 19900307 451x'],
    ['请输入银行卡号', '银行卡号', '6299990012345678903'],
    ['请输入手机号码', '银行卡预留手机号码', '1390000'],
    ['请输入正确的手机号码', '银行卡预留手机号码', '13900001111'],
    ['请输入邮箱', '邮箱', 'han@example'],
    ['请输入正确的邮箱地址', '邮箱', 'han@example.com'],
    ['请输入住址', '住址', '滨江路6号'],
  ])

  // The recognised card has a name, an empty number and no address. The name replaces the typed
  // one, while the typed number and address must survive, as the saved body shows.
  await app.reply('/identityCard', { code: '000000', data: { name: '陆星野', idCardNo: '', address: null } })
  await pickFiles(app.row('身份证人像面').getByRole('button'), photo(1))
  await expect(input(app, '姓名')).toHaveValue('陆星野')
  await pickFiles(app.row('身份证国徽面').getByRole('button'), photo(2))
  await expect(app.button('查看图片')).toHaveCount(2)

  await app.pullDown()
  // Declines the question that the pull-down raises over unsaved input, so everything typed stays
  // for the save below.
  await app.answer('取消')
  const saved = app.sent('/userPartner/update')
  // The first save is lost and the double tap may add one more, which makes the 2 requests
  // expected below.
  await app.lose('/userPartner/update')
  await submit(app).click()
  await expect(app.toast).toContainText('网络')
  await app.doubleTap(submit(app))

  await app.isOn(VIEWER)
  expect(saved).toHaveLength(2)
  // Array order counts here: USER_OPP comes first and holds the second picture, USER_POS holds the
  // one that was put on the portrait side.
  expect(saved[1]!.postDataJSON()).toMatchObject({
    userName: 'partner-new',
    nickName: '陆星野',
    idCard: '99010119900307451x',
    idCardAddress: '滨江路6号',
    qeltFileDtoList: [
      { fileType: 'USER_OPP', filePathList: [expect.stringContaining('car-2')] },
      { fileType: 'USER_POS', filePathList: [expect.stringContaining('car-1')] },
    ],
  })
  // The wait is set up together with the tap, because an answer that came before the wait would be
  // missed. The gate has then read the saved data anew.
  await Promise.all([app.page.waitForResponse(/userPartner\/\d/), app.button('返回').click()])
  await app.isOn(GATE)
  // No question is answered this time: the data is saved, and the pull-down leads straight on to
  // the signing page.
  await app.pullDown()
  await app.isOn(VIEWER)
  await app.screen.frameLocator('iframe').getByRole('button', { name: '确认签署' }).click()
  await app.isOn('pages/work/index')
})

test('at the gate a stored phone is judged, a masked card number is not', async ({ app }) => {
  // infoComplete N keeps the partner at the gate. The card number is masked and the phone is too
  // short, so one stored value must pass and the other must not.
  const data = {
    userId: 9,
    infoComplete: 'N',
    nickName: '韩一鸣',
    idCard: '99010119900307451x',
    bankNo: '6299 **** 8903',
    bankPhone: '123',
    email: 'han@example.com',
    idCardAddress: '滨江路6号',
  }
  // The pattern wants a number at the end of the path or before the query, so /userPartner/update
  // is not caught and reaches the service.
  await app.page.route(/\/system\/userPartner\/\d+(\?|$)/, (route) => route.fulfill({ json: { code: 200, data } }))
  await app.start('', 'partner-new')
  await expect(input(app, '银行卡预留手机号码')).toHaveValue('123')
  const saved = app.sent('/userPartner/update')
  await passChecks(app, [['请输入正确的手机号码', '银行卡预留手机号码', '13900001111']])
  expect(saved).toHaveLength(0)
  await submit(app).click()
  // The masked card number goes back just as it came; the phone is the one value that differs.
  await lastOf(saved).toMatchObject({ ...data, bankPhone: '13900001111' })
})

test('a pull-down brings the stored data back once the partner agrees', async ({ app }) => {
  await app.start('', 'partner-new')
  await input(app, '姓名').fill('别人')
  await app.pullDown()
  await app.answer('确定')
  await expect(input(app, '姓名')).toHaveValue('韩一鸣')
})

test('without the signing address the gate waits, and a pull-down asks for it again', async ({ app }) => {
  // Set before the start, because the gate asks for the address as soon as it opens. The loss
  // covers one request, so the pull-down gets through.
  await app.lose('/qryPartnerSignUrl')
  await app.start('', 'partner-unsigned')
  await expect(app.toast).toContainText('网络')
  await expect(app.screen).toContainText('若未跳转请下拉刷新')
  await app.pullDown()
  await app.isOn(VIEWER)
})
