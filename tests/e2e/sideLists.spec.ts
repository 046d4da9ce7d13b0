import type { Route } from '@playwright/test'
import { COMMISSION } from '../../sample/payments/commissions'
import { BATCH } from '../../sample/payments/batchSeeds'
import { REFUND } from '../../sample/collections/refundSeeds'
import { childId, COLLECTION } from '../../sample/collections/seeds'
import { CLAIM } from '../../sample/fees/seeds'
import { PRESALE, RECEIPT } from '../../sample/presale/numbers'
import { dueNumber } from '../../sample/world/dues'
import { ENTRY as BOOKED } from '../../sample/world/journal'
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { pickCar, pickToPay } from '../support/errands'
import { addFiles, photo } from '../support/files'
import { face, fill, input, keyIn, lastOf, pick, sheet, success, tab, tapTo, turn } from '../support/steps'

const [ENTRY, INCOME, RECEIPT_FORM] = [
  'pages/accountMent/remeBrushstroke',
  'pages/appreciationIcome/icomeAdd',
  'pages/sellCollMent/addSelfColl',
]
const OUTBOUND = `pages/carMent/footer/inventSts?carId=${CAR.showpiece.carId}`
const PERSON = 'pages/accountOpen/person'
const payment = (name: string, ordNo: string) => `pages/paymentManagement/${name}?ordNo=${ordNo}`
const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
const fee = dueNumber('fee', 'out', CLAIM.monthlyPolish)
const { carOrderNo } = CAR.depositReceived
const receiptNo = (number: number) => `SKSA${carOrderNo.slice(2)}1-${number}`

/** Whoever asks there, and however often, gets this answer. */
const always = (app: App, endpoint: string, answer: Parameters<Route['fulfill']>[0]) =>
  app.page.route(
    ({ pathname }) => pathname.startsWith('/api/') && pathname.includes(endpoint),
    (route) => route.fulfill(answer),
  )
const REFUSED = { json: { code: 403 } }
const BROKEN = { status: 500, body: 'Bad Gateway' }

/** Gives the first answer of a record another form. */
const alter = (app: App, endpoint: string, change: object) =>
  app.page.route(
    ({ pathname }) => pathname.startsWith('/api/') && pathname.includes(endpoint),
    async (route) => {
      const answer = await (await route.fetch()).json()
      await route.fulfill({ json: { ...answer, data: { ...answer.data, ...change } } })
    },
  )

async function pickIncome(app: App, item = '过户服务费收入') {
  await tapTo(app, face(app, '费用项'), 'pages/procurementPayment/payCheck/selectFeeItem')
  await tapTo(app, item, INCOME)
  await pickCar(app, '310152', INCOME)
  await input(app, '收款金额(元)').fill('432.10')
}
async function enterExpense(app: App) {
  for (const [label, name] of Object.entries({ '收/支': '支出', 费用类型: '车辆费用', 费用项目: '检测费' }))
    await pick(app, label, name)
  await pick(app, '付款/收款方式', '现金')
  await pickCar(app, '310152', ENTRY)
  await input(app, '金额').fill('268.50')
}
async function enterPerson(app: App) {
  await fill(app, { 交易人姓名: '陆星野', 交易人身份证号: '990101199003074517', 交易人手机号: '13900001111' })
  await pick(app, '是否开通电子账户', '是')
  await fill(app, { 结算账号: '6288' })
}

interface Errand {
  open: string
  /** The answers to these are always the same. */
  lists: Record<string, Parameters<Route['fulfill']>[0]>
  fill?(app: App): Promise<unknown>
  button: string
  endpoint: string
  sent: Record<string, unknown>
}

