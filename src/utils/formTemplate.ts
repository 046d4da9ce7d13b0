import type { BankKeys } from './places'

/** The data of a form, keyed by field name. */
export type FormRecord = Record<string, unknown>

type FieldType =
  | 'title'
  | 'text'
  | 'select'
  | 'select-multiple'
  | 'to-page'
  | 'to-trade-page'
  | 'file'
  | 'aloneFile'
  | 'date-picker'
  | 'time-picker'
  | 'car-color'
  | 'select-bank'
  | 'select-city'
  | 'select-branch'
  /** The screen draws it, in the slot of its name: as the control of a row, or without a label in place of one. */
  | 'slot'

export type InputType =
  'money' | 'digit' | 'phone' | 'vinNo' | 'bankCardNo' | 'idCardNo' | 'number' | 'name' | 'textarea' | 'email'

export type OcrType =
  | 'idCardFace'
  | 'idCardBack'
  | 'businessLicense'
  | 'vehicleLicenseVEH'
  | 'vehicleLicenseVIN'
  | 'vehicleRegistration'
  | 'invoiceOcr'

/** Patterns are regular expressions as text. They are searched for, so "C" is found in "CAR". */
export interface ShowRule<Key = string> {
  /** Alone: shown while that field is empty. */
  showBy?: Key
  showAtValue?: string | null
  /** Read without `showBy`; all must hold. A value between slashes is a pattern, any other must be equal. */
  showList?: readonly { key?: Key; value?: string | number | boolean | null }[]
}

interface RequiredRule<Key = string> {
  required?: boolean
  /** Alone: required while that field is empty. */
  requiredBy?: Key
  requiredAtValue?: string | null
}

/** A parameter of a request or a link: the form's value under `valueKey`, else `defaultValue`. */
export interface FieldParam<Key = string> {
  name: string
  valueKey?: Key
  defaultValue?: unknown
  required?: boolean
  /** Sent as JSON text. */
  toJSON?: boolean
}

/** One entry of a template of `car-form-dynamic`, typed against the record that the form edits. */
export type FormTemplateField<T extends object> = TemplateField<keyof T & string, T>

/** An entry that suits every record with these keys, or one of whatever record. */
export interface TemplateField<Key extends string = string, Data extends object = object>
  extends ShowRule<Key>, RequiredRule<Key> {
  type: FieldType
  /** The key of its value. Titles have none, and files are kept by `fileType`. */
  name?: Key
  /** In place of a key: the name of a slot without a value, or of a file in the company's configuration. */
  ownName?: string
  label?: string
  labelTip?: string
  placeholder?: string
  /** Its value where the record has no such key. */
  defaultValue?: unknown
  /** From the company's configuration: its value while it is empty, however late that arrives. */
  configuredValue?: unknown
  disabled?: boolean
  /** The star of a required field, without the check. */
  starred?: boolean
  /** In place of the messages of the checks. */
  errorMsg?: string
  /** While it is hidden, its value is sent as null. */
  isClear?: boolean
  /** select, to-page: the keys that a choice sets to null. */
  clearValueKey?: readonly Key[]

  /** text: its keyboard, and a pattern that takes the place of `regExp`. */
  inputType?: InputType
  regExp?: string
  multiline?: boolean
  /** The most characters that can be typed. */
  maxChars?: number
  /** 'N' hides the ¥ of an amount. */
  showMoney?: 'Y' | 'N'

  /** select: `{ label, value }`. select-multiple: records that carry `labelKey` and `valueKey`. */
  options?: readonly object[]
  labelKey?: string
  /** select: reads a stored code that is no longer offered. */
  codes?: { text(code: string): string }
  /** As a record, it names the keys in the rows of a request's answer. */
  valueKey?: string | { label: string; value: string }
  maxCount?: number
  isRequestData?: boolean
  requestInfo?: { requestUrl: string; method: 'get' | 'post'; params?: readonly FieldParam<Key>[] }

  /** file, aloneFile: the attachment group that it edits. */
  fileType?: string
  /** One file unless it says more. */
  max?: number
  sourceType?: string
  ocrType?: OcrType
  /** Which key of a reading goes to which key of the form. */
  orcMap?: readonly { ocrValueKey: string; valueKey: Key }[]

  /** to-page: the screen that answers with a `ToPageReply`. */
  url?: string
  params?: readonly FieldParam<Key>[]
  /** Its screen's `page.given`, for what is too much for a link. */
  gives?(data: Data): unknown
  /** The key that holds the row's text; of a select, while its value is none of the options. */
  showValueKey?: Key
  /** While disabled it still opens its screen, read-only. */
  disabledIsTo?: boolean
  /** A filled row has a cross that empties it. */
  clear?: boolean

  /** select-bank: where the record keeps branch and place, if not under `acctBrBnk` and its like. */
  bankKeys?: Omit<BankKeys<Key>, 'bank'>

  /** date-picker, time-picker: the value is a list of start and end. */
  isRange?: boolean
  /** Nothing later can be picked. A function is asked at each opening: `dateTime` means now. */
  latest?: string | (() => string)
}

/** What a screen that was opened with a `toPageKey` gives to `page.reply`. */
export interface ToPageReply {
  toPageKey: string
  /** Laid over the form's data. */
  value: object
  /** The text of the field's row. */
  showValue: string
}

/** The number 0 and false count as empty; the text "0" and a list without entries don't. */
export const isEmpty = (value: unknown) => !value

/** A pattern that can't be compiled is found nowhere. */
export function isFoundIn(pattern: string, value: unknown) {
  try {
    return new RegExp(pattern).test(String(value ?? ''))
  } catch {
    return false
  }
}

const spells = (text: unknown, number: unknown) =>
  typeof text === 'string' && text.trim() !== '' && Number(text) === number

function holds(wanted: unknown, value: unknown) {
  const pattern = typeof wanted === 'string' ? /^\/(.*)\/$/s.exec(wanted)?.[1] : undefined
  if (pattern !== undefined) return isFoundIn(pattern, value)
  return wanted === value || spells(wanted, value) || spells(value, wanted)
}

export function isShown({ showBy, showAtValue, showList }: ShowRule, data: FormRecord) {
  if (!showBy)
    return (showList ?? []).every(({ key, value }) => !key || (value ?? '') === '' || holds(value, data[key]))
  return showAtValue ? !isEmpty(data[showBy]) && isFoundIn(showAtValue, data[showBy]) : isEmpty(data[showBy])
}

export function isRequired({ required, requiredBy, requiredAtValue }: RequiredRule, data: FormRecord) {
  if (required || !requiredBy) return !!required
  return requiredAtValue ? isFoundIn(requiredAtValue, data[requiredBy]) : isEmpty(data[requiredBy])
}
