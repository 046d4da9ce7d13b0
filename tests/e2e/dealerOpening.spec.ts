/*
 * Follows dealer opening orders from the application form through audit, signing, package change
 * and cancellation. The tests act on the form, detail and audit pages and compare the request
 * bodies collected by app.sent with what was entered. Several of them drop, delay or alter an
 * answer, to check that the form keeps its values, that nothing is sent twice and that an order
 * which did not load cannot be saved. Seeded orders are reached by the numbers below, and within a
 * test later steps rely on the state that earlier ones left.
 */
import { orderNumber } from '../../sample/dealers/seeds'
import { expect, test } from '../support/app'
import { scan } from '../support/errands'
import { photo, pickFiles } from '../support/files'
import { backTo, bodies, bodyOf, exactTab, face, input, OFFLINE, pick, rows, tapTo, told } from '../support/steps'

const [LIST, FORM, DETAIL] = [
  'pages/dealerMent/dealerList',
  'pages/dealerMent/dealerAdd',
  'pages/dealerMent/dealerDetail',
]
const [AUDITS, FILTER] = ['pages/dealerOpenCheck/list', 'pages/dealerOpenCheck/queryPages']
const [AUDIT, OPINION] = ['pages/dealerOpenCheck/detail', 'pages/dealerOpenCheck/auditOpinion']
/**
 * Names and offsets are matched by position: TO_SIGN is the order for -2 and SELF_OPENED the one
 * for -8. A new name needs its offset at the same place.
 */
const [PRO, TO_SIGN, LETTER, ASSISTED, NO_REGION, SELF_OPENED] = [0, -2, -3, -4, -5, -8].map(orderNumber)
const GROUPS = '1001 1002 1003 1004 1005 1006 1008 1009 1010 1011 1012 1014 1015'.split(' ')
const NO_CRITERIA = { socialCreditCode: '', compName: '', salesman: '', deptId: '', authId: '', authMobileNo: '' }

/**
 * Lists each group in the order of GROUPS, with an empty path list where no file is given, because
 * the form sends the empty groups too and toEqual compares order and length.
 */
const groupsWith = (files: Record<string, unknown[]>) =>
  GROUPS.map((fileType) => ({ fileType, filePathList: files[fileType] ?? [] }))

