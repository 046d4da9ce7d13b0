/*
 * Follows a group purchase through the app: finding it in the list, generating its car orders,
 * deciding on it, signing its agreements and paying it by hand. What the screen shows is often
 * paired with the bodies of the requests behind it; `app.sent` returns a list that goes on
 * filling, so it is called before the action it is to observe. Other helpers replace a reply, hold
 * a request, or lose either the request or its answer, which lets the payment tests tell a payment
 * that never arrived from one whose outcome is unknown.
 */
import { GROUP } from '../../sample/groupPurchase/seeds'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { backTo, bar, bodies, bodyOf, input, region, rows, success, tapTo, turn } from '../support/steps'

const AT = 'pages/carGroupBuying'
const [LIST, FILTER, ORDER] = [`${AT}/list`, `${AT}/queryPages`, `${AT}/index`]
const [CARS, RECEIVERS, PAY] = [`${AT}/carInfo/carList`, `${AT}/collPerson/collList`, `${AT}/purcPayDetail`]
const orderOf = (number: string) => `${ORDER}?carCtrlOrdNo=${number}`

/**
 * The button inside a row, whether it leads to another page or opens a picker, as 人工付款方式 does.
 */
const link = (app: App, label: string) => app.row(label).getByRole('button')

/**
 * The body of a list request without any criterion. Tests spread it and compare with `toEqual`, so
 * a field that is added to the request or dropped from it fails them too.
 */
const EMPTY = {
  pageNum: 1,
  pageSize: 10,
  carInfo: '',
  ownerAccPropertyList: [],
  carCtrlStsList: [],
  sumPurcCarBegin: '',
  sumPurcCarEnd: '',
  sumPurcPriceBegin: '',
  sumPurcPriceEnd: '',
  carBrandStr: '',
  vinNoStr: '',
  createTimeBegin: '',
  createTimeEnd: '',
  finTimeBegin: '',
  finTimeEnd: '',
}

test('the list pages, and its titles, count and rows follow dropdown, filter and 重置', async ({ app }) => {
  const asked = app.sent('/carCtrlPurc/pageList')
  await app.start()
  await tapTo(app, '集采管理', LIST)
  // Anchored at the end, so the row has to finish with the price and can't carry the hint that its
  // car orders are missing.
  await expect(rows(app).first()).toHaveText(/JC20250309001.*共3辆采购中经销采购付款中采购员：许知远\s*¥412,800.00\s*$/)
  // The 23 orders come in pages of ten, so the first scroll makes 20 rows and the second 23. The
  // bodies checked afterwards prove that exactly three pages were asked for.
  for (const count of [20, 23]) {
    await app.scrollToBottom()
    await expect(rows(app)).toHaveCount(count)
  }
  expect(bodies(asked)).toEqual([1, 2, 3].map((pageNum) => ({ ...EMPTY, pageNum })))

  const status = app.screen.locator('[aria-haspopup=listbox]').last()
  async function pick(name: string) {
    await status.click()
    await app.screen.getByRole('dialog', { name: '状态' }).getByText(name).click()
  }
  // Checks one state of the list from all sides: the dropdown's title, the total, the rows, and
  // the request that fetched them. Because the expected body spreads `EMPTY`, it also demands that
  // every change starts again from page 1.
  async function shows(title: string, carCtrlStsList: string[], total: number, first: RegExp) {
    await app.isOn(LIST)
    await expect(status).toHaveText(title)
    await expect(app.screen.getByText(`共找到${total}个`)).toBeVisible()
    // A fresh list holds one page at most: a total of 23 shows 10 rows, a total of 4 shows 4.
    await expect(rows(app)).toHaveCount(Math.min(total, 10))
    await expect(rows(app).first()).toHaveText(first)
    expect(bodyOf(asked.at(-1))).toEqual({ ...EMPTY, carCtrlStsList })
  }
  // Taps entries of the filter page in the given order. An entry already chosen is switched off by
  // its tap, and without 确定 as the last one the filter page stays open.
  async function filter(...taps: string[]) {
    await tapTo(app, '筛选', FILTER)
    for (const name of taps) await app.screen.getByText(name, { exact: true }).click()
  }

  await pick('采购付款中')
  await shows('采购付款中', ['PURC_PAY'], 4, /采购付款中/)
  // The filter opens with the dropdown's 采购付款中 already chosen, so the first tap removes it and the
  // second adds 采购回退, leaving `PURC_BACK` alone.
  await filter('采购付款中', '采购回退', '确定')
  await shows('采购回退', ['PURC_BACK'], 1, /采购回退.*车辆订单未生成/)
  // Adds to the choice instead of replacing it; the codes and the title follow the order
  // `PURC_BACK`, `PURC_PAY`. The dropdown used next replaces both with one.
  await filter('采购付款中', '确定')
  await shows('采购回退、采购付款中', ['PURC_BACK', 'PURC_PAY'], 5, /采购付款中/)
  await pick('采购付款中')
  await shows('采购付款中', ['PURC_PAY'], 4, /采购付款中/)
  // Left without 确定, so the tap has to be forgotten and the last request has to remain the one
  // before it.
  await filter('采购取消')
  await backTo(app, LIST)
  await shows('采购付款中', ['PURC_PAY'], 4, /采购付款中/)
  // A success without data must show its message. 重试 then has to ask with the status just picked,
  // not with the former one.
  await app.reply('/carCtrlPurc/pageList', success({ msg: '暂无集采查询权限' }))
  await pick('采购回退')
  await expect(app.screen.getByText('暂无集采查询权限')).toBeVisible()
  await app.button('重试').click()
  await shows('采购回退', ['PURC_BACK'], 1, /采购回退/)
  await filter('重置', '确定')
  await shows('状态', [], 23, /JC20250309001/)

  const search = app.screen.getByPlaceholder('请输入品牌车型或车架号后六位或人员姓名')
  await search.fill('没有这辆车')
  await search.press('Enter')
  await expect(app.screen.getByText('暂无数据')).toBeVisible()
  // An empty result shows no total at all, not a total of 0.
  await expect(app.screen.getByText('共找到')).toHaveCount(0)
})

