import { codeTable } from './codeTable'

/** `ordTyp` of a service order that a company has paid for. The invoice screens word "recharge" differently. */
export const orderKinds = codeTable([
  ['recharge', '基础服务余量购买'],
  ['sys_ser_fee', '系统服务'],
  ['value_add_cost', '增值服务'],
])

/** The sub-kinds that consumption records and invoices have in common. */
export const valueAddedServices = [
  ['01', '基础评估'],
  ['02', '精确估值'],
  ['03', '维保查询'],
  ['04', '出险查询'],
  ['05', '人工估值（精简版）'],
  ['06', '人工估值（完整版）'],
] as const

/** `subType` in the consumption records. */
export const orderSubKinds = codeTable([
  ['100', '基础服务包'],
  ['101', '系统服务费'],
  ['102', '合同定制工单'],
  ...valueAddedServices,
])
