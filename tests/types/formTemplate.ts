// Run by `npm run types`: each marked row must stay a type error.
import type { FormTemplateField, TemplateField } from '@/utils/formTemplate'

interface Car {
  vinNo?: string
  mode?: string
}

const shared: TemplateField<'vinNo'> = { type: 'text', name: 'vinNo' }

export const template: FormTemplateField<Car>[] = [
  { ...shared, showBy: 'mode', params: [{ name: 'sent', valueKey: 'mode' }], gives: ({ vinNo }) => vinNo },
  { type: 'slot', ownName: 'photos' },
  // @ts-expect-error no such field
  { type: 'text', name: 'vin' },
  // @ts-expect-error no such field in a condition
  { ...shared, showBy: 'mod' },
  // @ts-expect-error no such field to empty
  { ...shared, clearValueKey: ['mod'] },
  // @ts-expect-error no such field to read a parameter from
  { ...shared, params: [{ name: 'sent', valueKey: 'mod' }] },
  // @ts-expect-error no such field for a bank's branch
  { ...shared, bankKeys: { branch: 'vinNo', branchNo: 'vin' } },
  // @ts-expect-error no such field in what is given
  { ...shared, gives: ({ vin }) => vin },
]
