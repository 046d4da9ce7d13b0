import { expect, test } from 'vitest'
import type { InventoryFilterForm } from '@/api/stock/list'
import { quickFilters, withStates } from '@/areas/stock/listCriteria'
import { costLinesOf, linesOf, tagsOf } from '@/areas/stock/listRow'

test.each<[InventoryFilterForm, text: string, option?: string]>([
  [{ inventoryStsList: ['CAR_HOSTLING'] }, '车辆整备'],
  [{ inventoryStsList: ['STORAGE', 'LENDOUT'] }, '车辆入库等2项'],
  [{ carBizStatusList: ['ALL', 'SOLD'] }, '已销售'],
  [{ carBizStatusList: ['ALL'] }, '', 'ALL'],
  [{ inventoryDaysStart: '15', inventoryDaysEnd: '30' }, '15-30天', '15-30'],
  [{ inventoryDaysStart: '90', inventoryDaysEnd: '' }, '90天以上', '90'],
  [{ inventoryDaysStart: '90', inventoryDaysEnd: '120' }, '90-120天'],
  [{ inventoryDaysEnd: '90' }, '0-90天'],
])('the quick filters read %j as "%s"', (criteria, text, option) => {
  const ticked = quickFilters.flatMap(({ options, read }) =>
    options.filter(({ value }) => value === read(criteria).value),
  )
  expect(quickFilters.map(({ read }) => read(criteria).text).join('')).toBe(text)
  expect(ticked.map(({ value }) => value)).toEqual(option ? [option] : [])
})

test.each([
  [['ALL', 'OUTBOUND'], ['OUTBOUND']],
  [['ALL'], ['ALL']],
  [undefined, []],
])('the states %j are asked for as %j', (inventoryStsList, sent) =>
  expect(withStates({ inventoryStsList, vinNo: '1' })).toEqual({
    inventoryStsList: sent,
    carBizStatusList: [],
    vinNo: '1',
  }),
)

test('a row leaves out what is empty or zero, also a zero given as text', () => {
  const car = {
    mileage: '0.00',
    carColor: '18',
    inventoryDays: 3,
    mntFlg: 'Y',
    insFlg: 'N',
    detectionFlg: 'Y',
    sellCompleteTime: '2025-03-27',
    carStatus: 'RESERVED',
    ownerAccProperty: 'DELETGATE_SELL',
    inventPurcPrice: '0.00',
    inventTaxFee: 0,
    inventServFee: '0.50',
  }
  expect(linesOf(car)).toEqual(['其他｜3天', '维保报告｜检测报告', '2025-03-27'])
  expect(tagsOf(car)).toEqual(['寄售'])
  expect(costLinesOf(car)).toEqual([[{ label: '服务费:', amount: '0.50', unit: '元' }]])
})
