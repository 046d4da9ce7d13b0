/*
 * Finds and adds storage places and assigns one to a car. An added place is answered as
 * `positionId`, the key an assignment takes; a listed one carries `id`.
 */
import { get, post, type Id } from '@/utils/request'
import type { OfCar } from './cars'

export interface StorageLocation {
  id: Id
  positionNm: string
}

export const positionList = (query: { positionNm: string; isFilterDelFlg: 'Y' }) =>
  get<StorageLocation[]>('/mngApp/customer/position/qryList', query)
export const positionAdd = (data: { positionNm: string }) =>
  post<{ positionId: Id }>('/mngApp/customer/position/add', data)
export const positionUpdate = (data: OfCar & { positionId: Id }) => post('/mngApp/customer/ordCarPosition/update', data)
