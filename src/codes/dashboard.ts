/**
 * Choice lists for time windows, groupings, sort orders and warning filters, each entry pairing a
 * label in `name` with a code in `value`. The lists don't refer to one another, and `as const`
 * keeps the codes as literal types, so a union can be derived from a list. The event table at the
 * end is a plain record from code to label instead, so it is read by key.
 */
export const chartWindows = [
  { name: '最近一周', value: 'RECENT_WEEK' },
  { name: '最近一月', value: 'RECENT_MONTH' },
  { name: '最近一年', value: 'RECENT_YEAR' },
] as const

/**
 * Both codes ask for the same age distribution: AMT by money, NUM by number of cars.
 */
export const ageDistributions = [
  { name: '按资金统计', value: 'INVENTORY_AGE_COST_DISTRIBUTION_AMT' },
  { name: '按数量统计', value: 'INVENTORY_AGE_COST_DISTRIBUTION_NUM' },
] as const

export const groupings = [
  { name: '子部门', value: 'DEPT' },
  { name: '业务员', value: 'USER' },
] as const

/**
 * A code joins a span to a measure, so CURR_SELL_AMT is 当前销售金额. Gross profit exists only as a
 * total, stock and money still due only as current values.
 */
export const bizSortKeys = [
  { name: '总采购数', value: 'TOTAL_PURC_NUM' },
  { name: '总销售数', value: 'TOTAL_SELL_NUM' },
  { name: '总采购金额', value: 'TOTAL_PURC_AMT' },
  { name: '总销售金额', value: 'TOTAL_SELL_AMT' },
  { name: '总销售毛利', value: 'TOTAL_SELL_GROSS_PROFIT' },
  { name: '当前采购数', value: 'CURR_PURC_NUM' },
  { name: '当前销售数', value: 'CURR_SELL_NUM' },
  { name: '当前采购金额', value: 'CURR_PURC_AMT' },
  { name: '当前销售金额', value: 'CURR_SELL_AMT' },
  { name: '当前待付款金额', value: 'CURR_WAIT_PAY_AMT' },
  { name: '当前待收款金额', value: 'CURR_WAIT_RECE_AMT' },
  { name: '当前库存台数', value: 'CURR_INVENTORY_NUM' },
  { name: '当前在售台数', value: 'CURR_ON_SALE_NUM' },
  { name: '当前资金占用', value: 'CURR_FUND_OCCUPY_AMT' },
] as const

/**
 * ORD_CREATE also stands in `saleSortKeys`, so the value alone doesn't tell which list it came
 * from.
 */
export const purchaseSortKeys = [
  { name: '订单创建时间', value: 'ORD_CREATE' },
  { name: '采购开始时间', value: 'PURC_BEGIN' },
  { name: '采购完成时间', value: 'PURC_FINSH' },
] as const

export const saleSortKeys = [
  { name: '订单创建时间', value: 'ORD_CREATE' },
  { name: '销售开始时间', value: 'SELL_BEGIN' },
  { name: '销售完成时间', value: 'SELL_FINSH' },
] as const

export const warningStatuses = [
  { name: '预警中', value: 'ACTIVE' },
  { name: '已忽略', value: 'IGNORED' },
] as const

/** The events whose time may mark the start or the end of a purchase, a sale or a stay in stock. */
export const valueTakingEvents = {
  PURC_ORD_CREATE_TIME: '采购表单创建时间',
  PURC_AUDIT_PASS_TIME: '采购审核通过时间',
  PURC_FIRST_PAYED_TIME: '首次采购打款时间',
  PURC_CONTRACT_SIGN_TIME: '采购合同签署时间',
  PURC_PAY_COMPLETE_TIME: '采购打款完成时间',
  ORD_TO_SELL_TIME: '订单变为【待出售】时间',
  ORD_TO_ONSALE_TIME: '订单转为【销售中】时间',
  SALE_AUDIT_PASS_TIME: '销售审核通过时间',
  SALE_FIRST_RECE_TIME: '首次售车收款时间',
  SALE_RECE_COMPLETE_TIME: '售车收款完成时间',
  SALE_CONTRACT_SIGN_TIME: '销售合同签署时间',
  SALE_RECE_COMPLETE_SIGNED_TIME: '收款完成且合同签署完成时间',
  FIRST_MARK_ENTER_TIME: '首次标记【车辆出库】时间',
  HANDOVER_SIGN_COMPLETE_TIME: '车辆交接单签署完成时间',
  ORD_FIN_TIME: '订单完成时间',
}
