import type { RoomVisit } from '../visit'
import CheckoutDialog from './CheckoutDialog.vue'

/** Settles a room's bill with those merged into it; true when it was settled. */
export async function checkOut(visit: RoomVisit): Promise<boolean> {
  const { dialogs } = visit.desk
  const { roomid } = visit.room
  if (dialogs.isOpen(CheckoutDialog, roomid)) return false
  return (await dialogs.open<boolean>(CheckoutDialog, { visit }, roomid)) === true
}
