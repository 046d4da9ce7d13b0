/*
 * Describes two sheets for a batch payment: one section for each member fee, and the handling
 * details of the batch as a whole. Member rows depend on whether the fee is a daily one and mostly
 * hide when their field is blank. The handling rows depend on whether the batch was paid by hand.
 */
import type { BatchPayDetailRow, BatchPayOrder } from '@/api/payments/batches'
import { paymentType } from '@/codes/audit'
import { isDaily } from '@/codes/fees'
import { BATCH_PROOF, batchProcessSts, BY_BANK, BY_HAND } from '@/codes/payments'
import { eachSection, when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/route'
import { $auth } from '@/store/auth'
import { toCents } from '@/utils/money'
import { ofFees } from './batchRules'
import { proofLink } from './followUps'
import { modeText } from './payModes'
import type { Paying } from './usePayForm'

type Member = BatchPayDetailRow

/**
 * Daily fees carry their order number in payChannelNo, the others in carOrderNo. Both rows have
 * the same label, and isDaily makes sure that at most one of them appears; car and parties are
 * left out for daily fees.
 */
const memberRows: Row<Member>[] = [
  when(
    (row) => !isDaily(row.feeType),
    [
      { label: '订单编号', of: 'carOrderNo', copy: true, show: (row) => row.carOrderNo },
      { label: 'VIN码', of: 'vinNo', as: 'vin', copy: true, show: (row) => row.vinNo },
      { label: '交易方', of: 'traderName', show: (row) => row.traderName },
      { label: '经纪方', of: 'brokerName', show: (row) => row.brokerName },
    ],
  ),
  { label: '订单编号', of: 'payChannelNo', copy: true, show: (row) => isDaily(row.feeType) && row.payChannelNo },
  { label: '具体费用项', to: ({ ordNo }) => route('pages/feeApplyMent/feeDetail', { ordNo }) },
  { label: '付款金额', of: 'payAmount', as: 'amount', show: (row) => toCents(row.payAmount) },
  { label: '付款申请人', of: 'createBy', show: (row) => row.createBy },
  { label: '付款申请备注', of: 'payApplyRemarks', show: (row) => row.payApplyRemarks },
  { label: '申请时间', of: 'createTime', show: (row) => row.createTime },
  { label: '付款状态', of: 'subStatus', as: batchProcessSts, show: (row) => row.subStatus },
  {
    label: '查看凭证',
    // The receipt is asked for by payOrdNo, not by the ordNo that opens the fee's details. The
    // mode can be fixed because the condition below admits only bank payments.
    to: (row) => proofLink({ ordNo: row.payOrdNo, payMode: BY_BANK }),
    show: (row) => row.payMode === BY_BANK && row.subStatus === 'S' && $auth.hasPermi('payProof:download'),
  },
]

/**
 * The record of this sheet is the array of members itself, hence the reader that returns its
 * argument.
 */
export const membersInfo: Sections<Member[]> = [
  eachSection(
    (members: Member[]) => members,
    (number) => ({ title: `费用信息${number}`, rows: memberRows }),
  ),
]

/**
 * A batch without a payMode counts as not by hand, so it gets the account row and no proof or
 * time.
 */
const byHand = (batch: BatchPayOrder) => batch.payMode === BY_HAND

/**
 * A function rather than a constant, because the wording of the manual method comes from the
 * payment form in use.
 */
export const handlingInfo = (pay: Paying): Sections<BatchPayOrder> => [
  {
    title: '付款处理信息',
    rows: [
      { label: '处理备注', of: 'handleRemark' },
      { label: '付款方式', of: (batch) => modeText(batch.payMode, ofFees(batch)), starred: true },
      { label: '付款账户', of: 'payNm', starred: true, show: (batch) => !byHand(batch) },
      { label: '人工付款方式', of: (batch) => pay.methods.text(batch.offlinePayforType), starred: true, show: byHand },
      { label: '款项类型', of: 'paymentType', as: paymentType, starred: true },
      { label: '付款凭证', of: 'qeltFileDtoList', fileType: BATCH_PROOF, as: 'pictures', show: byHand },
      { label: '付款时间', of: 'paymentTime', as: 'time', show: byHand },
    ],
  },
]
