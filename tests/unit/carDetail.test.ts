import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, test, vi } from 'vitest'
import type { CarInfoVo } from '@/api/stock/cars'
import type { CarConfig } from '@/api/stock/config'
import { configSections } from '@/areas/stock/carConfig'
import { carDetailInfo } from '@/areas/stock/carDetailInfo'
import { startDateChange } from '@/areas/stock/footerActions'
import { innerPrices, profitOf } from '@/areas/stock/priceFigures'
import { yesOrNo } from '@/codes/stock'
import {
  each,
  eachSection,
  isShown,
  linesOf,
  sheetsOf,
  when,
  within,
  type Row,
  type Sections,
} from '@/components/car-record-sheet/rows'
import { useUserStore } from '@/store/modules/user'

const car = (facts: Partial<CarInfoVo>): CarInfoVo => ({ carId: 7, carOrderNo: 'OD7', ...facts })

const texts = <T>(rows: Row<T>[], record: T) =>
  linesOf(rows, record).flatMap((line) => (line.kind === 'text' ? `${line.label}|${line.text}` : []))

describe('the rows of a record', () => {
  type Fact = { value?: string | number | null }

  test.each<[Fact['value'], Partial<Row<Fact>>, string]>([
    [0, {}, '0'],
    [null, {}, ''],
    ['-1234567.899', { as: 'amount' }, '-1,234,567.89'],
    [null, { as: 'amount' }, '0.00'],
    [null, { as: 'amount', empty: '无' }, ''],
    [0, { as: 'amount', empty: '无' }, '0.00'],
    [0, { blankZero: true }, ''],
    ['0.00', { as: 'amount', blankZero: true }, ''],
    [null, { as: 'amount', blankZero: true }, ''],
    ['0.01', { as: 'amount', blankZero: true }, '0.01'],
    ['LLY7K2', { blankZero: true }, 'LLY7K2'],
    ['20250328', { as: 'date' }, '2025-03-28'],
    ['2025-03-28T09:05:00', { as: 'time' }, '2025-03-28 09:05:00'],
    ['长期', { as: 'date' }, '长期'],
    ['X', { as: yesOrNo }, ''],
  ])('%j with %j reads %j', (value, manner, text) => {
    expect(texts([{ label: '值', of: 'value', ...manner } as Row<Fact>], { value })).toEqual([`值|${text}`])
  })

  type Order = { seller?: { name: string } | null; payees?: { name: string; bank?: string }[] | null }

  test('rows repeat for a list, each item under its own conditions; a missing part keeps its labels', () => {
    const rows: Row<Order>[] = [
      within('seller', [{ label: '售车人', of: 'name' }]),
      each('payees', [
        { label: '收款人', of: 'name' },
        { label: '银行', of: 'bank', show: (payee) => payee.bank },
      ]),
    ]
    const payees = [{ name: '甲' }, { name: '乙', bank: '澜江银行' }]
    expect(texts(rows, { seller: { name: '丙' }, payees })).toEqual([
      '售车人|丙',
      '收款人|甲',
      '收款人|乙',
      '银行|澜江银行',
    ])
    expect(texts(rows, { seller: null, payees: null })).toEqual(['售车人|'])
  })

  test('every item gets its numbered section, and one condition holds over several rows', () => {
    const [section]: Sections<Order> = [
      eachSection('payees', (number) => ({
        title: `收款人${number}`,
        rows: [
          when(
            (payee) => payee.bank,
            [
              { label: '银行', of: 'bank' },
              { label: '户名', of: 'name' },
            ],
          ),
        ],
      })),
    ]
    const sheets = (order: Order) => sheetsOf(section!, order).map(({ title, lines }) => [title, lines().length])
    expect(sheets({ payees: [{ name: '甲' }, { name: '乙', bank: '澜江银行' }] })).toEqual([
      ['收款人1', 0],
      ['收款人2', 2],
    ])
    expect(sheets({ payees: null })).toEqual([])
  })

  // Held by the type check.
  void ([
    // @ts-expect-error no such key
    { label: '', of: 'sellr' },
    // @ts-expect-error a list is no text
    { label: '', of: 'payees' },
    // @ts-expect-error no such key in the part
    within('seller', [{ label: '', of: 'bank' }]),
    // @ts-expect-error no such key in an item
    each('payees', [{ label: '', of: 'seller' }]),
    // @ts-expect-error no such key under a condition
    when((order) => order.seller, [{ label: '', of: 'name' }]),
  ] satisfies Row<Order>[])
})

