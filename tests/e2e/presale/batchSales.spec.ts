/*
 * Follows a batch sale from the list to its details, cars, buyer and contract, and checks how the
 * list is searched and where the car page gets its cars. Requests are gathered from the moment
 * `app.sent` is called, so it stands before the step that sends them.
 */
import { BATCH } from '../../../sample/presale/numbers'
import { expect, test } from '../../support/app'
import { backTo, bodies, rows, tapTo } from '../../support/steps'

const LIST = 'pages/carBatchSale/list'
const DETAIL = 'pages/carBatchSale/orderOfBatchDetail'
const CARS = 'pages/carBatchSale/carInfoList'

test('a batch sale adds up its cars, and opens them, its buyer and its contract', async ({ app }) => {
  const asked = app.sent('/qryBatchSellCarDetail')
  await app.start()
  await tapTo(app, '批量出售', LIST)
  await tapTo(app, new RegExp(BATCH.selling), DETAIL)
  // The total is the sum of the three cars below: 225,695.47 + 108,117.02 + 139,823.09 =
  // 473,635.58.
  await tapTo(app, '共3辆 - 473,635.58', CARS)
  expect(bodies(asked)).toEqual([{ carBatchSellNo: BATCH.selling }])
  await expect(app.row('金额')).toHaveText([/225,695\.47/, /108,117\.02/, /139,823\.09/])
  await backTo(app, DETAIL)
  await tapTo(app, app.row('买方信息'), 'pages/carBatchSale/detailInfo')
  await expect(app.row('公司名称')).toContainText('苏州禾丰商务租车有限公司')
  await expect(app.row('姓名')).toHaveCount(0)
  await backTo(app, DETAIL)
  await tapTo(app, app.row('出售备注'), 'pages/fromH5/index')
  await backTo(app, DETAIL)
  await expect(app.row('签约状态')).toContainText('未签约')
  await tapTo(app, app.row('签约状态'), 'pages/agreement/index')
})

test('search and status narrow the list, and a cancelled sale has a word for each place', async ({ app }) => {
  const queries = app.sent('/qryBatchSellCarList')
  // An answer with a message but no data: the message has to take the place of the list.
  await app.reply('/qryBatchSellCarList', { code: '000000', msg: '暂无批量出售查询权限' })
  await app.start(LIST)
  await expect(app.screen).toContainText('暂无批量出售查询权限')
  await app.screen.getByRole('searchbox').fill('沈若溪')
  await app.button('状态').click()
  await app.screen.getByText('订单取消').click()
  await expect(rows(app)).toHaveText([/共2辆.*取消回退/])
  // Text and status travel together in the second query, which begins at page 1 again.
  expect(bodies(queries)).toEqual([
    { searchValue: '', batchSts: '', pageNum: 1, pageSize: 10 },
    { searchValue: '沈若溪', batchSts: 'SELL_CANCEL', pageNum: 1, pageSize: 10 },
  ])
  await tapTo(app, rows(app), DETAIL)
  await expect(app.row('当前订单状态')).toContainText('取消出售')
})

test('cars are shown as the sale hands them over, and none of an address', async ({ app }) => {
  await app.start(`${CARS}?batchSellCarVoList=${encodeURIComponent('[{"carBrand":"沐川E5"}]')}`)
  await expect(app.screen).toContainText('暂无数据')
  // The address above gave no cars, while the same car handed over by the app is shown. The null
  // entry is skipped, so one row remains.
  await app.enter(CARS, { batchSellCarVoList: [{ carBrand: '沐川E5' }, null] })
  await expect(app.row('品牌车型')).toHaveText([/沐川E5/])
})
