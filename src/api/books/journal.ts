import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { del, get, path, post, request, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** One income or expense. */
export interface BookJrnEntry {
  id?: Id
  /** INCOME or PAY: the amount has no sign. */
  feeTyp?: string
  /** CAR_FEE or DAILY_FEE, as the form has it. On a fee item this name holds an id. */
  catalogId?: string
  /** The same, as rows and split parents have it. */
  catalogTyp?: string
  feeId?: Id
  feeNm?: string
  feeCode?: string
  feeAmt?: Amount
  dealTime?: string
  /** The back end's texts of `dealTime`. */
  day?: string
  week?: string
  minute?: string
  payModId?: Id
  payMod?: string
  /** The body that it is attributed to. */
  feeAttribute?: Id
  accId?: Id
  applyId?: Id
  applyName?: string
  /** Empty, and there once an initiator has been picked. */
  formId?: string
  notInProfit?: string
  correlateAcctNo?: string
  correlateName?: string
  carOrderNo?: string
  carBrand?: string
  vinNo?: string
  bizVinNo?: string
  sellerNm?: string
  /** Eight digits. */
  sellDt?: string
  remarks?: string
  /** "Y": booked by the system. */
  systemFlag?: string
  /** "1": split into `subJrnList`. */
  flowTyp?: string
  relatedNo?: Id
  /** "Y": only fee items for new entries are offered for it. */
  qryFeeStsFlg?: string
  /** The vouchers: shown form in an answer, submit form in a request. */
  qeltFileDtoList?: FileSlot[] | FileSlotSubmit[] | null
  subJrnList?: BookJrnEntry[] | null
}

/** An empty text or list sets no condition. */
export interface BookJrnCriteria {
  feeTyp: string
  catalogTyp: string
  /** An amount, a VIN or a remark. */
  carInfo: string
  /** "D" today, "M" this month, "Y" this year. */
  typ: string
  yearInfo: string
  /** The month of `yearInfo`. */
  dateInfo: string
  startDealTime: string
  endDealTime: string
  catalogTypList: string[]
  feeTypList: string[]
  costAttributeList: Id[]
  remarks: string
  carIncomeList: Id[]
  carPayList: Id[]
  dailyIncomeList: Id[]
  dailyPayList: Id[]
  applyId: Id
  applyName: string
  /** Empty, and there once an initiator has been picked. */
  formId?: string
}

export type BookJrnQuery = BookJrnCriteria & PageQuery

/** Its empty lists are null. */
export type StatementCriteria = Pick<BookJrnCriteria, 'startDealTime' | 'endDealTime' | 'remarks'> &
  Record<'catalogTypList' | 'carIncomeList' | 'carPayList' | 'dailyIncomeList' | 'dailyPayList', Id[] | null>

export interface BookSum {
  incomeAmt?: Amount
  expendAmt?: Amount
  balAmt?: Amount
}

export interface PeriodSum extends BookSum {
  typ?: string
  monthDate?: string
}

export interface Body {
  bodyId: Id
  bodyName: string
}

export interface StaffUser {
  id: Id
  name: string
}

export type FilterChoices = { costAttribute?: Body[] | null } & Partial<
  Record<'carFeeIncome' | 'carFeePay' | 'dailyFeeIncome' | 'dailyFeePay', { id: Id; feeNm: string }[] | null>
>

export type NoteDetail = BookJrnEntry & { /** The same entry as a split parent. */ bookRspVo?: BookJrnEntry | null }

export interface FlowSplitRequest {
  id: Id
  subFlowList: BookJrnEntry[]
}

export const feeDetail = () =>
  request<{ isSuccess?: boolean; data?: { flowList?: PeriodSum[] | null } | null }>({
    url: '/order/feeManage/feeDetail',
    method: 'post',
  })
export const bookJrnList = (data: BookJrnQuery) =>
  post<PageResult<BookJrnEntry> | null>('/order/feeManage/bookJrnList', data)
export const bookSumDetail = (data: BookJrnQuery) => post<BookSum | null>('/order/feeManage/bookSumDetail', data)
export const flowDateList = (data: BookJrnQuery) =>
  request<{ isSuccess?: boolean; data?: PageResult<unknown> | null }>({
    url: '/order/feeManage/flowDateList',
    method: 'post',
    data,
  })
export const flowFilterFee = () => post<FilterChoices | null>('/order/feeManage/flowFilterFee')
export const bookJrnDownLoad = (data: StatementCriteria) =>
  post<{ downLoadUrl?: string } | null>('/order/feeManage/bookJrnDownLoad', data)

export const noteDetail = (data: { id: Id }) => post<NoteDetail | null>('/order/feeManage/noteDetail', data)
export const accountMakeNote = (data: BookJrnEntry) => post('/order/feeManage/accountMakeNote', data)
export const accountNoteUpdate = (data: BookJrnEntry) => post('/order/feeManage/accountNoteUpdate', data)
export const ordFeeDel = (id: Id | undefined) => del(path`/order/OrdFee/${id}`)

export const subBookJrnList = (data: { pid: Id }) => post<BookJrnEntry | null>('/order/feeManage/subBookJrnList', data)
export const flowSplitReqParamConvert = (data: BookJrnEntry) =>
  post<BookJrnEntry | null>('/order/feeManage/flowSplitReqParamConvert', data)
export const flowSplitSubmit = (data: FlowSplitRequest) => post('/order/feeManage/flowSplitSubmit', data)

export const applyList = () => get<StaffUser[] | null>('/mng/cust/allUsr')
export const costAttributionList = (carOrderNo: string) =>
  get<Body[] | null>(path`/order/consignPay/costAttributionList/${carOrderNo}`)
export const tradDownList = () => post<Body[] | null>('/customer/compTradingBody/tradingPartners/downList')
