/*
 * Lays out the details of payees for display, either one payee or a numbered list of them. Both
 * layouts come from `payeeRows` and differ only in the identity card rows handed to it, because
 * pictures of listed payees may arrive under either of two keys.
 */
import type { PayeeFacts } from '@/api/fees/records'
import { PAYMENT_CODE, recAcctInfoTypeClass } from '@/codes/fees'
import { eachSection, type Row, type Sections } from '@/components/car-record-sheet/rows'
import { groupsOf } from '@/utils/files/attachments'

/** Its screen is given one payee, a claim, or a list of payees. */
export const PAYEE_DETAIL = '/pages/procurementPayment/components/carFeeHost/collPersonDetail'

const idCardSides = [
  { label: '收款人身份证人像面', fileType: 'pos' },
  { label: '收款人身份证国徽面', fileType: 'opp' },
]

const payeeRows = (idCard: Row<PayeeFacts>[]): Row<PayeeFacts>[] => [
  { label: '收款账户类型', of: 'recAcctInfoType', as: recAcctInfoTypeClass },
  ...idCard,
  { label: '收款人姓名', of: 'recName' },
  { label: '收款人身份证号', of: 'recIdCardNo' },
  { label: '身份证有效期起始日', of: 'recIdCardStDate' },
  { label: '身份证有效期到期日', of: 'recIdCardEdDate' },
  { label: '收款银行卡号', of: 'recCardNo' },
  { label: '银行卡开户行', of: 'recBnkNm' },
  { label: '银行卡绑定手机号', of: 'recPhone' },
  {
    label: '收款码照片',
    of: 'qeltFileRespVos',
    fileType: PAYMENT_CODE,
    as: 'files',
    // An empty array is truthy, so the row is left out only when the payee carries no list at all.
    show: (payee) => payee.qeltFileRespVos,
  },
]

export const payeeInfo: Sections<PayeeFacts> = [
  {
    title: '收款人信息',
    rows: payeeRows(idCardSides.map((side) => ({ ...side, of: 'qeltFileRespVos', as: 'files' }))),
  },
]

// Some answers carry the pictures of listed payees under the key that requests use.
const picturesOf = (payee: PayeeFacts) => ['qeltFileRespVos', 'qeltFileDtoList'].flatMap((key) => groupsOf(payee, key))

/**
 * Each side yields two rows with opposite conditions: the pictures, or the bare label when the
 * payee has no file groups. The test counts groups of every type, so a payee with only a `pos`
 * group still gets the picture row for both sides.
 */
const listedRows = payeeRows(
  idCardSides.flatMap((side): Row<PayeeFacts>[] => [
    { ...side, of: picturesOf, as: 'files', show: (payee) => picturesOf(payee).length },
    { label: side.label, show: (payee) => !picturesOf(payee).length },
  ]),
)

export const payeeListInfo: Sections<PayeeFacts[]> = [
  eachSection(
    (payees: PayeeFacts[]) => payees,
    (number) => ({ title: `收款人信息${number}`, rows: listedRows }),
  ),
]
