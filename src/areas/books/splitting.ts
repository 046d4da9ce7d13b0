/*
 * Splits a journal entry into parts. What the parts leave over becomes a part of its own, so the
 * list to edit or send covers the whole amount. After sending, the stored entry can be compared
 * with the sent one by the facts of their parts. The template describes the form for a single
 * part.
 */
import type { BookJrnEntry } from '@/api/books/journal'
import { catalogues, directions } from '@/codes/books'
import { yesOrNo } from '@/codes/stock'
import type { FormTemplateField } from '@/utils/formTemplate'
import { subtractAmounts, sumAmounts, toCents } from '@/utils/money'

/** None where the parts exceed the whole, which is the back end's to refuse. */
export const remainderOf = ({ feeAmt, subJrnList }: BookJrnEntry) =>
  Math.max(0, Number(subtractAmounts(feeAmt, sumAmounts((subJrnList ?? []).map((part) => part.feeAmt)))))

/** What is not split yet, as a part of its own. */
export function remainderRow(parent: BookJrnEntry): BookJrnEntry | undefined {
  // The parts are taken off, so the remainder does not carry the list that it belongs to; the
  // other fields come from the parent.
  const { subJrnList: _parts, ...fields } = parent
  const feeAmt = remainderOf(parent)
  // Of 100 with parts of 30 and 50, a row of 20 is left. With parts of 60 and 40 nothing is left,
  // and there is no row.
  return toCents(feeAmt) > 0 ? { ...fields, feeAmt } : undefined
}

/**
 * An entry without parts gives one row with its whole amount. `catalogId` is filled from
 * `catalogTyp` because the template's fields read the category under that name.
 */
export const subFlowListOf = (parent: BookJrnEntry): BookJrnEntry[] =>
  [...(parent.subJrnList ?? []), remainderRow(parent)].flatMap((row) =>
    row ? { ...row, catalogId: row.catalogTyp } : [],
  )

/**
 * Amounts are compared in cents, so 10 and 10.00 are the same. Sorting takes the order out of it,
 * while two equal parts still count as two. A missing `feeId` or car joins as an empty text,
 * whether null or undefined.
 */
const factsOf = (parts: BookJrnEntry[]) =>
  parts
    .map(({ feeAmt, feeId, carOrderNo }) => [toCents(feeAmt), feeId, carOrderNo].join())
    .sort()
    .join()

/** The stored entry has the parts that were `sent`, in whatever order. */
export const isSplitInto = (now: BookJrnEntry, sent: BookJrnEntry) =>
  factsOf(now.subJrnList ?? []) === factsOf(subFlowListOf(sent))

/** The back end wants a number, but a long id would be rounded into another entry's. */
export const pidOf = (id: string) => (/^\d+$/.test(id) && String(Number(id)) === id ? Number(id) : id)

const required = (errorMsg: string) => ({ required: true, errorMsg })
/**
 * Ties a field to the category: the car and its VIN belong to car fees.
 */
const ofCars = { showBy: 'catalogId', showAtValue: 'CAR_FEE' } as const

/**
 * The fee items are requested by direction and category, so a new category clears `feeId`, which
 * came from the former list.
 */
export const subJrnTemplate: FormTemplateField<BookJrnEntry>[] = [
  {
    type: 'select',
    name: 'feeTyp',
    label: '收/支',
    options: directions.options,
    disabled: true,
    ...required('请选择收/支'),
  },
  {
    type: 'select',
    name: 'catalogId',
    label: '费用类型',
    options: catalogues.options,
    clearValueKey: ['feeId'],
    ...required('请选择费用类型'),
  },
  {
    type: 'select',
    name: 'feeId',
    label: '费用项',
    isRequestData: true,
    requestInfo: {
      requestUrl: '/order/feeManage/feeDownList',
      method: 'post',
      params: [
        { name: 'feeTyp', valueKey: 'feeTyp', required: true },
        { name: 'catalogTyp', valueKey: 'catalogId', required: true },
        { name: 'qryFeeStsFlg', valueKey: 'qryFeeStsFlg', defaultValue: 'N' },
        { name: 'qrySystemFlg', defaultValue: 'Y' },
      ],
    },
    valueKey: { label: 'feeNm', value: 'id' },
    ...required('请选择费用项'),
  },
  {
    type: 'to-page',
    name: 'carBrand',
    label: '关联车辆',
    url: '/pages/accountMent/carSelect',
    showValueKey: 'carBrand',
    placeholder: '请选择',
    ...ofCars,
    ...required('请输入关联车辆'),
  },
  { type: 'text', name: 'vinNo', label: 'VIN码', disabled: true, ...ofCars, ...required('请输入VIN码') },
  { type: 'text', name: 'feeAmt', label: '金额(元)', inputType: 'money', ...required('请输入金额') },
  { type: 'select', name: 'notInProfit', label: '不计入利润', options: yesOrNo.options },
  { type: 'time-picker', name: 'dealTime', label: '费用发生时间', disabled: true, ...required('请选择费用发生时间') },
  { type: 'text', name: 'remarks', label: '备注', multiline: true },
]
