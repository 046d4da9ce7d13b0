import type { FormConfigEntry } from '@/api/forms'
import type { PriceMarkVo } from '@/api/stock/changes'
import { applyFormConfig } from '@/composables/formConfig'
import type { FormTemplateField } from '@/utils/formTemplate'
import { priceMarkRows } from './priceMarkRows'

const messages: Record<string, string> = {
  networkPrice: '请输入销售标价',
  exhibitionPrice: '请输入展厅标价',
  salesBasePrice: '请输入销售底价',
  priceChangeReason: '请输入价格标记变动原因',
  inventPurcPrice: '请输入采购价',
  inventMtFee: '请输入整备费',
  inventTaxFee: '请输入税费',
  inventServFee: '请输入服务费',
}

const priceSignTemplate: FormTemplateField<PriceMarkVo>[] = [
  { type: 'title', label: '标价信息' },
  ...priceMarkRows.map(({ label, of: name }): FormTemplateField<PriceMarkVo> => ({
    type: 'text',
    name,
    label,
    inputType: name === 'priceChangeReason' ? 'textarea' : 'money',
    errorMsg: messages[name],
  })),
]

/** The four rows of costs are only for a company that has configured this form. */
export const priceSignForm = (config: FormConfigEntry[]) =>
  config.length
    ? applyFormConfig(priceSignTemplate, config, { reads: ['isShow', 'isRequired'] })
    : priceSignTemplate.slice(0, 6)
