/*
 * Lays out a fee claim and its items for reading, as sections of rows that hold no data
 * themselves: each row names a field or computes its value from the record it is given. The
 * applicant's and the approver's views share `facts` and `lastRefusal`, so a change to either
 * shows in both. `show` leaves out a row or section whose value is empty, and `to` gives the page
 * that a row leads to.
 */
import type { ExpFeeItem, FeeApply } from '@/api/fees/records'
import { feePaymentKind, groupSubTypeClass, settleTypeClass, VOUCHER } from '@/codes/fees'
import type { Row, Section, Sections } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/route'
import { PAYEE_DETAIL } from './payeeInfo'

/** The news that a claim is being filed anew, so that its list must load whole. */
export const CLAIM_REFILED = 'claimRefiled'

/**
 * Leads to the claim that was refused before, not to the present one: `claimAgain` puts the former
 * claim's `taskBatchNo` into `lastBatchNo`.
 */
const lastRefusal: Row<FeeApply> = {
  label: '上次拒绝原因',
  of: 'lastRefuseReason',
  show: (claim) => claim.lastRefuseReason,
  to: (claim) => route('pages/procurementPayment/payCheck/detail', { batchNo: claim.lastBatchNo }),
}

/**
 * The fee type is told by one code only: all but "CAR_EXPENSES", a missing type included, reads as
 * 日常费用.
 */
const facts: Section<FeeApply> = {
  title: '费用信息',
  rows: [
    { label: '申请编号', of: 'taskBatchNo', copy: true },
    { label: '结算类型', of: 'settleType', as: settleTypeClass },
    { label: '费用归属方', of: 'traderName' },
    { label: '费用类型', of: (claim) => (claim.feeTyp === 'CAR_EXPENSES' ? '车辆费用' : '日常费用') },
    { label: '费用金额', of: 'feeAmount', as: 'amount' },
    { label: '申请人', of: 'applyName' },
    { label: '归属部门', of: 'deptName' },
    { label: '申请时间', of: 'createTime' },
    { slot: 'states' },
  ],
}

export const applicantsView: Sections<FeeApply> = [
  {
    title: '拒绝原因',
    // Either reason is enough for the section, as each row then checks its own; with neither, no
    // bare title is left.
    show: (claim) => claim.refuseReason || claim.lastRefuseReason,
    rows: [{ label: '本次拒绝原因', of: 'refuseReason', show: (claim) => claim.refuseReason }, lastRefusal],
  },
  facts,
]

/**
 * Unlike the applicant's view, this one leaves out the present `refuseReason` and shows just the
 * earlier one.
 */
export const approversView: Sections<FeeApply> = [
  { title: '拒绝原因', show: (claim) => claim.lastRefuseReason, rows: [lastRefusal] },
  facts,
]

/** The supplementary agreement that a claim or a payment came of. */
export const agreementSection: Section<Pick<FeeApply, 'replContractId' | 'replContractName' | 'replContractPath'>> = {
  title: '关联补充协议',
  show: (record) => record.replContractId,
  rows: [
    {
      label: (record) => record.replContractName,
      to: (record) => route('pages/agreement/index', { url: record.replContractPath }),
    },
  ],
}

/** What follows the fee items. */
export const claimPapers: Sections<FeeApply> = [
  { title: '收款人信息', rows: [{ label: '收款人信息', to: (claim) => [PAYEE_DETAIL, claim] }] },
  {
    title: '申请凭据及备注',
    rows: [
      { label: '费用申请凭据', of: 'applyFileRespVos', fileType: VOUCHER, as: 'files' },
      { label: '费用申请备注', of: 'applyRemarks' },
    ],
  },
  { title: '费用申请发票', rows: [{ slot: 'invoices' }] },
  agreementSection,
]

/**
 * The payment type hangs on the shown name of the group: 车辆整备 passes true to `feePaymentKind`, any
 * other name or none passes false. Renaming that group would therefore change this row.
 */
export const feeItemInfo: Sections<ExpFeeItem> = [
  {
    title: '费用信息',
    rows: [
      { label: '整备单位', of: 'showMtCompNm', show: (item) => item.showMtCompNm },
      { label: '整备类型', of: 'groupSubType', as: groupSubTypeClass, show: (item) => item.groupSubType },
      { label: '费用项分组', of: 'showExpenseGroupName' },
      { label: '费用项名称', of: 'feeName' },
      { label: '费用项金额(元)', of: 'feeAmount', as: 'amount' },
      { label: '付款类型', of: (item) => feePaymentKind(item.showExpenseGroupName === '车辆整备') },
      { label: '开始时间', of: 'payApplyBeginTime', show: (item) => item.payApplyBeginTime },
      { label: '结束时间', of: 'payApplyEndTime', show: (item) => item.payApplyEndTime },
      { label: '费用项备注', of: 'payApplyRemarks' },
      { label: '费用项凭据', of: 'qeltFileRespVos', fileType: VOUCHER, as: 'files' },
    ],
  },
  { title: '费用项发票', rows: [{ slot: 'invoices' }] },
]
