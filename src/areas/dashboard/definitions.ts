/**
 * Explains in words how the dashboard's figures are counted. Each group has a title and pairs of a
 * name and its definition, and the exported map finds the groups by the tab's position, held as
 * text. Wording that repeats is built from shared pieces, so a change to one of them alters many
 * definitions at once.
 */
interface Definitions {
  title: string
  items: [name: string, definition: string][]
}

const orderTypes = ['总', '自营', '挂靠', '联合']
/**
 * With 采购额 it gives 总采购额, defined over 全部订单, then 自营采购额, defined over 自营订单, and so on in the order
 * of orderTypes.
 */
const byOrderType = (name: string, define: (orders: string) => string): Definitions['items'] =>
  orderTypes.map((type) => [type + name, define(type === '总' ? '全部订单' : `${type}订单`)])

const purchased = (orders: string) => `所选时段内，状态由采购阶段变为“车辆待出售”的${orders}`
const IN_STOCK = '待销售和销售中的车辆'

/**
 * Each band includes its lower bound and excludes its upper one: day 15 belongs to 15-30天, not
 * 0-15天. The last one made here ends at 90, where the separate entry 90天以上 takes over.
 */
const ageBands: Definitions['items'] = [0, 15, 30, 45, 60, 75].map((from) => [
  `${from}-${from + 15}天`,
  `${IN_STOCK}中，库存天数满${from}天、不满${from + 15}天的台数及成本。`,
])

const trade: Definitions[] = [
  {
    title: '交易数据-采购数据',
    items: [
      ...byOrderType('采购完成数', (orders) => `${purchased(orders)}的笔数。按状态变更的时间统计，之后取消不扣减。`),
      ...byOrderType('采购额', (orders) => `${purchased(orders)}的采购价合计。按状态变更的时间统计，之后取消不扣减。`),
    ],
  },
  {
    title: '交易数据-销售数据',
    items: [
      ...byOrderType(
        '销售完成数',
        (orders) => `所选时段内，${orders}的状态变为“订单完成”的次数。退回待出售后再次完成的，再计一次。`,
      ),
      ...byOrderType(
        '销售额',
        (orders) =>
          `所选时段内，${orders}的电子账户、手工、POS及扫码收款合计，按确认或到账的时间统计。取消销售后的退款和作废的收款不扣减。`,
      ),
    ],
  },
]

const inventory: Definitions[] = [
  {
    title: '车辆库存',
    items: [
      ['采购中', '订单处于采购阶段任一状态的车辆。'],
      ['待销售', '订单状态为“车辆待出售”的车辆。'],
      ['销售中', '订单处于销售阶段，且状态不是“车辆待出售”或“订单完成”的车辆。'],
      ['已销售', '订单状态为“订单完成”的车辆。'],
    ],
  },
  {
    title: '库存数据-库存总成本',
    items: [
      ['总额', `${IN_STOCK}，其订单的采购价合计。`],
      ['自营采购总额', `${IN_STOCK}中，自营订单的采购价合计。`],
      ['车商自付', `${IN_STOCK}，由车商自行支付的金额合计。`],
      ['配资金额', `${IN_STOCK}，其配资的金额合计。`],
    ],
  },
  {
    title: '库存数据-库龄及成本分布',
    items: [...ageBands, ['90天以上', `${IN_STOCK}中，库存天数满90天的台数及成本。`]],
  },
]

/** How the figures are counted, by the position of their tab. */
export const definitions = new Map([
  ['0', trade],
  ['1', inventory],
])
