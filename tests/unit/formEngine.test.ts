/*
 * Checks the form engine from its rules to the drawn component: what is shown, required or
 * refused, what a submitted copy holds, and how defaults, remote options, uploads and photo
 * recognition change the data. Plain functions are called directly, formOf runs the composables
 * together over one form, and screenOf draws the component over an edit form. Where timing
 * matters, requests stay open until the test answers them by number, so answers can arrive in any
 * order. The tests await settled where an effect follows later.
 */
import { describe, expect, test, vi } from 'vitest'
import { computed, h, reactive, ref } from 'vue'
import { fuelTypClass } from '@/codes/stock'
import CarFormDynamic from '@/components/car-form-dynamic/car-form-dynamic.vue'
import {
  converFormTemplate,
  copyToSend,
  createToPageUrl,
  faultOf,
  fillParams,
  replyChange,
} from '@/components/car-form-dynamic/formDynamicUtils'
import { useFormData } from '@/components/car-form-dynamic/useFormData'
import { useFormFiles } from '@/components/car-form-dynamic/useFormFiles'
import { useRemoteOptions } from '@/components/car-form-dynamic/useRemoteOptions'
import { applyFormConfig, loadFormConfig, useFormConfig } from '@/composables/formConfig'
import { useEditForm } from '@/composables/useEditForm'
import { Reported } from '@/platform/messages'
import { parseRoute } from '@/platform/route'
import type { StoredFile } from '@/utils/files/attachments'
import type { ChatFile } from '@/utils/files/chatFiles'
import { isRequired, isShown, type FormRecord, type TemplateField } from '@/utils/formTemplate'
import { byHand, onPage, settled } from '../support/screen'

/** Of each tile that was drawn, what its uploads are given to. */
const receivers = vi.hoisted((): ((file: StoredFile) => void)[] => [])
// Replaces the upload by one that merely stores its callback, so a test can deliver a file
// whenever it likes. vi.mock and vi.hoisted are both moved ahead of the imports, so the list
// exists when the mock needs it.
vi.mock('@/composables/useUpload', () => ({ useUpload: (receive: never) => void receivers.push(receive) }))

type Settings = Partial<TemplateField>
/**
 * Runs the settings through converFormTemplate, so the tests work with converted fields; the type
 * is 'text' unless a setting names another.
 */
const fieldsOf = (...all: Settings[]) => converFormTemplate(all.map((field) => ({ type: 'text', ...field })))
const file = (filePath: string) => ({ filePath, ossFilePathList: [] })
const group = (fileType: string, ...paths: string[]) => ({ fileType, filePathVoList: paths.map(file) })

/** A form over these fields, and the requests that it makes. */
function formOf(fields: Settings[], record: object = {}) {
  const { asked, ask } = byHand<unknown, object>()
  // All addresses share one queue. The parsed body is kept as the question, so a request made here
  // needs a JSON body.
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => Response.json(await ask(JSON.parse(`${body}`))))
  // reactive unwraps this ref, so assigning given.value acts like a parent that passes another
  // record.
  const given = ref(record)
  const template = fieldsOf(...fields)
  const parts = onPage(() => {
    const form = useFormData(reactive({ formTemplate: template, defaultFormData: given }))
    return { form, options: useRemoteOptions(form), files: useFormFiles(form, () => 'files') }
  })
  // The number counts requests in the order they were made, whatever the order of the answers. A
  // code in the third argument replaces the one for success, which makes the answer fail.
  async function answer(at: number, data: unknown, more = {}) {
    await asked[at]!.answer({ code: '000000', data, ...more })
    await settled()
  }
  return { ...parts, given, asked, answer }
}

