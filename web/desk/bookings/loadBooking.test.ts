// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { currentBooking, readBooking } from './loadBooking'

/**
 * The null note stands for a row without one; the form needs an empty text.
 */
const booking = { Id: 3, preorderuser: '李明月', telphone: '13900000002', memo: null }
vi.mock('../../core/say', () => ({ say: {} }))
// Any path but `Default/GetRoomById` answers with the booking. The state is '3' as a text, which
// `Number()` has to turn into 3.
vi.mock('../../core/requests', () => ({
  post: async (path: string) => ({ code: '1', result: [path === 'Default/GetRoomById' ? { state: '3' } : booking] })
}))

it('a booking that comes without a note can be changed', async () => {
  expect(await currentBooking(12, 3)).toEqual({ ...booking, memo: '' })
})

it('a room is booked also where the server writes its state as a text', async () => {
  expect(await readBooking(12)).toMatchObject({ Id: 3 })
})
