/*
 * Holds the filter of the group purchase list: its empty state, the state a link asks for, the
 * sections of the filter page and the dropdowns above the list. Dropdowns and page read the same
 * fields of one filter object, so a choice made in one has to be shown by the other.
 */
import type { CarCtrlPurcFilter } from '@/api/groupPurchase'
import { carCtrlSts, offeredModes } from '@/codes/groupPurchase'
import type { FilterSection } from '@/components/car-filter-page/sections'

/**
 * Built anew on each call, so that two filters never share their arrays.
 */
export const emptyFilter = (): CarCtrlPurcFilter => ({
  ownerAccPropertyList: [],
  carCtrlStsList: [],
  sumPurcCarBegin: '',
  sumPurcCarEnd: '',
  sumPurcPriceBegin: '',
  sumPurcPriceEnd: '',
  carBrandStr: '',
  vinNoStr: '',
  createTimeBegin: '',
  createTimeEnd: '',
  finTimeBegin: '',
  finTimeEnd: '',
})

export type ListKey = 'modTyp' | 'supplyStatus' | 'relate' | 'vinNo'

/**
 * A missing or empty parameter spreads nothing and adds no key. The three codes are wrapped in
 * lists of one, while `vinNo` goes in as it is, apart from the typed `vinNoStr`.
 */
export const filterOfLink = ({
  modTyp,
  supplyStatus,
  relate,
  vinNo,
}: Partial<Record<ListKey, string>>): CarCtrlPurcFilter => ({
  ...emptyFilter(),
  ...(modTyp && { modTypList: [modTyp] }),
  ...(supplyStatus && { supplyStatusList: [supplyStatus] }),
  ...(relate && { relatedContractFlgList: [relate] }),
  ...(vinNo && { vinNo }),
})

/** The list's dropdowns, and the filter's first sections. */
export const quickFilters = [
  { title: '交易模式', as: 'chips', of: 'ownerAccPropertyList', from: offeredModes },
  { title: '状态', as: 'chips', of: 'carCtrlStsList', from: carCtrlSts },
] as const

/**
 * A section with two names in `of` is a range, its lower end first.
 */
export const filterSections: FilterSection<CarCtrlPurcFilter>[] = [
  ...quickFilters,
  { title: '车辆总数', as: 'numbers', of: ['sumPurcCarBegin', 'sumPurcCarEnd'] },
  { title: '采购总金额（元）', menu: '采购总金额', as: 'numbers', of: ['sumPurcPriceBegin', 'sumPurcPriceEnd'] },
  { title: '包含车型', as: 'text', of: 'carBrandStr', placeholder: '请输入品牌车型' },
  { title: '包含VIN码', as: 'text', of: 'vinNoStr', placeholder: '请输入VIN码后四位' },
  { title: '创建时间', as: 'dates', of: ['createTimeBegin', 'createTimeEnd'] },
  { title: '完成时间', as: 'dates', of: ['finTimeBegin', 'finTimeEnd'] },
]

/** With several codes chosen in the filter no option is the current one, so each can be picked. */
export function dropdownOf({ title, of, from }: (typeof quickFilters)[number], filter: CarCtrlPurcFilter) {
  // `chosen` follows the order of the options, not the order of picking. One code becomes the
  // current value; with two, `modelValue` is empty and `otherText` joins both labels with '、'.
  const { options } = from
  const chosen = options.filter(({ value }) => filter[of].includes(value))
  return {
    label: title,
    options,
    modelValue: chosen.length === 1 ? chosen[0]!.value : '',
    otherText: chosen.map(({ label }) => label).join('、'),
  }
}
