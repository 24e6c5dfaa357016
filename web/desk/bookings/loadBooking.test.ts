// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { currentBooking } from './loadBooking'

const booking = { Id: 3, preorderuser: '李明月', telphone: '13900000002', memo: null }
vi.mock('../../core/say', () => ({ say: {} }))
vi.mock('../../core/requests', () => ({ post: async () => ({ code: '1', result: [booking] }) }))

it('a booking that comes without a note can be changed', async () => {
  expect(await currentBooking(12, 3)).toEqual({ ...booking, memo: '' })
})
