/*
 * Ties a sub-order's status to the parts and actions it gets, and describes the rows of its sheet.
 * `hasPart` and `allows` both read one table of statuses, and the sections use `hasPart` to show
 * or hide themselves. A few rows also need the paying form, passed in as `pay`, which turns the
 * ids of accounts and manual ways into names.
 */
import type { PaySubOrder } from '@/api/payments/orders'
import { paymentType, purcPriceRisk } from '@/codes/audit'
import { isDaily, PAYMENT_CODE, settleTypeClass } from '@/codes/fees'
import {
  BY_BANK,
  BY_E_ACCOUNT,
  BY_HAND,
  isFeePayment,
  PAY_PROOF,
  payModeClass,
  reviewResultsClass,
  wpqBankClass,
} from '@/codes/payments'
import { when, type Sections } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/route'
import type { Paying } from './usePayForm'

type Part = 'form' | 'handling' | 'review'
/**
 * A name added here has no effect until a status in the table below lists it, because `allows`
 * looks nowhere else.
 */
export type SubOrderAction = 'reject' | 'submit' | 'split' | 'check' | 'continue' | 'proof' | 'voucher'

/** By status, what stands under 付款信息 and what can be done. */
const statuses: Record<string, { parts: Part[]; actions: SubOrderAction[] }> = {
  OU: { parts: ['form'], actions: ['reject', 'submit', 'split'] },
  D: { parts: ['handling'], actions: ['check'] },
  OC: { parts: ['handling', 'review'], actions: ['continue'] },
  OS: { parts: ['handling', 'review'], actions: ['proof', 'voucher'] },
  R: { parts: ['handling', 'review'], actions: [] },
  PR: { parts: [], actions: ['voucher'] },
  OP: { parts: [], actions: [] },
  F: { parts: [], actions: [] },
  N: { parts: [], actions: [] },
}

/**
 * A missing or unlisted status finds no entry, and the undefined that results becomes false, so
 * such an order shows no part.
 */
export const hasPart = (order: PaySubOrder, part: Part) => !!statuses[order.paySts ?? '']?.parts.includes(part)
/**
 * An order being paid in a batch allows nothing, whatever its status: OU with the flag Y refuses
 * even `submit`. `hasPart` ignores that flag, so the same order still has its `form` part.
 */
export const allows = (order: PaySubOrder, action: SubOrderAction) =>
  order.batchPayFlg !== 'Y' && !!statuses[order.paySts ?? '']?.actions.includes(action)

/** For the clipboard, to be pasted where the transfer is made. */
export const transferText = (order: PaySubOrder) =>
  [
    `车型：${order.carBrand ?? ''}`,
    `车架号：${order.vinNo ?? ''}`,
    `交易方：${order.traderName ?? ''}`,
    `本次打款金额：${Number(order.payAmount) ? order.payAmount : ''}元`,
    `收款人：${order.receNm ?? ''}`,
    `卡号：${order.receBankAcctNo ?? ''}`,
    `开户行：${order.receBankAcctNm ?? ''}`,
  ].join('\r\n')

/**
 * Returns a predicate, so that a row can take the result directly as its `show`.
 */
const paidBy = (mode: string) => (order: PaySubOrder) => order.payMode === mode

/**
 * The rows read `pay` inside functions, when they are evaluated and not when this list is built,
 * so a name can still appear after its options have arrived. Reading the values beforehand would
 * freeze them. 付款账户 stands twice under 付款处理信息, once for the bank and once for the e-account; an
 * order has one mode, so the two never show together.
 */
export const subOrderInfo = (pay: Paying): Sections<PaySubOrder> => [
  {
    title: '付款信息',
    rows: [
      { label: '交易方', of: 'traderName', show: (order) => order.traderName },
      { label: '经纪方', of: 'brokerName', show: (order) => order.ownerAccProperty === 'PRIVATE' },
      { label: 'VIN码', of: 'vinNo', as: 'vin', show: (order) => order.vinNo },
      { slot: 'owner', show: (order) => isDaily(order.feeType) },
      { label: '采购风险价', of: 'purcPriceRisk', as: purcPriceRisk, show: (order) => order.jrnType === '00' },
      { label: '售车风险价', of: 'sellPriceRisk', as: purcPriceRisk, show: (order) => order.jrnType === '01' },
      when(
        (order) => order.bizScene === '01' && isFeePayment(order),
        [
          {
            label: '具体费用项',
            of: () => '查看费用项详情',
            // The link text is the same for every order; only these two parameters tell the target
            // page which order's fees are meant.
            to: ({ ordNo, jrnType }) => route('pages/feeApplyMent/feeDetail', { ordNo, jrnType }),
          },
          { label: '结算类型', of: 'settleType', as: settleTypeClass },
        ],
      ),
      { label: '付款金额', of: 'payAmount', as: 'amount', empty: '' },
      { label: '付款申请人', of: 'createBy' },
      { label: '付款申请备注', of: 'payApplyRemarks' },
      { label: '收款人姓名', of: 'receNm', copy: true },
      { label: '收款银行卡号', of: 'receBankAcctNo', copy: true },
      { label: '银行卡开户行', of: 'receBankAcctNm', copy: true },
      { label: '开户行支行', of: 'receBankBranchNm', copy: true, show: (order) => order.receBankBranchNm },
      { slot: 'copy' },
      { label: '收款码', of: 'qeltFileDtoList', fileType: PAYMENT_CODE, as: 'files' },
      { label: '申请凭证', of: 'payApplyQeltFileDtoList', fileType: '0101', as: 'files' },
      { label: '申请时间', of: 'createDate' },
    ],
  },
  {
    title: '付款处理信息',
    // Holds for D, OC, OS and R. An order in D has this section without the review that follows.
    show: (order) => hasPart(order, 'handling'),
    rows: [
      { label: '付款处理人', of: 'handlerNm' },
      { label: '处理备注', of: 'handleRemark' },
      { label: '付款方式', of: 'payMode', as: payModeClass },
      { label: '开户银行', of: 'wpqBankCode', as: wpqBankClass, show: paidBy(BY_BANK) },
      { label: '付款账户', of: 'payNm', show: paidBy(BY_BANK) },
      { label: '人工付款方式', of: (order) => pay.methods.text(order.offlinePayforType), show: paidBy(BY_HAND) },
      { label: '款项类型', of: 'paymentType', as: paymentType, show: (order) => !isFeePayment(order) },
      { label: '账户名称', of: (order) => pay.accounts.text(order.accId), show: () => pay.rows.accId },
      { label: '付款账户', of: 'payNm', show: paidBy(BY_E_ACCOUNT) },
      { label: '处理时间', of: 'handleDate' },
      { label: '付款时间', of: 'paymentTime', as: 'time', show: paidBy(BY_HAND) },
      { label: '付款凭证', of: 'qeltFileDtoList', fileType: PAY_PROOF, as: 'files', show: paidBy(BY_HAND) },
    ],
  },
  {
    title: '付款复核信息',
    // A payment by hand shows no review: an OS order paid that way keeps the section above and
    // loses this one. Only that mode is excluded, so an order without a mode still passes.
    show: (order) => hasPart(order, 'review') && order.payMode !== BY_HAND,
    rows: [
      { label: '复核处理人', of: 'updateBy' },
      { label: '复核结果', of: 'reviewResults', as: reviewResultsClass },
      { label: '复核时间', of: 'updateDate' },
      { label: '处理意见', of: 'remarks' },
    ],
  },
]
