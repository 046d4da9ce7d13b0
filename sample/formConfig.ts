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
])

export default new Hono().post('/mng/pubFormConfig/getFormConfig', async (c) => {
  const entries = hasFormConfig(c) && configurations.get((await c.req.json()).formTyp)
  return ok<FormConfig | null>(c, entries ? { formJson: JSON.stringify(entries) } : null)
})
