import type { Maintenance } from '../../../contract'
import { quietly } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { formatDate } from '../../core/dates'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import type { ChosenRoom } from '../desk'

/** A maintenance that begins now, by whoever is logged in. */
export const newMaintenance = (room: ChosenRoom): Maintenance => ({
  roomid: room.roomid,
  opdate: formatDate('YYYY-mm-dd HH:MM:SS', shopNow()),
  maintainitem: '',
  memo: '',
  maintainuser: operator().staffId,
  maintainusername: '',
  state: 2
})

/** The maintenances that a room is in, by their ids; nothing when nobody can tell. */
export const maintenancesOf = async (roomid: number) =>
  (await quietly(post('Tea/GetRoomMainTain', { roomid })))?.map(({ id }) => id)

/** Puts the room into maintenance; nothing when the server didn't. The board hears of it from the hub. */
export const saveMaintenance = ({ roomid, roomname }: ChosenRoom, maintain: Maintenance) =>
  carryOut({
    send: () => post('Tea/SaveRoomMaintain', maintain),
    success: '维护操作成功',
    booking: {
      about: `Tea/SaveRoomMaintain ${roomid}`,
      name: `${roomname}开始维护`,
      arrived: async () => (await maintenancesOf(roomid))?.some(() => true)
    }
  })
