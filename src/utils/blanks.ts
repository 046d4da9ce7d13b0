/** Zero is a value; null, undefined and the empty text are none. */
export const isFilled = (value: unknown) => (value ?? '') !== ''

/** A value between its words, such as 共3个; nothing where it is missing. */
export const worded = (before: string, value: string | number | null | undefined, after = '') =>
  isFilled(value) ? `${before}${value}${after}` : ''

/** These fields, each with the empty text. */
export const blank = <Key extends string>(...keys: Key[]) =>
  Object.fromEntries(keys.map((key) => [key, ''])) as Record<Key, ''>

/** Whether two texts may mean the same. A missing or masked one can't tell them apart. */
export function sameText(a: unknown, b: unknown) {
  const [one, other] = [a, b].map((text) =>
    String(text ?? '')
      .trim()
      .toLowerCase(),
  )
  return !one || !other || `${one}${other}`.includes('*') || one === other
}
