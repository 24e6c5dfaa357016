import { say } from '../../core/say'
import { isPending, keyOf, moveTaken, takenFor } from '../../shared/payment/taken'
import { addPrepaid } from '../prepaid/prepaid'
import type { RoomVisit } from '../visit'
import CheckoutDialog from './CheckoutDialog.vue'

/** Settles a room's bill with those merged into it; true when it was settled. */
export async function checkOut(visit: RoomVisit): Promise<boolean> {
  const { dialogs } = visit.desk
  const { roomid, title: name } = visit.room
  if (!visit.record || dialogs.isOpen(CheckoutDialog, roomid)) return false
  const { Id } = visit.bill
  const kinds = [keyOf.bill, keyOf.prepaid]
  const merged = visit.record.mergeBills
  if ([visit.bill, ...merged].some(bill => kinds.some(keyFor => isPending(keyFor(bill.Id))))) {
    say.warning('这张账单还有一笔付款在等待结果，请稍候再结账')
    return false
  }
  // a bill may be merged while its customer pays: the money goes with it
  for (const bill of merged) for (const keyFor of kinds) await moveTaken(keyFor(bill.Id), { key: keyFor(Id), name })
  const prepaid = keyOf.prepaid(Id)
  // money that the customer has prepaid belongs on the bill first
  if (takenFor(prepaid) && !(await addPrepaid(visit)) && takenFor(prepaid)) return false
  return (await dialogs.open(CheckoutDialog, { visit }, roomid)) === true
}
