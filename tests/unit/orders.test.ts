/*
 * Checks how order records are turned into what the order screens show: the rows of the purchase
 * and sale sheets, the payee line, the facts in the head, the actions offered and the card in a
 * list. Most cases are tables that run a partial order through one function and name the texts
 * wanted and unwanted. Only the actions need a mounted page, since they depend on a load.
 */
import { describe, expect, test } from 'vitest'
import type { OrdBaseInfoVo } from '@/api/orders/detail'
import { payeeText } from '@/areas/orders/dealRows'
import { headFacts } from '@/areas/orders/headFacts'
import { useOrderActions } from '@/areas/orders/orderActions'
import { cardOf } from '@/areas/orders/orderCard'
import { purcInfo, type Purchase } from '@/areas/orders/purcInfo'
import { sellInfo, type Sale } from '@/areas/orders/sellInfo'
import { sheetsOf } from '@/components/car-record-sheet/rows'
import { useLoad } from '@/composables/useLoad'
import { onPage, settled } from '../support/screen'
import { expectRows, type Case } from '../support/sheets'

const scans = (fileType: string) => [{ fileType, filePathVoList: [{ filePath: 'a.jpg', ossFilePathList: [] }] }]

describe('the purchase', () => {
  // -1, as number or text, stands for no value and removes the row, whereas a price of '0.00'
  // keeps the row with nothing in it. `selfPayAmt` of 0 is shown as 0, and `otherPurcFee` of
  // '0.00' drops out. The agent's settlement needs both an amount and 'PRIVATE': 5000 with
  // 'PUBLIC' shows no row.
  test.each<Case<Purchase>>([
    [{}, ['采购价(元)=', '费率=', '收款人信息'], ['采购合同信息', '车辆复检信息', '售车人证件号', '法人', '合车信息']],
    [{ purcPrice: -1, feeRatio: '-1', selfPayAmt: 0 }, ['车商自付金额(元)=0'], ['采购价(元)', '费率']],
    [{ purcPrice: '0.00', otherPurcFee: '0.00' }, ['采购价(元)='], ['其他采购费用']],
    [{ delegateSettleAmt: 5000, ownerAccProperty: 'PUBLIC' }, [], ['经纪结算金额']],
    [{ delegateSettleAmt: 5000, ownerAccProperty: 'PRIVATE' }, ['经纪结算金额(元)=5000'], []],
    [{ carReplaceFlg: 'Y', replaceCarSellAmt: 21000.5 }, ['销售车金额=21000.5', '采购抵扣金额(元)='], []],
    [
      { sellerTyp: 'P', sellerCerType: 'IDCARD', sellerIdCrad: '9' },
      ['售车人证件号=9', '售车人身份证反面#144'],
      ['手持'],
    ],
    [{ sellerTyp: 'P', sellerCerType: 'PASSPORT' }, ['手持证件照#179'], ['营业执照']],
    [{ sellerTyp: 'C', purcSignMethod: 'ONLINE' }, ['营业执照#152', '法人身份证国徽面#223', '法人名称='], ['#143']],
    [{ sellerTyp: 'C', purcSignMethod: 'OFFLINE', legalSignFlg: 'N' }, ['营业执照#152'], ['#222', '法人名称']],
    [{ orginOwnerFlg: 'N', orginOwnerCerType: 'IDCARD' }, ['营业执照#154', '车主身份证正面#145'], ['#180']],
    [{ ordFiles: scans('113') }, ['采购合同信息', '购车合同照片'], ['电子协议']],
    [
      { ordPurcContractInfoVo: { purcContractPath: 'a', buyerContractPath: null } },
      ['车商电子协议=点击查看'],
      ['购车电子', '合同照片'],
    ],
    [{ recheckSts: 'NOT_INIT' }, [], ['复检']],
    [{ recheckSts: 'RECHECK_FAILED' }, ['复检状态=复检不通过', '复检凭证'], []],
  ])('%j', (...row) => expectRows(purcInfo, row))

  // The account is cut to its last four digits, 991234 to 1234, and a shorter one stays whole.
  // Without a bank the space before the digits remains, and an unknown kind leaves just the
  // brackets.
  test.each([
    [
      { recAcctInfoType: 'COMPLETE', recAcctType: '05', recName: 'N', acctBnk: 'B', acctNo: '991234' },
      '完整信息-企业收款-N(B 1234)',
    ],
    [{ recAcctInfoType: 'SIMPLE', recAcctType: '01', recName: 'N', acctNo: '123' }, '简易信息-N( 123)'],
    [{ recAcctInfoType: 'OTHER' }, '( )'],
  ])('payee %j', (payee, text) => expect(payeeText(payee)).toBe(text))
})

