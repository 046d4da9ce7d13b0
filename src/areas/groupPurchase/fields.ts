/*
 * Builds the field objects of form templates, so that a template reads as a list of short calls.
 * The name passed in is kept as a literal type, which lets the compiler check it against the
 * record of the form. `is` makes a display rule and `only` puts such a rule on a group of fields.
 */
import type { ShowRule, TemplateField } from '@/utils/formTemplate'

// The short words in which this area's templates are written.

export const FILE_KEYS = { formImageQueryKey: 'qeltFileRespVos', formImageSumbitKey: 'qeltFileDtoList' }

/**
 * `never` means that the field has no name, so it fits into a template for any record.
 */
export const title = (label: string): TemplateField<never> => ({ type: 'title', label })
export const text = <Key extends string>(name: Key, label: string): TemplateField<Key> => ({
  type: 'text',
  name,
  label,
})
export const date = <Key extends string>(name: Key, label: string): TemplateField<Key> => ({
  type: 'date-picker',
  name,
  label,
})
/**
 * Stays a `text` field; only the input type differs.
 */
export const amount = <Key extends string>(name: Key, label: string): TemplateField<Key> => ({
  ...text(name, label),
  inputType: 'money',
})
export const files = (fileType: string, label: string, max: number): TemplateField<never> => ({
  type: 'file',
  fileType,
  label,
  max,
})
/** One file. Neighbouring tiles stand side by side. */
export const tile = (fileType: string, label: string): TemplateField<never> => ({ type: 'aloneFile', fileType, label })

export const select = <Key extends string>(
  name: Key,
  label: string,
  options: readonly object[],
  defaultValue?: string,
): TemplateField<Key> => ({
  type: 'select',
  name,
  label,
  options,
  defaultValue,
})

/** A row that opens its screen in a read-only form too. */
export const link = <Key extends string>(name: Key, label: string, url: string): TemplateField<Key> => ({
  type: 'to-page',
  name,
  label,
  url,
  disabledIsTo: true,
})

/** The values of a form that the back office designs. */
export const storedForm = <Key extends string>(
  name: Key,
  label: string,
  scene: string,
  templateKey?: Key,
): TemplateField<Key> => ({
  ...link(name, label, '/pages/fromH5/index'),
  params: [
    { name: 'val', defaultValue: scene },
    { name: 'formData', valueKey: name, toJSON: true },
    { name: 'templateCode', valueKey: templateKey },
  ],
})

/**
 * The codes become an anchored pattern: 'SG' gives `^(SG)$`, two codes give `^(A|B)$`. Without the
 * anchors a longer code containing 'SG' would match too. Codes go in unescaped, so they must not
 * contain pattern characters.
 */
export const is = <Key extends string>(showBy: Key, ...codes: string[]): ShowRule<Key> => ({
  showBy,
  showAtValue: `^(${codes.join('|')})$`,
})
/**
 * Returns copies and leaves the given fields unchanged. The rule is spread last, so it replaces
 * the same rule properties on a field that already has them.
 */
export const only = <Key extends string, Name extends string>(
  rule: ShowRule<Key>,
  ...fields: TemplateField<Name>[]
): TemplateField<Key | Name>[] => fields.map((field) => ({ ...field, ...rule }))
