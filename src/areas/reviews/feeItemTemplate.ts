import type { MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { expenseGroupClass, feePaymentKind, groupSubTypeClass, VOUCHER } from '@/codes/fees'
import type { FormTemplateField } from '@/utils/formTemplate'

/** What the editor of a maintenance fee is given. */
export interface FeeItemOpening {
  data: MaintenanceFeeItem
  /** The node's template, in place of the editor's own. */
  formTemp?: FormTemplateField[]
}

const ofCar = { showBy: 'feeTyp', showAtValue: 'CAR_EXPENSES' }
const ofMaintenance = { showBy: 'expenseGroup', showAtValue: 'CAR_MAINTENCE' }
const ofOthers = { showBy: 'expenseGroup', showAtValue: '^((?!CAR_MAINTENCE).)*$' }
const paymentKind = { type: 'text', label: '付款类型', required: true, disabled: true } as const
const param = (name: string) => ({ name, valueKey: name })

const ownTemplate: FormTemplateField[] = [
  { ...ofCar, type: 'title', label: '车辆' },
  {
    ...ofCar,
    type: 'to-page',
    name: 'carBrand',
    label: '关联车辆',
    // It can't be filled here, so a car without a name must not stop the correction.
    starred: true,
    disabled: true,
    showValueKey: 'carBrand',
    placeholder: '请选择关联车辆',
  },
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
  {
    ...ofMaintenance,
    type: 'select',
    name: 'mtCompNm',
    label: '整备单位',
    required: true,
    isRequestData: true,
    requestInfo: { requestUrl: '/customer/maintainComp/getMaintainComp/list', method: 'get' },
    valueKey: { label: 'text', value: 'text' },
  },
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
  {
    type: 'to-page',
    name: 'feeName',
    label: '费用项',
    required: true,
    showValueKey: 'feeName',
    placeholder: '请选择费用项',
    url: '/pages/procurementPayment/payCheck/selectFeeItem',
    params: [{ ...param('catalogTyp'), required: true }, param('expenseGroup'), param('groupSubType')],
  },
  { type: 'text', inputType: 'money', name: 'feeAmount', label: '费用项金额', defaultValue: '0' },
  { ...ofOthers, ...paymentKind, name: 'payMode1', defaultValue: feePaymentKind(false) },
  { ...ofMaintenance, ...paymentKind, name: 'payMode', defaultValue: feePaymentKind(true) },
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyBeginTime', label: '开始时间' },
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyEndTime', label: '结束时间' },
  {
    type: 'file',
    name: 'idCardBack',
    label: '付款依据',
    fileType: VOUCHER,
    max: 10,
    sourceType: 'camera,album,wx-file',
  },
  { type: 'text', inputType: 'textarea', multiline: true, name: 'payApplyRemarks', label: '收款备注' },
]

/** A company that the item came with is locked, and reads as it came whatever the list of companies holds. */
export const feeItemTemplate = ({ data, formTemp }: FeeItemOpening) =>
  (formTemp?.length ? formTemp : ownTemplate).map((field) =>
    field.name === 'mtCompNm' && data.mtCompNm ? { ...field, disabled: true, showValueKey: 'mtCompNm' } : field,
  )
