/*
 * Drives the purchase form in a browser and compares the orders it posts to /agentApply with what
 * was typed, chosen on other pages or read from photos. fillCar and fillCompany together bring the
 * form to a state that can be sent; the tests then vary the seller, the link, the photos or the
 * network. Lists from app.sent fill up as requests go out, so they are taken before the action
 * they are to witness. Losses, held answers and prepared replies are likewise arranged before the
 * tap that meets them.
 */
import { readFileSync } from 'node:fs'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import {
  backTo,
  bodies,
  bodyOf,
  face,
  fill,
  input,
  pickByTaps,
  rows,
  sheet,
  tapInSheet,
  tapTo,
} from '../../support/steps'

const FORM = 'pages/carProcurement/index'
const ORDERS = 'pages/purcOrderList/index'
/**
 * The default licence photo is read as this VIN, so its appearance in the form tells that the
 * reading has come back.
 */
const VIN = 'LMC3A8B26N018329X'
const WITH_TERMS = '二手车收购合同（含补充条款）'
/**
 * Every order lists its photo groups in this sequence, the empty ones included. The comparison
 * goes by position, so the sequence matters here too.
 */
const GROUPS = '101 102 103 104 105 106 107 108 109 110 111 112 138 139 142 143 144 145 146 149 INT OUT'.split(' ')

/**
 * Puts the same image bytes under a chosen name, so that the name decides the reading: "blurred"
 * can't be read, while a VIN as the name comes back as that VIN.
 */
const named = (name: string) => ({ name: `${name}.webp`, mimeType: 'image/webp', buffer: readFileSync(photo(1)) })
/**
 * Gives each key of the list an empty string. Line breaks count as separators, but a blank at
 * either end of the list would add an empty key.
 */
const blank = (keys: string) => Object.fromEntries(keys.split(/\s+/).map((key) => [key, '']))
const submit = (app: App) => app.button('123提交').click()

/**
 * Returns once the picture is shown, which may be before it has been read. A caller that needs the
 * reading has to wait for a field as well.
 */
async function upload(app: App, label: string, file: Parameters<typeof pickFiles>[1] = photo(1)) {
  await pickFiles(face(app, label), file)
  await expect(app.row(label).locator('img')).toBeVisible()
}

// Beneath the mask of a read, which a finger would have to wait for.
const tapLicence = (app: App, name: string) => app.row('行驶证').getByLabel(name).dispatchEvent('click')

/**
 * The old photo goes before the new one is added, even while its reading is still running. Nothing
 * here waits for the new reading, so a test can step in between.
 */
async function replaceLicence(app: App, name: string) {
  await tapLicence(app, '删除')
  // The wait starts before the tap that opens the chooser; started afterwards, it could miss the
  // event.
  const chooser = app.page.waitForEvent('filechooser')
  await tapLicence(app, '添加图片')
  await (await chooser).setFiles(named(name))
}

/**
 * Expects the form on screen and leaves it there, with the price, mileage, licence, model and
 * colour filled in.
 */
async function fillCar(app: App) {
  await fill(app, { '采购合同价(元)': '119500.5', '表显里程(万公里)': '3.82' })
  await upload(app, '行驶证')
  await expect(input(app, 'VIN码')).toHaveValue(VIN)
  await tapTo(app, face(app, '品牌车型'), 'pages/vehicle/index')
  await app.button('沐川').click()
  await app.button('沐川E5').click()
  // Several versions can match the pattern, and a click on more than one match would be an error,
  // hence the first.
  await tapTo(app, app.button(/1\.5T 自动旗舰型/).first(), FORM)
  await face(app, '车辆颜色').click()
  await app.button('冰川白').click()
  // Later pickers are found by the same sheet locator, so this one has to be gone before the next
  // opens.
  await expect(sheet(app)).toHaveCount(0)
}

/**
 * The type is picked first because the private seller and the company keep separate values. Text
 * entered before the switch would stay with the private seller.
 */
async function fillCompany(app: App) {
  await pickByTaps(app, '类型', '公司')
  await fill(app, {
    售车人名称: '望舟汽贸有限公司',
    售车人证件号码: '91990101MA2K7W3X5R',
    售车人联系电话: '051266881234',
    联系地址: '望舟路18号',
  })
}

