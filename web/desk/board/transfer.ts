import type { BoardRoom } from '../../../contract'
import { isUnanswered } from '../../core/booking'
import type { Dialogs } from '../../core/dialogs'
import { say, tell } from '../../core/say'
import { placeOf } from '../../shared/bill/place'
import { settlement } from '../checkout/saveRoomBill'
import { closeRoom, closeWithQuestions, lostGoods } from '../closeRoom'
import type { RoomVisit } from '../visit'

/** The bill that the open dialogs of a room work on, or one that is on its way. */
function visitIn(dialogs: Dialogs, roomid: number) {
  const visits = dialogs.shown
    .filter(({ about }) => about === String(roomid))
    .map(({ props }) => props.visit as RoomVisit | undefined)
  return visits.findLast(visit => visit?.record) ?? visits.findLast(Boolean)
}

/** What became of a bill that is open no more, by its state. */
const ends: Record<number, string> = { 2: '已取消', 9: '已合并到其他桌台' }
const MOVED = '桌台已经被转走，请关闭窗口，刷新桌台后在新桌台重新打开'

/**
 * Notices when another desk has settled, merged or moved the bill that is open here: its dialogs close, and who worked
 * on a bill that goes on at another table is told so.
 */
export function watchBills(dialogs: Dialogs) {
  const asked = new Set<string>()

  async function ask(visit: RoomVisit, id: number) {
    const place = await placeOf(id)
    if (place === undefined || visit.isLeaving) return
    const { roomid, roomname } = visit.room
    const open = visitIn(dialogs, roomid)
    if (!open?.record || open.bill.Id !== id) return
    if (place?.state !== 0) {
      const end = ends[place?.state ?? 1] ?? '已结账'
      // whoever has the guest's money in the hand wants to know why the checkout has gone
      const where = isUnanswered(settlement(visit, id)) ? '' : '刚才在别处'
      if (!closeRoom(dialogs, roomid, roomname + end)) say.warning(roomname + where + end)
      return
    }
    if (place.roomid === roomid) return
    const lost = lostGoods(dialogs, roomid)
    closeWithQuestions(dialogs, roomid)
    void tell([MOVED, lost].filter(Boolean).join('。'), '桌台已转走', { button: '知道了' })
  }

  return async function noteRoomBillLeft(room: BoardRoom) {
    const visit = visitIn(dialogs, room.roomid)
    if (!visit || visit.isLeaving) return
    // its answer may be older than what has changed
    if (!visit.record) return void visit.reload()
    const { Id } = visit.bill
    if (room.state === 1 && Number(room.billid) === Id) return void visit.reload()
    const key = `${room.roomid}:${Id}`
    if (asked.has(key)) return
    asked.add(key)
    await ask(visit, Id)
    asked.delete(key)
  }
}
