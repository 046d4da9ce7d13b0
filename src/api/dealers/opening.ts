import type { FileSlotSubmit } from '@/utils/files/attachments'
import { post, request, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { Company, DealerRow, Sent } from './company'

/** An application. Whatever else the back end sends with it goes back unchanged. */
export interface DealerOpeningOrder extends Company {
  /** The number of its work order. */
  authId?: string
  custAuthFlg?: string
  ownerAccPropertyList?: string[] | null
  packageType?: string

  // Carried without a row
  giftNumFlg?: string
  tenantId?: Id
  tradeBankProCity?: string
  tradeAccountProvince?: string
  tradeAccountCity?: string
  tradeOpenAccBank?: string
  tradeOpenBankCode?: string
  tradePersonName?: string
  tradePersonCardNo?: string
}

/** An application as its salesperson follows it. */
export interface WorkOrder extends DealerRow {
  status?: string
  auditRemark?: string
  /** Where the cooperation agreement is signed. */
  contractUrl?: string
  /** Where the letter of authorisation is signed in the app, and by the link that is handed out. */
  accreditContractUrl?: string
  accreditContractSmsUrl?: string
  carUsrPhone?: string
}

type Key = Pick<DealerOpeningOrder, 'authId'>

export const dealerQueryPage = (data: PageQuery & { status: string; compName: string }) =>
  post<PageResult<DealerRow>>('/comp/mng/queryPage', data)
export const compOpenApply = (data: Sent<DealerOpeningOrder>) => post('/comp/mng/compOpenApply', data)
export const compDetail = (data: Key) => post<DealerOpeningOrder | null>('/customer/compAuth/queryCompAuthInfo', data)
export const queryCompAuthInfo = (data: Key) => post<WorkOrder | null>('/comp/mng/queryCompAuthInfo', data)
export const compOpenCancel = (data: Key) => request({ url: '/comp/mng/compOpenCancel', method: 'post', data })
export const accreditContractPaper = (data: Key & { qeltFileDtoList: FileSlotSubmit[] }) =>
  post('/mng/compAuth/sign/accreditContractPaper', data)
export const editPackageType = (data: { compId?: Id; packageType: string }) => post('/comp/mng/editPackageType', data)
