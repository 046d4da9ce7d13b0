import type { ExpFeeItem, FeeApply, FeeApplyInfo, FeeRecInfo } from '@/api/fees/records'
import type { FeeInvoiceInfo } from '@/api/recognition'
import { catalogTypOf, isDaily } from '@/codes/fees'
import { changeFormBeforeSubmit } from '@/utils/files/attachments'
import { readList } from '@/utils/json'
import { sumAmounts } from '@/utils/money'
import type { Id } from '@/utils/request'

// A claim in the making. Fields that no screen knows travel along, in the claim and in its items.

/** What the claim form is given. */
export interface ClaimOpening {
  data: FeeApply
  /** The draft that `data` came from. */
  draftId?: Id
}

/** What the fee item form is given. */
export interface ItemOpening {
  data: ExpFeeItem
  /** The invoices that the rest of the claim holds. */
  heldInvoices: FeeInvoiceInfo[]
}

export const CLAIM_DRAFT = '09'
export const noPayee = (): FeeRecInfo => ({ id: null })

const unchosen = () => ({
  feeTyp: 'CAR_EXPENSES',
  settleType: 'CASH_SETTLE',
  traderId: '',
  traderName: '',
  feeItem: '',
  feeApplyInfoList: [],
  feeInvoiceInfoVos: [],
})

/** The claim of the start screen; one that starts from a car has that car as its first group. */
export function startedClaim({ carOrderNo, carBrand }: { carOrderNo?: string; carBrand?: string }): FeeApply {
  if (!carOrderNo) return unchosen()
  const group = { carOrderNo, carBrand, feeTyp: 'CAR_EXPENSES', catalogTyp: 'CAR_FEE', expFeeItemVos: [] }
  return { ...unchosen(), carOrderNo, carBrand, feeApplyInfoList: [group] }
}

/** What goes on to the claim form. Daily fees belong to no car, also where the claim was begun at one. */
export const chosenClaim = (claim: FeeApply): FeeApply =>
  isDaily(claim.feeTyp) ? { ...without(claim, ['carOrderNo', 'carBrand']), feeApplyInfoList: [] } : claim

/** A former claim that is filed anew, with the files of its items, which nobody may open again. */
export const claimAgain = (former: FeeApply): FeeApply => ({
  ...former,
  lastBatchNo: former.taskBatchNo,
  feeApplyInfoList: groupsIn(former).map((group) => ({
    ...group,
    expFeeItemVos: itemsIn([group]).map((item) => changeFormBeforeSubmit(item)),
  })),
})

/** What a draft is laid over. */
export const blankClaim = (): FeeApply => ({
  ...unchosen(),
  expenseGroup: 'NOT_GROUP',
  payAmount: '',
  carBrand: '',
  carOrderNo: '',
  mtCompNm: '',
})

// A draft is only text, and may hold anything in place of a list.
const recordsOf = <T>(list: T[] | null | undefined) => readList<T>(list).filter(Boolean)
export const groupsIn = (claim: FeeApply) => recordsOf(claim.feeApplyInfoList)
export const itemsIn = (groups: FeeApplyInfo[]) => groups.flatMap((group) => recordsOf(group.expFeeItemVos))
export const totalOf = (groups: FeeApplyInfo[]) => sumAmounts(itemsIn(groups).map((item) => item.feeAmount))

const without = <T extends object>(record: T, keys: string[]) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key))) as T

const OF_ONE_ITEM = ['carOrderNo', 'carBrand', 'feeName', 'feeAmount', 'mtCompNm']
const OF_ITS_GROUP = ['expenseGroupName', 'expenseGroup', 'expenseGroupId']
// A resubmitted claim holds the payee's identity card under the key of an item's vouchers.
const OWN_FILES = ['qeltFileRespVos', 'qeltFileDtoList', 'applyFileRespVos', 'applyFileDtoList']

/** The claim from the tap on its add button on. */
export function readyForItem(claim: FeeApply): FeeApply {
  const [first] = isDaily(claim.feeTyp) ? [] : groupsIn(claim)
  return { ...without(claim, [...OF_ONE_ITEM, ...OF_ITS_GROUP]), ...(first && { mtCompNm: first.mtCompNm }) }
}

/** What the item of a further car, or a further daily fee, starts from. */
export const newItem = (claim: FeeApply): ExpFeeItem => ({
  ...without(readyForItem(claim), [...OWN_FILES, 'feeApplyInfoList']),
  selectedCarList: isDaily(claim.feeTyp) ? [] : groupsIn(claim).flatMap((group) => group.carOrderNo ?? []),
})

/** What a further item of a group's car starts from. */
export function itemForCar({ carBrand, carOrderNo, catalogTyp, feeTyp, mtCompNm }: FeeApplyInfo): ExpFeeItem {
  return { carBrand, carOrderNo, catalogTyp, feeTyp, mtCompNm: mtCompNm || null }
}

