/*
 * Describes how a payee's record is shown: a line for the kind of account, then one of three sets
 * of rows. `rowsFor` picks the set, and each set is wrapped in a condition that compares it with
 * that pick, so just one of them applies to a payee.
 */
import type { OrdRecipientInfo as Payee } from '@/api/audit/payees'
import { PAYMENT_CODE, recAcctInfoTypeClass } from '@/codes/fees'
import { PAID_TO, payeeTypes } from '@/codes/purchase'
import { when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import type { FileSlot } from '@/utils/files/attachments'
import { readList } from '@/utils/json'

/**
 * A code without a text is dropped before joining, so texts A and B give A-B while A alone leaves
 * no dangling dash.
 */
const kindOf = (payee: Payee) =>
  [payeeTypes.text(payee.sellerRecAcctType), recAcctInfoTypeClass.text(payee.recAcctInfoType)].filter(Boolean).join('-')

/**
 * Both parts or nothing: a province without its city gives ''.
 */
const placeOf = ({ settleAccountProvince: province, settleAccountCity: city }: Payee) =>
  province && city ? `${province}-${city}` : ''

// A record that came in a link may hold anything here.
const files = (payee: Payee) => readList<FileSlot>(payee.qeltFileDtoList).filter(Boolean)

const entered = { empty: '请输入' }
const chosen = { empty: '请选择' }
const required = { ...entered, starred: true }

/**
 * In the last row `empty` has to follow the spread, or the general prompt would replace the
 * special one.
 */
const identity: Row<Payee>[] = [
  { label: '收款人身份证人像面', of: files, fileType: 'pos', as: 'picture', starred: true },
  { label: '收款人身份证国徽面', of: files, fileType: 'opp', as: 'picture', starred: true },
  { label: '收款人姓名', of: 'sellerRecName', ...required },
  { label: '收款人身份证号', of: 'sellerRecIdCardNo', ...required },
  { label: '身份证有效期起始日', of: 'sellerRecIdCardStDate', ...required },
  { label: '身份证有效期到期日', of: 'sellerRecIdCardEdDate', ...required },
  { label: '收款银行卡号(一类卡)', of: 'sellerRecAcct', ...entered },
  { label: '银行卡开户行', of: 'sellerRecBank', ...entered },
  { label: '银行卡绑定手机号', of: 'sellerRecPhone', ...required, empty: '请输入银行卡绑定的手机号' },
]

const account: Row<Payee>[] = [
  { label: '收款人户名', of: 'sellerRecName', ...entered },
  { label: '收款银行卡号', of: 'sellerRecAcct', ...entered },
]

const simple: Row<Payee>[] = [
  ...account,
  { label: '银行卡开户行', of: 'sellerRecBank', ...entered },
  { label: '收款码图片', of: files, fileType: PAYMENT_CODE, as: 'files' },
]

const company: Row<Payee>[] = [
  ...account,
  { label: '开户银行', of: 'sellerRecBank', ...chosen },
  { label: '开户行城市', of: placeOf, ...chosen },
  { label: '开户银行支行', of: 'sellerRecBrBank', ...chosen },
]

/**
 * The company is tested first, so a company's payee marked SIMPLE still gets the company rows;
 * whatever is neither falls to `identity`. Return the arrays themselves, since the caller compares
 * by reference and a copy would match no set.
 */
function rowsFor(payee: Payee) {
  if (payee.sellerRecAcctType === PAID_TO.company) return company
  return payee.recAcctInfoType === 'SIMPLE' ? simple : identity
}

/** Who is paid for the car of an order. */
export const recipientInfo: Sections<Payee> = [
  {
    rows: [
      { label: '收款账户类型', of: kindOf, starred: true },
      ...[identity, simple, company].map((rows) => when((payee: Payee) => rowsFor(payee) === rows, rows)),
    ],
  },
]
