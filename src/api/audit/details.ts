/*
 * Reads what an approval screen shows of a task: the task's record, its signed contract and the
 * fees of its order. The records differ by type of task only in their address, so one factory
 * makes all their readers. Those take a pair of task ids, while contracts and fees are looked up
 * by `carOrderNo`, which a record may carry. Answers can be null, and a caller must allow for
 * that.
 */
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, post, type PageQuery, type PageResult } from '@/utils/request'

/**
 * Both ids are required, though a link's `AuditTaskRef` may lack either, so a caller has to make
 * sure of them before it asks.
 */
export interface TaskIds {
  ordTaskId: string
  flowTaskId: string
}

/** What the frame reads of any task's record. The fields of a panel stand in `api/reviews/`. */
export interface AuditTaskDetail {
  procInsId?: string
  carAssessResult?: string
  ordTaskType?: string
  carOrderNo?: string
  applyPhone?: string
  createByPhone?: string
  purcPersonPhone?: string
  salePersonPhone?: string
}

/** Signed online it has an address, signed on paper it has photos. */
export interface SignedContract {
  contractPath?: string
  fileRespVoList?: FileSlot[] | null
}

type FeePage = PageResult<{ feeNm?: string; feeAmt?: Amount }> | null

/**
 * One page query serves both lists, so they turn their pages together. The rows of one page need
 * not add up to the amounts beside them.
 */
export interface OrderFees {
  incomeFeeAmt?: Amount
  payFeeAmt?: Amount
  incomeFeeListRspVoPage?: FeePage
  payFeeListRspVoPage?: FeePage
}

/**
 * Takes the address first and the ids later. `Detail` belongs to the inner function, so each call
 * can name the record of its own panel: `sellAuditdetail<Panel>(ids)` posts `ids` to the address
 * fixed below and is typed `Panel | null`. On the outer function, the type would be settled once
 * for each address. Nothing checks the answer against it at run time.
 */
const detail =
  (url: string) =>
  <Detail extends AuditTaskDetail = AuditTaskDetail>(data: TaskIds) =>
    post<Detail | null>(url, data)

export const purcAuditDetail = detail('/order/mngApp/purcAudit/detail')
export const sellAuditdetail = detail('/order/mngApp/sellAudit/detail')
export const purcPayApplyAudit = detail('/order/mngApp/purcPayApplyAudit/detail')
export const genBuyContractAudit = detail('/order/mngApp/genBuyContractAudit/detail')
export const carHandConfAudit = detail('/order/mngApp/carHandConfAudit/detail')
export const priceMarkAudit = detail('/order/mngApp/priceMarkAudit/detail')
export const carRecheckAudit = detail('/order/mngApp/carRecheckAudit/detail')
export const carMaintenceApply = detail('/order/mngApp/carMaintenceApply/detailNew')
export const tempCopartnerApplyAudit = detail('/order/mngApp/tempCopartnerApplyAudit/detail')
export const copartnerSettleApplyAudit = detail('/order/mngApp/copartnerSettleApplyAudit/detail')
export const copSettlePayApply = detail('/order/mngApp/copSettlePayApply/detailQuery')
export const purcCancelDetailQuery = detail('/order/mngApp/purcCancel/detailQuery')
export const sellCancelDetailQuery = detail('/order/mngApp/sellCancel/detailQuery')
export const carBookOrderCancelDetailQuery = detail('/order/mngApp/carBookOrderCancel/detailQuery')
/**
 * This address has no `/order` in front, unlike most of its neighbours, so the prefix can't move
 * into `detail`.
 */
export const replContractAuditDetail = detail('/mngApp/ctrlPurc/replContract/auditDetail')
export const batchSellAudit = detail('/order/mngApp/batchSellAudit/detail')
export const signContractAuditDetail = detail('/mngApp/carBook/signContract/auditDetail')
export const bizContractAuditDetail = detail('/order/mngApp/copartnerContract/detail')
export const quickCollectRefund = detail('/order/mngApp/quickCollectRefund/detail')
export const ordMaintainAudit = detail('/order/mngApp/ordMaintainAudit/detail')
export const ctrlPurcPayAudit = detail('/mngApp/ctrlPurcPay/auditDetail')
/**
 * Not the same record as `replContractAuditDetail`, which has another address.
 */
export const replContractDetail = detail('/order/mngApp/replContract/detail')

export const contractSuccessListQry = (data: { carOrderNo: string; fileTyp: string; contractBizTyp: string }) =>
  post<SignedContract | null>('/mngApp/contract/contractSuccessListQry', data)
export const ordFeeList = (query: PageQuery & { carOrderNo: string }) =>
  get<OrderFees | null>('/mng/ordFee/list', query)
