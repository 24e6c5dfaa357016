import type { ChosenRoom, Desk } from '../desk'
import { visitRoom, type RoomVisit } from '../visit'
import RoomDialog from './RoomDialog.vue'

/** Shows the open bill of a room, as it is now; nothing happens when the board has no such room. */
export function showRoom(desk: Desk, roomid: number | string) {
  const room = desk.board.find(roomid)
  return room && showVisit(desk, room)
}

/** The same for a room that somebody works on already. Gives the visit, whose record is still on its way. */
export function showVisit(desk: Desk, room: ChosenRoom): RoomVisit {
  // a notice can ask for a room whose detail is open already
  desk.dialogs.closeAbout(room.roomid, ({ dialog }) => dialog !== RoomDialog)
  const visit = visitRoom(desk, room)
  void desk.dialogs.open(RoomDialog, { visit }, room.roomid)
  return visit
}
