import { sheetsOf, type Row, type Sections } from '@/components/car-record-sheet/rows'

/** What a change replaces, under the names of its new values: `oldNetworkPrice` becomes `networkPrice`. */
const previousOf = <T extends object>(change: T) =>
  Object.fromEntries(
    Object.entries(change).flatMap(([key, value]) =>
      /^old[A-Z]/.test(key) ? [[key[3]!.toLowerCase() + key.slice(4), value]] : [],
    ),
  ) as T

/** The same rows twice: over a change's old values as 变更前…, over its new ones as 变更后…. */
export const beforeAndAfter = <T extends object>(subject: string, rows: Row<T>[]): Sections<T> => [
  { sheetsOf: (change) => sheetsOf({ title: `变更前${subject}`, rows }, previousOf(change)) },
  { title: `变更后${subject}`, rows },
]
