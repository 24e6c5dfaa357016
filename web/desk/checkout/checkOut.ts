import { say } from '../../core/say'
import { isPending, keyOf, takenFor } from '../../shared/payment/taken'
import { addPrepaid } from '../prepaid/prepaid'
import type { RoomVisit } from '../visit'
import CheckoutDialog from './CheckoutDialog.vue'

/** Settles a room's bill with those merged into it; true when it was settled. */
export async function checkOut(visit: RoomVisit): Promise<boolean> {
  const { dialogs } = visit.desk
  const { roomid } = visit.room
  if (!visit.record || dialogs.isOpen(CheckoutDialog, roomid)) return false
  const { Id } = visit.bill
  const prepaid = keyOf.prepaid(Id)
  if (isPending(keyOf.bill(Id)) || isPending(prepaid)) {
    say.warning('这张账单还有一笔付款在等待结果，请稍候再结账')
    return false
  }
  // money that the customer has prepaid belongs on the bill first
  if (takenFor(prepaid) && !(await addPrepaid(visit)) && takenFor(prepaid)) return false
  return (await dialogs.open(CheckoutDialog, { visit }, roomid)) === true
}
