import type { Component } from 'vue'
import { refuse } from '@/platform/messages'
import { NO_CONNECTION } from '@/utils/request'

/** A panel takes the task's record as `formData`. Adding its file is all that it needs. */
const panels = import.meta.glob<Component>('./panels/*.vue', { import: 'default' })

/** The way to the code of the panel that the table of task types names; nothing for a type without one. */
export function panelLoader(name?: string) {
  const load = panels[`./panels/${name}.vue`]
  return load && (() => load().catch(() => refuse(NO_CONNECTION)))
}
