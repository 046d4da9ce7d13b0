/*
 * Drives forms and detail screens end to end, checking both what the user sees and which requests
 * leave the page. The route's query picks the scene and carries its data. Each test starts the app
 * itself, so none relies on another. Network outcomes are arranged before the tap or the opening
 * that triggers them: a lost request, a fixed reply or an aborted route. The two tests that loop
 * over a table go back to the work page after each row, so that the next row starts from the same
 * place.
 */
import { CAR } from '../../sample/world/lot'
import { taskKeys } from '../../sample/world/tasks'
import { expect, test } from '../support/app'
import { backTo, bar, face, OFFLINE, tapTo } from '../support/steps'

const SCENE = 'pages/fromH5/index'
const REVIEW = 'pages/fromH5/auditRemark'

test('the remark of an order is changed after a question, reviewed and revoked', async ({ app }) => {
  const { carOrderNo } = CAR.showpiece
  const { procInsId, ordTaskId } = taskKeys('350', carOrderNo)
  // The lists are stored as text: '[1, 3]' has to leave in the request below as ['1', '3']. The
  // note '[急]' only looks like a list, and must stay the string it is.
  const stored = { keyCount: '1', channel: '1', mortgage: '[1]', papers: '[1, 3]', note: '[急]' }
  const formData = encodeURIComponent(JSON.stringify(stored))
  await app.start(`${SCENE}?val=PURC_REMARK_PARM&update=true&carOrderNo=${carOrderNo}&formData=${formData}`)
  // The array fills as requests leave, so it is taken before the first tap; after 取消 it must still
  // be empty.
  const changes = app.sent('/ordParam/update')
  await app.row('钥匙数量').getByRole('textbox').fill('3')
  await app.button('提交').click()
  await app.answer('取消')
  expect(changes).toHaveLength(0)

  // One request is lost, so the first pass ends in the network toast and the second goes through.
  // The form has to stay open with its values in between, as nothing is typed again.
  await app.lose('/ordParam/update')
  for (const outcome of ['网络', '修改成功']) {
    await app.button('提交').click()
    await app.answer('确定')
    await expect(app.toast).toContainText(outcome)
  }
  await app.isOn('pages/work/index')
  // Index 0 is the lost attempt and index 1 the repeat that succeeded.
  expect(changes[1]!.postDataJSON()).toMatchObject({
    bizSceneCode: 'PURC_REMARK_PARM',
    ordRemarkFormParms: { keyCount: '3', mortgage: ['1'], papers: ['1', '3'], note: '[急]' },
  })

  // The form is refused at first, yet both review buttons must already be there; 重试 then loads it.
  await app.reply('/getFormId', { code: 403 })
  await app.open(`${REVIEW}?val=PURC_REMARK_PARM&procInsId=${procInsId}&ordTaskId=${ordTaskId}&dis=true`)
  await expect(bar(app)).toHaveText(['撤销审核', '查看审核'])
  await app.button('重试').click()
  // 1 is the count the form was opened with, 3 the one submitted above.
  for (const [name, keys] of Object.entries({ 修改前采购备注: '1', 修改后采购备注: '3' })) {
    const row = app.screen.getByRole('region', { name }).getByRole('group', { name: '钥匙数量' })
    await expect(row.getByRole('textbox', { disabled: true })).toHaveValue(keys)
  }
  const revocations = app.sent('/revokeFlow')
  await app.doubleTap(app.button('撤销审核'))
  await expect(app.toast).toHaveText('撤销成功')
  await app.isOn('pages/work/index')
  // Matching against an array of one also checks the length, so the double tap may send a single
  // revocation.
  expect(revocations.map((request) => request.postDataJSON())).toMatchObject([{ instanceId: procInsId, ordTaskId }])
})

test('a long text of a read-only form can be read whole', async ({ app }) => {
  const referrerPhone = '杭州岫禾澜舟二手车经纪服务有限责任公司城东分公司前台'
  const formData = encodeURIComponent(JSON.stringify({ referrerPhone }))
  await app.start(`${SCENE}?val=PURC_REMARK_PARM&dis=true&formData=${formData}`)
  // Ratio 1 asks for the whole box of the text in view. A textbox would keep the 26 characters on
  // one line and cut them off, hence the count of zero below.
  await expect(app.row('介绍人电话').getByText(referrerPhone)).toBeInViewport({ ratio: 1 })
  await expect(app.row('介绍人电话').getByRole('textbox')).toHaveCount(0)
})

