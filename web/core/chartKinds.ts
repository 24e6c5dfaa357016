import type { EChartsCoreOption } from 'echarts/core'
import type { ChartSkin } from './chartSkin'
import { theme } from './theme'

/** A chart is asked for its option whenever it is drawn, so it never keeps the colours of an earlier skin. */
export type Chart = (skin: ChartSkin) => EChartsCoreOption

/** Nothing but zeros: a pie would show them in equal parts, and an axis stands without a line or bar. */
export function isBlank({ series }: EChartsCoreOption) {
  const valueOf = (point: unknown) => (typeof point === 'object' ? (point as Partial<Slice> | null)?.value : point)
  return (series as { data: unknown[] }[]).every(({ data }) => data.every(point => !Number(valueOf(point))))
}

/** Stands where the heading of a panel does, and looks like it. */
const titled = (skin: ChartSkin, text?: string) => ({
  text,
  left: 16,
  top: 12,
  textStyle: { color: skin.text, fontSize: 16, fontWeight: 600 }
})

const axisOf = (skin: ChartSkin) => ({
  axisLabel: { color: skin.text },
  axisLine: { lineStyle: { color: skin.text } },
  splitLine: { lineStyle: { color: skin.grid } }
})

/** The names on the axes lie inside the grid's bounds. */
const labelled = { outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' } as const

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
  ({ title, periods, lines, stacked }: LineChart = { periods: [], lines: [] }): Chart =>
  skin => ({
    color: skin.series,
    title: titled(skin, title),
    tooltip: { trigger: 'axis', confine: true },
    legend: { type: 'scroll', top: 12, left: title ? 160 : 16, right: 16, textStyle: { color: skin.text } },
    grid: { top: '20%', left: '3%', right: '4%', bottom: '3%', ...labelled },
    xAxis: { type: 'category', boundaryGap: false, data: periods, ...axisOf(skin) },
    yAxis: { type: 'value', minInterval: 1, ...axisOf(skin) },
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
  /** All that a bar says then, in place of name and value: "{b}: {c} 次". */
  tip?: string
}

const withUnit = (unit: string) => (value: unknown) => `${value}${unit}`

/** All names stand under their bars: a few in two lines, more of them across. */
const allNames = (count: number) =>
  count <= 15 ? { interval: 0, width: 780 / count, overflow: 'break' } : count <= 60 ? { interval: 0, rotate: 60 } : {}

export const barChart =
  ({ bars, axis, unit = '', tip }: BarChart): Chart =>
  skin => ({
    color: skin.series,
    tooltip: { trigger: 'axis', confine: true, valueFormatter: withUnit(unit), formatter: tip },
    grid: { top: 56, left: '3%', right: '4%', bottom: '3%', ...labelled },
    xAxis: {
      type: 'category',
      data: bars.map(([name]) => name),
      ...axisOf(skin),
      axisLabel: { color: skin.text, ...allNames(bars.length) }
    },
    yAxis: {
      type: 'value',
      min: 0,
      minInterval: 1,
      name: axis,
      nameTextStyle: { color: skin.text, align: 'left' },
      ...axisOf(skin)
    },
    series: [{ type: 'bar', data: bars.map(([, value]) => value), barMaxWidth: 48 }]
  })

interface PeriodBars {
  title: string
  /** The names on the axis, in their order. */
  periods: string[]
  /** A value for each period; of several series the bars stand side by side. */
  series: { name: string; values: number[] }[]
}

export const periodBars =
  ({ title, periods, series }: PeriodBars): Chart =>
  skin => {
    const axis = {
      axisLabel: { color: skin.label },
      axisLine: { lineStyle: { color: skin.axis } },
      splitLine: { lineStyle: { color: skin.split } }
    }
    return {
      color: skin.series,
      backgroundColor: 'transparent',
      title: titled(skin, title),
      tooltip: {
        trigger: 'axis',
        confine: true,
        axisPointer: { type: 'shadow' },
        valueFormatter: (value: unknown) => Number(value).toFixed(2)
      },
      legend: { show: series.length > 1, top: 12, right: 16, textStyle: { color: skin.label } },
      grid: { top: 64, left: '3%', right: '4%', bottom: '3%', ...labelled },
      xAxis: { type: 'category', data: periods, ...axis },
      yAxis: { type: 'value', ...axis },
      series: series.map(({ name, values }) => ({ type: 'bar', name, data: values, barMaxWidth: 48 }))
    }
  }

interface Slice {
  name: string
  value: number | string
}

/** A slice of nothing has no label: it would lie on those of its neighbours. */
const withoutZeros = (slices: Slice[]) =>
  slices.map(slice => (Number(slice.value) ? slice : { ...slice, label: { show: false }, labelLine: { show: false } }))

export interface PieChart {
  name: string
  /** Stands above it, where the page doesn't say it. */
  title?: string
  slices: Slice[]
  /** Stands behind a value that is pointed at. */
  unit?: string
  /** What stands on a slice in place of its value. It needs the room of a pie without a hole. */
  label?: (slice: Slice) => string
  /** Nothing stands on the slices then: the one that is pointed at says this in the middle of the ring. */
  middle?: (slice: Slice) => string
  /** How far such a ring reaches. */
  outer?: string
}

/** A pie whose slices are named around it, each with its value. */
export const namedPie =
  ({ name, title, slices }: Pick<PieChart, 'name' | 'title' | 'slices'>): Chart =>
  skin => ({
    color: skin.series,
    backgroundColor: 'transparent',
    title: titled(skin, title),
    tooltip: { trigger: 'item', confine: true, formatter: '{a} <br/>{b} : {c} ({d}%)' },
    legend: { orient: 'vertical', left: 16, bottom: 12, textStyle: { color: skin.label } },
    series: [
      {
        type: 'pie',
        name,
        radius: '60%',
        // a narrow place breaks a label before its value
        label: { formatter: '{b} : {c}', color: skin.label, overflow: 'break' },
        data: withoutZeros(slices)
      }
    ]
  })

/** A ring around the sum of its slices. */
export const sumRing =
  ({ name, sum, slices }: Pick<PieChart, 'name' | 'slices'> & { sum: string }): Chart =>
  skin => ({
    color: skin.series,
    backgroundColor: 'transparent',
    title: {
      text: name,
      subtext: sum,
      left: 'center',
      top: '42%',
      itemGap: 4,
      textStyle: { color: skin.label, fontSize: 14, fontWeight: 400 },
      subtextStyle: { color: skin.series[0], fontSize: 15 }
    },
    tooltip: { trigger: 'item', confine: true },
    legend: { bottom: '4%', left: 'center', textStyle: { color: skin.label } },
    series: [
      {
        type: 'pie',
        name,
        radius: ['40%', '70%'],
        avoidLabelOverlap: false,
        // a slice too thin for its value shows it when it is pointed at
        minShowLabelAngle: 8,
        label: { position: 'inside', formatter: '{c}', fontSize: 16 },
        labelLine: { show: false },
        emphasis: {
          label: { show: true, fontSize: 40, fontWeight: 'bold' },
          itemStyle: { shadowBlur: 10, shadowOffsetX: 0, shadowColor: 'rgba(0, 0, 0, 0.5)' }
        },
        data: withoutZeros(slices)
      }
    ]
  })

/** As large as the middle of a ring allows. Chinese characters take about twice the room of others. */
function sizeInMiddle(text: string) {
  if (text.includes('\n')) return 20
  const width = [...text].reduce((sum, each) => sum + (each > 'ÿ' ? 1 : 0.6), 0)
  return Math.min(40, Math.floor(168 / Math.max(width, 1)))
}

/** A ring, or a pie, with its values on its slices, where `contrastPieLabels` makes them readable, or in its middle. */
export const pieChart =
  ({ name, title, slices, unit = '', label, middle, outer = '70%' }: PieChart): Chart =>
  skin => ({
    color: skin.series,
    title: titled(skin, title),
    tooltip: {
      trigger: 'item',
      confine: true,
      valueFormatter: withUnit(unit),
      // it would lie over the middle
      position: middle && [16, 48]
    },
    legend: {
      type: 'scroll',
      top: 12,
      ...(title ? { left: 160, right: 16 } : { left: 'center', width: '80%' }),
      textStyle: { color: skin.label }
    },
    series: [
      {
        type: 'pie',
        name,
        radius: middle ? ['40%', outer] : [label ? 0 : '30%', '60%'],
        center: ['50%', '56%'],
        avoidLabelOverlap: false,
        // of many slices two neighbours may have one colour
        itemStyle: { borderWidth: 1, borderColor: theme.backgroundColor },
        // a slice too thin for its value shows it when it is pointed at
        minShowLabelAngle: 8,
        label: middle ? { show: false, position: 'center' } : { position: 'inside', formatter: '{c}', fontSize: 16 },
        labelLine: { show: false },
        emphasis: {
          label: { show: true, fontSize: 40, fontWeight: 'bold', ...(middle && { color: skin.label }) },
          itemStyle: { shadowBlur: 10, shadowOffsetX: 0, shadowColor: 'rgba(0, 0, 0, 0.5)' }
        },
        data: withoutZeros(slices).map(slice => {
          if (label && Number(slice.value)) {
            const text = { formatter: label(slice), fontSize: 14, fontWeight: 600 }
            return { ...slice, label: text, emphasis: { label: text } }
          }
          if (!middle) return slice
          // a slice may have no name
          const text = middle(slice) ?? ''
          return { ...slice, emphasis: { label: { formatter: text, fontSize: sizeInMiddle(text) } } }
        })
      }
    ]
  })
