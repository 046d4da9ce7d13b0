/*
 * Provides the buttons for an order's detail and the work behind them. Some lead to another screen
 * by link; others run here: opening a remark change, changing tags, or flipping the checkout
 * status. The buttons are derived from the loaded order and the tab in view, so reloading the
 * detail after a change renews them as well.
 */
import { computed } from 'vue'
import { ordParamDetail } from '@/api/forms'
import { checkoutStatusUpdate } from '@/api/orders/changes'
import type { CarOrderDetail } from '@/api/orders/detail'
import { openChange } from '@/areas/audit/gate'
import { useTagChange } from '@/areas/stock/tags'
import { canCancelPurchase, canCancelSale } from '@/codes/orders'
import { useAction } from '@/composables/useAction'
import type { BottomBarAction } from '@/composables/useActionTaps'
import type { Load } from '@/composables/useLoad'
import { useWhenFresh } from '@/composables/useWhenFresh'
import { toast } from '@/platform/messages'
import { route, usePage } from '@/platform/page'

const flipped: Record<string, string> = { Y: 'N', N: 'Y' }

type Side = 'purc' | 'sell'

/** Only a true lets the user see that side of the order. */
export const isOpen = ({ ordPurcInfoFlg, ordSellInfoFlg }: CarOrderDetail, side: Side) =>
  (side === 'purc' ? ordPurcInfoFlg : ordSellInfoFlg) === true

/** The bottom bar of an order's detail. It is empty until the order is loaded. `side` is that of the tab in view. */
export function useOrderActions(carOrderNo: string, detail: Load<CarOrderDetail | null>, side: () => string) {
  const page = usePage()
  const pickTags = useTagChange(detail.reload)

  // Takes the remark from the loaded order where the sale side is open and has content. Otherwise
  // it asks the back end for it, since an absent sale record doesn't prove that there is no
  // remark.
  async function saleRemarkOf(order: CarOrderDetail) {
    const sale = order.ordSellInfoVo ?? {}
    // An open side may still hold an empty object, hence the count of its keys.
    if (isOpen(order, 'sell') && Object.keys(sale).length) return sale.ossSellRemarkFormParms
    return (await ordParamDetail({ carOrderNo, bizSceneCode: 'SELL_REMARK_PARM' }))?.ordRemarkParams
  }

  // The order is taken from the callback's argument, not from `detail.data`, which may be null.
  const purcRemark = useWhenFresh(detail, ({ ordPurcInfoVo }) =>
    openChange(page, '350', { carOrderNo, remark: ordPurcInfoVo?.ossPurcRemarkFormParms }),
  )
  const sellRemark = useWhenFresh(detail, async (order) =>
    openChange(page, '360', { carOrderNo, remark: await saleRemarkOf(order) }),
  )
  // carOrderNo comes last so that it wins over one in the car's record.
  const tags = useWhenFresh(detail, ({ ordCarInfoVo }) => void pickTags({ ...ordCarInfoVo, carOrderNo }))

  // `present` is the status the user saw on the button, and the opposite is worked out from it.
  const settle = useAction(
    async (present: string) => {
      // Y is sent as N and N as Y; any other status has no opposite and goes out as an empty text.
      await checkoutStatusUpdate({ carOrderNo, checkoutStatus: flipped[present] ?? '' })
      toast('操作成功')
      // Awaited, so the action ends after the reload and the button isn't released with the old
      // status.
      await detail.reload()
    },
    { confirm: '该操作将修改当前订单的结账状态，是否继续？', mask: '' },
  )

  const screen = (name: string, type?: Side) => route(`pages/viewDetails/${name}`, { type, carOrderNo })
  const cancels = { icon: 'minus-circle', color: 'var(--red)' } as const
  const edits = { icon: 'edit-pen' } as const
  // Ties a button to its action, showing it as loading while the action is busy.
  const runs = ({ busy, run }: typeof tags) => ({ ...edits, loading: busy, handleClick: run })

  // Entries without `show` set no condition of their own; pCode is passed along with the button.
  function actionsOn(order: CarOrderDetail): BottomBarAction[] {
    const { ordBaseInfoVo, ordPurcInfoVo } = order
    const { ordSts, ownerAccProperty, checkoutStatus = '' } = ordBaseInfoVo ?? {}
    // A consigned order offers neither the cancelling of its sale nor a change of the purchase
    // price.
    const consigned = ownerAccProperty === 'DELETGATE_SELL'
    return [
      {
        name: '取消采购',
        ...cancels,
        pCode: 'ord:purcCancel',
        show: canCancelPurchase(ordSts),
        url: screen('cancelSale', 'purc'),
      },
      {
        name: '取消出售',
        ...cancels,
        pCode: 'ord:sellCancel',
        show: !consigned && canCancelSale(ordSts),
        url: screen('cancelSale', 'sell'),
      },
      {
        name: checkoutStatus === 'Y' ? '未结账' : '结账',
        icon: 'rmb-circle',
        pCode: 'mng:checkoutStatus:update',
        // The label above comes from the same checkoutStatus: at Y the button reads 未结账 and the
        // run sends N.
        handleClick: () => settle.run(checkoutStatus),
      },
      {
        name: '修改采购价',
        ...edits,
        pCode: 'mng:prucPrice:update',
        show: !consigned,
        url: screen('updatePurcPrice'),
      },
      {
        name: '修改采购备注',
        ...runs(purcRemark),
        pCode: 'ordParam:update',
        show: ordPurcInfoVo?.ordPurcInfoFlg === true,
      },
      { name: '修改销售备注', ...runs(sellRemark), pCode: 'ordParam:update' },
      { name: '修改分期信息', ...edits, pCode: 'mng:update:installmentInfo', url: screen('installmentInfo') },
      {
        name: '修改车辆来源',
        ...edits,
        pCode: 'update:car:source',
        show: side() === 'purc' && isOpen(order, 'purc'),
        url: screen('updateSource', 'purc'),
      },
      {
        name: '修改客户来源',
        ...edits,
        pCode: 'update:client:source',
        show: side() === 'sell' && isOpen(order, 'sell'),
        url: screen('updateSource', 'sell'),
      },
      { name: '修改车辆标签', ...runs(tags) },
    ]
  }

  // side() is called while this is computed, so a switch of tabs exchanges the two source buttons
  // too, provided `side` reads reactive state.
  return computed(() => (detail.data ? actionsOn(detail.data) : []))
}
