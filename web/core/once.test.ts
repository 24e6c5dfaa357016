/*
 * Checks when the lock of `once()` opens, on fake timers. The lock compares `progress.sent` and
 * `progress.errors` with their values at the start of the call, so the actions here raise those
 * counters themselves; one that doesn't counts as having sent nothing.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { once } from './once'
import { progress } from './progress'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const sending = async <Answer>(answer: Answer) => {
  progress.sent++
  return answer
}

it('sends once while the request runs, and stays locked for 3000 ms after a quick answer', async () => {
  const send = vi.fn(sending<string>)
  const save = once(send)
  expect(await save('a')).toBe('a')
  expect(await save('b')).toBeUndefined()
  // The 3000 ms count from the start of the call, not from its answer.
  await vi.advanceTimersByTimeAsync(2999)
  expect(save.busy).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(save.busy).toBe(false)
  expect(await save('c')).toBe('c')
  expect(send).toHaveBeenCalledTimes(2)
})

it('stays locked as long as a slow request runs and opens again when it fails', async () => {
  const save = once(() => {
    progress.sent++
    return new Promise((_, reject) => setTimeout(reject, 8000, new Error('no line')))
  })
  // Caught before time moves on, or the rejection would be unhandled when it comes.
  const sent = save().catch((error: Error) => error.message)
  await vi.advanceTimersByTimeAsync(7999)
  expect([save.busy, save.running]).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(1)
  expect(await sent).toBe('no line')
  expect(save.busy).toBe(false)
})

// The second action returns undefined and no promise, so `sent` is read before its loading raises
// it. The third has sent something, but the raised `errors` opens the lock.
it.each([
  ['sent nothing', async () => 0],
  ['opened a dialog that loads something', () => void Promise.resolve().then(sending)],
  [
    'ended with an error that was told',
    async () => {
      progress.errors++
      return sending(1)
    }
  ]
])('is free at once after an action that %s', async (_name, action) => {
  const save = once(action)
  await save()
  expect(save.busy).toBe(false)
})
