import type { CarInfoVo } from '@/api/stock/cars'
import type { QuickEntry } from '@/api/stock/quickEntry'
import { carBodyTypeList } from '@/codes/cars'
import { carCatetoryClass, fuelChoices, fuelTypClass, yesOrNo } from '@/codes/stock'
import type { FormTemplateField } from '@/utils/formTemplate'
import type { CarForm } from './licenceCheck'

type Name = keyof CarInfoVo
type Field = FormTemplateField<Partial<CarInfoVo>>
type QuickField = FormTemplateField<QuickEntry>

const text = (name: Name, label: string, more?: Partial<Field>): Field => ({ type: 'text', name, label, ...more })
const date = (name: Name, label: string, more?: Partial<Field>) => text(name, label, { type: 'date-picker', ...more })
const choice = (name: Name, label: string, options: Field['options'], more?: Partial<Field>) =>
  text(name, label, { type: 'select', options, ...more })
const photos = (fileType: string, label: string, more?: Partial<QuickField>): QuickField => ({
  type: 'file',
  fileType,
  label,
  ...more,
})
const fills = (byReading: Record<string, keyof QuickEntry>) =>
  Object.entries(byReading).map(([ocrValueKey, valueKey]) => ({ ocrValueKey, valueKey }))

const starred = { starred: true }
const secondHand = { showBy: 'carCatetory', showAtValue: '^SECOND_HAND_CAR$' } as const
const compulsory = { showBy: 'carCompulsoryInsureFlg', showAtValue: '^Y$' } as const
const commercial = { showBy: 'carBusinessInsureFlg', showAtValue: '^Y$' } as const

/** Which field of the car each field of a licence's reading fills. */
export const licenceFields = {
  vinNo: 'vinNo',
  carBrand: 'carBrandModel',
  carNo: 'carNo',
  vehicleType: 'carVehicleType',
  engineNo: 'engineNo',
  carProp: 'carProp',
  registerDate: 'firstLicDt',
} as const

/** The data of a car that belongs to an order. What is starred, the back end checks. */
export const carInfoTemplate: FormTemplateField<CarForm>[] = [
  { type: 'title', label: '基础信息' },
  { type: 'slot', name: 'photos' },
  text('carCustomCode', '车辆编码', { maxChars: 30 }),
  text('vinNo', 'VIN码', starred),
  text('carBrandModel', '行驶证品牌型号', starred),
  text('carNo', '车牌号码'),
  text('carVehicleType', '行驶证车辆类型', starred),
  text('registrationNo', '机动车登记证编号'),
  { type: 'slot', name: 'carBrand', label: '品牌车型', ...starred },
  { type: 'car-color', name: 'appeColor', label: '车辆颜色', ...starred },
  text('mileage', '表显里程(万公里)', { inputType: 'digit', ...starred }),
  date('firstLicDt', '首次上牌日期'),
  text('carProp', '行驶证使用性质', starred),
  choice('fuelTyp', '燃料类型', fuelChoices, { codes: fuelTypClass, ...starred }),
  text('engineNo', '发动机号', starred),
  text('carTransNum', '过户次数(次)', { inputType: 'number' }),
  text('carKeyNum', '钥匙数量(把)', { inputType: 'number' }),
  { type: 'slot', name: 'carCompulsoryInsureFlg', label: '交强险' },
  date('carCompulsoryInsureDueDt', '交强险到期', compulsory),
  { type: 'slot', name: 'carBusinessInsureFlg', label: '商业险' },
  date('carBusinessInsureDueDt', '商业险到期', commercial),
  text('carBusinessInsureAmt', '商业险金额(元)', { inputType: 'money', ...commercial }),
  date('carAnnualInspectDueDt', '年检到期日'),
]

/** A car without an order. */
export const quickEnterTemplate: QuickField[] = [
  { type: 'title', label: '车辆证件信息' },
  photos('108', '机动车登记证', {
    ocrType: 'idCardFace',
    orcMap: fills({ name: 'sellerName', idCardNo: 'sellerIdCrad' }),
    ...secondHand,
  }),
  photos('142', '行驶证', {
    ocrType: 'vehicleLicenseVEH',
    orcMap: fills({ ...licenceFields, address: 'sellerAddress' }),
    ...secondHand,
  }),
  text('vinNo', 'VIN码', { required: true, errorMsg: '请输入VIN码' }),
  text('carBrandModel', '行驶证品牌型号', secondHand),
  text('carNo', '车牌号码', secondHand),
  text('carVehicleType', '行驶证车辆类型', secondHand),
  text('registrationNo', '机动车登记证编号', secondHand),

  { type: 'title', label: '车辆信息' },
  photos('OUT', '对外照片', { max: 99 }),
  photos('INT', '对内照片', { max: 99 }),
  choice('carCatetory', '车辆类别', [...carCatetoryClass.options].reverse(), { defaultValue: 'SECOND_HAND_CAR' }),
  {
    type: 'to-page',
    name: 'carBrand',
    label: '品牌车型',
    placeholder: '请选择',
    url: '/pages/vehicle/index',
    showValueKey: 'carBrand',
  },
  { type: 'car-color', name: 'appeColor', label: '车辆颜色' },
  text('mileage', '表显里程(万公里)'),
  date('firstLicDt', '首次上牌日期', secondHand),
  text('carProp', '行驶证使用性质', secondHand),
  choice('fuelTyp', '燃料类型', fuelChoices, { codes: fuelTypClass }),
  choice('carBodyType', '车身类型', carBodyTypeList),
  text('engineNo', '发动机号', secondHand),
  text('carDescription', '车况说明(对内)', { multiline: true }),

  { type: 'title', label: '牌证信息' },
  text('carTransNum', '过户次数'),
  text('carKeyNum', '钥匙数量(把)'),
  choice('carCompulsoryInsureFlg', '交强险', yesOrNo.options),
  date('carCompulsoryInsureDueDt', '交强险到期日', compulsory),
  choice('carBusinessInsureFlg', '商业险', yesOrNo.options),
  date('carBusinessInsureDueDt', '商业险到期日', commercial),
  text('carBusinessInsureAmt', '商业险金额', { inputType: 'money', ...commercial }),
  date('carAnnualInspectDueDt', '年检到期日'),
]
