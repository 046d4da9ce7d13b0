/*
 * Covers trading bodies and trading persons and the electronic accounts opened for them, from
 * registration and signing to later changes of the settlement bank. The tests fill the body,
 * person and settlement forms and compare what was sent with what was entered. Others drop or
 * replace answers, or let a colleague save the same record meanwhile, to check what the form shows
 * and what ends up stored. Bank, city and branch depend on one another, so pickBranch is used only
 * after a bank has been set.
 */
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { colleagueOf } from '../support/outcomes'
import { backTo, bodies, bodyOf, face, fill, input, pick, rows, success, tapTo, told } from '../support/steps'

const [LIST, BODY, PERSON] = ['pages/accountOpen/accList', 'pages/accountOpen/dealBody', 'pages/accountOpen/person']
const [SIGNING, WALLET] = ['pages/accountOpen/authorizationSign', 'pages/accountOpen/accWebview']
const BODY_GROUPS = '1001 1002 1003 1004 1005 1006 1008 1009 1010 1011 1012 1014 1015 166'

const entry = (app: App, name: string) => rows(app).filter({ hasText: name })
const foot = (app: App) => app.screen.locator('footer').getByRole('button')
/**
 * Builds the full file list in the given order. A type with a file expects exactly one path
 * containing the given text, and the others expect an empty list.
 */
const groups = (types: string, files: Record<string, string>) =>
  types.split(' ').map((fileType) => ({
    fileType,
    filePathList: files[fileType] ? [expect.stringContaining(files[fileType])] : [],
  }))

/**
 * Expects the bank to be chosen already, since the branch list follows bank and city. The form
 * argument is the page that must be showing again after the branch is tapped. The city is fixed,
 * and NINGBO holds the fields it leads to, so the two must change together.
 */
async function pickBranch(app: App, form: string, bank: string) {
  await pick(app, '开户行城市', '浙江省', '宁波市')
  await tapTo(app, face(app, '开户行支行'), 'pages/openingBank/index')
  await tapTo(app, `${bank}宁波市滨江支行`, form)
}
const NINGBO = { accountProvince: '浙江省', accountCity: '宁波市', selectBankProCity: '浙江省--宁波市' }

