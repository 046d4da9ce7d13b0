/*
 * Answers which extra fields a form type shows or requires, from a fixed map sent as a JSON
 * string.
 */
import { Hono } from 'hono'
import type { FormConfig, FormConfigEntry } from '@/api/forms'
import { ok } from './kit/answers'
import { feature } from './kit/company'

const hasFormConfig = feature('formConfig')

const configurations = new Map<string, FormConfigEntry[]>([
  [
    'priceSign',
    [
      { name: 'networkPrice', isShow: true, isRequired: true },
      { name: 'inventTaxFee', isShow: false },
    ],
  ],
  [
    'carEndorse',
    [
      { name: 'sale_trans_pic', isShow: false, isRequired: true },
      { name: 'sale_trans_video', isShow: true, isRequired: false },
    ],
  ],
  ['carTrans', [{ name: 'transOwnerAddr', isShow: true, defaultValue: '苏州市车辆管理所' }]],
])

export default new Hono().post('/mng/pubFormConfig/getFormConfig', async (c) => {
  // A company without the feature yields false and an unlisted type undefined; both end as null
  // data under the success code, not as a refusal.
  const entries = hasFormConfig(c) && configurations.get((await c.req.json()).formTyp)
  return ok<FormConfig | null>(c, entries ? { formJson: JSON.stringify(entries) } : null)
})
