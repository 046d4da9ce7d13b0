import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, request } from '@/utils/request'

/** '01' portrait side, '02' emblem side. */
export type IdCardSide = '01' | '02'

export interface IdCardReading {
  name?: string
  idCardNo?: string
  address?: string
  /** yyyyMMdd */
  issueDate?: string
  /** yyyyMMdd or '长期' */
  expirationDate?: string
}

export interface VehicleLicenseReading {
  vinNo?: string
  carBrand?: string
  carNo?: string
  vehicleType?: string
  engineNo?: string
  carProp?: string
  /** yyyyMMdd */
  registerDate?: string
  owner?: string
  transferAuditDesc?: string
}

export interface BusinessLicenseReading {
  unitName?: string
  socialCreditCode?: string
  /** yyyyMMdd */
  validityStartDate?: string
  /** yyyyMMdd or '长期' */
  validity?: string
}

interface InvoiceLine {
  detailName?: string
  detailType?: string
  detailCount?: string | number
  detailAmount?: Amount
  detailRate?: string
  detailtax?: Amount
}

/** In these names B is the buyer and S the seller. */
export interface InvoiceReading {
  invoiceBcompany?: string
  invoiceBcode?: string
  invoiceBaddress?: string
  invoiceBaccount?: string
  invoiceScompany?: string
  invoiceScode?: string
  invoiceSaddress?: string
  invoiceSaccount?: string
  invoiceVcode?: string
  invoiceId?: string
  invoiceNumber?: string
  /** yyyyMMdd */
  invoiceDate?: string
  invoiceTotalamountlower?: Amount
  invoiceTotaltax?: Amount
  invoiceDetailInfoRspVos?: InvoiceLine[] | null
}

export interface FeeInvoiceInfo {
  applyNo?: string
  invoiceStatus?: string
  invoiceCheckStatus?: string
  uploadUserName?: string
  uploadTime?: string
  qeltFileRespVos?: FileSlot[] | null
  ocrInvoiceInfoRspVo?: InvoiceReading | null
}

/** Only an answer with this very code holds a reading, except of a vehicle licence. */
async function read<Reading>(url: string, data: object) {
  const answer = await request<{ data?: Reading | null }>({ url, method: 'post', data })
  return answer.code === '000000' ? answer.data : undefined
}

export const identityCard = (data: { filePath: string; picType: IdCardSide }) =>
  read<IdCardReading>('/purcSubmit/identityCard', data)
export const vehicleLicense = (data: { filePath: string; type: 'VEH' | 'VIN' }) =>
  post<VehicleLicenseReading | null>('/purcSubmit/vehicleLicense', data)
export const vehicleRegistration = (data: { filePath: string }) =>
  read<{ registrationNo?: string }>('/purcSubmit/vehicleRegistration', data)
export const bankCard = (data: { filePath: string }) => read<{ bankCardNumber?: string }>('/purcSubmit/bankCard', data)
// Fails with the code CHNL10018 when the number is no card number.
export const cardBin = (data: { bankNo: string }) => read<{ issuingBankNm?: string }>('/purcSubmit/cardBin', data)
export const ocrBusinessLicense = (data: { filePath: string }) =>
  read<BusinessLicenseReading>('/mng/ocr/businessLicense', data)
// Also records the invoice. The failures FEE_ERR_10001 and FEE_ERR_10002 carry their text in `errorMsg`.
export const feeOcrInvoice = (data: { filePath: string }) => post<FeeInvoiceInfo>('/mngApp/feeOcr/invoice', data)