export function itemToEdit(claim: FeeApply, carIndex: number, feeIndex: number): ExpFeeItem {
  const group = groupsIn(claim)[carIndex]!
  const item = { ...itemsIn([group])[feeIndex], selectedCarList: undefined, carIndex, feeIndex }
  if (isDaily(claim.feeTyp)) {
    return { ...item, catalogTyp: group.catalogTyp, feeTyp: claim.feeTyp, mtCompNm: group.mtCompNm }
  }
  // A null of its company is an answer.
  const lacking = (['carBrand', 'carOrderNo', 'catalogTyp', 'feeTyp'] as const).filter((key) => item[key] == null)
  return { ...itemForCar(group), ...without(item, lacking) }
}

/** The record of the fee item form. */
export function itemForm(data: ExpFeeItem = {}): ExpFeeItem {
  // A locked car can't be chosen again, so it must not be without a name.
  const name = data.carOrderNo && { carBrand: data.carBrand || data.vinNo || data.carOrderNo }
  return { feeApplyInvoiceInfoVoList: [], ...data, ...name, catalogTyp: catalogTypOf(data.feeTyp) }
}

/** All invoices of the claim and its items. Those of an item that is being `edited` are its form's business. */
export function invoicesIn(claim: FeeApply, edited: ExpFeeItem = {}) {
  const others = groupsIn(claim).flatMap((group, carIndex) =>
    itemsIn([group]).filter((_, feeIndex) => carIndex !== edited.carIndex || feeIndex !== edited.feeIndex),
  )
  return [claim.feeInvoiceInfoVos, ...others.map((item) => item.feeApplyInvoiceInfoVoList)].flatMap(recordsOf)
}

/** What the trading party of an item's car means for the owner of the claim. */
export function ownerCheck(claim: FeeApply, item: ExpFeeItem): 'keep' | 'take' | 'ask' {
  if (isDaily(claim.feeTyp) || item.traderTyp !== 'C' || !item.payeeId) return 'keep'
  if (!claim.traderId) return 'take'
  return String(claim.traderId) === String(item.payeeId) ? 'keep' : 'ask'
}

export const withOwnerOf = (claim: FeeApply, { payeeId, traderName }: ExpFeeItem): FeeApply => ({
  ...claim,
  traderId: payeeId,
  traderName,
})

function withGroup(claim: FeeApply, at: number, change: (items: ExpFeeItem[]) => FeeApplyInfo): FeeApply {
  const changed = (group: FeeApplyInfo) => ({ ...group, ...change(itemsIn([group])) })
  return { ...claim, feeApplyInfoList: groupsIn(claim).map((group, index) => (index === at ? changed(group) : group)) }
}

/** An edited item goes back to its position; a new one joins its car, or the one group of a daily claim. */
export function withItem(claim: FeeApply, item: ExpFeeItem): FeeApply {
  const groups = groupsIn(claim)
  const { carIndex, feeIndex, carOrderNo, expenseGroup, mtCompNm } = item
  if (groups.length && typeof carIndex === 'number')
    return withGroup(claim, carIndex, (items) => ({
      expFeeItemVos: items.map((old, at) => (at === feeIndex ? item : old)),
    }))

  const daily = isDaily(claim.feeTyp)
  const at = groups.findIndex((group) => daily || group.carOrderNo === carOrderNo)
  if (at < 0) return { ...claim, feeApplyInfoList: [...groups, { ...item, expFeeItemVos: [item] }] }
  return withGroup(claim, at, (items) => ({
    ...(!daily && { expenseGroup, mtCompNm }),
    expFeeItemVos: [...items, item],
  }))
}

/** An emptied group stays. */
export const withoutItem = (claim: FeeApply, carIndex: number, feeIndex: number) =>
  withGroup(claim, carIndex, (items) => ({ expFeeItemVos: items.filter((_, at) => at !== feeIndex) }))

export const withoutCar = (claim: FeeApply, carIndex: number): FeeApply => ({
  ...claim,
  feeApplyInfoList: groupsIn(claim).filter((_, at) => at !== carIndex),
})

export const claimToSend = (claim: FeeApply, payee: FeeRecInfo): FeeApply => ({ ...claim, recInfoId: payee.id ?? null })

export const draftOf = (claim: FeeApply, collInfo: FeeRecInfo) => ({
  draftTyp: CLAIM_DRAFT,
  jsonStr: JSON.stringify({ ...claim, collInfo }),
})

/** Every stored file that the claim form shows. */
export function filesIn(claim: FeeApply) {
  const ofInvoices = (invoices?: FeeInvoiceInfo[] | null) => recordsOf(invoices).map((one) => one.qeltFileRespVos)
  const ofItem = (item: ExpFeeItem) => [item.qeltFileRespVos, ...ofInvoices(item.feeApplyInvoiceInfoVoList)]
  return [claim.applyFileRespVos, ...ofInvoices(claim.feeInvoiceInfoVos), ...itemsIn(groupsIn(claim)).flatMap(ofItem)]
    .flatMap(recordsOf)
    .flatMap((slot) => recordsOf(slot.filePathVoList))
}
