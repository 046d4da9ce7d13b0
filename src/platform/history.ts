import { nextTick, watch } from 'vue'
import { isNative } from './device'
import { $tab, depth, goBack } from './stack'

/** Joins the phone's back key, or the browser's back button and address, to the page stack. */
export async function followWayBack() {
  if (!isNative) return followInBrowser()
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', () => goBack() || App.exitApp())
}

// Browsers skip entries that were added without a gesture, so one spare entry won't do:
// every page and popup has its own, and the history follows the stack.
function followInBrowser() {
  let at: number = history.state?.depth ?? 1
  let ownMove: ReturnType<typeof setTimeout> | undefined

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
    while (at < depth.value) history.pushState({ depth: ++at }, '')
    if (at === depth.value) return
    // A step over an entry that an outside page added in its frame brings no event.
    ownMove = setTimeout(() => {
      endOwnMove()
      follow()
    }, 2000)
    history.go(depth.value - at)
  }

  addEventListener('popstate', async ({ state }) => {
    const from = at
    at = state?.depth ?? from + 1
    if (!state?.depth) {
      endOwnMove()
      takeAddress()
    } else if (ownMove) endOwnMove()
    else for (let step = at; step < from; step++) goBack()
    await nextTick()
    follow()
  })

  takeAddress()
  watch(depth, follow, { flush: 'post', immediate: true })
}
