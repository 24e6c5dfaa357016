import type { Answer } from '../../../contract'

type UsedRooms = Extract<Answer<'Tea/GetUsedRooms'>, { code: '1' }>['result']

/** The categories with their rooms in use, without the room itself and without categories that have no other. */
export const roomsToMoveTo = ({ cates, rooms }: UsedRooms, from: number) =>
  cates
    .map(({ Id, name }) => ({ Id, name, rooms: rooms.filter(room => room.category_id === Id && room.id !== from) }))
    .filter(({ rooms }) => rooms.length)

export type MoveCategory = ReturnType<typeof roomsToMoveTo>[number]
