import type { Component } from 'vue'
import { setUpPages } from '@/platform/stack'
import { config } from '@/utils/settings'
import { guard } from './permission'
import { registry } from './registry'

type Screens = Record<string, () => Promise<Component>>

const screens: Screens = import.meta.glob<Component>('/src/pages/**/*.vue', { import: 'default' })
const missingScreen = async () => (await import('./MissingScreen.vue')).default
const rows = { ...registry }

if (import.meta.env.DEV) {
  rows['pages/gallery'] = { title: '组件一览' }
  screens['/src/pages/gallery.vue'] = async () => (await import('./gallery/Gallery.vue')).default
}

// The bundler asks for a style sheet only once, so a screen that is tried again would come without its looks.
const lostStyles = new Set<HTMLLinkElement>()

function noteLostStyle({ target }: Event) {
  if (target instanceof HTMLLinkElement && target.rel === 'stylesheet') lostStyles.add(target)
}

function fetchAgain(lost: HTMLLinkElement) {
  const link = lost.cloneNode() as HTMLLinkElement
  lostStyles.delete(lost)
  lost.replaceWith(link)
}

function load(path: string) {
  lostStyles.forEach(fetchAgain)
  return (screens[`/src/${path}.vue`] ?? missingScreen)()
}

export function registerPages() {
  addEventListener('error', noteLostStyle, true)
  setUpPages({
    rows,
    defaultTitle: config.appInfo.name,
    guard,
    load,
  })
}
