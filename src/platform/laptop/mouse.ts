/** A hand that moves less than this means to click. */
const SLACK_PX = 8

/** Wheels, carousels, the picture viewer and the pull-down listen only to touches, so a held button makes some. */
export function followMouse() {
  addEventListener('pointerdown', press, true)
  // The browser would carry the picture off, and end the drag.
  addEventListener('dragstart', (event) => event.target instanceof HTMLImageElement && event.preventDefault())
}

function press(down: PointerEvent) {
  const target = down.target as Element
  if (down.pointerType !== 'mouse' || down.button || target.closest('input, textarea, video')) return

  const held = new AbortController()
  const strip = sidewaysScroller(target)
  const scrolledAtFirst = strip?.scrollLeft ?? 0
  let moved = false

  /** Tells whether a control has claimed the touch. */
  function touch(type: string, { clientX, clientY }: MouseEvent) {
    const finger = [{ identifier: 0, target, clientX, clientY }]
    const event = new Event(type, { bubbles: true, cancelable: true })
    Object.assign(event, { touches: type === 'touchend' ? [] : finger, changedTouches: finger })
    return !target.dispatchEvent(event)
  }

  function move(event: MouseEvent) {
    // The button was let go where no event tells of it, as over a frame.
    if (!event.buttons) return release(event)
    const [x, y] = [event.clientX - down.clientX, event.clientY - down.clientY]
    moved ||= Math.hypot(x, y) > SLACK_PX
    if (!moved) return
    const claimed = touch('touchmove', event)
    const scrolls = !claimed && strip && Math.abs(x) > Math.abs(y)
    if (scrolls) strip.scrollLeft = scrolledAtFirst - x
    // A drag that nobody wants goes on selecting text.
    if (!claimed && !scrolls) return
    document.body.classList.add('dragging')
    getSelection()?.removeAllRanges()
  }

  function release(event: MouseEvent) {
    held.abort()
    touch('touchend', event)
    document.body.classList.remove('dragging')
    if (!moved) return
    // The end of a drag is no tap, even where nothing followed it.
    addEventListener('click', swallow, true)
    setTimeout(() => removeEventListener('click', swallow, true))
  }

  touch('touchstart', down)
  // `mousemove` comes after `pointermove`, so what follows the pointer itself can claim the touch.
  addEventListener('mousemove', move, { signal: held.signal, capture: true })
  addEventListener('pointerup', release, { signal: held.signal, capture: true })
  addEventListener('pointercancel', release, { signal: held.signal, capture: true })
}

function sidewaysScroller(element: Element | null): Element | undefined {
  if (!element) return
  const scrolls = element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)
  return scrolls ? element : sidewaysScroller(element.parentElement)
}

function swallow(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}
