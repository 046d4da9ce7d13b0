import type { PartnershipReview, ReviewedPartner } from '@/api/reviews/partnerships'
import { PAYEE_DETAIL } from '@/areas/fees/payeeInfo'
import { shareRow } from '@/areas/orders/dealRows'
import { eachSection, type Row } from '@/components/car-record-sheet/rows'

const rows: Row<ReviewedPartner>[] = [
  { label: '合伙人', of: 'name' },
  { label: '合伙人手机号', of: 'phone', copy: true },
  { label: '出资金额', of: 'amt', as: 'amount' },
  shareRow,
  { label: '收款人信息', to: (partner) => [PAYEE_DETAIL, partner.recInfoQryVoList ?? []] },
]

const partnersOf = (task: PartnershipReview) => task.carPartnerVoList

export const partners = eachSection<PartnershipReview, typeof partnersOf>(partnersOf, (number) => ({
  title: `合伙信息${number}`,
  rows,
}))

export const settledPartners = eachSection<PartnershipReview, typeof partnersOf>(partnersOf, () => ({
  title: '合伙信息',
  rows: [...rows, { label: '结算金额', of: 'settleAmt', as: 'amount' }],
}))
