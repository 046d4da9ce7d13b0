import type { InventoryCarVo } from '@/api/stock/list'
import { modelClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { carStatusClass } from '@/codes/stock'
import { worded } from '@/utils/blanks'
import { toCents, type Amount } from '@/utils/money'

type Car = Partial<InventoryCarVo>

export const stockLabels = codeTable([
  ['ON_ROAD', '车辆在途', 'status-primary-2'],
  ['STORAGE', '车辆入库', 'status-primary-2'],
  ['OUTBOUND', '车辆出库', 'status-success-2'],
  ['LENDOUT', '车辆借出', 'status-warning-2'],
  ['CAR_HOSTLING', '车辆整备', 'status-primary-2'],
])

export const tradeModes = codeTable([
  ['PRIVATE', '经纪'],
  ['PUBLIC', '经销'],
  ['DELETGATE_SELL', '寄售'],
  ['PERSONAL', '个人'],
  ['CUSTOM_PRIV', '自定义'],
])

const UNTAGGED_STATES = ['RESERVED', 'MT_PROCESSING']

/** The tags beside the price. */
export const tagsOf = ({ carStatus = '', ownerAccProperty }: Car) =>
  [UNTAGGED_STATES.includes(carStatus) ? '' : carStatusClass.text(carStatus), tradeModes.text(ownerAccProperty)].filter(
    Boolean,
  )

/** One line of a card, without the parts that are empty. */
export const joined = (parts: unknown[]) => parts.filter(Boolean).join('｜')

export const reportsOf = (car: Pick<Car, 'mntFlg' | 'insFlg' | 'detectionFlg'>) => [
  car.mntFlg === 'Y' && '维保报告',
  car.insFlg === 'Y' && '出险报告',
  car.detectionFlg === 'Y' && '检测报告',
]

const counted = (figure: Amount | undefined, unit: string) => Number(figure) > 0 && figure + unit

/** The lines under the price, without the parts that are empty or zero. */
export const linesOf = (car: Car) =>
  [
    [car.firstLicDt, counted(car.mileage, '万公里'), modelClass.text(car.carColor), counted(car.inventoryDays, '天')],
    reportsOf(car),
    [worded('采购员：', car.purcerNickNm), car.purcCompleteTime],
    [worded('销售员：', car.sellerNickNm), car.sellCompleteTime],
    [car.tradeBodyName, car.tradePersonName],
    [worded('车辆编码:', car.carCustomCode)],
  ]
    .map(joined)
    .filter(Boolean)

export const sourcesOf = (car: Car) =>
  [
    { label: '车辆来源:', name: car.purcCarSourceName },
    { label: '客户来源:', name: car.sellCustomerSourceName },
  ].filter(({ name }) => name)

export const costLinesOf = (car: Car) =>
  [
    [
      { label: '车辆采购价:', amount: car.inventPurcPrice, unit: '万元' },
      { label: '整备费:', amount: car.inventMtFee, unit: '元' },
    ],
    [
      { label: '税费:', amount: car.inventTaxFee, unit: '元' },
      { label: '服务费:', amount: car.inventServFee, unit: '元' },
    ],
  ]
    .map((costs) => costs.filter(({ amount }) => toCents(amount)))
    .filter((costs) => costs.length)