const errands: Record<string, Errand> = {
  'a payment by hand, without its ways and the switch': {
    open: payment('payDispose', `${purchase}-2`),
    lists: { '/feeDownList': REFUSED, '/switchQry': REFUSED },
    async fill(app) {
      await pickToPay(app, '付款方式', '人工付款')
      await pickToPay(app, '款项类型', '进度款')
    },
    button: '付款提交',
    endpoint: '/updSingle',
    sent: { payMode: '05', paymentType: '08' },
  },
  'a payment by e-account, without the accounts': {
    open: payment('payDispose', `${COMMISSION.noBranch}-1`),
    lists: { '/account/allList': REFUSED },
    async fill(app) {
      await pickToPay(app, '付款方式', '电子账户支付')
      await pickToPay(app, '款项类型', '其他')
    },
    button: '付款提交',
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06', accId: '' },
  },
  'a payment, without the company’s modes': {
    open: payment('payDispose', `${purchase}-2`),
    lists: { '/payConfigQuery': REFUSED, '/switchQry': BROKEN },
    async fill(app) {
      await pickToPay(app, '付款方式', '人工付款')
      await pickToPay(app, '人工付款方式', '微信')
      await pickToPay(app, '款项类型', '进度款')
    },
    button: '付款提交',
    endpoint: '/updSingle',
    sent: { payMode: '05', offlinePayforType: '282' },
  },
  'a car’s fee by e-account, without the payers': {
    open: payment('payDispose', `${fee}-1`),
    lists: { '/trader/listQuery': REFUSED, '/payWarn': { json: success({}) } },
    fill: (app) => pickToPay(app, '付款方式', '电子账户支付'),
    button: '付款提交',
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06' },
  },
  'a batch by e-account, without the payers': {
    open: payment('mergepay', BATCH.open),
    lists: { '/trader/listQuery': REFUSED, '/payWarn': { json: success({}) } },
    async fill(app) {
      await pick(app, '付款方式', '电子账户支付')
      await pick(app, '款项类型', '其他')
    },
    button: '付款提交',
    endpoint: '/payUpdateInfo',
    sent: { payMode: '06' },
  },
  'a launched payment by hand, without its ways': {
    open: payment('launchPay', dueNumber('purchase', 'out', CAR.unpaid.carOrderNo)),
    lists: { '/feeDownList': REFUSED, '/account/allList': { json: success(null) } },
    async fill(app) {
      await pick(app, '收款人', '贺松年 澜江银行(8903)')
      await pick(app, '付款方式', '人工付款')
      await pick(app, '款项类型', '定金')
    },
    button: '确定',
    endpoint: '/updSingle',
    sent: { payMode: '05', paymentType: '01' },
  },
  'a new receipt, without any of its lists': {
    open: `${RECEIPT_FORM}?type=add&carOrderNo=${CAR.soldWithTradeIn.carOrderNo}`,
    lists: { '/feeDownList': REFUSED, '/sell_pay_type': { json: success([]) }, '/account/allList': REFUSED },
    async fill(app) {
      await input(app, '收款金额').fill('500')
      await turn(app, app.row('到账时间').locator('.face'))
    },
    button: '确定',
    endpoint: '/vorn/rece',
    sent: { receAmount: '500' },
  },
  'an arrival, without the accounts': {
    open: `pages/collectionMent/collDetail/index?id=${COLLECTION.open}`,
    lists: { '/account/allList': REFUSED, '/feeDownList': REFUSED },
    async fill(app) {
      await tab(app, '线下收款').click()
      await addFiles(app, app.button(/添加图片/), photo(1))
    },
    button: '提交收款信息',
    endpoint: '/stdreceDetails',
    sent: { payType: '01', accNo: '' },
  },
  'a manual pay-out, without the accounts': {
    open: `pages/collectionMent/collRefund/dealPayment?ordNo=${dueNumber('refund', 'out', REFUND.toPay)}`,
    lists: { '/account/allList': REFUSED, '/feeDownList': REFUSED },
    fill: (app) => addFiles(app, app.button(/添加图片/), photo(1)),
    button: '提交付款信息',
    endpoint: '/payCnlDetail',
    sent: { payMode: '05', accNo: '' },
  },
  'the income of a car whose bodies are refused': {
    open: INCOME,
    lists: { '/costAttributionList': REFUSED },
    async fill(app) {
      await pickIncome(app)
      await pick(app, '收款方式', '现金')
      await expect(face(app, '收款方')).toHaveText('随关联车辆')
    },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAttribute: '11' },
  },
  'the income of a car that has no bodies': {
    open: INCOME,
    lists: { '/costAttributionList': { json: success([]) }, '/feeDownList': { json: success(null) } },
    fill: (app) => pickIncome(app),
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAttribute: '11', incomeModId: '' },
  },
  'the expense of a car whose bodies are refused': {
    open: ENTRY,
    lists: { '/costAttributionList': REFUSED },
    async fill(app) {
      await enterExpense(app)
      await pick(app, '账户名称', '门店现金')
    },
    button: '确定',
    endpoint: '/accountMakeNote',
    sent: { feeAttribute: 11, feeAmt: '268.50' },
  },
  'the income of an item whose form is refused without a code': {
    open: INCOME,
    lists: { '/formInfo': BROKEN },
    async fill(app) {
      await pickIncome(app, '保险返点')
      await face(app, '明细').click()
      await expect(face(app, '明细')).toHaveText('无需确认')
    },
    button: '提交',
    endpoint: '/addIncome/commint',
    sent: { feeNm: '保险返点', feeDetailForm: '' },
  },
  'a car that leaves, where its form is refused': {
    open: OUTBOUND,
    lists: { '/getFormId': BROKEN },
    fill: (app) => pick(app, '库存状态', '车辆出库'),
    button: '确定',
    endpoint: '/inventoryStsFlow',
    sent: { inventorySts: 'OUTBOUND' },
  },
  'a car that leaves, where its form can’t be read': {
    open: OUTBOUND,
    lists: { '/getFormId': { json: success({ formContent: '{' }) } },
    fill: (app) => pick(app, '库存状态', '车辆出库'),
    button: '确定',
    endpoint: '/inventoryStsFlow',
    sent: { inventorySts: 'OUTBOUND' },
  },
  'a trading person, without the banks': {
    open: PERSON,
    lists: { '/bankName/listQuery': REFUSED },
    fill: enterPerson,
    button: '确定',
    endpoint: '/tradePerson/mng/add',
    sent: { isOpenElec: 'Y', accountBnkNm: '', selectBankProCity: '', accountSubLbnkNm: '' },
  },
  'a trading person, without the cities of the bank': {
    open: PERSON,
    lists: { '/bankCityName/listQuery': REFUSED },
    async fill(app) {
      await enterPerson(app)
      await pick(app, '结算行开户行', '澜江银行')
    },
    button: '确定',
    endpoint: '/tradePerson/mng/add',
    sent: { accountBnkNm: '澜江银行', selectBankProCity: '', accountSubLbnkNm: '' },
  },
  'a trading body, without the branches of another city': {
    open: 'pages/accountOpen/index?tradeBodyId=14',
    lists: { '/brBank/listQuery': { json: success([]) } },
    async fill(app) {
      await pick(app, '结算账户类型', '对公')
      await pick(app, '开户行城市', '浙江省', '宁波市')
    },
    button: '确定',
    endpoint: '/settleAcctSubmit',
    sent: { accountCity: '宁波市', openAccBank: '' },
  },
  'a dealer’s registration, without the salesmen': {
    open: 'pages/dealerAuthCheck/auditOpinion?status=S&regAuthId=RZ26000202',
    lists: { '/salesList': REFUSED },
    button: '确定',
    endpoint: '/authAudit',
    sent: { status: 'S', tokerSalesman: '' },
  },
  'a customer, without the regions': {
    open: 'pages/interiorClient/updateClient?carUsrId=1&name=顾南舟',
    lists: { '/cityName/listQuery': REFUSED },
    button: '确定',
    endpoint: '/cust/data/edit',
    sent: { name: '顾南舟', proCity: '' },
  },
}

