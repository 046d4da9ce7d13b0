function parse(given: unknown): unknown {
  try {
    return typeof given === 'string' ? JSON.parse(given) : given
  } catch {
    return undefined
  }
}

/** A record, or the JSON text of one. Anything else, unreadable text too, counts as absent. */
export function readRecord<T extends object = Record<string, unknown>>(given: unknown) {
  const value = parse(given)
  return value && typeof value === 'object' && !Array.isArray(value) ? (value as T) : undefined
}

/** A list, or the JSON text of one. Anything else, unreadable text too, is an empty list. */
export function readList<T>(given: unknown): T[] {
  const value = parse(given)
  return Array.isArray(value) ? value : []
}
