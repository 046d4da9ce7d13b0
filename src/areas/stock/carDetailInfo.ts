import { h } from 'vue'
import { ordDetailQry } from '@/api/orders'
import type { CarInfoVo } from '@/api/stock/cars'
import { carBodyTypeListClass, inventoryStsClass, modelClass, ownerAccPropertyClass } from '@/codes/cars'
import { carCatetoryClass, fuelTypClass, yesOrNo } from '@/codes/stock'
import type { Section } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/page'
import { startDateChange } from './footerActions'
import PhotoButtons from './PhotoButtons.vue'

const tagNames = (car: CarInfoVo) => car.tagList?.map((tag) => tag.tagName)
const isUsed = (car: CarInfoVo) => car.carCatetory === 'SECOND_HAND_CAR'
const isNew = (car: CarInfoVo) => car.carCatetory === 'NEW_CAR'
const hasCompulsoryCover = (car: CarInfoVo) => car.carCompulsoryInsureFlg === 'Y'
const hasBusinessCover = (car: CarInfoVo) => car.carBusinessInsureFlg === 'Y'

async function remark({ carOrderNo }: CarInfoVo, val: 'PURC_REMARK_PARM' | 'SELL_REMARK_PARM') {
  const order = await ordDetailQry({ carOrderNo })
  const values =
    val === 'PURC_REMARK_PARM'
      ? order?.ordPurcInfoVo?.ossPurcRemarkFormParms
      : order?.ordSellInfoVo?.ossSellRemarkFormParms
  return route('pages/fromH5/index', { val, formData: JSON.stringify(values ?? {}), dis: true })
}

const reports = ({ vinNo, carOrderNo, carId, compId }: CarInfoVo, type: string) =>
  route('pages/carMent/reportList', { vinNo, carOrderNo, carId, compId, type })

export const carDetailInfo: Section<CarInfoVo>[] = [
  {
    title: '库位信息',
    rows: [
      {
        label: '库位',
        of: (car) => car.inventoryLocation || '修改',
        to: ({ carId }) => route('pages/carMent/storeLocation', { carId }),
      },
      { label: '库位操作人', of: 'carPositionOperator' },
      { label: '库存状态', of: 'inventorySts', as: inventoryStsClass },
    ],
  },
  {
    title: '基本信息',
    rows: [
      { label: '车辆编码', of: 'carCustomCode', show: (car) => car.carCustomCode },
      { label: 'VIN码', of: 'vinNo', as: 'vin', copy: true },
      { label: '车辆标签', of: tagNames, as: 'tags' },
      { label: '行驶证品牌型号', of: 'carBrandModel' },
      { label: '车牌号码', of: 'carNo' },
      { label: '行驶证车辆类型', of: 'carVehicleType' },
      { label: '行驶证所有人', of: 'vehicleLicenseOwner' },
      { label: '行驶证住址', of: 'vehicleLicAddr' },
      { label: '机动车登记证编号', of: 'registrationNo' },
      { label: '首次上牌日期', of: 'firstLicDt' },
      { label: '表显里程(万公里)', of: 'mileage' },
      { label: '车辆颜色', of: 'appeColor', as: modelClass },
      { label: '行驶证使用性质', of: 'carProp' },
      { label: '燃料类型', of: 'fuelTyp', as: fuelTypClass },
      { label: '车身类型', of: 'carBodyType', as: carBodyTypeListClass },
      { label: '发动机号', of: 'engineNo' },
      { label: '车辆类别', of: 'carCatetory', as: carCatetoryClass },
      { label: '库存状态', of: 'inventorySts', as: inventoryStsClass },
      { label: '车辆配置', to: ({ carId }) => route('pages/viewDetails/carConfig', { carId }) },
      { label: '车况说明(对内)', of: 'carDescription' },
      { label: '车辆选配(对内)', of: 'carOpention' },
      { label: '车辆标签', of: (car) => tagNames(car)?.join('\n') },
    ],
  },
  {
    title: '归属信息',
    rows: [
      { label: '经纪方', of: 'brokerName' },
      { label: '交易方', of: 'traderName' },
      { label: '交易模式', of: 'ownerAccProperty', as: ownerAccPropertyClass },
      { label: '采购员', of: 'purcerNickNm' },
      { label: '销售员', of: 'sellerNickNm' },
      { label: '采购部门', of: 'deptName', show: (car) => car.deptName },
      { label: '销售部门', of: 'sellDeptName', show: (car) => car.sellDeptName },
    ],
  },
  {
    title: '备注信息',
    rows: [
      { label: '采购备注', to: (car) => remark(car, 'PURC_REMARK_PARM') },
      { label: '出售备注', to: (car) => remark(car, 'SELL_REMARK_PARM') },
    ],
  },
  {
    title: '库存时间信息',
    rows: [
      {
        label: '库存开始时间',
        of: 'enterTime',
        link: (car) => car.enterTime && startDateChange(car).offered && '修改',
        to: (car) => startDateChange(car).url(),
      },
      { label: '首次标记车辆入库时间', of: 'firstMarkEnterTime' },
      { label: '首次标记车辆出库时间', of: 'firstMarkOutTime' },
    ],
  },
  {
    title: '来源信息',
    rows: [
      { label: '车辆来源', of: 'purcCarSourceName' },
      { label: '车辆来源备注', of: 'purcCarSourceRemark' },
      { label: '客户来源', of: 'sellCustomerSourceName' },
      { label: '客户来源备注', of: 'sellCustomerSourceRemark' },
    ],
  },
  {
    title: '车辆证件信息',
    rows: [
      { label: '车辆登记证', of: 'ordCarFiles', fileType: '108', as: 'pictures' },
      { label: '行驶证', of: 'ordCarFiles', fileType: '142', as: 'picture', show: isUsed },
      { label: '新车合格证', of: 'ordCarFiles', fileType: '170', as: 'picture', show: isNew },
      { label: '行驶证副页', of: 'ordCarFiles', fileType: '178', as: 'pictures' },
      { label: '12123截图', of: 'ordCarFiles', fileType: '185', as: 'pictures' },
    ],
  },
  { title: '车辆照片', rows: [{ part: (car) => h(PhotoButtons, { groups: car.ordCarFiles }) }] },
  {
    title: '牌证信息',
    rows: [
      { label: '过户次数(次)', of: 'carTransNum' },
      { label: '钥匙数量(把)', of: 'carKeyNum' },
      { label: '交强险', of: 'carCompulsoryInsureFlg', as: yesOrNo },
      { label: '交强险到期', of: 'carCompulsoryInsureDueDt', show: hasCompulsoryCover },
      { label: '商业险', of: 'carBusinessInsureFlg', as: yesOrNo },
      { label: '商业险到期', of: 'carBusinessInsureDueDt', show: hasBusinessCover },
      { label: '商业险金额(元)', of: 'carBusinessInsureAmt', show: hasBusinessCover },
      { label: '年检到期日', of: 'carAnnualInspectDueDt' },
    ],
  },
  {
    title: '维保出险',
    rows: [
      { label: '维保记录', to: (car) => reports(car, 'mnt') },
      { label: '出险记录', to: (car) => reports(car, 'ins') },
      { label: '线下检测', to: (car) => reports(car, 'Offline') },
    ],
  },
]
