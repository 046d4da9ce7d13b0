import { onScopeDispose } from 'vue'
import { openDialog, type Dialog, type DialogAnswer, type DialogOptions } from '@/platform/messages'

export interface ModalResult {
  confirm: boolean
  cancel: boolean
  leave?: true
  content?: null
  errMsg: 'showModal:ok'
}

export interface ModalOptions extends DialogOptions {
  success?: (result: ModalResult) => unknown
}

function resultOf(answer: DialogAnswer): ModalResult {
  const errMsg = 'showModal:ok'
  if (answer === 'confirm') return { confirm: true, cancel: false, content: null, errMsg }
  if (answer === 'leave') return { leave: true, confirm: false, cancel: false, errMsg }
  return { cancel: true, confirm: false, errMsg }
}

/** A `showModal` with one dialog at a time: a second call takes the place of the first, which stays unanswered. */
export function useModal() {
  let shown: Dialog | undefined
  onScopeDispose(() => shown?.close('left'))

  return ({ success, ...options }: ModalOptions) => {
    shown?.close('left')
    const dialog = (shown = openDialog(options))
    void dialog.answer.then((answer) => shown === dialog && success?.(resultOf(answer)))
  }
}
