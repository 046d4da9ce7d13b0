/*
 * Walks through pre-purchases from search and filter to cancelling, revoking a fee, adding and
 * editing, and checks the requests behind each step. Recorders are taken before the actions they
 * observe, and whole bodies are compared, so a repeated or surplus request fails a test. Expected
 * cars and task keys come from the sample data instead of being written out again.
 */
import { CLAIM } from '../../../sample/fees/seeds'
import { CAR } from '../../../sample/world/lot'
import { taskKeys } from '../../../sample/world/tasks'
import { expect, test } from '../../support/app'
import { backTo, bodies, bodyOf, pickByTaps, rows, tapTo } from '../../support/steps'

const LIST = 'pages/prePurcMent/prePurcList/index'
const FILTER = 'pages/prePurcMent/prePurcList/purcQueryPages'
const DETAIL = 'pages/prePurcMent/prePurcDetail/index'
const FEE = 'pages/prePurcMent/prePurcDetail/feeDetail'
const ADD = 'pages/prePurcMent/prePurcAdd/index'

/**
 * Spread together, these two make a complete list query. An unset filter is sent as an empty
 * string, not left out.
 */
const FIRST_PAGE = { pageNum: 1, pageSize: 5, qryStr: '', status: '' }
const NO_FILTER = { carBrand: '', prePurcTimeStart: '', prePurcTimeEnd: '', prePurcUsrName: '', cancelCarShow: '' }

test('a pre-purchase is found by the end of its VIN and cancelled once', async ({ app }) => {
  await app.start()
  // The fee recorder is there to stay empty: neither the detail page nor the cancellation of this
  // pre-purchase may ask for deposit lists.
  const [queries, cancels, fees] = [app.sent('/queryForPage'), app.sent('/cancel'), app.sent('DepositList')]
  await tapTo(app, '预采管理', LIST)
  await app.screen.getByRole('searchbox').fill('527031')
  await expect(rows(app)).toHaveText([/LCY1\*\*\*527031.*已预采/])
  // Opening the list has already sent a query, so the last one is the search. Cancelled cars are
  // hidden with N from the start, unlike after a reset, which sends an empty string.
  expect(bodyOf(queries.at(-1))).toEqual({ ...FIRST_PAGE, ...NO_FILTER, cancelCarShow: 'N', qryStr: '527031' })

  await tapTo(app, rows(app), DETAIL)
  // Both the button and the answer to its question are tapped twice, and still one cancellation
  // may go out.
  await app.doubleTap(app.button('取消预采'))
  await app.doubleTap(app.dialog.getByRole('button', { name: '确定' }))
  await expect(app.row('预采状态')).toContainText('已取消')
  await expect(app.screen.locator('.bottom-view')).toHaveCount(0)
  expect(bodies(cancels)).toEqual([{ prePurcNo: 'YC202503011002' }])
  expect(fees).toEqual([])

  await backTo(app, LIST)
  // The cancelled car leaves the list because such cars are hidden; choosing the status 已取消 brings
  // it back.
  await expect(rows(app)).toHaveCount(0)
  await app.button('预采状态').click()
  await app.screen.getByRole('dialog').getByText('已取消').click()
  await expect(rows(app)).toHaveText([/已取消/])
})

test('without the permission there is nothing to cancel with', async ({ app }) => {
  await app.start(`${DETAIL}?prePurcNo=YC202503011002`, 'admin~cancel:prePurc')
  // Waiting for the status first matters: on a page still loading, the button would be missing for
  // anyone.
  await expect(app.row('预采状态')).toContainText('已预采')
  await expect(app.button('取消预采')).toHaveCount(0)
})

test('the filter’s edits count after the back key, its reset only after 确定', async ({ app }) => {
  await app.start(LIST)
  await expect(rows(app).first()).toBeVisible()
  const queries = app.sent('/queryForPage')
  // Further pages may be fetched as the list fills, so only the queries for a first page are
  // compared.
  const firstPages = () => bodies(queries).filter(({ pageNum }) => pageNum === 1)
  const edited = { ...FIRST_PAGE, ...NO_FILTER, carBrand: '砺远X5', cancelCarShow: 'Y' }

  await tapTo(app, '筛选', FILTER)
  await app.screen.getByPlaceholder('请输入品牌车型关键字').fill('砺远X5')
  await app.button('展示').click()
  // This reset is never confirmed. Leaving by the back key drops it and keeps the edits, so the
  // query still carries 砺远X5 and Y.
  await app.button('重置').click()
  await backTo(app, LIST)
  await expect(rows(app)).toHaveText([/已取消/])

  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  // Polled because the query goes out after the return. The exact pair also shows that neither
  // visit asked twice.
  await expect.poll(firstPages).toEqual([edited, { ...FIRST_PAGE, ...NO_FILTER }])
})

