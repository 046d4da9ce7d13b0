type Code = string | number | null | undefined

export interface Option {
  value: string
  label: string
}

export interface CodeTable {
  /** In the written order, which an object with keys like "10" and "01" would lose. */
  options: Option[]
  /** Nothing for an unknown code. */
  text(code: Code): string
  /** The badge class, such as `status-warning`. */
  style(code: Code): string
}

export function codeTable(rows: readonly (readonly [code: string, text: string, style?: string])[]): CodeTable {
  const byCode = new Map(rows.map((row) => [row[0], row]))
  const rowOf = (code: Code) => (code === null || code === undefined ? undefined : byCode.get(String(code)))
  return {
    options: rows.map(([value, label]) => ({ value, label })),
    text: (code) => rowOf(code)?.[1] ?? '',
    style: (code) => rowOf(code)?.[2] ?? '',
  }
}
