import { shallowReactive, watch } from 'vue'
import { feedsTappedPicker, hasNone, type OptionsState } from '@/composables/useOptions'
import { ignoreReported } from '@/platform/messages'
import { isOffline, request, type RequestOptions } from '@/utils/request'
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
    let state: OptionsState = 'ready'
    const answer = await request<{ data?: unknown }>(JSON.parse(question)).catch((error) => {
      state = isOffline(error) ? 'failed' : 'refused'
      ignoreReported(error)
    })
    if (newest.get(question) === mine) states.set(question, state)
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
      const { question = '', missing } = questionOf(field)
      const choices = choicesOf(field, answers.get(question))
      const isChoice = field.type === 'select' || field.type === 'select-multiple'
      return { choices, missing, none: isChoice && !missing && hasNone(choices, states.get(question) ?? 'ready') }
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
