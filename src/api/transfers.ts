/*
 * Carries the papers of a car's transfer, for a buy-in or a sell-out, from staff to approver.
 * Staff list their rows, load the order and the papers saved so far, and submit; an approver lists
 * tasks, opens one and decides. Each kind has its own requests for saved papers, submission and
 * the approver's list and detail, while the order's detail and the decision are shared. The types
 * build on `TransferFields`, so what staff enter keeps its names all the way.
 */
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, post, submit, type PageQuery, type PageResult } from '@/utils/request'
import { purcAudit } from './audit/decisions'
import type { AuditTaskDetail, TaskIds } from './audit/details'

/** A row of a list: an order that waits for its papers, or a task. */
export interface TransferTask {
  /**
   * The row of an order may lack it, so code that needs a task has to check for it first.
   */
  ordTaskId?: string | null
  carOrderNo?: string
  // Of a task.
  ordTaskNo?: string
  ordTaskStatus?: string
  carAssessResult?: string
  carModel?: string
  carPicUrl?: string
  // Of an order.
  carEndorseSts?: string
  carTransSts?: string
  /**
   * The car's text and picture have other keys here than in a task's row, `carBrand` and `carPic`
   * against `carModel` and `carPicUrl`, so a screen that shows both kinds has to read both pairs.
   */
  carBrand?: string
  carPic?: string
}

/** What staff enter about the new registration. */
export interface TransferFields {
  carNo?: string
  carVehicleType?: string
  vehicleLicenseOwner?: string
  registrationNo?: string
  // Of a buy-in.
  endorseCdtDesc?: string
  endorseTime?: string
  // Of a sell-out.
  transferOwnerDesc?: string
  transOwnerAddr?: string
  transOwnerFee?: Amount
}

/** The papers of a transfer as they were saved, and what became of them. */
export interface TransferInfo extends TransferFields {
  carOrderNo?: string
  carAssessResult?: string
  taskOperatorName?: string
  finishTm?: string
  taskResultDesc?: string
  /** Why a sell-out was rejected. */
  transferAuditDesc?: string
  qeltFileDtoList?: FileSlot[] | null
}

/**
 * The files change from display form to submit form and become required. The old key is omitted
 * first because an intersection alone would demand both forms at once. With no files, an empty
 * list is passed.
 */
export type TransferSubmission = Omit<TransferInfo, 'qeltFileDtoList'> & { qeltFileDtoList: FileSlotSubmit[] }

/** In an approver's record it carries the new registration too. */
export interface TransferCar extends TransferFields {
  vinNo?: string
  carBrand?: string
  engineNo?: string
  appeColor?: string
  fuelTyp?: string
  carProp?: string
  mileage?: number | string
  firstLicDt?: string
  carMercType?: string
  qeltFileDtoList?: FileSlot[] | null
}

interface TransferDealer {
  carMercType?: string
  carMercNm?: string
  applyNm?: string
  tradeBodyName?: string
  purcerNickNm?: string
  sellerNickNm?: string
  mobileNo?: string
}

interface Party {
  compTyp?: string
  name?: string
  phone?: string
}

/**
 * Any part may be null or missing. The papers of a buy-in stand in `endorseInfoRspVo`, those of a
 * sell-out in `carTransRspVo`.
 */
export interface TransferParts {
  carInfoRspVo?: TransferCar | null
  sellerInfoRspVo?: (Party & { contractPath?: string | null; qeltFileDtoList?: FileSlot[] | null }) | null
  buyerInfoRspVo?: (Party & { cerNo?: string }) | null
  endorseInfoRspVo?: TransferInfo | null
  carTransRspVo?: TransferInfo | null
}

export interface TransferOrderDetail extends TransferParts {
  carMercInfoRspVo?: TransferDealer | null
}

export interface TransferAuditDetail extends TransferParts, AuditTaskDetail {
  vinNo?: string
  traderName?: string
  brokerId?: string
  brokerName?: string
  carBrand?: string
  applyNm?: string
  applyTime?: string
  endorseCdtDesc?: string
  transferOwnerDesc?: string
  /** Of a sell-out; that of a buy-in stands in its car. */
  carMercType?: string
  qeltFileRespVoList?: FileSlot[] | null
}

export interface SubmissionQuery extends PageQuery {
  ordTaskType: string
  carAssessResultList: string[]
  carBrandVinNo: string
}

interface AuditListQuery extends PageQuery {
  ordTaskType: string
  stateType: string
}

type Rows = PageResult<TransferTask>
/**
 * The task is required and the order number may be left out, whereas `endoseDetail` wants all its
 * keys, with null for an unknown one.
 */
type SavedQuery = { carOrderNo?: string; ordTaskId: string }

export const listCommitBackPage = (data: SubmissionQuery) => post<Rows>('/mng/ordTask/ordinfo/listCommitBackPage', data)
export const listQuery = (data: SubmissionQuery) => post<Rows>('/mng/ordTask/mngApp/listQuery', data)
/** The order behind a transfer of either kind. */
export const endoseDetail = (data: { ordTaskId: string | null; carOrderNo: string | null; ordTaskType: string }) =>
  post<TransferOrderDetail | null>('/mng/ordTask/endorse/detailQuery', data)

/**
 * Three names differ by little: `endoseDetail` brings the order, this one the saved papers of a
 * buy-in, and `endorseDetail` the approver's record.
 */
export const endoseDetailQuery = (data: SavedQuery) =>
  post<TransferInfo | null>('/endorse/mng/endorse/detailQuery', data)
export const endorseApply = (data: TransferSubmission) => submit('/endorse/mng/endorse/apply', data)
export const queryTransferOwner = (data: SavedQuery) =>
  post<TransferInfo | null>('/mercCarTrans/car/queryTransferOwner', data)
export const commitTransferOwner = (data: TransferSubmission) => submit('/mercCarTrans/car/commitTransferOwner', data)

export const endorseList = (query: AuditListQuery) => get<Rows>('/mng/ordTask/endorse/list', query)
export const carTransList = (query: AuditListQuery) => get<Rows>('/mng/ordTask/carTrans/list', query)
/**
 * The type stands after the spread, so it wins over a key of that name in `ids`. The sell-out's
 * request sends the ids alone.
 */
export const endorseDetail = (ids: TaskIds) =>
  post<TransferAuditDetail | null>('/order/mngApp/endorseAudit/detail', { ...ids, ordTaskType: '50' })
export const carTransDetail = (ids: TaskIds) =>
  post<TransferAuditDetail | null>('/order/mngApp/transferAudit/detail', ids)

/**
 * Both names are the same function, so the choice of name changes nothing in the request, and a
 * change to `purcAudit` reaches both kinds.
 */
export const endorseAudit = purcAudit
export const transAudit = purcAudit
