/*
 * Follows an income through its life: entered, submitted, confirmed, found again in the list and
 * deleted. The form's two ways of sending are checked by their bodies, 提交 through commint and 确认收入
 * through verify. A lost request and a lost answer look alike on screen, so some tests tap again
 * after a failure and check whether anything is sent twice. INCOME holds ids of stored records,
 * while showIncome answers with a record of the test's own where special fields are needed.
 */
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import {
  bodies,
  bodyOf,
  dropDown,
  face,
  input,
  OFFLINE,
  rows,
  search,
  success,
  tapAndRead,
  tapTo,
  total,
  turn,
} from '../../support/steps'
import { pickCar } from '../../support/errands'

const LIST = 'pages/appreciationIcome/appreciaList'
const FILTER = 'pages/appreciationIcome/queryPages'
const RECORD = 'pages/appreciationIcome/icomeAdd'
const DETAIL_FORM = 'pages/common/formRender'
const INCOME = { waitingWithForm: 1, unreadableForm: 4, unfinished: 5 }
/** Of `CAR.sold`. */
const VIN = '310152'

/**
 * carBrandAndVin is not among these: the first list request has it as an empty text, and the one
 * after 重置 lacks it.
 */
const NO_FILTER = {
  carIncomeList: [],
  statusList: [],
  feeAmtBegin: '',
  feeAmtEnd: '',
  carBrand: '',
  vinNo: '',
  startTime: '',
  endTime: '',
  pageNum: 1,
  pageSize: 10,
}

async function pick(app: App, label: '费用项分组' | '费用项', name: string) {
  const picker = label === '费用项' ? 'selectFeeItem' : 'selectFeeGroup'
  await tapTo(app, face(app, label), `pages/procurementPayment/payCheck/${picker}`)
  await tapTo(app, name, RECORD)
}

/** Whichever income is asked for, and however often. */
const showIncome = (app: App, data: object) =>
  app.page.route('**/addIncome/detail', (route) => route.fulfill({ json: { code: '000000', data } }))

/**
 * Expects an empty field first, so what was filled in for one item must not show up under another.
 * Submitting the form only returns to the record; the income itself is not sent yet.
 */
async function fillDetail(app: App, institution: string) {
  await tapTo(app, face(app, '明细'), DETAIL_FORM)
  await expect(input(app, '返点机构')).toHaveValue('')
  await input(app, '返点机构').fill(institution)
  await tapTo(app, '提交', RECORD)
}

test('an income is submitted with its detail form, which another item asks for again', async ({ app }) => {
  await app.start()
  await tapTo(app, '增值收入', LIST)
  await tapTo(app, '新增收入', RECORD)
  await expect(app.button('删除')).toHaveCount(0)
  const [submitted, forms] = [app.sent('/addIncome/commint'), app.sent('/formInfo')]
  await tapAndRead(app, '提交', '请选择费用项分组')
  await pick(app, '费用项分组', '收入返点')
  await pick(app, '费用项', '金融返点')
  await pickCar(app, VIN, RECORD)
  await tapAndRead(app, '提交', '请输入明细')
  await fillDetail(app, '岫山银行')
  await expect(app.row('明细')).toContainText('已确认')
  await tapTo(app, '提交', LIST)
  await expect(app.toast).toHaveText('新增成功')
  expect(bodies(forms)).toEqual([{ formId: '31' }])
  // Amount and payment method may stay empty at this stage. feeAttribute was not chosen by hand:
  // it is filled in once the car is picked. The ids differ in type: expenseGroupId is a number,
  // feeId a text.
  expect(bodies(submitted)).toEqual([
    {
      ...Object.fromEntries(['payAmount', 'feeItem', 'traderName', 'traderId', 'mtCompNm'].map((key) => [key, ''])),
      feeTyp: 'CAR_EXPENSES',
      expenseGroup: 'REVENUE_POINT',
      expenseGroupId: 6,
      expenseGroupName: '收入返点',
      feeId: '224',
      feeNm: '金融返点',
      catalogId: 1,
      formId: '31',
      feeDetailForm: expect.objectContaining({ institution: '岫山银行' }),
      carOrderNo: CAR.sold.carOrderNo,
      carBrand: expect.stringContaining('四驱尊享版'),
      feeAmt: '',
      feeAttribute: '11',
      incomeModId: '',
      dealTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      remarks: '',
      qeltFileDtoList: [],
    },
  ])

  await expect(rows(app).first()).toContainText(/待确认.*0152.*金融返点.*岫山银行/)
  await tapTo(app, rows(app).first(), RECORD)
  await pick(app, '费用项', '保险返点')
  await tapAndRead(app, '提交', '请输入明细')
  await fillDetail(app, '澜江保险')
  // Another group clears the item, which has to be chosen again before 提交 goes through.
  await pick(app, '费用项分组', '销售相关')
  await tapAndRead(app, '提交', '请选择费用项')
  await pick(app, '费用项', '过户服务费收入')
  await expect(app.row('明细')).toContainText('无需确认')
  await tapTo(app, '提交', LIST)
  // The id marks a change to the stored record. The new item has no form, so the answers just
  // typed for 保险返点 are dropped and both form fields go out as empty text.
  expect(bodyOf(submitted[1])).toMatchObject({ id: expect.anything(), feeId: '223', formId: '', feeDetailForm: '' })
})

