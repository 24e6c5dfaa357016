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
  /** What the open bill has come to, in yuan. */
  phrase: number
  arrivetime: string
  /** How long the bill has been open, in words: 开台时长. */
  timespan: string
  /** Above 0 while the clock is paused. */
  pauseminute: number
  /** When the pause ends, and how long that is from now, in words. */
  lastpausedate: string
  lefttimespan: string
  /** 1: the bill takes part in a merge. */
  ismer: 0 | 1
  /** 1: the bill came here from another table. */
  iszhuan: 0 | 1
  /** 1: booked, or opened from a booking. */
  isbook: 0 | 1
  /** Whether the clock stops before the checkout (预结账). Either field that follows may carry the time of it. */
  isyujiezhang: 'True' | 'False' | 0 | 1
  yujiezhang_date?: string
  yujiezhange?: string
  /** Who has booked it, when they want to come (预到时间), and when the booking lapses. */
  preorderuser: string
  arrivatedate: string
  canceldate: string
  billid: number | ''
  /** Code of the room's power switch. */
  smartdevice: string | null
  /** Codes of the shared devices, joined by ",": they are a supplier's, and paid for by their use. */
  jimadevice: string | null
  /** It has such devices. */
  ishare: boolean | 0 | 1
  /** "True": goes into maintenance after each checkout. */
  isweihu: 'True' | 'False'
}

export interface RoomCategory {
  Id: number
  name: string
  roomtypename: string
  roomtype: RoomKind
  /** Id of the billing rule that a bill begins with. */
  default_billing_type: number
  /** Ids of the other billing rules that may be chosen, joined by ",". */
  other_billings: string
  rooms: BoardRoom[]
}

export interface BoardEndpoints {
  /** A state of -1 and a kind of 0 ask for all. */
  'Default/GetRoom': { ask: { state: number; catetype: RoomKind | 0 }; answer: Envelope<RoomCategory[]> }
  'Default/GetRoomById': { ask: { Id: string }; answer: Envelope<BoardRoom[]> }
  /** The server's clock. */
  'Default/getServiceTime': { ask: void; answer: Envelope<string> }
}
