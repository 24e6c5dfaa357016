import type { Envelope } from './base'

/** The board of rooms and tables. */

/** 2 hall seats and tables, 3 private rooms. */
export type RoomKind = 2 | 3

/** 0 free, 1 in use, 2 maintenance, 3 booked; 4 is shown as 2. */
export type RoomState = 0 | 1 | 2 | 3 | 4

/** A room as the board shows it. Times are "YYYY-MM-DD HH:MM:SS". */
export interface BoardRoom {
  roomid: number
  roomname: string
  state: RoomState
  /** Seats. */
  peoples: number
  /** Amount of the open bill. */
  phrase: number
  arrivetime: string
  /** 开台时长 */
  timespan: string
  /** Above 0 while the clock is paused. */
  pauseminute: number
  /** When the pause ends. */
  lastpausedate: string
  lefttimespan: string
  /** 1: the bill takes part in a merge. */
  ismer: 0 | 1
  /** 1: the bill came here from another table. */
  iszhuan: 0 | 1
  isbook: 0 | 1
  /** 预结账: whether its time is set. Either field may carry the time. */
  isyujiezhang: 'True' | 'False' | 0 | 1
  yujiezhang_date?: string
  yujiezhange?: string
  preorderuser: string
  /** 预到时间, and when the booking lapses. */
  arrivatedate: string
  canceldate: string
  billid: number | ''
  /** Code of the room's power switch. */
  smartdevice: string | null
  /** Codes of the shared devices, joined by ",". */
  jimadevice: string | null
  ishare: boolean | 0 | 1
  /** "True": goes into maintenance after each checkout. */
  isweihu: 'True' | 'False'
}

export interface RoomCategory {
  Id: number
  name: string
  roomtypename: string
  roomtype: RoomKind
  default_billing_type: number
  /** Ids of the other billing rules that may be chosen, joined by ",". */
  other_billings: string
  rooms: BoardRoom[]
}

export interface BoardEndpoints {
  'Default/GetRoom': { ask: { state: number; catetype: RoomKind | 0 }; answer: Envelope<RoomCategory[]> }
  'Default/GetRoomById': { ask: { Id: string }; answer: Envelope<BoardRoom[]> }
  'Default/getServiceTime': { ask: void; answer: Envelope<string> }
}
