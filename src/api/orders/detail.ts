/*
 * Loads what an order's detail view shows: the order with its car, purchase and sale, a short
 * summary, the payments made and the signed contracts. The four requests don't depend on each
 * other's answers. Nearly every part may be null or absent, so readers have to guard each level.
 */
import type { CarInfoVo, OfOrder } from '@/api/stock/cars'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type Id } from '@/utils/request'
import type { OrdPurcInfoVo, OrdSellInfoVo } from './sides'

export interface OrdBaseInfoVo {
  carOrderNo?: string
  ordSts?: string
  /** "03" the company's own purchase, "02" an affiliated one, any other a joint one. */
  purcTyp?: string
  ownerAccProperty?: string
  checkoutStatus?: string
  purcPerson?: string
  salePerson?: string
  purcOperator?: string
  sellOperator?: string
  traderName?: string
  brokerName?: string
  carMercNm?: string
  deptName?: string
  sellDeptName?: string
  createTime?: string
  compId?: Id
}

export interface SupplementaryContract {
  contractId?: Id
  contractName?: string
  contractPath?: string
}

export interface CarOrderDetail {
  ordBaseInfoVo?: OrdBaseInfoVo | null
  /**
   * Partial, so even fields that CarInfoVo requires may be missing here.
   */
  ordCarInfoVo?: Partial<CarInfoVo> | null
  ordPurcInfoVo?: OrdPurcInfoVo | null
  ordSellInfoVo?: OrdSellInfoVo | null
  replContractInfoVoList?: SupplementaryContract[] | null
  /** False: this user may not see that side of this order. */
  ordPurcInfoFlg?: boolean
  /**
   * An absent flag isn't the same as false; a plain truthiness test would treat both as hidden.
   */
  ordSellInfoFlg?: boolean
}

export interface OrderSummary {
  carOrderNo: string
  carId?: Id
  compName?: string
  carPic?: string
  carPicUrl?: string
  carBrand?: string
  vinNo?: string
  purcProcInsId?: string
}

export interface PaidOutRecord {
  receNm?: string
  payAmount?: Amount
  payMode?: string
  paymentType?: string
  createBy?: string
  payApplyRemarks?: string
  qeltFileDtoList?: FileSlot[] | null
  updateDate?: string
}

export interface BizContract {
  /**
   * contractSignMethod decides where the document is: contractPath or contractFileRspVoList.
   */
  contractName?: string
  contractSignMethod?: string
  /** Of one signed online; one signed on paper has scans. */
  contractPath?: string
  contractFileRspVoList?: FileSlot[] | null
}

/**
 * The answer itself may be null, apart from the null each of its parts may hold.
 */
export const ordDetailQry = (data: OfOrder) => post<CarOrderDetail | null>('/order/mngApp/ord/ordDetailQry', data)
export const qryAuditInfo = (data: OfOrder) => post<OrderSummary>('/order/mngApp/ord/qryAuditInfo', data)
export const getPayInfoList = (data: OfOrder) => post<PaidOutRecord[] | null>('/order/mngApp/mngPayInfoList', data)
/**
 * Keyed by bizNo and contract type instead of OfOrder, and the list lies one level down, with null
 * possible at both levels.
 */
export const qrySuccessBizContractList = (data: { bizNo: string; contractBusiType: string }) =>
  post<{ contractRspVoList?: BizContract[] | null } | null>('/mng/bizContract/qrySuccessBizContract/list', data)
