import { say } from '../../core/say'
import { isPaidElsewhere } from '../../shared/payment/recall'
import { isPending, keyOf, moveTaken } from '../../shared/payment/taken'
import { addPrepaid } from '../prepaid/prepaid'
import { unbooked } from '../prepaid/unbooked'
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
  const keys = [visit.bill, ...merged].map(bill => keyOf.bill(bill.Id))
  if (await isPaidElsewhere(keys, ({ lines }) => lines.length)) return false
  // a bill may be merged while its customer pays: the money goes with it
  for (const bill of merged) await moveTaken(keyOf.bill(bill.Id), { key: keyOf.bill(Id), name })
  // money that the customer has prepaid belongs on the bill first
  for (let [first] = unbooked(visit); first; [first] = unbooked(visit))
    if (!(await addPrepaid(visit)) && unbooked(visit).includes(first)) return false
  return (await dialogs.open(CheckoutDialog, { visit }, roomid)) === true
}
