import type { EChartsCoreOption } from 'echarts/core'
import { theme } from './theme'

/** What a chart takes from the skin. */
interface ChartSkin {
  /** For one to three series. */
  series: string[]
  text: string
  /** Titles and legends of pies. */
  label: string
  grid: string
}

/** A chart is asked for its option whenever it is drawn, so it never keeps the colours of an earlier skin. */
export type Chart = (skin: ChartSkin) => EChartsCoreOption

export function chartSkin(): ChartSkin {
  const style = getComputedStyle(document.body)
  const colour = (name: string, otherwise: string) => style.getPropertyValue(`--${name}`).trim() || otherwise
  return {
    series: [colour('color1', '#409eff'), colour('color6', '#a0cfff'), colour('form_label', '#909399')],
    text: colour('color7', '#000'),
    label: theme.color,
    grid: 'rgba(128,128,128,.25)'
  }
}

/** A few series take the skin's own colours; for more of them there is the palette of the chart library. */
const palette = (skin: ChartSkin, count: number) => (count <= skin.series.length ? { color: skin.series } : {})

const axisOf = (skin: ChartSkin) => ({
  axisLabel: { color: skin.text },
  axisLine: { lineStyle: { color: skin.text } },
  splitLine: { lineStyle: { color: skin.grid } }
})

export interface LineChart {
  title?: string
  /** The names on the axis, in their order. */
  periods: string[]
  /** A value for each period. */
  lines: { name: string; values: number[] }[]
  /** Each line stands on those before it, and the top one shows the sum. */
  stacked?: boolean
}

export const lineChart =
  ({ title, periods, lines, stacked }: LineChart): Chart =>
  skin => ({
    ...palette(skin, lines.length),
    title: { text: title, left: 20, top: 20, textStyle: { color: skin.text, fontSize: 16 } },
    tooltip: { trigger: 'axis', confine: true },
    legend: { type: 'scroll', top: 20, left: title ? 160 : 20, right: 20, textStyle: { color: skin.text } },
    grid: { top: '20%', left: '3%', right: '4%', bottom: '3%', containLabel: true },
    xAxis: { type: 'category', boundaryGap: false, data: periods, ...axisOf(skin) },
    yAxis: { type: 'value', ...axisOf(skin) },
    series: lines.map(({ name, values }) => ({
      type: 'line',
      name,
      data: values,
      // what fell below 0 is part of the sum
      ...(stacked && { stack: '总量', stackStrategy: 'all' })
    }))
  })

export interface BarChart {
  bars: (readonly [name: string, value: number])[]
  /** What the values are: "入库金额 (元)". */
  axis: string
  /** Stands behind a value that is pointed at. */
  unit?: string
}

export const barChart =
  ({ bars, axis, unit = '' }: BarChart): Chart =>
  skin => ({
    ...palette(skin, 1),
    tooltip: { trigger: 'axis', confine: true, valueFormatter: (value: unknown) => `${value}${unit}` },
    grid: { top: 56, left: '3%', right: '4%', bottom: '3%', containLabel: true },
    xAxis: { type: 'category', data: bars.map(([name]) => name), ...axisOf(skin) },
    yAxis: { type: 'value', min: 0, name: axis, nameTextStyle: { color: skin.text, align: 'left' }, ...axisOf(skin) },
    series: [{ type: 'bar', data: bars.map(([, value]) => value), barMaxWidth: 48 }]
  })

export interface PieChart {
  name: string
  slices: { name: string; value: number }[]
}

/** A ring with its values inside. `contrastPieLabels` makes them readable on every slice. */
export const pieChart =
  ({ name, slices }: PieChart): Chart =>
  skin => ({
    ...palette(skin, slices.length),
    title: { text: name, left: 'center', textStyle: { color: skin.label, fontSize: 18, fontWeight: 400 } },
    tooltip: { trigger: 'item', confine: true },
    legend: { type: 'scroll', top: '8%', left: 'center', width: '80%', textStyle: { color: skin.label } },
    series: [
      {
        type: 'pie',
        name,
        radius: ['30%', '60%'],
        center: ['50%', '56%'],
        avoidLabelOverlap: false,
        // a slice too thin for its value shows it when it is pointed at
        minShowLabelAngle: 8,
        label: { position: 'inside', formatter: '{c}', fontSize: 16 },
        labelLine: { show: false },
        emphasis: {
          label: { show: true, fontSize: 40, fontWeight: 'bold' },
          itemStyle: { shadowBlur: 10, shadowOffsetX: 0, shadowColor: 'rgba(0, 0, 0, 0.5)' }
        },
        data: slices
      }
    ]
  })
