import type { Answer } from '../../../contract'

/** A category with the rooms of it that can be chosen. */
export interface RoomGroup {
  Id: number
  name: string
  rooms: { id: number; name: string }[]
}

type UsedRooms = Extract<Answer<'Tea/GetUsedRooms'>, { code: '1' }>['result']

/** The rooms in use but for one, by category; categories without any are left out. */
export const otherUsedRooms = ({ cates, rooms }: UsedRooms, roomid: number): RoomGroup[] =>
  cates
    .map(({ Id, name }) => ({
      Id,
      name,
      rooms: rooms.filter(room => Number(room.category_id) === Number(Id) && Number(room.id) !== Number(roomid))
    }))
    .filter(({ rooms }) => rooms.length > 0)
