import type { BookJrnEntry } from '@/api/books/journal'
import { hasRelatedEntry } from '@/codes/books'
import type { FormTemplateField } from '@/utils/formTemplate'
import { dateTime } from '@/utils/time'

/** What decides how the form looks. */
export interface Situation {
  entry: BookJrnEntry
  editing: boolean
  /** A system's entry, or a part of a split one. */
  readOnly: boolean
  /** It was opened from the entry that it relates to. */
  related: boolean
  namesAccount: boolean
  hasBodies: boolean
  initiator: string
}

export type ChoiceField = 'feeTyp' | 'catalogId' | 'feeId' | 'notInProfit' | 'payModId' | 'feeAttribute' | 'accId'
export type LinkField = 'carBrand' | 'applyId' | 'relatedNo'
type TypedField = 'bizVinNo' | 'feeAmt' | 'correlateAcctNo' | 'correlateName' | 'sellerNm' | 'sellDt' | 'remarks'

export type EntryRow = {
  label: string
  placeholder?: string
  shown?(now: Situation): unknown
  locked?(now: Situation): boolean
  /** The message while it is shown and empty. */
  checked?: string
  /** What it reads, where that is not its value or one of its options. */
  text?(now: Situation): string | null | undefined
} & (
  | { as: 'choice'; of: ChoiceField }
  | { as: 'link'; of: LinkField }
  | { as: 'text' | 'textarea' | 'amount' | 'time'; of: TypedField | 'dealTime' }
)

const always = () => true
const whenEditing = (now: Situation) => now.editing
const whenReadOnly = (now: Situation) => now.readOnly

export const entryRows: EntryRow[] = [
  { label: '收/支', of: 'feeTyp', as: 'choice', locked: whenEditing, checked: '请选择收入或支出' },
  { label: '费用类型', of: 'catalogId', as: 'choice', locked: whenEditing, checked: '请选择费用类型' },
  {
    label: '费用项目',
    of: 'feeId',
    as: 'choice',
    locked: (now) => now.editing || now.readOnly,
    checked: '请选择费用项目',
    text: ({ entry }) => entry.feeNm,
  },
  {
    label: '关联车辆',
    of: 'carBrand',
    as: 'link',
    shown: ({ entry }) => entry.catalogId === 'CAR_FEE',
    locked: whenEditing,
    text: ({ entry }) => entry.carBrand,
  },
  { label: 'VIN码', of: 'bizVinNo', as: 'text', shown: whenReadOnly, locked: always },
  { label: '金额', of: 'feeAmt', as: 'amount', placeholder: '请输入金额', locked: whenReadOnly, checked: '请输入金额' },
  {
    label: '不计入利润',
    of: 'notInProfit',
    as: 'choice',
    locked: whenReadOnly,
    text: ({ entry }) => (entry.notInProfit === 'Y' ? '是' : '否'),
  },
  { label: '对方账户', of: 'correlateAcctNo', as: 'text', locked: whenReadOnly },
  { label: '对方账户名称', of: 'correlateName', as: 'text', locked: whenReadOnly },
  { label: '费用发起人', of: 'applyId', as: 'link', locked: whenReadOnly, text: (now) => now.initiator },
  { label: '销售员', of: 'sellerNm', as: 'text', shown: ({ entry }) => entry.sellerNm, locked: always },
  {
    label: '出售日期',
    of: 'sellDt',
    as: 'text',
    shown: ({ entry }) => entry.sellDt,
    locked: always,
  },
  { label: '费用发生时间', of: 'dealTime', as: 'time', locked: whenReadOnly, checked: '请选择费用发生时间' },
  {
    label: '付款/收款方式',
    of: 'payModId',
    as: 'choice',
    locked: whenReadOnly,
    checked: '请选择收付款方式',
    text: ({ entry }) => entry.payMod,
  },
  {
    label: '费用归属',
    of: 'feeAttribute',
    as: 'choice',
    shown: (now) => now.hasBodies,
    locked: whenReadOnly,
    checked: '请选择费用归属',
  },
  {
    label: '账户名称',
    of: 'accId',
    as: 'choice',
    placeholder: '请选择账户名称',
    shown: (now) => now.namesAccount,
    locked: whenReadOnly,
    checked: '请选择账户名称',
  },
  {
    label: '关联流水',
    of: 'relatedNo',
    as: 'link',
    shown: ({ entry, related }) => hasRelatedEntry(entry.feeCode) && !related,
    text: () => '点击查看',
  },
  { label: '备注', of: 'remarks', as: 'textarea', locked: whenReadOnly },
]

export const voucherTemplate: FormTemplateField<BookJrnEntry>[] = [
  { type: 'file', label: '凭证', fileType: 'fee01', max: 10, sourceType: 'camera,album' },
]

export const newEntry = ({ carOrderNo, carBrand }: Pick<BookJrnEntry, 'carOrderNo' | 'carBrand'>): BookJrnEntry => ({
  remarks: '',
  payModId: '',
  dealTime: dateTime(),
  feeAmt: '',
  carBrand: '',
  carOrderNo: '',
  feeId: '',
  catalogId: '',
  feeTyp: '',
  feeAttribute: '',
  accId: '',
  applyId: '',
  notInProfit: '',
  ...(carOrderNo && carBrand && { carOrderNo, carBrand }),
})
