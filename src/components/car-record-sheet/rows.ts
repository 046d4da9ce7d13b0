import type { VNode } from 'vue'
import type { CodeTable } from '@/codes/codeTable'
import type { Load } from '@/composables/useLoad'
import { filesOf, type FileSlot } from '@/utils/files/attachments'
import { money } from '@/utils/money'
import { parseTime } from '@/utils/time'

type Absent = null | undefined
type Value = string | number | Absent

/** A key of the record that holds a `V`, or a function of the record. */
type Of<T, V> = { [K in keyof T & string]-?: T[K] extends V ? K : never }[keyof T & string] | ((record: T) => V)
type Text<T> = string | ((record: T) => string | false | Absent)
/** A screen's URL, alone or with what it is given. */
type Target = string | [url: string, given: unknown]

interface Conditional<T> {
  /** It shows while this is truthy. */
  show?: (record: T) => unknown
}

interface TextRow<T> extends Conditional<T> {
  label: Text<T>
  /** Without it, a row that leads somewhere reads 点击查看. */
  of?: Of<T, Value>
  /** Without it, the value shows as it came. */
  as?: 'amount' | 'date' | 'time' | 'vin' | CodeTable
  /** Stands in grey for a missing value. */
  empty?: string
  /** Zero counts as a missing value, and a missing amount doesn't read 0.00. */
  blankZero?: boolean
  /** Stands out like an amount, though it shows as it came. */
  bold?: boolean
  starred?: boolean
  copy?: boolean
  /** Asked at the tap, so it may load something first, or `refuse`. A row without a value or an `empty` leads nowhere. */
  to?: (record: T) => Target | Promise<Target>
  /** A word after the value that takes the tap in place of the whole row. */
  link?: Text<T>
}

interface TagsRow<T> extends Conditional<T> {
  label: string
  of: Of<T, string[] | Absent>
  as: 'tags'
}

/**
 * `files` is a row whose value is a tile that opens the files of this type, of whatever kind.
 * The others are tiles with their label as caption; neighbouring ones stand side by side.
 */
interface FileRow<T> extends Conditional<T> {
  label: string
  of: Of<T, FileSlot[] | Absent>
  as: 'picture' | 'pictures' | 'video' | 'files'
  fileType: string
  /** Of a tile. */
  starred?: boolean
}

/** The screen's own: a slot of the sheet, or a component. It is the value of its `label`, or without one the whole row. */
type OwnRow<T> = Conditional<T> & { label?: string } & ({ slot: string } | { part: (record: T) => VNode })

/** Made by `each`, `within`, `when` and `once`. */
interface RowGroup<T> {
  linesOf: (record: T) => Line[]
}

export type Row<T> = TextRow<T> | TagsRow<T> | FileRow<T> | OwnRow<T> | RowGroup<T>

export interface Section<T> extends Conditional<T> {
  title?: string
  subTitle?: string
  /** The user can fold it; this is how it starts. */
  fold?: 'open' | 'closed'
  rows: Row<T>[]
}

/** A section with its record read into it. */
interface Sheet {
  title?: string
  subTitle?: string
  fold?: 'open' | 'closed'
  lines: () => Line[]
}

/** Made by `eachSection`. */
interface SectionGroup<T> {
  sheetsOf: (record: T) => Sheet[]
}

export type Sections<T> = readonly (Section<T> | SectionGroup<T>)[]

type Found<T, Source> = NonNullable<
  Source extends keyof T ? T[Source] : Source extends (record: T) => infer V ? V : never
>
type ItemOf<List> = List extends readonly (infer Item)[] ? Item : never

/** The same rows for every item of a list. A function in place of the list's key must name its parameter's type. */
export function each<T, Source extends Of<T, readonly unknown[] | Absent>>(
  list: Source,
  rows: Row<ItemOf<Found<T, Source>>>[],
): RowGroup<T> {
  return { linesOf: (record) => itemsOf(list, record).flatMap((item) => linesOf(rows, item)) }
}

/** A section for every item of a list. `number` counts from 1. */
export function eachSection<T, Source extends Of<T, readonly unknown[] | Absent>>(
  list: Source,
  section: (number: number) => Section<ItemOf<Found<T, Source>>>,
): SectionGroup<T> {
  return { sheetsOf: (record) => itemsOf(list, record).flatMap((item, at) => sheetsOf(section(at + 1), item)) }
}

/** Rows that show only while `show` is truthy, each under its own condition too. */
export function when<T>(show: (record: T) => unknown, rows: Row<NoInfer<T>>[]): RowGroup<T> {
  return { linesOf: (record) => (show(record) ? linesOf(rows, record) : []) }
}

