/*
 * Reports on rooms in two strands: what was sold in them, by category or by room, and how they
 * were booked, by room or by member of staff. The sales strand groups the sales of a stretch with
 * seatedBy and sums each group with figures. The booking strand lists the bookings once with
 * booked, then counts them for the whole range and per period with bookingsBy. The plain endpoints
 * return the range, the ones ending in Detail a page of the rows by period.
 */
import type { BookingCounts, ReportAsk, RoomReportsEndpoints, RoomsAsk } from '../../../contract'
import { bookings } from '../books/bookings'
import { cents, durationText } from '../books/fees'
import { dayOf, daysOf, liesIn, type Stretch } from '../books/periods'
import { house, type Room } from '../books/rooms'
import { grouped, total } from '../books/sums'
import { sales, type Sale } from '../books/turnover'
import { timeOf } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { pageByKey, periodPage } from './paging'
import type { Answers } from './types'

/**
 * Despite their names, catename and roomname hold ids. An empty or zero one lets every room
 * through, and when both are given, both must match.
 */
const isMeant = ({ Id, category }: Room, { catename, roomname }: RoomsAsk) =>
  (!catename || category.Id === catename) && (!roomname || Id === roomname)

/**
 * Here discountroom is room and service money together, and totalmoney is what remains after fhyh
 * and fwyh. With 100 for the room, 20 for service and reductions of 10 and 5, discountroom is 120
 * and totalmoney 105.
 */
function figures(sold: Sale[]) {
  const [roomMoney, serviceMoney] = [total(sold, ({ bjje }) => bjje), total(sold, ({ fwje }) => fwje)]
  const discountroom = cents(roomMoney + serviceMoney)
  // The minutes are added up as numbers first, and the text is made from the total.
  const timespan = total(sold, ({ settlement }) => settlement.charged.minutes)
  return {
    roomMoney,
    serviceMoney,
    discountroom,
    totalmoney: cents(discountroom - total(sold, ({ fhyh, fwyh }) => fhyh + fwyh)),
    gdmoney: total(sold, ({ gdje }) => gdje),
    mdmoney: total(sold, ({ mdje }) => mdje),
    timespan,
    timespanstr: durationText(timespan),
    jzcount: total(sold, ({ jzds }) => jzds)
  }
}

/** The checkouts in rooms, by the room or by its category; each keeps the one in which its guests sat at last. */
const seatedBy = <Place>(shop: Shop, stretch: Stretch, ask: RoomsAsk, placeOf: (room: Room) => Place) =>
  grouped(
    sales(shop, stretch).flatMap(sale => {
      // Sales whose charge names no room are dropped, so these totals can be lower than the shop's
      // turnover.
      const { room } = sale.settlement.charged
      return room && isMeant(room, ask) ? [{ sale, room }] : []
    }),
    ({ room }) => placeOf(room)
  ).map(([place, sold]) => ({ place, sums: figures(sold.map(({ sale }) => sale)) }))

/**
 * Groups by the category object itself. The check for deletion compares by identity, so it holds
 * only while a sale's room points to the very object that the house lists.
 */
const categoriesIn = (shop: Shop, stretch: Stretch, ask: RoomsAsk) =>
  seatedBy(shop, stretch, ask, ({ category }) => category).map(({ place, sums }) => ({
    catename: place.name,
    cateisdelete: !house(shop).categories.includes(place),
    ...sums
  }))
/**
 * Works like categoriesIn, with the room as its own group and the same reliance on identity.
 */
const roomsIn = (shop: Shop, stretch: Stretch, ask: RoomsAsk) =>
  seatedBy(shop, stretch, ask, room => room).map(({ place, sums }) => ({
    roomid: place.Id,
    roomname: place.name,
    roomisdelete: !house(shop).rooms.includes(place),
    ...sums
  }))