for (const [name, { open, lists, fill, button, endpoint, sent }] of Object.entries(errands)) {
  test(`${name}, goes out all the same`, async ({ app }) => {
    for (const [list, answer] of Object.entries(lists)) await always(app, list, answer)
    await app.start(open)
    await fill?.(app)
    const requests = app.sent(endpoint)
    await app.button(button).click()
    await lastOf(requests).toMatchObject(sent)
  })
}

test('a list that is lost is still demanded, and can be asked again', async ({ app }) => {
  await app.page.route('**/feeDownList', (route) => route.abort())
  await app.start(payment('payDispose', `${purchase}-2`))
  await pickToPay(app, '付款方式', '人工付款')
  await app.button('付款提交').click()
  await expect(app.row('人工付款方式')).toContainText('请选择人工付款方式')
  await face(app, '人工付款方式').click()
  await app.page.unroute('**/feeDownList')
  await app.button('重试').click()
  await expect(sheet(app)).toContainText('微信')
})

test('a row whose picker says that it is empty is not demanded', async ({ app }) => {
  await always(app, '/feeDownList', REFUSED)
  await alter(app, '/quickReceDetails', { offlinePayType: '' })
  await app.start(`pages/collectionMent/collDetail/index?id=${childId(COLLECTION.partlyPaid, 3)}`)
  await face(app, '人工收款类型').click()
  await expect(sheet(app)).toContainText('暂无可选项')
  await sheet(app).getByRole('button', { name: '取消' }).click()
  const requests = app.sent('/standardReceDetailConfirm')
  await app.button('确认收款已到账').click()
  await app.answer('收款已到账')
  await lastOf(requests).toMatchObject({ offlinePayType: '' })
  await app.page.unrouteAll({ behavior: 'ignoreErrors' })
})

interface Stored extends Omit<Errand, 'lists'> {
  /** The record's endpoint, and what its answer holds. */
  record: [endpoint: string, change: object]
}

