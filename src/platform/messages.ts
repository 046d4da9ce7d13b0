import { shallowReactive, shallowRef } from 'vue'

export const shownToast = shallowRef<{ text: string; icon?: 'checkmark-circle' | 'error-circle' }>()
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A short message; it takes the place of the one before. A long text stays longer. */
export function toast(text: string, options: { icon?: 'checkmark-circle' | 'error-circle'; duration?: number } = {}) {
  shownToast.value = { text, icon: options.icon }
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => (shownToast.value = undefined), options.duration ?? Math.max(2000, text.length * 150))
}

/** A failure that the user has been told of. Whoever catches it only tidies up; left uncaught it is no fault. */
export class Reported extends Error {}

/** Ends the running action with a message. */
export function refuse(message: string): never {
  toast(message)
  throw new Reported(message)
}

/** For `catch`: lets faults of the program through. */
export function ignoreReported(error: unknown): undefined {
  if (!(error instanceof Reported)) throw error
}

export const masks = shallowReactive(new Set<{ text: string }>())

/** Blocks taps until the returned function is called, which closes this mask and no other. */
function showMask(text = '') {
  const mask = { text }
  masks.add(mask)
  return () => void masks.delete(mask)
}

export async function withMask<T>(text: string, work: () => Promise<T>) {
  const close = showMask(text)
  try {
    return await work()
  } finally {
    close()
  }
}

export interface DialogOptions {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** A third button, shown when it has a text. */
  leaveText?: string
  showCancel?: boolean
  /** A tap beside the box closes it. */
  closeOnShade?: boolean
  confirmColor?: string
  cancelColor?: string
  leaveColor?: string
  textAlign?: 'left' | 'center' | 'right'
  /** A tick box under the content. */
  tick?: { text: string; checked: boolean; change: (checked: boolean) => void }
}

/** `left`: the user went back, or another page came to the front. */
export type DialogAnswer = 'confirm' | 'cancel' | 'leave' | 'left'

export interface Dialog {
  id: number
  options: DialogOptions
  answer: Promise<DialogAnswer>
  /** Only the first call counts. */
  close: (answer: DialogAnswer) => void
}

export const dialogs = shallowRef<Dialog[]>([])
let lastDialogId = 0

export function openDialog(options: DialogOptions) {
  shownToast.value = undefined
  let settle!: (answer: DialogAnswer) => void
  const dialog: Dialog = {
    id: ++lastDialogId,
    options,
    answer: new Promise((resolve) => (settle = resolve)),
    close(answer) {
      dialogs.value = dialogs.value.filter((other) => other !== dialog)
      settle(answer)
    },
  }
  dialogs.value = [...dialogs.value, dialog]
  return dialog
}

/** Asks, and tells whether the user agreed. */
export async function confirm(question: string | DialogOptions) {
  return (await openDialog(typeof question === 'string' ? { content: question } : question).answer) === 'confirm'
}

let closeLoading: (() => void) | undefined

export const $modal = {
  msg: (text: string) => toast(text),
  showToast: (text: string) => toast(text),
  msgError: (text: string) => toast(text, { icon: 'error-circle' }),
  msgSuccess: (text: string) => toast(text, { icon: 'checkmark-circle' }),
  /** `withMask` is the safer form: it can't be left open. */
  loading(text: string) {
    closeLoading?.()
    closeLoading = showMask(text)
  },
  closeLoading: () => closeLoading?.(),
  confirm,
}
