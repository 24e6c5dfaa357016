/*
 * Saves a category with one room right away, since the visits need the room itself, and leaves the
 * rest to `play`. Visits of 80 minutes start at 15:00 on the odd days from 1 to 39.
 */
import { deleteCategory, saveCategory, saveRooms } from '../books/owner'
import { house } from '../books/rooms'
import { minutesLater } from '../clock'
import type { Diary } from './diary'
import { kinds, noteVisit, type Staff } from './visits'

const day = 24 * 60

/** A room that the shop gave up the day before yesterday, and its category with it: bills and bookings still name them. */
export function noteClosedRoom(diary: Diary, start: Date, at: Date, staff: Staff, owner: number) {
  const { shop, note } = diary
  const [, , privateRooms] = house(shop).categories
  const category = saveCategory(shop, { ...privateRooms!, Id: 0, name: '临溪茶亭', sortindex: 0 })
  saveRooms(shop, [{ name: '听泉', peoples: 6, category_id: category }])
  const room = house(shop).rooms.find(room => room.category.Id === category)!
  const [booked, plain] = [kinds.indexOf('booked'), kinds.indexOf('plain')]
  for (let index = 1; index < 40; index += 2) {
    // Day 1 is booked, day 3 plain, day 5 booked again.
    const number = index % 4 === 1 ? booked : plain
    noteVisit(
      diary,
      staff,
      { number, room, other: room, from: minutesLater(start, index * day + 15 * 60), minutes: 80 },
      at
    )
  }
  // 36 hours before `at`, which is later than the visit of day 39.
  note(at, -1.5 * day, owner, () => deleteCategory(shop, category))
}