test('a running deposit fee is revoked, and shows it on return', async ({ app }) => {
  await app.start(`${DETAIL}?prePurcNo=YC202503011007`)
  const revocations = app.sent('/revokeFlow')
  const fees = app.screen.getByRole('region', { name: '费用信息' }).getByRole('group')
  // The array fixes the number and order of the six fees; the running one comes first and is the
  // one opened below.
  await expect(fees).toHaveText([/审核中.*520\.00/, /审核拒绝/, /付款中/, /付款拒绝/, /付款成功/, /撤消审核/])
  await expect(app.row('身份证号')).toContainText('990101')

  await tapTo(app, fees.first(), FEE)
  await expect(app.title).toHaveText('审核中')
  await tapTo(app, app.row('收款人信息'), 'pages/procurementPayment/components/carFeeHost/collPersonDetail')
  await expect(app.screen).toContainText('老吴拖车')
  await backTo(app, FEE)
  await tapTo(app, '查看审核', 'pages/purcSellAudit/checkflow')
  await backTo(app, FEE)
  await app.button('撤销申请').click()
  await app.answer('确定')
  // Revoking closes the fee page by itself, and the detail page must already show the new state.
  await app.isOn(DETAIL)
  await expect(fees.first()).toContainText('撤消审核')
  expect(bodies(revocations)).toEqual([{ instanceId: taskKeys('90', CLAIM.onSecondPage).procInsId }])

  await tapTo(app, fees.first(), FEE)
  await expect(app.title).toHaveText('撤消审核')
  // A revoked fee offers no further action, so the whole bar of buttons is gone.
  await expect(app.screen.locator('.bottom-view')).toHaveCount(0)
})

test('a new pre-purchase needs an entered car', async ({ app }) => {
  await app.start(ADD)
  const [added, queries] = [app.sent('/addEnteredCar'), app.sent('/inventoryListQuery')]
  // Without a car nothing may be sent, which the single entry expected in added confirms at the
  // end.
  await app.button('确认提交').click()
  await expect(app.toast).toHaveText('请选择车辆')

  await tapTo(app, '选择已录入车辆', 'pages/prePurcMent/prePurcAdd/selectEnterCar')
  await expect(rows(app).first()).toContainText('已录入')
  await tapTo(app, /砺远X5/, ADD)
  await expect(app.row('交易模式')).toContainText('个人模式')
  await tapTo(app, '确认提交', 'pages/work/index')
  expect(bodies(queries)).toEqual([{ pageNum: 1, pageSize: 10, carBrand: '', carBizStatusList: ['ENTER'] }])
  expect(bodies(added)).toMatchObject([CAR.quickUnpriced])
})

test('another trade mode asks for its own party, and the car keeps its photos', async ({ app }) => {
  await app.start('pages/prePurcMent/prePurcDetail/prePurcUpdate?vinNo=LMC3A8B26N0564636')
  const saved = app.sent('/quickEnter/submit')
  await expect(app.row('交易模式')).toContainText('经销模式')
  await pickByTaps(app, '交易模式', '个人模式')
  // A party belongs to its trade mode, so changing the mode empties the choice and a new one is
  // required.
  await expect(app.row('交易方')).toContainText('请选择')
  await pickByTaps(app, '交易方', '顾怀瑾')
  await tapTo(app, '提交', 'pages/carMent/detail')
  await expect(app.toast).toHaveText('编辑成功')
  // The photo wasn't touched in this test; it must be sent along with the edit, or the car would
  // be saved without it.
  expect(bodies(saved)).toMatchObject([
    {
      ...CAR.quick,
      ownerAccProperty: 'PERSONAL',
      traderId: 22,
      qeltFileDtoList: [{ fileType: 'OUT', filePathList: ['pictures/car-1.webp'] }],
    },
  ])
  await backTo(app, 'pages/work/index')
})
