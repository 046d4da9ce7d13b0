import type { TransferOrderDetail } from '@/api/transfers'
import { isSelfOperated } from '@/codes/transfers'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { route } from '@/platform/page'
import { callPhone } from '@/utils/sharing'
import { SELL_OUT, type TransferKind } from './kinds'

/** What staff can do with an order, by the result of its transfer. */
export function orderActions(
  kind: TransferKind,
  order: TransferOrderDetail,
  { carOrderNo, ordTaskId = '' }: { carOrderNo?: string; ordTaskId?: string },
): BottomBarAction[] {
  const result = order[kind.record]?.carAssessResult ?? ''
  const awaited = result === 'TO_COMMIT' || result === 'F'
  const dealer = order.carMercInfoRspVo
  const car = { carOrderNo, vinNo: order.carInfoRspVo?.vinNo, carBrand: order.carInfoRspVo?.carBrand }
  const edit = route(kind.formRoute, { ...car, transSts: kind === SELL_OUT ? result : undefined })
  const view = route(kind.formRoute, { ...car, flag: '1', ordTaskId })

  const contact = `联系${isSelfOperated(dealer) ? kind.staff : '车商'}`
  return [
    { name: contact, icon: 'phone', show: awaited, handleClick: () => callPhone(dealer?.mobileNo) },
    { name: '联系购车人', icon: 'phone', show: awaited, handleClick: () => callPhone(order[kind.party]?.phone) },
    { name: `提交${kind.name}信息`, icon: 'plus', show: awaited, url: edit },
    { name: '重新提交', icon: 'plus', show: result === 'S', url: edit },
    { name: `查看${kind.name}信息`, icon: 'eye', show: kind.viewable.includes(result), url: view },
  ]
}