test('the criteria of a link last until 重置, and an answer without data is no empty list', async ({ app }) => {
  const asked = app.sent('/carCtrlPurc/pageList')
  // The code tells of success but no data comes with it; the page must offer 重试 here, since an
  // empty list would claim that nothing was found.
  await app.reply('/carCtrlPurc/pageList', { code: '000000' })
  await app.start(`${LIST}?modTyp=A&supplyStatus=B&relate=Y&vinNo=034514`)
  await expect(app.button('重试')).toBeVisible()
  await tapTo(app, '筛选', FILTER)
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveText([/JC20250309006/])
  await tapTo(app, '筛选', FILTER)
  await app.button('重置').click()
  await tapTo(app, '确定', LIST)
  await expect(rows(app)).toHaveCount(10)
  // Three values of the link turn into lists of one, `modTyp=A` into `modTypList: ['A']`, while
  // `vinNo` stays plain text. After 重置 these fields are gone from the body and not merely blank,
  // as `EMPTY` lacks them.
  const linked = {
    ...EMPTY,
    modTypList: ['A'],
    supplyStatusList: ['B'],
    relatedContractFlgList: ['Y'],
    vinNo: '034514',
  }
  // The first body is the load that brought no data, the second comes from 确定 with nothing changed
  // on the filter page, and the third follows 重置.
  expect(bodies(asked)).toEqual([linked, linked, EMPTY])
})

