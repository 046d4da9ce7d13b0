/*
 * Lays out one payment order and, separately, the fee items it pays. Most rows of an order appear
 * only while their field has a value, and its status decides which processing section follows. The
 * receipt row is different: it holds no stored value but calls `receiptOf`, which asks for the
 * proof and turns its address into a route.
 */
import type { PaidFeeItem } from '@/api/fees/claims'
import { downloadProof, type PaySubOrder } from '@/api/payments/orders'
import { feePaymentKind, feePayStsClass, VOUCHER } from '@/codes/fees'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, PAY_PROOF } from '@/codes/payments'
import { eachSection, when, type Sections } from '@/components/car-record-sheet/rows'
import { Reported } from '@/platform/messages'
import { route } from '@/platform/route'

/** A row that shows only while its field has a value. */
const filled = <Key extends keyof PaySubOrder>(of: Key) => ({ of, show: (payment: PaySubOrder) => payment[of] })

async function receiptOf({ ordNo, payMode }: PaySubOrder) {
  // The receipt row shows only for `BY_E_ACCOUNT` and `BY_BANK`, so '07' stands for the bank case
  // here. Showing the row for a further pay mode would send '07' for that one too.
  const url = (await downloadProof({ ordNo, payType: payMode === BY_E_ACCOUNT ? '03' : '07' }))?.fileUrl
  // No answer and an answer without an address end alike, so a route is never built around an
  // undefined `url`.
  if (!url) throw new Reported()
  return route('pages/agreement/index', { url })
}

/**
 * The two rows labelled 交易主体 read different fields, and both appear if both are filled. The amount
 * is tested as a number because the text '0.00' is truthy while `Number('0.00')` is 0, which hides
 * the row. The two processing sections share a title but test `paySts` for different codes, so at
 * most one of them appears.
 */
export const paymentInfo: Sections<PaySubOrder> = [
  {
    title: '付款信息',
    rows: [
      { label: '付款状态', ...filled('paySts'), as: feePayStsClass },
      { label: '交易主体', ...filled('tradeBodyName') },
      { label: '交易主体', ...filled('feeAttributeName') },
      { label: '交易人', ...filled('tradePersonName') },
      { label: 'VIN码', ...filled('vinNo'), as: 'vin', copy: true },
      { label: '具体费用项', of: 'dictLabel', show: ({ jrnType, dictLabel }) => jrnType === '04' && dictLabel },
      { label: '付款金额', of: 'payAmount', as: 'amount', show: ({ payAmount }) => Number(payAmount) },
      { label: '付款申请人', ...filled('createBy') },
      { label: '付款申请备注', ...filled('payApplyRemarks') },
      { label: '收款人姓名', ...filled('receNm'), copy: true },
      { label: '收款银行卡号', ...filled('receBankAcctNo'), copy: true },
      { label: '银行卡开户行', ...filled('receBankAcctNm') },
      { label: '申请时间', ...filled('createDate'), as: 'time' },
    ],
  },
  { title: '付款处理', show: ({ paySts }) => paySts === 'PR', rows: [{ label: '拒绝原因', of: 'remarks' }] },
  {
    title: '付款处理',
    // The pay mode decides what follows the remark: proof files and time for a payment made by
    // hand, a receipt link for an e-account or bank payment. Any other mode leaves the remark
    // alone.
    show: ({ paySts }) => paySts === 'OS',
    rows: [
      { label: '处理备注', of: 'handleRemark' },
      when(
        ({ payMode }) => payMode === BY_HAND,
        [
          { label: '付款凭证', of: 'qeltFileDtoList', fileType: PAY_PROOF, as: 'files' },
          { label: '付款时间', of: 'paymentTime', as: 'time' },
        ],
      ),
      { label: '电子回单', to: receiptOf, show: ({ payMode }) => payMode === BY_E_ACCOUNT || payMode === BY_BANK },
    ],
  },
]

/** The fee items that one payment pays. */
export const paidItemsInfo = (jrnType?: string): Sections<PaidFeeItem[]> => [
  eachSection(
    (items: PaidFeeItem[]) => items,
    (number) => ({
      title: `费用信息${number}`,
      rows: [
        { label: 'VIN码', of: 'vinNo', as: 'vin', show: (item) => item.vinNo },
        { label: '费用项名称', of: 'feeName' },
        { label: '费用项金额', of: 'feeAmount', as: 'amount' },
        { label: '付款类型', of: () => feePaymentKind(jrnType === '05') },
        { label: '付款依据', of: 'qeltFileRespVos', fileType: VOUCHER, as: 'files' },
        { label: '付款申请备注', of: 'payApplyRemarks' },
      ],
    }),
  ),
]
