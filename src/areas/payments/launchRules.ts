/*
 * Supplies the rules by which the shared payment form launches a payment for an order, and the
 * sheet of order details shown with it. The chosen payee shapes the modes on offer, while the
 * order's totals set the starting amount. For the guard against paying twice, the rules describe
 * how an order's earlier part payments are listed, compared and worded.
 */
import type { PayeeChoice } from '@/api/audit/payees'
import type { PaySubOrder } from '@/api/payments/orders'
import type { Payable } from '@/api/payments/paying'
import { purcPriceRisk } from '@/codes/audit'
import type { Option } from '@/codes/codeTable'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, mainPaySts, PAY_PROOF, payModeClass } from '@/codes/payments'
import type { Sections } from '@/components/car-record-sheet/rows'
import { makeOnce } from '@/composables/once'
import { AMOUNT } from '@/utils/amountEntry'
import { money, subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { BANK_OPTION, HAND_OPTION } from './payModes'
import type { PayRules } from './payRules'

/**
 * Only the amount in progress shown by the once rules depends on this; a child without a status is
 * not counted.
 */
const isUnderWay = ({ paySts = '' }: PaySubOrder) => ['OU', 'D', 'OC', 'OP'].includes(paySts)

export const isPaidByHand = (payee?: PayeeChoice) => payee?.recAcctInfoType === 'SIMPLE' || payee?.recAcctType === '00'

/** The company's modes as they stand for this payee. */
function modesFor(configured: Option[], payee?: PayeeChoice) {
  // Until a payee is chosen the configured modes stand unchanged. Afterwards a copy is extended,
  // because push on the original would carry one payee's modes over to the next.
  if (!payee) return configured
  const modes = [...configured]
  // A mode already configured is not added again, so it keeps its own wording and place.
  const add = (mode: Option) => modes.some(({ value }) => value === mode.value) || modes.push(mode)
  if (isPaidByHand(payee)) add(HAND_OPTION)
  // Filtering is needed as well as returning early, since the company's own list may already
  // contain the bank mode.
  if (payee.recAcctInfoType === 'SIMPLE' && !payee.acctNo) return modes.filter(({ value }) => value !== BY_BANK)
  add(BANK_OPTION)
  return modes
}

/**
 * The payee is looked up whenever the modes are asked for, so they follow the form's current
 * choice.
 */
export const launchRules = (payeeOf: (form: Payable) => PayeeChoice | undefined): PayRules => ({
  isOpen: ({ paySts }) => paySts !== 'S' && paySts !== 'N',
  start(order) {
    // Presets what is still owed: 1000 in total with 400 paid gives 600. A settled or overpaid
    // order starts with an empty amount, which the required check then rejects.
    const rest = subtractAmounts(order.totalPayAmount, order.paidAmount)
    return {
      payMode: order.purcTyp === '03' ? '' : order.payMode,
      payAmount: toCents(rest) > 0 ? rest : '',
      // Not those of an earlier payment.
      paymentTime: '',
      recId: undefined,
    }
  },
  // A missing payOpenElecFlag forces manual payment just as a false one does.
  forcesManual: (order) => order.recAcctType === '04' || !order.payOpenElecFlag,
  offer: (modes, form) => modesFor(modes, payeeOf(form)),
  // The accId row also stands while no mode is chosen, as at the start of an order with purcTyp
  // '03', whose mode is blanked.
  rows: ({ payMode }) => ({
    paymentType: true,
    accId: payMode === BY_HAND || payMode === BY_E_ACCOUNT || !payMode,
    payNm: payMode === BY_E_ACCOUNT,
  }),
  presets: ['account', 'method'],
  listedId: 'offlinePayforType',
  checks: {
    recId: { required: '请选择收款人' },
    payAmount: { required: '请输入付款金额', pattern: AMOUNT },
    paymentType: { required: '请选择款项类型' },
  },
  entries: ['payAmount', 'recId', 'receBankAcctNo', 'receBankAcctNm'],
  proofType: PAY_PROOF,
  asksBlacklist: true,
  verifies: () => true,
  once: ({ send, done }) =>
    makeOnce({
      pays: true,
      // The default keeps these texts computable before an order is there.
      seen: (order: Payable = {}) => ({
        付款状态: mainPaySts.text(order.paySts),
        总付款金额: money(order.totalPayAmount),
        已付款金额: money(order.paidAmount),
        处理中的付款: money(sumAmounts((order.children ?? []).filter(isUnderWay).map((child) => child.payAmount))),
      }),
      rows: (order: Payable) => order.children,
      id: (child) => child.ordNo,
      // Compares in cents, so the notation of the amount doesn't matter. Mode and payee are not
      // compared: two payments of 600 are alike even if one goes by bank.
      like: (child, sent: Payable) => toCents(child.payAmount) === toCents(sent.payAmount),
      tell: (child) => [money(child.payAmount), payModeClass.text(child.payMode), child.ordNo],
      send,
      // The first value is dropped on purpose of the signature: done gets undefined there and the
      // sent payment second.
      done: (_, sent) => done(undefined, sent),
    }),
})

const risk = { as: purcPriceRisk, empty: '请选择' }

/**
 * The two risk rows exclude each other by jrnType, '00' for the purchase and '01' for the sale;
 * with another value neither is shown.
 */
export const launchInfo: Sections<Payable> = [
  {
    title: '付款信息',
    rows: [
      { label: '交易方', of: 'traderName', show: (order) => order.traderName },
      { label: '经纪方', of: 'brokerName', show: (order) => order.ownerAccProperty === 'PRIVATE' },
      { label: 'VIN码', of: 'vinNo', as: 'vin' },
      { label: '采购风险价', of: 'purcPriceRisk', ...risk, show: (order) => order.jrnType === '00' },
      { label: '售车风险价', of: 'sellPriceRisk', ...risk, show: (order) => order.jrnType === '01' },
      { label: '总付款金额', of: 'totalPayAmount', as: 'amount', empty: '' },
      { label: '已付款金额', of: 'paidAmount', as: 'amount', empty: '' },
      { slot: 'payee' },
      { label: '收款银行卡号', of: 'receBankAcctNo' },
      { label: '银行卡开户行', of: 'receBankAcctNm' },
      { label: '申请时间', of: 'createDate' },
    ],
  },
]
