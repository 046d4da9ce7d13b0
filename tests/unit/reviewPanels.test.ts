/*
 * Mounts review panels by file name and checks them through what they draw. show puts a panel on a
 * page with its record in a ref, so a test can replace the record to play a later load, and lines
 * and pictures then read the document anew. A large table pairs records with the lines that must
 * appear and the words that must not. The tests after it cover pictures, navigation, and sums that
 * arrive late or fail.
 */
import { expect, test, vi } from 'vitest'
import { h, shallowRef, type Component } from 'vue'
import { ordFeeList } from '@/api/audit/details'
import { Reported } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { parseRoute } from '@/platform/route'
import { byHand, onPage, settled } from '../support/screen'

// Vitest moves this call above the imports. Without a factory the module's functions become mocks
// that return undefined, so the panels import the same ordFeeList that the last test programs.
vi.mock('@/api/audit/details')

/**
 * Loads the panels at once, keyed by path. A name that matches no file gives undefined, which the
 * ! in show hides from the type checker.
 */
const panels = import.meta.glob<Component>('@/areas/reviews/panels/*.vue', { import: 'default', eager: true })

function show(name: string, record: object) {
  // A shallowRef notices only that its value is replaced. Changing a field inside the record would
  // not redraw the panel, so tests assign a whole new record.
  const formData = shallowRef(record)
  const panel = panels[`/src/areas/reviews/panels/${name}.vue`]!
  const open = onPage(
    () => vi.spyOn(usePage(), 'open'),
    () => h(panel, { formData: formData.value }),
  )
  return { formData, open }
}

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)]
const row = (label: string) => all(`.info-item[aria-label="${label}"]`)[0]!
const pictures = () => all('img').map((image) => image.getAttribute('src'))

/** Titles and captions, and rows as `label=value`. */
const lines = () =>
  all('h2, .info-item, .file-tiles > *').map((line) =>
    line.matches('.info-item')
      ? `${line.getAttribute('aria-label')}=${line.querySelector('.value')!.textContent.trim()}`
      : line.textContent.replace('暂无图片', '').trim(),
  )

/**
 * Each name becomes one file with two entries in ossFilePathList. A caption that counted those
 * entries would say 4 for two names instead of 2.
 */
const group = (fileType: string, ...names: string[]) => ({
  fileType,
  filePathVoList: names.map((name) => ({ filePath: `${name}.jpg`, ossFilePathList: [`${name}.jpg`, `${name}.jpg`] })),
})

const payees = { payeeDropDownListRspVoList: [{ id: 7, bankInfo: '甲 澜江银行' }] }
/**
 * The names and dates all differ, so a row gives away which field it was filled from:
 * carRecheckReview shows 甲 and 一日 from this record, partInfoAudit 丙 and 二日.
 */
const header = { applyName: '甲', createBy: '乙', applyNm: '丙', createTime: '一日', applyTime: '二日' }

