import type { FileSlot } from '@/utils/files/attachments'
import { get, path, submit, type PageQuery, type PageResult } from '@/utils/request'

/** A car merchant's application to have its identity confirmed. */
export interface MerchantIdentityAuth {
  applyJrn?: string
  carMercNo?: string
  ordTaskNo?: string
  /** "1" waiting, "2" passed, "3" returned. */
  status?: string
  rejRsn?: string

  applyNm?: string
  idNo?: string
  mobileNo?: string

  /** "P" private person, "I" sole trader, "C" company. */
  carMercType?: string
  carMercNm?: string
  busLicNo?: string
  businessTermSt?: string
  businessTermEd?: string
  carMercProvince?: string
  carMercCity?: string
  carMercDistrict?: string
  carMercAddress?: string
  legalNm?: string
  legalIdCard?: string

  /** Whose account it is: "00" the company's, "10" the legal person's, "11" somebody else's. */
  settleAccountType?: string
  settleAccountNm?: string
  settleAccountIdCard?: string
  settleAccountNo?: string
  settleAccountPhone?: string
  settleAccountHeadNm?: string
  settleAccountProvince?: string
  settleAccountCity?: string
  settleAccountSubbranchNm?: string

  qeltFileDtoList?: FileSlot[] | null
}

export interface MerchantDecision extends Pick<MerchantIdentityAuth, 'applyJrn' | 'carMercNo' | 'rejRsn'> {
  /** "S" passes, "F" returns. */
  status: 'S' | 'F'
}

export const mercIdenList = (query: PageQuery & { status: string }) =>
  get<PageResult<MerchantIdentityAuth>>('/customer/mercIden/list', query)
export const mercIden = (applyJrn?: string) => get<MerchantIdentityAuth | null>(path`/customer/mercIden/${applyJrn}`)
export const certCarInfAudit = (data: MerchantDecision) => submit('/vorn/pc/dealer/certCarInfAudit', data)
