import type { SellReceItem } from '@/api/receipts'
import type { CodeTable } from '@/codes/codeTable'
import { E_ACCOUNT, OFFLINE } from '@/codes/collections'
import { receiptFormSts, receMode, VOUCHERS } from '@/codes/receipts'
import type { Rules } from '@/composables/useChecks'
import { refuse } from '@/platform/messages'
import { AMOUNT } from '@/utils/amountEntry'
import { pathsText } from '@/utils/files/attachments'

interface Situation {
  receipt: SellReceItem
  isNew: boolean
  /** The company wants the receiving account named. */
  namesAccount: boolean
}
type Condition = (now: Situation) => boolean

type ReceiptRow = { label: string; shown?: Condition; editable?: Condition } & (
  | { as?: 'text' | 'textarea'; of: 'ordNo' | 'payBankAcctNo' | 'payNm' | 'payNo' | 'remarks' }
  | { as: 'code'; of: 'paySts' | 'receMode'; codes: CodeTable }
  | { as: 'amount'; of: 'receAmount' | 'refundAmount' }
  | { as: 'choice'; of: 'offlinePayType' | 'payType' }
  | { as: 'account'; of: 'accId' }
  | { as: 'time'; of: 'paymentTime' }
  | { as: 'vouchers' | 'document'; of: 'proof' }
)

const isNew: Condition = (now) => now.isNew
const exists: Condition = (now) => !now.isNew
const manual: Condition = ({ receipt }) => receipt.receMode === OFFLINE
const notArrived: Condition = ({ receipt }) => receipt.paySts !== 'S'
export const undecided: Condition = (now) => now.isNew || now.receipt.paySts === 'W'

const receiptRows: ReceiptRow[] = [
  { label: '收款编号', of: 'ordNo', shown: exists },
  { label: '状态', of: 'paySts', as: 'code', codes: receiptFormSts, shown: exists },
  { label: '收款金额', of: 'receAmount', as: 'amount', editable: isNew },
  { label: '收款方式', of: 'receMode', as: 'code', codes: receMode },
  { label: '对方账户', of: 'payBankAcctNo', shown: exists },
  { label: '对方账户名称', of: 'payNm', shown: exists },
  { label: '人工收款方式', of: 'offlinePayType', as: 'choice', shown: manual, editable: undecided },
  { label: '款项类型', of: 'payType', as: 'choice', shown: manual, editable: notArrived },
  { label: '账户名称', of: 'accId', as: 'account', shown: (now) => now.namesAccount, editable: notArrived },
  { label: '到账时间', of: 'paymentTime', as: 'time', editable: notArrived },
  { label: '交易流水号', of: 'payNo', as: 'text', editable: isNew },
  { label: '付款凭证', of: 'proof', as: 'vouchers', shown: manual, editable: undecided },
  { label: '付款凭证', of: 'proof', as: 'document', shown: ({ receipt }) => receipt.receMode === E_ACCOUNT },
  { label: '备注信息', of: 'remarks', as: 'textarea', editable: undecided },
  { label: '退款金额', of: 'refundAmount', as: 'amount', shown: exists },
]

export const rowsFor = (now: Situation) =>
  receiptRows.filter((row) => row.shown?.(now) ?? true).map((row) => ({ ...row, locked: !row.editable?.(now) }))

/** Each holds only while its row is shown. */
export const receiptRules: Rules<SellReceItem> = {
  receAmount: { required: '请输入收款金额', pattern: AMOUNT },
  offlinePayType: { required: '请选择人工收款方式' },
  payType: { required: '请选择款项类型' },
  accId: { required: '请选择账户名称' },
  paymentTime: { required: '请选择到账时间' },
}

export const canBeDeleted = ({ ordNo, paySts, receMode: mode }: SellReceItem) =>
  !!ordNo && (paySts === 'W' || paySts === 'S' || mode === OFFLINE)

/** Stops a second decision on a receipt that is known to have had one. */
export function checkWaiting(receipt?: SellReceItem | null) {
  if (receipt?.paySts && receipt.paySts !== 'W') refuse('该笔收款已处理')
}

const proofOf = (receipt: SellReceItem) => pathsText(receipt.qeltFileDtoList, VOUCHERS)

export function additionOf(receipt: SellReceItem): SellReceItem {
  const filled = Object.entries(receipt).filter(([field, value]) => field !== 'qeltFileDtoList' && value !== '')
  return { ...Object.fromEntries(filled), proof: proofOf(receipt) }
}

export function confirmationOf(receipt: SellReceItem): SellReceItem {
  const { remarks, offlinePayType, paymentTime, payType, accId } = receipt
  return { remarks, proof: proofOf(receipt), offlinePayType, paymentTime, payType, accId }
}