test('确认收入 names each missing field, keeps everything on a failure, and books once', async ({ app }) => {
  await app.start(LIST)
  const data = { id: INCOME.unfinished, status: 'N', expenseGroupName: '销售相关', feeId: 223, feeNm: '过户服务费收入' }
  // feeAttribute comes after the spread of CAR.sold and so wins over any value there; being empty,
  // it lets the message about a missing 收款方 appear.
  await showIncome(app, { ...data, ...CAR.sold, carBrand: '砺远X7', feeAttribute: '' })
  await app.open(`${RECORD}?id=${INCOME.unfinished}`)
  await tapAndRead(app, '确认收入', '请输入收款金额')
  // Status N offers no 提交, while the record with status S in the voucher test does.
  await expect(app.button('提交')).toHaveCount(0)
  await input(app, '收款金额(元)').fill('654.32')
  await tapAndRead(app, '确认收入', '请选择收款方')
  await turn(app, face(app, '收款方'))
  await tapAndRead(app, '确认收入', '请选择收款方式')
  await turn(app, face(app, '收款方式'), '微信')
  await tapAndRead(app, '确认收入', '请输入收款时间')
  await turn(app, face(app, '收款时间'))

  await app.lose('/addIncome/verify')
  await tapAndRead(app, '确认收入', OFFLINE)
  // Logged from here on, so the lost attempt isn't counted and two quick taps must yield one body.
  const confirmed = app.sent('/addIncome/verify')
  await app.doubleTap(app.button('确认收入'))
  await app.isOn(LIST)
  await expect(app.toast).toHaveText('确认成功')
  expect(bodies(confirmed)).toMatchObject([{ ...data, feeAmt: '654.32', feeAttribute: '11', incomeModId: 293 }])
  await expect(rows(app).filter({ hasText: '¥654.32' })).toContainText('已确认')

  await app.open(`pages/accountMent/profitMode/detail?carOrderNo=${CAR.sold.carOrderNo}`)
  await app.screen.getByRole('tab', { name: /^收入/ }).click()
  await expect(rows(app).filter({ hasText: '654.32' })).toHaveCount(1)
})

for (const stored of [false, true]) {
  test(`a ${stored ? 'stored' : 'new'} income whose answer is lost is not booked again`, async ({ app }) => {
    await app.start(LIST)
    await app.open(stored ? `${RECORD}?id=${INCOME.waitingWithForm}` : RECORD)
    if (!stored) {
      await pick(app, '费用项', '过户服务费收入')
      await pickCar(app, VIN, RECORD)
    }
    await input(app, '收款金额(元)').fill('432.10')
    await turn(app, face(app, '收款方式'), '现金')
    const confirmed = app.sent('/addIncome/verify')
    // The booking takes effect and only the reply is lost, so the second tap has to find out that
    // it is already done.
    await app.loseAnswer('/addIncome/verify')
    await tapAndRead(app, '确认收入', OFFLINE)
    await app.button('确认收入').click()
    // Without an id the new income brings up a question first; the stored one goes straight to the
    // toast.
    if (!stored) await app.answer('是')
    await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
    await app.isOn(LIST)
    await expect(rows(app).filter({ hasText: '¥432.10' })).toHaveText([/已确认/])
    // The second tap must not send verify at all, however it learns of the earlier success.
    expect(confirmed).toHaveLength(1)
  })
}

test('an income that never arrived is sent again, though its like was booked on another car', async ({ app }) => {
  await app.start(RECORD)
  await pick(app, '费用项', '过户服务费收入')
  // The car's own body is none of them.
  await app.reply(`/costAttributionList/${CAR.sold.carOrderNo}`, success([{ bodyId: 99, bodyName: '望舟汽贸' }]))
  await pickCar(app, VIN, RECORD)
  // The only body offered is not the car's, so none is filled in and feeAttribute goes out empty.
  await expect(face(app, '收款方')).toHaveText('请选择')
  const submitted = app.sent('/addIncome/commint')
  await app.lose('/addIncome/commint')
  await tapAndRead(app, '提交', OFFLINE)
  expect(bodyOf(submitted[0]).feeAttribute).toBe('')
  // The income list answers with a single entry, of another car. Told apart by carOrderNo, it is
  // no proof of an earlier success, so the submission has to go out again.
  const content = [{ id: 99, carOrderNo: CAR.settling.carOrderNo }]
  await app.reply('/addIncomeList', { code: '000000', data: { content, totalElements: 1 } })
  await tapAndRead(app, '提交', '新增成功')
})