test('inside prices: zero is no price in any spelling, and only the stock costs that exist are listed', () => {
  const figures = innerPrices({
    exhibitionPrice: '0.00',
    wholesalePrice: 12.905,
    purcPrice: 0,
    inventPurcPrice: '0.00',
    inventTaxFee: 800,
    carFeeCost: '0.00',
    totalCost: 123_360,
  })
  expect(figures.map(({ label, text, unit = '' }) => `${label} ${text}${unit}`)).toEqual([
    '展厅标价 未标价',
    '批发底价 12.905万元',
    '销售底价 未标价',
    '采购价 未标价',
    '销售价 未标价',
    '税费 800元',
    '车辆费用成本 -',
    '总成本 123,360.00元',
  ])
})

test.each([
  ['13', {}, { label: '销售毛利', amount: -900, hasDetail: true }],
  ['09', { markPrice: 138_000 }, { label: '预估毛利', amount: 1400, hasDetail: true }],
  ['09', { markPrice: '0.00' }, { label: '预估毛利', amount: 1400, hasDetail: false }],
  ['13', { estGroProfitTyp: '05' }, undefined],
])('the profit of a car in status %s with %j', (ordSts, more, shown) => {
  const estGroProfitInfo = { estGroProfit: 1400, saleGroProfit: -900, ...more }
  expect(profitOf(ordSts, estGroProfitInfo)).toEqual(shown)
})

test.each([
  [{ productCode: 'PRO', ordStage: '10' }, false],
  [{ productCode: 'PRO', ordStage: '20', inventorySts: 'ABOLISH' }, true],
  [{ productCode: 'STD', inventorySts: 'ABOLISH' }, false],
  [{ productCode: 'STD', ordStage: '10' }, true],
  [{ productCode: 'OTHER', inventorySts: 'ABOLISH' }, true],
])('the start date of %j may change from the bottom bar: %s, and always from its row', async (facts, may) => {
  setActivePinia(createPinia())
  useUserStore().permissions = ['carInfo:enterTime:update']
  const stocked = car({ ...facts, enterTime: '9' })
  const form = '/pages/carMent/enterTimeUpt?carId=7&carOrderNo=OD7&enterTime=9'
  if (may) expect(startDateChange(stocked)).toBe(form)
  else expect(() => startDateChange(stocked)).toThrow('当前节点不允许进行库存开始日期修改')

  const lines = carDetailInfo.flatMap((section) => sheetsOf(section, stocked)).flatMap((sheet) => sheet.lines())
  const row = lines.find((line) => line.kind === 'text' && line.link)
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { carInfoVo: stocked } }))
  expect(row?.kind === 'text' && (await row.to?.())).toBe(form)
})

describe('the configuration sheet', () => {
  test.each([
    ['{modelid=3, 天窗=有}', ['天窗|有']],
    ['天窗=有, modelid=3', ['天窗|有']],
    ['{轮胎=215/55 R17, 225/45 R18,备胎 = 无 }', ['轮胎|215/55 R17, 225/45 R18', '备胎|无']],
    ['{比例=a=b}', ['比例|a=b']],
    ['座椅={加热}, 天窗=有', ['座椅|{加热}', '天窗|有']],
    ['{前}=1, 后={2}', ['{前}|1', '后|{2}']],
    ['{座椅={加热}}', ['座椅|{加热}']],
    ['{选装}', ['选装|']],
    ['{}', []],
  ])('%s', (text, rows) => {
    const config: CarConfig = { modelInfo: { 配置: text } }
    expect(texts(configSections(config).at(-1)!.rows, config)).toEqual(rows)
  })

  test.each([
    [undefined, []],
    ['0', ['发动机参数']],
    ['1', ['电机参数']],
  ])('the groups of car type %s', (carType, drive) => {
    const config = { modelInfo: { 安全: 'a=1', 不是文字: null, 灯光: 'b=2' } }
    const shown = configSections(config, carType).filter((section) => isShown(section, config))
    expect(shown.map((section) => section.title)).toEqual([
      '基本信息',
      '车身参数',
      ...drive,
      '变速箱参数',
      '安全',
      '灯光',
    ])
  })
})
