// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { carryOut } from '../../core/carryOut'
import { RequestFailure } from '../../core/requests'
import { failureReason } from '../../core/say'
import { madeOnce } from './madeOnce'

// `before` is read by send, `now` by arrived. A plain number counts as the operator's own too, so
// 2 to 3 is a yes. With pairs, [2, 1] to [3, 1] has one more in all but none of his own:
// undefined, which is neither yes nor no.
it.each([
  ['nothing is new', 2, 2, false],
  ['there is one more', 2, 3, true],
  ['nobody could count before', undefined, 3, undefined],
  ['one more is there, of another desk', [2, 1], [3, 1], undefined],
  ['one more is there, of this one', [2, 1], [3, 2], true]
] as const)('a new record without an answer: %s', async (_what, before, now, isThere) => {
  const count = vi.fn(async () => now as number | readonly [number, number] | undefined)
  const record = { about: '寄存', name: '龙井×2', shown: ['139'], listedIn: '寄存记录' }
  const { send, booking } = madeOnce(record, async () => '1', count)
  // Only the first call, the one inside send, gets this; a later one gets `now`.
  count.mockResolvedValueOnce(before)
  await send()
  expect(await booking.arrived!()).toBe(isThere)
})

it.each([new RequestFailure(), new RequestFailure(504)])(
  'a count that fails sends nothing, and is told as a refusal: %s',
  async failure => {
    const record = { about: '寄存', name: '龙井×2', listedIn: '寄存记录' }
    const send = vi.fn(async () => ({ code: '1' as const, result: null }))
    const tell = vi.fn()
    // The count runs before the record is sent, so its failure leaves nothing unknown, even a 504.
    await carryOut({ ...madeOnce(record, send, () => Promise.reject(failure)), tell })
    expect(send).not.toHaveBeenCalled()
    expect(tell).toHaveBeenCalledExactlyOnceWith(failureReason(failure), expect.objectContaining({ isUnknown: false }))
  }
)
