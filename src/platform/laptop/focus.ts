const LAYER = '[role=dialog], [role=alertdialog], [role=menu]'
const STOP = 'button, a[href], input, textarea, select, iframe, video[controls], [tabindex]'
/** Never a button: a second Enter would answer the question that the first has brought up. */
const FIRST = '[data-focus], .van-field__control:enabled, .van-picker-column'

/** Dialogs, sheets and menus, in the order in which they opened. */
let layers: HTMLElement[] = []
/** Where the keys go: the last layer that is not covered, else the top page. */
let front: HTMLElement | undefined
const lastFocus = new WeakMap<Element, HTMLElement>()

/** The focus follows what is in front, stays inside a layer, and returns to where it was. */
export function guideFocus() {
  new MutationObserver(follow).observe(document.body, {
    subtree: true,
    childList: true,
    attributeFilter: ['class', 'style', 'inert'],
  })
  addEventListener('focusin', ({ target }) => {
    const owner = target instanceof HTMLElement && target.closest(`${LAYER}, .page`)
    // The shade beside a layer takes the focus of a click, and is no place to return to.
    if (owner && !target.matches('.van-overlay')) lastFocus.set(owner, target)
  })
  addEventListener('click', () => setTimeout(follow), true)
  addEventListener('keydown', wrapAround)
  follow()
}

const isOpen = (layer: HTMLElement) =>
  layer.isConnected && layer.style.display !== 'none' && !layer.closest('[class*=-leave-active]')

function follow() {
  for (const layer of layers) if (!isOpen(layer)) lastFocus.delete(layer)
  layers = [...new Set([...layers, ...document.querySelectorAll<HTMLElement>(LAYER)])].filter(isOpen)

  const before = front
  const layer = layers.filter((open) => !open.closest('[inert], .page:not(.top)')).at(-1)
  front = layer ?? document.querySelector<HTMLElement>('.page.top') ?? undefined
  if (!front || (!layer && front === before)) return
  const focused = document.activeElement
  if (focused?.closest(`${LAYER}, .page`) === front && !focused.matches('.van-overlay')) return

  lastFocus.get(front)?.focus({ preventScroll: true })
  if (document.activeElement === lastFocus.get(front)) return
  const start = front.querySelector<HTMLElement>(layer ? FIRST : '.scroller') ?? front
  if (start === front || !start.matches(STOP)) start.tabIndex = -1
  start.focus({ preventScroll: true })
}

function wrapAround(event: KeyboardEvent) {
  if (event.key !== 'Tab' || !front?.matches(LAYER)) return
  const stops = [...front.querySelectorAll<HTMLElement>(STOP)].filter(
    (stop) =>
      stop.tabIndex >= 0 &&
      !stop.matches(':disabled') &&
      stop.getClientRects().length &&
      getComputedStyle(stop).visibility === 'visible',
  )
  const focused = document.activeElement!
  const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING
  if (front.contains(focused) && stops.some((stop) => focused.compareDocumentPosition(stop) & ahead)) return
  event.preventDefault()
  stops.at(event.shiftKey ? -1 : 0)?.focus()
}
