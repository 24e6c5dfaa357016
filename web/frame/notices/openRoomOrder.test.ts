// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { openRoomOrder } from './openRoomOrder'

/**
 * Hoisted, since the mock factory below is lifted above the imports and would otherwise find no
 * desk.
 */
const desk = vi.hoisted(() => ({ rooms: [] as object[], opened: [] as number[] }))
vi.mock('../../core/page', () => {
  const operations = {
    rooms: () => desk.rooms,
    // ends when the rooms have come
    getRoomData: async () => void (desk.rooms = [{ rooms: [{ roomid: 311, state: 1 }] }]),
    findRoom: () => true,
    openRoom: (room: number) => desk.opened.push(room)
  }
  return { showing: () => true, shown: (name: keyof typeof operations) => operations[name] }
})

it('opens the order of a table also where the rooms take longer than the looks for them', async () => {
  vi.useFakeTimers()
  const opening = openRoomOrder(311)
  // The board stays empty, so boardReady uses up its 12 waits of 300 ms, 3600 ms in all. Then
  // getRoomData brings table 311. 5000 ms leaves room for both.
  await vi.advanceTimersByTimeAsync(5000)
  await opening
  expect(desk.opened).toEqual([311])
  vi.useRealTimers()
})