describe('rules', () => {
  // All entries with a value have to hold, and the one without is passed over. Plain values must
  // match as a whole, while text between slashes is a pattern, so '/^[12]$/' also takes the number
  // 2.
  const both = [{ key: 'a', value: 'SG' }, { key: 'b', value: '/^[12]$/' }, { key: 'ignored' }]
  // Without showAtValue a field shows while the other is empty: 0 counts as empty, the text '0'
  // doesn't. showAtValue is a pattern, so 'C' is found in 'NEW_CAR', but a missing value doesn't
  // match even '^$'. Where showBy and showList are both given, showBy decides. The broken pattern
  // '/(/' hides the field and must not throw.
  test.each<[Settings, FormRecord, boolean]>([
    [{ showBy: 'a' }, { a: 0 }, true],
    [{ showBy: 'a' }, { a: '0' }, false],
    [{ showBy: 'a', showAtValue: 'C' }, { a: 'NEW_CAR' }, true],
    [{ showBy: 'a', showAtValue: '^$|C' }, {}, false],
    [{ showBy: 'a', showList: both }, {}, true],
    [{ showList: both }, { a: 'SG', b: 2 }, true],
    [{ showList: both }, { a: 'SG', b: 3 }, false],
    [{ showList: both }, { a: 'SGX', b: 2 }, false],
    [{ showList: [{ key: 'a', value: 1 }] }, { a: '1' }, true],
    [{ showList: [{ key: 'a', value: 0 }] }, { a: '' }, false],
    [{ showList: [{ key: 'a', value: '/(/' }] }, { a: '(' }, false],
  ])('%j over %j is shown: %s', (rule, data, shown) => expect(isShown(rule, data)).toBe(shown))

  // A plain required holds whatever requiredBy says. A requiredAtValue of null matches a missing
  // value, but leaving it out demands nothing. A null in the data isn't read as text, or 'n' would
  // be found in 'null'.
  test.each<[Settings, FormRecord, boolean]>([
    [{ required: true, requiredBy: 'a' }, { a: 'x' }, true],
    [{ requiredBy: 'a', requiredAtValue: null }, {}, true],
    [{ requiredBy: 'a' }, { a: 'x' }, false],
    [{ requiredBy: 'a', requiredAtValue: 'ONLINE' }, { a: 'ONLINE' }, true],
    [{ requiredBy: 'a', requiredAtValue: 'n' }, { a: null }, false],
  ])('%j over %j is required: %s', (rule, data, required) => expect(isRequired(rule, data)).toBe(required))
})

describe('checks', () => {
  // The last argument names the key under which the record holds its file groups.
  const fault = (settings: Settings, data: FormRecord) =>
    faultOf(fieldsOf({ name: 'x', label: '甲', ...settings })[0]!, data, 'files')

  // The pattern '.' would let '-1' pass, so the rule for money stays in force beside a regExp.
  // Zeros at the end don't count as decimals: '15000.5000' is taken and '12.345' is not. An empty
  // text passes, since emptiness is the business of required. Of the lengths tried, a VIN may have
  // 6 or 17 characters but not 10, and an identity number 15 or 18 but not 16.
  test.each<[Settings, unknown[], unknown[]]>([
    [
      { inputType: 'money', regExp: '.' },
      ['12.', '12.3', '0', 12.5, '15000.5000', ''],
      ['12.345', '-1', '.5', '1,000'],
    ],
    [{ inputType: 'phone' }, ['19912345678', '10000000000'], ['1991234567', '29912345678']],
    [{ inputType: 'vinNo' }, ['183294', 'LMC3A8B26N0183294'], ['LMC3A8B26N']],
    [{ inputType: 'bankCardNo' }, ['629999001234'], ['62999900123']],
    [{ inputType: 'idCardNo' }, ['99010119900307451X', '990101900307451'], ['9901011990030745']],
    [{ inputType: 'number' }, ['007'], ['1.5']],
    [{ inputType: 'digit' }, ['0.85', '12', 3.5], ['0,85', '1.2.3', '3万']],
    [{ inputType: 'email', regExp: '@' }, ['a@b'], ['ab']],
  ])('%j takes %j and refuses %j', (settings, right, wrong) => {
    for (const x of right) expect(fault(settings, { x })).toBeUndefined()
    for (const x of wrong) expect(fault(settings, { x })).toBe('请输入正确的甲')
  })

  // An empty list and a money value of the number 0 are empty, while the text '0' is a value. A
  // file field looks at the group of its own fileType, not at x or another group, and select-city
  // reads selectBankProCity. Hidden fields are not checked at all, except that to-trade-page
  // ignores showBy and has its own name in the message.
  test.each<[Settings, FormRecord, string | undefined]>([
    [{ type: 'select-multiple' }, { x: [] }, '甲不能为空'],
    [{ required: false, starred: true }, {}, undefined],
    [{ errorMsg: '请填写' }, {}, '请填写'],
    [{ inputType: 'money' }, { x: 0 }, '甲不能为空'],
    [{ inputType: 'money' }, { x: '0' }, undefined],
    [{ type: 'file', fileType: '1' }, { x: 'a', files: [group('1'), group('2', 'a')] }, '甲不能为空'],
    [{ type: 'aloneFile', fileType: '1' }, { files: [group('1', 'a')] }, undefined],
    [{ type: 'select-city' }, { selectBankProCity: '江苏省--南京市' }, undefined],
    [{ showBy: 'a' }, { a: 'hides' }, undefined],
    [{ showBy: 'a', inputType: 'phone' }, { a: 'hides', x: '1' }, undefined],
    [{ type: 'to-trade-page', showBy: 'a' }, { a: 'ignored' }, '交易方不能为空'],
  ])('required %j over %j: %s', (settings, data, message) =>
    expect(fault({ required: true, ...settings }, data)).toBe(message),
  )
})

