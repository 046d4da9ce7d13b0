/*
 * Checks how a fee claim is built up and sent: items are sorted into groups by car, pickers and
 * the payee form turn choices into fields, and a stored draft is summed up for display. The
 * fixtures are made with the code under test, as claimOf runs each item through form.withItem, and
 * shape prints the resulting groups. Claims are shared between cases, so the functions have to
 * return new ones.
 */
import { describe, expect, it } from 'vitest'
import type { ExpFeeItem, FeeApply } from '@/api/fees/records'
import * as form from '@/areas/fees/claimForm'
import { summaryOf } from '@/areas/fees/draftInfo'
import { feeChoice, groupChoice } from '@/areas/fees/feeChoices'
import { maskCardNo, payeeKinds, payeeToSave, readReceiver, receiverOf } from '@/areas/fees/payeeForm'

const fee = (feeName: string, carOrderNo?: string, more?: ExpFeeItem): ExpFeeItem => ({ feeName, carOrderNo, ...more })
/**
 * reduce also passes an index and the whole array, so withItem has to ignore arguments after the
 * second.
 */
const claimOf = (feeTyp: string, ...items: ExpFeeItem[]) => items.reduce(form.withItem, { feeTyp } as FeeApply)
const ofCars = (...items: ExpFeeItem[]) => claimOf('CAR_EXPENSES', ...items)
const daily = (...items: ExpFeeItem[]) => claimOf('DAILY_EXPENSES', ...items)
/**
 * Prints a group as car and fee names, such as 'B:b,c'; without a car the text begins with the
 * colon.
 */
const shape = (claim: FeeApply) =>
  form.groupsIn(claim).map((group) => `${group.carOrderNo ?? ''}:${group.expFeeItemVos!.map((item) => item.feeName)}`)
/**
 * Gives each path two addresses, 'p?s' and 'p', which the test of the refund receiver expects back
 * in this order.
 */
const slot = (fileType: string, ...paths: string[]) => ({
  fileType,
  filePathVoList: paths.map((filePath) => ({ filePath, ossFilePathList: [`${filePath}?s`, filePath] })),
})

