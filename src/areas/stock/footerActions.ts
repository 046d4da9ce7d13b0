import type { CarInfoVo } from '@/api/stock/cars'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { refuse } from '@/platform/messages'
import { route } from '@/platform/page'
import { $auth } from '@/store/auth'

/** Changing the start of a car's time in stock: to whom it is offered, and where a tap leads unless the stage forbids it. */
export function startDateChange(car: CarInfoVo) {
  const { productCode, ordStage, inventorySts, carId, carOrderNo, enterTime } = car
  const forbidden = productCode === 'PRO' ? ordStage !== '20' : productCode === 'STD' && inventorySts === 'ABOLISH'
  return {
    offered: $auth.hasPermi('carInfo:enterTime:update'),
    url: () =>
      forbidden
        ? refuse('当前节点不允许进行库存开始日期修改')
        : route('pages/carMent/enterTimeUpt', { carId, carOrderNo, enterTime: enterTime ?? '' }),
  }
}

/** The bottom bar of a car's detail. */
export const footerActions = (car: CarInfoVo): BottomBarAction[] =>
  car.carStatus === 'ABANDON' ? [{ name: '该车辆以废弃', color: 'cancel' }] : []
