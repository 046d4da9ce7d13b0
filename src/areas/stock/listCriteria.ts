import type { InventoryFilterForm } from '@/api/stock/list'
import { inventoryStsClass } from '@/codes/cars'
import { carStatusClass } from '@/codes/stock'
import { storage } from '@/platform/storage'

/** What the stock list starts with; a tile of the overview presets one of the two states. */
export const startCriteria = ({ carSts, carDeal }: { carSts?: string; carDeal?: string }): InventoryFilterForm => ({
  inventoryStsList: carSts ? [carSts] : [],
  carBizStatusList: carDeal ? [carDeal] : [],
  abandonCarIsExistedFlg: storage.get('abandonCarIsExistedFlg') ?? '',
  appeColorList: [],
  ownerAccPropertyList: [],
  fuelTypeList: [],
  carBodyTypeList: [],
  carBrandInputBox: '',
  vinNo: '',
  firstLicDtStart: '',
  firstLicDtEnd: '',
  mileageStart: '',
  mileageEnd: '',
  inventoryDaysStart: '',
  inventoryDaysEnd: '',
  networkPriceStart: '',
  networkPriceEnd: '',
  brokerId: '',
  traderId: '',
  carDetectionSts: '',
  purcCarSourceId: '',
  sellCustomerSourceId: '',
})

export const sortFields = [
  { value: 'ENTER_TIME', name: '入库时间' },
  { value: 'OUT_TIME', name: '出库时间' },
  { value: 'CAR_PRICE', name: '销售标价' },
  { value: 'FIRST_LIC_DT', name: '首次上牌日期' },
  { value: 'CAR_MILEAGE', name: '表显里程' },
]

export const ALL = 'ALL'

const statesIn = (codes: string[] = []) => (codes.length > 1 ? codes.filter((code) => code !== ALL) : codes)

/** Without the 全部 of a quick filter, to which the full filter has added states. */
export const withStates = ({ inventoryStsList, carBizStatusList, ...criteria }: InventoryFilterForm) => ({
  ...criteria,
  inventoryStsList: statesIn(inventoryStsList),
  carBizStatusList: statesIn(carBizStatusList),
})

/** A quick filter keeps nothing of its own: it reads and writes the criteria that the full filter edits too. */
interface QuickFilter {
  label: string
  options: { value: string; text: string }[]
  /** The option that the criteria amount to, and in any case what they say. */
  read(criteria: InventoryFilterForm): { value?: string; text: string }
  fieldsOf(value: string): InventoryFilterForm
}

function byState(
  label: string,
  field: 'inventoryStsList' | 'carBizStatusList',
  states: QuickFilter['options'],
): QuickFilter {
  // 车辆整备 comes from the overview and the full filter, but is no option here.
  const textOf = (code: string) => states.find(({ value }) => value === code)?.text ?? inventoryStsClass.text(code)
  return {
    label,
    options: [{ value: ALL, text: '全部' }, ...states],
    read({ [field]: codes = [] }) {
      const [first = '', ...more] = codes.map(textOf).filter(Boolean)
      return {
        value: codes.length === 1 ? codes[0] : undefined,
        text: more.length ? `${first}等${more.length + 1}项` : first,
      }
    },
    fieldsOf: (code) => ({ [field]: [code] }),
  }
}

function daysText(start?: string, end?: string) {
  if (end) return `${start || 0}-${end}天`
  return start ? `${start}天以上` : ''
}

const byAge: QuickFilter = {
  label: '库龄',
  options: ['0-15', '15-30', '30-45', '45-60', '60-75', '75-90', '90'].map((value) => ({
    value,
    text: daysText(...value.split('-')),
  })),
  read: ({ inventoryDaysStart: start = '', inventoryDaysEnd: end }) => ({
    value: end ? `${start}-${end}` : start,
    text: daysText(start, end),
  }),
  fieldsOf(value) {
    const [inventoryDaysStart, inventoryDaysEnd] = value.split('-')
    return { inventoryDaysStart, inventoryDaysEnd }
  },
}

export const quickFilters = [
  byState('库存状态', 'inventoryStsList', [
    { value: 'ON_ROAD', text: '车辆在途' },
    { value: 'STORAGE', text: '车辆入库' },
    { value: 'LENDOUT', text: '车辆借出' },
    { value: 'OUTBOUND', text: '车辆出库' },
    { value: 'NOT_MARK', text: '未标记' },
    { value: 'ABOLISH', text: '车辆废弃' },
  ]),
  byAge,
  byState(
    '车辆状态',
    'carBizStatusList',
    carStatusClass.options.map(({ value, label }) => ({ value, text: label })),
  ),
]
