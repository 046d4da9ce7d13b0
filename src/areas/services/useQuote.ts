import { reactive, ref, shallowRef, watch } from 'vue'
import { contractCharge, type ContractQuote } from '@/api/services/contracts'
import type { EditForm } from '@/composables/useEditForm'
import { ignoreReported, Reported, toast } from '@/platform/messages'
import { countFault, type ContractEntry } from './contractForm'

/** The quote for the dealer and the count that stand in the form, never for former ones. */
export function useQuote(entry: EditForm<ContractEntry>) {
  const figures = shallowRef<ContractQuote | null>()
  const state = ref<'unasked' | 'asking' | 'failed' | 'ready'>('unasked')
  /** Tells whether it was answered. */
  let question: Promise<boolean> | undefined

  watch(
    [() => entry.form.compId, () => entry.form.customNum],
    () => {
      question = figures.value = undefined
      state.value = 'unasked'
    },
    { flush: 'sync' },
  )

  function ask() {
    if (state.value === 'asking' || state.value === 'ready') return
    const fault = countFault(entry.form)
    if (fault) {
      entry.form.customNum = ''
      return void toast(fault)
    }
    state.value = 'asking'
    const mine: Promise<boolean> = contractCharge({
      compId: entry.form.compId,
      customNum: Number(entry.form.customNum),
    }).then(
      (answer) => {
        if (mine !== question) return false
        figures.value = answer
        state.value = 'ready'
        return true
      },
      (error) => {
        if (mine === question) state.value = 'failed'
        ignoreReported(error)
        return false
      },
    )
    question = mine
  }

  /** Whoever taps after a failure has seen that there is no amount. One that comes after the tap stops the order. */
  let tappedAfterFailure = false
  watch(
    () => entry.busy,
    () => (tappedAfterFailure = state.value === 'failed'),
    { flush: 'sync' },
  )
  entry.attach({
    async check() {
      if (tappedAfterFailure) return
      // On some phones a tap on a button doesn't leave the input.
      if (state.value === 'unasked') ask()
      if (!(await question)) throw new Reported()
    },
  })

  return reactive({ figures, state, ask })
}
