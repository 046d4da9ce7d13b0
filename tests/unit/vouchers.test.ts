import { expect, test } from 'vitest'
import type { OrdRecipientInfo } from '@/api/audit/payees'
import type { PaySubOrder } from '@/api/payments/orders'
import { dealBigMoney } from '@/areas/payments/capitalAmount'
import { recipientInfo } from '@/areas/payments/recipientInfo'
import { particularsOf, partiesOf } from '@/areas/payments/voucher'
import { sheetsOf } from '@/components/car-record-sheet/rows'

test.each([
  [0, '零元整'],
  [0.5, '伍角'],
  [0.05, '伍分'],
  [0.47, '肆角柒分'],
  [1.05, '壹元伍分'],
  [1.5, '壹元伍角'],
  [10, '壹拾元整'],
  [1010, '壹仟零壹拾元整'],
  [10000, '壹万元整'],
  [20000.3, '贰万元叁角'],
  [100100, '壹拾万零壹佰元整'],
  [100000000, '壹亿元整'],
  [105000000, '壹亿零伍佰万元整'],
  [100001234, '壹亿零壹仟贰佰叁拾肆元整'],
  [1234567.89, '壹佰贰拾叁万肆仟伍佰陆拾柒元捌角玖分'],
  [12.345, '壹拾贰元叁角肆分'],
  [-1234.5, '欠壹仟贰佰叁拾肆元伍角'],
  [999999999999.99, '玖仟玖佰玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖元玖角玖分'],
  [0.29, '贰角玖分'],
  [9.999, '玖元玖角玖分'],
  [1e12, ''],
])('%d in capitals, as a number and as text', (amount, capitals) => {
  expect([dealBigMoney(amount), dealBigMoney(String(amount))]).toEqual([capitals, capitals])
})

test.each([
  ['05', '01', '澜江银行', 'by hand'],
  ['06', '01', '江苏苏商银行', 'outside'],
  ['07', '02', '交通银行', 'outside'],
  ['07', '09', '', 'outside'],
  ['01', '01', '', 'outside'],
])('mode %s at bank %s: the paying bank and the serial number', (payMode, wpqBankCode, bank, serial) => {
  const order = { payMode, wpqBankCode, payBankName: '澜江银行', payNo: 'by hand', outTradeNo: 'outside' }
  expect(partiesOf(order).付款人[2]).toEqual(['银行', bank])
  expect(particularsOf(order, {})).toContainEqual(['流水号', serial])
})

test.each<[PaySubOrder, boolean, string]>([
  [{ jrnType: '00', bizScene: '01', remarks: '同意' }, true, '付款说明'],
  [{ jrnType: '04', bizScene: '01' }, true, '费用明细'],
  [{ jrnType: '05', bizScene: '01' }, true, ''],
  [{ jrnType: '05', bizScene: '02' }, true, '付款说明'],
  [{ jrnType: '05', bizScene: '01', paySts: 'PR' }, false, '拒绝原因 付款说明'],
  [{ offlinePayforType: 281, paymentType: '01', handleRemark: '急' }, false, '人工付款方式 款项类型 处理备注 付款说明'],
])('the further rows of %j, the car kept off: %s', (order, withoutCar, labels) => {
  const always = ['交易时间', '流水号', '费用类型', '付款状态', '付款方式']
  const shown = particularsOf(order, { withoutCar }).map(([label]) => label)
  expect(shown.filter((label) => !always.includes(label)).join(' ')).toBe(labels)
})

test.each<[OrdRecipientInfo, string, object]>([
  [{ sellerRecAcctType: '05', recAcctInfoType: 'SIMPLE' }, '企业收款-简易信息', { label: '开户银行支行' }],
  [{ sellerRecAcctType: '05', settleAccountProvince: '江苏省' }, '企业收款', { label: '开户行城市', text: '' }],
  [{ sellerRecAcctType: '01', recAcctInfoType: 'SIMPLE' }, '售车人本人收款-简易信息', { label: '收款码图片' }],
  [{ sellerRecAcctType: '02', recAcctInfoType: 'COMP' }, '委托他人收款-企业信息', { label: '收款人身份证号' }],
  [{ sellerRecAcctType: '06' }, '个人收款', { label: '收款人身份证号' }],
])('the section of the payee %j', (payee, kind, row) => {
  const lines = sheetsOf(recipientInfo[0]!, payee)[0]!.lines()
  expect(lines[0]).toMatchObject({ text: kind })
  expect(lines).toContainEqual(expect.objectContaining(row))
})
