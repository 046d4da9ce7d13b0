/*
 * Defines the form for a car in a group purchase, the form that corrects its VIN, and the totals
 * over a list of cars. The input method, 'SG' or 'BT', drives both parts: it selects the fields
 * shown and decides how many cars a record counts for.
 */
import type { CarCtrlCarInfo } from '@/api/groupPurchase'
import { carBodyTypeList } from '@/codes/cars'
import { carCatetoryClass, fuelChoices, fuelTypClass } from '@/codes/stock'
import type { FormTemplateField, ShowRule, TemplateField } from '@/utils/formTemplate'
import { fromCents } from '@/utils/money'
import { amount, date, files, is, only, select, storedForm, text, tile, title } from './fields'

const USED = 'SECOND_HAND_CAR'
const single = is('carInputMethod', 'SG')
/**
 * Written out because `is` builds a rule on one field only, while this one names two.
 */
const singleUsed: ShowRule<'carInputMethod' | 'carCatetory'> = {
  showList: [
    { key: 'carInputMethod', value: 'SG' },
    { key: 'carCatetory', value: USED },
  ],
}
const colour: TemplateField<'appeColor'> = { type: 'car-color', name: 'appeColor', label: '车辆颜色' }

/**
 * Fields outside `only` and without a spread rule show for every car. `carNum` belongs to 'BT',
 * the certificate pictures and VIN to 'SG', and the registration details to used cars under 'SG'.
 * Where a helper's result is spread, the properties written after it add to it or replace its own,
 * such as `max` on the 108 tile.
 */
export const carCtrlCarTemplate: FormTemplateField<CarCtrlCarInfo>[] = [
  title('基础信息'),
  amount('purcPrice', '采购价（元）'),
  select('carCatetory', '车辆类别', carCatetoryClass.options, USED),
  storedForm('purcRemarkFormParms', '采购备注', 'PURC_REMARK_PARM'),
  ...only(is('carInputMethod', 'BT'), text('carNum', '采购数量')),

  ...only(single, title('车辆证件信息')),
  ...only(singleUsed, { ...tile('108', '机动车登记证'), max: 10 }),
  ...only(single, tile('169', 'VIN码图片')),
  ...only(singleUsed, tile('142', '行驶证')),
  { ...text('vinNo', 'VIN码'), ...single, labelTip: '提示:若无法确定VIN码，可点击下方随机生成VIN码，后续进行修改' },
  ...only(
    singleUsed,
    text('carBrandModel', '行驶证品牌型号'),
    text('carNo', '车牌号码'),
    text('carVehicleType', '行驶证车辆类型'),
    text('registrationNo', '机动车登记证编号'),
  ),

  title('车辆信息'),
  files('OUT', '对外照片', 60),
  files('INT', '对内照片', 60),
  text('carBrand', '品牌车型'),
  colour,
  text('mileage', '表显里程(万公里)'),
  ...only(singleUsed, date('firstLicDt', '首次上牌日期'), text('carProp', '行驶证使用性质')),
  { ...select('fuelTyp', '燃料类型', fuelChoices), codes: fuelTypClass },
  select('carBodyType', '车身类型', carBodyTypeList),
  ...only(singleUsed, text('engineNo', '发动机号')),
  text('carDescription', '车况说明(对内)'),
  text('carOpention', '车辆选配(对内)'),
]

/** Only the new VIN is of a kind that is checked: a fault in what is stored must not prevent its correction. */
export const carCtrlVinTemplate: FormTemplateField<CarCtrlCarInfo>[] = [
  { ...text('carBrand', '品牌车型'), disabled: true },
  { ...colour, disabled: true },
  { type: 'slot', name: 'purcPrice', label: '采购价（元）' },
  { ...text('carNo', '车牌号码'), ...is('carCatetory', USED), disabled: true },
  { ...text('vinNo', '修改前VIN码'), disabled: true },
  { ...text('newVinNo', '修改后VIN码'), inputType: 'vinNo' },
]

/**
 * An empty or unreadable `carNum` counts as 0, and so does a record without a known input method.
 * Such a record adds nothing to the count or to the amount.
 */
function countOf({ carInputMethod, carNum }: CarCtrlCarInfo) {
  if (carInputMethod === 'BT') return Number(carNum) || 0
  return carInputMethod === 'SG' ? 1 : 0
}

/**
 * A 'BT' record of 3 cars at 10000 and an 'SG' record at 500 give a count of 4 and 3000000 + 50000
 * = 3050000 cents.
 */
export function totalsOf(cars: CarCtrlCarInfo[]) {
  const sum = (of: (car: CarCtrlCarInfo) => number) => cars.reduce((total, car) => total + of(car), 0)
  // A stored price may have more than two decimals, so only the sum is rounded to cents.
  const cents = sum((car) => (Number(car.purcPrice) || 0) * 100 * countOf(car))
  // `toPrecision(15)` removes binary noise before rounding. One car at 1.005 gives
  // 100.49999999999999 cents, which becomes 100.5 and rounds to 101; rounded directly it would be
  // 100.
  return { count: sum(countOf), amount: fromCents(Math.round(Number(cents.toPrecision(15)))) }
}