test('the copy to send drops what is hidden, unless a shown field holds it too', () => {
  const hidden = { showBy: 'mode' }
  // The name and the fileType 'twin' each belong to a hidden and a shown field, and the shown one
  // has to save the value. 'kept' is hidden too but lacks isClear.
  const fields = fieldsOf(
    { name: 'cleared', isClear: true, ...hidden },
    { name: 'kept', ...hidden },
    { name: 'twin', isClear: true, ...hidden },
    { name: 'twin' },
    { type: 'file', fileType: 'hidden', ...hidden },
    { type: 'file', fileType: 'twin', ...hidden },
    { type: 'file', fileType: 'twin' },
  )
  // Built anew on each call, so the expectations don't share objects with data and would notice if
  // copyToSend wrote into it.
  const record = () => ({
    mode: 'x',
    cleared: '1',
    kept: '2',
    twin: '3',
    files: [group('hidden', 'a'), group('twin', 'b', 'c'), group('no field')],
  })
  // The submit form of the files: bare paths by type. A group without files stays as an empty
  // list, and so does one that belongs to no field.
  const submitted = [
    { fileType: 'twin', filePathList: ['b', 'c'] },
    { fileType: 'no field', filePathList: [] },
  ]
  const data = record()
  const send = (submitKey: string, from: FormRecord = data) => copyToSend(fields, from, 'files', submitKey)

  // With one key for both, the submit form takes the place of the files. The cleared field is sent
  // as null and not left out.
  expect(send('files')).toEqual({ ...record(), cleared: null, files: submitted })
  // With a key of its own, the files keep their shape beside the list and lose just the hidden
  // group.
  expect(send('sent')).toMatchObject({ files: record().files.slice(1), sent: submitted })
  expect(data).toEqual(record())
  // The only group is hidden, so the stale list has to be replaced by an empty one. Without any
  // groups, as in the next line, the key isn't added.
  expect(send('sent', { mode: 'x', files: [group('hidden', 'a')], sent: ['stale'] }).sent).toEqual([])
  expect(send('sent', { files: [] })).not.toHaveProperty('sent')
})

test('a submitted copy that is handed back keeps its photos', async () => {
  const { form, files, given } = formOf([{ type: 'file', fileType: '1', required: true }], { files: [group('1', 'a')] })
  const send = () => copyToSend(form.fields, form.data, 'files', 'files')
  // The form now holds filePathList where it had filePathVoList. The photo must still satisfy the
  // required check and be sent again.
  given.value = send()
  await settled()
  expect(faultOf(form.fields[0]!, form.data, 'files')).toBeUndefined()
  expect(send().files).toEqual([{ fileType: '1', filePathList: ['a'] }])
  // An upload has to join the existing group even in that shape, after 'a' and under the same
  // type.
  files.add(file('b'), '1')
  expect(send().files).toEqual([{ fileType: '1', filePathList: ['a', 'b'] }])
})

