import { say } from '../../core/say'
import { isPending } from '../../shared/payment/taken'
import type { RoomVisit } from '../visit'
import CheckoutDialog from './CheckoutDialog.vue'
import { billKey } from './saveRoomBill'

/** Settles a room's bill with those merged into it; true when it was settled. */
export async function checkOut(visit: RoomVisit): Promise<boolean> {
  const { dialogs } = visit.desk
  const { roomid } = visit.room
  if (!visit.record || dialogs.isOpen(CheckoutDialog, roomid)) return false
  if (isPending(billKey(visit.bill.Id))) {
    say.warning('这张账单还有一笔付款在等待结果，请稍候再结账')
    return false
  }
  return (await dialogs.open<boolean>(CheckoutDialog, { visit }, roomid)) === true
}
