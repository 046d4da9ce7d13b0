import type { FormValues } from '@/api/forms'
import type { DateType } from '@/components/car-date/moments'
import type { Key } from '@/components/option-sheet/options'
import { isShown } from '@/utils/formTemplate'

/** A field as the back office's form designer writes it. */
export interface DesignerField {
  /** The key of its value; of an upload field, the `fileType` of its group. */
  __vModel__: string
  __config__: {
    tag?: string
    label?: string
    showLabel?: boolean
    required?: boolean
    regList?: { pattern: string; message: string }[] | null
    defaultValue?: unknown
  }
  __slot__?: { options?: { label: string; value: Key }[] | null } | null
  /** "textarea", or the kind of a date picker. */
  type?: string
  format?: string
  'is-range'?: boolean
  min?: number | null
  max?: number | null
  disabled?: boolean
  errorMsg?: string
  showBy?: string
  showAtValue?: string | null
}

export interface DesignerForm {
  fields?: DesignerField[] | null
  disabled?: boolean
}

/** What `pages/common/formRender` is given. It answers with the filled values. */
export interface FormToFill {
  title: string
  formContent: DesignerForm
  /** The values so far, or their JSON text. */
  publicForm?: FormValues | string | null
}

const controls = {
  'el-input': 'input',
  'el-input-number': 'number',
  'el-select': 'select',
  'el-radio-group': 'radio',
  'el-checkbox-group': 'checkbox',
  'el-date-picker': 'date',
  'el-time-picker': 'time',
  'el-upload': 'upload',
} as const

export const controlOf = (field: DesignerField) =>
  field.type === 'textarea' ? 'textarea' : controls[field.__config__.tag as keyof typeof controls]

export const isChoice = (field: DesignerField) => ['select', 'radio', 'checkbox'].includes(controlOf(field))
/** What has no control here, is locked, or offers nothing can be neither demanded nor judged. */
export const isFillable = (field: DesignerField) =>
  !!controlOf(field) && (!isChoice(field) || (!field.disabled && !!field.__slot__?.options?.length))
export const isDated = (field: DesignerField) => ['date', 'time'].includes(controlOf(field))

/** The wheels of a date or time field. The designer's kinds are date, datetime, month and year, or one with "range". */
export function pickerOf(field: DesignerField): { type: DateType; range: boolean } {
  if (controlOf(field) === 'time') return { type: 'datetime', range: !!field['is-range'] }
  const kind = field.type ?? ''
  const type = (['datetime', 'month', 'year'] as const).find((start) => kind.startsWith(start)) ?? 'date'
  return { type, range: kind.endsWith('range') }
}

export function isFieldShown(field: DesignerField, values: FormValues) {
  const { showBy, showAtValue } = field
  return !!field.__config__.showLabel && (controlOf(field) !== 'upload' || isShown({ showBy, showAtValue }, values))
}

/** A value as a list of its entries; 0 is an entry. */
export const entriesOf = (value: unknown) => [value].flat().filter((entry) => String(entry ?? '').trim()) as Key[]

/** A stored choice that the designer has removed since is offered too, so that it can be seen and taken back. */
export function choicesOf(field: DesignerField, value: unknown) {
  const options = field.__slot__?.options ?? []
  const removed = entriesOf(value).filter((key) => !options.some((option) => String(option.value) === String(key)))
  return [...options, ...removed.map((key) => ({ value: key, label: String(key) }))]
}
