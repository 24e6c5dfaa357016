import type { Answer } from '../../contract'
import { session } from './session'

/** What a login has read of the rooms, and when it asked. */
interface FirstRooms {
  at: number
  answer: Answer<'Default/GetRoom'>
}
let kept: (FirstRooms & { login: string }) | undefined

/** Keeps the rooms that a login has read for the board that it opens. */
export const keepFirstRooms = (rooms: FirstRooms) => void (kept = { ...rooms, login: session.get('SessionKey') })

/** Gives them once, to the login that has read them, and only as news: a board that is opened later asks itself. */
export function takeFirstRooms(): FirstRooms | undefined {
  const rooms = kept
  kept = undefined
  return rooms && rooms.login === session.get('SessionKey') && performance.now() - rooms.at < 5000 ? rooms : undefined
}
