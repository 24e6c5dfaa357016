/*
 * Checks which rooms a list offers for a category and when the chosen room is dropped, on four
 * rooms in two categories that the cases share.
 */
import { expect, it } from 'vitest'
import type { RoomChoice } from '../../../contract'
import { roomChoices, roomWithin } from './roomChoices'

const rooms: RoomChoice[] = [
  { Id: 1, name: 'A1', category_id: 10, state: 1 },
  { Id: 2, name: 'A2', category_id: 10, state: 3 },
  // some servers write codes as texts
  { Id: 4, name: 'A4', category_id: 10, state: '3' as never },
  { Id: 3, name: '松风', category_id: 20, state: 0 }
]

// Room 4 is left out like room 2, since its state '3' is compared as a number. Room 3 is offered
// by its id alone.
it.each([
  ['no category', '', '', []],
  ['a category, but for its booked rooms', 10, '', [1]],
  ['all categories again', '', 3, [3]]
] as const)('offers rooms for %s', (_, category, chosen, ids) =>
  expect(roomChoices(rooms, category, chosen).map(([id]) => id)).toEqual(ids)
)

it('a room leaves the filter with its category', () => {
  expect([10, 20, '' as const].map(category => roomWithin(rooms, category, 1))).toEqual([1, '', 1])
})
