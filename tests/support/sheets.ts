/*
 * Flattens a record's sheets into a list of strings, so that a case can say which rows must be
 * there and which must not.
 */
import { expect } from 'vitest'
import { sheetsOf, type Sections } from '@/components/car-record-sheet/rows'

/** Titles, rows as `label=text`, and tiles as `caption#file type`. */
const read = <T>(sections: Sections<T>, record: T) =>
  sections
    .flatMap((section) => sheetsOf(section, record))
    .flatMap(({ title, lines }) => [
      title,
      ...lines().flatMap((line) => {
        if (line.kind === 'tiles') return line.tiles.map(({ label, flag }) => `${label}#${flag}`)
        return line.kind === 'text' ? `${line.label}=${line.text}` : line.label
      }),
    ])

export type Case<T> = [record: T, shown: string[], hidden: string[]]

export function expectRows<T>(sections: Sections<T>, [record, shown, hidden]: Case<T>) {
  const found = read(sections, record)
  // Order and further rows don't matter. `shown` asks for whole strings, while a `hidden` part
  // such as `label=` bars any string that contains it.
  expect(found).toEqual(expect.arrayContaining(shown))
  expect(found.filter((text) => hidden.some((part) => text?.includes(part)))).toEqual([])
}
