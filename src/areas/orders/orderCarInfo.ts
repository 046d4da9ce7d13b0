/*
 * Lays out the car sheet of an order as a list of sections, mostly taken over from the stock car
 * rows, with the order's supplementary contracts placed between the plates and the report.
 */
import type { SupplementaryContract } from '@/api/orders/detail'
import { contractLink } from '@/areas/audit/links'
import {
  carRows,
  licenceRows,
  paperSection,
  photoSection,
  plateSection,
  reportSection,
  type AnyCar,
} from '@/areas/stock/carRows'
import { carFlgClass } from '@/codes/stock'
import { each, type Sections } from '@/components/car-record-sheet/rows'

interface OrderCar extends AnyCar {
  contractInfoVoList?: SupplementaryContract[] | null
}

export const orderCarInfo: Sections<OrderCar> = [
  { title: '基本信息', rows: [...licenceRows, ...carRows('config', 'carDescription', 'carOpention')] },
  paperSection,
  photoSection,
  plateSection(carFlgClass),
  {
    title: '补充合同',
    // A null, missing or empty list is falsy here, so the title never stands alone.
    show: (car) => car.contractInfoVoList?.length,
    rows: [
      each('contractInfoVoList', [
        { label: ({ contractName }) => contractName, to: ({ contractPath }) => contractLink(contractPath) },
      ]),
    ],
  },
  reportSection,
]
