import { codeTable } from './codeTable'
import { valueAddedServices } from './orderKinds'

/** Of an order for contract templates. */
export const workOrderSts = codeTable([
  ['TO_PAY', '待支付'],
  ['IN_MAKE', '制作中'],
  ['FINISHED', '已完成'],
  ['CANCEL', '已取消'],
])

/** `ordTyp` on the invoice screens. The consumption records word "recharge" differently. */
export const chargeKinds = codeTable([
  ['recharge', '基础服务'],
  ['value_add_cost', '增值服务'],
  ['sys_ser_fee', '系统服务'],
])

/** `subType` on the invoice screens. In the consumption records a contract order is "102". */
export const chargeSubKinds = codeTable([...valueAddedServices, ['contract_work_ord', '合同定制工单']])

export const invoiceCategories = codeTable([
  ['01', '专用发票'],
  ['00', '普通发票'],
])

export const headTypes = codeTable([
  ['C', '企业'],
  ['P', '个人'],
])

const invoiceStates = [
  ['01', '未开票', 'status-warning'],
  ['02', '开票中', 'status-processing'],
  ['03', '失败', 'status-error'],
  ['04', '已开票', 'status-success'],
  ['05', '作废', 'status-canceled'],
  ['06', '已撤销', 'status-canceled'],
  ['07', '已驳回', 'status-error'],
] as const
const inFull: Record<string, string> = { '03': '开票失败', '05': '已作废' }

export const invoiceCardStatus = codeTable(invoiceStates)
export const invoiceDetailStatus = codeTable(invoiceStates.map(([code, text]) => [code, inFull[code] ?? text]))

export const isRevocable = (invoiceStatus: string | undefined) => invoiceStatus === '02'
