import type { PaymentReview } from '@/api/reviews/payments'
import type { Row } from '@/components/car-record-sheet/rows'

export const paymentAmountRow: Row<PaymentReview> = { label: '付款金额(元)', of: 'payAmt', as: 'amount' }

export const payeeAccountRows: Row<PaymentReview>[] = [
  { label: '收款人姓名', of: 'recName' },
  { label: '收款银行卡号', of: 'acctNo', copy: true },
  { label: '银行卡开户行', of: 'acctBnk', copy: true, show: ({ acctBnk }) => acctBnk },
  { label: '开户支行', of: 'acctBrBnk', copy: true, show: ({ acctBrBnk }) => acctBrBnk },
]
