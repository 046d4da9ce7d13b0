import { tradePersonList } from '@/api/lookups'
import { useOptions } from '@/composables/useOptions'

/** The company's trading bodies and persons, as choices. */
export const useTraders = () =>
  useOptions(async () => (await tradePersonList())?.allList, { value: 'id', text: 'name' })
