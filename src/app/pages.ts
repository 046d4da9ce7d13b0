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

export function registerPages() {
  setUpPages({
    rows,
    defaultTitle: config.appInfo.name,
    guard,
    load: (path) => (screens[`/src/${path}.vue`] ?? missingScreen)(),
  })
}
