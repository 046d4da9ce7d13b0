export const chartWindows = [
  { name: '最近一周', value: 'RECENT_WEEK' },
  { name: '最近一月', value: 'RECENT_MONTH' },
  { name: '最近一年', value: 'RECENT_YEAR' },
] as const

export const ageDistributions = [
  { name: '按资金统计', value: 'INVENTORY_AGE_COST_DISTRIBUTION_AMT' },
  { name: '按数量统计', value: 'INVENTORY_AGE_COST_DISTRIBUTION_NUM' },
] as const

export const groupings = [
  { name: '子部门', value: 'DEPT' },
  { name: '业务员', value: 'USER' },
] as const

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

export const sortOrders = [
  { name: '升序', value: 'ASC' },
  { name: '降序', value: 'DESC' },
] as const
