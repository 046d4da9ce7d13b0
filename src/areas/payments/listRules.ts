/*
 * Supplies fixed data for the payment lists: blank search conditions, the tabs with their codes,
 * and the totals lines looked up by status. The blank conditions come from functions, so every
 * call yields a fresh object and a reset can't carry over changes made to an earlier one.
 */
import type { PayAmountSummary } from '@/api/lookups'
import type { PayListQuery } from '@/api/payments/orders'
import type { TotalLine } from '@/components/car-list-totals/lines'

export const emptyPayQuery = (): PayListQuery => ({
  jrnType: '',
  batchPay: '',
  settleType: '',
  createBy: '',
  payRefundStsList: [],
  feeType: '',
  receNm: '',
  latestUpdateDateStart: '',
  latestUpdateDateEnd: '',
  traderId: '',
  startPaymentTime: '',
  endPaymentTime: '',
})

/** What the drawer of the batch list holds. */
export const emptyBatchFilter = () => ({
  ordNo: '',
  payNm: '',
  startHandlerTime: '',
  endHandlerTime: '',
  settleType: '',
})

export const PURCHASES = '01'
export const FEES = '02'

/** `badge` names the tab's todo count. */
export const payTabs = [
  { code: PURCHASES, name: '购车付款', badge: 'platToCarPay' },
  { code: FEES, name: '费用付款', badge: 'platToOtherPay' },
  { code: '03', name: '集采付款', badge: 'platToCtrlPay' },
]

/**
 * Status U gets the owed and the unpaid line, P also the paid one between them. Any other status
 * finds undefined, so a caller has to allow for no lines.
 */
type Line = TotalLine<PayAmountSummary>
const owed: Line = { label: '应付款总计:', wan: 'shouldTenThousandAmt', yuan: 'shouldPayAmt' }
const paid: Line = { label: '已付款总计:', wan: 'alreadyTenThousandAmt', yuan: 'alreadyPayAmt' }
const unpaid: Line = { label: '未付款总计:', wan: 'notReceivedThousandAmt', yuan: 'notReceivedAmt' }

/** By status, the sums above the rows. */
export const totalLines: Partial<Record<string, Line[]>> = { U: [owed, unpaid], P: [owed, paid, unpaid] }
