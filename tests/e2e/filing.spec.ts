/*
 * Drives the expense claim screens from end to end: filling in a claim, drafts, payees, single fee
 * items and the car picker. Most tests walk the screens as a user would and then compare the
 * recorded request bodies with what was entered. The recorders are live lists that grow with each
 * matching request, so where a test creates one decides what it counts. Several tests lose a
 * request or only its answer, or hold an answer back, to check that nothing is filed, saved or
 * deleted twice and that late answers do no harm.
 */
import type { Locator } from '@playwright/test'
import { CLAIM } from '../../sample/fees/seeds'
import { CAR } from '../../sample/world/lot'
import { PAYEE, tradingBodies } from '../../sample/world/parties'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { addInvoice, claimScreen, fillItem, leadTo, startClaim, tapUntil } from '../support/errands'
import { addFiles, photo, pickFiles } from '../support/files'
import { backTo, bodies, exactRegion, face, input, OFFLINE, pick, rows, tapTo, told } from '../support/steps'

const [LIST, FORM, ITEM] = [claimScreen('list'), claimScreen('addFeeApply'), claimScreen('addChargeItem')]
const [CARS, PAYEES, PAYEE_FORM] = [claimScreen('selectCar'), claimScreen('collList'), claimScreen('addCollPerson')]
const BOX = 'pages/draftsPages/draftList'
const FILE = '/qelt/mng/feeApply'
/**
 * The first two trading bodies. The tests below rely on their being different parties, and expect
 * the first as the owner of a claim that starts with the showpiece car.
 */
const [BRANCH, BROKER] = [tradingBodies[0]!.name, tradingBodies[1]!.name]

const within = (part: Locator, name: string) => part.getByRole('button', { name, exact: true })
/**
 * Matches a stored path by folder and base name and leaves the extension open: uploaded('car-1')
 * accepts uploads/x/car-1.jpg, but not uploads/car-1.jpg, because a folder has to stand in
 * between.
 */
const uploaded = (name: string) => expect.stringMatching(new RegExp(`^uploads/.*/${name}\\.`))

async function addCar(app: App, car: { carOrderNo: string }) {
  await leadTo(app, app.button('添加车辆'), ITEM)
  await fillItem(app, '检测费', '100', car)
  await tapTo(app, '确定', FORM)
}

/**
 * Starts on the claim list and ends in the form, filled from whichever draft is on top.
 */
async function useFirstDraft(app: App) {
  await tapTo(app, '草稿箱', BOX)
  await leadTo(app, within(rows(app).first(), '使用'), FORM)
}

