import type { Envelope } from './base'
import type { RoomCategory, RoomState } from './board'

/** Changing, merging, pausing and closing tables. */

export interface RoomChoice {
  Id: number
  name: string
  category_id: number
  state: RoomState
}

export interface TablesEndpoints {
  /** Lists of bills send the 1, the desk nothing. */
  'Tea/GetRoomsInfo': {
    ask: void | { type: 1 }
    answer: Envelope<{ cates: Omit<RoomCategory, 'rooms' | 'roomtypename'>[]; rooms: RoomChoice[] }>
  }
  /** Rooms in use; their ids are spelt in small letters. */
  'Tea/GetUsedRooms': {
    ask: Record<string, never>
    answer: Envelope<{
      cates: { Id: number; name: string }[]
      rooms: { id: number; name: string; category_id: number }[]
    }>
  }
  'Tea/Trans': {
    /** `type` 0 moves an open bill, 1 a booking. `Ischeck`: what was charged so far stays on the bill. */
    ask: { sourceId: number; destId: number; type: 0 | 1; defaultbilling: number; Ischeck: 'true' | 'false' }
    answer: Envelope<null>
  }
  /** `rooms` are the ids of the rooms whose bills go into that of `destroomid`, joined by ",". */
  'Tea/mergebill': {
    ask: { rooms: string; destroomid: number; memdiscount?: number; Level?: number | string }
    answer: Envelope<null>
  }
  'Tea/Cancel_MergeBill': {
    ask: { billid: number; roomid: number; desroomid: number }
    /** "-1": the merged bill's own table is occupied now. */
    answer: Envelope<null> | { code: '-1'; result: string; message?: string }
  }
  /** Stops the clock for `resumeTime` minutes: by a pause (0), or for a checkout (9). `pauseid` prolongs a pause. */
  'Tea/deliverpauseTime': {
    ask: { resumeTime: number; id: number; pauseid: number; roomid: number; state: 0 | 9 }
    answer: Envelope<null>
  }
  /** Ends a pause (1), makes it as if it had never been (2), or ends the stop of a checkout (9). */
  'Tea/deliverResumeTime': { ask: { id: number; state: 1 | 2 | 9; roomid: number }; answer: Envelope<null> }
  'Tea/UP_Bill': {
    ask: {
      Id: number
      peoples: number | ''
      memo: string
      opuser: number
      billingtype: number
      password: string
      roomid: number
    }
    answer: Envelope<null>
  }
  /** A `result` of 1 says as well that it was done. */
  'Tea/CloseRoom': {
    ask: { id: number; roomid: number; password: string }
    answer: Envelope<null> | { code: '0'; result: 1 }
  }
}
