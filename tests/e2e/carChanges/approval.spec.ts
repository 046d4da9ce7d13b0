/*
 * Follows price markings and stock status changes of a car, with and without approval by the
 * company. The second argument of `app.start` describes the account, with what its company lacks
 * after each tilde. With approval, confirming leads to a review page that stands in for the form;
 * without it, straight back to the car. Much of the rest makes requests fail, lose their answers
 * or wait, to check that nothing is sent twice and no draft is lost. Such a disturbance has to be
 * set up before the step that triggers the request.
 */
import { CAR } from '../../../sample/world/lot'
import { taskKeys } from '../../../sample/world/tasks'
import { expect, test, type App } from '../../support/app'
import { typePrice } from '../../support/errands'
import { photo, pickFiles } from '../../support/files'
import { backTo, bodies, input, OFFLINE, pickByTaps, region, tapTo, told } from '../../support/steps'
import { DETAIL } from './steps'

const PRICE = 'pages/carMent/footer/priceSign'
const PRICE_REVIEW = 'pages/common/auditDetail/index'
const STATUS = 'pages/carMent/footer/inventSts'
const STATUS_REVIEW = 'pages/carMent/footer/inventStsReview'
const OUTBOUND = 'pages/fromH5/index'
const { carOrderNo } = CAR.showpiece

async function addPhotos(app: App, ...numbers: number[]) {
  await tapTo(app, app.button(/添加图片/), 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), ...numbers.map(photo))
  // Waits until all the chosen pictures are on the page before leaving it, as the form takes them
  // over from there.
  await expect(app.button('查看图片')).toHaveCount(numbers.length)
  await backTo(app, STATUS)
}

/**
 * Only the end of each path is compared, since the upload decides what stands before it. The order
 * of the numbers counts.
 */
const photosOf = (...numbers: number[]) => [
  { fileType: '159', filePathList: numbers.map((number) => expect.stringContaining(`/car-${number}.`)) },
]

