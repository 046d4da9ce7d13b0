/*
 * Defines the form that records a manual payment, its starting values and the text of its proof.
 * paymentOfLink fills the fixed payment way and the present time, and lets the link supply the
 * amount. The voucher entry it seeds is the one that the form's file field and proofOf share.
 */
import type { CarCtrlPurcPayment } from '@/api/groupPurchase'
import { manualWayField } from '@/areas/payments/manualWays'
import { FILE } from '@/codes/groupPurchase'
import { pathsText } from '@/utils/files/attachments'
import type { FormTemplateField, TemplateField } from '@/utils/formTemplate'
import { dateTime } from '@/utils/time'
import { files, text } from './fields'

/**
 * Copies the field and builds its message from the label: 付款金额 gives 请输入付款金额.
 */
const needed = <Key extends string>(field: TemplateField<Key>): TemplateField<Key> => ({
  ...field,
  required: true,
  errorMsg: `请输入${field.label}`,
})

export const carCtrlPayTemplate: FormTemplateField<CarCtrlPurcPayment>[] = [
  needed({ ...text('payAmount', '付款金额'), disabled: true }),
  needed({ ...text('sss', '付款方式'), disabled: true }),
  needed(manualWayField('PAY_FEE', 'offlinePayforType', '人工付款方式')),
  files(FILE.voucher, '付款凭证', 10),
  needed({ type: 'time-picker', name: 'paymentTime', label: '付款时间' }),
  text('handleRemark', '付款备注'),
]

/** The link's texts travel on as they came, but none takes the place of what follows them here. */
export const paymentOfLink = (query: object): CarCtrlPurcPayment => ({
  payAmount: '',
  ...query,
  sss: '人工付款',
  paymentTime: dateTime(),
  qeltFileRespVos: [{ fileType: FILE.voucher, filePathVoList: [] }],
  qeltFileDtoList: [],
  proof: '',
})

/**
 * Reads the voucher entry alone; files of other types don't count as proof.
 */
export const proofOf = ({ qeltFileRespVos }: CarCtrlPurcPayment) => pathsText(qeltFileRespVos, FILE.voucher)
