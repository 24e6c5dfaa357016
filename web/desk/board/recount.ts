import type { BoardRoom } from '../../../contract'
import { formatDate, readDate, timeBetween } from '../../core/dates'
import type { Sound } from '../../core/sounds'

const minute = 60_000

interface Recounted {
  /** The same object when nothing changed. */
  room: BoardRoom
  /** Its pause or booking has run out: the server knows more. */
  stale?: boolean
  sound?: Sound
}

/** What a minute has changed on a room: open time, what is left of a pause, and whatever runs out. */
export function recount(room: BoardRoom, timeNow: string): Recounted {
  if (room.pauseminute > 0) return recountPause(room, timeNow)
  if (room.state === 1) {
    const timespan = timeBetween(room.arrivetime, timeNow)
    return { room: timespan === room.timespan ? room : { ...room, timespan } }
  }
  if (room.state === 3) {
    const soon = formatDate('YYYY-mm-dd HH:MM', readDate(timeNow).getTime() + 5 * minute)
    return {
      room,
      stale: room.canceldate < timeNow,
      sound: room.canceldate.startsWith(soon) ? '有预定即将到期，请及时处理' : undefined
    }
  }
  return { room }
}

function recountPause(room: BoardRoom, timeNow: string): Recounted {
  const nextMinute = readDate(timeNow).setSeconds(0, 0) + minute
  if (readDate(room.lastpausedate).getTime() < nextMinute) return { room, stale: true }
  const lefttimespan = timeBetween(timeNow, room.lastpausedate) || '1分钟'
  return {
    room: lefttimespan === room.lefttimespan ? room : { ...room, lefttimespan },
    sound: lefttimespan === '5分钟' ? '有桌台即将结束暂停计费，请留意' : undefined
  }
}