test('a stored income is sent again with its vouchers', async ({ app }) => {
  await app.start(LIST)
  const voucher = { filePath: 'income/slip.jpg', ossFilePathList: [] }
  // Vouchers are read as objects with a filePath but sent as plain paths: filePathVoList turns
  // into filePathList.
  const qeltFileRespVos = [{ fileType: '1041', filePathVoList: [voucher] }]
  const data = { ...CAR.sold, status: 'S', expenseGroupName: '销售相关', feeId: 223, feeNm: '过户', carBrand: '砺远X7' }
  await showIncome(app, { ...data, qeltFileRespVos })
  await app.open(`${RECORD}?id=${INCOME.waitingWithForm}`)
  const submitted = app.sent('/addIncome/commint')
  await tapTo(app, '提交', LIST)
  expect(bodyOf(submitted[0]).qeltFileDtoList).toEqual([{ fileType: '1041', filePathList: [voucher.filePath] }])
})

test('a detail form that doesn’t come or can’t be read isn’t needed until it does', async ({ app }) => {
  await app.start(RECORD)
  await pick(app, '费用项', '保险返点')
  await pickCar(app, VIN, RECORD)
  await app.lose('/formInfo')
  await face(app, '明细').click()
  await expect(app.toast).toHaveText(OFFLINE)
  // A form that didn't load can't be filled in, so the demand for it is lifted. The next tap loads
  // it, and leaving it unfilled brings the demand back.
  await expect(app.row('明细')).toContainText('无需确认')
  await tapTo(app, face(app, '明细'), DETAIL_FORM)
  await tapTo(app, '返回', RECORD)
  await tapAndRead(app, '提交', '请输入明细')

  await app.reply('/formInfo', { code: 500, msg: '表单已停用' })
  // This tap asks for the form anew, though it had come before, and the refusal lifts the demand
  // again. That holds for this item only: 金融返点 demands its own.
  await face(app, '明细').click()
  await expect(app.row('明细')).toContainText('无需确认')
  await pick(app, '费用项', '金融返点')
  await tapAndRead(app, '提交', '请输入明细')

  await app.open(`${RECORD}?id=${INCOME.unreadableForm}`)
  await face(app, '明细').click()
  await expect(app.row('明细')).toContainText('无需确认')
  await tapAndRead(app, '提交', '新增成功')
})

test('the list is narrowed, 重置 drops its search text too, and 删除 acts at once', async ({ app }) => {
  const [pages, items] = [app.sent('/addIncomeList'), app.sent('/query/feeList')]
  await app.start(LIST)
  const all = await total(app)
  await search(app, '沐川')
  await dropDown(app, '状态', '待确认')
  await tapTo(app, '筛选', FILTER)
  await app.row('收款费用项').getByText('保险返点').click()
  await app.row('状态').getByText('已确认').click()
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveText([/待确认.*保险返点.*¥936\.50｜ 澜江财产保险/, /已确认/])
  expect(bodies(items)).toEqual([{ feeTyp: 'INCOME', catalogTyp: 'CAR_FEE' }])
  // The two ways to filter add up: 待确认 from the drop-down gives S, and 已确认 from the filter page
  // adds Y. 225 is the id of 保险返点.
  expect([pages[0], pages.at(-1)].map(bodyOf)).toEqual([
    { ...NO_FILTER, carBrandAndVin: '' },
    { ...NO_FILTER, carBrandAndVin: '沐川', carIncomeList: [225], statusList: ['S', 'Y'] },
  ])

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  await expect(app.screen).toContainText(`共找到${all}个`)
  await expect(app.screen.getByRole('searchbox')).toHaveValue('')
  expect(bodyOf(pages.at(-1))).toEqual(NO_FILTER)

  const deleted = app.sent('/addIncome/delete')
  await tapTo(
    app,
    rows(app)
      .filter({ hasText: /待确认.*金融返点/ })
      .first(),
    RECORD,
  )
  // No question is answered in between: one tap deletes the record and returns to the list, whose
  // total drops by one.
  await tapTo(app, '删除', LIST)
  await expect(app.screen).toContainText(`共找到${all - 1}个`)
  expect(bodies(deleted)).toEqual([{ id: String(INCOME.waitingWithForm) }])
})

test('a user without the three permissions reads a record and finds no button', async ({ app }) => {
  const lacks = ['commint', 'verify', 'delete'].map((action) => `~feeManage:addIncome:${action}`).join('')
  await app.start(`${RECORD}?id=${INCOME.waitingWithForm}`, `admin${lacks}`)
  // Waits until the record is drawn; on a page still empty, the count of 0 below would pass at
  // once.
  await expect(app.row('费用项')).toContainText('金融返点')
  await expect(app.button(/^(提交|确认收入|删除)$/)).toHaveCount(0)
})