test('an application is scanned, kept as a draft, taken up again and sent once', async ({ app }) => {
  await app.start()
  const [drafts, sent] = [app.sent('/saveDraft'), app.sent('/compOpenApply')]
  await tapTo(app, '客户开通', LIST)
  await tapTo(app, '新增', FORM)
  await app.button('确定').click()
  await told(app, '请选择产品名称')

  await pick(app, '开通产品', '定制版')
  await scan(app, '主体名称', 'sample/pictures/paper-registration.webp')
  await expect(app.row('营业期限到期日')).toContainText('2046-04-07')
  // This second licence must replace the first one: the end date 2046-04-07 gives way to the
  // ticked box, and the body sent later has 长期 as its end.
  await scan(app, '主体名称', photo(1))
  await expect(app.screen.getByRole('checkbox')).toBeChecked()
  // What a scan has read is checked at once, so none of it may be hidden.
  const hidden = input(app, '主体名称').evaluate((name) => [
    name.scrollWidth - name.clientWidth,
    name.scrollHeight - name.clientHeight,
  ])
  // The scroll size exceeds the client size only when text overflows. A name 300 pixels wide in a
  // field of 280 would give 20 and fail; the larger of the two directions counts.
  expect(Math.max(...(await hidden))).toBeLessThanOrEqual(0)
  await scan(app, '法人姓名', photo(2))
  await expect(input(app, '法人姓名')).toHaveValue('陆星野')
  const typed = {
    简称: '望舟',
    通讯详细地址: '望舟路18号',
    '客户库存规模(台)': '约80台',
    法人手机号: '13900001111',
    结算账号: '3205-01',
  }
  for (const [label, text] of Object.entries(typed)) await input(app, label).fill(text)
  // A dash in the account number is accepted, and 3205-01 is sent as typed.
  await expect(app.row('结算账号').locator('.no-number')).toHaveCount(0)
  await pick(app, '所在省市区', '浙江省', '宁波市', '江北区')
  await pick(app, '结算行开户行', '澜江银行')
  await pick(app, '开户行城市', '浙江省', '宁波市')
  await tapTo(app, face(app, '开户行支行'), 'pages/openingBank/index')
  await tapTo(app, '澜江银行宁波市滨江支行', FORM)
  await app.button('经纪模式').click()
  await app.screen.getByRole('radio', { name: /套餐二/ }).click()

  // Going back from a filled form raises a question first; choosing to save the draft then leaves
  // for the list.
  await app.pressBack()
  await app.answer('保存草稿')
  await app.isOn(LIST)
  // Exactly one path is expected under 1006, so the picture of the first licence scan must be
  // gone. The draft and the final application are both held against this list.
  const qeltFileDtoList = groupsWith({
    1002: [expect.stringMatching(/^uploads.*car-2/)],
    1006: [expect.stringMatching(/^uploads.*car-1/)],
  })
  expect(bodyOf(drafts[0]).draftTyp).toBe('06')
  // The draft carries the form as a JSON string inside the JSON body, hence the second parse.
  expect(JSON.parse(bodyOf(drafts[0]).jsonStr).qeltFileDtoList).toEqual(qeltFileDtoList)

  await tapTo(app, '新增', FORM)
  await tapTo(app, '草稿箱', 'pages/draftsPages/draftList')
  await tapTo(app, app.button('使用').first(), FORM)
  await expect(app.screen.getByRole('checkbox')).toBeChecked()
  await expect(app.row('营业执照').locator('img')).toHaveAttribute('src', /./)

  // The order is stored although its answer gets lost. The later steps show it: the next attempt
  // offers it as the last submission, and the list contains it.
  await app.loseAnswer('/compOpenApply')
  await app.button('确定').click()
  await told(app, '请检查您的手机网络连接是否正常')
  await expect(app.row('营业期限起始日')).toContainText('2016-04-08')
  // Even a double tap sends nothing here. The form finds the stored order and asks about it, and
  // the answer 是 leaves for the list, so only the first request is ever recorded.
  await app.doubleTap(app.button('确定'))
  // The s flag lets the dot cross line breaks, as the name and the question may stand on separate
  // lines.
  await expect(app.dialog).toContainText(/临澜市望舟汽车贸易有限公司.*这是您上次提交的吗/s)
  await app.answer('是')
  await app.isOn(LIST)
  // The comparison is exact, so a field added to the form must be added here. The authorised
  // person was never typed: with authLegalFlg Y the name, phone and card are those of the legal
  // person. Dates lose their dashes, 2016-04-08 becoming 20160408.
  const body = {
    openTyp: 'TY',
    productCode: 'PRO',
    custAuthFlg: 'Y',
    giftNumFlg: 'N',
    tenantId: '',
    compFirmTyp: 'C',
    compName: '临澜市望舟汽车贸易有限公司',
    shortName: '望舟',
    socialCreditCode: '91990101MA2K7W3X5R',
    businessTermSt: '20160408',
    businessTermEd: '长期',
    detailAddress: '望舟路18号',
    carNum: '约80台',
    proCity: '浙江省-宁波市-江北区',
    compProvince: '浙江省',
    compCity: '宁波市',
    compDistrict: '江北区',
    legalBehalf: '陆星野',
    behalfPhone: '13900001111',
    behalfCardType: '0',
    behalfCardNo: '990101199003074517',
    authName: '陆星野',
    authMobileNo: '13900001111',
    authCardType: '0',
    authCardNo: '990101199003074517',
    authLegalFlg: 'Y',
    authEmail: '',
    isOpenElec: 'Y',
    accountType: '00',
    bankName: '澜江银行',
    accountNo: '3205-01',
    selectBankProCity: '浙江省--宁波市',
    accountProvince: '浙江省',
    accountCity: '宁波市',
    openAccBank: '澜江银行宁波市滨江支行',
    openBankCode: '901100510004',
    tradeBankProCity: '',
    tradeAccountProvince: '',
    tradeAccountCity: '',
    tradeOpenAccBank: '',
    tradeOpenBankCode: '',
    tradePersonName: '',
    tradePersonCardNo: '',
    ownerAccPropertyList: ['PRIVATE'],
    packageType: 'P2',
    qeltFileDtoList,
  }
  expect(bodies(sent)).toEqual([body])
  // The list is loaded again before counting, so a second order created by the repeated attempt
  // would show up here.
  await app.pullDown()
  await expect(rows(app).filter({ hasText: '望舟汽车' })).toHaveCount(1)
})

