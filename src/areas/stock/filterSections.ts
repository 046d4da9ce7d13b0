import { compTradingBody, sourceConfigList, type SourceQuery } from '@/api/lookups'
import type { InventoryFilterForm } from '@/api/stock/list'
import { qryTagList } from '@/api/stock/tags'
import { useTraders } from '@/areas/picking/useTraders'
import { carBodyTypeListClass, colorClass, ownerAccPropertyClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { carStatusClass, fuelTypClass, shownOrNot, yesOrNo } from '@/codes/stock'
import type { FilterSection, Preset } from '@/components/car-filter-page/sections'
import { useOptions } from '@/composables/useOptions'
import { storage } from '@/platform/storage'

const stockStates = codeTable([
  ['ON_ROAD', '车辆在途'],
  ['STORAGE', '车辆入库'],
  ['OUTBOUND', '车辆出库'],
  ['NOT_MARK', '未标记'],
  ['CAR_HOSTLING', '车辆整备'],
  ['LENDOUT', '车辆借出'],
])
export const colors = { options: colorClass.map(({ val, label, color }) => ({ value: val, label, color })) }
const fuels = { options: fuelTypClass.options.filter(({ value }) => value !== '01') }
const testedOrNot = codeTable([
  ['Y', '已检测'],
  ['N', '未检测'],
])
const prices: Preset[] = [
  ['3万以下', '0', '3'],
  ['3-5万', '3', '5'],
  ['5-8万', '5', '8'],
  ['8-10万', '8', '10'],
  ['10-15万', '10', '15'],
  ['15-20万', '15', '20'],
  ['20-30万', '20', '30'],
  ['30-50万', '30', '50'],
  ['50-100万', '50', '100'],
  ['100万以上', '100'],
]

/** The list of cars and that of orders both start with the last choice of either. */
export const rememberAbandoned = (criteria: { abandonCarIsExistedFlg?: string }) =>
  void storage.set('abandonCarIsExistedFlg', criteria.abandonCarIsExistedFlg ?? '')

const useSources = (sourceType: SourceQuery['sourceType']) =>
  useOptions(() => sourceConfigList({ sourceType }), { value: 'id', text: 'sourceName' })

/** What cars and orders alike are filtered by. */
export const useCarChoices = () => ({
  brokers: useOptions(compTradingBody, { value: 'tradeBodyId', text: 'compName' }),
  traders: useTraders(),
  tags: useOptions(() => qryTagList({ tagType: 'CAR' }), { value: 'id', text: 'tagName' }),
  carSources: useSources('CAR_SOURCE'),
  customerSources: useSources('CUSTOMER_SOURCE'),
})

export function useFilterSections(): FilterSection<InventoryFilterForm>[] {
  const { brokers, traders, tags, carSources, customerSources } = useCarChoices()

  return [
    { title: '只看我的车辆', menu: '只看我的', as: 'oneChip', of: 'onlyLookMyCarFlag', from: yesOrNo },
    { title: '库存状态', as: 'chips', of: 'inventoryStsList', from: stockStates },
    { title: '品牌车型', as: 'text', of: 'carBrandInputBox', placeholder: '请输入品牌车型关键字' },
    { title: '车架号', as: 'text', of: 'vinNo', placeholder: '请输入车架号后六位' },
    { title: '车辆颜色', as: 'chips', of: 'appeColorList', from: colors },
    { title: '公里数(万公里)', menu: '公里数', as: 'numbers', of: ['mileageStart', 'mileageEnd'] },
    { title: '燃料类型', as: 'chips', of: 'fuelTypeList', from: fuels },
    { title: '车身类型', as: 'chips', of: 'carBodyTypeList', from: carBodyTypeListClass },
    { title: '首次上牌日期', as: 'dates', of: ['firstLicDtStart', 'firstLicDtEnd'] },
    {
      title: '网络标价(元)',
      menu: '网络标价',
      as: 'numbers',
      of: ['networkPriceStart', 'networkPriceEnd'],
      presets: prices,
      unit: '万',
    },
    { title: '库存天数', as: 'numbers', of: ['inventoryDaysStart', 'inventoryDaysEnd'] },
    { title: '库龄是否超期', as: 'picker', of: 'inventoryOverdueFlag', from: yesOrNo },
    { title: '经纪方', as: 'picker', of: 'brokerId', from: brokers },
    { title: '交易方', as: 'picker', of: 'traderId', from: traders },
    { title: '采购员', as: 'text', of: 'purcName', placeholder: '请输入采购员' },
    { title: '交易模式', as: 'chips', of: 'ownerAccPropertyList', from: ownerAccPropertyClass },
    { title: '车辆状态', as: 'chips', of: 'carBizStatusList', from: carStatusClass },
    { title: '废弃车辆展示', as: 'oneChip', of: 'abandonCarIsExistedFlg', from: shownOrNot },
    { title: '车辆检测', as: 'oneChip', of: 'carDetectionSts', from: testedOrNot },
    { title: '车辆来源', as: 'picker', of: 'purcCarSourceId', from: carSources },
    { title: '客户来源', as: 'picker', of: 'sellCustomerSourceId', from: customerSources },
    { title: '车辆标签', as: 'ticks', of: 'tagIdList', from: tags },
  ]
}
