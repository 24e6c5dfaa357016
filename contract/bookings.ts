import type { Envelope } from './base'

export interface Booking {
  Id?: number
  roomid?: number
  preorderuser: string
  telphone: string
  memid?: number
  arrivatedate: string
  canceldate: string
  peoples: number | ''
  preuser: number | ''
  MasterName?: string
  memo: string
}

export interface ReservationOrder {
  Id: number
  MasterName: string
  preorderuser: string
  telphone: string
  catename: string
  name: string
  arrivatedate: string
  canceldate: string
  orderdate: string
  statename: string
  memo: string
}

export interface BookingsEndpoints {
  'Tea/deliverbook': { ask: Booking; answer: Envelope<null> }
  'Tea/GetRoomBook_Bill': { ask: { roomid: number }; answer: Envelope<Booking[]> }
  'Tea/CancelRoomBook': { ask: { Id: number }; answer: Envelope<null> }
  'OrderManage/Query': {
    ask: {
      staffid: number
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