describe('over an edit form', () => {
  function screenOf(fields: Settings[]) {
    // Records and configurations wait in separate queues, so either can be made to arrive first.
    const [records, configs] = [byHand<void, FormRecord>(), byHand<void, object>()]
    vi.stubGlobal('fetch', async () => Response.json(await configs.ask()))
    const [save, draft] = [vi.fn(), vi.fn()]
    const { edit } = onPage(
      () => {
        const config = useFormConfig('carTrans')
        // Computed, so a configuration that arrives late changes the template of a form that is
        // already drawn.
        const template = computed(() => applyFormConfig(fieldsOf(...fields), config.value))
        return { template, edit: useEditForm<FormRecord>({ empty: () => ({}), load: records.ask, save, draft }) }
      },
      ({ edit, template }) =>
        edit.data ? h(CarFormDynamic<FormRecord>, { of: edit, formTemplate: template.value }) : null,
    )
    async function configure(entries?: object[]) {
      // Without entries the request for the configuration fails, and the form has to work with its
      // plain template.
      await configs.asked[0]!.answer(
        entries ? { code: '000000', data: { formJson: JSON.stringify(entries) } } : { code: 500 },
      )
      await settled()
    }
    // Answers the newest request for a record, which after a reload is the second one.
    return { edit, save, draft, configure, load: (record: FormRecord) => records.asked.at(-1)!.answer(record) }
  }

  // Setting the value alone tells Vue nothing, so the input event is sent as well. Object.assign
  // returns the input itself, which allows the chain.
  function type(label: string, value: string) {
    const input = document.querySelector<HTMLInputElement>(`[aria-label=${label}] input`)!
    Object.assign(input, { value }).dispatchEvent(new Event('input'))
  }

  test('what is typed is checked and saved in submit form, and a new record starts clean', async () => {
    const { edit, save, draft, load, configure } = screenOf([
      { name: 'a', label: 'A', required: true },
      { name: 'b', defaultValue: 'B' },
    ])
    await configure()
    await load({ id: 1, carFiles: [group('1', 'x')] })
    // Filling in the default 'B' must not count as a change by the user.
    expect(edit.changed).toBe(false)

    // The required field a is empty, which stops the submit but not the draft.
    await edit.submit()
    await edit.saveDraft()
    expect(save).not.toHaveBeenCalled()
    // The photos, loaded as carFiles, are handed over in submit form under submitName.
    const sent = { id: 1, b: 'B', submitName: [{ fileType: '1', filePathList: ['x'] }] }
    expect(draft.mock.lastCall).toMatchObject([sent])
    type('A', 'typed')
    await edit.submit()
    expect(save.mock.lastCall).toMatchObject([{ ...sent, a: 'typed' }])

    // Not awaited, because the reload waits for the record that the next line delivers.
    void edit.reload()
    await load({ a: 'other' })
    await edit.submit()
    // toEqual also shows that the id, the photos and the typed text of the first record are gone.
    expect(save.mock.lastCall).toEqual([{ a: 'other', b: 'B' }])
  })

  // Both orders must end alike. An empty text counts as empty and takes 'D', while a stored 0 is a
  // value and stays.
  test.each(['before', 'after'])('a configuration that comes %s the record fills only empty fields', async (when) => {
    const names = ['empty', 'stored', 'zero', 'typed']
    const { edit, load, configure } = screenOf(names.map((name) => ({ name, label: name })))
    const entries = names.map((name) => ({ name, defaultValue: 'D' }))
    if (when === 'before') await configure(entries)
    await load({ empty: '', stored: 'S', zero: 0 })
    type('typed', 'T')
    if (when === 'after') await configure(entries)
    expect(edit.form).toEqual({ empty: 'D', stored: 'S', zero: 0, typed: 'T' })

    // A default is given once: a field that the user empties afterwards must stay empty.
    type('empty', '')
    await settled()
    expect(edit.form.empty).toBe('')
  })

  test('a default that the user took out stays out until a reload drops what was typed', async () => {
    const { edit, load, configure } = screenOf(['fee', 'rent'].map((name) => ({ name, label: name })))
    await configure(['fee', 'rent'].map((name) => ({ name, defaultValue: '500' })))
    await load({ fee: '' })
    type('fee', '')
    // The record comes back with an empty fee each time, so the form has to remember that the user
    // emptied it, or 500 would return.
    for (const how of ['look', 'refresh'] as const) {
      void edit[how]()
      await load({ fee: '' })
      expect(edit.form).toEqual({ fee: '', rent: '500' })
    }
    // reload drops what was typed, that memory included, so 500 comes back and nothing counts as
    // changed.
    void edit.reload()
    await load({ fee: '' })
    expect([edit.form, edit.changed]).toEqual([{ fee: '500', rent: '500' }, false])
  })

  test('an upload reaches its own field, also when that has moved or gone meanwhile', async () => {
    const { edit, load, configure } = screenOf(
      ['a', 'b', 'c'].map((name) => ({ type: 'aloneFile', name, label: name, fileType: name })),
    )
    await load({})
    // Earlier tests may have left receivers in the list, so the last three are taken, those of a,
    // b and c.
    const [first, second] = receivers.slice(-3)
    // a disappears and b moves up to its place. A receiver that held on to its position, the
    // second, would now put the file of b into c.
    await configure([{ name: 'a', isShow: false }])
    first!(file('for a'))
    second!(file('for b'))
    // The file for a is kept although its field is no longer shown.
    expect(edit.form.carFiles).toEqual([group('a', 'for a'), group('b', 'for b')])
  })
})