test('an application is returned, corrected under its number, and passed', async ({ app }) => {
  const authId = PRO
  const [asked, decisions] = [app.sent('/compAuth/queryPage'), app.sent('/compAuthAudit')]
  const sent = app.sent('/compOpenApply')
  await app.start()
  await tapTo(app, /开通审核/, AUDITS)
  await app.screen.getByRole('searchbox').fill('苏州')
  await tapTo(app, '筛选', FILTER)
  // Text typed on the filter page counts only once it is confirmed. Leaving with back drops 别家,
  // and the page opens again with the 苏州 of the search box.
  await input(app, '经销商名称').fill('别家')
  await backTo(app, AUDITS)
  await tapTo(app, '筛选', FILTER)
  await expect(input(app, '经销商名称')).toHaveValue('苏州')
  await pick(app, '业务员', '周启航')
  await tapTo(app, '确定', AUDITS)
  await expect(rows(app)).toHaveCount(1)
  const first = { ...NO_CRITERIA, status: 'P', pageNum: 1, pageSize: 10 }
  // Two queries in all: typing in the search box and the abandoned filter visit sent none. A
  // confirmed filter adds authName and salesmanList, which the first query lacks.
  expect(bodies(asked)).toEqual([
    first,
    { ...first, compName: '苏州', authName: '', salesman: '1', salesmanList: ['1'] },
  ])

  await tapTo(app, rows(app).getByRole('heading'), AUDIT)
  await app.button('查看服务协议').click()
  await told(app, '暂无协议')
  await tapTo(app, '回退', OPINION)
  await app.button('确定').click()
  await told(app, '处理意见不能为空')
  await app.screen.getByRole('textbox').fill('简称有误')
  await tapTo(app, '确定', AUDIT)
  await expect(app.row('审核状态')).toContainText('审核回退')
  await expect(app.button('通过')).toHaveCount(0)

  await app.open(`${DETAIL}?authId=${authId}`)
  await expect(app.screen).toContainText('回退说明：简称有误')
  // The form's first load fails. It must then offer only the retry, since submitting an unloaded
  // form could overwrite the order with blanks.
  await app.lose('/customer/compAuth/queryCompAuthInfo')
  await tapTo(app, '修改提交', FORM)
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('确定')).toHaveCount(0)
  await app.button('重试').click()
  await input(app, '简称').fill('骏驰名车')
  await tapTo(app, '确定', DETAIL)
  await expect(app.title).toHaveText('审核中')
  const body = bodyOf(sent[0])
  // Only the short name was edited; the other values listed here must come through from the loaded
  // order unchanged.
  expect(body).toMatchObject({
    authId,
    compId: 601,
    shortName: '骏驰名车',
    authName: '蒋文茵',
    businessTermSt: '20190315',
  })
  // A paper stored earlier is sent back under its stored path, without being uploaded again.
  expect(body.qeltFileDtoList).toContainEqual({ fileType: '1009', filePathList: ['pictures/paper-new-car.webp'] })

  await app.open(`${AUDIT}?authId=${authId}`)
  await tapTo(app, '通过', OPINION)
  // The proposed salesman can be replaced. The decision below carries 3 for 沈若溪, whereas 周启航 was 1
  // in the filter query.
  await expect(app.row('分配拓客业务员')).toContainText('周启航')
  await pick(app, '分配拓客业务员', '沈若溪')
  await tapTo(app, '确定', AUDIT)
  expect(bodies(decisions)).toEqual([
    { auditRemark: '简称有误', tokerSalesman: '', authId, status: 'BACK' },
    { auditRemark: '', tokerSalesman: '3', authId, status: 'TO_SIGN' },
  ])
  // The detail page was opened before the audit page and lies beneath it, so going back must show
  // the new state and not the one it had when it was left.
  await backTo(app, DETAIL)
  await expect(app.title).toHaveText('经销商待签约')
  await expect(app.screen.getByAltText('二维码')).toBeVisible()
  // Reading the clipboard from a script needs this permission; without it the readText call below
  // could be refused.
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.button('复制链接').click()
  await told(app, '复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/dealerSigning.*agreement$/)
})