/** Bookings count on the day for which they were made. */
function booked(shop: Shop, ask: ReportAsk) {
  // For rpttype 0, 1 or 2, dt keeps the first 10, 7 or 4 characters of the business day, which
  // gives a day, a month or a year. Sorting by that text also puts the periods in order for the
  // detail rows.
  const days = daysOf(shop, ask)
  return bookings(shop)
    .map(booking => ({ booking, arrival: timeOf(booking.arrivatedate) }))
    .filter(({ arrival }) => liesIn(arrival, days))
    .map(({ booking, arrival }) => ({ ...booking, dt: dayOf(shop, arrival).slice(0, [10, 7, 4][ask.rpttype]) }))
    .sort((one, other) => one.dt.localeCompare(other.dt))
}
type Booked = ReturnType<typeof booked>[number]
/**
 * The total takes the whole list, whatever the states; '2' stands for opened, '1' for cancelled
 * and '0' for still booked.
 */
const countsOf = (list: Booked[]): BookingCounts => {
  const of = (wanted: string) => list.filter(({ state }) => state === wanted).length
  return { totalcount: list.length, kdcount: of('2'), cancelcount: of('1'), inbookcount: of('0') }
}

/** The bookings of each room or person: in the whole range, and in each of its periods. */
function bookingsBy<Names extends object>(
  list: Booked[],
  keyOf: (booked: Booked) => number,
  namesOf: (booked: Booked) => Names
) {
  // The names come from the last booking of a group, which lies in its latest period because the
  // list is sorted by dt. A group has at least one booking, so there is always a last one.
  const rows = (list: Booked[]) =>
    grouped(list, keyOf).map(([, own]) => ({ ...namesOf(own.at(-1)!), ...countsOf(own) }))
  // The detail is split by period first and by key second. A room with two bookings in one month
  // and one in the next gets a single row with 3 in realdata and two rows, with 2 and 1, in
  // detaildata.
  return {
    realdata: rows(list),
    detaildata: grouped(list, ({ dt }) => dt).flatMap(([dt, own]) => rows(own).map(row => ({ ...row, dt })))
  }
}
const bookingsByRoom = (shop: Shop, ask: ReportAsk & RoomsAsk) =>
  bookingsBy(
    booked(shop, ask).filter(({ room }) => isMeant(room, ask)),
    ({ roomid }) => roomid,
    ({ room }) => ({ roomid: room.Id, name: room.name, catename: room.category.name })
  )
/**
 * As in isMeant, staffname holds a number and not a name, and 0 selects everybody.
 */
const bookingsByStaff = (shop: Shop, ask: ReportAsk & { staffname: number }) =>
  bookingsBy(
    booked(shop, ask).filter(({ preuser }) => !ask.staffname || preuser === ask.staffname),
    ({ preuser }) => Number(preuser),
    ({ preuser }) => ({ preuser: Number(preuser), MasterName: staffName(Number(preuser)) })
  )

export const roomReportsAnswers: Answers<RoomReportsEndpoints> = {
  'Report/Get_RoomCate_SaleRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看房间分类统计')
    return done({ realdata: categoriesIn(shop, daysOf(shop, ask), ask) })
  },
  'Report/Get_RoomCate_SaleRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看房间分类统计')
    // The callback receives a period and builds the sums for that stretch alone. Categories are
    // keyed by name here, because their rows carry no id.
    return periodPage(
      shop,
      ask,
      ({ catename }) => catename,
      period => categoriesIn(shop, period, ask)
    )
  },
  'Report/Get_Room_SaleRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看房间统计')
    return done({ realdata: roomsIn(shop, daysOf(shop, ask), ask) })
  },
  'Report/Get_Room_SaleRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看房间统计')
    // Rooms are keyed by id, so two rooms with the same name do not share a key.
    return periodPage(
      shop,
      ask,
      ({ roomid }) => roomid,
      period => roomsIn(shop, period, ask)
    )
  },

  'Report/Get_Room_bookRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看预订来源统计')
    return done(bookingsByRoom(shop, ask))
  },
  'Report/Get_Room_bookRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看预订来源统计')
    // Only the rows by period are paged; the totals of the range are left aside.
    return pageByKey(bookingsByRoom(shop, ask).detaildata, ({ roomid }) => roomid, ask)
  },
  'Report/Get_Room_Emp_bookRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看员工预订统计')
    return done(bookingsByStaff(shop, ask))
  },
  'Report/Get_Room_Emp_bookRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看员工预订统计')
    return pageByKey(bookingsByStaff(shop, ask).detaildata, ({ preuser }) => preuser, ask)
  }
}