test('two cars and three items are filed once, past the duplicate warning', async ({ app }) => {
  await app.start()
  // Created before the claim is started, so that the fee list queries compared at the end are
  // complete from the first one on.
  const [warnings, filed, fees] = [app.sent('/feeItemApplyWarn'), app.sent(FILE), app.sent('/query/feeList')]
  await tapTo(app, '费用管理', LIST)
  await startClaim(app, '月结')

  await tapTo(app, '添加车辆', ITEM)
  // Confirming the empty item brings up the first demand, the car.
  await app.button('确定').click()
  await told(app, '关联车辆不能为空')
  await tapTo(app, app.row('费用项分组'), claimScreen('selectFeeGroup'))
  await tapTo(app, '车辆整备', ITEM)
  await expect(app.row('整备单位')).toBeVisible()
  await fillItem(app, '钣金喷漆费', '0.70', CAR.showpiece)
  await addFiles(app, face(app, '费用项凭据'), photo(1))
  await addInvoice(app, 'invoice', ITEM)
  await tapTo(app, '确定', FORM)
  await expect(app.row('费用归属方')).toContainText(BRANCH)

  await leadTo(app, app.button('添加费用项'), ITEM)
  await app.row('关联车辆').click()
  await fillItem(app, '检测费', '0.10')
  await tapTo(app, '确定', FORM)
  // 0.70 + 0.10 is 0.7999999999999999 in floating point, so these two amounts show whether the sum
  // is rounded properly.
  await expect(exactRegion(app, '关联车辆1')).toContainText(/小计:\s*0\.80/)
  await expect(app.row('总计')).toHaveText('总计:0.80')

  await addCar(app, CAR.overdue)
  // The same invoice already hangs on the first item. It is refused for the claim as a whole too,
  // which is why feeInvoiceInfoVos is empty in the filed body.
  await addInvoice(app, 'invoice', FORM)
  await told(app, '请勿重复提交发票')
  await addFiles(app, face(app, '费用申请凭据'), photo(2))
  await input(app, '费用申请备注').fill('已垫付')

  await app.button('提交').click()
  // The s flag lets the dots run across line breaks, since the warning spreads over several lines.
  await expect(app.dialog).toContainText(new RegExp(`可能重复报销.*1\\. .*钣金喷漆费.*${CLAIM.twoCars}`, 's'))
  // Declining has to leave the form as it was, 0.80 + 100 = 100.80, and must not file anything.
  // The next submit asks for the warning again, so the second warning request belongs to the claim
  // that is really filed.
  await app.answer('我再看看')
  await expect(app.row('总计')).toHaveText('总计:100.80')
  expect(filed).toEqual([])
  await app.button('提交').click()
  // Two quick taps on the confirmation may file only one claim; the check that further is empty
  // depends on this.
  await app.doubleTap(within(app.dialog, '继续提交'))
  await app.isOn(LIST)
  await told(app, '新增成功')
  await expect(rows(app).first()).toContainText(/钣金喷漆费、检测费审核中.*车辆数量: 2费用数量: 3¥100.80/)

  const query = { feeTyp: 'PAY', catalogTyp: 'CAR_FEE', expenseGroup: '', groupSubType: '', isCompFeeConfig: 'Y' }
  // One fee query for each of the three items: the first carries the group that was picked by
  // hand, the other two were made without a group.
  expect(bodies(fees)).toEqual(['2', '', ''].map((expenseGroupId) => ({ ...query, expenseGroupId })))
  const paint = {
    carOrderNo: CAR.showpiece.carOrderNo,
    vinNo: 'LMC3A8B26N0183294',
    payeeId: 11,
    traderTyp: 'C',
    catalogTyp: 'CAR_FEE',
    expenseGroup: 'CAR_MAINTENCE',
    feeItem: '203',
    feeName: '钣金喷漆费',
    feeAmount: '0.70',
    qeltFileDtoList: [{ fileType: '1041', filePathList: [uploaded('car-1')] }],
    feeApplyInvoiceInfoVoList: [{ applyNo: 'FP00000006', invoiceCheckStatus: 'CHECK_SUCC', errCode: '' }],
  }
  const [body, ...further] = bodies(filed)
  expect(further).toEqual([])
  // The filed items must equal those of the second warning request, so what was checked for
  // duplicates is what is filed. Their content is then checked separately below.
  expect(body).toEqual({
    feeTyp: 'CAR_EXPENSES',
    settleType: 'MONTH_SETTLE',
    traderId: 11,
    traderName: BRANCH,
    recInfoId: PAYEE.usual,
    feeItem: '',
    mtCompNm: null,
    feeApplyInfoList: bodies(warnings)[1].feeApplyInfoList,
    feeInvoiceInfoVos: [],
    applyFileDtoList: [{ fileType: '1041', filePathList: [uploaded('car-2')] }],
    applyFileRespVos: [{ fileType: '1041', filePathVoList: [expect.anything()] }],
    applyRemarks: '已垫付',
  })
  // Extra keys are allowed here, but the arrays must have the same length: two cars, with two
  // items under the first and one under the second. The second car's item also carries the car
  // chosen before it in selectedCarList.
  expect(body.feeApplyInfoList).toMatchObject([
    { expenseGroup: 'PURC_RELATE', expFeeItemVos: [paint, { feeItem: '205', feeAmount: '0.10' }] },
    { carOrderNo: CAR.overdue.carOrderNo, expFeeItemVos: [{ selectedCarList: [CAR.showpiece.carOrderNo] }] },
  ])
})

