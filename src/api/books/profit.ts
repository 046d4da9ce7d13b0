/*
 * Fetches the books of single cars in two steps: `carList` pages through the cars that meet the
 * criteria, and `carDetail` opens one of them by the `carOrderNo` that each row must have. Row and
 * detail both extend `CarBooks`, which puts the car beside the income, expense and balance of
 * `BookSum`.
 */
import type { EstGroProfitInfo } from '@/api/stock/cars'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { BookSum } from './journal'

/**
 * Apart from the two option lists, the type wants each field, so a filter that is not in use still
 * needs an empty text or list.
 */
export interface CarProfitQuery {
  /** "ALL", "YEAR", "MONTH", "PAST_YEAR" or "PAST_MONTH". */
  createSearch: string
  sellSearch: string
  /** The chosen options of those two. */
  typList?: { text: string; value: string }[]
  stsList?: { text: string; value: string }[]
  beginCreateTime: string
  endCreateTime: string
  beginSellTimeDay: string
  endSellTimeDay: string
  colorList: string[]
  ownerAccPropertyList: string[]
  carBrand: string
  mileageBegin: string
  mileageEnd: string
  firstLicStartDt: string
  firstLicEndDt: string
  vinNo: string
}

interface CarBooks extends BookSum {
  carBrand?: string
  vinNo?: string
  ordSts?: string
  estGroProfitInfo?: (EstGroProfitInfo & { carOrderNo?: string; estGroProfitTypName?: string }) | null
}

export interface CarProfitRow extends CarBooks {
  carOrderNo: string
  leftFrontPic?: string
}

export interface CarProfitFeeLine {
  /** Of what was paid or received: its entry in the journal. */
  id?: Id
  feeNm?: string
  notInProfit?: string
  remarks?: string
  feeAmt?: Amount
}

export interface CarProfitDetail extends CarBooks {
  /** 万元 */
  networkPrice?: Amount
  ownerAccProperty?: string
  qeltFileDtoList?: FileSlot[] | null
  unpaidAmt?: Amount
  /**
   * This list and the next two may each be missing or null, so fall back to an empty list before
   * looping.
   */
  payCarDetail?: CarProfitFeeLine[] | null
  incomeCarDetail?: CarProfitFeeLine[] | null
  unpaidFeeDetail?: CarProfitFeeLine[] | null
}

export const carList = (data: CarProfitQuery & PageQuery & { productCode: string; carInfo: string }) =>
  post<PageResult<CarProfitRow> | null>('/order/feeManage/carList', data)
/**
 * The compiler accepts a call without a number, so the caller has to make sure that it has one.
 */
export const carDetail = (data: { carOrderNo?: string }) =>
  post<CarProfitDetail | null>('/order/feeManage/carDetail', data)