// The text '2' finds the option with the number 2. '01' is not among the options and is read from
// the codes instead. A money value of the number 0 reads as empty, just as the checks treat it.
test.each<[Settings, unknown, string]>([
  [{ type: 'select-multiple', options: [{ value: 2, label: '第2项' }] }, ['2'], '第2项'],
  [{ type: 'select', options: [{ value: '04', label: '汽油' }], codes: fuelTypClass }, '01', '柴油汽油'],
  [{ type: 'text', inputType: 'money' }, 0, '请输入'],
])('a field %j that holds %j reads %s', async (settings, x, text) => {
  const form = { x }
  onPage(
    () => {},
    () => h(CarFormDynamic<FormRecord>, { formTemplate: fieldsOf({ name: 'x', ...settings }), defaultFormData: form }),
  )
  await settled()
  expect(document.querySelector('.control button')!.textContent).toContain(text)
})

test('a link carries the values unchanged, and its answer is cleared last', () => {
  const fields = fieldsOf({ name: 'a', label: '甲', showValueKey: 'text', clearValueKey: ['b'] })
  // toJSON turns the value into text. flag falls back to its default, so a is the one required
  // parameter that can be missing; absent is optional and left out when it has no value.
  const params = [
    { name: 'formData', valueKey: 'a', required: true, toJSON: true },
    { name: 'flag', valueKey: 'b', required: true, defaultValue: 'N' },
    { name: 'absent', valueKey: 'c' },
  ]
  expect(fillParams(params, fields, {}).missing).toBe('[甲] 不能为空')

  const { values } = fillParams(params, fields, { a: { note: '5%&dis=1' } })
  // The value holds '%' and '&', so it has to be encoded, or 'dis=1' would become a parameter of
  // its own. The address already has a query, and its val has to survive.
  expect(parseRoute(createToPageUrl('/pages/x?val=1', 'a', values)).query).toEqual({
    val: '1',
    formData: '{"note":"5%&dis=1"}',
    flag: 'N',
    toPageKey: 'a',
  })
  expect(createToPageUrl('/pages/x', 'a', {}, true)).toBe('/pages/x?toPageKey=a&disabled=true&dis=true')

  const reply = { toPageKey: 'a', value: { a: 1, b: 2 }, showValue: '一' }
  // The answer brings 2 for b, but clearValueKey is applied after it, so b ends as null. showValue
  // goes to the field that showValueKey names.
  expect(replyChange(fields[0]!, reply)).toEqual({ a: 1, b: null, text: '一' })
})

