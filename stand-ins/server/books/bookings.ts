/*
 * Keeps the room bookings of each shop in one list, from which nothing here removes an entry: a
 * booking ends by a change of its state. Taking, cancelling, moving and lapsing all work on
 * bookings in state '0', and a refusal comes before anything is written. Times are compared as
 * text, so they must share one format that sorts by time.
 */
import type { Booking } from '../../../contract'
import { timeText } from '../clock'
import { kept, nextId, staffName, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { log } from './log'
import { notify } from './notices'
import { fullName, roomOf, type Room } from './rooms'
import { roomState } from './tables'

interface KeptBooking extends Booking {
  Id: number
  /** Also one that the shop has no more. */
  room: Room
  roomid: number
  orderdate: string
  /** "0" booked, "1" cancelled or lapsed, "2" opened as a bill. */
  state: '0' | '1' | '2'
}

export const bookings = kept((): KeptBooking[] => [])

export const liveBooking = (shop: Shop, roomId: number) =>
  bookings(shop).find(booking => booking.roomid === Number(roomId) && booking.state === '0')

const aboutBooking = ({ room, preorderuser, telphone }: KeptBooking) => ({
  RoomName: fullName(room),
  Mem: preorderuser,
  Telphone: telphone
})

/** Books a room, or changes the booking of that number. */
export function book(deed: Deed, form: Booking) {
  const { shop, at } = deed
  const room = roomOf(shop, form.roomid ?? 0)
  const known = form.Id ? bookings(shop).find(({ Id }) => Id === form.Id) : undefined
  // A number that isn't found leaves `known` undefined and is refused here too, so only a form
  // without a number makes a new booking.
  if (form.Id && known?.state !== '0') refuse('预订已取消或已开单')
  if (!known && roomState(deed, room.Id) !== 0) refuse('桌台已被占用')
  if (form.canceldate <= form.arrivatedate) refuse('取消时间超过预抵时间')
  const saved = { ...form, room, roomid: room.Id, MasterName: staffName(Number(form.preuser)) }
  // A change ends here: log and notice are for new bookings only.
  if (known) return Object.assign(known, saved)
  const booking: KeptBooking = { ...saved, Id: nextId(), orderdate: timeText(at), state: '0' }
  bookings(shop).push(booking)
  const about = aboutBooking(booking)
  log(deed, '预订', { ...about, Memo: `预抵时间${booking.arrivatedate}` })
  // The slice drops year and seconds: "2024-05-01 18:30:00" becomes "05-01 18:30".
  notify(deed, 2, `${about.Mem}预订了${about.RoomName}，${booking.arrivatedate.slice(5, 16)}到店`)
  return booking
}

export function cancelBooking({ shop }: Deed, id: number) {
  const booking = bookings(shop).find(({ Id, state }) => Id === id && state === '0') ?? refuse('预订已取消')
  booking.state = '1'
  return booking
}

export function moveBooking(deed: Deed, fromRoom: number, toRoom: number) {
  const booking = liveBooking(deed.shop, fromRoom) ?? refuse('桌台没有预订，请刷新桌台')
  const room = roomOf(deed.shop, toRoom)
  if (roomState(deed, room.Id) !== 0) refuse('目标桌台已被占用')
  // Both fields change together, as `liveBooking` searches by `roomid` while names come from
  // `room`.
  Object.assign(booking, { room, roomid: room.Id })
}

/** Lets go of the rooms whose guests didn't come, and gives those bookings. */
export function letLapse(shop: Shop, at: Date) {
  // A booking whose `canceldate` equals the present time still holds.
  const late = bookings(shop).filter(({ state, canceldate }) => state === '0' && canceldate < timeText(at))
  for (const booking of late) booking.state = '1'
  return late
}