test('a car of another trading party: each answer, and 不再提醒 for this form only', async ({ app }) => {
  // Locators are looked up anew at each use, so they can be made before the app starts and follow
  // the cars as they come and go.
  const [owner, cars] = [app.row('费用归属方'), app.screen.getByRole('region', { name: /^关联车辆/ })]
  // Opens an item and confirms it unchanged, which is enough to have its car compared with the
  // claim's owner again.
  async function editAgain(car: number) {
    await tapTo(app, cars.nth(car).getByRole('group'), ITEM)
    await tapTo(app, '确定', FORM)
  }
  await app.start(LIST)
  await startClaim(app)
  await addCar(app, CAR.showpiece)
  await addCar(app, CAR.depositReceived)
  await expect(app.dialog).toContainText(`交易方【${BROKER}】与费用归属方【${BRANCH}】不一致`)
  // Continuing keeps both the car and the old owner, so the mismatch remains and the next edit of
  // that car asks again.
  await app.answer('继续提交')
  await expect(cars).toHaveCount(2)
  await expect(owner).toContainText(BRANCH)

  await editAgain(1)
  await app.answer('修改归属方')
  await expect(owner).toContainText(BROKER)

  await addCar(app, CAR.brandNew)
  // The tick counts even though the car itself is turned down: the form still has two cars
  // afterwards.
  await app.dialog.getByRole('checkbox').click()
  await app.answer('取消选择')
  // The first car belongs to the former owner and no longer matches, yet confirming it passes
  // without a question, because the reminder was switched off.
  await editAgain(0)
  await expect(cars).toHaveCount(2)
  await expect(owner).toContainText(BROKER)
  // The second tap of a quick pair must not hit the car that moves up: two cars become one, not
  // none.
  await app.doubleTap(app.button('删除车辆').first())
  await expect(cars).toHaveCount(1)

  await app.button('返回').click()
  await app.answer('离开')
  await app.isOn(LIST)
  await useFirstDraft(app)
  await addCar(app, CAR.depositReceived)
  // A new form starts with the reminder on again, so the dialog is back and its box is empty.
  await expect(app.dialog.getByRole('checkbox')).not.toBeChecked()
  // The back key closes the question without dropping the car or changing the owner.
  await app.pressBack()
  await expect(cars).toHaveCount(2)
  await expect(owner).toContainText(BRANCH)
})