test('a given record wins over the defaults, and an equal one changes nothing', async () => {
  const record = { b: '', list: [1] }
  const { form, given } = formOf(
    [
      { name: 'a', defaultValue: 'A' },
      { name: 'b', defaultValue: 'B' },
    ],
    record,
  )
  // An empty text in the record holds against a defaultValue of the template, whereas a configured
  // default fills it.
  expect(form.data).toEqual({ a: 'A', b: '', list: [1] })

  const { list } = form.data
  form.change({ a: 'typed' })
  // The new list is equal to the old one but another object. The fields that this record leaves
  // out, a and b, keep their values.
  given.value = { list: [1], late: 'L' }
  await settled()
  expect(form.data).toEqual({ a: 'typed', b: '', list: [1], late: 'L' })
  // Identity is checked here: replacing the list by an equal one would count as a change for
  // whatever watches it.
  expect(form.data.list).toBe(list)
})

test('a screen may hand back every change that it is told, and add a chat file that no field shows', async () => {
  const record = ref<FormRecord>({ note: 'loaded' })
  const form = ref<{ addWxFile(file: ChatFile): void; noSubmit(): FormRecord; submit(): Promise<FormRecord> }>()
  const formTemplate = fieldsOf({ name: 'a', required: true })
  // Hands back a copy each time. If an equal copy counted as a change, this would go round without
  // end; two calls are expected in all.
  const told = vi.fn((data: FormRecord) => (record.value = { ...data }))
  onPage(
    () => {},
    () =>
      h(CarFormDynamic<FormRecord>, { ref: form, formTemplate, defaultFormData: record.value, onFormDataChange: told }),
  )
  await settled()
  form.value!.addWxFile({ fileType: '9', filePath: 'chat/a.pdf', fileUrl: 'https://files/a.pdf' })
  await settled()

  expect(told).toHaveBeenCalledTimes(2)
  expect(record.value).toMatchObject({ note: 'loaded', carFiles: [{ fileType: '9' }] })
  // noSubmit returns the data without a check, though a is required and empty; submit, on the next
  // line, rejects for that reason.
  expect(form.value!.noSubmit().submitName).toEqual([{ fileType: '9', filePathList: ['chat/a.pdf'] }])
  await expect(form.value!.submit()).rejects.toBeInstanceOf(Reported)
})

test('remote options are asked once for each set of parameters, and a former answer is dropped', async () => {
  const { form, options, asked, answer } = formOf([
    {
      type: 'select',
      name: 'feeId',
      isRequestData: true,
      requestInfo: { requestUrl: '/fees', method: 'post', params: [{ name: 'typ', valueKey: 'kind', required: true }] },
      valueKey: { value: 'id', label: 'feeNm' },
    },
    { name: 'kind', label: '费用类型' },
  ])
  const fee = form.fields[0]!
  // As long as a required parameter is empty nothing is asked, and the message names the field
  // that is missing.
  expect(options.of(fee).missing).toBe('[费用类型] 不能为空')

  // note is no parameter, so the change to it asks nothing and two requests remain.
  for (const change of [{ kind: 'CAR' }, { note: 'typing' }, { kind: 'DAILY' }]) {
    form.change(change)
    await settled()
  }
  expect(asked.map(({ question }) => question)).toEqual([{ typ: 'CAR' }, { typ: 'DAILY' }])
  // The later question is answered first. The answer for CAR then comes too late and must not
  // replace the list for DAILY.
  await answer(1, [{ id: 2, feeNm: '房租' }])
  await answer(0, [{ id: 1, feeNm: '整备费' }])
  expect(options.of(fee).choices).toEqual([{ value: 2, label: '房租' }])

  // A refresh asks again for the same parameters. When that fails, the choices already there stay.
  void options.refresh(fee)
  await answer(2, null, { code: 500 })
  expect(options.of(fee).choices).toHaveLength(1)

  // The answer for CAR was dropped earlier, so it is asked once more, as the fourth request. Until
  // it comes the list is empty and doesn't offer the choices of DAILY.
  form.change({ kind: 'CAR' })
  await settled()
  expect(options.of(fee).choices).toEqual([])
  expect(asked).toHaveLength(4)
})