test('a body is registered from its licence, signs its letter and opens one account', async ({ app }) => {
  await app.start()
  const [added, opened, wallets] = [app.sent('/mng/add'), app.sent('/accountPlat'), app.sent('/qryAppWallet')]
  await tapTo(app, '主体及账户管理', LIST)
  await tapTo(app, '新增交易主体', BODY)
  await app.button('确定').click()
  await told(app, '请输入主体名称')

  await pickFiles(app.row('主体名称').getByRole('button', { name: '扫描识别' }), photo(1))
  await expect(app.screen.getByRole('checkbox')).toBeChecked()
  await pickFiles(app.row('法人姓名').getByRole('button', { name: '扫描识别' }), photo(2))
  await expect(input(app, '法人姓名')).toHaveValue('陆星野')
  await fill(app, { 简称: '望舟', 通讯详细地址: '望舟路18号', 企业电话: '0574-5550', 法人手机号: '13900001111' })
  await pick(app, '所在省市区', '浙江省', '宁波市', '江北区')
  await pick(app, '是否开通电子账户', '是')
  await pick(app, '结算行开户行', '澜江银行')
  await pickBranch(app, BODY, '澜江银行')
  // The space is dropped on sending: the body below has 32050100.
  await fill(app, { 结算账号: '3205 0100' })
  await app.doubleTap(app.button('确定'))
  await app.isOn(SIGNING)
  // The double tap on the button must yield one body. Fields left blank go out as empty strings,
  // and the file list names each group even when it has no picture.
  expect(bodies(added)).toEqual([
    {
      compName: '临澜市望舟汽车贸易有限公司',
      shortName: '望舟',
      socialCreditCode: '91990101MA2K7W3X5R',
      businessTermSt: '20160408',
      businessTermEd: '长期',
      compProvince: '浙江省',
      compCity: '宁波市',
      compDistrict: '江北区',
      proCity: '浙江省-宁波市-江北区',
      detailAddress: '望舟路18号',
      compPhone: '0574-5550',
      emailAddress: '',
      compFax: '',
      postcode: '',
      legalBehalf: '陆星野',
      behalfPhone: '13900001111',
      behalfCardType: '0',
      behalfCardNo: expect.stringMatching(/^\d{17}.$/),
      authCardType: '0',
      isOpenElec: 'Y',
      bankName: '澜江银行',
      ...NINGBO,
      openAccBank: '澜江银行宁波市滨江支行',
      openBankCode: '901100510004',
      accountNo: '32050100',
      qeltFileDtoList: groups(BODY_GROUPS, { 1002: 'car-2', 1006: 'car-1' }),
    },
  ])
  await expect(app.screen.locator('.sign-qrcode img')).toBeVisible()

  await backTo(app, LIST)
  await expect(entry(app, '望舟')).toContainText('签约中')
  await tapTo(app, entry(app, '望舟'), BODY)
  await expect(app.screen).toContainText('提示:当前交易账户正在签约中')
  await tapTo(app, '去签约', SIGNING)
  await tapTo(app, '点击签约', 'pages/paymentManagement/previewFile')
  // The signing button lives in the framed document, not in the app's own page. After the tap the
  // app returns to the signing page by itself.
  await app.screen.frameLocator('iframe').getByRole('button', { name: '确认签署' }).click()
  await app.isOn(SIGNING)
  await backTo(app, BODY)

  // Two quick taps must open one account only. The footer then offers nothing but activation.
  await app.doubleTap(app.button('去开户'))
  await expect(foot(app)).toHaveText(['去激活'])
  expect(bodies(opened)).toEqual([{ tradeBodyId: expect.any(Number) }])
  await tapTo(app, '去激活', WALLET)
  await expect(app.screen.frameLocator('iframe').getByText('户名：临澜市望舟')).toBeVisible()
  expect(bodies(wallets)).toEqual([{ elecCustId: expect.stringMatching(/^8801/) }])
})

test('an opened account is switched off, and changes its bank at the second try', async ({ app }) => {
  await app.start(`${BODY}?tradeBodyId=11&mode=view`)
  const [switched, sent] = [app.sent('/tradeBody/statusUpt'), app.sent('/updateOpenAcct')]
  await app.button('已开启').click()
  await expect(app.dialog).toContainText('确认是否关闭交易主体')
  await app.answer('确定')
  // Exact list and order: a body that is switched off can still be changed and its account
  // entered.
  await expect(foot(app)).toHaveText(['已关闭', '修改', '进入电子账户'])
  expect(bodies(switched)).toEqual([{ tradeBodyId: 11, status: '0' }])

  await app.button('修改').click()
  await pick(app, '结算行开户行', '岫山商业银行')
  for (const label of ['开户行城市', '开户行支行']) await expect(face(app, label)).toHaveText('请选择')
  // On an opened account only the settlement data may change. The one enabled input is the account
  // number, and the three unlocked pickers fit the bank, city and branch chosen in this test.
  await expect(app.screen.locator('input:enabled, textarea:enabled')).toHaveCount(1)
  await expect(app.screen.locator('.face:not(.locked)')).toHaveCount(3)
  await pickBranch(app, BODY, '岫山商业银行')
  await fill(app, { 结算账号: '7788' })

  await app.lose('/updateOpenAcct')
  await app.button('确定').click()
  await told(app, '请检查您的手机网络连接是否正常')
  await expect(input(app, '结算账号')).toHaveValue('7788')
  await tapTo(app, '确定', SIGNING)
  // Comparing the list with its own reverse checks two things at once: exactly two requests went
  // out, and the retry sent the same data as the failed attempt.
  expect(bodies(sent)).toEqual([bodyOf(sent[1]), bodyOf(sent[0])])
  const papers = { 1002: 'front', 1003: 'back', 1006: 'business', 1008: 'voucher', 1009: 'new-car' }
  // The bank code is that of the new bank's branch, 902100510004, where the same branch of 澜江银行
  // has 901100510004. The stored papers go along although none was touched.
  expect(bodyOf(sent[1])).toMatchObject({
    tradeBodyId: 11,
    businessTermSt: '20190315',
    businessTermEd: '20490314',
    bankName: '岫山商业银行',
    ...NINGBO,
    openBankCode: '902100510004',
    accountNo: '7788',
    qeltFileDtoList: groups(BODY_GROUPS, papers),
  })
})

