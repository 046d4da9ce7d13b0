export interface TrendData {
  /** The labels along the axis; the same one may occur twice. */
  categories: string[]
  /** What each label is short for, such as its whole date. A touch shows it. */
  keys?: string[]
  /** Null is a gap, and so is what a series lacks at its end. */
  series: { name: string; data: (number | null)[] }[]
}

export interface PieData {
  series: [{ data: { name: string; value: number }[] }]
}

export type ChartData = TrendData | PieData
export type ChartType = 'column' | 'line' | 'pie'

export const isTrend = (data: ChartData): data is TrendData => 'categories' in data

/** The token of the colour of a series or slice. */
export const colourAt = (index: number) => `--chart-${(index % 9) + 1}`
