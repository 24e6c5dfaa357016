// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { rightsRefused } from '../core/progress'
import { post } from '../core/requests'
import { useRights } from './useRights'

vi.mock('../core/requests', () => ({ post: vi.fn(async () => ({ code: '1', result: [] })) }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('a refusal has the rights read anew, once a minute, however the clock of this computer is set', async () => {
  const frame = effectScope()
  frame.run(useRights)
  // Answers with the number of requests so far; the tick lets the watcher of rightsRefused run
  // first.
  const refuse = async () => {
    rightsRefused.value++
    await nextTick()
    return vi.mocked(post).mock.calls.length
  }
  expect([await refuse(), await refuse()]).toEqual([1, 1])
  // This moves Date but not performance.now, by which the minute is measured. Only the 61 seconds
  // that follow allow a second request.
  vi.setSystemTime(Date.now() - 13 * 3_600_000)
  await vi.advanceTimersByTimeAsync(61_000)
  expect(await refuse()).toBe(2)
  // No time has really passed, so the count stays at 2.
  vi.setSystemTime(Date.now() + 13 * 3_600_000)
  expect(await refuse()).toBe(2)
  frame.stop()
})
