// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { MallOrder } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { moves } from '../../shared/mall/moves'
import { usePayment } from './usePayment'

vi.mock('../../core/requests', async original => ({
  ...(await original<object>()),
  post: vi.fn(async () => ({ code: '1', result: 'https://pay.example/1' }))
}))
vi.mock('../../core/page', () => ({ offer: vi.fn() }))

// 20 minutes after `order` was added, so that its time runs out between the two checks of the
// first test.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 1, 10, 20) }))
afterEach(() => void vi.useRealTimers())

const order = { Id: 7, addtime: '2027-01-01 10:00:00', isyufu: 'true', orderamount: 100, realMoney: 30, weikuan: 0 }

test.each([
  ['pay', order.addtime, 0],
  // the balance has no end, and an overdue order is the server's business
  ['payBalance', order.addtime, 1],
  ['pay', '2027-01-01 09:00:00', 1]
] as const)('%s for an order of %s leaves %i codes open after eight minutes', async (way, addtime, left) => {
  const dialogs = makeDialogs()
  const reload = vi.fn()
  // The scope holds the watcher that `usePayment` sets up, as a component would. The call isn't
  // awaited, since it ends only when the code closes.
  effectScope().run(() => void usePayment(dialogs, reload)[way]({ ...order, addtime } as MallOrder))
  await vi.advanceTimersByTimeAsync(7 * 60_000)
  expect(dialogs.shown).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(61_000)
  expect(dialogs.shown).toHaveLength(left)
  // `reload` follows the closing of the code: once where none is left, not at all while it is
  // open.
  expect(reload).toHaveBeenCalledTimes(1 - left)
})

test('the code of an order that another desk has cancelled closes', async () => {
  const dialogs = makeDialogs()
  effectScope().run(() => void usePayment(dialogs, vi.fn()).pay(order as MallOrder))
  // Advancing by 0 lets the pending promises settle, so that the code is open before the answer of
  // `post` changes.
  await vi.advanceTimersByTimeAsync(0)
  for (const [orderstate, left] of [
    [10, 1],
    [130, 0]
  ]) {
    const rows = [{ ...order, orderstate }]
    vi.mocked(post).mockResolvedValue({ code: '1', result: { rows, total: 1 } } as never)
    // Wakes the watcher in `usePayment`, which reads the order again: with state 10 it is still
    // due and the code stays, with 130 it closes.
    moves.value++
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogs.shown).toHaveLength(left!)
  }
})

test('a reason to refuse is no address that a wallet opens, whatever its code', async () => {
  // The text is no JSON, so `payAddress` would pass it on as an address if code 2 were accepted.
  vi.mocked(post).mockResolvedValue({ code: '2', result: '商户未开通收款' } as never)
  const dialogs = makeDialogs()
  const reload = vi.fn()
  await effectScope().run(() => usePayment(dialogs, reload).pay(order as MallOrder))
  expect(dialogs.shown).toEqual([])
  expect(reload).toHaveBeenCalledOnce()
})