test('an account that is corrected after a lost answer is heard', async ({ app }) => {
  await app.start(`${FORM}?authId=${TO_SIGN}`)
  const sent = app.sent('/compOpenApply')
  await input(app, '结算账号').fill('320501')
  await app.loseAnswer('/compOpenApply')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await input(app, '结算账号').fill('320502')
  await app.button('确定').click()
  // The order was already submitted with 320501 and the form now holds 320502, so the question
  // points out the difference instead of treating both as the same submission.
  await expect(app.dialog).toContainText('与现在填写的内容不同')
  await app.answer('重新提交')
  // Submitting again is refused because the first request has already moved the order on. The user
  // is told so and keeps the typed number.
  await told(app, '工单状态已变更')
  await expect(input(app, '结算账号')).toHaveValue('320502')
  expect(bodies(sent)).toMatchObject(['320501', '320502'].map((accountNo) => ({ authId: TO_SIGN, accountNo })))
})

test('photos of the paper letter outlast the read-only form and are sent once', async ({ app }) => {
  await app.start(`${DETAIL}?authId=${LETTER}`)
  const sent = app.sent('/accreditContractPaper')
  await exactTab(app, '线下签约').click()
  await app.button('确认').click()
  await told(app, '请上传合同照片')
  await tapTo(app, '添加图片', 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(1), photo(2))
  await expect(app.button('删除')).toHaveCount(2)
  await backTo(app, DETAIL)

  // Opening the read-only form and switching tabs could both discard the chosen photos. The count
  // of two on the button afterwards shows that they were kept.
  await tapTo(app, app.screen.getByText('车之家园'), FORM)
  await expect(app.row('简称')).toContainText('车之家园')
  await expect(app.button(/^(确定|草稿箱|扫描识别|删除)$/)).toHaveCount(0)
  await backTo(app, DETAIL)
  await exactTab(app, '电子签约').click()
  await exactTab(app, '线下签约').click()
  await expect(app.button('图片(2)')).toBeVisible()
  await app.doubleTap(app.button('确认'))
  await expect(app.title).toHaveText('开通已完成')
  // The order of the paths must be the order in which the photos were picked.
  const filePathList = [expect.stringContaining('car-1'), expect.stringContaining('car-2')]
  expect(bodies(sent)).toEqual([{ authId: LETTER, qeltFileDtoList: [{ fileType: '1016', filePathList }] }])
})

test('the same choice again keeps what follows it; another bank empties city and branch', async ({ app }) => {
  await app.start(`${FORM}?authId=${TO_SIGN}`)
  await pick(app, '被授权人是否为法人', '否')
  await expect(input(app, '被授权人姓名')).toHaveValue('蒋文茵')
  // This bank is the one already set, so the branch must stay. Only a real change, as to 岫山商业银行
  // below, empties the city and the branch.
  await pick(app, '结算行开户行', '澜江银行')
  await expect(app.row('开户行支行')).toContainText('城东支行')
  await pick(app, '结算行开户行', '岫山商业银行')
  for (const label of ['开户行城市', '开户行支行']) await expect(face(app, label)).toHaveText('请选择')
  await face(app, '开户行支行').click()
  await told(app, '请先选择开户银行和开户行城市')

  await app.pressBack()
  // The test started directly on the form, with no page beneath it, so leaving ends on the work
  // page.
  await app.answer('离开')
  await app.isOn('pages/work/index')
})

test('an assisted order keeps its locked fields and has no drafts; one without region asks for it', async ({ app }) => {
  await app.start(`${DETAIL}?authId=${ASSISTED}`)
  const sent = app.sent('/compOpenApply')
  await tapTo(app, '去提交', FORM)
  await expect(app.row('被授权人手机号')).toContainText('13900005366')
  // A locked field is shown as text, so no input may exist for it. The or() joins both locators,
  // and a count of zero rules out each of them.
  await expect(input(app, '统一社会信用代码').or(app.button('草稿箱'))).toHaveCount(0)
  await backTo(app, DETAIL)
  // The number goes back also when the answer lacks it.
  await app.page.route(
    '**/customer/compAuth/queryCompAuthInfo',
    async (route) => {
      // The real answer is passed on with only its authId blanked, for one request. As the body
      // sent later still names ASSISTED, the form cannot be taking the number from this answer.
      const answer = await (await route.fetch()).json()
      await route.fulfill({ json: { ...answer, data: { ...answer.data, authId: null } } })
    },
    { times: 1 },
  )
  await tapTo(app, '去提交', FORM)
  await tapTo(app, '确定', DETAIL)

  await app.open(`${FORM}?authId=${NO_REGION}`)
  await app.button('确定').click()
  await told(app, '请选择所在城市')
  // A single body is expected: the order without a region was stopped by the message and sent
  // nothing.
  expect(bodies(sent)).toMatchObject([{ authId: ASSISTED, productCode: 'STD', authMobileNo: '13900005366' }])
})

