import { get, path, post, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface CustomerMemo {
  id: Id
  remark?: string
  memoName?: string
  updaterAvatar?: string
  updaterNickNm?: string
  createTime?: string
}

export interface CustomerTrack {
  funcNm?: string
  content?: string
  createNickNm?: string
  createTime?: string
}

export interface InternalCustomer {
  carUsrId?: Id
  name?: string
  phone?: string
  province?: string
  city?: string
  /** "YQ" by invitation, "ZX" of their own accord. */
  regTyp?: string
  createTime?: string
  userMemoRspVoList?: CustomerMemo[] | null
  paramTrackRspVoList?: CustomerTrack[] | null
}

export interface CustomerEdit {
  carUsrId?: Id
  name: string
  province: string
  city: string
  /** The two names as the form shows them. */
  proCity: string
}

interface MemoText {
  propertyId: ''
  remark: string
}

export const clientList = (query: PageQuery & { salesmanId: string; phone: string }) =>
  get<PageResult<InternalCustomer>>('/mng/cust/regis/list', query)
export const clientDetail = (data: { carUsrId?: Id }) => post<InternalCustomer | null>('/mng/cust/detail/query', data)
export const clientDataEdit = (data: CustomerEdit) => post('/mng/cust/data/edit', data)

export const memoAdd = (data: MemoText & { carUsrId?: Id }) => post('/mng/cust/memo/add', data)
export const memoEdit = (data: MemoText & { id?: Id }) => post('/mng/cust/memo/edit', data)
export const memoDel = (id: Id) => submit(path`/mng/cust/memo/delete/${id}`, undefined, 'delete')
