import type { SellReceOrder } from '@/api/receipts'
import { ownerAccPropertyClass } from '@/codes/cars'
import { when, type Sections } from '@/components/car-record-sheet/rows'
import { toCents } from '@/utils/money'

export const takesReceipts = (order: SellReceOrder) => order.ordSts === '10' && toCents(order.receivedAmt) > 0
export const awaitsConfirmation = (order: SellReceOrder) => !!order.children?.some(({ paySts }) => paySts === 'W')

export const orderInfo: Sections<SellReceOrder> = [
  {
    title: '基本信息',
    rows: [
      { label: '订单编号', of: 'carOrderNo', copy: true },
      { label: '交易模式', of: 'ownerAccProperty', as: ownerAccPropertyClass },
      { label: '交易方', of: 'traderName', show: (order) => order.traderName },
      { label: '经纪方', of: 'brokerName', show: (order) => order.ownerAccProperty === 'PRIVATE' },
      when(
        (order) => order.sellCarReplaceFlg === 'Y',
        [
          { label: '销售价', of: 'sellPrice' },
          { label: '销售置换车', of: 'sellReplaceCarVinNo', as: 'vin' },
          { label: '销售抵扣金额(元)', of: 'replaceCarSellDdtAmt' },
        ],
      ),
      { label: '应收金额(元/包含定金和全款)', of: 'buyerPrice', bold: true },
      { label: '已收款金额(元)', of: 'totalAmt', bold: true },
      { label: '待确认金额(元)', of: 'confirmAmt', bold: true },
      { label: '待收款金额(元)', of: 'receivedAmt', bold: true },
    ],
  },
  { rows: [{ slot: 'car' }] },
  { title: '收款明细', show: (order) => order.children, rows: [{ slot: 'receipts' }] },
]
