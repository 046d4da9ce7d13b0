import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { get, path, post, type Id, type PageResult } from '@/utils/request'
import type { Company } from './dealers/company'

export interface ElecAcctEntry {
  /** "BODY" has a `tradeBodyId`, "PERSON" an `id`. */
  elecType?: string
  elecName?: string
  elecCustId?: string
  tradeBodyId?: Id
  id?: Id
  status?: string | number
  incomSts?: string
  contractSignStatus?: string
}

/** What a trading body and a trading person both say. Whatever else comes with them goes back unchanged. */
export interface AccountHolder {
  /** Empty until an account is opened. */
  elecCustId?: string
  isOpenElec?: string
  accountProvince?: string
  accountCity?: string
  selectBankProCity?: string
  qeltFileDtoList?: FileSlot[] | null
  /** The signed letter of authorisation: a PDF or one picture. */
  authContractPath?: string
  autoSealContractPath?: string
  status?: string | number
  contractSignStatus?: string
  contractSignUrl?: string
}

export interface TradeBodyInfo extends Company, AccountHolder {
  tradeBodyId?: Id
  compPhone?: string
  emailAddress?: string
  compFax?: string
  postcode?: string
  isCompFlg?: string
  incomeSts?: string
}

export interface TradePersonInfo extends AccountHolder {
  id?: Id
  name?: string
  idCard?: string
  accountPhone?: string
  accountBnkNm?: string
  accountSubLbnkNm?: string
  accountSubLbnkNo?: string
  bankCardNo?: string
  elecSts?: string
}

export type SentHolder<T> = Omit<T, 'qeltFileDtoList'> & { qeltFileDtoList: FileSlotSubmit[] }

export interface Saved {
  /** "Y": the letter must be signed next. */
  isSignFLg?: string
  contractSignUrl?: string
}

type Body = SentHolder<TradeBodyInfo>
type Person = SentHolder<TradePersonInfo>

export const acctList = () => post<PageResult<ElecAcctEntry> | null>('/compTrading/mng/acctList')
export const qryAppWallet = (data: { elecCustId?: string }) =>
  post<{ url?: string } | null>('/compTrading/mng/qryAppWallet', data)

export const qryBodyDetail = (tradeBodyId?: Id) => get<TradeBodyInfo | null>(path`/compTrading/mng/${tradeBodyId}`)
export const addCompTradingBody = (data: Body) => post<Saved | null>('/compTrading/mng/add', data)
export const updateCompTradingBody = (data: Body) => post<Saved | null>('/compTrading/mng/update', data)
export const updateOpenAcct = (data: Body) => post<Saved | null>('/compTrading/mng/updateOpenAcct', data)
export const settleAcctSubmit = (data: Body) => post('/compTrading/mng/settleAcctSubmit', data)
export const tradeBodyStatusUpt = (data: { tradeBodyId?: Id; status: string }) =>
  post('/compTrading/mng/tradeBody/statusUpt', data)
export const accountPlat = (data: { tradeBodyId?: Id }) => post('/compTrading/mng/accountPlat', data)

export const qryTradePersonDetail = (id?: Id) => get<TradePersonInfo | null>(path`/tradePerson/mng/elecAcc/${id}`)
export const tradePersonAdd = (data: Person) => post<Saved | null>('/tradePerson/mng/add', data)
export const tradePersonUpdate = (data: Person) => post('/tradePerson/mng/update', data)
export const editOpenAcct = (data: Person) => post<Saved | null>('/tradePerson/mng/editOpenAcct', data)
export const tradePersonStatusUpt = (data: { id?: Id; status: string }) => post('/tradePerson/mng/statusUpt', data)
export const accountPrivate = (data: { id?: Id }) => post('/tradePerson/mng/accountPrivate', data)
