import type { Payable, PayLink } from '@/api/payments/paying'
import type { Option } from '@/codes/codeTable'
import { isDaily } from '@/codes/fees'
import {
  batchProcessSts,
  BY_BANK,
  BY_E_ACCOUNT,
  BY_HAND,
  comesFromClaim,
  isFeePayment,
  PAY_PROOF,
} from '@/codes/payments'
import { changeOnce, type Once } from '@/composables/once'
import type { Rules } from '@/composables/useChecks'
import { money } from '@/utils/money'

/** The rows in which the paying screens differ. */
interface PayRows {
  /** 款项类型. */
  paymentType?: boolean
  /** 账户名称, in a company that names its accounts. */
  accId?: boolean
  /** 付款方. */
  payId?: boolean
  /** 付款账户 of an e-account, to read. */
  payNm?: boolean
  /** The payee's bank, city and branch, where the order came without a branch number. */
  payeeBank?: boolean
  /** 付款依据. */
  grounds?: boolean
}

interface Sending {
  send(sent: Payable): Promise<PayLink | null | undefined>
  /** Only a batch's e-account payment is answered with a link. */
  done(link: PayLink | null | undefined, sent: Payable): unknown
}

/** How a sub-order, a batch or a launched payment is paid. */
export interface PayRules {
  /** It waits to be paid. Any other order is only read. */
  isOpen(order: Payable): boolean
  /** Laid over an open order when it arrives. */
  start?(order: Payable): Payable
  /** Its payee is paid by hand, so it starts on that mode. */
  forcesManual?(order: Payable): boolean
  /** A forced mode can't be changed. */
  locksManual?: boolean
  fixedModes?(order: Payable): boolean
  /** The car order by which the modes are asked, where that is not the order's own. */
  carOrderNo?: string
  /** Makes the choice out of the modes of the order, whenever they or whatever it reads change. */
  offer?(modes: Option[], form: Payable): Option[]
  rows(form: Payable): PayRows
  /** Whose e-accounts may pay, where that is not the trading party. */
  eAccountOwner?(form: Payable): Payable['traderId']
  /** Chosen for the user: the only account, the first way to pay by hand. */
  presets?: ('account' | 'method')[]
  /** This choice is sent as the back end listed its id; the other goes as text. */
  listedId?: 'accId' | 'offlinePayforType'
  /** What it demands beside the mode and the account. All other stars are no more than that. */
  checks?: Rules<Payable>
  proofType: string
  /** The sub-orders whose fees may have been claimed before. */
  duplicatesAmong?(order: Payable): (string | undefined)[]
  /** Before an e-account pays: the payee against the blacklist, and the car order. */
  asksBlacklist?: boolean
  verifies(order: Payable): boolean
  /** What is entered here beside the usual. */
  entries?: (keyof Payable)[]
  /** Of a payment that makes a new sub-order. Any other changes its order, as `payOnce` says. */
  once?(sending: Sending): Once<Payable>
}

/** What a screen adds to the rules. */
export interface PayScreen {
  load(): Promise<Payable | null | undefined>
  /** Follows a success. */
  paid: Sending['done']
}

/** An e-account or a bank need not have paid when it is asked to, so an order that stands as it did proves nothing. */
export const payOnce = (sending: Sending): Once<Payable> =>
  changeOnce({
    ...sending,
    pays: true,
    name: (order) => order?.ordNo && `payment ${order.ordNo}`,
    seen: (order: Payable = {}) => ({
      付款状态: order.batchPayFlg === 'Y' ? '批量付款中' : batchProcessSts.text(order.paySts),
      付款金额: money(order.payAmount),
      收款人姓名: order.receNm,
      收款银行卡号: order.receBankAcctNo,
      开户行支行: order.receBankBranchNm,
    }),
    mine: (now, sent, before, succeeded) =>
      (succeeded || sent.payMode !== BY_HAND) && now.paySts === before?.paySts && 'unknown',
  })

export const subOrderRules: PayRules = {
  isOpen: ({ paySts, batchPayFlg }) => paySts === 'OU' && batchPayFlg !== 'Y',
  start: ({ purcTyp, payMode }) => (purcTyp === '03' && payMode !== BY_HAND ? { payMode: '' } : {}),
  forcesManual: ({ recAcctInfoType, recAcctType }) => recAcctInfoType === 'SIMPLE' || recAcctType === '00',
  fixedModes: isFeePayment,
  rows(form) {
    const byEAccount = form.payMode === BY_E_ACCOUNT
    return {
      paymentType: !isFeePayment(form),
      accId: byEAccount || form.payMode === BY_HAND || !form.payMode,
      payId: byEAccount && (isDaily(form.feeType) || isFeePayment(form)),
      payeeBank: form.payMode === BY_BANK,
      grounds: byEAccount && form.jrnType === '04',
    }
  },
  eAccountOwner: (form) => (isDaily(form.feeType) ? form.feeAttribute : form.traderId),
  presets: ['account'],
  checks: {
    paymentType: { required: '请选择款项类型' },
    payId: { required: '请选择付款方', requiredIf: (form) => isDaily(form.feeType) },
  },
  proofType: PAY_PROOF,
  duplicatesAmong: (order) => (comesFromClaim(order) ? [order.ordNo] : []),
  asksBlacklist: true,
  verifies: (order) => order.payMode !== BY_E_ACCOUNT || !isFeePayment(order),
}
