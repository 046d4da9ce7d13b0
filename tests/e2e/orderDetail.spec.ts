/*
 * Reads an order with its purchase and sale sides and then changes it through the forms behind the
 * bottom bar and the 更多 menu. The order page is the hub: helpers open a page from it and return to
 * it, and after a change the tests look there for the new value. Failed, held and substituted
 * answers separate a missing record from a refused one and show that forms start from current
 * data. Recorded bodies show what was sent and how often.
 */
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { backTo, bar, bodies, input, success, tab, tapTo } from '../support/steps'

const DETAIL = 'pages/viewDetails/index'
const VIEWER = 'pages/agreement/index'
const FORM = 'pages/fromH5/index'
const PARTNERS = 'pages/purcSellAudit/partList'
const NO_RIGHT = '抱歉，您暂时没有权限查询此模块信息'

/**
 * Takes anything that has a carOrderNo, so a whole sample car or a bare object will do; without a
 * route it leads to the order page.
 */
const link = ({ carOrderNo }: { carOrderNo: string }, route = DETAIL) => `${route}?carOrderNo=${carOrderNo}`
const tabs = (app: App) => app.screen.getByRole('tab')
const folded = (app: App) => app.screen.getByRole('menu')

/**
 * The entry exists in the menu only after 更多 is open, so a caller must be on the order page with
 * no sheet in the way.
 */
async function more(app: App, name: string, route: string) {
  await app.button('更多').click()
  await tapTo(app, folded(app).getByText(name), route)
}

/**
 * The viewer draws documents on a canvas, so arriving on the route is not enough: the canvas has
 * to be there before the step back. A caller starting elsewhere passes that page as the last
 * argument.
 */
async function look(app: App, label: string, route: string, from = DETAIL) {
  await tapTo(app, app.row(label), route)
  if (route === VIEWER) await expect(app.screen.locator('canvas').first()).toBeVisible()
  await backTo(app, from)
}

/**
 * Maps a row label to the file name its picture must end with, which catches a front side shown
 * for a back. Each preview has to be closed before the next row can be pressed.
 */
async function lookAtPictures(app: App, labels: Record<string, string>) {
  for (const [label, name] of Object.entries(labels)) {
    await app.row(label).first().getByRole('button').click()
    await expect(app.screen.locator(`.picture-viewer img[src$="${name}.webp"]`)).toBeVisible()
    await app.button('关闭预览').click()
    await expect(app.button('关闭预览')).toBeHidden()
  }
}

/**
 * Chooses an entry of a sheet and confirms it, then waits for the sheet to go, since it would
 * otherwise cover the form's own buttons.
 */
