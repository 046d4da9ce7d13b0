import { nextTick, watch } from 'vue'
import { isNative } from './device'
import { $tab, depth, goBack } from './stack'

/** Joins the phone's back key, or the browser's back button and address, to the page stack. */
export async function followWayBack() {
  if (!isNative) return followInBrowser()
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', () => goBack() || App.exitApp())
}

/** `history.go` also counts the entries that an outside page has added in its frame; `navigation` knows only ours. */
function moveBy(steps: number) {
  const ours = globalThis.navigation as Navigation | undefined
  const target = ours?.currentEntry && ours.entries()[ours.currentEntry.index + steps]
  if (!target) return history.go(steps)
  // The user's own press may overtake the move.
  ours.traverseTo(target.key).committed?.catch(() => {})
}

// Browsers skip entries that were added without a gesture, so one spare entry won't do:
// every page and popup has its own, and the history follows the stack.
function followInBrowser() {
  let at: number = history.state?.depth ?? 1
  let ownMove: ReturnType<typeof setTimeout> | undefined
  // From a press of the back button to the next tap, a new entry would make the next press leave the app.
  // So a page that stays open returns to the entries that are there; this is the last of them.
  let lastEntry: number | undefined
  for (const tap of ['pointerup', 'click']) addEventListener(tap, () => (lastEntry = undefined), true)

  function takeAddress() {
    const link = location.hash.slice(1)
    history.replaceState({ depth: at }, '', location.pathname + location.search)
    if (link) $tab.openLink(link)
  }

  function endOwnMove() {
    clearTimeout(ownMove)
    ownMove = undefined
  }

  function follow() {
    if (ownMove) return
    if (!lastEntry) while (at < depth.value) history.pushState({ depth: ++at }, '')
    const steps = Math.min(depth.value, lastEntry ?? Infinity) - at
    if (!steps) return
    // Where `moveBy` must count steps, one that ends on an entry of a frame brings no event.
    ownMove = setTimeout(() => {
      endOwnMove()
      lastEntry = undefined
      follow()
    }, 2000)
    moveBy(steps)
  }

  addEventListener('popstate', async ({ state }) => {
    const from = at
    at = state?.depth ?? from + 1
    if (!state?.depth) {
      endOwnMove()
      lastEntry = undefined
      takeAddress()
    } else if (ownMove) endOwnMove()
    else {
      lastEntry ??= Math.max(from, at)
      for (let step = at; step < from; step++) goBack()
    }
    await nextTick()
    follow()
  })

  takeAddress()
  watch(depth, follow, { flush: 'post', immediate: true })
}