test('a body that is not loaded cannot be saved; once it is, the answer to the save leads on', async ({ app }) => {
  await app.start(LIST)
  const sent = app.sent('/compTrading/mng/update')
  // The first read of the record fails, and until it succeeds the footer must hold no button that
  // could save an empty form.
  await app.lose('/compTrading/mng/14')
  await tapTo(app, entry(app, '滨江岫禾'), BODY)
  await expect(app.button('重试')).toBeVisible()
  await expect(foot(app)).toHaveCount(0)
  await app.button('重试').click()

  await pick(app, '是否开通电子账户', '否')
  // An answer without a signing flag means the save is done but leads nowhere, so the form stays.
  // The same save answered with isSignFLg Y, further down, goes on to the list.
  await app.reply('/compTrading/mng/update', { code: '000000', data: {} })
  await app.button('确定').click()
  await told(app, '修改成功')
  // The bar takes no tap until the record has been read again.
  await expect(app.button('确定')).not.toHaveAttribute('aria-busy', 'true')
  await app.isOn(BODY)
  const noBank = { bankName: '', selectBankProCity: '', openAccBank: '', accountNo: '' }
  // Declining the electronic account blanks the bank, its city text, the branch and the number,
  // while accountCity keeps the stored value.
  expect(bodies(sent)).toMatchObject([{ isOpenElec: 'N', ...noBank, accountCity: '苏州市' }])

  await app.reply('/compTrading/mng/update', { code: '000000', data: { isSignFLg: 'Y' } })
  await tapTo(app, '确定', LIST)
})

test('a person is read from the card, keeps a hidden bank, and is corrected without signing', async ({ app }) => {
  await app.start(LIST)
  const [added, updated] = [app.sent('/tradePerson/mng/add'), app.sent('/tradePerson/mng/update')]
  await tapTo(app, '新增交易人', PERSON)
  await pickFiles(face(app, '身份证人像面'), photo(1))
  await expect(input(app, '交易人姓名')).toHaveValue('陆星野')
  await fill(app, { 交易人手机号: '13900001111' })
  await pick(app, '是否开通电子账户', '是')
  await app.button('确定').click()
  // With an electronic account wanted, bank, city and branch are demanded one after the other.
  // None of these refused attempts sends a request, as added ends up with a single body.
  await told(app, '请输入结算开户行')
  await pick(app, '结算行开户行', '澜江银行')
  await app.button('确定').click()
  await told(app, '请输入开户行城市')
  await pick(app, '开户行城市', '浙江省', '宁波市')
  await app.button('确定').click()
  await told(app, '请输入开户行支行')
  await pickBranch(app, PERSON, '澜江银行')
  // This hides the bank rows but must not clear them: the body below still carries the bank, city
  // and branch, unlike the form of a body, which blanks them.
  await pick(app, '是否开通电子账户', '否')
  await app.loseAnswer('/tradePerson/mng/add')
  await app.button('确定').click()
  await told(app, '请检查您的手机网络连接是否正常')
  await app.button('确定').click()
  // The person was stored although the answer was lost. Confirming that it is the same submission
  // goes on to signing without a second request.
  await app.answer('是')
  await app.isOn(SIGNING)
  expect(bodies(added)).toEqual([
    {
      name: '陆星野',
      idCard: expect.stringMatching(/^\d{17}.$/),
      accountPhone: '13900001111',
      isOpenElec: 'N',
      accountBnkNm: '澜江银行',
      ...NINGBO,
      accountSubLbnkNm: '澜江银行宁波市滨江支行',
      accountSubLbnkNo: '901100510004',
      bankCardNo: '',
      qeltFileDtoList: groups('164 165 167 1010', { 164: 'car-1' }),
    },
  ])

  await backTo(app, LIST)
  await tapTo(app, entry(app, '陆星野'), PERSON)
  await app.button('修改').click()
  await fill(app, { 交易人手机号: '13900002222' })
  // A change of the phone alone needs no new signature, so the form returns to the list instead of
  // the signing page.
  await tapTo(app, '确定', LIST)
  expect(bodies(updated)).toMatchObject([{ id: expect.any(Number), accountPhone: '13900002222' }])
})

