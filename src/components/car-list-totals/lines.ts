export type Unit = '万元' | '元'

/** One sum of a totals answer, by the keys of its two figures. Without `wan` it stands in 元 whatever is chosen. */
export interface TotalLine<Totals> {
  label: string | ((unit: Unit) => string)
  wan?: keyof Totals
  yuan: keyof Totals
}