test('a scene whose form fails to load, or that has none, offers no 提交', async ({ app }) => {
  await app.lose('/getFormId')
  await app.start(`${SCENE}?val=earnest`)
  await expect(app.title).toHaveText('电子合同补充字段')
  // Waiting for 重试 proves that the failure is drawn; a count of zero alone would also pass while
  // the page is still loading.
  await expect(app.button('重试')).toBeVisible()
  await expect(app.button('提交')).toHaveCount(0)
  await app.button('重试').click()
  await expect(app.screen).toContainText('公司暂未配置该表单')
  await expect(app.button('提交')).toHaveCount(0)
})

test('a choice whose list is lost opens no empty screen', async ({ app }) => {
  await app.start()
  for (const [screen, endpoint, label] of [
    ['pages/contractCustom/contractAdd', '/salesman/compList', '经销商'],
    ['pages/dealerMentInterior/queryPages', '/mngApp/salesList', '维护业务员'],
    ['pages/accountMent/remeBrushstroke', '/mng/cust/allUsr', '费用发起人'],
  ] as const) {
    const asked = app.sent(endpoint)
    await app.page.route(`**${endpoint}*`, (route) => route.abort())
    await app.open(screen)
    await face(app, label).click()
    // One request goes out with the opening and one with the tap, which asks again for the list it
    // lacks.
    await expect.poll(() => asked.length).toBe(2)
    await expect(app.toast).toHaveText(OFFLINE)
    // With the route gone the same tap gets its list, so the screen opens without a reload.
    await app.page.unroute(`**${endpoint}*`)
    await tapTo(app, face(app, label), 'pages/common/selectPages')
    await backTo(app, screen)
    await backTo(app, 'pages/work/index')
  }
})

test('a success without a record is no blank form: it says so, and sends nothing', async ({ app }) => {
  await app.start()
  // Each row holds a link, the request that fetches its record, and the text shown when that
  // record is null.
  for (const [link, endpoint, text] of [
    [`carMent/footer/enterRemark?carId=${CAR.showpiece.carId}&type=update&id=1`, '/carMemo/1', '备注不存在'],
    ['carMent/footer/addRemarkItem?id=1&back=update', '/customer/property/1', '备注项不存在'],
    [`carMent/footer/inventSts?carId=${CAR.showpiece.carId}`, '/inventoryDetailQuery', '暂无车辆信息'],
    ['contractCustom/contractDetail?workOrdId=HT1', '/contractApply/HT1', '工单不存在'],
    ['dealerMent/dealerDetail?authId=GD1', '/comp/mng/queryCompAuthInfo', '工单不存在'],
    ['dealerMentInterior/dealDetail?compId=1', '/tradeDetailQuery', '经销商不存在'],
    ['carFastEnter/index?vinNo=1', '/quickEnter/detail', '暂无车辆信息'],
    ['prePurcMent/prePurcDetail/prePurcUpdate?vinNo=1', '/quickEnter/detail', '暂无车辆信息'],
    ['sellCollMent/addSelfColl?carOrderNo=1&ordNo=1', '/qryReceSubInfo/1', '收款单不存在'],
    ['mine/info/edit', '/system/user/profile', '获取用户信息失败'],
    ['systemUser/index?userId=1', '/system/user/1', '获取用户信息失败'],
    ['interiorClient/clientDetail?carUsrId=1', '/mng/cust/detail/query', '客户不存在'],
    ['procurementPayment/payCheck/detail?batchNo=1', '/ordFeeApply/detail', '费用申请不存在'],
    ['prePurcMent/prePurcDetail/index?prePurcNo=1', '/carPrePurcOrder/detailQuery', '预采单不存在'],
    ['carMent/footer/inventStsReview?procInsId=1&ordTaskId=1', '/inventoryStsAudit/detail', '记录不存在'],
    ['accountMent/profitMode/detail?carOrderNo=1', '/feeManage/carDetail', '暂无利润信息'],
  ] as const) {
    await app.reply(endpoint, { code: '000000', data: null })
    await app.open(`pages/${link}`)
    // A plain string must match the whole text, so the scroller may hold the message and 重试 but no
    // field.
    await expect(app.screen.locator('.scroller')).toHaveText(`${text}重试`)
    await expect(bar(app)).toHaveCount(0)
    await backTo(app, 'pages/work/index')
  }
})
