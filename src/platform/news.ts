export const newsListeners = new Set<{ name: string; hook: () => unknown }>()

/** Tells every listening screen that something has changed. */
export function notify(name: string) {
  for (const listener of Array.from(newsListeners)) if (listener.name === name) listener.hook()
}
