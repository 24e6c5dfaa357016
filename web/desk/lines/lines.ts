import { covered } from '../../core/covered'
import { floorLead } from '../../core/session'
import type { DeskLine } from '../../shared/bill/prices'
import { otherUsedRooms } from '../tables/rooms'
import type { RoomVisit } from '../visit'
import CancelLineDialog from './CancelLineDialog.vue'
import { cancelQuantity } from './cancelQuantity'
import GiveAwayDialog from './GiveAwayDialog.vue'
import MoveLineDialog from './MoveLineDialog.vue'

/** Gives a part of an ordered line away. */
export const giveAwayLine = (visit: RoomVisit, line: DeskLine) =>
  visit.desk.dialogs.open(GiveAwayDialog, { visit, line }, visit.room.roomid)

/** Cancels a part of an ordered line. Who runs the floor takes off one unit with each call, without a question. */
export const cancelLine = (visit: RoomVisit, line: DeskLine) =>
  floorLead() ? cancelOne(visit, line) : visit.desk.dialogs.open(CancelLineDialog, { visit, line }, visit.room.roomid)

const cancelOne = (visit: RoomVisit, line: DeskLine) =>
  cancelQuantity(visit, line, {
    typed: 1,
    password: '',
    cover: '加载中',
    // the next press finds the line as it is then
    finish: () => covered(() => visit.reload())
  })

/** Moves a part of an ordered line to another table in use. */
export async function moveLine(visit: RoomVisit, line: DeskLine) {
  const isStill = visit.desk.dialogs.mark()
  const groups = await otherUsedRooms(visit.room.roomid)
  if (!groups || !isStill()) return
  await visit.desk.dialogs.open(MoveLineDialog, { visit, line, groups }, visit.room.roomid)
}
