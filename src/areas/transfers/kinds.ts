import * as api from '@/api/transfers'
import type { TransferTask } from '@/api/transfers'
import { buyInForm, sellOutForm, type FormLayout } from './formLayouts'
import { buyInAudit, buyInOrder, sellOutAudit, sellOutOrder } from './sections'

/** All that tells a buy-in from a sell-out. Every screen is written once and is given one of the two. */
export interface TransferKind {
  type: 'endose' | 'trans'
  ordTaskType: string
  /** Titles and buttons are made of it. */
  name: string
  /** Of an order's row in the list. */
  status: 'carEndorseSts' | 'carTransSts'
  record: 'endorseInfoRspVo' | 'carTransRspVo'
  /** The other side of the deal. */
  party: 'sellerInfoRspVo' | 'buyerInfoRspVo'
  /** Who handles an order of the company's own. */
  staff: string
  /** The results in which the submission can be read. */
  viewable: string[]
  orderSections: typeof buyInOrder

  formRoute: string
  formTyp: string
  form: FormLayout
  loadSaved: typeof api.endoseDetailQuery
  submit: typeof api.endorseApply

  auditRoute: string
  auditList: typeof api.endorseList
  /** The code, among `taskResults`, of a row's badge in that list. */
  auditBadge(row: TransferTask): string | undefined
  auditDetail: typeof api.endorseDetail
  auditSections: typeof buyInAudit
}

const running = (row: TransferTask) => (row.ordTaskStatus === 'P' ? 'TO_AUDIT' : undefined)
const ended = (row: TransferTask, result: string) => (row.carAssessResult === result ? result : undefined)

export const BUY_IN: TransferKind = {
  type: 'endose',
  ordTaskType: '50',
  name: '买入过户',
  status: 'carEndorseSts',
  record: 'endorseInfoRspVo',
  party: 'sellerInfoRspVo',
  staff: '采购员',
  viewable: ['TO_AUDIT', 'S', 'PASS'],
  orderSections: buyInOrder,

  formRoute: 'pages/subtranendose/endoseCar',
  formTyp: 'carEndorse',
  form: buyInForm,
  loadSaved: api.endoseDetailQuery,
  submit: api.endorseApply,

  auditRoute: 'pages/authDetail/endorseDetali',
  auditList: api.endorseList,
  auditBadge: (row) => running(row) ?? ended(row, 'S') ?? ended(row, 'BACK'),
  auditDetail: api.endorseDetail,
  auditSections: buyInAudit,
}

export const SELL_OUT: TransferKind = {
  type: 'trans',
  ordTaskType: '60',
  name: '卖出过户',
  status: 'carTransSts',
  record: 'carTransRspVo',
  party: 'buyerInfoRspVo',
  staff: '销售员',
  viewable: ['TO_AUDIT', 'S'],
  orderSections: sellOutOrder,

  formRoute: 'pages/subtranendose/transCar',
  formTyp: 'carTrans',
  form: sellOutForm,
  loadSaved: api.queryTransferOwner,
  submit: api.commitTransferOwner,

  auditRoute: 'pages/authDetail/transferDetali',
  auditList: api.carTransList,
  auditBadge: (row) => ended(row, 'S') ?? running(row) ?? ended(row, 'BACK'),
  auditDetail: api.carTransDetail,
  auditSections: sellOutAudit,
}

export const kindOf = (type: string | undefined) => (type === SELL_OUT.type ? SELL_OUT : BUY_IN)
