import { feeDownList } from '@/api/lookups'
import { useOptions } from '@/composables/useOptions'
import type { TemplateField } from '@/utils/formTemplate'

// The company's own ways to pay and to collect by hand: cash, a transfer, and so on.
type Catalogue = 'PAY_FEE' | 'COLLECTION_FEE'

export const useManualWays = (catalogTyp: Catalogue) =>
  useOptions(() => feeDownList({ catalogTyp }), { value: 'id', text: 'feeNm' })

export const manualWayField = <Key extends string>(
  catalogTyp: Catalogue,
  name: Key,
  label: string,
): TemplateField<Key> => ({
  type: 'select',
  name,
  label,
  required: true,
  isRequestData: true,
  requestInfo: {
    requestUrl: '/order/feeManage/feeDownList',
    method: 'post',
    params: [{ name: 'catalogTyp', defaultValue: catalogTyp }],
  },
  valueKey: { value: 'id', label: 'feeNm' },
})
