// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { barChart, type Chart } from '../../core/chartKinds'
import { applyThemePalette, theme, type ThemeName } from '../../core/theme'
import ChartBox from './ChartBox.vue'

const library = vi.hoisted(() => ({ drawn: [] as { color: string[]; series: { data: number[] }[] }[], init: vi.fn() }))
vi.mock('../../core/charts', () => ({ init: library.init }))

const chart = shallowRef<Chart>(barChart({ bars: [['碧螺春', 3]], axis: '数量' }))
const busy = shallowRef(false)
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(async () => {
  library.init.mockImplementation(() => ({
    setOption: (option: never) => library.drawn.push(option),
    getOption: () => ({}),
    dispose: () => {},
    resize: () => {}
  }))
  const box = { render: () => h('div', [busy.value, h(ChartBox, { name: '库存', chart: chart.value })]) }
  createApp(box).mount(document.body.appendChild(document.createElement('div')))
  await settled()
  library.drawn.length = 0
})

it('is drawn in the colours of the new skin, and again only for new values', async () => {
  for (const skin of ['custom-coffee', 'custom-default'] satisfies ThemeName[]) {
    applyThemePalette(skin)
    theme.increment(skin)
    await settled()
  }
  expect(library.drawn.map(({ color }) => color[0])).toEqual(['#c4a574', '#409eff'])

  chart.value = barChart({ bars: [['碧螺春', 3]], axis: '数量' })
  busy.value = true
  await nextTick()
  await settled()
  expect(library.drawn).toHaveLength(2)
  chart.value = barChart({ bars: [['碧螺春', 4]], axis: '数量' })
  await settled()
  expect(library.drawn.at(-1)!.series[0]!.data).toEqual([4])
})
