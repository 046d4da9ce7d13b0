import { route } from '@/platform/route'
import { AMOUNT, withoutZeros } from '@/utils/amountEntry'
import { filesOf, fromSubmit, groupsOf, toSubmit } from '@/utils/files/attachments'
import { copyOf } from '@/utils/copy'
import {
  isEmpty,
  isFoundIn,
  isRequired,
  isShown,
  type FieldParam,
  type FormRecord,
  type TemplateField,
  type InputType,
  type ToPageReply,
} from '@/utils/formTemplate'
import type { BankKeys } from '@/utils/places'
import { NUMBER } from '@/utils/patterns'

/** A field of the converted template. */
export type Field = TemplateField & {
  name: string
  label: string
  /** Tells fields apart, also those of one name, and stays the same when others come or go. */
  key: string
}

export interface Choice {
  label: string
  /** Of the type that its source gave it: the back end gets back what it sent. */
  value: string | number
}

/** No screen has this route: a field that names it picks in a sheet. */
export const TRADER_URL = '/pages/carProcurement/selectDeal'

const traderField: TemplateField = {
  type: 'to-page',
  name: 'traderId',
  showValueKey: 'traderName',
  label: '交易方',
  required: true,
  url: TRADER_URL,
  params: [
    { name: 'type', valueKey: 'ownerAccProperty', required: true },
    { name: 'brokerId', valueKey: 'brokerId' },
  ],
}

export function converFormTemplate(template: readonly TemplateField[]): Field[] {
  const seen: Record<string, number> = {}
  return template.map((written) => {
    const entry = written.type === 'to-trade-page' ? traderField : written
    const kind = [entry.type, entry.name, entry.fileType].join()
    seen[kind] = (seen[kind] ?? 0) + 1
    return { ...entry, name: entry.name ?? entry.ownName ?? '', label: entry.label ?? '', key: `${kind},${seen[kind]}` }
  })
}

const holdsFiles = ({ type }: Field) => type === 'file' || type === 'aloneFile'

export function defaultsOf(fields: Field[], source: 'defaultValue' | 'configuredValue') {
  const defaults: FormRecord = {}
  for (const field of fields) {
    if (field.name && !holdsFiles(field) && !isEmpty(field[source])) defaults[field.name] ??= field[source]
  }
  return defaults
}

export const isStarred = (field: Field, data: FormRecord) => !!field.starred || isRequired(field, data)

/** The attachment groups of a record. In a submitted copy that has come back they may stand in submit form. */
export const shownGroups = (data: FormRecord, displayKey: string) =>
  groupsOf(data, displayKey).flatMap((group) => (group.filePathVoList ? group : fromSubmit([group])))

/** The shown fields in order, each as a block of its own, except that neighbouring tiles share one. */
export function layOut(fields: Field[], data: FormRecord) {
  const blocks: { key: string; field: Field; tiles?: Field[] }[] = []
  let grids = 0
  for (const field of fields.filter((field) => isShown(field, data))) {
    const tiles = blocks.at(-1)?.tiles
    if (field.type !== 'aloneFile') blocks.push({ key: field.key, field })
    else if (tiles) tiles.push(field)
    else blocks.push({ key: `tiles,${++grids}`, field, tiles: [field] })
  }
  return blocks
}

const patterns: Partial<Record<InputType, RegExp>> = {
  money: AMOUNT[0],
  phone: /^1\d{10}$/,
  vinNo: /^\w{6}(\w{11})?$/,
  bankCardNo: /^\d{12,30}$/,
  idCardNo: /^[\dXx]{15}([\dXx]{3})?$/,
  number: /^\d+$/,
}

/** The message of the check that a field fails. A hidden or locked field fails none. */
export function faultOf(field: Field, data: FormRecord, displayKey: string) {
  if (field.type === 'title' || field.disabled || !isShown(field, data)) return
  const value = holdsFiles(field)
    ? filesOf(shownGroups(data, displayKey), field.fileType ?? '')
    : data[field.type === 'select-city' ? 'selectBankProCity' : field.name]

  if (isEmpty(value) || (Array.isArray(value) && !value.length)) {
    return isRequired(field, data) ? field.errorMsg || `${field.label}不能为空` : undefined
  }
  const pattern = (field.inputType && patterns[field.inputType]?.source) ?? field.regExp
  const broken = pattern && !holdsFiles(field) && !isFoundIn(pattern, withoutZeros(String(value)))
  const noNumber = field.inputType === 'digit' && !NUMBER.test(String(value))
  if (broken || noNumber) return field.errorMsg || `请输入正确的${field.label}`
}

