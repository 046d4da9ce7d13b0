/*
 * Words an order's codes and decides from its status what may still be done with it. `ordSts`
 * gives the text and style of a status, while the checks built by `among` test the same codes
 * against fixed lists. A status added to the table therefore passes none of the checks until it is
 * put into their lists too.
 */
import { codeTable } from './codeTable'

/**
 * Codes are strings and their numbers give no order: '101' is a settlement of consigned sales, not
 * a stage after '19'.
 */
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

/**
 * Returns a check that remembers its codes. A null or undefined status becomes '', which none of
 * the lists below contains, so the answer is false.
 */
const among =
  (...codes: string[]) =>
  (status: string | null | undefined) =>
    codes.includes(status ?? '')

/**
 * Codes match whole, so '04' doesn't cover '041' or '042', and '061' has to be named beside '06'.
 */
export const canCancelPurchase = among('01', '02', '03', '04', '05', '06', '061', '07', '09')
/**
 * Not the same set as `isSold`: '11' is only here and '13' only there.
 */
export const canCancelSale = among('10', '11', '14', '101')
/** The sale's price is fixed. */
export const isSold = among('10', '13', '14', '101')

export const purcTypClass = codeTable([
  ['01', '联合采购'],
  ['02', '挂靠采购'],
  ['03', '自营采购'],
])

export const checkoutStatusClass = codeTable([
  ['Y', '已结账'],
  ['N', '未结账'],
])

/** The kind of a seller or a buyer. */
export const genreClass = codeTable([
  ['P', '个人'],
  ['C', '公司'],
])

/** How far a change of ownership has come, at buying and at selling. */
export const carEndorseStsCalss = codeTable([
  ['INIT', '初始化'],
  ['TO_COMMIT', '待提交'],
  ['TO_AUDIT', '待审核'],
  ['BACK', '审核回退'],
  ['PASS', '审核通过'],
])

export const copStatusClass = codeTable([
  ['IN_PARTNER', '合伙中'],
  ['PARTNER_CANCEL', '合伙已取消'],
])

export const paidOutModeClass = codeTable([
  ['02', '互联网账户付款'],
  ['05', '人工付款'],
  ['06', '电子账户付款'],
  ['07', '银企直联付款'],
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
