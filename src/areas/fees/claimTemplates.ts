/*
 * Holds the form templates for a claim's vouchers and for a fee item, built from shared pieces
 * that are spread into each field. `ofCar` and `ofMaintenance` tie a field to the value of another
 * one, while `params` names what a picker page is given from the record. Keys written after a
 * spread win over those inside it, so the order within a field matters.
 */
import type { ExpFeeItem, FeeApply } from '@/api/fees/records'
import { VOUCHER } from '@/codes/fees'
import type { FormTemplateField } from '@/utils/formTemplate'

type ItemField = FormTemplateField<ExpFeeItem>

export const vouchers = { type: 'file', fileType: VOUCHER, max: 50, sourceType: 'camera,album,wx-file' } as const
export const remark = { type: 'text', inputType: 'textarea', multiline: true } as const

export const voucherTemplate: FormTemplateField<FeeApply>[] = [
  { type: 'title', label: '申请凭据及备注' },
  { ...vouchers, label: '费用申请凭据' },
  { ...remark, name: 'applyRemarks', label: '费用申请备注' },
]

export const ofCar = { showBy: 'feeTyp', showAtValue: 'CAR_EXPENSES' } as const
export const ofMaintenance = { showBy: 'expenseGroup', showAtValue: 'CAR_MAINTENCE' } as const
/**
 * Passes a field on under its own name: `param('feeName')` gives "feeName" both as `name` and as
 * `valueKey`.
 */
const param = (name: keyof ExpFeeItem) => ({ name, valueKey: name })
/**
 * Marked as required for both the group picker and the fee picker; `itemForm` fills `catalogTyp`
 * from the fee type.
 */
const catalogue = { ...param('catalogTyp'), required: true }

// The fields that an applicant and a correcting approver both see of an item.
export const itemField = {
  car: {
    ...ofCar,
    type: 'to-page',
    name: 'carBrand',
    label: '关联车辆',
    showValueKey: 'carBrand',
    placeholder: '请选择关联车辆',
  },
  company: {
    ...ofMaintenance,
    type: 'select',
    name: 'mtCompNm',
    label: '整备单位',
    isRequestData: true,
    requestInfo: { requestUrl: '/customer/maintainComp/getMaintainComp/list', method: 'get' },
    valueKey: { label: 'text', value: 'text' },
  },
} satisfies Record<string, ItemField>

/** The picker is narrowed by the group under this key. */
export const feeField = (group: keyof ExpFeeItem): ItemField => ({
  type: 'to-page',
  name: 'feeName',
  label: '费用项',
  required: true,
  showValueKey: 'feeName',
  placeholder: '请选择费用项',
  url: '/pages/procurementPayment/payCheck/selectFeeItem',
  params: [catalogue, param(group), param('groupSubType')],
})

export const workPeriod: ItemField[] = [
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyBeginTime', label: '开始时间' },
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyEndTime', label: '结束时间' },
]

/**
 * `carLocked` only disables the car's row, which still shows its name. The cars already chosen are
 * a list and so go to the picker as JSON. The group's row names `groupSubType` and `feeName` for
 * clearing, since the fee picker is narrowed by the group and its sub type.
 */
export const itemTemplate = (carLocked: boolean): ItemField[] => [
  { ...ofCar, type: 'title', label: '车辆' },
  {
    ...itemField.car,
    required: true,
    disabled: carLocked,
    url: '/pages/procurementPayment/payCheck/selectCar',
    params: [{ ...param('selectedCarList'), toJSON: true }],
  },
  { ...itemField.company, showValueKey: 'mtCompNm' },
  { type: 'title', label: '费用信息' },
  {
    type: 'to-page',
    name: 'expenseGroupId',
    label: '费用项分组',
    showValueKey: 'expenseGroupName',
    placeholder: '请选择费用项分组',
    clear: true,
    url: '/pages/procurementPayment/payCheck/selectFeeGroup',
    params: [catalogue, param('expenseGroupName')],
    clearValueKey: ['groupSubType', 'feeName'],
  },
  feeField('expenseGroupId'),
  { type: 'text', inputType: 'money', name: 'feeAmount', label: '费用项金额', required: true },
  ...workPeriod,
  { ...vouchers, ownName: 'feeItemFile', label: '费用项凭据' },
  { ...remark, name: 'payApplyRemarks', label: '费用项备注' },
]