test('every way back asks; a draft is saved once, and is used up only when it stands in the form', async ({ app }) => {
  await app.start(LIST)
  const [saves, deletes] = [app.sent('/saveDraft'), app.sent('/draftDelete')]
  // The company's form settings make the item's remark compulsory; the refusal to confirm without
  // one below comes from this reply.
  await app.reply('/getFormConfig', {
    data: { formJson: '[{"name":"payApplyRemarks","isRequired":true},{"name":"feeName","isShow":false}]' },
  })
  await startClaim(app, '日常费用')
  await tapTo(app, '添加费用', ITEM)
  await expect(app.row('关联车辆')).toHaveCount(0)
  await fillItem(app, '差旅费', '12.5')
  await app.button('确定').click()
  await told(app, '费用项备注不能为空')
  await input(app, '费用项备注').fill('高铁')
  await tapTo(app, '确定', FORM)
  await tapTo(app, app.screen.getByText('周启航'), PAYEES)
  await leadTo(app, within(rows(app).filter({ hasText: '贺松年' }), '选择'), FORM)
  await addFiles(app, face(app, '费用申请凭据'), photo(3))
  await addInvoice(app, 'invoice', FORM)

  // The button on the screen and the phone's own back key must ask the same question, and
  // cancelling must keep the form open.
  for (const back of [() => app.button('返回').click(), () => app.pressBack()]) {
    await back()
    await expect(app.dialog).toContainText('已填写的信息将丢失')
    await app.answer('取消')
  }
  await app.lose('/saveDraft')
  await app.button('返回').click()
  await app.answer('保存草稿')
  await told(app, OFFLINE)
  await expect(app.row('总计')).toHaveText('总计:12.50')
  await app.button('返回').click()
  // Together with the lost attempt before it, this makes two save requests; a third would mean
  // that the double tap had saved twice.
  await app.doubleTap(within(app.dialog, '保存草稿'))
  await app.isOn(LIST)
  expect(bodies(saves).map(({ draftTyp }) => draftTyp)).toEqual(['09', '09'])

  await tapTo(app, '草稿箱', BOX)
  // The third pattern allows no 使 between the title and 删除, so it proves that this row offers no
  // 使用 button.
  await expect(rows(app)).toHaveText([/差旅费日常费用¥12.50/, /拖车物流费.*¥450.00/, /^费用申请差旅费[^使]*删除\s*$/])
  const use = within(rows(app).first(), '使用')
  await app.lose('/draftDetail')
  await tapUntil(use, app.toast.filter({ hasText: OFFLINE }))
  // Holds back the addresses of the draft's files, so that the form is left while the draft is
  // still being put into it. The draft must survive: three rows remain and no delete has been
  // sent.
  const release = await app.hold('/getOssPath')
  await leadTo(app, use, FORM)
  await backTo(app, BOX)
  await release()
  await expect(app.screen).toContainText('共计3条')
  expect(deletes).toEqual([])

  // New recorders, so that the address queries of the abandoned attempt are not counted.
  const [addresses, defaults] = [app.sent('/getOssPath'), app.sent('/defaultRec/query')]
  await leadTo(app, use, FORM)
  await expect(app.screen).toContainText('6299 **** **** ***8 903')
  await expect(app.row('费用申请凭据').locator('img')).toHaveAttribute('src', /car-3/)
  await expect(exactRegion(app, '费用申请发票')).toContainText('FP00000006')
  expect(bodies(addresses)).toEqual([{ filePath: uploaded('car-3') }, { filePath: uploaded('invoice') }])
  // Polled, because the delete goes out by itself and may come after the form has been filled.
  await expect.poll(() => bodies(deletes)).toEqual([{ id: 101 }])
  // The draft brings its own payee, so the default one must not be asked for.
  expect(defaults).toEqual([])
  await tapTo(app, '保存并返回', LIST)
  // The first save is the lost one and is skipped. The other two are the draft as first saved and
  // as saved again after being used; if they agree, items, files and payee have survived the round
  // trip.
  const [, first, second] = bodies(saves).map(({ jsonStr }) => JSON.parse(jsonStr))
  const { feeApplyInfoList, applyFileDtoList, collInfo } = first
  expect(second).toMatchObject({ feeApplyInfoList, applyFileDtoList, collInfo })
})

test('a draft is deleted after a question; one of another kind is handed to the opener', async ({ app }) => {
  await app.start(`${BOX}?draftTyp=09`)
  const deletes = app.sent('/draftDelete')
  await within(rows(app).last(), '删除').click()
  await app.answer('确定')
  await expect(app.screen).toContainText('共计1条')

  // The title holds a comma that the list does not show, hence the text without it below.
  await app.reply('/draftList', { data: { content: [{ id: 2, draftTitle: '沐川车行,待提交', jsonStr: '{}' }] } })
  await app.enter(`${BOX}?draftTyp=06`)
  await expect(rows(app)).toContainText('沐川车行待提交')
  // Using this draft leaves the draft list instead of opening the claim form, so the tap is
  // repeated until the title is gone from the screen.
  await tapUntil(app.button('使用'), app.screen.filter({ hasNotText: '沐川车行' }))
  await expect.poll(() => bodies(deletes)).toEqual([{ id: 1 }, { id: 2 }])
})

