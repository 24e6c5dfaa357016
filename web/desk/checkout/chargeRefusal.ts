import { placeOf } from '../../shared/bill/place'
import type { RoomVisit } from '../visit'

/**
 * Why nobody may be charged for this bill now, or nothing. Another desk may have settled it, also while this one was cut
 * off; and where nobody can tell, a customer would pay for nothing.
 */
export async function chargeRefusal({ desk, room }: RoomVisit, id: number) {
  const place = await placeOf(id)
  if (place === undefined) return '没有查到账单的状态，没有收款。请检查网络后再扫一次'
  if (place?.state === 0 && place.roomid === room.roomid) return
  desk.board.rereadRoom(room.roomid)
  return '账单已经结账或转走，没有收款'
}
