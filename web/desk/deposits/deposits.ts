import type { DepositOnBill, PickupRecord } from '../../../contract'
import { cancelPickup as cancel } from '../../shared/deposits/cancelPickup'
import type { RoomVisit } from '../visit'
import PickupDialog from './PickupDialog.vue'

/** Hands out goods that a customer has left with the shop: those of one deposit, or of whoever is chosen. */
export const pickUp = (visit: RoomVisit, deposit?: DepositOnBill) =>
  visit.desk.dialogs.open(PickupDialog, { visit, deposit }, visit.room.roomid)

/** Takes handed-out goods back into the deposit. */
export async function cancelPickup(visit: RoomVisit, record: PickupRecord) {
  const isDone = await cancel(visit.desk.dialogs, record, {
    billid: visit.bill.Id,
    booking: (about, name) => visit.change(about, name, now => now.despositlog.every(({ Id }) => Id !== record.Id)),
    about: visit.room.roomid
  })
  if (isDone) await visit.reload()
}