/** Where two fields share a name or a group, it is enough that one of them is shown. */
export function copyToSend(fields: Field[], data: FormRecord, displayKey: string, submitKey: string) {
  const copy = copyOf(data)
  const shown = fields.filter((field) => isShown(field, data))

  for (const { name, isClear } of fields) {
    if (isClear && !isEmpty(data[name]) && !shown.some((field) => field.name === name)) copy[name] = null
  }

  const groups = shownGroups(copy, displayKey)
  if (!groups.length) return copy
  const edits = (some: Field[], fileType: string) => some.some((field) => field.fileType === fileType)
  const kept = groups.filter(({ fileType }) => edits(shown, fileType) || !edits(fields, fileType))
  return { ...copy, [displayKey]: kept, [submitKey]: toSubmit(kept) }
}

/** The parameters that have a value, or the message about a required one that has none. */
export function fillParams(params: readonly FieldParam[] = [], fields: Field[], data: FormRecord) {
  const values: FormRecord = {}
  let missing: string | undefined
  for (const { name, valueKey, defaultValue, required, toJSON } of params) {
    const value = (valueKey && data[valueKey]) || defaultValue
    if (!isEmpty(value)) values[name] = toJSON ? JSON.stringify(value) : value
    else if (required) missing = `[${fields.find((field) => field.name === valueKey)?.label ?? name}] 不能为空`
  }
  return { values, missing }
}

export function createToPageUrl(url: string, toPageKey: string, values: FormRecord, readOnly = false) {
  const query = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, String(value)]))
  return route(url, { ...query, toPageKey, ...(readOnly && { disabled: true, dis: true }) })
}

export function toPageText({ name, showValueKey }: Field, data: FormRecord) {
  if (showValueKey && !isEmpty(data[showValueKey])) return String(data[showValueKey])
  const value = data[name]
  return isEmpty(value && typeof value === 'object' ? Object.keys(value).length : value) ? '' : '已完善'
}

const cleared = ({ clearValueKey = [] }: Field) => Object.fromEntries(clearValueKey.map((key) => [key, null]))

export const choiceChange = (field: Field, value: unknown): FormRecord => ({ [field.name]: value, ...cleared(field) })

export const replyChange = (field: Field, { value, showValue }: ToPageReply): FormRecord => ({
  ...value,
  ...(field.showValueKey && { [field.showValueKey]: showValue }),
  ...cleared(field),
})

export const clearChange = ({ name, showValueKey = name }: Field): FormRecord => ({ [name]: '', [showValueKey]: '' })

export const bankParts: Partial<Record<Field['type'], 'bank' | 'city' | 'branch'>> = {
  'select-bank': 'bank',
  'select-city': 'city',
  'select-branch': 'branch',
}

/** City and branch belong to the bank field that is shown. */
export function bankKeysOf(fields: Field[], data: FormRecord): BankKeys {
  const bank = fields.find((field) => field.type === 'select-bank' && isShown(field, data))
  return { bank: bank?.name ?? '', branch: 'acctBrBnk', branchNo: 'acctBrBnkNo', ...bank?.bankKeys }
}

/** What a document's reading writes into the form; nothing for what it could not read. */
export function readingChange({ orcMap = [] }: Field, fields: Field[], reading: object | null | undefined) {
  const change: FormRecord = {}
  for (const [key, value] of Object.entries(reading ?? {})) {
    const target = orcMap.find(({ ocrValueKey }) => ocrValueKey === key)?.valueKey
    if (!target || (value ?? '') === '') continue
    const isDate = fields.some(({ name, type }) => name === target && type === 'date-picker')
    change[target] = isDate ? String(value).replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3') : value
  }
  return change
}

/** The choices of a select field: the rows that were `answered`, else the template's own. */
export function choicesOf({ options = [], labelKey, valueKey }: Field, answered?: readonly object[]): Choice[] {
  const own = { label: labelKey ?? 'label', value: typeof valueKey === 'string' ? valueKey : 'value' }
  const keys = answered && typeof valueKey === 'object' ? valueKey : own
  return ((answered ?? options) as FormRecord[]).map((row) => ({
    label: String(row[keys.label] ?? ''),
    value: row[keys.value] as Choice['value'],
  }))
}
