/*
 * Checks the receipt rules: when an order takes receipts or awaits a confirmation, which rows of a
 * receipt can be edited, when it can be deleted, and what is sent for a new one.
 */
import { expect, test } from 'vitest'
import { awaitsConfirmation, takesReceipts } from '@/areas/receipts/orderInfo'
import { additionOf, canBeDeleted, receiptRules, rowsFor } from '@/areas/receipts/receiptRows'
import { ruleFault } from '@/composables/useChecks'

// Status 10 alone is not enough: 0.01 in receivedAmt takes receipts, 0 does not, even with a
// totalAmt of 5000. Only the order with a child in state W awaits a confirmation.
test.each([
  [{ ordSts: '10', receivedAmt: 0.01, children: [{ paySts: 'S' }, { paySts: 'W' }] }, true, true],
  [{ ordSts: '10', receivedAmt: 0, totalAmt: 5000, children: [{ paySts: 'U' }, { paySts: 'RE' }] }, false, false],
  [{ ordSts: '11', receivedAmt: 5000, children: null }, false, false],
  [{ ordSts: '10' }, false, false],
])('the order %j takes receipts: %s, awaits a confirmation: %s', (order, takes, awaits) => {
  expect([takesReceipts(order), awaitsConfirmation(order)]).toEqual([takes, awaits])
})

// Editing and deleting are separate rights: state S has no open row yet can be deleted, while U
// leaves 到账时间 open and cannot.
test.each([
  ['new', '01', true, '收款金额 人工收款方式 款项类型 账户名称 到账时间 交易流水号 付款凭证 备注信息', false],
  ['W', '01', false, '人工收款方式 款项类型 到账时间 付款凭证 备注信息', true],
  ['W', '02', true, '账户名称 到账时间 备注信息', true],
  ['S', '01', true, '', true],
  ['S', '06', true, '', true],
  ['RE', '01', false, '款项类型 到账时间', true],
  ['U', '02', false, '到账时间', false],
])(
  'a receipt in state %s of mode %s, account named: %s, lets edit "%s"',
  (paySts, receMode, namesAccount, labels, deletable) => {
    // The word new is a marker of this table, not a state: such a receipt carries neither ordNo
    // nor paySts.
    const isNew = paySts === 'new'
    const receipt = isNew ? { receMode } : { ordNo: 'SK1', paySts, receMode }
    const open = rowsFor({ receipt, isNew, namesAccount }).filter((row) => !row.locked)
    expect(open.map((row) => row.label).join(' ')).toBe(labels)
    expect(canBeDeleted(receipt)).toBe(deletable)
  },
)

// An amount of 0 is valid but an empty one is not, so the required check must not treat the text 0
// as missing. Three decimals are refused.
test.each([
  ['', '请输入收款金额'],
  ['0', undefined],
  ['12.385', '金额格式有误，请核对'],
])('a receipt of "%s" is told: %s', (receAmount, fault) =>
  expect(ruleFault(receiptRules, 'receAmount', { receAmount })).toBe(fault),
)

test('a new receipt goes without what was emptied again, and without files of another type', () => {
  const qeltFileDtoList = [{ fileType: '113', filePathVoList: [{ filePath: 'contract.png', ossFilePathList: [] }] }]
  // The emptied payNo and remarks disappear, while receAmount 0 stays. The file of type 113 is no
  // proof, so proof is sent empty.
  expect(additionOf({ receAmount: '0', payNo: '', remarks: '', qeltFileDtoList })).toEqual({
    receAmount: '0',
    proof: '',
  })
})
