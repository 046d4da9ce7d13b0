import type { AuditTaskDetail } from '@/api/audit/details'

/** The order that a task is about. Each type of task has its own names for who applied and when. */
export interface OrderReview extends AuditTaskDetail {
  vinNo?: string
  carBrand?: string
  ownerAccProperty?: string
  traderName?: string
  brokerName?: string
  applyName?: string
  applyNm?: string
  createBy?: string
  applyTime?: string
  createTime?: string
}
