import { shallowRef } from 'vue'
import { firstIcons } from '@/styles/firstIcons'
import type { IconName } from '@/styles/icons'

const known = shallowRef<Partial<Record<IconName, string>>>(firstIcons)

export async function loadIcons() {
  known.value = (await import('@/styles/icons')).icons
}

/** The text of an icon's file. The whole table is no part of the start: until it is here, an icon is blank. */
export function iconOf(name: IconName) {
  if (!known.value[name]) loadIcons().catch(() => {})
  return known.value[name] ?? ''
}
