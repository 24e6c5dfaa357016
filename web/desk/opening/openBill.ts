import type { Booking } from '../../../contract'
import type { ChosenRoom, Desk } from '../desk'
import OpenBillDialog from './OpenBillDialog.vue'

/** The booking of the room: its guests have come, or others take the room instead. */
export interface FromBooking {
  booking: Booking
  takeOver: boolean
}

/** Asks for what a new bill needs and opens it. */
export const openBill = (desk: Desk, room: ChosenRoom, from?: FromBooking) =>
  desk.dialogs.open(OpenBillDialog, { desk, room, from }, room.roomid)
