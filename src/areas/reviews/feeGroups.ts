import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { isFilled } from '@/utils/blanks'
import { toSubmit } from '@/utils/files/attachments'
import { toCents } from '@/utils/money'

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

/** What the editor writes into an item even when nothing is typed, and what goes with its fee. */
const EDITORS_OWN = ['catalogTyp', 'payMode', 'payMode1', 'qeltFileDtoList', 'expenseGroupId', 'expenseGroupName']
/** Only the path of a picture is the same in each answer. */
const pathsOf = ({ qeltFileRespVos }: MaintenanceFeeItem) =>
  toSubmit(qeltFileRespVos).filter(({ filePathList }) => filePathList.length)

const contentOf = (item: MaintenanceFeeItem) =>
  Object.entries({ ...item, feeAmount: toCents(item.feeAmount), qeltFileRespVos: pathsOf(item) })
    .filter(([key, value]) => isFilled(value) && !EDITORS_OWN.includes(key))
    .map(([key, value]) => [key, typeof value === 'number' ? String(value) : value] as const)
    .sort(([a], [b]) => a.localeCompare(b))

/** The addresses of a picture differ in each answer. */
const ADDRESSES = ['ossFilePathList', 'picPaths', 'carPicUrl', 'carPic']
const textOf = (value: unknown) => JSON.stringify(value, (key, part) => (ADDRESSES.includes(key) ? undefined : part))

const contentsIn = (groups: Groups) =>
  groups.map((group, carIndex) => [
    group.recInfoId,
    itemsOf(group).map((_, at) => contentOf(itemToEdit(groups, carIndex, at))),
  ])

export const differ = (groups: Groups, others: Groups) => textOf(contentsIn(groups)) !== textOf(contentsIn(others))

/** Two answers of the back end say the same. */
export const sameGroups = (groups: Groups, others: Groups) => textOf(groups) === textOf(others)

/** The claim has become what these groups say. The back end may have added to an item, such as its number. */
export const holds = (held: Groups, groups: Groups) =>
  !differ(
    held,
    groups.map((group, at) => ({
      ...group,
      expFeeItemVos: itemsOf(group).map((item, place) => ({ ...itemsOf(held[at] ?? {})[place], ...item })),
    })),
  )
