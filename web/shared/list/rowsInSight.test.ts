// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef, useTemplateRef, type App } from 'vue'
import { rowsInSight, withAllRows } from './rowsInSight'

// happy-dom lays nothing out: each row is 40 pixels high, in a window of 800
const HEIGHT = 40
let scrolled = 0
let sight: ReturnType<typeof rowsInSight<number>>
let app: App
const rows = shallowRef<number[]>([])

const shown = () => [...document.querySelectorAll('tr:not([aria-hidden])')].map(row => Number(row.textContent))
/**
 * A change of rows needs several turns: one to draw, one for `look`, and another to draw what that
 * has chosen.
 */
const settle = async () => {
  for (let round = 0; round < 4; round++) await nextTick()
}
async function scrollTo(row: number) {
  scrolled = row * HEIGHT
  dispatchEvent(new Event('scroll'))
  await settle()
}

beforeEach(async () => {
  vi.stubGlobal('innerHeight', 800)
  // Without a height `look` takes the table for hidden and returns before it measures.
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(HEIGHT)
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const drawn = [...document.querySelectorAll('tr:not([aria-hidden])')]
    // The space left free above counts as if it were drawn, though this table has no row that
    // holds it.
    const top = sight.above + drawn.indexOf(this) * HEIGHT - scrolled
    return new DOMRect(0, top, 100, HEIGHT)
  })
  rows.value = Array.from({ length: 2000 }, (_, at) => at)
  scrolled = 0
  app = createApp({
    setup() {
      const body = useTemplateRef<HTMLTableSectionElement>('body')
      // rows stand in threes, which nothing parts
      sight = rowsInSight(
        () => rows.value,
        () => body.value,
        row => row % 3 === 0
      )
      const input = (row: number) => (row === 4 ? [h('input')] : [])
      return () =>
        h('table', [
          h(
            'tbody',
            { ref: 'body' },
            sight.rows.map(row => h('tr', { key: row }, [h('td', [String(row), ...input(row)])]))
          )
        ])
    }
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  await settle()
})
afterEach(() => {
  // Takes the table's scroll and resize listeners off the window, so that it doesn't answer the
  // next test's events.
  app.unmount()
  document.body.innerHTML = ''
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

it('draws what is in sight of a long table, in whole groups, and leaves the others their place', async () => {
  for (const place of [0, 700, 1980, 20]) {
    await scrollTo(place)
    const drawn = shown()
    expect(drawn).toContain(place)
    // 800 pixels hold 20 rows of 40, so the last one in sight is 19 further on.
    expect(drawn).toContain(Math.min(place + 19, 1999))
    // Blocks start at the first multiple of 3 that is at least 10 rows on, so they have 12. The
    // window with 250 pixels on either side takes 4 of them at most, and one spare block may stay:
    // 60 rows.
    expect(drawn.length).toBeLessThan(70)
    expect(drawn[0]! % 3).toBe(0)
    expect(sight.above + drawn.length * HEIGHT + sight.below).toBe(2000 * HEIGHT)
  }
})

it('draws all rows of a short table, of one that is printed, and of one whose picture is taken', async () => {
  await withAllRows(async () => expect(shown()).toHaveLength(2000))
  await settle()
  expect(shown().length).toBeLessThan(70)
  dispatchEvent(new Event('beforeprint'))
  await settle()
  expect(shown()).toHaveLength(2000)
  dispatchEvent(new Event('afterprint'))
  // 200 rows are not more than `LONG`, so all are drawn although printing has ended.
  rows.value = rows.value.slice(0, 200)
  await settle()
  expect(shown()).toHaveLength(200)
})

it('keeps a box in the page that holds what nobody understands', async () => {
  // `look` finds this mark only in rows that are drawn, so it is set while row 4 still is.
  document.querySelector('input')!.setAttribute('aria-invalid', 'true')
  await scrollTo(60)
  expect(shown()).toContain(4)
  expect(shown()).toContain(79)
})

it('goes on drawing while a row that was taken out holds its place', async () => {
  const gone = document.createElement('tr')
  // `look` skips inert rows; counted, this one would make 37 against the 36 expected, and nothing
  // new would be drawn.
  gone.inert = true
  document.querySelector('tbody')!.append(gone)
  await scrollTo(700)
  expect(shown()).toContain(700)
})
