import type { FileSlot } from '@/utils/files/attachments'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { DealerRow } from './company'
import type { DealerOpeningOrder } from './opening'

export interface OpeningAuditQuery {
  socialCreditCode: string
  compName: string
  salesman: string
  deptId: string
  authId: string
  authMobileNo: string
  authName?: string
  /** `salesman` and `deptId` once more, where they are chosen. */
  salesmanList?: string[]
  deptIdList?: string[]
}

export interface AuditedOpening extends DealerOpeningOrder {
  status?: string
  auditRemark?: string
  auditPerson?: string
  auditTime?: string
  /** The salesperson who won the customer. */
  tokerSalesman?: Id
  tokerSalesmanName?: string
  tokerSalesmanPhone?: string
  /** The letter of authorisation: signed electronically, or as photos of the paper. */
  compAuthContractOssUrl?: string
  compAuthContractFiles?: FileSlot[] | null
  /** The service agreement. */
  contractPath?: string
}

export interface OpeningAuditDecision {
  auditRemark: string
  tokerSalesman: string
  authId?: string
  /** "TO_SIGN" passes, "BACK" returns, "F" rejects. */
  status?: string
}

export const compAuthLueryPage = (data: PageQuery & OpeningAuditQuery & { status: string }) =>
  post<PageResult<DealerRow>>('/mng/compAuth/queryPage', data)
export const queryCompAuthInfo = (data: { authId?: string }) =>
  post<AuditedOpening | null>('/mng/compAuth/queryCompAuthInfo', data)
export const compAuthAudit = (data: OpeningAuditDecision) => post('/mng/compAuth/compAuthAudit', data)
