import { expect, test } from 'vitest'
import type { MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { differ, holds, itemsOf, itemToAdd, itemToEdit, withItem, withoutItem } from '@/areas/reviews/feeGroups'

const claim: MaintenanceFeeGroup[] = [
  {
    mtCompNm: 'A',
    carBrand: 'car',
    expFeeItemVos: [
      { feeName: 'paint', feeAmount: 100.1 },
      { feeName: 'wash', feeAmount: '20.20', mtCompNm: null, payApplyRemarks: 'inside' },
    ],
  },
  { mtCompNm: 'B', expFeeItemVos: null },
]
const names = (groups: MaintenanceFeeGroup[]) =>
  groups.map((group) => `${group.mtCompNm}:${itemsOf(group).map((item) => item.feeName)}`).join(' ')

test.each<[MaintenanceFeeItem, string]>([
  [{ mtCompNm: 'B', carIndex: 0, feeIndex: 0 }, 'A:new,wash B:'],
  [{ mtCompNm: 'A' }, 'A:paint,wash,new B:'],
  [{ mtCompNm: 'B' }, 'A:paint,wash B:new'],
  [{ mtCompNm: 'C' }, 'A:paint,wash B: C:new'],
  [{ mtCompNm: 'A', carIndex: 0, feeIndex: 5 }, 'A:paint,wash,new B:'],
])('the item %o gives %s', (place, expected) => {
  expect(names(withItem(claim, { ...place, feeName: 'new' }))).toBe(expected)
  expect(names(claim)).toBe('A:paint,wash B:')
})

test('only an added item can be removed, and it leaves no trace', () => {
  expect(names(withoutItem(claim, 0, 0))).toBe(names(claim))
  const inNewGroup = withItem(claim, { ...itemToAdd({}), mtCompNm: 'C' })
  expect(withoutItem(inNewGroup, 2, 0)).toEqual(claim)
  const inEmptyGroup = withItem(claim, itemToAdd(claim[1]!))
  expect([differ(claim, inEmptyGroup), differ(claim, withoutItem(inEmptyGroup, 1, 0))]).toEqual([true, false])
})

test('an item without a company of its own is edited under that of its group', () => {
  expect(itemToEdit(claim, 0, 1)).toMatchObject({ mtCompNm: 'A', carBrand: 'car', carIndex: 0, feeIndex: 1 })
})

test.each<[object, boolean]>([
  [{ catalogTyp: 'CAR_FEE', payMode: '车辆整备付款', payMode1: '其他费用付款', qeltFileDtoList: [] }, false],
  [{ feeAmount: '20.2', payApplyEndTime: '' }, false],
  [{ feeAmount: '20.21' }, true],
  [{ payApplyRemarks: '' }, true],
  [{ qeltFileRespVos: [{ fileType: '1041', filePathVoList: [{ filePath: 'a.jpg' }] }] }, true],
  [{ fieldOfTheNode: 'x' }, true],
])('an item that comes back with %o is a change: %s', (values, expected) => {
  expect(differ(claim, withItem(claim, { ...itemToEdit(claim, 0, 1), ...values }))).toBe(expected)
})

test('a stored fee is known again, though each answer has other addresses for its picture', () => {
  const withPicture = (file: object) =>
    withItem(claim, {
      ...itemToAdd(claim[0]!),
      qeltFileRespVos: [{ fileType: '1041', filePathVoList: [{ filePath: 'a.jpg', ossFilePathList: [], ...file }] }],
    })
  const sent = withPicture({ picPaths: ['a.jpg?once'], ossFilePathList: ['a.jpg?once'] })
  expect(holds(withPicture({ ossFilePathList: ['a.jpg?again'], fileName: null }), sent)).toBe(true)
  expect(holds(withPicture({ filePath: 'b.jpg' }), sent)).toBe(false)
})
