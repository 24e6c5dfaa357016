import type { ChosenRoom, Desk } from '../desk'
import BookingDialog from './BookingDialog.vue'
import BookingSheet from './BookingSheet.vue'
import { loadBooking } from './loadBooking'

/** Takes a booking for a free room. */
export async function bookRoom(desk: Desk, room: ChosenRoom) {
  await desk.dialogs.open(BookingDialog, { desk, room }, room.roomid)
}

/** Shows the booking of a room and what can be done with it. */
export async function showBooking(desk: Desk, room: ChosenRoom) {
  const isStill = desk.dialogs.mark()
  const booking = await loadBooking(room.roomid)
  if (!isStill()) return
  if (booking) await desk.dialogs.open(BookingSheet, { desk, room, booking }, room.roomid)
  // it has ended meanwhile
  else desk.board.rereadRoom(room.roomid)
}
