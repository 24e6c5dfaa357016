import { understood } from '../../core/accepted'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import type { ChosenRoom, Desk } from '../desk'
import MaintainDialog from './MaintainDialog.vue'
import MaintenanceSheet from './MaintenanceSheet.vue'
import { newMaintenance, saveMaintenance } from './saveMaintenance'

export const startMaintenance = (desk: Desk, room: ChosenRoom) =>
  desk.dialogs.open(MaintainDialog, { room }, room.roomid)

/** For rooms that are cleaned after every guest. Nobody is asked, so the power stays as it is. */
export const maintainAfterCheckout = (room: ChosenRoom) => saveMaintenance(room, newMaintenance(room))

const load = newest((roomid: number) => post('Tea/GetRoomMainTain', { roomid }))

/** Shows the maintenance that a room is in. */
export async function showMaintenance(desk: Desk, room: ChosenRoom) {
  const isStill = desk.dialogs.mark()
  const record = await understood(load(room.roomid), rows => [...(rows ?? [])][0] ?? null)
  if (record === undefined || !isStill()) return
  if (record) await desk.dialogs.open(MaintenanceSheet, { room, record }, room.roomid)
  // it has ended meanwhile
  else desk.board.rereadRoom(room.roomid)
}