for (const next of ['提交', '保存并返回'])
  test(`a claim that never arrived is sent again; after a lost answer ${next} sends nothing`, async ({ app }) => {
    await app.start(LIST)
    const [filed, saves] = [app.sent(FILE), app.sent('/saveDraft')]
    await useFirstDraft(app)
    // Here the request itself is lost, so sending it again is right. Further down the claim
    // arrives and only its answer is lost, and a repeat would file it twice.
    await app.lose(FILE)
    await app.button('提交').click()
    await told(app, OFFLINE)

    await app.loseAnswer(FILE)
    // The wait is set up before the click, since a failure that came in between would otherwise be
    // missed.
    await Promise.all([app.page.waitForEvent('requestfailed'), app.button('提交').click()])
    await app.button(next).click()
    await expect(app.dialog).toContainText('450.00')
    await app.answer('是')
    await app.isOn(LIST)
    await told(app, '上次提交已生效')
    // Two filings: the lost one and the one whose answer was lost. The last tap adds neither a
    // filing nor a draft, whichever button it was.
    expect([filed.length, saves.length]).toEqual([2, 0])
    await expect(app.screen).toContainText('共找到34个')
  })

/**
 * The item is either the button for a new one or the row of an existing one, so the same steps
 * both add and correct.
 */
async function fileDaily(app: App, item: Locator, fee: string) {
  await tapTo(app, item, ITEM)
  await fillItem(app, fee, '50')
  await tapTo(app, '确定', FORM)
  await pick(app, '费用归属方', BRANCH)
  await app.button('提交').click()
}

for (const next of ['a further claim', 'a corrected item and remark'])
  test(`after a claim whose answer was lost, ${next} of the same sum is heard`, async ({ app }) => {
    await app.start(LIST)
    const filed = app.sent(FILE)
    await startClaim(app, '日常费用')
    await app.loseAnswer(FILE)
    await fileDaily(app, app.button('添加费用'), '差旅费')
    await told(app, OFFLINE)

    // Either a new claim is begun after leaving the form, or the same form is corrected. Both end
    // with another fee of 50 and must be told apart from the claim that may already have arrived.
    if (next === 'a further claim') {
      await app.button('返回').click()
      await app.answer('离开')
      await app.isOn(LIST)
      await startClaim(app, '日常费用')
    } else await input(app, '费用申请备注').fill('改为办公用品')
    const item = next === 'a further claim' ? app.button('添加费用') : app.row('差旅费')
    await fileDaily(app, item, '办公用品')
    // The question names the earlier claim by sum and fee. Filing separately then leaves both in
    // the list, the newer one on top.
    await expect(app.dialog).toContainText(/50\.00　差旅费.*是否将现在的内容另行提交/s)
    await app.answer('另行提交')
    await app.isOn(LIST)
    await expect(rows(app).first()).toContainText(/办公用品.*¥50\.00/)
    await expect(rows(app).nth(1)).toContainText(/差旅费.*¥50\.00/)
    expect(filed).toHaveLength(2)
  })

test('a refused claim is submitted again, with its own invoice only once', async ({ app }) => {
  const { ordTaskId, procInsId } = taskKeys('90', CLAIM.refusedAgain)
  await app.start(LIST)
  await tapTo(app, rows(app).filter({ hasText: CLAIM.refusedAgain }), claimScreen('detail'))
  await expect(app.button('重新提交')).toBeVisible()
  // Recorded only after the detail screen has loaded, so the single entry is the query made by the
  // form itself.
  const [details, filed] = [app.sent('/ordFeeApply/detail'), app.sent(FILE)]
  await tapTo(app, '重新提交', FORM)
  await expect(app.row('总计')).toHaveText('总计:2,150.00')
  expect(bodies(details)).toEqual([{ ordTaskId, flowInstanceId: procInsId }])

  // The refused claim already holds this invoice. It counts as a duplicate until it is deleted,
  // after which it can be added again and is filed once.
  await addInvoice(app, 'invoice-refused', FORM)
  await told(app, '请勿重复提交发票')
  await app.button('删除发票').click()
  await app.answer('确定')
  await addInvoice(app, 'invoice-refused', FORM)
  await tapTo(app, '提交', LIST)
  expect(bodies(filed)).toMatchObject([
    { lastBatchNo: CLAIM.refusedAgain, ordTaskId, feeInvoiceInfoVos: [{ applyNo: 'FP00000004' }] },
  ])
  await expect(rows(app).first()).toContainText(/审核中.*2,150.00/)
})

