import { ElLoading } from 'element-plus'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { floorLead } from '../../core/session'
import type { DeskLine } from '../../shared/bill/prices'
import type { RoomVisit } from '../visit'
import { cancelQuantity } from './cancelQuantity'
import CancelLineDialog from './CancelLineDialog.vue'
import GiveAwayDialog from './GiveAwayDialog.vue'
import MoveLineDialog from './MoveLineDialog.vue'
import { roomsToMoveTo } from './roomsToMoveTo'

/** Gives a part of an ordered line away. */
export const giveAwayLine = (visit: RoomVisit, line: DeskLine) =>
  visit.desk.dialogs.open<void>(GiveAwayDialog, { visit, line }, visit.room.roomid)

/** Cancels a part of an ordered line. Who runs the floor takes off one unit with each call, without a question. */
export async function cancelLine(visit: RoomVisit, line: DeskLine) {
  if (!floorLead()) return visit.desk.dialogs.open<void>(CancelLineDialog, { visit, line }, visit.room.roomid)
  // the next press finds the line as it is then
  const cover = ElLoading.service({ text: '加载中', fullscreen: true, lock: true })
  try {
    if (await cancelQuantity(visit, line, 1, '')) await visit.reload()
  } finally {
    cover.close()
  }
}

/** Moves a part of an ordered line to another table in use. */
export async function moveLine(visit: RoomVisit, line: DeskLine) {
  const answer = await post('Tea/GetUsedRooms', {}).catch((error: unknown) => say.failure(error))
  if (!answer) return
  if (answer.code === '0') return say.error(answer.result)
  const categories = roomsToMoveTo(answer.result, visit.room.roomid)
  await visit.desk.dialogs.open<void>(MoveLineDialog, { visit, line, categories }, visit.room.roomid)
}
