import type { Component } from 'vue'

/** The code of every screen, by file. This list grows with the screens, so it is no part of the start. */
export const screens = import.meta.glob<Component>(
  ['/src/pages/**/*.vue', '!/src/pages/{index,login,work/index}.vue'],
  { import: 'default' },
)

if (import.meta.env.DEV) screens['/src/pages/gallery.vue'] = async () => (await import('./gallery/Gallery.vue')).default
