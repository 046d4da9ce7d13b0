import type { FormTemplateField, ShowRule } from '@/utils/formTemplate'

// The short words in which this area's templates are written.

export const FILE_KEYS = { formImageQueryKey: 'qeltFileRespVos', formImageSumbitKey: 'qeltFileDtoList' }

export const title = (label: string): FormTemplateField => ({ type: 'title', label })
export const text = (name: string, label: string): FormTemplateField => ({ type: 'text', name, label })
export const date = (name: string, label: string): FormTemplateField => ({ type: 'date-picker', name, label })
export const amount = (name: string, label: string): FormTemplateField => ({ ...text(name, label), inputType: 'money' })
export const files = (fileType: string, label: string, max: number): FormTemplateField => ({
  type: 'file',
  fileType,
  label,
  max,
})
/** One file. Neighbouring tiles stand side by side. */
export const tile = (fileType: string, label: string): FormTemplateField => ({ type: 'aloneFile', fileType, label })

export const select = (
  name: string,
  label: string,
  options: readonly object[],
  defaultValue?: string,
): FormTemplateField => ({
  type: 'select',
  name,
  label,
  options,
  defaultValue,
})

/** A row that opens its screen in a read-only form too. */
export const link = (name: string, label: string, url: string): FormTemplateField => ({
  type: 'to-page',
  name,
  label,
  url,
  disabledIsTo: true,
})

/** The values of a form that the back office designs. */
export const storedForm = (name: string, label: string, scene: string, templateKey?: string): FormTemplateField => ({
  ...link(name, label, '/pages/fromH5/index'),
  params: [
    { name: 'val', defaultValue: scene },
    { name: 'formData', valueKey: name, toJSON: true },
    { name: 'templateCode', valueKey: templateKey },
  ],
})

export const is = (showBy: string, ...codes: string[]): ShowRule => ({ showBy, showAtValue: `^(${codes.join('|')})$` })
export const only = (rule: ShowRule, ...fields: FormTemplateField[]) => fields.map((field) => ({ ...field, ...rule }))
