import { del, get, path, post, put, type Id } from '@/utils/request'

export interface CarMemoVo {
  id: Id
  updaterAvatar?: string
  updaterNickNm?: string
  memoName?: string
  carMemoContent?: string
  createTime?: string
}

export interface CarMemo {
  id?: Id
  carId?: Id
  /** The memo item that it belongs to. */
  propertyId?: Id
  carMemoContent?: string
}

export const getCarMemo = (id: Id) => get<CarMemo>(path`/order/carMemo/${id}`)
export const addCarMemo = (data: CarMemo) => post('/order/carMemo', data)
export const editCarMemo = (data: CarMemo) => put('/order/carMemo', data)
export const delCarMemo = (id: Id) => del(path`/order/carMemo/${id}`)
