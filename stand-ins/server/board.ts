/*
 * Works out what the desks see of each room and keeps it current. A room's state is not stored:
 * every call derives it from the open bill, maintenance, the live booking and the clock. A task
 * run each minute writes the ends of pauses and bookings into the shop's kept records and passes
 * the rooms concerned on to the desks. A separate function fills a shop with generated rooms and
 * bills.
 */
import type { BoardRoom, RoomCategory } from '../../contract'
import {
  changed,
  ledger,
  lineOf,
  mergedBills,
  newBill,
  openBillOf,
  plainTotal,
  ruleOf,
  runningHold,
  runningPause
} from './bills'
import { bookings, liveBooking } from './bookings'
import { everyMinute, minutesLater, now, timeText } from './clock'
import { company, kept, nextId, type Shop } from './company'
import { cents, durationText } from './fees'
import { runningMaintenance } from './maintenance'
import { house, type Room } from './rooms'
import { desksOf } from './sessions'

const minutesTo = (date: Date) => Math.max(0, (date.getTime() - now().getTime()) / 60_000)

/** A room as every desk sees it now. */
export function boardRoom(shop: Shop, room: Room): BoardRoom {
  const bill = openBillOf(shop, room.Id)
  const booking = liveBooking(shop, room.Id)
  // A running pause goes before a running hold. Without either this stays undefined, which leaves
  // the three fields on remaining time empty. With 90 seconds left `pauseminute` rounds 1.5 up to
  // 2, and it stays at least 1 while the clock stands.
  const stands = bill && (runningPause(bill)?.until ?? runningHold(bill)?.to)
  const merged = bill ? mergedBills(shop, bill) : []
  // In `state` a bill outranks maintenance, and maintenance outranks a booking. `isbook` is worked
  // out separately, so a room in use still shows that a booking waits.
  return {
    roomid: room.Id,
    roomname: room.name,
    state: bill ? 1 : runningMaintenance(shop, room.Id) ? 2 : booking ? 3 : 0,
    peoples: room.seats,
    phrase: bill ? cents([bill, ...merged].reduce((sum, each) => sum + plainTotal(each), 0)) : 0,
    arrivetime: bill ? timeText(bill.opened) : '',
    timespan: bill ? durationText((now().getTime() - bill.opened.getTime()) / 60_000) : '',
    pauseminute: stands ? Math.max(1, Math.ceil(minutesTo(stands))) : 0,
    lastpausedate: stands ? timeText(stands) : '',
    lefttimespan: stands ? durationText(minutesTo(stands)) : '',
    ismer: merged.length ? 1 : 0,
    iszhuan: bill?.changes.length ? 1 : 0,
    isbook: bill?.fromBooking || booking ? 1 : 0,
    isyujiezhang: bill?.stop ? 'True' : 'False',
    yujiezhang_date: bill?.stop ? timeText(bill.stop.at) : '',
    preorderuser: booking?.preorderuser ?? '',
    arrivatedate: booking?.arrivatedate ?? '',
    canceldate: booking?.canceldate ?? '',
    billid: bill?.Id ?? '',
    smartdevice: room.smartdevice,
    jimadevice: room.jimadevice,
    ishare: room.jimadevice ? 1 : 0,
    isweihu: room.maintainAfterCheckout ? 'True' : 'False'
  }
}

export function board(shop: Shop): RoomCategory[] {
  const { categories, rooms } = house(shop)
  return categories.map(({ Id, name, roomtype, rule, otherRules }) => ({
    Id,
    name,
    roomtypename: roomtype === 2 ? '散座' : '包间',
    roomtype,
    default_billing_type: rule,
    other_billings: otherRules.join(','),
    rooms: rooms.filter(room => room.category.Id === Id).map(room => boardRoom(shop, room))
  }))
}

/** Enlarges a shop to so many rooms, two of three in use. */
export function growTo(shop: Shop, count: number) {
  const { categories, rooms } = house(shop)
  while (rooms.length < count) {
    const category = categories[rooms.length % categories.length]!
    const room: Room = { ...rooms[0]!, Id: nextId(), name: `${category.name[0]}${rooms.length + 1}`, category }
    rooms.push(room)
    // The count includes the room just added: the 33rd stays empty, while the 31st gets a bill
    // opened 36 minutes ago.
    if (rooms.length % 3 === 0) continue
    const opened = minutesLater(now(), -(rooms.length % 200) - 5)
    newBill(shop, {
      roomid: room.Id,
      opuser: 13,
      opened,
      segments: [{ room, rule: ruleOf(shop, category.rule), from: opened }],
      lines: [lineOf(shop, nextId(), { goods_id: 1 + (rooms.length % 5), quantity: 2, by: 13 })]
    })
  }
  desksOf(shop).push('UpateRooms', '')
}

const lastRun = kept(() => ({ at: now() }))

/** Pauses, holds, bookings and automatic pre-checkouts run out by themselves, and the desks hear of it. */
everyMinute(() => {
  for (const shop of company.shops) {
    const ended: number[] = []
    const run = lastRun(shop)
    for (const bill of ledger(shop).bills.filter(bill => bill.state === 0)) {
      const pause = runningPause(bill)
      if (pause && pause.until <= now()) {
        pause.state = 3
        // The pause ends at its planned moment, not at the later one at which this task happens to
        // run.
        pause.to = pause.until
        ended.push(bill.roomid)
      }
      const due = [bill.stop?.at, ...bill.holds.map(hold => hold.to)]
      // Stops and holds carry no mark that their end was reported, so only ends that fell after
      // the last run count.
      if (due.some(at => at && at > run.at && at <= now())) ended.push(bill.roomid)
    }
    for (const booking of bookings(shop)) {
      // Comparing text follows time only while both sides have the same padded, year-first form. A
      // limit equal to the present text has not lapsed yet.
      if (booking.state !== '0' || booking.canceldate >= timeText(now())) continue
      booking.state = '1'
      ended.push(booking.roomid)
    }
    run.at = now()
    changed(desksOf(shop), ...ended)
  }
})