// prettier-ignore
test.each<[panel: string, record: object, shown: string[], hidden: string[]]>([
  ['carRecheckReview', {}, ['订单编号=', '交易方=', '复检状态='], ['VIN', '交易模式', '经纪方', '品牌', '发起人', '申请时间']],
  ['carRecheckReview', { ...header, recheckSts: 'RECHECK_FAILED' }, ['发起人=甲', '申请时间=一日', '复检状态=复检不通过'], []],
  ['carRecheckReview', { createBy: '乙', applyTime: '二日' }, ['发起人=乙', '申请时间=二日'], []],
  ['partInfoAudit', header, ['VIN码=', '品牌车型=', '发起人=丙', '申请时间=二日'], ['经纪方', '合伙信息']],
  ['partInfoAudit', { carPartnerVoList: [{ amt: 99.999, stockPropotion: 0 }, {}] }, ['合伙信息2', '出资金额=99.99', '合伙人股份占比=0%', '合伙人股份占比='], ['结算']],
  ['partPayAudit', { jrnType: '05', carPartnerVoList: [{ settleAmt: 1200 }] }, ['合伙信息', '结算金额=1,200.00', '付款类型='], []],
  ['partSignReview', { signMethod: 'X', signerList: [{ phone: '', legalPhone: '139' }] }, ['签约方式=线下签约', '签约信息1', '联系电话=139'], ['电子合同', '线下合同']],
  ['preSginReview', { signMethod: 'ONLINE' }, ['签约方式=电子签约', '电子合同补充字段=点击查看'], ['线下合同', '发起']],
  ['carGroupReplenishReview', { traderName: '甲', carCtrlPurcVo: null }, ['交易方=', '签约方式='], ['经纪方', '补充协议=']],
  ['carGroupReplenishReview', { signMethod: 'OFFLINE', carCtrlPurcVo: { ownerAccProperty: 'CUSTOM_PRIV', brokerName: '乙' } }, ['交易模式=自定义模式', '经纪方=乙'], ['点击查看']],
  ['contractReview', { ...payees, signSaleVo: { sellerTyp: 'P' }, oldPurcPrice: 0, purcSignMethod: 'ONLINE' }, ['卖方信息'], ['澜江', '售车人', '牌证', '原采购', '寄售合同']],
  ['contractReview', { requestSource: 'REPL_PURC', carBusinessInsureFlg: 'N', oldPurcPrice: 120000 }, ['商业险=否', '交强险=请选择', '原采购合同价（元）=120000'], ['险到期']],
  ['contractReview', { ...payees, signSaleVo: { sellerTyp: '01', ownerFlg: 'Y' } }, ['售车人身份证人像面', '联系地址=', '甲 澜江银行=点击查看'], ['车主名称', '营业执照', '法人']],
  ['contractReview', { signSaleVo: { sellerTyp: '02', ownerFlg: 'N', ownerNm: '乙' } }, ['是否使用法人签约=请选择', '法人名称=', '车主名称=乙', '车主身份证国徽面'], ['售车人身份证']],
  ['supplementalAgree', { ordTaskType: '70', purcPrice: 1, applyNm: '丙' }, ['发起人=丙', '合同信息'], ['解除', '采购', '卖方']],
  ['supplementalAgree', { ordTaskType: '430', uptPurcPrice: 118500.5, terminateContractRspVo: { terminateReason: '议价' } }, ['修改后采购价(元)=118,500.50', '同步修改采购付款金额=否', '卖方信息', '解除原因=议价'], []],
  ['carMaintainReview', { status: 'MT_PROCESSING', mtStartTime: '一日', extMaintainDetailVos: [{ itemAmt: 1500 }] }, ['整备状态=整备中', '整备开始时间=一日', '金额(元)=1,500.00'], ['结束时间']],
  ['collRefundReview', { refundAmt: 1200.5 }, ['本次退款金额=1200.5'], []],
  ['cancelPurcReview', { otherPurcFee: 0, replaceCarBrand: '甲' }, ['是否置换车=否', '车辆类别=新车', '采购合同价=0.00'], ['置换车型', '其他采购']],
  ['cancelPreSellReview', { carEstSellAmt: 98000.5, status: 'CANCEL_AUDIT' }, ['预估售价=98000.5', '状态=预售取消中'], []],
  ['cancelSellReview', { buyerInfoVo: { sellType: 'X' } }, ['购车人信息', '是否分期='], ['购车人类型']],
  ['cancelSellReview', { buyerInfoVo: { sellType: 'P', perCerType: 'IDCARD', ownerCerType: 'PASSPORT' } }, ['购车人身份证反面=暂无图片', '证件类型=护照'], ['手持', '过户人名称']],
  ['cancelSellReview', { buyerInfoVo: { sellType: 'C', accountProvince: '江苏省', accountCity: '苏州市' } }, ['购车人类型=公司', '开户行城市=江苏省'], ['法人名称', '法人身份证']],
  ['carBatchSaleReview', { sellSignMethod: 'X' }, ['签约方式=', '车辆信息=车辆信息完善后将展示'], ['合同', '发起']],
  // Added as numbers these make 0.7999…, and would be cut to 0.79.
  ['carBatchSaleReview', { batchSellCarVoList: [{ sellAmt: 0.7 }, { sellAmt: '0.1' }] }, ['车辆信息=共2辆 - 0.80'], []],
])('%s over %j', (panel, record, shown, hidden) => {
  show(panel, record)
  // Compares whole lines, so '订单编号=' demands a row that is there and empty. Zero is not the same
  // as missing: a share of 0 reads 0%, an absent one stays blank. Amounts are cut, not rounded:
  // 99.999 reads 99.99.
  expect(lines()).toEqual(expect.arrayContaining(shown))
  // Hidden words match any part of a line, in labels and values alike, so '合同' rules out every
  // line that contains it. Comparing the filtered list with an empty one makes a failure print the
  // offending lines.
  expect(lines().filter((line) => hidden.some((part) => line.includes(part)))).toEqual([])
})

