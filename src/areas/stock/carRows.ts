import { h } from 'vue'
import type { CarInfoVo } from '@/api/stock/cars'
import { carBodyTypeListClass, modelClass } from '@/codes/cars'
import type { CodeTable } from '@/codes/codeTable'
import { carCatetoryClass, fuelTypClass } from '@/codes/stock'
import type { Row } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/page'
import PhotoButtons from './PhotoButtons.vue'

// A car reads alike in the stock, in its order and in its audits.

export type AnyCar = Partial<CarInfoVo>

const tagNames = (car: AnyCar) => car.tagList?.map((tag) => tag.tagName)
const isUsed = (car: AnyCar) => car.carCatetory === 'SECOND_HAND_CAR'
const isNew = (car: AnyCar) => car.carCatetory === 'NEW_CAR'
const hasCompulsoryCover = (car: AnyCar) => car.carCompulsoryInsureFlg === 'Y'
const hasBusinessCover = (car: AnyCar) => car.carBusinessInsureFlg === 'Y'

/** For a sheet that words a row its own way: `{ ...carRow.mileage, empty: '请输入' }`. */
export const carRow = {
  vinNo: { label: 'VIN码', of: 'vinNo', as: 'vin', copy: true },
  carBrand: { label: '品牌车型', of: 'carBrand' },
  tags: { label: '车辆标签', of: tagNames, as: 'tags' },
  tagLines: { label: '车辆标签', of: (car) => tagNames(car)?.join('\n') },
  carBrandModel: { label: '行驶证品牌型号', of: 'carBrandModel' },
  carNo: { label: '车牌号码', of: 'carNo' },
  carVehicleType: { label: '行驶证车辆类型', of: 'carVehicleType' },
  vehicleLicenseOwner: { label: '行驶证所有人', of: 'vehicleLicenseOwner' },
  vehicleLicAddr: { label: '行驶证住址', of: 'vehicleLicAddr' },
  registrationNo: { label: '机动车登记证编号', of: 'registrationNo' },
  firstLicDt: { label: '首次上牌日期', of: 'firstLicDt' },
  mileage: { label: '表显里程(万公里)', of: 'mileage' },
  appeColor: { label: '车辆颜色', of: 'appeColor', as: modelClass },
  carProp: { label: '行驶证使用性质', of: 'carProp' },
  fuelTyp: { label: '燃料类型', of: 'fuelTyp', as: fuelTypClass },
  carBodyType: { label: '车身类型', of: 'carBodyType', as: carBodyTypeListClass },
  engineNo: { label: '发动机号', of: 'engineNo' },
  carCatetory: { label: '车辆类别', of: 'carCatetory', as: carCatetoryClass },
  config: { label: '车辆配置', to: ({ carId }) => route('pages/viewDetails/carConfig', { carId }) },
  carDescription: { label: '车况说明(对内)', of: 'carDescription' },
  carOpention: { label: '车辆选配(对内)', of: 'carOpention' },
} satisfies Record<string, Row<AnyCar>>

export const carRows = (...names: (keyof typeof carRow)[]) => names.map((name): Row<AnyCar> => carRow[name])

/** From the VIN to the category. */
export const licenceRows = [
  ...carRows('vinNo', 'tags', 'carBrandModel', 'carNo', 'carVehicleType', 'vehicleLicenseOwner', 'vehicleLicAddr'),
  ...carRows('registrationNo', 'firstLicDt', 'mileage', 'appeColor', 'carProp', 'fuelTyp', 'carBodyType'),
  ...carRows('engineNo', 'carCatetory'),
]

export const paperTiles = <T extends AnyCar>(registration: string, of: (car: T) => AnyCar['ordCarFiles']): Row<T>[] => [
  { label: registration, of, fileType: '108', as: 'pictures' },
  { label: '行驶证', of, fileType: '142', as: 'picture', show: isUsed },
  { label: '新车合格证', of, fileType: '170', as: 'picture', show: isNew },
  { label: '行驶证副页', of, fileType: '178', as: 'pictures' },
  { label: '12123截图', of, fileType: '185', as: 'pictures' },
]

// Not typed as a `Section`, which would fit no sheet over a wider record.
const section = (title: string, rows: Row<AnyCar>[]) => ({ title, rows })

export const paperSection = section(
  '车辆证件信息',
  paperTiles<AnyCar>('车辆登记证', (car) => car.ordCarFiles),
)

export const photoSection = section('车辆照片', [{ part: (car) => h(PhotoButtons, { groups: car.ordCarFiles }) }])

/** `insured` has the words for a cover that is there or not, `empty` those for no answer. */
export const plateSection = (insured: CodeTable, empty?: string) =>
  section('牌证信息', [
    { label: '过户次数(次)', of: 'carTransNum' },
    { label: '钥匙数量(把)', of: 'carKeyNum' },
    { label: '交强险', of: 'carCompulsoryInsureFlg', as: insured, empty },
    { label: '交强险到期', of: 'carCompulsoryInsureDueDt', show: hasCompulsoryCover },
    { label: '商业险', of: 'carBusinessInsureFlg', as: insured, empty },
    { label: '商业险到期', of: 'carBusinessInsureDueDt', show: hasBusinessCover },
    { label: '商业险金额(元)', of: 'carBusinessInsureAmt', show: hasBusinessCover },
    { label: '年检到期日', of: 'carAnnualInspectDueDt' },
  ])

const reports = ({ vinNo, carOrderNo, carId, compId }: AnyCar, type: string) =>
  route('pages/carMent/reportList', { vinNo, carOrderNo, carId, compId, type })

export const reportSection = section('维保出险', [
  { label: '维保记录', to: (car) => reports(car, 'mnt') },
  { label: '出险记录', to: (car) => reports(car, 'ins') },
  { label: '线下检测', to: (car) => reports(car, 'Offline') },
])
