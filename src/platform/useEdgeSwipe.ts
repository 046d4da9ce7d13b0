import { ref } from 'vue'
import { os } from './device'
import { goBack, type Page } from './stack'

const EDGE_PX = 20

/** Going back by a swipe from the left edge. Only in the iOS shell: elsewhere the system's gesture arrives as "back". */
export function useEdgeSwipe(page: Page, allowed: () => boolean) {
  /** How far the finger has pulled the page. One that it has closed slides out from there. */
  const offset = ref(0)

  function start({ touches, target }: TouchEvent) {
    const first = touches[0]
    if (os !== 'ios' || touches.length !== 1 || !first || first.clientX >= EDGE_PX || !allowed()) return
    const swipe = new AbortController()

    function move(event: TouchEvent) {
      const { clientX, clientY } = event.touches[0]!
      const pulled = clientX - first!.clientX
      // A finger that sets off up or down means to scroll.
      if (!offset.value && Math.abs(clientY - first!.clientY) > Math.abs(pulled)) return swipe.abort()
      event.stopPropagation()
      if (event.cancelable) event.preventDefault()
      offset.value = Math.max(0, pulled)
    }

    function end({ type }: TouchEvent) {
      swipe.abort()
      if (type === 'touchend' && offset.value > innerWidth / 3) goBack()
      if (!page.closed) offset.value = 0
    }

    // A touch stays with the element that it began on, also when an answer has taken that out of the page.
    const touched = target as HTMLElement
    touched.addEventListener('touchmove', move, { signal: swipe.signal, passive: false })
    touched.addEventListener('touchend', end, { signal: swipe.signal })
    touched.addEventListener('touchcancel', end, { signal: swipe.signal })
  }

  return { offset, start }
}
