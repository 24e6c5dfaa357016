// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import type { RoomVisit } from '../visit'
import { useOtherTables } from './useOtherTables'

/**
 * Bill ids that the server gives, one for each reading of the room, in order.
 */
const answers = vi.hoisted(() => [] as unknown[])
vi.mock('../../core/say', () => ({ say: {} }))
vi.mock('../../core/requests', () => ({
  RequestFailure: Error,
  post: async () => {
    // An empty list stands for a lost connection, so a case without answers tests a failed
    // reading.
    if (!answers.length) throw new Error('no line')
    return { code: '1', result: [{ roomid: 8, billid: answers.shift() }] }
  }
}))

const A5 = { id: 8, name: 'A5' }

/** A5 as the board shows it, if it does, is chosen and pressed: what is sent then, and what after it was chosen again. */
async function choose(shown?: unknown) {
  const rereadRoom = vi.fn()
  // Without a shown bill the board has no row for the table at all; '' gives a row without a bill.
  const data = shown === undefined ? [] : [{ rooms: [{ roomid: 8, billid: shown }] }]
  const visit = { room: { roomid: 7 }, bill: { Id: 70 }, desk: { board: { data, rereadRoom } } } as unknown as RoomVisit
  const { ids, sendTo } = useOtherTables(visit, [{ Id: 1, name: '', rooms: [A5] }])
  ids.value = [8]
  // The watcher on ids runs before this resolves. If the board gave no bill, it has used up the
  // first answer by then.
  await nextTick()
  const press = () => sendTo([A5], async () => 'sent' as const)
  return { ids, press, rereadRoom }
}

// Where the board shows a bill, the only reading is the one at the press; otherwise the first
// answer belongs to the choice and the second to the press. A refusal needs two known bills that
// differ, so '' or a lost answer on either side lets the sending through.
it.each([
  ['has the bill that the board showed', '80', [80], 'sent'],
  ['has another one than the board showed', 80, [81], 'refused'],
  ['is not on the board, and has the bill that it had when it was chosen', undefined, [80, '80'], 'sent'],
  ['is not on the board, and has another bill than when it was chosen', undefined, [80, 81], 'refused'],
  ['shows no bill on the board, and has another one than when it was chosen', '', [80, 81], 'refused'],
  ['has a bill of which nobody knows whether it was there before', undefined, ['', 81], 'sent'],
  ['comes without its bill', 80, [''], 'sent'],
  ['can’t be read', 80, [], 'sent']
])('what is done to a table that %s', async (_what, shown, read, outcome) => {
  // Refilled in place, since the mocked post holds on to this same array.
  answers.splice(0, Infinity, ...read)
  const { press } = await choose(shown)
  const answer = await press()
  expect(answer === 'sent' ? answer : 'refused').toBe(outcome)
})

it('a board that has missed the next guests refuses them once', async () => {
  // The first press reads 81 against the board's 80 and refuses, but remembers 81. The second
  // reads 81 and sends; the third reads 82 and refuses again.
  answers.splice(0, Infinity, 81, 81, 82)
  const { ids, press, rereadRoom } = await choose(80)
  expect(await press()).toEqual({ code: '0', result: expect.stringContaining('A5') })
  // The refused table is no longer chosen, and the board is asked to read its row again.
  expect([ids.value, rereadRoom.mock.calls]).toEqual([[], [[8]]])
  ids.value = [8]
  await nextTick()
  expect(await press()).toBe('sent')
  // they have gone in their turn
  expect(await press()).not.toBe('sent')
})
