/** The record without these fields. */
export const without = <T extends object>(record: T, ...keys: (keyof T)[]) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key as keyof T))) as Partial<T>

/** A deep copy of a record as it would travel; unlike `structuredClone` it takes reactive records. */
export const copyOf = <T>(record: T): T => (record === undefined ? record : JSON.parse(JSON.stringify(record)))