test('a payee from photos keeps its pictures, and the claim follows its changes', async ({ app }) => {
  await app.start()
  await tapTo(app, '费用管理', LIST)
  const [added, edits] = [app.sent('/feeRecInfo/add'), app.sent('/feeRecInfo/update')]
  // The default payee's answer is held until another payee has been chosen, and must not replace
  // that choice when it arrives late.
  const lateDefault = await app.hold('/defaultRec/query')
  await startClaim(app)
  await tapTo(app, '选择收款人', PAYEES)
  await app.screen.getByRole('searchbox').fill('陆星野')
  await tapTo(app, '添加收款人信息', PAYEE_FORM)
  async function chooseKind(kind: string) {
    await app.row('收款账户类型').click()
    const sheet = app.screen.locator('.option-sheet:visible')
    for (const name of [kind, '确定']) await within(sheet, name).click()
    await expect(sheet).toHaveCount(0)
  }
  await expect(app.row('收款账户类型')).toContainText('简易信息')
  await chooseKind('完整信息')
  await pickFiles(app.row('收款人身份证国徽面').getByRole('button'), photo(2))
  await expect(app.row('身份证有效期到期日')).toContainText('2038-06-12')
  await app.button('确定').click()
  await told(app, '上传收款码后需填写收款人姓名')
  await pickFiles(app.row('收款人身份证人像面').getByRole('button'), photo(1))
  await expect(input(app, '收款人姓名')).toHaveValue('陆星野')

  await input(app, '收款银行卡号(一类卡)').fill('9999999999999999')
  await app.button('确定').click()
  await told(app, '银行卡号不正确')
  // The scan overwrites the rejected number typed above and fills in the bank; the body below
  // carries the scanned number.
  await pickFiles(app.button('扫描识别'), photo(3))
  await expect(input(app, '银行卡开户行')).toHaveValue('中国工商银行')
  await tapTo(app, '确定', PAYEES)
  const idCard = [
    { fileType: 'pos', filePathList: [uploaded('car-1')] },
    { fileType: 'opp', filePathList: [uploaded('car-2')] },
  ]
  expect(bodies(added)).toEqual([
    {
      recAcctInfoType: 'COMPLETE',
      recName: '陆星野',
      recIdCardNo: '990101199003074517',
      recIdCardStDate: '2018-06-12',
      recIdCardEdDate: '2038-06-12',
      recCardNo: '6299990012345678903',
      recBnkNm: '中国工商银行',
      recPhone: '',
      qeltFileDtoList: idCard,
      qeltFileRespVos: expect.any(Array),
    },
  ])

  // Matches part of the text, so it still finds the payee after a character is added to the name
  // further down.
  const own = rows(app).filter({ hasText: '陆星野' })
  // Every row must be one of the matches, so the search typed before adding is still in force
  // after the return.
  await expect(rows(app)).toHaveCount(await own.count())
  await leadTo(app, within(own, '选择'), FORM)
  await lateDefault()
  await tapTo(app, app.screen.getByText('陆星野'), PAYEES)
  await leadTo(app, within(own, '修改'), PAYEE_FORM)
  await chooseKind('简易信息')
  await addFiles(app, face(app, '收款码图片'), photo(4))
  await input(app, '收款人姓名').fill('陆星野二')
  // The bank lookup finds nothing for the new number. The old bank must be cleared rather than
  // kept, and the form asks for a second 确定 so that the user sees the change first.
  await app.reply('/cardBin', { code: '000000', data: {} })
  await input(app, '收款银行卡号(一类卡)').fill('6299990012345678900')
  await app.button('确定').click()
  await told(app, '识别结果已填入，请核对后再提交')
  await expect(input(app, '银行卡开户行')).toHaveValue('')
  await tapTo(app, '确定', PAYEES)
  const otherCard = { recCardNo: '6299990012345678900', recBnkNm: '' }
  // The identity photos stay with the payee although the kind was switched to the simple one; the
  // payment code picture is added after them.
  expect(bodies(edits)).toMatchObject([
    { id: 6008, ...otherCard, qeltFileDtoList: [...idCard, { fileType: '173', filePathList: [uploaded('car-4')] }] },
  ])
  await backTo(app, FORM)

  await tapTo(app, app.screen.getByText('陆星野二'), PAYEES)
  await within(own, '设为默认').click()
  await expect(app.button('已设默认')).toHaveCount(1)
  await expect(own).toContainText('已设默认')
  await tapUntil(within(own, '删除'), app.toast.filter({ hasText: '删除成功' }))
  await expect(rows(app)).toHaveCount(7)
  await backTo(app, FORM)
  // Deleting the payee that the claim uses also empties it in the form.
  await expect(app.screen).toContainText('暂无收款人信息')
})

