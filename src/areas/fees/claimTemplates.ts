import { VOUCHER } from '@/codes/fees'
import type { FormTemplateField } from '@/utils/formTemplate'

const vouchers = { type: 'file', fileType: VOUCHER, max: 50, sourceType: 'camera,album,wx-file' } as const
const remark = { type: 'text', inputType: 'textarea', multiline: true } as const

export const voucherTemplate: FormTemplateField[] = [
  { type: 'title', label: '申请凭据及备注' },
  { ...vouchers, label: '费用申请凭据' },
  { ...remark, name: 'applyRemarks', label: '费用申请备注' },
]

const ofCar = { showBy: 'feeTyp', showAtValue: 'CAR_EXPENSES' }
const ofMaintenance = { showBy: 'expenseGroup', showAtValue: 'CAR_MAINTENCE' }
const param = (name: string) => ({ name, valueKey: name })
const catalogue = { ...param('catalogTyp'), required: true }

export const itemTemplate = (carLocked: boolean): FormTemplateField[] => [
  { ...ofCar, type: 'title', label: '车辆' },
  {
    ...ofCar,
    type: 'to-page',
    name: 'carBrand',
    label: '关联车辆',
    required: true,
    disabled: carLocked,
    showValueKey: 'carBrand',
    placeholder: '请选择关联车辆',
    url: '/pages/procurementPayment/payCheck/selectCar',
    params: [{ ...param('selectedCarList'), toJSON: true }],
  },
  {
    ...ofMaintenance,
    type: 'select',
    name: 'mtCompNm',
    label: '整备单位',
    showValueKey: 'mtCompNm',
    isRequestData: true,
    requestInfo: { requestUrl: '/customer/maintainComp/getMaintainComp/list', method: 'get' },
    valueKey: { label: 'text', value: 'text' },
  },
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
  {
    type: 'to-page',
    name: 'feeName',
    label: '费用项',
    required: true,
    showValueKey: 'feeName',
    placeholder: '请选择费用项',
    url: '/pages/procurementPayment/payCheck/selectFeeItem',
    params: [catalogue, param('expenseGroupId'), param('groupSubType')],
  },
  { type: 'text', inputType: 'money', name: 'feeAmount', label: '费用项金额', required: true },
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyBeginTime', label: '开始时间' },
  { ...ofMaintenance, type: 'time-picker', name: 'payApplyEndTime', label: '结束时间' },
  { ...vouchers, name: 'feeItemFile', label: '费用项凭据' },
  { ...remark, name: 'payApplyRemarks', label: '费用项备注' },
]
