import type { CarOrderRow } from '@/api/orders/list'
import { tradeModes } from '@/areas/stock/listRow'
import { inventoryStsClass, modelClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { carStatusClass } from '@/codes/stock'

type Order = Partial<CarOrderRow>

const NAMED_STATES = ['PURCHASING', 'TO_SALE', 'IN_SALE', 'SOLD', 'ABANDON']
const workshopTags = codeTable([
  ['MT_PROCESSING', '整备中'],
  ['MT_END', '已整备'],
])

const joined = (parts: unknown[]) => parts.filter(Boolean).join('｜')
const named = (prefix: string, name?: string) => name && prefix + name

/** What the card of an order says, without the parts that are empty. */
export function cardOf(order: Order) {
  const { mileage, carStatus = '' } = order
  const running = order.ordSts !== '16'
  return {
    lines: [
      [
        order.mntFlg === 'Y' && '维保报告',
        order.insFlg === 'Y' && '出险报告',
        order.detectionFlg === 'Y' && '检测报告',
      ],
      [order.firstLicDt, (mileage ?? '') !== '' && `${mileage}万公里`, modelClass.text(order.carColor)],
      [named('采购员：', order.purcerNickNm), order.purcCompleteTime],
      [named('车辆编码:', order.carCustomCode)],
      [named('销售员：', order.sellerNickNm), order.sellCommitTime],
    ]
      .map(joined)
      .filter(Boolean),
    states: [
      NAMED_STATES.includes(carStatus) ? carStatusClass.text(carStatus) : '',
      inventoryStsClass.text(order.inventorySts),
    ].filter(Boolean),
    parties: joined([order.deptName, order.traderName, order.brokerName]),
    tags: [
      tradeModes.text(order.ownerAccProperty),
      running && order.carBookSts === 'RESERVED' ? '已预售' : '',
      running ? workshopTags.text(order.maintainSts) : '',
    ].filter(Boolean),
  }
}
