/*
 * Supplies what the detail of a contract order says: a headline and text looked up by status, the
 * rows of the order, and the time left until it expires. A status that is not in `standings` gives
 * undefined, which its type makes callers handle.
 */
import type { ContractCustomOrder } from '@/api/services/contracts'
import { productClass } from '@/codes/dealers'
import type { Sections } from '@/components/car-record-sheet/rows'
import { parseTime, timeUntil } from '@/utils/time'

/** What the detail says of an order that waits for no payment. */
export const standings: Record<string, { headline: string; text: string } | undefined> = {
  IN_MAKE: { headline: '合同模版制作中', text: '请与客户充分沟通合同细节，做好测试后再交付使用。' },
  FINISHED: { headline: '合同模版已完成', text: '合同模版已制作完成，请指导客户正确使用。' },
  CANCEL: { headline: '合同定制已取消', text: '合同模版定制已取消，权益免费抵扣份数/定制费用已返还' },
}

export const contractInfo: Sections<ContractCustomOrder> = [
  {
    rows: [
      { label: '经销商', of: 'compName' },
      { label: '产品类型', of: 'productCode', as: productClass },
      { label: '当前服务周期', of: 'servDt' },
      { label: '定制份数', of: 'customNum' },
      { label: '合同定制备注', of: 'remark' },
      { label: '服务周期免费抵扣', of: 'tempFreeDeductContracts' },
      { label: '永久免费抵扣', of: 'permFreeDeductContracts' },
      { label: '收款金额', of: 'receAmount', as: 'amount' },
    ],
  },
]

/**
 * The caller passes `now`, so calling again with a later time gives the current remainder. The
 * parts are joined by colons while at least one of them is truthy; after that the text is 已过期.
 */
export function validityLeft(expiredAt: string | undefined, now: number) {
  // Checked first, so that a missing or unreadable date shows nothing instead of passing for an
  // expired one.
  if (!parseTime(expiredAt)) return ''
  const left = timeUntil(expiredAt, now)
  return left.some(Boolean) ? left.join(':') : '已过期'
}