test('car orders are generated once, and a short VIN is corrected', async ({ app }) => {
  const [generated, changed] = [app.sent('/carInfo/handle'), app.sent('/editVin')]
  const card = rows(app).filter({ hasText: GROUP.shortVin })
  const tip = app.screen.getByText('车辆订单未生成，请联系岫禾澜舟工作人员处理')
  await app.start(LIST)
  await tapTo(app, card, ORDER)
  await expect(tip).toBeVisible()
  // Keeps the answer back while both taps fall, so the second one meets a request still under way.
  // Answered at once, the button might be gone before the second tap.
  const release = await app.hold('/carInfo/handle')
  await app.doubleTap(app.button('生成车辆订单'))
  await release()
  await expect(bar(app)).toHaveText(['修改VIN'])
  await expect(tip).toHaveCount(0)
  expect(bodies(generated)).toEqual([{ carCtrlOrdNo: GROUP.shortVin }])

  // Listening starts before the tap, because the page asks for the details as it opens. The cars
  // in that answer are the base of the body expected below.
  const answer = app.page.waitForResponse(/detailNew/)
  await tapTo(app, '修改VIN', `${AT}/carInfo/updateVin`)
  const [first, ...others] = (await (await answer).json()).data.carInfoList
  const newVin = input(app, '修改后VIN码')
  await newVin.nth(0).fill('LMC3A8B26N0345142')
  // Seven characters are too few, so the message appears at the second car only. Clearing the
  // field makes the form valid again, as a car without a new VIN is left as it is.
  await newVin.nth(1).fill('LLY5D1A')
  await app.button('提交').click()
  await expect(region(app, '车辆2').getByRole('alert')).toHaveText('请输入正确的修改后VIN码')
  await newVin.nth(1).clear()
  await tapTo(app, '提交', ORDER)
  // The whole list of cars goes back as it was loaded, and only the corrected car gains
  // `newVinNo`.
  expect(bodies(changed)).toEqual([
    { carCtrlOrdNo: GROUP.shortVin, carInfoList: [{ ...first, newVinNo: 'LMC3A8B26N0345142' }, ...others] },
  ])
  await tapTo(app, link(app, '车辆信息'), CARS)
  await expect(rows(app).first()).toContainText('LMC3A8B26N0345142')
  await backTo(app, ORDER)
  await backTo(app, LIST)
  // The row now ends with the price: the hint about missing car orders has left the list as well.
  // The locator is evaluated anew here, so it sees the reloaded row.
  await expect(card).toHaveText(/258,000.00\s*$/)
})

test('an approver comes from a message and returns the purchase; a task that is gone offers nothing', async ({
  app,
}) => {
  const { flowTaskId, ordTaskId } = taskKeys('220', GROUP.toDecide)
  const [asked, decided] = [app.sent('/carCtrlPurc/detail'), app.sent('/purcAudit')]
  await app.start('pages/repayment/message')
  await tapTo(app, app.screen.getByText(GROUP.toDecide), ORDER)
  await expect(bar(app)).toHaveText(['审核详情', '拒绝', '回退', '通过'])
  await expect(app.screen.locator('.top-tip')).toHaveText(/^该集采订单选择了不重新签订合同/)
  await expect(app.row('交易模式')).toContainText('自定义模式')
  // Coming from a message, the page asks for the order by the two keys of the task and not by the
  // order's number.
  expect(bodies(asked)).toEqual([{ ordTaskId, flowTaskId }])

  await tapTo(app, '回退', 'pages/purcSellAudit/purcCheck')
  await app.screen.getByRole('textbox').fill('请补充登记证')
  await tapTo(app, bar(app).last(), ORDER)
  // Once decided, the task offers no further decision, only the way to its details.
  await expect(bar(app)).toHaveText(['车辆集采审核回退详情'])
  expect(bodies(decided)).toEqual([
    {
      flowTaskId,
      ordTaskId,
      ordTaskType: '190',
      auditFlag: 'BACK',
      auditOpinion: '请补充登记证',
      msgKey: '',
      qeltFileDtoList: expect.any(Array),
    },
  ])
  await tapTo(app, '车辆集采审核回退详情', 'pages/purcSellAudit/checkflow')
  await expect(app.screen).toContainText('请补充登记证')
  await backTo(app, ORDER)
  await backTo(app, 'pages/repayment/message')

  // This task is already taken by someone else, so the page shows the message and no buttons,
  // whatever the link promised.
  await app.open(`${ORDER}?flowTaskId=${taskKeys('220', GROUP.taskGone).flowTaskId}`)
  await expect(app.screen.getByText('当前任务已被他人处理.')).toBeVisible()
  await expect(bar(app)).toHaveCount(0)
})

test('a task from the batch list offers no decision, and a copied one only its flow', async ({ app }) => {
  const task = `${ORDER}?${new URLSearchParams(taskKeys('220', GROUP.toDecide))}`
  await app.start(`${task}&type=P&isMerge=Y`)
  // The total is awaited first; otherwise the missing buttons could be those of a page that has
  // not loaded yet.
  await expect(app.row('集采总价')).toContainText('187,800.00')
  await expect(bar(app)).toHaveCount(0)
  await app.open(`${task}&type=C`)
  // The same task with another `type` in the link: here the flow can be seen, but still not
  // decided.
  await expect(bar(app)).toHaveText(['审核详情'])
})

