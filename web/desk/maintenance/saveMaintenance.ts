import type { Maintenance } from '../../../contract'
import { dateFtt } from '../../core/dates'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { operator } from '../../core/session'
import { accepted } from '../../core/accepted'
import type { ChosenRoom } from '../desk'

/** A maintenance that begins now, by whoever is logged in. */
export const newMaintenance = (room: ChosenRoom): Maintenance => ({
  roomid: room.roomid,
  opdate: dateFtt('YYYY-mm-dd HH:MM:SS', new Date()),
  maintainitem: '',
  memo: '',
  maintainuser: operator().staffId,
  maintainusername: '',
  state: 2
})

/** Puts the room into maintenance; false when the server didn't. The board hears of it from the hub. */
export async function saveMaintenance(maintain: Maintenance) {
  if (!(await accepted(post('Tea/SaveRoomMaintain', maintain)))) return false
  say.success('维护操作成功')
  return true
}
