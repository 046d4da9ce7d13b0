import type { FormValues } from '@/api/forms'
import { groupsOf, toSubmit } from '@/utils/files/attachments'
import { copyOf } from '@/utils/copy'
import { readRecord } from '@/utils/json'
import { formatOf, readDate, writeDate } from './dates'
import {
  controlOf,
  entriesOf,
  isChoice,
  isDated,
  isFieldShown,
  pickerOf,
  type DesignerField,
  type DesignerForm,
} from './fields'

export const SHOWN_FILES = 'formFileRespVoList'
const SENT_FILES = 'formFileDtoList'

/** The `formContent` of an answer; nothing when it is empty or can't be read. */
export const readDesignerForm = (formContent: string | null | undefined): DesignerForm | undefined =>
  readRecord<DesignerForm>(formContent)

/** The back end gives a list back as "[a, b]". */
function restoreList(field: DesignerField, value: unknown) {
  const holdsList = isChoice(field) || field['is-range'] || (isDated(field) && pickerOf(field).range)
  const inner = holdsList && typeof value === 'string' ? /^\[(.*)\]$/s.exec(value)?.[1] : undefined
  return inner === undefined ? value : entriesOf(inner.split(',').map((piece) => piece.trim()))
}

const hasFormattedDate = (field: DesignerField, value: unknown) =>
  isDated(field) && !field['is-range'] && entriesOf(value).length > 0

function toInner(field: DesignerField, stored: unknown) {
  const value = restoreList(field, stored)
  if (!hasFormattedDate(field, value)) return value
  const ends = entriesOf(value).map((end) => readDate(end, formatOf(field)))
  if (!pickerOf(field).range) return ends[0]
  return ends.length === 2 && ends.every(Boolean) ? ends : null
}

/** The value of a field as it is handed back. */
export function toStored(field: DesignerField, value: unknown) {
  if (!hasFormattedDate(field, value)) return value
  const ends = entriesOf(value).map((end) => writeDate(end, formatOf(field)))
  return pickerOf(field).range ? ends : ends[0]
}

export function initialValues(fields: DesignerField[]) {
  const values: FormValues = {}
  for (const field of fields) {
    const { defaultValue } = field.__config__
    if (controlOf(field) === 'checkbox') values[field.__vModel__] = []
    else if (entriesOf(defaultValue).length) values[field.__vModel__] = toInner(field, copyOf(defaultValue))
  }
  return values
}

/** Stored values as the controls take them. Keys without a field pass as they are. */
export function loadValues(fields: DesignerField[], stored: FormValues | string | null | undefined) {
  const values = copyOf(readRecord<FormValues>(stored) ?? {})
  for (const field of fields) {
    if (field.__vModel__ in values) values[field.__vModel__] = toInner(field, values[field.__vModel__])
  }
  return values
}

/** The copy that is handed back: dates in their formats, and the files of shown fields in submit form too. */
export function submitValues(fields: DesignerField[], values: FormValues) {
  const copy = copyOf(values)
  for (const field of fields) {
    if (field.__vModel__ in copy) copy[field.__vModel__] = toStored(field, copy[field.__vModel__])
  }
  const groups = groupsOf(values, SHOWN_FILES)
  const hidden = fields.filter((field) => !isFieldShown(field, values)).map((field) => field.__vModel__)
  if (groups.length) copy[SENT_FILES] = toSubmit(groups.filter(({ fileType }) => !hidden.includes(fileType)))
  return copy
}