const records: Record<string, Stored> = {
  'a receipt on an account that no list holds': {
    open: `${RECEIPT_FORM}?carOrderNo=${carOrderNo}&ordNo=${receiptNo(4)}`,
    record: ['/qryReceSubInfo', { accId: 99, receAmount: '20000.0000' }],
    button: '确定',
    endpoint: '/offlineConfirm',
    sent: { accId: 99 },
  },
  'an entry whose amount has four decimals': {
    open: `${ENTRY}?id=${BOOKED.withVoucher}&back=update`,
    record: ['/noteDetail', { feeAmt: '4380.0000' }],
    fill: (app) => input(app, '备注').fill('已核对'),
    button: '确定',
    endpoint: '/accountNoteUpdate',
    sent: { feeAmt: '4380.0000', remarks: '已核对' },
  },
  'an income of 0': {
    open: `${INCOME}?id=1`,
    record: ['/addIncome/detail', { feeAmt: 0 }],
    fill: (app) => pick(app, '收款方式', '现金'),
    button: '确认收入',
    endpoint: '/addIncome/verify',
    sent: { feeAmt: 0 },
  },
  'a pre-sale with an unusual VIN': {
    open: `pages/preSellAdd/preSellAdd?carBookOrdNo=${PRESALE.booked}`,
    record: ['/carBook/detailQry', { vinNo: 'LMC3A-8B26' }],
    async fill(app) {
      await app.button('编辑预售').click()
      await input(app, '备注').fill('周六看车')
    },
    button: '提交',
    endpoint: '/carBook/update',
    sent: { vinNo: 'LMC3A-8B26', remark: '周六看车' },
  },
  'a receipt of a pre-sale whose amount has four decimals': {
    open: `pages/preSellManager/preSellPayee/preSellPayee?ordNo=${RECEIPT.toCollect}&isNewOrd=Y`,
    record: ['/qryBookRecInfoDetail', { recAmount: '5000.0000' }],
    fill: (app) => input(app, '备注').fill('客户刷卡'),
    button: '提交',
    endpoint: '/carBookRecInfoUpt',
    sent: { recAmount: '5000.0000', remark: '客户刷卡' },
  },
  'a part of an entry without a time': {
    open: 'pages/accountMent/waterSplit/addChildWater?id=1001&feeAmt=30',
    record: ['/noteDetail', { bookRspVo: { id: 1001, feeTyp: 'PAY', catalogTyp: 'DAILY_FEE', feeAmt: 100 } }],
    fill: (app) => pick(app, '费用项', '办公用品'),
    button: '提交',
    endpoint: '/flowSplitReqParamConvert',
    sent: { feeAmt: 30 },
  },
}

for (const [name, { open, record, fill, button, endpoint, sent }] of Object.entries(records)) {
  test(`${name} can be worked on`, async ({ app }) => {
    await alter(app, ...record)
    await app.start(open)
    await fill?.(app)
    const requests = app.sent(endpoint)
    await app.button(button).click()
    await lastOf(requests).toMatchObject(sent)
    await app.page.unrouteAll({ behavior: 'ignoreErrors' })
  })
}

test('a designed form is sent without what it has no control for, and without what is locked', async ({ app }) => {
  const field = (tag: string, label: string, more?: object) => ({
    __vModel__: label,
    __config__: { tag: `el-${tag}`, label, showLabel: true, required: true },
    ...more,
  })
  const options = [{ label: '有', value: '1' }]
  const fields = [
    field('input', '去向'),
    field('cascader', '所在地'),
    field('rate', '车况'),
    field('select', '钥匙', { disabled: true, __slot__: { options } }),
  ]
  await always(app, '/getFormId', { json: success({ formContent: JSON.stringify({ fields }) }) })
  await app.start(`pages/fromH5/index?val=PURC_REMARK_PARM&update=true&carOrderNo=${CAR.showpiece.carOrderNo}`)
  const requests = app.sent('/ordParam/update')
  await app.button('提交').click()
  await expect(app.row('去向')).toContainText('请输入去向')
  await input(app, '去向').fill('二手车市场')
  await app.button('提交').click()
  await app.answer('确定')
  await lastOf(requests).toMatchObject({ ordRemarkFormParms: { 去向: '二手车市场' } })
})

test('a cost that the price form doesn’t show may change meanwhile', async ({ app }) => {
  const { carId } = CAR.showpiece
  await app.start(
    `pages/carMent/footer/priceSign?carId=${carId}&carOrderNo=${CAR.showpiece.carOrderNo}`,
    'admin~approval~formConfig',
  )
  await keyIn(app, face(app, '销售标价(万元)'), '9.5')
  await alter(app, '/priceMarkDetail', { inventMtFee: '1234.00' })
  const requests = app.sent('/priceMarkUpt/audit')
  await app.button('确定').click()
  await lastOf(requests).toMatchObject({ networkPrice: '9.5' })
})
