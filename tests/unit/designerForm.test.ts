/*
 * Checks the fields of forms built in a designer: how stored values are loaded, corrected and sent
 * back, which defaults fill a new form, and which message a wrong value brings. The field helper
 * builds a description of one field, and the tables vary its settings.
 */
import { expect, test } from 'vitest'
import { countFailure, ruleFailure } from '@/components/car-form/checks'
import type { DesignerField } from '@/components/car-form/fields'
import { initialValues, loadValues, submitValues } from '@/components/car-form/values'

type Settings = Partial<Omit<DesignerField, '__config__'>> & { config?: DesignerField['__config__'] }

/**
 * config is taken out of the settings and merged over the default __config__, so a row can set one
 * entry without losing the tag and label. Other settings replace a whole property, as __slot__:
 * null does.
 */
const field = (tag: string, { config, ...settings }: Settings = {}): DesignerField => ({
  __vModel__: 'x',
  __config__: { tag: `el-${tag}`, label: '资料', showLabel: true, ...config },
  __slot__: { options: [1, 2, 3].map((value) => ({ value, label: `${value}` })) },
  ...settings,
})
const group = (fileType: string) => ({
  fileType,
  filePathVoList: [{ filePath: `${fileType}.jpg`, ossFilePathList: [] }],
})

// Bracketed text becomes a list for fields that hold several values; an input or a single select
// keeps it as text. Dates come back in the field's format, so '2024/1/5' gains zeros, and an
// impossible day such as 02-30 becomes null.
test.each<[string, Settings, unknown, unknown]>([
  ['checkbox-group', {}, '[A, B]', ['A', 'B']],
  ['checkbox-group', {}, '[]', []],
  ['select', {}, 'A[1]', 'A[1]'],
  ['input', {}, '[急] 周五前 [过户]', '[急] 周五前 [过户]'],
  ['time-picker', { 'is-range': true }, '[08:00:00, 18:00:00]', ['08:00:00', '18:00:00']],
  ['date-picker', {}, '2024年10月10日', '2024年10月10日'],
  ['date-picker', {}, '2024/1/5', '2024年01月05日'],
  ['date-picker', {}, '2024年02月30日', null],
  ['date-picker', {}, '待定', null],
  ['date-picker', { format: 'yyyyMMdd' }, '20241010', '20241010'],
  ['date-picker', { format: 'dd/MM/yyyy' }, '05/01/2024', '05/01/2024'],
  ['date-picker', { type: 'month', format: 'yyyy-MM' }, '2024-10', '2024-10'],
  ['date-picker', { type: 'daterange' }, '[2024-1-5, 2024-2-6]', ['2024年01月05日', '2024年02月06日']],
  ['time-picker', {}, '2024-10-10 8:05', '2024年10月10日 08时05分00秒'],
  ['time-picker', { format: 'HH:mm:ss' }, '08:05:09', '08:05:09'],
])('%s %j: stored %j goes back as %j', (tag, settings, stored, sent) => {
  const fields = [field(tag, settings)]
  // 'other' belongs to no field and must come through unchanged, brackets included.
  expect(submitValues(fields, loadValues(fields, { x: stored, other: '[a]' }))).toEqual({ x: sent, other: '[a]' })
})

test('defaults fill a new form, and only the JSON text of a record counts as stored values', () => {
  const fields = [
    field('date-picker', { __vModel__: 'day', config: { defaultValue: '2024年10月10日' } }),
    field('checkbox-group', { __vModel__: 'ticks', config: { defaultValue: [1] } }),
    field('input-number', { __vModel__: 'count', config: { defaultValue: 0 } }),
    field('input', { config: { defaultValue: '' } }),
  ]
  // The date default is turned into the picker's own format, and 0 counts as a default. The ticks
  // start empty although their default is [1].
  expect(initialValues(fields)).toEqual({ day: '2024-10-10 00:00:00', ticks: [], count: 0 })
  expect(loadValues(fields, '{"count":"2"}')).toEqual({ count: '2' })
  // 'null', '[1]' and '"a"' are valid JSON but not records, so parsing without an error is not
  // enough.
  for (const text of ['', 'undefined', 'null', '[1]', '"a"']) expect(loadValues(fields, text)).toEqual({})
})

const matching = (pattern: string): Settings => ({ config: { regList: [{ pattern, message: '格式不对' }] } })

// A blank text and an empty list count as missing, but [0] does not. Patterns work with or without
// slashes, and one that cannot be compiled is ignored. '88000.0000' passes a pattern for two
// decimals that its literal text does not match. Fields that are hidden, disabled or without a
// label raise no message.
test.each<[string, Settings, unknown, string | undefined]>([
  ['input', { config: { required: true } }, ' ', '请输入资料'],
  ['radio-group', { config: { required: true } }, [], '请输入资料'],
  ['radio-group', { config: { required: true } }, [0], undefined],
  ['input', { config: { required: true, showLabel: false } }, '', undefined],
  ['input', matching('/^\\d+$/'), 'a1', '格式不对'],
  ['input', matching('/^\\d+$/'), '11', undefined],
  ['input', matching('^\\d+$'), '', undefined],
  ['input', matching('/(/'), 'a', undefined],
  ['input-number', {}, '1.5', '只能输入数字'],
  ['input-number', {}, '88000.0000', undefined],
  ['input', matching('^\\d+(\\.\\d{2})?$'), '88000.0000', undefined],
  ['checkbox-group', { max: 2 }, [1, 2, 3], '资料最多选择2个'],
  ['checkbox-group', { min: 1 }, null, '资料最少选择1个'],
  ['checkbox-group', { min: 1, errorMsg: '请勾选' }, [], '请勾选'],
  ['checkbox-group', { min: 1, config: { showLabel: false } }, [], undefined],
  ['checkbox-group', { min: 1, disabled: true }, [], undefined],
  ['select', { __slot__: null, config: { required: true } }, '', undefined],
  ['cascader', { config: { required: true } }, undefined, undefined],
  ['upload', { config: { required: true } }, undefined, '资料不能为空'],
  ['upload', { config: { required: true }, showBy: 'y', showAtValue: '2' }, undefined, undefined],
])('%s %j with %j: %s', (tag, settings, x, message) => {
  const checked = field(tag, settings)
  // The rules are asked first, and the number of choices matters when they find nothing.
  expect(ruleFailure(checked, { x }) ?? countFailure(checked, { x })).toBe(message)
})

test('the files of a hidden field are not sent, those without a field are', () => {
  const fields = ['1', '2'].map((at) => field('upload', { __vModel__: `at${at}`, showBy: 'y', showAtValue: at }))
  // y holds the number 1, which matches the showAtValue '1' and shows at1. at2 is hidden and drops
  // out, while older has no field and is kept.
  const values = { y: [1], formFileRespVoList: ['at1', 'at2', 'older'].map(group) }
  expect(submitValues(fields, values)).toEqual({
    ...values,
    formFileDtoList: ['at1', 'older'].map((fileType) => ({ fileType, filePathList: [`${fileType}.jpg`] })),
  })
})
