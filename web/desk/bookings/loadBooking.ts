import type { Booking } from '../../../contract'
import { accepted, quietly, resultOf, understood } from '../../core/accepted'
import { inForm, withNumbers } from '../../core/inForm'
import { newest } from '../../core/newest'
import { post, RequestFailure } from '../../core/requests'

/** The first of the rows; a booking without a note may carry none at all. */
const bookingIn = ([booking]: Booking[]) =>
  booking && withNumbers(inForm(booking, { preorderuser: '', telphone: '', memo: '' }), ['preuser'])

const load = newest((roomid: number) => accepted(post('Tea/GetRoomBook_Bill', { roomid }), undefined, 'code 1'))

/** The booking that a room is kept for. */
export async function loadBooking(roomid: number) {
  const answer = await load(roomid)
  return answer && understood(Promise.resolve(answer), rows => bookingIn(rows ?? []))
}

/** The booking with this id, failing where it is gone: the next guest may have booked the room since. */
export async function currentBooking(roomid: number, id?: number): Promise<Booking> {
  const booking = bookingIn((await resultOf(post('Tea/GetRoomBook_Bill', { roomid }))) ?? [])
  if (booking && booking.Id === id) return booking
  const message = booking ? '桌台现在是另一个预订，请刷新桌台' : '桌台没有预订，请刷新桌台'
  throw new RequestFailure(200, { message })
}

/** The same without a word: null when the room is not booked, nothing when nobody can tell. */
export async function readBooking(roomid: number): Promise<Booking | null | undefined> {
  const [row] = (await quietly(post('Default/GetRoomById', { Id: String(roomid) }))) ?? []
  if (!row) return
  if (Number(row.state) !== 3) return null
  return bookingIn((await quietly(post('Tea/GetRoomBook_Bill', { roomid }))) ?? [])
}

/** For `carryOut()`: whether the booking of a room is as it was to be. */
export const bookingStands = (roomid: number, is: (booking: Booking | null) => boolean) => async () => {
  const booking = await readBooking(roomid)
  return booking === undefined ? undefined : is(booking)
}
