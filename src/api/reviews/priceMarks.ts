import type { RunningPriceChange } from '@/api/stock/changes'
import type { OrderReview } from './headers'

export interface PriceMarkReview extends OrderReview, RunningPriceChange {
  createByName?: string
}
