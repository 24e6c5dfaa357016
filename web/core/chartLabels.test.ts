// @vitest-environment happy-dom
import { PieChart } from 'echarts/charts'
import { init, use } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'
import { expect, it } from 'vitest'
import { contrastOn, contrastPieLabels } from './chartLabels'

// The weighted brightness decides against 0.62: #a0cfff gives about 0.78 and takes the dark text,
// #409eff about 0.55 and takes white. A text that is neither hex nor rgb counts as 0, 0, 0.
it.each([
  ['#fff', '#1c1410'],
  ['#FFFFFF', '#1c1410'],
  ['#a0cfff', '#1c1410'],
  ['#409eff', '#ffffff'],
  ['#909399', '#ffffff'],
  ['rgb(0, 0, 0)', '#ffffff'],
  ['rgba(255 255 200 / 0.5)', '#1c1410'],
  ['white', '#ffffff']
])('on %s one reads %s', (slice, text) => expect(contrastOn(slice)).toBe(text))

it('labels inside a pie stand out from their own slice, and everything else stays', () => {
  use([PieChart, SVGRenderer])
  // With `ssr` the chart renders to a string, without an element to measure, so the size has to be
  // given.
  const chart = init(null, undefined, { renderer: 'svg', ssr: true, width: 400, height: 300 })
  const label = { position: 'inside', fontSize: 16 }
  const pie = { type: 'pie', animation: false }
  chart.setOption({
    color: ['#a0cfff', '#409eff'],
    series: [
      { ...pie, label, data: [3, { name: '碧螺春', value: 5 }] },
      { ...pie, label: { position: 'outside', color: 'red' }, data: [1] }
    ]
  })
  contrastPieLabels(chart)
  // The option is read back merged: the bare 3 has become an object that carries its own label.
  const { series } = chart.getOption() as { series: { label: object; data: unknown[] }[] }
  expect(series[0]!.data).toMatchObject([
    { value: 3, label: { color: '#1c1410' } },
    { name: '碧螺春', value: 5, label: { color: '#ffffff' } }
  ])
  expect(series[0]!.label).toMatchObject({ fontSize: 16 })
  // A label outside gets an empty entry at its index, and merging that changes nothing.
  expect(series[1]).toMatchObject({ label: { color: 'red' }, data: [1] })
})
