import type { FormValues } from '@/api/forms'
import { withoutZeros } from '@/utils/amountEntry'
import { filesOf, groupsOf } from '@/utils/files/attachments'
import { controlOf, entriesOf, isFieldShown, isFillable, type DesignerField } from './fields'
import { SHOWN_FILES } from './values'

/** A pattern that can't be compiled stops nobody: no input could ever satisfy it. */
function satisfies(text: string, pattern: string) {
  const [, source = pattern, flags] = /^\/(.*)\/([gimsu]*)$/s.exec(pattern) ?? []
  try {
    return new RegExp(source, flags).test(text)
  } catch {
    return true
  }
}

const isOpen = (field: DesignerField, values: FormValues) => isFieldShown(field, values) && isFillable(field)

/** The message that stands under a field. */
export function ruleFailure(field: DesignerField, values: FormValues) {
  if (controlOf(field) === 'upload' || !isOpen(field, values)) return
  const { label = '', required, regList, tag } = field.__config__
  const text = withoutZeros(entriesOf(values[field.__vModel__]).join())
  if (!text) return required ? `请输入${label}` : undefined
  const broken = regList?.find(({ pattern }) => !satisfies(text, pattern))
  if (broken) return broken.message || `${label}格式不正确`
  // An amount of the record may have come into it, such as "88000.0000".
  if (tag === 'el-input-number' && !/^\d+(\.0+)?$/.test(text)) return '只能输入数字'
}

/** Too many or too few choices, or a missing file: these are told in a toast. */
export function countFailure(field: DesignerField, values: FormValues) {
  if (!isOpen(field, values)) return
  const { __vModel__: key, min, max, errorMsg } = field
  const { label = '', required } = field.__config__
  if (controlOf(field) === 'checkbox') {
    const chosen = entriesOf(values[key]).length
    if (max && chosen > max) return errorMsg || `${label}最多选择${max}个`
    if (min && chosen < min) return errorMsg || `${label}最少选择${min}个`
  }
  if (controlOf(field) === 'upload' && required && !filesOf(groupsOf(values, SHOWN_FILES), key).length)
    return errorMsg || `${label}不能为空`
}