describe('the items of a claim', () => {
  const two = ofCars(fee('a', 'A', { mtCompNm: '甲' }), fee('b', 'B'), fee('c', 'B'))
  // The claim is begun at car A and its type chosen afterwards; the type decides whether the car
  // stays.
  const fromCar = (feeTyp: string) => form.chosenClaim({ ...form.startedClaim({ carOrderNo: 'A' }), feeTyp })

  // Position 0 must count as given, since a test for truth would append x instead of replacing a.
  // Removing the last item leaves its group as 'A:', while withoutCar drops the group as well. The
  // daily fee goes into the group that was emptied and opens no second one.
  it.each([
    ['a new one joins its car', form.withItem(two, fee('d', 'A')), ['A:a,d', 'B:b,c']],
    ['a new car comes last', form.withItem(two, fee('d', 'C')), ['A:a', 'B:b,c', 'C:d']],
    ['an edited one stays', form.withItem(two, { ...form.itemToEdit(two, 1, 0), feeName: 'x' }), ['A:a', 'B:x,c']],
    ['position 0 is a position', form.withItem(two, fee('x', 'A', { carIndex: 0, feeIndex: 0 })), ['A:x', 'B:b,c']],
    ['an emptied group stays', form.withoutItem(two, 0, 0), ['A:', 'B:b,c']],
    ['a car goes with its items', form.withoutCar(two, 1), ['A:a']],
    ['daily fees share a group', form.withItem(form.withoutItem(daily(fee('a')), 0, 0), fee('b')), [':b']],
    ['a claim begun at a car has that car', form.withItem(fromCar('CAR_EXPENSES'), fee('a', 'A')), ['A:a']],
    ['but a daily one has none', form.withItem(fromCar('DAILY_EXPENSES'), fee('a')), [':a']],
  ])('%s', (_, claim, groups) => expect(shape(claim)).toEqual(groups))

  it("only a new item of a car changes its group's kind and workshop", () => {
    const told = { expenseGroup: 'CAR_MAINTENCE', mtCompNm: '乙' }
    // Reads the workshop of the first group after a new item for car A, after an edit of the item
    // there, and after a second daily fee. The first alone brings in 乙.
    const workshops = [
      form.withItem(two, fee('d', 'A', told)),
      form.withItem(two, { ...form.itemToEdit(two, 0, 0), ...told }),
      daily(fee('a', undefined, { mtCompNm: '甲' }), fee('b', undefined, told)),
    ].map((claim) => form.groupsIn(claim)[0]!.mtCompNm)
    expect(workshops).toEqual(['乙', '甲', '甲'])
  })

  it('a claim that is filed again brings the files of its items along', () => {
    // The former taskBatchNo becomes lastBatchNo, and the file groups are turned into the submit
    // form, which lists plain paths.
    const again = form.claimAgain({
      ...ofCars(fee('a', 'A', { qeltFileRespVos: [slot('1041', 'v')] })),
      taskBatchNo: '7',
    })
    expect(again.lastBatchNo).toBe('7')
    expect(form.itemsIn(form.groupsIn(again))).toMatchObject([
      { feeName: 'a', qeltFileDtoList: [{ fileType: '1041', filePathList: ['v'] }] },
    ])
  })

  it('an edit names the present position, not the one that the item remembers', () => {
    const edited = form.withItem(two, form.itemToEdit(two, 1, 1))
    // With A gone, B has moved from index 1 to 0. An item that still named group 1 would be put
    // back in the wrong place.
    expect(form.itemToEdit(form.withoutCar(edited, 0), 0, 1)).toMatchObject({ feeName: 'c', carIndex: 0, feeIndex: 1 })
  })

  it('an item that is edited has the car of its group, and no company where its own is null', () => {
    const car = { carOrderNo: 'A', carBrand: '帕萨特', catalogTyp: 'CAR_FEE', feeTyp: 'CAR_EXPENSES' }
    const unnamed = { carOrderNo: null, carBrand: null, catalogTyp: null, feeTyp: null, mtCompNm: null }
    // The nulls of the item give way to the car fields of the group, but a null mtCompNm is an
    // answer of its own and must not be filled with 甲.
    const group = { ...car, mtCompNm: '甲', expFeeItemVos: [{ ...unnamed, feeName: 'a' } as unknown as ExpFeeItem] }
    expect(form.itemToEdit({ feeTyp: 'CAR_EXPENSES', feeApplyInfoList: [group] }, 0, 0)).toMatchObject({
      ...car,
      mtCompNm: null,
      feeName: 'a',
    })
  })

  it("a new item has the claim's fields, but not its car, amount or files", () => {
    const files = { qeltFileRespVos: [slot('pos', 'id')], applyFileRespVos: [slot('1041', 'v')] }
    // traderId is taken over, while the car, the amount and both file lists are left behind. The
    // cars of the claim come along as selectedCarList.
    expect(form.newItem({ ...two, ...files, traderId: 11, carOrderNo: 'A', feeAmount: '9' })).toEqual({
      feeTyp: 'CAR_EXPENSES',
      traderId: 11,
      mtCompNm: '甲',
      selectedCarList: ['A', 'B'],
    })
  })

  // The question is asked when both owners are known and differ, 11 against 12. '11' and 11 are
  // the same owner, and an empty one is simply filled. Without a payeeId, with a traderTyp other
  // than C, or in a daily claim, the owner stays as it is.
  it.each([
    [{ traderId: 11 }, { payeeId: 12 }, 'ask'],
    [{ traderId: '11' }, { payeeId: 11 }, 'keep'],
    [{ traderId: '' }, { payeeId: 12 }, 'take'],
    [{ traderId: 11 }, {}, 'keep'],
    [{ traderId: 11 }, { payeeId: 12, traderTyp: 'P' }, 'keep'],
    [{ traderId: 11, feeTyp: 'DAILY_EXPENSES' }, { payeeId: 12 }, 'keep'],
  ])('owner %o and car %o: %s', (claim, item, outcome) =>
    expect(form.ownerCheck(claim, { traderTyp: 'C', ...item })).toBe(outcome),
  )

  it('an invoice is held until it or its item goes, and is left to the form that edits its item', () => {
    const holding = (applyNo: string) => ({ feeApplyInvoiceInfoVoList: [{ applyNo }] })
    const items = ofCars(fee('a', 'A', holding('2')), fee('b', 'A', holding('3')))
    const claim = { ...items, feeInvoiceInfoVos: [{ applyNo: '1' }] }
    const held = (...of: Parameters<typeof form.invoicesIn>) => form.invoicesIn(...of).map((one) => one.applyNo)
    expect(held(claim)).toEqual(['1', '2', '3'])
    // Position 0, 1 is item b. Its invoice 3 is left out because the form that edits b holds it
    // itself.
    expect(held(claim, form.itemToEdit(claim, 0, 1))).toEqual(['1', '2'])
    expect(held(form.withoutItem(claim, 0, 0))).toEqual(['1', '3'])
  })

  it('a claim without payee says so, sent or parked', () => {
    // An explicit null is needed: it overwrites the 61, and JSON text keeps a null where it would
    // drop an undefined.
    expect(form.claimToSend({ recInfoId: 61 }, form.noPayee())).toEqual({ recInfoId: null })
    expect(form.draftOf({}, form.noPayee())).toEqual({ draftTyp: '09', jsonStr: '{"collInfo":{"id":null}}' })
  })
})