test('fields that ask the same share one request, also while one of them is hidden', async () => {
  const remote: Settings = {
    type: 'select',
    isRequestData: true,
    requestInfo: { requestUrl: '/bodies', method: 'post' },
  }
  // payee is hidden until mode is 'Y', and the answer arrives before that.
  const { form, options, asked, answer } = formOf([
    { ...remote, name: 'payer', valueKey: { value: 'id', label: 'name' } },
    { ...remote, name: 'payee', valueKey: { value: 'name', label: 'name' }, showBy: 'mode', showAtValue: 'Y' },
  ])
  await answer(0, [{ id: 1, name: '甲' }])
  form.change({ mode: 'Y' })
  await settled()
  expect(asked).toHaveLength(1)
  // Each field reads the shared rows through its own valueKey, the id for one and the name for the
  // other, so the rows must be shared before they are turned into choices.
  expect(form.fields.map((field) => options.of(field).choices[0]?.value)).toEqual([1, '甲'])
})

describe('recognition', () => {
  test('fills only what it has read, and nothing once its photo is gone', async () => {
    const orcMap = ['vinNo', 'carNo', 'date', 'text'].map((key) => ({ ocrValueKey: key, valueKey: `my-${key}` }))
    const { form, files, answer } = formOf(
      [
        { type: 'file', fileType: '142', ocrType: 'vehicleLicenseVEH', orcMap },
        { type: 'date-picker', name: 'my-date' },
      ],
      { 'my-carNo': 'typed' },
    )
    // Two photos mean two requests: number 0 reads 'wrong' and number 1 reads 'right'.
    for (const path of ['wrong', 'right']) files.add(file(path), '142', form.fields[0])
    files.remove(file('wrong'), '142')
    // Typed after the photos were added, so their answers must not overwrite it.
    form.change({ 'my-text': 'typed since' })
    // The empty carNo leaves what was typed. The number 20210618 becomes '2021-06-18' because
    // my-date is a date-picker, and owner has no entry in the map and is dropped.
    await answer(1, { vinNo: 'RIGHT', carNo: '', date: 20210618, text: '20210618', owner: 'unmapped' })
    // This photo was removed before its answer came, so nothing of it may be filled in.
    await answer(0, { vinNo: 'WRONG' })
    expect(form.data).toEqual({
      files: [group('142', 'right')],
      'my-vinNo': 'RIGHT',
      'my-carNo': 'typed',
      'my-date': '2021-06-18',
      'my-text': 'typed since',
    })

    const told = { 'my-vinNo': 'RIGHT', 'my-carNo': 'typed', 'my-date': '2021-06-18', 'my-text': 'typed since' }
    files.add(file('back'), '142', form.fields[0])
    await answer(2, { carNo: 'BACK' })
    // carNo was typed before this photo was added, so what is read may replace it. Fields that
    // this answer doesn't mention keep what 'right' had filled in.
    expect(form.data).toMatchObject({ ...told, 'my-carNo': 'BACK' })

    // Taking the photos away leaves the values that were read from them in place.
    for (const path of ['right', 'back']) files.remove(file(path), '142')
    expect(form.data).toMatchObject({ ...told, 'my-carNo': 'BACK' })
    files.add(file('half'), '142', form.fields[0])
    await answer(3, { vinNo: 'HALF' })
    // With the earlier photos gone, a new one that reads just the VIN empties the rest that they
    // had filled, 'BACK' and the date. The text typed by hand stays.
    expect(form.data).toMatchObject({ ...told, 'my-vinNo': 'HALF', 'my-carNo': '', 'my-date': '' })
  })

  // A value that lands in a shown field stops the submit that was waiting. One that goes to a
  // hidden field, or to a key without any field, lets it pass, but a refused invoice stops it even
  // then.
  test.each([
    ['filled', 'seen', 'stops'],
    ['filled', 'hidden', 'lets go'],
    ['filled', 'without a row', 'lets go'],
    ['refused', 'without a row', 'stops'],
  ])('that has %s what is %s %s a submit', async (outcome, valueKey, ending) => {
    const ocrType = outcome === 'refused' ? 'invoiceOcr' : 'idCardFace'
    const { files, form, answer } = formOf([
      { type: 'file', fileType: '1', ocrType, orcMap: [{ ocrValueKey: 'name', valueKey }] },
      { name: 'seen' },
      { name: 'hidden', showBy: 'mode', showAtValue: 'x' },
    ])
    files.add(file('a'), '1', form.fields[0])
    // Called while the recognition is still open, so settled has to wait for the answer before it
    // decides.
    const submit = files.settled().then(
      () => 'lets go',
      () => 'stops',
    )
    await answer(0, { name: '陆星野' }, outcome === 'refused' ? { code: 'FEE_ERR_10001', errorMsg: '已录入' } : {})
    expect(await submit).toBe(ending)
  })

  test('keeps the refusal of an invoice until the next answer', async () => {
    const { form, files, answer } = formOf([{ type: 'aloneFile', fileType: '1042', ocrType: 'invoiceOcr' }])
    files.add(file('a'), '1042', form.fields[0])
    expect(files.reading).toBe(true)
    await answer(0, null, { code: 'FEE_ERR_10001', errorMsg: '已录入' })
    expect(form.data).toMatchObject({ errCode: 'FEE_ERR_10001', errMsg: '已录入' })
    expect(files.reading).toBe(false)

    files.remove(file('a'), '1042')
    files.add(file('b'), '1042', form.fields[0])
    await answer(1, null, { code: 500 })
    // The second answer has failed as well, but it says nothing about the invoice, so the code and
    // message of the first must be gone.
    expect(form.data).toMatchObject({ errCode: '', errMsg: '' })
  })
})

