import { codeTable } from './codeTable'

const results = [
  ['TO_AUDIT', '审核中', 'status-warning'],
  ['S', '审核通过', 'status-success'],
  ['F', '审核拒绝', 'status-error'],
  ['C', '申请撤销', 'status-canceled'],
] as const

/** How a task stands: its `carAssessResult`. */
export const taskResults = codeTable([...results, ['BACK', '审核回退', 'status-error']])

/** The same in the list of fee claims, which are never returned. */
export const claimResults = codeTable(results)

/** The same in the list of purchases or of sales. */
export const dealResults = codeTable([
  ['TO_AUDIT', '待审核', 'status-warning'],
  ['S', '审核通过', 'status-success'],
  ['F', '审核拒绝', 'status-error'],
  ['BACK', '审核回退', 'status-error'],
])

export const signTypes = codeTable([
  ['FRONT_ADD_SIGN', '前加签'],
  ['BACK_ADD_SIGN', '后加签'],
])

const decisions = [
  ['S', '通过'],
  ['BACK', '回退'],
  ['F', '拒绝'],
] as const

/** What an approver decided. */
export const decisionResults = codeTable(decisions)

const flowResults = codeTable([...decisions, ['C', '撤销']])
/** Of a node of a flow, and of each decision in it. */
export const flowResultText = (auditFlag: string | null | undefined) =>
  (auditFlag ?? null) === null ? '审批中' : flowResults.text(auditFlag)

export const moveKinds = codeTable([
  ['taskTransHandle', '转办'],
  ['frontAddSignHandle', '前加签'],
])

export const purcPriceRisk = codeTable([
  ['01', '正常'],
  ['02', '异常'],
])

export const paymentType = codeTable([
  ['01', '定金'],
  ['02', '全款'],
  ['03', '置换车抵扣款'],
  ['04', '其他'],
  ['05', '尾款'],
  ['06', '绿本款'],
  ['07', '部分车款'],
  ['08', '进度款'],
])
