import type { WarnedCar } from '@/api/dashboard/warnings'
import { modelClass } from '@/codes/cars'
import { worded } from '@/utils/blanks'

export const infoLines = (car: WarnedCar) =>
  [
    [
      car.firstLicDt,
      worded('', car.mileage, '万公里'),
      modelClass.text(car.carColor),
      worded('', car.inventoryDays, '天'),
    ],
    [worded('采购员：', car.purcUserName), car.purcCompleteTime],
    [worded('销售员：', car.sellUserName), car.sellCommitTime],
    [car.tradeBodyName, car.tradePersonName],
  ]
    .map((parts) => parts.filter(Boolean).join('｜'))
    .filter(Boolean)

const counters = [
  ['toOverdueDays', '库龄已过', '库龄超期：'],
  ['businessInsToOverdueDays', '商业险到期：已过', '商业险到期：剩余'],
  ['compulsoryInsToOverdueDays', '交强险到期：已过', '交强险到期：剩余'],
  ['yearInsToOverdueDays', '年检到期：已过', '年检到期：剩余'],
] as const

export const overdueLines = (car: WarnedCar) =>
  counters
    .map(([key, past, ahead]) => {
      const [left, passed] = String(car[key] ?? '').split('-')
      return passed === undefined ? worded(ahead, left, '天') : worded(past, passed, '天')
    })
    .filter(Boolean)
