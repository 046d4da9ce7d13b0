/*
 * Loads the choices of select fields and keeps them by question, the JSON text of a request. A
 * watcher asks what the form newly needs and forgets what no field asks any more, `of` reads the
 * kept rows, and `refresh` asks again. All requests pass through `ask`, where the tokens in
 * `newest` decide whether an answer still counts.
 */
import { shallowReactive, watch } from 'vue'
import { feedsTappedPicker, type OptionsSource } from '@/composables/useOptions'
import { ignoreReported } from '@/platform/messages'
import { isOffline, refusalOf, request, type RequestOptions } from '@/utils/request'
import { choicesOf, fillParams, type Field } from './formDynamicUtils'
import type { Form } from './useFormData'

/** The choices of a form's select fields. Answers are kept by their question, so a field never sees a former one. */
export function useRemoteOptions(form: Form) {
  const answers = shallowReactive(new Map<string, object[]>())
  const outcomes = shallowReactive(new Map<string, Pick<OptionsSource, 'state' | 'reason'>>())
  const newest = new Map<string, symbol>()

  /** The field's request as text, or what it lacks for one. */
  function questionOf({ isRequestData, requestInfo }: Field): { question?: string; missing?: string } {
    if (!isRequestData || !requestInfo) return {}
    const { values, missing } = fillParams(requestInfo.params, form.fields, form.data)
    const options: RequestOptions = { url: requestInfo.requestUrl, method: requestInfo.method, data: values }
    // Fields with the same address, method and parameters give the same text and so share one
    // answer.
    return missing ? { missing } : { question: JSON.stringify(options) }
  }

  async function ask(question: string) {
    const mine = Symbol()
    newest.set(question, mine)
    outcomes.set(question, { state: 'loading' })
    let outcome: Pick<OptionsSource, 'state' | 'reason'> = { state: 'ready' }
    // After a failure `answer` is undefined, so the choices from an earlier success stay.
    const answer = await request<{ data?: unknown }>(JSON.parse(question)).catch((error) => {
      outcome = { state: isOffline(error) ? 'failed' : 'refused', reason: refusalOf(error) }
      ignoreReported(error)
    })
    if (newest.get(question) === mine) outcomes.set(question, outcome)
    // On a slow connection the first answer is welcome, though a tap has asked again meanwhile.
    const wanted = newest.get(question) === mine || (newest.has(question) && !answers.has(question))
    if (wanted && Array.isArray(answer?.data)) answers.set(question, answer.data)
  }

  watch(
    () => form.fields.flatMap((field) => questionOf(field).question ?? []),
    (questions) => {
      for (const former of newest.keys()) {
        if (questions.includes(former)) continue
        // Without its token, a request still under way finds its answer unwanted.
        newest.delete(former)
        answers.delete(former)
      }
      // `ask` sets the token before it first waits, so a question listed twice is sent once.
      for (const question of questions) if (!newest.has(question)) void ask(question)
    },
    { immediate: true },
  )

  return {
    of(field: Field) {
      // Without a question or an answer yet, `choicesOf` falls back to the template's own options.
      const { question = '', missing } = questionOf(field)
      return { choices: choicesOf(field, answers.get(question)), missing }
    },
    async refresh(field: Field) {
      const { question } = questionOf(field)
      if (!question) return
      feedsTappedPicker({
        // Getters, so that a later read sees the outcome of that moment.
        get state() {
          return outcomes.get(question)?.state ?? 'idle'
        },
        get reason() {
          return outcomes.get(question)?.reason
        },
        reload: () => ask(question),
      })
      await ask(question)
    },
  }
}

export type RemoteOptions = ReturnType<typeof useRemoteOptions>
