/*
 * Describes two forms as data: the application for a refund, and the entries of a pay-out made by
 * hand. Fields shared with other forms are taken from there and adapted here.
 */
import type { RefundApplication } from '@/api/collections/refunds'
import type { PayChannelRequest } from '@/api/payments/paying'
import { manualWayField } from '@/areas/payments/manualWays'
import { PAY_OUT_PROOF, REFUND_PROOF } from '@/codes/collections'
import type { FormTemplateField } from '@/utils/formTemplate'
import { incomeItemField } from '@/areas/collections/templates'

/**
 * The `url` must follow the spread, or the shared field's own page would win. The payee's page
 * gets the `recInfoJson` chosen so far, so that it can open with it.
 */
export const applicationTemplate: FormTemplateField<RefundApplication>[] = [
  { type: 'text', name: 'refundAmt', label: '本次退款金额', inputType: 'money', required: true },
  { ...incomeItemField, url: '/pages/procurementPayment/payCheck/selectFeeItem' },
  { type: 'text', name: 'refundRemark', label: '退款申请备注', multiline: true },
  { type: 'file', label: '退款申请凭证', fileType: REFUND_PROOF, max: 10, sourceType: 'camera,album,wx-file' },
  {
    type: 'to-page',
    name: 'refundNm',
    showValueKey: 'refundNm',
    label: '退款收款人',
    placeholder: '请选择收款人',
    required: true,
    url: '/pages/procurementPayment/payCheck/addCollPerson?type=refundAdd',
    params: [{ name: 'recInfoJson', valueKey: 'recInfoJson' }],
  },
]

/**
 * Just what the user enters; `usePayingOut` adds the order, the payment mode and the account when
 * it sends.
 */
type ManualPayOut = Pick<PayChannelRequest, 'qeltFileDtoList' | 'handleRemark' | 'offlinePayforType'>

/**
 * The account is a slot for the screen to fill, since it is picked from a loaded list and is no
 * entry of this form.
 */
export const manualPayOutTemplate: FormTemplateField<ManualPayOut>[] = [
  {
    type: 'aloneFile',
    label: '上传凭证',
    required: true,
    fileType: PAY_OUT_PROOF,
    max: 9,
    sourceType: 'camera,album',
  },
  { type: 'slot', ownName: 'accountNm', label: '付款账户' },
  manualWayField('PAY_FEE', 'offlinePayforType', '人工付款方式'),
  { type: 'text', name: 'handleRemark', label: '备注' },
]
