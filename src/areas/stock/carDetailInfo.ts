import { ordDetailQry } from '@/api/orders/detail'
import { inventoryDetailQuery, type CarInfoVo } from '@/api/stock/cars'
import { storedFormLink } from '@/areas/audit/links'
import { inventoryStsClass, ownerAccPropertyClass } from '@/codes/cars'
import { yesOrNo } from '@/codes/stock'
import type { Section } from '@/components/car-record-sheet/rows'
import { refuse } from '@/platform/messages'
import { route } from '@/platform/page'
import { $auth } from '@/store/auth'
import { carRows, licenceRows, paperSection, photoSection, plateSection, reportSection } from './carRows'
import { startDateForm } from './footerActions'

async function remark({ carOrderNo }: CarInfoVo, val: 'PURC_REMARK_PARM' | 'SELL_REMARK_PARM') {
  const order = await ordDetailQry({ carOrderNo })
  const values =
    val === 'PURC_REMARK_PARM'
      ? order?.ordPurcInfoVo?.ossPurcRemarkFormParms
      : order?.ordSellInfoVo?.ossSellRemarkFormParms
  return storedFormLink({ val }, values ?? {})
}

/** The car in hand may be as it was before its last change. */
const carNow = async ({ carId }: CarInfoVo) =>
  (await inventoryDetailQuery({ carId }))?.carInfoVo ?? refuse('暂无车辆信息')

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
      ...licenceRows,
      { label: '库存状态', of: 'inventorySts', as: inventoryStsClass },
      ...carRows('config', 'carDescription', 'carOpention', 'tagLines'),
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
        link: (car) => car.enterTime && $auth.hasPermi('carInfo:enterTime:update') && '修改',
        to: async (car) => startDateForm(await carNow(car)),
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
  paperSection,
  photoSection,
  plateSection(yesOrNo),
  reportSection,
]
