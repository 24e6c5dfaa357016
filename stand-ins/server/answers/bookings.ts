/*
 * Answers requests about table reservations: saving one, reading the live one of a table,
 * cancelling, and searching them. The answers call `needs` for the right first, and the two that
 * write then report the room through `changed` and push a message before they return. Reading one
 * strips the nested room from the booking, while the search flattens it into names.
 */
import type { BookingsEndpoints, ReservationOrder } from '../../../contract'
import { book, bookings, cancelBooking, liveBooking } from '../books/bookings'
import { timeOf } from '../clock'
import { needs } from '../rights'
import { changed, done, refuse } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

const stateNames = { '0': '已预订', '1': '已取消', '2': '已开单' }

export const bookingsAnswers: Answers<BookingsEndpoints> = {
  'Tea/deliverbook': (form, visit) => {
    // An Id of 0 or one that is no number counts as a new booking, since 0 and NaN are both falsy.
    needs(visit, Number(form.Id) ? '修改预订' : '新增预订')
    changed(visit, book(visit, form).roomid)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Tea/GetRoomBook_Bill': ({ roomid }, visit) => {
    const { shop } = needs(visit, '营业')
    const { room: _room, ...booking } = liveBooking(shop, roomid) ?? refuse('桌台没有预订，请刷新桌台')
    return done([booking])
  },
  'Tea/CancelRoomBook': ({ Id }, visit) => {
    needs(visit, '取消预订')
    changed(visit, cancelBooking(visit, Id).roomid)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'OrderManage/Query': (ask, visit) => {
    const { shop } = needs(visit, '营业')
    // A falsy staffid lets the bookings of all staff pass, and a part of the phone number is
    // enough to match.
    const found = bookings(shop)
      .filter(booking => booking.state === ask.state)
      .filter(booking => !ask.staffid || booking.preuser === ask.staffid)
      .filter(booking => booking.telphone.includes(ask.telphone))
      .filter(booking => isFromTo(shop, timeOf(booking.orderdate), ask.orderdate_start, ask.orderdate_end))
      .filter(booking => isFromTo(shop, timeOf(booking.arrivatedate), ask.arrivate_start, ask.arrivate_end))
      .sort((a, b) => b.Id - a.Id)
    const orders = found.map(({ room, ...booking }): ReservationOrder => ({
      ...booking,
      MasterName: booking.MasterName ?? '',
      catename: room.category.name,
      name: room.name,
      statename: stateNames[booking.state]
    }))
    return done(pageOf(orders, ask))
  }
}
