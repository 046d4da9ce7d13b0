import type { ThirdParty } from '@/api/orders/sides'
import { orderLink } from '@/areas/audit/links'
import { thirdPartyRows } from '@/areas/orders/partyRows'
import { carRow, carRows, type AnyCar } from '@/areas/stock/carRows'
import { yesOrNo } from '@/codes/stock'
import type { Row } from '@/components/car-record-sheet/rows'

// What the audits of a purchase and of a sale word alike.

export const orderNumberRow: Row<{ carOrderNo?: string }> = {
  label: '订单编号',
  of: 'carOrderNo',
  copy: true,
  link: (order) => order.carOrderNo && '查看',
  to: orderLink,
}

export const brokerRow: Row<AnyCar> = {
  label: '经纪方',
  of: 'brokerName',
  show: (order) => order.ownerAccProperty === 'PRIVATE',
}

export const registrationRows = carRows('carBrandModel', 'carNo', 'carVehicleType', 'registrationNo')

/** From the model to the fuel. */
export const modelRows: Row<AnyCar>[] = [
  carRow.carBrand,
  { ...carRow.appeColor, empty: '请选择' },
  { ...carRow.mileage, empty: '请输入' },
  carRow.firstLicDt,
  { ...carRow.carProp, empty: '请输入' },
  { ...carRow.fuelTyp, empty: '请选择' },
]

export const conditionRows = carRows('engineNo', 'carDescription', 'carOpention', 'tagLines')

export const forAnother = (buyer: ThirdParty) => buyer.ownerFlg === 'N'
export const isTransferee: Row<ThirdParty> = { label: '购车人是否为过户人', of: 'ownerFlg', as: yesOrNo }

export const otherPartyRows = (party: 'owner' | 'transferee') =>
  thirdPartyRows<ThirdParty>(party, {
    name: ({ ownerNm }) => ownerNm,
    number: ({ ownerIdCard }) => ownerIdCard,
    address: ({ ownerAddr }) => ownerAddr,
  })
