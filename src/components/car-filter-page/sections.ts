import type { Key } from '@/components/option-sheet/options'
import type { OptionsState } from '@/composables/useOptions'
import type { Page } from '@/platform/page'
import { copyOf } from '@/utils/copy'

/** A code table or a `useOptions`. */
export interface Source {
  options: readonly { value: string; label: string; color?: string; id?: Key }[]
  state?: OptionsState
  ensure?(): unknown
  reload?(): unknown
}

/** A chip that fills both boxes of a range. Without an end, the range is open. */
export type Preset = readonly [label: string, start: string, end?: string]

/** `One` names the fields that hold a single value, `Many` those that hold a list. */
export type Control<One extends string = string, Many extends string = string> =
  | { as: 'text'; of: One; placeholder?: string }
  | { as: 'oneChip' | 'picker'; of: One; from: Source; placeholder?: string }
  | { as: 'chips' | 'ticks'; of: Many; from: Source }
  | { as: 'numbers'; of: readonly [start: One, end: One]; presets?: readonly Preset[]; unit?: string }
  | { as: 'dates'; of: readonly [start: One, end: One] }
  /** `pick` opens a screen, as `pickOption` does. */
  | {
      as: 'screen'
      of: readonly [value: One, text: One]
      pick(page: Page): Promise<{ value: Key; text: string } | undefined>
    }

type Section<One extends string, Many extends string, Criteria> = {
  /** Unique within one filter. */
  title: string
  /** Its entry in the left pane, where that differs from the title. */
  menu?: string
  /** 重置 leaves it as it stands. */
  kept?: boolean
  show?(criteria: Criteria): unknown
} & (
  | Control<One, Many>
  /** The screen draws it in the slot of this name; `empty` is what 重置 writes. */
  | { as: 'slot'; name: string; empty: Partial<Criteria> }
)

type FieldOf<Criteria, Value> = string &
  { [Field in keyof Criteria]-?: NonNullable<Criteria[Field]> extends Value ? Field : never }[keyof Criteria]

/** One row of the table that a `car-filter-page` is fed with. */
export type FilterSection<Criteria> = Section<FieldOf<Criteria, Key>, FieldOf<Criteria, readonly Key[]>, Criteria>

/** The fields of a section as 重置 leaves them. */
export function emptied<Criteria>(section: Section<string, string, Criteria>): object {
  if (section.as === 'slot') return copyOf(section.empty)
  if (section.as === 'chips' || section.as === 'ticks') return { [section.of]: [] }
  return Object.fromEntries([section.of].flat().map((field) => [field, '']))
}
