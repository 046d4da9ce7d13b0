/*
 * Lays out an invoice record for its detail page and words the charges behind it. The amount row
 * of `invoiceInfo` uses `inYuan`, and its 'orders' slot leaves a place for content given from
 * outside, while `boughtWith` describes a single charge order.
 */
import type { ChargeOrder, InvoiceRecord } from '@/api/services/invoices'
import { chargeSubKinds, headTypes, invoiceCategories, invoiceDetailStatus } from '@/codes/services'
import type { Sections } from '@/components/car-record-sheet/rows'
import { worded } from '@/utils/blanks'
import type { Amount } from '@/utils/money'

export const inYuan = (amount: Amount | undefined) => worded('', amount, '元')

/** What was bought: a number of uses, or a value-added service. */
export function boughtWith({ ordTyp, resourcePack, subType }: ChargeOrder) {
  // For a recharge the size of the pack is the text, so a `resourcePack` of 50 is worded with 次
  // behind it.
  if (ordTyp === 'recharge') return worded('', resourcePack, '次')
  // An order type other than these two gives an empty text, so a new type needs its own case here.
  return ordTyp === 'value_add_cost' ? chargeSubKinds.text(subType) : ''
}

export const invoiceInfo: Sections<InvoiceRecord> = [
  {
    title: '发票信息',
    rows: [
      { label: '发票状态', of: 'invoiceStatus', as: invoiceDetailStatus },
      { label: '发票类型', of: 'invoiceCategory', as: invoiceCategories },
      { label: '抬头类型', of: 'headType', as: headTypes },
      { label: '发票抬头', of: 'compName' },
      { label: '单位税号', of: 'socialCreditCode' },
      { label: '开户银行', of: 'openAccName' },
      { label: '银行账户', of: 'accountNo' },
      { label: '注册地址', of: 'detailAddress' },
      { label: '注册电话', of: 'compPhone' },
      { label: '备注说明', of: 'remarks' },
      { label: '发票内容', of: 'invoiceContent' },
      { label: '发票申请时间', of: 'applyTime' },
    ],
  },
  { rows: [{ label: '发票金额', of: ({ invoiceAmount }) => inYuan(invoiceAmount), bold: true }, { slot: 'orders' }] },
  { title: '接收方式', rows: [{ label: '电子邮箱', of: 'emailAddress' }] },
]
