import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { Company, DealerRow } from './company'

/** The application of a dealer that registered itself. */
export interface DealerRegistrationAuth extends Company, DealerRow {
  /** "P" waiting, "S" passed, "F" rejected. */
  status?: string
  auditRemark?: string
  /** An application may bring its salesman. */
  tokerSalesman?: Id
  auditPerson?: string
  auditTime?: string
}

export interface RegistrationQuery extends PageQuery {
  status: string
  compName: string
}

export interface RegistrationDecision {
  regAuthId?: string
  status?: string
  auditRemark: string
  tokerSalesman: string
}

export const compRegistAuthList = (data: RegistrationQuery) =>
  post<PageResult<DealerRegistrationAuth>>('/mng/compRegistAuth/listQuery', data)
export const registAuthDetail = (data: { regAuthId?: string }) =>
  post<DealerRegistrationAuth | null>('/mng/compRegistAuth/registAuth/detailQuery', data)
export const registAuthAudit = (data: RegistrationDecision) => post('/mng/compRegistAuth/registAuth/authAudit', data)
