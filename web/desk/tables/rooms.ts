import { understood } from '../../core/accepted'
import { covered } from '../../core/covered'
import { post } from '../../core/requests'

/** A category with the rooms of it that can be chosen. */
export interface RoomGroup {
  Id: number
  name: string
  rooms: { id: number; name: string }[]
}

/**
 * The rooms that are in use now but for one, by category; categories without any are left out. Nothing, once that was
 * told, when they can't be had.
 */
export function otherUsedRooms(roomid: number): Promise<RoomGroup[] | undefined> {
  return covered(() =>
    understood(post('Tea/GetUsedRooms', {}), ({ cates, rooms }) =>
      (cates ?? [])
        .map(({ Id, name }) => ({
          Id,
          name,
          rooms: (rooms ?? []).filter(
            room => Number(room.category_id) === Number(Id) && Number(room.id) !== Number(roomid)
          )
        }))
        .filter(group => group.rooms.length > 0)
    )
  )
}
