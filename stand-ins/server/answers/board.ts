/*
 * Shows the rooms of a shop by category, with what each desk needs to see of the open bill, the
 * booking and the devices. Everything is worked out from the books at the moment of the visit, and
 * nothing is stored here. The full board and the answer for a single room share boardRoom, so both
 * show a room alike.
 */
import type { BoardEndpoints, BoardRoom, RoomCategory } from '../../../contract'
import { openBillOf, plainTotal, runningHold, runningPause } from '../books/bills'
import { liveBooking } from '../books/bookings'
import { durationText } from '../books/fees'
import { house, type Room } from '../books/rooms'
import { total } from '../books/sums'
import { roomState } from '../books/tables'
import { timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

/** A room as every desk sees it now. */
function boardRoom(shop: Shop, room: Room, at: Date): BoardRoom {
  const bill = openBillOf(shop, room.Id)
  const booking = liveBooking(shop, room.Id)
  // The end of a running pause goes first, then that of a hold. Without either it is undefined,
  // and the three fields about standing still are empty or 0.
  const stands = bill && (runningPause(bill)?.until ?? runningHold(bill, at)?.to)
  // Minutes left, never below 0. With 90 seconds to go this is 1.5 and pauseminute shows 2; once
  // the time is over, pauseminute still shows 1, since 0 means that the room isn't standing.
  const rest = stands ? Math.max(0, (stands.getTime() - at.getTime()) / 60_000) : 0
  return {
    roomid: room.Id,
    roomname: room.name,
    state: roomState({ shop }, room.Id),
    peoples: room.peoples,
    phrase: bill ? total([bill, ...bill.merged], each => plainTotal(each, at)) : 0,
    arrivetime: bill ? timeText(bill.opened) : '',
    timespan: bill ? durationText((at.getTime() - bill.opened.getTime()) / 60_000) : '',
    pauseminute: stands ? Math.max(1, Math.ceil(rest)) : 0,
    lastpausedate: stands ? timeText(stands) : '',
    lefttimespan: stands ? durationText(rest) : '',
    ismer: bill?.merged.length ? 1 : 0,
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
    isweihu: room.isweihu ? 'True' : 'False'
  }
}

export function board(shop: Shop, at: Date): RoomCategory[] {
  const { categories, rooms } = house(shop)
  return categories.map(({ Id, name, roomtype, default_billing_type, other_billings }) => ({
    Id,
    name,
    roomtypename: roomtype === 2 ? '散座' : '包间',
    roomtype,
    default_billing_type,
    other_billings,
    rooms: rooms.filter(room => room.category.Id === Id).map(room => boardRoom(shop, room, at))
  }))
}

export const boardAnswers: Answers<BoardEndpoints> = {
  'Default/GetRoom': ({ state, catetype }, visit) => {
    const { shop, at } = needs(visit, '营业', '添加智能设备')
    // A catetype of 0 takes all categories and a negative state all rooms. A category stays in the
    // answer even when none of its rooms fit.
    return done(
      board(shop, at)
        .filter(category => !catetype || category.roomtype === catetype)
        .map(category => ({ ...category, rooms: category.rooms.filter(room => state < 0 || room.state === state) }))
    )
  },
  'Default/GetRoomById': ({ Id }, visit) => {
    const { shop, at } = needs(visit, '营业')
    // The answer is a list even for one room, and it is empty for an unknown id.
    return done(
      house(shop)
        .rooms.filter(room => room.Id === Number(Id))
        .map(room => boardRoom(shop, room, at))
    )
  },
  'Default/getServiceTime': (_ask, { at }) => done(timeText(at))
}
