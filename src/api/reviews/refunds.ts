import type { AuditTaskDetail } from '@/api/audit/details'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Id } from '@/utils/request'

export interface RefundReview extends AuditTaskDetail {
  /** Id and number of the collection that is refunded. */
  id?: Id
  bizNo?: string
  refundNo?: string
  refundAmt?: Amount
  feeNm?: string
  refundBy?: string
  applyTime?: string
  refundRemark?: string
  qeltFileRespVos?: FileSlot[] | null
  /** The payee as JSON text, and the payee's files. */
  recInfoJson?: string
  recInfoRespVos?: FileSlot[] | null
}
