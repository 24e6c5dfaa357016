import type { RoomChoice } from '../../../contract'
import type { Codes } from '../list/columns'

/**
 * The rooms of a category that a list can be narrowed to: none that is booked. The chosen one goes on narrowing the list
 * when all categories are asked for again, so it stays among them.
 */
export const roomChoices = (rooms: readonly RoomChoice[], category: number | '', chosen: number | ''): Codes<number> =>
  rooms
    .filter(({ Id, category_id, state }) => Id === chosen || (category_id === category && Number(state) !== 3))
    .map(({ Id, name }) => [Id, name])

/** The chosen room, unless it stands outside the category: together they would find nothing. */
export const roomWithin = (rooms: readonly RoomChoice[], category: number | '', chosen: number | '') =>
  !category || rooms.some(({ Id, category_id }) => Id === chosen && category_id === category) ? chosen : ''
