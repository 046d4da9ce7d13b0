import type { CarBookOrder } from '@/api/presale/preSales'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { route } from '@/platform/route'
import { receiptFormLink } from './receipts'

export type PreSellMode = 'create' | 'view' | 'edit'

/** What the bar of a pre-sale offers. One without a `url` is carried out by the screen, by its `id`. */
export function preSellActions(order: CarBookOrder, mode: PreSellMode): BottomBarAction[] {
  const { carBookOrdNo, carOrderNo, status = '' } = order
  const viewing = mode === 'view'
  const booked = viewing && status === 'BOOKED'
  const keepsItsCar = (order.vinNo ?? null) !== null && !['REPLACED', 'CANCELED'].includes(status)
  return [
    { id: 'receiveFee', name: '新增收款', icon: 'plus-circle', show: booked, url: receiptFormLink({ carBookOrdNo }) },
    { id: 'toEdit', name: '编辑预售', icon: 'edit-pen', show: booked },
    {
      id: 'changeSeller',
      name: '分配销售员',
      icon: 'server-man',
      show: booked,
      url: route('pages/preSellAdd/operList', { carBookOrdNo }),
    },
    { id: 'cancelEdit', name: '退出编辑', color: 'normal', show: mode === 'edit' },
    { id: 'submit', name: '提交', show: !viewing },
    { id: 'markComplete', name: '标为已完成', icon: 'checkmark-circle', show: booked && order.hasOrdFlag !== 'Y' },
    {
      id: 'cancel',
      name: '取消预售',
      icon: 'close-circle',
      color: '#e74c3c',
      show: booked || (viewing && status === 'CANCEL_AUDIT'),
    },
    { id: 'toOriginPreSell', name: '查看原预售', icon: 'order', show: viewing && order.originCarBookOrdNo },
    { id: 'toNewPreSell', name: '查看新预售', icon: 'order', show: viewing && order.newCarBookOrdNo },
    {
      id: 'toSingleCarProfit',
      name: '单车利润',
      icon: 'order',
      show: viewing && carOrderNo && keepsItsCar,
      pCode: 'car:bicycle:profit',
      url: route('pages/preSellAdd/singleProfitDetail', { carOrderNo }),
    },
  ]
}
