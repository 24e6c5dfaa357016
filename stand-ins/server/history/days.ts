/*
 * Turns a day number into one day's entries: visits, tea sales, top-ups, routine work, a cleaning,
 * a booking and two handovers. Times, amounts and people come from arithmetic on the day and an
 * index, so the same input gives the same day. Rooms are claimed in `taken` while the entries are
 * being noted, visits first, so cleaning and booking get what is left. What would not lie before
 * `end` is left out, which cuts the last day short.
 */
import type { PayTypeCode } from '../../../contract'
import { book, cancelBooking, liveBooking } from '../books/bookings'
import { endMaintenance, maintain, runningMaintenance } from '../books/maintenance'
import { house } from '../books/rooms'
import { minutesLater, timeText } from '../clock'
import type { Deed } from '../visit'
import type { Diary } from './diary'
import { regularOf } from './people'
import { countShelves, endShift, fillShelves, keepBook, tendCard, topUpCard, tryTea } from './routine'
import { correctBills } from './slips'
import type { Taken } from './today'
import { noteVisit, sellTea } from './visits'

export interface Team {
  cashiers: readonly [number, number]
  waiters: readonly [number, number]
}

const hour = 60

/** One day of the shop, as far as it lies before `end`, in the rooms that are not taken. */
export function noteDay(diary: Diary, midnight: Date, day: number, end: Date, others: Taken[], team: Team) {
  // A copy, so that the claims of one day do not reach the list that the caller passes for every
  // day.
  const taken = [...others]
  const { shop } = diary
  const { rooms } = house(shop)
  const isMain = shop.id === 3
  const fits = (minutes: number) => minutesLater(midnight, minutes) < end
  const note = (minutes: number, by: number, run: (deed: Deed) => void) => {
    if (fits(minutes)) diary.note(midnight, minutes, by, run)
  }

  /** So many rooms that nobody needs between these two times. */
  function findRooms(count: number, from: Date, to: Date, first: number) {
    // Times that only touch do not clash: a room held until 14:00 is free from 14:00.
    const isFree = (name: string) => !taken.some(each => each.room === name && each.from < to && from < each.to)
    // Starts at `first` and wraps round: with 5 rooms and `first` 7 the order is 2, 3, 4, 0, 1.
    const inTurn = rooms.map((_room, index) => rooms[(first + index) % rooms.length]!)
    const found = inTurn.filter(({ name }) => isFree(name)).slice(0, count)
    // With too few free rooms nothing is claimed.
    if (found.length < count) return
    taken.push(...found.map(({ name }) => ({ room: name, from, to })))
    return found
  }

  const isWeekend = day % 7 > 4
  const visits = isMain ? (isWeekend ? 18 : 13) : isWeekend ? 10 : 7
  for (let index = 0; index < visits; index++) {
    const number = day * 11 + index
    // Spreads the starts over 10.5 hours from 10:00, each up to 24 minutes later. Day 1 in the
    // main shop, index 2: 600 + 96 + 22 = 718, so 11:58.
    const start = 10 * hour + Math.floor((index * 10.5 * hour) / visits) + ((index * 17 + day * 13) % 25)
    const minutes = 60 + ((index * 37 + day * 11) % 110)
    const from = minutesLater(midnight, start)
    const to = minutesLater(from, minutes + 30)
    // Both rooms are held from an hour before the visit to 30 minutes after it; without a free
    // pair, or past `end`, there is no visit.
    const [room, other] = (to < end && findRooms(2, minutesLater(from, -hour), to, number * 5)) || []
    if (!room || !other) continue
    const staff = { cashier: team.cashiers[start < 16 * hour ? 0 : 1], waiter: team.waiters[index % 2]! }
    noteVisit(diary, staff, { number, room, other, from, minutes }, end)
  }

  const [early, late] = team.cashiers
  for (let index = 0; index < 4; index++) {
    const number = day * 5 + index
    const buyer = index === 1 ? regularOf(shop, number) : 0
    note(11 * hour + index * 170, index < 2 ? early : late, deed => sellTea(deed, number, buyer))
  }
  for (const index of [0, 1]) {
    const amount = [200, 500, 300, 1000][(day + index) % 4]!
    const type = ([0, 2, 3, 1] as PayTypeCode[])[(day * 3 + index) % 4]!
    const member = regularOf(shop, day * 2 + index)
    note(13 * hour + index * 310, index ? late : early, deed => topUpCard(deed, member, amount, type))
  }
  note(14 * hour + 20, early, deed => tendCard(deed, regularOf(shop, day * 3 + 1), day))

  note(15 * hour + 10, early, deed => keepBook(deed, day))
  if (day % 6 === 4) note(15 * hour + 20, early, correctBills)
  if (day % 3 === 0) note(9 * hour + 30, early, deed => void fillShelves(deed, () => 50, '茶叶茶点到货'))
  if (day % 7 === 3) note(9 * hour + 50, early, deed => tryTea(deed, day))
  if (day % 7 === 6) note(23 * hour, late, deed => countShelves(deed, day))

  // a room is cleaned, and another one is booked and called off again
  const find = (from: number, to: number, first: number) =>
    fits(to) ? findRooms(1, minutesLater(midnight, from), minutesLater(midnight, to), first)?.[0] : undefined
  // `find` wants 10:00 to lie before `end`, so a cleaning that begins is also ended.
  const cleaned = day % 4 ? undefined : find(9 * hour, 10 * hour, day * 3)
  if (cleaned) {
    const { Id: roomid } = cleaned
    const by = team.waiters[0]
    note(9 * hour + 5, early, deed => maintain(deed, { roomid, opdate: timeText(deed.at), memo: '打扫卫生', by }))
    // Looked up when this runs, as the maintenance exists only since 9:05.
    note(9 * hour + 35, early, deed => endMaintenance(deed, runningMaintenance(shop, roomid)!.id))
  }
  // Held just from 12:00 to 14:00, though the guests are due at 19:00, because the booking is
  // cancelled at 13:00.
  const booked = day % 2 ? find(12 * hour, 14 * hour, day * 7) : undefined
  if (booked) {
    const form = {
      roomid: booked.Id,
      preorderuser: day % 4 === 1 ? '吴女士' : '秦先生',
      telphone: `1370000${3000 + day}`,
      arrivatedate: timeText(minutesLater(midnight, 19 * hour)),
      canceldate: timeText(minutesLater(midnight, 20 * hour)),
      peoples: 4,
      preuser: early,
      memo: ''
    }
    note(12 * hour, early, deed => book(deed, form))
    note(13 * hour, early, deed => cancelBooking(deed, liveBooking(shop, booked.Id)!.Id))
  }

  note(16 * hour, early, deed => endShift(deed, late, 500))
  note(23 * hour + 10, late, deed => endShift(deed, early, 500))
}
