// This module imports nothing, so what it holds survives an edit of any other.
const kept = new Map<string, unknown>()

export function remembered<T>(name: string, make: () => T) {
  if (!kept.has(name)) kept.set(name, make())
  return kept.get(name) as T
}