test('an opened person enters the wallet and changes the card, again on the same form', async ({ app }) => {
  await app.start(`${PERSON}?id=21&mode=view`)
  const sent = app.sent('/editOpenAcct')
  await tapTo(app, '进入电子账户', WALLET)
  await backTo(app, PERSON)
  await app.button('修改').click()
  await expect(input(app, '交易人姓名')).toBeDisabled()
  await fill(app, { 结算账号: '6288' })
  await app.page.route(
    '**/editOpenAcct',
    async (route) => {
      // The change really reaches the backend; only its answer is replaced by one without data.
      // The form therefore stays open, and the second change must go out with the same id and
      // city.
      await route.fetch()
      await route.fulfill({ json: { code: '000000', data: {} } })
    },
    { times: 1 },
  )
  await app.button('确定').click()
  await told(app, '修改成功')
  await fill(app, { 结算账号: '6299' })
  await tapTo(app, '确定', SIGNING)
  const city = { id: 21, selectBankProCity: '江苏省--苏州市' }
  expect(bodies(sent)).toMatchObject(['6288', '6299'].map((bankCardNo) => ({ ...city, bankCardNo })))
})

// Each row gives the name, the page, the endpoints to read and to write, and the colleague's
// values. In the last object the bank must come before the account number, because the test takes
// the two field names by position.
for (const [name, link, detail, update, theirs] of [
  [
    'a body',
    `${BODY}?tradeBodyId=11&mode=view`,
    '/compTrading/mng/11',
    '/compTrading/mng/updateOpenAcct',
    { bankName: '岫山商业银行', accountNo: '9999' },
  ],
  [
    'a person',
    `${PERSON}?id=21&mode=view`,
    '/tradePerson/mng/elecAcc/21',
    '/tradePerson/mng/editOpenAcct',
    { accountBnkNm: '岫山商业银行', bankCardNo: '9999' },
  ],
  [
    'a body whose account could not be opened',
    'pages/accountOpen/index?tradeBodyId=14',
    '/compTrading/mng/14',
    '/compTrading/mng/update',
    { bankName: '岫山商业银行', accountNo: '9999' },
  ],
] as const)
  test(`the account of ${name} is stored as it stood on the screen, whatever a colleague has entered`, async ({
    app,
  }) => {
    await app.start(link)
    // Links in view mode open locked and need the edit button first; the third case is editable at
    // once.
    if (link.includes('mode=view')) await app.button('修改').click()
    await fill(app, { 结算账号: '7788' })
    const ask = await colleagueOf(app)
    // The colleague saves after the form was loaded, so the screen is out of date from here on.
    // The stored record is read and sent back whole with only bank, number and files replaced.
    await ask(update, { ...(await ask<object>(detail)), ...theirs, qeltFileDtoList: [] })
    await app.button('确定').click()
    // The question names just the rows that differ, old value first, so the user sees what the
    // colleague changed.
    await expect(app.dialog).toContainText(/结算行开户行：澜江银行 → 岫山商业银行\s*结算账号：\d+ → 9999/)
    await app.answer('知道了')
    // Closing the message saves nothing by itself. A second, deliberate confirmation is needed,
    // and that one goes through.
    await tapTo(app, '确定', link.includes('mode=view') ? SIGNING : 'pages/work/index')
    const [bank, account] = Object.keys(theirs) as [string, string]
    // The bank was never touched in the form, yet it must be stored as shown there. Keeping the
    // colleague's bank beside the user's number would give an account nobody entered.
    expect(await ask(detail)).toMatchObject({ [bank]: '澜江银行', [account]: '7788' })
  })

