import { ref, watch, type ShallowRef } from 'vue'

/** A section counts as at the top once it has come this near. */
const NEAR_PX = 20

type Pane = Readonly<ShallowRef<HTMLElement | null>>

const childrenOf = (pane: Pane) => [...pane.value!.children] as HTMLElement[]

/** Keeps a menu and a pane in step. The children of the two answer each other by position. */
export function usePanes(menu: Pane, pane: Pane) {
  const current = ref(0)
  /** Where a tap has sent the pane: the entries that it passes on its way don't light up. */
  let target: number | undefined

  function follow() {
    const top = pane.value!.scrollTop + NEAR_PX
    const at = childrenOf(pane)
      .map((section) => section.offsetTop <= top)
      .lastIndexOf(true)
    if (at === target) target = undefined
    current.value = target ?? Math.max(at, 0)
  }

  function jump(to: number) {
    if (to === current.value) return
    current.value = target = to
    pane.value!.scrollTo({ top: childrenOf(pane)[to]!.offsetTop })
  }

  /** The user's finger, or a change of the sections, ends a jump. */
  function takeOver() {
    target = undefined
    follow()
  }

  watch(current, (at) => {
    const entry = childrenOf(menu)[at]!
    menu.value!.scrollTo({ top: entry.offsetTop + (entry.offsetHeight - menu.value!.clientHeight) / 2 })
  })

  return { current, follow, jump, takeOver }
}
