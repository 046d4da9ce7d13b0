// Run by `npm run types`: each marked row must stay a type error.
import type { FilterSection } from '@/components/car-filter-page/sections'

const from = { options: [] }

export const sections: FilterSection<{ vinNo?: string; dealerId: string | number; states?: string[] | null }>[] = [
  { title: '', as: 'picker', of: 'dealerId', from },
  { title: '', as: 'chips', of: 'states', from, show: ({ vinNo }) => vinNo },
  // @ts-expect-error no such field
  { title: '', as: 'text', of: 'vin' },
  // @ts-expect-error no such field at the end of a range
  { title: '', as: 'numbers', of: ['vinNo', 'end'] },
  // @ts-expect-error several chips need a list
  { title: '', as: 'chips', of: 'vinNo', from },
  // @ts-expect-error one chip would overwrite a list
  { title: '', as: 'oneChip', of: 'states', from },
]
