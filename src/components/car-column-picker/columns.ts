import type { Option } from '@/codes/codeTable'

export interface ColumnOption extends Option {
  /** The next column while this option is chosen. */
  children?: ColumnOption[]
}

/** A tree, whose columns depend on those to their left, or a list of columns that don't. */
export type Columns = ColumnOption[] | ColumnOption[][]

/** Options that are their own labels. */
export const namedOptions = (names: readonly string[] | null | undefined): Option[] =>
  (names ?? []).filter(Boolean).map((name) => ({ value: name, label: name }))

export const isTree = (columns: Columns): columns is ColumnOption[] => !Array.isArray(columns[0])

/** The columns to show and the option that each stands on: the wanted one, else its first. */
export function columnWheels(columns: Columns, wanted: readonly string[]) {
  const shown: ColumnOption[][] = []
  const picked: ColumnOption[] = []
  let column = isTree(columns) ? columns : columns[0]
  while (column?.length) {
    const option: ColumnOption = column.find(({ value }) => value === wanted[shown.length]) ?? column[0]!
    shown.push(column)
    picked.push(option)
    column = isTree(columns) ? option.children : columns[shown.length]
  }
  return { shown, picked, position: picked.map(({ value }) => value) }
}
