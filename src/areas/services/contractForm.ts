/*
 * Takes an order for contract templates from the entry form to its sending. `countFault` has to
 * pass first, because `orderOf` turns the count into a number without checking it. The object from
 * `orderOf` serves both the rows of `costInfo` and `orderContracts`, so what is shown and what is
 * sent agree.
 */
import { contractApplyAdd, contractApplyList } from '@/api/services/contracts'
import type { ContractQuote, DealerOption, NewContractOrder } from '@/api/services/contracts'
import type { Sections } from '@/components/car-record-sheet/rows'
import { productClass } from '@/codes/dealers'
import { workOrderSts } from '@/codes/services'
import { worded } from '@/utils/blanks'
import { makeOnce } from '@/composables/once'
import { money } from '@/utils/money'
import type { Id } from '@/utils/request'
import { formatTime } from '@/utils/time'

/** What the salesperson enters. All else follows from dealer and quote. */
export interface ContractEntry {
  compId: Id
  customNum: string
  remark: string
}

/**
 * Gives the text of the first fault, or undefined if there is none. The pattern refuses an empty
 * count, '1.5' and '-3'; the range then refuses '0' and '101', while '007' passes and is sent as
 * 7.
 */
export function countFault({ compId, customNum }: ContractEntry) {
  if (compId === '') return '请先选择经销商'
  if (!/^\d+$/.test(customNum) || Number(customNum) < 1 || Number(customNum) > 100) return '请输入1-100的整数'
}

/** The order as it is shown, and as it is sent. */
export function orderOf(entry: ContractEntry, dealer?: DealerOption, quote?: ContractQuote | null): NewContractOrder {
  // With neither day known the period stays empty instead of showing a lone 至. With one day known,
  // the other side of the 至 is left blank.
  const period = [dealer?.servStartDt, dealer?.servEndDt].map((day) => formatTime(day) ?? '')
  return {
    compId: entry.compId,
    compName: dealer?.compName ?? '',
    productCode: dealer?.productCode ?? '',
    servicePeriod: period.some(Boolean) ? period.join('至') : '',
    freeContractNum: dealer?.freeContractNum ?? '',
    customNum: Number(entry.customNum),
    receAmount: quote?.receAmount ?? '',
    deductionNum: quote?.deductionNum ?? '',
    tempFreeDeductContracts: quote?.tempFreeDeductContracts ?? '',
    permFreeDeductContracts: quote?.permFreeDeductContracts ?? '',
    permFreeContracts: dealer?.permFreeContracts ?? '',
    remark: entry.remark || undefined,
  }
}

export const costInfo: Sections<NewContractOrder> = [
  {
    rows: [
      { label: '经销商产品类型', of: 'productCode', as: productClass },
      { label: '当前服务周期', of: 'servicePeriod' },
      { label: '服务周期免费份数', of: 'freeContractNum' },
      { label: '服务周期免费抵扣', of: 'tempFreeDeductContracts' },
      { label: '永久免费份数', of: 'permFreeContracts' },
      { label: '永久免费抵扣', of: 'permFreeDeductContracts' },
      { label: '应收款金额', slot: 'amount' },
    ],
  },
]

export const orderContracts = (done: () => unknown) =>
  makeOnce({
    // The list is narrowed by dealer name alone and asked for up to 100 rows of any status, so
    // `like` has to compare the rest.
    of: ({ compName = '' }: NewContractOrder) =>
      contractApplyList({ pageNum: 1, pageSize: 100, workOrdSts: '', compName }),
    id: (row) => row.workOrdId,
    // Both ids are compared as text, so 12 and '12' agree. A row that carries no `compId` is taken
    // to be of the same dealer, and then the count alone decides.
    like: (row, order) =>
      String(row.compId ?? order.compId) === String(order.compId) && Number(row.customNum) === order.customNum,
    tell: (row) => [
      row.compName,
      worded('', row.customNum, '份'),
      money(row.receAmount),
      workOrderSts.text(row.workOrdSts),
      row.remark,
    ],
    send: contractApplyAdd,
    done,
  })
