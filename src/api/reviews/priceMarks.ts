import type { AuditTaskDetail } from '@/api/audit/details'
import type { RunningPriceChange } from '@/api/stock/changes'

export interface PriceMarkReview extends AuditTaskDetail, RunningPriceChange {
  vinNo?: string
  traderName?: string
  brokerName?: string
  carBrand?: string
  createByName?: string
  applyTime?: string
}
