import { ref } from 'vue'
import { os } from './device'
import { goBack } from './stack'

const EDGE_PX = 20

/** Going back by a swipe from the left edge. Only in the iOS shell: elsewhere the system's gesture arrives as "back". */
export function useEdgeSwipe(allowed: () => boolean) {
  const offset = ref(0)
  let startX: number | undefined

  function end() {
    if (offset.value > innerWidth / 3) goBack()
    cancel()
  }

  function cancel() {
    startX = undefined
    offset.value = 0
  }

  const listeners = {
    touchstart({ touches: [touch] }: TouchEvent) {
      startX = touch && touch.clientX < EDGE_PX && allowed() ? touch.clientX : undefined
    },
    touchmove({ touches: [touch] }: TouchEvent) {
      if (touch && startX !== undefined) offset.value = Math.max(0, touch.clientX - startX)
    },
    touchend: end,
    touchcancel: cancel,
  }
  return { offset, listeners: os === 'ios' ? listeners : {} }
}
