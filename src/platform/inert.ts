/**
 * For engines from before 2022, to which `inert` means nothing: what bears it takes no taps and keeps no focus. Vue must
 * find the property when it draws, or it writes `inert="false"`.
 */
export function learnInert() {
  if ('inert' in HTMLElement.prototype) return

  function dropFocus() {
    const focused = document.activeElement as HTMLElement | null
    if (focused?.closest('[inert]')) focused.blur()
  }
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, inert: boolean) {
      this.toggleAttribute('inert', inert)
      dropFocus()
    },
  })
  addEventListener('focusin', dropFocus)

  const style = document.createElement('style')
  style.textContent = '[inert] { pointer-events: none }'
  document.head.append(style)
}