test('beneath another order, the rows of the first still open its own cars, receivers and seller', async ({ app }) => {
  // Two orders lie on top of each other. If their pages shared what was loaded last, going back
  // would show the first order's total above the second one's cars.
  await app.start(orderOf(GROUP.shortVin))
  await app.open(orderOf(GROUP.ofTwelveCars))
  await expect(app.row('集采总价')).toContainText('1,861,000.00')
  await tapTo(app, link(app, '车辆信息'), CARS)
  await expect(app.screen).toContainText('共12辆·¥1,861,000.00')
  await backTo(app, ORDER)
  await app.pressBack()
  await expect(app.row('集采总价')).toContainText('258,000.00')

  await tapTo(app, link(app, '车辆信息'), CARS)
  // Five cars again, not the twelve of the order that was opened and closed in between.
  await expect(app.screen).toContainText('共5辆·¥258,000.00')
  await tapTo(app, rows(app).last(), `${AT}/carInfo/index`)
  await expect(app.row('采购数量')).toContainText('3')
  await backTo(app, CARS)
  await backTo(app, ORDER)

  await tapTo(app, link(app, '收款人信息'), RECEIVERS)
  await expect(rows(app)).toHaveText([/^线下收款/, /^潘思齐（澜江银行 \d+\)/, /^姚望月/])
  await tapTo(app, app.button('查看').first(), `${AT}/collPerson/collComp`)
  await expect(app.row('收款人名称')).toContainText('苏州禾丰商务租车有限公司')
  await backTo(app, RECEIVERS)
  await tapTo(app, app.button('查看').last(), `${AT}/collPerson/index`)
  await expect(app.row('收款人类型')).toContainText('委托他人收款')
  await backTo(app, RECEIVERS)
  // Enters the receiver's page with nothing but an account type, which must be enough for it to
  // show 线下收款.
  await app.enter(`${AT}/collPerson/collComp`, { sellerRecAcctType: '04' })
  await expect(app.row('收款人类型')).toContainText('线下收款')
  await backTo(app, RECEIVERS)
  await backTo(app, ORDER)

  await tapTo(app, link(app, '售车人信息'), `${AT}/sellPerson/index`)
  await expect(app.row('售车人名称')).toContainText('潘思齐')
  // The form data in this link can't be parsed. The page must open all the same, with nothing
  // beside the label of the name and 个人 as the type.
  await app.open(`${AT}/sellPerson/index?formData={broken`)
  await expect(app.row('售车人名称')).toHaveText('售车人名称')
  await expect(app.row('售车人类型')).toContainText('个人')
})

test('three signers have a code and a link each; contract and fields open', async ({ app, context }) => {
  const [SIGNINGS, SIGNING] = [`${AT}/replenishSign/replenishSignList`, `${AT}/replenishSign/replenishSignDetail`]
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const [listed, asked, forms] = [
    app.sent('/qryReplContract/list'),
    app.sent('/replContract/qryDetail'),
    app.sent('/getFormId'),
  ]
  await app.start(orderOf(GROUP.withAgreements))
  // Set up before the tap, so the test passes only if the document itself is requested and not
  // merely its page opened.
  const contract = app.page.waitForRequest(/contract\.pdf$/)
  await tapTo(app, region(app, '合同信息').getByText('点击查看'), 'pages/agreement/index')
  await contract
  await backTo(app, ORDER)

  await tapTo(app, '补充协议签约', SIGNINGS)
  await expect(rows(app)).toHaveText([/尾款支付补充协议\s*签约中/, /\.pdf\s*签约完成/, /签约取消/])
  // The cancelled agreement stays in the list, but its button leads nowhere.
  await expect(rows(app).last().getByRole('button')).toBeDisabled()
  expect(bodies(listed)).toEqual([{ carCtrlOrdNo: GROUP.withAgreements }])
  await tapTo(app, rows(app).first(), SIGNING)
  await expect(app.title).toHaveText('签约中')
  expect(bodies(asked)).toEqual([
    { ordTaskId: taskKeys('420', 'BC20250312001').ordTaskId, contractId: 'BC20250312001' },
  ])

  // A set drops equal pictures, so its size of 3 at the end proves that no two signers were given
  // the same code.
  const codes = new Set()
  for (const [at, signer] of ['售车人', '原车主', '收款人'].entries()) {
    const panel = app.screen.locator('.sign-qrcode', { hasText: `分享合同链接或二维码通知${signer}签署合同` })
    codes.add(await panel.getByAltText('二维码').getAttribute('src'))
    await panel.getByRole('button', { name: '复制链接' }).click()
    // The first signer's link ends in 01, the second's in 02, the third's in 03. Polled, because
    // the clipboard holds the former link until the new one is written.
    await expect.poll(() => app.page.evaluate(() => navigator.clipboard.readText())).toContain(`signer=0${at + 1}`)
  }
  expect(codes.size).toBe(3)

  await tapTo(app, app.row('补充协议补充字段'), 'pages/fromH5/index')
  await expect(app.row('交车地点')).toBeVisible()
  expect(bodies(forms)).toEqual([{ templateCode: 'PURC_WITH_TERMS' }])
  await backTo(app, SIGNING)
  await backTo(app, SIGNINGS)
  await tapTo(app, rows(app).nth(1), SIGNING)
  await expect(app.title).toHaveText('签约完成')
  // A finished agreement has nothing left to sign, so the panels with codes must be gone.
  await expect(app.screen.getByText('售车人签约')).toHaveCount(0)
  await tapTo(app, '查看审核', 'pages/purcSellAudit/checkflow')
})

