/*
 * Keeps each shop's table bookings and answers the desks that make, edit, look up, cancel and list
 * them. A cancelled booking stays in the list with another `state`, so the list query can still
 * find it. Saving and cancelling both report the room to the desks. The checks rely on `refuse`
 * not returning, since the lines after them do not test again.
 */
import type { Booking, DeskEndpoints, ReservationOrder } from '../../contract'
import type { Answers } from './answers'
import { changed, roomOf, staffName } from './bills'
import { boardRoom } from './board'
import { minutesLater, now, timeText } from './clock'
import { kept, nextId, type Shop } from './company'
import { house } from './rooms'
import { done, refuse } from './visit'

export interface KeptBooking extends Booking {
  Id: number
  roomid: number
  orderdate: string
  /** "0" booked, "1" cancelled or lapsed, "2" opened as a bill. */
  state: '0' | '1' | '2'
}

export const bookings = kept((shop): KeptBooking[] => {
  const [room] = house(shop)
    .rooms.filter(room => room.category.roomtype === 3)
    .slice(3)
  // The samples go to the fourth room of type 3; with fewer such rooms the shop starts without
  // bookings.
  if (!room) return []
  const at = (minutes: number) => timeText(minutesLater(now(), minutes))
  const one = (minutes: number, preorderuser: string, state: '0' | '1' | '2', memid = 0): KeptBooking => ({
    Id: nextId(),
    roomid: room.Id,
    preorderuser,
    telphone: '13900000001',
    memid,
    arrivatedate: at(minutes),
    canceldate: at(minutes + 20),
    peoples: 6,
    preuser: 13,
    MasterName: staffName(13),
    memo: '靠窗，少糖茶点',
    orderdate: at(-60 * 20),
    state
  })
  return [one(90, '王清和', '0', 1), one(-60 * 26, '周先生', '2'), one(-60 * 30, '吴女士', '1')]
})

/**
 * The room id is made a number first, because the comparison is strict and an id sent as text
 * would match nothing.
 */
export const liveBooking = (shop: Shop, roomId: number) =>
  bookings(shop).find(booking => booking.roomid === Number(roomId) && booking.state === '0')

type Mine = 'Tea/deliverbook' | 'Tea/GetRoomBook_Bill' | 'Tea/CancelRoomBook' | 'OrderManage/Query'
const stateNames = { '0': '已预订', '1': '已取消', '2': '已开单' }

export const bookingAnswers: Answers<Pick<DeskEndpoints, Mine>> = {
  'Tea/deliverbook': (form, { shop, push }) => {
    const room = roomOf(shop, form.roomid ?? 0)
    const roomid = room.Id
    const known = form.Id ? bookings(shop).find(booking => booking.Id === form.Id) : undefined
    // An unknown Id is refused here too, since `known` is then undefined.
    if (form.Id && known?.state !== '0') refuse('预订已取消或已开单')
    // Only a new booking is held to this: one that is being edited would itself give its room
    // state 3.
    if (!known && boardRoom(shop, room).state !== 0) refuse('桌台已被占用')
    if (form.canceldate <= form.arrivatedate) refuse('取消时间超过预抵时间')
    const saved = { ...form, roomid, MasterName: staffName(Number(form.preuser)) }
    // An edit changes the kept object in place. For a new booking `Id` follows the spread, so an
    // empty Id from the form cannot replace the new number.
    if (known) Object.assign(known, saved)
    else bookings(shop).push({ ...saved, Id: nextId(), orderdate: timeText(now()), state: '0' })
    changed({ push }, roomid)
    return done('预订成功')
  },
  'Tea/GetRoomBook_Bill': ({ roomid }, { shop }) => {
    const booking = liveBooking(shop, roomid)
    return booking ? done([booking]) : refuse('桌台没有预订，请刷新桌台')
  },
  'Tea/CancelRoomBook': ({ Id }, { shop, push }) => {
    const booking = bookings(shop).find(booking => booking.Id === Id && booking.state === '0') ?? refuse('预订已取消')
    booking.state = '1'
    changed({ push }, booking.roomid)
    return done(1)
  },
  'OrderManage/Query': (ask, { shop }) => {
    // Only the date part counts and both ends are included, so a booking at 23:10 on the last day
    // is still found.
    const within = (text: string, from: string, to: string) => text.slice(0, 10) >= from && text.slice(0, 10) <= to
    const found = bookings(shop)
      .filter(booking => booking.state === ask.state)
      .filter(booking => !ask.staffid || booking.preuser === ask.staffid)
      .filter(booking => booking.telphone.includes(ask.telphone))
      .filter(booking => within(booking.orderdate, ask.orderdate_start, ask.orderdate_end))
      .filter(booking => within(booking.arrivatedate, ask.arrivate_start, ask.arrivate_end))
      .sort((a, b) => b.Id - a.Id)
    // Pages count from 1: page 3 takes the entries at index 40 to 59, and a page past the end is
    // empty. `recordcount` is the number before paging.
    const data = found.slice((ask.pageindex - 1) * 20, ask.pageindex * 20).map((booking): ReservationOrder => {
      const room = roomOf(shop, booking.roomid)
      return {
        ...booking,
        MasterName: booking.MasterName ?? '',
        catename: room.category.name,
        name: room.name,
        statename: stateNames[booking.state]
      }
    })
    return done({ data, recordcount: found.length })
  }
}
