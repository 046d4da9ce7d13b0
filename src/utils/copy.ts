/** A deep copy of a record as it would travel; unlike `structuredClone` it takes reactive records. */
export const copyOf = <T>(record: T): T => (record === undefined ? record : JSON.parse(JSON.stringify(record)))
