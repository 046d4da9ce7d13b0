// The only file that imports the chart package. It is loaded by `import()`, with the first chart.
import { BarChart, LineChart, PieChart } from 'echarts/charts'
import { DataZoomInsideComponent, GridComponent, TooltipComponent } from 'echarts/components'
import { init, use, type EChartsCoreOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'
import { colourAt, isTrend, type ChartData, type ChartType, type PieData, type TrendData } from './chartData'

use([BarChart, LineChart, PieChart, DataZoomInsideComponent, GridComponent, TooltipComponent, SVGRenderer])

const token = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name).trim()
const inWan = (value: number) => (Math.abs(value) < 10_000 ? String(value) : `${value / 10_000}万`)

function trend({ categories, keys = categories, series }: TrendData, type: ChartType, inView: number, size: number) {
  const axisLabel = { color: token('--soft'), fontSize: size, fontFamily: token('--font') }
  const column = { type: 'bar', barMaxWidth: 15, barGap: '20%', barCategoryGap: '18%' }
  const line = { type: 'line', symbol: 'circle', symbolSize: 6, showAllSymbol: true, lineStyle: { width: 2.5 } }
  const hollow = (color: string) => ({ color: token('--paper'), borderColor: color, borderWidth: 2 })
  // More than a week's dates would lie over one another, so every second one is named, the last among them.
  const labelled = inView > 7 ? (at: number) => (keys.length - at) % 2 === 1 : 0
  return {
    grid: { left: 0, right: 0, top: size, bottom: 0 },
    xAxis: {
      type: 'category',
      data: keys,
      axisLine: { lineStyle: { color: token('--edge-line') } },
      axisLabel: { ...axisLabel, interval: labelled, formatter: (key: string) => categories[keys.indexOf(key)] },
      axisPointer: { type: type === 'line' ? 'line' : 'shadow', shadowStyle: { color: 'rgba(0, 0, 0, 0.08)' } },
    },
    yAxis: {
      type: 'value',
      splitNumber: 3,
      minInterval: 1,
      axisLabel: { ...axisLabel, formatter: inWan },
      splitLine: { lineStyle: { type: 'dashed', color: token('--line') } },
    },
    dataZoom: {
      type: 'inside',
      startValue: Math.max(0, keys.length - inView),
      endValue: keys.length - 1,
      zoomLock: true,
      // The scale stays while the categories move, and a finger that goes up or down scrolls the page.
      filterMode: 'none',
      preventDefaultMouseMove: false,
    },
    series: series.map(({ name, data }, at) => {
      const color = token(colourAt(at))
      return type === 'line'
        ? { ...line, name, data, color, emphasis: { scale: 1.5, itemStyle: hollow(color) } }
        : { ...column, name, data, color, itemStyle: { borderRadius: [3, 3, 0, 0] } }
    }),
  }
}

const pie = ({ series: [{ data }] }: PieData) => ({
  series: {
    type: 'pie',
    radius: '86%',
    startAngle: 0,
    label: { show: false },
    emphasis: { scaleSize: 10, itemStyle: { opacity: 0.5 } },
    // Slices that are all 0 would be drawn as equal shares.
    data: data
      .map((slice, at) => ({ ...slice, itemStyle: { color: token(colourAt(at)) } }))
      .filter(({ value }) => value > 0),
  },
})

/** Draws into `element` and follows its size. Returns the function that gives everything back. */
export function draw(element: HTMLElement, data: ChartData, type: ChartType, inView: number) {
  const size = parseFloat(getComputedStyle(element).fontSize)
  const option: EChartsCoreOption = {
    animation: false,
    tooltip: {
      trigger: isTrend(data) ? 'axis' : 'item',
      confine: true,
      transitionDuration: 0,
      extraCssText: 'width: max-content; max-width: 100%; white-space: normal',
      textStyle: { fontSize: size, fontFamily: token('--font') },
    },
    ...(isTrend(data) ? trend(data, type, inView, size) : pie(data)),
  }
  const chart = init(element, undefined, { renderer: 'svg' })
  chart.setOption(option)
  if (isTrend(data) && data.categories.length > inView) {
    const count = data.categories.length
    const showWindow = () => {
      const [{ startValue, endValue }] = (chart.getOption() as { dataZoom: [{ startValue: number; endValue: number }] })
        .dataZoom
      element.style.setProperty('--from', `${(startValue / count) * 100}%`)
      element.style.setProperty('--to', `${100 - ((endValue + 1) / count) * 100}%`)
    }
    let finger = {}
    chart.getZr().on('mousemove', ({ offsetX: x, offsetY: y }) => {
      finger = { x, y }
    })
    chart.on('datazoom', () => {
      showWindow()
      // The shading and the box were placed before the categories moved under the finger.
      chart.dispatchAction({ type: 'updateAxisPointer', ...finger })
    })
    showWindow()
  }

  const observer = new ResizeObserver(() => element.clientWidth !== chart.getWidth() && chart.resize())
  observer.observe(element)
  return () => {
    element.style.removeProperty('--from')
    observer.disconnect()
    chart.dispose()
  }
}
