/*
 * Feeds a form's bank and city fields from two lookups. Both read the form through getters, so
 * they work from its present record, and `cities` reshapes the province rows into the tree that a
 * column picker takes.
 */
import { bankCityNameListQuery, bankName } from '@/api/lookups'
import type { ColumnOption } from '@/components/car-column-picker/columns'
import { useOptions } from '@/composables/useOptions'
import { isShown } from '@/utils/formTemplate'
import type { Form } from './useFormData'

/** The banks to choose from and the cities of the chosen one, asked only while a field for them is shown. */
export function useBanks(form: Form) {
  const shown = (type: string) => form.fields.find((field) => field.type === type && isShown(field, form.data))
  // The first shown bank field counts, so what a hidden one still holds is not used.
  const chosen = () => String(form.data[shown('select-bank')?.name ?? ''] ?? '')

  const names = useOptions(bankName, { value: String, text: String, parent: () => shown('select-bank')?.type })
  const provinces = useOptions(async (bank: string) => (await bankCityNameListQuery({ bankName: bank }))?.proCitys, {
    value: 'provinceName',
    text: 'provinceName',
    parent: () => (shown('select-city') ? chosen() : ''),
  })

  // A province without `cityNms` gets no `children`, and `columnWheels` then stops after its
  // column.
  const cities = (): ColumnOption[] =>
    provinces.options.map(({ value, label, row }) => ({
      value,
      label,
      children: row.cityNms?.map((city) => ({ value: city, label: city })),
    }))

  return { names, provinces, chosen, cities }
}

export type Banks = ReturnType<typeof useBanks>
