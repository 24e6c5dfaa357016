// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef, type App } from 'vue'
import { barChart, lineChart, namedPie, sumRing, type Chart } from '../../core/chartKinds'
import { applyThemePalette, theme, type ThemeName } from '../../core/theme'
import ChartBox from './ChartBox.vue'

/**
 * Hoisted, because the mock's factory runs before the ordinary constants of this module are set.
 */
const library = vi.hoisted(() => ({ drawn: [] as { color: string[]; series: { data: number[] }[] }[], init: vi.fn() }))
vi.mock('../../core/charts', () => ({ init: library.init }))

/**
 * Shared by all tests and never reset, so each test sets the chart it needs. Being shallow, it
 * reacts to a new chart, not to a change inside one.
 */
const chart = shallowRef<Chart>(barChart({ bars: [['碧螺春', 3]], axis: '数量' }))
const busy = shallowRef(false)
/**
 * A timer of its own runs after the promise callbacks that are already waiting.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

let app: App
afterEach(() => app.unmount())
beforeEach(async () => {
  // Stands in for the chart library and records each option that would be drawn.
  library.init.mockImplementation(() => ({
    setOption: (option: never) => library.drawn.push(option),
    getOption: () => ({}),
    dispose: () => {},
    resize: () => {}
  }))
  // The parent reads busy too, so changing it renders the parent again while the values of the
  // chart stay the same.
  const box = { render: () => h('div', [busy.value, h(ChartBox, { name: '库存', chart: chart.value })]) }
  app = createApp(box)
  app.mount(document.body.appendChild(document.createElement('div')))
  await settled()
  // Drops the drawing made on mounting, so that the tests count only later ones.
  library.drawn.length = 0
})

it('is drawn in the colours of the new skin, and again only for new values', async () => {
  for (const skin of ['custom-coffee', 'custom-default'] satisfies ThemeName[]) {
    applyThemePalette(skin)
    theme.increment(skin)
    await settled()
  }
  expect(library.drawn.map(({ color }) => color[0])).toEqual(['#c4a574', '#409eff'])

  // A new object with equal values, and a new render of the parent: the count has to stay at the
  // two drawings of the skins.
  chart.value = barChart({ bars: [['碧螺春', 3]], axis: '数量' })
  busy.value = true
  await nextTick()
  await settled()
  expect(library.drawn).toHaveLength(2)
  // Only the 3 has become a 4, which is enough to draw again.
  chart.value = barChart({ bars: [['碧螺春', 4]], axis: '数量' })
  await settled()
  expect(library.drawn.at(-1)!.series[0]!.data).toEqual([4])
})

const name = '营业实收'
const slices = (...values: (number | string)[]) => values.map(value => ({ name: '现金', value }))
// Zeros count as no data, as number or as text like "0.00". One value other than 0 is enough to
// show the chart, also when it is negative, like the -10.
it.each<[string, Chart, isBlank: boolean]>([
  ['a pie of zeros', namedPie({ name, slices: slices(0, '0.00') }), true],
  ['a ring of zeros', sumRing({ name, sum: '0.00', slices: slices(0) }), true],
  ['lines before the first answer', lineChart(), true],
  ['a line at 0', lineChart({ periods: ['1日', '2日'], lines: [{ name, values: [0, 0] }] }), true],
  ['a pie of one text', namedPie({ name, slices: slices('0.00', '12.50') }), false],
  ['a line below 0', lineChart({ periods: ['1日', '2日'], lines: [{ name, values: [0, -10] }] }), false]
])('%s', async (_, shown, isBlank) => {
  chart.value = shown
  await nextTick()
  expect(document.body.textContent.includes('暂无数据')).toBe(isBlank)
  // The drawing area stays in the document and is only hidden.
  expect(document.querySelector<HTMLElement>('[role=img]')!.style.display).toBe(isBlank ? 'none' : '')
})
