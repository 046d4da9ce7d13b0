import type { ChartPoint, PurcSaleView } from '@/api/dashboard/figures'
import type { PieData, TrendData } from '@/components/car-chart/chartData'

/** The series of purchases and of sales, in a chart of counts and in one of amounts. */
export const tradeSeries = {
  count: { purchase: '总采购数', sale: '总销售数' },
  amount: { purchase: '总采购额', sale: '总销售额' },
}

function valueOf({ value }: ChartPoint) {
  const number = parseFloat(value ?? '')
  return Number.isFinite(number) ? number : null
}

/**
 * Categories and series in the order of their first points. A series is 0 before its first point, and has a gap
 * wherever it lacks one after that. Nothing without points.
 */
export function trendChart(points: ChartPoint[], by: 'day' | 'month', firstOnly = false): TrendData | undefined {
  const keys: string[] = []
  const byName = new Map<string, (number | null)[]>()
  for (const point of points) {
    if (!point.statisdata) continue
    // The whole date: 32 days hold one day number twice.
    const key = point.statisdata.split('-', by === 'day' ? 3 : 2).join('-')
    if (!keys.includes(key)) keys.push(key)
    const name = point.typ ?? ''
    if (!byName.has(name))
      byName.set(
        name,
        keys.map(() => 0),
      )
    byName.get(name)![keys.indexOf(key)] = valueOf(point)
  }
  if (!byName.size) return undefined
  const series = [...byName].map(([name, data]) => ({ name, data: Array.from(data, (value) => value ?? null) }))
  // A day alone could be of any month, such as the one whose figures stand above.
  const categories = keys.map((key) => key.slice(key.indexOf('-') + 1))
  return { categories, keys, series: firstOnly ? series.slice(0, 1) : series }
}

/** Only "N" hides: before the flags have come, every point stays. */
export function inView(points: ChartPoint[], kind: keyof typeof tradeSeries, view?: PurcSaleView | null) {
  const [noPurchases, noSales] = [view?.purcViewFlg === 'N', view?.sellViewFlg === 'N']
  if (noPurchases && noSales) return []
  const { purchase, sale } = tradeSeries[kind]
  return points.filter(({ typ }) => !(noPurchases && typ === purchase) && !(noSales && typ === sale))
}

/** Without the two ways of funding that a company may never use. */
export function withoutZeroSeries(points: ChartPoint[]) {
  const unused = ['配资金额', '车商自付'].filter((name) =>
    points.every(({ typ, value }) => typ !== name || value === '0.00'),
  )
  return points.filter(({ typ }) => !unused.includes(typ ?? ''))
}

export function pieChart(points: ChartPoint[]): PieData | undefined {
  const data = points.map((point) => ({ name: point.typ ?? '', value: valueOf(point) ?? 0 }))
  return data.length ? { series: [{ data }] } : undefined
}
