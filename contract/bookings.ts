import type { Envelope } from './base'

/** A room that is kept for a guest. */
export interface Booking {
  Id?: number
  roomid?: number
  /** The guest's name. */
  preorderuser: string
  telphone: string
  memid?: number
  /** When the guest wants to come, and when the booking lapses. */
  arrivatedate: string
  canceldate: string
  peoples: number | ''
  /** Who took the booking: a staff id, and the name. */
  preuser: number | ''
  MasterName?: string
  memo: string
}

/** A booking in the list of all. */
export interface ReservationOrder extends Pick<
  Booking,
  'preorderuser' | 'telphone' | 'arrivatedate' | 'canceldate' | 'memo'
> {
  Id: number
  MasterName: string
  /** The room, with its category. */
  catename: string
  name: string
  /** When it was made. */
  orderdate: string
  statename: string
}

export interface BookingsEndpoints {
  'Tea/deliverbook': { ask: Booking; answer: Envelope<null> }
  'Tea/GetRoomBook_Bill': { ask: { roomid: number }; answer: Envelope<Booking[]> }
  'Tea/CancelRoomBook': { ask: { Id: number }; answer: Envelope<null> }
  'OrderManage/Query': {
    ask: {
      /** Who took it; 0 for all. */
      staffid: number
      /** How it was made: "10" as usual, "16" on the internet, "0" not chosen. */
      ordertype: string
      arrivate_start: string
      arrivate_end: string
      orderdate_start: string
      orderdate_end: string
      telphone: string
      /** "0" booked, "1" cancelled, "2" opened as a bill. */
      state: '0' | '1' | '2'
      pageindex: number
    }
    answer: Envelope<{ data: ReservationOrder[]; recordcount: number }>
  }
}
