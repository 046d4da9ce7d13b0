/*
 * Keeps a zoom factor from 1 to 4 that touch and double-click listeners change, and scrolls so
 * that the point under the fingers stays put. Two fingers down store their spread and the zoom;
 * later moves scale from that start, and letting go copies `zoom` to `settled`.
 */
import { nextTick, ref, type Ref } from 'vue'

const MAX_ZOOM = 4
const DOUBLE_TAP_ZOOM = 2

type Point = { clientX: number; clientY: number }

/** Zoom by two fingers or a double tap, for a scroller whose content is `zoom` times as wide as itself. */
export function usePinchZoom(scroller: Readonly<Ref<HTMLElement | null>>) {
  const zoom = ref(1)
  /** The zoom at which the fingers last let go. */
  const settled = ref(1)
  let pinch: { spread: number; zoom: number } | undefined

  /** What lies under `point` stays there. */
  async function zoomTo(wanted: number, point: Point) {
    const box = scroller.value!
    const { left, top } = box.getBoundingClientRect()
    const [x, y] = [point.clientX - left, point.clientY - top]
    // The point in content at zoom 1: scrollLeft 100, x 50 and zoom 1 give 150, so zoom 2 scrolls
    // to 150 * 2 - 50 = 250.
    const [across, down] = [(box.scrollLeft + x) / zoom.value, (box.scrollTop + y) / zoom.value]
    zoom.value = Math.min(Math.max(wanted, 1), MAX_ZOOM)
    // Until the wider content is rendered, the browser would clamp the scroll to the old range.
    await nextTick()
    box.scrollTo(across * zoom.value - x, down * zoom.value - y)
  }

  function fingers({ touches }: TouchEvent) {
    const [a, b] = [touches[0], touches[1]]
    if (!a || !b) return
    return {
      spread: Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY),
      clientX: (a.clientX + b.clientX) / 2,
      clientY: (a.clientY + b.clientY) / 2,
    }
  }

  function letGo() {
    pinch = undefined
    settled.value = zoom.value
  }

  const listeners = {
    touchstart(event: TouchEvent) {
      const now = fingers(event)
      pinch = now && { spread: now.spread, zoom: zoom.value }
    },
    touchmove(event: TouchEvent) {
      const now = fingers(event)
      if (!pinch || !now) return
      if (event.cancelable) event.preventDefault()
      void zoomTo((pinch.zoom * now.spread) / pinch.spread, now)
    },
    touchend: letGo,
    touchcancel: letGo,
    dblclick(event: MouseEvent) {
      void zoomTo(zoom.value > 1 ? 1 : DOUBLE_TAP_ZOOM, event)
      // `zoomTo` sets `zoom` before its await, so `settled` already gets the new value.
      letGo()
    },
  }

  return { zoom, settled, listeners }
}