test('without approval a price is marked once, and the car shows it', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`, 'admin~approval~formConfig')
  const [marks, questions] = [app.sent('/priceMarkUpt/audit'), app.sent('/proDefId')]
  await typePrice(app, '12.5')
  // The company has no form configuration here, so the fee has no row. Its stored 3200 must still
  // go along with the marking below, or saving a price would wipe it.
  await expect(app.row('整备费(元)')).toHaveCount(0)
  await app.doubleTap(app.button('确定'))

  await app.isOn(DETAIL)
  await expect(app.toast).toHaveText('提交成功')
  await expect(app.screen).toContainText('销售标价:12.5万元')
  // Prices that were not touched are sent as they are stored.
  const others = { exhibitionPrice: '14.30', salesBasePrice: '13.20', wholesalePrice: '12.90' }
  // A single body in spite of the double tap.
  expect(bodies(marks)).toEqual([
    { carId: '1', networkPrice: '12.5', ...others, inventPurcPrice: '11.95', inventMtFee: 3200 },
  ])
  expect(bodies(questions)).toEqual(Array(3).fill({ carOrderNo, ordTaskType: '140' }))
})

test('with approval the review takes the place of the form, and holds the car until it is revoked', async ({ app }) => {
  // Derived from the task type and the order, these are the keys that the review and the
  // revocation are expected to carry.
  const { procInsId, ordTaskId } = taskKeys('140', carOrderNo)
  await app.start(`${DETAIL}?carId=1`)
  const [reviews, revocations] = [app.sent('/priceMarkUpt/detail'), app.sent('/revokeFlow')]
  await typePrice(app, '12.5')
  // The marking arrives but its answer doesn't. The second confirmation below opens the review
  // that the first one started.
  await app.loseAnswer('/priceMarkUpt/audit')
  await app.button('确定').click()
  await told(app, OFFLINE)
  await tapTo(app, '确定', PRICE_REVIEW)
  await expect(region(app, '变更前标价信息')).toContainText('销售标价(万元) 13.80')
  await expect(region(app, '变更后标价信息')).toContainText('销售标价(万元) 12.5')
  expect(bodies(reviews)).toEqual(Array(2).fill({ flowTaskId: procInsId, carId: '1' }))

  await backTo(app, DETAIL)
  // The new price doesn't apply while the review is open, so the car still shows 13.80 and not
  // 12.5.
  await expect(app.screen).toContainText('销售标价:13.80万元')
  await tapTo(app, '价格标记', PRICE_REVIEW)
  await app.doubleTap(app.button('撤销申请'))
  await app.isOn(DETAIL)
  await expect(app.toast).toHaveText('撤销成功')
  expect(bodies(revocations)).toEqual([{ instanceId: procInsId, ordTaskId }])
  // With the request revoked, the same button leads to the form again instead of the review.
  await tapTo(app, '价格标记', PRICE)
})

test('a price form whose configuration fails says so, and has the company’s rows once it comes', async ({ app }) => {
  await app.start()
  // The refusal is used up by one request, so the retry gets through without anything being undone
  // here.
  await app.reply('/getFormConfig', { code: 403 })
  await app.open(`${PRICE}?carId=1&carOrderNo=${carOrderNo}`)
  await expect(app.screen).toContainText('当前操作没有权限')
  await expect(app.row('销售标价(万元)')).toHaveCount(0)
  await app.button('重试').click()
  await expect(app.row('整备费(元)')).toBeVisible()
})

test('an accepted marking is not sent again when the question after it is lost', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const marks = app.sent('/priceMarkUpt/audit')
  await tapTo(app, '价格标记', PRICE)
  // The marking is held so that the loss can be set up after it has gone out. Set earlier, it
  // could hit a question asked on the way to the form instead of the one that follows the marking.
  const release = await app.hold('/priceMarkUpt/audit')
  await app.button('确定').click()
  await expect.poll(() => marks).toHaveLength(1)
  await app.lose('/proDefId')
  await release()
  await app.isOn(DETAIL)
  await expect(app.toast).toHaveText('提交成功')
  // The button now opens the review, which proves that the marking was accepted although the app
  // could not ask about it.
  await tapTo(app, '价格标记', PRICE_REVIEW)
  expect(marks).toHaveLength(1)
})

test('a car leaves with a new location, its outbound form and its own photos, at the second try', async ({ app }) => {
  test.slow()
  await app.start(`${DETAIL}?carId=1`)
  const [changes, places] = [app.sent('/inventoryStsFlow'), app.sent('/position/add')]
  await tapTo(app, '库存状态', STATUS)
  await expect(app.row('库位')).toContainText('A区12')
  await pickByTaps(app, '库存状态', '车辆出库')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请填写出库信息后提交')

  await tapTo(app, app.row('库位'), 'pages/carMent/storeLocationStatus')
  await input(app, '新增：').fill('交车区')
  // The double tap must create one place; the check on `places` comes further down and also covers
  // the failed submission.
  await app.doubleTap(app.button('确定'))
  await app.isOn(STATUS)
  await tapTo(app, app.row('出库信息'), OUTBOUND)
  await expect(input(app, '车架号')).toHaveValue('LMC3A8B26N0183294')
  await input(app, '提车人').fill('陆景行')
  await tapTo(app, '提交', STATUS)
  await input(app, '备注内容').fill('客户自提')
  await addPhotos(app, 1, 2)

  // A second car is opened while the first one's draft is unfinished. Its request may hold just
  // its own photo 3 and its own place, nothing typed for the first car.
  await app.open(`${STATUS}?carId=4`)
  await addPhotos(app, 3)
  await tapTo(app, '确定', STATUS_REVIEW)
  expect(bodies(changes)).toMatchObject([
    { ...CAR.brandNew, carId: '4', carPositionId: 15, qeltFileDtoList: photosOf(3) },
  ])
  // Returns to the first car's form, whose draft must still be complete.
  await backTo(app, STATUS)

  // This time the request itself is lost, so unlike a lost answer it has to be sent again.
  await app.lose('/inventoryStsFlow')
  await app.button('确定').click()
  await expect(app.toast).toContainText('网络连接')
  await tapTo(app, '确定', STATUS_REVIEW)
  expect(bodies(places)).toEqual([{ positionNm: '交车区' }])
  // Skips the other car's request. The two that remain are the failed try and the repeat, which
  // must be alike down to the photos.
  expect(bodies(changes).slice(1)).toEqual(
    Array(2).fill({
      carId: '1',
      carOrderNo,
      inventorySts: 'OUTBOUND',
      inventoryStsRemark: '客户自提',
      carPositionId: expect.any(Number),
      inventoryLocation: '交车区',
      inventoryRemarkFormParms: { vinNo: 'LMC3A8B26N0183294', takenBy: '陆景行' },
      qeltFileDtoList: photosOf(1, 2),
    }),
  )

  // The `s` flag lets the dot match line breaks, as the texts stand on separate lines of the
  // block.
  await expect(region(app, '变更前信息')).toContainText(/车辆入库.*A区12.*暂无图片/s)
  await expect(region(app, '变更后信息')).toContainText(/车辆出库.*交车区.*客户自提.*\(2\)/s)
  await tapTo(app, app.row('出库信息'), OUTBOUND)
  await expect(app.row('提车人')).toContainText('陆景行')
  // From the review the outbound form can be read but not submitted again.
  await expect(app.button('提交')).toHaveCount(0)
})

test('without an outbound form a car leaves at once, and its track shows the change to read', async ({ app }) => {
  await app.start(`${DETAIL}?carId=4`, 'admin~approval~outboundForm')
  await tapTo(app, '库存状态', STATUS)
  await pickByTaps(app, '库存状态', '车辆出库')
  await expect(app.row('出库信息')).toHaveCount(0)
  await tapTo(app, '确定', DETAIL)

  await app.screen.getByRole('tab', { name: '备注轨迹' }).click()
  await tapTo(app, '查看详情', STATUS)
  await expect(app.row('库存状态')).toContainText('车辆出库')
  await expect(input(app, '备注内容')).toBeDisabled()
  await expect(app.button('确定')).toHaveCount(0)
  // In a past change the row leads nowhere, so the route must stay the same after the tap.
  await app.row('库位').click()
  await app.isOn(STATUS)
})

test('a car leaves only with its outbound information, though the form didn’t come at first', async ({ app }) => {
  await app.start()
  // A route stays in force until `unroute`, so the form keeps failing however often the app asks.
  // A failure is not the answer "no form", and the car must not leave without its information.
  await app.page.route('**/getFormId', (route) => route.fulfill({ status: 502, body: 'Bad Gateway' }))
  await app.open(`${STATUS}?carId=1`)
  const changes = app.sent('/inventoryStsFlow')
  await pickByTaps(app, '库存状态', '车辆出库')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请填写出库信息后提交')
  await tapTo(app, app.row('出库信息'), OUTBOUND)
  await expect(app.button('重试')).toBeVisible()
  // Must come before the retry, which would otherwise meet the same 502.
  await app.page.unroute('**/getFormId')
  await app.button('重试').click()
  await input(app, '提车人').fill('陆景行')
  await tapTo(app, '提交', STATUS)
  await tapTo(app, '确定', STATUS_REVIEW)
  expect(bodies(changes)).toMatchObject([{ inventoryRemarkFormParms: { takenBy: '陆景行' } }])
})

test('a company without an outbound form isn’t held, though it isn’t told so at first', async ({ app }) => {
  await app.start('', 'admin~outboundForm')
  // The company has no outbound form, but a refusal doesn't tell the app that. It goes on asking
  // for the information until a proper answer comes.
  await app.page.route('**/getFormId', (route) => route.fulfill({ json: { code: 403 } }))
  await app.open(`${STATUS}?carId=1`)
  await pickByTaps(app, '库存状态', '车辆出库')
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请填写出库信息后提交')
  await app.page.unroute('**/getFormId')
  await tapTo(app, app.row('出库信息'), OUTBOUND)
  await expect(app.screen).toContainText('公司暂未配置该表单')
  await backTo(app, STATUS)
  // The answer is remembered on the way back: the row is gone and confirming is no longer blocked.
  await expect(app.row('出库信息')).toHaveCount(0)
  await tapTo(app, '确定', STATUS_REVIEW)
})

test('the tap that learns that there is no outbound form goes on', async ({ app }) => {
  await app.start('', 'admin~outboundForm')
  // Spoils one answer only. The form opens without knowing whether there is an outbound form, the
  // tap on confirm asks again, learns that there is none and carries on by itself.
  await app.reply('/getFormId', { code: 403 })
  await app.open(`${STATUS}?carId=1`)
  await pickByTaps(app, '库存状态', '车辆出库')
  await tapTo(app, '确定', STATUS_REVIEW)
})

test('who leaves while the outbound form is asked for reads nothing of it on the next screen', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  // Both requests are held before the status page opens, so the tap on confirm is still waiting
  // when the user leaves.
  const [letFormCome, letOrderCome] = [await app.hold('/getFormId'), await app.hold(`/dws/order/${carOrderNo}`)]
  await tapTo(app, '库存状态', STATUS)
  await pickByTaps(app, '库存状态', '车辆出库')
  // The wait is started ahead of the click; started after it, it could miss a quick response.
  await Promise.all([app.page.waitForResponse('**/inventoryDetailQuery'), app.button('确定').click()])
  await backTo(app, DETAIL)
  await letFormCome()
  await letOrderCome()
  // At once: a toast goes by itself.
  expect(await app.toast.allTextContents()).toEqual([])
})

test('without the values of the order, only the prefill is missing', async ({ app }) => {
  await app.start()
  // The order's values serve to prefill the outbound form. Losing them leaves the VIN empty but
  // doesn't stop the form from being submitted.
  await app.lose(`/dws/order/${carOrderNo}`)
  await app.open(`${STATUS}?carId=1`)
  await pickByTaps(app, '库存状态', '车辆出库')
  await tapTo(app, app.row('出库信息'), OUTBOUND)
  await expect(input(app, '车架号')).toHaveValue('')
  await input(app, '提车人').fill('陆景行')
  await tapTo(app, '提交', STATUS)
  await tapTo(app, '确定', STATUS_REVIEW)
})