test.describe('a payment by hand', () => {
  const payLink = `${PAY}?carCtrlOrdNo=${GROUP.withAgreements}&payAmount=412800.00`

  test('keeps everything over a lost connection, pays once, and the list reloads', async ({ app }) => {
    const paid = app.sent('/purcPaySubmit')
    await app.start(LIST)
    // Apart from `jno`, the extra names are also fields of the body that the page fills itself.
    // Their `x` must not get through: the body checked below takes only `jno` from them.
    await app.open(`${payLink}&jno=007&sss=x&proof=x&qeltFileRespVos=x&qeltFileDtoList=x&paymentTime=x`)
    await expect(app.screen).toContainText(
      new RegExp(`集采订单\\s*${GROUP.withAgreements}.*集采总价\\s*412,800.00`, 's'),
    )
    // An amount that comes with the link can't be changed by hand.
    await expect(app.row('付款金额').getByRole('textbox')).toHaveCount(0)
    await app.button('提交').click()
    await expect(app.toast).toHaveText('请输入人工付款方式')
    await turn(app, link(app, '人工付款方式'), '现金')
    await link(app, '付款凭证').click()
    await pickFiles(app.button('相册选择'), photo(1), photo(2))
    await expect(app.screen.getByText('文件列表(2)')).toBeVisible()
    await app.button('关闭').click()
    await input(app, '付款备注').fill('尾款')

    // The request is lost on its way, so nothing was paid. What was typed and both files must
    // still be there for the next attempt.
    await app.lose('/purcPaySubmit')
    await app.button('提交').click()
    await expect(app.toast.last()).toHaveText('请检查您的手机网络连接是否正常')
    await app.button('提交').click()
    await app.answer('重新提交')
    await app.isOn(LIST)
    await expect(rows(app).first()).toContainText('采购完成')

    // The first two bodies must be equal, `paymentTime` included, so the repeat is recognisably
    // the same payment. A third request would land in `more`.
    const [lost, sent, ...more] = bodies(paid)
    const paths = sent.qeltFileDtoList[0].filePathList
    expect([lost, more]).toEqual([sent, []])
    // The same two files are expected in three places: both file lists, and `proof`, which joins
    // their paths with a comma.
    expect(sent).toEqual({
      carCtrlOrdNo: GROUP.withAgreements,
      jno: '007',
      payAmount: '412800.00',
      sss: '人工付款',
      offlinePayforType: 284,
      paymentTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      handleRemark: '尾款',
      qeltFileRespVos: [{ fileType: '1016', filePathVoList: expect.any(Array) }],
      qeltFileDtoList: [
        { fileType: '1016', filePathList: [expect.stringContaining('car-1'), expect.stringContaining('car-2')] },
      ],
      proof: `${paths[0]},${paths[1]}`,
    })
  })

  test('without an amount can’t go out', async ({ app }) => {
    const paid = app.sent('/purcPaySubmit')
    await app.start(`${PAY}?carCtrlOrdNo=${GROUP.withAgreements}`)
    await app.button('提交').click()
    await expect(app.toast).toHaveText('请输入付款金额')
    // The missing amount has to stop the form before any request goes out.
    expect(paid).toEqual([])
  })

  test('shows where the order stands after a lost answer, and asks before a paid one is paid again', async ({
    app,
  }) => {
    const paid = app.sent('/purcPaySubmit')
    await app.start(payLink)
    await turn(app, link(app, '人工付款方式'), '微信')
    // Unlike `lose`, this lets the payment take effect and hides only the answer, so the page
    // can't know the outcome from its own request.
    await app.loseAnswer('/purcPaySubmit')
    await app.button('提交').click()
    await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
    // The first tap finds that the order has moved on and only reports it. The second would pay an
    // order that is already paid, so it asks, and 取消 ends it. One request in all must have gone
    // out.
    for (const [told, answer] of [
      ['集采状态：采购付款中 → 采购完成', '知道了'],
      ['该集采订单已完成付款', '取消'],
    ] as const) {
      await app.button('提交').click()
      await expect(app.dialog).toContainText(told)
      await app.answer(answer)
    }
    expect(bodies(paid)).toMatchObject([{ proof: '', qeltFileDtoList: [{ fileType: '1016', filePathList: [] }] }])
  })

  // In both cases the page can say no more than that the payment may have taken effect: 1000.00 is
  // only a part of the 412,800.00, and the second link has no order to look up.
  for (const [doubt, query] of [
    ['a part of the price', `carCtrlOrdNo=${GROUP.withAgreements}&payAmount=1000.00`],
    ['a link that names no order', 'payAmount=1000.00'],
  ]) {
    test(`asks before ${doubt} is sent again`, async ({ app }) => {
      const paid = app.sent('/purcPaySubmit')
      await app.start(`${PAY}?${query}`)
      await turn(app, link(app, '人工付款方式'), '微信')
      await app.loseAnswer('/purcPaySubmit')
      await app.button('提交').click()
      await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
      await app.button('提交').click()
      await expect(app.dialog).toContainText('可能已经生效')
      await app.answer('取消')
      await app.isOn(PAY)
      expect(paid).toHaveLength(1)
    })
  }

  test('of an equal instalment by another link is another payment, the same link once more is not', async ({ app }) => {
    const paid = app.sent('/purcPaySubmit')
    await app.start(LIST)
    // The first two links differ in `instalment` alone and count as two payments of the same
    // amount. The third repeats the second link, so it has to end in a dialog and not in a third
    // request.
    for (const instalment of [1, 2, 2]) {
      await app.open(`${PAY}?payAmount=1000.00&carCtrlOrdNo=${GROUP.withAgreements}&instalment=${instalment}`)
      await turn(app, link(app, '人工付款方式'), '微信')
      await app.button('提交').click()
      if (paid.length < 2) await app.isOn(LIST)
    }
    await expect(app.dialog).toContainText('状态尚未更新')
    expect(paid).toHaveLength(2)
  })

  test('that was refused is not taken for paid when the order goes on from signing to paying', async ({ app }) => {
    // A prepared reply serves one request, so two are needed to keep the order at `PURC_SIGN`
    // until the payment has been refused. The next look then finds the real state, one step
    // further.
    for (const _ of ['load', 'look'])
      await app.reply(`/detailNew/${GROUP.withAgreements}`, { code: '000000', data: { carCtrlSts: 'PURC_SIGN' } })
    await app.reply('/purcPaySubmit', { code: '999999', msg: '合同未签署' })
    await app.start(payLink)
    await turn(app, link(app, '人工付款方式'), '微信')
    await app.button('提交').click()
    await expect(app.toast).toHaveText('合同未签署')
    // The order did change since the refusal, but only from signing to paying. The page must
    // report that step without claiming success, and the tap after it must really pay.
    await app.button('提交').click()
    await expect(app.dialog).toContainText('集采状态：采购签约中 → 采购付款中')
    await app.answer('知道了')
    await app.button('提交').click()
    await expect(app.toast.last()).toHaveText('付款成功')
  })
})
