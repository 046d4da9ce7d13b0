import { codeTable } from './codeTable'

export const ordSts = codeTable([
  ['01', '订单已提交', 'status-primary'],
  ['02', '车辆评估中', 'status-primary'],
  ['03', '评估回退', 'status-error'],
  ['04', '采购待确认', 'status-warning'],
  ['041', '采购审核中', 'status-warning'],
  ['042', '采购审核回退', 'status-error'],
  ['05', '车商待签约', 'status-primary'],
  ['06', '车商待付款', 'status-primary'],
  ['061', '采购签约中', 'status-primary'],
  ['07', '经销商打款中', 'status-primary'],
  ['071', '买入过户信息待提交', 'status-primary'],
  ['072', '买入过户信息审核中', 'status-warning'],
  ['073', '买入过户信息审核回退', 'status-error'],
  ['09', '车辆待出售', 'status-primary'],
  ['091', '销售审核中', 'status-warning'],
  ['092', '销售审核回退', 'status-error'],
  ['10', '车辆销售中', 'status-primary'],
  ['11', '卖出过户信息待提交', 'status-primary'],
  ['12', '卖出过户信息审核中', 'status-warning'],
  ['13', '售车款结算中', 'status-primary'],
  ['14', '订单完成', 'status-success'],
  ['15', '卖出过户信息审核回退', 'status-error'],
  ['16', '订单取消', 'status-canceled'],
  ['17', '评估拒绝', 'status-error'],
  ['18', '已超期', 'status-canceled'],
  ['19', '已处置', 'status-primary'],
  ['101', '寄售结算中', 'status-primary'],
])

export const purcSignMethodClass = codeTable([
  ['ONLINE', '电子签约'],
  ['OFFLINE', '线下签约'],
])

export const isSplitPayClass = codeTable([
  ['MERC_PAY', '我方统一打款'],
  ['SPLIT_PAY', '分开打款'],
  ['COP_PAY', '合伙人统一打款'],
])

export const recheckStsClass = codeTable([
  ['NOT_INIT', '未提交'],
  ['RECHECK_SUC', '复检通过'],
  ['RECHECK_FAILED', '复检不通过'],
])

export const carAuditStsClass = codeTable([
  ['TO_AUDIT', '审核中'],
  ['S', '审核通过'],
  ['F', '审核拒绝'],
  ['C', '申请撤销'],
  ['BACK', '审核回退'],
])
