import { shallowRef } from 'vue'
import { getFormConfig, type FormConfigEntry } from '@/api/forms'
import { ignoreReported } from '@/platform/messages'
import { isEmpty, type TemplateField } from '@/utils/formTemplate'
import { readList } from '@/utils/json'

/** The company's switches for a kind of form; none when it has no configuration, or one that can't be read. */
export async function loadFormConfig(formTyp: string): Promise<FormConfigEntry[]> {
  const config = await getFormConfig({ formTyp })
  return readList<FormConfigEntry>(config?.formJson).filter((entry) => entry?.name)
}

/** The same for a form that doesn't wait for them: there are none until the answer, and none after a failure. */
export function useFormConfig(formTyp: string) {
  const entries = shallowRef<FormConfigEntry[]>([])
  loadFormConfig(formTyp).then((loaded) => (entries.value = loaded), ignoreReported)
  return entries
}

type Switch = Exclude<keyof FormConfigEntry, 'name'>

interface ConfigUse {
  /** The switches that this screen follows; all unless it names some. */
  reads?: readonly Switch[]
  /** What the template requires stays required. */
  keepRequired?: boolean
}

/** The template as the company wants it. */
export function applyFormConfig<Field extends TemplateField>(
  template: readonly Field[],
  entries: readonly FormConfigEntry[],
  { reads, keepRequired }: ConfigUse = {},
): Field[] {
  return template.flatMap((field) => {
    const entry = entries.find(({ name }) => name === (field.name ?? field.ownName))
    const read = <Name extends Switch>(name: Name) => (!reads || reads.includes(name) ? entry?.[name] : undefined)
    if (read('isShow') === false) return []
    const [required, configuredValue] = [read('isRequired'), read('defaultValue')]
    return {
      ...field,
      ...(typeof required === 'boolean' && (required || !keepRequired) && { required }),
      ...(!isEmpty(configuredValue) && { configuredValue }),
    }
  })
}
