// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { watchTyping } from './typing'

beforeEach(() => {
  vi.useFakeTimers()
  document.body.innerHTML = '<input id="box" /><input id="tick" type="checkbox" /><button></button>'
})
afterEach(() => vi.useRealTimers())

it.each([
  ['input', 'keydown', 5000],
  // by finger
  ['input', 'input', 5000],
  ['#tick', 'keydown', 0],
  ['button', 'keydown', 0]
])('after %s has got a %s, what comes unasked waits for %i ms', async (place, event, wait) => {
  // The scope owns the window listeners; without one, nothing would remove them after the case.
  const scope = effectScope()
  const whenIdle = scope.run(watchTyping)!
  const came = vi.fn()
  const type = () => document.querySelector(place)!.dispatchEvent(new Event(event, { bubbles: true }))
  type()
  void whenIdle().then(came)
  if (wait) {
    // each key begins the pause anew
    await vi.advanceTimersByTimeAsync(4000)
    // The first wait runs out at 5000 ms, but this key at 4000 ms has moved the end to 9000, so
    // the loop waits once more. At 8900 ms nothing may have come yet.
    type()
    await vi.advanceTimersByTimeAsync(4900)
    expect(came).not.toHaveBeenCalled()
  }
  // Reaches 9000 ms for the text box; for the others it just lets the pending promises settle.
  await vi.advanceTimersByTimeAsync(100)
  expect(came).toHaveBeenCalled()
  scope.stop()
})
