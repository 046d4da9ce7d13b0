import type { PayAmountSummary } from '@/api/lookups'
import type { SellReceQuery } from '@/api/receipts'
import type { TotalLine } from '@/components/car-list-totals/lines'

export const emptyFilter = (): SellReceQuery => ({
  confirmFlag: '',
  sellRecvCompleteTimeStart: '',
  sellRecvCompleteTimeEnd: '',
  traderId: '',
  sellNm: '',
  buyerPriceStart: '',
  buyerPriceEnd: '',
})

type Line = TotalLine<PayAmountSummary>
const line = (name: string, yuan: Line['yuan'], wan?: Line['wan']): Line => ({
  label: (unit) => `${name}金额总计(${unit}):`,
  yuan,
  wan,
})

const receivable = line('应收款', 'shouldPayAmt', 'shouldTenThousandAmt')
const received = line('已收款', 'alreadyPayAmt', 'alreadyTenThousandAmt')
const unconfirmed = line('待确认', 'confirmAmt', 'confirmThousandAmt')
const outstanding = line('待收款', 'notReceivedAmt', 'notReceivedThousandAmt')

/** By tab, what a row's time means and which sums stand above the rows. */
export const tabFacts: Record<string, { timeLabel: string; totals: Line[] }> = {
  U: { timeLabel: '更新时间', totals: [receivable, outstanding] },
  P: { timeLabel: '最新申请时间', totals: [receivable, received, unconfirmed, outstanding] },
  S: { timeLabel: '完成时间', totals: [{ ...received, wan: undefined }] },
  N: { timeLabel: '取消时间', totals: [] },
}