test('a form that a colleague has saved shows what is stored, beside the button that opens an account for it', async ({
  app,
}) => {
  await app.start(`${BODY}?tradeBodyId=14`)
  await fill(app, { 结算账号: '7788' })
  const ask = await colleagueOf(app)
  await ask('/compTrading/mng/update', {
    ...(await ask<object>('/compTrading/mng/14')),
    accountNo: '9999',
    qeltFileDtoList: [],
  })
  await app.button('确定').click()
  await app.answer('知道了')
  // The button opens an account from the stored record, so the form must show the stored 9999 and
  // not the typed 7788.
  await expect(app.button('去开户')).toBeVisible()
  await expect(app.row('结算账号')).toContainText('9999')
})

test('a locked row that is empty does not stop a settlement change', async ({ app }) => {
  await app.start()
  const stored = [
    [`${BODY}?tradeBodyId=11&mode=view`, '/compTrading/mng/11', 'compPhone'],
    [`${PERSON}?id=21&mode=view`, '/elecAcc/21', 'accountPhone'],
  ] as const
  for (const [link, endpoint, lacking] of stored) {
    // From now on each answer of this endpoint lacks one field that is locked on the form. The
    // trailing star also matches an address with a query string.
    await app.page.route(`**${endpoint}*`, async (route) => {
      const answer = await (await route.fetch()).json()
      await route.fulfill({ json: { ...answer, data: { ...answer.data, [lacking]: null } } })
    })
    await app.open(link)
    await app.button('修改').click()
    await fill(app, { 结算账号: '' })
    await app.button('确定').click()
    // The array demands exactly one alert. The empty locked row must raise none, because the user
    // could not fill it in.
    await expect(app.screen.getByRole('alert')).toHaveText(['请输入结算账号'])
    await fill(app, { 结算账号: '6299' })
    await tapTo(app, '确定', SIGNING)
  }
})

test('in a city without branches the branch is demanded all the same', async ({ app }) => {
  await app.start('pages/accountOpen/index?tradeBodyId=14')
  const sent = app.sent('/settleAcctSubmit')
  // The bank has no branches to offer for the city, yet the form may not take the empty list as
  // leave to skip the field.
  await app.reply('/brBank/listQuery', success([]))
  await pick(app, '结算账户类型', '对公')
  await pick(app, '开户行城市', '浙江省', '宁波市')
  await app.button('确定').click()
  await told(app, '请输入开户行支行')
  expect(sent).toHaveLength(0)
})

test('after a failed opening the settlement data are sent anew, and a new licence renames nothing', async ({ app }) => {
  await app.start('pages/accountOpen/index?tradeBodyId=14')
  // The second list records the reading of licences. It must stay empty: on this form a new
  // picture is only attached, so the name and the start date remain those of the record.
  const [sent, read] = [app.sent('/settleAcctSubmit'), app.sent('/businessLicense')]
  await pick(app, '结算账户类型', '对私法人')
  await expect(app.row('法人姓名')).toHaveCount(2)
  await app.row('营业执照').getByRole('button', { name: '删除' }).click()
  await pickFiles(face(app, '营业执照'), photo(1))
  await expect(app.row('营业执照').locator('img')).toBeVisible()
  // Both fields are emptied but only the account number is demanded, so the form goes through
  // without a company phone.
  await fill(app, { 企业电话: '', 结算账号: '' })
  await app.button('确定').click()
  await told(app, '请输入结算账号')
  await fill(app, { 结算账号: '6299' })
  await tapTo(app, '确定', 'pages/work/index')
  expect(read).toEqual([])
  // This form sends four file groups instead of the full set. The new licence replaces the old one
  // under 1006, and the other three keep their stored papers.
  expect(bodies(sent)).toMatchObject([
    {
      tradeBodyId: 14,
      compName: '滨江岫禾汽车服务有限公司',
      businessTermSt: '20190315',
      accountType: '10',
      accountNo: '6299',
      qeltFileDtoList: groups('1002 1003 1006 1008', { 1002: 'front', 1003: 'back', 1006: 'car-1', 1008: 'voucher' }),
    },
  ])
})
