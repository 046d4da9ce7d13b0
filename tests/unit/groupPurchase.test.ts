/*
 * Checks the rules of the group purchase forms: car totals, receivers, VIN checks, visible fields,
 * and the rows for contracts and agreements. The cases hand plain records to the code that reads
 * them. Templates are judged through the shared helpers converFormTemplate, faultOf, isShown and
 * sheetsOf, so a change in those can fail here too.
 */
import { expect, test } from 'vitest'
import type { CarCtrlCarInfo, CarCtrlPurcOrder, CarCtrlReplContractDetail } from '@/api/groupPurchase'
import { agreementInfo } from '@/areas/groupPurchase/agreementInfo'
import { carCtrlCarTemplate, carCtrlVinTemplate, totalsOf } from '@/areas/groupPurchase/cars'
import { contractInfo } from '@/areas/groupPurchase/orderTemplates'
import { carCtrlRecPersonTemplate, receiverRows } from '@/areas/groupPurchase/parties'
import { converFormTemplate, faultOf } from '@/components/car-form-dynamic/formDynamicUtils'
import { sheetsOf, type Sections } from '@/components/car-record-sheet/rows'
import { isShown } from '@/utils/formTemplate'

const single = (purcPrice?: string): CarCtrlCarInfo => ({ carInputMethod: 'SG', purcPrice })
const batch = (purcPrice: string, carNum?: string | number): CarCtrlCarInfo => ({
  carInputMethod: 'BT',
  purcPrice,
  carNum,
})

// A single car counts 1 with or without a price; a batch counts carNum, and nothing without it; an
// entry with no input method adds nothing. Rounding comes after summing: 33333.335 * 3 + 0.1 is
// 100000.105, which gives 100000.11, while rounding the unit price first would give 100000.12.
test.each([
  [[single('100000'), batch('50000', '3')], 4, '250000.00'],
  [[single(), batch('50000'), { purcPrice: '9', carNum: 2 }], 1, '0.00'],
  [[single('1.005')], 1, '1.01'],
  [[batch('33333.335', 3), single('0.1')], 4, '100000.11'],
  [[], 0, '0.00'],
])('the cars %j are %i for %s', (cars, count, amount) => expect(totalsOf(cars)).toEqual({ count, amount }))

// toMatchObject compares array lengths too, so a fourth option, such as '03', would fail.
test('a person is offered no receiver type for which the form has no fields', () =>
  expect(carCtrlRecPersonTemplate[0]).toMatchObject({ options: [{ value: '01' }, { value: '02' }, { value: '04' }] }))

test.each([
  ['01', ['05 collComp', '04 index', '02 index', '01 index']],
  ['02', ['05 collComp', '04 collComp', '02 collComp', '01 collComp']],
])('the receivers of a seller of type %s, in order and with their forms', (sellerTyp, expected) => {
  // The input is out of order and includes '03' and a missing type; neither of these two may
  // appear in the rows.
  const recInfoList = ['02', '05', '03', '01', '04', undefined].map((sellerRecAcctType) => ({ sellerRecAcctType }))
  const rows = receiverRows({ sellerInfo: { sellerTyp }, recInfoList })
  expect(rows.map(({ receiver, screen }) => `${receiver.sellerRecAcctType} ${screen.split('/').pop()}`)).toEqual(
    expected,
  )
})

// Empty, 6 or 17 letters and digits pass; 16, 18 or a hyphen do not.
test.each([
  ['', true],
  ['A12345', true],
  ['LMC3A8B26N0345142', true],
  ['LMC3A8B26N034514', false],
  ['LMC3A8B26N03451422', false],
  ['A-2345', false],
])('beside a malformed price and old VIN, the new VIN "%s" passes: %s', (newVinNo, passes) => {
  const car = { purcPrice: '1.005', vinNo: 'SHORT', newVinNo }
  const faults = converFormTemplate(carCtrlVinTemplate).flatMap((field) => faultOf(field, car, '') ?? [])
  expect(faults).toEqual(passes ? [] : ['请输入正确的修改后VIN码'])
})

test.each([
  ['SG', 'SECOND_HAND_CAR', ['vinNo', 'carNo']],
  ['SG', 'NEW_CAR', ['vinNo']],
  ['BT', 'SECOND_HAND_CAR', ['carNum']],
  [undefined, 'SECOND_HAND_CAR', []],
])('an entry %s of %s shows %j', (carInputMethod, carCatetory, expected) => {
  const shown = carCtrlCarTemplate.filter((field) => isShown(field, { carInputMethod, carCatetory }))
  expect(shown.map(({ name }) => name).filter((name) => /^(vinNo|carNo|carNum)$/.test(name!))).toEqual(expected)
})

/**
 * Reads the first section alone. A line without a label comes out as false, so it would fail the
 * comparison.
 */
const labels = <T>(sections: Sections<T>, record: T) =>
  sheetsOf(sections[0]!, record).flatMap((sheet) => sheet.lines().map((line) => 'label' in line && line.label))
const paper = [{ fileType: '400', filePathVoList: [{ filePath: 'a.pdf', ossFilePathList: [] }] }]

// With signMod '01' no row appears, even with a file. With '02' a file gives the offline row, and
// without one the status decides between preview and contract.
test.each<[CarCtrlPurcOrder, string[]]>([
  [{ signMod: '01', qeltFileRespVos: paper }, []],
  [{ signMod: '02', carCtrlSts: 'PURC_PAY', qeltFileRespVos: paper }, ['线下合同']],
  [
    { signMod: '02', carCtrlSts: 'PURC_SIGN', qeltFileRespVos: [{ fileType: '400', filePathVoList: [] }] },
    ['电子合同预览'],
  ],
  [{ signMod: '02', carCtrlSts: 'PURC_COMPLETE' }, ['电子合同']],
])('the contract rows of %j', (order, expected) => expect(labels(contractInfo, order)).toEqual(expected))

// An empty file list and a null one differ: the first gives the row marked 线下签约, the second gives
// two rows.
test.each<[CarCtrlReplContractDetail, string[]]>([
  [{ signMethod: 'OFFLINE' }, ['补充协议']],
  [{ signMethod: 'ONLINE', qeltFileRespVos: [] }, ['补充协议(线下签约)']],
  [{ signMethod: 'ONLINE', qeltFileRespVos: null }, ['补充协议', '补充协议补充字段']],
  [{}, []],
])('the rows of the agreement %j', (one, expected) =>
  expect(labels(agreementInfo, one)).toEqual(['签约方式', ...expected]),
)