test('after a lost 删除 the list says who is gone, and asks before the next payee follows', async ({ app }) => {
  await app.start(PAYEES)
  const names = rows(app).locator('b')
  const [gone, next] = [await names.first().innerText(), await names.nth(1).innerText()]
  const deletes = app.sent('/feeRecInfo/delete')
  await app.loseAnswer('/feeRecInfo/delete')
  // Always means the row that is first at the moment of the tap. Once the payee is gone, the next
  // one lies under the same finger, which is why the repeated tap has to bring up a question with
  // that name.
  const underFinger = within(rows(app).first(), '删除')
  await underFinger.click()
  await told(app, `“${gone}”已不在列表中`)
  await expect(names.first()).toHaveText(next)
  await tapUntil(underFinger, app.dialog)
  await expect(app.dialog).toContainText(`确定删除收款人“${next}”吗？`)
  await app.answer('取消')
  // Still one: neither the tap that only asked nor the cancelled question has sent a delete.
  expect(deletes).toHaveLength(1)
  await app.pullDown()
  await expect(names.first()).toHaveText(next)
})

test('a fee item is taken only once it is known what the company demands of it', async ({ app }) => {
  // The promise's callback runs at once, so answer is set before anything can call it; the
  // exclamation mark tells the compiler so.
  let answer!: () => void
  const answered = new Promise<void>((done) => (answer = done))
  const formJson = '[{"name":"feeItemFile","isRequired":true}]'
  await app.page.route('**/getFormConfig', async (route) => {
    await answered
    await route.fulfill({ json: { data: { formJson } } })
  })
  const opening = { data: { feeTyp: 'DAILY_EXPENSES', feeItem: '245', feeName: '差旅费', feeAmount: '50' } }
  await app.start()
  await Promise.all([app.page.waitForRequest('**/getFormConfig'), app.enter(ITEM, opening)])
  await expect(app.screen.getByText('加载中')).toBeVisible()
  // Without 确定 the item cannot be taken before the demands are known. Once they arrive, the
  // missing voucher is refused.
  await expect(app.button('确定')).toHaveCount(0)
  answer()
  await app.button('确定').click()
  await told(app, '费用项凭据不能为空')

  await backTo(app, 'pages/work/index')
  // With the settings request lost, the same item without a voucher is accepted and the screen
  // returns to its opener.
  await app.lose('/getFormConfig')
  await app.enter(ITEM, opening)
  await tapTo(app, '确定', 'pages/work/index')
})

