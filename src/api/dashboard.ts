/*
 * Fetches homepage figures for a day, week or month, and inventory figures, as loose records whose
 * values the reader has to narrow.
 */
import { post } from '@/utils/request'

export type CountTyp = 'DAY' | 'WEEK' | 'MONTH'

export interface HomepageData {
  homepagePuerDataList?: Record<string, unknown>[] | null
  homepageSellDataList?: Record<string, unknown>[] | null
}

export const homepageData = (data: { countTyp: CountTyp }) =>
  post<HomepageData>('/pubbase/homepageData/dataDetail/query', data)
export const inventoryDetail = () => post<Record<string, unknown>>('/pubbase/homepageData/inventoryDetail/query')
