/*
 * Gives the empty value and the sections of the car filter for fee claims, where `of` ties each
 * section to the fields it fills: two for a span of dates, one otherwise.
 */
import type { ClaimCarFilter } from '@/api/fees/filing'
import { carStatusClass } from '@/codes/stock'
import type { FilterSection } from '@/components/car-filter-page/sections'

/**
 * A function, so that each caller gets an object of its own to change. It covers every field that
 * the sections below name.
 */
export const emptyCarFilter = (): ClaimCarFilter => ({
  purcCompleteBeginTime: '',
  purcCompleteEndTime: '',
  sellCompleteBeginTime: '',
  sellCompleteEndTime: '',
  purcerNickNm: '',
  sellerNickNm: '',
  carStatus: '',
})

const options = ['PURCHASING', 'TO_SALE', 'IN_SALE', 'SOLD', 'ENTER', 'ABANDON'].map((value) => ({
  value,
  label: carStatusClass.text(value),
}))

export const carFilterSections: FilterSection<ClaimCarFilter>[] = [
  { title: '采购时间', as: 'dates', of: ['purcCompleteBeginTime', 'purcCompleteEndTime'] },
  { title: '销售时间', as: 'dates', of: ['sellCompleteBeginTime', 'sellCompleteEndTime'] },
  { title: '采购员', as: 'text', of: 'purcerNickNm', placeholder: '请输入采购员' },
  { title: '销售员', as: 'text', of: 'sellerNickNm', placeholder: '请输入销售员' },
  { title: '车辆状态', as: 'oneChip', of: 'carStatus', from: { options } },
]