async function pickFirst(app: App, label: string, first: string) {
  await app.row(label).getByRole('button').click()
  const sheet = app.screen.getByRole('dialog')
  await sheet.getByText(first, { exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

const everything = CAR.soldWithTradeIn

test('a purchase from a company is read with its pictures, contracts and partners', async ({ app }) => {
  const contracts = app.sent('/qrySuccessBizContract/list')
  await app.start(link(everything))
  await expect(tabs(app)).toHaveText(['车辆信息', '采购信息', '出售信息'])
  await expect(app.row('交强险')).toContainText('无')
  await look(app, '过户期限补充协议', VIEWER)

  await tab(app, '采购信息').click()
  await expect(app.row('售车人类型')).toContainText('公司')
  await lookAtPictures(app, {
    营业执照: 'paper-business',
    法人身份证人像面: 'id-front',
    车主身份证反面: 'id-back',
  })
  await look(app, '购车电子协议', VIEWER)
  await look(app, '车主意愿视频', 'pages/common/carVideo')

  await tapTo(app, app.row('合车信息'), PARTNERS)
  const second = app.screen.getByRole('region', { name: '合伙人信息2' })
  // Name, amount and share have to stand in one region in this order, so figures of the other
  // partner cannot satisfy the check.
  await expect(second).toContainText(/合伙中.*邹静怡.*13,637\.50.*12\.5%/)
  await expect(app.row('合伙购车协议（邹静怡）')).toContainText('文件(1)')
  await look(app, '合伙购车协议（丁雨薇）', VIEWER, PARTNERS)
  await second.getByRole('group', { name: '收款人信息' }).click()
  await expect(app.row('收款人姓名')).toContainText('邹静怡')
  // Up to here, with the partners page opened once and several contracts viewed, the contracts
  // were asked for a single time.
  expect(bodies(contracts)).toEqual([{ bizNo: everything.carOrderNo, contractBusiType: '35' }])

  // Opened by a link instead of from the order, the page has a single region, the one with the
  // signing information.
  await app.open(link(everything, PARTNERS))
  await expect(app.screen.getByRole('region')).toHaveText([/^签约信息.*丁雨薇/])
})

test('a sale to a person is read with its pictures, contract and other income', async ({ app }) => {
  await app.start(link(everything))
  await tab(app, '出售信息').click()
  await expect(app.row('车辆售价(元)')).toContainText('123,500.00包含定金和全款')
  await expect(app.row('过户人住址')).toContainText('望舟路79号')
  await lookAtPictures(app, { 购车人身份证正面: 'id-front', 过户人身份证反面: 'id-back' })
  await look(app, '售车电子协议', VIEWER)

  const fees = app.sent('/selectSellOtherFeeList')
  await tapTo(app, app.row('其他销售收入项'), 'pages/orderDetail/feeItemList')
  await expect(app.row('延保收入')).toContainText('2,680.50')
  expect(bodies(fees)).toEqual([{ carOrderNo: everything.carOrderNo }])

  await app.open(link(CAR.partlyPaid, 'pages/orderDetail/payMentInfo'))
  await expect(app.screen.getByRole('region', { name: '费用信息1' })).toContainText(
    /5,000\.00.*人工付款.*定金.*付款凭证/,
  )
  // The empty answer is set before going back, so the list has to ask again on return and replace
  // the fees it showed earlier.
  await app.reply('/selectSellOtherFeeList', success([]))
  await backTo(app, 'pages/orderDetail/feeItemList')
  await expect(app.screen.getByText('暂无数据')).toBeVisible()
})

test('a user without permissions has the car and its tags only', async ({ app }) => {
  await app.start(link(everything), 'guest')
  await expect(tabs(app)).toHaveText(['车辆信息'])
  await expect(app.screen.locator('.bottom-view button')).toHaveText(['修改车辆标签'])
})

test('only an answer says that a side is closed; no form over it starts empty', async ({ app }) => {
  // A lost request says nothing about rights, so the page offers a retry and no menu, and must not
  // claim that permission is missing.
  await app.lose('/ordDetailQry')
  await app.start(link(CAR.settling), 'admin~purc:detailQuery:app')
  await expect(app.button('重试')).toBeVisible()
  await expect(app.screen).not.toContainText(NO_RIGHT)
  await expect(app.button('更多')).toHaveCount(0)
  await app.button('重试').click()
  // With the answer there, the two sides differ: the purchase has no tab at all, while the sale
  // keeps its tab and shows the refusal inside.
  await expect(tabs(app)).toHaveText(['车辆信息', '出售信息'])
  await tab(app, '出售信息').click()
  await expect(app.screen).toContainText(NO_RIGHT)

  await app.button('更多').click()
  await expect(folded(app).getByRole('menuitem')).toHaveText([
    '修改采购备注',
    '修改销售备注',
    '修改分期信息',
    '修改车辆标签',
  ])
  // A link straight to the form gets around the menu, so the form itself has to refuse and offer
  // no confirmation.
  await app.open(link(CAR.settling, 'pages/viewDetails/updateSource'))
  await expect(app.screen).toContainText(NO_RIGHT)
  await expect(app.button('确认')).toHaveCount(0)

  // Without a flag a side is closed, though its record has come.
  await app.reply('/ordDetailQry', success({ ordSellInfoVo: { buyerTyp: 'P' }, ordPurcInfoVo: {} }))
  await app.open(link(CAR.settling))
  await tab(app, '出售信息').click()
  await expect(app.screen).toContainText(NO_RIGHT)
  await expect(bar(app)).toHaveText(['结账', '修改采购价', '更多'])

  // What was withheld is asked for before it is replaced.
  const asked = app.sent('/ordParam/detail')
  await more(app, '修改销售备注', FORM)
  await expect(input(app, '随车赠品')).toHaveValue('脚垫')
  expect(bodies(asked)).toEqual([{ carOrderNo: CAR.settling.carOrderNo, bizSceneCode: 'SELL_REMARK_PARM' }])
})

test('a sale is cancelled once, then the purchase without a reason', async ({ app }) => {
  const { carOrderNo } = CAR.depositReceived
  const [sales, purchases, checkouts] = [
    app.sent('/sellCancel'),
    app.sent('/purcCancel'),
    app.sent('/checkoutStatus/update'),
  ]
  await app.start(link({ carOrderNo }))
  // While the sale stands, the purchase cannot be cancelled; the button appears only after the car
  // is for sale again.
  await expect(app.button('取消采购')).toHaveCount(0)
  await tapTo(app, '取消出售', 'pages/viewDetails/cancelSale')
  await expect(app.title).toHaveText('订单出售取消')
  await input(app, '取消原因').fill('客户贷款未通过')
  // A second tap must not cancel twice; the single sale body at the end confirms it.
  await app.doubleTap(app.button('确定'))
  await expect(app.toast).toHaveText('取消成功')
  await app.isOn(DETAIL)
  await expect(app.row('订单状态')).toContainText('车辆待出售')

  await app.button('结账').click()
  await app.answer('确定')
  await expect(app.row('结账状态')).toContainText('已结账')
  // After closing the account the button offers the opposite step, while the request had sent Y.
  await expect(app.button('未结账')).toBeVisible()

  // The same page serves both cancellations. Here it warns that the order ends, and a reason is
  // optional: it goes out as an empty string.
  await tapTo(app, '取消采购', 'pages/viewDetails/cancelSale')
  await expect(app.screen).toContainText('该订单将终止，请谨慎操作！')
  await tapTo(app, '确定', DETAIL)
  await expect(app.row('订单状态')).toContainText('订单取消')
  expect([sales, checkouts, purchases].map(bodies)).toEqual([
    [{ carOrderNo, cancelReason: '客户贷款未通过' }],
    [{ carOrderNo, checkoutStatus: 'Y' }],
    [{ carOrderNo, cancelReason: '' }],
  ])

  // The order number alone does not say which of the two cancellations is meant, so the page
  // reports an incomplete link and offers no button.
  await app.open(link(CAR.soldWithTradeIn, 'pages/viewDetails/cancelSale'))
  await expect(app.screen).toContainText('链接不完整')
  await expect(app.button('确定')).toHaveCount(0)
})

test('a price waits for its record, and what was typed outlives a failed save', async ({ app }) => {
  const PRICE = 'pages/viewDetails/updatePurcPrice'
  const saves = app.sent('/prucPrice/update')
  await app.start(link(CAR.withPartners))
  // The first load fails and the second is held, so the form is seen in both states without a
  // record: a retry, then a loading text, and in neither a price to edit or submit.
  await app.lose('/prucPrice/qryDetail')
  await more(app, '修改采购价', PRICE)
  await expect(app.button('重试')).toBeVisible()
  const release = await app.hold('/prucPrice/qryDetail')
  await app.button('重试').click()
  await expect(app.screen).toContainText('加载中')
  await expect(app.screen.getByRole('textbox').or(app.button('确定'))).toHaveCount(0)
  await release()

  // The faults come in the order of the fields. The empty price is reported first; once 190000.5
  // is in, the missing choice is next. The loop thus leaves a valid price behind for the steps
  // below.
  for (const [typed, fault] of [
    ['', '请输入采购价'],
    ['190000.5', '请选择是否同步修改采购付款金额'],
  ] as const) {
    await input(app, '采购价(元)').fill(typed)
    await app.button('确定').click()
    await expect(app.screen.getByRole('alert')).toHaveText(fault)
  }
  await pickFirst(app, '同步修改采购付款金额', '是')
  // The save is lost after the form became valid. Price and choice must both survive, because the
  // next 确定 is pressed without filling anything in.
  await app.lose('/prucPrice/update')
  await app.button('确定').click()
  await expect(app.toast).toContainText('网络')
  await expect(input(app, '采购价(元)')).toHaveValue('190000.5')
  await tapTo(app, '确定', DETAIL)
  await tab(app, '采购信息').click()
  await expect(app.row('采购价(元)')).toContainText('190000.50')
  // Index 1 is the retry after the lost save. The price is sent as typed, 190000.5, while the
  // order page shows it as 190000.50.
  expect(bodies(saves)[1]).toEqual({
    carOrderNo: CAR.withPartners.carOrderNo,
    vinNo: 'LLY7K2D51L2649464',
    carBrand: '砺远X7 2020款 2.0T 四驱尊享版 7座 国六',
    partnershipCarFlg: 'Y',
    purcPrice: '190000.5',
    updatePurcPayPriceFlg: 'Y',
  })

  // For this car the choice is already made when the form opens, unlike the car above, where
  // leaving it open was a fault.
  await app.open(link(CAR.showpiece, PRICE))
  await expect(app.row('同步修改采购付款金额').getByRole('button')).toHaveText('是')
})

test('instalments and the source of the tab in view are changed', async ({ app }) => {
  const { carOrderNo } = everything
  const [terms, sources] = [app.sent('/update/installmentInfo'), app.sent('/editCarCustomerSource')]
  await app.start(link(everything))
  await tab(app, '出售信息').click()
  await more(app, '修改分期信息', 'pages/viewDetails/installmentInfo')
  await input(app, '金融专员').fill('夏听澜')
  // The answer has code 200 but carries a message instead of a success. The form must show that
  // message and stay, so that it can be submitted again.
  await app.reply('/update/installmentInfo', { code: 200, msg: '订单正在结算' })
  await app.button('提交').click()
  await expect(app.toast).toHaveText('订单正在结算')
  await tapTo(app, '提交', DETAIL)
  await expect(app.row('金融专员')).toContainText('夏听澜')
  // Only the last field was changed, yet the whole set goes out, so values that were loaded must
  // be returned unaltered.
  expect(bodies(terms)[1]).toEqual({
    carOrderNo,
    installmentFlg: 'Y',
    downPayment: '37980.00',
    bankLoanAmount: '40000.00',
    installmentPeriods: 36,
    installmentCompName: '澜江汽车金融有限公司',
    installmentRateMonth: '0.45',
    saleRebateRatio: '1.5',
    financierNm: '夏听澜',
  })

  const choices = app.sent('/sourceConfig/qryList')
  // Each round stays on one tab. The menu must offer just the source entry of that side, and the
  // title, labels and saved field follow it.
  for (const [side, label, chosen] of [
    ['出售信息', '客户来源', '到店'],
    ['采购信息', '车辆来源', '老客户介绍'],
  ] as const) {
    await tab(app, side).click()
    await app.button('更多').click()
    await expect(folded(app).getByText(/来源/)).toHaveText([`修改${label}`])
    await tapTo(app, folded(app).getByText(/来源/), 'pages/viewDetails/updateSource')
    await expect(app.title).toHaveText(`修改${label}信息`)
    await expect(app.row(label)).toContainText(chosen)
    await input(app, `${label}备注`).fill('朋友介绍')
    await tapTo(app, '确认', DETAIL)
    await expect(app.row(`${label}备注`)).toContainText('朋友介绍')
  }
  // The substituted record has a source but no remark, and the link names the side. Confirming
  // without typing must send the remark as an empty string, as the third body shows.
  await app.reply('/ordDetailQry', success({ ordPurcInfoFlg: true, ordPurcInfoVo: { purcCarSourceId: 31 } }))
  await app.open(`${link(everything, 'pages/viewDetails/updateSource')}&type=purc`)
  await tapTo(app, '确认', DETAIL)
  expect(bodies(choices)[0]).toEqual({ deleteFlg: '1', status: '1', sourceType: 'CUSTOMER_SOURCE' })
  expect(bodies(sources)).toEqual([
    { carOrderNo, sellCustomerSourceId: 41, sellCustomerSourceRemark: '朋友介绍' },
    { carOrderNo, purcCarSourceId: 31, purcCarSourceRemark: '朋友介绍' },
    { carOrderNo, purcCarSourceId: 31, purcCarSourceRemark: '' },
  ])
})

test('a remark that waits for approval is shown in place of its form until it is revoked', async ({ app }) => {
  const [gate, saves] = [app.sent('/queryFlow/proDefId'), app.sent('/ordParam/update')]
  await app.start(link(CAR.showpiece))
  await more(app, '修改采购备注', FORM)
  await input(app, '钥匙数量').fill('3')
  await app.button('提交').click()
  await app.answer('确定')
  await app.isOn(DETAIL)

  // The same menu entry now leads to the pending remark instead of the form. Revoking it brings
  // the form back with the old value 1, not the 3 that was waiting.
  await more(app, '修改采购备注', 'pages/fromH5/auditRemark')
  await tapTo(app, '撤销审核', DETAIL)
  await more(app, '修改采购备注', FORM)
  await expect(input(app, '钥匙数量')).toHaveValue('1')
  // Revoking does not go through the update request, so the one save is the submission.
  expect(saves).toHaveLength(1)
  expect(bodies(gate)[0]).toEqual({ carOrderNo: CAR.showpiece.carOrderNo, ordTaskType: '350' })
})

test('a remark does not start from the order as it was before the last change', async ({ app }) => {
  // This user's change takes effect without approval, so the next form has to start from 3.
  await app.start(link(CAR.showpiece), 'admin~approval')
  await more(app, '修改采购备注', FORM)
  await input(app, '钥匙数量').fill('3')
  await app.button('提交').click()
  // The hold is set before the confirmation because the order is asked for again on return. The
  // form is then opened while that answer is still out, when the only order at hand may be the one
  // from before the change.
  const release = await app.hold('/ordDetailQry')
  await app.answer('确定')
  await app.isOn(DETAIL)
  await more(app, '修改采购备注', FORM)
  await expect(input(app, '钥匙数量')).toHaveValue('3')
  await release()
})

test('the sale remark of a car in stock is saved and read again', async ({ app }) => {
  const { carOrderNo } = CAR.showpiece
  const [gate, saves] = [app.sent('/queryFlow/proDefId'), app.sent('/ordParam/update')]
  await app.start(link({ carOrderNo }), 'admin~approval')
  await more(app, '修改销售备注', FORM)
  await input(app, '随车赠品').fill('行车记录仪')
  await app.button('提交').click()
  await app.answer('确定')
  await app.isOn(DETAIL)
  await more(app, '修改销售备注', FORM)
  await expect(input(app, '随车赠品')).toHaveValue('行车记录仪')
  // The approval check for a sale remark uses type 360, where the purchase remark above uses 350.
  expect(bodies(gate)[0]).toEqual({ carOrderNo, ordTaskType: '360' })
  expect(bodies(saves)).toMatchObject([
    { carOrderNo, bizSceneCode: 'SELL_REMARK_PARM', ordRemarkFormParms: { gifts: '行车记录仪' } },
  ])
})

test('of two open orders each keeps its own tags and photos', async ({ app }) => {
  const saves = app.sent('/tag/modify')
  await app.start(link(CAR.showpiece))
  // The second order is opened on top of the first, and both pages stay alive. Changes to the
  // upper one must not show up in the lower one after going back.
  await app.open(link(CAR.brandNew))
  await more(app, '修改车辆标签', 'pages/carMent/carTagSelect')
  await app.row('车辆标签').getByRole('button').first().click()
  const sheet = app.screen.getByRole('dialog')
  await sheet.getByText('质保一年').click()
  await sheet.getByRole('button', { name: /确定/ }).click()
  await expect(sheet).toHaveCount(0)
  await tapTo(app, '确定', DETAIL)
  await expect(app.row('车辆标签')).toContainText('特价质保一年')
  // The request carries the complete selection, the tag the car already had and the new one, not
  // just the addition.
  expect(bodies(saves)).toEqual([{ carOrderNo: CAR.brandNew.carOrderNo, tagIdList: [4, 6] }])

  // A locator is evaluated at each use, so this one serves the image lists of both orders.
  const photos = app.screen.getByRole('button', { name: '查看图片' }).locator('img')
  await tapTo(app, '对外照片共1张', 'pages/common/imageList')
  await expect(photos).toHaveAttribute('src', /car-5/)
  await backTo(app, DETAIL)
  // The first step back leaves the images, this one leaves the second order; the first order then
  // has to show its own tags and its three photos.
  await backTo(app, DETAIL)
  await expect(app.row('车辆标签')).toContainText('一手车准新车')
  await tapTo(app, '对外照片共3张', 'pages/common/imageList')
  await expect(photos.first()).toHaveAttribute('src', /car-detail/)

  // A car record without any photo field must count as 0 photos, not leave the number blank or
  // keep the 3 from before.
  await app.reply('/ordDetailQry', success({ ordCarInfoVo: {} }))
  await backTo(app, DETAIL)
  await expect(app.button('对外照片共0张')).toBeVisible()
})
