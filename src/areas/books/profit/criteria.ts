/*
 * Builds the blank query of the car profit list and describes the filter sections that edit it.
 * The sections refer to the query by its keys, so a key renamed in `CarProfitQuery` has to change
 * in both places.
 */
import type { CarProfitQuery } from '@/api/books/profit'
import { colors } from '@/areas/stock/filterSections'
import type { FilterSection } from '@/components/car-filter-page/sections'

/**
 * Both arguments go to the sale dates, not the creation dates. A call makes new lists, so two
 * queries never share chosen colors.
 */
export const profitQuery = (soldFrom = '', soldTo = ''): CarProfitQuery => ({
  createSearch: 'ALL',
  sellSearch: 'ALL',
  beginCreateTime: '',
  endCreateTime: '',
  beginSellTimeDay: soldFrom,
  endSellTimeDay: soldTo,
  colorList: [],
  ownerAccPropertyList: [],
  carBrand: '',
  mileageBegin: '',
  mileageEnd: '',
  firstLicStartDt: '',
  firstLicEndDt: '',
  vinNo: '',
})

/**
 * In the two-key sections the lower bound comes first.
 */
export const profitSections: FilterSection<CarProfitQuery>[] = [
  { title: '创建日期', as: 'dates', of: ['beginCreateTime', 'endCreateTime'] },
  { title: '销售日期', as: 'dates', of: ['beginSellTimeDay', 'endSellTimeDay'] },
  { title: '品牌车型', as: 'text', of: 'carBrand', placeholder: '请输入品牌车型关键字' },
  { title: '车架号', as: 'text', of: 'vinNo', placeholder: '请输入车架号后四位' },
  { title: '车辆颜色', as: 'chips', of: 'colorList', from: colors },
  { title: '公里数(万公里)', menu: '公里数', as: 'numbers', of: ['mileageBegin', 'mileageEnd'] },
  { title: '首次上牌日期', as: 'dates', of: ['firstLicStartDt', 'firstLicEndDt'] },
]
