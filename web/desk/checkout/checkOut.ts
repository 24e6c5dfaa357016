import { say } from '../../core/say'
import { isPaidElsewhere } from '../../shared/payment/recall'
import { isMade } from '../../shared/payment/till'
import { isPending } from '../../shared/payment/taken'
import { addPrepaid } from '../prepaid/prepaid'
import { keysOf, unbooked } from '../prepaid/unbooked'
import type { RoomVisit } from '../visit'
import CheckoutDialog from './CheckoutDialog.vue'

/** Settles a room's bill with those merged into it; true when it was settled. */
export async function checkOut(visit: RoomVisit): Promise<boolean> {
  const { dialogs } = visit.desk
  const { roomid } = visit.room
  if (!visit.record || dialogs.isOpen(CheckoutDialog, roomid)) return false
  const { bills, prepaid } = keysOf(visit)
  if ([...bills, ...prepaid].some(isPending)) {
    say.warning('这张账单还有一笔付款在等待结果，请稍候再结账')
    return false
  }
  if (await isPaidElsewhere(bills, prepaid, isMade)) return false
  // money that the customer has prepaid belongs on the bill first
  for (let [first] = unbooked(visit); first; [first] = unbooked(visit))
    if (!(await addPrepaid(visit)) && unbooked(visit).includes(first)) return false
  return (await dialogs.open(CheckoutDialog, { visit }, roomid)) === true
}
