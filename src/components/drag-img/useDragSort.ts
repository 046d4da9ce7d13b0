/*
 * Turns pointer events into a new order for the cells of a grid. `press` notes the cell and starts
 * listening on the window; `lift` begins the drag, after the hold for a finger or past the slack
 * for a mouse. From then on `follow` keeps `drag` up to date, and `shiftOf` draws from it. The
 * order itself changes only on release, through `move`, and `stop` ends every gesture.
 */
import { onScopeDispose, shallowRef, type Ref } from 'vue'
import { useOpenPage } from '@/platform/page'

const HOLD_MS = 350
/** A finger that moves further before the hold is over wants to scroll. */
const SLACK_PX = 8
const EDGE_PX = 60
const SCROLL_PX = 8

type Point = { x: number; y: number }

/** Sorting of a grid's first `count` children by a long press and a drag; a mouse needs no long press. */
export function useDragSort(
  grid: Ref<HTMLElement | undefined>,
  count: () => number,
  move: (from: number, to: number) => void,
) {
  const page = useOpenPage()
  const drag = shallowRef<{ from: number; to: number; offset: Point }>()

  let press: { index: number; pointerId: number; start: Point } | undefined
  let finger: Point = { x: 0, y: 0 }
  // Measured once per drag, in `lift`, before any cell is shifted; `follow` and `shiftOf` both
  // count on these resting places.
  let centres: Point[] = []
  let dragged = false
  let holdTimer: ReturnType<typeof setTimeout> | undefined
  let frame = 0

  /** Measured from the grid's corner, so that scrolling changes nothing. */
  function inGrid({ x, y }: Point) {
    const corner = grid.value!.getBoundingClientRect()
    return { x: x - corner.x, y: y - corner.y }
  }

  function follow() {
    const { index, start } = press!
    const { x, y } = inGrid(finger)
    const offset = { x: x - start.x, y: y - start.y }
    const own = centres[index]!
    // The target is the cell whose resting centre is nearest to the lifted cell's centre. With
    // centres at x 50, 150 and 250, dragging the first by 70 puts it at 120: the distances 70, 30
    // and 130 give index 1.
    const distances = centres.map((centre) => Math.hypot(centre.x - own.x - offset.x, centre.y - own.y - offset.y))
    drag.value = { from: index, to: distances.indexOf(Math.min(...distances)), offset }
  }

  // Runs each frame while a cell is lifted, since a finger resting at an edge sends no moves. It
  // scrolls only while the grid reaches beyond that edge, and `follow` comes after it to take in
  // the scrolled distance.
  function scrollNearEdges() {
    const scroller = page.places.scroller!
    const view = scroller.getBoundingClientRect()
    const own = grid.value!.getBoundingClientRect()
    if (finger.y < view.top + EDGE_PX && own.top < view.top) scroller.scrollTop -= SCROLL_PX
    else if (finger.y > view.bottom - EDGE_PX && own.bottom > view.bottom) scroller.scrollTop += SCROLL_PX
    follow()
    frame = requestAnimationFrame(scrollNearEdges)
  }

  function lift() {
    clearTimeout(holdTimer)
    centres = [...grid.value!.children].slice(0, count()).map((cell) => {
      const { x, y, width, height } = cell.getBoundingClientRect()
      return inGrid({ x: x + width / 2, y: y + height / 2 })
    })
    dragged = true
    scrollNearEdges()
  }

  function moved(event: PointerEvent) {
    if (event.pointerId !== press?.pointerId) return
    finger = { x: event.clientX, y: event.clientY }
    if (drag.value) return follow()
    const { x, y } = inGrid(finger)
    if (Math.hypot(x - press.start.x, y - press.start.y) <= SLACK_PX) return
    if (event.pointerType === 'mouse') lift()
    else stop()
  }

  function released(event: PointerEvent) {
    if (event.pointerId !== press?.pointerId) return
    if (drag.value && drag.value.to !== drag.value.from) move(drag.value.from, drag.value.to)
    stop()
  }

  function stop() {
    clearTimeout(holdTimer)
    cancelAnimationFrame(frame)
    removeEventListener('pointermove', moved)
    removeEventListener('pointerup', released)
    removeEventListener('pointercancel', stop)
    press = drag.value = undefined
  }
  onScopeDispose(stop)

  return {
    drag,
    press(index: number, event: PointerEvent) {
      if (press || event.button) return
      finger = { x: event.clientX, y: event.clientY }
      press = { index, pointerId: event.pointerId, start: inGrid(finger) }
      if (event.pointerType !== 'mouse') holdTimer = setTimeout(lift, HOLD_MS)
      addEventListener('pointermove', moved)
      addEventListener('pointerup', released)
      addEventListener('pointercancel', stop)
    },
    /** Where a cell stands, as a `transform`: the lifted one follows the finger, the others make room. */
    shiftOf(index: number) {
      if (!drag.value) return
      const { from, to, offset } = drag.value
      if (index === from) return `translate(${offset.x}px, ${offset.y}px) scale(1.06)`
      // Cells between the two places move one place towards `from`. Dragging 0 to 2 puts cell 1 at
      // the centre of 0 and cell 2 at that of 1, while cell 3 gets a shift of zero.
      const between = index >= Math.min(from, to) && index <= Math.max(from, to)
      const [own, next] = [centres[index]!, centres[between ? index + Math.sign(from - to) : index]!]
      return `translate(${next.x - own.x}px, ${next.y - own.y}px)`
    },
    /** For the grid: a drag is neither a scroll, a pull-down, the system's menu nor, at its end, a tap. */
    listeners: {
      // `dragged` outlives `stop`, so that the click following a release is still swallowed; the
      // next press clears it.
      pointerdownCapture: () => (dragged = false),
      touchmove: (event: Event) => drag.value && swallow(event),
      contextmenu: (event: Event) => press && swallow(event),
      clickCapture: (event: Event) => dragged && swallow(event),
    },
  }
}

function swallow(event: Event) {
  if (event.cancelable) event.preventDefault()
  event.stopPropagation()
}
