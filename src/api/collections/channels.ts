import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, post, type Id } from '@/utils/request'
import type { LargeDetail } from './records'

interface PayeeBody {
  bodyId: Id
  bodyName?: string
}

/** It serves both the terminal and the code to scan. */
interface PosMerchant {
  posMercNo: string
  mercRemarks?: string
}

export interface BankDirectAccount {
  id: Id
  accAndBankNm?: string
  finCoreAccNo?: string
  /** "01": a transfer is matched by its postscript. "02": by the account. */
  recvProduct?: string
}

/** The bank account that a customer transfers to. It is usable with an `orderAmount`. */
export interface WpqDetail {
  orderAmount?: Amount
  acctToNm?: string
  acctToNo?: string
  acctToBank?: string
  /** The postscript. */
  transkl?: string
}

export interface ChannelRequest {
  bizNo?: string
  id?: Id
  payType: string
  posMercNo?: string
  /** The receiving body; for bank-direct, the account's id. */
  payeeId?: Id
  incomeAmt?: Amount
  accNo: string
}

export interface OfflineArrival {
  paymentTime?: string
  offlinePayType?: Id
  qeltFileDtoList?: FileSlotSubmit[]
  qeltFileRespVos?: FileSlot[]
}

export interface ChannelAnswer {
  largeDetail?: LargeDetail | null
  wpqDetail?: WpqDetail | null
  /** The link to scan. */
  url?: string
  /** The number for the terminal. */
  outTradeNo?: string
}

/** Opens a channel for a collection, or records an offline arrival. */
export const stdreceDetails = (data: ChannelRequest & OfflineArrival) =>
  post<ChannelAnswer | null>('/manage/vorn/standard/stdreceDetails', data)

export const PAYEE_BODIES = '/manage/vorn/standard/qryReceList'
export const qryReceList = (query?: { incomeSuccFlag: 'Y' }) => get<PayeeBody[] | null>(PAYEE_BODIES, query)
export const posList = () => post<PosMerchant[] | null>('/customer/posInfo/posList')
export const tradeWpqAllList = (data: { attributeId?: Id }) =>
  post<BankDirectAccount[] | null>('/customer/wpqAcc/allList', data)
