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

function resultOf(answer: Exclude<DialogAnswer, 'left'>): ModalResult {
  const errMsg = 'showModal:ok'
  if (answer === 'confirm') return { confirm: true, cancel: false, content: null, errMsg }
  if (answer === 'leave') return { leave: true, confirm: false, cancel: false, errMsg }
  return { cancel: true, confirm: false, errMsg }
}

/**
 * A `showModal` with one dialog at a time. Only a button calls `success`: a dialog that is left, or whose place a
 * second one takes, stays unanswered. Who must know of that awaits `openDialog`.
 */
export function useModal() {
  let shown: Dialog | undefined
  onScopeDispose(() => shown?.close('left'))

  return ({ success, ...options }: ModalOptions) => {
    shown?.close('left')
    const dialog = (shown = openDialog(options))
    void dialog.answer.then((answer) => answer !== 'left' && success?.(resultOf(answer)))
  }
}
