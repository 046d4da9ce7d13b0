import type { OrderReview } from '@/api/reviews/headers'
import { orderLink } from '@/areas/audit/links'
import { carRow } from '@/areas/stock/carRows'
import { ownerAccPropertyClass } from '@/codes/cars'
import type { Row } from '@/components/car-record-sheet/rows'
import { orderNumberRow } from './orderRows'

// The facts of the order with which a panel begins.

/** A row that stands only while its field has a value. */
export const ifFilled = <Key extends string, More>(label: string, of: Key, more?: More) => ({
  ...(more as More),
  label,
  of,
  show: (task: { [K in Key]?: unknown }) => task[of],
})

const { vinNo: vin, carBrand: brand } = carRow
const trader = { label: '交易方', of: 'traderName' } as const
const applicant = ({ applyName, createBy }: OrderReview) => applyName || createBy
const appliedAt = ({ createTime, applyTime }: OrderReview) => createTime || applyTime

export const applyTimeRow = { label: '申请时间', of: 'applyTime' } as const

/** It leads to the order and leaves out what is missing. The panel gives the title, and may add rows. */
export const basicInfo: Row<OrderReview>[] = [
  { label: '订单编号', of: 'carOrderNo', copy: true, to: orderLink },
  { ...vin, show: ({ vinNo }) => vinNo },
  ifFilled('交易模式', 'ownerAccProperty', { as: ownerAccPropertyClass }),
  trader,
  ifFilled('经纪方', 'brokerName'),
  ifFilled('品牌车型', 'carBrand'),
  { label: '发起人', of: applicant, show: applicant },
  { label: '申请时间', of: appliedAt, show: appliedAt },
]

/** What a task says of its order between the number and the applicant, which each type words its own way. */
export const orderFacts: Row<OrderReview>[] = [vin, trader, ifFilled('经纪方', 'brokerName'), brand]

const baseRows: Row<OrderReview>[] = [
  { label: '订单编号', of: 'carOrderNo', copy: true },
  ...orderFacts,
  { label: '发起人', of: 'applyNm' },
  applyTimeRow,
]
export const baseInfo = { title: '基本信息', rows: baseRows }

/** Of the panels that begin without a title. */
export const orderLines: Row<Pick<OrderReview, 'carOrderNo' | 'vinNo' | 'traderName' | 'carBrand'>>[] = [
  orderNumberRow,
  vin,
  trader,
  brand,
]
