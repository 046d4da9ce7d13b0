import { post, type Id } from '@/utils/request'
import type { OfCar } from './cars'

export interface InterestedCustomer {
  userId: Id
  carId: Id
  userName?: string
  /** When the customer was created. */
  flowerTime?: string
  userOrigin?: string
  belongUsrNm?: string
}

export interface Customer {
  userName?: string
  phone?: string
  nickName?: string
  userRemark?: string
  userOrigin?: string
  belongUsrNm?: string
  /** The link through which the customer came, and its caption. */
  userUrl?: string
  userUrlRemark?: string
  /** The follow-up state. */
  flowerSts?: string
}

export const userDetail = (data: OfCar & { userId: Id }) => post<Customer>('/mng/share/user/userDetail', data)
export const updateContacted = (data: { userId: Id }) => post('/mng/share/user/updateContacted', data)
