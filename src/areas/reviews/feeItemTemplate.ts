import type { MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { feeField, itemField, ofCar, ofMaintenance, remark, vouchers, workPeriod } from '@/areas/fees/claimTemplates'
import { expenseGroupClass, feePaymentKind, groupSubTypeClass } from '@/codes/fees'
import type { FormTemplateField } from '@/utils/formTemplate'

/** What the editor of a maintenance fee is given. */
export interface FeeItemOpening {
  data: MaintenanceFeeItem
  readOnly?: boolean
  /** The node's template, in place of the editor's own. */
  formTemp?: FormTemplateField<MaintenanceFeeItem>[]
}

const ofOthers = { showBy: 'expenseGroup', showAtValue: '^((?!CAR_MAINTENCE).)*$' } as const
const paymentKind = { type: 'text', label: '付款类型', required: true, disabled: true } as const

export const ownTemplate: FormTemplateField<MaintenanceFeeItem>[] = [
  { ...ofCar, type: 'title', label: '车辆' },
  // It can't be filled here, so a car without a name must not stop the correction.
  { ...itemField.car, starred: true, disabled: true },
  {
    ...ofCar,
    type: 'select',
    name: 'expenseGroup',
    label: '费用项分组',
    required: true,
    disabled: true,
    defaultValue: 'CAR_MAINTENCE',
    options: expenseGroupClass.options,
  },
  { ...itemField.company, required: true },
  { type: 'title', label: '费用信息' },
  {
    ...ofMaintenance,
    type: 'select',
    name: 'groupSubType',
    label: '整备类型',
    required: true,
    options: groupSubTypeClass.options,
    clearValueKey: ['feeName'],
  },
  feeField('expenseGroup'),
  { type: 'text', inputType: 'money', name: 'feeAmount', label: '费用项金额', defaultValue: '0' },
  { ...ofOthers, ...paymentKind, name: 'payMode1', defaultValue: feePaymentKind(false) },
  { ...ofMaintenance, ...paymentKind, name: 'payMode', defaultValue: feePaymentKind(true) },
  ...workPeriod,
  { ...vouchers, label: '付款依据', max: 10 },
  { ...remark, name: 'payApplyRemarks', label: '收款备注' },
]

/** A company that the item came with is locked, and reads as it came whatever the list of companies holds. */
export const feeItemTemplate = ({ data, formTemp }: FeeItemOpening): FormTemplateField<MaintenanceFeeItem>[] =>
  (formTemp?.length ? formTemp : ownTemplate).map((field) =>
    field.name === 'mtCompNm' && data.mtCompNm ? { ...field, disabled: true, showValueKey: 'mtCompNm' } : field,
  )
