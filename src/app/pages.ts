/*
 * Gives the navigation stack its table of pages, the guard and a loader that turns a path into a
 * component. The start and sign-in screens are imported directly; the others are fetched when
 * asked for.
 */
import type { Component } from 'vue'
import StartScreen from '@/pages/index.vue'
import SignInScreen from '@/pages/login.vue'
import { loadIcons } from '@/platform/icons'
import { setUpPages } from '@/platform/stack'
import { config } from '@/utils/settings'
import { guard } from './permission'
import { registry } from './registry'

/**
 * A copy, so that the gallery's row stays out of `registry` itself.
 */
const rows = { ...registry }
if (import.meta.env.DEV) rows['pages/gallery'] = { title: '组件一览' }

/** The way to the workbench does not wait for the list of all screens. */
async function codeOf(path: string) {
  // `screens` leaves this page out, so without this case the lookup would find no function to
  // call.
  if (path === 'pages/work/index') return (await import('@/pages/work/index.vue')).default
  const { screens } = await import('./screens')
  return screens[`/src/${path}.vue`]!()
}

async function load(path: string): Promise<Component> {
  if (path === 'pages/index') return StartScreen
  if (path === 'pages/login') return SignInScreen
  const [code] = await Promise.all([codeOf(path), loadIcons()])
  return code
}

export function registerPages() {
  setUpPages({
    rows,
    defaultTitle: config.appInfo.name,
    guard,
    load,
  })
}
