import type { FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, request, submit, type Id } from '@/utils/request'
import type { BatchPayOrder } from './batches'
import type { PayMainOrder } from './orders'

// The company's accounts, its ways to pay by hand and the totals of a list stand with the lookups.

/** Whatever is paid: a sub-order, a batch, or a main order towards which a payment is launched. */
export type Payable = BatchPayOrder & PayMainOrder

export interface WpqAccount {
  id: Id
  accNm?: string
  accAvailBal?: Amount
}

export interface PayLink {
  url?: string
  /** Of a bank-direct payment: "P" is paid through the link, "C" in the company's online banking. */
  payTradeTyp?: string
}

export interface WpqOrder extends PayLink {
  orderAmount?: Amount
  accNm?: string
  acctToNm?: string
  acctToNo?: string
  acctToBank?: string
  acctToBankCode?: string
}

export interface PayChannelRequest {
  ordNo?: string
  payMode: string
  traderId?: Id
  accNo?: string
  handleRemark?: string
  offlinePayType?: Id
  offlinePayforType?: Id
  qeltFileDtoList?: FileSlotSubmit[]
}

export interface PayChannelAnswer {
  elecOrderRspVo?: PayLink | null
  wpqOrderRspVo?: WpqOrder | null
  msg?: string
}

export const payConfigQuery = (data: { carOrderNo?: string; payforType?: string }) =>
  post<{ compPayConfigs?: string[] | null } | null>('/pubbase/configData/payConfigQuery', data)
/** "N": orders of the custom trade mode may not be paid by e-account. */
export const qryCompConfigInfo = (data: { carOrderNo?: string }) =>
  post<{ customModeFlag?: string } | null>('/customer/compBase/qryCompConfigInfo', data)

export const listWpqAcc = (data: { wpqBankCode: string }) => post<WpqAccount[] | null>('/customer/wpqAcc/allList', data)
export const wpqAccBalSyncQur = (data: { id: Id }) =>
  post<{ accAvailBal?: Amount } | null>('/customer/wpqAcc/wpqAccBalSyncQur', data)

export const isBlackAccQur = (data: { scene: '02'; recId?: Id }) =>
  post<{ blackFlag?: string; recName?: string } | null>('/order/OrdRecipientInfo/isBlackAccQur', data)
export const verifyElec = (data: { carOrderNo?: string; type: '01' }) => post('/manage/payVerify/verifyElec', data)

/** By hand. */
export const updSingle = (order: Payable) => submit<undefined>('/manage/vorn/purchase/updSingle', order)
/** By e-account. A batch is answered with its pay page. */
export const payUpdateInfo = (order: Payable) => submit<PayLink | null>('/manage/vorn/purchase/payUpdateInfo', order)
/** Bank-direct. */
export const purchasePayWpq = (order: Payable) => post<undefined>('/manage/vorn/purchase/payWpq', order)

/** Refuses to pay a waiting sub-order. */
export const singlePayRefund = (data: { ordNo?: string; remarks: string }) =>
  submit('/manage/vorn/purchase/singlePayRefund', data)
/** The review: `passFlag` "01" passes, "02" refuses. */
export const paySingle = (data: {
  carOrderNo?: string
  ordNo?: string
  remarks: string
  passFlag?: string
  payMode?: string
}) => post('/manage/vorn/purchase/paySingle', data)

export const yunDetail = (data: { ordNo?: string; payMode?: string }) =>
  post<PayLink | null>('/trade/plat/yunDetail', data)
export const stdPayDetails = (data: { ordNo?: string }) =>
  post<{ wpqOrderRspVo?: WpqOrder | null } | null>('/finCore/stdPay/stdPayDetails', data)

/** The whole answer, whose `msg` is for the user. */
export const payCnlDetail = (data: PayChannelRequest) =>
  request<{ data?: PayChannelAnswer | null }>({ url: '/manage/vorn/standard/payCnlDetail', method: 'post', data })
