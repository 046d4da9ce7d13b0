/*
 * Lists the tags a car can have and saves the chosen ones for an order, by their ids.
 */
import { get, post, type Id } from '@/utils/request'
import type { OfOrder } from './cars'

export interface CarTag {
  id: Id
  tagName: string
}

export const qryTagList = (query: { tagType: 'CAR' }) => get<CarTag[]>('/mng/comp/tag/qryList', query)
/** Takes the whole new list of tags. */
export const modifyTag = (data: OfOrder & { tagIdList: Id[] }) => post('/order/mngApp/tag/modify', data)
