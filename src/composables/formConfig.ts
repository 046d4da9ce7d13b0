import { getFormConfig, type FormConfigEntry } from '@/api/forms'
import { isEmpty, type FormTemplateField } from '@/utils/formTemplate'

/** The company's switches for a kind of form; none when it has no configuration, or one that can't be read. */
export async function loadFormConfig(formTyp: string): Promise<FormConfigEntry[]> {
  const config = await getFormConfig({ formTyp })
  try {
    return JSON.parse(config?.formJson || '[]').filter((entry?: FormConfigEntry) => entry?.name)
  } catch {
    return []
  }
}

type Switch = Exclude<keyof FormConfigEntry, 'name'>

/** The template as the company wants it. `reads` names the switches that this screen follows. */
export function applyFormConfig(
  template: readonly FormTemplateField[],
  entries: readonly FormConfigEntry[],
  reads: readonly Switch[] = ['isShow', 'isRequired', 'defaultValue'],
): FormTemplateField[] {
  return template.flatMap((field) => {
    const entry = entries.find(({ name }) => name === field.name)
    const read = <Name extends Switch>(name: Name) => (reads.includes(name) ? entry?.[name] : undefined)
    if (read('isShow') === false) return []
    const [required, defaultValue] = [read('isRequired'), read('defaultValue')]
    return {
      ...field,
      ...(typeof required === 'boolean' && { required }),
      ...(!isEmpty(defaultValue) && { defaultValue }),
    }
  })
}