test('a configuration switches the fields that it names, as far as the screen reads it', async () => {
  const load = (formJson: string) => {
    // The configuration is a JSON text inside the JSON answer, so it can be broken even when the
    // answer itself is sound.
    vi.stubGlobal('fetch', async () => Response.json({ code: '000000', data: { formJson } }))
    return loadFormConfig('priceSign')
  }
  const template = fieldsOf(
    { name: 'a' },
    { name: 'b', required: true, defaultValue: 'B' },
    { name: 'c' },
    { name: 'd' },
  )
  // The null at the end must be passed over without spoiling the other entries.
  const entries = await load(
    '[{"name":"a","isShow":false},{"name":"b","isRequired":false,"defaultValue":""},{"name":"c","isRequired":true,"defaultValue":"C"},null]',
  )
  const [a, b, c, d] = template
  // a is taken out. The empty default for b leaves its 'B' alone, and 'C' is stored as
  // configuredValue, apart from the defaultValue of the template. d isn't named and comes back as
  // it was.
  expect(applyFormConfig(template, entries)).toEqual([
    { ...b, required: false },
    { ...c, required: true, configuredValue: 'C' },
    d,
  ])
  // This screen reads isRequired alone, so a stays and 'C' is ignored. With keepRequired a
  // configuration can make c required but can't release b.
  expect(applyFormConfig(template, entries, { reads: ['isRequired'], keepRequired: true })).toEqual([
    a,
    b,
    { ...c, required: true },
    d,
  ])
  // A text that can't be parsed gives an empty list, so the caller has nothing to apply and no
  // error to catch.
  expect(await load('{broken')).toEqual([])
})
