/*
 * Checks the helpers that hold maintenance fees in groups by company: they add, replace and remove
 * items, compare two sets of groups, and carry local edits over to a newer answer. Most tests
 * build a state with withItem, from the shared claim or from answerOf, and judge it by a short
 * printed form or by sameGroups. Since claim is shared, the helpers have to return new groups and
 * leave their input as it was.
 */
import { expect, test } from 'vitest'
import type { MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { edited, itemsOf, itemToAdd, itemToEdit, lacksChanges } from '@/areas/reviews/feeGroups'
import { renewed, sameGroups, withItem, withoutItem } from '@/areas/reviews/feeGroups'
import type { FormTemplateField } from '@/utils/formTemplate'

/**
 * B holds null in place of a list, so itemsOf has to turn that into an empty one. One amount is a
 * number and the other a string, and the wash has a null company of its own.
 */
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
/**
 * Prints each group as company and fee names, so the claim reads 'A:paint,wash B:'. The commas
 * come from the array's own conversion to text.
 */
const names = (groups: MaintenanceFeeGroup[]) =>
  groups.map((group) => `${group.mtCompNm}:${itemsOf(group).map((item) => item.feeName)}`).join(' ')

// A position that exists wins over the company: the item for B with position 0, 0 replaces the
// paint in A. Without a position the item goes to the end of its company's group, or opens a new
// group as for C. Index 5 lies past the end of A and counts as no position.
test.each<[MaintenanceFeeItem, string]>([
  [{ mtCompNm: 'B', carIndex: 0, feeIndex: 0 }, 'A:new,wash B:'],
  [{ mtCompNm: 'A' }, 'A:paint,wash,new B:'],
  [{ mtCompNm: 'B' }, 'A:paint,wash B:new'],
  [{ mtCompNm: 'C' }, 'A:paint,wash B: C:new'],
  [{ mtCompNm: 'A', carIndex: 0, feeIndex: 5 }, 'A:paint,wash,new B:'],
])('the item %o gives %s', (place, expected) => {
  expect(names(withItem(claim, { ...place, feeName: 'new' }))).toBe(expected)
  // withItem must not write into its argument, or the later rows would start from a changed claim.
  expect(names(claim)).toBe('A:paint,wash B:')
})

test('only an added item can be removed, and it leaves no trace', () => {
  // The paint did not come from itemToAdd, so the call has no effect.
  expect(names(withoutItem(claim, 0, 0))).toBe(names(claim))
  const inNewGroup = withItem(claim, { ...itemToAdd({}), mtCompNm: 'C' })
  // C is the third group, index 2, and exists through the added item alone. It has to go with that
  // item, or toEqual would find a group too many.
  expect(withoutItem(inNewGroup, 2, 0)).toEqual(claim)
  // B was there before, so it stays when its added item goes. sameGroups is asked instead of
  // toEqual, so an empty list may stand where null was.
  const inEmptyGroup = withItem(claim, itemToAdd(claim[1]!))
  expect([sameGroups(claim, inEmptyGroup), sameGroups(claim, withoutItem(inEmptyGroup, 1, 0))]).toEqual([false, true])
})

test('an item without a company of its own is edited under that of its group', () => {
  // The item's own null must not cover the 'A' of its group. The two indexes come along so that
  // withItem can put the item back in its place.
  expect(itemToEdit(claim, 0, 1)).toMatchObject({ mtCompNm: 'A', carBrand: 'car', carIndex: 0, feeIndex: 1 })
})

/**
 * Passed to sameGroups so that the fields of a template take part in the comparison. The last one
 * has no name, which the comparison must bear.
 */
const ofTheNode = [
  { type: 'text', name: 'fieldOfTheNode' },
  { type: 'text', inputType: 'money', name: 'approved' },
  { type: 'to-trade-page' },
] as unknown as FormTemplateField<MaintenanceFeeItem>[]

// Each row is laid over the wash. '20.2' equals the stored '20.20' and an empty text equals a
// missing field, but emptying the remark 'inside' is a change. An approved amount of '0' differs
// from none at all.
test.each<[object, boolean]>([
  [{ catalogTyp: 'CAR_FEE', payMode: '车辆整备付款', payMode1: '其他费用付款', qeltFileDtoList: [] }, false],
  [{ feeAmount: '20.2', payApplyEndTime: '' }, false],
  [{ feeAmount: '20.21' }, true],
  [{ payApplyRemarks: '' }, true],
  [{ qeltFileRespVos: [{ fileType: '1041', filePathVoList: [{ filePath: 'a.jpg' }] }] }, true],
  [{ fieldOfTheNode: 'x' }, true],
  [{ approved: '0' }, true],
  [{ traderId: 5 }, true],
])('an item that comes back with %o is a change: %s', (values, expected) => {
  expect(sameGroups(claim, withItem(claim, { ...itemToEdit(claim, 0, 1), ...values }), ofTheNode)).toBe(!expected)
})

test('a stored fee is known again, though each answer has other addresses for its picture', () => {
  const withPicture = (file: object) =>
    withItem(claim, {
      ...itemToAdd(claim[0]!),
      qeltFileRespVos: [{ fileType: '1041', filePathVoList: [{ filePath: 'a.jpg', ossFilePathList: [], ...file }] }],
    })
  const sent = withPicture({ picPaths: ['a.jpg?once'], ossFilePathList: ['a.jpg?once'] })
  // The addresses of the picture and a null name are passed over; a different filePath, as in the
  // next line, is a change.
  expect(sameGroups(withPicture({ ossFilePathList: ['a.jpg?again'], fileName: null }), sent)).toBe(true)
  expect(sameGroups(withPicture({ filePath: 'b.jpg' }), sent)).toBe(false)
})

const [wash, paint] = [
  { feeItem: '204', feeName: 'wash', feeAmount: '20' },
  { feeItem: '203', feeName: 'paint', feeAmount: '100.1' },
]
/**
 * Copies each item, so two answers share no item objects and can't be found equal by identity.
 */
const answerOf = (items: object[], payee: object = {}): MaintenanceFeeGroup[] => [
  {
    mtCompNm: 'A',
    recInfoId: 7,
    recName: 'Li',
    recCardNo: '6222',
    ...payee,
    expFeeItemVos: items.map((item) => ({ ...item })),
  },
]

// Order doesn't count but number does: a second wash is a change, though each fee also occurs on
// the other side. Numbers are compared by value, 204 with '204' and '20.0000' with '20', and
// feeItem separates fees of one name.
test.each<[string, boolean, object[], object?]>([
  ['fields that nobody reads', true, [{ ...wash, updateTime: '9:30', showMtCompNm: 'A' }, paint], { key: 1 }],
  ['another order', true, [paint, wash]],
  ['numbers written otherwise', true, [{ ...wash, feeItem: 204, feeAmount: '20.0000' }, paint]],
  ['null for what was missing', true, [{ ...wash, payApplyRemarks: null, qeltFileRespVos: null }, paint]],
  ['another amount', false, [{ ...wash, feeAmount: '21' }, paint]],
  ['another fee of the same name', false, [{ ...wash, feeItem: '299' }, paint]],
  ['a field of the node', false, [{ ...wash, fieldOfTheNode: 'x' }, paint]],
  ['one fee twice', false, [wash, paint, wash]],
  ['another account', false, [wash, paint], { recCardNo: '6333' }],
])('an answer with %s says the same: %s', (_, expected, items, payee) => {
  expect(sameGroups(answerOf(items, payee), answerOf([wash, paint]), ofTheNode)).toBe(expected)
})

test('a fee that moves to another payee of the same company is a change', () => {
  const [one, other] = [{}, { recInfoId: 8, recCardNo: '6333' }]
  const paidTo = (first: object[], second: object[]) => [...answerOf(first, one), ...answerOf(second, other)]
  expect(sameGroups(paidTo([wash, paint], []), paidTo([wash, paint], []))).toBe(true)
  // Fees and payees are the same on both sides and only their pairing differs, so comparing all
  // fees of a company in one heap would miss it.
  expect(sameGroups(paidTo([wash], [paint]), paidTo([paint], [wash]))).toBe(false)
})

test('a newer answer brings its records into the places of the fees, under what was changed', () => {
  // Two equal washes make sure that each record of the answer is given out once.
  const before = answerOf([wash, paint, wash])
  const lowered = withItem(before, { ...itemToEdit(before, 0, 1), feeAmount: '90' })
  const changed = withItem(lowered, { ...itemToAdd(before[0]!), feeName: 'new' })
  const answer = answerOf(
    [
      { ...paint, id: 1 },
      { ...wash, id: 2 },
      { ...wash, id: 3 },
    ],
    { id: 8 },
  )
  // The paint comes first in the answer but keeps its second place and its amount of '90', and
  // takes id 1. The washes take 2 and 3 in turn. The added fee matches no record and stays last,
  // still marked 'add'.
  const [group] = renewed(changed, before, answer)
  expect(group).toMatchObject({ id: 8, mtCompNm: 'A' })
  expect(itemsOf(group!)).toMatchObject([
    { ...wash, id: 2 },
    { feeName: 'paint', feeAmount: '90', id: 1 },
    { ...wash, id: 3 },
    { feeName: 'new', type: 'add' },
  ])
})

test('what has come in beside a colleague’s change is not called unsaved', () => {
  const before = answerOf([wash, paint])
  const mine = withItem(before, { ...itemToAdd(before[0]!), ...wash })
  const byColleague = { ...paint, feeAmount: '50' }
  // My change is a second wash. The answer with two washes holds it, the one with a single wash
  // doesn't, so equal fees have to be counted. The paint at 50 is no change of mine and plays no
  // part.
  expect(lacksChanges(answerOf([wash, byColleague, wash]), mine, before)).toBe(false)
  expect(lacksChanges(answerOf([wash, byColleague]), mine, before)).toBe(true)
})

test('a fee that was saved while it stood in the editor isn’t added again', () => {
  const added = withItem(answerOf([wash]), { ...itemToAdd({ mtCompNm: 'A' }), ...paint })
  // Taken before the save, when the paint was still an addition.
  const opened = itemToEdit(added, 0, 1)
  const saved = answerOf([wash, { ...paint, id: 5 }])
  // edited looks the fee up in the groups as they now are: id and position come from there, the
  // amount of '90' from the editor. The mark 'add' has to go, as the fee is now a stored one.
  const item = edited(saved, opened, { ...opened, feeAmount: '90' })
  expect(item).toMatchObject({ ...paint, feeAmount: '90', id: 5, carIndex: 0, feeIndex: 1 })
  expect(item.type).toBeUndefined()
})
