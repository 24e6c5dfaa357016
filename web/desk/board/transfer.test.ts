import { expect, it, vi } from 'vitest'
import type { BoardRoom } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { watchBills } from './transfer'

const post = vi.hoisted(() => vi.fn())
const tell = vi.hoisted(() => vi.fn())
vi.mock('../../core/requests', () => ({ post }))
vi.mock('../../core/say', () => ({ tell }))

const Detail = {}
const row = (fields: Partial<BoardRoom>) => ({ roomid: 7, state: 1, billid: 55, ...fields }) as BoardRoom
const visit = { room: { roomid: 7 }, record: {}, bill: { Id: 55 }, isLeaving: false }
const bill = (state: number, roomid: number) => ({ code: '1', result: [{ state, roomid }] })

it.each<[string, BoardRoom, unknown, { asked?: boolean; open?: boolean; told?: boolean; leaving?: boolean }]>([
  ['the bill is there', row({}), undefined, { asked: false, open: true }],
  ['another room changed', row({ roomid: 8, billid: 9 }), undefined, { asked: false, open: true }],
  ['the card was behind', row({ state: 0, billid: '' }), bill(0, 7), { open: true }],
  ['the bill moved to another table', row({ state: 0, billid: '' }), bill(0, 9), { told: true }],
  ['another bill has come in its place', row({ billid: 60 }), bill(0, 9), { told: true }],
  ['the bill was settled', row({ state: 0, billid: '' }), bill(1, 7), {}],
  ['the bill has gone', row({ state: 0, billid: '' }), { code: '1', result: [] }, {}],
  ['the server refuses to say', row({ state: 0, billid: '' }), { code: '0', result: '' }, { open: true }],
  ['this desk moved it itself', row({ state: 0 }), bill(0, 9), { asked: false, open: true, leaving: true }]
])('%s', async (_name, room, answer, { asked = true, open = false, told = false, leaving = false }) => {
  vi.clearAllMocks()
  post.mockResolvedValue(answer)
  const dialogs = makeDialogs()
  void dialogs.open(Detail, { visit: { ...visit, isLeaving: leaving } }, 7)
  void dialogs.open(Detail, {}, 8)
  const noteRoomBillLeft = watchBills(dialogs)
  // two pushes in a row ask once
  await Promise.all([noteRoomBillLeft(room), noteRoomBillLeft(room)])
  expect(post).toHaveBeenCalledTimes(Number(asked))
  expect(dialogs.isOpen(Detail, 7)).toBe(open)
  expect(dialogs.isOpen(Detail, 8)).toBe(true)
  expect(tell).toHaveBeenCalledTimes(Number(told))
})
