/*
 * Goes through the small rules by which service contracts and invoices are checked and worded,
 * with one table per rule. Apart from the contract card, which is mounted to read its text, these
 * are plain functions called directly.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import type { ChargeOrder } from '@/api/services/invoices'
import CarContractList from '@/areas/services/CarContractList.vue'
import { countFault } from '@/areas/services/contractForm'
import { validityLeft } from '@/areas/services/contractInfo'
import { boughtWith } from '@/areas/services/invoiceInfo'
import { onPage } from '../support/screen'

const OUT_OF_RANGE = '请输入1-100的整数'

// The dealer is asked for before the count is judged. 1e1 would pass as ten if merely converted to
// a number, so the written form counts as well.
test.each<[string, string, string | undefined]>([
  ['', '10', '请先选择经销商'],
  ['801', '1', undefined],
  ['801', '100', undefined],
  ['801', '', OUT_OF_RANGE],
  ['801', '0', OUT_OF_RANGE],
  ['801', '101', OUT_OF_RANGE],
  ['801', '2.5', OUT_OF_RANGE],
  ['801', '1e1', OUT_OF_RANGE],
])('for the dealer %j, the count %j has the fault %j', (compId, customNum, fault) =>
  expect(countFault({ compId, customNum, remark: '' })).toBe(fault),
)

// A deduction of 0 is still shown; just a missing one is left out.
test.each([
  [{ customNum: 12, deductionNum: 0 }, '12份｜权益抵扣0份'],
  [{ customNum: 12 }, '12份'],
  [{}, ''],
])('the card of the order %j counts %j', (carObj, copies) => {
  onPage(
    () => {},
    () => h(CarContractList, { carObj }),
  )
  expect(document.querySelector('.facts .note')!.textContent).toBe(copies)
})

// Hours run on past a day, so 26 hours read 26:0:0, and parts get no leading zeros. The very
// moment of the end already counts as expired.
test.each([
  ['2025-03-01 12:05:09', '2:5:9'],
  ['2025-03-02 12:00:00', '26:0:0'],
  ['2025-03-01 10:00:01', '0:0:1'],
  ['2025-03-01 10:00:00', '已过期'],
  ['2025-02-27 09:00:00', '已过期'],
  ['soon', ''],
  [undefined, ''],
])('at ten o’clock, transfer details that end %s read %j', (end, left) =>
  expect(validityLeft(end, new Date(2025, 2, 1, 10).getTime())).toBe(left),
)

// The order type decides which field is read: recharge uses resourcePack, value_add_cost uses
// subType and ignores the pack.
test.each<[ChargeOrder, string]>([
  [{ ordTyp: 'recharge', resourcePack: 5, subType: '01' }, '5次'],
  [{ ordTyp: 'recharge' }, ''],
  [{ ordTyp: 'value_add_cost', resourcePack: 5, subType: '03' }, '维保查询'],
  [{ ordTyp: 'value_add_cost', subType: 'contract_work_ord' }, '合同定制工单'],
  [{ ordTyp: 'value_add_cost', subType: '102' }, ''],
  [{ ordTyp: 'sys_ser_fee', resourcePack: 5, subType: '01' }, ''],
])('the order %j has bought %j', (order, text) => expect(boughtWith(order)).toBe(text))