test('a purchase from a private seller is read from photos and ordered once', async ({ app }) => {
  test.slow()
  await app.start('', 'admin~fourthBody')
  await tapTo(app, '订单代录', FORM)
  // Both lists start before the first tap, so they also prove that the refused attempts below sent
  // nothing.
  const [orders, templates] = [app.sent('/agentApply'), app.sent('/contractTmpl/listQuery')]
  await submit(app)
  await expect(app.toast).toHaveText('请选择交易主体')
  // Templates depend on the price. Without one the tap ends in a toast, and the later count of
  // three template requests leaves no room for one from here.
  await face(app, '电子合同').click()
  await expect(app.toast).toHaveText('请输入采购开票价')

  await tapTo(app, face(app, '车商名称'), 'pages/carMerList/index')
  await expect(rows(app)).toHaveCount(130)
  await app.screen.getByRole('searchbox').fill('远元')
  await tapTo(app, '远元二手车经纪', FORM)
  await pickByTaps(app, '交易主体', '澜舟二手车经纪有限公司')
  await fillCar(app)
  await expect(app.row('燃料类型')).toContainText('柴油汽油')
  // Typed in small letters and expected in the order as MC15T-9, so the form has to capitalise it.
  await input(app, '发动机号').fill('mc15t-9')
  await tapTo(app, face(app, '机动车登记证'), 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(2), photo(3))
  await expect(app.screen.locator('.tile img')).toHaveCount(2)
  await backTo(app, FORM)
  // The certificate's number is awaited on the form, after the return from the photo page.
  await expect(input(app, '机动车登记证编号')).toHaveValue('990012345678')
  await tapTo(app, face(app, '对外照片'), 'pages/common/imageList')
  await expect(app.screen).not.toContainText('车辆视频')
  await pickFiles(app.button('添加图片'), photo(2))
  await expect(app.screen.locator('.photos img')).toHaveCount(1)
  await backTo(app, FORM)

  // The names, ID numbers and validity dates in the expected order are typed nowhere in this test,
  // so they have to come from these readings.
  for (const side of ['售车人身份证人像面', '收款人身份证人像面', '收款人身份证国徽面']) await upload(app, side)
  await pickFiles(app.button('扫描识别'), photo(4))
  await expect(input(app, '银行卡开户行')).toHaveValue('中国工商银行')
  await fill(app, { 售车人联系电话: '13900006171', 联系地址: '望舟路18号', 银行卡绑定手机号: '13900006172' })
  // By now the contract is what is still missing, so the toast has to name it.
  await submit(app)
  await expect(app.toast).toHaveText('请选择电子合同')

  await pickByTaps(app, '电子合同', WITH_TERMS)
  await tapTo(app, face(app, '电子合同补充字段'), 'pages/fromH5/index')
  await input(app, '交车地点').fill('城东店')
  await tapTo(app, '提交', FORM)
  // A switch to the template without extra terms and back must not cost the user the terms already
  // entered.
  await pickByTaps(app, '电子合同', '二手车收购合同')
  await expect(app.row('电子合同补充字段')).toContainText('已输入')
  await pickByTaps(app, '电子合同', WITH_TERMS)
  await expect(app.row('电子合同补充字段')).toContainText('已输入')
  // These four values go both into the question for templates and into the order. The price stays
  // the text that was typed.
  const terms = { purcTyp: '02', purcPrice: '119500.5', ownerAccProperty: 'PUBLIC', tradeBodyId: '12' }
  // The contract was picked three times, and each pick asked for the list anew with the same price
  // and trading body.
  expect(bodies(templates)).toEqual(Array(3).fill({ contractBusiType: '03', ...terms }))

  const card = input(app, '收款银行卡号(一类卡)')
  await card.fill('9999999999999999')
  // A wrong card number is found on submitting: it is emptied from the field and no order goes
  // out.
  await submit(app)
  await expect(app.toast).toHaveText('银行卡号不正确')
  await expect(card).toHaveValue('')
  expect(orders).toEqual([])
  // Scanning again brings back a known bank name, which the lost lookup below must leave alone.
  await pickFiles(app.button('扫描识别'), photo(4))
  await expect(input(app, '银行卡开户行')).toHaveValue('中国工商银行')
  await card.fill('6299990012345678904')
  // Leaving the field looks up the bank by the card number. The loss has to be arranged before the
  // blur that sends the lookup.
  await app.lose('/cardBin')
  await card.blur()
  await expect(app.toast).toContainText('网络')
  await expect(input(app, '银行卡开户行')).toHaveValue('中国工商银行')
  // Going in and out without an edit is enough to ask again after a failed lookup, and this time
  // the bank's name is replaced.
  await card.focus()
  await card.blur()
  await expect(input(app, '银行卡开户行')).toHaveValue('中国建设银行')
  // A name typed after the lookup has the last word: the order carries this one.
  await input(app, '银行卡开户行').fill('澜江银行')

  // The button's place is measured while it is still there. The fourth tap goes to bare
  // coordinates, so it hits whatever lies there after the submission.
  const { x, y } = (await app.button('123提交').boundingBox())!
  await app.button('123提交').click({ clickCount: 3 })
  await expect(app.toast).toHaveText('提交成功，请前往订单管理中查看')
  await app.page.mouse.click(x + 100, y + 20)
  await app.isOn(ORDERS)
  // An array with one pattern also demands exactly one matching row, so a doubled order would show
  // here.
  await expect(rows(app).filter({ hasText: VIN })).toHaveText([/车商名称：远元二手车经纪/])
  // Going back from the orders leads past the form, which would otherwise still hold a purchase
  // already ordered.
  await backTo(app, 'pages/work/index')

  // How many pictures each filled group holds. Group 108 is expected with two paths, while 101,
  // which isn't named here, gets an empty list.
  const photos: Record<string, number> = { 108: 2, 138: 1, 139: 1, 142: 1, 143: 1, OUT: 1 }
  expect(bodies(orders)).toEqual([
    {
      ...terms,
      carMercNo: 'CS1120',
      carMercNm: '远元二手车经纪',
      busLicNo: '91990101MA5C11207D',
      applyNm: '何静姝',
      mobileNo: '13700001120',
      otherPurcFee: '',
      vinNo: VIN,
      carBrandModel: '沐川牌MC7150',
      carNo: '浙A6K218',
      carVehicleType: '小型轿车',
      registrationNo: '990012345678',
      carBrand: expect.stringContaining('1.5T 自动旗舰型'),
      carModelId: expect.anything(),
      appeColor: '15',
      mileage: '3.82',
      firstLicDt: '2021-06-18',
      carProp: '非营运',
      truckFlg: '0',
      fuelTyp: '01',
      engineNo: 'MC15T-9',
      templateCode: 'PURC_WITH_TERMS',
      contractFormParms: expect.objectContaining({ handOverPlace: '城东店' }),
      ordCnlQryVos: [],
      qeltFileDtoList: GROUPS.map((fileType) => ({
        fileType,
        filePathList: Array(photos[fileType] ?? 0).fill(expect.stringMatching(/^uploads\//)),
      })),
      signSaleVo: {
        ...blank(`sellerCompCode legalSignFlg legalNm legalIdCard legalPhone ownerNm ownerIdCard selectBankProCity
          settleAccountProvince settleAccountCity sellerRecBrBank sellerRecBrBankNo selectSubbranchBank sellerCarNo
          carConditionDamageAmt carAccidentDamageAmt carConditionInfos`),
        sellerTyp: '01',
        sellerName: '陆星野',
        sellerIdCrad: '990101199003074517',
        sellerTel: '13900006171',
        sellerAddress: '望舟路18号',
        ownerFlg: 'Y',
        sellerRecAcctType: '01',
        sellerRecName: '陆星野',
        sellerRecIdCardNo: '990101199003074517',
        sellerRecIdCardStDate: '2018-06-12',
        sellerRecIdCardEdDate: '2038-06-12',
        sellerRecAcct: '6299990012345678904',
        sellerRecBank: '澜江银行',
        sellerRecPhone: '13900006172',
      },
    },
  ])
})

test('a company’s purchase outlasts a lost connection and a refusal, and takes no former branch along', async ({
  app,
}) => {
  test.slow()
  // This test never picks a 交易主体, yet the order is expected with tradeBodyId 11; the user of the
  // first test had to choose.
  await app.start(FORM, 'admin~secondBody')
  const orders = app.sent('/agentApply')
  await fillCar(app)
  await fill(app, { 售车人证件号码: '99010119900307451' })
  // The form's own X key completes the seventeen digits, while the payee's number ends in a typed
  // small x. Both must end in a capital X.
  await app.button('X').click()
  await fill(app, { 收款人身份证号: '99010119900307451x' })
  for (const label of ['售车人证件号码', '收款人身份证号']) {
    await expect(input(app, label)).toHaveValue('99010119900307451X')
  }
  // These belong to the private seller. They should come back when the type returns to 个人, and
  // stay out of the company's order.
  await fill(app, { 售车人证件号码: '990101199003074517', 收款人姓名: '陆星野' })
  await pickByTaps(app, '电子合同', WITH_TERMS)
  await tapTo(app, face(app, '电子合同补充字段'), 'pages/fromH5/index')
  await input(app, '交车地点').fill('城东店')
  await tapTo(app, '提交', FORM)
  await pickByTaps(app, '电子合同', '二手车收购合同')

  await fillCompany(app)
  // A company sees no contract row, but the template and terms chosen before still travel in its
  // order.
  await expect(app.row('电子合同')).toHaveCount(0)
  await pickByTaps(app, '开户银行', '澜江银行')
  await pickByTaps(app, '开户行城市', '苏州市')
  await tapTo(app, face(app, '开户银行支行'), 'pages/openingBank/index')
  await tapTo(app, '澜江银行苏州市城东支行', FORM)
  await app.lose('/agentApply')
  await submit(app)
  await expect(app.toast).toContainText('网络')
  // A lost request is recorded too, so the first attempt shows that the branch number was sent
  // while its city was still chosen.
  expect(bodyOf(orders[0]).signSaleVo).toMatchObject({ sellerRecBrBankNo: '901100210002' })

  // The branch has to fall away with its city even when nothing can be asked. Otherwise the number
  // of a branch in 苏州市 would go out with 无锡市.
  await app.page.context().setOffline(true)
  await pickByTaps(app, '开户行城市', '无锡市')
  await expect(app.row('开户银行支行')).toContainText('请选择')
  await app.page.context().setOffline(false)
  // Neither code means success here, not even 200. Each message contains its code, so the second
  // toast can't be mistaken for the first.
  for (const code of [500, 200]) {
    await app.reply('/agentApply', { code, msg: `额度不足${code}` })
    await submit(app)
    await expect(app.toast).toHaveText(`额度不足${code}`)
  }

  // A round trip through the private seller shows that both sets of values survive the switch.
  await pickByTaps(app, '类型', '个人')
  await expect(input(app, '售车人证件号码')).toHaveValue('990101199003074517')
  await expect(input(app, '收款人姓名')).toHaveValue('陆星野')
  await pickByTaps(app, '类型', '公司')
  await submit(app)
  await app.isOn(ORDERS)

  // Four attempts were made: one lost, two refused, one accepted. The middle two are skipped.
  const [first, , , last] = bodies(orders)
  // Putting the last seller part into the first order takes that part out of the comparison;
  // everything else must be unchanged by the failures.
  expect(last).toEqual({ ...first, signSaleVo: last.signSaleVo })
  expect(last).toMatchObject({ tradeBodyId: '11', templateCode: 'PURC_PLAIN' })
  expect(last.contractFormParms).toMatchObject({ handOverPlace: '城东店' })
  // No dealer was chosen in this test, so the key is left out rather than sent empty.
  expect(last).not.toHaveProperty('carMercNo')
  // The licence is the one photo uploaded here, and it belongs to group 142.
  expect(last.qeltFileDtoList[GROUPS.indexOf('142')].filePathList).toHaveLength(1)
  // The former branch is sent as empty strings, and so is the private seller's ID number, although
  // it was typed. The account name is the company's, not 陆星野.
  expect(last.signSaleVo).toMatchObject({
    ...blank('sellerIdCrad sellerRecBrBank sellerRecBrBankNo'),
    sellerTyp: '02',
    sellerCompCode: '91990101MA2K7W3X5R',
    legalSignFlg: 'N',
    sellerRecAcctType: '05',
    sellerRecName: '望舟汽贸有限公司',
    sellerRecBank: '澜江银行',
    selectBankProCity: '江苏省--无锡市',
    settleAccountProvince: '江苏省',
    settleAccountCity: '无锡市',
  })
})

// The three picks bring the seller's, the legal person's and the owner's number fields on screen
// together.
test('a company’s numbers are kept without the blanks of copied ones', async ({ app }) => {
  await app.start(FORM)
  await pickByTaps(app, '类型', '公司')
  await pickByTaps(app, '是否使用法人签约', '是')
  await pickByTaps(app, '售车人是否为车主', '否')
  for (const label of ['售车人证件号码', '法人证件号', '车主证件号']) {
    // Twenty characters go in and eighteen stay. Cutting to eighteen before the blanks are dropped
    // would lose the final 1X.
    await input(app, label).fill('990101 19900307 451X')
    await expect(input(app, label)).toHaveValue('99010119900307451X')
  }
})

for (const [row, endpoint] of [
  ['交易主体', '/compTradingBody/pc/listQuery'],
  ['电子合同', '/contractTmpl/listQuery'],
] as const)
  test(`a private purchase waits for its ${row}, whose list is asked for again`, async ({ app }) => {
    // The failure is in place before the form opens, so that a list asked for at the start fails
    // as well.
    await app.page.route(`**${endpoint}`, (route) => route.fulfill({ status: 502, body: 'Bad Gateway' }))
    await app.start(`${FORM}?type=02`, 'admin~secondBody')
    const orders = app.sent('/agentApply')
    await fillCar(app)
    await fill(app, { 售车人名称: '陆星野', 售车人联系电话: '13900006171', 联系地址: '望舟路18号' })
    await fill(app, { 售车人证件号码: '990101199003074517' })
    // Everything but the row under test has been entered, and the toast has to name that row.
    await submit(app)
    await expect(app.toast).toHaveText(`请选择${row}`)
    await face(app, row).click()
    const retry = sheet(app).getByRole('button', { name: '重试' })
    await expect(retry).toBeVisible()
    expect(orders).toEqual([])

    await app.page.unroute(`**${endpoint}`)
    await retry.click()
    await expect(retry).toHaveCount(0)
    // The sheet is closed without a choice. Where the trading bodies had failed, the loaded list
    // alone must supply tradeBodyId 11.
    await tapInSheet(app, '取消')
    await pickByTaps(app, '电子合同', '二手车收购合同')
    await submit(app)
    await app.isOn(ORDERS)
    // The array's length counts too: the attempt made without the list sent no order.
    expect(bodies(orders)).toMatchObject([{ tradeBodyId: '11', templateCode: 'PURC_PLAIN' }])
  })

test('a purchase whose answer was lost is not ordered again, and the user tells it from an older one', async ({
  app,
}) => {
  await app.start(FORM, 'admin~secondBody')
  const orders = app.sent('/agentApply')
  await fillCar(app)
  await fillCompany(app)
  // An earlier order for the same car. The VIN alone can't tell it from the one just sent, which
  // is why the user is asked.
  const older = { code: '000000', data: { queryRespVoPage: { content: [{ carOrderNo: 'OD1', vinNo: VIN }] } } }
  // This request is lost on its way, whereas loseAnswer below lets the order through and drops the
  // reply.
  await app.lose('/agentApply')
  await submit(app)
  await expect(app.toast).toContainText('网络')

  await app.reply('/ordlistQuery', older)
  await app.loseAnswer('/agentApply')
  const lost = app.page.waitForEvent('requestfailed')
  await submit(app)
  // The user rejects the older order as theirs, so the form sends the purchase again.
  await app.answer('不是，重新提交')
  await lost
  // The button has to finish loading before the next tap can count as a new attempt.
  await expect(app.button('123提交').locator('.van-loading')).toHaveCount(0)
  await submit(app)
  await expect(app.dialog).toContainText(VIN)
  await app.answer('是')
  await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
  await app.isOn(ORDERS)
  await expect(rows(app).filter({ hasText: VIN })).toHaveCount(1)
  // Two requests for three submissions: the last one found the order and sent nothing.
  expect(orders).toHaveLength(2)
})

test('a licence that can’t be read leaves what was typed, and a replaced one fills nothing', async ({ app }) => {
  await app.start(FORM)
  const replace = (name: string) => replaceLicence(app, name)
  // Small letters and the trailing blank are tidied to LMC3A, which the failed reading must then
  // leave alone.
  await input(app, 'VIN码').fill('lmc3a ')
  await upload(app, '行驶证', named('blurred'))
  await expect(app.toast).toHaveText('图片不清晰，请重新拍摄')
  await expect(input(app, 'VIN码')).toHaveValue('LMC3A')

  const release = await app.hold('/vehicleLicense')
  const asked = app.page.waitForRequest('**/vehicleLicense')
  await replace('LMC3A8B26N0000001')
  // The first reading has to be under way before its photo is replaced, or there would be no late
  // answer to ignore.
  await asked
  await replace('LMC3A8B26N0000002')
  await expect(input(app, 'VIN码')).toHaveValue('LMC3A8B26N0000002')
  // The released answer belongs to a photo that is gone, so it must not put 0000001 in place of
  // 0000002.
  await release()
  await expect(input(app, 'VIN码')).toHaveValue('LMC3A8B26N0000002')

  // Unlike other readings it counts whatever the code of its answer.
  await app.reply('/vehicleLicense', { code: 200, data: { vinNo: VIN } })
  // The file is named after another VIN, so the value in the field proves that the prepared answer
  // was used.
  await replace('LMC3A8B26N0000003')
  await expect(input(app, 'VIN码')).toHaveValue(VIN)
})

test('what a licence has told stays when its photo goes, or gives way to one that can’t be read', async ({ app }) => {
  await app.start(FORM)
  const [vin, plate] = [input(app, 'VIN码'), input(app, '车牌号码')]
  await upload(app, '行驶证', named(VIN))
  await expect(vin).toHaveValue(VIN)
  // A plate entered by hand, which neither the failed reading nor the deletion may undo.
  await plate.fill('浙A6K219')
  await replaceLicence(app, 'blurred')
  await expect(app.toast).toHaveText('图片不清晰，请重新拍摄')
  await tapLicence(app, '删除')
  await expect(app.row('行驶证').getByLabel('添加图片')).toBeVisible()
  await expect(vin).toHaveValue(VIN)
  await expect(plate).toHaveValue('浙A6K219')
})

test('a certificate is read once a visit', async ({ app }) => {
  await app.start(FORM)
  const [number, readings] = [input(app, '机动车登记证编号'), app.sent('/vehicleRegistration')]
  // One trip to the photo page and back. The change has to leave at least one picture, or the wait
  // would not end.
  async function edit(change: () => Promise<unknown>) {
    await tapTo(app, face(app, '机动车登记证'), 'pages/common/uploadImg')
    await change()
    await expect(app.screen.locator('.tile img')).not.toHaveCount(0)
    await backTo(app, FORM)
  }
  await edit(() => pickFiles(app.button('添加图片'), photo(1)))
  await expect(number).toHaveValue('990012345678')
  // The emptied field would reveal a second reading: a new photo on the next trip must neither
  // fill it nor send a request.
  await number.fill('')
  await edit(async () => {
    await app.button('删除').click()
    await pickFiles(app.button('添加图片'), photo(2))
  })
  await expect(number).toHaveValue('')
  expect(readings).toHaveLength(1)
})

test('the link decides the scheme’s rows and who may be paid', async ({ app }) => {
  await app.start(`${FORM}?type=02`)
  await expect(app.row('收款账户类型')).toContainText('委托车商收款')
  await expect(app.row('银行卡开户行')).toHaveCount(0)

  // The payee choices follow the link's type. With 03 the list holds exactly these three, in this
  // order, without the 委托车商收款 that type 02 starts with.
  await app.open(`${FORM}?type=03&defaultOwnerAccProperty=PRIVATE`)
  await expect(app.row('入库后户权性质')).toContainText('私户')
  await expect(app.row('实际采购价(元)')).toHaveCount(0)
  await face(app, '收款账户类型').click()
  await expect(sheet(app).locator('.van-picker-column__item')).toHaveText([
    '售车人本人收款',
    '委托他人收款',
    '线下收款',
  ])
})
