const WHEEL = '.van-picker-column'
const ROW = '.van-picker-column__item'
const ROWS_A_KEY: Record<string, number> = { ArrowUp: -1, ArrowDown: 1, PageUp: -5, PageDown: 5 }
/** A touch pad reports many small steps, a mouse wheel one large step a notch. */
const SCROLL_PX_A_ROW = 40

/** The arrow keys and the mouse wheel turn the wheels of a picker. */
export function turnWheels() {
  addEventListener('keydown', (event) => {
    const wheel = wheelAt(event)
    const rows = ROWS_A_KEY[event.key]
    if (!wheel || !rows) return
    event.preventDefault()
    turn(wheel, rows)
  })

  let scrolled = 0
  addEventListener('wheel', (event) => {
    const wheel = wheelAt(event)
    scrolled = wheel ? scrolled + event.deltaY : 0
    if (!wheel || Math.abs(scrolled) < SCROLL_PX_A_ROW) return
    turn(wheel, Math.sign(scrolled))
    scrolled = 0
  })

  // Vant makes each row a stop of the Tab key, a hundred years of them. The wheel is the one stop.
  new MutationObserver(() => {
    for (const row of document.querySelectorAll(`${ROW}[tabindex]`)) {
      row.removeAttribute('tabindex')
      row.closest<HTMLElement>(WHEEL)!.tabIndex = 0
    }
  }).observe(document.body, { subtree: true, childList: true })
}

const wheelAt = ({ target }: Event) => (target instanceof Element ? target.closest(WHEEL) : null)

function turn(wheel: Element, by: number) {
  const rows = [...wheel.querySelectorAll<HTMLElement>(ROW)]
  const at = rows.findIndex((row) => row.matches(`${ROW}--selected`))
  rows[Math.min(rows.length - 1, Math.max(0, at + by))]?.click()
}
