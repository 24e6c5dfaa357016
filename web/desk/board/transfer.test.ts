// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { BoardRoom } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { watchBills } from './transfer'

/**
 * The factories given to `vi.mock` run ahead of the rest of this module, so what they refer to has
 * to be created by `vi.hoisted`; a plain const would not be initialised yet.
 */
const post = vi.hoisted(() => vi.fn())
const tell = vi.hoisted(() => vi.fn())
const warning = vi.hoisted(() => vi.fn())
const dropQuestions = vi.hoisted(() => vi.fn())
vi.mock('../../core/requests', () => ({ post, RequestFailure: Error }))
vi.mock('../../core/say', () => ({ dropQuestions, tell, say: { warning } }))
const isUnanswered = vi.hoisted(() => vi.fn())
vi.mock('../../core/booking', () => ({ isUnanswered }))
// Gives back the bill's id as the key, so that `isUnanswered` can be told below to know 55 alone.
vi.mock('../checkout/saveRoomBill', () => ({ settlement: (_visit: unknown, id: number) => id }))

const Detail = {}
/**
 * Room 7 in use with bill 55 is what the open visit works on, so `row({})` leads to a reload
 * without a question. A case that changes the state or the bill makes `watchBills` ask where bill
 * 55 is.
 */
const row = (fields: Partial<BoardRoom>) => ({ roomid: 7, state: 1, billid: 55, ...fields }) as BoardRoom
/**
 * State 0 is a bill that is still open: in room 7 the dialog stays, in room 9 the bill has moved.
 * State 9 reads as merged, and 1 falls through `ends` to the settled text.
 */
const bill = (state: number, roomid: number) => ({ code: '1', result: [{ state, roomid }] })
const tea = [{ GoodsName: '明前龙井', quantity: 2 }]

interface Outcome {
  asked?: boolean
  open?: boolean
  told?: string
  leaving?: boolean
  picked?: object[]
  coming?: boolean
  followed?: boolean
  warned?: string
  /** This desk has sent its checkout, and waits for the answer. */
  sent?: boolean
}

it.each<[string, BoardRoom, unknown, Outcome]>([
  ['the bill is there', row({}), undefined, { asked: false, open: true, followed: true }],
  ['the bill is still on its way', row({}), undefined, { asked: false, open: true, followed: true, coming: true }],
  ['another room changed', row({ roomid: 8, billid: 9 }), undefined, { asked: false, open: true }],
  ['the card was behind', row({ state: 0, billid: '' }), bill(0, 7), { open: true }],
  ['the bill moved to another table', row({ state: 0, billid: '' }), bill(0, 9), { told: '桌台已经被转走' }],
  ['another bill has come in its place', row({ billid: 60 }), bill(0, 9), { told: '桌台已经被转走' }],
  ['the bill was settled', row({ state: 0, billid: '' }), bill(1, 7), { warned: '松风刚才在别处已结账' }],
  ['the own save has no answer yet', row({ state: 0 }), bill(1, 7), { sent: true, warned: '松风已结账' }],
  [
    'it was settled while goods were picked',
    row({ state: 0 }),
    bill(1, 7),
    { picked: tea, told: '松风已结账，选好的' }
  ],
  ['it was merged meanwhile', row({ state: 0 }), bill(9, 7), { picked: tea, told: '松风已合并到其他桌台，选好的' }],
  ['it moved meanwhile', row({ state: 0 }), bill(0, 9), { picked: tea, told: '没有点单：明前龙井×2' }],
  ['the bill has gone', row({ state: 0, billid: '' }), { code: '1', result: [] }, { warned: '已结账' }],
  ['the server refuses to say', row({ state: 0, billid: '' }), { code: '0', result: '' }, { open: true }],
  ['this desk moved it itself', row({ state: 0 }), bill(0, 9), { asked: false, open: true, leaving: true }]
])('%s', async (_name, room, answer, { asked = true, open = false, leaving = false, picked = [], ...outcome }) => {
  const { told, followed, warned, coming, sent = false } = outcome
  vi.clearAllMocks()
  isUnanswered.mockImplementation(id => sent && id === 55)
  post.mockResolvedValue(answer)
  const dialogs = makeDialogs()
  const reload = vi.fn()
  const visit = {
    room: { roomid: 7, roomname: '松风' },
    record: coming ? undefined : {},
    bill: { Id: 55 },
    isLeaving: leaving,
    picked: () => picked,
    reload
  }
  // Room 8 has a dialog without a visit: it has to outlive every case, and a push for room 8 finds
  // nothing to follow.
  void dialogs.open(Detail, {}, 8)
  void dialogs.open(Detail, { visit }, 7)
  const noteRoomBillLeft = watchBills(dialogs)
  // two pushes in a row ask once
  await Promise.all([noteRoomBillLeft(room), noteRoomBillLeft(room)])
  // While the first call waits for its answer the key `7:55` is in `asked`, so the second returns
  // before it posts.
  expect(post).toHaveBeenCalledTimes(Number(asked))
  expect(dialogs.isOpen(Detail, 7)).toBe(open)
  expect(dialogs.isOpen(Detail, 8)).toBe(true)
  // what they ask goes with them
  expect(dropQuestions.mock.calls.length > 0).toBe(!open)
  // Both pushes may reload, hence no exact count.
  expect(reload.mock.calls.length > 0).toBe(!!followed)
  if (told)
    expect(tell).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(told), expect.anything(), expect.anything())
  else expect(tell).not.toHaveBeenCalled()
  // Compares the whole list, so a case without `warned` also proves that no warning was given.
  expect(warning.mock.calls).toEqual(warned ? [[expect.stringContaining(warned)]] : [])
})
