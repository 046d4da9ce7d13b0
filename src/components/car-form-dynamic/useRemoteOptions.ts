import { shallowReactive, watch } from 'vue'
import { feedsTappedPicker, type OptionsState } from '@/composables/useOptions'
import { ignoreReported } from '@/platform/messages'
import { request, type RequestOptions } from '@/utils/request'
import { choicesOf, fillParams, type Field } from './formDynamicUtils'
import type { Form } from './useFormData'

/** The choices of a form's select fields. Answers are kept by their question, so a field never sees a former one. */
export function useRemoteOptions(form: Form) {
  const answers = shallowReactive(new Map<string, object[]>())
  const states = shallowReactive(new Map<string, OptionsState>())
  const newest = new Map<string, symbol>()

  /** The field's request as text, or what it lacks for one. */
  function questionOf({ isRequestData, requestInfo }: Field): { question?: string; missing?: string } {
    if (!isRequestData || !requestInfo) return {}
    const { values, missing } = fillParams(requestInfo.params, form.fields, form.data)
    const options: RequestOptions = { url: requestInfo.requestUrl, method: requestInfo.method, data: values }
    return missing ? { missing } : { question: JSON.stringify(options) }
  }

  async function ask(question: string) {
    const mine = Symbol()
    newest.set(question, mine)
    states.set(question, 'loading')
    const answer = await request<{ data?: unknown }>(JSON.parse(question)).catch(ignoreReported)
    if (newest.get(question) === mine) states.set(question, answer ? 'ready' : 'failed')
    // On a slow connection the first answer is welcome, though a tap has asked again meanwhile.
    const wanted = newest.get(question) === mine || (newest.has(question) && !answers.has(question))
    if (wanted && Array.isArray(answer?.data)) answers.set(question, answer.data)
  }

  watch(
    () => form.fields.flatMap((field) => questionOf(field).question ?? []),
    (questions) => {
      for (const former of newest.keys()) {
        if (questions.includes(former)) continue
        newest.delete(former)
        answers.delete(former)
      }
      for (const question of questions) if (!newest.has(question)) void ask(question)
    },
    { immediate: true },
  )

  return {
    of(field: Field) {
      const { question, missing } = questionOf(field)
      return { choices: choicesOf(field, question ? answers.get(question) : undefined), missing }
    },
    async refresh(field: Field) {
      const { question } = questionOf(field)
      if (!question) return
      feedsTappedPicker({
        get state() {
          return states.get(question) ?? 'idle'
        },
        reload: () => ask(question),
      })
      await ask(question)
    },
  }
}

export type RemoteOptions = ReturnType<typeof useRemoteOptions>
