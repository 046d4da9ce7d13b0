/*
 * Describes the form for a quick collection as data: each entry gives a field's type, name, label
 * and the condition under which it shows. The payee and fee item fields are also exported singly.
 * The fee type steers the form, since the car and the fee item both depend on it through showBy.
 */
import { PAYEE_BODIES } from '@/api/collections/channels'
import type { NewCollection } from '@/api/collections/records'
import { catalogues } from '@/codes/books'
import type { FormTemplateField, TemplateField } from '@/utils/formTemplate'

export const payeeField: TemplateField<'payeeId'> = {
  type: 'select',
  name: 'payeeId',
  label: '收款方',
  required: true,
  isRequestData: true,
  requestInfo: { requestUrl: PAYEE_BODIES, method: 'get' },
  valueKey: { value: 'bodyId', label: 'bodyName' },
}

/**
 * The pattern is anchored at both ends, so a longer code that merely contains CAR_FEE doesn't
 * match. The chosen feeTyp goes to the list page as catalogTyp.
 */
export const incomeItemField: TemplateField<'feeNm' | 'feeTyp'> = {
  type: 'to-page',
  name: 'feeNm',
  showValueKey: 'feeNm',
  label: '费用项',
  placeholder: '请选择费用项',
  required: true,
  showBy: 'feeTyp',
  showAtValue: '^(CAR_FEE|DAILY_FEE)$',
  url: '/pages/collectionMent/collAdd/feeList',
  params: [{ name: 'catalogTyp', valueKey: 'feeTyp', required: true }],
}

/**
 * The clearValueKey of feeTyp names the values that hang on it, so that a car or fee item picked
 * under one type doesn't stay under another.
 */
export const quickCollectionTemplate: FormTemplateField<NewCollection>[] = [
  { type: 'text', name: 'payAmount', label: '本次收款金额', inputType: 'money', required: true },
  // A car brings its trading party, which may be none of the options.
  { ...payeeField, showValueKey: 'traderName' },
  {
    type: 'select',
    name: 'feeTyp',
    label: '费用类型',
    required: true,
    options: catalogues.options,
    clearValueKey: ['carOrderNo', 'feeNm', 'carBrand', 'feeId'],
  },
  {
    type: 'to-page',
    name: 'carBrand',
    showValueKey: 'carBrand',
    label: '关联车辆',
    placeholder: '请选择关联车辆',
    required: true,
    showBy: 'feeTyp',
    showAtValue: 'CAR_FEE',
    url: '/pages/procurementPayment/payCheck/selectCar',
  },
  incomeItemField,
  { type: 'text', name: 'payRemarks', label: '收款备注', inputType: 'textarea', placeholder: '请输入' },
]