describe('the sale', () => {
  const another = { transOwnerFlg: 'N', transOwnerCerType: 'PASSPORT' }

  // Amounts are cut to two places, not rounded: 1234.567 gives 1,234.56. The date 20250309 is
  // split into 2025-03-09. The new owner's address comes from `transOwnerAddr` for buyer type 'P'
  // and from `transOwnerAddress` for 'C'. A province without a city leaves the city row empty.
  test.each<Case<Sale>>([
    [{}, ['车辆售价(元)', '出售日期=', '是否分期='], ['购车人', '销售合同信息', '销售定金']],
    [{ buyerPrice: '-1', sellDt: -1, installmentFlg: -1 }, [], ['车辆售价', '出售日期', '分期']],
    [{ sellDt: 20250309, sellCarDeposit: 1234.567 }, ['出售日期=2025-03-09', '销售定金(元)=1,234.56'], []],
    [{ purcReplaceCarFlg: 'Y', replaceCarSellDdtAmt: 1 }, ['置换车=是'], ['销售抵扣金额']],
    [{ installmentFlg: 'Y', downPayment: 0, installmentPeriods: 36 }, ['首付金额(元)=', '分期期数=36'], []],
    [{ buyerTyp: 'X' }, ['购车人信息'], ['购车人类型']],
    [
      { buyerTyp: 'P', ...another, transOwnerAddr: '甲' },
      ['过户人住址=甲', '手持证件照#181', '手持证件照#182'],
      ['公司'],
    ],
    [
      { buyerTyp: 'C', ...another, transOwnerAddress: '乙' },
      ['过户人住址=乙', '过户人身份证人像面#160'],
      ['手持', '#224'],
    ],
    [
      { buyerTyp: 'C', accountNo: '62', buyerAccountProvince: '江苏省' },
      ['银行账号=62', '开户行城市=', '法人名称='],
      [],
    ],
    [{ buyerTyp: 'C', buyerAccountProvince: '江苏省', buyerAccountCity: '苏州市' }, ['开户行城市=江苏省 - 苏州市'], []],
    [{ ordFiles: scans('1151') }, ['销售定金信息', '售车合同照片'], ['销售合同信息', '电子协议']],
  ])('%j', (...row) => expectRows(sellInfo, row))

  test('other income can be opened while it has no amount', () => {
    const lines = sheetsOf(sellInfo[0]!, { sellCarOtherFee: 0 })[0]!.lines()
    // The line has to carry a function to open it along with the placeholder, or an amount of 0
    // could not be opened from this row.
    expect(lines).toContainEqual(expect.objectContaining({ text: '', empty: '请输入', to: expect.any(Function) }))
  })
})

/**
 * 丙 is both seller and sales operator, and the head of the first case lists the seller but no
 * separate operator. 甲 and 乙 differ, so both purchase roles appear there.
 */
const people = { purcPerson: '甲', purcOperator: '乙', salePerson: '丙', sellOperator: '丙', traderName: '丁' }

test.each<[OrdBaseInfoVo, string]>([
  [{ purcTyp: '03', ...people }, '自营采购 订单状态 采购员 销售员 采购操作员 交易模式 结账状态 交易方 创建时间'],
  [{ purcTyp: '02', ...people, deptName: '戊' }, '挂靠采购 订单状态 交易模式 结账状态 采购部门 车商名称 创建时间'],
  [{ ownerAccProperty: 'PRIVATE' }, '联合采购 订单状态 交易模式 结账状态 车商名称 经纪方 创建时间'],
])('the head of %j', (order, expected) => {
  // The first entry is the kind of purchase, compared by its text; from the rest the labels are
  // compared, and their order counts.
  const [kind, ...facts] = headFacts(order).flat()
  expect([kind!.text, ...facts.map(({ label }) => label)].join(' ')).toBe(expected)
})

test.each([
  ['PUBLIC', true],
  ['DELETGATE_SELL', false],
])('the sale of a car in mode %s can be cancelled: %s', async (ownerAccProperty, offered) => {
  const order = { ordBaseInfoVo: { ordSts: '11', ownerAccProperty } }
  const actions = onPage(() =>
    useOrderActions(
      'OD1',
      useLoad(async () => order),
      () => 'sell',
    ),
  )
  await settled()
  // The action is in the list in both modes; `show` alone tells whether it is offered, hence the
  // lookup by name before the check.
  expect(actions.value.find(({ name }) => name === '取消出售')!.show).toBe(offered)
})

test('a card leaves out what is empty, and a cancelled order its tags of pre-sale and workshop', () => {
  // A mileage of 0 is a value and is shown, while a missing order status leaves `states` empty.
  // With status '16' the tags for booking and workshop go, and the one for the mode stays.
  const order = { ownerAccProperty: 'PRIVATE', carBookSts: 'RESERVED', maintainSts: 'MT_END', mileage: 0 }
  expect(cardOf({ ...order, mntFlg: 'Y', detectionFlg: 'Y', brokerName: '甲', carStatus: 'ENTER' })).toEqual({
    lines: ['维保报告｜检测报告', '0万公里'],
    states: [],
    parties: '甲',
    tags: ['经纪', '已预售', '已整备'],
  })
  expect(cardOf({ ...order, ordSts: '16' }).tags).toEqual(['经纪'])
})
