import type { RoomState } from '../../../contract'
import { granted } from '../../core/permission'
import { say } from '../../core/say'
import { bookRoom, showBooking } from '../bookings/bookings'
import type { ChosenRoom, Desk } from '../desk'
import { showMaintenance, startMaintenance } from '../maintenance/maintenance'
import { openBill } from '../opening/openBill'
import { showRoom } from '../room/showRoom'
import RoomMenu, { type RoomAction } from './RoomMenu.vue'

const actions: Record<RoomAction, (desk: Desk, room: ChosenRoom) => unknown> = {
  open: openBill,
  book: bookRoom,
  maintain: startMaintenance
}

/** Offers what can be done with a free room. */
async function openNew(desk: Desk, room: ChosenRoom) {
  const action = await desk.dialogs.open(RoomMenu, { room }, room.roomid)
  if (action) actions[action](desk, room)
}

/** What a touch on a card opens; a room that has left the board opens nothing. */
export function openRoom(desk: Desk, roomid: number, state: RoomState) {
  const right = state === 1 ? '查看此单详情' : state === 3 ? '查看已预订' : undefined
  if (!granted(right)) return say.error('没有权限')
  const room = desk.board.find(roomid)
  if (!room) return
  if (state === 0) void openNew(desk, room)
  else if (state === 1) void showRoom(desk, roomid)
  else if (state === 3) void showBooking(desk, room)
  else void showMaintenance(desk, room)
}
