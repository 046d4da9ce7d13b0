import { codeTable } from './codeTable'

export const productClass = codeTable([
  ['PRO', '定制版'],
  ['STD', '标准版'],
])

export const openTypClass = codeTable([
  ['TY', '特约开通'],
  ['FZ', '辅助开通'],
  ['ZK', '自行开通'],
])

export const workOrderTypeClass = codeTable([
  ['CREATE', '开通'],
  ['EDIT', '修改'],
])

export const packageTypeClass = codeTable([
  ['P1', '套餐一'],
  ['P2', '套餐二'],
])

/** The badge of a dealer's card: the state of its account, or of the work order that opens it. */
export const dealerCardStatus = codeTable([
  ['1', '已启用', 'status-primary'],
  ['0', '已停用', 'status-canceled'],
  ['-1', '欠费', 'status-error'],
  ['2', '待开通', 'status-warning'],

  ['I', '初始化', 'status-primary'],
  ['P', '审核中', 'status-warning'],
  ['BACK', '审核回退', 'status-error'],
  ['F', '审核拒绝', 'status-error'],
  ['TO_SIGN', '合作协议待签约', 'status-primary'],
  ['TO_PAY', '经销商待付款', 'status-primary'],
  ['S', '开通已完成', 'status-success'],
  ['AUDIT_S', '审核通过', 'status-success'],
  ['CANCEL', '开通取消', 'status-canceled'],
  ['TO_SUBMIT', '待提交', 'status-warning'],
  ['ACCRE_TO_SIGN', '授权书待签约', 'status-warning'],
])
