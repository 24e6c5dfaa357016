// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { MallOrder } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { limitTime } from './timeLeft'
import { useOrderPayment } from './useOrderPayment'

// No request leaves the test; each post is answered as a success.
vi.mock('../../core/requests', () => ({ post: vi.fn(async () => ({ code: '1', result: 1 })) }))
const closeCode = vi.fn()
// vi.mock is hoisted above closeCode, which works because closeCode is read only when usePayment
// is called, within a test.
vi.mock('../buying/usePayment', () => ({ usePayment: () => ({ closeCode }) }))

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers({ now: new Date(2027, 0, 1, 10, 27, 57, 500) })
})
afterEach(() => void vi.useRealTimers())

const order = (Id: number, addtime: string, orderstate = 10) => ({ Id, addtime, orderstate }) as MallOrder
function watch() {
  const scope = effectScope()
  const reload = vi.fn()
  // Only order 1 may run out here: 2 is not unpaid, 3 ran out before the first tick, and 4 has
  // twenty minutes more than 1.
  const orders = [
    order(1, '2027-01-01 10:00:00'),
    order(2, '2027-01-01 10:00:00', 30),
    order(3, '2027-01-01 09:00:00'),
    order(4, '2027-01-01 10:20:00')
  ]
  // The interval is cleared when its scope is disposed, so the code needs a scope that the test
  // can stop.
  scope.run(() => useOrderPayment(makeDialogs(), () => orders, reload))
  return { scope, reload }
}

test('an order that runs out is cancelled once, in its last second, and its code closes', async () => {
  const { scope, reload } = watch()
  await vi.advanceTimersByTimeAsync(1000)
  expect(post).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(5000)
  // Several ticks pass, yet one request is sent: after the tick that cancels, the last time is
  // already below a second and the order is skipped.
  expect(vi.mocked(post).mock.calls).toEqual([['WareOrder/CancelOrder2', { Id: 1 }]])
  expect(closeCode.mock.calls).toEqual([[1]])
  expect(reload).toHaveBeenCalledOnce()
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})

test('a tick that comes too late leaves the end to the server', async () => {
  const { reload } = watch()
  // The clock jumps without running the interval, so the next tick compares 10:27:57 with 10:40:01
  // and finds the time below zero: the order closes without a cancel request.
  vi.setSystemTime(new Date(2027, 0, 1, 10, 40))
  await vi.advanceTimersByTimeAsync(1000)
  expect(post).not.toHaveBeenCalled()
  expect([closeCode.mock.calls, reload.mock.calls.length]).toEqual([[[1]], 1])
})

test.each([
  [28 * 60_000, '28分00秒'],
  [60_999, '01分00秒'],
  [1000, '00分01秒'],
  [-1, '已逾期']
])('%i milliseconds are %s', (left, text) => expect(limitTime(left)).toBe(text))
