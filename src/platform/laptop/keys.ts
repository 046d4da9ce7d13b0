import { dialogs, masks } from '@/platform/messages'
import { appLayers, goBack, topPage } from '@/platform/stack'

/** These answer to Enter and Space by themselves. */
const NATIVE = 'button, a, input, textarea, select, video, audio'

export function followKeys() {
  addEventListener('keydown', guard, true)
  addEventListener('keydown', act)
}

/** What a finger can't do, a key can't either: reach under a mask, or tap again and again by resting. */
function guard(event: KeyboardEvent) {
  const { key, repeat, ctrlKey, metaKey, target } = event
  const acts = /^(.|Enter|Backspace|Delete)$/.test(key) && !ctrlKey && !metaKey
  const masked = acts && masks.size > 0 && !dialogs.value.length
  const resting = repeat && key === 'Enter' && !(target instanceof HTMLTextAreaElement)
  if (!masked && !resting) return
  event.preventDefault()
  event.stopPropagation()
}

function act(event: KeyboardEvent) {
  const { key, target } = event
  // An input method has its own use for these keys.
  if (event.defaultPrevented || event.isComposing) return

  if (key === 'Escape') {
    const somethingIsOpen = dialogs.value.length || appLayers.size || topPage.value?.layers.size
    if (!somethingIsOpen) return
    event.preventDefault()
    if (!event.repeat) goBack()
  } else if ((key === 'Enter' || key === ' ') && target instanceof Element) {
    if (!target.matches(`[tabindex='0']:not(${NATIVE})`)) return
    event.preventDefault()
    if (!event.repeat) target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
  }
}
