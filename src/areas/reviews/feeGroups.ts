import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { converFormTemplate, type Field } from '@/components/car-form-dynamic/formDynamicUtils'
import { isFilled } from '@/utils/blanks'
import { toSubmit } from '@/utils/files/attachments'
import type { FormRecord, FormTemplateField } from '@/utils/formTemplate'
import { toCents, type Amount } from '@/utils/money'
import { ownTemplate } from './feeItemTemplate'

// The groups of a maintenance claim while an approver corrects them. Nothing is changed in place.

type Groups = MaintenanceFeeGroup[]

export const feeGroupsOf = (claim: MaintenanceClaim) => (claim.feeApplyRecInfoRspVoList ?? []).filter(Boolean)
export const itemsOf = (group: MaintenanceFeeGroup) => (group.expFeeItemVos ?? []).filter(Boolean)
export const isAdded = ({ type }: MaintenanceFeeItem) => type === 'add'

const expenseGroup = 'CAR_MAINTENCE'

const sharedBy = ({ carBrand, carOrderNo, catalogTyp, feeTyp, mtCompNm }: MaintenanceFeeGroup) =>
  Object.fromEntries(
    Object.entries({ carBrand, carOrderNo, catalogTyp, feeTyp, mtCompNm }).filter(([, value]) => isFilled(value)),
  )

export const itemToAdd = (group: MaintenanceFeeGroup): MaintenanceFeeItem => ({
  ...sharedBy(group),
  expenseGroup,
  type: 'add',
})

export function itemToEdit(groups: Groups, carIndex: number, feeIndex: number): MaintenanceFeeItem {
  const group = groups[carIndex]!
  const item = itemsOf(group)[feeIndex]!
  // A null of the item must not blank the group's car or company.
  return { ...item, ...sharedBy(group), ...sharedBy(item), expenseGroup, carIndex, feeIndex }
}

const changeItems = (groups: Groups, at: number, change: (items: MaintenanceFeeItem[]) => MaintenanceFeeItem[]) =>
  groups.map((group, index) => (index === at ? { ...group, expFeeItemVos: change(itemsOf(group)) } : group))

/** An item goes back to its place; one without a place joins its company, or starts a group at the end. */
export function withItem(groups: Groups, item: MaintenanceFeeItem): Groups {
  const { carIndex = -1, feeIndex = -1, mtCompNm } = item
  if (groups[carIndex] && itemsOf(groups[carIndex])[feeIndex])
    return changeItems(groups, carIndex, (items) => items.map((old, at) => (at === feeIndex ? item : old)))

  const at = groups.findIndex((group) => (group.mtCompNm ?? '') === (mtCompNm ?? ''))
  if (at < 0) return [...groups, { ...item, expFeeItemVos: [item] }]
  return changeItems(groups, at, (items) => [...items, item])
}

/** Only an added item can go, and a group that was started for it goes with its last one. */
export const withoutItem = (groups: Groups, carIndex: number, feeIndex: number): Groups =>
  changeItems(groups, carIndex, (items) => items.filter((item, at) => at !== feeIndex || !isAdded(item))).filter(
    (group) => !isAdded(group) || itemsOf(group).length,
  )

// What an approver reads of a claim, or changes. A back end sends more, such as the time of the last change, and may keep
// the fees in another order after a save: neither says that a claim has changed.

/** What his node lets the approver fill in, beside the fields of the editor's own template. */
type Template = readonly FormTemplateField<MaintenanceFeeItem>[]

/** An empty list may come back as null, and a number as text. */
const textOf = (value: unknown) =>
  JSON.stringify(value, (_, part) =>
    typeof part === 'number' ? String(part) : isFilled(part) && part.length !== 0 ? part : undefined,
  )

/** Only the path of a picture is the same in each answer. */
const pathsOf = ({ qeltFileRespVos }: Pick<MaintenanceFeeItem, 'qeltFileRespVos'>) =>
  toSubmit(qeltFileRespVos).filter(({ filePathList }) => filePathList.length)

