/*
 * Walks two audit flows through the app's screens: registrations that are passed or rejected, and
 * merchants that are returned or passed. The tests take lists from app.sent before the first tap;
 * these fill as requests go out and are compared at the end, so both the screen and the sent
 * bodies are checked. Decisions change the records that later steps read, so the order of the
 * steps matters.
 */
import { STAFF } from '../../sample/world/parties'
import { expect, test } from '../support/app'
import { backTo, bodies, input, rows, tapTo, told, turn } from '../support/steps'

const [REGISTRATIONS, REGISTRATION] = ['pages/dealerAuthCheck/list', 'pages/dealerAuthCheck/detail']
const OPINION = 'pages/dealerAuthCheck/auditOpinion'
const [MERCHANTS, MERCHANT, RETURN] = [
  'pages/audit/authentication',
  'pages/authDetail/index',
  'pages/authDetail/authBack',
]

test('a registration is passed with its salesman, or rejected with an opinion', async ({ app }) => {
  await app.start()
  // Taken before the list opens, so its first query is counted. The four queries expected below
  // are the opening, the returns after the first two decisions, and the search for 合顺.
  const [asked, sent] = [app.sent('/compRegistAuth/listQuery'), app.sent('/authAudit')]
  const salesman = app.row('分配业务员').getByRole('button')
  await tapTo(app, app.button('认证审核').last(), REGISTRATIONS)
  await tapTo(app, app.screen.getByText('启程名车汇'), REGISTRATION)
  await expect(app.row('营业期限起始日')).toContainText('2020-06-08')
  await expect(app.row('营业期限到期日')).toContainText('长期')
  await tapTo(app, '通过', OPINION)
  await expect(salesman).toHaveText(STAFF.sales.nickName)
  await salesman.click()
  // For this registration the salesman is already set and a tap opens no sheet. The next one has
  // none, so confirming is refused until one is picked.
  await expect(app.screen.locator('.option-sheet:visible')).toHaveCount(0)
  await app.doubleTap(app.button('确定'))
  await app.isOn(REGISTRATION)
  await expect(app.row('认证状态')).toContainText('认证通过')
  await expect(app.row('处理时间')).toContainText(/\d\d:\d\d/)
  await expect(app.button(/^(通过|拒绝)$/)).toHaveCount(0)

  await backTo(app, REGISTRATIONS)
  await tapTo(app, app.screen.getByText('远帆'), REGISTRATION)
  // The end anchor makes the row stop at the city, so a missing district may not leave a trailing
  // dash.
  await expect(app.row('所在省市区')).toHaveText(/广东省-东莞市\s*$/)
  await tapTo(app, '通过', OPINION)
  await app.button('确定').click()
  await told(app, '请选择分配业务员')
  await turn(app, salesman, STAFF.guest.nickName)
  await tapTo(app, '确定', REGISTRATION)
  await expect(app.row('分配业务员')).toContainText(STAFF.guest.nickName)

  await backTo(app, REGISTRATIONS)
  await app.screen.getByRole('searchbox').fill('合顺')
  await app.screen.getByRole('searchbox').press('Enter')
  await expect(rows(app)).toHaveText([/合顺.*认证中/])
  await tapTo(app, app.screen.getByText('合顺'), REGISTRATION)
  await tapTo(app, '拒绝', OPINION)
  await app.button('确定').click()
  await told(app, '处理意见不能为空')
  await input(app, '经销商认证审核处理意见').fill('执照已过期')
  await tapTo(app, '确定', REGISTRATION)
  await expect(app.row('处理意见')).toContainText('执照已过期')

  // The list looks again after each decision.
  const names = ['', '', '', '合顺']
  expect(bodies(asked)).toEqual(names.map((compName) => ({ pageNum: 1, pageSize: 10, status: 'P', compName })))
  // One body per registration, although the first was confirmed with a double tap and two
  // confirmations were refused. A rejection sends an empty salesman.
  expect(bodies(sent)).toEqual([
    { regAuthId: 'RZ26000201', status: 'S', auditRemark: '', tokerSalesman: '3' },
    { regAuthId: 'RZ26000202', status: 'S', auditRemark: '', tokerSalesman: '2' },
    { regAuthId: 'RZ26000203', status: 'F', auditRemark: '执照已过期', tokerSalesman: '' },
  ])
})

test('a merchant is returned with a reason that is read whole; another is passed only after the question', async ({
  app,
}) => {
  await app.start()
  const sent = app.sent('/certCarInfAudit')
  // The characters &, # and % have a meaning in a URL, so this text would arrive cut or garbled if
  // a page passed it on there unescaped.
  const rejRsn = '门头&内景 #2 不清晰，需100%露出店名'
  await tapTo(app, app.button('认证审核').first(), MERCHANTS)
  await tapTo(app, rows(app).first(), MERCHANT)
  await tapTo(app, '回退', RETURN)
  await input(app, '回退原因').fill(rejRsn)
  await tapTo(app, '提交', MERCHANT)
  await tapTo(app, '认证回退详情', RETURN)
  await expect(input(app, '回退原因')).toHaveValue(rejRsn)
  await expect(input(app, '回退原因')).toBeDisabled()
  await expect(app.button('提交')).toHaveCount(0)
  await backTo(app, MERCHANT)
  await backTo(app, MERCHANTS)

  await tapTo(app, rows(app).filter({ hasText: '任晓薇' }), MERCHANT)
  await app.button('通过').click()
  await expect(app.dialog).toContainText('认证通过后将为车商开放功能权限，请确认是否通过')
  await app.answer('取消')
  await app.button('通过').click()
  // The only request so far is the return of the first merchant: neither the cancelled question
  // nor the one now open has sent anything.
  expect(sent).toHaveLength(1)
  await app.answer('确定')
  await expect(app.button('认证审核通过')).toBeVisible()
  expect(bodies(sent)).toEqual([
    { applyJrn: 'SQ26000301', carMercNo: 'CS80021', status: 'F', rejRsn },
    { applyJrn: 'SQ26000302', carMercNo: 'CS80022', status: 'S' },
  ])

  await backTo(app, MERCHANTS)
  await app.screen.getByRole('tab', { name: '已回退' }).click()
  await expect(rows(app)).toHaveText([/明驰/, /齐越/])
})