test('a fee brings its own group, also none', async ({ app }) => {
  const group = { expenseGroup: 'CAR_MAINTENCE', expenseGroupId: 2, expenseGroupName: '车辆整备' }
  await app.start()
  await app.enter(ITEM, { data: { feeTyp: 'CAR_EXPENSES', carOrderNo: 'OD1', feeName: '维修保养费', ...group } })
  await expect(app.row('整备单位')).toBeVisible()
  // This fee has no group of its own, so picking it must clear the group of the previous fee and
  // the repair unit row that depends on it.
  await app.reply('/feeList', { code: '000000', data: [{ id: 245, feeNm: '停车费' }] })
  await tapTo(app, app.row('费用项'), claimScreen('selectFeeItem'))
  await tapTo(app, '停车费', ITEM)
  await expect(app.row('费用项分组')).toContainText('请选择费用项分组')
  await expect(app.row('整备单位')).toHaveCount(0)
})

test("a refund's receiver is checked when entered, and locked when viewed", async ({ app }) => {
  const recInfoJson = encodeURIComponent(JSON.stringify({ recAcctInfoType: 'COMPLETE', recName: '魏书宁' }))
  await app.start(`${PAYEE_FORM}?type=refundAdd&toPageKey=refundNm&recInfoJson=${recInfoJson}`)
  await app.button('确定').click()
  await expect(app.screen.getByRole('alert').filter({ hasText: /^请[输选]/ })).toHaveCount(6)
  await expect(app.button('扫描识别')).toHaveCount(0)

  await app.open(`${PAYEE_FORM}?type=refund&recInfoJson=${recInfoJson}`)
  await expect(input(app, '收款人姓名')).toBeDisabled()
  await expect(input(app, '收款人姓名')).toHaveValue('魏书宁')
  await expect(app.button('确定')).toHaveCount(0)
})

test('the car picker counts the cars that it leaves out, and its filter edits a copy', async ({ app }) => {
  // Created before the start, so the first page is counted as well.
  const pages = app.sent('/feeApply/ordList')
  const cards = rows(app).getByRole('button')
  await app.start(`${CARS}?toPageKey=carBrand&selectedCarList=["${CAR.showpiece.carOrderNo}"]`)
  // A page asks for 30 cars and the one already selected is left out, which gives 29.
  await expect(cards).toHaveCount(29)
  // The HTTP-like 200 in the body is still a failure here: the message is shown and the page has
  // to be fetched again.
  await app.reply('/feeApply/ordList', { code: 200, msg: '系统繁忙' })
  await app.scrollToBottom()
  await told(app, '系统繁忙')
  await app.button('加载失败，点击重试').click()
  await expect(cards).toHaveCount(35)

  await tapTo(app, '筛选', claimScreen('queryPages'))
  // Typed and then abandoned with back. The last request has an empty purcerNickNm, so the filter
  // screen does not write into the list's own filter until 确定.
  await input(app, '采购员').fill('无此人')
  await backTo(app, CARS)
  await app.screen.getByRole('searchbox').fill('L')
  await tapTo(app, '筛选', claimScreen('queryPages'))
  await app.button('已放弃').click()
  await tapTo(app, '确定', CARS)
  await expect(cards).toHaveText([/已放弃经销/])
  const dates = ['purc', 'sell'].flatMap((side) => [`${side}CompleteBeginTime`, `${side}CompleteEndTime`])
  const unset = Object.fromEntries([...dates, 'purcerNickNm', 'sellerNickNm'].map((key) => [key, '']))
  // First page, the failed second page, its retry, and page 1 again for the new filter.
  expect(bodies(pages).map(({ pageNum }) => pageNum)).toEqual([1, 2, 2, 1])
  expect(bodies(pages)[3]).toEqual({ ...unset, carBrand: 'L', carStatus: 'ABANDON', pageNum: 1, pageSize: 30 })
})
