/*
 * Turns an order row into the texts of its list card. Lines, states and tags are first built with
 * blanks in place and then filtered, so an entry's index in the result says nothing about which
 * field it came from.
 */
import type { CarOrderRow } from '@/api/orders/list'
import { joined, reportsOf, tradeModes } from '@/areas/stock/listRow'
import { inventoryStsClass, modelClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { carStatusClass } from '@/codes/stock'
import { worded } from '@/utils/blanks'

type Order = Partial<CarOrderRow>

/**
 * A carStatus outside this list, or none at all, gets no wording, which leaves only the inventory
 * state.
 */
const NAMED_STATES = ['PURCHASING', 'TO_SALE', 'IN_SALE', 'SOLD', 'ABANDON']
const workshopTags = codeTable([
  ['MT_PROCESSING', '整备中'],
  ['MT_END', '已整备'],
])

/** What the card of an order says, without the parts that are empty. */
export function cardOf(order: Order) {
  const { mileage, carStatus = '' } = order
  // With ordSts '16' the pre-sold and workshop tags go while the trade mode stays; a missing
  // ordSts counts as running.
  const running = order.ordSts !== '16'
  return {
    lines: [
      reportsOf(order),
      [order.firstLicDt, worded('', mileage, '万公里'), modelClass.text(order.carColor)],
      [worded('采购员：', order.purcerNickNm), order.purcCompleteTime],
      [worded('车辆编码:', order.carCustomCode)],
      [worded('销售员：', order.sellerNickNm), order.sellCommitTime],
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
