/*
 * Checks the two stages at which a purchase can be refused: the rules of single fields, and the
 * check of the whole intake, which compares seller, payee and contract. Field faults come back as
 * text or undefined, while the intake check throws its message.
 */
import { expect, test } from 'vitest'
import type { AgentSeller } from '@/api/purchase/intake'
import { checkIntake, newIntake } from '@/areas/purchase/intake'
import { purchaseFormRules } from '@/areas/purchase/purchaseRules'
import { ruleFault } from '@/composables/useChecks'

const PHONE = '请输入正确的手机号或区号+座机号'

// The lengths sit just beside the limits: VINs of 16 and 18 characters fail, and a company code
// passes at 32 but not at 33. An identity number may end in a lowercase x, not in y.
test.each([
  ['vinNo', 'A'.repeat(16), '请输入正确的VIN码'],
  ['vinNo', 'A'.repeat(18), '请输入正确的VIN码'],
  ['purcPrice', '.', '金额格式有误，请核对'],
  ['purcPrice', '0', undefined],
  ['mileage', '3,8', '请输入正确的表显里程'],
  ['sellerTel', '123456789', PHONE],
  ['sellerTel', '0512-6688123', PHONE],
  ['sellerTel', '051266881234', undefined],
  ['sellerIdCrad', '99010119900307451x', undefined],
  ['sellerRecIdCardNo', '99010119900307451y', '请输入正确的身份证号'],
  ['sellerCompCode', '9'.repeat(32), undefined],
  ['sellerCompCode', '9'.repeat(33), '统一社会信用代码长度在 0 到 32 '],
])('%s "%s": %s', (name, value, fault) => {
  expect(ruleFault<Record<string, string>>(purchaseFormRules, name, { [name]: value })).toBe(fault)
})

// The third row has two faults, a differing payee and no contract, and expects the payee message,
// so that check must come first. The comparison respects case: 1x does not match 1X. Account type
// 02 allows another payee name, and seller type 02 passes even without a contract.
test.each<[Partial<AgentSeller>, string, string | undefined]>([
  [{}, 'T1', undefined],
  [{}, '', '请选择电子合同'],
  [{ sellerRecIdCardNo: '1x' }, '', '收款人信息与售车人信息不一致'],
  [{ sellerRecName: '魏书宁' }, 'T1', '收款人信息与售车人信息不一致'],
  [{ sellerRecName: '魏书宁', sellerRecAcctType: '02' }, 'T1', undefined],
  [{ sellerRecName: '', sellerTyp: '02' }, '', undefined],
])('a seller with %o and the contract "%s": %s', (differences, templateCode, fault) => {
  const intake = { ...newIntake({}), tradeBodyId: '11', templateCode }
  const paidHimself = { sellerName: '陆星野', sellerRecName: '陆星野', sellerIdCrad: '1X', sellerRecIdCardNo: '1X' }
  // The row's differences are applied last, so they override the seller who is his own payee.
  Object.assign(intake.signSaleVo, paidHimself, differences)
  // toThrow without a message accepts any error, so rows without a fault need the opposite
  // assertion.
  if (fault) expect(() => checkIntake(intake)).toThrow(fault)
  else expect(() => checkIntake(intake)).not.toThrow()
})
