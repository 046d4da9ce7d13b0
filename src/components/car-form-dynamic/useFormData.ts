import { computed, reactive, watch } from 'vue'
import type { FormPart } from '@/composables/useEditForm'
import { copyOf } from '@/utils/copy'
import type { FormRecord, TemplateField } from '@/utils/formTemplate'
import { converFormTemplate, defaultsOf, type Field } from './formDynamicUtils'

/** What the parts of one form share. */
export interface Form {
  readonly fields: Field[]
  readonly data: FormRecord
  /** The one way to write `data`: lays these keys over it. */
  change(values: object): void
}

/** What the engine needs of a `useEditForm`. */
export interface EditedForm<T extends object = object> {
  form: T
  attach(part: FormPart<object>): () => void
  preset(values: object): void
}

export function useFormData(props: {
  formTemplate: readonly TemplateField[]
  of?: EditedForm
  defaultFormData?: object | null
  disabled?: boolean
}): Form {
  const fields = computed(() => converFormTemplate(props.formTemplate))
  const own = reactive({})
  const data = computed(() => (props.of?.form ?? own) as FormRecord)

  function change(values: object | null | undefined) {
    for (const [key, value] of Object.entries(values ?? {})) {
      // An equal list is no change, or a screen that hands back what it is told would never come to rest.
      if (JSON.stringify(value) !== JSON.stringify(data.value[key])) data.value[key] = copyOf(value)
    }
  }

  function preset(defaults: FormRecord, lacks: (value: unknown) => boolean) {
    const values = Object.fromEntries(Object.entries(defaults).filter(([name]) => lacks(data.value[name])))
    if (props.of) props.of.preset(values)
    else change(values)
  }

  // A form that is only read shows what is stored, not what the company would suggest.
  const configured = computed(() => (props.disabled ? {} : defaultsOf(fields.value, 'configuredValue')))
  const presetConfigured = () => preset(configured.value, (value) => (value ?? '') === '')
  const presetDefaults = () => preset(defaultsOf(fields.value, 'defaultValue'), (value) => value === undefined)

  watch(() => props.defaultFormData, change, { immediate: true })
  watch([data, () => JSON.stringify(configured.value)], presetConfigured, { immediate: true })
  watch(data, presetDefaults, { immediate: true })

  return reactive({ fields, data, change })
}
