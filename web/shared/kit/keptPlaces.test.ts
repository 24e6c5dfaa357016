// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useKeptPlaces } from './keptPlaces'

/**
 * The scope is what `onScopeDispose` registers with. This one instance serves all tests, so the
 * last pointer position carries over from one to the next, and each test starts with its own
 * pointer event.
 */
const keepPlace = effectScope().run(useKeptPlaces)!
const closed = vi.fn()
let list: HTMLElement

beforeEach(() => {
  vi.useFakeTimers()
  closed.mockClear()
  document.body.innerHTML = '<ul><li>绿豆酥</li><li>桂花糕</li></ul>'
  list = document.querySelector('ul')!
  // the list fills the upper 100 px, whatever lies over it
  document.elementsFromPoint = (_, y) => (y < 100 ? [document.body, list] : [document.body])
})

const point = (type: string, pointerType: string, clientY: number) =>
  dispatchEvent(new PointerEvent(type, { pointerType, clientY }))
const leave = () => keepPlace(list.children[0]!, closed)

test('the place of a line stays until the mouse has moved off the list', () => {
  point('pointermove', 'mouse', 20)
  leave()
  // A mouse starts no timer, so even a minute of rest on the list closes nothing.
  vi.advanceTimersByTime(60_000)
  point('pointermove', 'mouse', 90)
  expect(closed).not.toHaveBeenCalled()
  point('pointermove', 'mouse', 110)
  expect(closed).toHaveBeenCalledOnce()
  // The pointer is already off the list at 110, so this line's place is given up at once.
  leave()
  expect(closed, 'nobody is about to press there').toHaveBeenCalledTimes(2)
})

test('a finger has 2 s from its last press, and hits nothing that is just moving up', () => {
  point('pointerdown', 'touch', 20)
  leave()
  vi.advanceTimersByTime(1500)
  // The second press starts the 2 s anew: the place is due at 3500 ms, and the steps below reach
  // 3400 and then 3500.
  point('pointerdown', 'touch', 60)
  vi.advanceTimersByTime(1900)
  expect(closed).not.toHaveBeenCalled()
  vi.advanceTimersByTime(100)
  expect([closed.mock.calls.length, list.style.pointerEvents]).toEqual([1, 'none'])
  vi.advanceTimersByTime(500)
  expect(list.style.pointerEvents).toBe('')
})

test('what was refused in a line that has gone stands in nobody’s way', () => {
  point('pointermove', 'mouse', 20)
  list.children[0]!.innerHTML = '<input aria-invalid="true">'
  // The mark goes as the line leaves, while its place is still held under the mouse.
  leave()
  expect(list.querySelector('[aria-invalid]')).toBeNull()
})
