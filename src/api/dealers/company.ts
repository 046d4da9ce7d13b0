import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Id } from '@/utils/request'

/** What an application, a registration, an operating dealer and a trading body all say of a company. */
export interface Company {
  openTyp?: string
  productCode?: string
  compFirmTyp?: string
  compName?: string
  shortName?: string
  socialCreditCode?: string
  /** yyyyMMdd, with dashes while a form holds it. */
  businessTermSt?: string
  /** The same, or 长期. */
  businessTermEd?: string
  compProvince?: string
  compCity?: string
  compDistrict?: string
  /** The three names as a form shows them. */
  proCity?: string
  detailAddress?: string
  carNum?: string | number

  legalBehalf?: string
  behalfPhone?: string
  behalfCardType?: string
  behalfCardNo?: string

  /** "Y": the administrator is the legal person. */
  authLegalFlg?: string
  authName?: string
  authMobileNo?: string
  authCardType?: string
  authCardNo?: string
  authEmail?: string

  isOpenElec?: string
  accountType?: string
  bankName?: string
  accountNo?: string
  accountProvince?: string
  accountCity?: string
  /** The two names as a form shows them. */
  selectBankProCity?: string
  openAccBank?: string
  openBankCode?: string

  qeltFileDtoList?: FileSlot[] | null
}

/** A company as requests and drafts carry it. */
export type Sent<T extends Company> = Omit<T, 'qeltFileDtoList'> & { qeltFileDtoList: FileSlotSubmit[] }

/** What the dealer card reads of a row. */
export interface DealerRow {
  compName?: string
  socialCreditCode?: string
  logoUrl?: string
  productCode?: string
  openTyp?: string
  workOrderType?: string
  parentDeptName?: string
  packageType?: string
  /** Of its work order or registration, or of its account, which may come as a number. */
  status?: string | number

  // A work order or a registration
  authId?: string
  regAuthId?: string
  carNum?: string | number
  createTime?: string
  tokerSalesmanName?: string
  tokerSalesmanPhone?: string
  salesmanNickName?: string
  salesmanPhone?: string
  contactPhone?: string

  // An operating dealer
  compId?: Id
  salesName?: string
  salesManPhone?: string
  levelName?: string
  bal?: string | number
  orderNum?: string | number
  chargeOrderNum?: string | number
  elecOrderNum?: string | number
}