test.each([
  ['P', 'own.jpg', '过户人身份证正面=文件(2)'],
  ['C', 'buyers.jpg', '过户人身份证人像面=文件(1)'],
])('the transferee of a buyer of kind %s is shown by %s, with every picture', (sellType, picture, line) => {
  // Both lists hold type 160 under different names, so the picture tells which one was used: a
  // buyer of kind P takes traderPersonFiles, one of kind C takes qeltFileDtoList.
  const files = { traderPersonFiles: [group('160', 'own', 'own2')], qeltFileDtoList: [group('160', 'buyers')] }
  show('cancelSellReview', { buyerInfoVo: { sellType, ownerFlg: 'N', ...files } })
  // Only the first picture is drawn, while the caption counts them all: own and own2 give one
  // image and 文件(2).
  expect(pictures()).toEqual([picture])
  expect(lines()).toContain(line)
})

test.each([
  ['contractReview', { qeltFileRespVoList: [group('143', 'a', 'b')] }, ['a.jpg']],
  [
    'inventoryReview',
    { oldQeltFileRespList: [group('159', 'a')], qeltFileRespList: [group('159', 'b', 'c')] },
    ['a.jpg', 'b.jpg'],
  ],
])('%s shows the first picture of a group, and none that a later load lacks', async (panel, files, shown) => {
  // The seller stays the same over both loads, so the pictures have to go because the files are
  // gone, not because the seller's section is.
  const seller = { signSaleVo: { sellerTyp: '01' } }
  const { formData } = show(panel, { ...seller, ...files })
  expect(pictures()).toEqual(shown)
  // The new record has no file lists at all; pictures kept from the former record would belong to
  // something else.
  formData.value = seller
  await settled()
  expect(pictures()).toEqual([])
})

test('the payee of a refund is shown with the refund’s files; one that can’t be read opens nothing', async () => {
  const recInfoRespVos = [group('pos', 'new')]
  // The JSON breaks off after the colon, so parsing it throws. The click must swallow that and
  // leave the page where it is.
  const { formData, open } = show('collRefundReview', { recInfoJson: '{"recName":' })
  row('退款收款人信息').click()
  await settled()
  expect(open).not.toHaveBeenCalled()

  // The saved JSON carries its own files ('old') while the record carries others ('new'). The
  // route has to take the record's, and the & in the name must survive the encoding of the query.
  const recInfoJson = JSON.stringify({ recName: '甲&乙', qeltFileRespVos: [group('pos', 'old')] })
  formData.value = { refundNo: 'R1', recInfoJson, recInfoRespVos }
  await settled()
  row('退款收款人信息').click()
  await settled()
  expect(parseRoute(open.mock.calls[0]![0]).query).toEqual({
    type: 'refund',
    refundNo: 'R1',
    recInfoJson: JSON.stringify({ recName: '甲&乙', qeltFileRespVos: recInfoRespVos }),
  })
})

test('a settlement shows no sums before their answer, and no former ones after a failure', async () => {
  // byHand collects the calls in asked and leaves them open, so the test decides when each one
  // answers or fails.
  const { ask, asked } = byHand<unknown, object>()
  vi.mocked(ordFeeList).mockImplementation(ask)
  // Relies on the two sums being the last lines that the panel draws.
  const sums = () => lines().slice(-2)
  const { formData } = show('partSettleAudit', {})
  await settled()
  // Without a carOrderNo there is nothing to ask for, so no call may go out.
  expect([asked, sums()]).toEqual([[], ['收入=', '支出=']])

  formData.value = { carOrderNo: 'OD1' }
  await settled()
  expect(sums()).toEqual(['收入=', '支出='])
  // An expense of 0 reads 0.00, which sets a known zero apart from a sum that isn't there yet.
  await asked[0]!.answer({ incomeFeeAmt: 1500, payFeeAmt: 0 })
  expect(sums()).toEqual(['收入=1,500.00', '支出=0.00'])

  // The same number in a new object still counts as a new load and asks again.
  formData.value = { carOrderNo: 'OD1' }
  await settled()
  // The sums of the first answer, 1,500.00 and 0.00, must not stay on screen when the second call
  // fails.
  await asked[1]!.fail(new Reported())
  expect(sums()).toEqual(['收入=', '支出='])
})