/** Rows that come by a request of their own. Until it is answered, one row by this label says so, or offers 重试. */
export const whenLoaded = <T>(
  source: Load<unknown> | ((record: T) => Load<unknown> | undefined),
  label: string,
  rows: Row<NoInfer<T>>[],
): RowGroup<T> => ({
  linesOf(record) {
    const load = typeof source === 'function' ? source(record) : source
    return !load || (load.state === 'ready' && !load.outdated) ? linesOf(rows, record) : [{ kind: 'late', label, load }]
  },
})

/** Rows about a part of the record. A missing part shows them without values. */
export function within<T, Key extends keyof T>(part: Key, rows: Row<Partial<NonNullable<T[Key]>>>[]): RowGroup<T> {
  return { linesOf: (record) => linesOf(rows, record[part] ?? {}) }
}

export interface TextLine {
  kind: 'text'
  label: string
  text: string
  look?: 'amount' | 'vin'
  starred?: boolean
  empty?: string
  copy?: boolean
  link?: string
  to?: () => Target | Promise<Target>
}

export interface Tile {
  label: string
  groups: FileSlot[] | Absent
  flag: string
  type?: 'list' | 'video'
  starred?: boolean
}

/** A row with its record read into it. */
type Line =
  | TextLine
  | { kind: 'tags'; label: string; tags: string[] }
  | { kind: 'tiles'; tiles: Tile[] }
  | { kind: 'files'; label: string; group: FileSlot }
  | { kind: 'late'; label: string; load: Load<unknown> }
  | { kind: 'own'; label?: string; slot?: string; part?: VNode }

const read = <T, V>(of: Of<T, V>, record: T) => (typeof of === 'function' ? of(record) : (record[of] as V))
const say = <T>(text: Text<T> | undefined, record: T) => (typeof text === 'function' ? text(record) : text) || ''
const itemsOf = <T, Source extends Of<T, readonly unknown[] | Absent>>(list: Source, record: T) =>
  (read<T, readonly unknown[] | Absent>(list, record) ?? []) as ItemOf<Found<T, Source>>[]

export const isShown = <T>({ show }: Conditional<T>, record: T) => !show || !!show(record)

function format<T>(value: Value, { as, empty, blankZero }: TextRow<T>) {
  if (blankZero && Number(value ?? 0) === 0) return ''
  const text = String(value ?? '')
  if (typeof as === 'object') return as.text(value)
  if (as === 'amount') return !text && empty !== undefined ? '' : money(value)
  if (as === 'date') return parseTime(value, '{y}-{m}-{d}') || text
  return as === 'time' ? parseTime(value) || text : text
}

function textLine<T>(row: TextRow<T>, record: T): TextLine {
  const { of, as, to, copy, starred } = row
  const value = of && read<T, Value>(of, record)
  // An unknown code is not a missing one.
  const empty = typeof as === 'object' && value ? undefined : row.empty
  const text = of ? format(value, row) : to && !row.link ? '点击查看' : ''
  const link = say(row.link, record)
  return {
    kind: 'text',
    label: say(row.label, record),
    text,
    look: as === 'amount' || as === 'vin' ? as : row.bold ? 'amount' : undefined,
    starred,
    empty,
    copy,
    link,
    to: to && (row.link ? link : text || empty) ? () => to(record) : undefined,
  }
}

const tileTypes = { picture: undefined, pictures: 'list', video: 'video' } as const

function lineOf<T>(row: Exclude<Row<T>, RowGroup<T>>, record: T): Line {
  if ('slot' in row) return { kind: 'own', label: row.label, slot: row.slot }
  if ('part' in row) return { kind: 'own', label: row.label, part: row.part(record) }
  if ('fileType' in row) {
    const groups = read<T, FileSlot[] | Absent>(row.of, record)
    const { label, fileType, as, starred } = row
    if (as === 'files') return { kind: 'files', label, group: { fileType, filePathVoList: filesOf(groups, fileType) } }
    return { kind: 'tiles', tiles: [{ label, groups, flag: fileType, type: tileTypes[as], starred }] }
  }
  if (row.as !== 'tags') return textLine(row, record)
  return { kind: 'tags', label: row.label, tags: read<T, string[] | Absent>(row.of, record) ?? [] }
}

export function linesOf<T>(rows: Row<T>[], record: T): Line[] {
  const lines: Line[] = []
  for (const row of rows) {
    const made = 'linesOf' in row ? row.linesOf(record) : isShown(row, record) ? [lineOf(row, record)] : []
    for (const line of made) {
      const last = lines.at(-1)
      if (line.kind === 'tiles' && last?.kind === 'tiles') last.tiles.push(...line.tiles)
      else lines.push(line)
    }
  }
  return lines
}

export function sheetsOf<T>(section: Sections<T>[number], record: T): Sheet[] {
  if ('sheetsOf' in section) return section.sheetsOf(record)
  const { title, subTitle, fold, rows } = section
  return isShown(section, record) ? [{ title, subTitle, fold, lines: () => linesOf(rows, record) }] : []
}
