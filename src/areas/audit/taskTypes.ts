import * as api from '@/api/audit/details'
import type { AuditTaskDetail, TaskIds } from '@/api/audit/details'
import type { AuditTaskRef } from '@/api/audit/tasks'
import { ordRemarkParamUpdDetail } from '@/api/forms'
import { inventoryStsAudit } from '@/api/stock/changes'
import { route } from '@/platform/page'
import { APPLICANT, CREATOR, PURCHASER, SALESPERSON, type Contact } from './taskActions'

interface TaskType {
  /** Until the company's own names have come. */
  name?: string
  /** Its own screen. Without one, a type that has a panel opens in the task host. */
  screen?: string
  detail?(ids: TaskIds): Promise<AuditTaskDetail | null | undefined>
  /** The name of its file in `areas/reviews/panels/`. */
  panel?: string
  contact?: Contact
  /** It is returned, never rejected. */
  returns?: true
  /** No list opens it. */
  byLinkOnly?: true
}

const hosted = (detail: TaskType['detail'], panel: string, contact?: Contact): TaskType => ({ detail, panel, contact })

/** The record names the scene whose form its panel asks for. */
const remarkChange = (bizSceneCode: string) => async (ids: TaskIds) => {
  const record = await ordRemarkParamUpdDetail(ids)
  return record && { ...record, bizSceneCode }
}

const contractChange = hosted(api.genBuyContractAudit, 'contractReview', PURCHASER)
const agreement = hosted(api.replContractDetail, 'supplementalAgree', APPLICANT)

const taskTypes = new Map<string | undefined, TaskType>([
  ['50', { screen: 'pages/authDetail/endorseDetali' }],
  ['60', { screen: 'pages/authDetail/transferDetali' }],
  ['70', { name: '车辆采购审核', screen: 'pages/purcSellAudit/purcDetail' }],
  ['80', { name: '车辆销售审核', screen: 'pages/purcSellAudit/sellDetail' }],
  ['90', { name: '费用审核', screen: 'pages/feeApplyMent/detail' }],
  ['100', { name: '采购打款审核', ...hosted(api.purcPayApplyAudit, 'paymentReview') }],
  ['110', { name: '寄售合同变更审核', ...contractChange }],
  [
    '120',
    { name: '车辆交接确认单审核', ...hosted(api.carHandConfAudit, 'carformReview', APPLICANT), byLinkOnly: true },
  ],
  ['130', { name: '库存状态变更审核', ...hosted(inventoryStsAudit, 'inventoryReview', CREATOR) }],
  ['140', { name: '价格标记变更审核', ...hosted(api.priceMarkAudit, 'priceSignReview', CREATOR) }],
  ['150', { name: '中介合作协议审核' }],
  ['180', hosted(api.carRecheckAudit, 'carRecheckReview')],
  ['220', { screen: 'pages/carGroupBuying/index' }],
  ['230', contractChange],
  ['280', hosted(api.carMaintenceApply, 'carFeeHost', APPLICANT)],
  ['310', hosted(api.tempCopartnerApplyAudit, 'partInfoAudit', APPLICANT)],
  ['320', hosted(api.copartnerSettleApplyAudit, 'partSettleAudit', APPLICANT)],
  ['330', hosted(api.copSettlePayApply, 'partPayAudit', APPLICANT)],
  ['350', hosted(remarkChange('PURC_REMARK_PARM'), 'carRemarkReview', APPLICANT)],
  ['360', hosted(remarkChange('SELL_REMARK_PARM'), 'carRemarkReview', APPLICANT)],
  ['390', hosted(api.purcCancelDetailQuery, 'cancelPurcReview', PURCHASER)],
  ['400', hosted(api.sellCancelDetailQuery, 'cancelSellReview', SALESPERSON)],
  ['410', hosted(api.carBookOrderCancelDetailQuery, 'cancelPreSellReview', APPLICANT)],
  ['420', hosted(api.replContractAuditDetail, 'carGroupReplenishReview', APPLICANT)],
  ['450', { ...hosted(api.batchSellAudit, 'carBatchSaleReview', SALESPERSON), returns: true }],
  ['460', hosted(api.signContractAuditDetail, 'preSginReview', APPLICANT)],
  ['470', hosted(api.bizContractAuditDetail, 'partSignReview', APPLICANT)],
  ['520', hosted(api.quickCollectRefund, 'collRefundReview', APPLICANT)],
  ['560', hosted(api.ordMaintainAudit, 'carMaintainReview', APPLICANT)],
  ['580', hosted(api.ctrlPurcPayAudit, 'carGroupPayInfo')],
])

export const builtInName = (ordTaskType?: string) => taskTypes.get(ordTaskType)?.name

/** An agreement is shown as one, whatever the type of the order that it belongs to. */
export function taskTypeOf({ ordTaskType, replContFlag }: AuditTaskRef = {}): TaskType {
  const type = taskTypes.get(ordTaskType) ?? {}
  return replContFlag === 'Y' ? { ...agreement, returns: type.returns } : type
}

/** Where a task is shown; the host also takes a type without a screen, and says so. Empty while the type is unknown. */
export function taskRoute(task: AuditTaskRef, from: Pick<AuditTaskRef, 'type' | 'isMerge' | 'msgKey'>) {
  const { ordTaskId, flowTaskId, carOrderNo, ordTaskType, taskSnapshotId } = task
  const replContFlag = task.replContFlag === 'Y' ? 'Y' : undefined
  if (!ordTaskType && !replContFlag) return ''
  const query = { ordTaskId, flowTaskId, carOrderNo, ordTaskType, taskSnapshotId, replContFlag, ...from }
  return route(taskTypeOf(task).screen ?? 'pages/procurementPayment/index', query)
}

/** Where a row of a list leads; empty, which opens nothing, for a type without a screen. */
export function taskLink(row: AuditTaskRef, from: Pick<AuditTaskRef, 'type' | 'isMerge'>) {
  const { screen, panel, byLinkOnly } = taskTypeOf(row)
  return screen || (panel && !byLinkOnly) ? taskRoute(row, from) : ''
}
