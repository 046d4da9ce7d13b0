import { expect, test, vi } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import CarFormRow from '@/components/car-form-row/car-form-row.vue'
import CarInput from '@/components/car-input/car-input.vue'
import { ruleFault, useChecks, type CheckOptions, type Rule } from '@/composables/useChecks'
import { useEditForm } from '@/composables/useEditForm'
import { shownToast } from '@/platform/messages'
import { AMOUNT } from '@/utils/amountEntry'
import { onPage, settled } from '../support/screen'

type Form = Record<string, unknown>
const texts = (selector: string) => [...document.querySelectorAll(selector)].map((node) => node.textContent.trim())

test.each<[Rule<Form>, Form, string | undefined]>([
  [{ required: '空' }, { x: ' ' }, '空'],
  [{ required: '空' }, { x: [] }, '空'],
  [{ required: '空' }, { x: 0 }, undefined],
  [{ required: '空', requiredIf: (form) => form.kind }, {}, undefined],
  [{ required: '空', requiredIf: (form) => form.kind }, { kind: '01' }, '空'],
  [{ pattern: AMOUNT }, { x: '15000.5000' }, undefined],
  [{ pattern: AMOUNT }, { x: '15000.5001' }, AMOUNT[1]],
  [{ pattern: [/^\d+$/, '错'], fault: () => '他' }, { x: null }, undefined],
  [{ pattern: [/^\d+$/, '错'], fault: () => '他' }, { x: 'a' }, '错'],
  [{ pattern: [/^\d+$/, '错'], fault: () => '他' }, { x: 1 }, '他'],
])('%j over %j: %s', (rule, form, message) => expect(ruleFault({ x: rule }, 'x', form)).toBe(message))

async function formOfRows(names: string[], options?: CheckOptions) {
  const rows = reactive(names)
  const save = vi.fn()
  const { edit } = onPage(
    () => {
      const edit = useEditForm<Form>({ empty: () => ({}), save })
      const rules = { a: { required: '缺a' }, b: { required: '缺b' }, c: { required: '缺c' } }
      return { edit, checks: useChecks(edit, rules, options) }
    },
    ({ checks }) =>
      h(
        'div',
        rows.map((name) => h(CarFormRow, { key: name, label: name, check: checks.row(name) })),
      ),
  )
  await settled()
  return { edit, rows, save }
}

test('only drawn rows are checked, top down, and the first fault stays marked until it is mended', async () => {
  const { edit, rows, save } = await formOfRows(['a', 'b'])
  rows.splice(0, 2, 'c', 'a')
  await nextTick()
  await edit.submit()
  expect([shownToast.value?.text, ...texts('[role=alert]')]).toEqual(['缺c', '缺c'])
  expect(save).not.toHaveBeenCalled()

  Object.assign(edit.form, { a: '1', c: '3' })
  await nextTick()
  expect(texts('[role=alert]')).toEqual([])
  await edit.submit()
  expect(save).toHaveBeenCalledWith({ a: '1', c: '3' })
})

test('a locked row is not judged, any other is, also where its value came with the record', async () => {
  const save = vi.fn()
  const number = { required: '缺', pattern: [/^\d+$/, '错'] as const }
  const edit = onPage(
    () => {
      const edit = useEditForm<Form>({ empty: () => ({}), load: async () => ({ open: 'a', locked: 'b' }), save })
      return Object.assign(edit, { checks: useChecks(edit, { open: number, locked: number }) })
    },
    ({ form, checks }) =>
      h(
        'div',
        ['locked', 'open'].map((name) =>
          h(CarFormRow, { check: checks.row(name) }, () =>
            h(CarInput, { modelValue: form[name] as string, disabled: name === 'locked' }),
          ),
        ),
      ),
  )
  await settled()
  await edit.submit()
  expect([shownToast.value?.text, save.mock.calls.length]).toEqual(['错', 0])
  edit.form.open = '6'
  await edit.submit()
  expect(save).toHaveBeenLastCalledWith({ open: '6', locked: 'b' })
})

test('a live row tells its fault as it is changed, and a loaded record is no change', async () => {
  const { edit } = await formOfRows(['a', 'b'], { live: true })
  edit.form.b = ''
  await nextTick()
  expect(texts('[role=alert]')).toEqual(['缺b'])
  await edit.submit()
  expect(texts('[role=alert]')).toEqual(['缺a', '缺b'])
  await edit.reload()
  await nextTick()
  expect(texts('[role=alert]')).toEqual([])
})

test.each<[InstanceType<typeof CarInput>['$props'], string | undefined, string]>([
  [{ type: 'number' }, '0。85', '0.85'],
  [{ type: 'number' }, '１２．５', '12.5'],
  [{ type: 'number' }, '0,85', '0,85'],
  [{ type: 'number', modelValue: '1,5' }, undefined, '1,5'],
  [{ type: 'digit' }, '1.5', '1.5'],
  [{ type: 'digit' }, '6299 9900', '62999900'],
  [{ maxlength: 3, modelValue: '12345' }, undefined, '12345'],
  [{ maxlength: 3 }, '12345', '123'],
])('an input %j, given %s, holds %s', async (given, typed, held) => {
  const props = reactive({ ...given, 'onUpdate:modelValue': (text: string) => void (props.modelValue = text) })
  onPage(
    () => {},
    () => h(CarInput, props),
  )
  const input = document.querySelector('input')!
  if (typed) Object.assign(input, { value: typed }).dispatchEvent(new Event('input'))
  await settled()
  expect([props.modelValue, input.value]).toEqual([held, held])
})
