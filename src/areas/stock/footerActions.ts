import { computed } from 'vue'
import { quickEnterDelete, wechatStoreSts, type CarDetail, type CarInfoVo } from '@/api/stock/cars'
import { openChange, type GatedType } from '@/areas/audit/gate'
import { useAction } from '@/composables/useAction'
import type { BottomBarAction } from '@/composables/useActionTaps'
import type { Load } from '@/composables/useLoad'
import { useWhenFresh } from '@/composables/useWhenFresh'
import { refuse, toast } from '@/platform/messages'
import { notify, route, usePage } from '@/platform/page'
import { useTagChange } from './tags'

/** Where the start of a car's time in stock is changed. */
export const startDateForm = ({ carId, carOrderNo, enterTime }: CarInfoVo) =>
  route('pages/carMent/enterTimeUpt', { carId, carOrderNo, enterTime: enterTime ?? '' })

/** The way there from the bottom bar, which some stages forbid. */
export function startDateChange(car: CarInfoVo) {
  const { productCode, ordStage, inventorySts } = car
  const forbidden = productCode === 'PRO' ? ordStage !== '20' : productCode === 'STD' && inventorySts === 'ABOLISH'
  return forbidden ? refuse('当前节点不允许进行库存开始日期修改') : startDateForm(car)
}

const reminderForm = ({ carId, carOrderNo, inventoryDays, inventoryReminderCycle }: CarInfoVo) =>
  route('pages/carMent/inventoryAgeUpt', {
    carId,
    carOrderNo,
    inventoryDays: inventoryDays ?? '',
    inventoryReminderCycle: inventoryReminderCycle ?? '',
  })

/** The bottom bar of a car's detail. It is empty until the car is loaded. */
export function useFooterActions(detail: Load<CarDetail>) {
  const page = usePage()
  const pickTags = useTagChange(detail.reload)

  // The form sends the location that it is opened with, and the car may just have been moved.
  const gated = (type: GatedType) => useWhenFresh(detail, ({ carInfoVo: car }) => car && openChange(page, type, car))
  const [markPrice, changeStatus] = [gated('140'), gated('130')]
  const changeTags = useWhenFresh(detail, ({ carInfoVo: car }) => car && void pickTags(car))
  const changeStart = useWhenFresh(detail, ({ carInfoVo: car }) => car && void page.open(startDateChange(car)))
  const changeReminder = useWhenFresh(detail, ({ carInfoVo: car }) => car && void page.open(reminderForm(car)))

  const switchStore = useAction(async ({ carId, microStoreSts }: CarInfoVo) => {
    await wechatStoreSts({ carId, microStoreSts: microStoreSts === 'PUTAWAY' ? 'SOLDOUT' : 'PUTAWAY' })
    toast('操作成功')
    await detail.reload()
  })

  const remove = useAction(
    async ({ carOrderNo }: CarInfoVo) => {
      await quickEnterDelete({ carOrderNo })
      toast('删除成功')
      notify('queryParams')
      await detail.reload()
    },
    { confirm: { content: '车辆删除后不可恢复，是否删除？', confirmColor: 'var(--red)' }, mask: '' },
  )

  function actionsOn(car: CarInfoVo): BottomBarAction[] {
    if (car.carStatus === 'ABANDON') return [{ name: '该车辆以废弃', color: 'cancel' }]
    const { carId } = car
    const withoutOrder = car.hasOrdFlag === 'N'
    return [
      {
        name: '价格标记',
        icon: 'bookmark',
        pCode: 'carInfo:priceMarkUpt',
        loading: markPrice.busy,
        handleClick: markPrice.run,
      },
      {
        name: '录入备注',
        icon: 'edit-pen',
        pCode: 'order:carMemo:add',
        url: route('pages/carMent/footer/enterRemark', { carId }),
      },
      { name: '库存状态', icon: 'grid', loading: changeStatus.busy, handleClick: changeStatus.run },
      {
        name: car.microStoreSts === 'PUTAWAY' ? '微店下架' : '微店上架',
        icon: 'shopping-cart',
        pCode: 'carInfo:updateStoreSts',
        loading: switchStore.busy,
        handleClick: () => switchStore.run(car),
      },
      {
        name: '资料修改',
        icon: 'list-dot',
        pCode: 'carInfo:update',
        url: withoutOrder
          ? route('pages/carFastEnter/index', { vinNo: car.vinNo ?? '' })
          : route('pages/carMent/carInfoUpt', { carId }),
      },
      {
        name: '修改库存开始时间',
        icon: 'calendar',
        pCode: 'carInfo:enterTime:update',
        loading: changeStart.busy,
        handleClick: changeStart.run,
      },
      {
        name: '修改库龄提醒天数',
        icon: 'calendar',
        pCode: 'carInfo:inventoryReminderCycle:update',
        loading: changeReminder.busy,
        handleClick: changeReminder.run,
      },
      {
        name: '删除车辆',
        icon: 'trash',
        color: 'var(--red)',
        pCode: 'carInfo:delete:ment',
        show: withoutOrder,
        handleClick: () => remove.run(car),
      },
      { name: '修改车辆标签', icon: 'edit-pen', loading: changeTags.busy, handleClick: changeTags.run },
    ]
  }

  return computed(() => (detail.data?.carInfoVo ? actionsOn(detail.data.carInfoVo) : []))
}
