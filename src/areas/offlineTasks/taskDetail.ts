/*
 * Lays out the detail of an offline task: the sections that show its car, and the buttons that fit
 * its type and state. The buttons take their screens and their test for a recorded result from
 * `results`, so a kind of ending is defined there and merely placed here. While a task is in state
 * P the buttons lead to recording a result; afterwards they lead to reading it.
 */
import type { OfflineTask, OfflineTaskCar, OfflineTaskType } from '@/api/offlineTasks'
import { carRow } from '@/areas/stock/carRows'
import { carPropClass, truckFlgClass } from '@/codes/offlineTasks'
import type { Row, Sections } from '@/components/car-record-sheet/rows'
import type { BottomBarAction, ButtonRole } from '@/composables/useActionTaps'
import { route } from '@/platform/page'
import { results, type ResultKind } from './results'

/**
 * All photos sit in carFiles, and fileType picks those of one row.
 */
const photo = (fileType: string, label: string, as: 'picture' | 'pictures' = 'picture'): Row<OfflineTaskCar> => ({
  label,
  of: 'carFiles',
  fileType,
  as,
})

/**
 * Rows taken from carRow are spread into a copy before `empty` is added, so the shared row keeps
 * its own wording elsewhere.
 */
export const carSections: Sections<OfflineTaskCar> = [
  {
    title: '车辆信息',
    rows: [
      { label: 'VIN码', of: 'vinNo', as: 'vin' },
      { label: '品牌型号', of: 'carBrand' },
      { ...carRow.appeColor, empty: '请选择' },
      carRow.mileage,
      carRow.firstLicDt,
      { label: '车辆性质', of: 'carProp', as: carPropClass, empty: '请选择' },
      { label: '是否为货运车', of: 'truckFlg', as: truckFlgClass, empty: '请选择' },
      { ...carRow.fuelTyp, empty: '请选择' },
      carRow.engineNo,
    ],
  },
  {
    title: '车辆资料',
    rows: [
      photo('101', '车辆正前'),
      photo('102', '车辆正后'),
      photo('103', '车辆左前'),
      photo('104', '车辆左后'),
      photo('105', '发动机'),
      photo('106', '仪表盘'),
      photo('107', '车辆铭牌'),
      photo('108', '机动车登记证', 'pictures'),
      photo('109', '其他材料', 'pictures'),
    ],
  },
]

/** The buttons under a task, in two rows. An empty row is left out. */
export function buttonRows(task: OfflineTask, own: { giveBack(): unknown; call(): unknown }): BottomBarAction[][] {
  const { ordTaskId, carOrderNo, ordTaskType, ordTaskStatus } = task

  // The order number goes along because an assessment sends it back with its result.
  const records = (name: string, type: OfflineTaskType, kind: ResultKind, color?: ButtonRole) => ({
    name,
    color,
    show: ordTaskType === type && ordTaskStatus === 'P',
    url: route(kind.route, { ordTaskId, carOrderNo }),
  })
  // The type is tested beside isRecorded, since the test of an entry looks at the status alone. A
  // toldToRead kind gets `id` "1" in place of the order number.
  const reads = (name: string, type: OfflineTaskType, kind: ResultKind) => ({
    name,
    show: ordTaskType === type && kind.isRecorded(task),
    url: route(kind.route, kind.toldToRead ? { ordTaskId, id: '1' } : { ordTaskId, carOrderNo }),
  })

  // A type "10" task with status F and result S keeps the dealer call and the passed detail in the
  // first row; nothing is left of the second, so it is dropped. The first row is never empty, as
  // the call button has no condition.
  return [
    [
      { name: '放 弃 任 务', color: 'error', show: ordTaskStatus === 'P', handleClick: own.giveBack },
      { name: '联 系 经 销 商', color: 'normal', show: true, handleClick: own.call },
      reads('评 估 通 过 详 情', '10', results.pass),
      reads('评 估 拒 绝 详 情', '10', results.reject),
      reads('评 估 回 退 详 情', '10', results.rollBack),
    ],
    [
      records('拒 绝', '10', results.reject, 'error'),
      records('回 退', '10', results.rollBack, 'reset'),
      records('通 过', '10', results.pass),
      records('异 常', '20', results.abnormal, 'error'),
      records('正 常', '20', results.normal),
      reads('盘库正常详情', '20', results.normal),
      reads('盘库异常详情', '20', results.abnormal),
      records('入 库', '30', results.entry),
      reads('入 库 信 息', '30', results.entry),
    ],
  ]
    .map((row) => row.filter(({ show }) => show))
    .filter((row) => row.length)
}
