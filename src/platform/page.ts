import { hasInjectionContext, inject, onMounted, onScopeDispose, watch, type InjectionKey } from 'vue'
import { inFront } from './lifecycle'
import { newsListeners } from './news'
import { appLayers, type Layer, type OpenPage, type Page } from './stack'

export type { Page } from './stack'
export { notify } from './news'
export { route } from './route'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

export function useOpenPage() {
  const page = hasInjectionContext() && inject(pageKey, undefined)
  if (!page) throw new Error('usePage() and the page hooks belong at the top of a setup, before any await')
  return page
}

/** The page that this screen or component stands on. `Key` names its query, `Given` what its opener hands over. */
export const usePage = <Key extends string = never, Given = unknown>() => useOpenPage() as Page<Key, Given>

function listen<T>(listeners: Set<T>, listener: T) {
  listeners.add(listener)
  onScopeDispose(() => listeners.delete(listener))
}

/** At opening, on return from a page above, and when the app comes to the front again. */
export function onShow(hook: (event: { first: boolean }) => unknown) {
  const page = useOpenPage()
  // What a page loads while it is covered may be old by its first show, which therefore counts as a return.
  let shows = page.shown ? 0 : 1
  // The page may have been covered or closed before its code arrived, so this looks and waits for no event.
  onMounted(() =>
    watch(
      () => page.shown && inFront.value,
      (visible) => visible && hook({ first: shows++ === 0 }),
      { immediate: true },
    ),
  )
}

export function onHide(hook: () => unknown) {
  const page = useOpenPage()
  watch(
    () => page.shown && inFront.value,
    (visible) => visible || hook(),
  )
}

/** Runs where the registry allows a pull; the indicator ends with the promise. */
export const onPullDownRefresh = (hook: () => unknown) => listen(useOpenPage().hooks.pullDown, hook)
export const onReachBottom = (hook: () => unknown) => listen(useOpenPage().hooks.reachBottom, hook)
export const onPageScroll = (hook: () => unknown) => listen(useOpenPage().hooks.scroll, hook)
/** The user's way back only; `true` keeps the page open. */
export const onBackPress = (hook: () => boolean | void) => listen(useOpenPage().hooks.backPress, hook)

/** While `isOpen` holds, the way back calls `close` and leaves the page where it is. */
export function useLayer(isOpen: () => boolean, close: () => void) {
  const layers = inject(pageKey, undefined)?.layers ?? appLayers
  const layer: Layer = { close }
  watch(isOpen, (open) => (open ? layers.add(layer) : layers.delete(layer)), { immediate: true })
  onScopeDispose(() => layers.delete(layer))
}

export const onNotify = (name: string, hook: () => unknown) => listen(newsListeners, { name, hook })
