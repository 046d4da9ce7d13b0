/*
 * Keeps the memos of a car and the kinds they are filed under. A memo names its kind by
 * `propertyId`, so the kinds are what a memo's form has to offer. Both list requests for kinds
 * send the same scene type.
 */
import { del, get, path, post, put, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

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

/** A kind of memo, which the company defines. */
export interface MemoItem {
  id?: Id
  name?: string
  sceneTyp?: string
}

export const MEMO_SCENE = { sceneTyp: 'MEMO_TYP' }

export const getCarMemo = (id: Id) => get<CarMemo>(path`/order/carMemo/${id}`)
export const addCarMemo = (data: CarMemo) => post('/order/carMemo', data)
export const editCarMemo = (data: CarMemo) => put('/order/carMemo', data)
/**
 * `submit` takes the body as its second argument, so `undefined` holds that place before the
 * method.
 */
export const delCarMemo = (id: Id) => submit(path`/order/carMemo/${id}`, undefined, 'delete')

export const remarkList = (query: PageQuery) =>
  get<PageResult<MemoItem>>('/customer/property/list', { ...MEMO_SCENE, ...query })
export const selectRemarkList = () => get<MemoItem[] | null>('/customer/property/query/list', MEMO_SCENE)
export const remarkDetail = (id: Id) => get<MemoItem>(path`/customer/property/${id}`)
/**
 * The scene type is not added here as it is in the two lists; it goes out only if `data` carries
 * it.
 */
export const addRemark = (data: MemoItem) => submit('/customer/property', data)
export const editRemark = (data: MemoItem) => submit('/customer/property', data, 'put')
export const delDetail = (id: Id) => del(path`/customer/property/${id}`)
