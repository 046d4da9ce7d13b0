import type { FormValues } from '@/api/forms'
import type { Buyer } from '@/api/orders/sides'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type PageQuery, type PageResult } from '@/utils/request'

export interface BatchSellCar {
  vinNo?: string
  /** Brand and model. */
  carBrand?: string
  sellAmt?: Amount
}

export interface BatchSellBuyer extends Buyer {
  qeltFileRespVoList?: FileSlot[] | null
}

/** Several cars sold to one buyer. A row of the list ends with `createTime`. */
export interface BatchSellOrder {
  carBatchSellNo?: string
  batchSts?: string
  carNum?: number
  totalSellPrice?: Amount
  sellerNm?: string
  createTime?: string
  recvDoneAmt?: Amount
  flowHintMsg?: string
  sellSignMethod?: string
  /** The first is the sale contract. */
  contractInfoList?: { contractStatus?: string; contractOssUrl?: string }[] | null
  qeltFileRespVoList?: FileSlot[] | null
  batchSellBuyerVo?: BatchSellBuyer | null
  batchSellCarVoList?: BatchSellCar[] | null
  ossSellRemarkFormParms?: FormValues | null
  sellCustomerSourceName?: string
  sellCustomerSourceRemark?: string
}

export type BatchSellQuery = PageQuery & { searchValue: string; batchSts: string }

export const qryBatchSellCarList = (data: BatchSellQuery) =>
  post<PageResult<BatchSellOrder> | null>('/mngApp/batchSell/qryBatchSellCarList', data)
export const qryBatchSellCarDetail = (data: { carBatchSellNo?: string }) =>
  post<BatchSellOrder | null>('/mngApp/batchSell/qryBatchSellCarDetail', data)
