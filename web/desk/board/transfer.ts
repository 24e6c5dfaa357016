import type { BoardRoom } from '../../../contract'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { tell } from '../../core/say'
import type { RoomVisit } from '../visit'

/** The bill that the open dialogs of a room work on. */
function visitIn(dialogs: Dialogs, roomid: number) {
  return dialogs.shown
    .filter(({ about }) => about === String(roomid))
    .map(({ props }) => props.visit as RoomVisit | undefined)
    .findLast(visit => visit?.record)
}

/**
 * Notices when another desk has settled or moved the bill that is open here: its dialogs close, and who worked on a
 * bill that goes on at another table is told so.
 */
export function watchBills(dialogs: Dialogs) {
  const asked = new Set<string>()

  async function ask(visit: RoomVisit, id: number) {
    const answer = await post('Tea/GetBillRoom', { id }).catch(() => undefined)
    if (answer?.code !== '1' || visit.isLeaving) return
    const { roomid } = visit.room
    const open = visitIn(dialogs, roomid)
    if (open?.bill.Id !== id) return
    const [now] = answer.result ?? []
    const isOpen = now && Number(now.state) === 0
    if (isOpen && Number(now.roomid) === roomid) return
    dialogs.closeAbout(roomid)
    if (isOpen) {
      void tell('桌台已经被转走，请关闭窗口，刷新桌台后在新桌台重新打开', '桌台已转走', { button: '知道了' })
    }
  }

  return async function noteRoomBillLeft(room: BoardRoom) {
    const visit = visitIn(dialogs, room.roomid)
    if (!visit || visit.isLeaving) return
    const { Id } = visit.bill
    if (room.state === 1 && Number(room.billid) === Id) return
    const key = `${room.roomid}:${Id}`
    if (asked.has(key)) return
    asked.add(key)
    await ask(visit, Id)
    asked.delete(key)
  }
}
