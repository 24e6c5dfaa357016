import type { Envelope, InPeriod, PageIndexQuery, ReportAsk, ReportDays, ReportRows } from './base'

/** What rooms brought over a range of days, months or years, and how they were booked. All money is in yuan. */

interface RoomSums {
  roomMoney: number
  serviceMoney: number
  /** Both together; elsewhere this name means a discount. */
  discountroom: number
  /** The same after the members' discounts on it. */
  totalmoney: number
  /** Hung, and given free. */
  gdmoney: number
  mdmoney: number
  /** How long guests sat there, in words. */
  timespanstr: string
  /** Checkouts. */
  jzcount: number
}
interface OfCategory {
  catename: string
  cateisdelete: boolean
}
interface OfRoom {
  roomid: number
  roomname: string
  roomisdelete: boolean
}
interface Sat {
  /** Minutes. */
  timespan: number
}
export type CategorySales = OfCategory & RoomSums & Sat
export type RoomSales = OfRoom & RoomSums & Sat
type CategorySalesPeriod = OfCategory & RoomSums & InPeriod
/** Not every server tells the rooms apart by more than their names. */
type RoomSalesPeriod = Omit<OfRoom, 'roomid'> & { roomid?: number } & RoomSums & InPeriod

/** Ids, in spite of their names; 0 for all. */
export interface RoomsAsk {
  catename: number
  roomname: number
}

/** Bookings by what became of them: all, opened as a bill, cancelled, still waiting. */
export interface BookingCounts {
  totalcount: number
  kdcount: number
  cancelcount: number
  inbookcount: number
}
export interface RoomBookings extends BookingCounts, InPeriod {
  roomid: number
  name: string
  catename: string
}
export interface StaffBookings extends BookingCounts, InPeriod {
  /** Who took them. */
  preuser: number
  MasterName: string
}
/** The sums of the whole range, and all of its periods, oldest first. */
interface BookingsReport<Row extends BookingCounts, Name extends keyof Row> {
  realdata: (BookingCounts & Pick<Row, Name>)[]
  detaildata: Row[]
}
interface StaffAsk {
  /** Staff id, 0 for all. */
  staffname: number
}

export interface RoomReportsEndpoints {
  'Report/Get_RoomCate_SaleRpt': { ask: ReportDays & RoomsAsk; answer: Envelope<{ realdata: CategorySales[] }> }
  'Report/Get_RoomCate_SaleRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & RoomsAsk
    answer: Envelope<ReportRows<CategorySalesPeriod>>
  }
  'Report/Get_Room_SaleRpt': { ask: ReportDays & RoomsAsk; answer: Envelope<{ realdata: RoomSales[] }> }
  'Report/Get_Room_SaleRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & RoomsAsk
    answer: Envelope<ReportRows<RoomSalesPeriod>>
  }

  'Report/Get_Room_bookRpt': { ask: ReportAsk & RoomsAsk; answer: Envelope<BookingsReport<RoomBookings, 'name'>> }
  'Report/Get_Room_bookRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & RoomsAsk
    answer: Envelope<ReportRows<RoomBookings>>
  }
  'Report/Get_Room_Emp_bookRpt': {
    ask: ReportAsk & StaffAsk
    answer: Envelope<BookingsReport<StaffBookings, 'MasterName'>>
  }
  'Report/Get_Room_Emp_bookRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & StaffAsk
    answer: Envelope<ReportRows<StaffBookings>>
  }
}
