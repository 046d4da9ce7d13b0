import { computed, reactive, watch } from 'vue'
import { copyOf } from '@/utils/copy'
import type { FormRecord, FormTemplateField } from '@/utils/formTemplate'
import { converFormTemplate, defaultsOf, type Field } from './formDynamicUtils'

/** What the parts of one form share. */
export interface Form {
  readonly fields: Field[]
  readonly data: FormRecord
  /** The one way to write `data`: lays these keys over it. */
  change(values: object): void
}

export function useFormData(
  template: () => readonly FormTemplateField[],
  given: () => object | null | undefined,
): Form {
  const fields = computed(() => converFormTemplate(template()))
  const data = reactive<FormRecord>({})

  function change(values: object | null | undefined) {
    for (const [key, value] of Object.entries(values ?? {})) {
      // An equal list is no change, or a screen that hands back what it is told would never come to rest.
      if (JSON.stringify(value) !== JSON.stringify(data[key])) data[key] = copyOf(value)
    }
  }

  change(defaultsOf(fields.value))
  watch(given, change, { immediate: true })

  return reactive({ fields, data, change })
}