describe('a draft in the box', () => {
  const car = { carBrand: '沐川', vinNo: 'VIN', feeAmount: '0.7' }
  const title = ['甲', '乙']
  // 0.7 and 0.1 add up to 0.7999999999999999 and have to read '0.80'. Two cars are shown as a
  // count in place of number and brand. A feeApplyInfoList that is no list counts as empty, but an
  // array in place of the claim makes a draft of kind 09 unusable, and its title, split at the
  // comma, gives the lines. Kind 06 is usable even without content.
  it.each([
    ['09', ofCars(fee('a', 'A', car), fee('b', 'A', { feeAmount: 0.1 })), ['a、b', 'VIN', '沐川'], '0.80', true],
    ['09', ofCars(fee('a', 'A'), fee('b', 'B')), ['a、b', '车辆数量：2辆'], '0.00', true],
    ['09', { feeTyp: 'DAILY_EXPENSES', feeApplyInfoList: 'x' }, ['日常费用'], '0.00', true],
    ['09', [], title, undefined, false],
    ['06', {}, title, undefined, true],
    ['06', undefined, title, undefined, true],
  ])('of kind %s, case %#', (kind, content, lines, amount, usable) =>
    expect(summaryOf({ id: 1, draftTitle: '甲,乙', jsonStr: JSON.stringify(content) }, kind)).toEqual({
      lines,
      amount,
      usable,
    }),
  )
})

it('without a form field, the pickers answer with the fields to merge', () => {
  const group = { expenseGroupName: '整备', expenseGroupId: '2' }
  // The fee fields are emptied along with the choice; if they were left out, a merge would keep
  // the former fee beside the new group.
  expect(groupChoice({ id: 2, groupName: '整备' })).toEqual({ ...group, feeId: '', feeNm: '' })
  const found = { feeNm: '维修', catalogId: 1, formId: 7, ...group }
  expect(feeChoice({ id: 202, expenseGroup: 'CAR_MAINTENCE', ...found })).toEqual({ feeId: '202', ...found })
})

it.each([
  ['', undefined],
  ['CAR_MAINTENCE', 'CAR_MAINTENCE'],
])('a fee without a group, in a form that is locked to the group "%s", leaves it in %s', (locked, left) => {
  // The value is merged over a form that already has a group. Without a lock, expenseGroup has to
  // be present as undefined to displace it; under a lock the group survives.
  const { value } = feeChoice({ id: 245, feeNm: '停车费' }, 'feeName', locked)
  expect({ expenseGroup: 'CAR_MAINTENCE', ...value }).toMatchObject({ feeItem: '245', expenseGroup: left })
})

describe('a payee', () => {
  // The first and last four digits stay readable, and the blocks of four are made after masking:
  // 123456789 becomes 1234*6789 and then '1234 *678 9'. Eight digits leave nothing to hide.
  it.each([
    ['6299990012345678', '6299 **** **** 5678'],
    ['123456789', '1234 *678 9'],
    ['12345678', '1234 5678'],
    [null, ''],
  ])('with the card %s shows %s', (cardNo, shown) => expect(maskCardNo(cardNo)).toBe(shown))

  // An unknown setting offers both kinds. The order matters and is not the same as under
  // SIM_AND_COM.
  it.each([
    ['SIMPLE', ['SIMPLE']],
    ['SIM_AND_COM', ['SIMPLE', 'COMPLETE']],
    ['other', ['COMPLETE', 'SIMPLE']],
  ])('under the setting %s is one of %o', (setting, kinds) =>
    expect(payeeKinds(setting).map((kind) => kind.value)).toEqual(kinds),
  )

  // COMPLETE shows pos and opp, so it sends the new pos and an empty opp and passes 173 on as
  // loaded. SIMPLE shows 173, which the form lacks, so that is sent empty while pos keeps 'old'.
  // COMP shows neither and sends both as they were loaded.
  it.each([
    ['COMPLETE', ['pos:new', '173:code', 'opp:']],
    ['SIMPLE', ['pos:old', '173:']],
    ['COMP', ['pos:old', '173:code']],
  ])('of the kind %s changes only the groups that it shows', (recAcctInfoType, sent) => {
    const loaded = { qeltFileRespVos: [slot('pos', 'old'), slot('173', 'code')] }
    const body = payeeToSave({ recAcctInfoType, recName: '甲', qeltFileRespVos: [slot('pos', 'new')] }, loaded)
    expect(body.qeltFileDtoList!.map((group) => `${group.fileType}:${group.filePathList}`)).toEqual(sent)
  })

  it('without name and pictures gets a name', () => expect(payeeToSave({}).recName).toBe('默认收款人'))

  it('who receives a refund comes back unchanged from a second entry', () => {
    const first = receiverOf({ recName: '甲', recCardNo: '62', recBnkNm: '澜江', qeltFileRespVos: [slot('pos', 'p')] })
    expect(first).toMatchObject({
      sellerRecName: '甲',
      sellerRecAcct: '62',
      sellerRecBank: '澜江',
      sellerRecAcctType: '06',
      qeltFileDtoList: [{ fileType: 'pos', filePathList: ['p'] }, { filePathList: [] }],
      qeltFileRespVos: [{ fileType: 'pos', filePathList: [['p?s', 'p']] }, { filePathList: [] }],
    })
    // The first result holds seller fields and bare lists of addresses. readReceiver has to lead
    // both back to what receiverOf takes, or a second entry would lose the account or its
    // pictures.
    expect(receiverOf(readReceiver(JSON.stringify(first))!)).toEqual(first)
  })
})
