/*
 * Checks the settings of the books and the statement download: what can be read, what is refused
 * and what is sent. Failures are set up with app.lose, app.reply and app.hold before the step they
 * concern, and the logged bodies then show how often a request went out. Only one settlement
 * period may exist, so those tests depend on what is stored for the user at the start.
 */
import { expect, test } from '../support/app'
import { backTo, bodies, input, rows, tapAndRead, tapTo, turn } from '../support/steps'

const SETTINGS = 'pages/accountMent/accSet'
const ITEM = `${SETTINGS}/carFeeAdd/feeAdd`
const PERIODS = `${SETTINGS}/monthFee`
const PERIOD = `${SETTINGS}/carFeeAdd/monthFeeAdd`
const LIMIT = '月结费用时间只允许设置1个，可对已有的进行修改'

test('fee items and modes are shown, and locked', async ({ app }) => {
  const asked = app.sent('/feeDownList')
  await app.start('pages/accountMent/index')
  await tapTo(app, '记账设置', `${SETTINGS}/index`)
  await tapTo(app, '日常费用项', `${SETTINGS}/carFeeAdd/feeMent`)
  await expect(rows(app)).toHaveText(['车位转租', '代办服务费'])
  await app.screen.getByRole('tab', { name: '支出' }).click()
  await tapTo(app, '场地租金', ITEM)
  await expect(app.row('收入/支出').getByRole('button')).toHaveText('支出')
  await expect(input(app, '费用项名称')).toHaveValue('场地租金')
  await expect(input(app, '费用项名称')).toBeDisabled()
  await backTo(app, `${SETTINGS}/carFeeAdd/feeMent`)
  await backTo(app, `${SETTINGS}/index`)

  await tapTo(app, '收款方式', `${SETTINGS}/payMode`)
  await expect(app.title).toHaveText('收款方式')
  await expect(app.button('POS刷卡')).toBeVisible()
  await tapTo(app, '新增', ITEM)
  await expect(app.title).toHaveText('新增/编辑收款方式')
  await expect(input(app, '支付方式名称')).toBeDisabled()
  await expect(app.row('收入/支出')).toHaveCount(0)

  const page = { pageNum: 1, pageSize: 100 }
  // Choosing the tab asks anew, and so does the return from the item, which keeps 支出 chosen; hence
  // PAY twice. Payment modes carry no feeTyp.
  expect(bodies(asked)).toEqual([
    ...['INCOME', 'PAY', 'PAY'].map((feeTyp) => ({ catalogTyp: 'DAILY_FEE', feeTyp, ...page })),
    { catalogTyp: 'COLLECTION_FEE', ...page },
  ])
})

test('a settlement period is checked, saved once, and stays the only one', async ({ app }) => {
  const added = app.sent('/feeConfig/add')
  await app.start(`${SETTINGS}/index`, 'admin~settlePeriod')
  await tapTo(app, '月结费用时间', PERIODS)
  await tapTo(app, '新增', PERIOD)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选月结费用时间')

  const days = app.row('月结费用时间').locator('.face')
  await turn(app, days, '当月 5 号', '5 号')
  // Only the end day moves here: 3 lies before 5 in the same month, so the choice is refused and 5
  // to 5 stays. An end equal to the start is allowed.
  await turn(app, days, '3 号')
  await expect(app.toast).toHaveText('当月开始时间不能大于结束时间')
  await expect(days).toHaveText('当月 5 号 到 当月 5 号')
  await turn(app, days, '当月 26 号', '到 次月', '25 号')
  await app.doubleTap(app.button('确定'))
  await expect(app.toast).toHaveText('新增成功')
  await app.isOn(PERIODS)
  await expect(rows(app)).toHaveText(['当月26号至次月25号'])
  // One body for two taps. 26 to 25 passes because the end lies in the next month, which is sent
  // as ACROSS_MONTH.
  expect(bodies(added)).toEqual([
    {
      catalogTyp: 'MONTH_SETTLE_TIME',
      startDay: 26,
      endDay: 25,
      monthSettleTyp: 'ACROSS_MONTH',
      currMonthPayFlg: 'Y',
      remark: null,
    },
  ])
  await app.button('新增').click()
  await expect(app.toast).toHaveText(LIMIT)
})

test('a list that failed is no empty list, and a change that is only answered with 200 isn’t saved', async ({
  app,
}) => {
  const changed = app.sent('/feeConfig/update')
  await app.lose('/feeConfig/list')
  await app.start(`${PERIODS}?catalogTyp=MONTH_SETTLE_TIME`)
  await expect(app.button('重试')).toBeVisible()
  // While the list is unknown, 新增 must not open a form for a second period. 重试 is not pressed, yet
  // the row is there for the next step.
  await app.button('新增').click()
  await expect(app.toast).toHaveText(LIMIT)

  await tapTo(app, rows(app), PERIOD)
  await expect(app.row('月结费用时间')).toContainText('当月 21 号 到 次月 20 号')
  await turn(app, app.row('当前费用是否当月结算').locator('.face'), '否')
  await input(app, '备注').fill('次月结清')
  // The other reply in these tests uses '000000'. A bare 200 leaves the result open, so the form
  // stays with its entries and the second tap sends the same period again.
  await app.reply('/feeConfig/update', { code: 200 })
  await tapAndRead(app, '确定', '提交结果未知，请核实后再操作')
  await tapAndRead(app, '确定', '修改')
  await app.isOn(PERIODS)
  const period = { startDay: 21, endDay: 20, monthSettleTyp: 'ACROSS_MONTH', currMonthPayFlg: 'N', remark: '次月结清' }
  expect(bodies(changed)).toMatchObject([period, period])
})

test('a statement is asked for once, and its link copied only on 复制', async ({ app, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const clipboard = () => page.evaluate(() => navigator.clipboard.readText())
  const asked = app.sent('/bookJrnDownLoad')
  await app.start('pages/accountMent/downWater')
  await page.evaluate(() => navigator.clipboard.writeText('原有内容'))
  const download = app.screen.locator('.foot button')

  // Held so that the second tap falls while the first request is still pending.
  const release = await app.hold('/bookJrnDownLoad')
  await app.doubleTap(download)
  await release()
  await app.answer('取消')
  expect(bodies(asked)).toEqual([
    {
      startDealTime: '',
      endDealTime: '',
      remarks: '',
      catalogTypList: null,
      carIncomeList: null,
      carPayList: null,
      dailyIncomeList: null,
      dailyPayList: null,
    },
  ])

  await app.reply('/bookJrnDownLoad', { code: '000000', data: {} })
  await download.click()
  await expect(app.toast).toHaveText('未获取到下载链接，请重试')
  await expect(app.dialog).toHaveCount(0)
  // Covers both the cancelled dialog and the reply without a link: neither may replace the text
  // put there at the start.
  expect(await clipboard()).toBe('原有内容')

  await download.click()
  await app.answer('复制')
  await expect(app.toast).toHaveText('复制成功')
  expect(await (await page.request.get(await clipboard())).text()).toContain('场地租金,18000.00')
})