test('an order that comes without data is not saved, and a tap at its first frame checks every row', async ({
  app,
}) => {
  const endpoint = '/customer/compAuth/queryCompAuthInfo'
  await app.start()
  const sent = app.sent('/compOpenApply')
  // The code reports success but there is no record, which must be handled like a failed load:
  // retry offered, submit absent.
  await app.reply(endpoint, { code: '000000', data: null })
  await app.open(`${FORM}?authId=${TO_SIGN}`)
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('确定')).toHaveCount(0)

  await app.page.route(`**${endpoint}`, async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, legalBehalf: null } } })
  })
  // The row of the legal person is not drawn yet when the bar comes.
  await app.screen.evaluate((screen) => {
    // Clicking from inside the page hits the button as soon as it enters the DOM. A click sent by
    // the test runner would come later, when the missing row is already drawn.
    new MutationObserver((_, observer) => {
      const submit = [...screen.querySelectorAll('button')].find((button) => button.textContent?.trim() === '确定')
      if (!submit) return
      // Stopped before the click, because the changes the click causes would otherwise call the
      // observer again and submit a second time.
      observer.disconnect()
      submit.click()
    }).observe(screen, { childList: true, subtree: true })
  })
  await app.button('重试').click()
  await told(app, '请输入法人姓名')
  expect(sent).toEqual([])
})

test('a work order is found, changes its package and is cancelled', async ({ app }) => {
  await app.start(LIST)
  const [asked, changes, cancels] = [
    app.sent('/mng/queryPage'),
    app.sent('/editPackageType'),
    app.sent('/compOpenCancel'),
  ]
  await app.button('经销商状态').click()
  await app.screen.getByRole('dialog').getByText('合作协议待签约').click()
  await expect(rows(app)).toHaveCount(1)
  // Only the newest query matters here, so the list is read from its end.
  expect(bodies(asked).at(-1)).toEqual({ pageNum: 1, pageSize: 10, status: 'TO_SIGN', compName: '' })
  // The stub keeps the browser from following the tel link and writes the address to the body
  // element, where the test can wait for it. It returns null, as window.open does when no window
  // opens.
  await app.page.evaluate(() => (window.open = (url) => ((document.body.dataset.opened = String(url)), null)))
  await app.button('联系TA').click()
  await expect(app.page.locator('body')).toHaveAttribute('data-opened', 'tel:13800001230')
  await app.isOn(LIST)

  await tapTo(app, rows(app).getByRole('heading'), DETAIL)
  await app.button('更多').click()
  await tapTo(app, '更换套餐', 'pages/dealerMent/memberOpen')
  await app.button('确定').click()
  await told(app, '请选择要更换的套餐')
  await app.screen.getByRole('radio', { name: /套餐一/ }).click()
  await app.button('确定').click()
  await app.answer('确定')
  await app.isOn(DETAIL)
  // The confirmation without a chosen package sent nothing, so only the choice of 套餐一, as P1, is
  // recorded.
  expect(bodies(changes)).toEqual([{ compId: '603', packageType: 'P1' }])

  await app.button('更多').click()
  await app.button('开通取消').click()
  await expect(app.dialog).toContainText(`是否取消工单${TO_SIGN}的开通申请`)
  await app.answer('确定')
  await told(app, '取消成功')
  await expect(app.title).toHaveText('开通取消')
  await expect(app.button('取消')).toBeHidden()
  expect(bodies(cancels)).toEqual([{ authId: TO_SIGN }])

  // Tapping the name opens the form on other orders; for one the dealer opened alone it only gives
  // a message.
  await app.open(`${DETAIL}?authId=${SELF_OPENED}`)
  await app.screen.getByText('万里行').click()
  await told(app, '经销商自行开通工单不允许查看')
})

test('of two audit tabs tapped quickly only the second shows its rows', async ({ app }) => {
  await app.start(AUDITS)
  await expect(rows(app)).toHaveCount(10)
  // The answer for the first tab is held back while the second tab's gets through. Once released
  // it arrives last, and its rows must not replace those of the tab now selected.
  const release = await app.hold('/compAuth/queryPage')
  await exactTab(app, '审核回退').click()
  await exactTab(app, '审核拒绝').click()
  await expect(rows(app)).toHaveText([/鑫源/])
  await release()
  await expect(rows(app)).toHaveText([/鑫源/])
})
