import type { VehicleLicenseReading } from '@/api/recognition'
import type { TransferFields } from '@/api/transfers'

export interface Field {
  name: keyof TransferFields
  label: string
  placeholder?: string
  type?: 'date' | 'number' | 'name'
  /** The message while it is empty. Without one it is never checked, whatever its star says. */
  missing?: string
  /** Until the company says otherwise. */
  required?: boolean
  /** Fixes the star, which otherwise is the company's to set. */
  starred?: boolean
  /** The company may hide it. */
  hideable?: boolean
}

interface PhotoSlot {
  flag: string
  label: string
  type?: 'list' | 'video'
  required?: boolean
  /** It is there, and required, only where the company's entry of this name says so. */
  setting?: string
  /** In place of the usual message. */
  missing?: string
}

export interface FormLayout {
  description: Field
  photos: PhotoSlot[]
  /** Every group that is sent, in the back end's order. */
  fileTypes: string[]
  licence: { fileType: string; fills: { [Name in keyof TransferFields]?: keyof VehicleLicenseReading } }
  fields: Field[]
}

export const READ_FROM_PHOTO = '上传证件后自动识别'

const licenceFills = { carNo: 'carNo', carVehicleType: 'vehicleType', vehicleLicenseOwner: 'owner' } as const
const licenceFields = (
  [
    ['carNo', '车牌号码'],
    ['carVehicleType', '行驶证车辆类型'],
    ['vehicleLicenseOwner', '行驶证所有人'],
  ] as const
).map(([name, label]): Field => ({ name, label, type: 'name', placeholder: READ_FROM_PHOTO, starred: true }))
const registrationNo: Field = { name: 'registrationNo', label: '机动车登记证编号', starred: false }

function description(name: Field['name'], hint: string, starred: boolean): Field {
  return { name, label: '情况说明', placeholder: hint, missing: hint, required: true, starred }
}

export const buyInForm: FormLayout = {
  description: description('endorseCdtDesc', '请输入买入过户后的相关信息', true),
  photos: [
    { flag: '114', label: '行驶证(买入过户)', required: true },
    { flag: '122', label: '机动车登记证(买入过户)', type: 'list', required: true },
    { flag: '140', label: '购车发票' },
    { flag: '121', label: '其他照片', type: 'list' },
    {
      flag: '177',
      label: '过户意愿图片（卖出过户）',
      type: 'list',
      setting: 'sale_trans_pic',
      missing: '请上传过户意愿图片',
    },
    {
      flag: '176',
      label: '过户意愿视频（卖出过户）',
      type: 'video',
      setting: 'sale_trans_video',
      missing: '请上传过户意愿视频',
    },
  ],
  fileTypes: ['122', '140', '114', '121', '176', '177'],
  licence: { fileType: '114', fills: { ...licenceFills, endorseTime: 'registerDate' } },
  fields: [
    ...licenceFields,
    {
      name: 'endorseTime',
      label: '买入过户日期',
      type: 'date',
      placeholder: '请选择买入过户日期',
      missing: '请输入买入过户时间',
      hideable: true,
    },
    registrationNo,
  ],
}

export const sellOutForm: FormLayout = {
  description: description('transferOwnerDesc', '请输入卖出过户后的相关信息', false),
  photos: [
    { flag: '116', label: '行驶证(卖出过户)', required: true },
    { flag: '117', label: '机动车登记证(卖出过户)', type: 'list', required: true },
    { flag: '141', label: '售车发票' },
    { flag: '120', label: '其他照片', type: 'list' },
  ],
  fileTypes: ['116', '117', '120', '141'],
  licence: { fileType: '116', fills: licenceFills },
  fields: [
    ...licenceFields.map((field) => ({ ...field, required: true, missing: `请输入${field.label}` })),
    { ...registrationNo, starred: undefined, missing: '请输入机动车登记证编号' },
    { name: 'transOwnerAddr', label: '过户地', type: 'name', missing: '请输入过户地', hideable: true },
    { name: 'transOwnerFee', label: '过户费用(元)', type: 'number', missing: '请输入过户费用', hideable: true },
  ],
}