function feeText(item: MaintenanceFeeItem, template: Template) {
  // The editor writes "0" for an amount that is missing.
  const values: FormRecord = { ...item, feeAmount: item.feeAmount || 0 }
  const textIn = ({ name, inputType }: Field) =>
    inputType === 'money' && isFilled(values[name]) ? toCents(values[name] as Amount) : values[name]
  // Of a field that stands in both, the own entry counts.
  const fields = converFormTemplate([...template, ...ownTemplate]).filter(({ name, disabled }) => name && !disabled)
  // Two fees may bear one name.
  return textOf([item.feeItem, pathsOf(item), Object.fromEntries(fields.map((field) => [field.name, textIn(field)]))])
}

function payeeText({ mtCompNm, recInfoId, ...payee }: MaintenanceFeeGroup) {
  const { recAcctInfoType, recName, recPhone, recIdCardNo, recCardNo, recBnkNm } = payee
  const facts = [recAcctInfoType, recName, recPhone, recIdCardNo, recCardNo, recBnkNm, pathsOf(payee)]
  return textOf([mtCompNm, isFilled(recInfoId) && facts])
}

const feesIn = (groups: Groups, template: Template) =>
  groups.flatMap((group, carIndex) =>
    itemsOf(group).map((item, at) => {
      const text = feeText(itemToEdit(groups, carIndex, at), template)
      return { item, text, withPayee: payeeText(group) + text }
    }),
  )

/** The same fees, each for the same payee. */
export function sameGroups(groups: Groups, others: Groups, template: Template = []) {
  const textsIn = (all: Groups) => [
    ...feesIn(all, template).map(({ withPayee }) => withPayee),
    // A group may have no fee yet.
    ...all.filter(({ recInfoId }) => isFilled(recInfoId)).map(payeeText),
  ]
  return textOf(textsIn(groups).sort()) === textOf(textsIn(others).sort())
}

/** Gives the record with a text, and each only once. */
function taker<T>(records: T[], textIn: (record: T) => string) {
  const left = [...records]
  return (text: string) => {
    const at = left.findIndex((record) => textIn(record) === text)
    return at < 0 ? undefined : left.splice(at, 1)[0]
  }
}

/** The answer `now` lacks something that the user has changed since `before`. */
export function lacksChanges(now: Groups, groups: Groups, before: Groups, template: Template = []) {
  const without = (texts: string[], others: string[]) => {
    const take = taker(others, String)
    return texts.filter((text) => !take(text))
  }
  const [former, changed, held] = [before, groups, now].map((all) => feesIn(all, template).map(({ text }) => text))
  return without(without(changed!, former!), without(held!, former!)).length > 0
}

const changesSince = (before: object, now: object) => {
  const former = new Map(Object.entries(before))
  return Object.fromEntries(Object.entries(now).filter(([key, value]) => textOf(value) !== textOf(former.get(key))))
}

/**
 * The records of an answer that says the same as `before`, under what the user has changed since. They bring what the
 * back end has added, such as the number of a new fee, and each fee keeps its place on the screen.
 */
export function renewed(groups: Groups, before: Groups, now: Groups, template: Template = []): Groups {
  const takeGroup = taker(now, payeeText)
  const takeFee = taker(feesIn(now, template), ({ withPayee }) => withPayee)
  const fees = new Map(feesIn(before, template).map(({ item, withPayee }) => [item, takeFee(withPayee)?.item]))
  return groups.map((group, at) => {
    const former = before[at]
    if (!former) return group
    const items = itemsOf(former)
    return {
      ...group,
      ...takeGroup(payeeText(former)),
      expFeeItemVos: itemsOf(group).map((item, place) => {
        const was = items[place]
        return was ? { ...fees.get(was), ...changesSince(was, item) } : item
      }),
    }
  })
}

/** The editor's answer to an item that was `opened`, laid over its record as it is now. */
export function edited(groups: Groups, opened: MaintenanceFeeItem, item: MaintenanceFeeItem): MaintenanceFeeItem {
  const { carIndex, feeIndex } = opened
  if (carIndex === undefined || feeIndex === undefined) return item
  return { ...itemToEdit(groups, carIndex, feeIndex), ...changesSince(opened, item) }
}
